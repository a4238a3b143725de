import type { FightReport } from '../../battle/presentation/reports/FightReport.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import type { Amount } from '../../core/values/BigNumUtils.ts';
import { openView } from '../../core/views.ts';
import type { LineUpHero } from '../../pvp/LineUpInfo.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';

export interface ChallengeBoss {
  id: number;
  /** Its chapter. */
  l: number;
  /** What it brings. */
  r: AwardEntry[];
  /** Head, quality and figure. */
  mvo: { ic: string; q: number; md: number };
}

interface ChallengeBuff {
  attr: KeyValue;
  /** What its line says. */
  d: string;
}

export interface ChallengeRecord {
  cVo?: {
    /** Bosses by chapter, buffs by id. */
    mVo?: Record<string, ChallengeBoss>;
    bVo?: Record<string, ChallengeBuff>;
    /** What the last boss guards. */
    iiVo?: { f: AwardEntry };
  };
  /** Chapters that were passed, active buffs, and the boss who is next. */
  p?: number;
  bml?: number[];
  nid?: number;
}

/** Who has beaten a boss, and when. */
export interface ChallengeRank {
  /** The rank. */
  r: number;
  /** Name. */
  n: string;
  icon: number;
  /** When, in milliseconds since 1970. */
  t: number;
  /** Power. */
  s: Amount;
  /** The heroes who fought, by position. */
  ph: Record<string, LineUpHero>;
}

declare global {
  interface Protocol {
    2158: (asked: { id: number }) => ChallengeRecord & { fr: FightReport; ob?: AwardEntry[] };
    2159: (asked: { id: number }) => { ranks?: Record<string, { rvs?: ChallengeRank[] }> };
  }
}

/** A ladder of bosses in the first days of a server. */
export class OpenServerChallengeModel extends ActModelBase<ChallengeRecord> {
  /** A buff stays until the buffs are told anew. */
  readonly #activeBuffs = new Set<number>();
  /** These two stay where a record or an answer doesn't name them. */
  hadPassChapter = 0;
  curChallengeConfId = 0;

  /** By their ids. */
  get chapterBossDatas(): { chapter: number; isPass: boolean; confData: ChallengeBoss }[] {
    const bosses = Object.entries(this.data?.cVo?.mVo ?? {});
    return bosses.map(([chapter, confData]) => ({ chapter: Number(chapter), isPass: Number(chapter) <= this.hadPassChapter, confData }))
      .sort((a, b) => a.confData.id - b.confData.id);
  }

  get buffDatas(): { id: number; isActive: boolean; confData: ChallengeBuff }[] {
    return Object.entries(this.data?.cVo?.bVo ?? {})
      .map(([id, confData]) => ({ id: Number(id), isActive: this.#activeBuffs.has(Number(id)), confData }));
  }

  override customUpdate({ cVo, p, bml, nid }: ChallengeRecord): void {
    if (cVo?.bVo) this.#activeBuffs.clear();
    for (const id of bml ?? []) this.#activeBuffs.add(id);
    this.hadPassChapter = p ?? this.hadPassChapter;
    // none is next once the last one is beaten
    this.curChallengeConfId = nid || this.curChallengeConfId;
  }

  /** The report plays by itself; its result leads back to the bosses. */
  async reqChallenge(id: number): Promise<void> {
    const { fr, ob } = await services.reportPlayer.ask(this.request(2158, { id }));
    const backCallBack = () => void (this.isExist && openView('OpenServerChallMainView'));
    services.reportPlayer.show({ fr, ob }, () => (
      CommonUtils.showWarReport({ fr, ob, failView: false, backCallBack, extra: fr.w === 1 ? {} : undefined })
    ));
  }

  async reqRank(id: number): Promise<void> {
    const { ranks } = await socket.fetch(2159, { id });
    await openView('OpenServerChallRankView', ranks?.[id]?.rvs ?? []);
  }
}

export const OpenServerChallConf = activityConf(10029, OpenServerChallengeModel, 'OpenServerChallMainView');
