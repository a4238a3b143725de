import { action, computed, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { claimState } from '../framework/rewards.ts';
import type { EventTask } from '../framework/rows.ts';
import { AnnihilateDysmorViewModel } from './AnnihilateDysmorViewModel.ts';

/** A supply pack, as the server configures it. */
export interface PackConfig {
  /** What it is worth, as its title says. */
  d: string | number;
  /** What its line says. */
  n: string;
  /** How often it can be bought; -1: any number of times. */
  lm: number;
  /** Its product. */
  pid: number;
  /** What it brings. */
  r: AwardEntry[];
}

/** What ranks of a ranking win. */
export interface RankAwardRow {
  /** 0: this server's ranking, 1: that of all servers. */
  t: number;
  /** First and last rank. */
  n: KeyValue;
  /** What they win. */
  r: AwardEntry[];
  /** Points that the rank asks for. */
  s?: number;
}

interface Config {
  iiVo?: {
    /** The item that is shot. */
    sc: number;
    /** What one of them costs. */
    bc: KeyValue;
    /** Points for a shot. */
    ss: number;
    /** The rankings that show: a `Ranking` each. */
    ra: number[];
    /** Awards of the box for so many shots. */
    ar: Record<string, AwardEntry[]>;
    /** Its picture, without "_png". */
    ic: Record<string, string>;
  };
  mVo?: Record<string, {
    id: number;
    /** Name. */
    n: string;
    /** Its icon. */
    ic: string;
    /** Hits that it stands. */
    d: number;
    /** What its box holds. */
    r: AwardEntry[];
    /** What a shot can bring, by weight. */
    s: { k: number; v: AwardEntry }[];
    /** Its animation; that of a hit is called so with an "a". */
    sk: string;
    /** The picture that describes it. */
    si: string;
  }>;
  tVo?: Record<string, { id: number; d: string; r: AwardEntry[]; v: number | string; l: number }>;
  pVo?: Record<string, PackConfig>;
  rVo?: RankAwardRow[];
}

interface TaskProgress {
  /** How far it is. */
  p: number | string;
  /** 1: finished. */
  f?: number | boolean;
  /** 1: its award was claimed. */
  r?: number | boolean;
}

/** The activity's own share of its record; replies carry what has changed. */
export interface AnnihilateRecord {
  cVo?: Config;
  /** Hits by boss. */
  ms?: Record<string, number>;
  /** Bosses whose box was taken. */
  hgk?: number[];
  /** All shots. */
  ss?: number;
  /** Shots whose boxes were taken. */
  hg?: number[];
  dml?: Record<string, TaskProgress>;
  uml?: Record<string, TaskProgress>;
  /** How often packs were bought. */
  hb?: Record<string, number>;
  uhb?: Record<string, number>;
  /** 1: there is a ranking of all servers, too. */
  cs?: number | boolean;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    2140: (asked: { mId: number; num: number }) => AnnihilateRecord;
    2141: (asked: { cnt: number }) => AnnihilateRecord;
    2142: (asked: { taskId: number }) => AnnihilateRecord;
    2143: (asked: { mId: number }) => AnnihilateRecord;
    2144: (asked: { num: number }) => AnnihilateRecord;
    2150: () => AnnihilateRecord;
  }
}

export interface BossData {
  id: number;
  bsName: string;
  bsIcon: string;
  sumHp: number;
  curShootValue: number;
  skillAward: AwardEntry[];
  awardArr: { k: number; v: AwardEntry }[];
  /** Its animation. */
  dragonId: string;
  bsImgDes: string;
  skillBoxState: number;
}

export interface ShotBoxData {
  value: number;
  award: AwardEntry[];
  boxSource: string;
  state: number;
}

export interface SupplyData {
  id: number;
  confData: PackConfig;
  isLimit: boolean;
  remaNum: number;
}

const { NOTATTAIN, NOTGET, HASGET } = RewardState;
const BOUGHT = 7821;
const ANY_NUMBER = 100;

const taskState = ({ f, r }: TaskProgress) => claimState(Boolean(f), Boolean(r));

const left = ({ lm }: PackConfig, bought = 0) => (lm > -1 ? lm - bought : ANY_NUMBER);

/** A shooting event: machines that take many shots, boxes along the way, tasks, supplies and rankings. */
export class AnnihilateDysmorModel extends ActModelBase<AnnihilateRecord> {
  shootId = 0;
  costInfo: KeyValue | undefined;
  shootGetScore = 0;
  showRankArr: number[] = [];
  annihilateRankConf: RankAwardRow[] = [];
  isOpenCrossRank = false;
  @observable accessor sumShoots = 0;
  dysmorBsDatas: Record<number, BossData> = {};
  shootAwardDatas: Record<number, ShotBoxData> = {};
  dayTaskDatas: Record<number, EventTask> = {};
  supplyDatas: Record<number, SupplyData> = {};

  @computed override get reddotNum(): number {
    const { annihilateReds, daysTaskReds, enterRed, supplyEnterRed } = AnnihilateDysmorViewModel.getInst();
    return annihilateReds || daysTaskReds || enterRed || supplyEnterRed ? 1 : 0;
  }

  override get isGift(): boolean {
    const { annihilateReds, daysTaskReds } = AnnihilateDysmorViewModel.getInst();
    return annihilateReds || daysTaskReds;
  }

  @action override customUpdate(record: AnnihilateRecord): void {
    const { cVo = {}, ms, hgk, ss, hg, dml, uml, hb, uhb, cs, ob } = record;
    const { iiVo, mVo, tVo, pVo, rVo } = cVo;
    if (iiVo) {
      this.shootId = iiVo.sc;
      this.costInfo = iiVo.bc;
      this.shootGetScore = iiVo.ss;
      this.showRankArr = iiVo.ra;
    }
    if (mVo && hgk && ms) {
      this.dysmorBsDatas = Object.fromEntries(Object.values(mVo).map(({ id, n, ic, d, r, s, sk, si }) => {
        const hits = ms[id] ?? 0;
        return [id, {
          id, bsName: n, bsIcon: ic, sumHp: d, curShootValue: hits, skillAward: r, awardArr: s, dragonId: sk, bsImgDes: si,
          skillBoxState: claimState(hits === d, hgk.includes(id)),
        }];
      }));
    }
    if (iiVo && hg && ss !== undefined) {
      this.shootAwardDatas = Object.fromEntries(Object.entries(iiVo.ar).map(([count, award]) => {
        const value = Number(count);
        return [value, { value, award, boxSource: `${iiVo.ic[count]}_png`, state: claimState(ss >= value, hg.includes(value)) }];
      }));
    }
    if (tVo && dml) {
      this.dayTaskDatas = Object.fromEntries(Object.values(tVo).map(({ id, d, r, v, l }) => {
        const progress = dml[id] ?? { p: 0 };
        return [id, { id, des: d, award: r, state: taskState(progress), curPro: Number(progress.p), sumPro: Number(v), linkId: l }];
      }));
    }
    for (const [id, progress] of Object.entries(uml ?? {})) {
      const task = this.dayTaskDatas[Number(id)];
      if (task) Object.assign(task, { curPro: Number(progress.p), state: taskState(progress) });
    }
    if (pVo && hb) {
      this.supplyDatas = Object.fromEntries(Object.entries(pVo).map(([id, confData]) =>
        [id, { id: Number(id), confData, isLimit: confData.lm > -1, remaNum: left(confData, hb[id]) }]));
    }
    for (const [id, bought] of Object.entries(uhb ?? {})) {
      const pack = this.supplyDatas[Number(id)];
      if (pack) pack.remaNum = left(pack.confData, bought);
    }
    if (rVo) this.annihilateRankConf = rVo;
    if (cs !== undefined) this.isOpenCrossRank = Boolean(cs);
    if (ss !== undefined) this.sumShoots = ss;
    this.showBought(ob);
  }

  async reqShoot(mId: number, num: number): Promise<void> {
    const { ms, ob = [] } = await this.request(2140, { mId, num });
    this.#updateHits(ms);
    for (const box of Object.values(this.shootAwardDatas)) {
      if (box.state === NOTATTAIN && this.sumShoots >= box.value) box.state = NOTGET;
    }
    // no window: players shoot on
    ItemUtils.showItems(ItemUtils.mergeAward2(ob));
    this.notify();
  }

  async reqUpdateBsHp(): Promise<void> {
    const { ms } = await this.request(2150);
    this.#updateHits(ms);
    this.notify();
  }

  async reqTotalBoxAward(cnt: number): Promise<void> {
    const { hg, ob } = await this.request(2141, { cnt });
    const box = this.shootAwardDatas[hg?.[0] ?? cnt];
    if (box) box.state = HASGET;
    ItemUtils.showItems(ob);
    this.notify();
  }

  async reqDayTaskAward(taskId: number): Promise<void> {
    const { uml = {}, ob } = await this.request(2142, { taskId });
    for (const id of Object.keys(uml)) {
      const task = this.dayTaskDatas[Number(id)];
      if (task) task.state = HASGET;
    }
    ItemUtils.showItems(ob);
    this.notify();
  }

  async reqSkillBoxAward(mId: number): Promise<void> {
    const { hgk, ob } = await this.request(2143, { mId });
    const boss = this.dysmorBsDatas[hgk?.[0] ?? mId];
    if (boss?.skillBoxState === NOTGET) boss.skillBoxState = HASGET;
    ItemUtils.showItems(ob);
    this.notify();
  }

  async reqBuyShootProp(num: number): Promise<void> {
    await this.request(2144, { num });
    ToastUtils.show(BOUGHT);
    this.notify();
  }

  #updateHits(hits: Record<string, number> = {}) {
    for (const [id, count] of Object.entries(hits)) {
      const boss = this.dysmorBsDatas[Number(id)];
      if (!boss) continue;
      boss.curShootValue = count;
      if (count === boss.sumHp && boss.skillBoxState === NOTATTAIN) boss.skillBoxState = NOTGET;
    }
  }
}

export const AnnihilateDysmorConf = activityConf(10021, AnnihilateDysmorModel, 'AnnihilateDysmorMainView');
