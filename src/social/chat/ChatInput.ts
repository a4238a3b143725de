import { EventMgr } from '../../boot/EventMgr.ts';
import { page } from '../../boot/HostPage.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { openView } from '../../core/views.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { FOCUS_IN } from '../../engine/events.ts';
import { onReset } from '../../engine/reset.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { beginErrand, noteWish } from '../../framework/place.ts';
import { Channel } from './ChatMessage.ts';
import { ChatConfig } from './ChatConfig.ts';
import { CHAT_SYSTEM, ChatViewModel } from './ChatViewModel.ts';

/** The parts of the skins in which players write. */
type Parts = Pick<Skins.ChatPanelSkin & Skins.ChatMainSkin, 'input' | 'btnEmoji' | 'btnSend'> & { grpFast?: Skins.ChatPanelSkin['grpFast'] };
/** A quick phrase, and the button that its list was opened at. */
export interface FastPhrase { text: string; btn: unknown }

const Text = { send: 1841, prompt: 2501, chatOpens: 1857, writingOpens: 1858 } as const;

let confirm = () => {};
let isBound = false;

/** The confirm key of a mini-game host's keyboard does this from now on. */
function bindKeyboardConfirm(action: () => void) {
  confirm = action;
  if (isBound) return;
  isBound = true;
  (page.wx ?? page.qq)?.onKeyboardConfirm?.(() => confirm());
}

onReset(() => {
  isBound = false;
});

/** Where the player writes: a line with emoji, and quick phrases as long as they may not write freely. */
export class ChatInput {
  /** The last line that was sent. */
  #sent = '';

  constructor(
    private readonly parts: Parts, private readonly getChannel: () => number, private readonly sendMessage: (text: string) => unknown,
  ) {
    const { input, btnEmoji, btnSend, grpFast } = parts;
    Object.assign(input, { multiline: false, maxLength: ChatConfig.wordlimitmax });
    btnSend.label = i18n(Text.send);
    btnSend.onclick = this.onSend;
    // the next line doesn't wait for the last one; an empty field does
    showsChosen(btnSend, () => input.text || this.#sent);
    btnEmoji.addComponent(Click).trigger = () => openView('ChatEmojiView', { btn: btnEmoji, input, btnSend });
    if (grpFast) grpFast.addComponent(Click).trigger = () => this.onFast();
  }

  open(): void {
    this.parts.input.prompt = i18n(Text.prompt);
    EventMgr.inst.on(GameEvent.CHAT_FAST_SEND, this.#onPhrase, this);
    this.parts.input.on(FOCUS_IN, this.#onFocus, this);
  }

  close(): void {
    EventMgr.inst.remove(GameEvent.CHAT_FAST_SEND, this.#onPhrase, this);
    this.parts.input.remove(FOCUS_IN, this.#onFocus, this);
    confirm = () => {};
  }

  /** A second tap doesn't send the same line again. */
  readonly onSend = (): unknown => {
    this.#sent = this.parts.input.text;
    return ChatViewModel.getInst().canFreeChat && this.sendMessage(this.#sent);
  };

  /** Says when they may write, and offers phrases until then. */
  onFast(): void {
    const { input, btnEmoji } = this.parts;
    const { chatNeedChapter, freeChatNeedChapter } = ChatViewModel.getInst();
    if (!checkSystemOpenCondition(CHAT_SYSTEM, false)) input.prompt = i18n(Text.chatOpens, chatNeedChapter);
    else if (this.getChannel() !== Channel.system) {
      input.prompt = i18n(Text.writingOpens, freeChatNeedChapter);
      void openView('ChatFastView', { btn: btnEmoji });
    }
  }

  #onPhrase({ data: { text, btn } }: { data: FastPhrase }) {
    // the chat's window and the bar below a battle may both be open
    if (btn !== this.parts.btnEmoji) return;
    this.sendMessage(text);
    this.parts.input.prompt = i18n(Text.prompt);
  }

  /** Nothing that was tapped for before opens over the words. */
  #onFocus() {
    beginErrand();
    noteWish();
    bindKeyboardConfirm(this.onSend);
  }
}
