import { Sprite, Texture as PixiTexture } from 'pixi.js';
import { colourFrom, cssColour } from '../display/colours.ts';
import { restingScale } from '../animation/restingScale.ts';
import { callListeners, type DisplayEvent } from '../Dispatcher.ts';
import { DisplayObject } from '../display/DisplayObject.ts';
import { type FingerEvent, LINK, TOUCH_TAP } from '../events.ts';
import type { TextFlow, TextStyle } from './markup.ts';
import { naturalHeight, naturalWidth, own, paint, screen } from '../display/own.ts';
import { type DrawnStyle, fitLine, fontOf, forgetWidths, layOut, type Line, readable, TOLERANCE } from './textLayout.ts';
import { forgetTexts, TextPicture } from './TextPicture.ts';

interface Look extends DrawnStyle {
  lineSpacing: number;
  textAlign: 'left' | 'center' | 'right';
  verticalAlign: 'top' | 'middle' | 'bottom';
  maxWidth: number | undefined;
  multiline: boolean;
  keepWords: boolean;
}
export interface TextLine { width: number; height: number; elements: TextFlow }

/** From the top of a line to the foot of its letters, in its size. */
const BASELINE = 0.88;
/** What letters need around their line, in their size: tails, accents. */
const MARGIN = 0.25;
const EVENT = 'event:';
/** What stands as small as that isn't there to be read. */
const UNREADABLE = 0.35;
const SAME_SCALE = 0.001;

const shares = { left: 0, center: 0.5, right: 1, top: 0, middle: 0.5, bottom: 1 };

/** Labels on the stage: they are drawn again when the window's pixels or the fonts have changed. */
const shown = new Set<Label>();
/** Counts what makes all measures old. */
let epoch = 0;

/** Measures and draws a label again. */
export const refresh = Symbol('refresh');
/** How a label's text is drawn where a run says nothing else. */
export const drawnStyle = Symbol('drawnStyle');

export function redrawLabels() {
  epoch++;
  forgetWidths();
  forgetTexts();
  for (const label of shown) label[refresh]();
}

/** Text, also in several colours and sizes, with links. */
export class Label extends DisplayObject {
  readonly #sprite: Sprite;
  readonly #picture = new TextPicture();
  readonly #look: Look = {
    fontFamily: undefined, size: 22, bold: false, underline: false, textColor: 0xfff3d6, stroke: 2, strokeColor: 0x17100b,
    lineSpacing: 0, textAlign: 'left', verticalAlign: 'top', maxWidth: undefined, multiline: true,
    keepWords: true,
  };
  #text = '';
  #flow: TextFlow | undefined;
  /** What the flow held when it was set: callers may change theirs and set it again. */
  #flowHeld: string | undefined;
  #lines: Line[] | undefined;
  #linesWidth = 0;
  #epoch = epoch;
  /** How small it is drawn: its letters are written larger for that. */
  #drawnAt = 1;
  /** The lines that the picture shows. */
  #drawn: Line[] | undefined;

  constructor(text?: string | number) {
    const sprite = new Sprite({ texture: PixiTexture.EMPTY, roundPixels: true });
    super(sprite);
    this.#sprite = sprite;
    this.touchEnabled = true;
    this.text = text;
  }

  /** Of a flow, its plain text. */
  get text(): string {
    return this.#text;
  }

  set text(value: string | number | undefined) {
    const text = String(value ?? '');
    if (text === this.#text && !this.#flow) return;
    this.#text = text;
    this.#flow = this.#flowHeld = undefined;
    this[refresh]();
  }

  /** Runs of their own style; they take the place of the text. */
  get textFlow(): TextFlow | undefined {
    return this.#flow;
  }

  set textFlow(value: TextFlow | undefined) {
    const held = value && JSON.stringify(value);
    if (held && held === this.#flowHeld) return;
    this.#flowHeld = held;
    this.#flow = value;
    this.#text = value?.map(({ text }) => text).join('') ?? '';
    this[refresh]();
  }

  get size(): number {
    return this.#look.size;
  }

  set size(value: number) {
    this.#set('size', value);
  }

  /** Also "#53DC74", "0x53DC74" and decimal text. */
  get textColor(): number {
    return this.#look.textColor;
  }

  set textColor(value: number | string) {
    this.#set('textColor', colourFrom(value) ?? this.textColor);
  }

  get bold(): boolean {
    return this.#look.bold;
  }

  set bold(value: boolean) {
    this.#set('bold', value);
  }

  get underline(): boolean {
    return this.#look.underline;
  }

  set underline(value: boolean) {
    this.#set('underline', value);
  }

  get fontFamily(): string | undefined {
    return this.#look.fontFamily;
  }

  set fontFamily(value: string | undefined) {
    this.#set('fontFamily', value);
  }

  /** Width of the outline. */
  get stroke(): number {
    return this.#look.stroke;
  }

  set stroke(value: number) {
    this.#set('stroke', value);
  }

  get strokeColor(): number {
    return this.#look.strokeColor;
  }

  set strokeColor(value: number | string) {
    this.#set('strokeColor', colourFrom(value) ?? this.strokeColor);
  }

  /** Room between two lines. */
  get lineSpacing(): number {
    return this.#look.lineSpacing;
  }

  set lineSpacing(value: number) {
    this.#set('lineSpacing', value);
  }

  get textAlign(): 'left' | 'center' | 'right' {
    return this.#look.textAlign;
  }

  set textAlign(value: 'left' | 'center' | 'right') {
    this.#set('textAlign', value);
  }

  get verticalAlign(): 'top' | 'middle' | 'bottom' {
    return this.#look.verticalAlign;
  }

  set verticalAlign(value: 'top' | 'middle' | 'bottom') {
    this.#set('verticalAlign', value);
  }

  /** An automatic width grows no further. */
  get maxWidth(): number | undefined {
    return this.#look.maxWidth;
  }

  set maxWidth(value: number | undefined) {
    this.#set('maxWidth', value);
  }

  /** False keeps one line: a text that is too long for its width is drawn smaller, then ends with "…". */
  get multiline(): boolean {
    return this.#look.multiline;
  }

  set multiline(value: boolean) {
    this.#set('multiline', value);
  }

  /** False breaks lines between any two characters, also within numbers and before full stops. */
  get keepWords(): boolean {
    return this.#look.keepWords;
  }

  set keepWords(value: boolean) {
    this.#set('keepWords', value);
  }

  /** The text as it is laid out, with runs for another label's flow. */
  get lines(): TextLine[] {
    return this.#linesAt(this.width).map(({ width, height, pieces }) => ({
      width,
      height,
      elements: pieces.map(({ text, wish }) => (wish ? { text, style: wish } : { text })),
    }));
  }

  get [drawnStyle](): Readonly<DrawnStyle> {
    return this.#look;
  }

  [refresh]() {
    this.#lines = undefined;
    this.#epoch = epoch;
    this[own].markSize();
  }

  protected override enteredStage() {
    super.enteredStage();
    shown.add(this);
    this.#seeScale();
    if (this.#epoch === epoch) this[own].markLook();
    else this[refresh]();
  }

  /** The picture goes back: texts off the stage hold no memory. */
  protected override leftStage() {
    super.leftStage();
    shown.delete(this);
    this.#sprite.texture = PixiTexture.EMPTY;
    this.#picture.giveBack();
    this.#drawn = undefined;
  }

  override [naturalWidth]() {
    return widest(this.#linesAt(this.#look.maxWidth ?? Infinity));
  }

  override [naturalHeight](width: number) {
    return this.#heightOf(this.#linesAt(width));
  }

  override get visible(): boolean {
    return super.visible;
  }

  override set visible(value: boolean) {
    if (value && !super.visible) this[own].markLook();
    super.visible = value;
  }

  override [paint](width: number, height: number) {
    this.#seeScale();
    const lines = this.#linesAt(width);
    this.#sprite.renderable = lines.length > 0;
    // nothing is drawn where nobody can see it
    if (!lines.length || !screen.canvas || !this.stage || !this.visible) return;
    const margin = this.#margin;
    const textWidth = widest(lines) + 2 * margin;
    const textHeight = this.#heightOf(lines) + 2 * margin;
    if (this.#drawn !== lines) {
      this.#drawn = lines;
      const { textAlign, lineSpacing } = this.#look;
      const look = JSON.stringify([lines, margin, textAlign, lineSpacing, screen.resolution]);
      this.#picture.draw(look, textWidth, textHeight, screen.resolution, (context) => this.#draw(context, lines, margin));
      this.#sprite.texture = this.#picture.texture;
    }
    const { x, y } = this.#corner(lines, width, height);
    this.#sprite.anchor.set((margin - x) / textWidth, (margin - y) / textHeight);
  }

  override [callListeners](event: DisplayEvent, capture: boolean) {
    super[callListeners](event, capture);
    if (event.type === TOUCH_TAP && !capture && event.target === this && this.#flow) this.#followLink(event as FingerEvent);
  }

  #set<K extends keyof Look>(key: K, value: Look[K]) {
    if (this.#look[key] === value) return;
    this.#look[key] = value;
    this[refresh]();
  }

  #seeScale() {
    const scale = Math.min(1, restingScale(this));
    const drawnAt = scale < UNREADABLE ? 1 : scale;
    if (Math.abs(drawnAt - this.#drawnAt) < SAME_SCALE) return;
    this.#drawnAt = drawnAt;
    this[refresh]();
  }

  #linesAt(width: number) {
    const { multiline, keepWords } = this.#look;
    const limit = width > 0 ? width : Infinity;
    if (!this.#lines || !this.#holdsAt(limit, this.#lines)) {
      const runs = (this.#flow ?? [{ text: this.#text, style: undefined }]).map(({ text, style }) => readable({
        text: multiline ? String(text) : String(text).replace(/\s*\n/g, ' '),
        style: drawnWith(this.#look, style),
        wish: style,
      }, this.#drawnAt));
      this.#linesWidth = limit;
      this.#lines = multiline ? layOut(runs, limit, keepWords) : fitLine(runs, limit, this.#drawnAt);
    }
    return this.#lines;
  }

  /** Whether the text would be laid out in the same way at another width. */
  #holdsAt(limit: number, lines: Line[]) {
    if (limit === this.#linesWidth) return true;
    const isWhole = this.#look.multiline ? lines.length === 1 : this.#linesWidth === Infinity;
    return widest(lines) <= limit + TOLERANCE && (limit < this.#linesWidth || isWhole);
  }

  #heightOf(lines: Line[]) {
    return lines.reduce((sum, { height }) => sum + height + this.#look.lineSpacing, lines.length ? -this.#look.lineSpacing : 0);
  }

  get #margin() {
    const sizes = this.#lines?.map(({ height }) => height) ?? [];
    const strokes = this.#flow?.map(({ style }) => style?.stroke ?? 0) ?? [];
    return Math.ceil(Math.max(this.size, ...sizes) * MARGIN + Math.max(this.stroke, ...strokes));
  }

  /** Upper left corner of the text in the box. */
  #corner(lines: Line[], width: number, height: number) {
    return {
      x: (width - widest(lines)) * shares[this.#look.textAlign],
      y: (height - this.#heightOf(lines)) * shares[this.#look.verticalAlign],
    };
  }

  #draw(context: CanvasRenderingContext2D, lines: Line[], margin: number) {
    context.lineJoin = 'round';
    context.fontKerning = 'none';
    const total = widest(lines);
    let y = margin;
    for (const line of lines) {
      const left = margin + (total - line.width) * shares[this.#look.textAlign];
      // smaller letters than the line was made for stand in its middle
      const letters = line.pieces.reduce((most, { style }) => Math.max(most, style.size), 0);
      const foot = y + (line.height - letters) / 2 + letters * BASELINE;
      for (const { text, style, x, width } of line.pieces) {
        context.font = fontOf(style, style.size);
        if (style.stroke > 0) {
          context.strokeStyle = cssColour(style.strokeColor);
          context.lineWidth = style.stroke * 2;
          context.strokeText(text, left + x, foot);
        }
        context.fillStyle = cssColour(style.textColor);
        context.fillText(text, left + x, foot);
        if (style.underline) context.fillRect(left + x, foot + style.size * 0.1, width, Math.max(1, style.size / 16));
      }
      y += line.height + this.#look.lineSpacing;
    }
  }

  #followLink({ localX, localY }: FingerEvent) {
    const lines = this.#linesAt(this.width);
    const corner = this.#corner(lines, this.width, this.height);
    let bottom = corner.y;
    const line = lines.find(({ height }) => (bottom += height + this.#look.lineSpacing) > localY);
    if (!line) return;
    const x = localX - corner.x - (widest(lines) - line.width) * shares[this.#look.textAlign];
    const href = line.pieces.find((piece) => x >= piece.x && x < piece.x + piece.width)?.style.href;
    if (href?.startsWith(EVENT)) this.dispatchEventWith(LINK, false, href.slice(EVENT.length));
  }
}

/** What a run leaves open, or says in no known colour, is as in the whole label. */
function drawnWith(look: Look, wish: TextStyle = {}): DrawnStyle {
  const { textColor, strokeColor } = look;
  const said = Object.fromEntries(Object.entries(wish).filter(([, value]) => value !== undefined));
  return {
    ...look,
    ...said,
    textColor: colourFrom(wish.textColor ?? textColor) ?? textColor,
    strokeColor: colourFrom(wish.strokeColor ?? strokeColor) ?? strokeColor,
  };
}

function widest(lines: Line[]) {
  return lines.reduce((most, { width }) => Math.max(most, width), 0);
}
