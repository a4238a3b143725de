import { EventMgr } from '../../boot/EventMgr.ts';
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { DiscountHost } from '../discounts/DiscountHost.ts';
import '../framework/WalkingCommander.ts';
import { MonopolyConfig, MonopolyEvent, MonopolyThrowNum } from './MonopolyConfig.ts';
import { MonopolyConst } from './MonopolyConst.ts';
import { MonopolyItem } from './MonopolyItem.ts';

const DISCOUNT = 10017;
const { ONE, TEN } = MonopolyThrowNum;
const Text = { about: 2850, one: 2851, ten: 2852, thrown: 2853, name: 2854, gift: 2855, amount: 7109 } as const;
const COLOUR = { enough: ColorUtils._cc.normal, lacking: ColorUtils._cc.lack };
const STEP_MS = 500;
/** The board is as large as the bar of a discount event lets it be. */
const BOARD = { alone: { bottom: 170, scale: 1.1 }, withBar: { bottom: 326, scale: 0.94 } };

export interface MonopolyView extends Skins.MonopolySkin {}

/** The commander walks over the board and picks up what lies there. */
@UIDef(['skins.MonopolySkin', 'skins.MonopolyItemSkin'])
export class MonopolyView extends Fragment {
  readonly #model = services.monopoly;
  readonly #discount = new DiscountHost(DISCOUNT, i18n(Text.name), () => this.showCostInfo());
  readonly #cells = new Map<number, MonopolyItem>();

  override onCreateView(): void {
    for (const cell of MonopolyConst.itemArrSeq) {
      const { x, y } = MonopolyConst.itemArrPos[cell - 1];
      const item = Object.assign(new MonopolyItem(), { x, y });
      this.#cells.set(cell, item);
      this.grpCells.addChild(item);
    }
    this.btnOne.onTap = () => this.onThrow(ONE);
    this.btnTen.onTap = () => this.onThrow(TEN);
    this.labDes.text = i18n(Text.about);
    super.onCreateView();
  }

  override open(): void {
    EventMgr.inst.on(MonopolyEvent.THROW_GO_FINISH, this.#onThrown, this);
    this.#discount.open(this.discountGrp);
    this.grpGridd.visible = false;
    this.figure.dress();
    this.showCostInfo();
    this.#stand();
    this.#model.setIsCanEffect(true);
    if (user.monopoly.cp === undefined) void user.monopoly.loadData();
  }

  override close(): void {
    EventMgr.inst.remove(MonopolyEvent.THROW_GO_FINISH, this.#onThrown, this);
    this.#discount.close();
    this.die.skip();
    this.figure.skip();
  }

  @UIUtils.oneAtATime async onThrow(count: number): Promise<void> {
    if (!this.#model.isCanEffect) return;
    // without a board there is no way to walk
    if (user.monopoly.cp === undefined) await user.monopoly.loadData();
    await this.#model.reqThrow(count, this.#discount.isOpen);
  }

  /** Stands still while a throw is played: the store is ahead of the figure. */
  @observer protected showBoard(): void {
    void this.#model.monopolyDatas;
    if (this.#model.isCanEffect) this.#stand();
  }

  @observer protected showCostInfo(): void {
    const isCheaper = this.#discount.isOpen;
    const { bottom, scale } = isCheaper ? BOARD.withBar : BOARD.alone;
    this.grpBoard.bottom = bottom;
    this.grpItem.scaleX = this.grpItem.scaleY = scale;
    const { k, v } = MonopolyConfig.getNormalMoney();
    for (const [button, count, label] of [[this.btnOne, ONE, Text.one], [this.btnTen, TEN, Text.ten]] as const) {
      const dice = this.#model.getDiceByNum(count);
      if (ItemUtils.isEnough(dice.k, dice.v)) {
        button.showWords(i18n(label));
        button.showPrice({ cost: dice, isHeld: true });
        continue;
      }
      const cost = this.#model.getCostByNum(count, false);
      const lower = isCheaper ? this.#model.getCostByNum(count, true) : undefined;
      const paid = lower ?? cost;
      button.showWords(i18n(Text.gift, count), i18n(Text.amount, BigNumUtils.format(BigNumUtils.mult(v, count)), ItemConfig.getData(k)?.name));
      button.showPrice({ cost, lower, colour: ItemUtils.isEnough(paid.k, paid.v) ? COLOUR.enough : COLOUR.lacking });
    }
  }

  /** The figure, and all cells as they are now. */
  #stand() {
    const { cp } = user.monopoly;
    this.figure.visible = cp !== undefined;
    if (cp === undefined) return;
    this.figure.stand(MonopolyConst.footOn(cp));
    for (const [cell, item] of this.#cells) item.setData(this.#model.monopolyDatas[cell]);
  }

  #onThrown({ data }: { data: { num: number } }) {
    void this.#play(data.num);
  }

  async #play(count: number) {
    const { cp, dn } = user.monopoly;
    this.grpGridd.visible = count === ONE;
    if (count === ONE) {
      this.labGriddNum.text = '';
      if (!(await this.die.throwTo(dn))) return;
      this.labGriddNum.text = i18n(Text.thrown, dn);
      const way = cp === 1 ? [] : this.#model.getRoleWaldArrId();
      if (way.length && !(await this.figure.run(way.map(MonopolyConst.footOn), undefined, STEP_MS))) return;
    }
    this.#stand();
    this.#model.setIsCanEffect(true);
    this.#model.showFinalReward();
  }
}
