import { Decimal } from '../../engine/resources/codecs.ts';
import type { Label } from '../../engine/text/Label.ts';
import type { TextFlow } from '../../engine/text/markup.ts';
import { BigNumUtils, type Amount } from './BigNumUtils.ts';
import { HTML_TEXT_PARSER, i18n } from '../i18n.ts';
import type { KeyValue } from '../tables/keyValues.ts';
import { TableParse } from '../tables/TableParse.ts';

/** A piece of text that `fontStrConvert` puts into a place. */
interface LinkedText {
  str: string;
  jumpId?: number | string;
  color?: string;
}

// numerals: ids of their texts
const ZERO = 56;
const PLACES = [undefined, 70, 71, 72];
const SECTIONS = [undefined, 66, 67, 68, 69];
const TEN = 70;

// what takes one column: letters, and the half-width forms of Chinese typefaces
const isNarrow = (code: number) => (code >= 1 && code <= 126) || (code >= 65_376 && code <= 65_439);
const decimalsOf = (text: string) => text.split('.')[1]?.length ?? 0;
const numeral = (digit: number) => i18n(ZERO + digit);
const unit = (id: number | undefined) => (id ? i18n(id) : '');
const attribute = (name: string, value: unknown) => (value ? ` ${name}=${value}` : '');

/** Texts: filling, colouring, measuring, cutting. */
export const StringUtils = {
  HTML_TEXT_PARSER,

  /** Fills the first "{0}", the first "{1}", ...: repeats stay. */
  format(template: string, ...values: unknown[]): string {
    return values.reduce<string>((text, value, index) => text.replace(`{${index}}`, () => String(value)), template);
  },

  formatTextFlow(template: string, ...values: unknown[]): TextFlow {
    return HTML_TEXT_PARSER.parse(StringUtils.format(template, ...values));
  },

  underlineText(label: Label) {
    label.textFlow = HTML_TEXT_PARSER.parse(`<u>${label.text}</u>`);
  },

  removeUnderline(label: Label) {
    label.textFlow = HTML_TEXT_PARSER.parse(`<font>${label.text}</font>`);
  },

  splitMuilt: (text: string, ...separators: string[]): any[] => TableParse.splitMuilt(text, separators),

  toHtmlStr: (text: unknown, color?: string, size?: number) =>
    `<font${attribute('size', size)}${attribute('color', color)}>${text}</font>`,

  buildColorfulFont: (text: unknown, color: string) => `<font color="${color}">${text}</font>`,

  /** The text in a colour; with a jump id it is a link. */
  strToHtmlForm(text: unknown, jumpId?: number | string, color?: string) {
    const colour = attribute('color', color);
    return jumpId ? `<u><font href=event:dlg-${jumpId}${colour}>${text}</font></u>` : `<font${colour}>${text}</font>`;
  },

  fontStrConvert(template: string, texts: readonly LinkedText[]): TextFlow {
    const filled = template.replace(/\{(\d+)\}/g, (place, index: string) => {
      const text = texts[Number(index)];
      return text ? StringUtils.strToHtmlForm(text.str, text.jumpId, text.color) : place;
    });
    return HTML_TEXT_PARSER.parse(filled);
  },

  /** The text without its tags. */
  parseStringFont: (text: string) => text.split('<').map((piece) => piece.slice(piece.indexOf('>') + 1)).join(''),

  /** Width in columns: Chinese characters take two. */
  strlen(text: string) {
    let width = 0;
    for (let i = 0; i < text.length; i++) width += isNarrow(text.charCodeAt(i)) ? 1 : 2;
    return width;
  },

  /** Appends a line break for each further line that `other` needs, so that two columns stay side by side. */
  addEnterCodeToRear(text: string, other: string, lineWidth: number) {
    if (lineWidth <= 0) return text;
    return text + '\n'.repeat(Math.max(0, Math.ceil(StringUtils.strlen(other) / lineWidth) - 1));
  },

  pad: (value: number | string, width: number) => String(value).padStart(width, '0'),

  /** Cuts a number to the decimals of `step`; with a direction it is rounded to a multiple of `step`. */
  cutOffNum(value: number | string, step: number, roundsUp?: boolean): number | string {
    if (step <= 0) return value;
    if (roundsUp !== undefined) {
      const steps = new Decimal(value).div(step).integerValue(roundsUp ? Decimal.ROUND_CEIL : Decimal.ROUND_FLOOR);
      return steps.times(step).toNumber();
    }
    const text = decimalText(value);
    const wanted = decimalsOf(decimalText(step));
    const present = decimalsOf(text);
    if (!present) return Number(value);
    if (present < wanted) return text.padEnd(text.length + wanted - present, '0');
    return text.slice(0, text.indexOf('.') + (wanted && wanted + 1));
  },

  getScoreStr: (score: Amount, _unused?: unknown) => BigNumUtils.format(score),

  /** A text with a number in Chinese numerals: unlike digits, they don't stand apart from the words. */
  withNumeral: (id: number, value: number) => i18n(id, StringUtils.NumberToChinese(value)).replaceAll(' ', ''),

  /** Writes a whole number in Chinese numerals. */
  NumberToChinese(value: number) {
    if (value === 0) return numeral(0);
    if (value >= 10 && value < 20) return i18n(TEN) + (value > 10 ? numeral(value - 10) : '');
    let text = '';
    let needsZero = false;
    for (let rest = value, index = 0; rest > 0; rest = Math.floor(rest / 10_000), index++) {
      const section = rest % 10_000;
      if (needsZero) text = numeral(0) + text;
      if (section) text = StringUtils.SectionToChinese(section) + unit(SECTIONS[index]) + text;
      needsZero = section > 0 && section < 1000;
    }
    return text;
  },

  SectionToChinese(section: number) {
    let text = '';
    let isInZeros = true;
    for (let rest = section, place = 0; rest > 0; rest = Math.floor(rest / 10), place++) {
      const digit = rest % 10;
      if (digit) text = numeral(digit) + unit(PLACES[place]) + text;
      else if (!isInZeros) text = numeral(0) + text;
      isInZeros = !digit;
    }
    return text;
  },

  getSubChar: (text: string, length: number) => (text.length <= length ? text : `${text.slice(0, length)}...`),

  /** Texts of several lines stay as they are. */
  trimSpace: (text: string) => (/[\n\r]/.test(text.trim()) ? text : text.trim()),

  isInteger: (value: unknown) => Number.isInteger(value),

  isEmpty: (text: unknown): boolean => text === undefined || text === null || text === '',

  str2kv(text: string | undefined, pairSeparator = ';', keySeparator = ':'): KeyValue[] {
    if (StringUtils.isEmpty(text)) return [];
    return text!.split(pairSeparator).map((pair) => StringUtils.str2kv1(pair, keySeparator));
  },

  str2kv1(pair: string, keySeparator = ':'): KeyValue {
    const [key, value] = pair.split(keySeparator);
    return { k: Number.parseFloat(key), v: Number.parseFloat(value) };
  },

  /** Spreads the characters over a width with blanks between them; with the flag it answers the blanks alone. */
  setLabelJustify(text: string, width: number, fontSize: number, wantsBlanks = false) {
    const letters = [...text];
    let blanks = '';
    if (letters.length > 1) {
      const measure = (gap: string) => (StringUtils.strlen(letters.join(gap)) * fontSize) / 2;
      while (measure(`${blanks} `) <= width) blanks += ' ';
    }
    return wantsBlanks ? blanks : letters.join(blanks);
  },

  getStringWidth: (text: string | undefined, characterWidth: number | undefined) =>
    (text?.length ?? 0) * (characterWidth ?? 0),
};

/** Without an exponent, which very small and very large numbers get otherwise. */
function decimalText(value: number | string) {
  return typeof value === 'string' ? value : new Decimal(value).toFixed();
}
