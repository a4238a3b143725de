import { action, computed, observable } from 'mobx';
import { isWayOpen, route } from '../core/route.ts';
import { SceneId } from '../core/kinds/SceneId.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { App } from '../framework/App.ts';
import { debounce } from '../framework/timing/debounce.ts';
import { singleton } from '../framework/singleton.ts';
import { ViewModel } from '../framework/views/ViewModel.ts';
import { HomeBottomTab, NO_TAB } from '../core/kinds/HomeBottomTab.ts';
import { HomeMoreManager } from './HomeMoreManager.ts';

const { SHOP, BAG, BUILD, BASE, ROSTER, CULTIVATE, RECRUIT } = HomeBottomTab;
const OPEN_BASE = 3704;
export const NORMAL = 1;

/** Pictures of each button: usual, and selected. */
const ICONS: Readonly<Record<number, readonly [string, string]>> = {
  [SHOP]: ['zjm_img_sd_png', 'zjm_img_sd1_png'],
  [BAG]: ['zjm_img_ck_png', 'zjm_img_ck1_png'],
  [BUILD]: ['zjm_img_zc_png', 'zjm_img_zc1_png'],
  [BASE]: ['zjm_img_jd_png', 'zjm_img_zhc_png'],
  [ROSTER]: ['zjm_img_yx_png', 'zjm_img_yx1_png'],
  [CULTIVATE]: ['zjm_img_yc_png', 'zjm_img_yc1_png'],
  [RECRUIT]: ['zjm_img_zb_png', 'zjm_img_zb1_png'],
};

const REDS: Readonly<Record<number, () => boolean>> = {
  [SHOP]: () => services.shop.getShopUpdateHourRed,
  [BAG]: () => user.bag.bag_red,
  [BUILD]: () => services.build.isRed,
  [ROSTER]: () => services.hero.isRed,
  [CULTIVATE]: () => HomeMoreManager.getInst().isShowCultivateRed,
  [RECRUIT]: () => services.recruit.isRed,
};

/** Places that open some time, by the button that leads there. */
const WAYS: Readonly<Record<number, number>> = { [BUILD]: 1101, [ROSTER]: 201, [RECRUIT]: 1401 };

/** Behind the others the army can be made stronger, for what that costs. */
const GIFTS: typeof REDS = { [BAG]: () => user.bag.bag_red, [RECRUIT]: () => user.recruit.dailyFree <= 0 };

/** What the bottom bar shows, and the way between the idle battle, the base and a running report. */
export class HomeViewModel extends ViewModel {
  @observable accessor _curClickId: number | undefined;
  @observable accessor _baseOrHomeObser = 0;
  /** What is open, in its order: with the last one closed, the one before is selected again. */
  clickIdList: number[] = [];
  /** The report shows, and not the base. */
  baseOrBattle = true;

  static getInst(): HomeViewModel {
    return singleton(HomeViewModel);
  }

  @action override init(): void {
    this.baseOrBattle = true;
    this.clickIdList = [];
  }

  /** The button for whatever makes the army stronger opens a menu: there is more than one thing behind it. */
  get hasMore(): boolean {
    return HomeMoreManager.getInst().getOpenMoreList().length > 1;
  }

  /** The base doesn't show: reports and wars also lead there and away, without a word to the bottom bar. */
  get baseOrIdle(): boolean {
    return App.SceneMgr.getCurrScene() !== SceneId.HOME;
  }

  @debounce(300) switchBaseIdle(): void {
    if (services.reportPlayer.playingState) this.#switchBaseReport();
    else if (this.baseOrIdle) route(OPEN_BASE);
    else this.openIdle();
    this.addBaseOrHomeObser();
  }

  openIdle(): void {
    App.SceneMgr.runScene(SceneId.IDLE);
    this.restCurClickId(BASE);
    this.setCurClickId(NO_TAB);
    this.addBaseOrHomeObser();
  }

  openBase(): void {
    this.baseOrBattle = false;
    App.SceneMgr.runScene(SceneId.HOME);
    this.restCurClickId(NO_TAB);
    this.setCurClickId(BASE);
    this.addBaseOrHomeObser();
  }

  setBaseOrBattle(flag: boolean): void {
    this.baseOrBattle = flag;
  }

  /** A screen has opened: its button is selected. */
  @action setCurClickId(id: number): void {
    this._curClickId = id;
    if (!this.clickIdList.includes(id)) this.clickIdList.push(id);
  }

  restCurClickId(id: number): void {
    const index = this.clickIdList.indexOf(id);
    if (index >= 0) this.clickIdList.splice(index, 1);
    if (this.curClickId === id) this.setCurClickId(this.clickIdList.at(-1) ?? NO_TAB);
  }

  /** A fight also leads away from the base, without a word to the bottom bar. */
  @computed get curClickId(): number | undefined {
    return this._curClickId === BASE && this.baseOrIdle ? NO_TAB : this._curClickId;
  }

  @computed get baseOrHomeObser(): number {
    return this._baseOrHomeObser;
  }

  @action addBaseOrHomeObser(): void {
    this._baseOrHomeObser++;
  }

  getBtnIcon(id: number, kind: number): string {
    return ICONS[id]?.[kind === NORMAL ? 0 : 1] ?? '';
  }

  getBtnRed(id: number): boolean {
    return REDS[id]?.() ?? false;
  }

  isLocked(id: number): boolean {
    return !isWayOpen(WAYS[id]);
  }

  /** Whether something free waits behind a button. */
  isGift(id: number): boolean {
    return GIFTS[id]?.() ?? false;
  }

  #switchBaseReport() {
    if (this.baseOrBattle) {
      route(OPEN_BASE);
      return;
    }
    App.SceneMgr.runScene(SceneId.BATTLE);
    this.baseOrBattle = true;
  }
}
