/*
 * Lays the rows of `chat_emoj` out in pages of a fixed grid, and puts a tapped emoji into the
 * input that was handed to `open`. `init` builds what outlasts a single opening: the pages of rows
 * and a dot for each. `open` then takes the input and the send button, and registers the callbacks
 * through which the scroller gets its pages. A tap runs from `EmojiItem` through the callback set
 * by `refreshDatas` to `#select`, which looks up the input at that moment, so after `close` it
 * writes nothing.
 */
import { TableReader } from '../../core/tables/TableReader.ts';
import { Group } from '../../engine/components/Group.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { stage } from '../../engine/display/Stage.ts';
import { isUnderFinger } from '../../engine/display/hits.ts';
import { handOn } from '../../engine/display/taps.ts';
import { type FingerEvent, TOUCH_TAP } from '../../engine/events.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import type { TextInput } from '../../engine/text/TextInput.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { ChatUtils } from './ChatUtils.ts';
import { EmojiPageView } from './EmojiPageView.ts';

type EmojiRow = Tables['chat_emoj'];
type Selected = (row: EmojiRow) => void;

const FROM_BUTTON = 24 - 390;
const EDGE = 8;
const DOT = { on: 'lt_img_tsdl_png', off: 'lt_img_tsda_png' };
const SIDE = 50;

export interface ChatEmojiView extends Skins.ChatEmojiSkin {}

/** Pages of emoji; a tap puts one at the end of what is being written. */
@UIDef('skins.ChatEmojiSkin', Layer.UI_Popup_Top)
export class ChatEmojiView extends UIView {
  static readonly perPageRow = 3;
  static readonly perRowCol = 8;
  readonly #scroller = Object.assign(new EmojiPageView(), { width: '100%', height: '100%' }) as EmojiPageView;
  #pages: EmojiRow[][] = [];
  #input: TextInput | undefined;
  #btnSend: DisplayObject | undefined;

  protected override init(): void {
    this.pageViewGp.addChild(this.#scroller);
    this.#pages = this.getAllEmojis();
    // The dots all start unlit; `open` lights the first one.
    for (const _ of this.#pages) this.pageIndexGp.addChild(new UiImage(DOT.off));
    this.grpMain.taps = 'exit';
    this.grpMain.addComponent(Click).trigger = (event) => this.#leave(event);
  }

  override open({ btn, input, btnSend }: { btn: DisplayObject; input: TextInput; btnSend: DisplayObject }): void {
    super.open();
    this.#input = input;
    this.#btnSend = btnSend;
    const scroller = this.#scroller;
    scroller.delegate = this;
    // Key 0 answers how many pages there are, key 2 fills a page and key 3 lights its dot. They
    // read `#pages` when called, not when registered.
    scroller.registerDelegate(0, () => this.#pages.length);
    scroller.registerDelegate(1, () => 0);
    scroller.registerDelegate(2, (used: EmojiPageItemView | undefined, page) => {
      const { width, height } = this.pageViewGp;
      // A used page is filled again instead of built anew, and keeps the size it got when it was
      // made.
      const view = used ?? Object.assign(new EmojiPageItemView(), { width, height });
      view.refreshDatas(this.#pages[page], this.#select);
      return view;
    });
    scroller.registerDelegate(3, (page) => this.#light(page));
    const { x, y } = btn.toStage(0, 0);
    // The left edge follows the button but stays on the stage: a button at x 500 gives 500 - 366 =
    // 134, while one at 300 would give -66 and so gets 8.
    Object.assign(this.grpDlg, { x: Math.max(EDGE, x + FROM_BUTTON), bottom: stage.stageHeight - y });
    scroller.notifyChange();
    this.#light(0);
  }

  override close(): void {
    super.close();
    this.#input = this.#btnSend = undefined;
  }

  /** The button that sends is seen beside it: who taps that means it. */
  #leave(event: FingerEvent) {
    // Must be read before `closeWidget`, because `close` clears the field.
    const send = this.#btnSend!;
    this.closeWidget();
    // One tap thus closes the view and also presses the button under the finger, at the same point
    // of the stage.
    if (isUnderFinger(send, event)) handOn(send, { x: event.stageX, y: event.stageY });
  }

  /** All emoji in their order, page by page. */
  getAllEmojis(): EmojiRow[][] {
    // `toSorted` answers a new array, so the order of the table's own rows stays as it is.
    const rows = TableReader.rows('chat_emoj').toSorted((a, b) => a.orid - b.orid);
    const size = ChatEmojiView.perPageRow * ChatEmojiView.perRowCol;
    // With 3 rows of 8, a page takes 24: 50 emoji make pages of 24, 24 and 2. An empty table still
    // gives one empty page, and with it one dot.
    return Array.from({ length: Math.max(1, Math.ceil(rows.length / size)) }, (_, page) => rows.slice(page * size, (page + 1) * size));
  }

  readonly #select = (row: EmojiRow) => {
    if (this.#input) ChatUtils.insertEmoji(this.#input, row);
  };

  #light(page: number) {
    // A dot's place among the children is its page number, so this group may hold nothing but the
    // dots, in page order.
    this.pageIndexGp.children.forEach((dot, index) => {
      (dot as UiImage).source = index === page ? DOT.on : DOT.off;
    });
  }
}

/** A page: a grid of emoji. */
export class EmojiPageItemView extends Group {
  constructor() {
    super();
    // Takes its columns from the same constant as the page size; otherwise a full page wouldn't
    // fill its rows evenly.
    this.layout = new TileLayout({ columns: ChatEmojiView.perRowCol, gapH: 11, gapV: 10, alignH: 'center' });
  }

  refreshDatas(rows: readonly EmojiRow[], selected: Selected): void {
    // Runs over all 24 places, not just the rows given, since a used page may hold more items than
    // it needs now. Going from 24 rows to 2 hides places 2 to 23. Items are added in order and
    // never removed, so the child index equals the place.
    for (let place = 0; place < ChatEmojiView.perPageRow * ChatEmojiView.perRowCol; place++) {
      let item = this.getChildAt(place) as EmojiItem | undefined;
      if (item) item.visible = rows[place] !== undefined;
      if (!rows[place]) continue;
      item ??= this.addChild(new EmojiItem());
      item.setSelectCallback(selected);
      item.setData(rows[place]);
    }
  }
}

export class EmojiItem extends UiImage {
  #row: EmojiRow | undefined;
  #selected: Selected = () => {};

  constructor() {
    super();
    // each tap writes, as on a keyboard
    Object.assign(this, { width: SIDE, height: SIDE, touchEnabled: true, taps: 'shot' });
    this.on(TOUCH_TAP, this.#tapped, this);
  }

  setSelectCallback(selected: Selected): void {
    this.#selected = selected;
  }

  setData(row: EmojiRow): void {
    this.#row = row;
    this.source = row.imgname;
  }

  #tapped(event: FingerEvent) {
    // The tap ends here, so handlers on the groups around the item don't get it.
    event.stopPropagation();
    if (this.#row) this.#selected(this.#row);
  }
}
