import { action, observable } from 'mobx';
import { EventMgr } from '../../../boot/EventMgr.ts';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { socket } from '../../../core/socket.ts';
import { noted } from '../../../engine/state.ts';
import { heldFinds } from '../../../activities/framework/heldAwards.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { FlopGiftData } from './FlopGiftData.ts';
import { FlopGiftViewModel } from './FlopGiftViewModel.ts';

interface Board {
  /** Rows of "flopgift_flopgift" by the place of their card. */
  gc?: Record<number, number>;
  /** 1: the cards may be dealt anew. */
  sp?: 0 | 1;
}

declare global {
  interface Protocol {
    4681: () => Board & { tb?: number };
    4682: (asked: { index: number }) => Board & { ob: AwardEntry[] };
    4683: () => Board & { ob: AwardEntry[] };
    4684: (asked: { num: number }) => { ob: AwardEntry[]; tb: number };
    4685: () => Board;
    4686: () => { tb: number };
  }
}

/** Ten cards: which of them lie open, and what they brought. */
export class FlopGiftModel {
  /** Rows of "flopgift_flopgift" by the place of their card. */
  @noted() accessor gc = new Map<number, number>();
  /** The cards may be dealt anew. */
  @noted() accessor sp = 0;
  /** Tickets bought at a discount today. */
  @noted() accessor tb = 0;
  @observable accessor obser = 0;
  /** What cards have brought that still turn. */
  readonly won = heldFinds();

  get observer(): number {
    return this.obser;
  }

  async loadData(): Promise<void> {
    const { tb, ...board } = await socket.fetch(4681);
    socket.removeListener(4686);
    socket.addListener(4686, ({ body }) => this.#countBought(body.tb));
    this.#lay(board);
    this.#countBought(tb);
  }

  async flopGiftReq(index: number): Promise<void> {
    const { ob, ...board } = await socket.fetch(4682, { index });
    this.won.add(ob);
    this.#lay(board);
    if (board.gc) EventMgr.inst.event(FlopGiftData.FLOPGIFTANIMATION, { index });
  }

  async fastFlopGiftReq(): Promise<void> {
    const { ob, ...board } = await socket.fetch(4683);
    this.won.add(ob);
    this.#lay(board);
    const ids = [...this.gc].flatMap(([index, row]) => (row ? index : []));
    if (ids.length) EventMgr.inst.event(FlopGiftData.FAST_ANIMATION, { ids });
  }

  async buyItemReq(num: number): Promise<void> {
    const { ob, tb } = await socket.fetch(4684, { num });
    ItemUtils.showItems(ob);
    this.#countBought(tb);
  }

  async refreshReq(): Promise<void> {
    const board = await socket.fetch(4685);
    this.#lay(board);
    if (board.gc && board.sp !== undefined) EventMgr.inst.event(FlopGiftData.FLOPGIFTANI_REST_MATION);
  }

  getReddot(): boolean {
    return FlopGiftViewModel.getInst().Red;
  }

  /** What a message says is the whole board. */
  #lay({ gc = {}, sp }: Board) {
    this.gc.clear();
    for (const [index, row] of Object.entries(gc)) this.gc.set(Number(index), row);
    this.sp = sp ?? this.sp;
    this.#notifiy();
  }

  #countBought(tb = this.tb) {
    this.tb = tb;
    this.#notifiy();
  }

  @action #notifiy() {
    this.obser++;
  }
}
