/*
 * Turns the player's mecha data and the config tables into what the mecha windows show, and passes
 * the player's actions on to user.mecha. Lists, tabs and red dots are computed on demand from
 * user.mecha, user.bag and MechaConfig, while the selections (shown mecha, chosen talent, tab,
 * inherit slots) live here and are emptied by clearData. A caller enters through jumpToView, which
 * stores the page before the window is raised or opened. Learning runs as a small state machine:
 * mechaLearnSkill sets learnState, the reply or a failure corrects it, and mechaSkillChange ends
 * it.
 */
import { action, computed, observable } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { GameUtils } from '../../core/GameUtils.ts';
import { i18n } from '../../core/i18n.ts';
import { type BoxOption, optionsOf } from '../../core/items/boxes.ts';
import type { AwardEntry, ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { closeView, openView, raise, viewOf } from '../../core/views.ts';
import { CODE_TIMEOUT, type Refusal } from '../../framework/network/SocketClient.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import type { TabButtonData } from '../../ui/tabs/TabButton.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import { MechaConfig } from './MechaConfig.ts';
import { MechaComposeTab, MechaPage } from './mechaKinds.ts';
import type { MechaComposeShowData, MechaVo } from './MechaModel.ts';
import { MechaUtils } from './MechaUtils.ts';

/** A slot for a talent. */
export interface MechaSkillSlotData {
  dataVo: MechaVo;
  hasTalent: boolean;
  /** The talent in it. */
  ts?: number;
  /**
   * Stars of the mecha that holds the talent, not of the talent itself; empty slots leave it out.
   */
  star?: number;
  canClick?: boolean;
  canLock?: boolean;
  /** The badge names the talent. */
  isShowName?: boolean;
}

/** A tab of the window, or of a strip within a page. */
export interface MechaTabEntry {
  id: number;
  name: string;
  tabBtnData?: TabButtonData;
}

/**
 * Red dot state of a tab; its id is the id of the tab entry that it belongs to.
 */
export interface MechaTabRed {
  id: number;
  redFlag: boolean;
}

/** A mecha in the list of those to take apart. */
export interface MechaDecomposeEntry extends CommIconData {
  /**
   * itemData holds the template row, which mechas of the same template share, so uid is what tells
   * one mecha from another here.
   */
  extra: { lv?: number; star?: number; uid: number; back?: AwardEntry[] };
}

/**
 * A list entry together with whether the player has marked it.
 */
interface Marked {
  isSel: boolean;
  vo: MechaDecomposeEntry;
}

/**
 * Id under which isMechaOpen asks the gate.
 */
const SYSTEM = 9;
/**
 * Weight taken off the sort key of the battle mecha; it puts that one first as long as other keys
 * differ by less than this.
 */
const IN_BATTLE = 1e8;
/**
 * Level of a book that isn't active. It can't be 0, because 0 is the level of a book just
 * activated.
 */
const NOT_ACTIVE = -1;
const { MECHA_PAGE1, MECHA_PAGE2, MECHA_PAGE3, MECHA_PAGE4, MECHA_PAGE5 } = MechaPage;
const { MECHA_COMPOSE1, MECHA_COMPOSE2 } = MechaComposeTab;
const Text = {
  window: 2000, level: 28, star: 202, skill: 2001, compose: 2002, composeTab: 224, decomposeTab: 1053, books: [1065, 1063, 1062, 1078, 1083],
  noTalents: 3161, inBattle: 3160, lacks: 2007, lockLimit: 2022, lock: 2023, lockFor: 2021, nothing: 1067, noneMarked: 2036, decompose: 2037,
  replaces: 1993, mayReplace: 22906,
} as const;
const Scene = { pages: 'jj_img_jjdt_png', compose: 'jj_img_jjhcd_png', decompose: 'jj_img_jjfjdt_png' } as const;
const BOOK_COLOURS: Readonly<Record<number, readonly [bright: string, dim: string]>> = {
  101: ['#C0FFA9', '#B8D4B4'], 102: ['#EB9DE8', '#B5ABBC'], 103: ['#78FFFD', '#BBE6F3'],
};
const OTHER_BOOK = ['#F0E0C0', '#E4E4E4'] as const;
const COMPOSE_TAB = {
  width: 144, height: 54, labColor: '#FFFDFB', strokeColor: 0, labSelectColor: '#FBFFE2', strokeSelectColor: 0,
};
const BOOK_TAB = {
  width: 98, height: 48, normalImg: 'jtkj_btn_klwxz_png', selectImg: 'jtkj_btn_kjxz_png', labelVerCen: 3, labColor: '#AEAEAE',
  strokeColor: '#171511', labSelectColor: '#FFF7D9', strokeSelectColor: '#755B20',
};

/** What a book teaches. */
const talentOf = (item: number) => MechaConfig.getMechaTalents().find((talent) => talent.item > 0 && talent.item === item);
/**
 * Assumes that the template exists: an unknown tid yields undefined here and fails where a column
 * is read.
 */
const templateOf = ({ tid }: MechaVo) => MechaConfig.getMechaBaseVo(tid)!;
/**
 * Parses a list cell; empty parts are dropped before conversion, as Number('') would add a 0.
 * "5;;7" gives [5, 7], and a missing cell gives [].
 */
const idsOf = (list = '', separator = ';') => list.split(separator).filter(Boolean).map(Number);

/** What the mecha windows show and may do. */
export class MechaViewModel extends ViewModel {
  /** The mecha that is shown; 0: none. */
  @observable accessor uid = 0;
  /** The chosen talent: its mecha and itself, joined by "_". */
  @observable accessor mechaSkillId = '';
  @observable accessor curComposeType: number = MECHA_COMPOSE1;
  /** Who gives, and who receives. */
  @observable accessor inheritSelects: (MechaVo | undefined)[] = [undefined, undefined];
  /**
   * Page that the window is to show. It is a plain field, so writing it triggers no MobX reaction;
   * jumpToView tells an open window separately.
   */
  curIndex: number = MECHA_PAGE1;
  /** 1 while newly learnt talents wait for a decision. */
  learnState = 0;
  /** The result that players have just decided on: the server doesn't know yet. */
  #decided = '';
  skillLearnIndex = -1;

  /** The window's pages by their tabs: they come with the window. */
  static pages: Readonly<Record<number, FragmentClass>> = {};

  static getInst(): MechaViewModel {
    return singleton(MechaViewModel);
  }

  override init(): void {
    this.clearData();
  }

  /**
   * learnState is not touched here, so a result that still waits for a decision outlasts the
   * clearing.
   */
  clearData(): void {
    this.curIndex = MECHA_PAGE1;
    this.setMechaId(0);
    this.setCurComposeType(MECHA_COMPOSE1);
    this.clearInheritData();
    this.skillLearnIndex = -1;
  }

  // --- the player's mechas ---

  getMsDataVo(id: number | undefined): MechaVo | undefined {
    // Both undefined and 0, the id for "none", give undefined, so callers may pass uid or the
    // battle id unchecked.
    return id ? user.mecha.ms?.[id] : undefined;
  }

  /** The battle mecha first, then by quality and score. */
  mss(isSorted: boolean, template = 0): MechaVo[] {
    // Ordering by id first gives a stable base: toSorted keeps this order for mechas with equal
    // sort keys.
    const owned = Object.values(user.mecha.ms ?? {})
      .filter(({ tid }) => !template || tid === template)
      .toSorted((a, b) => a.id - b.id);
    if (!isSorted) return owned;
    // Keys are worked out once per mecha, since the comparator runs many times and each key needs
    // a score.
    const keys = new Map(owned.map((mecha) => [mecha, this.getSort(mecha)]));
    return owned.toSorted((a, b) => keys.get(a)! - keys.get(b)!);
  }

  /**
   * The smallest key comes first. Template 50001 with quality 4 and score 30 gives 50001 - 400 -
   * 30 = 49571; in battle the same mecha gets -99950429. The template id counts too, so one
   * quality step outweighs an id gap of less than 100.
   */
  getSort(mecha: MechaVo): number {
    const { id, quality } = templateOf(mecha);
    return id - 100 * quality - MechaUtils.getMechaScore(mecha.id) - (mecha.id === user.mecha.bm ? IN_BATTLE : 0);
  }

  getMsDataVosByTid = (template: number): MechaVo[] => this.mss(false, template);
  /**
   * Uses ?? so that level 0 is kept and not mistaken for an inactive book.
   */
  getBsDataVo = (group: number): number => user.mecha.bs?.[group] ?? NOT_ACTIVE;

  get isHasMs(): boolean {
    return this.mss(false).length > 0;
  }

  get hasBmMecha(): boolean {
    return Boolean(user.mecha.bm);
  }

  isHasMechaByTid = (template: number): boolean => this.getMsDataVosByTid(template).length > 0;
  /**
   * The leading 0 covers a template the player doesn't own: Math.max without arguments would be
   * -Infinity.
   */
  findMechaMaxStar = (template: number): number => Math.max(0, ...this.getMsDataVosByTid(template).map(({ sr = 0 }) => sr));

  // --- what is shown ---

  @action setMechaId(id: number): void {
    this.uid = id;
    // The chosen talent's key contains the former mecha's id, so it can't outlive the switch.
    this.clearSkillData();
  }

  /**
   * Mecha 12 with talent 7 becomes "12_7"; the mecha's id is needed because several mechas may
   * know the same talent.
   */
  @action setMechaSkillId(mecha: number, talent: number): void {
    this.mechaSkillId = `${mecha}_${talent}`;
  }

  @action clearSkillData(): void {
    this.mechaSkillId = '';
  }

  @action setCurComposeType(tab: number): void {
    this.curComposeType = tab;
  }

  isMechaOpen(isTelling: boolean): boolean {
    return checkSystemOpenCondition(SYSTEM, isTelling);
  }

  jumpToView(page: number = MECHA_PAGE1): void {
    // Passes true for isTelling, whereas the red dots ask with false.
    if (!this.isMechaOpen(true)) return;
    // a window that is still on its way takes the page from here
    this.setTargetIndex(page);
    const window = raise('MechaMainView');
    if (window) window.selectView(page);
    else void openView('MechaMainView');
  }

  setTargetIndex(page: number): void {
    this.curIndex = page;
  }

  /**
   * Shows the battle mecha if there is one, otherwise the best by getSort. Without mechas the
   * shown id stays as it was.
   */
  setFirstMechaId(): void {
    const [first] = this.mss(true);
    if (first) this.setMechaId(first.id);
  }

  /**
   * Picks the talent in the first slot. An unknown mecha or an empty first slot clears the choice;
   * uid is left alone.
   */
  setSelectMechaSkillId(id: number): void {
    const mecha = this.getMsDataVo(id);
    const [first] = mecha ? this.mechaSkillShowList(mecha) : [];
    if (first?.ts) this.setMechaSkillId(id, first.ts);
    else this.clearSkillData();
  }

  /** The window has other tabs while the player owns no mecha: it opens anew when that changes. */
  resetViewState(isRemoved: boolean): void {
    // Must run after user.mecha.ms has changed: the tabs differ just when the last mecha has gone
    // (0 left) or the first has come (1 owned). Going from 1 to 2 mechas changes nothing and
    // returns here.
    const count = this.mss(false).length;
    if (!viewOf('MechaMainView') || count !== (isRemoved ? 0 : 1)) return;
    closeView('MechaMainView');
    // Talent and inherit choices may still point to mechas that are gone, so they are dropped
    // before the window opens again.
    if (isRemoved) {
      this.clearSkillData();
      this.clearInheritData();
    }
    // After a first mecha the player returns to the compose page, which exists in both sets of
    // tabs.
    this.jumpToView(isRemoved ? MECHA_PAGE1 : MECHA_PAGE5);
  }

  openComposeShowView(shown: MechaComposeShowData): void {
    void openView('MechaComposeShowView', shown);
  }

  openInheritView(mid: number): void {
    // An unknown mecha counts as one without talents. The battle mecha is refused because it can't
    // take part in inheriting; inheritViewLists leaves it out as well.
    if (!this.getMsDataVo(mid)?.ts?.length) ToastUtils.show(Text.noTalents);
    else if (mid === user.mecha.bm) ToastUtils.show(Text.inBattle);
    else void openView('MechaInheritShowView', { mid });
  }

  // --- tabs ---

  get btnTabDatas(): MechaTabEntry[] {
    const compose = { id: MECHA_PAGE5 as number, name: i18n(Text.compose) };
    // Without a mecha the other pages have nothing to show, so composing is the single tab.
    // btnTabReds follows the same rule to keep ids matched.
    if (!this.isHasMs) return [compose];
    const names = [[MECHA_PAGE1, Text.window], [MECHA_PAGE2, Text.level], [MECHA_PAGE3, Text.star], [MECHA_PAGE4, Text.skill]] as const;
    return [...names.map(([id, text]) => ({ id: id as number, name: i18n(text) })), compose];
  }

  @computed get btnTabReds(): MechaTabRed[] {
    const compose = { id: MECHA_PAGE5 as number, redFlag: this.canCompose };
    if (!this.isHasMs) return [compose];
    const flags = [false, this.canUp, this.canStar, this.canLearn];
    // The array index serves as page id, so the order of flags must follow MECHA_PAGE1 to
    // MECHA_PAGE4, which are 0 to 3.
    return [...flags.map((redFlag, id) => ({ id, redFlag })), compose];
  }

  getFragmentCtor = (page: number): FragmentClass => MechaViewModel.pages[page];

  isShowHead(page: number): boolean {
    return page !== MECHA_PAGE5 && this.isHasMs;
  }

  /** The scene behind a page. */
  changeBg(page: number): string {
    // The compose scene depends on the inner tab and also stands in for every page while no mecha
    // is owned. Pages beyond MECHA_PAGE5 get an empty name.
    const compose = this.curComposeType === MECHA_COMPOSE1 ? Scene.compose : Scene.decompose;
    if (page === MECHA_PAGE5 || !this.isHasMs) return compose;
    return page < MECHA_PAGE5 ? Scene.pages : '';
  }

  get btnComposeTabDatas(): MechaTabEntry[] {
    return [
      { id: MECHA_COMPOSE1, name: i18n(Text.composeTab), tabBtnData: { ...COMPOSE_TAB, isRed: this.canCompose } },
      { id: MECHA_COMPOSE2, name: i18n(Text.decomposeTab), tabBtnData: { ...COMPOSE_TAB, isRed: false } },
    ];
  }

  get skillBookBtnTabDatas(): MechaTabEntry[] {
    // The tabs share one BOOK_TAB object, so changing it through one tab would change them all.
    return Text.books.map((text, id) => ({ id, name: i18n(text), tabBtnData: BOOK_TAB }));
  }

  /**
   * Groups without colours of their own fall back to OTHER_BOOK; index 0 is the bright variant, 1
   * the dim one.
   */
  getMechaBookTxtColor(group: number, isBright: boolean): string {
    return (BOOK_COLOURS[group] ?? OTHER_BOOK)[isBright ? 0 : 1];
  }

  // --- talents ---

  mechaSkillShowList(mecha: MechaVo, canClick = true, kind = 1, canLock = false): MechaSkillSlotData[] {
    // Kind 1 shows the talents the mecha has, another kind those that wait for a decision. The
    // template's number sets the length: with 4 slots and talents [7, 9] the result is two filled
    // entries and two empty ones, which carry no click or lock flags.
    const talents = (kind === 1 ? mecha.ts : mecha.rts) ?? [];
    return Array.from({ length: Number(templateOf(mecha).number) }, (_, slot) => (talents[slot]
      ? { star: mecha.sr ?? 0, ts: talents[slot], dataVo: mecha, canClick, hasTalent: true, canLock }
      : { dataVo: mecha, hasTalent: false }));
  }

  /** The first talent that a relearn has changed. */
  getNewSkillId({ ts = [], rts = [] }: MechaVo): { oldSkillId: number; newSkillId: number; index: number } {
    // With ts [7, 9] and rts [7, 12] this finds index 1, so 9 is the old talent and 12 the new
    // one. If rts is longer than ts, the old id is 0; if nothing is new, the index is -1.
    const index = rts.findIndex((talent) => !ts.includes(talent));
    return index < 0 ? { oldSkillId: 0, newSkillId: 0, index } : { oldSkillId: ts[index] ?? 0, newSkillId: rts[index], index };
  }

  isSkillLock = ({ ls = [] }: MechaVo, talent: number): boolean => ls.includes(talent);

  isSkillAllLock(mecha: MechaVo): boolean {
    // When some slots must stay unlocked, locking all of them is impossible, so counting isn't
    // needed.
    if (prohibited() > 0) return false;
    return (mecha.ts ?? []).filter((talent) => this.isSkillLock(mecha, talent)).length === Number(templateOf(mecha).number);
  }

  /**
   * With 4 slots and 1 prohibited, a mecha with 2 locks may take a third, but with 3 it may not
   * take another.
   */
  canSkillLock = (slots: number, locked: number): boolean => locked < slots - prohibited();

  /**
   * The price depends on how many talents are locked already: with none locked the first entry of
   * the cell applies, with one the second. Past the end of the list it is undefined, and
   * mechaLockSkill then asks without naming a price.
   */
  getSkillLockNeed(locked: number): KeyValue | undefined {
    const cost = MechaConfig.getInitValue('lockCost').split(';')[locked];
    return cost ? GameUtils.str2kv1(cost) : undefined;
  }

  getSkillViewShowList(qualities: readonly number[]) {
    // An empty choice of qualities means no filter. Higher quality comes first, and ids decide
    // between equals.
    return MechaConfig.getMechaTalents()
      .filter(({ quality }) => !qualities.length || qualities.includes(quality))
      .toSorted((a, b) => b.quality - a.quality || a.id - b.id);
  }

  getSkillChooseBox(): { i: number; id: number; c: string }[] {
    // Counts are strings, and '0' is truthy, hence the comparison as numbers. The index i is given
    // after filtering, so it runs without gaps.
    return idsOf(MechaConfig.getInitValue('OptionalItem'), ',')
      .map((id) => ({ id, c: user.bag.getCount(id) }))
      .filter(({ c }) => Number(c) !== 0)
      .map((item, i) => ({ i, ...item }));
  }

  parseMultChooseBox(box: ItemRow): BoxOption[] {
    return optionsOf(box);
  }

  canUseSkillBook(id: number, item: number): boolean {
    // An item that no talent names is not held back here; a book is refused just when the mecha
    // already knows its talent.
    const taught = talentOf(item);
    return !taught || !this.getMsDataVo(id)?.ts?.includes(taught.id);
  }

  /** Nobody loses a better talent by habit. It is not always known which of the old ones goes. */
  replace(old: readonly number[], taken: number, replace: () => unknown): unknown {
    // The taken talent leads the list so that one lookup serves all; every id must be in the
    // talent table, or the destructuring fails.
    const [{ name, quality }, ...talents] = [taken, ...old].map((id) => MechaConfig.getMechaTalentVo(id)!);
    const better = talents.filter((talent) => talent.quality > quality).map((talent) => ColorUtils.getColorTxtByQuality(talent.name, talent.quality));
    // Equal quality raises no question, since just strictly better talents were collected. The
    // action then runs at once; otherwise it runs from the confirm callback.
    if (!better.length) return replace();
    const tipStr = i18n(old.length > 1 ? Text.mayReplace : Text.replaces, better.join('、'), ColorUtils.getColorTxtByQuality(name, quality));
    return CommonUtils.showCommonTipView({ tipStr, tipAlign: 'center', tipStrLineH: 20, okCallBack: replace });
  }

  /** A book takes the place of any talent that isn't locked, once there is no other place. */
  teach(id: number, item: number, teach: () => unknown): unknown {
    const mecha = this.getMsDataVo(id);
    const taught = talentOf(item);
    // Without a known mecha or a taught talent there is nothing to compare, so the action goes
    // ahead without a question.
    if (!mecha || !taught) return teach();
    const { ts = [], ls = [] } = mecha;
    const isFull = ts.length >= Number(templateOf(mecha).number);
    // Talents [7, 9, 12] in 3 slots with 9 locked put 7 and 12 at risk. While a slot is free the
    // list is empty, and replace asks nothing.
    return this.replace(isFull ? ts.filter((talent) => !ls.includes(talent)) : [], taught.id, teach);
  }

  /**
   * Shows the first price if the player can pay it, else the alternative, even if that can't be
   * paid either. With prices 2:5 and 3:6 and four of item 2, it shows 3:6. At least one price must
   * exist.
   */
  getLearnCostShow(kind: number): KeyValue {
    const [first, second] = MechaUtils.getLearnSkillCost(kind);
    return ItemUtils.isEnough(first.k, first.v) ? first : second ?? first;
  }

  // --- composing, taking apart, inheriting ---

  createMechaItem(mecha: MechaVo): MechaDecomposeEntry {
    const { lv, sr, id, back } = mecha;
    return { itemData: templateOf(mecha) as ItemRow, isBottom: true, extra: { lv, star: sr, uid: id, back } };
  }

  /**
   * The battle mecha is never offered. Unlike in getSkillViewShowList, an empty choice of
   * qualities gives an empty list.
   */
  getDeComposeViewLists(qualities: readonly number[]): MechaDecomposeEntry[] {
    return this.mss(true)
      .filter((mecha) => mecha.id !== user.mecha.bm && qualities.includes(templateOf(mecha).quality))
      .map((mecha) => this.createMechaItem(mecha));
  }

  /** What taking mechas apart returns, as cells write it. */
  getDeComposeGainList(entries: readonly Marked[], isMarkedOnly: boolean): string {
    // With isMarkedOnly false every entry counts, marked or not. Each one returns the fragments
    // that composing it takes, plus its own back list; the sums 5:30 and 6:2 are written as
    // "5:30;6:2".
    const gains = entries.filter(({ isSel }) => isSel || !isMarkedOnly).flatMap(({ vo }) => {
      const { fragment, compose } = MechaConfig.getMechaBaseVo(vo.itemData!.id)!;
      return [{ k: fragment, v: compose }, ...(vo.extra.back ?? [])];
    });
    return GameUtils.sumListStrItem(gains).map(({ k, v }) => `${k}:${v}`).join(';');
  }

  get inheritViewLists(): MechaVo[] {
    // The first slot is the giver, who can't receive from itself. A receiver already chosen stays
    // in the list.
    const [giver] = this.inheritSelects;
    return this.mss(true).filter(({ id }) => id !== user.mecha.bm && id !== giver?.id);
  }

  /** A mecha is in one slot at most. */
  @action setInheritSelect(mecha: MechaVo, slot: number): void {
    // Slots count from 1, places from 0. A mecha that sits in slot 1 and is chosen for slot 2
    // leaves slot 1 empty. Building a new array makes the observable field change, so observers
    // notice.
    this.inheritSelects = this.inheritSelects.map((held, place) => {
      if (place === slot - 1) return mecha;
      return held?.id === mecha.id ? undefined : held;
    });
  }

  @action clearInheritData(): void {
    this.inheritSelects = [undefined, undefined];
  }

  get canInherit(): boolean {
    return this.inheritSelects.every(Boolean);
  }

  // --- books ---

  get bookShowList() {
    const rows = MechaConfig.getMechaBooks();
    // Keeps the first row of each group in table order: groups 101, 101, 102 leave the first and
    // third rows.
    return rows.filter(({ groupid }, place) => rows.findIndex((row) => row.groupid === groupid) === place);
  }

  isBookAcitive = (group: number): boolean => this.getBsDataVo(group) !== NOT_ACTIVE;

  canBookAcitive(group: number): boolean {
    // Activation looks at the first two mechas named in the level 0 row. isHasMechaByTid can be
    // passed bare because it is an arrow property and keeps its this.
    const templates = idsOf(MechaConfig.getMechaBookVo(group, 0)?.mechaid).slice(0, 2);
    return !this.isBookAcitive(group) && templates.every(this.isHasMechaByTid);
  }

  isBookMaxLv = (group: number, level: number): boolean => !MechaConfig.getMechaBookVo(group, level + 1);

  /**
   * Each mecha named by the next level needs enough stars on its best copy, and at least one. For
   * mechastar 2, a best copy with 3 stars passes and one with 1 fails. For an inactive book, level
   * -1 leads to row 0.
   */
  canBookUp(group: number, level: number): boolean {
    const next = MechaConfig.getMechaBookVo(group, level + 1);
    return next !== undefined && idsOf(next.mechaid).every((template) => {
      const stars = this.findMechaMaxStar(template);
      return stars > 0 && stars >= next.mechastar;
    });
  }

  /**
   * A book that isn't active can light up through activation alone; the level check applies after
   * that.
   */
  singleBookCanUp(group: number, level: number): boolean {
    return this.canBookAcitive(group) || (this.isBookAcitive(group) && this.canBookUp(group, level));
  }

  // --- red dots ---

  singleCanUp(level: number, template: number): boolean {
    // The price is that of the next level, so the top level is ruled out first; a missing price
    // also means no.
    if (level >= MechaConfig.upgrade_max) return false;
    const [cost] = MechaUtils.getMechaUpNeed(level + 1, template);
    return cost !== undefined && ItemUtils.isEnoughPlusBox(cost.k, cost.v);
  }

  singleCanStar(stars: number, template: number): boolean {
    const { starmax, fragment } = MechaConfig.getMechaBaseVo(template)!;
    if (stars >= starmax) return false;
    return ItemUtils.isEnoughPlusBox(fragment, MechaUtils.getMechaStarNeed(stars, template));
  }

  /**
   * The dots for levels, stars and talents look at the battle mecha; with none in battle they stay
   * off.
   */
  @computed get canUp(): boolean {
    const mecha = this.#battleMecha;
    return mecha !== undefined && this.singleCanUp(mecha.lv ?? 0, mecha.tid);
  }

  @computed get canStar(): boolean {
    const mecha = this.#battleMecha;
    return mecha !== undefined && this.singleCanStar(mecha.sr ?? 0, mecha.tid);
  }

  @computed get canLearn(): boolean {
    const mecha = this.#battleMecha;
    // Full slots switch the dot off, although a book could still replace an unlocked talent.
    if (!mecha || (mecha.ts ?? []).length >= Number(templateOf(mecha).number)) return false;
    return this.getSkillChooseBox().some(({ id }) => this.canUseSkillBook(mecha.id, id));
  }

  @computed get canCompose(): boolean {
    // Lights for templates the player doesn't own yet; enough fragments for a duplicate give no
    // dot.
    return MechaConfig.getMechaBases().some(({ id, fragment, compose }) =>
      !this.isHasMechaByTid(id) && ItemUtils.isEnough(fragment, compose));
  }

  @computed get bookCanUp(): boolean {
    return this.bookShowList.some(({ groupid }) => this.singleBookCanUp(groupid, this.getBsDataVo(groupid)));
  }

  @computed get isShowMechaRedDots(): boolean {
    return this.isMechaOpen(false) && (this.canUp || this.canStar || this.canLearn || this.canCompose || this.bookCanUp);
  }

  // --- what the player does ---

  mechaBattle = (id: number): Promise<void> => user.mecha.mechaBattle(id);
  mechaRecast = (id: number): Promise<void> => user.mecha.mechaRecast(id);
  mechaStarUp = (id: number): Promise<void> => user.mecha.mechaStarUp(id);
  mechaActBook = (group: number): Promise<void> => user.mecha.mechaActBook(group);
  mechaUseSkillBook = (id: number, item: number): Promise<void> => user.mecha.mechaUseSkillBook(id, item);
  mechaInherit = (from: number, to: number): Promise<void> => user.mecha.mechaInherit(from, to);

  /** It is decided at once: the window may close, and the next lesson begin, before the reply is there. */
  mechaSkillChange(id: number, option: number): Promise<void> {
    // Cleared before the request, so that the next lesson isn't blocked by the running one.
    this.learnState = 0;
    // Kept as text, because the contents are compared and a reply may bring another array. A
    // different result that arrives meanwhile still counts as undecided.
    this.#decided = String(this.getMsDataVo(id)?.rts);
    return this.#settle(id, user.mecha.mechaSkillChange(id, option)).finally(() => (this.#decided = ''));
  }

  /** Nothing else can be learnt until the player has decided on the result. */
  async mechaLearnSkill(id: number, kind: number): Promise<void> {
    // Set before sending, so the block holds while the reply is on its way. If the request fails,
    // #settle corrects the state and throws, and the line after the wait is skipped.
    this.learnState = 1;
    await this.#settle(id, user.mecha.mechaLearnSkill(id, kind));
    // the window may have opened anew meanwhile
    this.readLearnState(id);
  }

  /** A result waits for players to keep it or to forget it: they have seen it, and haven't said so yet. */
  isUndecided(id: number): boolean {
    const result = this.getMsDataVo(id)?.rts;
    return this.learnState === 1 && Boolean(result?.length) && String(result) !== this.#decided;
  }

  /**
   * Derives the state from the data: a result that is present means a decision is due.
   */
  readLearnState(id: number): void {
    this.learnState = this.getMsDataVo(id)?.rts?.length ? 1 : 0;
  }

  /** Raises a mecha, or leads to what that costs. */
  mechaLvUp(id: number, option: number, level: number, template: number): Promise<void> | undefined {
    if (this.singleCanUp(level, template)) return user.mecha.mechaLvUp(id, option);
    // Reached when the level can't be paid or is the highest. At the highest no price is looked
    // up, so neither supply nor tip appears. The undefined result tells callers that no request
    // was sent.
    const [cost] = level < MechaConfig.upgrade_max ? MechaUtils.getMechaUpNeed(level + 1, template) : [];
    if (cost) openSupply(cost, Text.lacks);
    return undefined;
  }

  mechaCompose(template: number, count: number): Promise<void> | undefined {
    const { fragment, compose } = MechaConfig.getMechaBaseVo(template)!;
    return CommonUtils.computedGoods(fragment, compose) ? user.mecha.mechaCompose(template, count) : undefined;
  }

  /** Locks a talent, or unlocks it again. */
  mechaLockSkill(mecha: MechaVo, talent: number): void {
    // Works while a talent is chosen; without a choice it ends silently.
    if (!this.mechaSkillId) return;
    const locked = mecha.ls?.length ?? 0;
    const slots = Number(templateOf(mecha).number);
    const isLocked = this.isSkillLock(mecha, talent);
    // The limit concerns new locks, so unlocking passes at any count. At 4 slots, 1 prohibited and
    // 3 locked, the tip shows 4 - 3 = 1, the number that has to stay open.
    if (!isLocked && !this.canSkillLock(slots, locked)) {
      ToastUtils.showTipsDownToUp(i18n(Text.lockLimit, slots - locked));
      return;
    }
    const cost = isLocked ? undefined : this.getSkillLockNeed(locked);
    const tipStr = cost ? i18n(Text.lockFor, `${cost.v}${ItemConfig.getData(cost.k)?.name}`) : i18n(Text.lock);
    CommonUtils.showCommonTipView({
      tipStr, tipAlign: 'center', tipStrLineH: 20, okCallBack: () => user.mecha.mechaLockSkill(mecha.id, talent),
    });
  }

  mechaDeCompose(entries: readonly Marked[]): void {
    // Collects the mechas' own ids, sent joined as in "3;8". An empty list and a list without
    // marks get different tips.
    const marked = entries.filter(({ isSel }) => isSel).map(({ vo }) => vo.extra.uid);
    if (!entries.length) ToastUtils.show(Text.nothing);
    else if (!marked.length) ToastUtils.show(Text.noneMarked);
    else {
      CommonUtils.showCommonTipView({
        tipStr: i18n(Text.decompose), tipAlign: 'center', tipStrLineH: 15, okCallBack: () => user.mecha.mechaDeCompose(marked.join(';')),
      });
    }
  }

  async #settle(id: number, request: Promise<void>) {
    try {
      await request;
    } catch (error) {
      // On failure the state goes back to what the data says, which undoes the value set before
      // sending.
      this.readLearnState(id);
      // what nobody answered may have been done all the same
      if ((error as Refusal).state === CODE_TIMEOUT) this.learnState = 1;
      // learnState isn't observable, so views have to be told after the correction. Rethrowing
      // leaves the error to the caller.
      user.mecha.notify();
      throw error;
    }
  }

  get #battleMecha() {
    return this.getMsDataVo(user.mecha.bm);
  }
}

/** Talents that can never be locked. */
const prohibited = () => Number(MechaConfig.getInitValue('prohibit')) || 0;

/** A box that holds what is missing, or where it comes from. */
export function openSupply({ k, v }: KeyValue, tip?: number): void {
  // Asks for at least 1: needing 5 and having 2 gives 3, while having 7 would give -2 and becomes
  // 1.
  const missing = Math.max(Number(BigNumUtils.minus(v, user.bag.getCount(k))), 1);
  ItemUtils.useItemBox(k, v, missing, true, { titleStr: i18n(Text.window) });
  if (tip) ToastUtils.show(tip);
}
