/*
 * Sends the workshop's requests and carries the replies over into the player's data. Taking apart
 * ends in `#apply`, which shows the gains and removes what is gone; melting ends in `#melted`,
 * which does the same and then fires `WORK_SMELT_CALLBACK`. Lock requests replace `locks` instead.
 * When a fetch rejects, the error reaches the caller and nothing is applied or fired.
 */
import { action, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import type { Operation } from '../../framework/ModelBase.ts';
import type { HeroRecord } from '../../heroes/HeroVo.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';

type Uids = readonly (number | string)[];

interface Melted {
  /** What it has brought. */
  ob?: AwardEntry[];
  /** Equipment that is gone. */
  rme?: Uids;
  /** Commands that are gone. */
  rc?: Uids;
  /** Arms of heroes that are gone. */
  ra?: Uids;
  /** The hero who begins anew. */
  uh?: { o: Operation; v: HeroRecord };
}
interface Locks {
  /** Fragments that are locked. */
  l?: number[];
}

declare global {
  interface Protocol {
    3851: (asked: { uids: string; selectAll: number }) => Melted;
    3852: (asked: { ids: string }) => Melted;
    3853: (asked: { hid: number }) => Melted;
    3854: (asked: { ids: string }) => Melted;
    3855: (asked: { id: number; type: number }) => Locks;
    3856: () => Locks;
    3857: (asked: { ids: string }) => Melted;
    3858: (asked: { ids: string; fs: string }) => Melted;
    3859: (asked: { ids: string }) => Melted;
    3860: (asked: { ids: string }) => Melted;
  }
}

/** What the workshop asks of the server, and which fragments the player keeps from melting. */
export class WorkModel {
  /**
   * Replaced as a whole by `updateLocks`, so whoever observes it sees each change of the list.
   */
  @observable accessor locks: readonly number[] = [];

  async loadData(): Promise<void> {
    this.updateLocks(await socket.fetch(3856));
  }

  async meltResolve(uids: string, selectAll: number): Promise<void> {
    this.#apply(await socket.fetch(3851, { uids, selectAll }));
  }

  /**
   * `ids` is what `meltList` writes: `812:-1;305:20;` is the piece with uid 812 and 20 fragments
   * of item 305.
   */
  async meltSmelt(ids: string): Promise<void> {
    this.#melted(await socket.fetch(3852, { ids }));
  }

  async meltHeroResolve(hid: number): Promise<void> {
    this.#apply(await socket.fetch(3853, { hid }));
  }

  async meltHeroSmelt(ids: string): Promise<void> {
    this.#melted(await socket.fetch(3854, { ids }));
  }

  /** `type` 1 locks a fragment, 0 frees it. */
  async meltHeroLockItem(id: number, type: number): Promise<void> {
    this.updateLocks(await socket.fetch(3855, { id, type }));
  }

  async meltHeroArmsResolve(ids: string): Promise<void> {
    this.#apply(await socket.fetch(3857, { ids }));
  }

  /**
   * `ids` holds the uids of arms joined by commas, `fs` the stacks of fragments as `id:count`
   * joined by semicolons.
   */
  async meltHeroArmsSmelt(ids: string, fs: string): Promise<void> {
    this.#melted(await socket.fetch(3858, { ids, fs }));
  }

  async meltDeployResolve(ids: string): Promise<void> {
    this.#apply(await socket.fetch(3859, { ids }));
  }

  async meltDeploySmelt(ids: string): Promise<void> {
    this.#melted(await socket.fetch(3860, { ids }));
  }

  /**
   * A reply without `l` leaves the locks as they are; an empty list frees everything.
   */
  @action updateLocks({ l }: Locks): void {
    if (l) this.locks = l;
  }

  /** The goods burn first. */
  #melted(reply: Melted) {
    this.#apply(reply);
    EventMgr.inst.event(GameEvent.WORK_SMELT_CALLBACK);
  }

  /**
   * Each field is optional and handled by itself, so one method serves all these replies. A single
   * hero is wrapped in a list for `updateHeros`.
   */
  #apply({ ob, rme, rc, ra, uh }: Melted) {
    ItemUtils.showItems(ob);
    if (rme) user.equip.onBagRemove(rme);
    if (rc) services.deploy.deleteDeploy(rc);
    if (ra) services.heroArms.deleteHeroArms(ra);
    if (uh) user.hero.updateHeros([uh], false);
  }
}
