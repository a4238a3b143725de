import { Graphics } from 'pixi.js';
import { DisplayObject } from './DisplayObject.ts';
import { covers, naturalHeight, naturalWidth, own, paint } from './own.ts';

type Draw = (graphics: Graphics) => void;

interface Fill { color: number; alpha: number }
interface Line { color: number; width: number }

/** Steps that are filled and outlined together. */
interface Path {
  steps: Draw[];
  fill: Fill | undefined;
  line: Line | undefined;
}

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Forms drawn by code: set `fill` and `line` first, then draw. */
export class Shape extends DisplayObject {
  readonly #graphics: Graphics;
  #paths: Path[] = [];
  /** The one that `lineTo` and `arc` go on with. */
  #open: Path | undefined;
  #pen: { x: number; y: number } | undefined;
  #fill: Fill | undefined;
  #line: Line | undefined;
  #isDrawn = true;

  constructor() {
    const graphics = new Graphics();
    super(graphics);
    this.#graphics = graphics;
  }

  clear(): void {
    this.#paths = [];
    this.#fill = this.#line = this.#open = this.#pen = undefined;
    this.#change();
  }

  fill(color: number, alpha = 1): void {
    this.#fill = { color, alpha };
    this.#open = undefined;
  }

  endFill(): void {
    this.#fill = this.#open = undefined;
  }

  /** The outline; a width of 0 ends it. */
  line(width: number, color = 0): void {
    this.#line = width > 0 ? { width, color } : undefined;
    this.#open = undefined;
  }

  moveTo(x: number, y: number): void {
    this.#open = undefined;
    this.#pen = { x, y };
  }

  lineTo(x: number, y: number): void {
    this.#goOn((graphics) => graphics.lineTo(x, y));
    this.#pen = { x, y };
  }

  /** Angles in degrees. A line leads from the pen to its start. */
  arc(x: number, y: number, radius: number, from: number, to: number, anticlockwise = false): void {
    this.#goOn((graphics) => graphics.arc(x, y, radius, radians(from), radians(to), anticlockwise));
    this.#pen = { x: x + radius * Math.cos(radians(to)), y: y + radius * Math.sin(radians(to)) };
  }

  rect(x: number, y: number, width: number, height: number): void {
    this.#add((graphics) => graphics.rect(x, y, width, height));
  }

  roundRect(x: number, y: number, width: number, height: number, corner: number): void {
    this.#add((graphics) => graphics.roundRect(x, y, width, height, corner));
  }

  circle(x: number, y: number, radius: number): void {
    this.#add((graphics) => graphics.circle(x, y, radius));
  }

  override [naturalWidth]() {
    return this.#bounds.width;
  }

  override [naturalHeight]() {
    return this.#bounds.height;
  }

  override [paint](width: number, height: number) {
    const bounds = this.#bounds;
    this[own].stretch(width / (bounds.width || width || 1), height / (bounds.height || height || 1));
  }

  override [covers](x: number, y: number) {
    return this.#bounds.containsPoint(x, y);
  }

  get #bounds() {
    if (!this.#isDrawn) {
      this.#isDrawn = true;
      this.#graphics.clear();
      for (const { steps, fill, line } of this.#paths) {
        this.#graphics.beginPath();
        for (const step of steps) step(this.#graphics);
        if (fill) this.#graphics.fill(fill);
        if (line) this.#graphics.stroke(line);
      }
    }
    return this.#graphics.context.bounds;
  }

  #add(step: Draw) {
    this.#open = undefined;
    this.#paths.push({ steps: [step], fill: this.#fill, line: this.#line });
    this.#change();
  }

  #goOn(step: Draw) {
    if (!this.#open) {
      const pen = this.#pen;
      this.#open = { steps: pen ? [(graphics) => graphics.moveTo(pen.x, pen.y)] : [], fill: this.#fill, line: this.#line };
      this.#paths.push(this.#open);
    }
    this.#open.steps.push(step);
    this.#change();
  }

  #change() {
    this.#isDrawn = false;
    this[own].markSize();
  }
}
