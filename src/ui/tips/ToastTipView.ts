import { Component } from '../../engine/components/Component.ts';
import { markup } from '../../engine/text/markup.ts';

export interface ToastTipView extends Skins.ToastTipSkin {}

const TEXT_SIZE = 22;
/** Between the text and the ends of the tip, both together. */
const MARGIN = 80;
const HEIGHT = 44;
/** Above and below a text that needs several lines, both together. */
const PADDING = 16;

/** The line of a floating tip, as wide as its text needs. */
export class ToastTipView extends Component {
  static readonly minW = 341;

  constructor() {
    super();
    this.skinName = 'skins.ToastTipSkin';
    this.txtLb.size = TEXT_SIZE;
    this.touchEnabled = this.touchChildren = false;
  }

  setTipStr(text = ''): void {
    this.txtLb.text = text;
    this.#fit();
  }

  setTipTextFlow(text = ''): void {
    this.txtLb.textFlow = markup.parse(text);
    this.#fit();
  }

  #fit() {
    const { width, height } = this.txtLb;
    this.width = Math.max(ToastTipView.minW, width + MARGIN);
    this.height = Math.max(HEIGHT, height + PADDING);
  }
}
