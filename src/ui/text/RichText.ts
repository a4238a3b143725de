import { Component } from '../../engine/components/Component.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { LINK } from '../../engine/events.ts';
import { Label } from '../../engine/text/Label.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';
import { App } from '../../framework/App.ts';
import { emoji } from './emoji.ts';
import { TextWidths } from './TextWidths.ts';

/** What was shared with a message. */
export interface ShareRecord {
  /** Its `MessageType`. */
  t?: unknown;
  share?: unknown;
  sAct?: unknown;
  rAct?: unknown;
  /** Passed on to what a link opens. */
  ts?: unknown;
  temp?: unknown;
}

/** "@", a character, and all up to the next "@". */
const TOKEN = /@[^][^@]+@/g;
const STYLE = /@[style][^@]+@/;
const ITEM = /@\d+@/;
const PICTURE = /@[<img][^@]+@/;
const EMOJI = /@[\u4e00-\u9fa5]{2}@/;
const LINE_GAP = 10;
/** How far pictures stand above the line that they lie in. */
const RAISED = 6.5;

/**
 * Chat lines in the game's own markup: styled runs that may be links, items, pictures and emoji.
 * One label carries the text, and pictures lie over blanks in it.
 */
export class RichText extends Component {
  static readonly RICH_TEXT_FLAG = '@#@';
  static readonly ON_LABEL_CLICK = 'richtext.onclick';

  LINE_MAX_WIDTH = 430;
  readonly EMOJI_WIDTH_HEIGHT = 35;
  CAL_HEIGHT = 0;
  defaultColor = 0xe4e4e4;
  template = '';
  richArray: string[] = [];
  styleStr = '';
  txtLabel: Label | undefined;
  imgArray: DisplayObject[] = [];
  svo: ShareRecord | undefined;
  /** Kind of the message. */
  t: unknown;
  temp: unknown;

  constructor(lineWidth?: number, public firstMiddle = false, public size = 22) {
    super();
    if (lineWidth) this.LINE_MAX_WIDTH = lineWidth;
    TextWidths.initBlank(size);
  }

  /** Lays a text out. Its height is known at once, and it shows with the next tick. */
  setParse(markup: string, colour?: number): void {
    this.#empty();
    if (colour !== undefined) this.defaultColor = colour;
    this.template = markup;
    this.richArray = partsOf(markup);
    for (const part of this.richArray) this.styleStr += this.#convert(part);
    if (this.styleStr) this.#makeLabel();
  }

  /** For rows that change while they are looked at. */
  showNow(): void {
    App.TimerMgr.remove(this.#show, this);
    this.#show();
  }

  close(): void {
    this.#empty();
    this.svo = this.t = this.temp = undefined;
  }

  #empty() {
    App.TimerMgr.remove(this.#show, this);
    this.txtLabel?.remove(LINK, this.#onLink, this);
    this.removeChildren();
    this.txtLabel = undefined;
    this.template = this.styleStr = '';
    this.richArray = [];
    this.imgArray = [];
    this.width = this.height = this.CAL_HEIGHT = 0;
  }

  #convert(part: string): string {
    if (!part.startsWith('@')) return plain(part);
    if (STYLE.test(part)) return this.#styled(part);
    if (ITEM.test(part)) return itemLink(part);
    if (PICTURE.test(part)) return this.#picture(part);
    if (EMOJI.test(part)) return this.#emoji(part.replaceAll('@', ''));
    return plain(part);
  }

  #styled(part: string) {
    const [text = '', id] = part.replace('@style', '').replace('@', '').split('|');
    if (id !== undefined) return linked(text, `jump#${id}`);
    return this.svo && !this.svo.t ? linked(text, 'server') : text;
  }

  #picture(part: string) {
    const text = part.replace('@<img', '').replace('>@', '').replace(/\s+/g, ' ').trim();
    const values = Object.fromEntries(StringUtils.splitMuilt(text, ' ', ':')) as Record<string, string | undefined>;
    if (!values.s) return '';
    const image = new UiImage(values.s);
    const highest = this.EMOJI_WIDTH_HEIGHT;
    const widest = this.#wraps ? this.LINE_MAX_WIDTH : Infinity;
    // one that isn't there yet gets as much room as an emoji
    image.width = lengthOf(values.w) || image.width || highest;
    image.height = lengthOf(values.h) || image.height || highest;
    if (image.height > highest) image.height = highest;
    if (image.width > widest) image.width = widest;
    return this.#place(image);
  }

  #emoji(name: string) {
    const side = this.EMOJI_WIDTH_HEIGHT;
    return this.#place(Object.assign(new UiImage(emoji.getSource(name)), { width: side, height: side }));
  }

  /** Puts a picture where the text ends, or on a new line, and answers the blanks for it. */
  #place(image: UiImage) {
    const { width } = image;
    let { left, top } = TextWidths.getFontStrWH(this.styleStr, this.LINE_MAX_WIDTH);
    if (this.#wraps && left > 0 && left + width > this.LINE_MAX_WIDTH) {
      this.styleStr += '\n';
      ({ left, top } = TextWidths.getFontStrWH(this.styleStr, this.LINE_MAX_WIDTH));
    }
    this.imgArray.push(Object.assign(image, { x: left, y: top - RAISED, touchEnabled: false }));
    return TextWidths.getBlankStr(width);
  }

  get #wraps() {
    return this.LINE_MAX_WIDTH !== -1;
  }

  #makeLabel() {
    const { size, defaultColor: textColor, LINE_MAX_WIDTH: most, firstMiddle } = this;
    const label = Object.assign(new Label(), { size, textColor, lineSpacing: LINE_GAP });
    if (this.#wraps) label.width = most;
    label.textFlow = StringUtils.HTML_TEXT_PARSER.parse(this.styleStr);
    label.on(LINK, this.#onLink, this);
    this.txtLabel = label;
    const lines = TextWidths.getStrLinesInfo(label.text || ' ', most);
    // these lines are broken anywhere: pictures have their places in them, and the height is theirs
    if (this.imgArray.length || label.lines.length > lines.length) label.keepWords = false;
    this.CAL_HEIGHT = size * lines.length + LINE_GAP * (lines.length - 1);
    this.height = this.CAL_HEIGHT;
    this.width = this.#wraps && !(lines.length <= 1 && firstMiddle) ? most : Math.max(...lines);
    App.TimerMgr.doFrame(1, 1, this.#show, this);
  }

  #show() {
    if (this.txtLabel?.text.trim()) this.addChild(this.txtLabel);
    for (const image of this.imgArray) this.addChild(image);
  }

  #onLink({ data }: { data: string }) {
    EventMgr.inst.event(RichText.ON_LABEL_CLICK, { text: data, svo: this.svo });
  }
}

/** The tokens of a text and what stands between them, in order. Line breaks count within tokens only. */
function partsOf(text: string): string[] {
  const parts: string[] = [];
  let end = 0;
  const addPlain = (until: number) => {
    const between = text.slice(end, until).replaceAll('\n', '');
    if (between) parts.push(between);
  };
  for (const match of text.matchAll(TOKEN)) {
    addPlain(match.index);
    parts.push(match[0]);
    end = match.index + match[0].length;
  }
  addPlain(text.length);
  return parts;
}

/** Pixels; 0 for what is no length. */
function lengthOf(text = '') {
  return Math.max(0, Number.parseInt(text, 10) || 0);
}

function plain(text: string) {
  return `<font>${text}</font>`;
}

function linked(text: string, event: string) {
  return text.replace('<font', `<font href='event:${event}'`);
}

function itemLink(part: string) {
  const item = ItemConfig.getData(part.replaceAll('@', ''));
  if (!item) return '';
  const colour = ColorUtils.getHtmlColorByQuality(item.quality);
  return linked(`<font color='${colour}'><u>【${item.name}】</u></font>`, `item#${item.id}`);
}

registerSkinClass('RichText', RichText);

declare global {
  interface BusData {
    [RichText.ON_LABEL_CLICK]: { text: string; svo?: ShareRecord };
  }
}
