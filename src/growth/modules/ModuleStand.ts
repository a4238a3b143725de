import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { ModuleRow } from './HeroModuleConfig.ts';

/** By quality: blue, violet, orange, red, gold. */
const STAGES: Record<number, string> = {
  3: 'zb_img_jsdzl_png', 4: 'zb_img_jsdzz_png', 5: 'zb_img_jsdzc_png', 6: 'zb_img_jsdzh1_png', 7: 'zb_img_jsdzh_png',
};

export interface ModuleStand extends Skins.ModuleStandSkin {}

/** A module over a stage in its colour. Until one is chosen, `thing` shows what comes there. */
export class ModuleStand extends Component {
  thing = '';
  colour = 3;

  constructor() {
    super();
    this.skinName = 'skins.ModuleStandSkin';
  }

  show(module: ModuleRow | undefined): void {
    this.imgThing.source = module ? `large_${module.icon}` : this.thing;
    this.imgStage.source = STAGES[module?.color ?? this.colour];
  }
}

registerSkinClass('ModuleStand', ModuleStand);
