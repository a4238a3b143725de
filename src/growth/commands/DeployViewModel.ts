import { action, computed, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { openView, raise } from '../../core/views.ts';
import { Decimal } from '../../engine/resources/codecs.ts';
import { markup, type TextFlow } from '../../engine/text/markup.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { WorkQuality, WorkQualityConst } from '../../inventory/workshop/WorkConst.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { type CommandRow, DeployConfig } from './DeployConfig.ts';
import { DeployChooseType, DeployPage, DeployPos } from './deployKinds.ts';
import type { DeployCommandVo } from './DeployModel.ts';

/** A command that the player owns. */
export interface DeployCommandData {
  uid: number;
  data: DeployCommandVo;
}

/** What two commands of a hero give together goes by the weaker one. Quality 0: nothing. */
export interface DeployPairBonus {
  quality: number;
  star: number;
  baseVo?: CommandRow;
}

const SYSTEM = 18;
/** Who owns more is no longer reminded to compose. */
const REMINDED = 10;
const SHARE = 2;
const GAINED = 'xykt_fonts_gxhd_png';
const PURPLE = 4;
const Text = { change: 303, compose: 408, exchange: 897, free: 1674, worn: 1673 } as const;
const SLOTS = Object.values(DeployPos);

const listOf = (cell: string): number[] => cell.split(',').filter(Boolean).map(Number);
const baseOf = ({ tid }: DeployCommandVo) => DeployConfig.getDeployBaseVo(tid);
const attributesOf = ({ basics, senior }: CommandRow): KeyValue[] => keyValues.toPairList(`${basics};${senior}`);
const gainOf = (cell: string | undefined, attribute: number) =>
  keyValues.toPairList(cell).find(({ k }) => k === attribute)?.v ?? 0;
const byKey = <T>(record: Record<string, T> | undefined) =>
  Object.entries(record ?? {}).map(([key, value]) => [Number(key), value] as const).toSorted(([a], [b]) => a - b);

/** The rules of the commands, and what their screens have in common. */
export class DeployViewModel extends ViewModel {
  /** The hero whose slots are shown. */
  @observable accessor hid = 0;
  /** The command that was last looked at among those to compose. */
  @observable accessor baseId: number | undefined;
  curIndex: number = DeployPage.DEPLOY_PAGE1;
  /** The slot that is being filled. */
  curPos: number = DeployPos.DEPLOY_POS1;

  static getInst(): DeployViewModel {
    return singleton(DeployViewModel);
  }

  override init(): void {
    this.setHeroId(0);
    this.clearData();
  }

  clearData(): void {
    this.curIndex = DeployPage.DEPLOY_PAGE1;
    this.curPos = DeployPos.DEPLOY_POS1;
  }

  @action setHeroId(hero: number): void {
    this.hid = hero;
    user.hero.raises(hero);
  }

  @action setBaseId(base: number): void {
    this.baseId = base;
  }

  setCurPos(slot: number): void {
    this.curPos = slot;
  }

  setTargetIndex(page: number): void {
    this.curIndex = page;
  }

  changeView(page: number): void {
    this.setTargetIndex(page);
  }

  jumpToView(page: number = DeployPage.DEPLOY_PAGE1): void {
    if (!checkSystemOpenCondition(SYSTEM)) return;
    // a window that is still on its way takes the page from here
    this.setTargetIndex(page);
    const window = raise('DeploySkillMainView');
    if (window) window.selectView(page);
    else void openView('DeploySkillMainView');
  }

  jumpToDeployView(): void {
    if (checkSystemOpenCondition(SYSTEM)) void openView('DeployMainView');
  }

  get btnTabDatas() {
    return [
      { id: DeployPage.DEPLOY_PAGE1 as number, name: i18n(Text.change), tabBtnData: { isRed: false } },
      { id: DeployPage.DEPLOY_PAGE2 as number, name: i18n(Text.compose), tabBtnData: { isRed: this.canCompose } },
      { id: DeployPage.DEPLOY_PAGE3 as number, name: i18n(Text.exchange), tabBtnData: { isRed: false } },
    ];
  }

  get btnTabShowDatas() {
    return [{ id: 0, name: i18n(Text.free) }, { id: 1, name: i18n(Text.worn) }];
  }

  // --- requests: a button waits for the answer; of a refusal the player reads, and nothing else happens ---

  commandActive = (base: number) => user.deploy.commandActive(base);
  commandReplace = (uid: number, base: number) => user.deploy.commandReplace(uid, base);
  commandLvUp = (uid: number, levels: number) => user.deploy.commandLvUp(uid, levels);
  commandStarUp = (uid: number) => user.deploy.commandStarUp(uid);
  commandPutOn = (uid: number, hero: number, slot: number) => user.deploy.commandPutOn(uid, hero, slot);
  commandPutOff = (uid: number, hero: number, slot: number) => user.deploy.commandPutOff(uid, hero, slot);

  showActiveTips(command: DeployCommandVo | undefined): void {
    if (command) ItemUtils.showAward([{ k: command.tid, v: 1 }], GAINED);
  }

  replaceSuccessCallBack(): void {
    EventMgr.inst.event(GameEvent.DEPLOY_REPLACE_SUCCESS_CALLBACK);
  }

  // --- who carries out what ---

  getCurHeroDataVo(hero: number, slot: number): DeployCommandData | undefined {
    const uid = user.deploy.hpc?.[hero]?.[slot];
    const data = uid ? user.deploy.cm?.[uid] : undefined;
    return data && { uid: uid!, data };
  }

  /** The hero who wears a command; 0: nobody. */
  getCommandVoState(uid: number | string): number {
    return byKey(user.deploy.hpc).find(([hero]) => this.getPosByHidAndUid(hero, Number(uid)))?.[0] ?? 0;
  }

  /** The slot in which a hero wears a command; 0: none. */
  getPosByHidAndUid(hero: number, uid: number): number {
    return SLOTS.find((slot) => user.deploy.hpc?.[hero]?.[slot] === uid) ?? 0;
  }

  /** What nobody wears. */
  @computed get canPutOnList(): DeployCommandVo[] {
    return this.#owned().filter(({ uid }) => !this.getCommandVoState(uid)).map(({ data }) => data);
  }

  /** One hero never has two commands of a type. */
  canPutOn(base: number, hero: number, slot: number): boolean {
    const other = slot === DeployPos.DEPLOY_POS1 ? DeployPos.DEPLOY_POS2 : DeployPos.DEPLOY_POS1;
    const worn = this.getCurHeroDataVo(hero, other);
    return !worn || baseOf(worn.data)?.comtype !== DeployConfig.getDeployBaseVo(base)?.comtype;
  }

  isHasComType(hero: number, type: number): boolean {
    return this.#wornOfType(hero, type) !== undefined;
  }

  /** The same for another player's hero, by what it wears. */
  isOtherHasComType(bases: readonly number[] | undefined, type: number): boolean {
    return (bases ?? []).some((id) => DeployConfig.getDeployBaseVo(id)?.comtype === type);
  }

  /** The command of a type that a hero wears, or else one to show in its place. */
  getCommandIdByType(hero: number, type: number, quality = PURPLE): CommandRow | undefined {
    return this.#wornOfType(hero, type)
      ?? DeployConfig.getDeployBasesByQuality(quality).find(({ comtype }) => comtype === type);
  }

  @action deleteDeploy(uids: readonly (number | string)[]): void {
    const { cm } = user.deploy;
    if (cm) for (const uid of uids) delete cm[uid];
  }

  // --- lists ---

  getViewShowList(page: typeof DeployPage.DEPLOY_PAGE1, qualities: readonly number[], isSorted?: boolean): DeployCommandData[];
  getViewShowList(page: typeof DeployPage.DEPLOY_PAGE2, qualities: readonly number[], isSorted?: boolean): CommandRow[];
  getViewShowList(page: number, qualities: readonly number[], isSorted = false): DeployCommandData[] | CommandRow[] {
    const isIn = (row: CommandRow | undefined) => !qualities.length || (row !== undefined && qualities.includes(row.quality));
    if (page === DeployPage.DEPLOY_PAGE1) {
      const owned = this.#owned().filter(({ data }) => isIn(baseOf(data)));
      return isSorted ? sortedBy(owned, this.getPutSort) : owned;
    }
    if (page !== DeployPage.DEPLOY_PAGE2) return [];
    const bases = DeployConfig.getDeployBases().filter(isIn);
    return isSorted ? sortedBy(bases, (row) => [this.fragmentMeetCompose(row), this.getComposeSort(row)]) : bases;
  }

  /**
   * First what fills the slot, then what may go there, then what the other slot rules out, then what is worn
   * elsewhere; the best first in each. The server's uids can be large, so the groups don't share one number.
   */
  getPutSort = ({ uid, data }: DeployCommandData): readonly [group: number, key: number] => {
    const { tid, lv = 0, star = 0 } = data;
    const key = 100_000 * (baseOf(data)?.quality ?? 0) + 10_000 * star + 1000 * lv + 100 * tid + uid;
    const wearer = this.getCommandVoState(uid);
    if (!wearer) return [this.canPutOn(tid, this.hid, this.curPos) ? 1 : 2, -key];
    return [wearer === this.hid && this.getPosByHidAndUid(wearer, uid) === this.curPos ? 0 : 3, -key];
  };

  fragmentMeetCompose = ({ patchid, fragment }: CommandRow): number => (ItemUtils.isEnough(patchid, fragment) ? -1 : 1);
  getComposeSort = ({ id }: CommandRow): number => id - (this.getCanComposeByOne(id) ? 1e7 : 0);

  get canReplaceList(): number[] {
    return listOf(DeployConfig.getInitValue('commandSubstituteQuality') ?? '');
  }

  getReplaceShowList(choice: typeof DeployChooseType.DEPLOY_CHOOSE1): DeployCommandData[];
  getReplaceShowList(choice: typeof DeployChooseType.DEPLOY_CHOOSE2, without?: number): CommandRow[];
  getReplaceShowList(choice: number, without?: number): DeployCommandData[] | CommandRow[] {
    if (choice === DeployChooseType.DEPLOY_CHOOSE1) return this.getViewShowList(DeployPage.DEPLOY_PAGE1, this.canReplaceList);
    return this.canReplaceList.flatMap(DeployConfig.getDeployBasesByQuality).filter(({ id }) => id !== without);
  }

  // --- costs ---

  /** How much of the level item so many levels take. Each level is rounded up by itself. */
  getLevelCost(level: number, quality: number, levels = 1): number {
    let total = 0;
    for (let next = level + 1; next <= level + levels; next++) {
      const row = DeployConfig.getDeployLevelVo(next);
      if (!row) continue;
      const { v: count } = keyValues.toPair(row.upgradeitem);
      for (const { k, v: factor } of keyValues.toPairList(row.parm)) if (k === quality) total += Math.ceil(count * factor);
    }
    return total;
  }

  /** The fragments that stars have taken. */
  getCurStarHasCost(base: number, star: number): number {
    const steps = listOf(DeployConfig.getDeployBaseVo(base)?.promote ?? '');
    return steps.slice(0, star).reduce((sum, count) => sum + count, 0);
  }

  // --- what commands give ---

  getAttrId(base: number, index: number): number | undefined {
    const row = DeployConfig.getDeployBaseVo(base);
    return row && attributesOf(row)[index]?.k;
  }

  getAttrLevelValue = (base: number, attribute: number, level: number): number =>
    gainOf(DeployConfig.getDeployBaseVo(base)?.lvattr, attribute) * level;

  getAttrStarValue = (base: number, attribute: number, star: number): number =>
    gainOf(DeployConfig.getDeployBaseVo(base)?.starattr, attribute) * star;

  getAttrTotalValue(base: number, attribute: number, _uid: number, level: number, star: number): number {
    const row = DeployConfig.getDeployBaseVo(base);
    const own = row ? attributesOf(row).findLast(({ k }) => k === attribute)?.v ?? 0 : 0;
    return own + this.getAttrLevelValue(base, attribute, level) + this.getAttrStarValue(base, attribute, star);
  }

  getCurSkillDesc(base: number, star = 0): string {
    const talent = DeployConfig.getDeployTalentVo(listOf(DeployConfig.getDeployBaseVo(base)?.talent ?? '')[star]);
    if (!talent) return '';
    const thousandths = new Decimal(talent.desvalue).times(1000).integerValue(Decimal.ROUND_HALF_UP);
    return i18n(talent.desc, thousandths.div(1000).toString());
  }

  /** What two commands give together, a line for each attribute. */
  getCurQualityDesc(quality: number, star: number): TextFlow[] {
    const row = DeployConfig.getQualityBaseVo(quality);
    if (!row) return [];
    const [gains, templates] = [row.starcoefficient.split(';'), row.describe.split(';')];
    return keyValues.toPairList(row.baseattr)
      .map((pair, index) => this.getOneQualityDesc(star, pair, gains[index], templates[index]));
  }

  getOneQualityDesc(star: number, { k, v }: KeyValue, gain: string, template: string): TextFlow {
    const value = new Decimal(gain).times(star).plus(v);
    const isShare = TableReader.row('fight_attribute', k)?.type === SHARE;
    return markup.parse(template.replace('{0}', isShare ? `${value.times(100)}%` : value.toString()));
  }

  getHeroQualityAdd(hero: number): DeployPairBonus {
    const worn = SLOTS.flatMap((slot) => this.getCurHeroDataVo(hero, slot) ?? [])
      .map(({ data }) => ({ star: data.star ?? 0, baseVo: baseOf(data) }));
    if (worn.length < SLOTS.length || worn.some(({ baseVo }) => !baseVo)) return { quality: 0, star: 0 };
    const [weaker] = worn.toSorted((a, b) => a.baseVo!.quality - b.baseVo!.quality || a.star - b.star);
    return { quality: weaker.baseVo!.quality, star: Math.min(...worn.map(({ star }) => star)), baseVo: weaker.baseVo };
  }

  // --- what can be done now ---

  getCanComposeByOne(base: number): boolean {
    const row = DeployConfig.getDeployBaseVo(base);
    return row !== undefined && ItemUtils.isEnoughPlusBox(row.patchid, row.fragment);
  }

  enoughFramentCompose(): boolean {
    return DeployConfig.getDeployBases().some(({ patchid, fragment }) => ItemUtils.isEnough(patchid, fragment));
  }

  @computed get canCompose(): boolean {
    return Object.keys(user.deploy.cm ?? {}).length <= REMINDED
      && DeployConfig.getDeployBases().some(({ id }) => this.getCanComposeByOne(id));
  }

  canUpByPos(hero: number, slot: number): boolean {
    const worn = this.getCurHeroDataVo(hero, slot)?.data;
    const level = worn?.lv ?? 0;
    if (!worn || level >= DeployConfig.upgrade_max) return false;
    const { k } = keyValues.toPair(DeployConfig.getDeployLevelVo(level + 1)!.upgradeitem);
    return ItemUtils.isEnough(k, this.getLevelCost(level, baseOf(worn)?.quality ?? 0));
  }

  canStarByPos(hero: number, slot: number): boolean {
    const worn = this.getCurHeroDataVo(hero, slot)?.data;
    const row = worn && baseOf(worn);
    const star = worn?.star ?? 0;
    return row !== undefined && star < row.starmax && ItemUtils.isEnoughPlusBox(row.patchid, listOf(row.promote)[star]);
  }

  canPutOnRedByPos(hero: number, slot: number): boolean {
    return !this.getCurHeroDataVo(hero, slot) && this.canPutOnList.some(({ tid }) => this.canPutOn(tid, hero, slot));
  }

  canUp = (hero: number): boolean => SLOTS.some((slot) => this.canUpByPos(hero, slot));
  canStar = (hero: number): boolean => SLOTS.some((slot) => this.canStarByPos(hero, slot));
  canPutOnRed = (hero: number): boolean => SLOTS.some((slot) => this.canPutOnRedByPos(hero, slot));

  /** Whether something waits for a hero: only those who fight are asked for. */
  isHeroRed = ({ id, pos }: { id: number; pos: number }): boolean =>
    pos !== 0 && (this.canCompose || this.canUp(id) || this.canStar(id) || this.canPutOnRed(id));

  @computed get isShowDeployRed(): boolean {
    return checkSystemOpenCondition(SYSTEM, false) && user.hero.heros.some(this.isHeroRed);
  }

  /** Whether the n-th hero has a command in a slot. */
  judeHeroWearSkill(n: number, slot: number): boolean {
    const hero = services.hero.curHasHeroList[n - 1];
    return hero !== undefined && this.getCurHeroDataVo(hero.id, slot) !== undefined;
  }

  judeCanWearSkill(): boolean {
    return this.getViewShowList(DeployPage.DEPLOY_PAGE1, WorkQualityConst.expand(WorkQuality.WORK_ALL))
      .some(({ uid }) => !this.getCommandVoState(uid));
  }

  #owned(): DeployCommandData[] {
    return byKey(user.deploy.cm).map(([uid, data]) => ({ uid, data }));
  }

  #wornOfType(hero: number, type: number): CommandRow | undefined {
    return SLOTS.map((slot) => this.getCurHeroDataVo(hero, slot))
      .map((worn) => worn && baseOf(worn.data))
      .find((row) => row?.comtype === type);
  }
}

/** Lists in the order of two numbers; equals keep theirs. */
function sortedBy<T>(list: readonly T[], keysOf: (entry: T) => readonly [number, number]): T[] {
  return list.map((entry) => ({ entry, keys: keysOf(entry) }))
    .toSorted(({ keys: a }, { keys: b }) => a[0] - b[0] || a[1] - b[1])
    .map(({ entry }) => entry);
}
