import type { FingerEvent } from '../../engine/events.ts';
import { PushButton } from '../../engine/components/PushButton.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Click } from '../behaviors/Click.ts';

/** The game's button: a picture and a label. */
export class Button extends PushButton {
  bgStr = 'com_btn_yellow_png';
  colour = 0xffffff;
  fontFamily = 'MicrosoftYaHei';
  size = 24;
  /** Width and colour of the label's outline. */
  sk: number | undefined = undefined;
  skColor: number | undefined = undefined;
  labelX = 0;
  labelY = -1;

  constructor() {
    super();
    this.skinName = 'skins.ButtonSkin';
  }

  set onclick(action: (event: FingerEvent) => unknown) {
    this.#click.trigger = action;
  }

  /** Players tap it many times in a row, on purpose: `Click.isQuick`. */
  set isQuick(value: boolean) {
    this.#click.isQuick = value;
  }

  /** It takes one gift after the other: `Click.isClaim`. */
  set isClaim(value: boolean) {
    this.#click.isClaim = value;
  }

  /** So are several such steps at once, as soon as the next price can be seen: `Click.paysInRows`. */
  set paysInRows(value: boolean) {
    this.#click.paysInRows = value;
  }

  get #click() {
    return this.getComponent(Click) ?? this.addComponent(Click);
  }

  protected override childrenCreated() {
    super.childrenCreated();
    const label = this.labelDisplay;
    if (!label) return;
    if (this.size) label.size = Number(this.size);
    if (!this.sk) return;
    label.stroke = Number(this.sk);
    label.strokeColor = Number(this.skColor ?? 0);
  }
}

registerSkinClass('Button', Button);
