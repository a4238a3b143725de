import '../../ui/events/skinClasses.ts';
import { htmlParser, i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { GrowthBuyKind, GrowthTaskKind } from '../../core/kinds/featureKinds.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { stopTweens } from '../../engine/animation/tweens.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { turnRays } from '../../framework/views/motion.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { claimState } from '../framework/rewards.ts';
import { offerRow, taskRow } from '../framework/rows.ts';
import { ClosesWithActivity } from '../framework/ClosesWithActivity.ts';
import '../framework/WalkingCommander.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import type { GrowthOffer, GrowthTask } from './GrowthTrialsModel.ts';
import { GrowthTrialsViewModel } from './GrowthTrialsViewModel.ts';

const Text = {
  row: 8285, money: 13, amount: 1626, fullPrice: 7358, discount: 2098, lacks: 8061,
  hints: { [GrowthTaskKind.dayTask]: 8625, [GrowthTaskKind.transTask]: 8626, [GrowthTaskKind.dayBuy]: 8627 } as Record<number, number>,
  limits: { [GrowthBuyKind.norBuy]: 3712, [GrowthBuyKind.actBuy]: 3710, [GrowthBuyKind.dayBuy]: 3711 } as Record<number, number>,
} as const;
const COLOUR = { left: '#54C06E', soldOut: TextColor._RED };
const NO_DISCOUNT = 10;
const WIDTH = 688;

export interface GrowthTrialsView extends Skins.GrowthTrialsViewSkin {}

/** The commander with the weapon that can be won, and what each way to grow asks and offers. */
@UIDef(['skins.GrowthTrialsViewSkin', 'skins.CommRowSkin'], 'UI_Popup_Top')
export class GrowthTrialsView extends PopupView {
  readonly #model = GrowthTrialsViewModel.getInst();
  #list!: ListBind<CommRow>;

  protected override init(): void {
    super.init();
    this.addComponent(ClosesWithActivity).activity = this.#model.activityId;
    this.setHelp(() => ({ desc: this.#model.initVo?.r ?? '' }));
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    turnRays(this.imgRays);
    const { actTabDatas, btnViewTabDatas, curTabView } = this.#model;
    openTabs(this, this.tabPage, actTabDatas.map((tab) => ({ ...tab, onButtonClick: (index) => this.#choose(index, undefined, index) })), WIDTH);
    this.tabPage.checkSuccess = (index) => {
      this.#model.visit(index);
      return true;
    };
    openTabs(this, this.tabView, btnViewTabDatas.map((tab) => ({ ...tab, onButtonClick: (index) => this.#choose(index, index) })), WIDTH, curTabView);
  }

  override close(): void {
    super.close();
    stopTweens(this.imgRays);
    this.tabPage.dispose();
    this.tabView.dispose();
  }

  @observer protected updateTime(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  @observer protected updataAppear(): void {
    const { initVo } = this.#model;
    if (!initVo) return;
    this.grpAnim.dress(this.#model.getWeapIdById(initVo.ss));
    this.labWeap.text = this.#model.getNameById(initVo.ss);
    this.imgWeap.source = TableReader.row('skin_base', Number(initVo.ss))?.bodypic;
  }

  @observer protected drawBoxes(): void {
    const { getBoxData, growthTrialsDataVo } = this.#model;
    this.page.showSteps(growthTrialsDataVo?.cum ?? 0, getBoxData, ({ at }) => this.#model.getStepReward(at));
    this.cumLab.text = growthTrialsDataVo?.cum ?? 0;
  }

  @observer protected updataTaskView(): void {
    const { curTabView, currentTaskList, currentOffers } = this.#model;
    this.bottomLab.text = i18n(Text.hints[curTabView]);
    this.#list.setListData(curTabView === GrowthTaskKind.dayBuy
      ? currentOffers.map((offer) => this.#offerRow(offer)) : currentTaskList.map((task) => this.#taskRow(task, curTabView)));
  }

  @observer protected udpateReds(): void {
    const { btnBottomTabReds, btnLeftTabReds } = this.#model;
    for (const { id } of this.tabView.dataList) this.tabView.updateReddotTab(id, btnBottomTabReds[id].redFlag);
    for (const { id } of this.tabPage.dataList) this.tabPage.updateReddotTab(id, btnLeftTabReds[id]?.redFlag ?? false);
  }

  #choose(index: number, kind?: number, category?: number): number {
    this.#model.updateTaskDayOrPageId(kind, category);
    this.#list.itemList.scrollToTop();
    return index;
  }

  #taskRow({ id, des, val, lk, r }: GrowthTask, kind: number): CommRowData {
    const { dms, tms, isClose } = this.#model;
    const { f = 0, r: taken = 0, p = 0 } = (kind === GrowthTaskKind.dayTask ? dms : tms)[id] ?? {};
    const state = claimState(f === 1, taken === 1);
    return taskRow(
      { id, des: i18n(Text.row, des), award: r, state, curPro: Math.min(p, val), sumPro: val, linkId: lk },
      () => this.#model.getModel().getItemGift(id, kind + 1), isClose,
    );
  }

  #offerRow({ idx, n, awa, bt, num, c, pid, dis = NO_DISCOUNT, s }: GrowthOffer): CommRowData {
    const had = this.#model.hb[idx] ?? 0;
    const model = this.#model.getModel();
    const left = Math.max(0, num - had);
    const row = offerRow(model, { pid, cost: c, had, limit: num, claim: () => model.reqReceOrCost(idx) });
    const limit = i18n(Text.limits[bt], left ? COLOUR.left : COLOUR.soldOut, left, num);
    if (!left) return { ...row, title: i18n(Text.row, n), awards: awa, flow: htmlParser(limit) };
    const [item, amount] = (s ?? '').split(':');
    const full = () => (pid ? i18n(Text.money, s) : `${i18n(Text.amount, amount)} ${ItemConfig.getData(Number(item))?.name}`);
    const price = s ? `　${i18n(Text.fullPrice)} ${full()}` : '';
    return {
      ...row, title: i18n(Text.row, n), awards: awa, tag: dis === NO_DISCOUNT ? undefined : i18n(Text.discount, dis),
      flow: htmlParser(limit + price),
      onTap: () => {
        if (c && !model.isClose && !CommonUtils.computedGoods(c.k, c.v, false)) {
          ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(c.k)?.name));
        }
        return row.onTap();
      },
    };
  }
}
