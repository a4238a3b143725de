/*
 * Shows either the demonstration of the battle or the result of the last one, and takes the player
 * to the battle map when the battle gets going. The page is picked once, on opening, from
 * openState. An observer then follows openState, compares it with the phase seen before, and on a
 * start closes the window and changes the scene.
 */
import { EventMgr } from '../../../boot/EventMgr.ts';
import { isLookedAt } from '../../../core/attention.ts';
import { clock } from '../../../core/Clock.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { tr1 } from '../../../core/i18n.ts';
import { SceneId } from '../../../core/kinds/SceneId.ts';
import { user } from '../../../core/user.ts';
import type { Group } from '../../../engine/components/Group.ts';
import { observer } from '../../../engine/state.ts';
import { App } from '../../../framework/App.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { GunFightState } from '../GunFightDefine.ts';
import { GunFightViewModel } from '../GunFightViewModel.ts';
import { GunFightShowResultView } from './GunFightShowResultView.ts';
import { GunFightShowView } from './GunFightShowView.ts';

const { NOTSTART, PREPARE, OPEN, CLOSE } = GunFightState;
const RULES = 3241;

export interface GunFightMainView extends Skins.GunFightMainViewSkin {}

/** Before the battle a look at how it is fought, after it who has won. */
@UIDef(['skins.GunFightMainViewSkin'], Layer.UI_Popup_Top)
export class GunFightMainView extends PopupView {
  readonly #war = GunFightViewModel.getInst();
  /** The phase that was last seen while the window was open. */
  curState: number | undefined;
  /**
   * Kept so that close hides the same page that open has shown, even if openState has changed in
   * between.
   */
  #page: number = NOTSTART;

  override getContainer(): Group {
    return this.itemGrp;
  }

  protected override init(): void {
    this.rewardBtn.addComponent(Click).trigger = () => this.#war.openRewardView();
    this.descTxt.textFlow = tr1(RULES);
    const pages = this.getTransaction();
    pages.setStackSize(1);
    pages.add(NOTSTART, GunFightShowView);
    pages.add(CLOSE, GunFightShowResultView);
  }

  override open(): void {
    super.open();
    EventMgr.inst.on(GameEvent.BAG_GET_LINK_CALLBACK, this.closeWidget, this);
    // Any phase but CLOSE, and also missing data, gets the demonstration page.
    this.#page = user.gunFight.openState === CLOSE ? CLOSE : NOTSTART;
    this.getTransaction().show(this.#page);
    this.scroller.stopAnimation();
    this.scroller.viewport!.scrollV = 0;
  }

  override close(...given: Parameters<PopupView['close']>): void {
    EventMgr.inst.remove(GameEvent.BAG_GET_LINK_CALLBACK, this.closeWidget, this);
    this.getTransaction().hide(this.#page);
    // Forgets the phase, so the next opening is judged afresh: with PREPARE already running,
    // undefined differs from it and the map is entered at once.
    this.curState = undefined;
    super.close(...given);
  }

  /** The battle begins while the window is open, or was on its way. */
  @observer protected updateState(): void {
    const { openState } = user.gunFight;
    const before = this.curState;
    const isOnMap = openState === PREPARE || openState === OPEN;
    // From undefined or NOTSTART to PREPARE or OPEN counts as a start. A phase equal to the one
    // before doesn't, nor does anything that follows OPEN, such as OPEN to PREPARE.
    const begins = isOnMap && before !== openState && before !== OPEN;
    // whoever is in their bag comes out first
    if (begins && !isLookedAt(this)) return void clock().passSecond;
    // without data yet it looks as before a battle
    this.curState = openState ?? NOTSTART;
    if (!begins) return;
    this.closeWidget();
    App.SceneMgr.runScene(SceneId.GUNFIGHT);
  }
}
