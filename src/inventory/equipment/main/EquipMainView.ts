/*
 * Shows what one hero wears in four slots, with a strip of heroes above, tabbed pages for raising
 * the chosen piece and a bubble of actions beside its slot. The chosen hero and piece live in
 * `BuildViewModel`: taps write them there, and the observer methods redraw from it. Taps on heroes
 * and news of finished upgrades arrive as events, bound in `open` and unbound in `close`. The
 * opening movement starts one frame later from the resting positions that `#settle` sets, and
 * closing returns to the same positions.
 */
import { greyFilter } from '../../../boot/colourFilters.ts';
import { EventMgr } from '../../../boot/EventMgr.ts';
import { MCComponent } from '../../../core/clips/MCComponent.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { i18n } from '../../../core/i18n.ts';
import { EmptyItemVO } from '../../../core/items/EmptyItemVO.ts';
import type { ItemRow } from '../../../core/items/Item.ts';
import { route } from '../../../core/route.ts';
import { services } from '../../../core/services.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { user } from '../../../core/user.ts';
import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { StringUtils } from '../../../core/values/StringUtils.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import { openView } from '../../../core/views.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { HorizontalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { App } from '../../../framework/App.ts';
import { Click, holdsUp } from '../../../framework/behaviors/Click.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { HomeBottomTab } from '../../../core/kinds/HomeBottomTab.ts';
import { showsChosen } from '../../../engine/display/subjects.ts';
import { HeroBattleIconItem, showHeroes } from '../../../ui/hero/HeroBattleIconItem.ts';
import { CommIcon } from '../../../ui/icons/CommIcon.ts';
import { ARROWS_BESIDE } from '../../../ui/lists/ListArrows.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { UIView } from '../../../ui/views/UIView.ts';
import { BuildViewModel } from '../BuildViewModel.ts';
import { Equip } from '../Equip.ts';
import { EquipBuildTab, EquipWearOpt } from '../EquipConst.ts';
import { EquipSuit } from '../EquipSuit.ts';
import type { EquipVo } from '../EquipVo.ts';
import { getFragmentCtor } from './pages.ts';

interface Opening {
  tabIndex?: number;
  equip?: EquipVo;
}

/**
 * This and the next are keys of the `routes` table in feature.ts: 20010 leads to `watchEquip`,
 * 20011 to `EquipWearPanelView`.
 */
const DETAIL = 20010;
const WEAR = 20011;
const PAGES = 4;
const TAB = { width: 167, height: 62, labSize: 24, selectHorCen: -46 };
const Text = { none: 929, worn: 250, empty: 21705, compose: 943 } as const;
const Scene = { usual: 'bg_armoury_jpg', potential: 'bg_workshop_jpg' } as const;
const GREEN = '#61E781';
const GROWTH = 'yctx_mc_gx';
/**
 * Runs parallel to `#slots`: the same index gives a slot and its position. Other methods go back
 * with `position - 1`, so the positions have to run from 1 to 4 in this order.
 */
const POSITIONS = Object.values(Equip.Suit);
/** From this position on the slots stand at the right. */
const RIGHT = 3;
/**
 * `left` and `right` are where the slots rest; the other two lie further out and are where they
 * start to fly in.
 */
const SLOT = { left: 24, right: 586, fromLeft: -111, fromRight: 720 };
/** Beside the slot, towards the middle. */
const BUBBLE = { left: 118, right: -184, top: -18 };
/**
 * The side length at which the picture has scale 1: a free area of 540 by 700 gives 540 / 360 =
 * 1.5.
 */
const PICTURE = 360;
const STRIP_TOP = -150;
/**
 * `way` is the whole distance, so the picture moves between -15 and 15.
 */
const HOVER = { way: 30, ms: 1000 };

export interface EquipMainView extends Skins.EquipMainSkin {}

/** What a hero wears, and how each piece grows. */
@UIDef(['skins.EquipMainSkin', 'skins.HeroBattleIconItemSkin'], Layer.UI_Main)
export class EquipMainView extends UIView {
  /**
   * Mirrors whether the bubble is visible; `#tapSlot` reads it to decide whether a tap opens or
   * closes it.
   */
  showInfoGrp = false;
  readonly #model = BuildViewModel.getInst();
  readonly #icons: CommIcon[] = [];
  /**
   * Running clips by position, at most one for each slot.
   */
  readonly #effects = new Map<number, MCComponent>();
  #strip!: ListBind<HeroBattleIconItem>;

  override getContainer() {
    return this.container;
  }

  /**
   * Builds what lasts as long as the view does. Whatever belongs to a single opening, such as
   * events and the choice of hero, is set up in `open`.
   */
  protected override init(): void {
    this.frame.btnBack.visible = false;
    showsChosen(this, () => this.#model.curHeroId);
    this.#strip = this.grpHero.addComponent(ListBind)
      .initialize({ render: HeroBattleIconItem, layout: new HorizontalLayout({ gap: 8, paddingTop: 8, paddingLeft: 8 }), keepsOrder: true, ...ARROWS_BESIDE });
    this.#slots.forEach((group, place) => {
      const icon = group.addChild(CommIcon.create());
      // The position is fixed for each icon, but the piece in it is looked up at the tap, since it
      // changes with the hero.
      icon.onClick = () => this.#tapSlot(POSITIONS[place]);
      this.#icons.push(icon);
    });
    this.imgNone.filters = [greyFilter];
    this.#bindButtons();
  }

  override open({ tabIndex, equip }: Opening = {}): void {
    super.open();
    const model = this.#model;
    const { heroListData } = model;
    // before the pages do: they draw what is chosen here
    const bus = EventMgr.inst;
    bus.on(GameEvent.HERO_ITEM_TAP, this.#chooseHero, this);
    bus.on(GameEvent.HERO_ADD_TAP, this.#openFormation, this);
    bus.on(GameEvent.EQUIP_UP_CALLBACK, this.#cheer, this);
    // The wearer of the given piece comes first, then the hero the user's store names for this
    // list, then 0. A given piece that nobody wears is still the one chosen.
    this.#changeHero(equip?.hid ?? user.hero.raisedOf(heroListData)?.id ?? 0, equip);
    const pages = this.getTransaction();
    pages.setStackSize(PAGES);
    for (const { id } of model.getEquipMainPage) pages.add(id, getFragmentCtor(id));
    this.tabView.setGap(6);
    this.tabView.setBtnHashData(this.#tabs);
    // Set before the first click below, so that it applies to both. It receives the index of the
    // tab, not the id of the page.
    this.tabView.checkSuccess = (index) => model.isPageUnlock(model.getEquipMainPage[index].id, true);
    // Clicked even when another page is wanted, so that a page is already showing if the wanted
    // one is locked.
    this.tabView.onButtonClick(EquipBuildTab.upgrade);
    if (tabIndex) this.tabView.onButtonClick(tabIndex);
    services.home.setCurClickId(HomeBottomTab.BUILD);
    // If the window is closed before that frame, `removeAll` in `close` cancels the call.
    App.TimerMgr.doFrame(1, 1, this.#appear, this);
  }

  /**
   * Runs while the window is already open, so events and pages stay as they are. The hero changes
   * only for a piece that someone wears, and a `tabIndex` of 0 counts here, whereas `open` ignores
   * it.
   */
  override reopen({ tabIndex, equip }: Opening): void {
    if (equip?.hid) this.#changeHero(equip.hid, equip);
    if (tabIndex !== undefined) this.tabView.onButtonClick(tabIndex);
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    this.tabView.closeWith(this.getTransaction());
    services.home.restCurClickId(HomeBottomTab.BUILD);
    const bus = EventMgr.inst;
    // Needs the same function and the same `this` as in `open`, or the listener would stay and
    // answer a second time after the next opening.
    bus.remove(GameEvent.HERO_ITEM_TAP, this.#chooseHero, this);
    bus.remove(GameEvent.HERO_ADD_TAP, this.#openFormation, this);
    bus.remove(GameEvent.EQUIP_UP_CALLBACK, this.#cheer, this);
    this.#endEffects();
    // Stops the endless hovering too, and leaves the parts in place for the next opening.
    this.#settle();
  }

  override destroy(): void {
    super.destroy();
    // `splice(0)` empties the list as it hands the icons out, so no icon can be released twice.
    for (const icon of this.#icons.splice(0)) CommIcon.release(icon);
  }

  // --- what follows the data ---

  @observer protected udpateTabs(): void {
    for (const { id, tabBtnData } of this.#model.getEquipMainPage) this.tabView.updateTabState(id, tabBtnData);
    this.tabView.shareRow();
  }

  @observer protected showPage(): void {
    const page = this.tabView.currentId;
    // Before the first tab is clicked there is no page, and without buttons the tabs are not built
    // yet.
    if (page === undefined || !this.tabView.grpBtn.numChildren) return;
    this.frame.showScene(page === EquipBuildTab.potential ? Scene.potential : Scene.usual);
    this.getTransaction().show(page);
  }

  @observer protected drawHeroes(): void {
    showHeroes(this.#strip, this.#model.heroListData);
  }

  /**
   * Redraws the slots when the hero, the chosen piece or the tab changes. It can also write to the
   * model, but only while no piece is chosen, so it settles after one correction.
   */
  @observer protected drawSlots(): void {
    // what was shown has been taken off
    if (!this.#model.currentEquip) this.#model.setEquip(this.#model.defaultEquip);
    // Read after the correction above, so that the newly chosen piece is already marked as
    // selected in this pass.
    const { curHeroId, currentEquip: current } = this.#model;
    const tab = this.tabView.currentId ?? EquipBuildTab.upgrade;
    const worn = services.equipView.getHidWear(curHeroId);
    POSITIONS.forEach((position, place) => {
      // Matched by position, because `worn` holds only the filled slots: a hero with pieces in 1
      // and 3 has a list of two.
      const piece = worn.find(({ epos }) => epos === position);
      // The red dot means two things: on a filled slot, that the piece can be raised on the
      // current tab; on an empty one, that an unworn piece would fit.
      this.#icons[place].updatData(piece
        ? {
          itemData: piece.config, sectionEnable: true, selected: piece === current, extra: piece.createItemIconExtra(tab === EquipBuildTab.potential),
          red: this.#model.equipRedByTypeAndPos(tab, curHeroId, position),
        }
        : { itemData: EmptyItemVO.createEmptyEquip(position).config as ItemRow, red: user.equip.getOffWear(position).length > 0 });
    });
    this.btnOff.enabled = worn.length > 0;
    this.btnOn.enabled = services.equipView.canFastWear(curHeroId);
    this.labTips.text = worn.length ? '' : i18n(Text.none);
    this.imgNone.visible = this.grpNone.visible = !worn.length;
    if (!worn.length) {
      this.#showInfo(false);
      this.hint.show(i18n(Text.empty), i18n(Text.compose), () => openView('EquipComposeView'));
    }
  }

  @observer protected drawPiece(): void {
    const piece = this.#model.currentEquip;
    this.imgEquip.source = piece?.config.showicon;
    if (piece) ColorUtils.setTextColorByQualityAndType(this.labName, piece.config.name, piece.config.quality);
    else this.labName.text = '';
    // With nothing worn the suit line falls back to the model's default piece.
    this.#drawSuit(piece ?? this.#model.getDefaultEquip());
  }

  // --- parts ---

  get #slots() {
    return [this.grpSlot1, this.grpSlot2, this.grpSlot3, this.grpSlot4];
  }

  get #tabs() {
    // `TAB` is spread last, so its sizes win over those of the model. The copies leave the model's
    // own data untouched.
    return this.#model.getEquipMainPage.map((tab) => ({ ...tab, tabBtnData: { ...tab.tabBtnData, ...TAB } }));
  }

  #bindButtons() {
    const model = this.#model;
    const { equipView } = services;
    this.closesBy(this.btnClose);
    this.btnInfo.addComponent(Click).trigger = () => CommonUtils.showHelp({ desc: TableReader.getInit('equip_init').rule });
    this.btnWork.addComponent(Click).trigger = () => openView('EquipComposeView');
    this.btnWork.addComponent(Reddot).listener = () => equipView.equipSuitComposeRed;
    // The hero is read at the click and not when the button is bound, as `init` runs once and the
    // hero changes later.
    this.btnOn.onclick = () => equipView.fastWear(model.curHeroId, EquipWearOpt.TAKE_ON);
    this.btnOn.addComponent(Reddot).listener = () => equipView.canFastWear(model.curHeroId);
    this.btnOff.onclick = () => equipView.fastWear(model.curHeroId, EquipWearOpt.TAKE_OFF);
    // nobody raises what is about to be taken off
    holdsUp(this.btnOn, this.btnOff, this.container);
    // The same the other way round: while the suit is being put on, taking off has to wait, or the
    // two requests could cross.
    holdsUp(this.btnOff, this.btnOn, this.container);
    UIUtils.setBtnEffect(this.btnSuit);
    this.btnSuit.addComponent(Click).trigger = () => {
      if (model.currentEquip) model.openSuitView(model.currentEquip);
      else ToastUtils.show(Text.none);
    };
    this.btnEquipInfo.onclick = () => {
      // `from` tells the detail view where it was opened. Without a chosen piece the uid is
      // undefined.
      route(DETAIL, { from: GameEvent.FROM_EQUIP_BUILD, uid: model.currentEquip?.uid });
      this.#showInfo(false);
    };
    this.btnChange.onclick = () => {
      route(WEAR, { hid: model.curHeroId, epos: model.currentPos });
      this.#showInfo(false);
    };
    // The call gives the fitting piece or undefined, hence the comparison instead of a plain truth
    // test.
    this.btnChange.addComponent(Reddot).listener = () =>
      equipView.canFastWearByPos(model.curHeroId, model.currentPos) !== undefined;
  }

  /** How much of its suit the hero wears. */
  #drawSuit(piece: EquipVo | undefined) {
    const suit = EquipSuit.getSuit(piece?.config.equipsuitid);
    this.grpSuit.visible = suit !== undefined;
    if (!suit) return;
    // `worn` counts the hero's pieces of this suit and `all` is the size of the whole set. A full
    // suit reads 4/4 in green; with 2 of 4 the text comes from the language table, which is handed
    // the green for its own markup.
    const worn = EquipSuit.countWorn(this.#model.curHeroId, suit.equipsuitid);
    const all = EquipSuit.computedActiveSuit(this.#model.curHeroId, suit.equipsuitid).size;
    ColorUtils.setTextItemColor(this.labSuitName, suit);
    this.labSuit.textFlow = worn === all
      ? [{ text: `${worn}/${all}`, style: { textColor: TextColor.GREEN } }]
      : StringUtils.formatTextFlow(i18n(Text.worn, GREEN, worn, all));
  }

  // --- what the player does ---

  #chooseHero({ data }: { data?: unknown }) {
    this.#changeHero((data as { id: number }).id);
  }

  /**
   * The hero is set first, because `defaultEquip` is read afterwards and has to belong to the new
   * one. Running clips end here, or the old hero's shine would go on in the new hero's slot.
   */
  #changeHero(hero: number, piece?: EquipVo) {
    this.#showInfo(false);
    this.#endEffects();
    this.#model.setHeroId(hero);
    this.#model.setEquip(piece?.uid ?? this.#model.defaultEquip);
  }

  #tapSlot(position: number) {
    const model = this.#model;
    const piece = services.equipView.getHidWear(model.curHeroId).find(({ epos }) => epos === position);
    // An empty slot has nothing to select, so the tap goes straight to the choice of pieces for
    // that position.
    if (!piece) {
      this.#showInfo(false);
      route(WEAR, { hid: model.curHeroId, epos: position });
      return;
    }
    // Must come before `setEquip`, as it asks whether the piece was chosen already. The first tap
    // on another piece only selects it, the second shows the bubble, the third hides it.
    this.#showInfo(piece === model.currentEquip && !this.showInfoGrp, position);
    model.setEquip(piece.uid);
    EventMgr.inst.event(GameEvent.CHOOSE_EUIPE, { uid: piece.uid });
  }

  /** The bubble beside the chosen piece. */
  #showInfo(isShown: boolean, position: number = this.#model.currentPos) {
    this.showInfoGrp = this.grpInfo.visible = isShown;
    if (!isShown) return;
    const slot = this.#slots[position - 1];
    // Position 2 stands at the left and gives 24 + 118 = 142; position 3 stands at the right and
    // gives 586 - 184 = 402.
    this.grpInfo.x = slot.x + (position < RIGHT ? BUBBLE.left : BUBBLE.right);
    // The slot's `y` counts from `grpSlots`, so the group's own `y` is added.
    this.grpInfo.y = this.grpSlots.y + slot.y + BUBBLE.top;
  }

  #openFormation() {
    void openView('HeroEmbattleView');
  }

  // --- movement ---

  /** On a slow line players may have turned to another hero. */
  #cheer({ data }: { data?: unknown }) {
    // One renewed piece with another wearer, or with none, is enough to drop the celebration for
    // the whole message.
    if (user.equip.renewed.some(({ hid }) => hid !== this.#model.curHeroId)) return;
    for (const position of (data as { pos: number[] }).pos) {
      // Levels can follow each other faster than the clip plays. Without this the older clip would
      // lose its entry in the map and stay on the slot.
      this.#endEffect(position);
      const clip = MCComponent.obtain(GROWTH, 1);
      const group = this.#slots[position - 1];
      // The clip lies over the icon, so it must not take the taps meant for it.
      Object.assign(group.addChild(clip.movieClip), { x: group.width / 2, y: group.height / 2, touchEnabled: false });
      this.#effects.set(position, clip);
    }
  }

  #endEffects() {
    // `#endEffect` deletes the entry being visited, which a Map allows during iteration without
    // skipping others.
    for (const position of this.#effects.keys()) this.#endEffect(position);
  }

  #endEffect(position: number) {
    const clip = this.#effects.get(position);
    clip?.movieClip.removeSelf();
    MCComponent.release(clip);
    this.#effects.delete(position);
  }

  /** The heroes drop in, the slots fly in, the piece settles and hovers. */
  #appear() {
    // Gives the resting scale that is read below. Taken in the middle of a tween, it would make
    // the piece end at a wrong size.
    this.#settle();
    this.grpHero.y = STRIP_TOP;
    tween(this.grpHero).to({ y: 0 }, 200);
    this.#slots.forEach((slot, place) => {
      const isRight = POSITIONS[place] >= RIGHT;
      slot.x = isRight ? SLOT.fromRight : SLOT.fromLeft;
      // The slots start 50 ms apart: the first at 50, the fourth at 200, which arrives at 300.
      tween(slot).wait(50 * (place + 1)).to({ x: isRight ? SLOT.right : SLOT.left }, 100);
    });
    const scale = this.grpEquip.scaleX;
    Object.assign(this.grpEquip, { scaleX: scale * 1.3, scaleY: scale * 1.3, alpha: 0.3 });
    tween(this.grpEquip).wait(200)
      .call(() => EventMgr.inst.event(GameEvent.SHOW_OPEN_TWEEN))
      .to({ scaleX: scale, scaleY: scale, alpha: 1 }, 150);
    tween(this.imgEquip, { loop: true }).to({ y: -HOVER.way / 2 }, HOVER.ms).to({ y: HOVER.way / 2 }, HOVER.ms);
    for (const part of [this.tabView, this.btnClose]) {
      // Tabs and close button stay invisible for the first 200 ms; `#settle` makes them visible
      // again if the window closes earlier.
      part.alpha = 0;
      tween(part).wait(200).to({ alpha: 1 }, 200);
    }
  }

  /**
   * Puts the moved parts at rest, whatever stage their movement had reached. Tweens are stopped
   * before the values are set, as a running one would overwrite them in the next frame.
   */
  #settle() {
    const moved = [this.grpHero, this.grpEquip, this.imgEquip, this.tabView, this.btnClose, ...this.#slots];
    for (const part of moved) {
      stopTweens(part);
      part.alpha = 1;
    }
    this.grpHero.y = this.imgEquip.y = 0;
    // the taller the screen, the larger the piece
    const scale = Math.min(this.grpShow.width, this.grpShow.height) / PICTURE;
    Object.assign(this.grpEquip, { scaleX: scale, scaleY: scale });
    this.#slots.forEach((slot, place) => {
      slot.x = POSITIONS[place] < RIGHT ? SLOT.left : SLOT.right;
    });
  }
}
