import { Component } from '../../engine/components/Component.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import type { Label } from '../../engine/text/Label.ts';
import { Click } from '../behaviors/Click.ts';

type Handler = (this: any) => unknown;
interface Call {
  handler: Handler;
  owner: unknown;
}

/** What the frames of pop-ups share: a title, and buttons to close, to go back and for help. */
export abstract class PopFrame extends Component {
  declare labTitle: Label;
  declare btnClose: DisplayObject;
  declare btnBack: DisplayObject;
  declare btnTip: DisplayObject;

  titleStr = '';
  labelSize = 28;
  labelColor = 0xffcb5c;
  labelSk = 2;
  labelSkColor = 0;
  #close: Call | undefined;
  #back: Call | undefined;
  #tip: Call | undefined;

  /** Overridable: whether it is that of a whole page, not of a pop-up. */
  fillsScreen(): boolean {
    return false;
  }

  setCloseHandler(handler: Handler, owner?: unknown) {
    this.#close = { handler, owner };
  }

  setBackHandler(handler: Handler, owner?: unknown) {
    this.#back = { handler, owner };
  }

  setTipHandler(handler: Handler, owner?: unknown) {
    this.setTipBtnVisible(true);
    this.#tip = { handler, owner };
  }

  setTipBtnVisible(flag: boolean) {
    this.btnTip.visible = flag;
  }

  protected override childrenCreated() {
    super.childrenCreated();
    Object.assign(this.labTitle, {
      size: this.labelSize, textColor: this.labelColor, stroke: this.labelSk, strokeColor: this.labelSkColor,
    });
    for (const exit of [this.btnClose, this.btnBack]) exit.taps = 'exit';
    this.btnClose.addComponent(Click).trigger = () => call(this.#close);
    this.btnBack.addComponent(Click).trigger = () => call(this.#back ?? this.#close);
    this.btnTip.addComponent(Click).trigger = () => call(this.#tip);
    // a view may have asked for help while the frame was still being made
    this.btnTip.visible = this.#tip !== undefined;
  }

  protected override leftStage() {
    super.leftStage();
    this.#close = this.#back = this.#tip = undefined;
  }
}

function call(call: Call | undefined) {
  return call?.handler.call(call.owner);
}
