import { i18n, tr1 } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { closeView } from '../../../core/views.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { AvatarUtils } from '../../../heroes/commander/AvatarUtils.ts';
import { CommIconContainer } from '../../../ui/icons/CommIconContainer.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { showAwardRow } from '../../../ui/popups/awardRow.ts';
import { PanelBehavior } from '../../../ui/popups/PanelBehavior.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { UIView } from '../../../ui/views/UIView.ts';
import { LegionWarConfig } from '../LegionWarConfig.ts';
import { LegionWarState } from '../LegionWarDefine.ts';
import type { LegionWarRankRecord } from '../LegionWarRecord.ts';
import { clock, LegionWarViewModel, percent } from '../LegionWarViewModel.ts';
import { quiet } from './words.ts';

const { PREPARE, JOIN, CLOSE } = LegionWarState;
const Text = { destroyed: 2909, ranks: 2910, nextPhase: 2911, title: 2912, nothing: 2948, score: 2949 } as const;
const HEAD = 2;

export interface LegionWarPrePareView extends Skins.LegionWarPrePareViewSkin {}

/** Between two wars: when legions can sign up again, or how the last war has ended. */
@UIDef(['skins.LegionWarPrePareViewSkin', 'skins.LegionWarPrePareItemSkin'], Layer.UI_Popup_Top)
export class LegionWarPrePareView extends UIView {
  readonly #war = LegionWarViewModel.getInst();
  #ranks!: ListBind;
  #reward!: CommIconContainer;
  curState: number | undefined;

  override hasShade(): boolean {
    return true;
  }

  /** It is closed by its button alone. */
  override onShadowTouchClose(): void {}

  protected override init(): void {
    this.addComponent(PanelBehavior).init(i18n(Text.title));
    this.rankTxt.text = i18n(Text.ranks);
    this.noneTxt.text = i18n(Text.nothing);
    this.#reward = Object.assign(CommIconContainer.addContainer(this.rewardGrp, false), { horizontalCenter: 0 });
    this.#ranks = this.rankGrp.addComponent(ListBind).initialize({
      render: LegionWarPrePareItem, renderSkin: 'skins.LegionWarPrePareItemSkin', arrowShow: false, layout: new HorizontalLayout({ gap: 8 }),
    });
  }

  override open(): void {
    super.open();
    if (user.legionWar.state === CLOSE) this.#war.legionWarLoad();
  }

  override close(...given: Parameters<UIView['close']>): void {
    super.close(...given);
    if (user.legionWar.state === CLOSE) this.#war.legionWarExit();
    this.curState = undefined;
    this.#reward.clear();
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
    this.rewardTxt.textFlow = tr1(Text.destroyed, quiet, percent(share));
    this.rewardGrp.visible = dn !== 0;
    this.noneTxt.visible = dn === 0;
    showAwardRow(this.#reward, [{ k: this.#war.baseReward.k, v: this.#war.baseRewardValue }], {});
    this.#ranks.setListData([...(sr?.rs ?? [])]);
  }

  @observer protected updateTime(): void {
    this.timeTxt.textFlow = tr1(Text.nextPhase, quiet, clock(this.#war.stateCd));
  }
}

interface LegionWarPrePareItem extends Skins.LegionWarPrePareItemSkin {}

class LegionWarPrePareItem extends ListRow<LegionWarRankRecord> {
  protected override dataChanged(): void {
    const { r = 0, n, p = 0, ap } = this.data;
    this.head.init(AvatarUtils.getAvatarHead(ap?.[HEAD] ?? 0));
    this.rankBit.text = String(r);
    this.nameTxt.text = n;
    this.scoreTxt.textFlow = tr1(Text.score, quiet, p);
  }
}
