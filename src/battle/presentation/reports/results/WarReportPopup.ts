/*
 * Carries what the pop-ups for victory and defeat have in common. A subclass calls initPopup once
 * to wire its buttons and openPopup at each opening, which keeps the data that the statistics
 * button and the closing read later. Closing clears the data again, so the steps after a battle
 * run at most once per opening.
 */
import { i18n, tr1 } from '../../../../core/i18n.ts';
import { services } from '../../../../core/services.ts';
import type { DisplayObject } from '../../../../engine/display/DisplayObject.ts';
import type { Label } from '../../../../engine/text/Label.ts';
import { escapeMarkup } from '../../../../engine/text/markup.ts';
import type { PushButton } from '../../../../engine/components/PushButton.ts';
import { App } from '../../../../framework/App.ts';
import { Click } from '../../../../framework/behaviors/Click.ts';
import { PopupView } from '../../../../ui/popups/PopupView.ts';
import { STANDS_MS } from '../../results/VictoryEffects.ts';
import { CommonReportStatisticsView, RESULT_SHADE } from './CommonReportStatisticsView.ts';
import { statisticsOf, type WarReportData } from './WarReportData.ts';

const Text = { back: 47, title: 175 } as const;
const BUTTON_SKIN = 'skins.NButtonSkin';

/** What both outcomes share: a title, the way back, and the statistics. */
export abstract class WarReportPopup extends PopupView {
  protected data?: WarReportData;

  override holds() {
    return 'moment' as const;
  }

  protected initPopup(btnBack: DisplayObject, btnStatistics: DisplayObject) {
    this.closesBy(btnBack);
    btnStatistics.addComponent(Click).trigger = () => {
      // The data is read at the tap, since there is none yet when the button is wired. With
      // neither a report nor boss figures nothing opens.
      const statistics = this.data && statisticsOf(this.data);
      if (statistics) App.ViewMgr.open(CommonReportStatisticsView, statistics);
    };
  }

  protected openPopup(data: WarReportData, btnBack: PushButton, title: Label) {
    this.data = data;
    this.standsIn(STANDS_MS);
    btnBack.skinName = data.extra?.btnCloseSkin ?? BUTTON_SKIN;
    btnBack.label = data.extra?.btnCloseLab ?? i18n(Text.back);
    const name = data.titleName ?? data.fr?.pa.n ?? '';
    // The name goes into a text with markup, so whatever in it would read as markup is escaped.
    title.textFlow = tr1(Text.title, escapeMarkup(name));
  }

  override getShadowConfig() {
    return RESULT_SHADE;
  }

  /** Back to where the player was, and on with what the battle was for. */
  override closeWidget() {
    const { data } = this;
    // A second call finds no data and ends here, before the base class closes again or the
    // callback runs twice.
    if (!data) return;
    this.data = undefined;
    // whoever has gone on during the fight stays where they are
    const hasLeft = services.reportPlayer.hasLeft(data.fr);
    super.closeWidget();
    if (hasLeft) return;
    services.reportPlayer.playComplete();
    data.backCallBack?.();
  }
}
