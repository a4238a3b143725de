import type { Group } from '../../../engine/components/Group.ts';
import type { DisplayObject } from '../../../engine/display/DisplayObject.ts';
import type { Point } from '../../../engine/display/space.ts';
import { type FingerEvent, TOUCH_CANCEL, TOUCH_END, TOUCH_MOVE } from '../../../engine/events.ts';
import { App } from '../../../framework/App.ts';
import type { ListBind } from '../../../ui/lists/ListBind.ts';
import type { HeroVo } from '../../HeroVo.ts';

type Place = DisplayObject & { getIsHitItem(x: number, y: number): boolean; touchChildren: boolean };

interface Hands<P extends Place> {
  places(): readonly P[];
  /** What the player holds then. */
  pickUp(hero: HeroVo): P;
  move(): void;
  /** A hero is held over a place, or no longer. */
  aim(place: P, isAimed: boolean, hero: number): void;
  drop(place: P, hero: number): void;
  /** However it ends. */
  end?(): void;
}

interface Carried<P> {
  hero: number;
  icon: P;
  /** From the icon to the finger. */
  grip: Point;
  container: Group;
  list: ListBind<any>;
  hasMoved: boolean;
  target?: P;
}

/** A hero on the player's finger, on his way to a place of a formation. */
export class HeroDrag<P extends Place> {
  #carried: Carried<P> | undefined;

  constructor(private readonly hands: Hands<P>) {}

  /** The list that he may come from stands still meanwhile. */
  start(hero: HeroVo, finger: Point, container: Group, list: ListBind<any>): void {
    if (this.#carried) return;
    const icon = this.hands.pickUp(hero);
    icon.touchEnabled = icon.touchChildren = false;
    const grip = { x: icon.width / 2, y: icon.height / 2 };
    container.addChild(icon);
    this.#carried = { hero: hero.id, icon, grip, container, list, hasMoved: false };
    this.#place(finger);
    list.itemList.setScrollEnable(false);
    const stage = App.StageUtils.getStage();
    stage.on(TOUCH_MOVE, this.#move, this);
    stage.on(TOUCH_END, this.#drop, this);
    stage.on(TOUCH_CANCEL, this.end, this);
  }

  end(): void {
    const stage = App.StageUtils.getStage();
    stage.remove(TOUCH_MOVE, this.#move, this);
    stage.remove(TOUCH_END, this.#drop, this);
    stage.remove(TOUCH_CANCEL, this.end, this);
    const carried = this.#carried;
    this.#carried = undefined;
    if (!carried) return;
    if (carried.target) this.hands.aim(carried.target, false, carried.hero);
    carried.icon.removeSelf();
    carried.list.itemList.setScrollEnable(true);
    this.hands.end?.();
  }

  #place({ x, y }: Point) {
    const { icon, grip, container } = this.#carried!;
    const at = container.fromStage(x, y);
    Object.assign(icon, { x: at.x - grip.x, y: at.y - grip.y });
  }

  #move({ stageX: x, stageY: y }: FingerEvent) {
    const carried = this.#carried;
    if (!carried) return;
    this.hands.move();
    carried.hasMoved = true;
    this.#place({ x, y });
    const { icon, grip, hero } = carried;
    const target = this.hands.places().findLast((place) => place.getIsHitItem(icon.x + grip.x, icon.y + grip.y));
    if (target === carried.target) return;
    if (carried.target) this.hands.aim(carried.target, false, hero);
    if (target) this.hands.aim(target, true, hero);
    carried.target = target;
  }

  #drop() {
    const carried = this.#carried;
    this.end();
    if (carried?.hasMoved && carried.target) this.hands.drop(carried.target, carried.hero);
  }
}
