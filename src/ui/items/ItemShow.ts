import { Component } from '../../engine/components/Component.ts';
import type { Label } from '../../engine/text/Label.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import { i18n, tr1, tr2 } from '../../core/i18n.ts';

const Text = { gained: 109, item: 108 } as const;
const MARGIN = 80;
/** The same with the words before an item and its picture. */
const ITEM_MARGIN = 170;

/** One floating line: what was gained, or a tip. */
export class ItemShow extends Component {
  static readonly minW = 341;
  declare txtTips: Label;
  declare txtLb: Label;
  declare imgItem: UiImage;

  constructor() {
    super();
    this.skinName = 'skins.ToastTipSkin';
    this.touchEnabled = this.touchChildren = false;
    this.txtTips.text = i18n(Text.gained);
    this.width = ItemShow.minW;
  }

  setText(colour: string, name: string, amount: string | number, picture = '', bold = false): void {
    this.txtTips.visible = true;
    this.txtLb.textFlow = tr1(Text.item, colour, name, amount);
    this.txtTips.bold = this.txtLb.bold = bold;
    this.imgItem.source = picture;
    this.#fit(ITEM_MARGIN);
  }

  setTips(id: number): void {
    this.txtTips.visible = false;
    this.txtLb.textFlow = tr1(id);
    this.#fit();
  }

  setTipStr(text = ''): void {
    this.txtTips.visible = false;
    this.txtLb.text = text;
    this.#fit();
  }

  setTipTextFlow(markup = ''): void {
    this.txtTips.visible = false;
    this.txtLb.textFlow = tr2(markup);
    this.#fit();
  }

  resetTxtLb(): void {
    this.txtTips.bold = this.txtLb.bold = false;
    this.imgItem.source = '';
    this.width = ItemShow.minW;
  }

  #fit(margin = MARGIN) {
    this.width = Math.max(ItemShow.minW, this.txtLb.width + margin);
  }
}
