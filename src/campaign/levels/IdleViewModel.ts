import { computed } from 'mobx';
import type { BattleStat } from '../../battle/simulation/armies/UnitArray.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { isCloseShare } from '../../core/gates/edition.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { checkSystemOpen, checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { DropConfig } from '../../core/items/DropConfig.ts';
import type { AwardEntry, ItemCount, ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { isOverScene, openUnasked } from '../../core/attention.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { isWithin } from '../../core/tables/ranges.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { user } from '../../core/user.ts';
import { openView, viewOf } from '../../core/views.ts';
import type { Container } from '../../engine/display/Container.ts';
import { whenHere } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { HAND_UP_LOOKS, type HandUpState } from './HandUpState.ts';
import { MoraleType } from '../morale/MoraleType.ts';
import { dropIds, type MoraleRow, parseCost, parseRange, setting } from './tables.ts';

type MoraleFactors = Pick<MoraleRow, 'attack' | 'life'>;

/** A row of "dragon_foreshow": what comes soon. */
interface ForeshowRow {
  id: number;
  level: string;
  gift: string;
  copy: number;
}

const SYSTEM = 34;
const SECOND = 1000;
const Route = { income: 101, itemDetail: 20000 } as const;
const Text = { noneLeft: 817, allEmployed: 822, unlocked: 2266, lost: 2268 } as const;

const rowsOf = (table: keyof Tables): any[] => [...(TableReader.getConfig()[table]?.values() ?? [])];

/** What the screens of the idle campaign show, worked out from the record and the tables. */
export class IdleViewModel extends ViewModel {
  /** Whether the result shown last was a won one. */
  isWin = false;
  /** The way to find lost morale is always open. */
  readonly canOpenMorale = true;
  /** The level at which the army has lost last. */
  #lostAt = 0;

  static getInst(): IdleViewModel {
    return singleton(IdleViewModel);
  }

  // results of waves

  get showResult(): boolean {
    return user.levels.showResult;
  }

  switchShowResult(): void {
    user.levels.showResult = !user.levels.showResult;
  }

  /** Whether a result may open: the player wants it, and nothing else is open, or on its way. In their base nobody thinks of the fight that goes on without them. */
  get showEnable(): boolean {
    return this.showResult && !isOverScene() && App.SceneMgr.getCurrScene() !== SceneId.HOME;
  }

  openWin(stat: BattleStat): void {
    void whenHere(() => this.#openResult(true, stat));
  }

  /** The player has lost a fight at this level. */
  get hasLostHere(): boolean {
    return this.#lostAt === user.levels.chapter.id;
  }

  openLose(stat: BattleStat): void {
    void whenHere(() => this.#openResult(false, stat));
  }

  #openResult(isWin: boolean, stat: BattleStat) {
    const isKnown = this.hasLostHere;
    if (!isWin) this.#lostAt = user.levels.chapter.id;
    const isElsewhere = services.legionWar.isInLeionWarScene || services.gunFight.isInGunFightScene;
    if (!isElsewhere && this.showEnable) {
      this.isWin = isWin;
      openUnasked(() => openView(isWin ? 'BattleResultWinView' : 'BattleResultLoseView', stat));
      return;
    }
    if (isWin) this.#tellNews();
    else if (!isKnown) ItemUtils.showToast(i18n(Text.lost, user.levels.chapter.id), true);
  }

  /** Who looks after something else reads there and then what the level has unlocked. What it was worth, the bag holds. */
  #tellNews() {
    const { passLevel } = user.levels;
    const unlocked = TableReader.rows('dragon_notice').filter(({ level }) => level === passLevel).map(({ text }) => text);
    if (unlocked.length) ItemUtils.showToast(i18n(Text.unlocked, passLevel, unlocked.join('、')), true);
  }

  // morale

  get curMorale(): number {
    return user.levels.morale ?? 0;
  }

  get rem(): number {
    return user.levels.rem ?? 0;
  }

  get maxMorale(): number {
    return user.levels.moraleMax;
  }

  /** What the morale does for the army now; without a band, nothing. */
  get getMoraleAdd(): MoraleFactors {
    return user.levels.getMoraleConfig(this.curMorale) ?? { attack: 1, life: 1 };
  }

  get moraleConfigs(): MoraleRow[] {
    return rowsOf('dragon_morale');
  }

  moraleRate(factor: string | number): string {
    return `${Math.round(100 * Number(factor))}%`;
  }

  /** Attack and life as a text wants them that has a colour for each: red for less than `usual`. */
  moraleWords({ attack, life }: MoraleFactors, usual: MoraleFactors = { attack: 1, life: 1 }): string[] {
    const colour = (factor: string | number, least: string | number) => (Number(factor) < Number(least) ? TextColor._RED : TextColor._GREEN);
    return [this.moraleRate(attack), this.moraleRate(life), colour(attack, usual.attack), colour(life, usual.life)];
  }

  /** Morale that one restore takes. */
  get retrieveCost(): number {
    return user.levels.lastChapter?.expend ?? 1;
  }

  computedMoraleRestorePrice(count: number): number {
    return Math.round(count * this.retrieveCost);
  }

  getMaxRestoreTimes(): number {
    return Math.floor(this.curMorale / this.retrieveCost);
  }

  getRestoreAward(): ItemCount[] | undefined {
    const { chapter } = user.levels;
    return chapter && DropConfig.getInstance().getDropItems(chapter.fastdrop);
  }

  /** For each `per` points of lost morale, so much of the item that holds morale. */
  get retrieveReward(): { per: number; k: number; v: number } {
    const [per, award] = setting('reward').split(',');
    const [k, v] = parseCost(award ?? '0:0');
    return { per: Number(per) || 1, k, v };
  }

  /** How many of an item that holds morale can be used before the morale is full. */
  getMoraleRoom(item: ItemRow | undefined): number {
    const [, morale] = parseCost(item?.param ?? '0:1');
    return Math.max(0, Math.floor((this.maxMorale - this.curMorale) / morale));
  }

  /** Shows the item that holds morale, as from the bag: it can be used there. */
  useMorale(): void {
    const { k } = this.retrieveReward;
    const data = ItemConfig.getData(k);
    const totalData = { itemData: data, count: user.bag.getCount(k) };
    route(Route.itemDetail, { data, from: GameEvent.FROM_BAG, totalData });
  }

  @computed get hasFreeFind(): boolean {
    return this.rem > 0 && !this.isRetrieved(MoraleType.MORALETYPE_1);
  }

  isRetrieved(way: MoraleType): boolean {
    return user.levels.idleInfo?.ar?.includes(way) ?? false;
  }

  // idle income

  @computed get idleTime(): number {
    return (user.levels.idleInfo?.t ?? 0) * SECOND;
  }

  @computed get idleTimeMax(): number {
    return (user.levels.idleInfo?.l ?? 0) * SECOND;
  }

  @computed get idleAwards(): AwardEntry[] {
    return user.levels.idleAwards ?? [];
  }

  get employed(): (string | number)[] {
    return user.levels.idleInfo?.ivm ?? [];
  }

  /** What each employed friend adds to the income. */
  get additions(): number[] {
    return parseRange(setting('addition'));
  }

  /** What all of them add, in percent. */
  @computed get idleAddition(): number {
    return Math.round(100 * this.additions.slice(0, this.employed.length).reduce((sum, addition) => sum + addition, 0));
  }

  /** The ticket for a quick income, if the player holds one. */
  get hasPriceItem(): [id: number, amount: number] | null {
    const ticket = parseCost(setting('priceItem'));
    return BigNumUtils.isGreaterThan(user.bag.getCount(ticket[0]), 0) ? ticket : null;
  }

  /** What the next quick income costs; nothing while a free one is left. */
  get idle2HPrice(): [id: number, amount: number] | null {
    if (this.freeReceRed) return null;
    if (this.hasPriceItem) return this.hasPriceItem;
    const prices = setting('price').split(';');
    return parseCost(prices[user.levels.idleInfo?.bn ?? 0] ?? prices.at(-1)!);
  }

  @computed get mopTimeSum(): number {
    return Number(user.userVip.currentVipConfig?.moptime ?? 0);
  }

  @computed get idle2HRemainTimes(): number {
    return this.mopTimeSum - (user.levels.idleInfo?.bn ?? 0);
  }

  /** Two hours of income at once. */
  async request2h(): Promise<void> {
    if (!this.hasPriceItem) {
      if (this.idle2HRemainTimes <= 0) {
        ToastUtils.showTipsDownToUp(i18n(Text.noneLeft));
        return;
      }
      const price = this.idle2HPrice;
      if (price && !CommonUtils.computedGoods(...price)) return;
    }
    await user.levels.execute(3525);
  }

  async reqEmpolyAct(): Promise<void> {
    if (this.employed.length >= this.additions.length) {
      ToastUtils.showTipsDownToUp(i18n(Text.allEmployed));
      return;
    }
    if (CommonUtils.computedGoods(...parseCost(setting('spend')))) await user.levels.execute(3526);
  }

  get closeShare(): boolean {
    return isCloseShare();
  }

  get closeShare_Click(): boolean {
    return isCloseShare();
  }

  @checkSystemOpen(SYSTEM)
  showView(): void {
    if (!viewOf('IdleAwardsView')) route(Route.income);
  }

  get foreshow(): ForeshowRow | null {
    return rowsOf('dragon_foreshow').find(({ level }) => isWithin(user.levels.passLevel, level)) ?? null;
  }

  /** Of a level's drops those that count as its income, an item each. */
  getChapterGetAwardData(drops: readonly string[]): ItemCount[] {
    const shown = setting('itemShow').split(';').map(Number);
    return dropIds(drops.join(';'))
      .filter((drop) => shown.includes(drop))
      .flatMap((drop) => DropConfig.getInstance().getDropItems(drop).slice(0, 1));
  }

  // red dots

  @computed get freeReceRed(): boolean {
    return (user.levels.idleInfo?.fn ?? 0) < Number(setting('mopFree'));
  }

  get nineHourIdlRed(): boolean {
    return this.idleTime >= this.idleTimeMax;
  }

  get idleAwardAllRed(): boolean {
    return checkSystemOpenCondition(SYSTEM, false) && this.freeReceRed;
  }

  // the chest

  getHandUpBtnState(percentage: number): HandUpState {
    return HAND_UP_LOOKS.find(({ from }) => Math.floor(percentage) >= from)?.state ?? 1;
  }

  getHandUpBtnSource(state: HandUpState): string {
    return lookOf(state).picture;
  }

  createHandUpEff(state: HandUpState, container: Container): MCComponent | null {
    const { clip } = lookOf(state);
    if (!clip) return null;
    const animation = MCComponent.obtain(clip, -1);
    container.addChild(animation.movieClip);
    return animation;
  }

  clearHandUpEff(container: Container | undefined, animation?: MCComponent | null): void {
    if (!container) return;
    container.removeChildren();
    if (animation) MCComponent.release(animation);
  }
}

const lookOf = (state: HandUpState) => HAND_UP_LOOKS.find((look) => look.state === state)!;
