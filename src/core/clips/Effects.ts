/*
 * Wraps a pooled player in a group and lets a watched condition switch that group's visibility.
 * Enabling places the group and starts the watch; disabling ends the watch but keeps the clip, so
 * the next enabling can use it again. The player goes back when the behavior is destroyed or wired
 * without a condition.
 */
import { Container } from '../../engine/display/Container.ts';
import { Group } from '../../engine/components/Group.ts';
import { react } from '../../engine/state.ts';
import { Behavior } from '../../framework/behaviors/Behavior.ts';
import { MCComponent } from './MCComponent.ts';

const DELAY = 30;

/** A clip that plays without end behind its owner, while a condition holds. */
export class Effects extends Behavior {
  readonly #group = Object.assign(new Group(), {
    name: 'Effects', x: -32, y: -29, visible: false, touchEnabled: false, touchChildren: false,
  });
  #listener: (() => boolean) | undefined;
  #clip: MCComponent | undefined;
  #source: string | undefined;
  #stop: (() => void) | undefined;

  /** The condition; what it reads is followed. */
  set listener(value: (() => boolean) | undefined) {
    this.#listener = value;
    // While disabled the condition is only stored; onEnable wires it later.
    if (this.isEnabled) this.#wire();
  }

  /** The clip. It stays with the first one. */
  set source(value: string) {
    if (this.#source) return;
    this.#source = value;
    // Reaches a player that was obtained before the name was known.
    if (this.#clip) this.#clip.source = value;
  }

  set x(value: number) {
    this.#group.x = value;
  }

  set y(value: number) {
    this.#group.y = value;
  }

  set scaleX(value: number) {
    this.#group.scaleX = value;
  }

  set scaleY(value: number) {
    this.#group.scaleY = value;
  }

  override onEnable() {
    super.onEnable();
    if (!this.#group.parent) this.#place();
    this.#wire();
  }

  override onDisable() {
    super.onDisable();
    this.#hide();
  }

  override onDestroy() {
    this.#hide();
    this.#release();
    this.#group.removeChildren();
    this.#group.removeSelf();
  }

  #place() {
    const owner = this.$owner;
    // An owner that can't hold children gets the group as a sibling; without a parent nothing is
    // placed, and the next enabling tries again.
    if (owner instanceof Container) owner.addChildAt(this.#group, 0);
    else owner.parent?.addChild(this.#group);
  }

  #wire() {
    // Ends the earlier watch first, so that two conditions never switch the same group.
    this.#hide();
    if (!this.#listener) {
      this.#release();
      return;
    }
    if (!this.#clip) {
      this.#clip = MCComponent.obtain(this.#source, -1);
      this.#group.addChild(this.#clip.display);
    }
    const show = (isShown: boolean) => {
      this.#group.visible = isShown;
    };
    this.#stop = react(this.#listener, show, { delay: DELAY });
  }

  #hide() {
    this.#group.visible = false;
    this.#stop?.();
    this.#stop = undefined;
  }

  #release() {
    MCComponent.release(this.#clip);
    this.#clip = undefined;
  }
}
