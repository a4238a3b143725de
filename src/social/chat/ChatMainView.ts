import { fullWidth } from '../../core/screenBorders.ts';
import { services } from '../../core/services.ts';
import { FOCUS_IN } from '../../engine/events.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { WindowFit } from '../../framework/behaviors/WindowFit.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { ChatInput } from './ChatInput.ts';
import { Channel } from './ChatMessage.ts';
import { ChatUtils } from './ChatUtils.ts';
import { ChatViewModel } from './ChatViewModel.ts';
import { firstLine, messageLine } from './firstLine.ts';
import { sendMessage } from './sendMessage.ts';

const LINES = 4;
const LINE = { x: 5, y: 6, step: 24, size: 18, around: 160 };
const TAB = {
  isSkin: 'skins.ChatChannelSkin', normalImg: '', selectImg: 'zjm_btn_qban_png', width: 101, height: 48, labelHorCen: -5, labSize: 20,
};

export interface ChatMainView extends Skins.ChatMainSkin {}

/** The chat below a battle that is played back: the last lines of a channel, and a line to write. */
@UIDef(['skins.ChatMainSkin', 'skins.ChatChannelSkin'], Layer.UI)
export class ChatMainView extends UIView {
  #line!: ChatInput;

  protected override init(): void {
    this.#line = new ChatInput(this, () => this.#channel, (text) => this.sendMessage(text));
    this.input.on(FOCUS_IN, this.#onFocus, this);
    // it lies where fights are begun
    this.grpLines.taps = this.input.taps = 'aside';
    this.grpLines.addComponent(Click).trigger = () => services.chat.openChatView(this.#channel);
    const channels = ChatViewModel.getInst().getChannels();
    this.tabs.setBtnHashData(
      channels.map((id) => ({ id, name: ChatUtils.getTextByChannel(id), tabBtnData: TAB })), new VerticalLayout({ gap: 5 }),
    );
    this.tabs.checkSuccess = (index) => {
      if (channels[index] === Channel.legion) return ChatUtils.onTapLegionChannel();
      return channels[index] !== Channel.private || ChatUtils.onTapPrivateChannel();
    };
    this.tabs.onButtonClick(0);
    this.addComponent(WindowFit).fit = () => this.#fit();
  }

  override open(): void {
    super.open();
    this.#line.open();
  }

  override close(): void {
    super.close();
    this.#line.close();
  }

  /** Private lines are written in the chat's window. */
  sendMessage(text: string): unknown {
    const isPrivate = this.#channel === Channel.private;
    const sending = text && isPrivate ? undefined : sendMessage(text, isPrivate ? Channel.world : this.#channel);
    this.input.text = '';
    return sending;
  }

  @observer protected updateLines(): void {
    this.grpLines.removeChildren();
    ChatUtils.getMiniChatList(this.#channel, LINES).forEach((message, index) => {
      const line = firstLine(messageLine(message), fullWidth() - LINE.around, LINE.size);
      this.grpLines.addChild(Object.assign(line, { x: LINE.x, y: LINE.y + LINE.step * index, height: LINE.size }));
    });
  }

  @observer protected updateFast(): void {
    this.grpFast.visible = !ChatViewModel.getInst().canFreeChat;
  }

  #fit() {
    this.grpBar.width = this.imgBg.width = fullWidth();
    this.updateLines();
  }

  get #channel() {
    return this.tabs.currentId ?? Channel.all;
  }

  #onFocus() {
    this.input.textAlign = 'left';
    if (this.#channel === Channel.private) services.chat.openChatView(Channel.private);
  }
}
