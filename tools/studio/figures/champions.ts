import { Group } from 'three';
import { Part, type Points, type Vec } from '../Part.ts';
import { cage, dawn, hawk, knight, type Mask, owl, ram, scope, sting, viper, wall, wolf } from './masks.ts';

/** Robots that fill a whole screen: the same build as the small ones, with what the eye looks for up close. */

const scaled = (points: Points, by: number): Points => points.map(([x, y]) => [x * by, y * by]);

function leg(name: string, side: 1 | -1, thigh: 'main' | 'second') {
  const out = 0.41 * side;
  return new Part(name, [0, 2.5, 0.74 * side], [0, 0, 0])
    .ball(0.38, 'dark', [0, 0, 0])
    .box([0.56, 0.95, 0.56], 'dark', [0, -0.5, 0])
    .slab([[-0.48, 0.02], [-0.56, -0.55], [-0.44, -0.86], [-0.2, -0.86], [-0.16, 0.05]], 0.64, thigh, [0, 0, 0], { bevel: 0.07 })
    .slab([[-0.14, -0.12], [-0.16, -0.74], [0.3, -0.8], [0.34, -0.1]], 0.1, 'main', [0, 0, 0.33 * side], { bevel: 0.03 })
    .ribs(2, [0.05, 0.05, 0.36], [0.02, 0.11, 0], 'dark', [-0.535, -0.5, 0])
    .rod(0.27, 0.86, 'z', 'gun', [0.02, -1.06, 0]).rod(0.16, 0.94, 'z', 'steel', [0.02, -1.06, 0])
    .slab([[-0.56, -0.78], [-0.74, -1.02], [-0.66, -1.4], [-0.4, -1.34], [-0.36, -0.84]], 0.54, 'accent', [0, 0, 0], { bevel: 0.06 })
    .slab([[-0.42, -1.16], [-0.58, -1.6], [-0.42, -2.12], [0.36, -2.12], [0.66, -1.6], [0.42, -1.1]], 0.8, 'main', [0, 0, 0], { bevel: 0.1 })
    .slab([[-0.58, -1.44], [-0.72, -1.64], [-0.56, -2.1], [-0.4, -2.1], [-0.42, -1.44]], 0.46, 'second', [0, 0, 0], { bevel: 0.05 })
    .ribs(3, [0.34, 0.05, 0.05], [0.02, 0.12, 0], 'dark', [0.08, -1.6, out])
    .rod(0.06, 0.05, 'z', 'energy', [-0.24, -1.36, out])
    .rod(0.17, 0.5, 'y', 'gun', [0.62, -1.72, 0], { thin: 0.12 })
    .rod(0.2, 0.74, 'z', 'gun', [0, -2.14, 0])
    .slab([[-0.92, -2.5], [-0.9, -2.32], [-0.42, -2.08], [0.16, -2.02], [0.58, -2.2], [0.66, -2.5]], 0.84, 'main', [0, 0, 0], { bevel: 0.06 })
    .slab([[-1.14, -2.5], [-1.12, -2.34], [-0.78, -2.16], [-0.66, -2.24], [-0.66, -2.5]], 0.94, 'second', [0, 0, 0], { bevel: 0.05 })
    .box([0.32, 0.06, 0.5], 'accent', [-0.44, -2.1, 0], { turn: [0, 0, 26], bevel: 0.02 });
}

/** Hips and waist. */
const waist = (part: Part) =>
  part.box([0.78, 0.4, 1.3], 'dark', [0, 0, 0])
    .slab([[-0.58, -0.5], [-0.66, 0.2], [-0.4, 0.24], [-0.4, -0.42]], 0.36, 'accent', [0, 0, 0], { bevel: 0.05 })
    .slab([[-0.6, -0.36], [-0.58, 0.16], [-0.42, 0.18], [-0.42, -0.3]], 0.44, 'second', [0, 0, 0.46], { twin: true, bevel: 0.05 })
    .slab([[-0.36, -0.46], [-0.42, 0.16], [0.42, 0.16], [0.36, -0.46]], 0.12, 'main', [0, 0, 1.12], { twin: true, turn: [-14, 0, 0], bevel: 0.04 })
    .rod(0.4, 0.62, 'y', 'dark', [0, 0.45, 0]).ring(0.41, 0.05, 'y', 'gun', [0, 0.34, 0]).ring(0.41, 0.05, 'y', 'gun', [0, 0.5, 0])
    .bar([-0.3, 0.2, 0.42], [-0.36, 0.82, 0.56], 0.07, 'steel', true);

const chest = (part: Part) =>
  part.slab([[-0.6, 0.7], [-0.92, 1.06], [-0.98, 1.44], [-0.68, 1.94], [0.55, 2.0], [0.78, 1.4], [0.5, 0.7]], 1.86, 'main', [0, 0, 0], { bevel: 0.13 })
    .slab([[-0.62, 0.62], [-0.82, 0.86], [-0.74, 1.06], [-0.4, 1.0], [-0.4, 0.62]], 0.92, 'second', [0, 0, 0], { bevel: 0.06 })
    .ribs(3, [0.05, 0.05, 0.5], [-0.05, 0.07, 0], 'dark', [-0.74, 0.76, 0])
    .slab([[-0.92, 1.12], [-1.2, 1.42], [-0.8, 1.94], [-0.5, 1.94], [-0.5, 1.12]], 0.7, 'second', [0, 0, 0.56], { twin: true, bevel: 0.07 })
    .slab([[-1.06, 1.42], [-1.14, 1.48], [-0.86, 1.86], [-0.78, 1.8]], 0.44, 'dark', [-0.03, 0.02, 0.56], { twin: true, bevel: 0.01 })
    .ribs(4, [0.12, 0.045, 0.4], [0.07, 0.09, 0], 'steel', [-1.0, 1.68, 0.56], { twin: true, turn: [0, 0, -20] })
    .box([0.95, 0.18, 0.86], 'dark', [-0.05, 2.0, 0]).rod(0.2, 0.3, 'y', 'gun', [-0.08, 2.12, 0]);

/** What glows in the chest. */
const heart = (part: Part) =>
  part.rod(0.31, 0.24, 'x', 'gun', [-1.0, 1.26, 0]).ring(0.26, 0.055, 'x', 'steel', [-1.12, 1.26, 0]).rod(0.2, 0.22, 'x', 'energy', [-1.05, 1.26, 0]);

/** Shoulders, and arms down to the elbows. */
const arms = (part: Part) =>
  part.ball(0.36, 'dark', [0, 1.56, 1.1], [1, 1, 1], { twin: true })
    .slab([[-0.72, 1.28], [-0.82, 1.7], [-0.5, 2.16], [0.5, 2.16], [0.82, 1.7], [0.72, 1.28]], 0.9, 'main', [0, 0, 1.6], { twin: true, bevel: 0.15 })
    .slab([[-0.8, 1.2], [-0.84, 1.36], [0.84, 1.36], [0.8, 1.2]], 0.96, 'second', [0, 0, 1.6], { twin: true, bevel: 0.04 })
    .slab([[-0.86, 1.56], [-0.88, 1.68], [-0.62, 2.04], [-0.56, 1.98]], 0.5, 'second', [0, 0, 1.6], { twin: true, bevel: 0.02 })
    .bolts(3, [-0.85, 1.46, 1.34], [-0.85, 1.46, 1.86], { twin: true, paint: 'steel' })
    .chevrons([-0.04, 1.72, 2.06], 0.44, { twin: true })
    .box([0.46, 0.8, 0.46], 'dark', [0, 0.9, 1.58], { twin: true }).rod(0.27, 0.66, 'z', 'gun', [0, 0.46, 1.6], { twin: true });

function body() {
  const top = new Part('top', [0, 2.6, 0]);
  for (const put of [waist, chest, heart, arms]) put(top);
  // its back
  return top.box([0.7, 1.2, 1.3], 'dark', [0.86, 1.4, 0]);
}

/** Forearms that hang, with open hands. */
const hands = (part: Part) => {
  part.slab([[-0.42, 0.42], [-0.52, 0.1], [-0.4, -0.66], [0.3, -0.66], [0.44, 0.1], [0.34, 0.42]], 0.66, 'main', [0, 0, 1.66], { twin: true, bevel: 0.09 })
    .slab([[-0.5, 0.2], [-0.62, 0], [-0.5, -0.5], [-0.36, -0.5], [-0.36, 0.2]], 0.4, 'second', [0, 0, 1.66], { twin: true, bevel: 0.05 })
    .rod(0.25, 0.16, 'y', 'gun', [-0.04, -0.74, 1.66], { twin: true }).box([0.34, 0.36, 0.5], 'dark', [-0.06, -0.98, 1.68], { twin: true, bevel: 0.06 })
    .box([0.06, 0.06, 0.3], 'energy', [-0.6, -0.1, 1.66], { twin: true, bevel: 0.02 });
  for (let finger = 0; finger < 4; finger++) part.bar([-0.1, -1.12, 1.48 + finger * 0.13], [-0.22, -1.5, 1.48 + finger * 0.13], 0.055, 'steel', true);
  return part.bar([-0.18, -0.94, 1.42], [-0.34, -1.24, 1.32], 0.065, 'steel', true);
};

/** The body that modules are fitted into, seen from the front: each of its places is a part of its own. */
export function implantBody(): Group {
  const made = (name: string, ...put: ((part: Part) => Part)[]) => {
    const part = new Part(name, [0, 2.6, 0]);
    for (const one of put) one(part);
    return part;
  };
  const legs = new Part('leg');
  legs.add(leg('left', -1, 'main'), leg('right', 1, 'main'));
  return Object.assign(new Group().add(legs, made('waist', waist), made('chest', chest), made('heart', heart), made('hand', arms, hands), made('head', (part) => crowned(part, knight))), { userData: { yaw: 84, pitch: 5 } });
}

const FORE: Points = [[-1.0, 0.08], [-1.06, 0.56], [-0.8, 0.78], [0.36, 0.8], [0.58, 0.45], [0.3, 0.02]];
/** A forearm with six barrels. */
function gatling(top: Part, z: number) {
  top.slab(FORE, 0.78, 'main', [0, 0, z], { bevel: 0.1 })
    .slab([[-0.84, 0.74], [-0.72, 0.88], [0.2, 0.9], [0.3, 0.76]], 0.5, 'second', [0, 0, z], { bevel: 0.04 })
    .box([0.5, 0.12, 0.82], 'accent', [-0.5, 0.34, z], { bevel: 0.03 })
    .rod(0.36, 0.3, 'x', 'gun', [-1.12, 0.36, z]).ring(0.33, 0.05, 'x', 'accent', [-1.26, 0.36, z]);
  for (let i = 0; i < 6; i++) top.rod(0.085, 1.0, 'x', 'steel', [-1.66, 0.36 + Math.sin(i * 1.047) * 0.2, z + Math.cos(i * 1.047) * 0.2], { sides: 14 });
  top.rod(0.33, 0.12, 'x', 'gun', [-1.9, 0.36, z]).rod(0.07, 1.06, 'x', 'gun', [-1.62, 0.36, z]);
}
/** A forearm that is one large gun. */
function cannon(top: Part, z: number) {
  top.slab(FORE, 0.84, 'main', [0, 0, z], { bevel: 0.1 }).box([0.6, 0.14, 0.9], 'second', [-0.4, 0.78, z])
    .lathe([[0, 0], [0.42, 0], [0.46, -0.1], [0.46, -0.3], [0.36, -0.36], [0.36, -0.5], [0.44, -0.54], [0.44, -0.66], [0.34, -0.7], [0.34, -0.84], [0.47, -0.9], [0.52, -1.2], [0.44, -1.26], [0.32, -1.26], [0.3, -1.0]], 'x', 'gun', [-0.95, 0.36, z])
    .ring(0.47, 0.06, 'x', 'accent', [-2.02, 0.36, z]).rod(0.3, 0.1, 'x', 'energy', [-2.06, 0.36, z])
    .ring(0.37, 0.05, 'x', 'energy', [-1.38, 0.36, z]).ring(0.36, 0.05, 'x', 'energy', [-1.72, 0.36, z]);
}
/** A shield before a forearm. */
function shield(top: Part, z: number) {
  const outline: Points = [[-0.72, 1.32], [0.72, 1.32], [0.94, 0.94], [0.8, -0.5], [0, -1.4], [-0.8, -0.5], [-0.94, 0.94]];
  const face = { turn: [0, 90, 0] as Vec };
  const at = (x: number): Vec => [x, 0.2, z];
  top.slab(FORE, 0.7, 'main', [0, 0, z], { bevel: 0.1 }).box([0.5, 0.5, 0.5], 'gun', [-1.1, 0.36, z])
    .slab(outline, 0.2, 'second', at(-1.42), { ...face, bevel: 0.06 }).slab(scaled(outline, 0.84), 0.12, 'dark', at(-1.54), { ...face, bevel: 0.03 })
    .slab(scaled(outline, 0.76), 0.16, 'main', at(-1.6), { ...face, bevel: 0.05 })
    .slab([[0, 0.62], [0.3, 0.1], [0, -0.5], [-0.3, 0.1]], 0.14, 'accent', at(-1.7), { ...face, bevel: 0.05 })
    .rod(0.12, 0.1, 'x', 'energy', [-1.8, 0.3, z]);
  for (const [y, by] of [[1.1, 0.62], [-0.52, 0.52]]) top.bolts(2, [-1.54, 0.2 + y, z - by], [-1.54, 0.2 + y, z + by], { radius: 0.05, paint: 'steel' });
}
/** Six rockets on each shoulder. */
function pods(top: Part) {
  for (const z of [1.46, -1.46]) {
    top.box([0.5, 0.3, 0.4], 'gun', [0.15, 2.24, z]).box([1.1, 0.84, 1.04], 'main', [0.1, 2.74, z], { bevel: 0.1 }).box([1.14, 0.1, 1.08], 'second', [0.1, 2.46, z], { bevel: 0.02 })
      .box([0.08, 0.62, 0.86], 'dark', [-0.45, 2.8, z], { bevel: 0.02 });
    for (const row of [0, 1]) for (const column of [-1, 0, 1]) {
      const at: Vec = [-0.5, 2.65 + row * 0.3, z + column * 0.28];
      top.ring(0.115, 0.03, 'x', 'steel', at).lathe([[0, -0.16], [0.05, -0.12], [0.1, 0], [0, 0]].map(([r, x]) => [r, x]) as Points, 'x', 'accent', at);
    }
  }
}
/** A long gun on each shoulder. */
function siege(top: Part) {
  for (const z of [1.36, -1.36]) {
    top.box([1.2, 0.5, 0.6], 'dark', [0.3, 2.44, z]).box([0.9, 0.16, 0.64], 'second', [0.3, 2.72, z]).barrel(1.75, 0.17, [-0.25, 2.46, z], { sleeve: 0.3 })
      .ring(0.24, 0.04, 'x', 'accent', [-0.45, 2.46, z]);
  }
}

/** A hand with a sword, upright. */
function sword(top: Part, z: number) {
  const up = { turn: [12 * Math.sign(z), 90, 0] as Vec };
  top.slab(FORE, 0.74, 'main', [0, 0, z], { bevel: 0.1 }).box([0.6, 0.14, 0.8], 'second', [-0.4, 0.78, z]).box([0.5, 0.12, 0.78], 'accent', [-0.5, 0.34, z], { bevel: 0.03 })
    .box([0.36, 0.5, 0.52], 'gun', [-1.2, 0.36, z], { bevel: 0.1 })
    .slab([[-0.09, -0.5], [-0.09, 0.6], [0.09, 0.6], [0.09, -0.5]], 0.16, 'dark', [-1.42, 0.3, z], { ...up, bevel: 0.03 })
    .slab([[-0.5, 0.62], [-0.36, 0.82], [0.36, 0.82], [0.5, 0.62], [0, 0.5]], 0.22, 'accent', [-1.42, 0.3, z], { ...up, bevel: 0.05 })
    .slab([[-0.2, 0.8], [-0.27, 2.7], [0, 3.3], [0.27, 2.7], [0.2, 0.8]], 0.1, 'steel', [-1.42, 0.3, z], { ...up, bevel: 0.03 })
    .slab([[-0.06, 0.9], [-0.07, 2.5], [0, 2.8], [0.07, 2.5], [0.06, 0.9]], 0.16, 'energy', [-1.42, 0.3, z], { ...up, bevel: 0.02 });
}
/** Steel wings with three feathers each. */
function wings(top: Part) {
  const side = { twin: true, turn: [0, 90, 0] as Vec };
  top.rod(0.3, 0.5, 'z', 'gun', [1.2, 1.8, 0.6], { twin: true })
    .slab([[0.1, -0.3], [-0.3, 0.6], [-1.3, 1.6], [-2, 1.9], [-1.7, 1.2], [-0.9, 0.2], [-0.6, -0.4]], 0.2, 'main', [1.2, 1.8, 0.5], { ...side, bevel: 0.06 });
  for (const [i, paint] of (['second', 'second', 'accent'] as const).entries()) {
    const [x, y] = [-0.7 - i * 0.36, 0.2 + i * 0.4];
    top.slab([[x + 0.25, y], [x - 0.1, y + 0.4], [x - 0.75, y + 0.3], [x - 0.95, y - 0.1], [x - 0.5, y - 0.2]], 0.12, paint, [1.3 + i * 0.06, 1.8, 0.5], { ...side, bevel: 0.04 });
  }
}
/** A scorpion's tail, arched over the head. */
function tail(top: Part) {
  const spine: Vec[] = [[1.2, 1.2, 0], [1.75, 1.75, 0], [1.95, 2.4, 0], [1.8, 3.05, 0], [1.35, 3.55, 0], [0.75, 3.85, 0], [0.1, 3.9, 0]];
  for (const [i, at] of spine.entries()) {
    const thick = 0.4 - i * 0.025;
    top.ball(thick, i % 2 ? 'second' : 'main', at, [1, 1, 1.25]);
    if (i) top.bar(spine[i - 1], at, thick * 0.7, 'gun');
  }
  top.ball(0.36, 'accent', [-0.45, 3.75, 0], [1.2, 1, 1.1]).bar([-0.6, 3.7, 0], [-1.25, 3.1, 0], 0.24, 'energy', false, 0.02);
}

/** Puts a head on the shoulders; on a card it is larger. */
function crowned(top: Part, mask: Mask, size = 1) {
  const crown = mask(new Part('crown', [-0.14, 2.02 + size * 0.6, 0], [0, 0, 2]));
  crown.scale.setScalar(size);
  return top.add(crown);
}

type Arm = (top: Part, z: number) => void;
/** A robot by what it carries: in its near and its far hand, and on its shoulders or back. */
const robot = (mask: Mask, near: Arm, far: Arm, carried: (top: Part) => void, thigh: 'main' | 'second' = 'second') => (isBust = false) => {
  const top = crowned(body(), mask, isBust ? 1.5 : 1);
  if (isBust) return Object.assign(new Group().add(top), { userData: { yaw: 50, pitch: 7 } });
  near(top, 1.62);
  far(top, -1.66);
  carried(top);
  const muzzle = Object.assign(new Group(), { name: 'muzzle' });
  muzzle.position.set(-2.1, 0.36, 1.62);
  top.add(muzzle);
  const legs = [leg('left', -1, thigh), leg('right', 1, thigh)];
  for (const one of legs) one.scale.set(1.12, 1, 1.14);
  return Object.assign(new Group().add(...legs, top), { userData: { yaw: 48, pitch: 12, size: [235, 212] } });
};
export const CHAMPIONS: Record<string, (isBust?: boolean) => Group> = {
  dawn: robot(dawn, gatling, gatling, pods),
  fury: robot(cage, cannon, shield, siege, 'main'),
  eagle: robot(hawk('main', 'accent'), gatling, cannon, wings),
  vanguard: robot(knight, sword, shield, pods),
  scorpion: robot(sting, cannon, gatling, tail, 'main'),
  owl: robot(owl, gatling, gatling, wings),
  bulwark: robot(wall, shield, cannon, siege, 'main'),
  wolf: robot(wolf, sword, gatling, pods),
  ram: robot(ram, cannon, cannon, pods, 'main'),
  viper: robot(viper, gatling, sword, tail, 'main'),
  marksman: robot(scope, cannon, shield, siege),
};
