import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { fullWidth } from '../../core/screenBorders.ts';
import { services } from '../../core/services.ts';
import type { Container } from '../../engine/display/Container.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { WindowFit } from '../../framework/behaviors/WindowFit.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { Channel } from './ChatMessage.ts';
import { ChatUtils } from './ChatUtils.ts';
import { CHAT_SYSTEM } from './ChatViewModel.ts';
import { firstLine, messageLine } from './firstLine.ts';

const SIZE = 22;
const AROUND = 80;
const LOCKED_ALPHA = 0.5;

/** The newest line of a channel, on a bar as wide as the screen. An observer method that calls it follows the chat. */
export function showNewestLine(holder: Container, channel: number): void {
  const [message] = ChatUtils.getMiniChatList(channel, 1);
  if (!message) return;
  holder.removeChildren();
  holder.addChild(firstLine(messageLine(message), fullWidth() - AROUND, SIZE));
}

export interface ChatMiniComponent extends Skins.ChatMiniSkin {}

/** The newest line of the chat over the base and the idle battle; a tap opens the chat. */
@UIDef('skins.ChatMiniSkin', Layer.UI)
export class ChatMiniComponent extends UIView {
  protected override init(): void {
    this.addComponent(WindowFit).fit = () => {
      this.grpBar.width = fullWidth();
      this.updateLine();
    };
    this.grpBar.addComponent(Click).trigger = () => services.chat.openChatView();
  }

  @observer protected updateLock(): void {
    const isOpen = checkSystemOpenCondition(CHAT_SYSTEM, false);
    this.imgUp.visible = isOpen;
    this.imgLock.visible = !isOpen;
    this.imgChat.alpha = isOpen ? 1 : LOCKED_ALPHA;
  }

  @observer protected updateLine(): void {
    showNewestLine(this.grpLine, Channel.all);
  }
}
