import { action, computed, observable, observableRef } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { closeView, openView } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { HeroVo } from '../HeroVo.ts';
import { MasteryConfig } from './MasteryConfig.ts';
import type { MasterySlot } from './MasteryModel.ts';

/** One of the two items that promote a slot. */
export interface PromoteOption {
  index: number;
  isChecked: boolean;
  tipStr: string;
  /** What one promotion costs: "1091:2". */
  item: string;
}

const SYSTEM = 57;
const BUY = 20020;
const Text = {
  noMoney: 514, options: [7465, 7466], lowDegree: 7467, lacking: 7468, isTarget: 7498, full: 7512,
} as const;

const listOf = (text: string | undefined) => (text ?? '').split(';').filter(Boolean);

/** Whose mastery the screens show, and what can be done about it. */
export class MasteryViewModel extends ViewModel {
  @observableRef accessor hero: HeroVo | undefined;
  @observable accessor _pos = 0;
  @observable accessor _chooesId = 0;
  @observable accessor _changeIndx = 0;
  /** Before and after the last change; 0 for none. */
  @observable accessor oldSkill = 0;
  @observable accessor newSkill = 0;

  static getInst(): MasteryViewModel {
    return singleton(MasteryViewModel);
  }

  override init(): void {
    this.setSkill(0, 0);
  }

  @computed get curHero(): HeroVo | undefined {
    return this.hero;
  }

  @computed get pos(): number {
    return this._pos;
  }

  @computed get chooesId(): number {
    return this._chooesId;
  }

  @computed get changeIndex(): number {
    return this._changeIndx;
  }

  @action setHero(hero: HeroVo | undefined): void {
    this.hero = hero;
  }

  @action setPos(pos: number): void {
    this._pos = pos;
  }

  @action setChooesId(index: number): void {
    this._chooesId = index;
  }

  @action setSkillId(index: number): void {
    this._changeIndx = index;
  }

  @action setSkill(before = this.oldSkill, after = this.newSkill): void {
    this.oldSkill = before;
    this.newSkill = after;
  }

  /** Those who fight in their order, then all others who can master anything. */
  @computed get masteryHero(): HeroVo[] {
    const { fightIds, heros } = user.hero;
    const others = heros.filter(({ id }) => !fightIds.includes(id)).toSorted((a, b) => a.id - b.id);
    return [...fightIds.flatMap((id) => user.hero.getHero(id) ?? []), ...others].filter(({ id }) => MasteryConfig.getMasteryHero(id));
  }

  isMastery(id: number): boolean {
    return this.masteryHero.some((hero) => hero.id === id);
  }

  getMasteryData(pos: number): MasterySlot | undefined {
    return this.hero && user.mastery.masteryData.get(this.hero.id)?.get(pos);
  }

  getMasterySkillByhid(): number[] | undefined {
    return this.hero && user.mastery.lockSkill.get(this.hero.id);
  }

  /** Whether the chosen slot is open. */
  islock(): boolean {
    return this.getMasteryData(this.pos) !== undefined;
  }

  /** By slot: the degree that it needs, and what opens it. */
  getlockInfo(): [degrees: number[], costs: string[]] {
    const { condition, openitem } = this.#row ?? {};
    return [listOf(condition).map(Number), listOf(openitem)];
  }

  getIslockById(hero: number, skill: number): boolean {
    return user.mastery.lockSkill.get(hero)?.includes(skill) ?? false;
  }

  /** What the hero has already comes first. */
  getRecommend(): number[] {
    const has = (skill: number) => this.getMasterySkillByhid()?.includes(skill) ?? false;
    const skills = this.#recommended;
    return [...skills.filter(has), ...skills.filter((skill) => !has(skill))];
  }

  getRecommendSkill(skill: number): boolean {
    return this.#recommended.includes(skill);
  }

  /** What a slot can be changed towards. */
  chooseItemData(): number[] {
    const taken = this.getMasterySkillByhid() ?? [];
    const all = TableReader.rows('mastery_skill').map(({ id }) => id);
    return [...new Set([...this.#recommended, ...all])].filter((skill) => !taken.includes(skill));
  }

  promoteItemData(): PromoteOption[] | undefined {
    if (!this.hero) return undefined;
    return listOf(this.#row?.promoteitem)
      .map((item, index) => ({ index, isChecked: index === this.chooesId, tipStr: i18n(Text.options[index]), item }));
  }

  openSkill(degree: number, cost: string): Promise<void> | undefined {
    const { hero } = this;
    if (!hero || hero.adv < degree) ToastUtils.showTipsDownToUp(i18n(Text.lowDegree, degree));
    else if (this.#has(cost)) return user.mastery.openSkillReq(hero.id, this.pos);
    else ToastUtils.show(Text.lacking);
    return undefined;
  }

  /** The chosen slot can't rise any more. */
  get isFull(): boolean {
    const slot = this.getMasteryData(this.pos);
    return slot !== undefined && slot.v >= (MasteryConfig.getMasterySkill(slot.s)?.addattr ?? Infinity);
  }

  promoteSkillReq(count: number, cost: string): Promise<void> | undefined {
    if (!this.hero) return undefined;
    if (this.isFull) {
      ToastUtils.show(Text.full);
      return undefined;
    }
    if (this.#has(cost, count)) return user.mastery.promoteSkillReq(this.hero.id, this.pos, count, this.chooesId);
    ItemUtils.showDetail(keyValues.str2kv1(cost).k);
    return undefined;
  }

  promoteSkillRes(count: number): void {
    void openView(count === 1 ? 'MasteryPromoteView' : 'MasteryTenPromoteView');
  }

  getSkillAnimReq(): Promise<void> | undefined {
    return this.hero && user.mastery.getSkillAnimReq(this.hero.id, this.pos);
  }

  getSkillAnimRes(): void {
    void openView('MasteryChangeView');
  }

  setTargetSkill(skill: number): Promise<void> | undefined {
    return this.hero && user.mastery.setTagetSkillReq(this.hero.id, this.pos, skill);
  }

  changeMasteySkill(cost: string): Promise<void> | undefined {
    const slot = this.getMasteryData(this.pos);
    if (!this.hero || !slot) return undefined;
    if (!this.#has(cost)) this.#offerItems(keyValues.str2kv1(cost));
    else if (slot.s === user.mastery.animSkill) ToastUtils.show(Text.isTarget);
    else return user.mastery.changeMasteySkillReq(this.hero.id, this.pos);
    return undefined;
  }

  canReset(hero: number, pos: number): boolean {
    const slot = user.mastery.masteryData.get(hero)?.get(pos);
    const skill = slot && MasteryConfig.getMasterySkill(slot.s);
    return skill !== undefined && BigNumUtils.isGreaterThanOrEqualTo(slot!.v / skill.addattr, MasteryConfig.getInitValue('rebuildPct'));
  }

  async masteryReset(hero: number, pos: number): Promise<void> {
    const { k, v } = keyValues.str2kv1(MasteryConfig.getMasteryHero(hero)!.rebuildcost);
    if (!CommonUtils.computedGoods(k, v)) return;
    closeView('MasteryResetView');
    await user.mastery.masteryReset(hero, pos);
  }

  openMastryView(hero?: HeroVo): void {
    if (!checkSystemOpenCondition(SYSTEM)) return;
    user.open.visit(SYSTEM);
    void openView('MasteryView', hero);
  }

  get #row() {
    return this.hero && MasteryConfig.getMasteryHero(this.hero.id);
  }

  get #recommended() {
    return listOf(this.#row?.recommend).map(Number);
  }

  #has(cost: string, times = 1) {
    const { k, v } = keyValues.str2kv1(cost);
    return ItemUtils.isEnough(k, v * times);
  }

  #offerItems({ k: itemId }: KeyValue) {
    const { k: costId, v: price } = keyValues.str2kv1(MasteryConfig.getInitValue('changeItemCost'));
    const buyCallFunc = (count: number) =>
      (ItemUtils.isEnough(costId, count * price) ? user.mastery.pursharseReq(count) : ToastUtils.show(Text.noMoney));
    route(BUY, { itemId, costId, price, isTips: true, buyCallFunc });
  }
}
