/*
 * Answers for friends, chat, mail and notices: messages and updates are dropped, and opening chat
 * or friends calls tellUnbuilt.
 */
import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class FriendModel extends Unbuilt {}
export class Chat extends Unbuilt {
  /**
   * The text goes nowhere, and nothing is returned to tell the sender so.
   */
  send(_text: string, _channel = 1) {}
}
export class EmailModel extends Unbuilt {
  isOpenEmail = true;
  isAllRead = 0;
  isAllReceive = 0;
  update(_seconds: number) {}
}
export class NoticeModel extends Unbuilt {}
export class AvatarModel extends Unbuilt {}

export const chatRouter = { init() {} };
export const chatViewModel = { openChatView: tellUnbuilt };
export const friendViewModel = { isRed: false, jumpToView: tellUnbuilt };
export const noticeViewModel = { isPlayEnd() {} };
