import type { Routes } from '../core/Feature.ts';
import { services } from '../core/services.ts';
import { missing, notBuilt, tellUnbuilt, Unbuilt } from '../ui/Unbuilt.ts';

class FriendModel extends Unbuilt {}
class Chat extends Unbuilt {
  send(_text: string, _channel = 1) {}
}
class EmailModel extends Unbuilt {
  isOpenEmail = true;
  isAllRead = 0;
  isAllReceive = 0;
  update(_seconds: number) {}
}
class NoticeModel extends Unbuilt {}
class AvatarModel extends Unbuilt {}

const chatRouter = { init() {} };
const chatViewModel = { openChatView: tellUnbuilt };
const friendViewModel = { isRed: false, jumpToView: tellUnbuilt };
const noticeViewModel = { isPlayEnd() {} };

const LEGION_CHANNEL = 3;

export const stores = {
  friend: FriendModel,
  chat: Chat,
  email: EmailModel,
  notice: NoticeModel,
  avatar: AvatarModel,
};
export const offers = {
  chat: () => chatViewModel,
  chatRouter: () => chatRouter,
  friend: () => friendViewModel,
  notice: () => noticeViewModel,
};
export const views = {
  ChatMainView: missing,
  ChatMiniComponent: missing,
  AvatarInfoPopView: notBuilt,
  EmailListView: notBuilt,
};
export const routes: Routes = {
  3801: (friend) => services.friend.jumpToView(friend?.type, friend?.backId),
  20017: () => services.chat.openChatView(LEGION_CHANNEL),
  20022: 'AvatarInfoPopView',
};
