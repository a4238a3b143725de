/*
 * Holds the state of the workshop and decides whether goods may be taken apart or melted. Pages
 * pass in their entries; each method checks the page and the list, narrows the list to what is
 * chosen, asks where needed, and then calls `user.work`, which talks to the server. Methods for a
 * whole page show a question first and then run the plain method with `all` set. The melting flags
 * `clickRongLian` and `isSmeltAll` have to be cleared by `endSmelt` whenever melting is given up,
 * declined or refused.
 */
import { action, computed, observable } from 'mobx';
import { checkSystemOpen, checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { openView, raise } from '../../core/views.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { singleton } from '../../framework/singleton.ts';
import { HeroConfig } from '../../heroes/HeroConfig.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { gainsOf, summed, written } from './gains.ts';
import { type Offer, offersOf, resettable } from './offers.ts';
import { lookOf } from './pageLooks.ts';
import { WorkConfig } from './WorkConfig.ts';
import { WorkOpt, WorkQualityConst, WorkType } from './WorkConst.ts';

/** What a page lists. */
export interface WorkEntry {
  /**
   * Read by `chosen`, which ignores it when everything is taken.
   */
  isSel: boolean;
  /** It burns as soon as the server says so. */
  isMelted?: boolean;
  vo: Offer;
  curType: number;
  curPage: number;
}

const SYSTEM = 26;
/** From this quality on melting asks first. */
const PRECIOUS = 7;
const Text = {
  melt: 1051, takeApart: 1053, reset: 1087,
  nothingThere: 1067, noneToMelt: 1066, noneToTakeApart: 1069, noneToReset: 1074, tooMany: 1054,
  preciousMelted: 1058, preciousTakenApart: 1059, allTakenApart: 1093, fragmentsMelted: 21804,
} as const;
/** Asks before everything on a page is melted. */
const MELT_ALL: Readonly<Record<number, number>> = {
  [WorkType.WORK_EQUIP]: 1057, [WorkType.WORK_HERO]: 1071, [WorkType.WORK_DEPLOY]: 1089, [WorkType.WORK_HEROARMS]: 1090,
};
/**
 * Types that aren't listed give 0 in `getSystemIdByType`, which the tabs take as having no gate of
 * their own.
 */
const TAB_SYSTEMS: Readonly<Record<number, number>> = { [WorkType.WORK_DEPLOY]: 89, [WorkType.WORK_HEROARMS]: 90 };
const TABS = [
  { id: WorkType.WORK_EQUIP, text: 1060, normalImg: 'gzt_img_zb_png' },
  { id: WorkType.WORK_HERO, text: 21801, normalImg: 'gzt_img_yx_png' },
  { id: WorkType.WORK_DEPLOY, text: 21802, normalImg: 'gzt_img_zh_png' },
  { id: WorkType.WORK_HEROARMS, text: 21803, normalImg: 'gzt_img_wz_png' },
];

/**
 * 20 fragments of item 305 become `305:20`.
 */
const stackOf = ({ vo: { itemData, count } }: WorkEntry) => `${itemData.id}:${count}`;
/**
 * Growth data in `extra` marks a piece; a stack of fragments has none. `uidOf` relies on that, so
 * filter by `isPiece` before calling it on a mixed list.
 */
const isPiece = ({ vo }: WorkEntry) => vo.extra !== undefined;
const uidOf = ({ vo }: WorkEntry) => vo.extra!.uid!;
const isPrecious = ({ vo }: WorkEntry) => ItemConfig.getData(vo.itemData.id)!.quality >= PRECIOUS;
const chosen = (entries: readonly WorkEntry[], all: boolean) => entries.filter(({ isSel }) => all || isSel);
/** Pieces by their uid, fragments with their count. */
const meltList = (entries: readonly WorkEntry[]) =>
  entries.map((entry) => `${isPiece(entry) ? `${uidOf(entry)}:-1` : stackOf(entry)};`).join('');

/** What the workshop offers, what that brings, and what is asked before it is gone. */
export class WorkViewModel extends ViewModel {
  /** The page that the window opens on. */
  curIndex = 0;
  /** The page that the open window shows. */
  @observable accessor nextIndex = 0;
  /** Everything on the page burns, not only what is chosen. */
  isSmeltAll = false;
  /** Something burns: no page draws its list anew. */
  @observable accessor clickRongLian = false;

  static getInst(): WorkViewModel {
    return singleton(WorkViewModel);
  }

  override init(): void {
    this.clearData();
  }

  /**
   * Runs at the start and each time the window closes, so an old target doesn't carry over to the
   * next opening.
   */
  @action clearData(): void {
    this.curIndex = this.nextIndex = 0;
    this.isSmeltAll = false;
  }

  @checkSystemOpen(SYSTEM, true)
  jumpToView(type: number = WorkType.WORK_EQUIP): void {
    // An open window switches at once. Otherwise the type is left in `curIndex`, which the window
    // reads when it opens.
    const view = raise('WorkMainView');
    if (view) {
      view.selectView(type);
      return;
    }
    this.setTargetIndex(type);
    void openView('WorkMainView');
  }

  /**
   * Has no effect on a window that is already open, since that follows `nextIndex`.
   */
  setTargetIndex(type: number): void {
    this.curIndex = type;
  }

  // --- what pages are like ---

  get workTabDatas() {
    return TABS.map(({ text, ...tab }) =>
      ({ ...tab, name: i18n(text), selectImg: 'jbgj_img_xz_png', funcId: 1, isShowLab: true, isRed: false }));
  }

  get btnTabDatas() {
    return [{ id: WorkOpt.WORK_DIS, name: i18n(Text.takeApart) }, { id: WorkOpt.WORK_RONGLIAN, name: i18n(Text.melt) }];
  }

  getTabNameByType = (type: number): string[] => [this.getDisName(type), i18n(Text.melt)];
  getDisName = (type: number): string => i18n(type === WorkType.WORK_HERO ? Text.reset : Text.takeApart);

  getBtnTabReds = (type: number) => [
    { id: WorkOpt.WORK_DIS, redFlag: type === WorkType.WORK_HERO && this.isShowHeroDisRed },
    { id: WorkOpt.WORK_RONGLIAN, redFlag: false },
  ];

  /**
   * Each cell is a pair of value and text id. This list and that of `getSelectQualityI18n` keep
   * the order of the cells, so equal places belong together.
   */
  getSelectQualityTypes = (type: number, page: number): number[] => lookOf(type, page).cells.map(([value]) => value);
  getSelectQualityI18n = (type: number, page: number): number[] => lookOf(type, page).cells.map(([, text]) => text);
  getSelectQualityFirstTypes = (type: number, page: number): readonly number[] => lookOf(type, page).first;

  getDescStr = (type: number, page: number): string => i18n(lookOf(type, page).desc, WorkConfig.getInitValue('minHstar'));
  getTitleSource = (type: number, page: number): string => lookOf(type, page).title;

  /**
   * Empty when the look of the page has no tips.
   */
  getTipsStr(type: number, page: number): string {
    const { tips } = lookOf(type, page);
    return tips ? i18n(tips, WorkConfig.getInitValue('maxEquip')) : '';
  }

  /** What players read while nothing is chosen. */
  getNoneChosenStr(type: number, page: number): string {
    if (page === WorkOpt.WORK_RONGLIAN) return i18n(Text.noneToMelt);
    return i18n(type === WorkType.WORK_HERO ? Text.noneToReset : Text.noneToTakeApart);
  }

  getCanLock = (type: number, page: number): boolean => type === WorkType.WORK_HERO && page === WorkOpt.WORK_RONGLIAN;
  getDisCanAllDis = (type: number, page: number): boolean => type === WorkType.WORK_EQUIP && page === WorkOpt.WORK_DIS;
  getSystemIdByTypeAndPage = (type: number, page: number): number => lookOf(type, page).system ?? 0;
  getSystemIdByType = (type: number): number => TAB_SYSTEMS[type] ?? 0;

  // --- goods and what they bring ---

  getViewShowList = (type: number, page: number, filter: readonly number[]): Offer[] => offersOf(type, page, filter);

  /**
   * Offers become gains, gains of the same item are added up, and the result is written as text.
   * Two offers that bring `5:10` and `5:15;7:1` give `5:25;7:1`. Nothing chosen gives an empty
   * string.
   */
  getGainListByPage = (type: number, page: number, entries: readonly WorkEntry[], onlyChosen: boolean): string =>
    written(summed(gainsOf(type, page, chosen(entries, !onlyChosen).map(({ vo }) => vo))));

  /**
   * Adds up items that occur more than once in the text: `5:10;7:1;5:2` becomes `5:12;7:1`.
   */
  getSameGainList = (text: string): string => written(summed(keyValues.toPairList(text)));

  getItemLockState = (id: number): boolean => user.work.locks.includes(id);
  meltHeroLockItem = (id: number, type: number): Promise<void> => user.work.meltHeroLockItem(id, type);

  showMaxTips(): void {
    ToastUtils.showTipsDownToUp(i18n(Text.tooMany, WorkConfig.getInitValue('maxEquip')));
  }

  // --- taking apart ---

  meltResolve(type: number, page: number, entries: readonly WorkEntry[], all: boolean): unknown {
    if (page !== WorkOpt.WORK_DIS) return undefined;
    if (!entries.length) return refuse(Text.nothingThere);
    // The requests below name pieces by uid, so entries without `extra` are left out.
    const pieces = chosen(entries, all).filter(isPiece);
    const uids = pieces.map(uidOf).join();
    const { work } = user;
    const send = () => {
      // Only the request for equipment also says whether the whole page was meant.
      if (type === WorkType.WORK_EQUIP) return work.meltResolve(uids, all ? 1 : 0);
      return type === WorkType.WORK_DEPLOY ? work.meltDeployResolve(uids) : work.meltHeroArmsResolve(uids);
    };
    if (pieces.some(isPrecious)) return ask(Text.preciousTakenApart, send);
    // No pieces means an empty string of uids, so nothing is sent and the player is told.
    return uids ? send() : refuse(Text.noneToTakeApart);
  }

  /**
   * Stays silent when the page would bring nothing. After a yes, `meltResolve` can ask a second
   * time if one of the pieces is precious.
   */
  meltResolveAll(type: number, page: number, entries: readonly WorkEntry[]): unknown {
    if (page !== WorkOpt.WORK_DIS) return undefined;
    if (!entries.length) return refuse(Text.nothingThere);
    if (!this.getGainListByPage(type, page, entries, false)) return undefined;
    return ask(Text.allTakenApart, () => this.meltResolve(type, page, entries, true));
  }

  /**
   * The request takes a single hero, so of several chosen entries the last one counts. His uid is
   * his hero id, made a number here.
   */
  meltHeroResolve(page: number, entries: readonly WorkEntry[]): unknown {
    if (page !== WorkOpt.WORK_DIS) return undefined;
    if (!entries.length) return refuse(Text.nothingThere);
    const hero = chosen(entries, false).at(-1);
    return hero ? user.work.meltHeroResolve(Number(uidOf(hero))) : refuse(Text.noneToReset);
  }

  // --- melting ---

  meltSmelt(type: number, page: number, entries: readonly WorkEntry[], all: boolean): unknown {
    const { work } = user;
    // Serves equipment and commands; heroes' fragments and arms have methods of their own because
    // their requests differ.
    const send = (list: readonly WorkEntry[]) =>
      type === WorkType.WORK_EQUIP ? work.meltSmelt(meltList(list)) : work.meltDeploySmelt(meltList(list));
    return this.#melt(page, entries, all, send);
  }

  meltSmeltAll(type: number, page: number, entries: readonly WorkEntry[]): unknown {
    return this.#meltAll(type, page, entries, () => this.meltSmelt(type, page, entries, true));
  }

  /** Players can lock what they keep. Each hero grows with his fragments in many ways, so they are asked first. */
  meltHeroSmelt(type: number, page: number, entries: readonly WorkEntry[], all: boolean): unknown {
    if (page !== WorkOpt.WORK_RONGLIAN) return undefined;
    if (!entries.length) return this.#giveUp(Text.nothingThere);
    // Locked fragments drop out even when chosen. If nothing else was chosen, melting ends here.
    const list = this.#unlocked(chosen(entries, all));
    if (!list.length) return this.#giveUp(Text.noneToMelt);
    const go = () => this.#send(all, () => user.work.meltHeroSmelt(meltList(list)));
    // With `all` set, `#meltAll` has already shown the gains and asked, so there is no second
    // question.
    return all ? go() : ask(Text.fragmentsMelted, go, this.endSmelt);
  }

  meltHeroSmeltAll(type: number, page: number, entries: readonly WorkEntry[]): unknown {
    // Gains are counted and sent for unlocked fragments only, while the full list still decides
    // whether the page is empty. If everything is locked there are no gains, and `#meltAll` ends
    // without a question.
    const free = this.#unlocked(entries);
    return this.#meltAll(type, page, entries, () => this.meltHeroSmelt(type, page, free, true), free);
  }

  meltHeroArmsSmelt(_type: number, page: number, entries: readonly WorkEntry[], all: boolean): unknown {
    return this.#melt(page, entries, all, (list) => {
      // Arms and fragments travel in separate strings: uids 41 and 42 with two stacks give `41,42`
      // and `305:20;306:5`. Either string may be empty, but not both, as `#melt` refuses an empty
      // list.
      const fragments = list.filter((entry) => !isPiece(entry));
      return user.work.meltHeroArmsSmelt(list.filter(isPiece).map(uidOf).join(), fragments.map(stackOf).join(';'));
    });
  }

  meltHeroArmsSmeltAll(type: number, page: number, entries: readonly WorkEntry[]): unknown {
    return this.#meltAll(type, page, entries, () => this.meltHeroArmsSmelt(type, page, entries, true));
  }

  /** Nothing burns any more. */
  endSmelt = (): void => {
    // Being an arrow field, it keeps `this` when handed over as a callback.
    this.clickRongLian = this.isSmeltAll = false;
  };

  openTipsView(content: string, showList: readonly KeyValue[], okCallBack: () => unknown): void {
    void openView('WorkTipsView', { content, showList, okCallBack, cancelCallBack: this.endSmelt });
  }

  // --- red dots ---

  @computed get isShowHeroDisRed(): boolean {
    // A cell can stand for more than one quality, so cells are expanded before heroes are compared
    // with them.
    const cells = this.getSelectQualityTypes(WorkType.WORK_HERO, WorkOpt.WORK_DIS);
    return this.isShowHeroDisRedByQuality(cells.flatMap(WorkQualityConst.expand));
  }

  /**
   * An empty list of qualities never lights the dot. Otherwise one hero of a listed quality who
   * can be set back is enough.
   */
  isShowHeroDisRedByQuality = (qualities: readonly number[]): boolean =>
    qualities.length > 0 && resettable().some(({ id }) => qualities.includes(HeroConfig.getHeroBaseConfig(id).quality));

  get isShowRed(): boolean {
    return checkSystemOpenCondition(SYSTEM, false) && this.isShowHeroDisRed;
  }

  /**
   * The lock belongs to the item id, so it keeps a whole stack.
   */
  #unlocked = (entries: readonly WorkEntry[]) => entries.filter(({ vo }) => !this.getItemLockState(vo.itemData.id));

  #melt(page: number, entries: readonly WorkEntry[], all: boolean, send: (list: readonly WorkEntry[]) => Promise<void>): unknown {
    if (page !== WorkOpt.WORK_RONGLIAN) return undefined;
    if (!entries.length) return this.#giveUp(Text.nothingThere);
    // `list` is fixed before the question, so the request sends what was chosen when the player
    // was asked, whatever is chosen afterwards.
    const list = chosen(entries, all);
    if (!list.length) return this.#giveUp(Text.noneToMelt);
    const go = () => this.#send(all, () => send(list));
    // One precious entry is enough to ask about the whole list. Closing the question clears the
    // melting flags.
    return list.some(isPrecious) ? ask(Text.preciousMelted, go, this.endSmelt) : go();
  }

  /** Shows first what everything together brings. */
  #meltAll(type: number, page: number, entries: readonly WorkEntry[], melt: () => unknown, melted = entries): unknown {
    if (page !== WorkOpt.WORK_RONGLIAN) return undefined;
    if (!entries.length) return this.#giveUp(Text.nothingThere);
    // Reads the written gains back into pairs for the window. `melted` is what will really burn
    // and differs from `entries` only where locked fragments are left out.
    const gains = keyValues.toPairList(this.getGainListByPage(type, page, melted, false));
    // `melt` runs only after a yes; a no reaches `endSmelt` through `cancelCallBack`.
    if (gains.length) this.openTipsView(i18n(MELT_ALL[type]), gains, melt);
    else this.endSmelt();
    return undefined;
  }

  /** The page follows the event that success fires; after a refusal it has to draw by itself. */
  async #send(all: boolean, request: () => Promise<void>) {
    // Set before the request, because the success event fires while `request` is still being
    // awaited and its listeners may need to know.
    this.isSmeltAll = all;
    try {
      await request();
    } catch (error) {
      // Only failure clears the flags here; after success they stay until `endSmelt` is called.
      // The error is passed on so that the caller still learns of it.
      this.endSmelt();
      throw error;
    }
  }

  /**
   * Unlike a bare `refuse`, this also clears the melting flags, which taking apart doesn't use.
   */
  #giveUp(text: number) {
    this.endSmelt();
    return refuse(text);
  }
}

/**
 * Returns undefined so that callers can refuse and leave in one statement.
 */
function refuse(text: number): undefined {
  ToastUtils.showTipsDownToUp(i18n(text));
}

/**
 * Returns at once; the answer arrives later through the callbacks. Taking apart passes no
 * `closeCallBack`, as it has no flags to clear.
 */
function ask(text: number, okCallBack: () => unknown, closeCallBack?: () => unknown): undefined {
  CommonUtils.showCommonTipView({ tipStr: i18n(text), tipAlign: 'center', tipStrVc: -10, okCallBack, closeCallBack });
}
