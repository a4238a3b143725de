import { observable } from 'mobx';
import { i18n, tr1 } from '../../../core/i18n.ts';
import { AppearanceKind } from '../../../core/kinds/AppearanceKind.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import { closeView } from '../../../core/views.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { ObserverBehavior } from '../../../framework/behaviors/ObserverBehavior.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { AvatarUtils } from '../../../heroes/commander/AvatarUtils.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { LegionWarConfig } from '../LegionWarConfig.ts';
import { LegionWarState } from '../LegionWarDefine.ts';
import type { LegionWarRankRecord } from '../LegionWarRecord.ts';
import { clock, LegionWarViewModel, percent } from '../LegionWarViewModel.ts';

const { PREPARE, JOIN, CLOSE } = LegionWarState;
const Text = { destroyed: 2909, ranks: 2910, nextPhase: 2911, nothing: 2948, score: 2949, tookNoPart: 11910, ownResult: 11911 } as const;

export interface LegionWarPrePareView extends Skins.LegionWarPrePareViewSkin {}

/** Between two wars: when legions can sign up again, or how the last war has ended. */
@UIDef(['skins.LegionWarPrePareViewSkin', 'skins.LegionWarPrePareItemSkin'], Layer.UI_Popup_Top)
export class LegionWarPrePareView extends PopupView {
  readonly #war = LegionWarViewModel.getInst();
  #ranks!: ListBind<LegionWarPrePareItem>;
  curState: number | undefined;
  /** What the player gets is known only with the reply. */
  @observable accessor isLoaded = false;

  /** It is closed by its button alone. */
  override onShadowTouchClose(): void {}

  protected override init(): void {
    this.rankTxt.text = i18n(Text.ranks);
    this.#ranks = this.rankGrp.addComponent(ListBind).initialize({
      render: LegionWarPrePareItem, renderSkin: 'skins.LegionWarPrePareItemSkin', arrowShow: false, layout: new HorizontalLayout({ gap: 8 }),
    });
  }

  override open(): void {
    super.open();
    this.isLoaded = user.legionWar.state !== CLOSE;
    if (!this.isLoaded) void user.legionWar.legionWarLoad().finally(() => (this.isLoaded = true));
    this.getComponent(ObserverBehavior)!.startAll();
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    if (user.legionWar.state === CLOSE) this.#war.legionWarExit();
    this.curState = undefined;
  }

  @observer protected updateState(): void {
    const { state } = user.legionWar;
    const isOver = this.curState === CLOSE && (state === PREPARE || state === JOIN);
    this.curState = state;
    if (isOver) closeView('LegionWarPrePareView');
  }

  @observer protected updateResult(): void {
    const { state, dn = 0, sr } = user.legionWar;
    this.prepareGrp.visible = state === PREPARE;
    this.resultGrp.visible = state !== PREPARE;
    if (state !== CLOSE) return;
    const share = BigNumUtils.divided(dn, LegionWarConfig.getLegionWarBuilds().length);
    this.rewardTxt.textFlow = tr1(Text.destroyed, TextColor._GRAY, percent(share));
    const { baseReward: { k }, baseRewardValue: v } = this.#war;
    this.rewardGrp.visible = this.isLoaded && v > 0;
    this.noneTxt.visible = this.isLoaded && v <= 0;
    this.noneTxt.text = i18n(dn ? Text.tookNoPart : Text.nothing);
    this.rewardGrp.showAwards([{ k, v }]);
    this.#ranks.setListData([...(sr?.rs ?? [])]);
    const { r: rank = 0, p: score = 0 } = sr?.mr ?? {};
    this.ownTxt.textFlow = rank ? tr1(Text.ownResult, rank, score) : [];
  }

  @observer protected updateTime(): void {
    this.timeTxt.textFlow = tr1(Text.nextPhase, TextColor._GRAY, clock(this.#war.stateCd));
  }
}

interface LegionWarPrePareItem extends Skins.LegionWarPrePareItemSkin {}

class LegionWarPrePareItem extends ListRow<LegionWarRankRecord> {
  protected override dataChanged(): void {
    const { r = 0, n, p = 0, ap } = this.data;
    this.head.init(AvatarUtils.getAvatarHead(ap?.[AppearanceKind.HEAD_PORTRAIT] ?? 0));
    this.rankBit.text = String(r);
    this.nameTxt.text = n;
    this.scoreTxt.textFlow = tr1(Text.score, TextColor._GRAY, p);
  }
}
