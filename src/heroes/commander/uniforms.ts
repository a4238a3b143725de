import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';

/** Blue and white fight against red, whatever a commander wears elsewhere: rows of "skin_base". */
const UNIFORMS = { own: [100_002, 100_004], enemy: [100_005] } as const;

/** What somebody wears on a map on which two camps fight: their own figure if it has the camp's colours, else one by their number. */
export function uniformOf(skin: number | undefined, id: number, isOurs: boolean): number {
  const uniforms: readonly number[] = isOurs ? UNIFORMS.own : UNIFORMS.enemy;
  return skin !== undefined && uniforms.includes(skin) ? skin : uniforms[(id >> 1) % uniforms.length];
}

/** All that they wear there. */
export const inUniform = (looks: Readonly<Record<number, number>> | undefined, id: number, isOurs: boolean) =>
  looks && { ...looks, [AppearanceKind.SKIN]: uniformOf(looks[AppearanceKind.SKIN], id, isOurs) };
