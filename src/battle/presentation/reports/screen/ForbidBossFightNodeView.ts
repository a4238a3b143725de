/*
 * Adds up the changes of hit points it is told about and shows the sum; a new panel starts from 0.
 */
import { BigNumUtils } from '../../../../core/values/BigNumUtils.ts';
import { i18n } from '../../../../core/i18n.ts';
import { BaseWidget } from '../../../../framework/views/BaseWidget.ts';

const DAMAGE = 2814;

export interface ForbidBossFightNodeView extends Skins.ForbidBossFigthSkin {}

/** All damage to the boss so far. What it heals counts as well. */
export class ForbidBossFightNodeView extends BaseWidget {
  private total = 0;

  constructor() {
    super();
    this.skinName = 'skins.ForbidBossFigthSkin';
  }

  protected override childrenCreated() {
    super.childrenCreated();
    // Puts the text for 0 there before the first hit.
    this.setHurt(0);
  }

  setHurt(change: number) {
    // The sign is dropped: -300 and then -200 make 500.
    this.total += Math.abs(change);
    this.labHurt.text = i18n(DAMAGE, BigNumUtils.format(this.total));
  }
}
