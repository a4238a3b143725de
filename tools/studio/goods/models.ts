import { Group, LatheGeometry, OctahedronGeometry, Vector2 } from 'three';
import { Part, type Points, type Vec } from '../Part.ts';
import { UNITS } from '../figures/units.ts';
import { OUTFIT } from './outfit.ts';
import { WEAPONS } from './weapons.ts';

// What players win, buy and spend. All lie about (0, 0, 0) and are some 3 wide.
// "coat" and "coatDark" are the colour that a thing is ordered in; everything else has its own.

const RAD = Math.PI / 180;
const star = (size: number, inner = 0.42): Points =>
  Array.from({ length: 10 }, (_, i) => {
    const [angle, r] = [(i * Math.PI) / 5 + Math.PI / 2, i % 2 ? size * inner : size];
    return [Math.cos(angle) * r, Math.sin(angle) * r];
  });
const round = (size: number, sides: number, start = 0): Points =>
  Array.from({ length: sides }, (_, i) => [Math.cos((i / sides) * Math.PI * 2 + start) * size, Math.sin((i / sides) * Math.PI * 2 + start) * size]);
/** A round thing with flat facets. */
function cut(profile: Points, sides: number) {
  const geometry = new LatheGeometry(profile.map(([r, y]) => new Vector2(r, y)), sides).toNonIndexed();
  geometry.computeVertexNormals();
  return geometry;
}
const coin = (part: Part, at: Vec, turn: Vec, paint: 'gold' | 'coat' = 'gold') =>
  part.lathe([[0, -0.11], [0.98, -0.11], [1.05, -0.05], [1.05, 0.08], [0.98, 0.14], [0.84, 0.14], [0.8, 0.07], [0, 0.07]], 'y', paint, at, { turn });

function coins(part: Part) {
  for (const [i, [x, z]] of [[0, 0], [0.08, 0.03], [-0.05, 0.06], [0.04, -0.04]].entries()) coin(part, [x + 0.6, -1 + i * 0.27, z - 0.4], [0, i * 40, 0]);
  for (const [i, [x, z]] of [[0, 0], [0.07, -0.04]].entries()) coin(part, [x - 1.05, -1 + i * 0.27, z + 0.2], [0, i * 40, 0]);
  coin(part, [0.15, -0.35, 1.1], [68, 0, -12]);
  part.slab(star(0.5), 0.1, 'gold', [0.13, -0.31, 1.2], { turn: [-22, 0, -12], bevel: 0.03 });
}
function coinAlone(part: Part) {
  part.lathe([[0, -0.16], [1.4, -0.16], [1.5, -0.06], [1.5, 0.12], [1.4, 0.2], [1.2, 0.2], [1.14, 0.1], [0, 0.1]], 'z', 'gold', [0, 0, 0]).slab(star(0.92), 0.22, 'gold', [0, -0.03, 0.14], { bevel: 0.07 });
}
function token(part: Part) {
  part.plan(round(1.5, 6), 0.3, 'coat', [0, 0, 0], { turn: [90, 0, 0], bevel: 0.08 }).plan(round(1.18, 6), 0.1, 'coatDark', [0, 0, 0.26], { turn: [90, 0, 0], bevel: 0.02 })
    .slab(star(0.78), 0.2, 'silver', [0, 0, 0.38], { bevel: 0.07 });
}
function gem(part: Part) {
  part.put(cut([[0, -1.5], [0.75, -0.55], [1.3, 0.15], [1.3, 0.27], [0.95, 0.66], [0.72, 0.78], [0, 0.78]], 8), 'sapphire', [0, 0, 0], { turn: [14, 10, -14] });
}
function crystal(part: Part) {
  for (const [x, high, wide, tilt, z] of [[0, 1.5, 0.62, 0, 0], [-0.8, 0.95, 0.45, 24, 0.25], [0.82, 1.05, 0.46, -22, 0.1], [0.25, 0.7, 0.36, -8, 0.75]]) {
    part.put(cut([[0, -high], [wide * 0.8, -high * 0.9], [wide, high * 0.45], [0, high]], 6), 'gemstone', [x, high - 1.4, z], { turn: [0, x * 40, tilt] });
  }
  part.rock(0.7, 'ironDark', [0, -1.35, 0.1], 3, [1.9, 0.5, 1.2]);
}
function crate(part: Part) {
  part.box([2, 2, 2], 'woodDark', [0, 0, 0]);
  for (let i = -2; i <= 2; i++) {
    part.box([0.36, 1.9, 0.1], 'wood', [i * 0.385, 0, 1], { twin: true, bevel: 0.03 }).box([0.1, 1.9, 0.36], 'wood', [-1, 0, i * 0.385], { bevel: 0.03 }).box([0.36, 0.1, 1.9], 'wood', [i * 0.385, 1, 0], { bevel: 0.03 });
  }
  for (const y of [-0.94, 0.94]) part.box([2.25, 0.3, 0.18], 'wood', [0, y, 1.05], { bevel: 0.04 }).box([0.18, 0.3, 2.25], 'wood', [-1.05, y, 0], { bevel: 0.04 });
  part.box([0.3, 1.7, 0.16], 'wood', [-0.95, 0, 1.05], { bevel: 0.04 }).box([0.3, 1.7, 0.16], 'wood', [0.95, 0, 1.05], { bevel: 0.04 })
    .box([2.2, 0.28, 0.14], 'wood', [0, 0, 1.06], { turn: [0, 0, 42], bevel: 0.04 });
  for (const y of [-1, 1]) {
    for (const x of [-1, 1]) part.box([0.42, 0.42, 0.08], 'iron', [x * 0.95, y * 0.95, 1.14], { bevel: 0.02 }).ball(0.06, 'silver', [x * 0.95, y * 0.95, 1.2]);
    for (const z of [-1, 1]) part.box([0.08, 0.42, 0.42], 'iron', [-1.14, y * 0.95, z * 0.95], { bevel: 0.02 });
  }
}
/** An army's case: painted steel with ribs, latches and a handle. */
function supply(part: Part) {
  part.box([2.9, 1.25, 1.8], 'coat', [0, -0.35, 0], { bevel: 0.1 }).box([2.98, 0.5, 1.88], 'coat', [0, 0.6, 0], { bevel: 0.1 }).box([2.92, 0.1, 1.82], 'ironDark', [0, 0.3, 0]);
  part.ribs(4, [0.14, 1.1, 0.1], [0.78, 0, 0], 'coatDark', [0, -0.38, 0.92]).ribs(3, [0.1, 1.1, 0.14], [0, 0, 0.6], 'coatDark', [-1.46, -0.38, 0]);
  for (const x of [-0.78, 0.78]) part.box([0.34, 0.62, 0.14], 'silver', [x, 0.32, 0.98], { bevel: 0.03 }).box([0.18, 0.2, 0.1], 'ironDark', [x, 0.24, 1.07]);
  part.slab(star(0.42), 0.08, 'white', [0, -0.38, 0.98], { bevel: 0.02 }).bar([-0.5, 1.05, 0], [0.5, 1.05, 0], 0.1, 'ironDark').bar([-0.5, 0.8, 0], [-0.5, 1.05, 0], 0.09, 'iron').bar([0.5, 0.8, 0], [0.5, 1.05, 0], 0.09, 'iron');
  for (const x of [-1.4, 1.4]) part.box([0.24, 0.3, 1.96], 'iron', [x, -0.85, 0], { bevel: 0.04 });
}
const lid = (size: number): Points => [...Array.from({ length: 11 }, (_, i): [number, number] => [Math.cos(i * 18 * RAD) * size, Math.sin(i * 18 * RAD) * size * 0.78])];
/** A chest with golden bands; its lid turns about its back edge. */
function chest(part: Part, open = 0) {
  part.box([3, 1.35, 1.9], 'coat', [0, -0.55, 0], { bevel: 0.06 }).box([2.7, 0.1, 1.6], 'ironDark', [0, 0.12, 0]);
  for (const x of [-1.32, 1.32]) part.box([0.36, 1.45, 2.04], 'gold', [x, -0.55, 0], { bevel: 0.05 });
  part.box([3.06, 0.2, 2.02], 'gold', [0, 0.06, 0], { bevel: 0.04 }).box([3.06, 0.2, 2.02], 'gold', [0, -1.18, 0], { bevel: 0.04 });
  for (const y of [-0.98, -0.35]) part.box([2.4, 0.04, 0.04], 'coatDark', [0, y + 0.1, 0.96], { bevel: 0 });
  const top = new Part('lid', [0, 0.18, -0.95], [-open, 0, 0]);
  top.slab(lid(0.95), 2.96, 'coat', [0, 0, 0.95], { turn: [0, 90, 0], bevel: 0.05 });
  for (const x of [-1.32, 1.32]) top.slab(lid(1.03), 0.36, 'gold', [x, 0, 0.95], { turn: [0, 90, 0], bevel: 0.04 });
  top.box([3.06, 0.16, 2.02], 'gold', [0, 0.04, 0.95], { bevel: 0.04 }).box([0.62, 0.76, 0.2], 'silver', [0, -0.12, 1.98], { bevel: 0.06 }).rod(0.11, 0.1, 'z', 'ironDark', [0, -0.04, 2.08]).box([0.08, 0.24, 0.1], 'ironDark', [0, -0.2, 2.08]);
  // one piece for the camera: what its lid holds moves over
  top.updateMatrixWorld(true);
  for (const mesh of top.meshes()) {
    mesh.applyMatrix4(top.matrix);
    part.add(mesh);
  }
}
function chestOpen(part: Part) {
  chest(part, 68);
  part.ball(1, 'gold', [0, 0.02, 0], [1.2, 0.3, 0.72]);
  for (let i = 0; i < 34; i++) {
    const [x, z] = [((i * 0.618) % 1 - 0.5) * 2.1, ((i * 0.381) % 1 - 0.5) * 1.3];
    part.rod(0.32, 0.1, 'y', 'gold', [x, 0.4 - x * x * 0.16 - z * z * 0.3, z], { turn: [((i * 37) % 60) - 20, 0, ((i * 53) % 60) - 30] });
  }
}
function shell(part: Part) {
  for (const [x, z, tilt] of [[0.75, -0.5, -6], [-0.75, -0.35, 7], [0.05, 0.6, 0]]) {
    const place = { turn: [0, 0, tilt] as Vec };
    part.lathe([[0, -1.5], [0.52, -1.5], [0.54, -1.38], [0.46, -1.32], [0.46, 0.3], [0.4, 0.42], [0, 0.42]], 'y', 'brass', [x, 0, z], place)
      .lathe([[0, 0.4], [0.4, 0.4], [0.42, 0.6], [0.39, 0.95], [0.25, 1.4], [0.1, 1.66], [0, 1.7]], 'y', 'iron', [x, 0, z], place)
      .lathe([[0.42, 0.5], [0.44, 0.52], [0.44, 0.66], [0.42, 0.68]], 'y', 'copper', [x, 0, z], place).lathe([[0.33, 1.2], [0.31, 1.24], [0.23, 1.46], [0.2, 1.5]], 'y', 'coat', [x, 0, z], place);
  }
}
function ammo(part: Part) {
  part.box([2.6, 1.2, 1.5], 'coat', [0, -0.8, 0], { bevel: 0.06 }).box([2.72, 0.16, 1.62], 'coatDark', [0, -0.2, 0]).box([1.2, 0.5, 0.06], 'accent', [0, -0.85, 0.77]).ribs(2, [0.16, 1.2, 0.1], [2.2, 0, 0], 'coatDark', [0, -0.8, 0.76]);
  for (let i = 0; i < 10; i++) {
    const [x, z] = [((i % 5) - 2) * 0.48, i < 5 ? -0.3 : 0.3];
    part.rod(0.19, 1.1, 'y', 'brass', [x, 0.25, z]).lathe([[0.19, 0], [0.17, 0.25], [0.06, 0.52], [0, 0.55]], 'y', 'copper', [x, 0.8, z]);
  }
}
function medal(part: Part) {
  for (const [x, paint] of [[-0.44, 'coat'], [-0.15, 'white'], [0.15, 'white'], [0.44, 'coat']] as const) part.box([0.3, 1.2, 0.14], paint, [x, 1.0, 0], { bevel: 0.03 });
  part.box([1.35, 0.2, 0.26], 'gold', [0, 1.62, 0]).box([1.2, 0.16, 0.24], 'gold', [0, 0.38, 0])
    .lathe([[0, -0.12], [1.05, -0.12], [1.12, -0.04], [1.12, 0.08], [1.02, 0.15], [0.86, 0.15], [0.82, 0.06], [0, 0.06]], 'z', 'gold', [0, -0.72, 0])
    .lathe([[0, 0], [0.8, 0], [0.8, 0.05], [0, 0.05]], 'z', 'coat', [0, -0.72, 0.05]).slab(star(0.74), 0.24, 'gold', [0, -0.74, 0.12], { bevel: 0.09 });
}
function engine(part: Part) {
  part.box([2.0, 1.1, 1.1], 'iron', [0, -0.35, 0]).box([1.9, 0.4, 0.8], 'ironDark', [0, -1.0, 0]).box([1.7, 0.4, 0.62], 'coat', [0, 0.5, 0.52], { twin: true, turn: [32, 0, 0], bevel: 0.1 })
    .ribs(7, [0.08, 0.12, 0.5], [0.23, 0, 0], 'silver', [0, 0.7, 0.64], { twin: true, turn: [32, 0, 0] }).rod(0.5, 0.3, 'y', 'silver', [0, 1.0, 0]).rod(0.42, 0.12, 'y', 'ironDark', [0, 1.2, 0])
    .rod(0.42, 0.16, 'x', 'silver', [-1.12, -0.5, 0]).rod(0.26, 0.18, 'x', 'silver', [-1.12, 0.15, 0.38]).rod(0.26, 0.18, 'x', 'silver', [-1.12, 0.15, -0.38]).ring(0.43, 0.05, 'x', 'rubber', [-1.16, -0.5, 0]);
  for (const x of [-0.75, -0.25, 0.25, 0.75]) part.bar([x, 0.1, 0.6], [x + 0.08, -0.35, 0.95], 0.13, 'copper', true).bar([x + 0.08, -0.35, 0.95], [x + 0.3, -0.6, 0.98], 0.13, 'copper', true);
  part.bar([-0.6, -0.62, 0.98], [1.35, -0.72, 0.98], 0.17, 'copper', true);
}
function chip(part: Part) {
  part.box([2.7, 0.22, 2.7], 'coat', [0, 0, 0], { bevel: 0.05 }).box([1.7, 0.26, 1.7], 'ironDark', [0, 0.2, 0]).box([1.15, 0.12, 1.15], 'silver', [0, 0.37, 0]).box([0.5, 0.05, 0.5], 'energy', [0, 0.44, 0]);
  for (let i = -4; i <= 4; i++) {
    part.box([0.16, 0.1, 0.34], 'gold', [i * 0.28, -0.04, 1.45], { twin: true, bevel: 0 }).box([0.34, 0.1, 0.16], 'gold', [-1.45, -0.04, i * 0.28], { bevel: 0 }).box([0.34, 0.1, 0.16], 'gold', [1.45, -0.04, i * 0.28], { bevel: 0 });
  }
  for (const [x, z] of [[-1.05, 1.05], [1.05, 1.05], [-1.05, -1.05], [1.05, -1.05]]) part.rod(0.1, 0.06, 'y', 'gold', [x, 0.12, z]);
}
function book(part: Part) {
  part.box([2.1, 0.14, 2.9], 'coat', [0, 0.36, 0], { bevel: 0.05 }).box([2.1, 0.14, 2.9], 'coat', [0, -0.36, 0], { bevel: 0.05 }).box([1.9, 0.6, 2.7], 'paper', [0.02, 0, 0], { bevel: 0.02 })
    .rod(0.43, 2.9, 'z', 'coat', [-0.95, 0, 0]).slab(star(0.52), 0.1, 'gold', [0.05, 0.44, 0], { turn: [-90, 0, 0], bevel: 0.03 })
    .box([1.6, 0.05, 0.08], 'gold', [0.08, 0.44, 1.1], { bevel: 0 }).box([1.6, 0.05, 0.08], 'gold', [0.08, 0.44, -1.1], { bevel: 0 }).box([0.3, 0.04, 0.7], 'accent', [0.6, 0.1, 1.45], { bevel: 0 });
}
function battery(part: Part) {
  part.rod(0.86, 2.4, 'y', 'coat', [0, -0.1, 0]).lathe([[0.88, -1.42], [0.9, -1.36], [0.9, -1.0], [0.87, -0.96]], 'y', 'silver', [0, 0, 0]).lathe([[0.87, 0.8], [0.9, 0.84], [0.9, 1.14], [0.8, 1.22], [0, 1.22]], 'y', 'silver', [0, 0, 0]).rod(0.34, 0.3, 'y', 'silver', [0, 1.34, 0]);
  part.slab([[0.1, 0.72], [-0.42, -0.1], [-0.05, -0.1], [-0.16, -0.76], [0.42, 0.14], [0.06, 0.14], [0.3, 0.72]], 0.2, 'accent', [0, -0.1, 0.86], { bevel: 0.04 });
}
function ticket(part: Part) {
  const edge: Points = [[-1.6, -0.85], [-1.6, -0.22], [-1.4, 0], [-1.6, 0.22], [-1.6, 0.85], [1.6, 0.85], [1.6, 0.22], [1.4, 0], [1.6, -0.22], [1.6, -0.85]];
  part.slab(edge, 0.14, 'paper', [0.16, 0.34, -0.24], { turn: [0, 0, 12], bevel: 0.03 }).slab(edge, 0.16, 'coat', [0, 0, 0], { bevel: 0.03 }).box([2.3, 1.3, 0.03], 'coatDark', [-0.06, 0, 0.08], { bevel: 0 }).box([2.14, 1.14, 0.05], 'coat', [-0.06, 0, 0.08], { bevel: 0 })
    .slab(star(0.52), 0.12, 'gold', [-0.06, -0.02, 0.13], { bevel: 0.04 });
  for (let i = -2; i <= 2; i++) part.box([0.05, 0.16, 0.04], 'white', [1.2, i * 0.32, 0.09], { bevel: 0 });
}
const ingot: Points = [[-0.62, -0.3], [-0.44, 0.3], [0.44, 0.3], [0.62, -0.3]];
function ingots(part: Part) {
  for (const [x, y, turn] of [[-0.72, -0.55, 0], [0.72, -0.55, 0], [0, 0.12, 0]]) part.slab(ingot, 2.5, 'metal', [x, y, 0], { turn: [0, turn, 0], bevel: 0.05 }).box([0.5, 0.04, 1.3], 'metal', [x, y + 0.32, 0], { bevel: 0.01 });
}
function medkit(part: Part) {
  part.box([2.9, 1.9, 1.2], 'white', [0, -0.25, 0], { bevel: 0.16 }).box([2.94, 0.08, 1.24], 'iron', [0, 0.12, 0]).box([0.36, 1.1, 0.1], 'red', [0, -0.35, 0.62], { bevel: 0.03 }).box([1.1, 0.36, 0.1], 'red', [0, -0.35, 0.62], { bevel: 0.03 });
  for (const x of [-1, 1]) part.box([0.3, 0.42, 0.12], 'silver', [x, 0.12, 0.64], { bevel: 0.03 });
  part.bar([-0.6, 0.7, 0], [-0.6, 1.1, 0], 0.1, 'ironDark').bar([0.6, 0.7, 0], [0.6, 1.1, 0], 0.1, 'ironDark').bar([-0.66, 1.12, 0], [0.66, 1.12, 0], 0.13, 'ironDark');
}
function bolt(part: Part) {
  part.slab([[0.35, 1.7], [-0.95, -0.15], [-0.12, -0.15], [-0.5, -1.7], [0.95, 0.4], [0.14, 0.4], [0.9, 1.7]], 0.5, 'spark', [0, 0, 0], { bevel: 0.12 });
}
function key(part: Part) {
  part.ring(0.62, 0.2, 'z', 'metal', [0, 1.0, 0]).rod(0.17, 2.2, 'y', 'metal', [0, -0.65, 0]).rod(0.27, 0.16, 'y', 'metal', [0, 0.28, 0]).rod(0.23, 0.12, 'y', 'metal', [0, 0.06, 0])
    .box([0.7, 0.24, 0.2], 'metal', [0.4, -1.56, 0], { bevel: 0.04 }).box([0.5, 0.22, 0.2], 'metal', [0.34, -1.14, 0], { bevel: 0.04 }).ball(0.26, 'coat', [0, 1.0, 0], [1, 1, 0.6]).ball(0.2, 'metal', [0, 1.82, 0]);
}
function fuel(part: Part) {
  part.slab([[-1.05, -1.5], [-1.05, 0.95], [-0.7, 1.25], [1.05, 1.25], [1.05, -1.5]], 0.95, 'coat', [0, 0, 0], { bevel: 0.14 }).box([2.16, 0.08, 0.06], 'coatDark', [0, -0.2, 0.47], { turn: [0, 0, 48] }).box([2.16, 0.08, 0.06], 'coatDark', [0, -0.2, 0.47], { turn: [0, 0, -48] })
    .rod(0.25, 0.42, 'y', 'ironDark', [-0.82, 1.36, 0], { turn: [0, 0, 35] }).rod(0.3, 0.18, 'y', 'accent', [-0.98, 1.58, 0], { turn: [0, 0, 35] });
  for (const z of [-0.25, 0, 0.25]) part.bar([-0.2, 1.55, z], [0.8, 1.55, z], 0.075, 'coat');
  for (const x of [-0.2, 0.8]) part.box([0.14, 0.4, 0.66], 'coat', [x, 1.38, 0]);
  part.ring(0.36, 0.06, 'z', 'white', [0, -0.2, 0.5]);
}
function cash(part: Part) {
  for (const [y, turn] of [[-0.62, 8], [-0.1, -5], [0.42, 3]]) {
    part.box([3, 0.46, 1.5], 'paper', [0, y, 0], { turn: [0, turn, 0], bevel: 0.03 }).box([3.03, 0.1, 1.53], 'note', [0, y + 0.2, 0], { turn: [0, turn, 0], bevel: 0.03 }).box([0.6, 0.5, 1.56], 'accent', [0, y, 0], { turn: [0, turn, 0], bevel: 0.02 });
  }
  for (const x of [-0.95, 0.95]) part.rod(0.32, 0.03, 'y', 'paper', [x, 0.69, 0]);
}
function hourglass(part: Part) {
  for (const y of [-1.5, 1.5]) part.rod(1.05, 0.24, 'y', 'coat', [0, y, 0]).ring(1.02, 0.07, 'y', 'gold', [0, y * 0.92, 0]);
  for (const angle of [45, 135, 225, 315]) part.bar([Math.cos(angle * RAD) * 0.88, -1.4, Math.sin(angle * RAD) * 0.88], [Math.cos(angle * RAD) * 0.88, 1.4, Math.sin(angle * RAD) * 0.88], 0.09, 'gold');
  part.lathe([[0, -1.35], [0.72, -1.35], [0.74, -0.9], [0.5, -0.4], [0.1, 0]], 'y', 'sand', [0, 0, 0]).lathe([[0.1, 0], [0.5, 0.4], [0.7, 0.75], [0, 0.78]], 'y', 'sand', [0, 0, 0]).lathe([[0.7, 0.78], [0.75, 1.0], [0.72, 1.36]], 'y', 'ice', [0, 0, 0]);
}
function card(part: Part) {
  part.box([3, 1.95, 0.12], 'coat', [0, 0, 0], { bevel: 0.05 }).box([3.02, 0.4, 0.14], 'coatDark', [0, 0.7, 0], { bevel: 0.04 }).box([0.95, 1.05, 0.04], 'paper', [-0.85, -0.15, 0.07], { bevel: 0 })
    .ball(0.24, 'skin', [-0.85, 0.02, 0.1], [1, 1, 0.3]).ball(0.38, 'dark', [-0.85, -0.52, 0.1], [1, 0.55, 0.25]);
  for (const [y, wide] of [[0.2, 1.3], [-0.1, 1.3], [-0.4, 0.8]]) part.box([wide, 0.12, 0.04], 'white', [0.55 - (1.3 - wide) / 2, y, 0.07], { bevel: 0 });
  part.slab(star(0.17), 0.05, 'gold', [1.15, 0.7, 0.09], { bevel: 0.01 });
}
function flag(part: Part) {
  part.bar([-1.1, -1.7, 0], [-1.1, 1.65, 0], 0.09, 'silver').ball(0.17, 'gold', [-1.1, 1.74, 0]);
  for (let i = 0; i < 12; i++) {
    const [x, z] = [-0.95 + i * 0.205, Math.sin(i * 0.62) * 0.2];
    part.box([0.24, 1.55, 0.09], 'coat', [x, 0.72 - i * 0.02, z], { turn: [0, -Math.cos(i * 0.62) * 30, 0], bevel: 0 });
  }
  // arrows: a star on red would be some country's flag
  for (const x of [-0.25, 0.3]) part.slab([[-0.36, 0.46], [-0.08, 0.46], [0.24, 0], [-0.08, -0.46], [-0.36, -0.46], [-0.04, 0]], 0.08, 'white', [x, 0.66, 0.22], { bevel: 0.02 });
}
function flare(part: Part) {
  part.slab([[-0.3, -1.5], [-0.45, 0.1], [0.28, 0.1], [0.22, -0.3], [0.1, -1.5]], 0.42, 'ironDark', [0.6, -0.1, 0], { turn: [0, 0, 18], bevel: 0.08 }).rod(0.36, 2.1, 'x', 'coat', [-0.1, 0.42, 0]).rod(0.42, 0.5, 'x', 'silver', [-1.2, 0.42, 0]).rod(0.3, 0.52, 'x', 'soot', [-1.22, 0.42, 0])
    .box([1.3, 0.3, 0.4], 'iron', [0.35, 0.1, 0]).ring(0.26, 0.06, 'z', 'iron', [0.12, -0.25, 0]).rod(0.2, 0.8, 'x', 'red', [0.6, 1.15, 0.1], { turn: [0, 0, 20] }).rod(0.21, 0.2, 'x', 'brass', [1.02, 1.3, 0.1], { turn: [0, 0, 20] });
}
function ration(part: Part) {
  part.rod(1.15, 1.9, 'y', 'silver', [0, -0.3, 0]).rod(1.17, 1.2, 'y', 'coat', [0, -0.3, 0]).ring(1.12, 0.08, 'y', 'silver', [0, 0.62, 0]).rod(1.05, 0.12, 'y', 'lava', [0, 0.6, 0]).lathe([[0, 0], [1.1, 0], [1.12, 0.06], [0, 0.06]], 'y', 'silver', [0, 1.35, -0.95], { turn: [72, 0, 0] })
    .slab(star(0.5), 0.1, 'white', [0, -0.3, 1.17], { bevel: 0.02 });
}
function bottle(part: Part) {
  part.lathe([[0, -1.7], [0.66, -1.7], [0.72, -1.6], [0.72, 0.1], [0.6, 0.5], [0.27, 0.85], [0.25, 1.4], [0.3, 1.42], [0.3, 1.56], [0, 1.56]], 'y', 'bottle', [0, 0, 0]).lathe([[0.27, 0.95], [0.3, 1], [0.32, 1.66], [0.2, 1.74], [0, 1.74]], 'y', 'gold', [0, 0, 0]).rod(0.74, 0.95, 'y', 'paper', [0, -0.7, 0]).slab(star(0.34), 0.1, 'coat', [0, -0.7, 0.74], { bevel: 0.02 });
}
function gears(part: Part) {
  const gear = (x: number, y: number, z: number, r: number, teeth: number, paint: 'metal' | 'coat', start: number) => {
    part.lathe([[r * 0.36, -0.24], [r * 0.94, -0.24], [r * 0.94, 0.24], [r * 0.8, 0.24], [r * 0.76, 0.12], [r * 0.5, 0.12], [r * 0.46, 0.26], [r * 0.34, 0.26]], 'z', paint, [x, y, z]);
    for (let i = 0; i < teeth; i++) {
      const angle = (i / teeth) * 360 + start;
      part.box([r * 0.3, (r * 2.9) / teeth, 0.46], paint, [x + Math.cos(angle * RAD) * r * 1.03, y + Math.sin(angle * RAD) * r * 1.03, z], { turn: [0, 0, angle], bevel: 0.04 });
    }
  };
  gear(-0.45, -0.35, 0, 1.05, 10, 'metal', 0);
  gear(0.9, 0.95, -0.1, 0.66, 8, 'coat', 12);
}
function badge(part: Part) {
  part.slab([[0, 1.55], [1.2, 1.15], [1.15, -0.2], [0.7, -1.1], [0, -1.6], [-0.7, -1.1], [-1.15, -0.2], [-1.2, 1.15]], 0.3, 'gold', [0, 0, 0], { bevel: 0.1 })
    .slab([[0, 1.3], [0.98, 0.98], [0.95, -0.15], [0.58, -0.92], [0, -1.32], [-0.58, -0.92], [-0.95, -0.15], [-0.98, 0.98]], 0.16, 'coat', [0, 0, 0.16], { bevel: 0.04 });
  for (const y of [-0.75, -0.3]) part.slab([[-0.62, 0.18], [0, -0.2], [0.62, 0.18], [0.62, 0.42], [0, 0.04], [-0.62, 0.42]], 0.16, 'gold', [0, y, 0.26], { bevel: 0.03 });
  part.slab(star(0.42), 0.18, 'gold', [0, 0.62, 0.26], { bevel: 0.05 });
}
function shield(part: Part) {
  const edge = (s: number): Points => [[0, 1.6], [0.6, 1.32], [1.3, 1.2], [1.25, 0], [0.85, -0.95], [0, -1.65], [-0.85, -0.95], [-1.25, 0], [-1.3, 1.2], [-0.6, 1.32]].map(([x, y]) => [x * s, y * s]);
  part.slab(edge(1), 0.36, 'silver', [0, 0, 0], { bevel: 0.12 }).slab(edge(0.8), 0.18, 'coat', [0, 0, 0.2], { bevel: 0.05 }).box([0.22, 2.1, 0.14], 'silver', [0, -0.05, 0.28], { bevel: 0.04 }).box([1.7, 0.22, 0.14], 'silver', [0, 0.35, 0.28], { bevel: 0.04 });
}
/** What a new hero stands on: its rim glows in the colour of his quality. */
function pedestal(part: Part) {
  part.lathe([[0, -0.62], [2.62, -0.62], [2.78, -0.5], [2.78, 0], [2.64, 0.12], [0, 0.12]], 'y', 'ironDark', [0, 0, 0])
    .lathe([[2.2, 0.1], [2.6, 0.1], [2.6, 0.2], [2.5, 0.26], [2.3, 0.26], [2.2, 0.2]], 'y', 'gemstone', [0, 0, 0]).lathe([[0, 0], [2.2, 0], [2.2, 0.2], [2.1, 0.24], [0, 0.24]], 'y', 'iron', [0, 0, 0]).ring(1.4, 0.03, 'y', 'metal', [0, 0.24, 0]);
  for (let i = 0; i < 16; i++) {
    const at = (i + 0.5) * Math.PI / 8;
    part.box([0.16, 0.34, 0.62], i % 2 ? 'coat' : 'iron', [Math.cos(at) * 2.76, -0.25, Math.sin(at) * 2.76], { turn: [0, -at * 180 / Math.PI, 0], bevel: 0.05 });
  }
}
function trophy(part: Part) {
  part.lathe([[0, -0.5], [0.2, -0.5], [0.3, -0.3], [0.85, 0.1], [1.08, 0.75], [1.14, 1.5], [1.22, 1.6], [1.06, 1.6], [0.98, 0.8], [0, 0.7]], 'y', 'gold', [0, 0, 0]).lathe([[0.5, -1.15], [0.24, -1.0], [0.18, -0.7], [0.26, -0.45]], 'y', 'gold', [0, 0, 0]).box([1.3, 0.5, 1.3], 'coat', [0, -1.4, 0], { bevel: 0.05 }).box([0.8, 0.24, 0.06], 'gold', [0, -1.4, 0.67])
    .ring(0.5, 0.11, 'z', 'gold', [-1.2, 0.85, 0]).ring(0.5, 0.11, 'z', 'gold', [1.2, 0.85, 0]).slab(star(0.4), 0.14, 'coat', [0, 0.85, 1.05], { bevel: 0.04, turn: [-8, 0, 0] });
}
function orders(part: Part) {
  part.box([2.1, 2.8, 0.1], 'wood', [0, 0, -0.08], { bevel: 0.04 }).box([1.85, 2.4, 0.06], 'paper', [0, -0.08, 0.03], { bevel: 0 }).box([0.9, 0.3, 0.2], 'silver', [0, 1.28, 0.06], { bevel: 0.05 }).rod(0.62, 0.1, 'z', 'gold', [0.5, -0.85, 0.12], { sides: 12 }).slab(star(0.36), 0.1, 'coatDark', [0.5, -0.86, 0.18], { bevel: 0.03 });
  for (const [y, wide] of [[0.75, 1.4], [0.45, 1.4], [0.15, 1.4], [-0.15, 0.9]]) part.box([wide, 0.09, 0.03], 'ironDark', [(wide - 1.4) / 2, y, 0.07], { bevel: 0 });
}
function gift(part: Part) {
  part.box([2.4, 1.7, 2.4], 'coat', [0, -0.55, 0], { bevel: 0.06 }).box([2.6, 0.5, 2.6], 'coat', [0, 0.5, 0], { bevel: 0.06 });
  for (const size of [[0.46, 1.74, 2.46], [2.46, 1.74, 0.46]] as Vec[]) part.box(size, 'gold', [0, -0.55, 0], { bevel: 0.02 });
  for (const size of [[0.5, 0.54, 2.66], [2.66, 0.54, 0.5]] as Vec[]) part.box(size, 'gold', [0, 0.5, 0], { bevel: 0.02 });
  for (const side of [-1, 1]) part.ring(0.38, 0.14, 'z', 'gold', [side * 0.46, 1.08, 0], { turn: [0, 0, side * 24] });
  part.ball(0.22, 'gold', [0, 0.92, 0.05]);
}
function barrel(part: Part) {
  part.rod(1.1, 2.8, 'y', 'coat', [0, 0, 0], { sides: 36 });
  for (const y of [-1.3, -0.45, 0.45, 1.3]) part.ring(1.12, 0.07, 'y', 'coatDark', [0, y, 0]);
  part.rod(0.2, 0.14, 'y', 'silver', [-0.5, 1.42, 0.3]).box([0.9, 0.9, 0.06], 'accent', [0, 0, 1.12], { turn: [0, 0, 45] }).slab([[0.05, 0.3], [-0.2, -0.04], [-0.02, -0.04], [-0.08, -0.3], [0.2, 0.06], [0.02, 0.06], [0.14, 0.3]], 0.06, 'soot', [0, 0, 1.16], { bevel: 0.01 });
}
function core(part: Part) {
  part.ball(0.8, 'energy', [0, 0, 0]).ring(1.3, 0.17, 'y', 'coat', [0, 0, 0], { turn: [18, 0, 22] }).ring(1.3, 0.13, 'x', 'silver', [0, 0, 0], { turn: [0, 24, 0] });
  for (const y of [-1, 1]) part.lathe([[0, 0], [0.7, 0], [0.62, 0.26], [0.3, 0.5], [0, 0.5]], 'y', 'coat', [0, y * 0.95, 0], { turn: [y < 0 ? 180 : 0, 0, 0] });
}
function starAlone(part: Part) {
  part.slab(star(1.7, 0.48), 0.62, 'gold', [0, 0, 0], { bevel: 0.24 });
}
function bricks(part: Part) {
  for (const [x, y, z, turn] of [[-0.7, -0.7, 0, 4], [0.75, -0.7, 0.1, -6], [0, 0, 0, 12]]) part.box([1.35, 0.6, 2.2], 'coat', [x, y, z], { turn: [0, turn, 0], bevel: 0.05 }).box([0.9, 0.04, 0.26], 'coatDark', [x, y + 0.31, z], { turn: [0, turn, 0], bevel: 0 });
  part.put(new OctahedronGeometry(0.45), 'energy', [0, 0.72, 0], { turn: [0, 20, 0] });
}
function wrench(part: Part) {
  const steel = (turn: number, z: number) => part.slab([[-0.2, -1.0], [-0.2, 0.8], [-0.62, 1.1], [-0.62, 1.7], [-0.24, 1.5], [-0.2, 1.2], [0.2, 1.2], [0.24, 1.5], [0.62, 1.7], [0.62, 1.1], [0.2, 0.8], [0.2, -1.0]], 0.26, 'silver', [0, 0, z], { turn: [0, 0, turn], bevel: 0.07 });
  steel(-38, 0).rod(0.26, 1.2, 'y', 'coat', [-0.72, -0.95, 0], { turn: [0, 0, -38] });
  part.rod(0.15, 2.3, 'y', 'wood', [0.3, -0.4, 0.3], { turn: [0, 0, 38] }).box([1.3, 0.55, 0.55], 'iron', [-0.5, 0.85, 0.3], { turn: [0, 0, 38], bevel: 0.08 });
}
function plane(part: Part) {
  part.rod(0.62, 1.4, 'y', 'coat', [0, -0.6, 0]).ring(0.62, 0.1, 'y', 'silver', [0, 0.1, 0]).lathe([[0.62, 0], [0.5, 0.6], [0.2, 1.2], [0, 1.35]], 'y', 'red', [0, 0.1, 0]).lathe([[0.5, -0.4], [0.34, 0]], 'y', 'iron', [0, -1.3, 0]);
  for (const angle of [0, 90, 180, 270]) part.slab([[0.55, -0.2], [1.25, -1.1], [1.25, -1.5], [0.55, -1.2]], 0.12, 'red', [0, 0, 0], { turn: [0, angle + 30, 0], bevel: 0.03 });
}

/** Models, each with its camera. */
export type Things = Record<string, [build: (part: Part) => void, { yaw: number; pitch: number; turn?: number; room?: number }]>;
const THINGS: Things = {
  ...WEAPONS, ...OUTFIT,
  coins: [coins, { yaw: 12, pitch: 24 }], coin: [coinAlone, { yaw: 22, pitch: 6 }], token: [token, { yaw: 20, pitch: 8 }], gem: [gem, { yaw: 10, pitch: 16 }], crystal: [crystal, { yaw: 10, pitch: 12 }],
  crate: [crate, { yaw: 32, pitch: 24 }], supply: [supply, { yaw: 30, pitch: 24 }], chest: [(part) => chest(part), { yaw: 30, pitch: 20 }], chestopen: [chestOpen, { yaw: 26, pitch: 26 }],
  shell: [shell, { yaw: 10, pitch: 14 }], ammo: [ammo, { yaw: 30, pitch: 26 }], medal: [medal, { yaw: 20, pitch: 6 }], engine: [engine, { yaw: 38, pitch: 22 }], chip: [chip, { yaw: 36, pitch: 46 }],
  book: [book, { yaw: -42, pitch: 42 }], battery: [battery, { yaw: 6, pitch: 18, turn: -14 }], ticket: [ticket, { yaw: 18, pitch: 10, turn: 12 }], ingots: [ingots, { yaw: 42, pitch: 28 }], medkit: [medkit, { yaw: 26, pitch: 18 }],
  bolt: [bolt, { yaw: 22, pitch: 6 }], key: [key, { yaw: 18, pitch: 6, turn: -38 }], fuel: [fuel, { yaw: 30, pitch: 14 }], cash: [cash, { yaw: 32, pitch: 32 }], hourglass: [hourglass, { yaw: 12, pitch: 12, turn: -10 }],
  card: [card, { yaw: 20, pitch: 8, turn: 8 }], flag: [flag, { yaw: 12, pitch: 6 }], flare: [flare, { yaw: 18, pitch: 8 }], ration: [ration, { yaw: 16, pitch: 26 }], bottle: [bottle, { yaw: 10, pitch: 10, turn: -16 }],
  gears: [gears, { yaw: 24, pitch: 8 }], badge: [badge, { yaw: 18, pitch: 6 }], shield: [shield, { yaw: 22, pitch: 6 }], trophy: [trophy, { yaw: 14, pitch: 14 }], orders: [orders, { yaw: 20, pitch: 10, turn: 8 }],
  gift: [gift, { yaw: 32, pitch: 24 }], barrel: [barrel, { yaw: 10, pitch: 20 }],
  core: [core, { yaw: 16, pitch: 14 }], pedestal: [pedestal, { yaw: 0, pitch: 16 }], star: [starAlone, { yaw: 20, pitch: 6 }], alloy: [bricks, { yaw: 34, pitch: 28 }], tools: [wrench, { yaw: 14, pitch: 8 }], missile: [plane, { yaw: 14, pitch: 8, turn: -34 }],
};
/** Those that have a picture under their own names. Machines of the battlefield serve as goods too. */
export const GOODS = Object.keys(THINGS);

/** Above the dust of the ground. */
export const HEIGHT = 6;
export function good(name: string): Group {
  if (name in UNITS) {
    const machine = UNITS[name]();
    for (const part of machine.children) part.position.y += HEIGHT;
    return machine;
  }
  const [build, { turn = 0, ...view }] = THINGS[name];
  const part = new Part('top', [0, HEIGHT, 0], [0, 0, turn]);
  build(part);
  return Object.assign(new Group().add(part), { userData: { room: 0.8, ...view } });
}
