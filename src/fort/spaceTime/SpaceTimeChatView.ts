import type { Group } from '../../engine/components/Group.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../social/chat/ChatBar.ts';
import { ChatFragment } from '../../social/chat/ChatFragment.ts';
import { Channel } from '../../social/chat/ChatMessage.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { FragmentTransaction } from '../../ui/views/FragmentTransaction.ts';
import { SpaceTimeConfig } from './SpaceTimeConfig.ts';

export interface SpaceTimeChatView extends Skins.SpaceTimeChatViewSkin {}

/** All that was said before the boss. */
@UIDef(['skins.SpaceTimeChatViewSkin', 'skins.ChatItemSkin', 'skins.ChatOtherSkin', 'skins.ChatOwnSkin'])
export class SpaceTimeChatView extends Fragment {
  #talk: FragmentTransaction | undefined;

  getContainer(): Group {
    return this.container;
  }

  override open(): void {
    this.#talk = new FragmentTransaction(this).add(Channel.worldBoss, ChatFragment);
    this.#talk.setStackSize(1);
    this.#talk.show(Channel.worldBoss);
    this.inputGrp.begin(Channel.worldBoss, Number(SpaceTimeConfig.getInitValue('chatNum')));
  }

  override close(): void {
    this.inputGrp.end();
    this.#talk?.destroy();
    this.#talk = undefined;
  }
}
