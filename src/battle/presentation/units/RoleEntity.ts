import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { Container } from '../../../engine/display/Container.ts';
import type { DisplayObject } from '../../../engine/display/DisplayObject.ts';
import { ENTER_STAGE } from '../../../engine/events.ts';
import type { Point } from '../../../engine/display/space.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import type { SpineAnimator } from '../../../framework/animation/SpineAnimator.ts';
import type { AbstractAction } from '../../simulation/actions/AbstractAction.ts';
import type { UnitModel } from '../../simulation/armies/UnitInfo.ts';
import { battleSpeed } from '../../simulation/battleSpeed.ts';
import { FightConst } from '../../simulation/FightConst.ts';
import { FightInit } from '../../simulation/FightInit.ts';
import { BuffEntity } from '../effects/BuffEntity.ts';
import { Sparks } from '../effects/Sparks.ts';
import { Entity } from '../Entity.ts';
import type { Figure } from '../Figure.ts';
import { isStoryShown } from '../shownBattle.ts';
import { AIUnitDeadState } from '../states/AIUnitDeadState.ts';
import { AIUnitStandState } from '../states/AIUnitStandState.ts';
import { StateType } from '../states/AIUnitState.ts';
import { World } from '../World.ts';
import { RoleDisplayZIndex } from './RoleDisplayZIndex.ts';
import type { SpeakPop } from './SpeakPop.ts';
import { Transform } from './Transform.ts';
import { UnitAnger } from './UnitAnger.ts';
import { UnitHp } from './UnitHp.ts';

/** What a figure needs to know of its unit. */
export interface RoleData {
  uid: string;
  side: number;
  /** Of the skeleton. */
  scale: number;
  /** Row of "skin_base". */
  model?: UnitModel;
}

/** The unit behind a figure. */
export interface RoleOwner {
  getHP(): number;
  getTHP(): number;
  getAnger(): number;
  /** Its death has been shown: it gives the figure back to `UnitMgr`. */
  onDead(): void;
}

/** A part of a figure with a life of its own. */
interface PartClass<T extends Entity> {
  create(role: RoleEntity): T;
  readonly prototype: T;
}

/** Light figures would be all white with more. */
const FLASH = 0.75;
const FLASH_MS = 110;
/** A blow throws a figure back by so many pixels and degrees, and it rings until it stands. */
const RECOIL = { ms: 300, way: 15, tilt: 5, swings: 2.5 };
const SHAKE_MS = 30;
const SHAKE = [[-10, -10], [0, -20], [10, -10], [0, 0], [-10, -10], [0, -20], [10, -10], [0, 0]] as const;

/**
 * The figure of a battle unit: its skeleton, its bars, its effects, and what it is doing. It knows
 * nothing of rules; units of the idle battle, of stories and of fight reports all use it, and give it
 * back to `UnitMgr` when they are gone.
 */
export class RoleEntity extends Entity implements Figure {
  override renderDirty = true;
  zIndex = 1;
  isDestroy = false;
  data?: RoleData;
  spine?: SpineAnimator;
  $owner?: RoleOwner;
  speakPop?: SpeakPop;
  readonly display = Object.assign(new Container(), { name: 'display', visible: false });
  readonly sparks = new Sparks(this);

  private isInited = false;
  /** Battle milliseconds since the last blow. */
  private sinceBlow = Infinity;
  private parts: Entity[] = [];
  private readonly states = {
    [StateType.STAND]: AIUnitStandState.Create(this),
    [StateType.DIE]: AIUnitDeadState.Create(this),
  };
  private curState: AIUnitStandState | AIUnitDeadState = this.states.STAND;
  private nextState?: { type: StateType; delay: number };

  constructor() {
    super();
    this.display.on(ENTER_STAGE, this.play, this);
  }

  // who it is, and where

  get uid() {
    return this.data?.uid;
  }

  get side() {
    return this.data?.side ?? FightConst.SIDE_LEFT;
  }

  get isRightSide() {
    return this.side === FightConst.SIDE_RIGHT;
  }

  get x() {
    return this.display.x;
  }

  set x(value: number) {
    this.display.x = value;
  }

  get y() {
    return this.display.y;
  }

  set y(value: number) {
    this.display.y = value;
  }

  /** So high above its foot are its bars. */
  get barHeight() {
    return ((this.data?.model?.height ?? 0) * this.getScale()) / FightInit.size;
  }

  getCenterCoord(): Point {
    return { x: this.x, y: this.y };
  }

  getScale() {
    return this.data?.scale ?? 1;
  }

  pos({ x, y }: Point) {
    this.x = x;
    this.y = y;
  }

  moveTo(point: Point, duration: number) {
    this.getOrAddEntity(Transform).moveTo(point, duration);
  }

  // its life

  init(data: RoleData) {
    this.data = data;
    this.display.visible = false;
  }

  /** Makes the bars; a boss's anger may be hidden. */
  initHp(hp: number, totalHp: number, anger: number, angerCap: number, angerShown = true) {
    const place = { offsetY: this.data?.model?.height ?? 0, scale: this.getScale() / FightInit.size };
    this.getOrAddEntity(UnitHp).init({ ...place, value: hp, total: totalHp });
    this.getOrAddEntity(UnitAnger).init({ ...place, value: anger, total: angerCap, isShown: angerShown });
  }

  /** It stands on the battlefield from now on. */
  onAdd2Container() {
    this.curState = this.states.STAND;
    this.curState.OnEnter();
    this.nextState = undefined;
    this.isInited = true;
    this.isDestroy = false;
    this.display.visible = true;
    if (this.spine) {
      // skeletons face left
      this.spine.scaleX = this.isRightSide ? 1 : -1;
      this.addDisplay(this.spine, RoleDisplayZIndex.BODY);
    }
    World.instance.addEntity(this);
  }

  /** Back to an empty figure, for its next unit. */
  destroy() {
    World.instance.removeEntity(this);
    stopTweens(this.display);
    this.display.visible = false;
    if (this.spine) {
      this.spine.removeSelf();
      Object.assign(this.spine, { scaleX: 1, x: 0, rotation: 0 });
      if (this.spine.display) this.spine.display.flash = 0;
      this.spine.destroy();
      this.spine = undefined;
    }
    this.removeAllEntity();
    this.display.removeChildren();
    this.display.removeSelf();
    this.$owner = this.data = undefined;
    this.isDestroy = true;
    this.sinceBlow = Infinity;
    this.isInited = false;
    this.zIndex = 1;
    this.curState.OnExit();
    this.curState = this.states.STAND;
    this.nextState = undefined;
    this.speakPop?.destroy();
    this.speakPop = undefined;
  }

  render(dt: number) {
    if (!this.isInited) return;
    this.updateState(dt);
    // the state may have ended the unit
    if (this.isDestroy) return;
    if (this.sinceBlow < RECOIL.ms) this.recoil(dt);
    const { spine } = this;
    if (spine?.action === 'walk') this.sparks.moves(dt);
    if (spine && spine.action !== 'die' && !spine.loop && !spine.isPlaying) this.playAction('idle', true);
    this.speakPop?.updateFrame(dt);
  }

  /** The battle is not shown any more. */
  override pause() {
    this.states.STAND.pause();
  }

  /** It is shown again: who was on its way has arrived long since. */
  override resume() {
    this.getEntity(Transform)?.stop();
    this.states.STAND.resume();
    if (this.curState === this.states.STAND) this.playAction('idle', true);
  }

  // its parts

  addEntity<T extends Entity>(type: PartClass<T>): T {
    const part = type.create(this);
    this.parts.push(part);
    part.onEnter();
    World.instance.addEntity(part);
    return part;
  }

  getEntity<T extends Entity>(type: PartClass<T>): T | undefined {
    return this.parts.find((part) => isOf(part, type)) as T | undefined;
  }

  getOrAddEntity<T extends Entity>(type: PartClass<T>): T {
    return this.getEntity(type) ?? this.addEntity(type);
  }

  removeEntity<T extends Entity>(type: PartClass<T>) {
    const leaving = this.parts.filter((part) => isOf(part, type));
    this.parts = this.parts.filter((part) => !leaving.includes(part));
    for (const part of leaving) leave(part);
  }

  removeAllEntity() {
    const leaving = this.parts;
    this.parts = [];
    for (const part of leaving) leave(part);
  }

  addDisplay(object: DisplayObject, zIndex?: number) {
    if (zIndex !== undefined) object.zIndex = zIndex;
    this.display.addChild(object);
    this.display.sortChildren();
  }

  /** The bars redraw after a change. */
  $renderDirty(type: PartClass<Entity>) {
    const part = this.getEntity(type);
    if (part) part.renderDirty = true;
  }

  setBuffEntityVis(visible: boolean) {
    this.getEntity(BuffEntity)?.setBuffEntityVis(visible);
  }

  // what it does

  playAction(name: string, loop: boolean) {
    if (!this.spine) return;
    this.spine.action = name;
    this.spine.loop = loop;
    this.play();
    // who cheers leaps, and the bars would stay behind
    for (const bar of [this.getEntity(UnitHp), this.getEntity(UnitAnger)]) if (bar) bar.isHidden = name === 'vict';
    this.sparks.fires(name, battleSpeed.getTimeScale());
  }

  /** Plays the recorded action: out of sight it is only recorded, and begins when the figure shows. */
  play() {
    const { spine } = this;
    if (!spine || !this.display.stage) return;
    spine.timeScale = battleSpeed.getTimeScale();
    spine.play(spine.action, spine.loop);
  }

  attack(action: AbstractAction) {
    this.curState.playAtk(action);
    const speak = action.getActUnit()?.getReleaseSkill()?.getSpeak();
    if (!this.isRightSide && speak) this.speakPop?.showHeroTalk(speak);
  }

  PlayHit() {
    this.curState.PlayHit();
    if (this.isRightSide && !isStoryShown()) this.speakPop?.showEnemyTalk();
  }

  /** A blow lands, whatever the figure is doing. */
  struck(isHard: boolean) {
    this.sparks.struck(isHard);
    this.sinceBlow = 0;
  }

  /** It bursts, and nothing hangs over it any more, nor does it say anything. */
  falls() {
    this.speakPop?.close();
    this.playAction('die', false);
    this.sparks.falls();
    this.hideBars();
  }

  hideBars() {
    this.removeEntity(UnitHp);
    this.removeEntity(UnitAnger);
  }

  storyTalk() {
    this.speakPop?.showStoryTalk();
  }

  showStoryTalkById(id: number) {
    this.speakPop?.showStoryTalkById(id);
  }

  shake() {
    const { display } = this;
    const { x, y } = display;
    stopTweens(display);
    const chain = tween(display);
    for (const [dx, dy] of SHAKE) chain.to({ x: x + dx, y: y + dy }, SHAKE_MS);
  }

  /** Raises it over the others for its attack, or puts it back. */
  setDepth(zIndex = this.zIndex) {
    this.display.zIndex = zIndex;
    EventMgr.inst.event(GameEvent.BATTLE_ENTITY_SORT);
  }

  // its states

  getCurType() {
    return this.curState.mType;
  }

  getState(type: StateType) {
    return this.states[type];
  }

  getUnitState() {
    return this.curState;
  }

  /** Changes the state after so many battle milliseconds; asked again, the time begins anew. */
  setNextState(type: StateType, delay = 0) {
    if (this.curState.mType === type) return;
    this.nextState = { type, delay };
    if (type === StateType.DIE) this.getEntity(Transform)?.stop();
  }

  stateEndEvent(type: StateType) {
    if (type === StateType.DIE) this.$owner?.onDead();
    else this.setNextState(StateType.STAND);
  }

  /** Plain sums: many are struck at once, and nothing may be left to clear away. */
  private recoil(dt: number) {
    const { spine } = this;
    if (!spine) return;
    this.sinceBlow += dt;
    const part = Math.min(1, this.sinceBlow / RECOIL.ms);
    const swing = (1 - part) ** 2 * Math.cos(part * Math.PI * RECOIL.swings) * (this.isRightSide ? 1 : -1);
    spine.x = RECOIL.way * swing;
    spine.rotation = RECOIL.tilt * swing;
    if (spine.display) spine.display.flash = Math.max(0, FLASH * (1 - this.sinceBlow / FLASH_MS));
  }

  private updateState(dt: number) {
    const next = this.nextState;
    if (next && next.delay <= 0) {
      this.nextState = undefined;
      this.curState.OnExit();
      this.curState = this.states[next.type];
    } else if (next) next.delay -= dt;
    if (!this.curState.mIsEnter) this.curState.OnEnter();
    this.curState.Update(dt);
  }
}

const isOf = (part: Entity, type: PartClass<Entity>) => part.constructor === (type as unknown);

function leave(part: Entity) {
  part.onExit();
  World.instance.removeEntity(part);
}
