import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { missing, tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class Chat extends Unbuilt {
  send(_text: string, _channel = 1) {}
}

const chatRouter = { init() {} };
const chatViewModel = { openChatView: tellUnbuilt };
const LEGION_CHANNEL = 3;

export const stores = {
  chat: Chat,
};
export const offers = {
  chat: () => chatViewModel,
  chatRouter: () => chatRouter,
};
export const views = {
  ChatMainView: missing,
  ChatMiniComponent: missing,
};
export const routes: Routes = {
  20017: () => services.chat.openChatView(LEGION_CHANNEL),
};
