import type { ItemRow } from '../../core/items/Item.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { BossData } from './AnnihilateDysmorModel.ts';

const QUALITY = 4;
const PLAIN = { y: 100, size: 20 };
const CHOSEN = { y: 110, size: 24 };

export interface AnnihilateDysmorBossItem extends Skins.AnnihilateDysmorBossItemSkin {}

/** A machine to choose from. */
export class AnnihilateDysmorBossItem extends ListRow<BossData> {
  constructor() {
    super();
    this.skinName = 'skins.AnnihilateDysmorBossItemSkin';
  }

  /** The hits of the chosen one stand over itself. */
  select(isSelected: boolean): void {
    this.imgSel.visible = isSelected;
    this.barHp.visible = !isSelected;
    Object.assign(this.labName, isSelected ? CHOSEN : PLAIN);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { id, bsName, bsIcon, curShootValue, sumHp } = this.data;
    this.grpIcon.show({ itemData: { id, name: bsName, icon: bsIcon, quality: QUALITY } satisfies ItemRow, isClick: false });
    this.labName.text = bsName;
    this.barHp.setProgressValue(curShootValue, sumHp);
  }
}
