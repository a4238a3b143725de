/*
 * Holds the rules of the arms: prices, effects, list order, locks, red dots and resets. Almost
 * everything is worked out on request from the ArmsConfig tables, the player's records in
 * user.arms and the bag; the one value kept here is curIndex. A missing record means that an arm
 * is not activated, while a record with sr 0 is an active arm without stars, and the price lookup
 * depends on that difference. Red dots build up from one arm to a quality and then to the whole
 * feature, with locked qualities left out.
 */
import { computed } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { TableParse } from '../../core/tables/TableParse.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { openView, raise } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { tellGrown } from '../../ui/tips/tellGrown.ts';
import { ArmsConfig, type ArmsRow } from './ArmsConfig.ts';
import { type ArmsActivateKind, ArmsQuality } from './armsKinds.ts';
import type { ArmsVo } from './ArmsModel.ts';

/** What taking back an arm's stars costs, and the item that comes back. */
export interface ArmsResetRule {
  cost: KeyValue;
  resetId: number;
}

const SYSTEM = 7;
/**
 * The order 4, 5, 6, 7 matters: the position of a quality here is its tab id and its place in
 * Text.qualities.
 */
const QUALITIES = Object.values(ArmsQuality);
const Text = { title: 1450, qualities: [1452, 1453, 1454, 1455] } as const;
const TAB = { width: 130, height: 50, selectHorCen: -44, normalImg: 'jb_btn_wxz_png', selectImg: 'jb_btn_xz_png' };
/** What comes first in a list: what can be activated, then what can get a star, then the rest. */
const First = { activate: 1_000_000, star: 10_000, full: 100, perStar: 100 } as const;

const numbers = (text: string) => TableParse[','](text) ?? [];
const passed = () => user.levels.passLevel;

/** The rules of the arms collection. */
export class ArmsViewModel extends ViewModel {
  curIndex = 0;

  static getInst(): ArmsViewModel {
    return singleton(ArmsViewModel);
  }

  override init(): void {
    this.clearData();
  }

  clearData(): void {
    this.curIndex = 0;
  }

  setTargetIndex(tab: number): void {
    this.curIndex = tab;
  }

  // --- windows ---

  getIsOpenArms(isTelling: boolean): boolean {
    return checkSystemOpenCondition(SYSTEM, isTelling);
  }

  jumpToView(tab = 0): void {
    if (!this.getIsOpenArms(true)) return;
    // A window that is already open is brought up and switched. Otherwise the tab is stored first,
    // before the opening starts.
    const window = raise('ArmsMainView');
    if (window) {
      window.selectView(tab);
      return;
    }
    this.setTargetIndex(tab);
    void openView('ArmsMainView');
  }

  openArmsShowView(type: number, baseId: number): void {
    void openView('ArmsShowView', { type, baseId }, () => tellGrown(baseId, type ? 'star' : 'active'));
  }

  get btnTabDatas() {
    return [{ id: 0, name: i18n(Text.title), tabBtnData: { isRed: this.isShowArmsRedDots } }];
  }

  get btnViewTabDatas() {
    return QUALITIES.map((quality, id) => ({
      id,
      name: i18n(Text.qualities[id]),
      tabBtnData: { ...TAB, isRed: this.isShowRedDotsByQuality(quality), isLock: this.getQualityLockState(quality) },
    }));
  }

  // --- arms ---

  getArmsDataVo = (id: number): ArmsVo | undefined => user.arms.as?.[id];

  getShowListByQua(quality: number, isSorted = true): ArmsRow[] {
    // toSorted makes a new array and leaves the one from ArmsConfig as it was. With isSorted false
    // that array itself is returned, so a caller must not reorder it.
    const arms = ArmsConfig.arms(quality);
    return isSorted ? arms.toSorted((a, b) => this.getShowSort(a) - this.getShowSort(b)) : arms;
  }

  /**
   * A smaller key comes first. The id is the base, each star takes off 100, and the bonuses in
   * First are large enough to lift payable arms over the others. Fullness is tested before
   * payment, so a full arm gets just the small bonus however many fragments are held.
   */
  getShowSort(row: ArmsRow): number {
    const vo = this.getArmsDataVo(row.id);
    const stars = vo?.sr ?? 0;
    const isPaid = ItemUtils.isEnough(row.patchid, this.getCurStarNeedCost(row, stars, vo !== undefined));
    const key = row.id - First.perStar * stars;
    if (stars >= row.starmax) return key - First.full;
    if (!isPaid) return key;
    return key - (vo ? First.star : First.activate);
  }

  /** What an arm gives with so many stars, as a text. */
  getAttrDesc({ parm }: Pick<ArmsRow, 'parm'>, stars: number): string {
    // The first group before the semicolon is the one used, as base and step per star.
    const [base, step] = parm.split(';')[0].split(',');
    const value = BigNumUtils.plus(base, BigNumUtils.mult(step, stars));
    // The base decides the format, not the sum. A base of 0.9 with a step of 0.2 gives 1.1 at one
    // star and is still written as 110%.
    return Number(base) > 1 ? value : `${BigNumUtils.mult(value, 100)}%`;
  }

  // --- fragments ---

  /** The fragments of the next step: the activation is the first entry, then comes a star each. */
  getCurStarNeedCost({ cost }: Pick<ArmsRow, 'cost'>, stars: number, isActive: boolean): number {
    // An inactive arm has 0 stars and reads entry 0. Once active with 0 stars it reads entry 1,
    // and with 3 stars entry 4. Past the end of the list the price is 0, so callers test for a
    // full arm separately.
    return numbers(cost)[isActive ? stars + 1 : stars] ?? 0;
  }

  /** How many of its goods a reset gives back. */
  getStarCostNeed(id: number, stars: number): number {
    // Entries 0 and 1, the activation and the first star, are not returned. With 3 stars the sum
    // covers entries 2 and 3; with 1 star the slice is empty and the sum is 0.
    return numbers(ArmsConfig.armsVo(id)?.cost ?? '').slice(2, stars + 1).reduce((sum, count) => sum + count, 0);
  }

  /** The box from which the fragments of a quality can be chosen. */
  getBoxBaseData(tab: number): ItemRow | undefined {
    // The entry is found by its position, so the pairs in materialID must stand in tab order. The
    // first half of the pair is ignored.
    const [, box] = (TableParse[';:'](ArmsConfig.getInitValue('materialID')) ?? [])[tab] ?? [];
    return box ? ItemConfig.getData(box) : undefined;
  }

  /** Leads to where an arm's fragments come from. */
  addClickFunc(id: number, total: number, missing = 1): void {
    // The id must exist in the table, since the row is taken apart without a check.
    const { patchid, quality } = ArmsConfig.armsVo(id)!;
    const box = this.getBoxBaseData(quality - ArmsQuality.ARMS_QUALITY1);
    const isOffered = box && services.bag.parseMultChooseBox(box).some((option) => Number(option.id) === patchid);
    if (isOffered) this.openSupply(patchid, total, missing);
    else ItemUtils.showDetail(patchid);
  }

  /** Boxes that hold what is missing, or else its sources. */
  openSupply(item: number, total: number, missing: number): void {
    ItemUtils.useItemBox(item, total, missing, true, { titleStr: i18n(Text.title) });
  }

  // --- qualities ---

  getNeedLevelOpen(quality: number): number {
    const pairs = TableParse[';:'](ArmsConfig.getInitValue('qualityOpen')) ?? [];
    // A quality without an entry needs level 0.
    return pairs.find(([of]) => of === quality)?.[1] ?? 0;
  }

  /** Whoever owns an arm, or could, sees its quality before the level. */
  getQualityPreLock(quality: number): boolean {
    // The price asked here is that of the activation, with boxes counted in. One arm that is owned
    // or payable is enough.
    return ArmsConfig.arms(quality).some((row) =>
      this.getArmsDataVo(row.id) !== undefined || ItemUtils.isEnoughPlusBox(row.patchid, this.getCurStarNeedCost(row, 0, false)));
  }

  getQualityLockState(quality: number): boolean {
    // Both conditions must hold for a lock, so the arms are gone through just for players below
    // the level.
    return passed() < this.getNeedLevelOpen(quality) && !this.getQualityPreLock(quality);
  }

  /** The colour alone, without the word "colour". */
  getQualityDesc(quality: number): string {
    // Quality 4 reads the first text. Quality 8 would read a fifth, which does not exist, and
    // gives an empty string.
    const text = Text.qualities[quality - ArmsQuality.ARMS_QUALITY1];
    return text ? i18n(text).slice(0, -1) : '';
  }

  // --- red dots ---

  isShowOneVoRedDots(id: number): boolean {
    const row = ArmsConfig.armsVo(id);
    const vo = this.getArmsDataVo(id);
    const stars = vo?.sr ?? 0;
    if (!row || stars >= row.starmax) return false;
    return ItemUtils.isEnoughPlusBox(row.patchid, this.getCurStarNeedCost(row, stars, vo !== undefined));
  }

  isShowRedDotsByQuality(quality: number): boolean {
    return !this.getQualityLockState(quality) && ArmsConfig.arms(quality).some(({ id }) => this.isShowOneVoRedDots(id));
  }

  /**
   * The gate is asked with false here, because this runs whenever a dot is drawn; jumpToView,
   * which answers a tap, asks with true.
   */
  @computed get isShowArmsRedDots(): boolean {
    return this.getIsOpenArms(false) && QUALITIES.some((quality) => this.isShowRedDotsByQuality(quality));
  }

  // --- what the arms raise ---

  getArmsAfsByType(kind: ArmsActivateKind): number {
    return user.arms.afs?.[kind] ?? 0;
  }

  // --- resets ---

  get isOpenReset(): boolean {
    return passed() >= Number(ArmsConfig.getInitValue('resetOpen'));
  }

  getCanResetById(id: number): boolean {
    return !ArmsConfig.getInitValue('noReset').split(';').includes(String(id));
  }

  getCanReset(id: number): ArmsResetRule | undefined {
    const vo = this.getArmsDataVo(id);
    if (!vo || !this.isOpenReset || !this.getCanResetById(id)) return undefined;
    const quality = ArmsConfig.armsVo(id)?.quality;
    // A rule has four parts: quality, least stars, cost as key:value, and the item returned. The
    // text 4,2,1:50,4490 would let a quality 4 arm with 2 or more stars be reset for 50 of item 1.
    // The first match wins, so the order of the rules counts.
    const rule = ArmsConfig.getInitValue('resetQuality').split(';').map((text) => text.split(','))
      .find(([of, least]) => Number(of) === quality && Number(least) <= vo.sr);
    if (!rule) return undefined;
    const [k, v] = rule[2].split(':').map(Number);
    return { cost: { k, v }, resetId: Number(rule[3]) };
  }

  // --- what the player does ---

  getArmsActive = (id: number): Promise<void> => user.arms.getArmsActive(id);
  /**
   * No rule is tested here; getCanReset is what tells whether a reset is allowed.
   */
  getArmsReset = (id: number): Promise<void> => user.arms.getArmsReset(id);
}
