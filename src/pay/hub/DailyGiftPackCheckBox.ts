import { ListRow } from '../../engine/components/ListRow.ts';

export interface DailyGiftPackCheckBox extends Skins.DailyGiftPackCheckBoxSkin {}

/** The dot of a page. */
export class DailyGiftPackCheckBox extends ListRow<number> {
  constructor() {
    super();
    this.skinName = 'skins.DailyGiftPackCheckBoxSkin';
    this.setSelected(false);
  }

  setSelected(flag: boolean): void {
    this.imgOn.visible = flag;
  }
}
