import { action, computed, observable } from 'mobx';
import { GameData } from '../../core/GameData.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { mergeAward2 } from '../../core/items/awards.ts';
import { RecruitKind } from '../../core/kinds/featureKinds.ts';
import { HeroCamp } from '../../core/kinds/heroKinds.ts';
import { HeroConst } from '../../core/kinds/HeroConst.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { services } from '../../core/services.ts';
import { isStillHere } from '../../core/socket.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { inTurn, readBeforeFight } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { closeView, isOpenOrComing, openView, raise, type ViewName, viewOf } from '../../core/views.ts';
import { App } from '../../framework/App.ts';
import { singleton } from '../../framework/singleton.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { RecruitConfig } from './RecruitConfig.ts';

/** A result on its way to the screens that show it. */
export interface RecruitShow {
  /** What it has brought. */
  ob: AwardEntry[];
  /** Heroes among the awards. */
  sp?: number[];
  titleImg: string;
  isSort: boolean;
  desc: string;
}

/** Heroes to be presented, with the awards that brought them. */
export interface NewHeroes {
  /** The heroes. */
  sp: number[];
  /** What it has brought. */
  ob?: AwardEntry[];
  isSort: boolean;
  /** Nobody has called them: they join between two levels. */
  isArrival?: boolean;
}

export interface CampCard {
  id: number;
  isCur: boolean;
  isSelect: boolean;
}

const { NORMAL, CAMP } = RecruitKind;
const SYSTEM = 14;
const SHOP_PAGE = 1001;
const TITLE = 'xykt_fonts_gxhd_png';
const Text = { isCurrent: 516, lacking: 521, atLimit: 523, change: 526, question: 527 } as const;
const PANELS: Readonly<Record<number, ViewName>> = { [NORMAL]: 'RecruitNormalView', [CAMP]: 'RecruitCampView' };
/** What differs between the modes. */
const MODES = {
  [NORMAL]: { item: 'normalItem', discount: 'normalDiscount', limit: 'recruitLimit', precious: 'normalPreciousTime', count: 'tc', most: 'normalMax' },
  [CAMP]: { item: 'countryItem', discount: 'countryDiscount', limit: 'campLimit', precious: 'countryPreciousTime', count: 'tt', most: 'campMax' },
} as const;
export type Mode = keyof typeof MODES;

const setting = RecruitConfig.getInitValue;

/** What recruiting costs and allows, which mode shows, and how results come to the player. */
export class RecruitViewModel extends ViewModel {
  @observable private accessor mode: number | undefined;
  @observable accessor curPreIndex = 0;
  @observable accessor campId: number | undefined;
  /** Heroes who have joined without a recruit, such as after a level, and wait to be presented. */
  #arrived: number[] = [];
  /** What the last recruits have shown: the news of who came with them may follow. */
  #seen: readonly AwardEntry[] = [];
  /** Results that lines have told. */
  readonly #told = new WeakSet<AwardEntry[]>();

  static getInst(): RecruitViewModel {
    return singleton(RecruitViewModel);
  }

  @computed get currentType(): number | undefined {
    return this.mode;
  }

  get isSlipAnim(): boolean {
    return user.recruit.isSlipAnim;
  }

  /** Opens the recruit screen; once the free recruit is used, on the camp's page. */
  jumpToView(kind: number = NORMAL, showTip = true): void {
    if (!checkSystemOpenCondition(SYSTEM, showTip)) return;
    const target = user.recruit.dailyFree > 0 ? CAMP : kind;
    const view = raise('RecruitMainView');
    if (view) {
      view.selectView(target);
      return;
    }
    this.setTargetIndex(target);
    void openView('RecruitMainView');
  }

  /** Without a camp there is no camp page yet. */
  @action setTargetIndex(kind: number): void {
    this.mode = kind === CAMP && user.recruit.freeChange <= 0 ? NORMAL : kind;
  }

  /** The view of the open tab. */
  get page(): BaseUiView | undefined {
    return this.mode === undefined ? undefined : viewOf(PANELS[this.mode]);
  }

  @action changeView(kind: number): number | undefined {
    if (!this.dealChangeView(kind)) return this.mode;
    const before = this.mode;
    if (before !== undefined && before !== kind) this.dealChangeView(before, false);
    this.mode = kind;
    return kind;
  }

  dealChangeView(kind: number, open = true): boolean {
    const panel = PANELS[kind];
    if (!panel) return false;
    if (open) void openView(panel);
    else closeView(panel);
    return true;
  }

  // --- costs and limits ---

  /** The ticket of a mode, and how many of them so many draws cost: only several at once are cheaper. */
  costOf(mode: Mode, draws: number, isDiscounted = true): KeyValue {
    const { k, v } = keyValues.str2kv1(setting(MODES[mode].item));
    const discount = Number(setting(MODES[mode].discount));
    if (draws === 1 || !isDiscounted || discount <= 0) return { k, v: v * draws };
    return { k, v: Number(BigNumUtils.mult(v * draws, Math.floor((1000 * discount) / 10) / 1000)) };
  }

  /** In tenths; 0 for none. */
  discountOf = (mode: Mode): number => Number(setting(MODES[mode].discount));

  /** Draws until a precious hero is certain. */
  toPrecious(mode: Mode): number {
    const period = Number(setting(MODES[mode].precious));
    return Math.max(period - (user.recruit[MODES[mode].count] % period), 0);
  }

  limitOf(mode: Mode): [count: number, limit: number] {
    return [user.recruit[MODES[mode].most], Number(setting(MODES[mode].limit))];
  }

  normalRecruit(draws: number): Promise<void> | undefined {
    if (this.#isAtLimit(NORMAL, draws)) return undefined;
    const isFree = draws === 1 && user.recruit.dailyFree <= 0;
    return isFree || this.#hasTickets(NORMAL, draws) ? user.recruit.normalRecruit(draws) : undefined;
  }

  campRecruit(draws: number): Promise<void> | undefined {
    return !this.#isAtLimit(CAMP, draws) && this.#hasTickets(CAMP, draws) ? user.recruit.campRecruit(draws) : undefined;
  }

  /** Offers tickets, if the shop has them. */
  buyItemFunc(id: number, count: number): void {
    const item = services.shopConfig.getShopItemById(SHOP_PAGE, id);
    if (item) void openView('RecruitBuyTipView', { item, pageId: SHOP_PAGE, count });
  }

  openBuyItem(): void {
    services.fort.showBuyView(this.costOf(NORMAL, 1).k, false, true);
  }

  openCapmBuyItem(): void {
    services.fort.showBuyView(this.costOf(CAMP, 1).k, false, true);
  }

  @computed get isRed(): boolean {
    if (!checkSystemOpenCondition(SYSTEM, false)) return false;
    return user.recruit.dailyFree <= 0 || this.canPay(NORMAL, 1) || this.canPay(CAMP, 1);
  }

  /** Whether the tickets are there, without any discount: what red dots ask. */
  canPay(mode: Mode, draws: number): boolean {
    const { k, v } = this.costOf(mode, draws, false);
    return ItemUtils.isEnough(k, v);
  }

  // --- the preview of the pools ---

  readonly preTabDatas = [253, 254, 255, 256].map((id) => ({ get name() { return i18n(id); } }));

  @computed get getInitPreIndex(): number {
    return Math.max(user.recruit.pid - 1, 0);
  }

  @action changePreIndex(index: number): number {
    this.curPreIndex = index;
    return index;
  }

  @computed get preHeros() {
    const camp = this.curPreIndex + 1;
    const ofCamp = (RecruitConfig.getCampConfig(camp)?.showhero ?? '').split(',').map(Number);
    return (this.mode === NORMAL ? RecruitConfig.normalHeros : ofCamp)
      .flatMap((id) => TableReader.row('hero_base', id) ?? [])
      .filter(({ country }) => country === camp)
      .toSorted((a, b) => b.quality - a.quality || a.id - b.id)
      .map((itemData) => ({ itemData, extra: { uid: itemData.id } }));
  }

  // --- the choice of a camp ---

  @action selectCamp(camp?: number): void {
    this.campId = camp;
  }

  @computed get getSelectCamp(): number {
    return this.campId ?? HeroCamp.EMPIRE;
  }

  @computed get selectCampDatas(): CampCard[] {
    return TableReader.rows('recruit_country')
      .map(({ id }) => ({ id, isCur: id === user.recruit.pid, isSelect: id === this.getSelectCamp }));
  }

  get changeCost(): KeyValue {
    return keyValues.str2kv1(setting('countryChange'));
  }

  changeCamp(): Promise<void> | undefined {
    const camp = this.getSelectCamp;
    const { pid, freeChange } = user.recruit;
    if (camp === pid) {
      ToastUtils.showTipsDownToUp(i18n(Text.isCurrent, i18n(HeroConst.countryI18Code[camp])));
      return undefined;
    }
    if (freeChange <= 0) return user.recruit.changeCamp(camp);
    const { k, v } = this.changeCost;
    CommonUtils.showCommonTipView({
      itemLabData: { leftLab: i18n(Text.change), itemSource: ItemConfig.getData(k)?.icon ?? '', rightLab: v + i18n(Text.question) },
      tipAlign: 'center', tipStrLineH: 10, tipStrVc: -20,
      okCallBack: () => (ItemUtils.isEnough(k, v, true) ? user.recruit.changeCamp(camp) : ToastUtils.show(Text.lacking)),
    });
    return undefined;
  }

  // --- results ---

  /** Shows what recruits have brought. Heroes that came some other way have no awards: they wait for a moment of their own. */
  openRecruitShowView(sp: number[] = [], ob?: AwardEntry[]): void {
    if (ob) {
      if (isStillHere()) this.tell(this.isSlipAnim ? 'RecruitGetView' : 'RecruitEffectView', { ob, sp, titleImg: TITLE, isSort: false, desc: '' });
      else this.tellByLines(ob);
      return;
    }
    this.#arrived.push(...sp.filter((id) => !this.#seen.some((award) => bringsHero(id, award))));
    inTurn('arrival', this.openRecruitShowViewFromBattle);
  }

  /** In its window, or by lines when something else takes that away. Over the login screen nothing opens. */
  tell(name: 'RecruitEffectView' | 'RecruitGetView', result: RecruitShow): void {
    if (GameData.readyNotify) void openView(name, result, () => this.tellByLines(result.ob));
  }

  /** Once, whoever asks for it. */
  tellByLines(awards: AwardEntry[]): void {
    if (this.#told.has(awards) || !GameData.readyNotify) return;
    this.#told.add(awards);
    ItemUtils.showItems(mergeAward2(awards));
  }

  /** Who fights already needs no introduction. A level's prize has his own right behind its result. */
  readonly openRecruitShowViewFromBattle = (): unknown => {
    this.#arrived = this.#arrived.filter((one) => !user.hero.fightIds.includes(one));
    const id = this.#arrived.shift();
    if (id === undefined) return false;
    if (this.#arrived.length) inTurn('arrival', this.openRecruitShowViewFromBattle);
    readBeforeFight();
    return openView('RecruitResultPopView', { sp: [id], ob: [{ k: id, v: 1 }], isSort: false, isArrival: true });
  };

  /** Who joins with these awards shows himself before anything else tells of them. Answers nothing when nobody joins. */
  meet(awards: readonly AwardEntry[]): Promise<void> | undefined {
    // a reply that tells of somebody new often comes before he does
    const isNew = (id: number) => this.#arrived.includes(id) || (TableReader.row('hero_base', id) && !user.hero.getHero(id));
    const joined = awards.map(({ k }) => Number(k)).filter(isNew);
    if (!joined.length) return undefined;
    this.haveSeen(awards);
    return this.#introduce(joined);
  }

  async #introduce(ids: readonly number[]) {
    const scene = App.SceneMgr.getCurrScene();
    for (const id of ids) {
      // a change of scene takes him off, and nobody new comes after it
      if (App.SceneMgr.getCurrScene() !== scene) return;
      await openView('RecruitResultPopView', { sp: [id], ob: [{ k: id, v: 1 }], isSort: false });
      while (isOpenOrComing('RecruitResultPopView')) await App.TimerMgr.nextFrame();
    }
  }

  /** A window has shown them already, or lines have, or the player has looked at their page. */
  haveSeen(awards: readonly AwardEntry[]): void {
    this.#seen = awards;
    this.#arrived = this.#arrived.filter((id) => !awards.some((award) => bringsHero(id, award)));
  }

  skipAnimation(flag: number): Promise<void> {
    return user.recruit.skipAnimationReq(flag);
  }

  #isAtLimit(mode: Mode, draws: number) {
    const isAtLimit = user.recruit[MODES[mode].count] + draws > Number(setting(MODES[mode].limit));
    if (isAtLimit) ToastUtils.show(Text.atLimit);
    return isAtLimit;
  }

  #hasTickets(mode: Mode, draws: number) {
    const { k, v } = this.costOf(mode, draws);
    const held = Number(user.bag.getCount(k));
    if (held >= v) return true;
    this.buyItemFunc(k, v - held);
    return false;
  }
}

/** A hero comes as himself, or as all the fragments that he is made of. */
export function bringsHero(id: number, { k, v }: AwardEntry): boolean {
  const { fragment, compose } = HeroConfig.getHeroBaseConfig(id);
  return id === Number(k) || (fragment === Number(k) && compose <= Number(v));
}
