import type { Container as View, TextureSource } from 'pixi.js';
import type { Container } from './Container.ts';
import type { DisplayObject } from './DisplayObject.ts';
import { onReset } from '../reset.ts';

// How the engine's files work on display objects without a name that a game's class could use too.
// `object[own]` is its `DisplayRecord`. A new kind of leaf derives from `DisplayObject` and
//
// - gives its PixiJS object to the constructor: `super(new Graphics())`, and keeps it in a `#` field;
// - overrides `[naturalWidth]()` and `[naturalHeight](width)`: its size while none is set. The
//   height is asked for at the width that the object has, so that text can wrap. Both are kept
//   until `markSize()`;
// - overrides `[paint](width, height)`: brings the PixiJS object up to date, drawn from 0, 0 to that
//   size. It runs in the layout step, on the stage only: after one of the marks below, and when
//   the size has changed. A sprite or text that can only be scaled calls `this[own].stretch(x, y)`;
// - calls `this[own].markSize()` when its natural size may have changed, `markLook()` when only
//   its look has. Both may be called at any time and as often as one likes;
// - overrides `enteredStage()` and `leftStage()`, calling `super` first, to take and give back things.
//
//   class Dot extends DisplayObject {
//     readonly #graphics: Graphics;
//     #colour = 0;
//     constructor() { const graphics = new Graphics(); super(graphics); this.#graphics = graphics; }
//     set colour(value: number) { this.#colour = value; this[own].markLook(); }
//     override [naturalWidth]() { return 10; }
//     override [naturalHeight]() { return 10; }
//     override [paint](width: number, height: number) {
//       this.#graphics.clear().ellipse(width / 2, height / 2, width / 2, height / 2).fill(this.#colour);
//     }
//   }

export const own = Symbol('own');
export const naturalWidth = Symbol('naturalWidth');
export const naturalHeight = Symbol('naturalHeight');
export const paint = Symbol('paint');
/** Whether a point is in the rectangle that touches hit; for objects that draw outside of 0, 0 to their size. */
export const covers = Symbol('covers');
/** Runs once for each object, at its first stage entry, after its children have entered. */
export const firstEntry = Symbol('firstEntry');
/** Runs at each stage entry, after the framework has enabled the object's components. */
export const everyEntry = Symbol('everyEntry');
/** Containers: the children have just been given their places. */
export const arranged = Symbol('arranged');

// How a layout sees the rows of a group. A list overrides these: its rows are those of its source,
// and with `[virtual]` they exist only from the first to the last that was asked for.
export const virtual = Symbol('virtual');
export const rowCount = Symbol('rowCount');
export const rowAt = Symbol('rowAt');
export const showRange = Symbol('showRange');

/**
 * A scroller, set as `object[own].taker`: it takes a finger over that has moved far enough along a
 * way that it can go. Until then the finger is the pressed object's. All points are the stage's.
 */
export interface FingerTaker {
  /** Asked with the distance moved, 0 on an axis where it is too short to count. */
  wants(across: number, down: number): boolean;
  take(x: number, y: number): void;
  follow(x: number, y: number): void;
  /** Lifted, or broken off by the host. */
  release(): void;
}

/** What a container does with its children: leaves them alone, holds their edges, or a layout. */
export interface Arranger {
  /** The size of the parent that shows all children. */
  reachWidth(parent: Container): number;
  reachHeight(parent: Container, width: number): number;
  /** A child's size where the parent decides it. The parent's own is worked out when not given. */
  givenWidth(child: DisplayObject, parentWidth?: number): number | undefined;
  givenHeight(child: DisplayObject, parentHeight?: number): number | undefined;
  /** Gives all children their size and place. */
  arrange(parent: Container, width: number, height: number): void;
  /** Whether `x` and `y` of the children are always theirs. */
  readonly free: boolean;
  /** Whether the children's edges and middles hold: their constraints then beat `x` and `y`. */
  readonly holdsEdges: boolean;
  /** Whether the places depend on how far the parent is scrolled. */
  followsScroll?(): boolean;
}

/** Objects on the stage that wait for the layout step; the record of each says so too. A set would leave more to be cleared away. */
export const waiting: DisplayObject[] = [];

/** Takes out all that wait. */
export function takeWaiting() {
  const taken = waiting.slice();
  waiting.length = 0;
  for (const object of taken) object[own].isWaiting = false;
  return taken;
}

/** What is drawn on. Without a renderer there is no canvas, and nothing hears of changes. */
export const screen: {
  /** Whether anything looks different since the last drawing. */
  changed: boolean;
  /** Whether something in the last drawing looks different each time. */
  moving: boolean;
  canvas?: HTMLCanvasElement;
  /** Draws an object into a texture of that size. */
  photograph?(view: View, width: number, height: number, x: number): TextureSource;
  /** The same, out of focus. */
  blur?(view: View, width: number, height: number): TextureSource;
  /** Real pixels in one of the stage. */
  resolution: number;
} = { changed: true, moving: false, resolution: 1 };

/** Containers that sort their children before the next drawing. */
export const unsorted = new Set<Container>();

onReset(() => {
  takeWaiting();
  unsorted.clear();
  screen.changed = true;
});
