import { i18n, tr1 } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { isOverScene } from '../../../core/attention.ts';
import { SceneId } from '../../../core/kinds/SceneId.ts';
import { route } from '../../../core/route.ts';
import { keyValues } from '../../../core/tables/keyValues.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { viewOf } from '../../../core/views.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { ease, stopTweens, tween } from '../../../engine/animation/tweens.ts';
import type { Group } from '../../../engine/components/Group.ts';
import { App } from '../../../framework/App.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { UIView } from '../../../ui/views/UIView.ts';
import { LuxuryViewModel } from './LuxuryViewModel.ts';

const FUND = 3502;
const Text = { go: 413, fund: 2203, waits: 2204 } as const;
/** In the base between the player's card and the first building; over a battle below the task. */
const PLACE = { base: { x: 6, y: 126 }, battle: { x: 123, y: 346 } };
const SLIDE = { from: -80, ms: 500 };
const STAYS_MS = 8000;
const LOOK_MS = 100;

export interface LuxuryCondTipView extends Skins.LuxuryCondTipViewSkin {}

/** Slides in from above: so much waits in a fund that the player hasn't bought. */
@UIDef('skins.LuxuryCondTipViewSkin', Layer.UI_Popup_Top)
export class LuxuryCondTipView extends UIView {
  #fund: { type: number; stage: number } | undefined;
  /** The base's own, at the season pass, comes back after this one: players read one at a time. */
  #otherHint: Group | undefined;

  protected override init(): void {
    super.init();
    this.btnGo.showLabel(i18n(Text.go), false);
    this.btnGo.onclick = () => this.#go();
    this.closesBy(this.btnClose);
  }

  override open({ confK, sumNum }: { confK: number; sumNum: number }): void {
    super.open();
    const row = TableReader.row('repayshop_luxuryfund', confK)!;
    this.#fund = row;
    this.imgIcon.source = ItemConfig.getData(keyValues.str2kv(row.specialreward)[0].k)?.icon;
    this.labDes1.textFlow = tr1(Text.fund, row.tipsdesc);
    this.labDes2.textFlow = tr1(Text.waits, BigNumUtils.format(sumNum));
    const { x, y } = App.SceneMgr.getCurrScene() === SceneId.HOME ? PLACE.base : PLACE.battle;
    Object.assign(this.grpEffect, { x, y: SLIDE.from, alpha: 0 });
    tween(this.grpEffect).to({ y, alpha: 1 }, SLIDE.ms, ease.quadOut);
    App.TimerMgr.doTimer(STAYS_MS, 1, this.closeWidget, this);
    App.TimerMgr.doTimer(LOOK_MS, 0, this.#makeRoom, this);
    this.#otherHint = viewOf('HomeHeadView')?.medalTipsGrp;
    if (this.#otherHint) this.#otherHint.visible = false;
  }

  override close(): void {
    stopTweens(this.grpEffect);
    App.TimerMgr.removeAll(this);
    if (this.#otherHint) this.#otherHint.visible = true;
    super.close();
  }

  override makesRoom(): boolean {
    return true;
  }

  /** It would lie over the title and the way out of a window that the player opens, or over the entrances of events. */
  #makeRoom() {
    if (isOverScene()) this.closeWidget();
  }

  #go(): void {
    LuxuryViewModel.getInst().admiss = this.#fund;
    route(FUND);
    this.closeWidget();
  }
}
