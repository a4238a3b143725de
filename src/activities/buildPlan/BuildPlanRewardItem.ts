/*
 * Draws one rung of the points ladder: its prize, the points it needs, whether it was taken, and
 * the way to the next rung. A tap claims the prize if it is ready, else shows its details. The
 * sizes come from moreRoom and rungGap, which are exported so that the list's gap and the way
 * drawn here agree.
 */
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { BuildPlanConfig } from './BuildPlanConfig.ts';
import { BuildPlanViewModel, type PointReward } from './BuildPlanViewModel.ts';

/**
 * With a usable height of 1400, 120 is to spare; shared among the 4 gaps of 5 rungs, that makes
 * each 21 + 30 = 51.
 */
const GAP = { least: 21, rungs: 5, from: 1280 };
/** The way to the next rung reaches below both icons. */
const OVERLAP = 5;
const TAKEN = 0.5;
const SHINE = { clip: 'bx_mc_gx', x: -45, y: -40 } as const;

/** So much higher than others is a tall phone. */
export const moreRoom = () => Math.max(0, App.StageUtils.getHeight() - App.StageUtils.above - GAP.from);

/** Between two rungs: together they fill the height. */
export const rungGap = () => GAP.least + Math.floor(moreRoom() / (GAP.rungs - 1));

export interface BuildPlanRewardItem extends Skins.BuildPlanRewardItemSkin {}

/** A rung of the ladder: what so many points bring. */
export class BuildPlanRewardItem extends ListRow<PointReward | undefined> {
  readonly #model = BuildPlanViewModel.getInst();
  /**
   * Undefined while the rung doesn't shine; #drawShine tells by it whether there is anything to
   * change.
   */
  #shine: MCComponent | undefined;

  constructor() {
    super();
    this.skinName = 'skins.BuildPlanRewardItemSkin';
    this.addComponent(Click).trigger = () => this.#take();
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    const { id, integral, reward } = data;
    // Only the first prize of the reward is shown.
    const [{ k, v }] = keyValues.str2kv(reward);
    this.scoreTxt.text = BigNumUtils.format(integral);
    this.countTxt.text = BigNumUtils.format(v);
    this.itemGrp.show({ itemData: ItemConfig.getData(k), isClick: false });
    this.hashGetImg.visible = this.#model.hasGetReward(id);
    this.itemGrp.alpha = this.countTxt.alpha = this.hashGetImg.visible ? TAKEN : 1;
    const isReady = this.#model.canGetReward(data);
    this.taps = isReady ? 'claim' : 'once';
    this.redImg.visible = isReady;
    // The next rung is found by id + 1, so ids must follow on without holes; the last finds none
    // and draws no way.
    this.#drawWay(integral, BuildPlanConfig.getRewardVo(id + 1)?.integral);
    this.#drawShine(isReady);
  }

  protected override leftStage(): void {
    super.leftStage();
    // Gives the clip back when the row leaves the stage, so that it isn't held by a row nobody
    // sees.
    this.#drawShine(false);
  }

  #drawWay(from: number, to: number | undefined) {
    this.proImg.visible = this.imgTrack.visible = to !== undefined;
    if (to === undefined) return;
    const way = rungGap() + OVERLAP;
    this.imgTrack.height = way;
    // From 100 to 200 points with a way of 26, a score of 150 fills 13. A score below the rung
    // fills nothing, one past the next fills it all.
    this.proImg.height = Math.min(Math.max(0, ((this.#model.curScore - from) / (to - from)) * way), way);
  }

  #drawShine(isOn: boolean) {
    // Without this, each new drawing of a ready rung would obtain another clip.
    if (isOn === (this.#shine !== undefined)) return;
    MCComponent.release(this.#shine);
    this.#shine = isOn ? MCComponent.obtain(SHINE.clip, -1) : undefined;
    if (this.#shine) this.effectGrp.addChild(Object.assign(this.#shine.movieClip, { x: SHINE.x, y: SHINE.y, blendMode: 'add' }));
  }

  #take() {
    const { data } = this;
    if (!data) return undefined;
    // Asked again at the tap, since the score may have changed since the rung was drawn.
    if (this.#model.canGetReward(data)) return this.#model.getPointReward(data.id);
    return ItemUtils.showDetail(keyValues.str2kv(data.reward)[0].k);
  }
}
