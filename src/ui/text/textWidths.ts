import { Label } from '../../engine/text/Label.ts';
import { onReset } from '../../engine/reset.ts';
import { i18n } from '../../core/i18n.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';

/** A character as wide as most. */
const WIDE = 1845;
const NARROW = 128;
const DOT = '·';
const LINE_GAP = 10;

/** Widths of characters in the size that was measured last. */
let widths = new Map<string, number>();
let wide = 0;
/** What has been measured so far, by size: a chat makes a text for each of its lines. */
const measured = new Map<number, { widths: typeof widths; wide: number }>();

/** Measures of chat lines: pictures are laid over blanks that these reserve. */
export const textWidths = {
  /** Measures the characters in a size. All later measuring goes by it. */
  initBlank(size: number): void {
    const known = measured.get(size);
    if (known) {
      ({ widths, wide } = known);
      return;
    }
    const label = Object.assign(new Label(), { size });
    const measure = (text: string) => {
      label.text = text;
      return label.width;
    };
    wide = measure(i18n(WIDE));
    widths = new Map(Array.from({ length: NARROW }, (_, code) => {
      const character = String.fromCharCode(code);
      return [character, measure(character)];
    }));
    widths.set(DOT, measure(DOT));
    measured.set(size, { widths, wide });
  },

  /** The widths of the lines that a text takes; -1 never breaks one. */
  getStrLinesInfo(text: string, width: number): number[] {
    if (!text) return [];
    const lines = [0];
    for (const character of text) {
      if (character === '\n') {
        lines.push(0);
        continue;
      }
      const next = widths.get(character) ?? wide;
      // a line takes one character at least
      if (width !== -1 && lines.at(-1)! > 0 && lines.at(-1)! + next > width) lines.push(0);
      lines[lines.length - 1] += next;
    }
    return lines;
  },

  /** Where a text ends. */
  getFontStrWH(markup: string, width: number): { left: number; top: number } {
    const text = StringUtils.HTML_TEXT_PARSER.parse(markup).map((run) => run.text).join('');
    if (!text) return { left: 0, top: 0 };
    const lines = textWidths.getStrLinesInfo(text, width);
    return { left: Math.ceil(lines.at(-1)!), top: (wide + LINE_GAP) * (lines.length - 1) };
  },

  /** Blanks as wide as a picture. */
  getBlankStr(width: number): string {
    const blank = Math.max(1, Math.floor(widths.get(' ')!));
    return `<font size=${wide}>${' '.repeat(Math.max(1, Math.ceil(width / blank)))}</font>`;
  },
};

onReset(() => {
  widths = new Map();
  wide = 0;
  measured.clear();
});
