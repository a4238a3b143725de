import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';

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
  #icon: CommIcon | undefined;

  constructor() {
    super();
    this.skinName = 'skins.DailywelfareRewardItemSkin';
  }

  protected override dataChanged(): void {
    const { reward, scale = 1, isGray = false, text = '', isBottom, from } = this.data;
    const [id, count] = reward.split(':');
    this.#icon ??= this.grpIcon.addChild(CommIcon.create());
    this.#icon.updatData({ itemData: ItemConfig.getData(id), count, isBottom, from });
    Object.assign(this.#icon, { scaleX: scale, scaleY: scale });
    this.imgGray.visible = this.labGray.visible = isGray;
    this.labGray.text = text;
  }

  protected override leftStage(): void {
    super.leftStage();
    CommIcon.release(this.#icon);
    this.#icon = undefined;
  }
}
