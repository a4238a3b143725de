import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class FriendModel extends Unbuilt {}
export class Chat extends Unbuilt {
  send(_text: string, _channel = 1) {}
}
export class EmailModel extends Unbuilt {
  update(_seconds: number) {}
}
export class NoticeModel extends Unbuilt {}
export class AvatarModel extends Unbuilt {}

export const chatRouter = { init() {} };
export const chatViewModel = { openChatView: tellUnbuilt };
export const friendViewModel = { jumpToView: tellUnbuilt };
export const noticeViewModel = { isPlayEnd() {} };
