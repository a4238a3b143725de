import { action, computed, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { isStillHere, socket } from '../../core/socket.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { noted } from '../../engine/state.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';

/** A slot that is open. */
export interface MasterySlot {
  /** Its skill. */
  s: number;
  /** Kept for the server. */
  p: number;
  /** What it adds so far. */
  v: number;
  /** Promotions of this skill with the second item: a reset gives them back. */
  n?: number;
}
/** By hero, by slot. */
type Slots = Record<string, Record<string, MasterySlot | undefined> | undefined>;
/** What a slot is changed towards. */
interface Target {
  /** Changes so far. */
  c?: number;
  /** The slot. */
  b?: number;
  /** The skill. */
  s?: number;
}
interface Slot {
  hid: number;
  bar: number;
}

declare global {
  interface Protocol {
    4831: () => { sl?: Slots };
    4832: (asked: Slot) => { s: number; v: number };
    4833: (asked: Slot & { num: number; type: number }) => Partial<MasterySlot> & { ul?: KeyValue[] };
    4834: (asked: Slot & { sid: number }) => Target;
    4835: (asked: Slot) => Target;
    4836: (asked: Slot) => Partial<MasterySlot> & { os?: number; c?: number };
    4837: (asked: { num: number }) => { ob?: AwardEntry[] };
    4838: (asked: Slot) => Slot & { mvo: MasterySlot; ob?: AwardEntry[] };
  }
}

/** The skills that heroes have mastered. */
export class MasteryModel {
  @noted() accessor masteryData = new Map<number, Map<number, MasterySlot>>();
  /** By hero: the skills on his slots. */
  @noted() accessor lockSkill = new Map<number, number[]>();
  /** What each promotion of the last request has added; `k` is its bonus. */
  @noted() accessor skillVaule: KeyValue[] = [];
  @observable accessor skillBar = 0;
  @observable accessor changeNum = 0;
  /** The skill that the slot asked about is changed towards. */
  @observable accessor animSkill = 0;
  @observable accessor _observer = 0;

  /** Read by whoever reads the plain maps. */
  @computed get observer(): number {
    return this._observer;
  }

  @action notify(): void {
    this._observer++;
  }

  getReddot(): boolean {
    return false;
  }

  async loadData(): Promise<void> {
    this.updateData(await socket.fetch(4831));
  }

  async openSkillReq(hid: number, bar: number): Promise<void> {
    const { s, v } = await socket.fetch(4832, { hid, bar });
    this.#slotsOf(hid).set(bar, { s, p: 0, v });
    this.lockSkill.set(hid, [...(this.lockSkill.get(hid) ?? []), s]);
    this.notify();
  }

  async promoteSkillReq(hid: number, bar: number, num: number, type: number): Promise<void> {
    const { ul, ...changed } = await socket.fetch(4833, { hid, bar, num, type });
    const slot = this.masteryData.get(hid)?.get(bar);
    if (!slot) return;
    Object.assign(slot, changed);
    if (ul) this.skillVaule = ul;
    // the result is that of the hero and slot that players look at
    if (isStillHere()) services.mastery.promoteSkillRes(num);
    this.notify();
  }

  async setTagetSkillReq(hid: number, bar: number, sid: number): Promise<void> {
    this.getSkillAnimRes(await socket.fetch(4834, { hid, bar, sid }));
  }

  async getSkillAnimReq(hid: number, bar: number): Promise<void> {
    this.getSkillAnimRes(await socket.fetch(4835, { hid, bar }));
    if (isStillHere()) services.mastery.getSkillAnimRes();
  }

  async changeMasteySkillReq(hid: number, bar: number): Promise<void> {
    const { s, p = 0, v = 0, os, c } = await socket.fetch(4836, { hid, bar });
    const slots = this.masteryData.get(hid);
    if (!slots) return;
    slots.set(bar, { s: s ?? 0, p, v });
    const others = (this.lockSkill.get(hid) ?? []).filter((skill) => skill !== os);
    this.lockSkill.set(hid, s ? [...others, s] : others);
    this.#setChanges(c);
    services.mastery.setSkill(os, s);
    this.notify();
  }

  async pursharseReq(num: number): Promise<void> {
    ItemUtils.showItems((await socket.fetch(4837, { num })).ob);
  }

  async masteryReset(hid: number, bar: number): Promise<void> {
    const { mvo, ob } = await socket.fetch(4838, { hid, bar });
    this.#slotsOf(hid).set(bar, mvo);
    ItemUtils.showAward(ob);
    this.notify();
  }

  updateData({ sl }: { sl?: Slots }): void {
    this.masteryData.clear();
    this.lockSkill.clear();
    this.updateSl(sl ?? {});
  }

  /** Some heroes' slots, whole. */
  updateSl(heroes: Slots): void {
    for (const [hid, slots] of Object.entries(heroes)) {
      if (!slots) continue;
      const open = Object.entries(slots).flatMap(([bar, slot]): [number, MasterySlot][] => (slot ? [[Number(bar), slot]] : []));
      this.masteryData.set(Number(hid), new Map(open));
      this.lockSkill.set(Number(hid), open.map(([, { s }]) => s));
    }
    this.notify();
  }

  @action getSkillAnimRes({ c = 0, b = 0, s = 0 }: Target): void {
    this.changeNum = c;
    this.skillBar = b;
    this.animSkill = s;
  }

  @action #setChanges(count = 0) {
    this.changeNum = count;
  }

  #slotsOf(hid: number) {
    const slots = this.masteryData.get(hid) ?? new Map<number, MasterySlot>();
    this.masteryData.set(hid, slots);
    return slots;
  }
}
