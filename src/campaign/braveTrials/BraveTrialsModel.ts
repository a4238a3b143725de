import { action, computed, observable } from 'mobx';
import type { FightReport } from '../../battle/presentation/reports/FightReport.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import type { Amount } from '../../core/values/BigNumUtils.ts';
import { noted } from '../../engine/state.ts';
import type { Message } from '../../framework/network/Message.ts';
import { singleton } from '../../framework/singleton.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';
import { BraveWarReportItemWidgets } from './BraveWarReportItemWidgets.ts';
import { type BraveTrialDataRes, BraveTrialsData } from './BraveTrialsData.ts';

/** The first player of the server to pass a barrier, and when. */
export interface Pioneer {
  /** Who it is: name, and row of "skin_base" with the head. */
  k: { n: string; icon: number };
  /** When, in milliseconds since 1970. */
  v: number | string;
}

/** Friends who stand at a barrier: name, power, legion and head. */
export interface FriendsThere {
  /** The friends. */
  fs?: { n: string; s: Amount; ln?: string; h: number }[];
}

declare global {
  interface Protocol {
    4661: () => BraveTrialDataRes;
    4664: () => Pick<BraveTrialDataRes, 'o' | 'f' | 'mt'> & { fr: FightReport; ob: AwardEntry[] };
    4665: () => Pick<BraveTrialDataRes, 'bo'>;
    4666: () => Pick<BraveTrialDataRes, 'bo' | 't'> & { ob: AwardEntry[] };
    4667: () => Pick<BraveTrialDataRes, 'qf' | 'qb'> & { ob: AwardEntry[] };
    4668: () => { pa?: Record<string, Pioneer>; hg: number[] };
    4669: (asked: { bid: number }) => { ob: AwardEntry[] };
    4671: (asked: { oid: number }) => FriendsThere;
    4672: () => BraveTrialDataRes;
  }
}

const SYSTEM = 54;
const TRIALS = 5401;
const ENEMIES = 1;
/** The way back stands beside what the result adds. */
const BACK_RIGHT = 150;

/** A climb from barrier to barrier. The highest one passed decides what comes in while the player is away. */
export class BraveTrialsModel {
  readonly data = new BraveTrialsData();
  @noted('passRankObserver') accessor btPassDatas: Record<string, Pioneer> = {};
  /** Barriers whose reward for the whole server the player has claimed. */
  @noted('passRankObserver') accessor receiveDatas: number[] = [];
  @observable accessor passRankObserver = 0;
  @observable accessor _passReddot = false;

  static getInstance(): BraveTrialsModel {
    return singleton(BraveTrialsModel);
  }

  @computed get passReddot(): boolean {
    return this._passReddot;
  }

  @computed get hallRed(): boolean {
    const { isFreeCount, isStop } = this.data;
    return checkSystemOpenCondition(SYSTEM, false) && (isFreeCount || isStop || this._passReddot);
  }

  async loadData(): Promise<void> {
    this.data.updateData(await socket.fetch(4661));
    this.registerPushMsg();
    if (this.judeIsPassFirstChapter() || checkSystemOpenCondition(SYSTEM, false)) await this.getPassData();
  }

  /** What the screen needs each time it opens. */
  async openViewData(): Promise<void> {
    if (this.data.o) await this.profitRefresh();
    else this.data.updateData(await socket.fetch(4661));
    await this.getPassData();
  }

  registerPushMsg(): void {
    this.unRegisterPushMsg();
    socket.addListener(4672, this.pushDaily);
  }

  unRegisterPushMsg(): void {
    socket.removeListener(4672);
  }

  readonly pushDaily = ({ body }: Pick<Message<BraveTrialDataRes>, 'body'>): void => this.data.updateData(body);

  update(seconds: number): void {
    this.data.updateTime(seconds);
  }

  /** Fights the next barrier, and shows how it went. */
  async challengeNextLv(): Promise<void> {
    const { o, f, mt, fr, ob } = await services.reportPlayer.ask(socket.fetch(4664));
    this.data.updateData({ o, f, mt });
    services.reportPlayer.show({ fr, ob }, () => {
      CommonUtils.showWarReport({
        fr, ob, right: BraveTrialsConfig.isTop(o) ? undefined : BACK_RIGHT, extra: { widget: BraveWarReportItemWidgets, data: o },
        backCallBack: () => void services.dungeons.backTo(TRIALS),
      });
    });
    user.luxuryFund.updateLuxuDatas();
  }

  async profitRefresh(): Promise<void> {
    const { bo } = await socket.fetch(4665);
    this.data.updateData({ bo });
  }

  async getProfit(): Promise<void> {
    const { bo, t, ob } = await socket.fetch(4666);
    this.data.updateData({ bo, t });
    ItemUtils.showAward(ob);
  }

  async quickGetProfit(): Promise<void> {
    const { qf, qb, ob } = await socket.fetch(4667);
    this.data.updateData({ qf, qb });
    ItemUtils.showAward(ob);
  }

  async getPassData(): Promise<void> {
    const { pa = {}, hg } = await socket.fetch(4668);
    this.#takePassData(pa, hg);
  }

  async getPassReward(bid: number) {
    const reply = await socket.fetch(4669, { bid });
    ItemUtils.showAward(reply.ob);
    if (!this.receiveDatas.includes(bid)) this.receiveDatas.push(bid);
    this.calculationPassReddot();
    return reply;
  }

  getFriendsOid = (oid: number) => socket.fetch(4671, { oid });

  fightLookArray = (key: string) => socket.fetch(3056, { ty: ENEMIES, key });

  @action calculationPassReddot(): void {
    this._passReddot = Object.keys(this.btPassDatas).length !== this.receiveDatas.length;
  }

  judeFatigue = (limit: number) => this.data.f < limit;

  judeIsPassFirstChapter = () => this.data.o > 0;

  @action #takePassData(pa: Record<string, Pioneer>, hg: number[]) {
    this.btPassDatas = pa;
    this.receiveDatas = hg;
    this.calculationPassReddot();
    this.passRankObserver++;
  }
}
