/*
 * Shows one award, faded and marked once it is received, with a glow clip before that. setData may
 * be called again on the same item; #dim gives the clip back on receipt or when the item leaves
 * the stage.
 */
import { MCComponent } from '../../core/clips/MCComponent.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { Component } from '../../engine/components/Component.ts';
import '../../ui/screen/AwardRow.ts';

const BECKONS = 'hlpt_mc_zq';

export interface JigsawSpeciAwardItem extends Skins.JigsawSpeciAwardItemSkin {}

/** An award that lies under a piece: it glows until that has been found. */
export class JigsawSpeciAwardItem extends Component {
  #glow: MCComponent | undefined;

  constructor() {
    super();
    this.skinName = 'skins.JigsawSpeciAwardItemSkin';
  }

  setData({ rw, isRece }: { rw: AwardEntry; isRece: boolean }): void {
    this.icon.showAwards([rw]);
    this.icon.alpha = isRece ? 0.5 : 1;
    this.imgRece.visible = isRece;
    if (isRece) this.#dim();
    else if (!this.#glow) {
      this.#glow = MCComponent.obtain(BECKONS, -1);
      this.grpEff.addChild(this.#glow.movieClip);
    }
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#dim();
  }

  #dim() {
    MCComponent.release(this.#glow);
    // Forgetting the clip lets a later setData obtain a new one.
    this.#glow = undefined;
  }
}
