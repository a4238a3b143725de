/*
 * Draws a message as a row of a list and gives the row the height it needs. `ChatItemRenderer`
 * picks the side by comparing the sender with the user, and hands the message to that side's
 * `ChatLine`. There `showMessage` first sets the channel icon, default bubble and VIP label, then
 * one of three methods fills head and caption, and `#showWords` comes last and answers the height.
 * A row can be filled again with another message, so what one message sets must be replaced or
 * undone for the next.
 */
import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { tr1, i18n } from '../../core/i18n.ts';
import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { RichText } from '../../ui/text/RichText.ts';
import { AvatarUtils } from '../../heroes/commander/AvatarUtils.ts';
import '../../ui/widgets/HeadPortrait.ts';
import { ChatConfig } from './ChatConfig.ts';
import { Channel, type ChatMessage, MessageType } from './ChatMessage.ts';
import { ChatUtils } from './ChatUtils.ts';
import { ChatViewModel } from './ChatViewModel.ts';

const Text = { system: 1836, others: 1837, own: 1848 } as const;
const LINE_WIDTH = 440;
const SIZE = 22;
const MARGIN = { x: 16, y: 12 };
/** Head and caption above the words, and the way to the next message. */
const AROUND = 55;
/** Who speaks, and when: as in the texts for players' captions. */
const CAPTION = { name: 0xffdc94, time: 0xc3b9a5, small: 18 };
/** Where cards are asked for on other servers. */
const FROM = { worldBoss: 55, chat: 35 };
/** Their messages tell the day, too. */
const DATED: readonly number[] = [Channel.worldBoss, Channel.riddle];

export interface ChatItemRenderer extends Skins.ChatItemSkin {}

/** A message: the player's own on the right, all others on the left. */
export class ChatItemRenderer extends ListRow<ChatMessage> {
  protected override dataChanged(): void {
    const isOwn = this.data.s === user.userInfo.userId;
    const [shown, hidden] = isOwn ? [this.content2, this.content1] : [this.content1, this.content2];
    hidden.removeSelf();
    // Added each time, because an earlier message from the other side may have removed it.
    this.addChild(shown);
    this.height = shown.showMessage(this.data, isOwn);
  }
}

interface ChatLine extends Skins.ChatOtherSkin {}

/** Head, caption and bubble of a message, on one side or the other. */
class ChatLine extends Component {
  #words: RichText | undefined;

  /** Answers how high it is. */
  showMessage(message: ChatMessage, isOwn: boolean): number {
    const { c, sAct } = message;
    const icon = ChatConfig.getChannelIcon(c);
    // An empty icon, as the gun fight channels have, is neither shown nor given room. A channel
    // missing from the icon table gets the one of the world channel instead.
    Object.assign(this.imgChannel, { source: icon || undefined, visible: icon !== '', inLayout: icon !== '' });
    // Set before the branches below, so that a row used again doesn't keep the bubble of its last
    // message. System messages, and players without a bubble of their own, stay with this one.
    this.imgBubble.source = user.appearance.initBubblePicture;
    // A level of 3 reads `v3`; a missing level, or 0, leaves the label empty and out of the
    // layout.
    const vip = sAct?.v && platform.checkFuncON(FunctionID.CHAT_VIP_TITLE) ? `v${sAct.v}` : '';
    Object.assign(this.labVip, { text: vip, inLayout: vip !== '' });
    // Tested before `isOwn`: without `sAct` there is no player to show, whoever `s` names.
    if (!sAct) this.#showSystem(message);
    else if (isOwn) this.#showOwn(message);
    else this.#showOther(message);
    return this.#showWords(message);
  }

  #showOwn(message: ChatMessage) {
    // The look comes from the user's present state, not from the message, so older lines of their
    // own also show the head and bubble they wear now.
    const { appearance, level } = user;
    this.head.init(appearance.headPicture, level.level);
    this.head.appearance(appearance.currentAppearance[AppearanceKind.HEAD_PORTRAIT_BG]);
    this.head.setTitle(appearance.titlePicture);
    this.imgBubble.source = appearance.bubblePicture;
    // Time comes before name here, the reverse of `Text.others`; the arguments must match the
    // order each text expects.
    this.labCaption.textFlow = tr1(Text.own, timeOf(message), nameOf(message));
  }

  #showOther(message: ChatMessage) {
    const { c, sAct } = message;
    // The assertion holds because `showMessage` sends messages without `sAct` to `#showSystem`.
    const { aid, sid, i, lv, h, a, so } = sAct!;
    this.head.init(AvatarUtils.getAvatarHead(i ?? 0), lv);
    this.head.appearance(h);
    if (a) this.head.setTitle(services.appearance.getTitlePictureById(a));
    const bubble = so?.[AppearanceKind.BUBBLE];
    if (bubble) this.imgBubble.source = services.appearance.getBubblePictureById(bubble);
    // A message without `sid` counts as coming from the user's own server.
    AvatarUtils.setInfoEnabled(this.head, {
      tid: aid, tsid: sid ?? user.server.serverId, sysId: c === Channel.worldBoss ? FROM.worldBoss : FROM.chat,
    });
    this.labCaption.textFlow = tr1(Text.others, nameOf(message), timeOf(message));
  }

  #showSystem({ t, st }: ChatMessage) {
    const isNotice = t === MessageType.words || t === MessageType.notice;
    this.head.init(isNotice ? ChatConfig.getSysNoticeIcon() : undefined);
    // The head may have served a player's message before, so its tap is replaced by one that does
    // nothing.
    this.head.setInfoEnabled(() => {}, false);
    this.labCaption.textFlow = [
      { text: i18n(Text.system), style: { textColor: CAPTION.name } },
      { text: `  ${DateUtils.formatByType(st, 10)}`, style: { textColor: CAPTION.time, size: CAPTION.small } },
    ];
  }

  #showWords(message: ChatMessage) {
    const { t, share, sAct, rAct, ts, st, temp } = message;
    // The old words go first; otherwise a row filled twice would hold both texts in its bubble.
    this.#words?.close();
    this.#words?.removeSelf();
    const words = Object.assign(new RichText(LINE_WIDTH, true, SIZE), MARGIN, { t });
    // Mind the two meanings of `t`: on `words` it is the message type, inside `svo` it is the time
    // `st`.
    if (t === MessageType.notice || t === MessageType.shared) words.svo = { share, sAct, rAct, ts, t: st, temp };
    words.setParse(ChatUtils.getMsgContent(message));
    words.showNow();
    this.#words = this.grpText.addChild(words);
    // Measured only after `showNow`. Words 200 wide and 30 high make a bubble of 232 by 54, and a
    // row of 54 + 55 = 109.
    const height = words.height + 2 * MARGIN.y;
    Object.assign(this.grpText, { width: words.width + 2 * MARGIN.x, height });
    return height + AROUND;
  }
}

/**
 * The name goes into a caption that is read as markup, so characters with a meaning there must be
 * escaped to appear as written.
 */
const nameOf = (message: ChatMessage) => escapeMarkup(ChatViewModel.getInst().getSenderName(message));

function timeOf({ c, st }: ChatMessage) {
  if (!DATED.includes(c)) return DateUtils.formatByType(st, 10);
  return `${DateUtils.getFormatBySecond11(st, '/')} ${DateUtils.getFormatBySecond8(st)}`;
}

// Nothing here constructs `ChatLine`; registering it lets skins refer to it by name.
registerSkinClass('ChatLine', ChatLine);
