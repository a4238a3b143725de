/*
 * Offers ready phrases in a box placed by the button handed to `open`, and announces the chosen
 * one as `CHAT_FAST_SEND` instead of sending it itself. The list is bound once in `init`, while
 * the button and the phrases are set anew with each `open`.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { stage } from '../../engine/display/Stage.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import type { FastPhrase } from './ChatInput.ts';
import { ChatUtils } from './ChatUtils.ts';

const FROM_BUTTON = { x: -406, y: 15 };
const EDGE = 8;

export interface ChatFastView extends Skins.ChatFastViewSkin {}

/** Phrases to say with one tap. */
@UIDef(['skins.ChatFastViewSkin', 'skins.ChatFastItemSkin'], Layer.UI_Popup_Top)
export class ChatFastView extends UIView {
  #list!: ListBind<ChatFastItemRenderer>;
  #btn: DisplayObject | undefined;

  protected override init(): void {
    this.closesBy(this.grpMain);
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: ChatFastItemRenderer, renderSkin: 'skins.ChatFastItemSkin', arrowShow: true,
      layout: new VerticalLayout({ gap: 5, paddingLeft: 23, paddingTop: 20 }),
    }, ({ convenient: text }: Tables['chat_convenient']) => {
      // `ChatInput` compares `btn` with its own emoji button and ignores phrases meant for another
      // line, so this must be the very object that `open` received.
      EventMgr.inst.event(GameEvent.CHAT_FAST_SEND, { text, btn: this.#btn } satisfies FastPhrase);
      this.closeWidget();
    });
  }

  override open({ btn }: { btn: DisplayObject }): void {
    super.open();
    this.#btn = btn;
    const { x, y } = btn.toStage(0, 0);
    // A button at x 500 puts the box at 94; at 300 the sum is -106, so the edge of 8 holds. On a
    // stage 1000 high, a button at y 900 gives a bottom of 1000 - 900 + 15 = 115.
    Object.assign(this.grpDlg, { x: Math.max(EDGE, x + FROM_BUTTON.x), bottom: stage.stageHeight - y + FROM_BUTTON.y });
    this.#list.setListData(ChatUtils.getFastChatList());
  }
}

interface ChatFastItemRenderer extends Skins.ChatFastItemSkin {}

class ChatFastItemRenderer extends ListRow<Tables['chat_convenient']> {
  protected override dataChanged(): void {
    this.labText.text = this.data.convenient;
  }
}
