/*
 * Draws one entry of the workshop's list and turns touches on it into a choice or a lock. A press
 * notes the time, and the release compares it with the clock to tell a tap from a long press. A
 * choice is only announced as an event, so the row doesn't change its own selection; that comes
 * back through dataChanged. When melting is reported, the row plays a fire over the entry. Icon,
 * listeners and fire belong to the time on stage and are given up on leaving it.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_OUT, TOUCH_TAP } from '../../engine/events.ts';
import { Click, isHeldUp } from '../../framework/behaviors/Click.ts';
import { singleton } from '../../framework/singleton.ts';
import { SoundMgr } from '../../framework/SoundMgr.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { WorkEvent } from './WorkConst.ts';
import type { WorkEntry } from './WorkViewModel.ts';

const LOCKED = 1077;
const FIRE = 'rltx_mc_bz';
const NO_TOUCH = 0;

/**
 * Merges with the class of the same name, so that the parts of the skin, such as lockBtn, are
 * known to it by type.
 */
export interface WorkItem extends Skins.WorkItemSkin {}

/** Something to be chosen for melting or taking apart. Fragments of heroes show their lock after a long press. */
export class WorkItem extends ListRow<WorkEntry> {
  touchTime = NO_TOUCH;
  touchWaitTime = 400;
  showBtn = false;
  #icon: CommIcon | undefined;
  #fire: MCComponent | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.lockBtn.addComponent(Click).trigger = () => this.#lock();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#icon = CommIcon.create();
    // At the bottom of the row, so that the marks for selection and lock lie above the icon.
    this.addChildAt(this.#icon, 0);
    this.clickGrp.on(TOUCH_BEGIN, this.#press, this);
    this.clickGrp.on(TOUCH_TAP, this.#release, this);
    this.clickGrp.on(TOUCH_OUT, this.#release, this);
    this.clickGrp.on(TOUCH_CANCEL, this.#forget, this);
    EventMgr.inst.on(GameEvent.WORK_SMELT_CALLBACK, this.#burn, this);
    if (this.data) this.dataChanged();
  }

  protected override leftStage(): void {
    super.leftStage();
    this.clickGrp.remove(TOUCH_BEGIN, this.#press, this);
    this.clickGrp.remove(TOUCH_TAP, this.#release, this);
    this.clickGrp.remove(TOUCH_OUT, this.#release, this);
    this.clickGrp.remove(TOUCH_CANCEL, this.#forget, this);
    EventMgr.inst.remove(GameEvent.WORK_SMELT_CALLBACK, this.#burn, this);
    CommIcon.release(this.#icon);
    this.#icon = undefined;
    this.#dropFire();
  }

  protected override dataChanged(): void {
    const { vo: { itemData, showIcon, count, extra }, isSel } = this.data;
    // A row may be given another entry while its fire still burns; that fire belongs to the old
    // one.
    this.#dropFire();
    this.#icon?.updatData({ itemData, showIcon, count, extra, isBottom: true, isClick: false });
    // Takes back what #burn has hidden, or the next entry would have no icon.
    if (this.#icon) this.#icon.visible = true;
    this.selectImg.visible = this.selectMask.visible = isSel;
    this.#showLockButton(false);
    this.lockImg.visible = this.#isLocked;
  }

  get #isLocked() {
    return services.work.getItemLockState(this.data.vo.itemData.id);
  }

  #press() {
    this.touchTime = DateUtils.getLoad();
  }

  #forget() {
    this.touchTime = NO_TOUCH;
  }

  /**
   * Serves both a tap and a finger sliding off, so a long press counts even if it ends outside.
   */
  #release() {
    const { touchTime, data } = this;
    // the finger went down elsewhere
    if (touchTime === NO_TOUCH) return;
    // Forgotten before anything else, so that a second event from the same touch finds no press
    // and does nothing.
    this.#forget();
    if (isHeldUp(this)) return;
    // Where locking isn't possible, or the entry is already selected, the length of the press
    // doesn't matter. Elsewhere 400 ms or more toggles the lock button, while a shorter press
    // chooses the entry or, if it is locked, says so.
    if (!services.work.getCanLock(data.curType, data.curPage) || data.isSel) this.#choose();
    else if (DateUtils.getLoad() - touchTime >= this.touchWaitTime) this.#showLockButton(!this.showBtn);
    else if (this.#isLocked) ToastUtils.showTipsDownToUp(i18n(LOCKED));
    else this.#choose();
  }

  #choose() {
    singleton(SoundMgr).playClick();
    EventMgr.inst.event(WorkEvent.WORK_ITEM_SELECT, this.data);
  }

  #showLockButton(isShown: boolean) {
    this.showBtn = this.lockBtn.visible = isShown;
    this.lockBtn.source = this.#isLocked ? 'gzt_btn_js_png' : 'gzt_btn_sd_png';
  }

  #lock() {
    // The new state is the opposite of the present one: a locked item sends 0, an unlocked one 1.
    const isLocked = this.#isLocked;
    this.#showLockButton(false);
    return services.work.meltHeroLockItem(this.data.vo.itemData.id, isLocked ? 0 : 1);
  }

  #burn() {
    // The event reaches each row on stage; only melted entries burn, unless everything is being
    // melted.
    if (!this.data?.isMelted && !services.work.isSmeltAll) return;
    // A second report may come while the first fire burns, so the old one is released before its
    // reference is replaced.
    this.#dropFire();
    this.#fire = MCComponent.obtain(FIRE, 1);
    this.effGrp.addChild(this.#fire.movieClip);
    // nothing is left in the smoke but what is locked
    if (this.#isLocked) return;
    for (const part of [this.#icon!, this.selectImg, this.selectMask]) part.visible = false;
  }

  #dropFire() {
    MCComponent.release(this.#fire);
    this.#fire = undefined;
  }
}
