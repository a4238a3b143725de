import { EventMgr } from '../../../boot/EventMgr.ts';
import { MCComponent } from '../../../core/clips/MCComponent.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { i18n } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { route } from '../../../core/route.ts';
import { keyValues } from '../../../core/tables/keyValues.ts';
import { user } from '../../../core/user.ts';
import { Attribute } from '../../../core/values/Attribute.ts';
import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { showsChosen } from '../../../engine/display/subjects.ts';
import { observer } from '../../../engine/state.ts';
import type { TextStyle } from '../../../engine/text/markup.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { BuildViewModel } from '../BuildViewModel.ts';
import { EquipConfig, type SmeltRow } from '../EquipConfig.ts';
import type { EquipVo } from '../EquipVo.ts';
import { drawCost, drawHeld } from './costLine.ts';

const SUIT = 20015;
const BUY = 20005;
const MOST_STEPS = 10;
const TEN = 2;
const VALUE: TextStyle = { textColor: '#FFCD04' };
const EFFECT = { clip: 'yctx_mc_ylgx', x: 70, y: 10 };
const Text = {
  level: 902, next: 904, steps: 905, smelt: 924, top: 136, limit: 926, suit: 903, needsLevel: 930, atTop: 320, lacks: 931,
} as const;

export interface SmeltFragment extends Skins.EquipSmeltSkin {}

/** Smelting: steps fill a level, and a break begins the next one. */
@UIDef('skins.EquipSmeltSkin')
export class SmeltFragment extends Fragment {
  _costId: number | undefined;
  _costNum: number | undefined;
  readonly #model = BuildViewModel.getInst();
  #effect: MCComponent | undefined;

  override onCreateView(): void {
    showsChosen(this, () => this.#model.currentPos);
    for (const [button, mode] of [[this.btn1, 1], [this.btnBreak, 1], [this.btn10, TEN]] as const) {
      button.onclick = () => this.commit(mode);
      button.addComponent(Reddot).listener = () => this.#canPay(mode);
    }
    this.btn1.taps = 'step';
    this.btn1.label = i18n(Text.steps, 1);
    this.btnAdd.addComponent(Click).trigger = () => this._costId && route(BUY, this._costId);
    this.labDetail.textFlow = [{ text: i18n(Text.suit, i18n(Text.smelt)), style: { textColor: '#54C06E', underline: true } }];
    this.labDetail.addComponent(Click).trigger = () => route(SUIT, this.#model.currentEquip);
    super.onCreateView();
  }

  override open(): void {
    EventMgr.inst.on(GameEvent.EQUIP_SMELT_CALLBACK, this.#glow, this);
  }

  override close(): void {
    EventMgr.inst.remove(GameEvent.EQUIP_SMELT_CALLBACK, this.#glow, this);
    this.#endGlow();
  }

  /** One step (mode 1) or up to ten (mode 2); at a full level its break. */
  commit(mode: number): Promise<void> | undefined {
    const piece = this.#model.currentEquip;
    const row = piece && rowOf(piece);
    if (!piece || !row) return undefined;
    if (user.levels.passLevel < row.smeltlevelopen) return tell(i18n(Text.needsLevel, row.smeltlevelopen));
    if (piece.isSmeltMax) return tell(i18n(Text.atTop));
    const { k, v } = costOf(piece, row, mode);
    if (!ItemUtils.isEnough(k, v)) {
      ItemUtils.useItemBox(k);
      return tell(i18n(Text.lacks, ItemConfig.getData(k)?.name));
    }
    return piece.isSmeltBreak ? user.equip.smeltBreak(piece.uid) : user.equip.smelt(piece.hid!, piece.epos, mode);
  }

  @observer protected draw(): void {
    const piece = this.#model.currentEquip;
    this.visible = piece !== undefined;
    if (!piece) return;
    const { config, vo: { sl, se }, isCanSmelt, isSmeltMax } = piece;
    const row = rowOf(piece);
    for (const part of [this.grpName, this.bar, this.imgAttr, this.labCurAttr, this.labGrow, this.labDetail]) part.visible = isCanSmelt;
    this.grpOpt.visible = isCanSmelt && !isSmeltMax;
    this.markTop.visible = isCanSmelt && isSmeltMax;
    this.labLimit.text = isCanSmelt ? '' : i18n(Text.limit, ItemUtils.getNameByQuality(EquipConfig.smeltLimit), i18n(Text.smelt));
    if (!isCanSmelt) return;
    ColorUtils.setTextColorByQualityAndType(this.labName, config.name, config.quality);
    this.labLv.textFlow = [{ text: i18n(Text.level) }, { text: `+${sl}`, style: VALUE }];
    if (isSmeltMax) this.bar.setMax(i18n(Text.top));
    else this.bar.setProgressValue(row ? se : 0, row?.expmax ?? 1);
    this.labCurAttr.textFlow = inLine(piece.smeltAttr(sl, se), ' '.repeat(4));
    this.labGrow.textFlow = isSmeltMax
      ? []
      : [{ text: `(${i18n(Text.next, sl + 1)}` }, ...inLine(piece.smeltAttr(sl + 1, 0), '  '), { text: ')' }];
    if (row && !isSmeltMax) this.#drawButtons(piece, row);
  }

  #drawButtons(piece: EquipVo, row: SmeltRow) {
    const isBreak = piece.isSmeltBreak;
    const one = costOf(piece, row, 1);
    this.btn10.label = i18n(Text.steps, stepsOf(piece, row));
    this.btnBreak.visible = isBreak;
    this.btn1.visible = this.btn10.visible = this.cost10.visible = !isBreak;
    this.skinState = isBreak ? 'breaks' : 'steps';
    drawCost(this.cost1, isBreak ? this.btnBreak : this.btn1, one);
    drawCost(this.cost10, this.btn10, costOf(piece, row, TEN));
    drawHeld(this.costRemain, one.k);
    [this._costId, this._costNum] = [one.k, one.v];
  }

  #canPay(mode: number) {
    const piece = this.#model.currentEquip;
    const row = piece && rowOf(piece);
    if (!piece?.isCanSmelt || !row || piece.isSmeltMax) return false;
    const { k, v } = costOf(piece, row, mode);
    const isOpen = piece.isSmeltBreak || user.levels.passLevel >= row.smeltlevelopen;
    return isOpen && ItemUtils.isEnoughPlusBox(k, v);
  }

  /** On a slow line players may have turned to another piece. */
  #glow() {
    this.#endGlow();
    if (!user.equip.renewed.includes(this.#model.currentEquip!)) return;
    this.#effect = MCComponent.obtain(EFFECT.clip, 1);
    Object.assign(this.grpEffect.addChild(this.#effect.movieClip), { x: EFFECT.x, y: EFFECT.y });
  }

  #endGlow() {
    this.grpEffect.removeChildren();
    MCComponent.release(this.#effect);
    this.#effect = undefined;
  }
}

const rowOf = (piece: EquipVo) => piece.getSmeltConfig(piece.vo.sl);

/** Steps that the button of ten does: no more than the level has room for. */
const stepsOf = ({ vo }: EquipVo, { exp, expmax }: SmeltRow) => Math.min(Math.ceil((expmax - vo.se) / exp), MOST_STEPS);

function costOf(piece: EquipVo, row: SmeltRow, mode: number) {
  if (piece.isSmeltBreak) return keyValues.str2kv1(row.breakitem);
  const { k, v } = keyValues.str2kv1(row.smeltitem);
  return { k, v: Math.round(v * (mode === TEN ? stepsOf(piece, row) : 1)) };
}

const inLine = (attributes: EquipVo['levelAttr'], separator: string) =>
  Attribute.combineAttr(Attribute.attribute(attributes), {}, VALUE, separator);

function tell(text: string) {
  ToastUtils.showTipsDownToUp(text);
  return undefined;
}
