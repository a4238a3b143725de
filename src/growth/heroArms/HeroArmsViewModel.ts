import { action, computed, observable } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n, tr1, tr2 } from '../../core/i18n.ts';
import type { AwardEntry, ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { openView, raise, viewOf } from '../../core/views.ts';
import type { TextFlow } from '../../engine/text/markup.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import * as attributes from './attributes.ts';
import * as costs from './costs.ts';
import { HeroArmsConfig } from './HeroArmsConfig.ts';
import type { HeroArmsRecord } from './HeroArmsModel.ts';
import {
  getMarkBookShowList, type HeroArmsIconData, type HeroArmsMarkBuildData, isMarkLock, marksOf, namedMarksOf, rebuildColumn,
} from './marks.ts';

type Uid = number | string;

/** One of the player's arms, with its id. */
export interface OwnedArm {
  uid: number;
  data: HeroArmsRecord;
}

export interface HeroArmsTalentStepData {
  /** The arm's step, and the one that unlocks the talent. */
  curStep: number;
  step: number;
  talentId: number;
}

/** Arms of the handbook that fit the same position. */
export interface HeroArmsIlluGroupData {
  title: string;
  idArr: number[];
}

export const System = { arms: 65, marks: 98 } as const;
export const Position = { assault: 1, defence: 2 } as const;
const POSITIONS = [Position.assault, Position.defence] as const;
/** Tabs of the window; there is none with the id 1. */
export const MainTab = { arms: 0, handbook: 2 } as const;
export const GrowthTab = { level: 0, step: 1, marks: 2 } as const;
/** Fragments of arms, as `child` of an item's row tells. */
const FRAGMENT = 6;
const NONE = -1;
const Text = {
  arms: 7521, handbook: 700, level: 28, step: 7527, marks: 7544, spare: 138, worn: 893, attributeMarks: 7550, talentMarks: 7551,
  assault: 7539, defence: 7540, line: 212, unlocks: 7536,
  lacks: 741, nothingWorn: 7526, levelCap: 7528, stepNeeds: 7529, lockLimit: 7556, lockFor: 7557, rebuildFor: 7558, lock: 7559,
  resetNeeds: 7570, reset: 7571, resetTitle: 7572,
} as const;
const UNLOCKED_BY = '#FECB00';
const BACKGROUNDS: Readonly<Record<number, string>> = {
  4: 'wzjm_img_djkpzzi_png', 5: 'wzjm_img_djkpzcheng_png', 6: 'wzjm_img_djkpzhon_png', 7: 'wzjm_img_djkpzhuang_png',
};
const LAMPS: Readonly<Record<number, string>> = {
  4: 'wzjm_img_dengzi_png', 5: 'wzjm_img_dengcheng_png', 6: 'wzjm_img_denghon_png', 7: 'wzjm_img_denghuang_png',
};

const isOpen = (system: number, isTelling = false) => checkSystemOpenCondition(system, isTelling);
const templateOf = (tid: number) => HeroArmsConfig.heroArmsVo(tid)!;
/** "50钻石" */
const priced = ({ k, v }: KeyValue) => `${v}${ItemConfig.getData(k)?.name}`;

/** What the heroes' arms cost, may do, and show. */
export class HeroArmsViewModel extends ViewModel {
  /** Whose arms the screens show; 0: nobody's. */
  @observable accessor hid = 0;
  /** The position that the growth window shows. */
  @observable accessor pos: number = Position.assault;
  /** The columns of a rebuild: the marks now and afterwards. */
  @observable accessor buildShowList: HeroArmsMarkBuildData[][] = [];
  curIndex = 0;
  /** Marks whose lock is on its way. */
  #locking = 0;

  readonly getHeroArmsMaxStep = costs.getHeroArmsMaxStep;
  readonly getHeroArmsMaxLv = costs.getHeroArmsMaxLv;
  readonly getLevelCost = costs.getLevelCost;
  readonly getRaise = costs.getRaise;
  readonly getRaiseCost = costs.getRaiseCost;
  readonly getStepCost = costs.getStepCost;
  readonly getStepCostBefore = costs.getStepCostBefore;
  readonly getMarkLevelCost = costs.getMarkLevelCost;
  readonly getLockCostByCount = costs.getLockCostByCount;
  readonly getHasMark = costs.getHasMark;
  readonly getMarkCount = costs.getMarkCount;
  readonly getMarkLockNum = costs.getMarkLockNum;
  readonly getMarkMaxLevel = costs.getMarkMaxLevel;
  readonly getAttrBase = attributes.getAttrBase;
  readonly getAttrLv = attributes.getAttrLv;
  readonly getAttrStep = attributes.getAttrStep;
  readonly getAttrTotal = attributes.getAttrTotal;
  readonly getAttrMark = attributes.getAttrMark;
  readonly getAttrMarkDesc = attributes.getAttrMarkDesc;
  readonly getAttrStepShowList = attributes.getAttrStepShowList;
  readonly getAttrStr = attributes.getAttrStr;
  readonly isMarkLock = isMarkLock;
  readonly getMarkBookShowList = getMarkBookShowList;

  static getInst(): HeroArmsViewModel {
    return singleton(HeroArmsViewModel);
  }

  override init(): void {
    this.clearData();
  }

  @action clearData(): void {
    this.curIndex = 0;
    this.setHeroId(0);
    this.buildShowList = [];
  }

  @action setHeroId(hero: number): void {
    this.hid = hero;
    user.hero.raises(hero);
  }

  @action setUpPos(position: number): void {
    this.pos = position;
  }

  setTargetIndex(index: number): void {
    this.curIndex = index;
  }

  @action setBuildShowList(current: HeroArmsMarkBuildData[], preview: HeroArmsMarkBuildData[]): void {
    this.buildShowList = viewOf('HeroArmsMarkBuildView') ? [current, preview] : [];
  }

  @action clearBuildShowList(): void {
    this.buildShowList = [];
  }

  // --- windows and their tabs ---

  getIsOpenHeroArms = (isTelling = false): boolean => isOpen(System.arms, isTelling);

  jumpToView(index = 0): void {
    if (!this.getIsOpenHeroArms(true)) return;
    // a window that is still on its way takes the tab from here
    this.setTargetIndex(index);
    const view = raise('HeroArmsMainView');
    if (view) view.selectView(index);
    else void openView('HeroArmsMainView');
  }

  openMainUpView(pos: number = Position.assault, index = 0): void {
    void openView('HeroArmsMainUpView', { pos, index });
  }

  get btnTabDatas() {
    return [{ id: MainTab.arms, name: i18n(Text.arms) }, { id: MainTab.handbook, name: i18n(Text.handbook) }];
  }

  get btnTabReds() {
    return [{ id: MainTab.arms, redFlag: this.isShowHeroArmsUpRed }, { id: MainTab.handbook, redFlag: this.isShowIlluRed }];
  }

  get btnTabUpDatas() {
    const tabs = [{ id: GrowthTab.level as number, name: i18n(Text.level) }, { id: GrowthTab.step, name: i18n(Text.step) }];
    return isOpen(System.marks) ? [...tabs, { id: GrowthTab.marks, name: i18n(Text.marks) }] : tabs;
  }

  get btnTabUpReds() {
    const { hid } = this;
    const reds = [{ id: GrowthTab.level as number, redFlag: this.canUp(hid) }, { id: GrowthTab.step, redFlag: this.canStep(hid) }];
    return isOpen(System.marks) ? [...reds, { id: GrowthTab.marks, redFlag: this.canMarkUp(hid) }] : reds;
  }

  get btnTabPutDatas() {
    return [{ id: 0, name: i18n(Text.spare) }, { id: 1, name: i18n(Text.worn) }];
  }

  get btnTabBookDatas() {
    return [{ id: 0, name: i18n(Text.attributeMarks) }, { id: 1, name: i18n(Text.talentMarks) }];
  }

  // --- the player's arms ---

  getDataVoByUid(uid: Uid): HeroArmsRecord | undefined {
    return user.heroArms.am?.[uid];
  }

  /** What a hero wears; -1: nothing. */
  getHeroArmsUidByKey(hero: number, position: number): Uid {
    return user.heroArms.hpaMap?.[`${hero}_${position}`] ?? NONE;
  }

  /** What the shown hero wears at the shown position. */
  get curUid(): Uid {
    return this.getHeroArmsUidByKey(this.hid, this.pos);
  }

  get curDataVo(): HeroArmsRecord | undefined {
    return this.getDataVoByUid(this.curUid);
  }

  /** Whether the shown arm has reached the end of what a page of its growth raises. */
  isFullyGrown(tab: number): boolean {
    const arm = this.curDataVo;
    if (!arm) return false;
    const { tid, lv = 0, step = 0, mlv = 0 } = arm;
    if (tab === GrowthTab.level) return lv >= costs.getHeroArmsMaxLv(tid);
    if (tab === GrowthTab.step) return step >= costs.getHeroArmsMaxStep(tid);
    const { quality } = HeroArmsConfig.heroArmsVo(tid)!;
    return costs.getHasMark(quality) && mlv >= costs.getMarkMaxLevel(quality);
  }

  get curHasHeroArms(): OwnedArm[] {
    return Object.entries(user.heroArms.am ?? {})
      .map(([uid, data]) => ({ uid: Number(uid), data }))
      .toSorted((a, b) => a.uid - b.uid);
  }

  @action deleteHeroArms(uids: readonly Uid[]): void {
    for (const uid of uids) delete user.heroArms.am?.[uid];
  }

  // --- talents, marks and the handbook ---

  getHeroArmsTalents = (tid: number): KeyValue[] => keyValues.toPairList(templateOf(tid).talent);
  getHeroArmsTalentId = (tid: number, index: number): number => this.getHeroArmsTalents(tid)[index]?.v ?? 0;

  getHeroArmsTalentsShowList(tid: number, curStep: number): HeroArmsTalentStepData[] {
    return this.getHeroArmsTalents(tid).map(({ k: step, v: talentId }) => ({ curStep, step, talentId }));
  }

  getTalentShowList(tid: number, curStep: number): HeroArmsIconData[] {
    const bgIcon = ItemUtils.getDeployFrameByQuality(templateOf(tid).quality);
    return this.getHeroArmsTalents(tid).flatMap((pair) => {
      const talent = HeroArmsConfig.heroArmsTalentVo(pair.v);
      if (talent?.skilldisplay !== 1) return [];
      const { icon, name, desc } = talent;
      const isGray = curStep < pair.k;
      const clickCallBack = () => openView('HeroArmsSkillView', {
        bgIcon, icon: icon || '', isGray, nameDesc: tr1(Text.unlocks, UNLOCKED_BY, pair.k),
        skillDesc: tr1(Text.line, name, TextColor._WHITE, desc),
      });
      return [{ bgIcon, icon, isGray, isLock: false, pair, clickCallBack }];
    });
  }

  getMarkShowList = (uid: Uid) => marksOf(this.getDataVoByUid(uid));
  getMarkSkillShowList = (uid: Uid) => namedMarksOf(this.getDataVoByUid(uid));

  getMarkBuildShowList(uid: Uid, isAfter: boolean, isHidden: boolean, canLock: boolean): HeroArmsMarkBuildData[] {
    return rebuildColumn(uid, this.getDataVoByUid(uid), isAfter, isHidden, canLock);
  }

  getAttrTextFlow(id: number, name: string, value: number, colour: string = TextColor._YELLOW_LIGHT): TextFlow {
    return tr2(attributes.getAttrStr(id, name, value, colour));
  }

  @computed get heroArmsIllustratedDatas(): HeroArmsIlluGroupData[] {
    return ([[Position.assault, Text.assault], [Position.defence, Text.defence]] as const).map(([position, title]) => ({
      title: i18n(title), idArr: HeroArmsConfig.heroArmsConf.filter(({ pos }) => pos === position).map(({ id }) => id),
    }));
  }

  /** The ground behind a worn arm, and the lamp of its position. */
  getIconSource = (quality: number): string => BACKGROUNDS[quality] ?? 'wzjm_img_djkphui_png';
  getSmallIconSource = (quality: number): string => LAMPS[quality] ?? 'wzjm_img_denghui_png';

  // --- what could be done now ---

  canOneUp(hero: number, position: number, count: number): boolean {
    const arm = this.#wornBy(hero, position);
    return arm !== undefined && this.canRaise(arm, count);
  }

  canRaise(arm: HeroArmsRecord, count: number): boolean {
    const { tid, lv = 0, step = 0 } = arm;
    return lv < costs.getHeroArmsMaxLv(tid) && lv < costs.getLevelLimit(step) && canGet([costs.getRaiseCost(arm, count)]);
  }

  canOneStep(hero: number, position: number): boolean {
    const arm = this.#wornBy(hero, position);
    if (!arm) return false;
    const { tid, lv = 0, step = 0 } = arm;
    return step < costs.getHeroArmsMaxStep(tid) && lv >= HeroArmsConfig.heroArmsStepUpVo(step + 1)!.unlock
      && canGet(costs.getStepCost(tid, step));
  }

  canOneMarkUp(hero: number, position: number, count: number): boolean {
    const arm = isOpen(System.marks) ? this.#wornBy(hero, position) : undefined;
    if (!arm) return false;
    const { tid, mlv = 0 } = arm;
    const { quality } = templateOf(tid);
    return costs.getHasMark(quality) && mlv < costs.getMarkMaxLevel(quality) && canGet(costs.getMarkLevelCost(tid, mlv, count));
  }

  /** An arm that nobody wears would fill the position, or be of better quality. */
  canOnePut(hero: number, position: number): boolean {
    const worn = this.#wornBy(hero, position);
    const least = worn ? templateOf(worn.tid).quality : 0;
    return Object.values(user.heroArms.am ?? {}).some(({ tid, hid }) => {
      const { pos, quality } = templateOf(tid);
      return !hid && pos === position && quality > least;
    });
  }

  canUp = (hero: number): boolean => hero > 0 && POSITIONS.some((position) => this.canOneUp(hero, position, 1));
  canStep = (hero: number): boolean => hero > 0 && POSITIONS.some((position) => this.canOneStep(hero, position));
  canMarkUp = (hero: number): boolean => hero > 0 && POSITIONS.some((position) => this.canOneMarkUp(hero, position, 1));
  canPut = (hero: number): boolean => hero > 0 && POSITIONS.some((position) => this.canOnePut(hero, position));

  /** Whatever there is to do at a position. */
  canGrow(hero: number, position: number): boolean {
    return this.canOnePut(hero, position) || this.canOneUp(hero, position, 1) || this.canOneStep(hero, position)
      || this.canOneMarkUp(hero, position, 1);
  }

  /** Composing would give someone of the formation a first arm there, or a better one. */
  canHeroArmsComposeByPos({ id, herocheck = 0 }: ItemRow, position: number): boolean {
    const { compose, quality } = templateOf(herocheck);
    if (!ItemUtils.isEnough(id, compose)) return false;
    return user.hero.fightIds.some((hero) => {
      const worn = this.#wornBy(hero, position);
      return !worn || quality > templateOf(worn.tid).quality;
    });
  }

  canHeroArmsComposeByOne(fragment: ItemRow): boolean {
    return isOpen(System.arms) && fragment.child === FRAGMENT
      && this.canHeroArmsComposeByPos(fragment, templateOf(fragment.herocheck!).pos);
  }

  @computed get isShowUpRedDots(): boolean {
    return this.#wearers.some(this.canUp);
  }

  @computed get isShowStepRedDots(): boolean {
    return this.#wearers.some(this.canStep);
  }

  @computed get isShowMarkRedDots(): boolean {
    return isOpen(System.marks) && this.#wearers.some(this.canMarkUp);
  }

  @computed get isShowCanPutRed(): boolean {
    return user.hero.heros.some(({ id }) => this.canPut(id));
  }

  get isShowHeroArmsUpRed(): boolean {
    return this.isShowUpRedDots || this.isShowStepRedDots || this.isShowCanPutRed || this.isShowMarkRedDots;
  }

  @computed get isShowIlluRed(): boolean {
    return HeroArmsConfig.heroArmsConf.some(({ armspatchid }) => this.canHeroArmsComposeByOne(ItemConfig.getData(armspatchid)!));
  }

  get isShowHeroArmsRed(): boolean {
    return this.getIsOpenHeroArms() && (this.isShowHeroArmsUpRed || this.isShowIlluRed);
  }

  // --- what the player does ---

  heroArmsLv(arm: HeroArmsRecord | undefined, uid: Uid, count: number): Promise<void> | undefined {
    if (!arm) return undefined;
    const { tid, lv = 0, step = 0 } = arm;
    if (lv >= costs.getHeroArmsMaxLv(tid)) return undefined;
    if (lv >= costs.getLevelLimit(step)) ToastUtils.show(Text.levelCap);
    else if (canPay([costs.getRaiseCost(arm, count)])) return user.heroArms.heroArmsLv(uid, count);
    return undefined;
  }

  heroArmsStepUp(arm: HeroArmsRecord | undefined, uid: Uid): Promise<void> | undefined {
    if (!arm) return undefined;
    const { tid, lv = 0, step = 0 } = arm;
    if (step >= costs.getHeroArmsMaxStep(tid)) return undefined;
    const { unlock } = HeroArmsConfig.heroArmsStepUpVo(step + 1)!;
    if (lv < unlock) ToastUtils.showTipsDownToUp(i18n(Text.stepNeeds, unlock));
    else if (canPay(costs.getStepCost(tid, step))) return user.heroArms.heroArmsStepUp(uid);
    return undefined;
  }

  heroArmsPutOn = (uid: Uid, hero: number, position: number): Promise<void> => user.heroArms.heroArmsPutOn(uid, hero, position);

  heroArmsPutOff(uid: Uid, hero: number): Promise<void> | undefined {
    if (Number(uid) > NONE) return user.heroArms.heroArmsPutOff(uid, hero);
    ToastUtils.show(Text.nothingWorn);
    return undefined;
  }

  heroArmsShare = (uid: Uid): Promise<void> => user.heroArms.heroArmsShare(uid);

  heroArmsMarkLvUp(uid: Uid, count: number): Promise<void> | undefined {
    const arm = this.getDataVoByUid(uid);
    if (!arm) return undefined;
    const { tid, mlv = 0 } = arm;
    if (mlv >= costs.getMarkMaxLevel(templateOf(tid).quality)) return undefined;
    return canPay(costs.getMarkLevelCost(tid, mlv, count)) ? user.heroArms.heroArmsMarkLvUp(uid, count) : undefined;
  }

  canMarkLock = (quality: number, locked: number): boolean => locked < costs.getMarkLockNum(quality);

  /** Locks a mark against rebuilding, or unlocks it again. */
  heroArmsMarkLock(uid: Uid, slot: number): void {
    const arm = this.getDataVoByUid(uid);
    if (!arm?.ams?.[slot]) return;
    // each one costs more than the last, which may still be on its way
    const locked = (arm.aml?.length ?? 0) + this.#locking;
    const isLocked = isMarkLock(arm, slot);
    if (!isLocked && !this.canMarkLock(templateOf(arm.tid).quality, locked)) {
      ToastUtils.show(Text.lockLimit);
      return;
    }
    const cost = isLocked ? undefined : costs.getLockCostByCount(locked + 1);
    if (cost && !leadsTo(cost)) return;
    ask(cost ? i18n(Text.lockFor, priced(cost)) : i18n(Text.lock), async () => {
      const added = isLocked ? 0 : 1;
      this.#locking += added;
      await user.heroArms.heroArmsMarkLock(uid, slot).finally(() => (this.#locking -= added));
    });
  }

  heroArmsMarkReBuild(uid: Uid): void {
    const cost = HeroArmsConfig.markCost;
    if (leadsTo(cost)) ask(i18n(Text.rebuildFor, priced(cost)), () => user.heroArms.heroArmsMarkReBuild(uid));
  }

  heroArmsReset(uid: Uid): void {
    const arm = this.getDataVoByUid(uid);
    if (!arm) return;
    const least = Number(HeroArmsConfig.getInitValue('resetLevel'));
    if ((arm.lv ?? 0) < least) ToastUtils.showTipsDownToUp(i18n(Text.resetNeeds, least));
    else ask(i18n(Text.reset), () => user.heroArms.heroArmsReset(uid), i18n(Text.resetTitle));
  }

  #wornBy(hero: number, position: number) {
    return this.getDataVoByUid(this.getHeroArmsUidByKey(hero, position));
  }

  /** Heroes that wear something. */
  get #wearers() {
    return [...new Set(Object.values(user.heroArms.am ?? {}).flatMap(({ hid }) => hid || []))];
  }
}

/** The bag covers the costs, with the boxes that hold some of it. */
function canGet(needed: readonly KeyValue[]): boolean {
  return needed.every(({ k, v }) => ItemUtils.isEnoughPlusBox(k, v));
}

/** The bag covers the costs. If not, the player is led to the first thing that is short. */
function canPay(needed: readonly KeyValue[]): boolean {
  const short = needed.find(({ k, v }) => !ItemUtils.isEnough(k, v));
  if (!short) return true;
  openSupply(short);
  ToastUtils.show(Text.lacks);
  return false;
}

/** A box that holds the item, or where it comes from. */
export function openSupply({ k, v }: AwardEntry): void {
  const missing = Math.max(Number(BigNumUtils.minus(v, user.bag.getCount(k))), 1);
  ItemUtils.useItemBox(k, Number(v), missing, true, { titleStr: i18n(Text.arms) });
}

function leadsTo({ k, v }: KeyValue): boolean {
  const isEnough = CommonUtils.computedGoods(k, v);
  if (!isEnough) ToastUtils.show(Text.lacks);
  return isEnough;
}

function ask(tipStr: string, okCallBack: () => unknown, title?: string) {
  CommonUtils.showCommonTipView({ title, tipStr, tipAlign: 'center', tipStrLineH: 20, tipStrVc: 0, okCallBack });
}
