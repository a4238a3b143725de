import { action, computed, observableRef } from 'mobx';
import { claimState } from '../../../activities/framework/rewards.ts';
import { checkSystemOpenCondition } from '../../../core/gates/gates.ts';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { RewardState } from '../../../core/kinds/RewardState.ts';
import { services } from '../../../core/services.ts';
import { socket } from '../../../core/socket.ts';
import { keyValues } from '../../../core/tables/keyValues.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { inTurn } from '../../../core/turns.ts';
import { user } from '../../../core/user.ts';
import { closeView, openView } from '../../../core/views.ts';
import { after } from '../../../engine/loop.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';

/** Values of conditions whose reward was claimed, by fund. */
type Claimed = Readonly<Record<number, readonly number[]>>;

interface Claim {
  /** What it has brought. */
  ob: AwardEntry[];
  /** What was claimed for nothing. */
  hg: Claimed;
  /** What was claimed of the bought funds. */
  hlg: Claimed;
}

declare global {
  interface Protocol {
    4574: () => { hb?: number[]; hs?: string[]; hg?: Claimed; hlg?: Claimed };
    4575: () => { hb: number[] };
    4576: (asked: { key: string }) => { hs: string[] };
    4577: (asked: { id: number; condition: number; type: number }) => Claim;
    4578: (asked: { id: number }) => Claim;
  }
}

/** What a fund counts, as "type" of "repayshop_luxuryfund" names it. */
export const LuxuryFundKind = { MAIN_LEVER: 1, EXPE_NORMAL: 2, EXPE_DIFF: 3, BRAVE_TRIALS: 4, POWER: 5 } as const;
/** Which of a row's rewards is claimed: that of the bought fund, or the free one. */
export const RepayRewardKind = { LUXURY: 1, WELFARE: 2 } as const;

/** A condition of a fund, with its two rewards. */
export interface LuxuryReward {
  cond: number;
  isReached: boolean;
  /** The free one, and that of the bought fund: a `RewardState` each. */
  state1: number;
  state2: number;
  award1: AwardEntry;
  award2: AwardEntry;
}

export interface LuxuryFund {
  row: Tables['repayshop_luxuryfund'];
  isBought: boolean;
  rewards: LuxuryReward[];
}

const SYSTEM = 49;
const NOTICE_MS = 3000;

const reached: Readonly<Record<number, (cond: number) => boolean>> = {
  [LuxuryFundKind.MAIN_LEVER]: (cond) => user.levels.passLevel >= cond,
  [LuxuryFundKind.EXPE_NORMAL]: (cond) => services.expedition.judeChapterIsPassById(cond),
  [LuxuryFundKind.EXPE_DIFF]: (cond) => services.expedition.judeChapterIsPassById(cond),
  [LuxuryFundKind.BRAVE_TRIALS]: (cond) => services.braveTrials.data.o >= cond,
  // who has been stronger keeps what they have earned
  [LuxuryFundKind.POWER]: (cond) => user.userProperty.realFightMaxScore >= cond,
};

const together = (before: Claimed, news: Claimed): Claimed => ({
  ...before, ...Object.fromEntries(Object.entries(news).map(([id, values]) => [id, [...new Set([...(before[Number(id)] ?? []), ...values])]])),
});

export const isClaimable = ({ state1, state2 }: LuxuryReward) => state1 === RewardState.NOTGET || state2 === RewardState.NOTGET;

/** Funds that pay out as the player comes further: a little to everybody, much to who has bought them. */
export class LuxuryFundModel {
  @observableRef accessor hadBuyIdArr: readonly number[] = [];
  /** What was claimed: for nothing, and of the bought funds. */
  @observableRef accessor hg: Claimed = {};
  @observableRef accessor hlg: Claimed = {};
  /** Notices that the player has had. */
  hs: readonly string[] = [];
  #isNoticeComing = false;

  @computed get luxuListDatas(): readonly LuxuryFund[] {
    if (!checkSystemOpenCondition(SYSTEM, false)) return [];
    return TableReader.rows('repayshop_luxuryfund').map((row) => {
      const [awards, specials] = [row.basereward, row.specialreward].map((list) => keyValues.str2kv(list));
      const isBought = this.hadBuyIdArr.includes(row.id);
      return {
        row, isBought,
        rewards: row.condition.split(';').map(Number).map((cond, i) => {
          const isReached = reached[row.type](cond);
          return {
            cond, isReached, award1: awards[i], award2: specials[i],
            state1: claimState(isReached, this.hg[row.id]?.includes(cond) ?? false),
            state2: claimState(isReached, this.hlg[row.id]?.includes(cond) ?? false, isBought),
          };
        }),
      };
    });
  }

  async loadData(): Promise<void> {
    const { hb = [], hs = [], hg = {}, hlg = {} } = await socket.fetch(4574);
    socket.removeListener(4575);
    socket.addListener(4575, ({ body }) => {
      this.hadBuyIdArr = [...this.hadBuyIdArr, body.hb[0]];
    });
    this.hs = hs;
    this.#take(hb, hg, hlg);
    this.updateLuxuDatas();
  }

  /** The player has come further: they hear of it when enough waits for them in a fund that they haven't bought. */
  updateLuxuDatas(): void {
    if (!user.rechargeAvaiable || this.#isNoticeComing) return;
    for (const { row: { id, tipscond }, rewards } of this.luxuListDatas) {
      const sum = rewards.reduce((total, { state2, award2 }) => total + (state2 === RewardState.NOTOURS ? Number(award2.v) : 0), 0);
      const key = `${id}${sum}`;
      if (!tipscond.split(',').includes(String(sum)) || this.hs.includes(key)) continue;
      this.#isNoticeComing = true;
      after(NOTICE_MS, () => void this.reqRecordTip(key, id, sum));
      return;
    }
  }

  async reqRecordTip(key: string, confK: number, sumNum: number): Promise<void> {
    // another role has logged in meanwhile
    if (user.luxuryFund !== this) return;
    try {
      this.hs = (await socket.fetch(4576, { key })).hs;
    } finally {
      this.#isNoticeComing = false;
    }
    closeView('LuxuryCondTipView');
    inTurn('note', () => openView('LuxuryCondTipView', { confK, sumNum }));
  }

  async reqReceAward(id: number, condition: number, type: number): Promise<void> {
    this.#claimed(await socket.fetch(4577, { id, condition, type }));
  }

  async reqReceAllAward(id: number): Promise<void> {
    this.#claimed(await socket.fetch(4578, { id }));
  }

  /** Also for funds that the player hasn't come far enough for to see them. */
  getReddot(): boolean {
    return user.rechargeAvaiable && this.luxuListDatas.some(({ rewards }) => rewards.some(isClaimable));
  }

  #claimed({ ob, hg, hlg }: Claim) {
    ItemUtils.showAward(ob);
    this.#take(this.hadBuyIdArr, together(this.hg, hg), together(this.hlg, hlg));
  }

  @action #take(bought: readonly number[], hg: Claimed, hlg: Claimed) {
    this.hadBuyIdArr = bought;
    this.hg = hg;
    this.hlg = hlg;
  }
}
