import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { Chat } from './Chat.ts';
import { ChatConfig } from './ChatConfig.ts';
import { Channel } from './ChatMessage.ts';
import { ChatRouter } from './ChatRouter.ts';
import { ChatViewModel } from './ChatViewModel.ts';
import { ChatMiniComponent } from './ChatMiniComponent.ts';

export const stores = { chat: Chat };
export const offers = { chat: () => ChatViewModel.getInst(), chatRouter: () => ChatRouter };
export const atLogin = () => [user.chat];
export const readTables = { chat: () => ChatConfig.load() };
export const views = {
  ChatPanelView: () => import('./ChatPanelView.ts'),
  ChatFastView: () => import('./ChatFastView.ts'),
  ChatEmojiView: () => import('./ChatEmojiView.ts'),
  ChatMainView: () => import('./ChatMainView.ts'),
  ChatMiniComponent: () => ({ ChatMiniComponent }),
};
export const routes: Routes = {
  20017: () => services.chat.openChatView(Channel.private),
};
