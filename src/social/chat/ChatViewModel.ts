import { computed } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { OpenConfig } from '../../core/gates/OpenConfig.ts';
import { user } from '../../core/user.ts';
import { openView, viewOf } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ChatConfig } from './ChatConfig.ts';
import { Channel, type ChatMessage } from './ChatMessage.ts';

export const CHAT_SYSTEM = 35;
/** Their players come from several servers. */
const BETWEEN_SERVERS: readonly number[] = [Channel.defense, Channel.worldBoss, Channel.riddle];

/** Channels of the chat's window, and who may write there. */
export class ChatViewModel extends ViewModel {
  static getInst(): ChatViewModel {
    return singleton(ChatViewModel);
  }

  getChannels(): number[] {
    return [Channel.all, Channel.world, Channel.legion, Channel.system, Channel.private];
  }

  getSenderName({ c, s, sAct }: ChatMessage): string {
    if (!sAct) return String(s);
    return sAct.sn && BETWEEN_SERVERS.includes(c) ? `【${sAct.sn}】${sAct.n}` : sAct.n;
  }

  get freeChatNeedChapter(): number {
    return Number(ChatConfig.getFastchat());
  }

  /** Whether the player writes freely; before that they choose among phrases. */
  @computed get canFreeChat(): boolean {
    return user.levels.passLevel >= this.freeChatNeedChapter;
  }

  get chatNeedChapter(): number {
    return OpenConfig.getOpenConfig(CHAT_SYSTEM)?.paper ?? 0;
  }

  openChatView(channel: number = Channel.all): void {
    if (!checkSystemOpenCondition(CHAT_SYSTEM, true)) return;
    const open = viewOf('ChatPanelView');
    // a change of scene takes windows off
    if (open?.stage) open.changeView(channel);
    else void openView('ChatPanelView', { channel });
  }
}
