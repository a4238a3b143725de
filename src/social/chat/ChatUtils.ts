import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';
import { random } from '../../engine/loop.ts';
import type { TextInput } from '../../engine/text/TextInput.ts';
import { escapeChat, escapeCodes } from '../../ui/text/emoji.ts';
import { TextWidths } from '../../ui/text/TextWidths.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ChatConfig } from './ChatConfig.ts';
import { Channel, type ChatMessage, MessageType } from './ChatMessage.ts';

type EmojiRow = Tables['chat_emoj'];

const LEGION_SYSTEM = 17;
const LEGION_LIST = 20016;
const LEVEL_NEEDED = 30;
const FAST_PHRASES = 6;
const COLOURED = "<font color='{0}'>{1}</font>";
const OTHERS = 1838;
/** Names of the channels: on tabs, and before a line. */
const __channelText: Readonly<Record<number, readonly [tab: number, prefix: number]>> = {
  [Channel.world]: [1833, 1851], [Channel.private]: [1834, 1852], [Channel.system]: [1836, 1854],
  [Channel.legion]: [1835, 1853], [Channel.gunFight]: [1838, 1859],
};

/** Texts of the chat: what a message reads, names and gates of channels, quick phrases. */
export class ChatUtils extends TextWidths {
  /** What a message shows, for a `RichText`. What players wrote is text; what the server composed keeps its markup. */
  static getMsgContent({ t = 0, msg, temp = 0, f = [], q = [] }: ChatMessage): string {
    const isComposed = MessageType.notice <= t && t <= MessageType.words;
    if (msg) return (isComposed ? msg : escapeChat(msg)).replaceAll('\n', '\\n');
    const row = t === MessageType.shared ? TableReader.row('chat_usenotice', temp)
      : t === MessageType.notice || t === MessageType.template ? TableReader.row('chat_notice', temp) : undefined;
    const fills = f.map((fill, index) => coloured(escapeCodes(fill), q[index]));
    return fillOnce(row?.notice ?? '', fills).replaceAll('\\n', '\n');
  }

  /** Fills a template whose values may be lists of names with qualities, and its "#quality#" colours. */
  static formatMsg(
    template: string, fills: readonly string[] | undefined, qualities: Readonly<Record<number, number>> = {},
    multi: readonly number[] = [], previews: Readonly<Record<number, readonly (number | string)[]>> = {}, _flag?: boolean,
  ): string {
    if (!fills?.length) return template;
    const filled = StringUtils.format(template, ...fills.map((fill, index) => {
      const ids = previews[index];
      if (fill && multi.includes(index)) return ChatUtils.getMultiQualityStr(fill, ids);
      return fill && ids ? `<font href='event:preview#${ids[0]}'>${fill}</font>` : fill;
    }));
    return Object.values(qualities).filter(Boolean)
      .reduce((text, quality) => text.replace('#quality#', () => ColorUtils.getHtmlColorByQuality(quality)), filled);
  }

  /** "name:quality;name:quality" as coloured names, each with a link to its preview if there is one. */
  static getMultiQualityStr(list: string, previews: readonly (number | string)[] = [], _flag?: boolean): string {
    return list.split(';').map((item, index) => {
      const [name, quality] = item.split(':');
      const link = previews[index] === undefined ? '' : `href='event:preview#${previews[index]}' `;
      return `@style<font ${link}color='${ColorUtils.getHtmlColorByQuality(Number(quality))}'>${name}</font>@`;
    }).join('、');
  }

  static insertEmoji(input: TextInput, { name_chi }: EmojiRow): void {
    input.text += `@${name_chi}@`;
  }

  static insertName(input: TextInput, name: string): void {
    input.text += `@${name} `;
  }

  /** A channel's name on its tab, or with variant 1 as it stands before a line. */
  static getTextByChannel(channel: number, variant: 0 | 1 = 0): string {
    return i18n(__channelText[channel]?.[variant] ?? OTHERS);
  }

  /** Whether the player may talk to their legion. Without one, they are led to where they find one. */
  static onTapLegionChannel(): boolean {
    if (!checkSystemOpenCondition(LEGION_SYSTEM, true)) return false;
    const hasLegion = user.legion.hasLegion();
    if (!hasLegion) route(LEGION_LIST);
    return hasLegion;
  }

  static onTapPrivateChannel(): boolean {
    const level = Number.parseInt(TableReader.getInit('chat_init').levellimit, 10);
    if (user.levels.passLevel >= level) return true;
    ToastUtils.showTipsDownToUp(i18n(LEVEL_NEEDED, level));
    return false;
  }

  /** The last messages of a channel, the oldest first. */
  static getMiniChatList(channel: number, count: number): ChatMessage[] {
    return user.chat.getChatDatas(channel).slice(-count);
  }

  /** Some phrases by chance, none of them twice: so there may be fewer than six. */
  static getFastChatList(): Tables['chat_convenient'][] {
    const rows = ChatConfig.getFastList();
    const drawn = new Set<Tables['chat_convenient']>();
    for (let draws = 0; draws < rows.length && drawn.size < FAST_PHRASES; draws++) {
      drawn.add(rows[Math.floor(random() * rows.length)]);
    }
    return [...drawn];
  }
}

const coloured = (fill: string, quality: number | undefined) =>
  quality ? StringUtils.format(COLOURED, ColorUtils.getHexColorByQuality(quality), fill) : fill;

/** Fills the first "{0}", the first "{1}", ... What fills them may look like a place itself. */
function fillOnce(template: string, fills: readonly string[]): string {
  const filled = new Set<string>();
  return template.replace(/\{(\d+)\}/g, (place, index: string) => {
    if (filled.has(index) || !(index in fills)) return place;
    filled.add(index);
    return fills[Number(index)];
  });
}
