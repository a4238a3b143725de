import type { UiImage } from '../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { CommRow } from '../screen/CommRow.ts';
import { caseOf } from './caseOf.ts';

const FREE_STATES: readonly number[] = [RewardState.NOTGET, RewardState.HASGET];

/** A pack for sale as a row: what it comes in, with its tag, stands before its name. */
export class PackRow extends CommRow {
  static override readonly inOrder = undefined;
  declare imgThing: UiImage;

  constructor() {
    super();
    this.skinName = 'skins.PackRowSkin';
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (this.data) this.imgThing.source = caseOf(this.data.awards, FREE_STATES.includes(this.data.state));
  }
}

registerSkinClass('PackRow', PackRow);
