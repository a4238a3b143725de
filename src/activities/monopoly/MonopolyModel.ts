import { action, observable, observableRef } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { MonopolyConfig, MonopolyEvent } from './MonopolyConfig.ts';

export interface CellState {
  cellId: number;
  /** What lay there was taken. */
  isRece: boolean;
  /** The figure stands on it. */
  isRolePos: boolean;
}

declare global {
  interface Protocol {
    /** The figure's cell, and those that it has emptied. */
    4801: () => { cp: number; got: number[] };
    4803: (asked: { num: number }) => { fp: number; dn: number; got: number[]; ob: AwardEntry[] };
  }
}

const SYSTEM = 58;

/** A board on which the commander looks for treasure, as far as the die lets him. */
export class MonopolyModel {
  /** Where the figure stands; nothing before the board has loaded. */
  @observable accessor cp: number | undefined;
  /** Where it stood before the last throw. */
  lp = 1;
  /** The last number thrown. */
  dn = 0;
  gotIdArr: readonly number[] = [];
  @observableRef accessor itemDataLists: Readonly<Record<number, CellState>> = {};

  async loadData(): Promise<void> {
    const { cp, got } = await socket.fetch(4801);
    this.#place(cp, got);
  }

  async reqThrow(num: number): Promise<void> {
    const { fp, dn, got, ob } = await socket.fetch(4803, { num });
    this.lp = this.cp ?? 1;
    this.dn = dn;
    this.#place(fp, got);
    services.monopoly.hold(ob);
    services.monopoly.setIsCanEffect(false);
    EventMgr.inst.event(MonopolyEvent.THROW_GO_FINISH, { num });
  }

  getReddot(): boolean {
    if (!checkSystemOpenCondition(SYSTEM, false)) return false;
    const { k, v } = MonopolyConfig.getNormalItem();
    return ItemUtils.isEnough(k, v) || services.monopoly.monopolyDisRed;
  }

  @action #place(cp: number, got: readonly number[]) {
    this.cp = cp;
    this.gotIdArr = got;
    this.itemDataLists = Object.fromEntries(MonopolyConfig.getMonopolyCellConf().map(({ cellid }) => (
      [cellid, { cellId: cellid, isRece: got.includes(cellid), isRolePos: cellid === cp }]
    )));
  }
}
