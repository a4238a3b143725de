import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { heldOf } from '../items/showCost.ts';

const COLOUR = 0xe4e4e4;

export interface DiscountCostItem extends Skins.DiscountCostItemSkin {}

/** A price; when there is a lower one, the old one is struck through beside it. */
export class DiscountCostItem extends Component {
  oldCostItem: CostLabItemRenderer | undefined;
  newCostItem: CostLabItemRenderer | undefined;

  constructor() {
    super();
    this.skinName = 'skins.DiscountCostItemSkin';
  }

  updateData(
    cost: AwardEntry, size = 22, colour = COLOUR, stroke = 1, strokeColour = 0, newCost?: AwardEntry, isShowOwned = false,
  ): void {
    const { oldCostItem, newCostItem } = this;
    if (!oldCostItem || !newCostItem) return;
    oldCostItem.icon = pictureOf(cost);
    oldCostItem.setContent(isShowOwned ? heldOf(cost) : String(cost.v), size, colour, stroke, strokeColour);
    this.lineRect.visible = this.newCostGrp.visible = newCost !== undefined;
    if (newCost) {
      newCostItem.icon = pictureOf(newCost);
      newCostItem.setContent(String(newCost.v), size, colour, stroke, strokeColour);
    }
    this.newCostGrp.width = newCost ? newCostItem.x + newCostItem.width : 0;
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.oldCostItem = this.oldCostGrp.addChildAt(new CostLabItemRenderer(), 0);
    this.newCostItem = this.newCostGrp.addChild(new CostLabItemRenderer());
  }

  protected override leftStage(): void {
    super.leftStage();
    this.oldCostItem?.removeSelf();
    this.newCostItem?.removeSelf();
    this.oldCostItem = this.newCostItem = undefined;
  }
}

function pictureOf({ k }: AwardEntry) {
  return ItemConfig.getData(k)?.icon ?? '';
}

registerSkinClass('DiscountCostItem', DiscountCostItem);
