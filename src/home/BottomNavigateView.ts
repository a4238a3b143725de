import { route } from '../core/route.ts';
import { SceneId } from '../core/kinds/SceneId.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { closeView, isOpenOrComing, isSeenSince, isShown, openView, type ViewName, viewOf } from '../core/views.ts';
import { isUnderFinger } from '../engine/display/hits.ts';
import { handOn, renew } from '../engine/display/taps.ts';
import type { FingerEvent } from '../engine/events.ts';
import { host } from '../engine/host.ts';
import { now } from '../engine/loop.ts';
import { observer } from '../engine/state.ts';
import { stopTweens } from '../engine/animation/tweens.ts';
import { App } from '../framework/App.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import { UIUtils } from '../ui/UIUtils.ts';
import { Layer } from '../ui/views/Layer.ts';
import { UIView } from '../ui/views/UIView.ts';
import { BottomBtnItem } from './BottomBtnItem.ts';
import { HomeBottomTab } from '../core/kinds/HomeBottomTab.ts';
import { HomeViewModel, NORMAL } from './HomeViewModel.ts';

const { SHOP, BAG, BUILD, BASE, ROSTER, CULTIVATE, RECRUIT } = HomeBottomTab;
const COMMANDER = 251;
const BACK_TO_REPORT = 'zjm_img_cfzd_png';
const JUMP = { height: -12, ms: 90 };
/** Who taps another button so soon has only passed by this one's page. */
const PASSES_MS = 600;

const MENU = 'BottomMoreView';
const WINDOWS: Readonly<Record<number, readonly ViewName[]>> = {
  [SHOP]: ['ShopMainView'], [BAG]: ['BagView'], [BUILD]: ['EquipMainView'], [ROSTER]: ['HeroMainView'],
  [CULTIVATE]: [MENU, 'HeroAvatarUpView'], [RECRUIT]: ['RecruitMainView'],
};

export interface BottomNavigateView extends Skins.BottomNavigateSkin {}

/** The seven buttons at the foot of the main screen. */
@UIDef('skins.BottomNavigateSkin', Layer.UI_Top)
export class BottomNavigateView extends UIView {
  readonly btnList = new Map<number, BottomBtnItem>();
  #tapped = { id: 0, at: -Infinity };

  protected override init(): void {
    super.init();
    for (const id of Object.values(HomeBottomTab)) {
      const button = new BottomBtnItem(id, () => this.onTouch(id));
      this.btnList.set(id, button);
      this.btnGrp.addChild(button);
    }
    // a finger goes along it
    this.btnGrp.taps = 'tab';
    this.resize();
  }

  /** Complete from the first frame on: observers follow one by one. */
  override open(): void {
    super.open();
    this.refreshBtnShop();
    this.updateView();
    this.updateCulBtnState();
    this.updateBaseBtnState();
  }

  /** On a phone the bar reaches from edge to edge. */
  resize(): void {
    const place = host.isMobile ? { left: 0, right: 0 } : { horizontalCenter: 0 };
    Object.assign(this.container, place);
  }

  // places that other screens let things fly to
  get btnMarket(): BottomBtnItem {
    return this.btnList.get(SHOP)!;
  }

  get btnDepot(): BottomBtnItem {
    return this.btnList.get(BAG)!;
  }

  get btnBuild(): BottomBtnItem {
    return this.btnList.get(BUILD)!;
  }

  get btnBase(): BottomBtnItem {
    return this.btnList.get(BASE)!;
  }

  get btnRosters(): BottomBtnItem {
    return this.btnList.get(ROSTER)!;
  }

  get btnCultivate(): BottomBtnItem {
    return this.btnList.get(CULTIVATE)!;
  }

  get btnRecruit(): BottomBtnItem {
    return this.btnList.get(RECRUIT)!;
  }

  /** The next tap closes what a tap has opened. */
  onTouch(id: number): void {
    const { id: last, at } = this.#tapped;
    const passed = now() - at;
    this.#tapped = { id, at: now() };
    // from now on it leads back
    renew(this.btnList.get(id)!);
    const covers = id === last ? [] : WINDOWS[last] ?? [];
    const hasMadeRoom = covers.filter(makeRoom).length > 0;
    const hasLeft = covers.some((name) => !isShown(name) && isSeenSince(name, now() - PASSES_MS));
    // it has only been covered
    if ((hasMadeRoom || hasLeft) && WINDOWS[id]?.some(isShown)) return;
    const actions: Record<number, () => unknown> = {
      [SHOP]: () => toggle('ShopMainView', () => route(20006)),
      [BAG]: () => toggle('BagView'),
      [BUILD]: () => toggle('EquipMainView', () => route(1101)),
      [BASE]: () => HomeViewModel.getInst().switchBaseIdle(),
      [ROSTER]: () => toggle('HeroMainView', () => route(201)),
      [CULTIVATE]: () => this.#openMore(),
      [RECRUIT]: () => toggle('RecruitMainView', () => route(1401)),
    };
    actions[id]?.();
    // nobody comes back to a page that they have only passed by; a menu over it leads nowhere yet
    if (id !== last && passed < PASSES_MS && WINDOWS[id]) {
      void App.TimerMgr.nextFrame().then(() => WINDOWS[id].some((name) => name !== MENU && isShown(name)) && WINDOWS[last]?.filter(isShown).forEach((name) => closeView(name)));
    }
  }

  /** A tap beside what a button has opened: the others are seen through its shade. */
  tapThrough(event: FingerEvent): void {
    const button = this.#buttonAt(event);
    if (!button || button === this.btnCultivate) return;
    // its page was only covered
    if (WINDOWS[button.id]?.some(isShown)) this.#tapped = { id: button.id, at: now() };
    else handOn(button, { x: event.stageX, y: event.stageY });
  }

  @observer protected refreshBtnShop(): void {
    this.btnMarket.visible = this.btnMarket.inLayout = user.rechargeAvaiable;
  }

  @observer protected updateView(): void {
    for (const button of this.btnList.values()) button.updateSpecial();
  }

  @observer protected updateCulBtnState(): void {
    if (HomeViewModel.getInst().hasMore) this.btnCultivate.setIcons('zjm_img_yc_png', 'zjm_img_yc1_png');
    else this.btnCultivate.setIcons('zjm_img_zhg_png', 'zjm_img_zhg1_png');
  }

  /** The middle button leads to where the player is not. */
  @observer protected updateBaseBtnState(): void {
    const home = HomeViewModel.getInst();
    void home.baseOrHomeObser;
    const isPlaying = services.reportPlayer.playingState;
    const scene = App.SceneMgr.getCurrScene();
    const isAway = Boolean(isPlaying) && scene !== SceneId.BATTLE;
    // whoever has tapped on until their fight was there doesn't mean to leave it
    for (const button of this.btnList.values()) button.taps = isPlaying && !isAway ? 'aside' : 'once';
    this.grpEff.visible = false;
    for (const effect of this.grpEff.children) stopTweens(effect);
    const kind = scene === SceneId.HOME ? NORMAL + 1 : NORMAL;
    const icon = isAway ? BACK_TO_REPORT : home.getBtnIcon(BASE, kind);
    this.btnBase.setIcons(icon, icon);
    if (!isAway) return;
    // without the shop the button isn't in the middle
    this.grpEff.horizontalCenter = this.btnBase.x + (this.btnBase.width - this.btnGrp.width) / 2;
    UIUtils.CommImgEff1(this.grpEff, JUMP.height, JUMP.ms);
  }

  #buttonAt(event: FingerEvent) {
    return [...this.btnList.values()].find((one) => one.visible && isUnderFinger(one, event));
  }

  #openMore() {
    if (HomeViewModel.getInst().hasMore) toggle(MENU, () => openView(MENU, this.btnCultivate.toStage(0, 0)));
    else route(COMMANDER);
  }
}

/** Whoever taps on means the next one: this one may still be on its way, or have come over the bar. A main page stays until the next has come. */
function makeRoom(name: ViewName): boolean {
  const isPage = isShown(name) && viewOf(name)?.getDesc()?.layer === Layer.UI_Main;
  if (isPage || !isOpenOrComing(name)) return false;
  closeView(name);
  return true;
}

function toggle(name: ViewName, open: () => unknown = () => openView(name)) {
  const view = viewOf(name);
  if (view) App.ViewMgr.leave(view);
  else open();
}
