import { i18n } from '../../core/i18n.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { type ChatMessage, MessageType } from '../../social/chat/ChatMessage.ts';
import { ChatUtils } from '../../social/chat/ChatUtils.ts';
import { RichText } from '../../ui/text/RichText.ts';

const SYSTEM = 1836;
const WORDS = { size: 20, colour: 0xe1d3b3, gap: 5, end: 660 } as const;

export interface DefenseChatItemRenderer extends Skins.DefenseChatItemRendererSkin {}

/** Somebody's words about the post: as many lines as they take. */
export class DefenseChatItemRenderer extends ListRow<ChatMessage> {
  #words: RichText | undefined;

  constructor() {
    super();
    this.skinName = 'skins.DefenseChatItemRendererSkin';
  }

  protected override dataChanged(): void {
    const { t, sAct } = this.data;
    const isSystem = t === MessageType.notice;
    const server = isSystem ? i18n(SYSTEM) : sAct?.sn;
    this.labServer.text = server ? `【${server}】` : '';
    this.labName.text = isSystem ? '' : `${sAct?.n ?? ''}：`;
    this.labName.x = this.labServer.width;
    const x = this.labName.x + this.labName.width + WORDS.gap;
    this.#clear();
    const words = new RichText(WORDS.end - x, false, WORDS.size);
    words.setParse(ChatUtils.getMsgContent(this.data), WORDS.colour);
    words.showNow();
    this.#words = this.addChild(Object.assign(words, { x, y: WORDS.gap }));
    this.height = words.CAL_HEIGHT + 2 * WORDS.gap;
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#words?.close();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    if (this.#words && !this.#words.txtLabel) this.dataChanged();
  }

  #clear() {
    this.#words?.close();
    this.#words?.removeSelf();
    this.#words = undefined;
  }
}
