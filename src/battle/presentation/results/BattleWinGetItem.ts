import { BigNumUtils, type Amount } from '../../../core/values/BigNumUtils.ts';
import { i18n } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { Component } from '../../../engine/components/Component.ts';

/** How much of an item idling brings, before and now. */
export interface IncomeGrowth {
  itemId: number;
  oldGet: Amount;
  newGet: Amount;
}

const AMOUNT = 816;

export interface BattleWinGetItem extends Skins.BattleWinGetItemSkin {}

/** One line of income that a won level has raised. */
export class BattleWinGetItem extends Component {
  constructor() {
    super();
    this.skinName = 'skins.BattleWinGetItemSkin';
  }

  setData({ itemId, oldGet, newGet }: IncomeGrowth) {
    this.labOldGet.text = i18n(AMOUNT, BigNumUtils.format(oldGet));
    this.labNewGet.text = i18n(AMOUNT, BigNumUtils.format(newGet));
    this.imgIcon1.source = this.imgIcon2.source = ItemConfig.getData(itemId)?.icon;
    // "1 → 1" says nothing: there is room for a name
    const hasGrown = this.labNewGet.text !== this.labOldGet.text;
    this.labName.text = hasGrown ? '' : (ItemConfig.getData(itemId)?.name ?? '');
    for (const part of [this.imgArrow, this.imgIcon2, this.labNewGet]) part.visible = hasGrown;
  }
}
