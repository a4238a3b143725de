import { Group, Matrix4, Vector3 } from 'three';
import { Clay } from '../Clay.ts';
import { Part, type Vec } from '../Part.ts';
import * as heads from './heads.ts';
import { body, type Build, type Pose, smoothMost, warmCollar } from './people.ts';

/** The six commanders as large figures: each of a build, a bearing and a head of his own. */

const model = (...parts: Part[]) => Object.assign(new Group().add(...parts), { userData: { yaw: 62, pitch: 6 } });

/** Turns a thing that looks along -x to where it aims. */
function aimed(part: Part, at: Vec, aim: Vec, up: Vec = [0, 1, 0]) {
  const back = new Vector3(...aim).normalize().negate();
  const side = new Vector3().crossVectors(back, new Vector3(...up)).normalize();
  part.position.set(...at);
  part.quaternion.setFromRotationMatrix(new Matrix4().makeBasis(back, new Vector3().crossVectors(side, back), side));
  return part;
}

/** A body in its clothes, with a belt. */
function dressed({ build = {}, pose, leg }: { build?: Build; pose: Pose; leg?: number }) {
  const { top, trousers, boots, gloves } = body(build, pose, leg);
  const { belly = 0.32, wide = 0.5 } = build;
  const belt = new Clay().ring([0.01, 1.36, 0], belly, 0.06, { squash: (wide * 0.86) / belly });
  const part = new Part('top').clay(top, 0.016, 'cloth').clay(trousers, 0.016, 'trousers').clay(boots, 0.014, 'boots').clay(gloves, 0.014, 'strap')
    .clay(belt, 0.014, 'strap').box([0.06, 0.15, 0.2], 'brass', [-belly - 0.05, 1.36, 0], { bevel: 0.025 }).box([0.07, 0.08, 0.12], 'strap', [-belly - 0.055, 1.36, 0], { bevel: 0.01 });
  return Object.assign(part, {
    /** With its flap, on the breast. */
    pocket(y: number, z: number, [across, high]: [number, number] = [0.2, 0.22]) {
      const [x] = top.front(y, z);
      const slope = (top.front(y, z + 0.04)[0] - top.front(y, z - 0.04)[0]) / 0.08;
      const turn: Vec = [0, (Math.atan(slope) * 180) / Math.PI, 0];
      return part.box([0.07, high, across], 'cloth', [x, y, z], { turn, bevel: 0.03 }).box([0.09, high * 0.36, across * 1.08], 'cloth', [x - 0.005, y + high * 0.36, z], { turn, bevel: 0.025 })
        .ball(0.022, 'brass', [x - 0.05, y + high * 0.26, z]);
    },
  });
}

/** Arms that hang down: portraits end above the hands. */
const AT_EASE: Pose['arms'] = [[[0.12, 1.74, 0.64], [0, 1.2, 0.66]], [[0.12, 1.74, -0.64], [0, 1.2, -0.66]]];

/** A rifle, 1.9 long; its grip is its joint. */
const rifle = () => new Part('gun')
  .box([0.8, 0.2, 0.14], 'gun', [-0.1, 0.1, 0]).box([0.5, 0.16, 0.16], 'second', [-0.66, 0.1, 0]).ribs(4, [0.05, 0.03, 0.17], [0.1, 0, 0], 'dark', [-0.66, 0.14, 0])
  .slab([[0.28, 0.16], [0.82, 0.12], [0.86, -0.16], [0.62, -0.14], [0.28, 0.02]], 0.12, 'second', [0, 0, 0])
  .box([0.12, 0.28, 0.11], 'dark', [0.06, -0.1, 0], { turn: [0, 0, 16] }).slab([[-0.42, 0.02], [-0.5, -0.34], [-0.3, -0.38], [-0.22, 0.02]], 0.1, 'dark', [0, 0, 0])
  .rod(0.075, 0.44, 'x', 'dark', [-0.04, 0.29, 0]).rod(0.06, 0.02, 'x', 'lens', [-0.27, 0.29, 0]).box([0.08, 0.08, 0.08], 'gun', [-0.04, 0.22, 0])
  .barrel(0.5, 0.04, [-0.9, 0.1, 0], { sleeve: 0 }).box([0.05, 0.12, 0.04], 'gun', [-1.1, 0.2, 0]);

/** Assault: broad, at the ready. */
function assault() {
  const grip: Vec = [-0.5, 1.72, -0.3];
  const aim: Vec = [-0.22, 0.5, 0.84];
  const at = (share: number): Vec => grip.map((one, i) => one + aim[i] * share) as Vec;
  const top = dressed({ build: { wide: 0.52, chest: 0.37, arm: 0.2 }, leg: 0.235, pose: {
    arms: [[[-0.12, 1.86, 0.82], at(0.72), aim], [[0.1, 1.78, -0.82], grip, [-0.1, 1, -0.2]]],
    legs: [[[-0.12, 0.76, 0.36], [-0.06, 0.14, 0.44]], [[-0.06, 0.76, -0.33], [0.08, 0.14, -0.42]]],
  } });
  top.pocket(2.08, 0.3);
  warmCollar(top).box([0.16, 0.3, 0.26], 'trousers', [0.02, 0.98, 0.5], { turn: [0, 80, 0], bevel: 0.04 }).box([0.2, 0.28, 0.24], 'strap', [-0.36, 1.62, 0.26], { bevel: 0.05 }).box([0.2, 0.28, 0.24], 'strap', [-0.38, 1.6, -0.02], { bevel: 0.05 })
    .ball(0.19, 'shell', [-0.24, 0.76, 0.37], [0.62, 1, 1]).ball(0.19, 'shell', [-0.18, 0.76, -0.34], [0.62, 1, 1])
    .box([0.3, 0.62, 0.62], 'second', [0.5, 2.0, 0], { bevel: 0.09 }).rod(0.14, 0.8, 'z', 'lining', [0.46, 2.42, 0]);
  return model(top, heads.soldier('calm'), aimed(rifle(), [grip[0] - 0.02, grip[1] + 0.05, grip[2]], aim));
}

/** Blue helmets: a rifle on the shoulder, a hand on the hip. */
function blueBeret(atEase = false) {
  const hand: Vec = [-0.44, 1.86, 0.66];
  const top = dressed({ build: { wide: 0.43, chest: 0.32, belly: 0.25, arm: 0.155 }, leg: 0.195, pose: {
    arms: atEase ? AT_EASE : [[[0.12, 1.72, 0.86], hand, [0.42, 0.9, 0.06]], [[0.16, 1.78, -0.96], [-0.14, 1.44, -0.55]]],
    legs: [[[-0.06, 0.76, 0.24], [0.0, 0.14, 0.26]], [[-0.16, 0.78, -0.3], [-0.14, 0.14, -0.42]]],
  } });
  const vest = new Clay().ball([0.02, 2.0, 0], [0.375, 0.47, 0.43]).ball([0, 1.66, 0], [0.3, 0.3, 0.385], { soft: 0.12 }).block([0, 1.2, 0], [1, 0.32, 1], 0.06, { cut: true, soft: 0.04 })
    .ball([0, 2.16, 0.62], [0.6, 0.3, 0.24], { twin: true, cut: true, soft: 0.06 }).ball([-0.1, 2.56, 0], [0.5, 0.3, 0.22], { cut: true, soft: 0.06 });
  top.clay(vest, 0.013, 'second');
  for (const z of [-0.2, 0.02]) top.box([0.12, 0.24, 0.19], 'trousers', [-0.36, 1.72, z], { turn: [0, z * 60, 0], bevel: 0.04 }).box([0.14, 0.08, 0.2], 'strap', [-0.365, 1.81, z], { turn: [0, z * 60, 0], bevel: 0.02 });
  const scarf = new Clay().ring([0.0, 2.62, 0], 0.2, 0.09, { turn: [0, 0, 12], squash: 1.08 }).strand([[-0.26, 2.54, -0.06], [-0.36, 2.3, -0.1], [-0.36, 2.02, -0.08]], [0.06, 0.1, 0.11], { soft: 0.03 });
  top.clay(scarf, 0.013, 'felt').box([0.12, 0.46, 0.13], 'strap', [-0.3, 2.12, 0.28], { turn: [0, 14, 4] }).box([0.14, 0.08, 0.17], 'steel', [-0.3, 2.14, 0.28], { turn: [0, 14, 4] })
    .box([0.18, 0.24, 0.22], 'strap', [-0.27, 1.55, 0.22], { turn: [0, 20, 0], bevel: 0.05 }).box([0.16, 0.3, 0.2], 'strap', [0.0, 1.18, -0.46], { bevel: 0.05 });
  return model(top, heads.blueBeret(), aimed(rifle(), [hand[0], hand[1] + 0.02, hand[2]], [0.42, 0.9, 0.06], [-1, 0.4, 0]));
}

/** A cone of cloth about the body, open at the front by `gap` or pointed there; `band` is a stripe of it, measured from its hem. */
function mantle(high: number, low: number, [narrow, broad]: [number, number], { gap = 0, out = 0, point = 0, band }: { gap?: number; out?: number; point?: number; band?: [number, number] }) {
  const half = (high - low) / 2;
  return new Clay().add([0.1, low + half, 0], 1.6, (x, y, z) => {
    const share = (half - y) / half / 2;
    const folds = 0.02 * Math.sin(Math.atan2(z, x) * 9) * share;
    const far = Math.abs(Math.sqrt(x * x * 1.35 + z * z) - narrow - (broad - narrow) * Math.sqrt(Math.max(0, share)) - out - folds) - 0.035;
    const hem = y + half - point * Math.abs(z);
    return [band ? hem - band[1] : y - half, (band ? band[0] : 0) - hem, gap ? -x - 0.1 - Math.max(0, Math.abs(z) - gap) * 1.6 : -1].reduce((most, one) => smoothMost(most, one, 0.04), far) * 0.75;
  });
}

/** The general: a coat over the shoulders, both hands on his stick. */
function general() {
  const top = dressed({ build: { wide: 0.54, chest: 0.42, belly: 0.5, arm: 0.2 }, leg: 0.24, pose: {
    arms: [[[-0.2, 1.74, 0.82], [-0.8, 1.7, 0.07], [0, 0.2, 1]], [[-0.14, 1.74, -0.82], [-0.78, 1.6, -0.08], [0, 0.2, -1]]],
    legs: [[[-0.04, 0.74, 0.3], [-0.02, 0.14, 0.36]], [[-0.02, 0.74, -0.3], [0.02, 0.14, -0.36]]],
  } });
  top.pocket(1.86, 0.3, [0.24, 0.24]).clay(mantle(2.5, 0.5, [0.5, 0.92], { gap: 0.3 }), 0.018, 'felt').clay(mantle(2.47, 0.53, [0.46, 0.88], { gap: 0.31 }), 0.018, 'scarf')
    .clay(new Clay().strand([[-0.3, 2.3, 0.22], [-0.16, 2.56, 0.4], [0.2, 2.7, 0.42], [0.42, 2.7, 0], [0.2, 2.7, -0.42], [-0.16, 2.56, -0.4], [-0.3, 2.3, -0.22]], [0.05, 0.11, 0.13, 0.13, 0.13, 0.11, 0.05]), 0.014, 'fleece')
    .box([0.36, 0.07, 0.34], 'scarf', [0.06, 2.5, 0.62], { twin: true, turn: [24, 0, 0], bevel: 0.03 }).ribs(6, [0.045, 0.16, 0.045], [0.062, 0, 0], 'gold', [0.06, 2.38, 0.79], { twin: true })
    .bolts(4, [-0.43, 2.22, 0], [-0.52, 1.56, 0], { radius: 0.042, paint: 'gold' })
    .bar([-0.8, 1.68, 0], [-0.86, 0.03, 0], 0.05, 'wood').ball(0.11, 'gold', [-0.8, 1.76, 0]).rod(0.065, 0.1, 'y', 'gold', [-0.86, 0.08, 0]);
  for (const [i, paint] of (['red', 'sapphire', 'accent'] as const).entries()) top.box([0.04, 0.09, 0.085], paint, [-0.42 - i * 0.002, 2.12, 0.14 + i * 0.095], { turn: [0, 14, 0], bevel: 0.01 }).rod(0.045, 0.03, 'x', 'gold', [-0.435, 2.03, 0.14 + i * 0.095]);
  return model(top, heads.general());
}

/** The pilot greets. */
function pilot(atEase = false) {
  const top = dressed({ build: { wide: 0.44, chest: 0.33, belly: 0.27, arm: 0.16 }, leg: 0.2, pose: {
    arms: atEase ? AT_EASE : [[[0.14, 1.76, 0.92], [-0.18, 1.42, 0.52]], [[-0.3, 2.24, -0.98], [-0.42, 3.2, -0.62]]],
    legs: [[[-0.08, 0.76, 0.24], [0.0, 0.14, 0.28]], [[-0.04, 0.76, -0.24], [0.04, 0.14, -0.26]]],
  } });
  top.pocket(2.08, 0.25, [0.17, 0.18]);
  if (!atEase) {
    const fingers = new Clay();
    for (let i = 0; i < 4; i++) fingers.limb([-0.4 - i * 0.01, 3.24 - i * 0.05, -0.58 - i * 0.01], [-0.42, 3.46 - i * 0.06, -0.46 - i * 0.02], 0.05, 0.042, { soft: 0.01 });
    top.clay(fingers, 0.01, 'strap').ring(0.16, 0.03, 'y', 'accent', [0.12, 1.86, 0.83], { turn: [30, 0, 0] });
  }
  const harness = new Clay().strand([[-0.1, 2.5, 0.32], [-0.32, 2.2, 0.25], [-0.32, 1.9, 0.1], [-0.29, 1.6, 0.06]], 0.05, { twin: true, soft: 0.02 });
  top.clay(harness, 0.012, 'accent').rod(0.11, 0.08, 'x', 'steel', [-0.34, 1.84, 0]).rod(0.06, 0.1, 'x', 'red', [-0.35, 1.84, 0])
    .clay(new Clay().ring([0.02, 2.6, 0], 0.22, 0.08, { turn: [0, 0, 12], squash: 1.06 }), 0.013, 'fleece')
    .box([0.06, 0.12, 0.2], 'accent', [-0.275, 2.16, -0.25], { turn: [0, -20, 0], bevel: 0.02 }).box([0.06, 0.3, 0.2], 'cloth', [-0.29, 0.98, 0.25], { bevel: 0.03, turn: [0, 8, 6] }).box([0.08, 0.1, 0.22], 'cloth', [-0.295, 1.1, 0.25], { bevel: 0.025, turn: [0, 8, 6] });
  return model(top, heads.pilot());
}

/** The ranger: lean, a broad hat, a long gun over the shoulder. */
function ranger(atEase = false) {
  const hand: Vec = [-0.5, 1.98, 0.5];
  const top = dressed({ build: { wide: 0.46, chest: 0.31, belly: 0.26, arm: 0.155 }, leg: 0.19, pose: {
    arms: atEase ? AT_EASE : [[[-0.1, 1.72, 0.78], hand, [0.8, 0.62, 0.02]], [[0.12, 1.74, -0.88], [-0.24, 1.36, -0.5]]],
    legs: [[[-0.16, 0.76, 0.3], [-0.2, 0.14, 0.4]], [[0.02, 0.76, -0.25], [0.12, 0.14, -0.3]]],
  } });
  top.scale.y = 1.08;
  const poncho = (out = 0, band?: [number, number]) => mantle(2.58, 1.5, [0.2, 0.72], { point: 0.6, out, band });
  const at: Vec = [-0.05, 0, 0];
  top.clay(poncho(), 0.014, 'scarf', { at }).clay(poncho(0.014, [0.1, 0.17]), 0.014, 'felt', { at }).clay(poncho(0.014, [0.24, 0.28]), 0.014, 'felt', { at })
    .clay(new Clay().ring([0.0, 2.6, 0], 0.22, 0.1, { turn: [0, 0, 12], squash: 1.08 }), 0.013, 'felt');
  for (let i = 0; i < 7; i++) top.rod(0.035, 0.16, 'y', 'gold', [-0.33 + Math.abs(i - 3) * 0.012, 1.43, -0.24 + i * 0.08]);
  const gun = rifle().barrel(1.0, 0.035, [-1.25, 0.1, 0], { sleeve: 0 });
  return model(top, heads.ranger(), aimed(gun, [hand[0], hand[1] * 1.08 + 0.02, hand[2]], [0.8, 0.62, 0.02], [-0.6, 0.8, 0]));
}

/** The heavy one: nobody sees who is within. */
function armoured() {
  const top = dressed({ build: { wide: 0.62, chest: 0.44, belly: 0.38, arm: 0.22 }, leg: 0.26, pose: {
    arms: [[[-0.04, 1.76, 1.12], [-0.42, 1.3, 1.0]], [[0.04, 1.76, -1.12], [-0.34, 1.3, -1.0]]],
    legs: [[[-0.1, 0.78, 0.44], [0, 0.14, 0.54]], [[-0.1, 0.78, -0.44], [0, 0.14, -0.54]]],
  } });
  const shoulders = new Clay().ball([0.04, 2.4, 0.86], [0.4, 0.32, 0.34], { twin: true, turn: [24, 0, 0] }).ball([0.04, 2.1, 0.8], [0.5, 0.2, 0.44], { twin: true, cut: true, soft: 0.04, turn: [24, 0, 0] });
  const fore = new Clay().limb([-0.1, 1.7, 1.1], [-0.36, 1.38, 1.02], 0.25, 0.21, { twin: true }).ball([-0.22, 0.8, 0.45], [0.19, 0.22, 0.24], { twin: true }).limb([-0.04, 0.56, 0.48], [0.03, 0.34, 0.52], 0.275, 0.27, { twin: true, soft: 0.03 });
  top.slab([[-0.46, 1.8], [-0.6, 2.06], [-0.54, 2.42], [-0.24, 2.58], [0.34, 2.52], [0.4, 1.86]], 1.12, 'shell', [0, 0, 0], { bevel: 0.12 })
    .slab([[-0.52, 1.94], [-0.7, 2.1], [-0.62, 2.44], [-0.36, 2.5], [-0.36, 1.96]], 0.42, 'second', [0, 0, 0.29], { twin: true, bevel: 0.06 }).ribs(3, [0.08, 0.035, 0.26], [0.035, 0.075, 0], 'strap', [-0.66, 2.3, 0.3], { twin: true, turn: [0, 0, -16] })
    .slab([[-0.44, 1.5], [-0.5, 1.78], [-0.3, 1.82], [-0.3, 1.5]], 0.62, 'shell', [0, 0, 0], { bevel: 0.05 });
  top.clay(shoulders, 0.014, 'second').clay(fore, 0.014, 'shell')
    .ring(0.34, 0.03, 'y', 'accent', [0.05, 2.28, 0.88], { twin: true, turn: [24, 0, 0] }).ring(0.23, 0.035, 'y', 'accent', [-0.34, 1.42, 1.03], { twin: true, turn: [0, 0, -36] })
    .rod(0.15, 0.12, 'x', 'steel', [-0.62, 2.06, 0]).rod(0.1, 0.14, 'x', 'energy', [-0.635, 2.06, 0])
    .ribs(3, [0.06, 0.035, 0.4], [0, 0.075, 0], 'strap', [-0.48, 1.64, 0]).clay(new Clay().ring([0.0, 2.64, 0], 0.28, 0.09, { turn: [0, 0, 8] }), 0.014, 'strap')
    .rod(0.24, 1.1, 'y', 'steel', [0.62, 2.1, 0.34], { twin: true }).lathe([[0, 0.3], [0.24, 0.3], [0.18, 0.1], [0.28, -0.1], [0.2, -0.1], [0, 0.1]], 'y', 'gun', [0.62, 1.4, 0.34], { twin: true }).rod(0.16, 0.1, 'y', 'energy', [0.62, 1.36, 0.34], { twin: true })
    .lathe([[0, 0.3], [0.1, 0.24], [0.24, 0]], 'y', 'accent', [0.62, 2.64, 0.34], { twin: true });
  return model(top, heads.armoured());
}

export const COMMANDERS: Readonly<Record<string, (atEase?: boolean) => Group>> = {
  commander1: assault, commander2: blueBeret, commander3: general, commander4: pilot, commander5: ranger, commander6: armoured,
};
