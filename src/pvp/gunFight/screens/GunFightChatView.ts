/*
 * Shows the battle's chat in tabs with one input line beneath them. Each tab in chatTabDatas gets
 * a ChatFragment as its page, while the input line belongs to the window and is opened and closed
 * with it. The channel is looked up again at each send, so a message goes to whichever tab is
 * current then.
 */
import type { Group } from '../../../engine/components/Group.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ChatFragment } from '../../../social/chat/ChatFragment.ts';
import { ChatInput } from '../../../social/chat/ChatInput.ts';
import { Channel } from '../../../social/chat/ChatMessage.ts';
import { sendMessage } from '../../../social/chat/sendMessage.ts';
import { TabbedView } from '../../../ui/tabs/TabbedView.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { GunFightViewModel } from '../GunFightViewModel.ts';


/**
 * Merges with the class of the same name, which types the skin's parts, such as labInput and
 * prefab, as its members.
 */
export interface GunFightChatView extends Skins.GunFightChatViewSkin {}

/** What both camps say to each other, and what only the own one hears. */
@UIDef(['skins.GunFightChatViewSkin', 'skins.ChatItemSkin', 'skins.ChatOtherSkin', 'skins.ChatOwnSkin'], Layer.UI_Popup_Top)
export class GunFightChatView extends TabbedView {
  #line!: ChatInput;

  protected override init(): void {
    this.#line = new ChatInput({ ...this.#parts }, () => this.#channel, (text) => this.sendMessage(text));
    this.setPages(this.prefab, GunFightViewModel.getInst().chatTabDatas.map((tab) => ({ ...tab, page: ChatFragment })));
  }

  get #parts() {
    const { labInput: input, btnEmoji, btnSend } = this;
    return { input, btnEmoji, btnSend };
  }

  get #channel() {
    // Falls back to the battle's channel while no tab has been chosen.
    return this.prefab.currentId ?? Channel.gunFight;
  }

  override getContainer(): Group {
    return this.container;
  }

  override open({ channel = Channel.gunFight }: { channel?: number } = {}): void {
    super.open();
    this.#line.open();
    this.pages.open(channel);
  }

  override close(): void {
    super.close();
    this.#line.close();
  }

  sendMessage(text: string): Promise<void> | undefined {
    return sendMessage(text, this.#channel, this.labInput);
  }
}
