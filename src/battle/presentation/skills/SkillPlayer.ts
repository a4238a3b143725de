import type { Container } from '../../../engine/display/Container.ts';
import type { DisplayObject } from '../../../engine/display/DisplayObject.ts';
import { onReset } from '../../../engine/reset.ts';
import type { Point } from '../../../engine/display/space.ts';
import { FightConst } from '../../simulation/FightConst.ts';
import type { Figure } from '../Figure.ts';
import { SkillTransform } from './SkillTransform.ts';

/** How a shot flies. */
export interface BallisticParam {
  /** 1 curved, 2 at the target at once, otherwise straight. */
  curve: number;
  /** Half-widths of the scatter. */
  point: Point;
  /** Pixels in 500 ms; with curve 2 milliseconds; 0: it never arrives. */
  speed: number;
  target: Point;
  /** Where a curve bends first, seen from the start. */
  c1: Point;
  /** Where it bends next, seen from the start as well. */
  c2: Point;
  rotateEnable: boolean;
  /** It flies on past its target. */
  extraDistance: number;
}

export interface SkillPlayerParam extends Point {
  /** Anchor of the display. */
  offsetX: number;
  offsetY: number;
  /** Milliseconds until it begins. */
  delay: number;
  /** Effects of the left side are mirrored. */
  side: number;
  scale: number;
  blendMode?: 'normal' | 'add';
  /** Of a skeleton. */
  action?: string;
  /** From the beginning to the strike. */
  bloodTime?: number;
  ballistic?: BallisticParam;
  /** Whom it goes along with. */
  unit?: Figure;
}

export const PlayerState = { WAITING: 0, PLAYING: 1, FINISHED: -1 } as const;

type PlayerClass<T extends SkillPlayer = SkillPlayer> = new () => T;

const POOL_SIZE = 8;
let pools = new Map<unknown, SkillPlayer[]>();

/**
 * Shows one effect of a skill. It waits until it is armed and its delay has passed, plays, tells when
 * it strikes, and at its end arms others. Afterwards it waits for its next use. Times are battle milliseconds.
 */
export abstract class SkillPlayer {
  state: number = PlayerState.WAITING;
  isUserCharacter = false;
  /** Whom the effect belongs to. */
  ownerUid = '';
  protected duration = 0;
  protected param?: SkillPlayerParam;
  protected transform?: SkillTransform;
  protected container?: Container;
  private isArmed = false;
  private triggerDelay = 0;
  private reactions: readonly SkillPlayer[] = [];
  private onStrike?: (uid: string) => void;

  static obtain<T extends SkillPlayer>(type: PlayerClass<T>): T {
    const player = (pools.get(type)?.shift() as T | undefined) ?? new type();
    player.state = PlayerState.WAITING;
    return player;
  }

  static release(player: SkillPlayer) {
    const pool = pools.get(player.constructor) ?? [];
    pools.set(player.constructor, pool);
    if (pool.length < POOL_SIZE) pool.push(player);
  }

  /** What is shown; those that show nothing have none. */
  protected get display(): DisplayObject | undefined {
    return undefined;
  }

  /** Whether what is shown has come to its end. */
  protected abstract isCompleted(): boolean;

  setSource(_name: string) {}

  setParam(param: SkillPlayerParam) {
    this.param = param;
    if (param.ballistic) this.transform = new SkillTransform(param, param.ballistic);
    if (this.display) this.display.blendMode = param.blendMode ?? 'normal';
  }

  setContainer(container: Container | undefined) {
    this.container = container;
  }

  /** Players that are armed when this one has finished. */
  setReaction(players: readonly SkillPlayer[]) {
    this.reactions = players;
  }

  setOnTrigger(callback: (uid: string) => void) {
    this.onStrike = callback;
  }

  /** Arms it. */
  trigger() {
    this.isArmed = true;
  }

  onEnter() {
    this.duration = 0;
  }

  render(dt: number) {
    if (this.state === PlayerState.PLAYING) {
      this.triggerDelay -= dt;
      if (this.triggerDelay <= 0) this.strike();
    }
    this.duration += dt;
    if (this.state === PlayerState.WAITING) {
      if (this.isArmed && this.duration >= (this.param?.delay || 0)) this.$play();
    } else if (this.state === PlayerState.PLAYING) this.move(dt);
  }

  afterRender() {
    if (this.state !== PlayerState.FINISHED && this.isCompleted()) this.playFinish();
  }

  onExit() {
    this.transform?.onExit();
    this.transform = this.param = this.container = this.onStrike = undefined;
    this.reactions = [];
    this.duration = this.triggerDelay = 0;
    this.isArmed = false;
  }

  protected $play() {
    this.state = PlayerState.PLAYING;
    this.triggerDelay = this.param?.bloodTime ?? 0;
    this.place();
  }

  private place() {
    const { display, param } = this;
    if (!display || !param) return;
    const { x, y, offsetX, offsetY, scale, side } = param;
    Object.assign(display, {
      x, y, anchorOffsetX: offsetX, anchorOffsetY: offsetY, rotation: 0,
      scaleX: side === FightConst.SIDE_LEFT ? -scale : scale, scaleY: scale,
    });
    this.transform?.setDisplay(display);
  }

  private move(dt: number) {
    const { display } = this;
    if (display && !display.parent && !this.isCompleted()) this.container?.addChild(display);
    const unit = this.param?.unit;
    if (display && unit?.display.parent) Object.assign(display, unit.getCenterCoord());
    this.transform?.update(dt);
  }

  private playFinish() {
    this.state = PlayerState.FINISHED;
    for (const player of this.reactions) player.trigger();
  }

  private strike() {
    const { onStrike } = this;
    this.onStrike = undefined;
    onStrike?.(this.ownerUid);
  }
}

onReset(() => {
  pools = new Map();
});
