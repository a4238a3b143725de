import type { Container } from '../../engine/display/Container.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { CommIcon } from '../../ui/icons/CommIcon.ts';
import type { Gain } from '../../ui/effects/awardFlight.ts';
import { unwrapping } from '../../ui/icons/unwrapping.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';

const A_ROW = 4;
/** Of an icon. */
const MIDDLE = 50;

/** Items with their amounts in centred rows of up to four. The icons go back to their pool. */
export class IconRows {
  readonly icons: CommIcon[] = [];

  constructor(readonly group: Container) {}

  show(awards: readonly Partial<AwardEntry>[]): void {
    this.clear();
    const icons = awards.map(({ k, v }) => ({ itemData: ItemConfig.getData(k!), count: v }));
    CommonUtils.setIconListCenter(unwrapping(icons, A_ROW), this.group, this.icons);
  }

  /** What they show, as `flyHome` takes it. */
  get gains(): Gain[] {
    return this.icons.flatMap((icon) => {
      const { id, icon: picture } = icon.data?.itemData ?? {};
      return id && picture ? [{ id, picture, from: icon.toStage(MIDDLE, MIDDLE) }] : [];
    });
  }

  clear(): void {
    CommonUtils.releaseIcons(this.icons.splice(0));
    this.group.removeChildren();
  }
}
