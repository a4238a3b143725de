import { action, computed, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { closing } from '../../core/lostReplies.ts';
import { updateObservableObject } from '../../core/merge.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { noted } from '../../engine/state.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { tellGrownLate } from '../../ui/tips/tellGrown.ts';

/** One of the player's arms. What is absent counts as 0 or none. */
export interface HeroArmsRecord {
  /** Its template, which is also its item. */
  tid: number;
  /** Level. */
  lv?: number;
  step?: number;
  /** Level of its marks. */
  mlv?: number;
  /** Marks by slot, from 1 up; an empty slot has none. */
  ams?: Record<number, number>;
  /** Slots that are locked. */
  aml?: number[];
  /** Who wears it; 0: nobody. */
  hid?: number;
}

type Uid = number | string;
type Records = Record<string, HeroArmsRecord>;

interface Loaded {
  /** The arms by their uids. */
  am?: Records;
  /** Arms by hero and position. */
  hpa?: Record<string, Record<string, Uid>>;
}
interface Grown {
  id: Uid;
  /** The fields that have changed. */
  ua?: HeroArmsRecord;
}
interface Worn {
  hid: number;
  pos: number;
  id?: Uid;
  /** Arms that have changed. */
  ua?: Records;
}

declare global {
  interface Protocol {
    4881: () => Loaded;
    4882: (asked: { tid: number; num: number }) => { ca?: Records };
    4883: (asked: { id: Uid; ty: number }) => Grown;
    4884: (asked: { id: Uid }) => Grown;
    4885: (asked: { id: Uid; hid: number; pos: number }) => Worn;
    4886: (asked: { id: Uid; hid: number }) => Worn;
    4887: (asked: { id: Uid }) => object;
    4888: (asked: { id: Uid; num: number }) => { id: Uid; lv?: number; mku?: Record<number, number> };
    4889: (asked: { id: Uid; pos: number }) => { id: Uid; pos: number; ls: number };
    4890: (asked: { id: Uid }) => { id: Uid; ams?: Record<number, number> };
    4891: (asked: { id: Uid }) => Grown & { ob?: AwardEntry[] };
  }
}

const LOCKED = 1;

/** The arms of the player's heroes: weapons in two positions each. */
export class HeroArmsModel {
  /** The arms by their uids. */
  @noted() @observable accessor am: Records | undefined;
  /** The arm that a hero wears, by "hero_position". */
  @noted() @observable accessor hpaMap: Record<string, Uid> | undefined;
  @observable accessor _observer = 0;

  async loadData(): Promise<void> {
    this.updateAllData(await socket.fetch(4881));
  }

  async heroArmsCompose(tid: number, num: number): Promise<void> {
    this.updateComposeData(await socket.fetch(4882, { tid, num }));
    this.notify();
  }

  async heroArmsLv(id: Uid, levels: number): Promise<void> {
    this.updateOneData(await socket.fetch(4883, { id, ty: levels }));
  }

  async heroArmsStepUp(id: Uid): Promise<void> {
    const reply = await socket.fetch(4884, { id });
    this.updateOneData(reply);
    tellGrownLate(this.am![String(id)].tid, 'advanced');
  }

  async heroArmsPutOn(id: Uid, hid: number, pos: number): Promise<void> {
    this.updatePutData(await closing('HeroArmsPutView', socket.fetch(4885, { id, hid, pos })), true);
    this.notify();
  }

  async heroArmsPutOff(id: Uid, hid: number): Promise<void> {
    this.updatePutData(await socket.fetch(4886, { id, hid }), false);
    this.notify();
  }

  async heroArmsShare(id: Uid): Promise<void> {
    await socket.fetch(4887, { id });
  }

  async heroArmsMarkLvUp(id: Uid, num: number): Promise<void> {
    this.#raiseMarks(await socket.fetch(4888, { id, num }));
  }

  async heroArmsMarkLock(id: Uid, pos: number): Promise<void> {
    this.#lockMark(await socket.fetch(4889, { id, pos }));
    const { heroArms } = services;
    heroArms.setBuildShowList(heroArms.getMarkBuildShowList(id, false, false, true), heroArms.getMarkBuildShowList(id, true, true, false));
  }

  /** The old marks stay in sight beside the new ones. */
  async heroArmsMarkReBuild(id: Uid): Promise<void> {
    const reply = await socket.fetch(4890, { id });
    const { heroArms } = services;
    const before = heroArms.getMarkBuildShowList(id, false, false, false);
    this.#rebuildMarks(reply);
    heroArms.setBuildShowList(before, heroArms.getMarkBuildShowList(id, true, false, true));
  }

  async heroArmsReset(id: Uid): Promise<void> {
    const reply = await socket.fetch(4891, { id });
    this.updateOneData(reply);
    ItemUtils.showAward(reply.ob);
  }

  getReddot(): boolean {
    return services.heroArms.isShowHeroArmsRed;
  }

  @computed get observer(): number {
    return this._observer;
  }

  @action notify(): void {
    this._observer++;
  }

  @action updateAllData({ am, hpa = {} }: Loaded): void {
    if (am) this.am = am;
    this.hpaMap = Object.fromEntries(Object.entries(hpa).flatMap(([hero, worn]) =>
      Object.entries(worn).map(([position, uid]) => [`${hero}_${position}`, uid])));
  }

  @action updateComposeData({ ca = {} }: { ca?: Records }): void {
    this.#merge(ca);
    ItemUtils.showAward(Object.values(ca).map(({ tid }) => ({ k: tid, v: 1 })));
  }

  /** The record is replaced as a whole: what it lacks is 0 now. */
  @action updateOneData({ id, ua }: Grown): void {
    if (ua) this.#merge({ [id]: ua });
  }

  @action updatePutData({ hid, pos, id, ua = {} }: Worn, isOn: boolean): void {
    this.hpaMap ??= {};
    if (isOn) this.hpaMap[`${hid}_${pos}`] = id!;
    else delete this.hpaMap[`${hid}_${pos}`];
    this.#merge(ua);
  }

  @action #merge(records: Records) {
    this.am ??= {};
    updateObservableObject(this.am, records);
  }

  @action #raiseMarks({ id, lv, mku }: { id: Uid; lv?: number; mku?: Record<number, number> }) {
    const held = this.am?.[id];
    if (held) this.am![id] = { ...held, mlv: lv || held.mlv, ams: mku ?? held.ams };
  }

  @action #lockMark({ id, pos, ls }: { id: Uid; pos: number; ls: number }) {
    const held = this.am?.[id];
    if (!held) return;
    const { aml = [] } = held;
    this.am![id] = { ...held, aml: ls === LOCKED ? [...new Set([...aml, pos])] : aml.filter((slot) => slot !== pos) };
  }

  @action #rebuildMarks({ id, ams }: { id: Uid; ams?: Record<number, number> }) {
    const held = this.am?.[id];
    if (held && ams) this.am![id] = { ...held, ams };
  }
}
