/*
 * Keeps the chosen hero and position for the equipment screen and derives the rest from them: the
 * piece shown, the strip of heroes, the tabs, the costs and the red dots. Pieces are looked up
 * through services.equipView each time, so none is stored except the one for the suit window. Red
 * dots build up in layers: a test for one position, then for a hero through anyPiece, then for the
 * formation in isRed. The suit window has its own small state, set on opening and emptied by
 * clearSuitData.
 */
import { action, computed, observable } from 'mobx';
import { OpenConfig } from '../../core/gates/OpenConfig.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { services } from '../../core/services.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { CampHeroIconConst } from '../../heroes/CampHeroIconConst.ts';
import type { HeroVo } from '../../heroes/HeroVo.ts';
import { singleton } from '../../framework/singleton.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import type { HeroStripEntry } from '../../ui/hero/HeroBattleIconItem.ts';
import { EquipConfig } from './EquipConfig.ts';
import { EquipBuildTab, EquipConst, EquipSuitKind } from './EquipConst.ts';
import { EquipSuit } from './EquipSuit.ts';
import type { EquipVo, Uid } from './EquipVo.ts';
import { PotentialViewModel } from './PotentialViewModel.ts';

const { upgrade, star, smelt, potential } = EquipBuildTab;
/**
 * getEquipMainPage matches its red dots to these by place, so a change of order here has to be
 * made there too.
 */
const TABS = [upgrade, star, smelt, potential] as const;
const NAMES: Readonly<Record<number, number>> = { [upgrade]: 901, [star]: 925, [smelt]: 924, [potential]: 959 };
const Text = { topLevel: 134, suit: 878, starSuit: 202 } as const;

/**
 * A value that is missing gives NaN, and since passLevel >= NaN is false, whatever it guards stays
 * shut.
 */
const setting = (name: keyof Tables['equip_init']) => Number(TableReader.getInit('equip_init')[name]);
const isOpen = (tab: number) => checkSystemOpenCondition(EquipConst.sysIdCorrPondTabtype[tab], false);
const canPay = ({ k, v }: KeyValue) => ItemUtils.isEnoughPlusBox(k, v);

/** What the equipment screen shows: a hero, one of his pieces, and how it can grow. */
export class BuildViewModel extends PotentialViewModel {
  /**
   * 0 means that no hero is chosen; curHeroData is then undefined.
   */
  @observable accessor curHeroId = 0;
  @observable accessor currentPos = 1;
  readonly defaultCheckAllEquip = false;
  /** The piece whose suit is shown, and what of it. */
  @observable accessor curSuitEquip: EquipVo | undefined;
  /**
   * Not observable, unlike curSuitEquip: a change to it alone reruns nothing that mobx tracks.
   */
  curSuitIndex: number = EquipSuitKind.base;

  static getInst(): BuildViewModel {
    return singleton(BuildViewModel);
  }

  // --- what is shown ---

  @action setHeroId(hero: number): void {
    this.curHeroId = hero;
    user.hero.raises(hero);
  }

  /**
   * Keeps the position and not the piece, so after a change of hero the same position shows what
   * the new one wears there. No uid, or one that is not found, leads to position 1.
   */
  @action setEquip(uid?: Uid): void {
    this.currentPos = (uid === undefined ? undefined : user.equip.of(uid)?.epos) ?? 1;
  }

  @computed get curHeroData(): HeroVo | undefined {
    return this.curHeroId ? user.hero.getHero(this.curHeroId) : undefined;
  }

  get currentEquip(): EquipVo | undefined {
    return wornAt(this.curHeroId, this.currentPos);
  }

  /**
   * toSorted works on a copy, so the list from equipView keeps its order. The lowest position
   * comes first, which is what getDefaultEquip relies on.
   */
  get currentEquipList(): EquipVo[] {
    return services.equipView.getHidWear(this.curHeroId).toSorted((a, b) => a.epos - b.epos);
  }

  getDefaultEquip(): EquipVo | undefined {
    return this.currentEquipList[0];
  }

  get defaultEquip(): Uid | undefined {
    return this.getDefaultEquip()?.uid;
  }

  get textMaxLevel(): string {
    return i18n(Text.topLevel);
  }

  /** The formation, then everyone else by power. */
  @computed get heroListData(): HeroStripEntry[] {
    const { heros, fightIds } = user.hero;
    // Each further key counts only when those before it are equal. Power, quality and camp run
    // downwards and the id upwards, which leaves no ties between different heroes.
    const sorted = heros.toSorted((a, b) =>
      b.selfPower - a.selfPower || b.quality - a.quality || b.getCampType - a.getCampType || a.id - b.id);
    // An id without a hero yields an empty array, which flatMap drops. The order of the formation
    // is kept.
    const fighting = fightIds.flatMap((id) => services.heroEmbattle.getHeroById(id) ?? []);
    // Everyone in fightIds is left out of the sorted part, so a fighter does not appear twice.
    const entries = [...fighting, ...sorted.filter(({ id }) => !fightIds.includes(id))].map((hero): HeroStripEntry =>
      ({ id: hero.id, hero, isSelected: hero.id === this.curHeroId, isRed: this.showBuildRedByHid(hero.id) }));
    // Pads a short list with cells that have no id and no hero. A list that is already longer is
    // not cut, and readers of an entry must expect hero to be undefined.
    while (entries.length < CampHeroIconConst.CampHeroCount) entries.push({ isSelected: false, isRed: false });
    return entries;
  }

  // --- pages ---

  get getEquipMainPage() {
    // One for each of TABS, in the same order.
    const reds = [this.isCurUpLvRed, this.isCurUpStarRed, this.isCurSmeltRed, this.isCurPotentialRed];
    return TABS.map((id, place) => ({
      id: id as number, name: i18n(NAMES[id]),
      tabBtnData: { isLock: !this.isPageUnlock(id), isRed: reds[place], isShow: this.checkShowTab(id) },
    }));
  }

  isPageUnlock(tab: number, isTelling = false): boolean {
    return checkSystemOpenCondition(EquipConst.sysIdCorrPondTabtype[tab], isTelling);
  }

  /**
   * Showing a tab and unlocking it are separate: papersee decides whether it is seen, isPageUnlock
   * whether it is locked. Without a chosen hero or a config row it stays hidden.
   */
  checkShowTab(tab: number): boolean {
    const row = OpenConfig.getOpenConfig(EquipConst.sysIdCorrPondTabtype[tab]);
    return this.curHeroData !== undefined && row !== undefined && user.levels.passLevel >= row.papersee;
  }

  // --- levels ---

  /** Gold for the next levels of a piece, as far as there are any. */
  getLevelCost(level: number, quality: number, count = 1): number {
    // Stops at the highest level: from 8 with a count of 5 and a maximum of 10, only levels 9 and
    // 10 are paid for. At the maximum the loop never runs and the cost is 0.
    const last = Math.min(level + count, EquipConfig.upgrade_max);
    let cost = 0;
    // Each level is rounded up by itself, so two levels at 10.4 cost 11 + 11 = 22 and not 21.
    // Rounding the sum instead would change prices.
    for (let next = level + 1; next <= last; next++) {
      const row = EquipConfig.level(next);
      // The base price is scaled by a factor for the quality of the piece. A level without a row,
      // or without a factor for that quality, adds nothing.
      const factor = row && keyValues.str2kvmap(row.parm)[quality];
      // to the digit: 100 times 1.1 is not a bit more than 110
      if (factor) cost += Math.ceil(Number((keyValues.str2kv1(row.upgradeitem).v * factor).toFixed(6)));
    }
    return cost;
  }

  /**
   * The count applies to each piece from its own level, so one near the maximum adds fewer levels
   * than the others.
   */
  getAllLevelCost(count: number): number {
    return this.currentEquipList.reduce((sum, { vo, config }) => sum + this.getLevelCost(vo.s, config.quality, count), 0);
  }

  get allUpgradeNeed(): number {
    return setting('allUpgradeOpen');
  }

  get allUpgradeOpen(): boolean {
    return user.levels.passLevel >= this.allUpgradeNeed;
  }

  get hundredUpNeed(): number {
    return setting('hundredUpOpen');
  }

  get hundredUpOpen(): boolean {
    return user.levels.passLevel >= this.hundredUpNeed;
  }

  /** For the tutorial: whether the player can pay what it would have them do. */
  judeCanUpHeroEposNLv(place: number, position: number, count: number): boolean {
    // The place is an index into the strip as displayed, so it may fall on a padded cell or beyond
    // the end.
    const hero = this.heroListData[place]?.hero;
    const piece = hero && wornAt(hero.id, position);
    // With no hero or no piece there is nothing to pay for, and the answer is true.
    return !piece || ItemUtils.isEnough(ItemId.gold, this.getLevelCost(piece.vo.s, piece.config.quality, count));
  }

  // --- red dots ---

  /** Levels light none: there would always be one. */
  canUpLv(_hero?: number): boolean {
    return false;
  }

  /**
   * While the feature is closed no piece is looked at. The hero! holds because anyPiece runs its
   * test only when there is a hero.
   */
  canUpStar(hero?: number): boolean {
    return isOpen(star) && anyPiece(hero, (position) => this.canUpStarByPos(hero!, position));
  }

  canSmelt(hero?: number): boolean {
    return isOpen(smelt) && anyPiece(hero, (position) => this.canSmeltByPos(hero!, position));
  }

  canPotential(hero?: number): boolean {
    return isOpen(potential) && anyPiece(hero, (position) => this.canPotentialByPos(hero!, position));
  }

  /**
   * A missing piece, one that takes no stars and one at its maximum all end here. Otherwise the
   * price is starUpgradeCost of the item named by equippatchid.
   */
  canUpStarByPos(hero: number, position: number): boolean {
    const piece = wornAt(hero, position);
    if (!piece?.isCanStar || piece.isStarMax) return false;
    return canPay({ k: piece.config.equippatchid, v: piece.starUpgradeCost });
  }

  canSmeltByPos(hero: number, position: number): boolean {
    const piece = wornAt(hero, position);
    if (!piece?.isCanSmelt || piece.isSmeltMax) return false;
    // The row is that of the present smelt level, and it carries both the stage the player must
    // have passed and the price.
    const row = piece.getSmeltConfig(piece.vo.sl);
    if (!row || user.levels.passLevel < row.smeltlevelopen) return false;
    // A break is paid with another item than an ordinary step, so the state of the piece picks the
    // column.
    return canPay(keyValues.str2kv1(piece.isSmeltBreak ? row.breakitem : row.smeltitem));
  }

  canPotentialByPos(hero: number, position: number): boolean {
    const piece = wornAt(hero, position);
    // Below this quality no kind is tried. Above it, one kind that can be activated is enough.
    if (!piece || piece.config.quality < EquipConfig.getPotentialEquipQuality()) return false;
    return EquipConfig.getAllPotentialId().some((kind) => this.judeCanActiveByPotentialTabType(piece.uid, kind));
  }

  /** The dot of a piece while a page is open. */
  equipRedByTypeAndPos(tab: number, hero: number, position: number): boolean {
    // Asked before the tab is, so a piece that can be put on lights its dot on every page. On the
    // upgrade page nothing else does.
    if (services.equipView.canFastWearByPos(hero, position)) return true;
    if (tab === star) return this.canUpStarByPos(hero, position);
    if (tab === smelt) return this.canSmeltByPos(hero, position);
    return tab === potential && this.canPotentialByPos(hero, position);
  }

  /** Only heroes who fight have one. */
  showBuildRedByHid(hero: number): boolean {
    // Being in fightIds is not enough: the formation must also find the hero. The costlier tests
    // on his pieces run only after this, and stop at the first that is true.
    if (!services.heroEmbattle.getHeroById(hero) || !user.hero.fightIds.includes(hero)) return false;
    const { equipView } = services;
    return this.canUpLv(hero) || this.canUpStar(hero) || this.canSmelt(hero) || equipView.canWear(hero)
      || this.canPotential(hero) || equipView.canFastWear(hero);
  }

  /**
   * With no hero chosen the id is undefined; the same goes for the three getters below, where
   * anyPiece then answers false.
   */
  @computed get isCurUpLvRed(): boolean {
    return this.canUpLv(this.curHeroData?.id);
  }

  @computed get isCurUpStarRed(): boolean {
    return this.canUpStar(this.curHeroData?.id);
  }

  @computed get isCurSmeltRed(): boolean {
    return this.canSmelt(this.curHeroData?.id);
  }

  @computed get isCurPotentialRed(): boolean {
    return this.canPotential(this.curHeroData?.id);
  }

  /** The dot of the button that leads to the screen. */
  @computed get isRed(): boolean {
    // Looks at the whole formation, whichever hero the screen has chosen.
    return user.hero.fightIds.some((hero) => this.showBuildRedByHid(hero));
  }

  // --- the window of a suit ---

  openSuitView(piece: EquipVo | undefined, kind: number = EquipSuitKind.base): void {
    if (!piece) return;
    // The view is handed only the piece, so the kind travels through this field and has to be set
    // before opening.
    this.curSuitIndex = kind;
    void openView('EquipSuitMainView', piece);
  }

  @action setSuitEquip(piece: EquipVo | undefined): void {
    this.curSuitEquip = piece;
  }

  /** Smelting moves up where a suit has nothing for stars. */
  @computed get btnTabDatas(): { id: number; name: string }[] {
    const piece = this.curSuitEquip;
    if (!piece) return [];
    const { equipsuitid, quality } = piece.config;
    const tabs = [{ id: EquipSuitKind.base as number, name: i18n(Text.suit) }];
    // Star suits may be undefined for a suit, hence the question mark.
    if (EquipSuit.getStarSuits(equipsuitid)?.length) tabs.push({ id: EquipSuitKind.star, name: i18n(Text.starSuit) });
    // The id is the number of tabs so far: 2 after base and star, 1 when there is no star tab. It
    // therefore has to be pushed before potential, which has a fixed id.
    if (EquipSuit.getSmeltSuits(equipsuitid).length) tabs.push({ id: tabs.length, name: i18n(NAMES[smelt]) });
    if (quality >= EquipConfig.getPotentialEquipQuality()) tabs.push({ id: EquipSuitKind.potential, name: i18n(NAMES[potential]) });
    return tabs;
  }

  /**
   * The piece goes through setSuitEquip because it is observable and mobx expects such changes
   * inside an action.
   */
  clearSuitData(): void {
    this.curSuitIndex = EquipSuitKind.base;
    this.setSuitEquip(undefined);
  }
}

/**
 * Gives undefined when the position is empty, which callers have to handle. As a const below the
 * class it can be used only once the module has been evaluated, so not from a static initializer.
 */
const wornAt = (hero: number, position: number) => services.equipView.getHidWear(hero).find(({ epos }) => epos === position);

/**
 * A hero of 0 or undefined gives false without asking equipView. Only positions that hold a piece
 * are tested.
 */
const anyPiece = (hero: number | undefined, test: (position: number) => boolean) =>
  Boolean(hero) && services.equipView.getHidWear(hero!).some(({ epos }) => test(epos));
