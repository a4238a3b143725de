import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { user } from '../../../core/user.ts';
import type { Container } from '../../../engine/display/Container.ts';
import type { Point } from '../../../engine/display/space.ts';
import { onReset } from '../../../engine/reset.ts';
import { Pool } from '../../../framework/data/Pool.ts';
import { MapFigure } from '../../../heroes/commander/MapFigure.ts';
import { inUniform } from '../../../heroes/commander/uniforms.ts';
import { LegionJob } from '../../LegionDefine.ts';
import { LegionViewModel } from '../../LegionViewModel.ts';
import type { LegionWarPlayerRecord } from '../LegionWarRecord.ts';
import { LegionWarViewModel } from '../LegionWarViewModel.ts';
import { LegionWarUtils, type Obstacle } from './LegionWarUtils.ts';

const { speed, scale, anchorOffsetX, anchorOffsetY } = LegionWarUtils.playerConfig;
const STEP = 10;
const NAME_COLOUR = { own: 0x53dc74, others: 0x9ccdff } as const;
/** How high a name's middle may be above the feet; its size, how near others stand whom it covers, and how tall they are. */
const NAME = { over: 98, before: -18, half: 10, wide: 132, across: 78, figure: 84, edge: 4 } as const;
const KEPT = 12;
let pool = new Pool<LegionWarScenePlayerItem>(KEPT);

const between = (a: Point, b: Point) => Math.hypot(b.x - a.x, b.y - a.y);

export interface LegionWarScenePlayerItem extends Skins.LegionWarScenePlayerItemSkin {}

/** A member of the legion on the land. */
export class LegionWarScenePlayerItem extends MapFigure implements Obstacle {
  readonly isFigure = true;
  /** The way that they walk; another one takes its place at the next step. */
  #way: readonly Point[] = [];
  #isKnown = false;
  #isChosen = false;
  #hasRoom = true;

  constructor() {
    super();
    this.skinName = 'skins.LegionWarScenePlayerItemSkin';
    Object.assign(this, { anchorOffsetX, anchorOffsetY, touchEnabled: false, touchChildren: false });
  }

  static create(land: Container, { id, n, ap, x, y }: LegionWarPlayerRecord): LegionWarScenePlayerItem {
    const figure = pool.get() ?? new LegionWarScenePlayerItem();
    const isOwn = id === user.userInfo.userId;
    const job = LegionViewModel.getInst().getLegionVoByAid(id)?.job ?? LegionJob.MEMBER;
    figure.nameTxt.text = n;
    figure.nameTxt.textColor = isOwn ? NAME_COLOUR.own : NAME_COLOUR.others;
    figure.imgOwn.visible = isOwn;
    figure.#isKnown = isOwn || job !== LegionJob.MEMBER;
    figure.#hasRoom = true;
    figure.#putName(NAME.over);
    figure.showName(false);
    figure.dress(isOwn ? ap : inUniform(ap, id, true), scale);
    figure.updateDead(false);
    figure.pos(x, y, false);
    return land.addChild(figure);
  }

  static release(figure: LegionWarScenePlayerItem): void {
    figure.stop();
    figure.updateDead(false);
    figure.undress();
    figure.removeSelf();
    figure.pos(0, 0, false);
    pool.put(figure);
  }

  /** The player and who leads the legion have their names without a tap; all names together would hide each other. */
  showName(isChosen: boolean): void {
    this.#isChosen = isChosen;
    this.nameTxt.visible = this.nameImg.visible = isChosen || (this.#isKnown && this.#hasRoom);
  }

  /**
   * Over the head, or before the feet, where it covers nobody and none of the names that have their place; without one it is hidden.
   * The player's own is always over the head: what happens is told where the feet of the lowest stand.
   */
  placeName(others: readonly LegionWarScenePlayerItem[], foes: readonly Point[], names: Point[]): void {
    if (!this.#isKnown && !this.#isChosen) return;
    if (!this.steps.length && !this.imgOwn.visible) {
      // who only passes by moves no name
      const standing = [...others.filter((other) => other !== this && !other.steps.length), ...foes];
      const isFree = (height: number) => !standing.some(({ x, y }) => Math.abs(x - this.x) < NAME.across && this.y - height + NAME.half > y - NAME.figure && this.y - height - NAME.half < y)
        && !names.some(({ x, y }) => Math.abs(x - this.x) < NAME.wide && Math.abs(y - this.y + height) < 2 * NAME.half);
      const now = NAME.over - this.nameImg.y;
      const place = [now, NAME.over, NAME.before].find(isFree);
      this.#hasRoom = place !== undefined;
      this.#putName(place ?? NAME.over);
      this.showName(this.#isChosen);
    }
    if (this.nameTxt.visible) names.push({ x: this.x, y: this.y - NAME.over + this.nameImg.y });
  }

  #putName(height: number) {
    this.nameImg.y = NAME.over - height;
    this.nameTxt.y = this.nameImg.y + NAME.edge;
  }

  get curSteps(): readonly Point[] {
    return this.steps;
  }

  pos(x: number, y: number, isWalking: boolean): void {
    if (x === this.x && y === this.y) return;
    if (isWalking) this.walk(x, y);
    else Object.assign(this, { x, y });
  }

  /** Finds the way to a place, up to what stands in it. Answers its first point. Who walks already turns at the next step. */
  setStep(x: number, y: number): Point | undefined {
    const from = { x: this.x, y: this.y };
    const distance = between(from, { x, y });
    const isFree = LegionWarUtils.checkInInitSide(from.x, from.y);
    const { mapMaskHeight } = LegionWarViewModel.getInst();
    const steps: Point[] = [];
    for (let way = STEP; way < distance; way += STEP) {
      const point = { x: from.x + (way * (x - from.x)) / distance, y: from.y + (way * (y - from.y)) / distance };
      if (!isFree && !this.#canStand(point, mapMaskHeight)) break;
      steps.push(point);
    }
    this.steps = steps;
    this.setMoveTime(distance, steps.length);
    return steps[0];
  }

  #canStand(point: Point, mask: number) {
    return !this.#isBlocked(point) && LegionWarUtils.checkInSideScene(point.x, point.y) && !LegionWarUtils.checkInSideMapMask(mask, point.x, point.y);
  }

  #isBlocked({ x, y }: Point) {
    return LegionWarUtils.intersects(this.parent!, x, y, this);
  }

  setMoveTime(distance: number, count: number): void {
    this.moveTime = count ? Math.max(0, distance * speed) / count : 0;
  }

  /** Along the way that was found, or else straight to the place. */
  walk(x: number, y: number): void {
    const { steps } = this;
    const last = steps.at(-1);
    this.#way = steps;
    if (!last) this.#walkTo({ x, y }, Math.max(0, between(this, { x, y }) * speed));
    else if (!this.#isOpen(steps[0])) this.stop();
    else this.#walkTo(last, this.moveTime * steps.length, () => this.#pass(last));
  }

  #walkTo(to: Point, ms: number, onStep?: () => void) {
    this.go(to, ms, onStep);
    this.deadImg.scaleX = (this.animator?.scaleX ?? 1) < 0 ? -1 : 1;
    EventMgr.inst.event(GameEvent.LEGIONWAR_CAMERA_MOVE);
  }

  /** Who stands now may stand before a name. */
  protected override arrived(): void {
    super.arrived();
    EventMgr.inst.event(GameEvent.LEGIONWAR_CAMERA_MOVE);
  }

  /** Something may have been put there since the way was found. */
  #isOpen(point: Point) {
    return LegionWarUtils.checkInInitSide(this.x, this.y) || !this.#isBlocked(point);
  }

  /** The points of a way lie on a line, one step apart: passed are those that are further from its end than the figure. */
  #pass(last: Point) {
    EventMgr.inst.event(GameEvent.LEGIONWAR_CAMERA_MOVE);
    const { steps } = this;
    if (steps !== this.#way) {
      if (steps.length) this.walk(this.x, this.y);
      else this.stop();
      return;
    }
    const left = Math.ceil(between(this, last) / STEP - 1e-6);
    if (steps.length <= left) return;
    steps.splice(0, steps.length - left);
    if (steps.length && !this.#isOpen(steps[0])) this.stop();
  }

  updateDead(isDead: boolean): void {
    this.deadImg.visible = isDead;
    this.heroGrp.visible = !isDead;
  }
}

onReset(() => (pool = new Pool(KEPT)));
