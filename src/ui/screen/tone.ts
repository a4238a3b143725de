import type { DisplayObject } from '../../engine/display/DisplayObject.ts';

/** What a place gives the panels that stand in it. */
export interface Tone {
  /** Ground of rows and cells, and of those that wait for the player. */
  panel: string;
  light: string;
  /** A tab that isn't chosen. */
  tab: string;
  /** What lies below everything, nearly black. */
  floor: number;
  /** In that colour, from clear to full. */
  fade: string;
  /** How much of the floor's plates shows through the colour. */
  groundAlpha: number;
}

export const STEEL: Tone = {
  panel: 'com_bg_panel_png', light: 'com_bg_panel_light_png', tab: 'zr_btn_yqwxz_png', floor: 0x17100b, fade: 'kit_img_fade_png', groundAlpha: 1,
};

/** The tone of the nearest part around it that has one. */
export function toneOf(part: DisplayObject): Tone {
  for (let at = part.parent; at; at = at.parent) if ('tone' in at) return at.tone as Tone;
  return STEEL;
}
