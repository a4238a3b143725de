import { ComponentPool } from '../../../core/clips/ComponentPool.ts';
import type { Container } from '../../../engine/display/Container.ts';
import type { Group } from '../../../engine/components/Group.ts';
import { isPaused } from '../../../engine/loop.ts';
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

/** How a text comes and goes. Words use those from 3 on: the column `fontposition` of "skill_effecttype". */
export const FlutterKind = {
  DAMAGE: 1, CRIT: 2, WORD: 3, BLOCKED: 4, HEALING: 5, WORD_UP: 6, WORD_DOWN: 7, WORD_FALL: 8, CUT_IN: 9,
} as const;

/** What an effect did, and the font of its number. */
export interface FlutterValue {
  record: Partial<EffectTargetVo>;
  font: string;
}

/** What a text covers, around its middle. */
interface Space {
  x: number;
  y: number;
  width: number;
  height: number;
  isRising: boolean;
}

interface Flutter {
  type: number;
  view: Group;
  /** The picture of a word. */
  icon?: string;
}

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
/** How far a text gives way to those of other units, and how much is between them then. */
const MOST_ASIDE = 110;
const GAP = 4;
/** Of a line's height, digits and words take so much. */
const INK = 0.72;
/** Numbers rise through so much while they can be read; words stay. */
const RISE = 58;

type Look = { scale?: number; alpha?: number; dy?: number };
type Motion = readonly [start: Look, ...steps: readonly [Look, number][]];

const HIT: Motion = [
  { scale: 0.65 }, [{ scale: 2 }, 50], [{ scale: 1 }, 100], [{}, 100], [{ dy: -58 }, 300], [{ alpha: 0, dy: -100 }, 200],
];
const POP: Motion = [{ alpha: 0.25, scale: 0.32 }, [{ alpha: 1, scale: 1.15 }, 150], [{ scale: 1 }, 100], [{}, 350]];
/** How texts move, by kind; heights are counted from where the text began. */
const MOTIONS: Readonly<Record<number, Motion>> = {
  [FlutterKind.DAMAGE]: HIT,
  [FlutterKind.CRIT]: HIT,
  [FlutterKind.WORD]: [{ scale: 1.8 }, [{ scale: 0.9 }, 100], [{ scale: 1 }, 100], [{}, 450], [{ alpha: 0 }, 300]],
  [FlutterKind.BLOCKED]: [
    { scale: 1.8 }, [{ scale: 0.9 }, 100], [{ scale: 1 }, 100], [{ dy: -15 }, 450], [{ alpha: 0, dy: -31 }, 300],
  ],
  [FlutterKind.HEALING]: [
    { alpha: 0.25, scale: 0.32 }, [{ alpha: 1, scale: 1.2 }, 150], [{ scale: 1 }, 100], [{}, 200], [{ alpha: 0 }, 350],
  ],
  [FlutterKind.WORD_UP]: [...POP, [{ dy: -6 }, 200], [{ alpha: 0, dy: -21 }, 300]],
  [FlutterKind.WORD_DOWN]: [...POP, [{ dy: 6 }, 200], [{ alpha: 0, dy: 21 }, 300]],
  [FlutterKind.WORD_FALL]: [{ scale: 0.7, dy: -8 }, [{ dy: 0 }, 100], [{}, 650], [{ dy: -25 }, 200], [{ dy: 49 }, 300]],
};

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
    const layer = this.context?.getFlutterLayer();
    const motion = MOTIONS[type];
    // a report may go on while another battle is shown
    if (!layer || !motion || !role.display.stage) return;
    const view = Object.assign(ComponentPool.getClassicGroup(), { touchEnabled: false, touchChildren: false });
    if (picture) view.addChild(ComponentPool.getImage(picture));
    if (text && font) view.addChild(ComponentPool.getBmpLabel(text, font, LETTER_SPACING));
    const centre = role.getCenterCoord();
    const { x, y } = this.freePlace(role, spaceOf({ type, view }, { x: centre.x, y: centre.y - height }), layer);
    view.y = y;
    const flutter = { type, view, icon: picture };
    this.stack(role, flutter);
    layer.addChild(view);
    move(view, motion, (scale) => keepInside(x, widthOf(view) * scale, layer)).call(() => this.finish(role, flutter));
  }

  /** The nearest place that no text of another unit covers: beside or above them. Where there is none, its own. */
  private freePlace(role: Figure, wanted: Space, layer: Container): Space {
    const own = { ...wanted, x: keepInside(wanted.x, wanted.width, layer) };
    const taken = [...this.queue].flatMap(([figure, texts]) => (figure === role ? [] : texts.map((text) => spaceOf(text))));
    const isFree = (place: Space) => (
      keepInside(place.x, place.width, layer) === place.x && !taken.some((other) => isCrossing(place, other))
    );
    if (isFree(own)) return own;
    const aside = taken.flatMap(({ x, y, width, height }) => {
      const across = (width + own.width) / 2 + GAP;
      return [{ ...own, x: x - across }, { ...own, x: x + across }, { ...own, y: y - (height + own.height) / 2 - GAP }];
    });
    const distance = ({ x, y }: Space) => Math.abs(x - own.x) + Math.abs(y - own.y);
    const free = aside.filter((place) => distance(place) <= MOST_ASIDE && isFree(place));
    return free.sort((a, b) => distance(a) - distance(b))[0] ?? own;
  }

  private stack(role: Figure, flutter: Flutter) {
    const texts = this.queue.get(role) ?? [];
    const step = Math.max(STACK_STEP, spaceOf(flutter).height);
    for (const { type, view } of texts) if (isStacked(type, flutter.type)) view.anchorOffsetY += step;
    this.queue.set(role, [...texts, flutter]);
  }

  private finish(role: Figure, flutter: Flutter) {
    const left = (this.queue.get(role) ?? []).filter((one) => one !== flutter);
    if (left.length) this.queue.set(role, left);
    else this.queue.delete(role);
    ComponentPool.release(flutter.view);
  }
}

const isStacked = (a: number, b: number) => a === b || STACKS.some((kinds) => kinds.includes(a) && kinds.includes(b));

/** Where a text can be read: at its full size, as far as it has been lifted. */
function spaceOf({ type, view }: Flutter, { x, y } = { x: view.x, y: view.y - view.anchorOffsetY + view.height / 2 }): Space {
  let height = 0;
  for (let i = 0; i < view.numChildren; i++) height = Math.max(height, view.getChildAt(i)!.height * INK);
  return { x, y, width: widthOf(view), height, isRising: STACKS[0].includes(type) };
}

/** Two numbers rise side by side; one that passes a word needs its whole way. */
function isCrossing(a: Space, b: Space) {
  const [first, other] = b.isRising ? [b, a] : [a, b];
  const way = first.isRising && !other.isRising ? RISE : 0;
  const reach = (a.height + b.height) / 2;
  const below = other.y - first.y;
  return Math.abs(a.x - b.x) < (a.width + b.width) / 2 && below < reach && below > -reach - way;
}

function widthOf(view: Group) {
  let width = (view.numChildren - 1) * view.layout!.gap;
  for (let i = 0; i < view.numChildren; i++) width += view.getChildAt(i)!.width;
  return width;
}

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
function move(view: Group, [first, ...steps]: Motion, xAt: (scale: number) => number): Tween {
  const { y } = view;
  const speed = battleSpeed.getTimeScale();
  const propertiesOf = ({ scale, alpha, dy }: Look) => ({
    ...(scale === undefined ? {} : { scaleX: scale, scaleY: scale, x: xAt(scale) }),
    ...(alpha === undefined ? {} : { alpha }),
    ...(dy === undefined ? {} : { y: y + dy }),
  });
  Object.assign(view, propertiesOf(first));
  const chain = tween<Group>(view);
  for (const [look, ms] of steps) chain.to(propertiesOf(look), ms / speed);
  return chain;
}
