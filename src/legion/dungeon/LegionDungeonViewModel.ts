import { action, computed, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { openView, viewOf } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Activity } from '../LegionUtils.ts';
import { LegionDungeonConfig, priceAfter } from './LegionDungeonConfig.ts';
import { type DungeonBoss, LegionDungeonEvent, LegionDungeonRankTab } from './LegionDungeonDefine.ts';

export interface BossRow {
  configData: Tables['legdungeons_fubennpc'];
  vo: DungeonBoss | undefined;
  /** 0 to 3: where the boss stands in its cell, so that the columns of the tower are of different height. */
  pos: number;
  isLock: boolean;
}
export interface PassAwardRow {
  lvId: number;
  awards: AwardEntry[];
  /** Floors that the legion has passed. */
  progress: number;
  isFinish: boolean;
  isGet: boolean;
}
export interface DungeonRankRow {
  vo: RankEntry;
  isMe: boolean;
}

export const DUNGEON_RANKING = 6;
const RECHARGE = 105;
const OPEN = 1;
const TOP = 3;
const PLACES = 4;
const Text = {
  poor: 514, levelTooLow: 1503, closed: 1512, noneLeft: 1513, noFight: 1695, buy: 1514, ranking: 1515, awards: 1516, inspiredOut: 1536, recharge: 1537,
  inspire: 1538, nothingDue: 1539,
} as const;

const tell = (text: number) => ToastUtils.showTipsDownToUp(i18n(text));
const ask = (tipStr: string, okCallBack: () => unknown) =>
  CommonUtils.showCommonTipView({ tipStr, tipAlign: 'center', tipStrLineH: 10, tipStrVc: -20, okCallBack });

/** What the screens of the tower show, and what is checked before the server is asked. */
export class LegionDungeonViewModel extends ViewModel {
  @observable accessor curRankIndex = 0;

  static getInst(): LegionDungeonViewModel {
    return singleton(LegionDungeonViewModel);
  }

  override init(): void {
    this.curRankIndex = 0;
  }

  /** Answers whether the tower has opened. */
  openLegionDungeon(): boolean {
    if (!checkSystemOpenCondition(Activity.dungeon, true)) return false;
    if ((user.legion.lvo?.lv ?? 0) < Number.parseInt(LegionDungeonConfig.getInitValue('fubenOpen'), 10)) {
      tell(Text.levelTooLow);
      return false;
    }
    user.open.visit(Activity.dungeon);
    void openView('LegionDungeonMainView');
    return true;
  }

  // --- red dots ---

  @computed get isRed(): boolean {
    return this.isChallengeRed || this.isPassAwardRed;
  }

  @computed get isChallengeRed(): boolean {
    const { s, aan = 0 } = user.legionDungeon;
    return s === OPEN && aan !== 0;
  }

  @computed get isPassAwardRed(): boolean {
    return this.passAwardItemDatas.some(({ isFinish, isGet }) => isFinish && !isGet);
  }

  joinLoadData(): Promise<void> {
    return user.legionDungeon.joinLoadData();
  }

  // --- the ranking ---

  get rankTabDatas(): { id: number; name: string }[] {
    return [{ id: LegionDungeonRankTab.RANK, name: i18n(Text.ranking) }, { id: LegionDungeonRankTab.AWARD, name: i18n(Text.awards) }];
  }

  @action changeRankView(index: number): void {
    this.curRankIndex = index;
  }

  loadRank(first = false): void {
    const { rank } = user;
    void (first ? rank.openViewRankData(DUNGEON_RANKING) : rank.scrollBottomRankData(DUNGEON_RANKING));
  }

  /** With each boss that falls a legion climbs. */
  renewRank(): void {
    user.rank.expire(DUNGEON_RANKING);
    this.showRankAgain();
  }

  showRankAgain(): void {
    if (viewOf('LegionDungeonMainView') ?? viewOf('LegionDungeonRankMainPopView')) this.loadRank(true);
  }

  @computed get rankItemDatas(): DungeonRankRow[] {
    return (user.rank.ranking(DUNGEON_RANKING)?.as ?? []).filter(Boolean).map((vo) => ({ vo, isMe: false }));
  }

  @computed get rankMinItemDatas(): DungeonRankRow[] {
    return this.rankItemDatas.slice(0, TOP);
  }

  /** The player's own legion, once the ranking is here. */
  get ownRank(): DungeonRankRow | undefined {
    const vo = user.rank.ranking(DUNGEON_RANKING)?.me;
    return vo && { vo, isMe: true };
  }

  // --- awards of floors ---

  @computed get passAwardItemDatas(): PassAwardRow[] {
    const { npcMap, newNpcData, prws = [] } = user.legionDungeon;
    const progress = npcMap.size - (newNpcData && newNpcData.hp > 0 ? 1 : 0);
    return [...LegionDungeonConfig.passAwardDataMap].map(([lvId, awards]) =>
      ({ lvId, awards, progress, isFinish: lvId <= progress, isGet: prws.includes(lvId) }));
  }

  getPassAward(floor: number): Promise<void> {
    return user.legionDungeon.getPassAward(floor);
  }

  getAllPassAward(): unknown {
    return this.isPassAwardRed ? user.legionDungeon.getAllPassAward() : tell(Text.nothingDue);
  }

  // --- the bosses ---

  /** Floors that the legion has passed, and the highest one that it may fight on. */
  get #floors(): { passed: number; open: number } {
    const { newNpcData: boss } = user.legionDungeon;
    if (!boss) return { passed: 0, open: 1 };
    return boss.hp > 0 ? { passed: boss.id - 1, open: boss.id } : { passed: boss.id, open: boss.id + 1 };
  }

  /** The boss that is fought next; on top of the tower the last one. */
  @computed get curNpcConfigData(): Tables['legdungeons_fubennpc'] | undefined {
    const { open } = this.#floors;
    return LegionDungeonConfig.getNpcConfig(open) ?? LegionDungeonConfig.getNpcConfig(open - 1);
  }

  @computed get bossItemDatas(): BossRow[] {
    const { passed, open } = this.#floors;
    const { npcMap } = user.legionDungeon;
    const shift = 2 * Math.floor(passed / 2);
    return TableReader.rows('legdungeons_fubennpc').map((configData) => {
      const { id } = configData;
      return { configData, vo: npcMap.get(id), pos: (((id - shift) % PLACES) + PLACES) % PLACES, isLock: id > open };
    });
  }

  /** Without an index to the boss that is fought next. */
  jumpBossPos(index = 0): void {
    EventMgr.inst.event(LegionDungeonEvent.JUMP_BOSS_POS, index || this.#floors.passed);
  }

  // --- fights and inspires ---

  /** Fights that the player can still buy today. */
  get buysLeft(): number {
    const most = services.rechargeConfig.getRechargeLimit(user.userVip.vipLevel)?.legdungeonsbuy ?? 0;
    return most - (user.legionDungeon.bn ?? 0);
  }

  get isFightable(): boolean {
    const { s, aan = 0 } = user.legionDungeon;
    return s === OPEN && (aan > 0 || this.buysLeft > 0);
  }

  challenge(): unknown {
    const { legionDungeon } = user;
    const { s, aan = 0, bn = 0 } = legionDungeon;
    if (s !== OPEN) return tell(Text.closed);
    if (aan > 0) return legionDungeon.challenge(0);
    if (this.buysLeft <= 0) return tell(Text.noneLeft);
    const { k, v } = priceAfter(LegionDungeonConfig.getBuyCostConfigData(), bn);
    return ask(i18n(Text.buy, v), () => (ItemUtils.isEnough(k, v) ? legionDungeon.challenge(1) : tell(Text.poor)));
  }

  get inspiresLeft(): number {
    return Number.parseInt(LegionDungeonConfig.getInitValue('inspire'), 10) - (user.legionDungeon.in ?? 0);
  }

  get inspirePrice(): KeyValue {
    return priceAfter(LegionDungeonConfig.getInspireCosts(), user.legionDungeon.in ?? 0);
  }

  /** Only who can still fight today has anything from it. */
  inspire(): void {
    const { k, v } = this.inspirePrice;
    if (!this.isFightable) tell(user.legionDungeon.s === OPEN ? Text.noFight : Text.closed);
    else if (this.inspiresLeft <= 0) tell(Text.inspiredOut);
    else if (ItemUtils.isEnough(k, v)) ask(i18n(Text.inspire, v), () => user.legionDungeon.inspire());
    else ask(i18n(Text.recharge), () => route(RECHARGE));
  }
}
