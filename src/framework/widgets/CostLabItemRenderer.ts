import type { Label } from '../../engine/text/Label.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { markup, type TextFlow } from '../../engine/text/markup.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';

const SIZE = 22;
const COLOUR = 0xe4e4e4;

/** What something costs: a text, an icon, an amount. */
export class CostLabItemRenderer extends ListRow {
  declare txt1: Label;
  declare txt2: Label;
  declare coinx1: UiImage;

  constructor() {
    super();
    this.skinName = 'skins.CostLabItemRendererSkin';
  }

  set icon(key: string) {
    Object.assign(this.coinx1, { source: key, inLayout: key !== '' });
  }

  setDes(text: string, size = SIZE, textColor = COLOUR, stroke = 1, strokeColor = 0) {
    Object.assign(this.txt1, { size, textColor, stroke, strokeColor, textFlow: markup.parse(text) });
  }

  setContent(text: string, size = SIZE, textColor = COLOUR, stroke = 1, strokeColor = 0) {
    Object.assign(this.txt2, { size, textColor, stroke, strokeColor, textFlow: markup.parse(text) });
  }

  setText(value: string | number) {
    this.txt2.text = value;
  }

  setTextFlow(flow: TextFlow) {
    this.txt2.textFlow = flow;
  }
}

registerSkinClass('CostLabItemRenderer', CostLabItemRenderer);
