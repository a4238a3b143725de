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
