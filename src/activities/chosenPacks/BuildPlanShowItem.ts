import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { isChosen, type PackBox } from './ChosenPack.ts';

export interface BuildPlanShowItem extends Skins.BuildPlanShowItemSkin {}

/** What the player has put into a box of a pack, or the empty box. A tap lets them choose. */
export class BuildPlanShowItem extends ListRow<PackBox | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.BuildPlanShowItemSkin';
    this.addComponent(Click).trigger = () => this.data?.clickCallBack();
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    const hasItem = isChosen(data);
    this.noneGrp.visible = !hasItem;
    this.itemGrp.visible = hasItem;
    this.award.showAwards(hasItem ? [data.showItem] : []);
  }
}
