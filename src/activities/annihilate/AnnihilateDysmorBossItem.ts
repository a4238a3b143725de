import type { ItemRow } from '../../core/items/Item.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import type { BossData } from './AnnihilateDysmorModel.ts';

const QUALITY = 4;
const SCALE = 0.6;

export interface AnnihilateDysmorBossItem extends Skins.AnnihilateDysmorBossItemSkin {}

/** A machine to choose from. */
export class AnnihilateDysmorBossItem extends ListRow<BossData> {
  #icon: CommIcon | undefined;

  constructor() {
    super();
    this.skinName = 'skins.AnnihilateDysmorBossItemSkin';
  }

  select(isSelected: boolean): void {
    this.imgSel.visible = isSelected;
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { id, bsName, bsIcon, curShootValue, sumHp } = this.data;
    this.#icon ??= this.grpIcon.addChild(Object.assign(CommIcon.create(), { scaleX: SCALE, scaleY: SCALE }));
    this.#icon.updatData({ itemData: { id, name: bsName, icon: bsIcon, quality: QUALITY } satisfies ItemRow, isClick: false });
    this.labName.text = bsName;
    this.barHp.setProgressValue(curShootValue, sumHp);
  }

  protected override leftStage(): void {
    super.leftStage();
    CommIcon.release(this.#icon);
    this.#icon = undefined;
  }
}
