import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { stopTweens } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import type { Group } from '../../engine/components/Group.ts';
import type { ChatMessage } from '../../social/chat/ChatMessage.ts';
import { ChatUtils } from '../../social/chat/ChatUtils.ts';
import { ENDLESS, firstLine } from '../../social/chat/firstLine.ts';
import { escapeCodes } from '../../ui/text/emoji.ts';
import { SpaceTimeViewModel } from './SpaceTimeViewModel.ts';

const ME = 2518;
const OWN = 0xffbe22;
const SIZE = 20;
const OUTLINE = { stroke: 2, strokeColor: 0 };
const PLACE = { x: 9, y: 7 };

export interface SpaceTimeShowChatItem extends Skins.SpaceTimeShowChatItemSkin {}

/** A chat line that flies over the screen. Used ones wait in a pool. */
export class SpaceTimeShowChatItem extends Component {
  #line: Group | undefined;

  constructor() {
    super();
    this.skinName = 'skins.SpaceTimeShowChatItemSkin';
  }

  static create(message?: ChatMessage): SpaceTimeShowChatItem {
    const item = SpaceTimeViewModel.showChatPool.shift() ?? new SpaceTimeShowChatItem();
    if (message) item.update(message);
    return item;
  }

  static release(item: SpaceTimeShowChatItem): void {
    stopTweens(item);
    item.#clear();
    item.removeSelf();
    SpaceTimeViewModel.showChatPool.push(item);
  }

  update(message: ChatMessage): void {
    this.#clear();
    const { aid, n, sn } = message.sAct ?? {};
    const isOwn = aid === user.userInfo.userId;
    const server = !isOwn && sn ? `【${escapeCodes(sn)}】` : '';
    const textColor = isOwn ? OWN : SpaceTimeViewModel.getInst().getChatColor();
    const markup = `${server}${isOwn ? i18n(ME) : escapeCodes(n)}：${ChatUtils.getMsgContent(message)}`;
    this.#line = this.addChild(Object.assign(firstLine(markup, ENDLESS, SIZE, { ...OUTLINE, textColor }), PLACE));
    this.width = this.#line.width + 2 * PLACE.x;
    this.bgImg.visible = isOwn;
  }

  #clear() {
    this.bgImg.visible = false;
    this.#line?.removeSelf();
    this.#line = undefined;
  }
}
