import { action, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { EmptyItemVO } from '../../core/items/EmptyItemVO.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { HeroConst } from '../../core/kinds/HeroConst.ts';
import { HeroViewTab } from '../../core/kinds/heroKinds.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { HorizontalLayout, TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { WindowFit } from '../../framework/behaviors/WindowFit.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HomeBottomTab } from '../../core/kinds/HomeBottomTab.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { HeroBattleIconItem, type HeroStripEntry, showHeroes } from '../../ui/hero/HeroBattleIconItem.ts';
import { LevelUpClip } from '../../ui/effects/LevelUpClip.ts';
import { RollingNumber } from '../../ui/effects/RollingNumber.ts';
import { HeroFigure } from '../../ui/hero/HeroFigure.ts';
import { HeroStarItemRenderer } from '../../ui/hero/HeroStarItemRenderer.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { ARROWS_BESIDE } from '../../ui/lists/ListArrows.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { HeroUtils } from '../HeroUtils.ts';
import { HeroViewModel } from './HeroViewModel.ts';
import { getHeroFragmentCtor } from './pages/pages.ts';

const { DEGREE, INFO } = HeroViewTab;
const REPLACEMENT = 104;
const WEAR = 20011;
const PIECE = 20010;
const WORK_HERO = 1;
const PAGES = 5;
const Text = { break: 205 } as const;
/** Where the worn pieces lie; they slide in from the sides. */
const SLOTS = [
  { position: 1, x: 24, y: 0, from: -111 }, { position: 2, x: 24, y: 188, from: -111 },
  { position: 3, x: 586, y: 0, from: 720 }, { position: 4, x: 586, y: 188, from: 720 },
];
const STRIP = { item: 110, gap: 8, top: 64 };
/** His stars stand in two rows where there is so much room above his pieces, clear of his wings. */
const STARS = { scale: 0.62, row: 10, half: 5, room: 460 };
const EMPTY_ALPHA = 0.6;
const Scene = { usual: 'bg_hangar_jpg', info: 'bg_armoury_jpg' } as const;
/** The power swells when he grows. */
const SWELL = { scale: 1.28, upMs: 90, backMs: 260 };
const [LEFT, RIGHT] = [2, 3];

export interface HeroMainView extends Skins.HeroMainSkin {}

/** The heroes: one of them large, his pieces, and how he grows. */
@UIDef(['skins.HeroMainSkin', 'skins.HeroBattleIconItemSkin', 'skins.HeroStarItemRendererSkin'], Layer.UI_Main)
export class HeroMainView extends UIView {
  @observable accessor _scrollH = 0;
  readonly equipments: CommIcon[] = [];
  readonly #model = HeroViewModel.getInst();
  readonly #figure = new HeroFigure();
  #strip!: ListBind<HeroBattleIconItem>;
  #starItem = new HeroStarItemRenderer();
  readonly #starLayout = new TileLayout({ gap: -1, columns: STARS.row });
  readonly #burst = new LevelUpClip();
  readonly #power = new RollingNumber();

  override getContainer() {
    return this.grpSub;
  }

  override wayBack() {
    const { curHeroId, curIndex } = this.#model;
    return () => this.#model.jumpToView(curHeroId, curIndex);
  }

  protected override init(): void {
    this.frame.btnBack.visible = false;
    showsChosen(this, () => this.#model.curHeroId);
    this.grpAnimator.addChild(this.#figure);
    this.grpStar.addChild(this.#starItem);
    this.#makeSlots();
    this.#strip = this.grpHero.addComponent(ListBind)
      .initialize({ render: HeroBattleIconItem, layout: new HorizontalLayout({ gap: STRIP.gap, paddingTop: 9, paddingLeft: 8, paddingRight: 8 }), keepsOrder: true, ...ARROWS_BESIDE });
    const { itemList } = this.#strip;
    const moved = () => this.#recordScroll();
    itemList.setListMoveCallBack(moved);
    itemList.setListEndCallback(moved);
    itemList.setArrowCallback(moved);
    this.#bindButtons();
    this.addComponent(WindowFit).fit = () => this.#settle();
  }

  override open(): void {
    super.open();
    this.#model.setOnceRed(false);
    this.tabView.setGap(6);
    this.tabView.setBtnHashData(this.#tabs);
    this.tabView.checkSuccess = (index) => {
      const { id } = this.#model.heroViewTabData[index];
      const { curHeroData: hero, curIndex } = this.#model;
      return (id === curIndex && HeroUtils.hasPage(id, hero)) || HeroUtils.checkOpenView(id, hero, true);
    };
    const pages = this.getTransaction();
    pages.setStackSize(PAGES);
    for (const { id } of this.#model.heroViewTabData) pages.add(id, getHeroFragmentCtor(id));
    for (const part of [this.#figure, this.tabView, this.btnClose]) part.alpha = 0;
    App.TimerMgr.doFrame(1, 1, this.#begin, this);
    services.home.setCurClickId(HomeBottomTab.ROSTER);
    const bus = EventMgr.inst;
    bus.on(GameEvent.HERO_ADD_TAP, this.#openFormation, this);
    bus.on(GameEvent.HERO_ITEM_TAP, this.#choose, this);
    bus.on(GameEvent.HEROUPGRAGE_PLAY_TWEEN, this.#cheer, this);
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    this.tabView.closeWith(this.getTransaction());
    this.#model.clearData();
    services.home.restCurClickId(HomeBottomTab.ROSTER);
    const bus = EventMgr.inst;
    bus.remove(GameEvent.HERO_ADD_TAP, this.#openFormation, this);
    bus.remove(GameEvent.HERO_ITEM_TAP, this.#choose, this);
    bus.remove(GameEvent.HEROUPGRAGE_PLAY_TWEEN, this.#cheer, this);
    this.#burst.end();
    this.#settle();
  }

  override destroy(): void {
    super.destroy();
    for (const icon of this.equipments.splice(0)) CommIcon.release(icon);
  }

  /** Selects a tab as a tap would. */
  selectView(page: number): void {
    this.tabView.onButtonClick(this.#model.heroViewTabData.findIndex(({ id }) => id === page));
  }

  // --- what follows the data ---

  @observer protected udpateTabs(): void {
    for (const { id, tabBtnData } of this.#model.heroViewTabData) this.tabView.updateTabState(id, tabBtnData);
    this.tabView.shareRow();
  }

  @observer protected changeView(): void {
    const page = this.tabView.currentId;
    if (page === undefined) return;
    this.#model.changeView(page);
    const isInfo = page === INFO;
    this.grpAnimator.visible = this.imgCountry.visible = this.imgLocation.visible = page !== DEGREE;
    this.grpEquips.visible = page !== DEGREE;
    this.grpHeroClick.visible = isInfo;
    for (const button of [this.btnLayout, this.btnWork]) button.visible = !isInfo;
    this.frame.showScene(isInfo ? Scene.info : Scene.usual);
    this.getTransaction().show(page);
  }

  @observer protected updateHeroList(): void {
    showHeroes(this.#strip, this.#model.heroListData);
  }

  @observer protected updateHero(): void {
    const hero = this.#model.curHeroData;
    if (!hero) return;
    services.recruit.haveSeen([{ k: hero.id, v: 1 }]);
    const { name, vocation } = HeroConfig.getHeroBaseConfig(hero.id);
    ColorUtils.setTextColorByQualityAndType(this.labName, name, hero.quality);
    this.labBreak.text = i18n(Text.break, hero.awk);
    this.labBreak.visible = hero.awk > 0;
    this.imgCountry.source = HeroConst.countrySource[hero.getCampType];
    this.imgCamp.source = HeroConst.campSmallSource[hero.getCampType];
    this.imgLocation.source = HeroConst.locationSource[vocation];
    this.#figure.show(hero.skin);
    const heroes = this.#model.heroListData.map((entry) => entry.hero);
    const at = heroes.indexOf(hero);
    void this.#figure.expect(heroes[at + 1]?.skin, heroes[at - 1]?.skin);
  }

  /** What one hero has gained isn't celebrated at the next. */
  @observer protected endBurst(): void {
    if (this.#model.curHeroId) this.#burst.end();
  }

  @observer protected updateStar(): void {
    const hero = this.#model.curHeroData;
    if (hero) this.#starItem.updateStar(hero.star, Number(HeroConfig.getHeroStarConfig(hero.id)?.rank ?? 0), STARS.scale, this.#starLayout);
  }

  @observer protected updatePower(): void {
    const hero = this.#model.curHeroData;
    if (hero) this.#power.show(Math.ceil(hero.selfPower), (power) => (this.labPower.text = BigNumUtils.format(power)), hero.id);
  }

  @observer protected updateSystem(): void {
    this.btnReplace.visible = this.btnReplace.inLayout = checkSystemOpenCondition(REPLACEMENT, false);
  }

  @observer protected updateEquip(): void {
    const hero = this.#model.curHeroData;
    if (!hero) return;
    const worn = services.equipView.getHidWear(hero.id);
    SLOTS.forEach(({ position }, index) => {
      const piece = worn.find(({ epos }) => epos === position);
      const others = user.equip.getOffWear(position);
      const icon = this.equipments[index];
      if (piece) {
        const { config } = piece;
        icon.id = piece.uid;
        icon.alpha = 1;
        icon.updatData({
          itemData: config, isBottom: true, isClick: false, taps: 'tab', red: others.some((other) => other.config.quality > config.quality),
          extra: piece.createItemIconExtra(),
        });
      } else {
        icon.id = undefined;
        icon.alpha = EMPTY_ALPHA;
        icon.updatData({
          itemData: EmptyItemVO.createEmptyEquip(position).config as ItemRow, isClick: false, taps: 'tab', isBottom: false, red: others.length > 0,
        });
      }
    });
  }

  /** Red dots on the arrows tell of heroes out of sight. */
  @observer protected updateArrowReddot(): void {
    const { item, gap } = STRIP;
    const { itemList } = this.#strip;
    const heroes = this.#strip.inPlace(this.#model.heroListData);
    const hidden = CommonUtils.computedListRender<HeroStripEntry>(this._scrollH, item + gap, itemList.width, heroes);
    hidden.forEach((ofSide, side) => itemList.showArrowRed(side ? RIGHT : LEFT, ofSide.some(({ isRed }) => isRed)));
  }

  // --- parts ---

  get #tabs() {
    const width = Math.floor((this.tabView.width - 6 * (PAGES - 1)) / PAGES);
    return this.#model.heroViewTabData.map((tab) => ({
      ...tab, tabBtnData: { ...tab.tabBtnData, width, height: 62, labSize: 24, selectHorCen: -46 },
    }));
  }

  get #slots() {
    return [this.grpEquip1, this.grpEquip2, this.grpEquip3, this.grpEquip4];
  }

  #makeSlots() {
    this.#slots.forEach((group, index) => {
      const { x, y, position } = SLOTS[index];
      Object.assign(group, { x, y });
      const icon = CommIcon.create();
      icon.onClick = () => {
        const { curHeroId } = this.#model;
        if (!curHeroId) return;
        if (icon.id === undefined) route(WEAR, { hid: curHeroId, epos: position });
        else route(PIECE, { from: GameEvent.FROM_EQUIP_BUILD, uid: icon.id });
      };
      this.equipments.push(group.addChild(icon));
    });
  }

  #bindButtons() {
    const model = this.#model;
    this.closesBy(this.btnClose);
    this.btnLayout.addComponent(Click).trigger = () => this.#openFormation();
    this.btnLayout.addComponent(Reddot).listener = () => model.isBattleRed;
    this.btnWork.addComponent(Click).trigger = () => services.work.jumpToView(WORK_HERO);
    this.btnWork.addComponent(Reddot).listener = () => services.work.isShowRed;
    this.btnReplace.addComponent(Click).trigger = () => model.openReplaceView(0, model.curHeroId);
    this.grpHeroClick.addComponent(Click).trigger = () => model.onLookInfo();
  }

  #openFormation() {
    void openView('HeroEmbattleView');
  }

  #choose({ data }: { data?: unknown }) {
    this.#model.setCurHeroId((data as { id: number }).id);
  }

  @action #recordScroll() {
    this._scrollH = this.#strip.itemList.getScrollH();
  }

  // --- movement ---

  /** The page that was asked for opens, and everything comes to its place. */
  #begin() {
    // the taller the screen, the larger the hero
    this.#figure.fit(this.grpAnimator);
    this.selectView(this.#model.curIndex);
    this.#appear();
  }

  #appear() {
    this.#settle();
    const { x, y, scaleX: scale } = this.#figure;
    Object.assign(this.grpHero, { y: 0 });
    tween(this.grpHero).to({ y: 70 }, 100).to({ y: STRIP.top }, 100);
    this.#slots.forEach((group, index) => {
      Object.assign(group, { x: SLOTS[index].from, alpha: 0 });
      tween(group).wait(200 + 50 * index).to({ x: SLOTS[index].x, alpha: 1 }, 100);
    });
    for (const part of [this.tabView, this.btnClose]) part.alpha = 0;
    Object.assign(this.#figure, { scaleX: scale * 1.3, scaleY: scale * 1.3, alpha: 0.3, x, y });
    tween(this.#figure).wait(200)
      .call(() => EventMgr.inst.event(GameEvent.SHOW_OPEN_TWEEN))
      .to({ scaleX: scale, scaleY: scale, alpha: 1 }, 150)
      .call(() => {
        for (const part of [this.tabView, this.btnClose]) tween(part).to({ alpha: 1 }, 200);
      });
    tween(this.grpPower).to({ scaleX: 0.5 }, 75).to({ scaleX: 1 }, 75);
  }

  #settle() {
    for (const part of [this.grpHero, this.tabView, this.btnClose, this.grpPower, this.#figure, ...this.#slots]) {
      stopTweens(part);
      part.alpha = 1;
    }
    this.#figure.fit(this.grpAnimator);
    this.#starLayout.columns = this.grpEquips.y > STARS.room ? STARS.half : STARS.row;
    this.grpHero.y = STRIP.top;
    this.grpPower.scaleX = this.grpPower.scaleY = 1;
    this.#slots.forEach((group, index) => Object.assign(group, { x: SLOTS[index].x }));
  }

  /** On a slow line players may have turned to another hero. */
  #cheer({ data }: { data?: unknown }) {
    if ((data as { hid: number }).hid !== this.#model.curHeroId) return;
    this.#figure.cheer();
    this.#burst.play(this.grpUpEff);
    const { scale, upMs, backMs } = SWELL;
    stopTweens(this.grpPower);
    tween(this.grpPower).to({ scaleX: scale, scaleY: scale }, upMs, ease.quadOut).to({ scaleX: 1, scaleY: 1 }, backMs, ease.backOut);
  }
}
