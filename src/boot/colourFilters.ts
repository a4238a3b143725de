import { ColorMatrixFilter } from '../engine/display/filters.ts';

/** One filter for all that is grey. */
export const greyFilter = new ColorMatrixFilter([
  0.3, 0.6, 0, 0, 0,
  0.3, 0.6, 0, 0, 0,
  0.3, 0.6, 0, 0, 0,
  0, 0, 0, 1, 0,
]);

/** Each colour times a share of its own. */
export function scaleColours(red: number, green: number, blue: number) {
  return new ColorMatrixFilter([
    red, 0, 0, 0, 0,
    0, green, 0, 0, 0,
    0, 0, blue, 0, 0,
    0, 0, 0, 1, 0,
  ]);
}

export function tint(colour: number) {
  return scaleColours((colour >> 16 & 0xff) / 255, (colour >> 8 & 0xff) / 255, (colour & 0xff) / 255);
}
