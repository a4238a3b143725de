import { Part, type Points } from '../Part.ts';

/** What figures stand on: the lit platform of heroes, and the steps of winners. */
export const STAGES: Record<string, (radius: number, height: number) => Part> = {
  platform(radius) {
    const r = radius;
    const part = new Part('stage', [0, 0, 0])
      .lathe([[0, -0.62], [r * 0.98, -0.62], [r * 1.03, -0.5], [r * 1.03, -0.22], [r * 0.97, -0.06], [r * 0.9, -0.03], [0, -0.03]] as Points, 'y', 'dark', [0, 0, 0])
      .rod(r * 0.89, 0.06, 'y', 'rubber', [0, -0.03, 0], { sides: 48 }).ring(r * 0.55, 0.012, 'y', 'iron', [0, 0, 0])
      .ring(r * 0.9, 0.05, 'y', 'energy', [0, -0.02, 0])
      .ring(r * 0.97, 0.05, 'y', 'iron', [0, -0.06, 0]);
    for (let i = 0; i < 16; i++) {
      const a = (i / 16) * Math.PI * 2 + 0.1;
      part.box([0.18, 0.26, r * 0.2], i % 2 ? 'iron' : 'accent', [Math.cos(a) * r * 1.02, -0.36, Math.sin(a) * r * 1.02], { turn: [0, (-a * 180) / Math.PI, 0], bevel: 0.04 });
    }
    return part;
  },
  /** A winner's step: eight sides, a metal edge. */
  gold: (radius, height) => step(radius, height, 'gold'),
  silver: (radius, height) => step(radius, height, 'silver'),
  bronze: (radius, height) => step(radius, height, 'bronze'),
};

function step(r: number, height: number, metal: 'gold' | 'silver' | 'bronze') {
  const eight = (size: number): Points => Array.from({ length: 8 }, (_, i) => [Math.cos((i + 0.5) * Math.PI / 4) * size, Math.sin((i + 0.5) * Math.PI / 4) * size]);
  return new Part('stage', [0, 0, 0])
    .plan(eight(r * 1.06), 0.16, metal, [0, -0.17, 0], { bevel: 0.05 })
    .plan(eight(r * 0.93), 0.03, 'rubber', [0, -0.02, 0], { bevel: 0.01 })
    .plan(eight(r), height - 0.3, 'ironDark', [0, -height + 0.14, 0], { bevel: 0.04 })
    .plan(eight(r * 1.1), 0.2, metal, [0, -height, 0], { bevel: 0.05 });
}
