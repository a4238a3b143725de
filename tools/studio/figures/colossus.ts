import { Group } from 'three';
import { Part, type Points, type Vec } from '../Part.ts';
import { UNITS } from './units.ts';

/** The giant of the crater, from the waist up; its makers live on it. It faces -x, as machines do. */
export function colossus(): Group {
  const face = { turn: [0, 90, 0] as Vec };
  const body = new Part('body');
  // the waist: rings, and fire between them
  body.rod(1.5, 4, 'y', 'lava', [0.3, -1.4, 0], { sides: 40 });
  for (let i = 0; i < 6; i++) body.lathe([[1.3, 0], [1.75 + i * 0.05, 0.05], [1.8 + i * 0.05, 0.4], [1.3, 0.46]], 'y', i % 2 ? 'ironDark' : 'gun', [0.3, -3 + i * 0.62, 0]);
  // the chest
  body.slab([[-1.2, 0.3], [-2.2, 1.5], [-2.35, 2.7], [-1.6, 3.9], [1.4, 4.1], [2.3, 2.9], [1.9, 0.9], [1.0, 0.3]], 4.5, 'ironDark', [0, 0, 0], { bevel: 0.3 })
    .slab([[-1.3, 0.1], [-2.15, 1.0], [-2.1, 1.5], [-1.2, 1.5]], 2.6, 'gun', [0, 0, 0], { bevel: 0.12 })
    .ribs(5, [0.12, 0.1, 1.9], [-0.15, 0.17, 0], 'lava', [-1.86, 0.78, 0]);
  // its furnace, behind bars
  const maw: Points = [[-1.15, -0.45], [-0.75, -0.95], [0.75, -0.95], [1.15, -0.45], [1.15, 0.45], [0.75, 0.85], [-0.75, 0.85], [-1.15, 0.45]];
  const scaled = (by: number): Points => maw.map(([x, y]) => [x * by, y * by]);
  body.slab(scaled(1.22), 0.4, 'second', [-2.42, 2.3, 0], { ...face, bevel: 0.1 }).slab(scaled(1.02), 0.3, 'ironDark', [-2.56, 2.3, 0], { ...face, bevel: 0.06 })
    .slab(scaled(0.9), 0.2, 'coat', [-2.66, 2.3, 0], { ...face, bevel: 0.02 }).slab(scaled(0.66), 0.2, 'lava', [-2.7, 2.2, 0], { ...face, bevel: 0.06 }).slab(scaled(0.36), 0.2, 'lamp', [-2.74, 2.14, 0], { ...face, bevel: 0.08 });
  for (const z of [-0.75, -0.45, -0.15, 0.15, 0.45, 0.75]) body.slab([[-0.07, -0.86], [-0.1, 0], [-0.07, 0.8], [0.07, 0.8], [0.1, 0], [0.07, -0.86]], 0.16, 'ironDark', [-2.9, 2.3, z], { ...face, bevel: 0.02 });
  body.box([0.2, 0.14, 2.1], 'gun', [-2.88, 2.75, 0], { bevel: 0.03 });
  body.bolts(5, [-2.6, 3.24, -0.8], [-2.6, 3.24, 0.8], { radius: 0.07, paint: 'gun' });
  for (const [i, y] of [2.86, 3.08, 3.3].entries()) body.box([0.14, 0.1, 0.72], 'ironDark', [-2.72 + i * 0.07, y, 1.36], { twin: true, turn: [0, -14, 0], bevel: 0.02 });
  body.slab([[0, 0.3], [0.26, 0], [0, -0.3], [-0.26, 0]], 0.12, 'accent', [-2.74, 2.34, 1.36], { twin: true, turn: [0, 76, 0], bevel: 0.03 });
  // breast plates
  body.slab([[-2.0, 1.2], [-2.75, 2.4], [-2.35, 3.7], [-1.7, 4.05], [-1.3, 4.0], [-1.3, 1.3]], 1.05, 'main', [0, 0, 1.9], { twin: true, turn: [0, -14, 0], bevel: 0.14 })
    .slab([[-2.16, 1.2], [-2.82, 2.2], [-2.74, 2.36], [-2.0, 1.4]], 1.1, 'second', [0, 0, 1.9], { twin: true, turn: [0, -14, 0], bevel: 0.04 })
    .slab([[-1.1, 0.2], [-1.8, 1.1], [-1.2, 1.5], [1.2, 1.5], [1.2, 0.2]], 0.5, 'main', [0, 0, 1.75], { twin: true, bevel: 0.1 });
  // seams, rivets, lamps of those who live on it
  for (let i = 0; i < 4; i++) body.box([0.08, 0.12, 0.12], 'lamp', [-2.02, 1.32, 1.45 + i * 0.24], { twin: true, bevel: 0 });
  // collar and head: small, deep between the shoulders
  body.slab([[-1.7, 3.6], [-2.2, 4.35], [-1.7, 4.75], [1.2, 5.0], [1.6, 3.8]], 0.42, 'ironDark', [0, 0, 1.15], { twin: true, turn: [-10, 0, 0], bevel: 0.1 })
    .slab([[-1.2, 3.6], [-1.95, 4.3], [-1.75, 4.95], [-0.9, 5.5], [0.5, 5.4], [0.9, 4.0]], 1.5, 'ironDark', [0, 0, 0], { bevel: 0.2 })
    .slab([[-1.5, 3.7], [-2.2, 4.0], [-2.25, 4.3], [-1.7, 4.42], [-1.0, 4.3], [-1.0, 3.7]], 0.95, 'gun', [0, 0, 0], { bevel: 0.08 })
    .ribs(5, [0.1, 0.36, 0.07], [0, 0, 0.16], 'ironDark', [-2.25, 4.1, 0])
    .slab([[-1.5, 4.84], [-2.3, 4.8], [-2.0, 5.14], [-0.9, 5.72], [-0.5, 5.5]], 0.66, 'second', [0, 0, 0.42], { twin: true, bevel: 0.07 }).slab([[-1.6, 3.9], [-2.16, 4.1], [-2.1, 4.5], [-1.0, 4.7], [-1.0, 3.9]], 0.3, 'second', [0, 0, 0.72], { twin: true, bevel: 0.06 })
    .slab([[-0.3, -0.02], [0.3, -0.14], [0.3, 0.08], [-0.16, 0.16]], 0.2, 'energy', [-2.04, 4.6, 0.42], { twin: true, turn: [0, 90, 0], bevel: 0.03 })
    .slab([[-1.8, 4.9], [-1.3, 5.9], [-0.2, 6.5], [0.3, 6.3], [-0.5, 5.3]], 0.2, 'accent', [0, 0, 0], { bevel: 0.05 });
  const horn: Vec[] = [[-0.8, 5.1, 0.6], [-0.9, 5.3, 1.35], [-1.25, 6.0, 1.95], [-2.0, 7.0, 1.75]];
  for (const [i, [thick, thin, paint]] of ([[0.42, 0.36, 'second'], [0.36, 0.27, 'second'], [0.27, 0.03, 'steel']] as const).entries()) body.bar(horn[i], horn[i + 1], thick, paint, true, thin);
  body.ball(0.36, 'second', horn[1], [1, 1, 1], { twin: true }).ball(0.28, 'accent', horn[2], [1, 1, 1], { twin: true });
  // shoulders like houses, with lit windows and rails
  body.slab([[-1.8, 2.5], [-2.2, 3.5], [-1.5, 4.7], [1.3, 4.9], [2.1, 3.7], [1.7, 2.5]], 2.5, 'main', [0, 0, 3.7], { twin: true, turn: [12, 0, 0], bevel: 0.34 })
    .slab([[-2.0, 2.36], [-2.3, 2.66], [2.1, 2.66], [1.8, 2.36]], 2.64, 'second', [0, 0, 3.68], { twin: true, turn: [12, 0, 0], bevel: 0.08 })
    .slab([[-2.1, 3.4], [-2.34, 3.5], [-1.62, 4.74], [-1.4, 4.7]], 1.7, 'second', [0, 0, 3.7], { twin: true, turn: [12, 0, 0], bevel: 0.06 }).slab([[-2.1, 3.6], [-2.42, 3.64], [-1.8, 4.68], [-1.5, 4.66]], 1.4, 'ironDark', [0, 0, 3.7], { twin: true, turn: [12, 0, 0], bevel: 0.03 })
    .slab([[-2.14, 3.66], [-2.5, 3.7], [-1.88, 4.72], [-1.6, 4.7]], 0.26, 'accent', [0, 0, 3.34], { twin: true, turn: [12, 0, 0], bevel: 0.02 }).slab([[-2.14, 3.66], [-2.5, 3.7], [-1.88, 4.72], [-1.6, 4.7]], 0.26, 'accent', [0, 0, 4.06], { twin: true, turn: [12, 0, 0], bevel: 0.02 })
    .slab([[-2.0, 3.2], [-2.34, 3.46], [-1.6, 4.82], [1.3, 5.0], [2.1, 3.7], [1.8, 3.2]], 0.3, 'ironDark', [0, 0, 4.86], { twin: true, turn: [12, 0, 0], bevel: 0.08 }).bolts(5, [-2.1, 3.0, 3.2], [-2.1, 2.75, 5.4], { radius: 0.06, twin: true, paint: 'gun' })
    .rod(0.95, 1.2, 'z', 'gun', [0, 3.2, 2.5], { twin: true });
  for (let i = 0; i < 7; i++) body.box([0.1, 0.13, 0.12], 'lamp', [-2.28, 2.98 + (i % 2) * 0.02, 2.85 + i * 0.26], { twin: true, turn: [12, 0, 0], bevel: 0 });
  for (const x of [-1.1, -0.3, 0.5]) body.spike(0.26, 1.15, 'second', [x, 5.05 - Math.abs(x) * 0.1, 4.75], [38, 0, 0]).spike(0.26, 1.15, 'second', [x, 5.05 - Math.abs(x) * 0.1, -4.75], [-38, 0, 0]);
  // chimneys and coolers behind
  for (const [x, z, high, r] of [[1.7, 1.5, 7.4, 0.42], [2.3, 2.5, 6.7, 0.34]] as const) {
    for (const side of [1, -1]) {
      body.rod(r, high - 3, 'y', 'rust', [x, (high + 3) / 2, z * side], { thin: r * 0.82 }).ring(r * 0.9, 0.09, 'y', 'ironDark', [x, high - 0.1, z * side]).ring(r, 0.07, 'y', 'accent', [x, high - 0.7, z * side]).rod(r * 0.7, 0.1, 'y', 'lava', [x, high - 0.02, z * side]);
    }
  }
  body.slab([[1.2, 3.8], [1.4, 6.2], [2.6, 5.6], [2.6, 3.6]], 1.6, 'ironDark', [0, 0, 0], { bevel: 0.1 }).ribs(5, [0.12, 2, 0.12], [0, 0, 0.3], 'lava', [1.28, 5.0, 0]);
  // an arm that grips the crater's edge
  const grip = new Part('grip');
  grip.ball(0.95, 'gun', [0, 2.5, 4.1]).bar([0, 2.4, 4.2], [-0.3, 0.5, 5.0], 0.72, 'ironDark', false, 0.6).bar([0.5, 2.4, 4.7], [0.2, 0.6, 5.5], 0.16, 'steel').bar([-0.6, 2.2, 4.0], [-0.9, 0.6, 4.8], 0.16, 'steel')
    .ball(0.85, 'gun', [-0.4, 0.3, 5.0]).ring(0.86, 0.12, 'z', 'accent', [-0.4, 0.3, 5.1]);
  const fore = new Part('fore', [-0.4, 0.5, 4.7], [0, -24, 6]);
  fore.slab([[0.7, -0.75], [0.9, 0.4], [0.2, 1.0], [-2.0, 0.85], [-2.6, 0.3], [-2.4, -0.6], [-1.2, -0.95]], 1.7, 'main', [0, 0, 0], { bevel: 0.2 }).slab([[0.1, 0.9], [-0.1, 1.25], [-1.8, 1.1], [-2.2, 0.75]], 1.1, 'second', [0, 0, 0], { bevel: 0.08 })
    .rod(0.62, 0.5, 'x', 'gun', [-2.7, -0.1, 0]).box([1.1, 0.7, 1.7], 'ironDark', [-3.3, -0.1, 0], { bevel: 0.16 }).ribs(3, [0.1, 0.1, 1.2], [0.3, 0, 0], 'lava', [-0.9, 1.24, 0]);
  for (const z of [-0.69, -0.23, 0.23, 0.69]) {
    fore.bar([-3.6, 0.1, z], [-4.4, 0.42, z * 1.3], 0.19, 'ironDark').rod(0.24, 0.34, 'z', 'gun', [-4.4, 0.42, z * 1.3]).bar([-4.4, 0.42, z * 1.3], [-4.95, -0.1, z * 1.4], 0.18, 'ironDark')
      .rod(0.2, 0.3, 'z', 'gun', [-4.95, -0.1, z * 1.4]).bar([-4.95, -0.1, z * 1.4], [-4.9, -1.0, z * 1.45], 0.2, 'second', false, 0.03);
  }
  fore.bar([-3.2, -0.3, -0.9], [-3.7, -0.2, -1.7], 0.22, 'ironDark').bar([-3.7, -0.2, -1.7], [-4.2, -1.0, -1.6], 0.2, 'second', false, 0.04);
  // and one that is a gun
  const gun = new Part('gun');
  gun.ball(0.95, 'gun', [0, 2.5, -4.1]).bar([0, 2.4, -4.2], [0.1, 0.9, -4.9], 0.72, 'ironDark', false, 0.6).bar([0.5, 2.4, -4.7], [0.5, 0.8, -5.4], 0.16, 'steel').ball(0.85, 'gun', [0, 0.8, -4.9]);
  const tube = new Part('tube', [-0.2, 0.75, -4.6], [0, 20, 4]);
  tube.lathe([[0, 1.5], [0.9, 1.5], [1.15, 1.2], [1.15, 0.1], [1.3, 0], [1.3, -0.5], [1.1, -0.6], [1.05, -1.9], [1.25, -2.0], [1.25, -2.3], [1.05, -2.4], [1.05, -3.2], [1.36, -3.3], [1.42, -4.0], [1.24, -4.15], [0.92, -4.15], [0.86, -3.0], [0, -3.0]], 'x', 'gun', [0, 0, 0])
    .rod(0.87, 0.1, 'x', 'coat', [-3.15, 0, 0]).ring(0.74, 0.09, 'x', 'ironDark', [-3.4, 0, 0]).rod(0.5, 0.2, 'x', 'lava', [-3.3, 0, 0]).rod(0.3, 0.2, 'x', 'energy', [-3.42, 0, 0]).ring(1.4, 0.1, 'x', 'accent', [-3.7, 0, 0]).ring(1.17, 0.08, 'x', 'lava', [-1.1, 0, 0]).ring(1.17, 0.08, 'x', 'lava', [-1.5, 0, 0])
    .slab([[1.3, 0.3], [1.2, 1.4], [-1.4, 1.45], [-2.1, 1.0], [-2.0, 0.3]], 1.5, 'main', [0, 0.2, 0], { bevel: 0.16 }).slab([[0.9, 1.5], [0.8, 1.85], [-1.0, 1.85], [-1.3, 1.5]], 0.7, 'second', [0, 0.1, 0], { bevel: 0.06 });
  for (let i = 0; i < 6; i++) tube.box([1.6, 0.22, 0.3], 'second', [-2.75, Math.sin(i * 1.047) * 1.16, Math.cos(i * 1.047) * 1.16], { turn: [-i * 60, 0, 0], bevel: 0.04 });
  const model = new Group().add(body, grip, fore, gun, tube);
  // guns of the common size show how large it is
  for (const [x, y, z, turn] of [[-0.5, 4.86, 3.5, 10], [-0.5, 4.86, -3.5, -10]]) {
    const made = UNITS.turret();
    made.position.set(x, y, z);
    made.rotation.y = (turn * Math.PI) / 180;
    made.scale.setScalar(0.42);
    model.add(made);
  }
  return model;
}
