/*
 * Shows a popup list with one card for each mode that `CrossServerUtils` lets through, in the
 * order it gives. `updateList` hands those entries to the `ListBind`, whose rows each fill a card
 * from their own entry. A row asks `lockOf` what the player still lacks, and that answer takes the
 * place of the entry's own state text. A tap on the card follows the entry's `linkId`.
 */
import { OpenConfig } from '../../core/gates/OpenConfig.ts';
import { versionDisable } from '../../core/gates/edition.ts';
import { i18n } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import '../../ui/screen/ModeCard.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { type CrossServerEntrance, CrossServerUtils } from './CrossServerUtils.ts';

/**
 * Text numbers for `i18n`. The combined text takes the days first and then the level, so the order
 * of arguments in `lockOf` matters.
 */
const Text = { daysAndLevel: 111, level: 112, days: 113 } as const;

export interface CrossServerHallView extends Skins.CrossServerHallViewSkin {}

/** The way to the modes that are played among several servers, each in its hours. */
@UIDef(['skins.CrossServerHallViewSkin', 'skins.CrossServerItemSkin', 'skins.ModeCardSkin'], Layer.UI_Popup_Top)
export class CrossServerHallView extends PopupView {
  #list!: ListBind<CrossServerItem>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: CrossServerItem, renderSkin: 'skins.CrossServerItemSkin', layout: new VerticalLayout({ gap: 12 }),
    });
  }

  @observer protected updateList(): void {
    this.#list.setListData(CrossServerUtils.getAllEntrenceInfo());
  }
}

/** What the player still lacks for a mode. */
function lockOf(systemId: number): string {
  // A missing row counts as 0 for both, which asks for no level. With `time` 7 on server day 5, 2
  // days remain; on day 7 the difference is 0 and no longer locks. A level equal to `paper` is
  // enough too.
  const { time = 0, paper = 0 } = OpenConfig.getOpenConfig(systemId) ?? {};
  const days = time - user.server.openDay;
  const isFar = user.levels.passLevel < paper;
  if (days > 0) return isFar ? i18n(Text.daysAndLevel, days, paper) : i18n(Text.days, days);
  return isFar ? i18n(Text.level, paper) : '';
}

interface CrossServerItem extends Skins.CrossServerItemSkin {}

class CrossServerItem extends ListRow<CrossServerEntrance> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.card.leadsTo(() => route(this.data.linkId));
    // The dot may ask before the row has data: an undefined id matches no mode, and the answer is
    // false.
    this.card.btnLink.addComponent(Reddot).listener = () => CrossServerUtils.getEntranceRed(this.data?.systemId);
  }

  protected override dataChanged(): void {
    const { systemId, bgSource, reward, playStr, stateStr, isShowCrossIcon, touchEnabled } = this.data;
    // "1;7" becomes `[{ k: 1 }, { k: 7 }]`. Without the filter an empty reward would split into
    // one empty part and show up as item 0.
    this.card.showMode(systemId, bgSource, playStr, reward.split(';').filter(Boolean).map((k) => ({ k: Number(k) })));
    this.imgTip.visible = isShowCrossIcon && !versionDisable();
    UIUtils.setBtnTouchEnable(this.card.btnLink, touchEnabled);
    // the server may tell of opened systems
    void user.open.sd;
    const lock = lockOf(systemId);
    this.card.showState(lock || stateStr, lock ? TextColor.GREEN : TextColor.YELLOW_LIGHT);
  }
}
