import { ListRow } from '../../engine/components/ListRow.ts';
import type { Layout } from '../../engine/layout/Layout.ts';
import { HeroStarItemRenderer } from '../../ui/hero/HeroStarItemRenderer.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import type { CommandRow } from './DeployConfig.ts';

const STARS = { scale: 1, top: 110 };

export interface DeploySkillData {
  itemData: CommandRow;
  isShowStar?: boolean;
  curStar?: number;
  maxStar?: number;
  /** Of each star. */
  scale?: number;
  /** Of the row of stars, and how far below the icon's top it lies. */
  layout?: Layout;
  top?: number;
}

export interface DeploySkillItem extends Skins.DeploySkillItemSkin {}

/** The icon of a command, with its stars if wanted. */
export class DeploySkillItem extends ListRow<DeploySkillData | undefined> {
  readonly #stars = new HeroStarItemRenderer();

  constructor() {
    super();
    this.skinName = 'skins.DeploySkillItemSkin';
    this.starGrp.addChild(this.#stars);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { itemData, isShowStar = false, curStar = 0, maxStar = 0, scale = STARS.scale, layout, top = STARS.top } = this.data;
    this.icon.source = itemData.icon;
    this.bgImg.source = ItemUtils.getFrameByQuality(itemData.quality);
    this.starGrp.visible = isShowStar;
    this.starGrp.top = top;
    if (isShowStar) this.#stars.updateStar(curStar, maxStar, scale, layout);
  }
}
