/*
 * Draws one partition's tab and switches it between a chosen and an ordinary look. It keeps no
 * flag of its own: whoever holds the tabs must call unSelectTab() on the old one when choosing
 * another.
 */
import { Group } from '../../engine/components/Group.ts';
import { Label } from '../../engine/text/Label.ts';
import { resources } from '../../engine/resources/resources.ts';
import { LoginUtil } from '../LoginUtil.ts';
import type { Partition } from '../MainData.ts';
import { fitText } from './fitText.ts';

const SIZE = { width: 141, height: 61 };
/**
 * The widest text leaves (141 - 125) / 2 = 8 free on each side of the centred label.
 */
const TEXT = { size: 22, maxWidth: 125, chosen: 0xfff3d6, other: 0xc3b9a5 };

/** A partition in the server list. */
export class ServerTab extends Group {
  readonly #back = LoginUtil.createBitmapByName('dl_btn_fwqan1_png');
  readonly #label = Object.assign(new Label(), { horizontalCenter: 0, verticalCenter: 0 });

  constructor(readonly data: Partition) {
    super();
    Object.assign(this, SIZE);
    this.addChild(this.#back);
    this.addChild(this.#label);
    // Sets the text but neither colour; that comes with the first selectTab() or unSelectTab().
    this.setLabelText(data.name);
  }

  selectTab(): void {
    this.#back.texture = resources.get('dl_btn_fwqan_png');
    this.#label.textColor = TEXT.chosen;
  }

  unSelectTab(): void {
    this.#back.texture = resources.get('dl_btn_fwqan1_png');
    this.#label.textColor = TEXT.other;
  }

  setLabelText(text: string): void {
    fitText(this.#label, text, TEXT.size, TEXT.maxWidth);
  }
}
