import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Click } from '../../framework/behaviors/Click.ts';

const WIDEST = 570;
const GAP = 10;

export interface ChatStrip extends Skins.ChatStripSkin {}

/** The last line of the chat; a tap opens it. */
export class ChatStrip extends Component {
  constructor() {
    super();
    this.skinName = 'skins.ChatStripSkin';
    this.imgNew.visible = false;
  }

  set onclick(action: () => unknown) {
    (this.getComponent(Click) ?? this.addComponent(Click)).trigger = action;
  }

  /** What players wrote is shown as it is, on one line. */
  showLine(channel: string, name: string, text: string, isNew = false): void {
    this.labChannel.text = channel;
    this.labName.text = name;
    this.imgNew.visible = isNew;
    const room = WIDEST - this.labChannel.width - this.labName.width - 2 * GAP;
    let letters = [...text.replaceAll('\n', ' ')];
    this.labText.text = letters.join('');
    while (letters.length && this.labText.width > room) {
      letters = letters.slice(0, Math.min(letters.length - 1, Math.floor((letters.length * room) / this.labText.width)));
      this.labText.text = `${letters.join('')}…`;
    }
  }
}

registerSkinClass('ChatStrip', ChatStrip);
