import { ComponentPool } from '../../../core/clips/ComponentPool.ts';
import type { Container } from '../../../engine/display/Container.ts';
import type { Group } from '../../../engine/components/Group.ts';
import { isPaused, visibleTime } from '../../../engine/loop.ts';
import { onReset } from '../../../engine/reset.ts';
import { type Tween, tween } from '../../../engine/animation/tweens.ts';
import { singleton } from '../../../framework/singleton.ts';
import type { SkillContext } from '../../simulation/BattleDrawing.ts';
import { battleSpeed } from '../../simulation/battleSpeed.ts';
import type { EffectTargetVo } from '../../simulation/displayRecords.ts';
import { FightMath } from '../../simulation/FightMath.ts';
import { SkillConfig } from '../../simulation/skills/SkillConfig.ts';
import type { Figure } from '../Figure.ts';
import { CutinEntity } from '../skills/CutinEntity.ts';
import { SkillRenderManager } from '../skills/SkillRenderManager.ts';
import { SpeakPop } from '../units/SpeakPop.ts';
import { FlutterKind, flutterSteps, type Look, lookAfter } from './flutterMotions.ts';

/** What an effect did, and the font of its number. */
export interface FlutterValue {
  record: Partial<EffectTargetVo>;
  font: string;
}

interface Flutter {
  type: number;
  view: Group;
  /** The picture of a word. */
  icon?: string;
  /** What it covers at its full size. */
  width: number;
  height: number;
  speed: number;
  /** Where its middle began, and when; nothing as long as it waits for room. */
  begun?: { x: number; y: number; time: number };
}

interface Space {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** What a text covers from now on, step by step; nothing where it can't be read. */
type Way = readonly (Space | undefined)[];

const WHITE = 'num_style_white_fnt';
const RED = 'num_style_red_fnt';
const GREEN = 'num_style_green_fnt';
const LETTER_SPACING = -5;

/** Over the unit, times its scale; words are lower. */
const NUMBER_HEIGHT = 140;
const WORD_HEIGHT = 60;
/** Between a text and the edge of the screen. */
const MARGIN = 6;
/** A new text lifts those of its kind by so much, and by more if it is higher itself. */
const STACK_STEP = 30;
/** Those of one row lift each other: all numbers, and words. */
const STACKS: readonly (readonly number[])[] = [
  [FlutterKind.DAMAGE, FlutterKind.CRIT, FlutterKind.BLOCKED, FlutterKind.HEALING],
  [FlutterKind.WORD, FlutterKind.WORD_UP, FlutterKind.WORD_DOWN],
];
/** Of a line's height, digits and words take so much. */
const INK = 0.72;
/** Between two texts. */
const GAP = 4;
/** Where a text looks for room, counted from its own place, the nearest first. */
const PLACES = [-120, -100, -80, -60, -40, -20, 0, 20]
  .flatMap((y) => [-120, -90, -60, -30, 0, 30, 60, 90, 120].map((x) => ({ x, y })))
  .filter(({ x, y }) => Math.hypot(x, y) <= 130)
  .sort((a, b) => Math.hypot(a.x, a.y) - Math.hypot(b.x, b.y));
/** A text without room looks again after a beat, and comes too late after some. */
const BEAT = 60;
const MOST_BEATS = 5;
/** How closely ways are compared. */
const STEP = 50;
const STEPS = 20;
/** What is fainter needs no room. */
const FAINT = 0.4;

/** The numbers and words that float up over units. */
export class FlutterTextProcessor {
  static readonly keep = true;

  /** The battle on the screen. */
  context?: SkillContext;
  /** The texts of each figure, the oldest first. */
  private queue = new Map<Figure, Flutter[]>();

  static getInst() {
    return singleton(FlutterTextProcessor);
  }

  constructor() {
    onReset(() => this.forcedEnd());
  }

  /** Nobody waits for the texts any more; they finish by themselves. */
  forcedEnd() {
    this.queue = new Map();
  }

  damage(role: Figure, amount: number) {
    this.showNumber(role, FlutterKind.DAMAGE, `-${amountOf(amount)}`, WHITE);
  }

  crit(role: Figure, amount: number) {
    this.showNumber(role, FlutterKind.CRIT, `-${amountOf(amount)}`, RED, SkillConfig.Assets.crit);
  }

  /** A dodge has no number. */
  blocked(role: Figure, amount?: number) {
    const text = amount ? `-${amountOf(amount)}` : '';
    this.showNumber(role, FlutterKind.BLOCKED, text, WHITE, SkillConfig.Assets.blocked);
  }

  healing(role: Figure, amount: number) {
    this.showNumber(role, FlutterKind.HEALING, `+${amountOf(amount)}`, GREEN);
  }

  /** A word of an effect, with its number. What falls to a whole side is said over one of it, and not repeated. */
  buff(role: Figure, picture: string, kind: number, value?: FlutterValue) {
    if (!this.isShown()) return;
    if (kind === FlutterKind.CUT_IN) {
      const layer = this.context?.getFlutterLayer();
      if (layer) SkillRenderManager.getInst().push(CutinEntity.create(picture, role.side, layer));
      return;
    }
    if (!value && this.isSaid(picture, ({ side }) => side === role.side)) return;
    const number = value && numberOf(value.record);
    const height = kind === FlutterKind.HEALING ? NUMBER_HEIGHT * role.getScale() : WORD_HEIGHT;
    this.start(role, kind, height, picture, number, value?.font);
  }

  private showNumber(role: Figure, kind: number, text: string, font: string, picture?: string) {
    if (!this.isShown()) return;
    // the pieces of a split hit are all blocked, or none is
    const isSaid = picture && text && this.isSaid(picture, (figure) => figure === role);
    this.start(role, kind, NUMBER_HEIGHT * role.getScale(), isSaid ? undefined : picture, text, font);
  }

  private isSaid(picture: string, by: (figure: Figure) => boolean) {
    return [...this.queue].some(([figure, texts]) => by(figure) && texts.some(({ icon }) => icon === picture));
  }

  private isShown() {
    // in a hidden tab a report goes on, and all its texts would come at once afterwards
    return this.context !== undefined && !this.context.isBackground() && !isPaused();
  }

  private start(role: Figure, type: number, height: number, picture?: string, text?: string, font?: string) {
    if (!flutterSteps.has(type)) return;
    const view = Object.assign(ComponentPool.getClassicGroup(), { touchEnabled: false, touchChildren: false });
    if (picture) view.addChild(ComponentPool.getImage(picture));
    if (text && font) view.addChild(ComponentPool.getBmpLabel(text, font, LETTER_SPACING));
    const flutter: Flutter = { type, view, icon: picture, ...sizeOf(view), speed: battleSpeed.getTimeScale() };
    this.queue.set(role, [...(this.queue.get(role) ?? []), flutter]);
    this.show(role, flutter, height, MOST_BEATS);
  }

  /** Shows a text as soon as there is room for it, or never: what comes late tells nothing any more. */
  private show(role: Figure, flutter: Flutter, height: number, beats: number) {
    const layer = this.context?.getFlutterLayer();
    // a report may go on while another battle is shown
    if (!layer || !role.display.stage || !this.queue.get(role)?.includes(flutter)) return this.finish(role, flutter);
    const { x, y } = role.getCenterCoord();
    const { view, type, speed, width } = flutter;
    if (this.takeRoom(role, flutter, { x, y: y - height }, layer)) {
      layer.addChild(view);
      const from = flutter.begun!;
      move(view, type, speed, from.y, (scale) => keepInside(from.x, width * scale, layer)).call(() => this.finish(role, flutter));
    } else if (beats) tween(view).wait(BEAT / speed).call(() => this.show(role, flutter, height, beats - 1));
    else this.finish(role, flutter);
  }

  /**
   * Finds the nearest place where a text crosses no other one as long as both can be read, nor what somebody says.
   * It lifts those of its kind over the same unit, unless they would rise into others.
   */
  private takeRoom(role: Figure, flutter: Flutter, own: { x: number; y: number }, layer: Container) {
    const time = visibleTime();
    const shown = [...this.queue].flatMap(([figure, texts]) => texts.filter(({ begun }) => begun).map((text) => (
      { text, isLifted: figure === role && isStacked(text.type, flutter.type) })));
    const lift = Math.max(STACK_STEP, flutter.height);
    const stack = shown.filter(({ isLifted }) => isLifted).map(({ text }) => text);
    const others = shown.filter(({ isLifted }) => !isLifted).map(({ text }) => wayOf(text, time, layer));
    const lifted = stack.map((text) => wayOf(text, time, layer, lift));
    const isLifting = !lifted.some((way) => others.some((other) => isCrossing(way, other)));
    const speech: Way = new Array(STEPS).fill(SpeakPop.spoken);
    const taken = [...others, speech, ...(isLifting ? lifted : stack.map((text) => wayOf(text, time, layer)))];
    for (const { x, y } of PLACES) {
      flutter.begun = { x: own.x + x, y: own.y + y, time };
      const way = wayOf(flutter, time, layer);
      if (taken.some((other) => isCrossing(way, other))) continue;
      if (isLifting) for (const { view } of stack) view.anchorOffsetY += lift;
      return true;
    }
    flutter.begun = undefined;
    return false;
  }

  private finish(role: Figure, flutter: Flutter) {
    const left = (this.queue.get(role) ?? []).filter((one) => one !== flutter);
    if (left.length) this.queue.set(role, left);
    else this.queue.delete(role);
    ComponentPool.release(flutter.view);
  }
}

const isStacked = (a: number, b: number) => a === b || STACKS.some((kinds) => kinds.includes(a) && kinds.includes(b));

function sizeOf(view: Group) {
  const parts = Array.from({ length: view.numChildren }, (_, i) => view.getChildAt(i)!);
  return {
    width: parts.reduce((sum, { width }) => sum + width, (parts.length - 1) * view.layout!.gap),
    height: Math.max(0, ...parts.map(({ height }) => height * INK)),
  };
}

function wayOf({ type, view, width, height, speed, begun }: Flutter, time: number, layer: Container, lift = 0): Way {
  if (!begun) return [];
  const lifted = view.anchorOffsetY - view.height / 2 + lift;
  return Array.from({ length: STEPS }, (_, i) => {
    const look = lookAfter(type, (time - begun.time) * speed + i * STEP);
    if (!look || look.alpha < FAINT) return undefined;
    const { scale } = look;
    const [x, y] = [keepInside(begun.x, width * scale, layer), begun.y + look.dy - lifted * scale];
    const [across, up] = [(width * scale + GAP) / 2, (height * scale + GAP) / 2];
    return { left: x - across, right: x + across, top: y - up, bottom: y + up };
  });
}

const isCrossing = (way: Way, other: Way) => way.some((a, i) => {
  const b = other[i];
  return a && b && a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;
});

/** The middle of a text of a unit that stands at the edge: all of it can be read. */
function keepInside(x: number, width: number, layer: Container) {
  const half = width / 2 + MARGIN;
  return layer.width > 2 * half ? Math.min(layer.width - half, Math.max(half, x)) : x;
}

/** Shares of hit points heal by fractions, which nobody wants to read. */
const amountOf = (amount: number) => FightMath.formatDamage(Math.round(amount));

/** Damage, healing or a change of anger: the first that there is. */
function numberOf({ d, r, ca }: Partial<EffectTargetVo>) {
  if (d) return `-${amountOf(d)}`;
  if (r) return `+${amountOf(r)}`;
  if (ca) return `${ca > 0 ? '+' : ''}${amountOf(ca)}`;
  return undefined;
}

/** `xAt`: the place of the text's middle, by its scale. */
function move(view: Group, type: number, speed: number, y: number, xAt: (scale: number) => number): Tween {
  const propertiesOf = ({ scale, alpha, dy }: Look) => ({ scaleX: scale, scaleY: scale, x: xAt(scale), alpha, y: y + dy });
  const [[first], ...steps] = flutterSteps.get(type)!;
  Object.assign(view, propertiesOf(first));
  const chain = tween<Group>(view);
  for (const [look, ms] of steps) chain.to(propertiesOf(look), ms / speed);
  return chain;
}
