import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { showAwardRow } from '../../ui/popups/awardRow.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { FortConfig } from '../FortConfig.ts';
import '../FortPlot.ts';
import { showPoolLevel } from './poolLevel.ts';

const Text = { whose: 2148, helpsLeft: 2149, once: 2150 } as const;
const GAP = 15;

export interface FortPrayHelpPopView extends Skins.FortPrayHelpPopSkin {}

/** The pool of the fort that the player visits: they can help it once. */
@UIDef('skins.FortPrayHelpPopSkin', Layer.UI_Popup_Top)
export class FortPrayHelpPopView extends PopupView {
  protected override init(): void {
    super.init();
    this.setTitle(FortConfig.getInitValue('prayPoolName') ?? '');
    this.btnHelp.onclick = () => services.fort.helpPlayerPray(user.fort.mg!.aid!, true);
  }

  override open(): void {
    super.open();
    showAwardRow(this.itemPrayAward, keyValues.toPairList(FortConfig.getInitValue('assistPrayRewards')), { gap: GAP });
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    this.itemPrayAward.clear();
  }

  @observer protected updateLv(): void {
    const isTop = showPoolLevel(this, user.fort.mg ?? {});
    this.labMax.visible = isTop;
    this.grpHelp.visible = this.labPrayCount.visible = this.btnHelp.visible = !isTop;
  }

  @observer protected updateHelp(): void {
    const { n = '', pt = 0, ih = 0 } = user.fort.mg ?? {};
    const [helps, prayers] = [FortConfig.getInitNumber('assistedPray'), FortConfig.getInitNumber('prayNum')];
    this.labTip.textFlow = tr1(Text.whose, escapeMarkup(n));
    const [left, own] = [Math.max(0, helps - pt), Math.max(0, prayers - ih)];
    this.labHelpCount.textFlow = tr1(Text.helpsLeft, left, helps);
    this.labPrayCount.text = i18n(Text.once, own, prayers);
    // a tap says why
    UIUtils.setGrayFilter(this.btnHelp, !left || !own);
  }
}
