import { Label } from '../../engine/text/Label.ts';
import { onReset } from '../../engine/reset.ts';
import { i18n } from '../../core/i18n.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';

/** A character as wide as most. */
const WIDE = 1845;
const NARROW = 128;
const DOT = '·'.charCodeAt(0);
const LINE_GAP = 10;
const EMOJI_WIDTH = 35;

type Measures = Pick<typeof TextWidths, 'CHAT_CN_WIDTH' | 'CHAT_ASCII_CACHE' | 'CHAT_TEMP_LABEL' | 'EMOJI_BLANK'>;
const unmeasured = (): Measures => ({ CHAT_CN_WIDTH: 22, CHAT_ASCII_CACHE: {}, CHAT_TEMP_LABEL: undefined, EMOJI_BLANK: '' });
/** What has been measured so far, by size: a chat makes a text for each of its lines. */
const measured = new Map<number, Measures>();

/** Measures of chat lines: pictures are laid over blanks that these reserve. */
export class TextWidths {
  /** Width of every character that the cache doesn't know, in the size that was measured last. */
  static CHAT_CN_WIDTH: number;
  /** Widths by the characters' codes. */
  static CHAT_ASCII_CACHE: Record<number, number>;
  static CHAT_TEMP_LABEL: Label | undefined;
  static EMOJI_BLANK: string;

  static {
    const forget = () => {
      measured.clear();
      Object.assign(TextWidths, unmeasured());
    };
    forget();
    onReset(forget);
  }

  /** Measures the characters in a size. All later measuring goes by it. */
  static initBlank(size: number): void {
    let measures = measured.get(size);
    if (!measures) {
      const label = Object.assign(new Label(), { size });
      const codes = [...Array.from({ length: NARROW }).keys(), DOT];
      measures = {
        CHAT_CN_WIDTH: widthIn(label, i18n(WIDE)),
        CHAT_ASCII_CACHE: Object.fromEntries(codes.map((code) => [code, widthIn(label, String.fromCharCode(code))])),
        CHAT_TEMP_LABEL: label, EMOJI_BLANK: '',
      };
      measured.set(size, measures);
    }
    Object.assign(TextWidths, measures);
  }

  /** The widths of the lines that a text takes; -1 never breaks one. */
  static getStrLinesInfo(text: string, width: number): number[] {
    if (!text) return [];
    const lines = [0];
    for (const character of text) {
      if (character === '\n') {
        lines.push(0);
        continue;
      }
      const next = widthOf(character);
      // a line takes one character at least
      if (width !== -1 && lines.at(-1)! > 0 && lines.at(-1)! + next > width) lines.push(0);
      lines[lines.length - 1] += next;
    }
    return lines;
  }

  /** Where a text ends. */
  static getFontStrWH(markup: string, width: number): { left: number; top: number } {
    const text = StringUtils.HTML_TEXT_PARSER.parse(markup).map((run) => run.text).join('');
    if (!text) return { left: 0, top: 0 };
    const lines = TextWidths.getStrLinesInfo(text, width);
    return { left: Math.ceil(lines.at(-1)!), top: (TextWidths.CHAT_CN_WIDTH + LINE_GAP) * (lines.length - 1) };
  }

  /** Blanks as wide as a picture, and the end of the line if asked for. */
  static getBlankStr(width: number, isBroken = false): string {
    const { EMOJI_BLANK, CHAT_ASCII_CACHE, CHAT_CN_WIDTH } = TextWidths;
    const isEmoji = width === EMOJI_WIDTH && !isBroken;
    if (isEmoji && EMOJI_BLANK) return EMOJI_BLANK;
    const blank = Math.max(1, Math.floor(CHAT_ASCII_CACHE[' '.charCodeAt(0)] ?? 0));
    const blanks = ' '.repeat(Math.max(1, Math.ceil(width / blank)));
    const run = `<font size='${CHAT_CN_WIDTH}'>${blanks}${isBroken ? '\n' : ''}</font>`;
    if (isEmoji) TextWidths.EMOJI_BLANK = run;
    return run;
  }
}

function widthOf(character: string) {
  const code = character.charCodeAt(0);
  if (code >= NARROW && code !== DOT) return TextWidths.CHAT_CN_WIDTH;
  return (TextWidths.CHAT_ASCII_CACHE[code] ||= widthIn((TextWidths.CHAT_TEMP_LABEL ??= new Label()), character));
}

function widthIn(label: Label, text: string) {
  label.text = text;
  return label.width;
}
