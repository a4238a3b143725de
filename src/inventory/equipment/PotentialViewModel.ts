/*
 * Keeps the selected kind and cell of potential for a piece, and works out which cells are active,
 * which may be activated and what they cost. Activated cells come from `vo.pot` of the piece,
 * conditions and costs from `EquipConfig`; the selection is the only state declared here.
 * `setPotentialType` chooses a kind and from it a default cell, the computed getters turn both
 * into entries for the page, and `reqActiveCell` asks the server side of `user.equip` for the
 * selected cell. Subclasses supply the piece and the hero.
 */
import { action, computed, observable } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { EquipConfig, type PotentialRow } from './EquipConfig.ts';
import { EquipSuit, membersOf } from './EquipSuit.ts';
import type { EquipVo, Uid } from './EquipVo.ts';

/** A cell as the page shows it. */
export interface CellEntry {
  /**
   * Id of the potential's table row, the same number that `vo.pot` lists once the cell is
   * activated.
   */
  id: number;
  /** Its place, from 1. */
  index: number;
  /** Activated. */
  state: boolean;
  isSel: boolean;
}

/** A kind of potential in the page's list. */
export interface KindEntry {
  potentialType: number;
  /** All its cells are activated. */
  state: boolean;
  isSel: boolean;
  /**
   * At least one cell is inactive, open and affordable, all three at once.
   */
  isCanActive: boolean;
}

/**
 * Which part of a kind's info to ask `getPotentialInfoById` for. The colour is turned into a
 * number where it is used.
 */
const Field = { colour: 1, name: 2 } as const;
const Text = { needsLevel: 953, needsKind: 954, lacks: 8061 } as const;

/**
 * The cost is a single item `k` and its amount `v`. The cell must exist in the table, otherwise
 * this throws.
 */
const costOf = (cell: number): KeyValue => keyValues.str2kv1(EquipConfig.getPotentialConfById(cell)!.consume);

/** Potential: kinds of seven cells, activated one by one. A kind opens when the one before is complete. */
export abstract class PotentialViewModel extends ViewModel {
  /** The kind and the cell that the page shows. */
  @observable accessor curSelPotentialType: number | undefined;
  @observable accessor curSelCellId: number | undefined;

  abstract readonly currentEquip: EquipVo | undefined;
  /**
   * Used only for the suit entries, where it decides whose worn pieces are counted.
   */
  abstract readonly curHeroId: number;

  /**
   * `piece` is the id of the table row, not a uid. Its position picks the group, so the same kind
   * has other cells on a piece worn elsewhere.
   */
  getPotenConfDataByType(kind: number, piece: number): PotentialRow[] {
    const group = EquipConfig.getPotentialGrpByEquipPos(EquipConfig.of(piece)!.pos);
    return EquipConfig.getPotentialConf().filter((row) => row.potential === kind && row.group === group);
  }

  /**
   * Complete means that every cell of the kind for this piece's group is listed in `pot`: with six
   * of seven listed it is false. A kind without rows for the group would count as complete, since
   * `every` holds for an empty list. An unknown uid gives false.
   */
  judeIsActiveByPotentialTabType(uid: Uid, kind: number): boolean {
    const piece = this.#find(uid);
    if (!piece) return false;
    const active = piece.vo.pot?.[kind] ?? [];
    return this.getPotenConfDataByType(kind, piece.id).every(({ id }) => active.includes(id));
  }

  /**
   * Searches the lists of all kinds, so it relies on a cell id belonging to one kind only.
   */
  judeCellIsActiveByUidAndCellId(uid: Uid, cell: number): boolean {
    return Object.values(this.#find(uid)?.vo.pot ?? {}).some((cells) => cells.includes(cell));
  }

  /**
   * Tells whether a cell is open, not whether it is still inactive or affordable. A cell of kind 3
   * with `cond` 50, where 3 is not the first kind, needs kind 2 complete and a pass level of 50 or
   * more. This takes the kinds to be numbered without gaps.
   */
  judeCellCanActiveByCellId(uid: Uid, cell: number): boolean {
    const { potential, cond } = EquipConfig.getPotentialConfById(cell)!;
    const isNext = potential === EquipConfig.getFirstPotential() || this.judeIsActiveByPotentialTabType(uid, potential - 1);
    return isNext && user.levels.passLevel >= cond;
  }

  judeEnougthProp(cell: number): boolean {
    const { k, v } = costOf(cell);
    return ItemUtils.isEnough(k, v);
  }

  judeCanActiveByPotentialTabType(uid: Uid, kind: number): boolean {
    const piece = this.#find(uid);
    if (!piece) return false;
    const active = piece.vo.pot?.[kind] ?? [];
    return this.getPotenConfDataByType(kind, piece.id).some(({ id }) =>
      !active.includes(id) && this.judeCellCanActiveByCellId(uid, id) && this.judeEnougthProp(id));
  }

  /** The kind that the player is at. */
  getCurSelPotentialType(uid: Uid): number {
    // The first kind in the table's order that is not complete, or the last kind once all are. An
    // unknown uid has nothing complete and so gets the first kind.
    return EquipConfig.getAllPotentialId().find((kind) => !this.judeIsActiveByPotentialTabType(uid, kind)) ?? EquipConfig.getLastPotential();
  }

  /** The last complete kind: icons carry its mark. */
  getActiveMaxPotential(uid: Uid): number {
    // Gives 0 when no kind is complete, the same value that `EquipVo` uses for an icon without
    // potential.
    return EquipConfig.getAllPotentialId().findLast((kind) => this.judeIsActiveByPotentialTabType(uid, kind)) ?? 0;
  }

  getPotentialNameById(kind: number): string {
    return EquipConfig.getPotentialInfoById(kind, Field.name);
  }

  getDatas(): CellEntry[] {
    const { currentEquip: piece, curSelPotentialType: kind } = this;
    if (!piece || kind === undefined) return [];
    return this.getPotenConfDataByType(kind, piece.id).map(({ id }, place) => ({
      id, index: place + 1, isSel: id === this.curSelCellId, state: this.judeCellIsActiveByUidAndCellId(piece.uid, id),
    }));
  }

  @computed get getCurSelAllCellDatas(): CellEntry[] | undefined {
    // With nothing selected this is undefined rather than an empty list, so the page can tell the
    // two apart.
    return this.curSelPotentialType && this.curSelCellId ? this.getDatas() : undefined;
  }

  /** The cell that can be activated next. */
  getDefaultSelCellIndx(): number | undefined {
    // Returns the cell's id, not its place.
    const cells = this.getDatas();
    const waiting = cells.filter(({ state }) => !state);
    const next = waiting.find(({ id }) => this.judeCellCanActiveByCellId(this.currentEquip!.uid, id));
    // Falls back in steps: the first open inactive cell, then the first inactive one even if
    // locked, then the first cell of a complete kind. With cells 11, 12 and 13, 11 active and the
    // others open, it gives 12; with all active, 11.
    return (next ?? waiting[0] ?? cells[0])?.id;
  }

  @action setPotentialType(kind?: number): void {
    this.curSelPotentialType = kind;
    // The kind must be set first, because the default cell is sought among the cells of the
    // selected kind. Both changes lie in one action, so observers do not see the new kind with the
    // old cell. Clearing the kind leaves the cell as it was.
    if (kind !== undefined) this.setCellId(this.getDefaultSelCellIndx());
  }

  @action setCellId(cell?: number): void {
    this.curSelCellId = cell;
  }

  @computed get potentialTabData(): KindEntry[] {
    const { currentEquip: piece, curSelPotentialType: selected } = this;
    if (!piece || selected === undefined) return [];
    return EquipConfig.getAllPotentialId().map((kind) => ({
      potentialType: kind, isSel: kind === selected, state: this.judeIsActiveByPotentialTabType(piece.uid, kind),
      isCanActive: this.judeCanActiveByPotentialTabType(piece.uid, kind),
    }));
  }

  get meetShowPotential(): boolean {
    const { currentEquip: piece } = this;
    return piece !== undefined && piece.config.quality >= EquipConfig.getPotentialEquipQuality();
  }

  /** Why a cell is locked. */
  getActiveCellCondDes(cell: number): string {
    // Meant for a cell already found locked: it does not test that itself. A pass level that is
    // too low is told first; otherwise the reason is taken to be the kind before, named by
    // `potential - 1`.
    const { cond, potential } = EquipConfig.getPotentialConfById(cell)!;
    if (user.levels.passLevel < cond) return i18n(Text.needsLevel, cond);
    const colour = ColorUtils.getHtmlColorByQuality(Number(EquipConfig.getPotentialInfoById(potential, Field.colour)));
    return i18n(Text.needsKind, colour, this.getPotentialNameById(potential - 1));
  }

  getPotentialSuitDes(kind: number, suit: number): string {
    return EquipSuit.getPotentialSuits(suit).find(({ potential }) => potential === kind)?.potentialsuitattrdesc ?? '';
  }

  /** What each kind gives when the whole suit has it. */
  getPotentialSuitDatas(suit: number) {
    const row = EquipSuit.getSuit(suit);
    const members = row ? membersOf(row) : [];
    return EquipSuit.getPotentialSuits(suit).map(({ potential, potentialsuitattrdesc }) => ({
      title: `【${this.getPotentialNameById(potential)}】`,
      attrDes: potentialsuitattrdesc,
      state: members.every((id) => {
        // Only a member that the hero wears counts. One that is not worn makes the state false,
        // whatever potential a spare copy of it has.
        const piece = EquipSuit.isWearSuit(this.curHeroId, id);
        return piece !== undefined && this.judeIsActiveByPotentialTabType(piece.uid, potential);
      }),
    }));
  }

  /**
   * The three tests of `judeCanActiveByPotentialTabType`, applied to the selected cell alone.
   */
  @computed get curCellRed(): boolean {
    const { curSelCellId: cell, curSelPotentialType: kind, currentEquip: piece } = this;
    if (!cell || !kind || !piece) return false;
    return !this.judeCellIsActiveByUidAndCellId(piece.uid, cell) && this.judeCellCanActiveByCellId(piece.uid, cell)
      && this.judeEnougthProp(cell);
  }

  /** Activates the cell that is shown, or leads to what it costs. */
  async reqActiveCell(): Promise<void> {
    const { curSelCellId: cell, curSelPotentialType: kind, currentEquip: piece } = this;
    if (!cell || !kind || !piece) return;
    const { k, v } = costOf(cell);
    // Too few items end the call here: a toast names the item, `computedGoods` gets the item and
    // the full cost, and no request is sent.
    if (!this.judeEnougthProp(cell)) {
      ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(k)?.name));
      CommonUtils.computedGoods(k, v, true);
      return;
    }
    await user.equip.reqActiveCell(piece.uid, cell, kind);
  }

  /**
   * Looks the piece up by uid instead of using `currentEquip`, so the tests also work for pieces
   * that the page does not show, such as the other members of a suit.
   */
  #find(uid: Uid) {
    return user.equip.of(uid);
  }
}
