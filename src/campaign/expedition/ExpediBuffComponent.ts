/*
 * Lists the buffs of both sides at one stage, on a background that can face either way. How a buff
 * is drawn is left to the function given to the constructor.
 */
import { Component } from '../../engine/components/Component.ts';
import type { Container } from '../../engine/display/Container.ts';
import { ExpeditionConfig } from './ExpeditionConfig.ts';

const MIRRORED_AT = 190;

export interface ExpediBuffComponent extends Skins.ExpediBuffComponentSkin {}

/** What helps and hinders both sides at a stage. */
export class ExpediBuffComponent extends Component {
  constructor(private readonly addDes: (group: Container, buffs: readonly string[]) => void) {
    super();
    this.skinName = 'skins.ExpediBuffComponentSkin';
  }

  setData(stage: number, direction = 1): void {
    // Flipping turns the picture leftwards from its x, so a mirrored background is moved 190 to
    // the right.
    Object.assign(this.imgBg, { scaleX: direction, x: direction < 0 ? MIRRORED_AT : 0 });
    const { ourbuff = '', enemybuff = '' } = ExpeditionConfig.getBarrConfById(stage) ?? {};
    for (const [group, buffs] of [[this.grpMine, ourbuff], [this.grpEm, enemybuff]] as const) {
      group.removeChildren();
      // An empty field splits into one empty string, not into an empty list, so addDes has to cope
      // with ''.
      this.addDes(group, buffs.split(','));
    }
  }
}
