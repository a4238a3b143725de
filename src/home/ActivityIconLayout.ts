import { observable } from 'mobx';
import type { EntranceRow } from '../activities/framework/ActivityConfig.ts';
import { services } from '../core/services.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import type { Component } from '../engine/components/Component.ts';
import { Group } from '../engine/components/Group.ts';
import { renew } from '../engine/display/taps.ts';
import { host } from '../engine/host.ts';
import { Button } from '../framework/widgets/Button.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { Reddot } from '../framework/behaviors/Reddot.ts';
import { ActivityIcon, isEntranceGift, isEntranceRed, showWithPicture } from './ActivityIcon.ts';
import { EdgeColumns, EntranceTiles } from './EdgeColumns.ts';

/** A button of the column that belongs to no activity. */
export interface ExtraRule {
  name: string;
  icon: string;
  order: number;
  openCheck: () => boolean;
  isRed?: () => boolean;
  /** Whether what its dot tells of is free: it is, unless this says no. */
  isGift?: () => boolean;
  tap?: () => unknown;
}

const WIDTH = 800;
/** A longer row would run into the head bar's cards. */
const ROW = 5;
const GAP = { across: 10, down: 20 };
const SWITCH = 'switch';
const SwitchLook = { folded: 'zjm_btn_zk_png', unfolded: 'zjm_btn_sq_png' };
const HIDDEN_TYPE = 4;
const SORT_STEP = 1000;
/** With room for the time below a neighbour. Their pictures are as high as those of activities: the names stand in one line. */
const SIZE = { width: 87, height: 96 };
const PICTURE_HEIGHT = 88;

/**
 * A column with the entrances of activities and a few buttons; a switch folds it. Unfolded, each keeps its place, whatever comes or
 * goes. It stays as players have left it while they are in an event: they go from one to the next. Whoever goes on beside it, or to
 * another scene, folds it.
 */
export abstract class ActivityIconLayout {
  /** Shows when it is known what belongs into it. */
  readonly display = Object.assign(new Group(), {
    width: WIDTH, touchEnabled: false, visible: false,
    // phones have them at the right edge, where no own machine stands
    layout: new (host.isMobile ? EdgeColumns : EntranceTiles)({ columns: ROW, gapH: GAP.across, gapV: GAP.down, alignV: 'middle' }),
  });
  readonly _activitiesButton = new Map<number, ActivityIcon>();
  readonly extraBtns = new Map<string, Button>();
  readonly extraIconRules: ExtraRule[] = [];
  @observable accessor activitySwitch = false;
  #isTouched = false;
  /** What has gone from the unfolded column: its place stays empty until that folds, or can't fold any more. */
  #gone: (() => void)[] = [];

  /** The buttons that this column has besides the switch. */
  protected abstract rules(): ExtraRule[];
  /** Whether the column shows an entrance at all. */
  protected abstract accepts(entrance: EntranceRow): boolean;

  init(): void {
    const isRed = () => this.activitySwitch && this.#hasGift();
    this.extraIconRules.push({ name: SWITCH, icon: SwitchLook.unfolded, order: 1000, openCheck: () => true, isRed }, ...this.rules());
  }

  /** Few entrances have no switch, and little to unfold. */
  get isUnfolded(): boolean {
    return !this.activitySwitch && this.extraBtns.has(SWITCH);
  }

  fold(): void {
    if (!this.isUnfolded) return;
    this.#isTouched = true;
    this.#fold(true);
  }

  /** The player goes on beside it. */
  giveWay(): void {
    if (!this.#isPointedAt()) this.fold();
  }

  getDisplay(): Group {
    return this.display;
  }

  updateActivities(entrances: readonly EntranceRow[]): void {
    this.deleteBtn(entrances);
    const shown = this.#shownOf(entrances);
    // the first time all of them come
    const keepsPlaces = this.display.visible && !this.activitySwitch;
    const hadSwitch = this.extraBtns.has(SWITCH);
    for (const { id, sortid } of shown) {
      const facade = services.activityConfig.facades.get(id);
      if (this._activitiesButton.has(id) || !facade) continue;
      const icon = this.display.addChild(ActivityIcon.create(facade));
      icon.zIndex = SORT_STEP * sortid + id;
      this._activitiesButton.set(id, icon);
    }
    this.updateSwitchBtnVis(shown.length);
    this.updateExtraIcon();
    if (!keepsPlaces || this.extraBtns.has(SWITCH) !== hadSwitch) this.updateChildrenSort();
    if (this.activitySwitch || (!this.#isTouched && !this.#isPointedAt() && this.extraBtns.has(SWITCH))) this.#fold(true);
    this.display.visible = true;
  }

  /** What the tutorial points at can't stay folded away. */
  pointAt(name: string): Button | undefined {
    if (this.activitySwitch) this.#fold(false);
    return this.extraBtns.get(name);
  }

  #isPointedAt() {
    const target = services.guide.handData?.target;
    return [...this.extraBtns.values()].some((button) => button === target);
  }

  deleteBtn(entrances: readonly EntranceRow[]): void {
    for (const [id, icon] of this._activitiesButton) {
      if (entrances.some((entrance) => entrance.id === id)) continue;
      this._activitiesButton.delete(id);
      this.#takeAway(icon, () => ActivityIcon.release(icon));
    }
  }

  #takeAway(button: Component, then?: () => void) {
    const go = () => {
      button.removeSelf();
      button.visible = true;
      then?.();
    };
    if (!this.isUnfolded) return go();
    button.visible = false;
    this.#gone.push(go);
  }

  /** The switch shows when there is enough to fold. It counts itself if it is there. */
  updateSwitchBtnVis(count: number): void {
    const least = Number(TableReader.getInit('activity_init').butten ?? Infinity);
    const extras = this.extraIconRules.filter(({ openCheck }) => openCheck()).length;
    const isShown = least <= count + extras - 1;
    // without its switch nobody could unfold the column
    if (!isShown && this.activitySwitch) this.#fold(false);
    this.extraIconRules.find(({ name }) => name === SWITCH)!.openCheck = () => isShown;
  }

  updateExtraIcon(): void {
    for (const rule of this.extraIconRules) {
      const button = this.extraBtns.get(rule.name);
      if (!rule.openCheck()) {
        this.extraBtns.delete(rule.name);
        if (button) this.#takeAway(button);
      } else if (!button) {
        const added = this.display.addChild(newButton(rule));
        added.zIndex = rule.order;
        if (rule.name === SWITCH) added.addComponent(Click).trigger = () => this.#turn();
        this.extraBtns.set(rule.name, added);
      }
    }
  }

  updateChildrenSort(): void {
    for (const go of this.#gone.splice(0)) go();
    this.display.sortChildren();
  }

  #turn() {
    this.#isTouched = true;
    this.#fold(!this.activitySwitch);
  }

  #fold(isFolded: boolean) {
    this.activitySwitch = isFolded;
    this.updateChildrenSort();
    const button = this.extraBtns.get(SWITCH)!;
    button.bgStr = isFolded ? SwitchLook.folded : SwitchLook.unfolded;
    // whoever taps once more to see them doesn't fold them again
    if (!isFolded) renew(button);
    for (const child of this.display.children) if (child !== button) child.visible = child.inLayout = !isFolded;
  }

  /** Whether something free waits behind a folded column: what is for sale can wait until it is unfolded. */
  #hasGift() {
    return this.#shownOf(services.activityView.availaActFacade).some(({ id }) => isEntranceRed(id) && isEntranceGift(id))
      || this.extraIconRules.some(({ name, openCheck, isRed, isGift }) => name !== SWITCH && openCheck() && isRed?.() && (isGift?.() ?? true));
  }

  #shownOf(entrances: readonly EntranceRow[]) {
    return entrances.filter((entrance) => entrance.type !== HIDDEN_TYPE && this.accepts(entrance));
  }
}

function newButton({ name, icon, isRed, isGift, tap }: ExtraRule): Button {
  const button = Object.assign(new Button(), { name, bgStr: icon, ...SIZE });
  button.iconDisplay!.height = PICTURE_HEIGHT;
  if (tap) button.onclick = tap;
  if (isRed) Object.assign(button.addComponent(Reddot), { isGift, listener: isRed });
  showWithPicture(button, icon);
  return button;
}
