import type { Group } from '../../engine/components/Group.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { ChatMessage } from './ChatMessage.ts';
import { ChatUtils } from './ChatUtils.ts';
import { firstLine } from './firstLine.ts';

const WIDTH = 420;
const SIZE = 22;

export interface SpaceTimeMainChatItem extends Skins.SpaceTimeMainChatItemSkin {}

/** A message of players from several servers on one line. */
export class SpaceTimeMainChatItem extends ListRow<ChatMessage> {
  #words: Group | undefined;

  constructor() {
    super();
    this.skinName = 'skins.SpaceTimeMainChatItemSkin';
  }

  protected override dataChanged(): void {
    const { sn, n = '' } = this.data.sAct ?? {};
    this.labServer.text = sn ? `【${sn}】` : '';
    Object.assign(this.labName, { text: `${n}：`, x: this.labServer.width });
    this.#words?.removeSelf();
    this.#words = this.addChild(firstLine(ChatUtils.getMsgContent(this.data), WIDTH, SIZE));
    this.#words.x = this.labName.x + this.labName.width;
  }
}
