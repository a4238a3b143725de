import { action, computed, observable } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { closing, sureOf } from '../../core/lostReplies.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { openView } from '../../core/views.ts';
import { noted } from '../../engine/state.ts';
import type { Message } from '../../framework/network/Message.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { HeroModuleConfig, type ModuleRow } from './HeroModuleConfig.ts';
import { HeroModuleConst } from './HeroModuleConst.ts';

/** One of the player's modules. */
export interface ModuleVo {
  uid: number;
  tid: number;
  /** Level. */
  lv: number;
  /** Anything but 0: locked. */
  l?: number;
  /** Rows of "module_attribute" that it has beside its own attribute. */
  aId?: number[];
}

/** A place of the plan in use. */
export interface ModulePositionData {
  posiId: number;
  moduleVo?: ModuleVo;
  /** Nothing is fitted, and some free module would go there. */
  canEquip: boolean;
  confData?: ModuleRow;
}

/** By plan, by position: the uid of what is fitted. */
type Plans = Record<number, Record<number, number>>;
/** By plan, by pieces: camps and their rows of "module_suit". */
type Effects = Record<number, Record<number, KeyValue[]>>;

interface Plan {
  /** What is fitted. */
  pm?: Plans;
  /** What the pieces of a suit bring together. */
  em?: Effects;
}

export interface StudyReply {
  ms?: ModuleVo[];
  /** Seconds until the next free study. */
  fcd?: number;
}

declare global {
  interface Protocol {
    4961: () => Plan & { ms?: ModuleVo[]; up: number; fcd: number; c?: number };
    4962: (asked: { camp: number }) => { c: number };
    4963: (asked: { num: number }) => StudyReply;
    4964: (asked: { uid: number }) => { m: ModuleVo };
    4965: (asked: { uid: number }) => { m: ModuleVo; em?: Effects };
    4966: (asked: { sUid: number; sAttr: number; tUid: number; tAttr: number }) => { s: ModuleVo; t: ModuleVo };
    4967: (asked: { uIds: string }) => Plan & { ms?: ModuleVo[]; ob?: AwardEntry[] };
    4968: (asked: { uid: number }) => { m: ModuleVo };
    4969: (asked: { uid: number }) => Plan & { m: ModuleVo; ob?: AwardEntry[] };
    4970: (asked: { camp: number }) => { em?: Effects };
    /** `ce`: the effect that this module has completed. */
    4971: (asked: { pos: number; uid: number }) => Plan & { ce?: number };
    4972: (asked: { pos: number }) => Plan;
    4973: () => { pm?: Plans };
    4974: (asked: { planId: number }) => { p: number };
    4975: (asked: { uid: number }) => object;
    4976: () => { ms?: ModuleVo[] };
  }
}

const SYSTEM = 92;

/** Implants of the army: what there is, and what the plans fit where. */
export class HeroModuleModel {
  @noted() accessor hasAllModules: ModuleVo[] = [];
  @noted() accessor planModules: Plans = {};
  @noted() accessor effectModules: Effects = {};
  @noted() accessor curEquipPlanModuleDatas: Record<number, ModulePositionData> = {};
  @observable accessor curUseIngPlan: number | undefined = undefined;
  @observable accessor nextStudyRemaT: number | undefined = undefined;
  @observable accessor curStudyCamp: number | undefined = undefined;
  @observable accessor _observer = 0;

  async loadData(): Promise<void> {
    this.initAgreeInfo(await socket.fetch(4961));
    socket.removeListener(4976);
    socket.addListener(4976, this.getNewModule);
  }

  readonly getNewModule = ({ body }: Message<StudyReply>): void => {
    this.#append(body);
    this.notify();
  };

  async reqStduyCamp(camp: number): Promise<void> {
    this.curStudyCamp = (await socket.fetch(4962, { camp })).c;
  }

  /** Who asks shows the result first, and then tells the screens. */
  async reqStduy(num: number): Promise<StudyReply> {
    const had = new Set(this.hasAllModules.map(({ uid }) => uid));
    const news = () => this.hasAllModules.filter(({ uid }) => !had.has(uid));
    const reply = (await sureOf(socket.fetch(4963, { num }), () => news().length > 0)) ?? { ms: news() };
    this.nextStudyRemaT = reply.fcd ?? this.nextStudyRemaT;
    this.#append(reply);
    return reply;
  }

  async reqUpModule(uid: number): Promise<void> {
    this.#changed(await socket.fetch(4964, { uid }));
  }

  async reqBreak(uid: number): Promise<void> {
    this.#changed(await socket.fetch(4965, { uid }));
  }

  async reqImpart(sUid: number, sAttr: number, tUid: number, tAttr: number): Promise<void> {
    const { s, t } = await socket.fetch(4966, { sUid, sAttr, tUid, tAttr });
    this.updateModuleVoByUid(sUid, s);
    this.updateModuleVoByUid(tUid, t);
    this.#changed({});
  }

  /** The uids joined by commas. */
  async reqResolveModule(uIds: string): Promise<void> {
    const reply = await socket.fetch(4967, { uIds });
    const gone = uIds.split(',').map(Number);
    this.hasAllModules = reply.ms ?? this.hasAllModules.filter(({ uid }) => !gone.includes(uid));
    services.heroModule.clearResolveChoice(gone);
    this.#changed(reply);
    ItemUtils.showAward(reply.ob);
  }

  async reqLockOrUnlock(uid: number): Promise<void> {
    this.#changed(await socket.fetch(4968, { uid }));
  }

  async reqResetModule(uid: number): Promise<void> {
    const reply = await socket.fetch(4969, { uid });
    this.#changed(reply);
    services.heroModule.setCurSelModulePosiIdx(undefined);
    ItemUtils.showAward(reply.ob);
  }

  /** Another camp gets the effect of six pieces. */
  async reqReplaceModuleSkill(camp: number): Promise<void> {
    this.#changed(await closing('ModuleChangeSuitView', socket.fetch(4970, { camp })));
  }

  async reqUseModuleOrReplace(pos: number, uid: number): Promise<void> {
    const reply = await socket.fetch(4971, { pos, uid });
    this.updateUseOrReplaceModdule(reply);
    const vo = this.getModulesVo(uid);
    if (vo) void openView('ModuleEquipResView', { vo, ec: reply.ce });
  }

  async reqUnUse(pos: number): Promise<void> {
    const { pm = {}, em = {} } = await socket.fetch(4972, { pos });
    this.#changed({ pm, em });
  }

  async reqBuyPlan(): Promise<void> {
    this.#changed(await socket.fetch(4973));
  }

  /** Shows at once: whoever goes on raises what they have turned to. */
  async reqUsePlan(planId: number): Promise<void> {
    const before = this.curUseIngPlan;
    this.#use(planId);
    try {
      await socket.fetch(4974, { planId });
    } catch (error) {
      if (this.curUseIngPlan === planId) this.#use(before);
      throw error;
    }
  }

  /** Shows it to everybody in the chat. */
  async reqShowModule(uid: number): Promise<void> {
    await socket.fetch(4975, { uid });
  }

  getModulesVo(uid: number | undefined): ModuleVo | undefined {
    return this.hasAllModules.find((one) => one.uid === uid);
  }

  updateModuleVoByUid(uid: number, module: ModuleVo): void {
    const place = this.hasAllModules.findIndex((one) => one.uid === uid);
    if (place >= 0) this.hasAllModules[place] = module;
  }

  initCurEquipPlanModuleData(plan = this.curUseIngPlan): void {
    const fitted = this.planModules[plan ?? 0] ?? {};
    this.curEquipPlanModuleDatas = {};
    for (let posiId = 1; posiId <= HeroModuleConst.sumPosition; posiId++) {
      const moduleVo = this.getModulesVo(fitted[posiId]);
      this.curEquipPlanModuleDatas[posiId] = {
        posiId, moduleVo, canEquip: !moduleVo && services.heroModule.judeCanEquipByPoisIdx(posiId),
        confData: moduleVo && HeroModuleConfig.getModuleConfById(moduleVo.tid),
      };
    }
  }

  /** The plans that a reply names; the others stay. */
  updateUseOrReplaceModdule({ pm, em }: Plan): void {
    this.#changed({ pm: { ...this.planModules, ...pm }, em: { ...this.effectModules, ...em } });
  }

  @action initAgreeInfo({ ms = [], pm = {}, em = {}, up, fcd, c }: ReturnType<Protocol[4961]>): void {
    this.hasAllModules = ms;
    this.curUseIngPlan = up;
    this.nextStudyRemaT = fcd;
    this.curStudyCamp = c;
    this.#changed({ pm, em });
  }

  getReddot(): boolean {
    if (!checkSystemOpenCondition(SYSTEM, false)) return false;
    const { canEquipModuleRed, hasFreeStudyRed, moduleDisRed } = services.heroModule;
    return canEquipModuleRed || hasFreeStudyRed || moduleDisRed;
  }

  @computed get observer(): number {
    return this._observer;
  }

  @action notify(): void {
    this._observer++;
  }

  @action #use(plan: number | undefined) {
    this.initCurEquipPlanModuleData(plan);
    this.curUseIngPlan = plan;
  }

  #append({ ms = [] }: StudyReply) {
    this.hasAllModules.push(...ms);
    this.initCurEquipPlanModuleData();
  }

  /** Takes over what a reply tells; what it leaves out stays. */
  #changed({ m, pm, em }: Plan & { m?: ModuleVo }) {
    if (m) this.updateModuleVoByUid(m.uid, m);
    this.planModules = pm ?? this.planModules;
    this.effectModules = em ?? this.effectModules;
    this.initCurEquipPlanModuleData();
    this.notify();
  }
}
