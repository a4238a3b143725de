/*
 * Passes the messages that `user.chat` holds for one channel to the list, and shows a hint while
 * there are none. `open` reports the channel to `user.chat` before it fills the list, and `close`
 * empties the list.
 */
import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { Channel } from './ChatMessage.ts';
import './MessageList.ts';

const Text = { sayHello: 1861, noNews: 1870 } as const;

export interface ChatFragment extends Skins.ChatFragmentSkin {}

/** The page of a public channel; its id is the channel's. */
@UIDef('skins.ChatFragmentSkin')
export class ChatFragment extends Fragment {
  override open(): void {
    user.chat.setRecordNewByChannel(this.id);
    this.updateContent();
  }

  override onResume(): void {
    user.chat.setRecordNewByChannel(this.id);
  }

  override close(): void {
    this.messages.clear();
  }

  @observer protected updateContent(): void {
    const messages = user.chat.getChatDatas(this.id);
    this.messages.showMessages(messages);
    // The hint has to be hidden explicitly, since an earlier call may have shown it when the
    // channel was empty.
    if (messages.length) this.hint.hide();
    else this.hint.show(i18n(this.id === Channel.system ? Text.noNews : Text.sayHello));
  }
}
