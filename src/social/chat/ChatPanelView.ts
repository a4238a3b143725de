import type { Group } from '../../engine/components/Group.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/tabs/GameInnerTabPrefab.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { ChatFragment } from './ChatFragment.ts';
import { ChatInput } from './ChatInput.ts';
import { Channel } from './ChatMessage.ts';
import { ChatUtils } from './ChatUtils.ts';
import { ChatViewModel } from './ChatViewModel.ts';
import { PrivateChatFragment } from './PrivateChatFragment.ts';
import { sendMessage } from './sendMessage.ts';

const TAB = { gap: 6, height: 64, labSize: 24 };

export interface ChatPanelView extends Skins.ChatPanelSkin {}

/** The chat's window: a tab for each channel, and the line that the player writes. */
@UIDef(['skins.ChatPanelSkin', 'skins.ChatItemSkin', 'skins.ChatOtherSkin', 'skins.ChatOwnSkin'], Layer.UI_Popup_Top)
export class ChatPanelView extends UIView {
  #line!: ChatInput;

  override hasShade(): boolean {
    return true;
  }

  override getContainer(): Group {
    return this.grpPage;
  }

  protected override init(): void {
    this.#line = new ChatInput(this, () => this.getChannel(), (text) => this.sendMessage(text));
    const channels = ChatViewModel.getInst().getChannels();
    this.getTransaction().push(channels, (id) => (id === Channel.private ? PrivateChatFragment : ChatFragment));
    this.getTransaction().setStackSize(channels.length);
    const width = Math.floor((this.tabs.width - TAB.gap * (channels.length - 1)) / channels.length);
    this.tabs.setGap(TAB.gap);
    this.tabs.setBtnHashData(channels.map((id) => ({
      id, name: ChatUtils.getTextByChannel(id), tabBtnData: { ...TAB, width }, onButtonClick: (index) => this.#turnTo(index),
    })));
    this.tabs.checkSuccess = (index) => {
      const channel = channels[index];
      if (channel === Channel.legion) return ChatUtils.onTapLegionChannel();
      return channel !== Channel.private || ChatUtils.onTapPrivateChannel();
    };
  }

  override open({ channel = Channel.all }: { channel?: number } = {}): void {
    super.open();
    this.#line.open();
    this.changeView(channel);
  }

  override close(): void {
    super.close();
    this.#line.close();
  }

  changeView(channel: number): void {
    this.tabs.onButtonClick(Math.max(0, this.tabs.dataList.findIndex(({ id }) => id === channel)));
  }

  getChannel(): number {
    return this.tabs.currentId ?? Channel.all;
  }

  sendMessage(text: string): Promise<void> | undefined {
    return sendMessage(text, this.getChannel(), this.input);
  }

  @observer protected updateFast(): void {
    this.grpFast.visible = !ChatViewModel.getInst().canFreeChat;
  }

  #turnTo(index: number): number {
    const channel = this.getChannel();
    this.getTransaction().show(channel);
    UIUtils.setBtnTouchEnable(this.btnSend, channel !== Channel.system);
    return index;
  }
}
