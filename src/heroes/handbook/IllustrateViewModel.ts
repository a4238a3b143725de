import { action, computed, observable } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { HeroAttrId, HeroCamp } from '../../core/kinds/heroKinds.ts';
import { i18n } from '../../core/i18n.ts';
import { closing } from '../../core/lostReplies.ts';
import { isStillHere } from '../../core/socket.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { closeView, openView, raise, type ViewName, viewOf } from '../../core/views.ts';
import { callLater } from '../../engine/loop.ts';
import { singleton } from '../../framework/singleton.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { openPage } from '../../ui/screen/standInMiddle.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { type HeroBaseRow, HeroConfig } from '../HeroConfig.ts';
import type { HeroVo } from '../HeroVo.ts';
import { type CombineLevel, IllustrateConfig } from './IllustrateConfig.ts';
import { canPayGrade, Condition, conditionOf, IllustrateUtils, nextGrade } from './IllustrateUtils.ts';

/** A page of the handbook as its cell shows it. */
export interface HeroPage {
  id: number;
  name: string;
  quality: number;
  img: string;
  /** Level. */
  lv: number;
  value: number;
  isHas: boolean;
  /** Still waits to be activated. */
  isActive: boolean;
  isCanActive: boolean;
  isGrade: boolean;
  isCanGrade: boolean;
  isMax: boolean;
  canCompose: boolean;
}

export interface Combination {
  id: number;
  /** Level. */
  lv: number;
  name: string;
  heros: CommIconData[];
  isActive: boolean;
  isCanActive: boolean;
  isCanGrade: boolean;
  isMax: boolean;
}

const SYSTEM = 19;
const PAGES: Readonly<Record<number, ViewName>> = { 0: 'IllustrateHeroView', 1: 'IllustrateCombineView' };
const Text = { heroes: 702, combinations: 703, needsStar: 739, needsBreak: 740, notOwned: 742 } as const;
const MEMBER_SCALE = 0.8;

const heroRows = () => [...HeroConfig.getFilterHeroBase().values()];
/** What is so comes first. */
const first = (a: boolean, b: boolean) => Number(b) - Number(a);

/** The handbook: which pages wait for what, and how they are opened and raised. */
export class IllustrateViewModel extends ViewModel {
  curIndex = 0;
  @observable accessor curCamp: number = HeroCamp.EMPIRE;
  /** Whose pop-up is open. */
  @observable accessor curId = 0;
  /** Camps that the player has looked at: heroes that lie in boxes don't light them any more. */
  readonly tabRedDatas = observable.map<number, boolean>();
  /** A value was reached: it is told after the grade itself. */
  isOpenAttrPop = false;

  static getInst(): IllustrateViewModel {
    return singleton(IllustrateViewModel);
  }

  @action override init(): void {
    this.clearData();
    this.tabRedDatas.clear();
  }

  @action clearData(): void {
    this.curIndex = 0;
    this.curCamp = HeroCamp.EMPIRE;
  }

  jumpToView(tab = 0): void {
    if (!checkSystemOpenCondition(SYSTEM, false)) return;
    const view = raise('IllustrateMainView');
    if (view) {
      view.selectView(tab);
      return;
    }
    this.curIndex = tab;
    void openView('IllustrateMainView');
  }

  @computed get illustrateTabDatas() {
    return [
      { id: 0, name: i18n(Text.heroes), tabBtnData: { isRed: this.isHeroRed } },
      { id: 1, name: i18n(Text.combinations), tabBtnData: { isRed: this.isCombineRed } },
    ];
  }

  /** The view of the open tab. */
  get page(): BaseUiView | undefined {
    return viewOf(PAGES[this.curIndex]);
  }

  changeView(tab: number): number {
    if (!this.dealChangeView(tab)) return this.curIndex;
    if (this.curIndex !== tab) this.dealChangeView(this.curIndex, false);
    this.curIndex = tab;
    return tab;
  }

  dealChangeView(tab: number, open = true): boolean {
    const page = PAGES[tab];
    if (!page) return false;
    if (open) void openPage(page);
    else closeView(page);
    return true;
  }

  // --- red dots ---

  @computed get isRed(): boolean {
    return this.isHeroRed || this.isCombineRed;
  }

  @computed get isHeroRed(): boolean {
    return this.getHeroRedByCamp();
  }

  /** 0 for all camps. */
  getHeroRedByCamp(camp = 0): boolean {
    return heroRows().some((row) => (!camp || row.country === camp) && this.#isHeroRed(row, camp));
  }

  @computed get isCombineRed(): boolean {
    return this.combineItemDatas.some(({ isCanActive, isCanGrade }) => isCanActive || isCanGrade);
  }

  @action setCamp(camp: number): void {
    this.curCamp = camp;
    this.setTabRedDatas(camp);
  }

  @action setTabRedDatas(camp: number): void {
    this.tabRedDatas.set(camp, true);
  }

  /**
   * Whether a hero that is missing can be made, also from what lies in boxes. A red dot asks for a camp: boxes
   * light it only until the player has looked there.
   */
  isCanComposebyId(id: number, camp?: number): boolean {
    const { fragment, compose, country } = HeroConfig.getHeroBaseConfig(id);
    const isPlain = ItemUtils.isEnough(fragment, compose);
    if (!isPlain && camp !== undefined && this.tabRedDatas.get(country)) return false;
    const canCompose = (isPlain || ItemUtils.isEnoughPlusBox(fragment, compose)) && !user.hero.getHero(id);
    // later: this is asked while lists and dots are worked out
    if (canCompose && camp === this.curCamp && !this.tabRedDatas.get(camp)) callLater(this.setTabRedDatas, this, camp);
    return canCompose;
  }

  // --- the pages of heroes ---

  @computed get heroItemDatas(): HeroPage[] {
    return heroRows()
      .filter(({ country }) => !this.curCamp || country === this.curCamp)
      .map((row) => this.#pageOf(row))
      .sort((a, b) => first(a.canCompose, b.canCompose) || first(a.isCanActive, b.isCanActive)
        || first(a.isCanGrade, b.isCanGrade) || first(a.isHas, b.isHas) || b.lv - a.lv || b.quality - a.quality || a.id - b.id);
  }

  @computed get campItemDatas() {
    return IllustrateConfig.getCountrySource().map(({ id, icon }) => (
      { camp: id, img: icon, isSelect: id === this.curCamp, isRed: this.getHeroRedByCamp(id) }));
  }

  isMax(hero: HeroVo): boolean {
    return !nextGrade(user.illustrate.hb.get(hero.id) ?? 0, HeroConfig.getHeroBaseConfig(hero.id).quality);
  }

  @action openActivePopView(id: number): void {
    this.curId = id;
    void openView('IllustrateActivePopView', id);
  }

  @action openGradePopView(id: number): void {
    this.curId = id;
    void openView('IllustrateGradePopView', id);
  }

  @computed get curHeroData(): HeroVo | undefined {
    return user.hero.getHero(this.curId);
  }

  /** Opens the page of the hero whose pop-up is open, or raises it. */
  async activeGradeHero(): Promise<void> {
    const { curHeroData: hero } = this;
    if (!hero) {
      ToastUtils.show(Text.notOwned);
      return;
    }
    const grade = user.illustrate.hb.get(hero.id);
    if (grade && !this.#canRaise(grade, hero)) return;
    const tierOf = () => IllustrateUtils.getTargetIndexByValue(user.illustrate.rv);
    const before = tierOf();
    const isFirst = !grade;
    const request = user.illustrate.activeGradeHero(hero.id);
    await (isFirst ? closing('IllustrateActivePopView', request) : request);
    if (!isStillHere()) return;
    if (tierOf() !== before) this.isOpenAttrPop = true;
    callLater(() => openView('IllustrateActiveShowView', !isFirst));
  }

  // --- combinations ---

  @computed get combineItemDatas(): Combination[] {
    const { combineDatas, combineAllHeroIdCount } = IllustrateConfig;
    const uses = new Map(combineAllHeroIdCount);
    const enabled = HeroConfig.getFilterHeroBase();
    const combinations: Combination[] = [];
    for (const [id, levels] of combineDatas) {
      const lv = user.illustrate.gs.get(id) ?? 0;
      const isActive = user.illustrate.gs.has(id);
      const current = levels.get(lv);
      const next = isActive ? levels.get(lv + 1) : undefined;
      const shown = next ?? current;
      if (!shown || shown.heroIds.some((hero) => !enabled.has(hero))) continue;
      const members = shown.heroIds.map((hero) => user.hero.getHero(hero));
      combinations.push({
        id, lv, name: shown.name, heros: shown.heroIds.map(memberIcon), isActive, isMax: isActive && !next,
        isCanActive: !isActive && members.every(Boolean),
        isCanGrade: next !== undefined && members.every((hero) => hero && hero.star >= next.herostar),
      });
      // whoever has stood in all his combinations is through
      for (const hero of shown.heroIds) {
        const left = (uses.get(hero) ?? 1) - 1;
        uses.set(hero, left);
        if (!left) enabled.delete(hero);
      }
    }
    return combinations.sort((a, b) => first(a.isCanActive, b.isCanActive) || first(a.isCanGrade, b.isCanGrade)
      || first(a.isActive, b.isActive) || b.lv - a.lv || b.id - a.id);
  }

  /** Its present level; before it is activated, what activation brings. */
  levelOf = (id: number, level: number): CombineLevel | undefined => IllustrateConfig.combineDatas.get(id)?.get(level);

  async activeGradeCombine(id: number): Promise<void> {
    const { ug } = await user.illustrate.activeGradeCombine(id);
    void openView('IllustrateCombineResultPopView', ug);
  }

  #isHeroRed({ id, quality }: HeroBaseRow, camp: number) {
    if (this.isCanComposebyId(id, camp)) return true;
    const hero = user.hero.getHero(id);
    const grade = user.illustrate.hb.get(id);
    if (!hero || !grade) return hero !== undefined;
    const next = nextGrade(grade, quality);
    if (!next || !canPayGrade(next.itemcond)) return false;
    const condition = conditionOf(next.herocond, hero);
    return !condition || condition.has >= condition.needs;
  }

  #pageOf({ id, name, quality, skin }: HeroBaseRow): HeroPage {
    const hero = user.hero.getHero(id);
    const grade = user.illustrate.hb.get(id) ?? 0;
    const row = IllustrateConfig.getGradeConfig(grade);
    return {
      id, name, quality,
      img: TableReader.row('skin_base', hero?.skin ?? skin)?.bodypic ?? '',
      lv: row?.level ?? 0,
      value: (row && IllustrateConfig.gradeValueMap.get(row.quality)?.get(grade)) ?? 0,
      isHas: hero !== undefined, isActive: !grade, isCanActive: hero !== undefined && !grade, isGrade: grade > 0,
      isCanGrade: IllustrateUtils.checkHeroGrade(grade, hero),
      isMax: hero !== undefined && this.isMax(hero),
      canCompose: this.isCanComposebyId(id),
    };
  }

  /** Tells what is missing for the next grade, and where it comes from. */
  #canRaise(grade: number, hero: HeroVo): boolean {
    const next = nextGrade(grade, HeroConfig.getHeroBaseConfig(hero.id).quality);
    if (!next) return false;
    const condition = conditionOf(next.herocond, hero);
    if (condition && condition.has < condition.needs) {
      ToastUtils.show(condition.kind === Condition.star ? Text.needsStar : Text.needsBreak);
      return false;
    }
    const lacking = keyValues.toPairList(next.itemcond).find(({ k, v }) => !ItemUtils.isEnough(k, v, true));
    ItemUtils.showDetail(lacking?.k);
    return !lacking;
  }
}

function memberIcon(id: number): CommIconData {
  const itemData = HeroConfig.getHeroBaseConfig(id);
  const hero = user.hero.getHero(id);
  const { Attack, Defense, Hp } = HeroAttrId;
  const own = hero && {
    lv: hero.lv, break: hero.awk, adv: hero.adv,
    bav: Object.fromEntries([Attack, Defense, Hp].map((attribute) => [attribute, hero.getAttrValue(attribute)])),
  };
  const extra = { uid: id, star: hero?.star ?? 0, quality: hero?.quality ?? itemData.quality, ...own };
  return { itemData, isBottom: true, scale: MEMBER_SCALE, extra, gray: !hero } as CommIconData;
}
