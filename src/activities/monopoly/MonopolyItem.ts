import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { type MonopolyCell, MonopolyCellType, MonopolyConfig } from './MonopolyConfig.ts';
import { MonopolyConst } from './MonopolyConst.ts';
import type { CellState } from './MonopolyModel.ts';

const ITEM_DETAIL = 20000;

export interface MonopolyItem extends Skins.MonopolyItemSkin {}

/** A cell of the board: the start, something to pick up, or the chest at the end. */
export class MonopolyItem extends Component {
  #cell: MonopolyCell | undefined;

  constructor() {
    super();
    this.skinName = 'skins.MonopolyItemSkin';
    this.imgIcon.addComponent(Click).trigger = () => this.#tell();
  }

  setData({ cellId, isRece, isRolePos }: CellState): void {
    this.#cell = MonopolyConfig.getMonopolyCellConfById(cellId);
    if (!this.#cell) return;
    const { celltype, item } = this.#cell;
    // it belongs to the ground
    this.visible = celltype !== MonopolyCellType.FIRST;
    if (!this.visible) return;
    const isItem = celltype !== MonopolyCellType.END;
    const { k, v } = keyValues.str2kv1(item);
    const award = ItemConfig.getData(k);
    if (!isItem) this.cell.show('prize', MonopolyConst.endBoxImg);
    else if (isRece) this.cell.show('passed');
    else this.cell.show('plain', award?.icon);
    this.cell.isMarked = isRolePos;
    this.imgIcon.visible = !isItem || !isRece;
    this.labNum.text = isItem && !isRece ? BigNumUtils.format(v) : '';
  }

  #tell() {
    if (!this.#cell) return;
    const { celltype, item } = this.#cell;
    const awards = keyValues.str2kv(item);
    if (celltype === MonopolyCellType.END) {
      CommonUtils.showCommonAwardPreview(awards);
      return;
    }
    const itemData = ItemConfig.getData(awards[0].k);
    void route(ITEM_DETAIL, { data: itemData, totalData: { itemData, count: user.bag.getCount(awards[0].k) } });
  }
}
