/*
 * Slides a small reminder into view for the first hero on the compose list, and makes that hero on
 * a tap. Entering the stage puts it out of sight and starts following the state; each update picks
 * the fragment first and then decides on the movement. Whether reminders are wanted, and which
 * fragments have had their slide, is kept in services.bag and so outlasts this component.
 */
import { i18n } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { viewOf } from '../../core/views.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import type { Group } from '../../engine/components/Group.ts';
import { follow } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';

const COMPOSE = 408;
/** Beyond the edge of the screen that its group stands at. */
const HIDDEN_AT = 310;
const SLIDE_MS = 400;

export interface BagComposeComponent extends Skins.BagComposeSkin {}

/** Reminds of a hero who can be made: slides in beside the battle, once for each. */
export class BagComposeComponent extends Component {
  /**
   * Stays unset until there is something to show, and a tap does nothing until then.
   */
  #fragment: ItemRow | undefined;
  #stop: (() => void) | undefined;

  constructor() {
    super();
    this.skinName = 'skins.BagComposeSkin';
    this.btn.label = i18n(COMPOSE);
    this.btn.addComponent(Click).trigger = () => this.clickFunc();
    this.closeBtn.taps = 'exit';
    this.closeBtn.addComponent(Click).trigger = () => this.closeFunc();
  }

  get #hiddenAt() {
    // A parent with a left, even 0, hides it at -310; otherwise it waits at 310.
    return (this.parent as Group | undefined)?.left === undefined ? HIDDEN_AT : -HIDDEN_AT;
  }

  clickFunc(): unknown {
    // The hero's id is the fragment's herocheck, not the fragment's own id.
    return this.#fragment && services.hero.merge(this.#fragment.herocheck ?? 0, true);
  }

  closeFunc(): void {
    // Turned off for the whole service, so another reminder stays hidden too while the flag is
    // off.
    services.bag.isShowHcMini = false;
    this.removeSelf();
  }

  /** Called by what shows it, whenever the list may have changed. */
  update(): void {
    this.updateView();
    this.showTween();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    // Needs the parent, so it can't be done in the constructor, and comes before the first update,
    // which may slide from here.
    this.x = this.#hiddenAt;
    this.#stop = follow(() => this.update(), { name: 'BagCompose' });
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#stop?.();
    // A slide cut short never reaches its end, so the fragment isn't marked and slides in again
    // next time.
    stopTweens(this);
  }

  protected updateView(): void {
    const [first] = services.bag.heroComposeList;
    if (!services.bag.isShowHcMini || !first) return;
    this.#fragment = first;
    this.grpIcon.show({ itemData: ItemConfig.getData(first.herocheck ?? 0), isClick: false });
  }

  protected showTween(): void {
    const { isShowHcMini, heroComposeList: [first], heroComposeMap } = services.bag;
    if (!isShowHcMini || !first) {
      stopTweens(this);
      this.x = this.#hiddenAt;
    } else if (viewOf('BattleResultWinView')) {
      // the victory has the stage
    } else if (heroComposeMap.get(first.id)) {
      // This one has had its slide, so it stands in place at once.
      this.x = 0;
    } else {
      // An update in the middle of a slide starts a new one from the current x, rather than
      // leaving two to move it.
      stopTweens(this);
      tween<Component>(this).to({ x: 0 }, SLIDE_MS, ease.quadOut).call(() => heroComposeMap.set(first.id, true));
    }
  }
}
