import { action, computed, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { closing, sureOf } from '../../core/lostReplies.ts';
import { updateObject } from '../../core/merge.ts';
import { services } from '../../core/services.ts';
import { isStillHere, socket } from '../../core/socket.ts';
import { noted } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { tellGrownLate } from '../../ui/tips/tellGrown.ts';
import { MechaEvent } from './mechaKinds.ts';

/** One of the player's mechas. */
export interface MechaVo {
  id: number;
  /** Its template, which is also its item. */
  tid: number;
  /** Level. */
  lv?: number;
  /** Stars. */
  sr?: number;
  /** Talents by slot. */
  ts?: number[];
  /** Those learnt anew that wait for a decision. */
  rts?: number[];
  /** The locked ones. */
  ls?: number[];
  /** What taking it apart returns, beside its fragments. */
  back?: AwardEntry[];
}

interface Reply {
  ms?: Record<string, MechaVo>;
  /** The mecha that fights. */
  bm?: number;
  /** Book groups and their levels. */
  bs?: Record<string, number>;
  /** A mecha that has changed. */
  um?: { v: MechaVo };
  uml?: MechaVo[];
  /** Mechas that are gone: one, or several. */
  rm?: number | number[];
  /** What it has brought. */
  ob?: AwardEntry[];
  /** 1: the new mecha is presented. */
  f?: number;
}

declare global {
  /** Which mecha has grown. */
  interface BusData {
    mechaLvUp: number;
    mechaUpStar: number;
  }
  interface Protocol {
    4471: () => Reply;
    4472: (asked: { mid: number }) => Reply;
    4473: (asked: { mid: number }) => Reply;
    4474: (asked: { mid: number; opt: number }) => Reply;
    4475: (asked: { mid: number }) => Reply;
    4476: (asked: { mid: number; tid: number }) => Reply;
    4478: (asked: { mid: number; opt: number }) => Reply;
    4479: (asked: { mid: number; num: number }) => Reply;
    4480: (asked: { mechas: string }) => Reply;
    4481: (asked: { gid: number }) => Reply;
    4482: (asked: { mid: number; bid: number }) => Reply;
    4483: (asked: { mid: number; tid: number }) => Reply;
    4484: (asked: { mid: number; opt: number }) => Reply;
  }
}

export interface MechaComposeShowData {
  tid: number;
  /** What it has brought. */
  ob: AwardEntry[];
}

const SYSTEM = 9;
const PRESENTED = 1;
/** Ticks until the talents have been drawn anew. */
const REDRAWN = 3;

/** The player's mechas; one of them fights beside the heroes. */
export class MechaModel {
  @noted() @observable accessor ms: Record<string, MechaVo> | undefined;
  /** The mecha that fights. */
  @observable accessor bm: number | undefined;
  /** Book groups and their levels. */
  @observable accessor bs: Record<string, number> | undefined;
  @observable accessor _observer = 0;

  async loadData(): Promise<void> {
    this.updateData(await socket.fetch(4471));
  }

  async mechaBattle(mid: number): Promise<void> {
    this.updateBm(await socket.fetch(4472, { mid }));
  }

  async mechaRecast(mid: number): Promise<void> {
    const reply = await socket.fetch(4473, { mid });
    this.updateUm(reply);
    this.updateOb(reply);
  }

  async mechaLvUp(mid: number, opt: number): Promise<void> {
    const reply = await socket.fetch(4474, { mid, opt });
    EventMgr.inst.event(MechaEvent.MECHALVUP, mid);
    this.updateUm(reply);
  }

  async mechaStarUp(mid: number): Promise<void> {
    const reply = await socket.fetch(4475, { mid });
    EventMgr.inst.event(MechaEvent.MECHAUPSTAR, mid);
    this.updateUm(reply);
    tellGrownLate(this.ms![mid].tid, 'star');
  }

  async mechaLockSkill(mid: number, tid: number): Promise<void> {
    this.updateUm(await socket.fetch(4476, { mid, tid }));
    this.notify();
  }

  async mechaLearnSkill(mid: number, opt: number): Promise<void> {
    this.updateUm(await socket.fetch(4478, { mid, opt }));
    this.notify();
    await App.TimerMgr.nextFrame(REDRAWN);
    EventMgr.inst.event(GameEvent.MECHA_SKILL_CHANGE);
  }

  /** Composes mechas of a template. The player's first one goes into battle at once. */
  async mechaCompose(mid: number, num: number): Promise<void> {
    const own = () => Object.keys(this.ms ?? {}).map(Number);
    const isFirst = !own().length;
    const reply = await sureOf(socket.fetch(4479, { mid, num }), () => isFirst && own().length > 0);
    const shown = reply && this.updateUml(reply);
    const stays = isStillHere();
    services.mecha.resetViewState(false);
    if (isFirst && own().length) void this.mechaBattle(Math.min(...own()));
    if (!shown) return;
    if (!stays) {
      ItemUtils.showItems(shown.ob);
      return;
    }
    await App.TimerMgr.nextFrame();
    services.mecha.openComposeShowView(shown);
  }

  async mechaDeCompose(mechas: string): Promise<void> {
    const reply = await socket.fetch(4480, { mechas });
    this.updateRms(reply);
    this.updateOb(reply);
    services.mecha.setFirstMechaId();
    services.mecha.resetViewState(true);
  }

  async mechaActBook(gid: number): Promise<void> {
    this.updateBs(await socket.fetch(4481, { gid }));
  }

  async mechaUseSkillBook(mid: number, bid: number): Promise<void> {
    const reply = await closing('MechaSkillSelectView', closing('MechaSkillSelectBoxView', socket.fetch(4482, { mid, bid })));
    this.updateUm(reply);
  }

  /** One mecha passes its growth on to another. */
  async mechaInherit(mid: number, tid: number): Promise<void> {
    const reply = await socket.fetch(4483, { mid, tid });
    this.updateOb(reply);
    this.updateUm(reply);
    this.updateRm(reply);
    services.mecha.clearInheritData();
    services.mecha.setFirstMechaId();
  }

  async mechaSkillChange(mid: number, opt: number): Promise<void> {
    this.updateUm(await socket.fetch(4484, { mid, opt }));
    this.notify();
    await App.TimerMgr.nextFrame();
    services.mecha.setSelectMechaSkillId(mid);
  }

  /** The mecha that fights; false while the system is closed. */
  getMechaInBattle(): MechaVo | false | undefined {
    if (!checkSystemOpenCondition(SYSTEM, false)) return false;
    return this.bm ? Object.values(this.ms ?? {}).find(({ id }) => id === this.bm) : undefined;
  }

  getReddot(): boolean {
    return services.mecha.isShowMechaRedDots;
  }

  @computed get observer(): number {
    return this._observer;
  }

  @action notify(): void {
    this._observer++;
  }

  @action updateData(reply: Reply): void {
    if (reply.ms) this.ms = reply.ms;
    this.updateBm(reply);
    this.updateBs(reply);
  }

  @action updateBm({ bm }: Reply): void {
    if (bm && this.bm !== undefined && bm !== this.bm) EventMgr.inst.event(GameEvent.BATTLE_FORMATION_RESET);
    this.bm = bm ?? this.bm;
  }

  /** Fields that the reply lacks stay. */
  @action updateUm({ um }: Reply): void {
    if (!um) return;
    this.ms ??= {};
    const held = this.ms[um.v.id];
    if (held) updateObject(held, um.v);
    else this.ms[um.v.id] = um.v;
  }

  @action updateUml({ uml, f }: Reply): MechaComposeShowData | undefined {
    if (!uml?.length) return undefined;
    this.ms ??= {};
    for (const mecha of uml) this.ms[mecha.id] = mecha;
    const ob = uml.map(({ tid }) => ({ k: tid, v: 1 }));
    if (f === PRESENTED) return { tid: uml.at(-1)!.tid, ob };
    this.updateOb({ ob });
    return undefined;
  }

  updateRm({ rm }: Reply): void {
    if (typeof rm === 'number') this.#remove([rm]);
  }

  updateRms({ rm }: Reply): void {
    if (Array.isArray(rm)) this.#remove(rm);
  }

  /** The window of gains opens when all is merged. */
  updateOb({ ob }: Reply): void {
    if (ob) void App.TimerMgr.nextFrame().then(() => ItemUtils.showAward(ob));
  }

  @action updateBs({ bs }: Reply): void {
    if (bs) this.bs = bs;
  }

  @action #remove(ids: readonly number[]) {
    for (const id of ids) delete this.ms?.[id];
  }
}
