import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { ListRow } from '../../engine/components/ListRow.ts';

export interface RewardCell {
  /** "1001:5" */
  reward: string;
  scale?: number;
  /** Veiled, with a text over it. */
  isGray?: boolean;
  text?: string;
  /** The count stands below the icon. */
  isBottom?: boolean;
  from?: string;
}

export interface DailywelfareRewardItem extends Skins.DailywelfareRewardItemSkin {}

/** One reward in the lists of the welfare pages. */
export class DailywelfareRewardItem extends ListRow<RewardCell> {
  constructor() {
    super();
    this.skinName = 'skins.DailywelfareRewardItemSkin';
  }

  protected override dataChanged(): void {
    const { reward, scale = 1, isGray = false, text = '', isBottom, from } = this.data;
    const [id, count] = reward.split(':');
    this.grpIcon.iconScale = scale;
    this.grpIcon.show({ itemData: ItemConfig.getData(id), count, isBottom, from });
    this.imgGray.visible = this.labGray.visible = isGray;
    this.labGray.text = text;
  }
}
