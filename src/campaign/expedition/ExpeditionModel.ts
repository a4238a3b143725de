import { action, computed, observable } from 'mobx';
import type { FightReport } from '../../battle/presentation/reports/FightReport.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { noted } from '../../engine/state.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { type ChapterRow, type DiscountRow, ExpeditionBoxConst, ExpeditionConfig, type StarBoxRow } from './ExpeditionConfig.ts';
import { ExpediReportWidget } from './ExpediReportWidget.ts';

/** By mode, stage or shop. */
type Numbers = Record<string, number>;
/** What was bought, by shop and good. */
type Bought = Record<string, Numbers>;

interface Record3971 {
  /** Challenges used today, by mode. */
  lt?: Numbers;
  /** Challenges bought today, by mode. */
  bt?: Numbers;
  /** Best stars and power of each stage. */
  bs?: Numbers;
  bsc?: Numbers;
  lsb?: Bought;
  /** Milliseconds that each discount shop stays. */
  ls?: Numbers;
  /** Thresholds of the boxes that were claimed, by chapter. */
  csr?: Record<string, number[]>;
}

interface ChallengeReply {
  /** The fight, to be played. */
  fr: FightReport;
  /** What it has brought. */
  ob: AwardEntry[];
  /** Stars of this fight; 0: lost. */
  sr: number;
  /** The stage, and the most stars won there. */
  bs: KeyValue;
  /** The mode, and its challenges used today. */
  lt: KeyValue;
  cid: number;
  /** The discount shop that the victory has opened. */
  st?: KeyValue;
}

declare global {
  interface Protocol {
    3971: () => Record3971;
    3972: () => Pick<Record3971, 'bt' | 'lt'>;
    3973: (asked: { bid: number }) => ChallengeReply;
    3974: (asked: { bid: number }) => { ob?: AwardEntry[]; lt: KeyValue };
    3975: (asked: { cid: number; snum: number }) => { ob: AwardEntry[]; cid: number; snum: number };
    3976: (asked: { mid: number; num: number }) => { bt: KeyValue };
    3977: (asked: { sid: number; itemId: number }) => { ob: AwardEntry[]; bb?: KeyValue<KeyValue> };
  }
}

export interface ExpeditionBoxEntry {
  confData: StarBoxRow;
  /** A `RewardState`. */
  state: number;
  getStarNum: number;
  sumStarNum: number;
  cId: number;
  boxSource: string;
  openBoxSource: string;
}

/** A chapter as the screens show it. */
export interface ExpeditionChapterEntry {
  chapterId: number;
  chapterName: string;
  /** Name and figure of who rules it. */
  bsName: string;
  bsShow: number;
  getStarNum: number;
  sumStarNum: number;
  boxData: ExpeditionBoxEntry[];
  /** The campaign has come far enough; the stage that leads here is passed. */
  isOpen1: boolean;
  isOpen2: boolean;
  openCond: number;
  lastChapterN: string;
  lastChaptlastCusId: number;
  shopId: number;
}

export interface ExpeditionShopEntry {
  confData: DiscountRow;
  remaBuyN: number;
}

const Text = { title: 2040, bought: 2077 } as const;
/** What privilege cards add to the day's challenges. */
const MORE_CHALLENGES = 7;

/** Chapters of stages that the server fights out: what was passed, today's challenges, and the discount shops. */
export class ExpeditionModel {
  /** Challenges used today, by mode. */
  @observable accessor lt: Numbers = {};
  /** Challenges bought today, by mode. */
  @observable accessor bt: Numbers = {};
  @observable accessor lsb: Bought = {};
  /** Best stars of each stage. */
  @noted() accessor bs: Numbers = {};
  @noted() accessor bsc: Numbers = {};
  /** Milliseconds that each discount shop stays. */
  @noted() accessor ls: Numbers = {};
  @noted() accessor daiFreeChaNumDatas: Numbers = {};
  @noted() accessor daiBuyChaNumDatas: Numbers = {};
  @noted() accessor buyChaNumCostDatas: Record<string, KeyValue[]> = {};
  @noted() accessor modeName: Record<string, string> = {};
  @noted() accessor chapListDatas: Record<string, ExpeditionChapterEntry[]> = {};
  @noted() accessor discShopDatas: Record<string, ExpeditionShopEntry[]> = {};
  /** Moves while discount shops run. */
  @observable accessor discShopT = 0;
  @observable accessor _observer = 0;

  /** Read by whoever reads the plain maps. */
  @computed get observer(): number {
    return this._observer;
  }

  @action notify(): void {
    this._observer++;
  }

  async loadData(): Promise<void> {
    const { body } = await socket.request(3971);
    this.registerPushMsg();
    this.initConstConfDatas();
    this.dealProtoDatas(body);
    this.notify();
  }

  registerPushMsg(): void {
    socket.removeListener(3972);
    socket.addListener(3972, ({ body }) => this.updateZoreDatas(body));
  }

  getRemaCNumByModeId(mode: number): number {
    return services.monthCard.getCardAddNum(MORE_CHALLENGES) + (this.daiFreeChaNumDatas[mode] ?? 0)
      + this.getChallNumByModel(mode) - (this.lt[mode] ?? 0);
  }

  /** Challenges bought today. */
  getChallNumByModel = (mode: number): number => this.bt[mode] ?? 0;

  getRemaBuyCNumByModeId(mode: number): number {
    return (this.daiBuyChaNumDatas[mode] ?? 0) - this.getChallNumByModel(mode);
  }

  getSinShopDatas = (shop: number): ExpeditionShopEntry[] => this.discShopDatas[shop] ?? [];
  getShopCountdown(shop: number): number {
    void this.discShopT;
    return this.ls[shop] ?? 0;
  }

  /** The fight plays while its result is there already. */
  async reqChallCustom(bid: number): Promise<void> {
    const reply = await services.reportPlayer.ask(socket.fetch(3973, { bid }));
    const { fr, ob, sr } = reply;
    const view = services.expedition;
    view.curChangCusId = bid;
    services.reportPlayer.show(reply, () => CommonUtils.showWarReport({
      fr, ob, failView: false, titleName: i18n(Text.title), backCallBack: () => void view.jumpToExpdi(),
      extra: fr.w === 1 ? { widget: ExpediReportWidget, data: { getStarNum: sr, cusId: bid } } : undefined,
    }));
    if (sr) this.#mergeVictory(reply);
  }

  async reqRaidCustom(bid: number): Promise<void> {
    const { ob, lt } = await socket.fetch(3974, { bid });
    ItemUtils.showItems(ob);
    this.#countUsed(lt);
    this.notify();
  }

  async reqReceStarAward(cid: number, snum: number): Promise<void> {
    const { body } = await socket.request(3975, { cid, snum });
    ItemUtils.showItems(body.ob);
    this.updateFireJourReward(body.cid, body.snum);
    this.notify();
  }

  async reqBuyChaNum(mid: number, num: number): Promise<void> {
    const { bt: { k, v } } = await socket.fetch(3976, { mid, num });
    this.bt = { ...this.bt, [k]: v };
    this.notify();
    ToastUtils.showTipsDownToUp(i18n(Text.bought));
  }

  async reqBuyShop(sid: number, itemId: number): Promise<void> {
    const { ob, bb } = await socket.fetch(3977, { sid, itemId });
    ItemUtils.showItems(ob);
    if (!bb) return;
    this.updateDiscShopDatas(bb);
    this.notify();
  }

  /** Each second, with the milliseconds since the last one. */
  @action updateShopT(ms: number): void {
    const shops = Object.keys(this.ls);
    if (!shops.length) return;
    for (const shop of shops) {
      this.ls[shop] -= ms;
      if (this.ls[shop] <= 0) delete this.ls[shop];
    }
    this.discShopT += ms / 1000;
  }

  updateStarNum(mode: number, chapterId: number): void {
    const chapter = this.chapListDatas[mode]?.find((entry) => entry.chapterId === chapterId);
    const row = ExpeditionConfig.getChapterConfById(chapterId);
    if (!chapter || !row) return;
    chapter.getStarNum = this.#starsIn(row);
    for (const box of chapter.boxData) {
      box.getStarNum = chapter.getStarNum;
      if (box.state === RewardState.NOTATTAIN && box.getStarNum >= box.confData.star) box.state = RewardState.NOTGET;
    }
  }

  /** Passed stages open further chapters. */
  updateDataByChall(): void {
    for (const chapter of Object.values(this.chapListDatas).flat()) {
      if (this.bs[chapter.lastChaptlastCusId]) chapter.isOpen2 = true;
    }
  }

  updateFireJourReward(cid: number, snum: number): void {
    const boxes = Object.values(this.chapListDatas).flat().flatMap(({ boxData }) => boxData);
    const claimed = boxes.find(({ cId, confData }) => cId === cid && confData.star === snum);
    if (claimed) claimed.state = RewardState.HASGET;
  }

  @action updateDiscShopDatas({ k, v }: KeyValue<KeyValue>): void {
    this.lsb = { ...this.lsb, [k]: { ...this.lsb[k], [v.k]: v.v } };
    const good = this.getSinShopDatas(k).find(({ confData }) => confData.id === v.k);
    if (good) good.remaBuyN = good.confData.limitnum - v.v;
  }

  @action updateZoreDatas({ bt, lt }: Pick<Record3971, 'bt' | 'lt'>): void {
    if (bt) this.bt = bt;
    if (lt) this.lt = lt;
    this.notify();
  }

  /** Counts, prices and names, each by its mode. */
  initConstConfDatas(): void {
    for (const entry of ExpeditionConfig.getModeNum().split(';')) {
      const [mode, counts] = entry.split('|');
      [this.daiFreeChaNumDatas[mode], this.daiBuyChaNumDatas[mode]] = counts.split(',').map(Number);
    }
    for (const entry of ExpeditionConfig.getNumCost().split('|')) {
      const [mode, prices] = entry.split(',');
      this.buyChaNumCostDatas[mode] = keyValues.str2kv(prices);
    }
    this.modeName = Object.fromEntries(ExpeditionConfig.getMode().split(';').map((entry) => entry.split(':')));
  }

  @action dealProtoDatas(body: Record3971): void {
    for (const key of ['lt', 'bt', 'bs', 'lsb', 'ls', 'bsc'] as const) {
      const given = body[key];
      if (given) Object.assign(this, { [key]: given });
    }
    this.dealChatperDatas(body);
    this.initDiscShopDatas();
  }

  dealChatperDatas({ csr = {} }: Record3971): void {
    this.chapListDatas = {};
    for (const row of ExpeditionConfig.getChapterConf().values()) {
      (this.chapListDatas[row.mode] ??= []).push(this.#entryOf(row, csr[row.id] ?? []));
    }
  }

  initDiscShopDatas(): void {
    this.discShopDatas = {};
    for (const confData of ExpeditionConfig.getDiscShopConf().values()) {
      const remaBuyN = confData.limitnum - (this.lsb[confData.shopid]?.[confData.id] ?? 0);
      (this.discShopDatas[confData.shopid] ??= []).push({ confData, remaBuyN });
    }
  }

  #starsIn(row: ChapterRow) {
    return ExpeditionConfig.stagesOf(row).reduce((sum, stage) => sum + (this.bs[stage] ?? 0), 0);
  }

  #entryOf(row: ChapterRow, claimed: readonly number[]): ExpeditionChapterEntry {
    const ruler = ExpeditionConfig.getBarrConfById(ExpeditionConfig.stagesOf(row).at(-1)!);
    const boxes = this.getStarConfByChaptId(row.starawardsid);
    const stars = this.#starsIn(row);
    const sumStarNum = boxes.at(-1)?.star ?? 0;
    const stateOf = ({ star }: StarBoxRow) =>
      claimed.includes(star) ? RewardState.HASGET : stars >= star ? RewardState.NOTGET : RewardState.NOTATTAIN;
    return {
      chapterId: row.id, chapterName: row.name, bsName: ruler?.bossname ?? '', bsShow: ruler?.bossshow ?? 0,
      getStarNum: stars, sumStarNum,
      boxData: boxes.map((confData, i) => ({
        confData, state: stateOf(confData), getStarNum: stars, sumStarNum, cId: row.id,
        boxSource: ExpeditionBoxConst.boxSource[i], openBoxSource: ExpeditionBoxConst.openBoxSource[i],
      })),
      isOpen1: user.levels.passLevel >= row.challengecond, openCond: row.challengecond,
      isOpen2: !row.lastid || Boolean(this.bs[row.lastid]),
      lastChapterN: ExpeditionConfig.chapterOf(row.lastid)?.name ?? '', lastChaptlastCusId: row.lastid, shopId: row.limitshop,
    };
  }

  getStarConfByChaptId = (group: number): StarBoxRow[] =>
    [...ExpeditionConfig.getStarAwardsConf().values()].filter(({ starawardsid }) => starawardsid === group).toSorted((a, b) => a.id - b.id);

  @action #mergeVictory({ bs, lt, cid, st }: ChallengeReply) {
    if (bs.v > (this.bs[bs.k] ?? 0)) {
      this.bs[bs.k] = bs.v;
      this.updateStarNum(lt.k, cid);
    }
    this.#countUsed(lt);
    if (st) {
      this.ls[st.k] = st.v;
      services.expedition.popShopIdDatas[cid] = st.k;
    }
    this.updateDataByChall();
    this.notify();
    user.luxuryFund.updateLuxuDatas();
  }

  #countUsed({ k, v }: KeyValue) {
    this.lt = { ...this.lt, [k]: v };
  }
}
