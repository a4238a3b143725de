import { DOMAdapter } from 'pixi.js';
import type { TextStyle } from './markup.ts';

/** Every value that a piece of text is drawn with. */
export interface DrawnStyle {
  fontFamily: string | undefined;
  size: number;
  bold: boolean;
  underline: boolean;
  textColor: number;
  stroke: number;
  strokeColor: number;
  href?: string;
}
/** Text of one style: `style` is how it is drawn, `wish` what the run asked for. */
export interface Piece { text: string; style: DrawnStyle; wish: TextStyle | undefined; x: number; width: number }
export interface Line { width: number; height: number; pieces: Piece[] }
export type Run = Pick<Piece, 'text' | 'style' | 'wish'>;

const FALLBACK = '"Noto Sans SC", sans-serif';
const TAB = '    ';
/** Widths are measured at this size and scaled, so a text is as wide at every resolution. */
const MEASURED_AT = 100;
/** A text fits into a box of its own width, whatever the sum was rounded to. */
export const TOLERANCE = 0.01;

const widths = new Map<string, Map<string, number>>();
let context: CanvasRenderingContext2D | undefined;

export function fontOf({ bold, fontFamily }: Pick<DrawnStyle, 'bold' | 'fontFamily'>, size: number) {
  return `${bold ? 'bold ' : ''}${size}px ${fontFamily ? `"${fontFamily}", ` : ''}${FALLBACK}`;
}

/** After another font has arrived. */
export function forgetWidths() {
  widths.clear();
}

function widthOf(character: string, style: DrawnStyle) {
  const font = fontOf(style, MEASURED_AT);
  let known = widths.get(font);
  if (!known) widths.set(font, (known = new Map()));
  let width = known.get(character);
  if (width === undefined) {
    context ??= DOMAdapter.get().createCanvas(1, 1).getContext('2d') as unknown as CanvasRenderingContext2D;
    context.font = font;
    width = context.measureText(character).width / MEASURED_AT;
    known.set(character, width);
  }
  return width * style.size;
}

const normal = (text: string) => text.replaceAll('\r\n', '\n').replaceAll('\t', TAB);

const WORD = /[\w.,:%+/-]/;
const ENDS = '，。、；：？！）》」』”…';
const STARTS = '（《「『“';

/** A number and what it counts: "20 分钟". */
const COUNT = /\d ?(?:分钟|小时|钻石|积分|金币|\p{Script=Han})/gu;

/** Numbers and words stay whole, and no line begins with a full stop or a space, or ends with an opening bracket. */
const belongTogether = (before: string, after: string) =>
  after === ' ' || ENDS.includes(after) || STARTS.includes(before) || (WORD.test(before) && WORD.test(after));

/** How much room each character needs on its line, together with what may not be parted from it. */
function roomAhead(runs: readonly Run[], maxWidth: number) {
  const characters = runs.flatMap(({ text, style }) => [...normal(text)].map((character) => ({ character, style })));
  const room = characters.map(({ character, style }) => widthOf(character, style));
  const inCount = new Set<number>();
  // each place of the text is one character, also where that takes two places of a string
  const text = characters.map(({ character }) => character[0]).join('');
  for (const { index, 0: { length } } of text.matchAll(COUNT)) for (let i = index; i < index + length - 1; i++) inCount.add(i);
  for (let i = room.length - 2; i >= 0; i--) {
    const together = room[i] + room[i + 1];
    const isOne = inCount.has(i) || belongTogether(characters[i].character, characters[i + 1].character);
    if (together <= maxWidth && isOne) room[i] = together;
  }
  return room;
}

/** Fewer characters than that look forlorn on a last line, where there is room for many. */
const FORLORN = 2.5;
const MANY = 8;

/**
 * Breaks a text into lines no wider than `maxWidth`: between words, and so that its last line isn't left with a
 * character or two, or between any two characters. A line is as wide as the sum of
 * its characters and as high as the largest of them; an empty one as high as its break.
 */
export function layOut(runs: readonly Run[], maxWidth: number, keepWords: boolean): Line[] {
  const lines = breakLines(runs, maxWidth, keepWords);
  const isForlorn = ({ width, height }: Line) => width < FORLORN * height;
  const [last] = lines.slice(-1);
  if (!keepWords || lines.length < 2 || !isForlorn(last) || maxWidth < MANY * last.height) return lines;
  for (let less = 1; less <= FORLORN; less++) {
    const narrower = breakLines(runs, maxWidth - less * last.height, keepWords);
    if (narrower.length === lines.length && !isForlorn(narrower.at(-1)!)) return narrower;
  }
  return lines;
}

function breakLines(runs: readonly Run[], maxWidth: number, keepWords: boolean): Line[] {
  if (runs.every(({ text }) => !text)) return [];
  const room = keepWords && maxWidth < Infinity ? roomAhead(runs, maxWidth) : undefined;
  let index = 0;
  const emptyLine = (): Line => ({ width: 0, height: 0, pieces: [] });
  let line = emptyLine();
  const lines = [line];
  for (const { text, style, wish } of runs) {
    let piece: Piece | undefined;
    for (const character of normal(text)) {
      const isBreak = character === '\n';
      const width = isBreak ? 0 : widthOf(character, style);
      if (isBreak) line.height ||= style.size;
      const needed = room?.[index++] ?? width;
      if (isBreak || (line.width > 0 && line.width + needed > maxWidth + TOLERANCE)) {
        lines.push((line = emptyLine()));
        piece = undefined;
      }
      if (isBreak) continue;
      line.height = Math.max(line.height, style.size);
      if (!piece) line.pieces.push((piece = { text: '', style, wish, x: line.width, width: 0 }));
      piece.text += character;
      piece.width += width;
      line.width += width;
    }
  }
  line.height ||= runs.at(-1)!.style.size;
  return lines;
}

/** Letters below can't be read on a phone. */
export const SMALLEST = 17;
/** A text that shrank further would look like another kind of text. */
const LEAST_SHARE = 0.7;
const ELLIPSIS = '…';

/** Without its end a number would be another one: "123.4M", "4/12". */
const AMOUNT = /^\P{L}*\p{L}?\P{L}*$/u;

const withSize = ({ text, style, wish }: Run, size: number): Run => ({ text, style: { ...style, size }, wish: { ...wish, size } });

/** The run as it has to be written where it is drawn smaller, to be read all the same. */
export function readable(run: Run, scale: number): Run {
  const least = Math.min(run.style.size, SMALLEST) / scale;
  return least > run.style.size ? withSize(run, least) : run;
}

/** One line that ends where its room does: its letters become smaller, then the last ones make way for "…", but of an amount. */
export function fitLine(runs: readonly Run[], maxWidth: number, drawnAt: number): Line[] {
  const lines = breakLines(runs, Infinity, false);
  const [line] = lines;
  if (!line || line.width <= maxWidth + TOLERANCE) return lines;
  const smallest = Math.min(...line.pieces.map(({ style }) => style.size));
  const isAmount = AMOUNT.test(runs.map(({ text }) => text).join(''));
  const least = Math.max(isAmount ? 0 : LEAST_SHARE, Math.min(1, SMALLEST / drawnAt / smallest));
  const scale = Math.max(maxWidth / line.width, least);
  const smaller = runs.map((run) => withSize(run, run.style.size * scale));
  const shown = isAmount || scale * line.width <= maxWidth + TOLERANCE ? smaller : shorten(smaller, maxWidth);
  // what stands around it keeps its place
  return breakLines(shown, Infinity, false).map((one) => ({ ...one, height: line.height }));
}

function shorten(runs: readonly Run[], maxWidth: number): Run[] {
  const kept: Run[] = [];
  let width = 0;
  for (const run of runs) {
    const end = widthOf(ELLIPSIS, run.style);
    let text = '';
    for (const character of normal(run.text)) {
      width += widthOf(character, run.style);
      if (width + end > maxWidth + TOLERANCE) return [...kept, { ...run, text: text.trimEnd() + ELLIPSIS }];
      text += character;
    }
    kept.push(run);
  }
  return kept;
}
