import { ListRow } from '../../engine/components/ListRow.ts';
import { services } from '../../core/services.ts';
import { Click } from '../../framework/behaviors/Click.ts';

const FORBIDDEN_AREA = 42;

export interface CampCheckBoxItem extends Skins.CampCheckBoxItemSkin {}

/** Filters heroes by a camp. */
export class CampCheckBoxItem extends ListRow<{ ischecked: boolean; index: number; checkDes: string } | undefined> {
  index = 0;

  constructor(private readonly systemId?: number) {
    super();
    this.skinName = 'skins.CampCheckBoxItemSkin';
    this.checkBg.addComponent(Click).trigger = () => this.#choose();
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    this.checkSelectBg.visible = data.ischecked;
    this.index = data.index;
    this.checkDesLb.text = data.checkDes;
  }

  #choose() {
    if (this.systemId === FORBIDDEN_AREA) services.forbidArea.setCurSelCamp(this.index);
    else services.heroEmbattle.setSelectIndex(this.index);
  }
}
