/*
 * Draws the missions page of the build plan: a row of missions, the score above its ladder of
 * prizes, and the machine that the round is about. Each part has its own observer method that
 * reads from the view model. The height is handled apart from them: WindowFit calls #fillHeight,
 * which sizes the plan and spreads the rungs by the measures shared with BuildPlanRewardItem.
 */
import { htmlParser, i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { HorizontalLayout, VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { WindowFit } from '../../framework/behaviors/WindowFit.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../heroes/LivingFigure.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { BuildPlanRewardItem, moreRoom, rungGap } from './BuildPlanRewardItem.ts';
import { BuildPlanTaskItem } from './BuildPlanTaskItem.ts';
import { BuildPlanViewModel } from './BuildPlanViewModel.ts';

const SCORE = 2385;
const PALE = '#E3D7BB';
/** The drawing on its sheet, which grows with a tall phone. */
const PLAN = { width: 330, height: 392, sheet: 400, widest: 1.5 };

export interface BuildPlanView extends Skins.BuildPlanViewSkin {}

/** Missions bring points, the ladder gives for them, and at its end stands the machine of the plan. */
@UIDef(['skins.BuildPlanViewSkin', 'skins.BuildPlanTaskItemSkin', 'skins.BuildPlanRewardItemSkin'])
export class BuildPlanView extends Fragment {
  readonly #model = BuildPlanViewModel.getInst();
  #missions!: ListBind<BuildPlanTaskItem>;
  #rewards!: ListBind<BuildPlanRewardItem>;
  /**
   * Kept as a field because its gap changes with the height after the list was built.
   */
  readonly #ladder = new VerticalLayout();

  override onCreateView(): void {
    super.onCreateView();
    this.#missions = this.missionGrp.addComponent(ListBind).initialize({ render: BuildPlanTaskItem, layout: new HorizontalLayout({ gap: 17 }), arrowShow: false });
    this.#rewards = this.rewardGrp.addComponent(ListBind).initialize({ render: BuildPlanRewardItem, layout: this.#ladder, arrowShow: false });
    this.addComponent(WindowFit).fit = () => this.#fillHeight();
  }

  override open(): void {
    super.open();
    // Only the missions go back to their start; the ladder is left where it is.
    this.#missions.itemList.scrollToTop();
  }

  @observer protected drawMissions(): void {
    this.#missions.setListData(this.#model.curMissions);
  }

  @observer protected drawRewards(): void {
    this.scoreTxt.textFlow = htmlParser(i18n(SCORE, PALE, BigNumUtils.format(this.#model.curScore)));
    this.#rewards.setListData(this.#model.curRewards);
  }

  @observer protected drawPrize(): void {
    // Both defaults let this run before there is a plan: machine and prize are then undefined.
    const { m, r: [prize] = [] } = this.#model.buildPlanVo ?? {};
    this.heroGrp.show(m);
    this.imgPlan.source = m ? TableReader.row('skin_base', m)?.bodypic : undefined;
    const itemData = prize && ItemConfig.getData(prize.k);
    // By now the figure and the drawing are already set or cleared; without a known item just the
    // icon and the name stay as they were.
    if (!itemData) return;
    this.itemGrp.show({ itemData, count: prize.v });
    ColorUtils.setTextColorByQuality(this.nameTxt, itemData.name, itemData.quality);
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  #fillHeight() {
    // With 100 to spare the factor is 1.25, and the drawing becomes 412.5 by 490. From 200 on it
    // stays at 1.5.
    const size = Math.min(PLAN.widest, 1 + moreRoom() / PLAN.sheet);
    Object.assign(this.imgPlan, { width: PLAN.width * size, height: PLAN.height * size });
    // The rungs are drawn again only if the gap really changes, not at each fitting.
    if (this.#ladder.gap === rungGap()) return;
    this.#ladder.gap = rungGap();
    // each rung draws the way to the next one
    this.#rewards.itemList.replaceDataSource();
  }
}
