import { Clay } from '../Clay.ts';
import { Part, type Points, type Vec } from '../Part.ts';
import { FEELINGS, head, type Mood, smoothMost } from './people.ts';

/** Who is who: the heads of all people, for portraits, large figures and those of the battlefield. */

/** Where a head's middle is. */
export const HEAD: Vec = [-0.06, 3.2, 0];
const held = (mood: Mood) => new Part('face', HEAD, FEELINGS[mood].turn);
const WOMAN = { wide: 0.365, jaw: 0.12, chin: 0.41, nose: [0.05, 0.044] as [number, number], eye: 1.1, brow: 0.022, lips: true, lash: 0.016, neck: 0.15, ears: false };

/** The player: a helmet with the goggles pushed up, a headset. */
export function soldier(mood: Mood) {
  const face = held(mood);
  const skin = head(face, mood, { wide: 0.39, jaw: 0.25, chin: 0.47, nose: [0.115, 0.062], eye: 1.0, brow: 0.032, stubble: '#c4a898', ears: false });
  face.clay(skin, 0.0095, 'flesh');
  const hair = new Clay().ball([0.1, 0.1, 0], [0.46, 0.42, 0.422]).block([-0.5, -0.2, 0], [0.34, 0.7, 0.6], 0.1, { cut: true, soft: 0.04, turn: [0, 0, 12] }).block([-0.2, -0.36, 0], [0.3, 0.36, 0.6], 0.1, { cut: true, soft: 0.04 })
    .limb([-0.06, 0.14, 0.385], [-0.03, -0.1, 0.385], 0.05, 0.025, { twin: true, soft: 0.04 });
  face.clay(hair, 0.012, 'hair');
  // a plaster from yesterday
  const [x, y, z] = skin.front(-0.13, 0.27);
  face.clay(new Clay().block([0, 0, 0], [0.02, 0.034, 0.085], 0.018), 0.006, 'paper', { at: [x + 0.004, y, z], turn: [-24, 34, 0] });
  const tilt: Vec = [0, 0, -6];
  const helmet = new Clay().ball([0.05, 0.24, 0], [0.56, 0.47, 0.53])
    .limb([0.12, 0.05, 0.46], [0.16, -0.02, 0.44], 0.13, 0.1, { twin: true, soft: 0.12 })
    .ball([0.05, 0.12, 0], [0.49, 0.44, 0.455], { cut: true, soft: 0.02 })
    .block([-0.58, -0.2, 0], [0.5, 0.42, 0.8], 0.1, { cut: true, soft: 0.05 })
    .block([0.1, -0.6, 0], [1, 0.42, 0.8], 0.1, { cut: true, soft: 0.05 });
  face.clay(helmet, 0.014, 'shell', { at: [0, 0.02, 0], turn: tilt });
  const brim = new Clay().ball([-0.28, 0.235, 0], [0.35, 0.05, 0.43]).ball([0.1, 0.2, 0], [0.48, 0.3, 0.46], { cut: true, soft: 0.02 });
  face.clay(brim, 0.014, 'shell', { at: [0, 0.03, 0], turn: tilt });
  // goggles
  const band = new Clay().ring([0.05, 0.4, 0], 0.515, 0.055, { squash: 0.955 });
  face.clay(band, 0.016, 'strap', { at: [0, 0.02, 0], turn: [0, 0, -14] });
  const frame = new Clay().block([-0.47, 0.43, 0.15], [0.09, 0.13, 0.17], 0.07, { twin: true, soft: 0.04, turn: [0, 18, 0] });
  const glasses = new Clay().block([-0.53, 0.43, 0.16], [0.06, 0.088, 0.125], 0.055, { twin: true, soft: 0, turn: [0, 18, 0] });
  face.clay(frame, 0.012, 'strap', { at: [0, 0.02, 0], turn: [0, 0, -14] }).clay(glasses, 0.01, 'lens', { at: [0, 0.02, 0], turn: [0, 0, -14] });
  // a headset
  face.rod(0.15, 0.13, 'z', 'strap', [0.1, -0.04, 0.44], { twin: true }).rod(0.1, 0.06, 'z', 'accent', [0.1, -0.04, 0.51], { twin: true })
    .bar([0.02, -0.12, 0.48], [-0.36, -0.33, 0.3], 0.016, 'strap').ball(0.035, 'rubber', [-0.38, -0.335, 0.28], [1.2, 0.9, 1]);
  return face;
}

/** The adjutant: copper hair under a beret. */
export function adjutant(mood: Mood) {
  const face = held(mood);
  const skin = head(face, mood, { wide: 0.37, jaw: 0.12, chin: 0.41, nose: [0.045, 0.042], eye: 1.14, brow: 0.02, lips: true, lash: 0.016, neck: 0.15, ears: false });
  for (const [y, z] of [[-0.1, 0.13], [-0.13, 0.2], [-0.08, 0.24], [-0.14, 0.28], [-0.11, -0.15], [-0.14, -0.2]]) skin.tint(skin.front(y, z), 0.017, '#b8683f', 0.8);
  face.clay(skin, 0.0095, 'flesh');
  // a smooth bob, one solid form: the face lies in a hollow of it
  const hair = new Clay().ball([0.1, 0.02, 0], [0.48, 0.58, 0.465]).ball([0.02, -0.22, 0], [0.36, 0.3, 0.475], { soft: 0.12 })
    .block([0, -0.78, 0], [1, 0.34, 1], 0.1, { cut: true, soft: 0.12, turn: [0, 0, 10] })
    .ball([-0.56, -0.2, 0], [0.56, 0.54, 0.37], { cut: true, soft: 0.06 })
    .ball([0.1, -0.5, 0], [0.26, 0.3, 0.3], { cut: true, soft: 0.08 })
    // the fringe falls to one side
    .ball([-0.31, 0.34, 0.1], [0.1, 0.13, 0.32], { soft: 0.04, turn: [-24, 24, 0] })
    .ball([-0.27, 0.34, -0.25], [0.09, 0.19, 0.12], { soft: 0.04, turn: [-30, -10, 6] }).ball([-0.24, 0.46, -0.08], [0.16, 0.12, 0.2], { soft: 0.05 });
  face.clay(hair, 0.011, 'hair');
  const beret = new Clay().ball([0.1, 0.52, 0.06], [0.56, 0.2, 0.56], { turn: [16, 0, -12] }).ball([0.16, 0.42, 0.3], [0.34, 0.16, 0.28], { soft: 0.12, turn: [22, 0, -10] });
  face.clay(beret, 0.014, 'scarf');
  const band = new Clay().ring([0.04, 0.4, 0], 0.46, 0.05, { squash: 0.95, turn: [6, 0, -12] });
  face.clay(band, 0.014, 'strap');
  face.rod(0.085, 0.05, 'x', 'gold', [-0.4, 0.58, -0.12], { turn: [0, -10, -14] }).rod(0.05, 0.07, 'x', 'red', [-0.4, 0.58, -0.12], { turn: [0, -10, -14] });
  return face;
}

/** The old mechanic: a moustache, a leather cap, welder's glasses. */
export function mechanic(mood: Mood) {
  const face = held(mood);
  const skin = head(face, mood, { wide: 0.42, jaw: 0.29, chin: 0.46, nose: [0.13, 0.1], eye: 0.84, brow: 0.05, neck: 0.24, stubble: '#c8b4ac' });
  skin.ball([-0.3, -0.16, 0.25], [0.12, 0.1, 0.11], { twin: true, soft: 0.08 }).tint([-0.54, -0.1, 0], 0.17, '#e06a56', 0.6);
  face.clay(skin, 0.0095, 'flesh');
  const beard = new Clay().strand([[-0.5, -0.2, 0.015], [-0.52, -0.23, 0.12], [-0.42, -0.3, 0.26], [-0.36, -0.28, 0.35], [-0.34, -0.2, 0.385]], [0.06, 0.085, 0.08, 0.045, 0.015], { twin: true, soft: 0.015 });
  face.clay(beard, 0.0095, 'hair');
  const hair = new Clay().ball([0.16, 0, 0], [0.4, 0.36, 0.43]).block([-0.38, -0.1, 0], [0.36, 0.6, 0.6], 0.05, { cut: true, soft: 0.05 })
    .limb([0.0, 0.14, 0.41], [0.02, -0.18, 0.4], 0.06, 0.05, { twin: true, soft: 0.04 });
  face.clay(hair, 0.013, 'hair');
  const cap = new Clay().ball([0.05, 0.26, 0], [0.5, 0.38, 0.475]).block([0, -0.22, 0], [1, 0.42, 1], 0.1, { cut: true, soft: 0.06 }).ring([0.04, 0.24, 0], 0.455, 0.055, { squash: 0.94, soft: 0.03 });
  face.clay(cap, 0.013, 'leather', { turn: [0, 0, -8] });
  for (const z of [0.165, -0.165]) {
    face.rod(0.155, 0.14, 'x', 'strap', [-0.45, 0.44, z], { turn: [0, z > 0 ? 16 : -16, -16] }).ring(0.135, 0.03, 'x', 'copper', [-0.52, 0.46, z * 1.08], { turn: [0, z > 0 ? 16 : -16, -16] })
      .rod(0.12, 0.06, 'x', 'lens', [-0.52, 0.46, z * 1.08], { turn: [0, z > 0 ? 16 : -16, -16] });
  }
  const band = new Clay().ring([0.04, 0.4, 0], 0.45, 0.04, { squash: 0.94 });
  // a pencil behind the ear
  return face.clay(band, 0.014, 'strap', { turn: [0, 0, -8] }).bar([0.16, 0.08, 0.49], [-0.2, 0.16, 0.455], 0.022, 'accent').bar([-0.2, 0.16, 0.455], [-0.25, 0.171, 0.45], 0.022, 'lining', false, 0.005);
}

/** A blue helmet: hair drawn back into a knot, a beret. */
export function blueBeret() {
  const face = held('calm');
  face.clay(head(face, 'calm', WOMAN), 0.0095, 'flesh');
  // hair drawn back into a knot
  const hair = new Clay().ball([0.1, 0.12, 0], [0.46, 0.47, 0.43]).ball([-0.56, -0.16, 0], [0.56, 0.58, 0.44], { cut: true, soft: 0.05 }).block([0, -0.7, 0], [1, 0.4, 1], 0.1, { cut: true, soft: 0.08 })
    .ball([0.52, -0.12, 0], [0.2, 0.21, 0.22], { soft: 0.03 }).limb([-0.1, 0.12, 0.4], [-0.07, -0.16, 0.4], 0.045, 0.012, { twin: true, soft: 0.05 });
  const beret = new Clay().ball([0.08, 0.5, 0.07], [0.54, 0.19, 0.55], { turn: [18, 0, -12] }).ball([0.16, 0.38, 0.36], [0.32, 0.18, 0.24], { soft: 0.12, turn: [26, 0, -10] });
  const band = new Clay().ring([0.04, 0.36, 0], 0.455, 0.05, { squash: 0.94, turn: [6, 0, -12] });
  face.clay(hair, 0.012, 'hair').clay(beret, 0.014, 'felt').clay(band, 0.014, 'strap')
    .rod(0.085, 0.05, 'x', 'silver', [-0.4, 0.54, -0.14], { turn: [0, -10, -14] }).rod(0.045, 0.07, 'x', 'felt', [-0.4, 0.54, -0.14], { turn: [0, -10, -14] })
    .ball(0.035, 'gold', [-0.04, -0.2, 0.385]);
  return face;
}

/** The general: a moustache, a cap with gold. */
export function general() {
  const face = held('grave');
  const skin = head(face, 'calm', { wide: 0.41, jaw: 0.28, chin: 0.46, nose: [0.13, 0.085], eye: 0.9, brow: 0.046, neck: 0.24 });
  face.clay(skin, 0.0095, 'flesh');
  const hair = new Clay().ball([0.14, 0.02, 0], [0.42, 0.36, 0.425]).block([-0.4, -0.1, 0], [0.36, 0.6, 0.6], 0.05, { cut: true, soft: 0.05 }).limb([-0.04, 0.14, 0.4], [-0.02, -0.16, 0.395], 0.05, 0.03, { twin: true, soft: 0.04 });
  const beard = new Clay().strand([[-0.5, -0.2, 0.01], [-0.5, -0.215, 0.1], [-0.41, -0.25, 0.21], [-0.36, -0.2, 0.29]], [0.045, 0.06, 0.05, 0.012], { twin: true, soft: 0.015 })
    .strand([[-0.37, -0.4, 0], [-0.4, -0.5, 0], [-0.38, -0.62, 0]], [0.08, 0.085, 0.015], { soft: 0.02 });
  face.clay(hair, 0.013, 'hair').clay(beard, 0.0095, 'hair');
  // his cap
  const tilt: Vec = [0, 0, -7];
  const band = new Clay().ball([0.05, 0.34, 0], [0.5, 0.5, 0.465]).block([0, -0.18, 0], [1, 0.42, 1], 0.04, { cut: true, soft: 0.03 }).block([0, 0.9, 0], [1, 0.44, 1], 0.04, { cut: true, soft: 0.03 });
  const crown = new Clay().ball([0.03, 0.56, 0], [0.64, 0.17, 0.62], { turn: [0, 0, -5] }).ball([-0.12, 0.66, 0], [0.42, 0.13, 0.42], { soft: 0.14, turn: [0, 0, -14] });
  const peak = new Clay().ball([-0.28, 0.25, 0], [0.37, 0.05, 0.42], { turn: [0, 0, 14] }).ball([0.12, 0.2, 0], [0.48, 0.4, 0.46], { cut: true, soft: 0.02 });
  face.clay(band, 0.014, 'scarf', { turn: tilt }).clay(crown, 0.015, 'cloth', { turn: tilt }).clay(peak, 0.012, 'pupil', { turn: tilt })
    .ring(0.48, 0.024, 'y', 'gold', [0.04, 0.29, 0], { turn: tilt })
    .slab([[0, 0.12], [0.2, 0.16], [0.12, 0.02], [0, -0.13], [-0.12, 0.02], [-0.2, 0.16]], 0.07, 'gold', [-0.5, 0.5, 0], { turn: [0, 90, 8], bevel: 0.025 }).rod(0.04, 0.06, 'x', 'sapphire', [-0.54, 0.5, 0]);
  return face;
}

/** The pilot: a white helmet, its visor up. */
export function pilot(mood: Mood = 'glad') {
  const face = held(mood);
  face.clay(head(face, mood, { ...WOMAN, eye: 1.08 }), 0.0095, 'flesh');
  const hair = new Clay().ball([-0.24, 0.3, 0.1], [0.19, 0.12, 0.3], { turn: [-18, 20, 0] }).ball([-0.2, 0.3, -0.22], [0.16, 0.12, 0.16], { soft: 0.04, turn: [-30, 0, 0] }).limb([-0.12, 0.2, 0.37], [-0.1, -0.2, 0.37], 0.06, 0.02, { twin: true, soft: 0.05 });
  const helmet = new Clay().ball([0.08, 0.17, 0], [0.58, 0.57, 0.55]).ball([0.08, -0.1, 0], [0.5, 0.44, 0.53], { soft: 0.1 })
    .ball([0.04, 0.08, 0], [0.46, 0.46, 0.43], { cut: true, soft: 0.02 }).ball([-0.62, -0.14, 0], [0.62, 0.5, 0.42], { cut: true, soft: 0.05 }).block([0, -0.82, 0], [1, 0.4, 1], 0.1, { cut: true, soft: 0.06 });
  const visor = new Clay().ball([0.06, 0.3, 0], [0.6, 0.5, 0.565]).block([0.66, 0.2, 0], [0.7, 1, 1], 0.05, { cut: true, soft: 0.03 }).block([-0.3, -0.12, 0], [1, 0.44, 1], 0.05, { cut: true, soft: 0.03, turn: [0, 0, 14] }).block([0, 0.95, 0], [1, 0.3, 1], 0.05, { cut: true, soft: 0.03, turn: [0, 0, 10] });
  face.clay(hair, 0.012, 'hair').clay(helmet, 0.014, 'shell').clay(visor, 0.014, 'visor')
    .rod(0.17, 0.1, 'z', 'accent', [0.08, -0.02, 0.54], { twin: true }).rod(0.1, 0.12, 'z', 'strap', [0.08, -0.02, 0.55], { twin: true })
    .clay(new Clay().strand([[-0.28, 0.66, 0], [-0.06, 0.76, 0], [0.22, 0.74, 0], [0.5, 0.56, 0], [0.66, 0.2, 0]], 0.045), 0.013, 'accent');
  return face;
}

/** Of five points. */
const star = (size: number): Points => Array.from({ length: 10 }, (_, i) => [Math.sin((i * Math.PI) / 5) * size * (i % 2 ? 0.45 : 1), Math.cos((i * Math.PI) / 5) * size * (i % 2 ? 0.45 : 1)]);
/** The ranger: unshaven, a broad hat. */
export function ranger() {
  const face = new Part('face', [-0.06, 3.42, 0], [0, 0, 4]);
  const skin = head(face, 'calm', { wide: 0.37, jaw: 0.22, chin: 0.5, nose: [0.15, 0.058], eye: 0.88, brow: 0.036, stubble: '#b39482', neck: 0.18 });
  face.clay(skin, 0.0095, 'flesh');
  const hair = new Clay().ball([0.12, 0.0, 0], [0.42, 0.44, 0.41]).block([-0.4, -0.1, 0], [0.36, 0.7, 0.6], 0.05, { cut: true, soft: 0.05 }).limb([-0.04, 0.14, 0.37], [-0.05, -0.26, 0.35], 0.055, 0.03, { twin: true, soft: 0.04 })
    .strand([[-0.5, -0.215, 0.01], [-0.49, -0.23, 0.1], [-0.41, -0.33, 0.19], [-0.37, -0.46, 0.2]], [0.035, 0.045, 0.04, 0.012], { twin: true, soft: 0.015 });
  face.clay(hair, 0.0115, 'hair');
  const hat = new Clay().add([0.04, 0.26, 0], 1.1, (x, y, z) => {
    // the brim rises at the sides
    const far = Math.sqrt(x * x + (z * 1.08) ** 2);
    return smoothMost(Math.abs(y - 0.34 * z * z + 0.1 * x * x) - 0.032, far - 0.9, 0.04) * 0.8;
  }).ball([0.05, 0.42, 0], [0.48, 0.42, 0.44], { soft: 0.1 }).ball([-0.1, 0.92, 0], [0.5, 0.16, 0.13], { cut: true, soft: 0.1, turn: [0, 0, 6] }).ball([0.05, 0.08, 0], [0.45, 0.34, 0.41], { cut: true });
  face.clay(hat, 0.014, 'leather', { turn: [4, 0, -8] }).clay(new Clay().ring([0.05, 0.36, 0], 0.475, 0.04, { squash: 0.93 }), 0.014, 'scarf', { turn: [4, 0, -8] })
    .slab(star(0.09), 0.04, 'silver', [-0.45, 0.4, 0], { turn: [0, 90, 8], bevel: 0.015 });
  return face;
}

/** The heavy one: nobody sees who is within. */
export function armoured() {
  const face = new Part('face', [-0.1, 3.3, 0], [0, 0, 4]);
  const helmet = new Clay().ball([0.04, 0.1, 0], [0.5, 0.52, 0.47]).block([-0.14, -0.24, 0], [0.34, 0.24, 0.32], 0.12, { soft: 0.12 })
    .block([-0.5, 0.07, 0], [0.34, 0.07, 0.36], 0.05, { cut: true, soft: 0.02 }).limb([-0.5, 0.2, 0.02], [-0.3, 0.27, 0.36], 0.07, 0.05, { twin: true, soft: 0.06 });
  face.clay(new Clay().limb([0.08, -0.2, 0], [0.14, -0.8, 0], 0.24, 0.28), 0.016, 'strap');
  face.clay(helmet, 0.011, 'shell').clay(new Clay().ball([0.04, 0.08, 0], [0.465, 0.4, 0.435]), 0.014, 'energy')
    .clay(new Clay().strand([[-0.42, 0.4, 0], [-0.2, 0.62, 0], [0.1, 0.68, 0], [0.42, 0.52, 0], [0.52, 0.2, 0]], [0.05, 0.075, 0.08, 0.07, 0.04]), 0.013, 'accent')
    .rod(0.16, 0.12, 'z', 'steel', [0.1, 0.0, 0.46], { twin: true }).rod(0.1, 0.14, 'z', 'strap', [0.1, 0.0, 0.47], { twin: true }).ribs(3, [0.05, 0.03, 0.14], [0, 0.06, 0], 'strap', [-0.47, -0.3, 0.16], { twin: true, turn: [0, 20, 0] });
  return face;
}
