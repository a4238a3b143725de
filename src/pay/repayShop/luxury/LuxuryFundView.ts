import { i18n } from '../../../core/i18n.ts';
import { RewardState } from '../../../core/kinds/RewardState.ts';
import { services } from '../../../core/services.ts';
import { user } from '../../../core/user.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { showsChosen } from '../../../engine/display/subjects.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { claimsAll } from '../../../ui/widgets/claimsAll.ts';
import { isClaimable, type LuxuryFund, type LuxuryReward, RepayRewardKind } from './LuxuryFundModel.ts';
import './LuxuryRewardCell.ts';
import { conditionOf, LuxuryViewModel, textOf } from './LuxuryViewModel.ts';

const Text = { all: 353, nothing: 2196, buy: 2197, mustBuy: 2199, free: 2201, bought: 2202 } as const;
const STRIP = { width: 688, gap: 6 };
const KIND = { height: 60, labSize: 22 };
const STAGE = { height: 48, labSize: 20 };
/** Where the list begins, with a strip of stages above it and without. */
const TOP = { stages: 156, kinds: 104 };

const tabsOf = (count: number, look: object) => ({ ...look, width: Math.floor((STRIP.width - STRIP.gap * (count - 1)) / count) });

export interface LuxuryFundView extends Skins.LuxuryFundSkin {}

/** Funds that pay out as the player comes further, a ladder each. */
@UIDef(['skins.LuxuryFundSkin', 'skins.LuxuryAwardItemSkin', 'skins.LuxuryRewardCellSkin'])
export class LuxuryFundView extends Fragment {
  readonly #viewModel = LuxuryViewModel.getInst();
  #list!: ListBind<LuxuryAwardItem>;

  override onCreateView(): void {
    super.onCreateView();
    showsChosen(this, () => this.#viewModel.fund?.row.id);
    this.labFree.text = i18n(Text.free);
    this.labBought.text = i18n(Text.bought);
    this.tabType.setGap(STRIP.gap);
    this.tabStage.setGap(STRIP.gap);
    this.btnAllRece.showLabel(i18n(Text.all));
    claimsAll(this.btnAllRece, {
      waits: () => Boolean(this.#viewModel.fund?.rewards.some(isClaimable)),
      claim: () => user.luxuryFund.reqReceAllAward(this.#viewModel.fund!.row.id),
      otherwise: () => ToastUtils.show(Text.nothing),
    });
    this.btnRechar.onclick = () => services.recharge.rechargeReqId(this.#viewModel.fund!.row.fundprice);
    this.#list = this.grpLuxury.addComponent(ListBind).initialize({ render: LuxuryAwardItem, layout: new VerticalLayout({ gap: 6 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    const { kinds, admiss } = this.#viewModel;
    this.tabType.setBtnHashData(kinds.map((kind) => ({
      id: kind, name: textOf('fundName', kind), tabBtnData: tabsOf(kinds.length, KIND), onButtonClick: (index) => this.#showKind(kind, index),
    })));
    this.tabType.onButtonClick(Math.max(0, kinds.indexOf(admiss?.type ?? 0)));
  }

  override close(): void {
    super.close();
    this.tabType.dispose();
    this.tabStage.dispose();
  }

  @observer protected drawKind(): void {
    const { curType } = this.#viewModel;
    const [amount, picture] = textOf('showReward', curType).split(';');
    this.page.imgName.source = `${textOf('wordArt', curType)}_png`;
    this.labTaskType.text = textOf('titleName', curType);
    this.labChapter.text = this.#viewModel.getCurProDes();
    this.labDiamo.text = amount;
    this.imgCost.source = picture;
  }

  @observer protected drawFund(): void {
    const { fund } = this.#viewModel;
    if (!fund) return;
    const { row: { fundprice }, isBought, rewards } = fund;
    this.#list.setListData(rewards.map((reward): Row => ({ ...reward, id: reward.cond, fund }))).startAt(toLookAt(rewards), fund.row.id);
    const price = services.recharge.priceOf(fundprice);
    this.btnRechar.showPrice(price);
    if (typeof price === 'object' && 'money' in price) this.btnRechar.label = i18n(Text.buy, price.money);
    this.btnRechar.visible = !isBought;
    this.hasBuyImg.visible = isBought;
  }

  @observer protected drawReds(): void {
    const isRed = (funds: LuxuryFund[]) => funds.some(({ rewards }) => rewards.some(isClaimable));
    for (const kind of this.#viewModel.kinds) this.tabType.updateReddotTab(kind, isRed(this.#viewModel.stagesOf(kind)));
    for (const fund of this.#viewModel.stagesOf(this.#viewModel.curType)) this.tabStage.updateReddotTab(fund.row.stage, isRed([fund]));
  }

  #showKind(kind: number, index: number): number {
    const { admiss } = this.#viewModel;
    const stages = this.#viewModel.stagesOf(kind).map(({ row: { stage } }) => stage);
    this.#viewModel.admiss = undefined;
    this.#viewModel.curType = kind;
    this.tabStage.visible = stages.length > 1;
    this.grpHeads.top = (this.tabStage.visible ? TOP.stages : TOP.kinds) - 30;
    this.grpLuxury.top = this.tabStage.visible ? TOP.stages : TOP.kinds;
    this.tabStage.setBtnHashData(stages.map((stage) => ({
      id: stage, name: textOf('stageName', stage), tabBtnData: tabsOf(stages.length, STAGE), onButtonClick: (place) => {
        this.#viewModel.curStage = stage;
        return place;
      },
    })));
    this.tabStage.onButtonClick(Math.max(0, stages.indexOf(admiss?.stage ?? 0)));
    return index;
  }
}

/** The first reward to be claimed; else the last one that was. */
function toLookAt(rewards: readonly LuxuryReward[]): number {
  const due = rewards.findIndex(isClaimable);
  const done = ({ state1, state2 }: LuxuryReward) => state1 === RewardState.HASGET && state2 === RewardState.HASGET;
  return Math.max(0, due < 0 ? rewards.findLastIndex(done) : due);
}

/** Each is told by its condition: only the one that was claimed moves. */
type Row = LuxuryReward & { id: number; fund: LuxuryFund };

interface LuxuryAwardItem extends Skins.LuxuryAwardItemSkin {}

class LuxuryAwardItem extends ListRow<Row> {
  constructor() {
    super();
    this.skinName = 'skins.LuxuryAwardItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.cell1.onTap = () => this.#tap(this.data.state1, RepayRewardKind.WELFARE);
    this.cell2.onTap = () => this.#tap(this.data.state2, RepayRewardKind.LUXURY);
  }

  protected override dataChanged(): void {
    const { fund: { row: { type }, isBought }, cond, isReached, state1, state2, award1, award2 } = this.data;
    const isDone = state1 === RewardState.HASGET && state2 === RewardState.HASGET;
    this.panel.showState(isClaimable(this.data) ? RewardState.NOTGET : RewardState.NOTATTAIN);
    Object.assign(this.labDes, { text: textOf('conditionName', type, conditionOf(type, cond)), textColor: isReached ? 0xeec431 : 0xe3d7bb });
    this.cell1.show(award1, state1, false);
    this.cell2.show(award2, state2, !isBought);
    this.alpha = isDone ? 0.75 : 1;
  }

  #tap(state: number, kind: number) {
    const { fund: { row: { id, type, fundprice } }, cond } = this.data;
    if (state === RewardState.NOTGET) return user.luxuryFund.reqReceAward(id, cond, kind);
    if (state === RewardState.NOTATTAIN) ToastUtils.showTipsDownToUp(textOf('tipText', type, conditionOf(type, cond)));
    if (state === RewardState.NOTOURS) {
      CommonUtils.showCommonTipView({
        tipStr: i18n(Text.mustBuy), tipAlign: 'center', tipStrVc: 0, okCallBack: () => services.recharge.rechargeReqId(fundprice),
      });
    }
    return undefined;
  }
}
