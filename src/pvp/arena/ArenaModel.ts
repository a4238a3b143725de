import { action, observable } from 'mobx';
import { checkSystemOpen } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { isStillHere, socket } from '../../core/socket.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { wallTime } from '../../engine/loop.ts';
import type { Message } from '../../framework/network/Message.ts';
import { Operation } from '../../framework/ModelBase.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { ArenaFightRecord, ArenaRes, ArenaView } from './ArenaInfo.ts';
import { ArenaInfoModel } from './ArenaInfoModel.ts';
import { type ArenaChallengeType, ArenaViewModel } from './ArenaViewModel.ts';

const SYSTEM = 5;
const LINE_UP = 3;
const Text = { noneToBuy: 665, bought: 1700 } as const;
/** Row of "tips_base": who was challenged no longer stands where the player saw them. */
const HAS_MOVED = 354;

type Push = Pick<Message<Partial<ArenaRes>>, 'body'>;

/** The arena: the player's place, whom they see around them, and their fights. */
export class ArenaModel {
  /** Missing until it is loaded. */
  @observable accessor arenaInfo: ArenaInfoModel | undefined;
  /** Milliseconds until a fight comes back. It falls below 0 until the server tells the next time. */
  @observable accessor rt = 0;
  readonly _cacheReport: { date: number; report?: ArenaFightRecord[] } = { date: 0 };
  readonly invalid_time = 30_000;

  get selfRank(): number {
    return this.arenaInfo?.selfRank ?? 0;
  }

  get challengeCount(): number {
    return this.arenaInfo?.challengeCount ?? 0;
  }

  async loadData(): Promise<void> {
    const record = await socket.fetch(3651);
    this.#cover(record);
    socket.removeListener(3656);
    socket.removeListener(3657);
    socket.addListener(3656, this.ARENA_MSG_PUSH);
    socket.addListener(3657, this.ARENA_RANK_PUSH);
  }

  async loadViewData(): Promise<void> {
    this.#cover(await socket.fetch(3651));
  }

  readonly ARENA_MSG_PUSH = ({ body }: Push): void => {
    this.#merge(body);
    this.invalidReport();
  };

  readonly ARENA_RANK_PUSH = this.ARENA_MSG_PUSH;

  async purchaseChallenge(n: number): Promise<void> {
    if (ArenaViewModel.getInst().purchaseRemain <= 0) {
      ToastUtils.showTipsDownToUp(i18n(Text.noneToBuy));
      return;
    }
    const record = await socket.fetch(3653, { n });
    if (record.bn) ToastUtils.showTipsDownToUp(i18n(Text.bought, n));
    this.#merge(record);
  }

  /**
   * Challenges who was seen on a place. Nothing comes back if they have left it, or if the player has left the window: then there is no
   * fight, or its outcome is only told.
   */
  async challenge(r: number, t: number) {
    if (await this.watchRankChange(this.selfRank, t, r)) {
      ToastUtils.showTipsDownToUp(TableReader.row('tips_base', HAS_MOVED)?.content ?? '');
      return undefined;
    }
    if (!isStillHere()) return undefined;
    const reply = await services.reportPlayer.ask(socket.fetch(3654, { r, t }));
    const { avl, hn, hr, r: place, tvl } = reply;
    this.arenaInfo?.updateFromServer(Operation.mod, { avl, hn, hr, r: place, tvl });
    this.invalidReport();
    if (isStillHere()) return reply;
    services.reportPlayer.tellOutcome(reply);
    return undefined;
  }

  async sweep(n: number, r: number): Promise<void> {
    const { ob, ...record } = await socket.fetch(3655, { n, r });
    this.#merge(record);
    this.invalidReport();
    ItemUtils.showItems(ob);
  }

  async refresh(): Promise<void> {
    this.#merge(await socket.fetch(3658));
  }

  /** Asks for the fight that should have come back by now. */
  async refreshChallenge(): Promise<void> {
    this.#merge(await socket.fetch(3659));
  }

  async getReport(): Promise<ArenaFightRecord[]> {
    return this.isReportLegal() ? this._cacheReport.report ?? [] : this.loadReport();
  }

  async loadReport(): Promise<ArenaFightRecord[]> {
    const { arvs = [] } = await socket.fetch(3660);
    Object.assign(this._cacheReport, { date: wallTime(), report: arvs });
    return arvs;
  }

  isReportLegal(): boolean {
    return wallTime() - this._cacheReport.date < this.invalid_time;
  }

  invalidReport(): void {
    this._cacheReport.date = 0;
  }

  /** Whether anybody has moved since the player's list came. If so the new one shows. */
  async watchRankChange(myRank: number, targetId: number, rank: number): Promise<boolean> {
    const { c, avl, rcd } = await socket.fetch(3661, { myRank, targetId, rank });
    if (c !== 1 || !avl) return false;
    this.arenaInfo?.updateFromServer(Operation.mod, { avl, rcd });
    return true;
  }

  async openChallengeReq(who: ArenaView, type: ArenaChallengeType): Promise<void> {
    const lineUp = await socket.fetch(3056, { ty: LINE_UP, key: String(who.aid) });
    await ArenaViewModel.getInst().openChallengeRes(who, lineUp, type);
  }

  @checkSystemOpen(SYSTEM)
  getReddot(): boolean {
    return this.challengeCount > 0;
  }

  @action updateRt(value: number | undefined): void {
    if (value) this.rt = value;
  }

  @action update(ms: number): void {
    if (this.rt) this.rt -= ms;
  }

  @action #cover(record: Partial<ArenaRes>) {
    const info = this.arenaInfo ?? new ArenaInfoModel();
    info.updateFromServer(Operation.cover, record);
    this.arenaInfo = info;
    this.updateRt(record.rt);
  }

  @action #merge(record: Partial<ArenaRes>) {
    this.arenaInfo?.updateFromServer(Operation.mod, record);
    this.updateRt(record.rt);
  }
}
