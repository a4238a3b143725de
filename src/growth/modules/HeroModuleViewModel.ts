import { action, computed, observable, observableRef } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { HeroConst } from '../../core/kinds/HeroConst.ts';
import { closing } from '../../core/lostReplies.ts';
import { isStillHere } from '../../core/socket.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { getAttrName, getAttrValue, shownAttr } from '../../core/values/getAttrStr.ts';
import { openView, raise } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { showLines } from '../../ui/items/awardLines.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { HeroModuleConfig, type ModuleRow } from './HeroModuleConfig.ts';
import { HeroModuleConst, HeroModuleSuitTab, HeroModuleTab, ImpartSide, ModuleChooseType } from './HeroModuleConst.ts';
import type { ModulePositionData, ModuleVo, StudyReply } from './HeroModuleModel.ts';

/** A line of an attribute. */
export interface ModuleAttrData {
  id: number;
  value: number;
  /** 1: the module's own, 2: added to it. */
  type: 1 | 2;
  /** Says which of both it is. */
  isShow: boolean;
  /** How good an added one is, from 1. */
  lv?: number;
  campSource: string;
}

/** An added attribute that can be chosen for the exchange. */
export interface ModuleImpartData extends ModuleAttrData {
  index: number;
  impartType: number;
  isSel: boolean;
}

export interface ModulePlanButtonData {
  idx: number;
  isSel: boolean;
  isUnLock: boolean;
  canEquip: boolean;
}

export interface ModuleSuitEffectData {
  campIcon: string;
  effDes: string;
  numSuitDes: string;
}

export interface ModuleSuitChangeData {
  campIcon: string;
  des: string;
  isBattle: boolean;
  campIdx: number;
}

export interface ModuleSuitPreviewData {
  desArr: string[];
  titleArr: string[];
  campIcon: string;
}

export interface ModuleResolveData {
  moduleVo: ModuleVo;
  isSel: boolean;
}

const SYSTEM = 92;
const DISCOUNT = 10030;
/** Nothing comes after it. */
const BEST_COLOUR = 7;
const FIXED = 1;
const ADDED = 2;
const FULL_SUIT = 6;
const OF_ALL_COLOURS = -1;
const Text = {
  study: 8035, modules: 8000, bag: 7522, break: 203, impart: 2005, resolve: 1053, curSuit: 8036, suits: 8037, gain: 8038,
  buyPlan: 8045, lacks: 8061, upgraded: 8058, resetFitted: 8063, reset: 8064, broken: 8046, chooseAttributes: 8047, imparted: 8057,
  studying: 8059, chooseCamp: 8052, chooseModules: 8034, resolveAll: 8060,
} as const;
const SUIT_TITLES: Readonly<Record<number, readonly [active: number, possible: number]>> = { 2: [8039, 8042], 4: [8040, 8043], 6: [8041, 8044] };
const GRADES: Readonly<Record<number, string>> = {
  5: 'mz_fonts_s_png', 4: 'mz_fonts_a_png', 3: 'mz_fonts_b_png', 2: 'mz_fonts_c_png', 1: 'mz_fonts_d_png',
};

const rowOf = ({ tid }: ModuleVo) => HeroModuleConfig.getModuleConfById(tid)!;
const CAMPS = Array.from({ length: HeroModuleConst.sumCamp }, (_, place) => place + 1);

type Key = (module: ModuleVo) => number;
const sorted = (modules: readonly ModuleVo[], ...keys: Key[]) =>
  modules.toSorted((a, b) => keys.reduce((order, key) => order || key(b) - key(a), 0));
/** The best first. */
const BY_WORTH: readonly Key[] = [(module) => rowOf(module).color, ({ lv }) => lv, ({ tid }) => -tid];

const confirm = (tipStr: string, okCallBack: () => unknown) =>
  CommonUtils.showCommonTipView({ tipStr, tipAlign: 'center', tipStrLineH: 10, tipStrVc: -20, okCallBack });

/** Whether the bag can pay. If not, the player reads what is missing, and is led to it. */
function canPay({ k, v }: KeyValue): boolean {
  if (ItemUtils.isEnough(k, v)) return true;
  ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(k)?.name));
  CommonUtils.computedGoods(k, v);
  return false;
}

/** What the module windows show and may do. */
export class HeroModuleViewModel extends ViewModel {
  /** The chosen position; 0 or nothing: none. */
  @observable accessor curSelPosiIdx: number | undefined = undefined;
  // filters of the bag; nothing: all
  @observable accessor curSelBagCampType: number | undefined = undefined;
  @observable accessor curSelBagPosition: number | undefined = undefined;
  @observable accessor curSelBagAddAttrQuaity: number | undefined = undefined;
  @observable accessor curSelBagAttr: number | undefined = undefined;
  @observable accessor curSelModuleQuaty: number | undefined = undefined;
  @observable accessor curResSelModuleQuaty: number | undefined = undefined;
  /** The module that is to break through, and the two that exchange an attribute. */
  @observableRef accessor pBreakModuleVo: ModuleVo | undefined = undefined;
  @observableRef accessor pImpartModuleVo: ModuleVo | undefined = undefined;
  @observableRef accessor bImpartModuleVo: ModuleVo | undefined = undefined;
  @observable accessor pImpartAttAttrIdx: number | undefined = undefined;
  @observable accessor bImpartAttAttrIdx: number | undefined = undefined;
  @observableRef accessor curSelResModuleArr: readonly ModuleVo[] = [];
  isSkinStduyEff = false;
  isStudyIng = false;
  /** The bag sorts its list anew when it is next drawn. */
  isFirst = false;
  lastSortBagDatas: readonly ModuleVo[] | undefined;
  /** All that the page lists were marked at once. */
  isSelAll = false;

  static getInst(): HeroModuleViewModel {
    return singleton(HeroModuleViewModel);
  }

  // --- the windows and their pages ---

  get moduleTabData() {
    const { study, modules, bag, break: broken, impart, resolve } = Text;
    return CommonUtils.newTabData(Object.values(HeroModuleTab), [study, modules, bag, broken, impart, resolve].map((text) => i18n(text)));
  }

  get moduleTabReds() {
    const { RESEARCH, MODULE } = HeroModuleTab;
    return CommonUtils.newRedTabData([RESEARCH, MODULE], [this.hasFreeStudyRed || this.moduleDisRed, this.canEquipModuleRed]);
  }

  get campSuitTabData() {
    return CommonUtils.newTabData(Object.values(HeroModuleSuitTab), [Text.curSuit, Text.suits].map((text) => i18n(text)));
  }

  jumpToView(tab: number): void {
    if (!checkSystemOpenCondition(SYSTEM)) return;
    const window = raise('HeroModuleMainView');
    if (window) window.selectView(tab);
    else void openView('HeroModuleMainView', tab);
  }

  // --- positions and plans ---

  @action setCurSelModulePosiIdx(position: number | undefined): void {
    this.curSelPosiIdx = position;
  }

  /** The six places of the plan in use. */
  get curSelPlanModules(): ModulePositionData[] {
    this.#follow();
    return Object.values(user.heroModule.curEquipPlanModuleDatas).toSorted((a, b) => a.posiId - b.posiId);
  }

  judeIsBattleByUid(uid: number): boolean {
    return Object.values(user.heroModule.planModules).some((plan) => Object.values(plan).includes(uid));
  }

  judeCanEquipByPoisIdx(position: number): boolean {
    return this.getModulesVoByPosi(position).length > 0;
  }

  /** What no plan uses and fits there. */
  getModulesVoByPosi(position: number, except?: number): ModuleVo[] {
    return this.moduleSort1(user.heroModule.hasAllModules.filter((module) =>
      rowOf(module).position === position && module.uid !== except && !this.judeIsBattleByUid(module.uid)));
  }

  judeCanBattleByPlanId(plan: number): boolean {
    const fitted = user.heroModule.planModules[plan];
    return fitted !== undefined
      && Object.keys(HeroModuleConst.modulePos).some((position) => !fitted[Number(position)] && this.judeCanEquipByPoisIdx(Number(position)));
  }

  get suitSelButtonDatas(): ModulePlanButtonData[] {
    this.#follow();
    const { curUseIngPlan, planModules } = user.heroModule;
    return Array.from({ length: HeroModuleConfig.getMaxPlan() }, (_, place) => place + 1).map((idx) => ({
      idx, isSel: idx === curUseIngPlan, isUnLock: idx in planModules, canEquip: this.judeCanBattleByPlanId(idx),
    }));
  }

  async reqUsePlan(plan: number): Promise<void> {
    const used = user.heroModule.reqUsePlan(plan);
    this.setCurSelModulePosiIdx(0);
    await used;
  }

  async reqUnUse(position: number): Promise<void> {
    await user.heroModule.reqUnUse(position);
    this.setCurSelModulePosiIdx(undefined);
  }

  /** Of the next plan, whichever button was tapped. */
  getBuyPlanCostByBuyNum(): KeyValue | undefined {
    return HeroModuleConfig.getPlanCost(Math.max(1, ...Object.keys(user.heroModule.planModules).map(Number)));
  }

  unLockPlan(): void {
    const cost = this.getBuyPlanCostByBuyNum();
    if (cost) confirm(i18n(Text.buyPlan, cost.v), () => (canPay(cost) ? user.heroModule.reqBuyPlan() : undefined));
  }

  async reqUseModuleOrReplace(position: number, uid: number, mode: number): Promise<void> {
    const window = mode === 1 ? 'ModuleChoosePositionView' : 'ModuleChangePositionView';
    await closing(window, user.heroModule.reqUseModuleOrReplace(position, uid));
    this.setCurSelModulePosiIdx(position);
  }

  /** What can be chosen for a purpose. */
  getChoosePositDatas(type: number, position: number, side?: number): ModuleVo[] {
    const { pImpartModuleVo: source } = this;
    switch (type) {
      case ModuleChooseType.USE: return this.getModulesVoByPosi(position);
      case ModuleChooseType.BREAK: return this.moduleSort1(this.getModulesVoByQuaity(BEST_COLOUR, this.pBreakModuleVo?.uid));
      case ModuleChooseType.IMPART:
        return this.moduleSort1(side === ImpartSide.SOURCE ? this.getHasAddAttrModules(source?.uid) : this.impartTargets(this.bImpartModuleVo?.uid));
      default: return [];
    }
  }

  // --- attributes ---

  /** A module's own attribute at its level. */
  getAttrByQuatyAndLv(row: ModuleRow, { lv }: ModuleVo): number {
    return keyValues.str2kv1(row.fixedattribute).v + (lv - 1) * this.getEveryLvAttrAdd(row);
  }

  getEveryLvAttrAdd({ upgrade, color }: ModuleRow): number {
    return keyValues.str2kv1(upgrade).v * HeroModuleConfig.getUpgradeRatio()[color];
  }

  getAttrStr(id: number, value: number): string {
    return `${getAttrName(shownAttr(id))}${i18n(Text.gain, getAttrValue(id, value))}`;
  }

  /** The line of a module's own attribute. */
  getFixedAttrStr(module: ModuleVo, row = rowOf(module)): string {
    return this.getAttrStr(keyValues.str2kv1(row.fixedattribute).k, this.getAttrByQuatyAndLv(row, module));
  }

  get curSuitFixedAttr(): ModuleAttrData[] {
    return this.curSelPlanModules.flatMap(({ moduleVo, confData }) => (moduleVo && confData ? {
      id: keyValues.str2kv1(confData.fixedattribute).k, value: this.getAttrByQuatyAndLv(confData, moduleVo),
      type: FIXED, isShow: false, campSource: HeroConst.campSmallSource[confData.camp],
    } : []));
  }

  get curSuitAddAttr(): ModuleAttrData[] {
    return this.curSuitAddAttrT(this.curSelPlanModules);
  }

  curSuitAddAttrT(positions: readonly ModulePositionData[], isShow = false): ModuleAttrData[] {
    return positions.flatMap(({ moduleVo }) => this.curSuitAddAttrTT(moduleVo?.aId, isShow));
  }

  curSuitAddAttrTT(ids: readonly number[] = [], isShow = false): ModuleAttrData[] {
    return ids.flatMap((id) => {
      const row = HeroModuleConfig.getModuleAttrConfById(id);
      if (!row) return [];
      const { k, v } = keyValues.str2kv1(row.attribute);
      return { id: k, value: v, type: ADDED, isShow, lv: row.quality, campSource: HeroConst.campSmallSource[row.camp] };
    });
  }

  getQuatyImgByLv = (grade: number | undefined): string | undefined => GRADES[grade ?? 0];

  // --- suits ---

  /** What the plan in use has activated. */
  get suitActiveEffData(): ModuleSuitEffectData[] {
    return Object.values(this.#effects).flat().flatMap(({ v }) => {
      const row = HeroModuleConfig.getModuleSuitConfById(v);
      return row ? {
        campIcon: HeroConst.countrySource[row.camp], effDes: HeroModuleConfig.getEffDesByCampAndSuitNum(row.camp, row.num, row.color),
        numSuitDes: this.getSuitNumTitel(row.num),
      } : [];
    });
  }

  get replaceSuitEffData(): ModuleSuitChangeData[] {
    const full = this.#effects[FULL_SUIT] ?? [];
    return CAMPS.map((campIdx) => ({
      campIcon: HeroConst.countrySource[campIdx], des: HeroModuleConfig.getEffDesByCampAndSuitNum(campIdx, FULL_SUIT),
      isBattle: full.some(({ k }) => Number(k) === campIdx), campIdx,
    }));
  }

  getSuitNumTitel = (pieces: number): string => (SUIT_TITLES[pieces] ? i18n(SUIT_TITLES[pieces][0]) : '');
  getSuitNumTitel2 = (pieces: number): string => (SUIT_TITLES[pieces] ? i18n(SUIT_TITLES[pieces][1]) : '');

  get suitPreviewDatas(): ModuleSuitPreviewData[] {
    return CAMPS.map((ofCamp) => {
      const rows = HeroModuleConfig.getModuleSuitTxtConf().filter(({ camp, color }) => camp === ofCamp && color === OF_ALL_COLOURS);
      return {
        desArr: rows.map(({ suittxt }) => suittxt), titleArr: rows.map(({ num }) => this.getSuitNumTitel2(num)),
        campIcon: HeroModuleConst.campSuitSource[ofCamp],
      };
    });
  }

  getSuitPreviewDatasByCamp(ofCamp: number, colour: number): string[] {
    return HeroModuleConfig.getModuleSuitTxtConf()
      .filter(({ camp, color }) => camp === ofCamp && color === colour).map(({ suittxt }) => suittxt);
  }

  judeIsActivitSixModule(): boolean {
    return Object.values(user.heroModule.effectModules).some((effects) => FULL_SUIT in effects);
  }

  // --- level, reset ---

  getMaxLvByQuaty = (colour: number): number => HeroModuleConfig.getMaxLevel()[colour];
  judeIsMaxLvByQuaty = (level: number, colour: number): boolean => level >= this.getMaxLvByQuaty(colour);

  /** What the next level costs. */
  getUpCostByLv(level: number): KeyValue[] {
    return keyValues.str2kv(HeroModuleConfig.getModuleUpGradeConfById(level)?.cost);
  }

  async reqUpModule({ uid, lv }: ModuleVo): Promise<void> {
    const [cost] = this.getUpCostByLv(lv);
    if (!cost || !canPay(cost)) return;
    await user.heroModule.reqUpModule(uid);
    ToastUtils.show(Text.upgraded);
  }

  judeIsMeetCanReset({ lv }: ModuleVo): boolean {
    return lv >= HeroModuleConfig.getResetLv() && user.levels.passLevel >= HeroModuleConfig.getResetOpen();
  }

  reqReset({ uid }: ModuleVo): void {
    confirm(i18n(this.judeIsBattleByUid(uid) ? Text.resetFitted : Text.reset), () => user.heroModule.reqResetModule(uid));
  }

  // --- the bag ---

  /** What the filters let through. Until the next sorting everything stays in its place. */
  get bagDatas(): ModuleVo[] {
    const { curSelBagCampType, curSelBagPosition, curSelBagAddAttrQuaity, curSelBagAttr, curSelModuleQuaty } = this;
    const isWanted = (module: ModuleVo) => {
      const { camp, position, color, fixedattribute } = rowOf(module);
      return (!curSelBagCampType || camp === curSelBagCampType) && (!curSelBagPosition || position === curSelBagPosition)
        && (!curSelBagAddAttrQuaity || this.curSuitAddAttrTT(module.aId).some(({ lv }) => lv === curSelBagAddAttrQuaity))
        && (!curSelBagAttr || keyValues.str2kv1(fixedattribute).k === curSelBagAttr)
        && (!curSelModuleQuaty || color === curSelModuleQuaty);
    };
    const wanted = user.heroModule.hasAllModules.filter(isWanted);
    if (!this.lastSortBagDatas || this.isFirst) return wanted;
    const byUid = new Map(wanted.map((module) => [module.uid, module]));
    return this.lastSortBagDatas.flatMap(({ uid }) => byUid.get(uid) ?? []);
  }

  get sortBagDatas(): ModuleVo[] {
    return this.moduleSort1(this.bagDatas);
  }

  /** Those in use first, then the best. */
  moduleSort1(modules: readonly ModuleVo[]): ModuleVo[] {
    return sorted(modules, ({ uid }) => Number(this.judeIsBattleByUid(uid)), ...BY_WORTH);
  }

  getCurSelModuleQuaty = (): number => this.curSelModuleQuaty ?? 0;

  @action setCurSelModuleQuaty(colour: number | undefined): void {
    this.curSelModuleQuaty = colour;
    this.isFirst = true;
  }

  @action setCurSelBagAttr(attribute: number | undefined): void {
    this.curSelBagAttr = attribute;
    this.isFirst = true;
  }

  @action setCurAddAttrQautyType(grade: number | undefined): void {
    this.curSelBagAddAttrQuaity = grade;
    this.isFirst = true;
  }

  @action setCurSelBagPosition(position: number | undefined): void {
    this.curSelBagPosition = position;
    this.isFirst = true;
  }

  @action setCurSelBagCampType(camp: number | undefined): void {
    this.curSelBagCampType = camp;
    this.isFirst = true;
  }

  // --- breaking through ---

  get allModuleExcludingJinDatas(): ModuleVo[] {
    return this.getModulesVoByQuaity(BEST_COLOUR);
  }

  /** All but those of a colour. */
  getModulesVoByQuaity(colour: number, except?: number): ModuleVo[] {
    return user.heroModule.hasAllModules.filter((module) => rowOf(module).color !== colour && module.uid !== except);
  }

  @action setBreakPModuleVo(module: ModuleVo | undefined): void {
    this.pBreakModuleVo = module;
  }

  async reqBreak(): Promise<void> {
    if (!this.pBreakModuleVo) return;
    await user.heroModule.reqBreak(this.pBreakModuleVo.uid);
    this.setBreakPModuleVo(undefined);
    ToastUtils.show(Text.broken);
  }

  // --- exchanging added attributes ---

  getHasAddAttrModules(except?: number, colour?: number, ofPosition?: number, exceptToo?: number): ModuleVo[] {
    return user.heroModule.hasAllModules.filter((module) => {
      const { color, position } = rowOf(module);
      return module.aId?.length && module.uid !== except && module.uid !== exceptToo
        && (colour === undefined || color === colour) && (ofPosition === undefined || position === ofPosition);
    });
  }

  /** What the source can exchange with. */
  impartTargets(except?: number): ModuleVo[] {
    const row = this.getPImpartModuleConf();
    return this.getHasAddAttrModules(this.pImpartModuleVo?.uid, row?.color, row?.position, except);
  }

  getPImpartModuleConf = (): ModuleRow | undefined => this.pImpartModuleVo && rowOf(this.pImpartModuleVo);

  get pSuitPAddSetAttr(): ModuleImpartData[] {
    return this.#impartLines(this.pImpartModuleVo, ImpartSide.SOURCE, this.pImpartAttAttrIdx);
  }

  get bSuitPAddSetAttr(): ModuleImpartData[] {
    return this.#impartLines(this.bImpartModuleVo, ImpartSide.TARGET, this.bImpartAttAttrIdx);
  }

  @action setImpartPModuleVo(module: ModuleVo | undefined): void {
    this.pImpartModuleVo = module;
    this.setImpartBModuleVo(undefined);
    this.setBImpartAttAttrIdx(undefined);
  }

  @action setImpartBModuleVo(module: ModuleVo | undefined): void {
    this.bImpartModuleVo = module;
  }

  @action setPImpartAttAttrIdx(index: number | undefined): void {
    this.pImpartAttAttrIdx = index;
  }

  @action setBImpartAttAttrIdx(index: number | undefined): void {
    this.bImpartAttAttrIdx = index;
  }

  @action selNumImpartNull(): void {
    this.setImpartPModuleVo(undefined);
    this.setPImpartAttAttrIdx(undefined);
  }

  async reqImpart(): Promise<void> {
    const { pImpartModuleVo: source, bImpartModuleVo: target, pSuitPAddSetAttr, bSuitPAddSetAttr } = this;
    // a module chosen later may have fewer attributes: then none of its lines is ticked
    const [given, taken] = [pSuitPAddSetAttr, bSuitPAddSetAttr].map((lines) => lines.find(({ isSel }) => isSel)?.index);
    if (!source || !target || given === undefined || taken === undefined) {
      ToastUtils.show(Text.chooseAttributes);
      return;
    }
    await user.heroModule.reqImpart(source.uid, given, target.uid, taken);
    this.selNumImpartNull();
    ToastUtils.show(Text.imparted);
  }

  // --- studying ---

  /** What one study or ten cost. */
  getCurCostByNum(count: number, isDiscount = false): KeyValue {
    const isOne = count === 1;
    const item = isOne ? HeroModuleConfig.getDrawItemOneCost() : HeroModuleConfig.getDrawItemTenCost();
    if (ItemUtils.isEnough(item.k, item.v)) return item;
    if (isDiscount) return isOne ? HeroModuleConfig.getDiscountOnceCost() : HeroModuleConfig.getDiscountTenCost();
    return isOne ? HeroModuleConfig.getDrawOnceCost() : HeroModuleConfig.getDrawTenCost();
  }

  async reqStduy(count: number, isDiscount: boolean): Promise<void> {
    const { heroModule } = user;
    if (this.isStudyIng) {
      ToastUtils.show(Text.studying);
      return;
    }
    const isFree = count === 1 && this.hasFreeStudyRed;
    if (!isFree && !canPay(this.getCurCostByNum(count, isDiscount))) return;
    if (!isFree && !heroModule.curStudyCamp) {
      ToastUtils.show(Text.chooseCamp);
      void openView('ModuleChooseCampView');
      return;
    }
    const reply = await heroModule.reqStduy(count);
    // in the laboratory its machines run first
    if (!isStillHere() || this.isSkinStduyEff || !EventMgr.inst.has(GameEvent.MODULE_STUDY)) this.showWon(reply);
    else {
      this.setStudyIngState(true);
      EventMgr.inst.event(GameEvent.MODULE_STUDY, reply);
    }
    heroModule.notify();
  }

  /** Tells which modules a study, or a box, has brought. */
  showWon(reply: StudyReply, isHere = true): void {
    const modules = (reply.ms ?? []).map(({ tid }) => ({ ...itemOfModule(HeroModuleConfig.getModuleConfById(tid)!), c: 1 }));
    const tell = () => showLines(modules);
    if (isHere) void openView('ModuleStudyAwardView', reply, tell);
    else tell();
  }

  reqStduyCamp(camp: number): Promise<void> {
    // the camp stays what it was
    return user.heroModule.reqStduyCamp(camp);
  }

  setIsSkinStduyEff(): void {
    this.isSkinStduyEff = !this.isSkinStduyEff;
  }

  setStudyIngState(isStudying: boolean): void {
    this.isStudyIng = isStudying;
  }

  @action updateRemaTime(seconds: number): void {
    const { heroModule } = user;
    if (heroModule.nextStudyRemaT !== undefined && heroModule.nextStudyRemaT >= 0) heroModule.nextStudyRemaT -= seconds;
  }

  // --- taking apart ---

  get resolveModuleDatas(): ModuleResolveData[] {
    const { curResSelModuleQuaty, curSelResModuleArr } = this;
    const spare = user.heroModule.hasAllModules.filter((module) =>
      (!curResSelModuleQuaty || rowOf(module).color === curResSelModuleQuaty) && !module.l && !this.judeIsBattleByUid(module.uid));
    return sorted(spare, ...BY_WORTH)
      .map((moduleVo) => ({ moduleVo, isSel: curSelResModuleArr.some(({ uid }) => uid === moduleVo.uid) }));
  }

  @action setResCurSelModuleQuaty(colour: number): void {
    this.curResSelModuleQuaty = colour;
    this.clearResolveChoice();
  }

  /** Of all, or of those that have gone: what players have marked since stays marked. */
  @action clearResolveChoice(gone?: readonly number[]): void {
    this.curSelResModuleArr = gone ? this.curSelResModuleArr.filter(({ uid }) => !gone.includes(uid)) : [];
    this.isSelAll = false;
  }

  @action resAllSel(): void {
    this.curSelResModuleArr = this.resolveModuleDatas.map(({ moduleVo }) => moduleVo);
    this.isSelAll = true;
  }

  /** Marks a module, or takes its mark away. */
  @action toggleResolve(module: ModuleVo): void {
    const others = this.curSelResModuleArr.filter(({ uid }) => uid !== module.uid);
    const isMarked = others.length < this.curSelResModuleArr.length;
    this.curSelResModuleArr = isMarked ? others : [...others, module];
  }

  getResModuleStr = (): string => this.curSelResModuleArr.map(({ uid }) => uid).join(',');

  reqResolveModule(): Promise<void> | undefined {
    const uids = this.getResModuleStr();
    if (!uids) {
      ToastUtils.show(Text.chooseModules);
      return undefined;
    }
    if (!this.isSelAll) return user.heroModule.reqResolveModule(uids);
    const [best] = sorted(this.curSelResModuleArr, ...BY_WORTH);
    const { name, color } = rowOf(best);
    const question = i18n(Text.resolveAll, this.curSelResModuleArr.length, best.lv, ColorUtils.getColorTxtByQuality(name, color));
    confirm(question, () => user.heroModule.reqResolveModule(uids));
    return undefined;
  }

  /** What the marked modules will bring, what comes by chance among it. */
  get getResGainProps(): KeyValue[] {
    const gains = this.curSelResModuleArr.flatMap((module) => {
      const { color: colour, decompose } = rowOf(module);
      const byChance = HeroModuleConfig.getModuleDecomposeConf().filter(({ color }) => color === colour).flatMap(({ item }) => keyValues.str2kv(item));
      return [...byChance, ...keyValues.str2kv(decompose), ...this.getReGetMaterialByLv(module.lv)];
    });
    return keyValues.mergekvs(gains, []);
  }

  /** What the levels up to this one have cost. */
  getReGetMaterialByLv(level: number): KeyValue[] {
    return keyValues.mergekvs(Array.from({ length: Math.max(0, level - 1) }, (_, place) => this.getUpCostByLv(place + 1)).flat(), []);
  }

  judeIsResoleGlProp(item: number): boolean {
    return HeroModuleConfig.getModuleDecomposeConf().some((row) => keyValues.str2kv(row.item)[0]?.k === item);
  }

  // --- red dots ---

  @computed get canEquipModuleRed(): boolean {
    return Object.keys(user.heroModule.planModules).some((plan) => this.judeCanBattleByPlanId(Number(plan)));
  }

  /** Not before the server has told of the next free study. */
  get hasFreeStudyRed(): boolean {
    const { nextStudyRemaT } = user.heroModule;
    return nextStudyRemaT !== undefined && nextStudyRemaT <= 0;
  }

  /** A milestone of the discount activity waits. */
  get moduleDisRed(): boolean {
    return user.activity.models[DISCOUNT].isReady;
  }

  get #effects() {
    this.#follow();
    const { effectModules, curUseIngPlan } = user.heroModule;
    return effectModules[curUseIngPlan ?? 0] ?? {};
  }

  /** The store's lists are plain: whoever reads them follows these two. */
  #follow() {
    void user.heroModule.curUseIngPlan;
  }

  #impartLines(module: ModuleVo | undefined, impartType: number, chosen: number | undefined): ModuleImpartData[] {
    return (module?.aId ?? []).flatMap((id, index) =>
      this.curSuitAddAttrTT([id], true).map((line) => ({ ...line, index, impartType, isSel: index === chosen })));
  }
}

/** A module as icons show it. */
export const itemOfModule = ({ name, icon, color }: ModuleRow): ItemRow => ({ id: 1, name, icon, type: 100, quality: color } as ItemRow);
