import { Component } from '../../engine/components/Component.ts';

export interface SpaceTimeHpBar extends Skins.SpaceTimeHpBarSkin {}

/** What is left of the boss: the layer that is fought for lies over those that come next. */
export class SpaceTimeHpBar extends Component {
  constructor() {
    super();
    this.skinName = 'skins.SpaceTimeHpBarSkin';
  }

  /** `layers` are whole below the one of which a share is left. */
  update(layers: number, share: number): void {
    [this.redBar, this.orangeBar, this.pupleBar].forEach((bar, layer) => {
      bar.visible = layer <= layers;
      bar.scaleX = layer < layers ? 1 : Math.max(0, Math.min(1, share));
    });
  }
}
