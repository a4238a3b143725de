import { action, computed, observable, runInAction } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { askedHere } from '../../core/attention.ts';
import { checkSystemOpen } from '../../core/gates/gates.ts';
import { OpenConfig } from '../../core/gates/OpenConfig.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { FetterMemberKind, HeroInfoTab, HeroViewTab } from '../../core/kinds/heroKinds.ts';
import { HeroConst } from '../../core/kinds/HeroConst.ts';
import { closing } from '../../core/lostReplies.ts';
import { services } from '../../core/services.ts';
import { isStillHere } from '../../core/socket.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { isOpenOrComing, openView, raise, viewOf } from '../../core/views.ts';
import type { Group } from '../../engine/components/Group.ts';
import { onReset } from '../../engine/reset.ts';
import { App } from '../../framework/App.ts';
import { busyUntil } from '../../framework/place.ts';
import { singleton } from '../../framework/singleton.ts';
import type { HeroStripEntry } from '../../ui/hero/HeroBattleIconItem.ts';
import type { IconExtra } from '../../ui/icons/CommIconData.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import type { TabButtonData } from '../../ui/tabs/TabButton.ts';
import { tellGrown } from '../../ui/tips/tellGrown.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { CampHeroIconConst } from '../CampHeroIconConst.ts';
import { breakCosts, DEGREE_STEPS, degreeCosts, starCost } from '../growthCosts.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { HeroUtils } from '../HeroUtils.ts';
import type { HeroSnapshot, HeroVo } from '../HeroVo.ts';
import { GROWTH_MS, playGrowth } from './growthEffect.ts';
import { levelCoins } from './GrowthReds.ts';
import { Replacement } from './Replacement.ts';
import { addTalents } from './talents.ts';

type Formation = Record<string, number>;

export interface ActiveFetter {
  fetterName: string;
  /** Whose fetter it is. */
  heroId: number;
  /** The fetter. */
  fheroId: number;
}

/** A hero of the tables, whether the player has it or not. */
export interface HeroListEntry {
  id: number;
  heroVo: HeroVo | undefined;
  isActive: boolean;
  isBattle: boolean;
  isCanTrain: boolean;
  isCanMerge: boolean;
}

interface HeroTab {
  id: number;
  name: string;
  tabBtnData: TabButtonData;
}

const { GRADE, STAR, BREAK, DEGREE, INFO } = HeroViewTab;
const GOLD = 2;
const HEROES = 28;
const ALL_CAMPS = 10;
/** Where those stand in lists who don't fight: after everybody who does. */
const NO_POSITION = 7;
const Text = { lacking: 95, sources: 223, atStar: 273, atBreak: 239, atDegree: 242 } as const;
const TABS = [[GRADE, 201], [STAR, 202], [BREAK, 203], [DEGREE, 204], [INFO, 200]] as const;
const INFO_TAB = {
  isSkin: 'skins.ChatChannelSkin', normalImg: '', selectImg: 'zjm_btn_qban_png', width: 101, height: 48,
  labColor: 0xc3b9a5, labSelectColor: 0xfff3d6,
};

const rankOf = (row: { rank?: number } | undefined) => Number(row?.rank ?? -1);
const baseOf = (id: number) => HeroConfig.getHeroBaseConfig(id);
const fettersOf = (id: number) => String(baseOf(id).fetters || '').split(';').filter(Boolean).map(Number);

const byWorth = (a: HeroVo, b: HeroVo) =>
  b.quality - a.quality || b.selfPower - a.selfPower || b.getCampType - a.getCampType || a.id - b.id;
const byPlace = (a: HeroVo, b: HeroVo) =>
  (a.pos || NO_POSITION) - (b.pos || NO_POSITION) || b.quality - a.quality || b.selfPower - a.selfPower
  || a.getCampType - b.getCampType || a.id - b.id;

/** Leads to what a step lacks: a box or manual in the bag that brings it, and then to the step, or to its sources. */
function findMore({ k, v }: KeyValue, step?: () => unknown) {
  const missing = Math.max(1, v - Number(user.bag.getCount(k)));
  ItemUtils.useItemBox(k, v, missing, true, { titleStr: i18n(Text.sources), goesOn: step });
}

/** Levels whose replies are still on their way, and what so many of them cost from where the hero stands. */
interface Growth {
  levels: number;
  costOf: (levels: number) => KeyValue;
}
/** By hero, piece of equipment, or whatever else grows. */
const growing = observable.map<number | string, Growth>([], { deep: false });
onReset(() => runInAction(() => growing.clear()));

/** What some levels more cost: those that are on their way come before them. */
export function nextCost(who: number | string, levels: number, costOf: Growth['costOf']): KeyValue {
  const ahead = growing.get(who)?.levels ?? 0;
  const { k, v } = costOf(ahead + levels);
  return { k, v: v - (ahead ? costOf(ahead).v : 0) };
}

export const levelCost = (hero: HeroVo) => (levels: number): KeyValue => ({ k: GOLD, v: Number(levelCoins(hero, levels)) });

/** Takes some levels more, or leads to what they lack. What is still on its way is as good as spent. */
export async function growFor(who: number | string, levels: number, costOf: Growth['costOf'], step: () => Promise<void>) {
  const ahead = growing.get(who)?.levels ?? 0;
  const all = new Map(growing).set(who, { levels: ahead + levels, costOf });
  const { k } = costOf(levels);
  const v = [...all.values()].map((one) => one.costOf(one.levels)).reduce((sum, cost) => sum + (cost.k === k ? cost.v : 0), 0);
  if (!ItemUtils.isEnough(k, v)) {
    findMore({ k, v }, step);
    return;
  }
  runInAction(() => growing.set(who, all.get(who)!));
  await step().finally(() => runInAction(() => {
    const now = growing.get(who);
    if (now && now.levels > levels) growing.set(who, { ...now, levels: now.levels - levels });
    else growing.delete(who);
  }));
}

/** What the hero screens show and do: whom, which page, what he lacks, and how he grows. */
export class HeroViewModel extends Replacement {
  /** Pages of the hero screen and of its information page. */
  curIndex = 0;
  curHIIndex = 0;
  readonly heroInfoTypes = [HeroInfoTab.ATTR, HeroInfoTab.FETTER, HeroInfoTab.STAR, HeroInfoTab.BREAK, HeroInfoTab.DEGREE];
  readonly heroInfoNames = [278, 279, 202, 203, 204];
  /** From the request until its result covers the page the costs stay as they were. */
  isPlayBreakingTween = false;
  isPlayDegreeTween = false;
  /** By hero: the last step towards his degree that was asked for, until it shows. */
  readonly #steps = new Map<number, number>();

  static getInst(): HeroViewModel {
    return singleton(HeroViewModel);
  }

  @action override init(): void {
    this.clearData();
    this.setOnceRed(true);
    this.setCommanderLoginRed(true);
  }

  @action clearData(): void {
    this.curIndex = this.curHeroId = this.curHIIndex = 0;
  }

  // --- whom and what the screens show ---

  @checkSystemOpen(HEROES) jumpToView(id = 0, page = 0): void {
    this.setCurHeroId((user.hero.getHero(id) ?? user.hero.raisedOf(this.heroListData))?.id);
    const view = raise('HeroMainView');
    if (view) {
      view.selectView(page);
      return;
    }
    this.curIndex = page;
    void openView('HeroMainView');
  }

  @action setCurHeroId(id = 0): void {
    this.curHeroId = Number(id);
    user.hero.raises(this.curHeroId);
    // it stays also while he lacks the stars for it: the button of another page would lie where the last one was raised
    if (!HeroUtils.hasPage(this.curIndex, this.curHeroData)) viewOf('HeroMainView')?.selectView(GRADE);
  }

  setTargetIndex(page: number): void {
    this.curIndex = page;
  }

  changeView(page: number): void {
    this.curIndex = page;
  }

  changeHIView(page: number): void {
    this.curHIIndex = page;
  }

  @computed get heroViewTabData(): HeroTab[] {
    const reds: Readonly<Record<number, boolean>> = {
      [GRADE]: this.isCurGradeRed, [STAR]: this.isCurStarRed, [BREAK]: this.isCurBreakRed, [DEGREE]: this.isCurDegreeRed,
    };
    return TABS.map(([id, name]) => ({
      id, name: i18n(name),
      tabBtnData: {
        isRed: reds[id] ?? false, isLock: !HeroUtils.checkOpenView(id, this.curHeroData), isShow: this.checkShowTab(id),
      },
    }));
  }

  checkShowTab(page: number): boolean {
    const { id } = this.curHeroData ?? {};
    const system = OpenConfig.getOpenConfig(HeroConst.sysIdCorrPondTabtype[page]);
    if (!id || user.levels.passLevel < (system?.papersee ?? 0)) return false;
    if (page === BREAK) return rankOf(HeroConfig.getHeroBreakConfig(id)) !== -1;
    return page !== DEGREE || rankOf(HeroConfig.getHeroDegreeConfig(id)) !== -1;
  }

  @computed get heroInfoDatas(): HeroTab[] {
    return this.heroInfoTypes.map((id, index) => ({
      id, name: i18n(this.heroInfoNames[index]), tabBtnData: { ...INFO_TAB, isShow: this.checkHeroInfoTab(id) },
    }));
  }

  checkHeroInfoTab(page: number): boolean {
    const { id } = this.curHeroData ?? {};
    if (!id) return false;
    if (page === HeroInfoTab.FETTER) return fettersOf(id).length > 0;
    if (page === HeroInfoTab.BREAK) return rankOf(HeroConfig.getHeroBreakConfig(id)) !== -1;
    return page !== HeroInfoTab.DEGREE || rankOf(HeroConfig.getHeroDegreeConfig(id)) !== -1;
  }

  // --- lists ---

  /** The strip of the hero screen: the formation in its order, then the others. */
  @computed get heroListData(): HeroStripEntry[] {
    const { heros, fightIds } = user.hero;
    const entry = (hero: HeroVo, isOutside: boolean) =>
      ({ id: hero.id, hero, isSelected: hero.id === this.curHeroId, isRed: this.isCurRed(hero, isOutside) });
    const fighting = fightIds.flatMap((id) => user.hero.getHero(id) ?? []);
    const others = heros.filter(({ id }) => !fightIds.includes(id)).toSorted(byWorth);
    const list: HeroStripEntry[] = [
      ...fighting.map((hero) => entry(hero, false)), ...others.map((hero) => entry(hero, true)),
    ];
    while (list.length < CampHeroIconConst.CampHeroCount - 1) list.push({ isSelected: false, isRed: false });
    return list;
  }

  /** All heroes that there are. */
  @computed get heroListItemData(): HeroListEntry[] {
    const { fightIds } = user.hero;
    const entries = [...HeroConfig.getFilterHeroBase().values()].map(({ id, fragment, compose }) => {
      const heroVo = user.hero.getHero(id);
      return {
        id, heroVo, isActive: Boolean(heroVo), isBattle: fightIds.includes(id),
        isCanTrain: heroVo !== undefined && this.checkIsCanTrain(heroVo),
        isCanMerge: !heroVo && ItemUtils.isEnough(fragment, compose),
      };
    });
    const quality = ({ id, heroVo }: HeroListEntry) => heroVo?.quality ?? baseOf(id).quality;
    return entries.toSorted((a, b) =>
      Number(b.isCanMerge) - Number(a.isCanMerge) || Number(b.isBattle) - Number(a.isBattle)
      || Number(b.isActive) - Number(a.isActive) || Number(b.isCanTrain) - Number(a.isCanTrain) || quality(b) - quality(a));
  }

  @computed get isHeroListRed(): boolean {
    return this.heroListItemData.some(({ isCanTrain, isCanMerge }) => isCanTrain || isCanMerge);
  }

  @computed get curHasHeroList(): HeroVo[] {
    return user.hero.heros.toSorted(byPlace);
  }

  @computed get curHasHeroTransList(): HeroVo[] {
    return this.curHasHeroList.filter(({ id }) => HeroConfig.getHerotransformConfig(id));
  }

  @computed get heroAttrs(): KeyValue[][] {
    return this.getAttrs(this.curHeroData);
  }

  /** Two columns of attributes. */
  getAttrs(hero: HeroVo | undefined, isForbidden = false): KeyValue[][] {
    if (!hero) return [];
    const columns: KeyValue[][] = [[], []];
    HeroConfig.getShowAttrIds().forEach((k, index) => {
      columns[index % 2].push({ k, v: isForbidden ? hero.getForbidAttrValue(k) : hero.getAttrValue(k) });
    });
    return columns;
  }

  getPosByHeroId(id: number): number | null {
    const place = [...user.hero.position_map].find(([, hero]) => hero === Number(id));
    return place?.[0] ?? null;
  }

  judeHeroCanUpNLv(index: number, levels: number): boolean {
    const hero = this.heroListData[index]?.hero;
    return Boolean(hero && !hero.isMaxLv && ItemUtils.isEnough(GOLD, levelCoins(hero, levels)));
  }

  getEffByDegree(quality: number): string {
    if (quality <= 5) return 'sjjm_mc_orange';
    return quality === 6 ? 'sjjm_mc_red' : 'sjjm_mc_yellow';
  }

  // --- what tells more of a hero ---

  openInfoFromItem(id?: number | string, extra?: IconExtra): void {
    void openView('HeroInfoPopView', [Number(id), undefined, extra]);
  }

  openInfoFromIllustrate(id: number): void {
    void openView('HeroInfoPopView', [id, user.hero.getHero(id)]);
  }

  onLookInfo(): void {
    const hero = this.curHeroData;
    if (hero) void openView('HeroInfoPopView', [hero.id, hero]);
  }

  onLookAttr(): void {
    if (this.curHeroData) void openView('HeroAttrPopView');
  }

  // --- growth ---

  async upGrade(levels: number): Promise<void> {
    const hero = this.curHeroData;
    if (!hero) return;
    await growFor(hero.id, levels, levelCost(hero), () => user.hero.upGrade(hero.id, levels));
  }

  async upStar(): Promise<void> {
    const hero = this.curHeroData;
    if (!hero || hero.isMaxStar) return;
    const cost = starCost(hero);
    if (!ItemUtils.isEnough(cost.k, cost.v)) {
      findMore(cost);
      return;
    }
    const { id, star } = hero;
    const before = { ...hero.snapshot(), star };
    await user.hero.upStar(id);
    hero.refreshAttributes();
    void openView('HeroStarResultPopView', before, () => tellGrown(id, 'star'));
  }

  async break(): Promise<void> {
    const hero = this.curHeroData;
    if (!hero || hero.isMaxBreak || !HeroUtils.checkOpenView(BREAK, hero, true)) return;
    const lacking = breakCosts(hero).find(({ k, v }) => !ItemUtils.isEnough(k, v));
    if (lacking) {
      findMore(lacking);
      ToastUtils.show(Text.lacking);
      return;
    }
    this.isPlayBreakingTween = true;
    try {
      const before = await user.hero.break(hero.id);
      const stays = isStillHere();
      // players may have turned to another page, where nothing flies into him
      this.isPlayBreakingTween = stays && EventMgr.inst.has(GameEvent.HEROBREAK_PLAY_TWEEN);
      if (this.isPlayBreakingTween) EventMgr.inst.event(GameEvent.HEROBREAK_PLAY_TWEEN, before);
      else void this.#tellGrowth(BREAK, before, stays);
    } catch (error) {
      this.isPlayBreakingTween = false;
      throw error;
    }
  }

  async upDegree(): Promise<void> {
    const hero = this.curHeroData;
    if (!hero || hero.isMaxDegree || !HeroUtils.checkOpenView(DEGREE, hero, true)) return;
    const { id } = hero;
    const step = (this.#steps.get(id) ?? hero.an) + 1;
    // the next degree begins when the result of this one has been seen
    if (step > DEGREE_STEPS || isOpenOrComing('HeroDegreeResultPopView')) return;
    const [fragments, ...others] = degreeCosts(hero);
    if (!ItemUtils.isEnough(fragments.k, fragments.v)) {
      findMore(fragments);
      ToastUtils.show(Text.lacking);
      return;
    }
    if (!others.every(({ k, v }) => ItemUtils.isEnough(k, v, true, GameEvent.FROM_GET))) return;
    this.isPlayDegreeTween = true;
    this.#steps.set(id, step);
    try {
      const before = await user.hero.upDegree(id);
      this.#tellDegree(hero, before, isStillHere());
      if (hero.adv !== before.adv) await App.TimerMgr.sleep(GROWTH_MS);
    } catch (error) {
      this.isPlayDegreeTween = false;
      throw error;
    } finally {
      if (this.#steps.get(id) === step) this.#steps.delete(id);
    }
  }

  /** Makes a hero from his fragments. */
  async merge(id: number, closesDetail = false): Promise<void> {
    const { fragment: k, compose: v } = baseOf(id);
    if (!ItemUtils.isEnough(k, v)) {
      findMore({ k, v });
      return;
    }
    const request = user.hero.merge(id);
    await (closesDetail ? closing('BagItemDetailView', request) : request);
  }

  /**
   * What a break or a step has cost flies into the hero; then the page shows the new costs, and the result
   * of a whole break or degree opens, unless players have gone on meanwhile.
   */
  onPlayHeroUp<Page extends object>(
    container: Group, costs: { count: number }, done: (this: Page) => void, tab: number, page: Page, isShifted: boolean,
    before?: HeroSnapshot,
  ): void {
    const isHere = askedHere();
    // a result is on its way; a single step only leads to the next one
    if (before) busyUntil(App.TimerMgr.sleep(GROWTH_MS));
    playGrowth(container, costs.count, isShifted, page, async () => {
      if (before) await this.#tellGrowth(tab, before, isHere());
      this.isPlayBreakingTween = this.isPlayDegreeTween = false;
      done.call(page);
    });
  }

  addHeroStarAttr(star: number, group: Group, id: number, valueX?: number): void {
    addTalents(group, HeroConfig.getHeroStarConfig(id)?.startalent, star, Text.atStar, valueX);
  }

  addHeroBreakAttr(level = 0, id: number, group: Group, valueX?: number): void {
    addTalents(group, HeroConfig.getHeroBreakConfig(id)?.awakentalent, level, Text.atBreak, valueX);
  }

  addHeroDegreeAttr(degree = 0, id: number, group: Group, valueX?: number): void {
    addTalents(group, HeroConfig.getHeroDegreeConfig(id)?.advancetalent, degree, Text.atDegree, valueX);
  }

  // --- the formation ---

  heroFight(position: number, id: number): Promise<void> {
    return user.hero.heroFight(position, id);
  }

  /** The page of a hero who was sent home turns to the first of those who fight now, unless players are back there. */
  async heroOneFight(): Promise<void> {
    const isFighting = () => user.hero.isFightById(this.curHeroId);
    const wasFighting = isFighting();
    await user.hero.heroOneFight(services.heroEmbattle.curSelectIndex || ALL_CAMPS);
    if (wasFighting && !isFighting() && isOpenOrComing('HeroEmbattleView')) this.setCurHeroId(this.heroListData[0]?.hero?.id);
  }

  /** Shows what somebody new in the formation has brought along. */
  openActiveFetterView(before: ReadonlyMap<number, number>, after: Formation, hero: number): void {
    if (hasNewcomer(before, after)) this.#showFetters(activeFetters(hero));
  }

  openActiveFetterViewByoneKey(before: ReadonlyMap<number, number>, after: Formation): void {
    if (!hasNewcomer(before, after)) return;
    const changed = Object.entries(after).filter(([position, id]) => before.get(Number(position)) !== Number(id));
    const fetters = new Map<string, ActiveFetter>();
    for (const fetter of changed.flatMap(([, id]) => activeFetters(Number(id)))) {
      if (!fetters.has(fetter.fetterName)) fetters.set(fetter.fetterName, fetter);
    }
    this.#showFetters([...fetters.values()]);
  }

  #showFetters(list: ActiveFetter[]) {
    // who has left the formation meanwhile is at something else
    if (list.length && isStillHere()) void openView('ActiveFetterView', list);
  }

  #tellDegree(hero: HeroVo, before: HeroSnapshot, isHere: boolean) {
    const { id, adv } = hero;
    const isStep = adv === before.adv;
    // a single step flies also while the next one is on its way
    const isShown = (this.isPlayDegreeTween = (isStep ? hero === this.curHeroData : isHere) && EventMgr.inst.has(GameEvent.HEROBDEGREE_PLAY_TWEEN));
    if (isStep) {
      if (isShown) EventMgr.inst.event(GameEvent.HERO_DEGREE_ACTIVE);
      return;
    }
    const thresholds = String(HeroConfig.getHeroDegreeConfig(id)?.condition ?? '').split('|');
    // a better quality brings another figure and other skills
    if (thresholds.includes(String(adv))) EventMgr.inst.event(GameEvent.BATTLE_FORMATION_RESET);
    if (isShown) EventMgr.inst.event(GameEvent.HEROBDEGREE_PLAY_TWEEN, before);
    else void this.#tellGrowth(DEGREE, before, isHere);
  }

  /** A whole break or degree is celebrated; who has gone on reads a line. */
  async #tellGrowth(tab: number, before: HeroSnapshot, isHere: boolean) {
    if (isHere) await openView(tab === BREAK ? 'HeroBreakResultPopView' : 'HeroDegreeResultPopView', before);
    else tellGrown(before.id, tab === BREAK ? 'broken' : 'advanced');
  }
}

function hasNewcomer(before: ReadonlyMap<number, number>, after: Formation): boolean {
  const known = [...before.values()];
  return Object.values(after).some((id) => !known.includes(Number(id)));
}

/** The fetters with other heroes that work for a hero. */
function activeFetters(heroId: number): ActiveFetter[] {
  return fettersOf(heroId).flatMap((fheroId) => {
    const fetter = HeroConfig.getHeroFriendConfig(fheroId);
    if (fetter?.type !== FetterMemberKind.HERO || !HeroUtils.isActiveFriend(fetter)) return [];
    return { fetterName: fetter.name, heroId, fheroId };
  });
}
