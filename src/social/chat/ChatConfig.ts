import { TableReader } from '../../core/tables/TableReader.ts';
import { emoji } from '../../ui/text/emoji.ts';
import { Channel, type ChatMessage } from './ChatMessage.ts';

const setting = (name: keyof Tables['chat_init']) => TableReader.getInit('chat_init')[name];

const ICONS: Readonly<Record<number, string>> = {
  [Channel.world]: 'lt_img_sj_png', [Channel.legion]: 'lt_img_jt_png', [Channel.private]: 'lt_img_sl_png',
  [Channel.system]: 'lt_img_xt_png', [Channel.defense]: 'lt_img_kf_png', [Channel.worldBoss]: 'lt_img_kf_png',
  [Channel.riddle]: 'lt_img_kf_png', [Channel.gunFight]: '', [Channel.gunFightTeam]: '',
};

/** Lines come while nobody looks on, too: no more are kept than of all chat. */
export const keepNewest = (lines: readonly ChatMessage[], line: ChatMessage): ChatMessage[] => [...lines, line].slice(-ChatConfig.KEEPMAX);

/** Limits and tables of the chat. */
export const ChatConfig = {
  /** Most messages that are kept. */
  KEEPMAX: 200,
  /** Most partners of private talks. */
  privateNum: 10,
  /** Most characters of a line. */
  wordlimitmax: 40,
  /** Seconds in which a notice crosses the screen. */
  rolltime: 10,

  load(): void {
    ChatConfig.KEEPMAX = Number(setting('chatchannellog'));
    ChatConfig.privateNum = Number(setting('privateNum'));
    ChatConfig.wordlimitmax = Number(setting('wordlimitmax'));
    ChatConfig.rolltime = Number(setting('rolltime'));
  },

  getEmojiSource: emoji.getSource,
  /** The head of messages that nobody wrote. */
  getSysNoticeIcon: (): string => setting('noticeIcon'),
  getChannelIcon: (channel: number): string => ICONS[channel] ?? ICONS[Channel.world],
  getFastList: () => TableReader.rows('chat_convenient'),
  /** Pass level from which on players write freely. */
  getFastchat: (): string => setting('convenientchat'),
};
