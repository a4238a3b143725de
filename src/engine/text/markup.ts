import { colourFrom } from '../display/colours.ts';

/** Colours are numbers or texts such as "#53DC74". */
export interface TextStyle {
  textColor?: number | string;
  size?: number;
  underline?: boolean;
  bold?: boolean;
  stroke?: number;
  strokeColor?: number | string;
  href?: string;
}
export interface TextRun { text: string; style?: TextStyle }
/** A text in pieces of their own style. */
export type TextFlow = TextRun[];

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"', apos: "'", commat: '@' };
const NAMES = Object.fromEntries(Object.entries(ENTITIES).map(([name, character]) => [character, name]));

// read one after the other from where the last one ended
const TAG = /<(\/?)(font|u|br)(?=[\s/>])/iy;
const ATTRIBUTE = /\s*([a-z]+)\s*=\s*(?:'([^']*)'|"([^"]*)"|([^\s<>]*))/iy;
const END = /\s*\/?>/y;

interface Tag {
  name: string;
  isClosing: boolean;
  attributes: Record<string, string>;
  end: number;
}

function match(pattern: RegExp, text: string, at: number) {
  pattern.lastIndex = at;
  return pattern.exec(text);
}

/** The tag that begins at `at`; nothing when it is no tag, or none that we know. */
function readTag(text: string, at: number): Tag | undefined {
  const start = match(TAG, text, at);
  if (!start) return undefined;
  const attributes: Record<string, string> = {};
  let end = at + start[0].length;
  for (let found = match(ATTRIBUTE, text, end); found; found = match(ATTRIBUTE, text, end)) {
    attributes[found[1].toLowerCase()] = found[2] ?? found[3] ?? found[4];
    end += found[0].length;
  }
  const close = match(END, text, end);
  if (!close) return undefined;
  return { name: start[2].toLowerCase(), isClosing: start[1] === '/', attributes, end: end + close[0].length };
}

function styleOf({ name, attributes: { color, size, href } }: Tag): TextStyle {
  if (name === 'u') return { underline: true };
  const style: TextStyle = {};
  const textColor = color === undefined ? undefined : colourFrom(color);
  if (textColor !== undefined) style.textColor = textColor;
  if (Number(size) > 0) style.size = Number(size);
  if (href !== undefined) style.href = readEntities(href);
  return style;
}

export function readEntities(text: string): string {
  return text.replace(/&(lt|gt|amp|quot|apos|commat);/g, (_all, name: string) => ENTITIES[name]);
}

export const markup = {
  /** Reads `<font color size href>`, `<u>`, `<br>` and the entities above. Whatever else there is stays text. */
  parse(source: string): TextFlow {
    const text = String(source ?? '');
    const flow: TextFlow = [];
    let open: { name: string; style: TextStyle }[] = [];
    let pending = '';
    const flush = () => {
      if (!pending) return;
      const style = Object.assign({}, ...open.map((tag) => tag.style));
      flow.push(Object.keys(style).length ? { text: readEntities(pending), style } : { text: readEntities(pending) });
      pending = '';
    };
    for (let at = 0; at < text.length; ) {
      const next = text.indexOf('<', at);
      pending += text.slice(at, next < 0 ? undefined : next);
      if (next < 0) break;
      const tag = readTag(text, next);
      at = tag?.end ?? next + 1;
      if (!tag) pending += '<';
      else if (tag.name === 'br') pending += '\n';
      else {
        flush();
        const last = open.findLastIndex(({ name }) => name === tag.name);
        if (!tag.isClosing) open = [...open, { name: tag.name, style: styleOf(tag) }];
        else if (last >= 0) open = open.toSpliced(last, 1);
      }
    }
    flush();
    return flow;
  },
};

/** Makes text written by players safe inside markup. */
export function escapeMarkup(text: string): string {
  return String(text ?? '').replace(/[<>&"']/g, (character) => `&${NAMES[character]};`);
}
