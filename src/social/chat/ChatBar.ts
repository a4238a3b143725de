import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { ChatInput } from './ChatInput.ts';
import { sendMessage } from './sendMessage.ts';

export interface ChatBar extends Skins.ChatBarSkin {}

/** The line of an event's own channel, whose players may all write: `bar.begin(Channel.worldBoss)`, and `bar.end()` at the close. */
export class ChatBar extends Component {
  #line!: ChatInput;
  #channel = 0;
  /** Overridable: what keeps the player from writing now. */
  canSend = () => true;

  constructor() {
    super();
    this.skinName = 'skins.ChatBarSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.#line = new ChatInput(this, () => this.#channel, (text) => this.canSend() && sendMessage(text, this.#channel, this.input));
  }

  begin(channel: number, most = this.input.maxLength): void {
    this.#channel = channel;
    this.input.maxLength = most;
    this.#line.open();
  }

  end(): void {
    this.#line.close();
  }
}

registerSkinClass('ChatBar', ChatBar);
