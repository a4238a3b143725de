import { Component } from '../../engine/components/Component.ts';
import type { Group } from '../../engine/components/Group.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { ModuleRow } from './HeroModuleConfig.ts';

/** By quality: blue, violet, orange, red, gold. */
const STAGES: Record<number, string> = {
  3: 'zb_img_jsdzl_png', 4: 'zb_img_jsdzz_png', 5: 'zb_img_jsdzc_png', 6: 'zb_img_jsdzh1_png', 7: 'zb_img_jsdzh_png',
};
const PLAIN = 3;
const SHADOW = 0.4;
const FLOOR = 380;

export interface ModuleStand extends Skins.ModuleStandSkin {}

/** A module over a stage in its colour. Until one is chosen, `thing` shines through in its place. */
export class ModuleStand extends Component {
  thing = '';

  constructor() {
    super();
    this.skinName = 'skins.ModuleStandSkin';
  }

  show(module: ModuleRow | undefined): void {
    this.imgThing.source = module ? `large_${module.icon}` : this.thing;
    this.imgStage.source = STAGES[module?.color ?? PLAIN];
    this.imgThing.alpha = module ? 1 : SHADOW;
  }
}

registerSkinClass('ModuleStand', ModuleStand);

/** They stand above what is told of them, and on the floor of the room while there is nothing to tell. */
export const placeStands = (places: readonly Group[], told: number): void => {
  for (const place of places) Object.assign(place, { top: told ? 0 : FLOOR, bottom: told });
};
