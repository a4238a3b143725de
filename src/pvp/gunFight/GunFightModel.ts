import { action, computed, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { updateModel } from '../../core/merge.ts';
import { socket } from '../../core/socket.ts';
import { now } from '../../engine/loop.ts';
import { noted } from '../../engine/state.ts';
import type { Message } from '../../framework/network/Message.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { GunFightConfig } from './GunFightConfig.ts';
import type {
  GunFightBattleRecord, GunFightBody, GunFightCampRecord, GunFightEventRecord, GunFightLiveRank, GunFightMvp, GunFightPhaseBody, GunFightRankRecord,
} from './GunFightRecord.ts';
import { GunFightViewModel } from './GunFightViewModel.ts';

/** The battle of two camps on three lanes, as the server tells of it. Times are in ms. */
export class GunFightModel {
  /** A `GunFightState`; none before the first load. */
  @observable accessor openState: number | undefined;
  /** Until the next phase. It goes on below 0 until the server tells of that. */
  @observable accessor stateCd: number | undefined;
  /** 1: the player stands or waits on a lane. */
  @observable accessor st: number | undefined;
  /** The lane. */
  @observable accessor r: number | undefined;
  /** The player's `GunFightCamp`. */
  @observable accessor bc: number | undefined;
  /** Until the player may join a lane. It goes on below 0. */
  @observable accessor fcd: number | undefined;
  #restsUntil = 0;
  /** The player's score. */
  @observable accessor psc: number | undefined;
  /** Rewards that the player has had for it. */
  @observable accessor pw: number[] | undefined;
  /** The camps by their ids. */
  @observable accessor coures: Record<number, GunFightCampRecord> | undefined;
  /** Most kills, and most score. */
  @observable accessor tenRes: GunFightLiveRank | undefined;
  @observable accessor tkr: GunFightLiveRank | undefined;
  /** What has fallen onto the map. */
  @observable accessor events: GunFightEventRecord[] | undefined;
  /** Rankings of the last battle. */
  @observable accessor scoreRanks: GunFightRankRecord[] | undefined;
  @observable accessor killRanks: GunFightRankRecord[] | undefined;
  /** The camp that won it. */
  @observable accessor wc: number | undefined;
  /** Counts all changes, for what the fields below bring. */
  @observable accessor changes = 0;
  /** The world's level chooses the rewards. */
  @noted() accessor wlv = 0;
  /** Of the battle that has just ended: 1 if the player's camp won, its rankings, and the best of all. */
  @noted() accessor win: number | undefined;
  @noted() accessor krvos: GunFightRankRecord[] | undefined;
  @noted() accessor srvos: GunFightRankRecord[] | undefined;
  @noted() accessor mvp: GunFightMvp | undefined;
  /** The last fights, and the player's own. */
  @noted() accessor acvos: GunFightBattleRecord[] | undefined;
  @noted() accessor mcvos: GunFightBattleRecord[] | undefined;

  @computed get observer(): number {
    return this.changes;
  }

  @action notify(): void {
    this.changes++;
  }

  /** Also at each later login: the battle has gone on meanwhile. */
  async loadData(): Promise<void> {
    const body = await socket.fetch(5102);
    for (const opcode of [5101, 5108, 5109] as const) socket.removeListener(opcode);
    socket.addListener(5101, ({ body: state }: Message<ReturnType<Protocol[5101]>>) => this.#onState(state));
    socket.addListener(5108, ({ body: camp }: Message<GunFightCampRecord>) => this.#onCamp(camp));
    socket.addListener(5109, ({ body: own }: Message<ReturnType<Protocol[5109]>>) => this.#merge({ ...own, s: undefined }));
    this.#merge(body);
  }

  /** Somebody has taken what fell: it is gone also for who looks at the map later. */
  @action #onState(body: ReturnType<Protocol[5101]>) {
    this.#merge(body);
    const { e } = body;
    if (!e) return;
    this.events = this.events?.filter(({ uuid }) => String(uuid) !== String(e.uuid));
    EventMgr.inst.event(GameEvent.GUNFIGHT_DELETE_EVENT, { uid: e.uuid });
  }

  @action #onCamp({ c, cn, svrn, mira, rvo }: GunFightCampRecord) {
    const camp = this.coures?.[c];
    if (camp) Object.assign(camp, { cn, svrn, mira, rvo });
  }

  // --- requests ---

  async gunFightEnter(): Promise<void> {
    this.updateBody(await socket.fetch(5103));
  }

  async gunFightExit(): Promise<void> {
    this.updateOpenState((await socket.fetch(5104)).s);
  }

  @UIUtils.oneAtATime async gunFightAttend(r: number): Promise<void> {
    this.updateBody(await socket.fetch(5105, { r }));
  }

  async gunFightClearCd(): Promise<void> {
    this.#merge({ ...(await socket.fetch(5106)), c: undefined });
  }

  async gunFightRecord(all: number): Promise<void> {
    const { s, mcvos, acvos } = await socket.fetch(5107, { all });
    this.updateOpenState(s);
    this.mcvos = mcvos ?? this.mcvos;
    this.acvos = acvos ?? this.acvos;
    this.notify();
  }

  @action async gunFightLastRank(): Promise<void> {
    const { c, rvos, krvos } = await socket.fetch(5111);
    this.wc = c;
    this.scoreRanks = rvos ?? this.scoreRanks;
    this.killRanks = krvos ?? this.killRanks;
  }

  async gunFightGetReward(id: number): Promise<void> {
    const { ob, ...body } = await socket.fetch(5112, { id });
    this.#merge(body);
    ItemUtils.showAward(ob);
  }

  async gunFightGetEvent(uid: string): Promise<void> {
    const { e } = await socket.fetch(5113, { uid });
    const row = e && GunFightConfig.getEventBaseVo(e.tid);
    if (row) ToastUtils.showTipsDownToUp(row.tips);
  }

  // --- what has changed ---

  /** The phase comes first, so that the end of the battle is noticed. */
  @action #merge({ s, c, ...body }: GunFightPhaseBody) {
    this.updateOpenState(s);
    this.updateStateCd(c);
    this.updateBody(body);
  }

  @action updateBody(body: GunFightBody): void {
    updateModel(this, body);
    if (body.fcd !== undefined) this.#restsUntil = now() + body.fcd;
    this.notify();
  }

  @action updateOpenState(s: number | undefined): void {
    if (typeof s !== 'number') return;
    GunFightViewModel.getInst().gunFightEnd(this.openState, s);
    this.openState = s;
  }

  @action updateStateCd(c: number | undefined): void {
    this.stateCd = c ?? this.stateCd;
  }

  /** Each second, with the ms since the last time. */
  @action update(ms: number): void {
    if (!GunFightViewModel.getInst().getIsOpenGunFight(false)) return;
    if (this.stateCd !== undefined) this.stateCd -= ms;
    if (this.fcd !== undefined) this.fcd = this.#restsUntil - now();
  }
}
