import { Clay } from '../Clay.ts';
import type { Part, Points, Vec } from '../Part.ts';
import type { Things } from './models.ts';

// Three materials: steel ("iron", "ironDark"), the paint that a thing is ordered in ("coat", "coatDark"), and
// trimmings ("metal"). Short and thick, so that they fill a square of 100 px. They look along -x.

const HERE: Vec = [0, 0, 0];
const scope = (part: Part, x: number, y: number) =>
  part.rod(0.22, 1.0, 'x', 'ironDark', [x, y, 0]).rod(0.27, 0.2, 'x', 'metal', [x - 0.48, y, 0]).rod(0.2, 0.06, 'x', 'energy', [x - 0.59, y, 0]).box([0.2, 0.24, 0.2], 'iron', [x, y - 0.22, 0]);
const muzzle = (part: Part, x: number, y: number, length: number) =>
  part.rod(0.17, length, 'x', 'iron', [x - length / 2, y, 0]).rod(0.26, 0.44, 'x', 'ironDark', [x - length, y, 0]).ring(0.25, 0.06, 'x', 'metal', [x - length + 0.22, y, 0]);
function rifle(part: Part) {
  muzzle(scope(part, -0.1, 0.72), -1.3, 0.04, 0.9).box([1.5, 0.62, 0.5], 'coat', [-0.05, 0, 0], { bevel: 0.09 }).box([1.3, 0.2, 0.4], 'ironDark', [-0.1, 0.34, 0], { bevel: 0.04 })
    .slab([[0.6, 0.24], [1.6, 0.2], [1.7, -0.7], [1.25, -0.68], [1.0, -0.24], [0.6, -0.24]], 0.42, 'coatDark', HERE, { bevel: 0.09 }).box([0.16, 0.96, 0.46], 'iron', [1.68, -0.24, 0], { turn: [0, 0, 6], bevel: 0.04 })
    .box([0.9, 0.42, 0.48], 'coatDark', [-1.15, 0.02, 0], { bevel: 0.09 }).ribs(3, [0.1, 0.12, 0.52], [0.26, 0, 0], 'ironDark', [-1.15, 0.08, 0])
    .slab([[-0.2, -0.2], [-0.42, -1.15], [-0.02, -1.26], [0.24, -0.2]], 0.3, 'iron', [-0.3, 0, 0], { bevel: 0.06 }).slab([[0.42, -0.2], [0.6, -0.92], [0.94, -0.86], [0.82, -0.2]], 0.3, 'ironDark', HERE, { bevel: 0.07 })
    .box([0.5, 0.12, 0.06], 'metal', [0.1, 0.04, 0.25], { bevel: 0.02 });
}
/** The magazine behind the grip, a handle over the whole. */
function bullpup(part: Part) {
  const body = new Clay().block([0.55, 0, 0], [1.25, 0.4, 0.26], 0.16).block([1.5, -0.18, 0], [0.35, 0.56, 0.25], 0.14, { soft: 0.1 }).block([-0.75, 0.02, 0], [0.5, 0.28, 0.25], 0.14, { soft: 0.1 });
  muzzle(part.clay(body, 0.032, 'coat'), -1.1, 0.08, 1.0).box([1.5, 0.2, 0.3], 'ironDark', [0.1, 0.74, 0], { bevel: 0.07 }).box([0.24, 0.5, 0.24], 'iron', [-0.5, 0.5, 0], { turn: [0, 0, -16] }).box([0.24, 0.5, 0.24], 'iron', [0.72, 0.5, 0], { turn: [0, 0, 16] })
    .rod(0.17, 0.16, 'x', 'energy', [-0.7, 0.76, 0]).slab([[-0.3, -0.2], [-0.46, -1.1], [-0.1, -1.18], [0.14, -0.2]], 0.3, 'ironDark', HERE, { bevel: 0.07 }).slab([[0.72, -0.3], [0.86, -1.2], [1.26, -1.14], [1.2, -0.3]], 0.28, 'iron', HERE, { bevel: 0.06 })
    .box([0.7, 0.12, 0.06], 'metal', [0.45, 0.08, 0.27], { bevel: 0.02 }).ribs(3, [0.09, 0.1, 0.54], [0.22, 0, 0], 'ironDark', [-0.78, 0.1, 0]).box([0.14, 0.9, 0.5], 'ironDark', [1.84, -0.16, 0], { bevel: 0.04 });
}
/** Small and quick: a long magazine, a folded stock. */
function smg(part: Part) {
  muzzle(part, -0.95, 0.2, 0.7).box([2.1, 0.6, 0.5], 'coat', [0.05, 0.2, 0], { bevel: 0.1 }).box([1.7, 0.2, 0.42], 'ironDark', [0.05, 0.54, 0], { bevel: 0.05 }).ribs(4, [0.09, 0.16, 0.54], [0.2, 0, 0], 'ironDark', [-0.55, 0.24, 0])
    .slab([[-0.5, 0], [-0.78, -1.55], [-0.36, -1.62], [-0.04, 0]], 0.28, 'iron', HERE, { bevel: 0.06 }).box([0.46, 0.14, 0.34], 'metal', [-0.6, -1.5, 0], { turn: [0, 0, 10] }).slab([[0.5, 0], [0.72, -0.98], [1.12, -0.9], [1.0, 0]], 0.32, 'coatDark', HERE, { bevel: 0.08 })
    .ring(0.26, 0.06, 'z', 'iron', [0.26, -0.24, 0]).bar([1.0, 0.42, 0.16], [1.85, 0.3, 0.16], 0.07, 'iron', true).box([0.16, 0.8, 0.46], 'ironDark', [1.9, 0.02, 0], { turn: [0, 0, 6], bevel: 0.06 })
    .box([0.14, 0.26, 0.12], 'metal', [-0.75, 0.72, 0]).box([0.16, 0.2, 0.3], 'iron', [0.75, 0.72, 0]).box([0.7, 0.12, 0.06], 'metal', [0.35, 0.2, 0.25], { bevel: 0.02 });
}
/** Two barrels, and wood where hands lie. */
function shotgun(part: Part) {
  for (const z of [0.2, -0.2]) part.rod(0.2, 2.2, 'x', 'iron', [-1.2, 0.18, z]).rod(0.13, 0.06, 'x', 'rubber', [-2.3, 0.18, z]);
  part.box([0.16, 0.5, 0.86], 'metal', [-2.0, 0.18, 0], { bevel: 0.05 }).box([1.0, 0.44, 0.62], 'wood', [-1.0, -0.1, 0], { bevel: 0.14 }).ribs(3, [0.07, 0.1, 0.66], [0.24, 0, 0], 'woodDark', [-1.0, -0.1, 0])
    .box([1.0, 0.66, 0.6], 'coat', [0.22, 0.08, 0], { bevel: 0.12 }).box([0.5, 0.16, 0.64], 'metal', [0.2, 0.1, 0], { bevel: 0.04 }).ring(0.28, 0.065, 'z', 'iron', [0.35, -0.38, 0]).bar([0.38, -0.16, 0], [0.42, -0.5, 0], 0.05, 'metal')
    .slab([[0.6, 0.34], [1.1, 0.16], [2.2, 0.02], [2.26, -0.82], [1.7, -0.86], [0.95, -0.36], [0.6, -0.24]], 0.46, 'wood', HERE, { bevel: 0.12 }).slab([[2.14, 0.06], [2.32, 0.04], [2.38, -0.84], [2.2, -0.86]], 0.5, 'ironDark', HERE, { bevel: 0.05 });
  for (const y of [-0.4, -0.18]) part.rod(0.13, 0.16, 'z', 'red', [1.6, y - 0.1, 0.28]).rod(0.14, 0.06, 'z', 'brass', [1.6, y - 0.1, 0.34]);
}
/** On two legs, fed from a box. */
function machinegun(part: Part) {
  muzzle(part, -1.6, 0.3, 0.7).rod(0.3, 1.3, 'x', 'ironDark', [-1.1, 0.3, 0]).ribs(4, [0.12, 0.64, 0.64], [0.3, 0, 0], 'iron', [-1.1, 0.3, 0], { bevel: 0.05 })
    .box([1.6, 0.72, 0.6], 'coat', [0.35, 0.24, 0], { bevel: 0.1 }).box([1.2, 0.22, 0.5], 'ironDark', [0.2, 0.68, 0], { bevel: 0.06 }).box([0.2, 0.3, 0.2], 'metal', [-0.3, 0.88, 0])
    .box([0.86, 0.84, 0.62], 'coatDark', [0.1, -0.56, 0.16], { bevel: 0.1 }).box([0.9, 0.18, 0.66], 'iron', [0.1, -0.2, 0.16], { bevel: 0.04 }).box([0.3, 0.3, 0.06], 'metal', [0.1, -0.62, 0.48], { turn: [0, 0, 45], bevel: 0.02 })
    .slab([[0.8, -0.1], [0.98, -0.9], [1.34, -0.84], [1.24, -0.1]], 0.32, 'ironDark', HERE, { bevel: 0.07 }).slab([[1.1, 0.46], [2.1, 0.36], [2.14, -0.5], [1.8, -0.46], [1.5, 0], [1.1, 0]], 0.42, 'coat', HERE, { bevel: 0.1 })
    .bar([-1.5, 0.05, 0.1], [-1.75, -1.15, 0.6], 0.09, 'iron', true).ball(0.14, 'ironDark', [-1.75, -1.16, 0.6], [1, 0.7, 1], { twin: true });
  for (let i = 0; i < 4; i++) part.rod(0.08, 0.5, 'z', 'brass', [-0.24 + i * 0.2, 0.0 - i * 0.02, 0.36]);
}
/** A nozzle with its small flame, and two bottles. */
function flamethrower(part: Part) {
  part.rod(0.2, 2.0, 'x', 'iron', [-1.0, 0.3, 0]).lathe([[0.2, 0], [0.4, -0.5], [0.32, -0.5], [0.1, -0.1]], 'x', 'ironDark', [-1.9, 0.3, 0]).ball(0.24, 'lava', [-2.3, 0.3, 0], [1.5, 0.9, 0.9]).ring(0.24, 0.08, 'x', 'metal', [-1.3, 0.3, 0])
    .box([1.2, 0.6, 0.5], 'coat', [0.3, 0.3, 0], { bevel: 0.12 }).slab([[0.3, 0.1], [0.5, -0.8], [0.88, -0.72], [0.78, 0.1]], 0.34, 'ironDark', HERE, { bevel: 0.08 }).bar([-0.7, 0.1, 0], [-0.75, -0.5, 0], 0.13, 'ironDark');
  for (const z of [0.4, -0.4]) part.rod(0.4, 1.7, 'x', 'coat', [1.35, -0.3, z]).ball(0.4, 'coatDark', [0.5, -0.3, z], [0.5, 1, 1]).ball(0.4, 'coatDark', [2.2, -0.3, z], [0.5, 1, 1]).ring(0.41, 0.05, 'x', 'metal', [0.9, -0.3, z]).ring(0.41, 0.05, 'x', 'metal', [1.8, -0.3, z]);
}
function pistol(part: Part) {
  part.box([2.6, 0.6, 0.56], 'iron', [-0.2, 0.62, 0], { bevel: 0.1 }).ribs(5, [0.07, 0.44, 0.6], [0.14, 0, 0], 'ironDark', [0.72, 0.62, 0]).box([0.6, 0.2, 0.6], 'ironDark', [-0.25, 0.78, 0], { bevel: 0.04 })
    .box([2.1, 0.36, 0.5], 'coat', [-0.2, 0.2, 0], { bevel: 0.08 }).rod(0.2, 0.3, 'x', 'ironDark', [-1.55, 0.66, 0]).ring(0.17, 0.05, 'x', 'metal', [-1.68, 0.66, 0])
    .slab([[0.22, 0.2], [1.05, 0.3], [1.42, -1.2], [0.62, -1.36]], 0.52, 'coat', HERE, { bevel: 0.1 }).slab([[0.44, -0.02], [0.92, 0.04], [1.16, -0.98], [0.7, -1.06]], 0.64, 'coatDark', HERE, { bevel: 0.07 })
    .box([0.84, 0.18, 0.6], 'metal', [1.02, -1.32, 0], { turn: [0, 0, 10], bevel: 0.05 }).ring(0.33, 0.07, 'z', 'iron', [-0.1, -0.14, 0]).bar([-0.06, 0.08, 0], [0.02, -0.26, 0], 0.06, 'metal')
    .box([0.14, 0.14, 0.12], 'metal', [-1.36, 0.96, 0]).box([0.16, 0.14, 0.3], 'ironDark', [0.98, 0.96, 0]).box([0.8, 0.08, 0.05], 'metal', [-0.6, 0.2, 0.26], { bevel: 0.02 });
}
function gatling(part: Part) {
  for (let i = 0; i < 6; i++) part.rod(0.15, 2.0, 'x', 'iron', [-1.3, Math.sin(i * 1.047) * 0.34, Math.cos(i * 1.047) * 0.34], { sides: 14 });
  part.rod(0.56, 0.2, 'x', 'ironDark', [-2.0, 0, 0]).rod(0.56, 0.16, 'x', 'metal', [-1.0, 0, 0]).rod(0.12, 2.1, 'x', 'ironDark', [-1.3, 0, 0])
    .rod(0.66, 0.3, 'x', 'ironDark', [-0.35, 0, 0]).rod(0.72, 1.2, 'x', 'coat', [0.42, 0, 0]).ring(0.72, 0.07, 'x', 'metal', [-0.1, 0, 0]).ring(0.72, 0.07, 'x', 'metal', [0.92, 0, 0]).rod(0.5, 0.4, 'x', 'ironDark', [1.15, 0, 0])
    .rod(0.62, 0.8, 'z', 'coatDark', [0.5, -0.95, 0.1]).rod(0.4, 0.86, 'z', 'iron', [0.5, -0.95, 0.1]).rod(0.14, 0.92, 'z', 'metal', [0.5, -0.95, 0.1])
    .bar([0.0, 0.66, 0], [0.1, 1.12, 0], 0.09, 'iron').bar([0.9, 0.66, 0], [0.8, 1.12, 0], 0.09, 'iron').bar([0.04, 1.12, 0], [0.86, 1.12, 0], 0.13, 'ironDark')
    .bar([1.3, 0.1, 0], [1.75, -0.6, 0], 0.15, 'ironDark');
}
function launcher(part: Part) {
  part.rod(0.44, 3.1, 'x', 'coat', HERE).rod(0.5, 0.24, 'x', 'metal', [-1.35, 0, 0]).rod(0.5, 0.2, 'x', 'metal', [0.9, 0, 0]).lathe([[0.3, 0], [0.46, 0], [0.7, 0.55], [0.62, 0.55], [0.36, 0.1]], 'x', 'ironDark', [1.5, 0, 0])
    .lathe([[0, -0.85], [0.16, -0.7], [0.34, -0.3], [0.36, 0], [0, 0]], 'x', 'red', [-1.55, 0, 0]).rod(0.37, 0.1, 'x', 'white', [-1.6, 0, 0])
    .box([0.9, 0.34, 0.5], 'coatDark', [0.1, -0.45, 0], { bevel: 0.07 }).slab([[-0.45, -0.5], [-0.35, -1.25], [0, -1.2], [-0.05, -0.5]], 0.34, 'ironDark', HERE, { bevel: 0.07 }).slab([[0.45, -0.5], [0.62, -1.15], [0.96, -1.08], [0.82, -0.5]], 0.34, 'ironDark', HERE, { bevel: 0.07 })
    .box([0.6, 0.5, 0.3], 'iron', [-0.3, 0.66, 0.12], { bevel: 0.06 }).box([0.08, 0.32, 0.2], 'energy', [-0.62, 0.68, 0.12], { bevel: 0.02 }).ribs(2, [0.12, 0.1, 0.93], [0.26, 0, 0], 'coatDark', [0.45, 0.1, 0]);
}
function mortar(part: Part) {
  const tilt: Vec = [0, 0, 24];
  const octagon: Points = Array.from({ length: 8 }, (_, i) => [Math.cos((i + 0.5) * 0.785) * 1.05, Math.sin((i + 0.5) * 0.785) * 1.05]);
  part.plan(octagon, 0.24, 'ironDark', [0.6, -1.55, 0], { bevel: 0.07 }).plan(octagon.map(([x, z]) => [x * 0.6, z * 0.6]), 0.12, 'iron', [0.6, -1.32, 0], { bevel: 0.04 }).ball(0.34, 'iron', [0.6, -1.1, 0])
    .rod(0.4, 2.5, 'y', 'coat', [0.06, 0.1, 0], { turn: tilt }).rod(0.48, 0.2, 'y', 'metal', [-0.44, 1.22, 0], { turn: tilt }).rod(0.46, 0.16, 'y', 'metal', [0.36, -0.6, 0], { turn: tilt }).rod(0.47, 0.36, 'y', 'coatDark', [-0.04, 0.3, 0], { turn: tilt }).rod(0.3, 0.06, 'y', 'rubber', [-0.5, 1.33, 0], { turn: tilt })
    .bar([-0.15, 0.35, 0.3], [-1.3, -1.5, 0.95], 0.11, 'iron', true).ball(0.17, 'ironDark', [-1.3, -1.48, 0.95], [1, 0.7, 1], { twin: true }).bar([-0.85, -0.75, 0.66], [-0.85, -0.75, -0.66], 0.07, 'ironDark')
    .lathe([[0, 0], [0.2, 0.04], [0.32, 0.4], [0.3, 0.8], [0.1, 1.12], [0, 1.15]], 'y', 'coatDark', [-0.45, -1.5, 1.5]).rod(0.33, 0.1, 'y', 'metal', [-0.45, -1.0, 1.5]);
}
/** Rings about a beam. */
function ion(part: Part) {
  const shell = new Clay().block([0.3, 0.1, 0], [1.05, 0.44, 0.36], 0.3).block([1.4, -0.08, 0], [0.55, 0.3, 0.24], 0.2, { soft: 0.3 }).block([0, 0.1, 0], [0.3, 0.16, 1], 0.1, { cut: true, soft: 0.05 });
  part.clay(shell, 0.032, 'coat').rod(0.26, 1.3, 'x', 'energy', [-0.05, 0.1, 0]).slab([[0.4, -0.2], [0.62, -1.15], [1.06, -1.06], [0.96, -0.2]], 0.34, 'ironDark', HERE, { bevel: 0.09 })
    .rod(0.34, 0.34, 'x', 'ironDark', [-0.85, 0.1, 0]).rod(0.2, 0.9, 'x', 'iron', [-1.3, 0.1, 0]);
  for (const [x, size] of [[-1.1, 0.42], [-1.42, 0.36], [-1.72, 0.3]]) part.ring(size, 0.08, 'x', 'metal', [x, 0.1, 0]);
  for (const turn of [0, 120, 240]) {
    const [sin, cos] = [Math.sin((turn * Math.PI) / 180) * 0.3, Math.cos((turn * Math.PI) / 180) * 0.3];
    part.bar([-1.7, 0.1 + cos, sin], [-2.3, 0.1 + cos * 0.7, sin * 0.7], 0.08, 'iron');
  }
  part.ball(0.2, 'energy', [-2.12, 0.1, 0]).rod(0.3, 0.5, 'y', 'iron', [0.62, 0.72, 0]).rod(0.22, 0.56, 'y', 'energy', [0.62, 0.74, 0]).rod(0.31, 0.1, 'y', 'metal', [0.62, 1.0, 0]).box([0.6, 0.09, 0.06], 'metal', [0.85, 0.08, 0.36], { bevel: 0.02 });
}

const held = { yaw: 20, pitch: 12, turn: -30 };
/** Each with its camera. */
export const WEAPONS = {
  rifle: [rifle, held], bullpup: [bullpup, held], smg: [smg, { ...held, turn: -22 }], shotgun: [shotgun, { ...held, yaw: 30 }], machinegun: [machinegun, { ...held, yaw: 26, turn: -18 }], flamethrower: [flamethrower, { ...held, yaw: 30 }],
  pistol: [pistol, { yaw: 24, pitch: 12, turn: -14 }], gatling: [gatling, { ...held, yaw: 34 }], launcher: [launcher, { ...held, yaw: 30 }], mortar: [mortar, { yaw: 24, pitch: 18 }], ion: [ion, { ...held, yaw: 24 }],
} satisfies Things;
