import { i18n } from '../i18n.ts';
import { type BagItemVo, type ItemRow, ItemType } from './Item.ts';

const NO_EQUIPMENT = 138;

/** An empty place for an item. */
export class EmptyItemVO implements BagItemVo {
  static readonly id = -1;
  readonly id = EmptyItemVO.id;
  /** Its amount. */
  readonly c = '0';
  readonly fisrtRed = false;
  readonly config: Partial<ItemRow> & { pos?: number };

  constructor(name: string, icon: string, type: number) {
    this.config = { id: EmptyItemVO.id, name, quality: 1, type, icon };
  }

  static createEmptyEquip(pos: number): EmptyItemVO {
    const place = new EmptyItemVO(i18n(NO_EQUIPMENT), 'zr_img_jh_png', ItemType.equipment);
    // Each call makes a new object, so setting `pos` touches no other place.
    place.config.pos = pos;
    return place;
  }

  /**
   * Does nothing, so `fisrtRed` stays false.
   */
  setFirstRed(): void {}
}
