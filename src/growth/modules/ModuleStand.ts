import { greyFilter, scaleColours } from '../../boot/colourFilters.ts';
import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { ModuleRow } from './HeroModuleConfig.ts';

/** By quality: blue, violet, orange, red, gold. */
const STAGES: Record<number, string> = {
  3: 'zb_img_jsdzl_png', 4: 'zb_img_jsdzz_png', 5: 'zb_img_jsdzc_png', 6: 'zb_img_jsdzh1_png', 7: 'zb_img_jsdzh_png',
};
const SHADOW = 0.6;

export interface ModuleStand extends Skins.ModuleStandSkin {}

/** A module over a stage in its colour. Until one is chosen, the shadow of `thing` keeps its place. */
export class ModuleStand extends Component {
  constructor() {
    super();
    this.skinName = 'skins.ModuleStandSkin';
    this.imgStage.filters = [greyFilter];
    this.imgThing.filters = [greyFilter, scaleColours(SHADOW, SHADOW, SHADOW)];
  }

  set thing(value: string) {
    this.imgThing.source = value;
  }

  show({ icon, color }: ModuleRow): void {
    this.imgThing.source = `large_${icon}`;
    this.imgStage.source = STAGES[color];
    this.imgLight.visible = true;
    this.imgStage.filters = this.imgThing.filters = undefined;
  }
}

registerSkinClass('ModuleStand', ModuleStand);
