/*
 * Holds what is chosen in the wardrobe and answers what can be worn, what is owned and where red
 * dots belong. It joins the tables of AvatarConfig with the player's state in user.appearance and
 * keeps just the choices itself. One instance is shared by the window, its rows and the popup of
 * sums, so a tab set by one is seen by the others. A new tab first clears the open label and the
 * choice; getButtonList then opens a header, and calculationSelect chooses among its things. The
 * heads at the end have their own table and rules of unlocking.
 */
import { action, computed, observable } from 'mobx';
import { versionDisable } from '../../core/gates/edition.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { GameUtils } from '../../core/GameUtils.ts';
import { i18n } from '../../core/i18n.ts';
import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { noted } from '../../engine/state.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { type AppearanceRow, AvatarConfig, pictureOf } from './AvatarConfig.ts';

/** A line of the list: the header of a label, or a thing to wear. */
export interface AppearanceEntry {
  type: number;
  /** -1: a header. */
  id: number;
  label: number;
  name: string;
  isClassBtn: boolean;
  /** The header is open. */
  select: boolean;
}

export interface HeadEntry {
  titleId: number;
  picture: string;
  isEnough: boolean;
  desc: string;
  sequence: number;
  /** The hero who unlocks it. */
  hid: number;
}

const { TITLE, WEAPON, FASHION, BUBBLE, HEAD_PORTRAIT } = AppearanceKind;
/**
 * Stands for no chosen thing, for the id of a header, and for a time without an end.
 */
const NONE = -1;
const ALL = -1;
/**
 * Differs from -1 on purpose: any state other than this one counts as owned.
 */
const NOT_OWNED = -2;
const APPEARANCES = 66;
const HEADS = 101;
const NO_SYSTEM = 1;
const NOT_ENOUGH = 741;
/** In the order of the tabs, with their names and the systems that open them. */
const KINDS = [
  { id: TITLE, name: 1017, system: 74 }, { id: WEAPON, name: 1020, system: 77 },
  { id: FASHION, name: 1018, system: 75 }, { id: BUBBLE, name: 1021, system: 78 },
];
/**
 * Values of opentype in "avatar_head": they tell whether the need names a hero or the head is
 * owned like other things.
 */
const UnlockedBy = { appearance: 1, hero: 2 } as const;
/** What stands first in the list: what can be activated, then what is worn, then what is owned. */
const FIRST = { canActivate: 10_000_000, worn: 1_000_000, owned: 100_000 };
const TITLE_SUMS = 'ch_fonts_chsxzjc_png';

/**
 * Kind and id together, as "3_12", since ids are looked up within their kind. The maps in
 * user.appearance are read with the same form.
 */
const keyOf = (kind: number, id: number) => `${kind}_${id}`;
/**
 * Just the first pair of the list counts as the need; undefined if there is none.
 */
const needOf = ({ open }: { open: string }) => GameUtils.toPairList(open)[0] as KeyValue | undefined;
const canPay = (row: AppearanceRow) => {
  const need = needOf(row);
  // What needs nothing can be activated by everybody.
  return !need || ItemUtils.isEnough(need.k, need.v);
};

/** What the commander can wear: the lists, their marks, and what all of it adds. */
export class AppearanceViewModel extends ViewModel {
  @noted() accessor tabCurrentId: number = TITLE;
  /** At most one label is open. */
  @noted() accessor classBtnOpenMap: Record<number, boolean> = {};
  /**
   * An id within tabCurrentId, or -1 until calculationSelect has found one. Opening another header
   * leaves it alone, even if its row is then out of the list.
   */
  @observable accessor changeBtnId = NONE;
  @observable accessor observer = 0;
  @observable accessor titleId = 0;
  @observable accessor hid = 0;
  @observable accessor openTabIndex: boolean[] = [];
  /** Of each tab since the window has opened: what was chosen there, and its things, which keep their places. */
  readonly #left = new Map<number, number>();
  readonly #lists = new Map<string, readonly AppearanceEntry[]>();

  static getInstance(): AppearanceViewModel {
    return singleton(AppearanceViewModel);
  }

  @action override init(): void {
    this.clearData();
    this.openTabIndex = this.geticonArr;
  }

  /**
   * Leaves changeBtnId as it is; clearClassBtnOpenMap resets that when a tab is set.
   */
  clearData(): void {
    this.classBtnOpenMap = {};
    this.tabCurrentId = TITLE;
    this.#left.clear();
    this.#lists.clear();
  }

  @action notify(): void {
    this.observer++;
  }

  // --- tabs and lists ---

  clearClassBtnOpenMap(): void {
    this.classBtnOpenMap = {};
    this.changeSubSelect(NONE);
  }

  get tabButtonDatas(): { id: number; name: string }[] {
    return KINDS.filter(({ system }) => checkSystemOpenCondition(system, false)).map(({ id, name }) => ({ id, name: i18n(name) }));
  }

  get btnTabReds(): { id: number; redFlag: boolean }[] {
    return KINDS.map(({ id }) => ({ id, redFlag: this.getAvatarRedByType(id) }));
  }

  getButtonList(): AppearanceEntry[] {
    const type = this.tabCurrentId;
    const labels = AvatarConfig.roleLables[type] ?? [];
    // The label over all things comes first unless the table names it itself: [2, 5] becomes [-1,
    // 2, 5].
    const all = labels.includes(ALL) ? labels : [ALL, ...labels];
    // nothing chosen yet: the first one is open
    if (!Object.keys(this.classBtnOpenMap).length) this.classBtnOpenMap = { [all[0]]: true };
    // Things follow directly below their open header; closed headers stand alone. With -1 open out
    // of [-1, 2, 5] the list is header, all things, header, header.
    return all.flatMap((label) => {
      const select = this.classBtnOpenMap[label] === true;
      const name = TableReader.row('avatar_labelname', label)?.labelname ?? '';
      const header = { type, id: NONE, label, name, isClassBtn: true, select };
      return [header, ...(select ? this.getLableButtons(label) : [])];
    });
  }

  getLableButtons(label: number): AppearanceEntry[] {
    const type = this.tabCurrentId;
    const key = `${type} ${label}`;
    // Sorted once and then kept until clearData. Without that, a thing just activated or worn
    // would jump to another place while the player looks at it.
    const entries = this.#lists.get(key) ?? AvatarConfig.getAvatarConfigByType(type)
      .filter((row) => label === ALL || row.label === label)
      .map(({ id }) => ({ type, id, label, name: '', isClassBtn: false, select: false }))
      .toSorted((a, b) => this.getSort(a) - this.getSort(b));
    this.#lists.set(key, entries);
    // new ones, so that their rows are drawn again
    return entries.map((entry) => ({ ...entry }));
  }

  /**
   * Smaller stands first. Thing 12 that can be activated gets -9,999,988, worn 7 gets -999,993,
   * owned 3 gets -99,997 and locked 5 stays 5. The groups stay apart as long as ids differ by less
   * than 100,000.
   */
  getSort({ type, id }: AppearanceEntry): number {
    if (this.getAppearanceCanActive(type, id)) return id - FIRST.canActivate;
    if (this.getAppearanceHasWear(type, id)) return id - FIRST.worn;
    return this.getAppearanceIsActive(type, id) ? id - FIRST.owned : id;
  }

  updateClassSelect(isOpen: boolean, label: number): void {
    // Replaces the whole map, which closes any other label. A closed one is kept as false, so that
    // getButtonList doesn't open the first again.
    this.classBtnOpenMap = { [label]: isOpen };
    this.notify();
  }

  calculationSelect(entries: readonly AppearanceEntry[]): void {
    if (this.changeBtnId !== NONE) return;
    const things = entries.filter(({ isClassBtn }) => !isClassBtn);
    // Returns to what was chosen on this tab before, if it is among the shown things, else takes
    // the first. Without things the choice stays -1.
    const chosen = things.find(({ id }) => id === this.#left.get(this.tabCurrentId)) ?? things[0];
    if (chosen) this.changeSubSelect(chosen.id);
  }

  @action changeSubSelect(id: number): void {
    // Stops here on a repeated choice, so drawing the list, which may choose, doesn't set off
    // another notice.
    if (id === this.changeBtnId) return;
    this.changeBtnId = id;
    // The -1 of a change of tabs isn't remembered; it would overwrite the thing to come back to.
    if (id !== NONE) this.#left.set(this.tabCurrentId, id);
    this.notify();
  }

  // --- one thing to wear ---

  getAppearanceState(kind: number, id: number): number {
    // With || a stored 0 counts as not owned, just like a missing entry.
    return user.appearance.currentHasAppearance.get(keyOf(kind, id)) || NOT_OWNED;
  }

  getAppearanceIsActive(kind: number, id: number): boolean {
    return this.getAppearanceState(kind, id) !== NOT_OWNED;
  }

  getAppearanceHasWear(kind: number, id: number): boolean {
    return user.appearance.currentAppearance[kind] === id;
  }

  getAppearanceCanActive(kind: number, id: number): boolean {
    const row = AvatarConfig.getAvatarAppVoByType(kind, id);
    // Owned things are excluded, so the mark goes once the thing has been activated. An unknown id
    // gives false.
    return row !== undefined && !this.getAppearanceIsActive(kind, id) && canPay(row);
  }

  /** Milliseconds left; -1 without an end. */
  getAppearanceCd(kind: number, id: number): number {
    // Here ?? keeps a 0, which is a time that has run out and not one without an end.
    return user.appearance.apsCdMap.get(keyOf(kind, id)) ?? NONE;
  }

  getAppearanceName(kind: number, id: number): string {
    return AvatarConfig.getAvatarAppVoByType(kind, id)?.name ?? '';
  }

  getAppearanceModel(kind: number, id: number): number | undefined {
    return AvatarConfig.getAvatarAppVoByType(kind, id)?.modelres;
  }

  getAdditionalAttributes(kind: number, id: number): KeyValue[] {
    return GameUtils.toPairList(AvatarConfig.getAvatarAppVoByType(kind, id)?.additionalattributes);
  }

  /** All that the owned things of a kind add. */
  getTotalAttrByType(kind: number): KeyValue[] {
    // Goes through the listed rows; something owned whose row doesn't show adds nothing here.
    const owned = AvatarConfig.getAvatarConfigByType(kind).filter(({ id }) => this.getAppearanceIsActive(kind, id));
    return GameUtils.mergekvs([], owned.flatMap(({ additionalattributes }) => GameUtils.toPairList(additionalattributes)));
  }

  /** Whether an item is a title that the player has or could have: one piece is enough. Materials are needed on and on. */
  getAppearanceTitleHas(item: number): boolean {
    // A title that needs 1 of item 500 makes that item count, one that needs 30 doesn't. Titles
    // that aren't listed are looked at too.
    return AvatarConfig.getTitles().some((row) => needOf(row)?.k === Number(item) && needOf(row)!.v === 1
      && (this.getAppearanceIsActive(TITLE, row.id) || this.getAppearanceCanActive(TITLE, row.id)));
  }

  getTitlePictureById(id: number): string {
    return pictureOf(this.getAppearanceModel(TITLE, id));
  }

  getBubblePictureById(id: number): string {
    return pictureOf(this.getAppearanceModel(BUBBLE, id));
  }

  getAttrTitleSource(kind: number): string {
    // An empty string tells the popup of sums to leave out the picture and move the sums up.
    return kind === TITLE ? TITLE_SUMS : '';
  }

  async activeAppearance(kind: number, id: number): Promise<void> {
    const row = AvatarConfig.getAvatarAppVoByType(kind, id);
    if (!row) return;
    // Too little of what is needed gives a message and no request. The promise resolves then too,
    // as it does for an unknown id, so callers can go on.
    if (canPay(row)) await user.appearance.activeAppearance(kind, id);
    else ToastUtils.show(NOT_ENOUGH);
  }

  useAppearance(kind: number, id: number): Promise<void> {
    return user.appearance.useAppearance(kind, id);
  }

  cancelAppearance(kind: number): Promise<void> {
    return user.appearance.cancelAppearance(kind);
  }

  // --- red dots ---

  getSystemIdByType(kind: number): number {
    // A kind without a tab, such as heads, falls back to system 1.
    return KINDS.find(({ id }) => id === kind)?.system ?? NO_SYSTEM;
  }

  getAvatarRedByLabel(kind: number, label: number): boolean {
    return AvatarConfig.getAvatarConfigByType(kind).some((row) => row.label === label && this.getAppearanceCanActive(kind, row.id));
  }

  getAvatarRedByType(kind: number): boolean {
    // A closed system has no dot, whatever could be activated in it.
    if (!checkSystemOpenCondition(this.getSystemIdByType(kind), false)) return false;
    const labels = new Set(AvatarConfig.getAvatarConfigByType(kind).map(({ label }) => label!));
    return [...labels].some((label) => this.getAvatarRedByLabel(kind, label));
  }

  @computed get appearanceRed(): boolean {
    return checkSystemOpenCondition(APPEARANCES, false) && !versionDisable() && KINDS.some(({ id }) => this.getAvatarRedByType(id));
  }

  // --- heads ---

  /** The one that is worn, then those that can be, then the others. */
  @computed get getHeadSources(): HeadEntry[] {
    // The id of a head serves as its row in "skin_base" too, which gives the picture. The hid is
    // the first needed id whatever the opentype is, and 0 without a need.
    const heads = AvatarConfig.getHeads().map(({ id, open, getdes, sequence }): HeadEntry => ({
      titleId: id, picture: pictureOf(id), isEnough: this.isAct(id), desc: getdes, sequence, hid: needOf({ open })?.k ?? 0,
    }));
    // The worn head is recognised by its picture; of several with the same one the last counts. If
    // none matches, the first of the table stands in front.
    const worn = heads.findLast(({ picture }) => picture === user.appearance.headPicture) ?? heads[0];
    const others = heads.filter((head) => head !== worn)
      .toSorted((a, b) => Number(b.isEnough) - Number(a.isEnough) || a.sequence - b.sequence);
    return worn ? [worn, ...others] : [];
  }

  isAct(head: number): boolean {
    const row = TableReader.row('avatar_head', head);
    if (!row) return false;
    // A head without a need is free for everybody. Otherwise a hero has to be there or the head
    // has to be owned; any other opentype stays locked.
    if (!row.open) return true;
    if (row.opentype === UnlockedBy.hero) return user.hero.getHero(needOf(row)!.k) !== undefined;
    return row.opentype === UnlockedBy.appearance && this.getAppearanceIsActive(HEAD_PORTRAIT, head);
  }

  @action setTitle(head: number, hero: number): void {
    this.titleId = head;
    this.hid = hero;
  }

  handleIdDes(head: number): string {
    return this.getHeadSources.find(({ titleId }) => titleId === head)?.desc ?? '';
  }

  get handleHero(): number[] {
    return user.hero.heros.map(({ id }) => id);
  }

  handleFashion(head: number): number | undefined {
    const row = TableReader.row('avatar_head', head);
    return row && needOf(row)?.k;
  }

  handleHeroTitleId(hero: number): number | undefined {
    return this.getHeadSources.find(({ hid }) => hid === hero)?.titleId;
  }

  get geticonArr(): boolean[] {
    // One false for each head, in a new array on each reading; init stores such a one in
    // openTabIndex.
    return AvatarConfig.getHeads().map(() => false);
  }

  getIndex(head: number): number {
    // The place in the sorted list, not in the table; it shifts when another head is worn or
    // unlocked. An unknown head gives -1.
    return this.getHeadSources.findIndex(({ titleId }) => titleId === head);
  }

  getRedIcon(head: number): Promise<void> {
    return user.appearance.getRedIcon(head);
  }

  /** A head that can be worn and was never tapped. */
  geticonRed(head: number): boolean {
    const row = TableReader.row('avatar_head', head);
    // Heads in currentTitleRed have lost their dot for good, so this comes before the question
    // whether they can be worn.
    if (!row || user.appearance.currentTitleRed.includes(head)) return false;
    if (!row.open) return true;
    if (row.opentype === UnlockedBy.hero) return user.hero.getHero(needOf(row)!.k) !== undefined;
    return this.getAppearanceIsActive(HEAD_PORTRAIT, head);
  }

  @computed get getTitleIconRed(): boolean {
    return checkSystemOpenCondition(HEADS, false) && AvatarConfig.getHeads().some(({ id }) => this.geticonRed(id));
  }
}
