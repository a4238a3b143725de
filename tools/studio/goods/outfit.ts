import { Clay } from '../Clay.ts';
import type { Part } from '../Part.ts';
import type { Things } from './models.ts';

// What soldiers wear and carry, of the same three materials as their weapons.

function vest(part: Part) {
  const body = new Clay().block([0, -0.15, 0], [1.15, 1.25, 0.55], 0.42).limb([0.7, 0.8, 0], [0.64, 1.12, 0], 0.34, 0.32, { soft: 0.2 }).limb([-0.7, 0.8, 0], [-0.64, 1.12, 0], 0.34, 0.32, { soft: 0.2 })
    .ball([0, 1.3, 0], [0.4, 0.62, 1.2], { cut: true, soft: 0.12 }).ball([1.45, 0.55, 0], [0.52, 0.72, 1.2], { cut: true, soft: 0.12 }).ball([-1.45, 0.55, 0], [0.52, 0.72, 1.2], { cut: true, soft: 0.12 });
  part.clay(body, 0.032, 'coat').slab([[-0.66, -0.05], [-0.62, 0.52], [-0.3, 0.72], [0.3, 0.72], [0.62, 0.52], [0.66, -0.05], [0.5, -0.2], [-0.5, -0.2]], 0.26, 'iron', [0, 0, 0.56], { bevel: 0.08 })
    .slab([[0, 0.5], [0.26, 0.24], [0, -0.02], [-0.26, 0.24]], 0.12, 'metal', [0, 0, 0.72], { bevel: 0.04 }).box([2.36, 0.2, 1.16], 'ironDark', [0, -0.42, 0], { bevel: 0.06 });
  for (const x of [-0.72, 0, 0.72]) part.box([0.56, 0.62, 0.36], 'coatDark', [x, -0.86, 0.62], { bevel: 0.09 }).box([0.6, 0.24, 0.42], 'coat', [x, -0.62, 0.63], { bevel: 0.07 }).ball(0.06, 'metal', [x, -0.66, 0.86]);
  for (const x of [-0.66, 0.66]) part.box([0.5, 0.18, 0.76], 'ironDark', [x, 0.98, 0.04], { bevel: 0.05 }).box([0.2, 0.22, 0.12], 'metal', [x, 0.94, 0.42], { bevel: 0.03 });
}
/** Plates over chest and belly, with guards on the shoulders. */
function cuirass(part: Part) {
  const chest = new Clay().block([0, 0.38, 0], [1.1, 0.72, 0.58], 0.34).block([0, 0.1, 0.5], [0.05, 0.7, 0.3], 0.03, { cut: true, soft: 0.08 }).ball([0, 1.4, 0], [0.5, 0.5, 1.2], { cut: true, soft: 0.1 });
  const shoulders = new Clay().ball([1.02, 0.86, 0], [0.56, 0.42, 0.66], { turn: [0, 0, -24] }).ball([-1.02, 0.86, 0], [0.56, 0.42, 0.66], { turn: [0, 0, 24] }).block([0, 0.3, 0], [3, 0.36, 2], 0.1, { cut: true, soft: 0.04 });
  part.clay(chest, 0.03, 'coat').clay(shoulders, 0.03, 'coatDark').rod(0.3, 0.16, 'z', 'ironDark', [0, 0.42, 0.58]).rod(0.2, 0.2, 'z', 'energy', [0, 0.42, 0.6]).ring(0.27, 0.05, 'z', 'metal', [0, 0.42, 0.66]);
  for (const [i, y] of [-0.5, -0.85, -1.2].entries()) part.clay(new Clay().block([0, y, 0], [0.9 - i * 0.07, 0.2, 0.5 - i * 0.03], 0.14), 0.03, 'iron');
  part.clay(new Clay().block([0, -1.5, 0], [0.86, 0.13, 0.52], 0.08), 0.03, 'ironDark').box([0.36, 0.28, 0.14], 'metal', [0, -1.5, 0.5], { bevel: 0.05 });
  for (const x of [1.08, -1.08]) part.clay(new Clay().ring([x, 0.68, 0], 0.47, 0.05, { squash: 1.2 }), 0.03, 'metal');
}
function boots(part: Part) {
  for (const [x, z] of [[0.95, -0.62], [-0.45, 0.55]]) {
    const boot = new Clay().limb([x + 0.45, 1.25, z], [x + 0.4, -0.6, z], 0.52, 0.46).ball([x - 0.35, -0.82, z], [0.85, 0.5, 0.5], { soft: 0.3 }).ball([x + 0.45, 1.75, z], [0.4, 0.6, 0.4], { cut: true, soft: 0.05 }).block([x, -1.7, z], [2, 0.5, 1], 0.05, { cut: true, soft: 0.05 });
    part.clay(boot, 0.032, 'coat').clay(new Clay().block([x - 0.22, -1.24, z], [1.0, 0.14, 0.52], 0.12).block([x + 0.5, -1.36, z], [0.3, 0.16, 0.46], 0.08), 0.032, 'ironDark')
      .clay(new Clay().ring([x + 0.45, 1.22, z], 0.5, 0.1), 0.032, 'coatDark').clay(new Clay().ball([x - 0.35, -0.82, z], [0.885, 0.535, 0.535]).block([x + 0.2, -0.6, z], [0.92, 1, 1], 0.05, { cut: true, soft: 0.04 }).block([x, -1.7, z], [2, 0.5, 1], 0.05, { cut: true }), 0.032, 'coatDark');
    for (let i = 0; i < 4; i++) part.bar([x - 0.05 - i * 0.015, 0.75 - i * 0.36, z - 0.2], [x - 0.05 - i * 0.015, 0.66 - i * 0.36, z + 0.24], 0.055, 'metal');
    part.box([0.96, 0.2, 1.04], 'ironDark', [x + 0.42, 0.05, z], { bevel: 0.07 }).box([0.1, 0.26, 0.24], 'metal', [x + 0.3, 0.05, z + 0.5], { turn: [0, 90, 0], bevel: 0.03 });
  }
}
function helmet(part: Part) {
  const shell = new Clay().ball([0, 0, 0], [1.5, 1.25, 1.35]).limb([0.1, -0.3, 1.1], [0.3, -0.72, 1.02], 0.36, 0.26, { twin: true, soft: 0.3 }).ball([0, -0.2, 0], [1.28, 1.1, 1.16], { cut: true, soft: 0.06 }).block([-1.4, -1.1, 0], [1.1, 1.0, 2], 0.2, { cut: true, soft: 0.12 }).block([0.5, -1.9, 0], [3, 1.0, 2], 0.2, { cut: true, soft: 0.12 });
  const brim = new Clay().ball([-0.75, -0.06, 0], [0.95, 0.13, 1.1], { turn: [0, 0, 8] }).ball([0, -0.1, 0], [1.26, 1, 1.14], { cut: true, soft: 0.05 });
  part.clay(shell, 0.034, 'coat').clay(brim, 0.034, 'coatDark').clay(new Clay().ring([0, 0.35, 0], 1.42, 0.13, { squash: 0.9 }), 0.036, 'ironDark', { turn: [0, 0, -8] });
  for (const z of [0.42, -0.42]) part.clay(new Clay().block([-1.32, 0.6, z], [0.2, 0.32, 0.4], 0.16, { turn: [0, z > 0 ? 16 : -16, -14] }), 0.03, 'ironDark').clay(new Clay().block([-1.44, 0.6, z * 1.02], [0.14, 0.22, 0.3], 0.12, { turn: [0, z > 0 ? 16 : -16, -14] }), 0.026, 'lens');
  part.rod(0.3, 0.2, 'z', 'iron', [0.2, -0.36, 1.3], { twin: true }).rod(0.16, 0.26, 'z', 'metal', [0.2, -0.36, 1.3], { twin: true });
}
/** Closed, with a visor. */
function visored(part: Part) {
  const shell = new Clay().ball([0, 0.1, 0], [1.3, 1.36, 1.24]).block([-0.5, -0.72, 0], [0.78, 0.4, 0.72], 0.3, { soft: 0.25 }).block([0, -1.7, 0], [2, 0.5, 2], 0.1, { cut: true, soft: 0.1 })
    .ball([-1.1, 0.12, 0], [0.75, 0.46, 1.0], { cut: true, soft: 0.05 });
  const visor = new Clay().ball([-0.1, 0.1, 0], [1.22, 1.0, 1.18]).block([0, 0.95, 0], [2, 0.42, 2], 0.1, { cut: true, soft: 0.05 }).block([0, -0.75, 0], [2, 0.42, 2], 0.1, { cut: true, soft: 0.05 });
  const crest = new Clay().strand([[-0.85, 1.02, 0], [-0.3, 1.46, 0], [0.4, 1.44, 0], [1.05, 0.9, 0]], [0.05, 0.13, 0.13, 0.05]);
  part.clay(shell, 0.032, 'coat').clay(visor, 0.032, 'sapphire').clay(crest, 0.03, 'metal').rod(0.4, 0.2, 'z', 'iron', [0.2, -0.05, 1.2], { twin: true }).rod(0.24, 0.28, 'z', 'metal', [0.2, -0.05, 1.2], { twin: true })
    .ribs(3, [0.12, 0.08, 0.6], [0, 0.18, 0], 'ironDark', [-1.26, -0.78, 0], { bevel: 0.03 });
}
function grenade(part: Part) {
  const body = new Clay().ball([0, -0.3, 0], [0.98, 1.15, 0.98]);
  for (const y of [-0.95, -0.3, 0.35]) body.ring([0, y, 0], Math.sqrt(1 - ((y + 0.3) / 1.15) ** 2) * 0.99, 0.075, { cut: true, soft: 0.06 });
  for (let i = 0; i < 8; i++) {
    const [x, z] = [Math.cos(i * 0.785 + 0.2), Math.sin(i * 0.785 + 0.2)];
    body.strand([[x * 0.6, 0.66, z * 0.6], [x * 0.98, 0.1, z * 0.98], [x * 0.98, -0.7, z * 0.98], [x * 0.5, -1.35, z * 0.5]], 0.065, { cut: true, soft: 0.06 });
  }
  part.clay(body, 0.03, 'coat').rod(0.42, 0.34, 'y', 'iron', [0, 0.92, 0]).rod(0.3, 0.3, 'y', 'ironDark', [0, 1.2, 0]).box([0.7, 0.2, 0.4], 'iron', [0.16, 1.42, 0], { bevel: 0.06 })
    .slab([[0.4, 1.5], [0.6, 1.5], [1.22, 0.5], [1.18, -0.4], [1.04, -0.4], [1.06, 0.42], [0.4, 1.3]], 0.36, 'iron', [0, 0, 0], { bevel: 0.05 }).ring(0.42, 0.09, 'z', 'metal', [-0.62, 1.22, 0.16], { turn: [0, 24, 0] }).bar([-0.3, 1.3, 0.1], [0.3, 1.3, 0.1], 0.06, 'metal');
}
function radio(part: Part) {
  part.box([1.7, 2.3, 0.9], 'coat', [0, -0.4, 0], { bevel: 0.16 }).box([1.76, 0.4, 0.96], 'coatDark', [0, -1.4, 0], { bevel: 0.1 }).box([1.34, 0.7, 0.12], 'ironDark', [0, 0.26, 0.45], { bevel: 0.05 }).box([1.12, 0.48, 0.1], 'energy', [0, 0.26, 0.49], { bevel: 0.03 })
    .ribs(4, [1.0, 0.1, 0.1], [0, 0.19, 0], 'ironDark', [0, -0.62, 0.47]).rod(0.19, 0.9, 'y', 'ironDark', [0.48, 1.15, 0], { thin: 0.13 }).ball(0.18, 'metal', [0.48, 1.66, 0]).rod(0.2, 0.3, 'y', 'metal', [-0.4, 0.86, 0]).rod(0.14, 0.26, 'y', 'red', [0.02, 0.84, 0])
    .box([0.16, 0.9, 0.5], 'iron', [-0.88, -0.2, 0], { bevel: 0.05 }).bolts(2, [-0.66, -1.4, 0.49], [0.66, -1.4, 0.49], { radius: 0.07, paint: 'metal' });
}
function binoculars(part: Part) {
  for (const z of [0.66, -0.66]) {
    part.lathe([[0, 1.25], [0.34, 1.25], [0.36, 0.9], [0.42, 0.6], [0.46, 0.2], [0.64, -0.35], [0.68, -1.1], [0.6, -1.14], [0.56, -1.0], [0, -1.0]], 'x', 'coat', [0, 0, z]).rod(0.42, 0.3, 'x', 'ironDark', [1.25, 0, z]).ring(0.65, 0.08, 'x', 'metal', [-1.06, 0, z])
      .ball(0.56, 'sapphire', [-0.98, 0, z], [0.22, 1, 1]).rod(0.71, 0.3, 'x', 'coatDark', [-0.66, 0, z]).ring(0.45, 0.06, 'x', 'metal', [0.55, 0, z]);
  }
  part.box([0.9, 0.36, 0.7], 'ironDark', [0.15, 0.08, 0], { bevel: 0.1 }).rod(0.2, 0.5, 'x', 'iron', [0.3, 0.32, 0]).rod(0.24, 0.24, 'x', 'metal', [0.55, 0.32, 0]);
}
/** Of the riot police: curved, with a window. */
function barrier(part: Part) {
  const bent = (out: number, high: number, wide: number) => new Clay().add([0, 0, 0], 2.4, (x, y, z) => Math.max(Math.abs(Math.hypot(x, z + 1.4) - 1.75 - out) - 0.07, Math.abs(y) - high, Math.abs(x) - wide, -z - 0.6) * 0.9);
  part.clay(bent(0, 1.5, 1.02), 0.032, 'coat').clay(bent(0.05, 0.3, 0.72), 0.03, 'ironDark', { at: [0, 0.72, 0] }).clay(bent(0.1, 0.2, 0.6), 0.03, 'sapphire', { at: [0, 0.72, 0] });
  for (const y of [1.42, -1.42]) part.clay(bent(0.06, 0.1, 1.06), 0.03, 'iron', { at: [0, y, 0] });
  part.slab([[0, 0.36], [0.3, 0.06], [0, -0.36], [-0.3, 0.06]], 0.12, 'metal', [0, -0.45, 0.44], { bevel: 0.04 }).bolts(2, [-0.85, -1.1, 0.2], [0.85, -1.1, 0.2], { radius: 0.08, paint: 'metal' });
}

/** Each with its camera. */
export const OUTFIT = {
  vest: [vest, { yaw: 24, pitch: 10 }], cuirass: [cuirass, { yaw: 24, pitch: 10 }], boots: [boots, { yaw: 30, pitch: 14 }], helmet: [helmet, { yaw: 40, pitch: 10 }], visored: [visored, { yaw: 52, pitch: 10 }], barrier: [barrier, { yaw: 26, pitch: 8 }],
  grenade: [grenade, { yaw: 16, pitch: 10, turn: -10 }], radio: [radio, { yaw: 26, pitch: 12, turn: 8 }], binoculars: [binoculars, { yaw: 46, pitch: 22, turn: -10 }],
} satisfies Things;
