import { action, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { closing } from '../../core/lostReplies.ts';
import { updateModel, updateObject } from '../../core/merge.ts';
import { socket } from '../../core/socket.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import type { Message } from '../../framework/network/Message.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Activity } from '../LegionUtils.ts';
import { LegionWarConfig } from './LegionWarConfig.ts';
import type {
  LegionWarBattleRecord, LegionWarBody, LegionWarBuildRecord, LegionWarEventRecord, LegionWarLegionRecord, LegionWarRankRecord,
  LegionWarSceneDelta, LegionWarSceneRecord, LegionWarScoreRank, LegionWarStateRecord,
} from './LegionWarRecord.ts';
import { LegionWarViewModel, scoreText } from './LegionWarViewModel.ts';

declare global {
  interface Protocol {
    5001: () => LegionWarStateRecord;
    5002: () => LegionWarBody;
    5003: () => LegionWarBody;
    5004: (asked: { warLeg: number }) => LegionWarBody;
    5005: (asked: { hour: number }) => LegionWarBody;
    5006: (asked: { x: number; y: number }) => object;
    5008: (asked: { diff: number }) => LegionWarBody;
    /** `cd`: seconds until the player can strike again. */
    5009: () => { cd?: number };
    5010: () => LegionWarBody;
    5011: (asked: { tgLegId: number }) => LegionWarBody;
    5012: () => LegionWarStateRecord;
    5013: () => object;
    5014: () => { ars?: LegionWarRankRecord[] };
    5015: () => LegionWarSceneDelta;
    5016: () => { hp?: number };
    5017: (asked: { diff: number }) => LegionWarBody;
    5018: () => object;
  }
}

const Text = { strikeLater: 2969 } as const;
/** An event that lasts until it is decided. */
const ENDLESS = -1;

/** The war of the player's legion: its phase, who fights whom, and the land that members walk on. Times are in seconds. */
export class LegionWarModel {
  /** A `LegionWarState`; none before the first load. */
  @observable accessor state: number | undefined;
  /** Until the next phase. Goes on below 0 until the server tells of it. */
  @observable accessor stateCd: number | undefined;
  /** 1: wants to be looked at. */
  @observable accessor red: number | undefined;
  /** Day of the week on which the legion fights, from 1 to 7. */
  @observable accessor wd: number | undefined;
  /** Hour at which it begins. */
  @observable accessor ah: number | undefined;
  /** How many members have signed up. */
  @observable accessor jn: number | undefined;
  /** 1: the player has signed up. */
  @observable accessor su: number | undefined;
  /** Legions to declare war on. */
  @observable accessor pl: LegionWarLegionRecord[] | undefined;
  /** The one that was chosen. */
  @observable accessor wl: number | undefined;
  /** Free revivals left. */
  @observable accessor rn: number | undefined;
  /** Revivals that were bought. */
  @observable accessor ar: number | undefined;
  /** 1 while the player lies on the field. */
  @observable accessor d: number | undefined;
  /** How tired the player is; `k` the player and `v` the other side in the last fight. */
  @observable accessor fv: number | undefined;
  @observable accessor fvp: KeyValue | undefined;
  /** What the base reward is multiplied by. */
  @observable accessor lgr: number | undefined;
  /** What beating this legion adds. */
  @observable accessor br: number | undefined;
  /** Buildings taken. */
  @observable accessor dn: number | undefined;
  /** The ranking by score. */
  @observable accessor sr: LegionWarScoreRank | undefined;
  /** The land, and who is on it. */
  @observable accessor se: LegionWarSceneRecord | undefined;
  /** Wars in which the legion last asked for attacked and defended. */
  @observable accessor ars: LegionWarBattleRecord[] | undefined;
  @observable accessor drs: LegionWarBattleRecord[] | undefined;
  @observable accessor ranks: LegionWarRankRecord[] | undefined;
  @observable accessor eventVo: LegionWarEventRecord | undefined;
  @observable accessor eventCd: number | undefined;
  /** Until who is still on the land of a war that is over is led away. */
  @observable accessor endCd: number | undefined;

  get #view() {
    return LegionWarViewModel.getInst();
  }

  /** Also at each later login: the war has gone on meanwhile. */
  async loadData(): Promise<void> {
    const body = await socket.fetch(5001);
    socket.removeListener(5012);
    socket.addListener(5012, ({ body: state }: Message<LegionWarStateRecord>) => this.updateStateData(state));
    socket.removeListener(5015);
    socket.addListener(5015, ({ body: delta }: Message<LegionWarSceneDelta>) => this.updateSceneData(delta));
    this.updateStateData(body);
  }

  // --- requests ---

  async legionWarLoad(): Promise<void> {
    this.updateData(await socket.fetch(5002));
  }

  async legionWarJoin(): Promise<void> {
    this.updateData(await socket.fetch(5003));
  }

  async legionWarDeclare(warLeg: number): Promise<void> {
    this.updateData(await socket.fetch(5004, { warLeg }));
  }

  async legionWarChangeTime(hour: number): Promise<void> {
    this.updateData(await closing('LegionWarTimeView', socket.fetch(5005, { hour })));
    this.#view.changeTimeSuccess();
  }

  /** The figure walks when the server tells all who are there. */
  async legionWarMove(x: number, y: number): Promise<void> {
    await socket.fetch(5006, { x, y });
  }

  @UIUtils.oneAtATime async legionWarChallenge(diff: number): Promise<void> {
    await this.#fight(socket.fetch(5008, { diff }), diff);
  }

  @UIUtils.oneAtATime async legionWarTsChanllenge(diff: number): Promise<void> {
    await this.#fight(socket.fetch(5017, { diff }), diff, true);
  }

  async #fight(fight: Promise<LegionWarBody>, level: number, isTreasure = false) {
    const body = await fight;
    this.updateData(body);
    this.#view.playReport(body.fr, level, isTreasure);
  }

  async legionWarDestroyBuild(): Promise<void> {
    // with the last blow the next building may be there before the reply
    const struck = this.se?.b?.bid ?? 0;
    const { cd } = await socket.fetch(5009);
    if (cd) {
      ToastUtils.showTipsDownToUp(i18n(Text.strikeLater, cd));
      return;
    }
    const row = LegionWarConfig.getLegionWarBuildVo(struck);
    if (!row) return;
    ToastUtils.showTipsDownToUp(scoreText(row.score));
    EventMgr.inst.event(GameEvent.LEGIONWAR_DESTORY_BUILD, { id: row.id });
  }

  async legionWarRevive(): Promise<void> {
    this.updateData(await socket.fetch(5010));
  }

  async legionWarCheckRecords(tgLegId: number): Promise<void> {
    this.updateData(await socket.fetch(5011, { tgLegId }));
  }

  async legionWarCheckRank(): Promise<void> {
    this.ranks = (await socket.fetch(5014)).ars ?? this.ranks;
  }

  @action async legionWarSupply(): Promise<void> {
    const { hp } = await socket.fetch(5016);
    if (this.eventVo) this.eventVo.hp = hp ?? this.eventVo.hp;
  }

  async legionWarSuppender(): Promise<void> {
    await socket.fetch(5018);
  }

  async legionWarExit(): Promise<void> {
    await socket.fetch(5013);
  }

  // --- what has changed ---

  @action updateStateData({ st, cd, red, wd, ah }: LegionWarStateRecord): void {
    if (st !== undefined) this.#view.legionWarEnd(this.state, st);
    updateObject(this, { state: st, stateCd: cd, red, wd, ah });
    this.#view.clearDestoryBuild();
  }

  @action updateData(body: LegionWarBody): void {
    const event = body.se?.ev;
    // before and after the scene is there: so an event that runs already is told of when the map first opens
    if (event) this.updateEvent(event);
    updateModel(this, body);
    if (event) this.updateEvent(event);
    this.#view.checkBuild();
  }

  @action updateSceneData(body: LegionWarSceneDelta): void {
    updateModel(this, body);
    const { b, cms, rma, rme, ev, se } = body;
    if (b) this.#updateB(b);
    if (cms) this.#updateCms(Object.values(cms));
    if (rma) this.#remove('ms', rma, GameEvent.LEGIONWAR_DELETE_PLAYER);
    if (rme) this.#remove('es', rme, GameEvent.LEGIONWAR_DELETE_ENEMY);
    if (ev) this.updateEvent(ev);
    if (se?.ev) this.updateEvent(se.ev);
    this.#view.checkBuild();
  }

  #updateB(b: LegionWarBuildRecord) {
    if (this.se?.b) this.se.b = b;
    EventMgr.inst.event(GameEvent.LEGIONWAR_UPDATE_BUILD);
  }

  #updateCms(rows: NonNullable<LegionWarSceneDelta['cms']>) {
    const members = this.se?.ms;
    if (!members) return;
    for (const row of rows) {
      const member = members[row.id];
      if (member) updateObject(member, row);
      else members[row.id] = row as (typeof members)[number];
    }
  }

  #remove(from: 'ms' | 'es', id: number, event: string) {
    const list = this.se?.[from];
    if (!list) return;
    delete list[id];
    EventMgr.inst.event(event, { id });
  }

  @action updateEvent(event: LegionWarEventRecord): void {
    this.#view.showEventTips(event);
    this.eventVo = event;
    if (event.cd) this.eventCd = event.cd;
  }

  /** Each second, with the seconds since the last time. */
  @action update(seconds: number): void {
    if (!checkSystemOpenCondition(Activity.war, false)) return;
    if (this.stateCd !== undefined) this.stateCd -= seconds;
    if (this.eventCd !== undefined && this.eventCd !== ENDLESS) this.eventCd -= seconds;
    if (this.endCd === undefined) return;
    if (this.endCd <= 0) this.#view.exitScene();
    if (this.endCd <= -1) this.endCd = undefined;
    else {
      this.endCd -= seconds;
      this.#view.showExitTips(this.endCd);
    }
  }
}
