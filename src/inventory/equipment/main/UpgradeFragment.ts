import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { i18n } from '../../../core/i18n.ts';
import { ItemId } from '../../../core/items/ItemId.ts';
import { route } from '../../../core/route.ts';
import { user } from '../../../core/user.ts';
import { Attribute } from '../../../core/values/Attribute.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { showsChosen } from '../../../engine/display/subjects.ts';
import { observer } from '../../../engine/state.ts';
import { Click, takeTurns } from '../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { growFor, nextCost } from '../../../heroes/window/HeroViewModel.ts';
import { tellPrice } from '../../../ui/items/showCost.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { BuildViewModel } from '../BuildViewModel.ts';
import type { EquipVo } from '../EquipVo.ts';
import { drawCost, drawHeld } from './costLine.ts';

const WELFARE = 801;
const EVERY_PIECE = 10;
/** Where the button of ten levels stands: in the middle once there is one of a hundred. */
const TEN = { middle: [0, 0], right: [213, 212] } as const;
const Text = { levels: 135, together: 923, upgrade: 901, opensLater: 933, togetherLater: 934 } as const;

export interface UpgradeFragment extends Skins.EquipUpgradeSkin {}

/** Levels for gold. */
@UIDef('skins.EquipUpgradeSkin')
export class UpgradeFragment extends Fragment {
  readonly one = 1;
  readonly ten = 10;
  readonly hun = 100;
  checkAll = false;
  readonly #model = BuildViewModel.getInst();

  override onCreateView(): void {
    showsChosen(this, () => (this.checkAll ? 'all' : this.#model.currentPos));
    this.checkAll = this.#model.defaultCheckAllEquip;
    [this.btn1, this.btn10, this.btn100].forEach((button, place) => {
      button.label = i18n(Text.levels, [this.one, this.ten, this.hun][place]);
      button.onclick = () => this.commit(place + 1);
    });
    this.btn1.taps = 'step';
    takeTurns(this.btn1, this.btn10, this.btn100);
    this.imgCheck.addComponent(Click).trigger = () => this.#toggleAll();
    this.btnAdd.addComponent(Click).trigger = () => route(WELFARE);
    super.onCreateView();
  }

  override open(): void {
    EventMgr.inst.on(GameEvent.SHOW_OPEN_TWEEN, this.#appear, this);
  }

  override close(): void {
    EventMgr.inst.remove(GameEvent.SHOW_OPEN_TWEEN, this.#appear, this);
    stopTweens(this.grpAll);
    this.grpAll.alpha = 1;
  }

  /** Raises by 1, 10 or 100 levels (mode 1, 2, 3), or leads to gold. */
  commit(mode: number): Promise<void> | undefined {
    const piece = this.#model.currentEquip;
    if (!piece || piece.isUpgradeMax) return undefined;
    const { hid, epos } = piece;
    const which = this.checkAll ? EVERY_PIECE : epos;
    const levels = [this.one, this.ten, this.hun][mode - 1];
    return growFor(this.#grownBy(piece), levels, (count) => this.#costOf(piece, count), () => user.equip.upgrade(hid!, which, mode));
  }

  @observer protected drawLevel(): void {
    const piece = this.#model.currentEquip;
    this.visible = piece !== undefined;
    if (!piece) return;
    this.labCurLV.text = piece.vo.s;
    this.labCurAttr.textFlow = linesOf(piece.levelAttr);
    this.labNextLV.text = piece.isUpgradeMax ? this.#model.textMaxLevel : piece.vo.s + 1;
    this.labNextAttr.textFlow = linesOf(piece.levelNextAttr);
  }

  @observer protected drawOptions(): void {
    const { allUpgradeOpen, allUpgradeNeed, hundredUpOpen } = this.#model;
    this.labAllPosTip.text = allUpgradeOpen ? i18n(Text.together, i18n(Text.upgrade)) : i18n(Text.togetherLater, allUpgradeNeed);
    this.btn100.visible = this.cost100.visible = hundredUpOpen;
    [this.btn10.horizontalCenter, this.cost10.horizontalCenter] = hundredUpOpen ? TEN.middle : TEN.right;
  }

  @observer protected drawCosts(): void {
    const piece = this.#model.currentEquip;
    if (!piece) return;
    this.grpOpt.visible = !piece.isUpgradeMax;
    this.markTop.visible = piece.isUpgradeMax;
    drawHeld(this.costRemain, ItemId.gold);
    const next = (levels: number) => nextCost(this.#grownBy(piece), levels, (count) => this.#costOf(piece, count));
    drawCost(this.cost1, this.btn1, next(this.one));
    drawCost(this.cost10, this.btn10, next(this.ten));
    drawCost(this.cost100, this.btn100, next(this.hun));
    tellPrice(this.btn100, this.#costOf(piece, this.hun).v);
  }

  /** Of levels that are on their way. */
  #grownBy({ hid, epos }: EquipVo) {
    return `${hid} ${this.checkAll ? EVERY_PIECE : epos}`;
  }

  #costOf({ vo, config }: EquipVo, count: number) {
    const model = this.#model;
    return { k: ItemId.gold, v: this.checkAll ? model.getAllLevelCost(count) : model.getLevelCost(vo.s, config.quality, count) };
  }

  #toggleAll() {
    const { allUpgradeOpen, allUpgradeNeed } = this.#model;
    if (!allUpgradeOpen) {
      ToastUtils.showTipsDownToUp(i18n(Text.opensLater, allUpgradeNeed));
      return;
    }
    this.checkAll = !this.checkAll;
    this.imgCheckSrc.visible = this.checkAll;
    this.drawCosts();
  }

  #appear() {
    this.grpAll.alpha = 0;
    tween(this.grpAll).to({ alpha: 1 }, 200);
  }
}

/** An attribute a line. */
const linesOf = (attributes: EquipVo['levelAttr']) =>
  Attribute.combineAttr(Attribute.attribute(attributes), {}, Attribute.STYLE_ATTR, '\n', ' ');
