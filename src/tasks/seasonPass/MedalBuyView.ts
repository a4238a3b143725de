import { i18n } from '../../core/i18n.ts';
import { mergeAward2 } from '../../core/items/awards.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { closing } from '../../core/lostReplies.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { AwardCell } from '../AwardCell.ts';

const Text = { close: 25, total: 1213, buy: 552, tooMany: 1216, atTop: 320, noDiamonds: 514, noGold: 520 } as const;
const COST_SIZE = 22;
/** A few awards are shown as large as their field allows. */
const LIST = { width: 552, height: 222, cell: 88, gap: 16, largest: 2.2 };

export interface MedalBuyView extends Skins.MedalBuyViewSkin {}

/** Sells levels of the season pass. */
@UIDef('skins.MedalBuyViewSkin', 'UI_Popup_Top')
export class MedalBuyView extends PopupView {
  costType: number = ItemId.diamond;
  isEnough = false;
  #list!: ListBind<AwardCell>;

  protected override init(): void {
    super.init();
    this.tipsTxt.text = i18n(Text.close);
    this.totalTxt.text = i18n(Text.total);
    this.buyBtn.label = i18n(Text.buy);
    this.buyBtn.addComponent(Click).trigger = () => this.buyFunc();
    this.closesBy(this.clickGrp);
    this.#list = this.itemGrp.addComponent(ListBind)
      .initialize({ render: AwardCell, tileDist: 1, layout: new TileLayout({ columns: 5, gap: LIST.gap, alignH: 'center' }) });
    this.maxMin.onChange = () => {
      this.updateView();
      this.updateCost();
    };
  }

  override open(): void {
    super.open();
    this.maxMin.changeNum(1);
    this.#list.itemList.scrollToTop();
  }

  override destroy(): void {
    this.maxMin.onChange = undefined;
    super.destroy();
  }

  /** As many levels as the player can pay. */
  @observer protected updateMax(): void {
    const { l } = user.medal;
    const { levelMax } = services.medal;
    const steps = stepsOf(l, levelMax - 1);
    if (!steps.length) return;
    this.costType = steps[0].k;
    let stock = user.bag.getCount(this.costType);
    const short = steps.findIndex(({ v }) => {
      stock = BigNumUtils.minus(stock, v);
      return !BigNumUtils.isGreaterThanOrEqualTo(stock, 0);
    });
    const count = short < 0 ? steps.length : short;
    this.maxMin.max = Math.min(Math.max(1, count), levelMax - l);
  }

  @observer protected updateCost(): void {
    const { l } = user.medal;
    const steps = stepsOf(l, l + this.maxMin.getInput() - 1);
    const item = steps.at(-1)?.k ?? ItemId.diamond;
    const sum = steps.reduce((total, { v }) => BigNumUtils.plus(total, v), '0');
    this.isEnough = ItemUtils.isEnough(item, sum);
    this.cost.icon = ItemConfig.getData(item)?.icon ?? '';
    this.cost.setContent(BigNumUtils.format(sum), COST_SIZE, this.isEnough ? TextColor.GRAY : TextColor.RED);
  }

  @observer protected updateView(): void {
    const { l } = user.medal;
    const { medal, task } = services;
    const count = this.maxMin.getInput();
    this.buyLvBit.text = String(count);
    this.upLvBit.text = String(l + count);
    const awards = medal.getLevelReListByValue(l + 1, l + count).flatMap(({ elitreward, supreward }) =>
      [elitreward, medal.isActiveSuper ? supreward : ''].flatMap((list) => task.parseMultChooseBox(list)));
    this.countBit.text = String(awards.length);
    const merged = mergeAward2(awards).sort((a, b) => a.k - b.k);
    const row = merged.length * (LIST.cell + LIST.gap) - LIST.gap;
    const scale = Math.min(LIST.largest, Math.max(1, LIST.width / row));
    Object.assign(this.itemGrp, { width: LIST.width / scale, height: LIST.height / scale, scaleX: scale, scaleY: scale });
    this.#list.setListData(merged);
  }

  buyFunc(): Promise<void> | undefined {
    const { l } = user.medal;
    const { levelMax } = services.medal;
    const count = this.maxMin.getInput();
    if (l >= levelMax || l + count > levelMax) ToastUtils.show(l + count > levelMax ? Text.tooMany : Text.atTop);
    else if (this.isEnough) return closing('MedalBuyView', user.medal.getBuyLevel(count));
    else if (this.costType === ItemId.diamond) {
      CommonUtils.showGold();
      ToastUtils.show(Text.noDiamonds);
    } else if (this.costType === ItemId.gold) ToastUtils.show(Text.noGold);
    return undefined;
  }
}

/** What the steps from one level to another cost, where they are for sale. */
const stepsOf = (from: number, to: number) => services.medal.getLevelReListByValue(from, to)
  .flatMap(({ buylvmoney }) => services.task.parseMultChooseBox(buylvmoney).slice(0, 1));
