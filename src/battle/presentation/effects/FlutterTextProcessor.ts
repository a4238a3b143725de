import { ComponentPool } from '../../../core/clips/ComponentPool.ts';
import type { Group } from '../../../engine/components/Group.ts';
import { isPaused } from '../../../engine/loop.ts';
import { onReset } from '../../../engine/reset.ts';
import { stopTweens, type Tween, tween } from '../../../engine/animation/tweens.ts';
import { singleton } from '../../../framework/singleton.ts';
import type { SkillContext } from '../../simulation/BattleDrawing.ts';
import { battleSpeed } from '../../simulation/battleSpeed.ts';
import type { EffectTargetVo } from '../../simulation/displayRecords.ts';
import { FightMath } from '../../simulation/FightMath.ts';
import { SkillConfig } from '../../simulation/skills/SkillConfig.ts';
import type { Figure } from '../Figure.ts';
import { CutinBand } from '../skills/CutinBand.ts';
import { CutinEntity } from '../skills/CutinEntity.ts';
import { SkillRenderManager } from '../skills/SkillRenderManager.ts';
import { SpeakPop } from '../units/SpeakPop.ts';
import { FlutterKind, flutterSteps, type Look } from './flutterMotions.ts';

/** What an effect did, and the font of its number. */
export interface FlutterValue {
  record: Partial<EffectTargetVo>;
  font: string;
}

interface Flutter {
  role: Figure;
  type: number;
  view: Group;
  /** The picture of a word. */
  icon?: string;
  hasNumber: boolean;
  /** What it covers at its full size. */
  width: number;
  height: number;
}

/** Wide. */
const FIELD = 720;
const WHITE = 'num_style_white_fnt';
const RED = 'num_style_red_fnt';
const GREEN = 'num_style_green_fnt';
const LETTER_SPACING = -5;

/** Over the unit, times its scale; words are lower. */
const NUMBER_HEIGHT = 140;
const WORD_HEIGHT = 60;
/** Between a text and the edge of the screen, where buttons lie. */
const MARGIN = 32;
/** Over a unit there are no more. */
const MOST = 2;
/** A new word lifts the last one by so much, and by more if they are higher themselves. */
const STACK_STEP = 30;
const WORDS: readonly number[] = [FlutterKind.WORD, FlutterKind.WORD_UP, FlutterKind.WORD_DOWN, FlutterKind.WORD_FALL];
/** Of a line's height, digits and words take so much. */
const INK = 0.72;
/** Between two texts. */
const GAP = 4;
/** Between a text and what somebody says. */
const AIR = 14;
/** Who is interrupted falls silent at once. */
const HUSH_MS = 40;

/**
 * The numbers and words that float up over units. What is new is read: a number takes the place of the unit's last
 * one, an older text that it meets fades at once, and so does any that meets a line somebody says, or a cut-in.
 * They swell only as far as they have room between each other.
 */
export class FlutterTextProcessor {
  static readonly keep = true;

  /** The battle on the screen. */
  context?: SkillContext;
  /** All that can be read, the oldest first. */
  private texts: Flutter[] = [];

  static getInst() {
    return singleton(FlutterTextProcessor);
  }

  constructor() {
    onReset(() => this.forcedEnd());
  }

  /** Nobody waits for the texts any more; they finish by themselves. */
  forcedEnd() {
    this.texts = [];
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
    if (!value && this.texts.some((text) => text.icon === picture && text.role.side === role.side)) return;
    const number = value && numberOf(value.record);
    const height = kind === FlutterKind.HEALING ? NUMBER_HEIGHT * role.getScale() : WORD_HEIGHT;
    this.start(role, kind, height, picture, number, value?.font);
  }

  private showNumber(role: Figure, kind: number, text: string, font: string, picture?: string) {
    if (this.isShown()) this.start(role, kind, NUMBER_HEIGHT * role.getScale(), picture, text, font);
  }

  private isShown() {
    // in a hidden tab a report goes on, and all its texts would come at once afterwards
    return this.context !== undefined && !this.context.isBackground() && !isPaused();
  }

  private start(role: Figure, type: number, height: number, picture?: string, text?: string, font?: string) {
    const layer = this.context?.getFlutterLayer();
    // a report may go on while another battle is shown
    if (!layer || !role.display.stage || !flutterSteps.has(type)) return;
    const view = Object.assign(ComponentPool.getClassicGroup(), { touchEnabled: false, touchChildren: false });
    if (picture) view.addChild(ComponentPool.getImage(picture));
    if (text && font) view.addChild(ComponentPool.getBmpLabel(text, font, LETTER_SPACING));
    const flutter: Flutter = { role, type, view, icon: picture, hasNumber: !!text, ...sizeOf(view) };
    const { x, y } = role.getCenterCoord();
    Object.assign(view, { x: keepInside(x, flutter.width, layer.width), y: y - height });
    if (isSpokenOver(flutter)) return ComponentPool.release(view);
    this.makeRoom(flutter);
    this.texts.push(flutter);
    layer.addChild(view);
    const field = layer.width;
    const fit = () => {
      view.x = keepInside(x, flutter.width * view.scaleX, field);
      const room = this.roomFor(flutter);
      if (room < 1 || isSpokenOver(flutter)) return this.hush(flutter);
      if (view.scaleX > room) view.scaleX = view.scaleY = room;
    };
    move(view, type, fit).call(() => this.finish(flutter));
    fit();
  }

  /** Over a unit, a number takes the place of the last one; words stand above each other. */
  private makeRoom({ role, type, height, hasNumber }: Flutter) {
    const { texts } = this;
    const isAlike = (text: Flutter) => text.role === role && WORDS.includes(text.type) === WORDS.includes(type);
    const last = hasNumber ? texts.findLast((text) => text.hasNumber && isAlike(text)) : undefined;
    // what came before the last number stands above it already
    const below = texts.slice(last && texts.indexOf(last) + 1).filter(isAlike);
    if (last) this.finish(last);
    const own = this.texts.filter((text) => text.role === role);
    while (own.length >= MOST) this.hush(own.shift()!);
    for (const text of below) {
      if (own.includes(text)) text.view.anchorOffsetY += Math.max(STACK_STEP, (text.height + height) / 2 + GAP);
    }
  }

  /** The scale at which a text would meet the next one, if both had it. An older one makes no room below its full size. */
  private roomFor(flutter: Flutter) {
    const { texts } = this;
    let room = Infinity;
    for (let i = 0, isNewer = false; i < texts.length; i++) {
      if (texts[i] === flutter) isNewer = true;
      else room = Math.min(room, Math.max(isNewer ? 0 : 1, roomBetween(flutter, texts[i])));
    }
    return room;
  }

  private hush(flutter: Flutter) {
    this.texts = this.texts.filter((text) => text !== flutter);
    stopTweens(flutter.view);
    tween(flutter.view).to({ alpha: 0 }, HUSH_MS).call(() => ComponentPool.release(flutter.view));
  }

  private finish(flutter: Flutter) {
    this.texts = this.texts.filter((text) => text !== flutter);
    ComponentPool.release(flutter.view);
  }
}

function sizeOf(view: Group) {
  const parts = Array.from({ length: view.numChildren }, (_, i) => view.getChildAt(i)!);
  return {
    width: parts.reduce((sum, { width }) => sum + width, (parts.length - 1) * view.layout!.gap),
    height: Math.max(0, ...parts.map(({ height }) => height * INK)),
  };
}

const middleOf = ({ y, height, anchorOffsetY }: Group) => y + height / 2 - anchorOffsetY;

/** The scale at which two texts would meet, beside or above each other. */
const roomBetween = (a: Flutter, b: Flutter) => 2 * Math.max(
  Math.abs(a.view.x - b.view.x) / (a.width + b.width),
  Math.abs(middleOf(a.view) - middleOf(b.view)) / (a.height + b.height),
);

function isSpokenOver({ view, width, height }: Flutter) {
  const left = view.x - width / 2;
  const right = view.x + width / 2;
  const top = middleOf(view) - height / 2;
  const bottom = middleOf(view) + height / 2;
  return SpeakPop.covers(left - AIR, right + AIR, top - AIR, bottom + AIR)
    || left < CutinBand.reachAt(false, top, bottom) || right > FIELD - CutinBand.reachAt(true, top, bottom);
}

/** The middle of a text of a unit that stands at the edge: all of it can be read. */
function keepInside(x: number, width: number, field: number) {
  const half = width / 2 + MARGIN;
  return field > 2 * half ? Math.min(field - half, Math.max(half, x)) : x;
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

function move(view: Group, type: number, onStep: () => void): Tween<Group> {
  const { y } = view;
  const speed = battleSpeed.getTimeScale();
  const propertiesOf = ({ scale, alpha, dy }: Look) => ({ scaleX: scale, scaleY: scale, alpha, y: y + dy });
  const [[first], ...steps] = flutterSteps.get(type)!;
  Object.assign(view, propertiesOf(first));
  const chain = tween(view, { onStep });
  for (const [look, ms] of steps) chain.to(propertiesOf(look), ms / speed);
  return chain;
}
