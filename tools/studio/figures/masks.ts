import { Clay } from '../Clay.ts';
import type { Part, Vec } from '../Part.ts';
import type { Paint } from '../paints.ts';

/**
 * Heads of champions and of those who hide theirs: about 1.2 high, as people's are, and each known by its outline.
 * They wear the machine's paints.
 */
export type Mask = (part: Part, fierce?: boolean) => Part;
const at0: Vec = [0, 0, 0];

/** Two slanting slits in a clay that something glows through. */
function slits(clay: Clay, at: Vec, [wide, up, down]: Vec, lean: number) {
  return clay.add(at, wide * 2.2, (x, y, z) => {
    const level = y - z * lean;
    return Math.max((Math.sqrt((z / wide) ** 2 + (level / (level > 0 ? up : down)) ** 2) - 1) * Math.min(up, down), Math.abs(x) - 0.18);
  }, { twin: true, cut: true, soft: 0.012 });
}

/** A bird of prey: slanting brows, a short beak, feathers of steel. */
export const hawk = (feathers: Paint, middle = feathers): Mask => (part, fierce = false) => {
  const skull = new Clay().ball([0.08, 0.12, 0], [0.48, 0.48, 0.42]).block([-0.13, -0.3, 0], [0.25, 0.17, 0.24], 0.1, { soft: 0.14 });
  const mask = new Clay().ball([-0.1, 0.06, 0], [0.38, 0.4, 0.385]).block([0.36, 0, 0], [0.4, 1, 1], 0.05, { cut: true, soft: 0.05 })
    .block([-0.3, -0.5, 0], [1, 0.28, 1], 0.05, { cut: true, soft: 0.05, turn: [0, 0, -16] })
    .strand([[-0.47, 0.1, 0.05], [-0.42, 0.17, 0.22], [-0.2, 0.31, 0.39], [0.1, 0.42, 0.47]], [0.07, 0.075, 0.06, 0.01], { twin: true, soft: 0.04 })
    .strand([[-0.47, 0.34, 0], [-0.51, 0.14, 0]], [0.03, 0.07], { soft: 0.06 });
  slits(mask, [-0.38, 0.045, 0.2], [0.15, 0.06, fierce ? 0.08 : 0.05], 0.5);
  for (const [from, to] of [[[-0.52, -0.1, 0.3], [-0.3, -0.02, 0.39]], [[-0.5, -0.14, 0.33], [-0.32, -0.07, 0.4]]] as [Vec, Vec][]) mask.limb(from, to, 0.012, 0.006, { cut: true, soft: 0.01 });
  const beak = new Clay().strand([[-0.44, 0.08, 0], [-0.55, 0.01, 0], [-0.61, -0.1, 0], [-0.6, -0.23, 0]], [0.1, 0.105, 0.075, 0.008]).ball([-0.38, -0.08, 0], [0.18, 0.08, 0.12], { soft: 0.05 });
  part.clay(skull, 0.012, 'dark').clay(mask, 0.0095, 'second').ball(1, 'energy', [-0.1, 0.05, 0], [0.352, 0.26, 0.357]).clay(beak, 0.01, 'gold')
    .ribs(3, [0.05, 0.028, 0.2], [0.006, -0.062, 0], 'steel', [-0.375, -0.33, 0], { bevel: 0.01 }).rod(0.1, 0.1, 'z', 'gold', [-0.02, -0.26, 0.33], { twin: true }).rod(0.06, 0.12, 'z', 'rubber', [-0.02, -0.26, 0.34], { twin: true });
  for (const [i, z] of [0, 0.13, -0.13, 0.26, -0.26].entries()) {
    const less = 1 - Math.ceil(i / 2) * 0.13;
    part.slab([[-0.36, 0.42], [-0.3, 0.6], [0.05, 0.76], [0.5, 0.84], [0.78, 0.76], [0.5, 0.64], [0.3, 0.5], [0, 0.4]].map(([x, y]) => [x * less + 0.04, y * less]), 0.075, i ? feathers : middle, [0, 0, z], { turn: [Math.sign(z) * 11, -z * 50, 0], bevel: 0.03 });
  }
  return part;
};

/** A knight: a visor drawn to an edge, a plume. */
export const knight: Mask = (part, fierce = false) => {
  const helm = new Clay().ball([0.05, 0.12, 0], [0.48, 0.5, 0.44]).ball([0.06, -0.2, 0], [0.4, 0.34, 0.4], { soft: 0.1 });
  const visor = new Clay().ball([-0.1, 0.02, 0], [0.42, 0.42, 0.42]).block([-0.12, -0.32, 0], [0.33, 0.14, 0.27], 0.1, { soft: 0.12 }).block([0.36, 0, 0], [0.4, 1, 1], 0.05, { cut: true, soft: 0.04 })
    .strand([[-0.44, 0.4, 0], [-0.58, 0.06, 0], [-0.54, -0.42, 0]], [0.03, 0.055, 0.04], { soft: 0.12 }).block([-0.3, 0.6, 0], [1, 0.22, 1], 0.05, { cut: true, soft: 0.05, turn: [0, 0, 12] });
  slits(visor, [-0.42, 0.09, 0.17], [0.21, 0.035, fierce ? 0.07 : 0.05], 0.22);
  for (const y of [-0.14, -0.23, -0.32]) visor.limb([-0.62, y, 0.1], [-0.4, y + 0.02, 0.3], 0.016, 0.016, { twin: true, cut: true, soft: 0.01 });
  const plume = new Clay().strand([[-0.36, 0.46, 0], [-0.24, 0.64, 0], [0.1, 0.71, 0], [0.44, 0.6, 0], [0.64, 0.3, 0], [0.66, -0.04, 0]], [0.05, 0.1, 0.125, 0.14, 0.12, 0.02]);
  return part.clay(helm, 0.013, 'main').clay(visor, 0.0095, 'second').ball(1, 'energy', [-0.09, 0.05, 0], [0.39, 0.24, 0.385]).clay(plume, 0.013, 'red')
    .rod(0.15, 0.12, 'z', 'gold', [0.02, 0.02, 0.42], { twin: true }).rod(0.07, 0.15, 'z', 'dark', [0.02, 0.02, 0.43], { twin: true })
    .clay(new Clay().strand([[-0.42, 0.44, 0], [-0.2, 0.61, 0], [0.1, 0.64, 0], [0.42, 0.46, 0]], 0.045), 0.013, 'gold');
};

/** A scorpion: six eyes, mandibles, two claws raised beside the face. */
export const sting: Mask = (part, fierce = false) => {
  const skull = new Clay().ball([0.06, 0.1, 0], [0.5, 0.42, 0.48]).block([-0.14, -0.22, 0], [0.26, 0.18, 0.26], 0.12, { soft: 0.14 });
  const plates = new Clay().strand([[-0.47, 0.2, 0.02], [-0.42, 0.3, 0.24], [-0.14, 0.4, 0.42]], [0.075, 0.085, 0.05], { twin: true, soft: 0.03 })
    .strand([[-0.3, 0.5, 0], [0.05, 0.58, 0], [0.4, 0.42, 0]], [0.07, 0.1, 0.08], { soft: 0.05 }).ball([-0.34, -0.12, 0.24], [0.14, 0.1, 0.13], { twin: true, soft: 0.05 });
  part.clay(skull, 0.012, 'main').clay(plates, 0.011, 'second');
  for (const [y, z, size] of [[0.08, 0.17, 0.105], [0.12, 0.36, 0.065], [-0.05, 0.33, 0.05]]) part.ball(size, 'energy', [skull.front(y, z)[0] + size * 0.35, y, z], [0.8, fierce ? 1 : 0.8, 1], { twin: true });
  const jaws = new Clay().strand([[-0.34, -0.26, 0.26], [-0.56, -0.3, 0.26], [-0.68, -0.42, 0.14], [-0.66, -0.5, 0.03]], [0.085, 0.085, 0.06, 0.008], { twin: true });
  const claws = new Clay().strand([[0.1, -0.1, 0.46], [0.06, 0.14, 0.62], [-0.02, 0.38, 0.67]], [0.08, 0.1, 0.14], { twin: true, soft: 0.04 })
    .strand([[-0.02, 0.38, 0.73], [-0.08, 0.62, 0.78], [-0.16, 0.8, 0.61]], [0.12, 0.1, 0.01], { twin: true, soft: 0.03 }).strand([[-0.02, 0.4, 0.59], [-0.08, 0.57, 0.52], [-0.14, 0.71, 0.54]], [0.1, 0.06, 0.01], { twin: true, soft: 0.03 });
  return part.clay(jaws, 0.011, 'accent').clay(claws, 0.013, 'main').clay(new Clay().ring([0.05, 0.18, 0.63], 0.1, 0.035, { twin: true, turn: [-14, 0, 0] }), 0.013, 'accent');
};

/** Daybreak: a round face, rays about it. */
export const dawn: Mask = (part, fierce = false) => {
  const skull = new Clay().ball([0.06, 0.06, 0], [0.47, 0.5, 0.46]).block([-0.1, -0.32, 0], [0.3, 0.14, 0.25], 0.1, { soft: 0.12 });
  const face = new Clay().ball([-0.12, 0.02, 0], [0.4, 0.42, 0.41]).block([0.32, 0, 0], [0.4, 1, 1], 0.05, { cut: true, soft: 0.04 }).ball([-0.62, 0.06, 0], [0.34, 0.2, 0.36], { cut: true, soft: 0.03 });
  part.clay(skull, 0.012, 'main').clay(face, 0.011, 'second').ball(1, 'glass', [-0.12, 0.05, 0], [0.34, 0.3, 0.37]);
  for (const z of [0.16, -0.16]) part.ring(0.085, 0.026, 'x', 'energy', [-0.425, 0.06, z], { turn: [0, z > 0 ? 22 : -22, 0] }).ball(0.045, 'energy', [-0.42, 0.06, z], [0.6, fierce ? 0.6 : 1, 1]);
  for (let i = -3; i <= 3; i++) {
    const a = i * 27;
    const [sin, cos] = [Math.sin((a * Math.PI) / 180), Math.cos((a * Math.PI) / 180)];
    const long = i % 2 ? 0.27 : 0.4;
    part.slab([[-0.085, 0], [-0.05, long], [0, long + 0.08], [0.05, long], [0.085, 0]], 0.08, i % 2 ? 'accent' : 'second', [0.12, 0.08 + cos * 0.5, sin * 0.5], { turn: [a, 90, 0], bevel: 0.025 });
  }
  return part.rod(0.13, 0.14, 'z', 'accent', [0.02, 0.0, 0.45], { twin: true }).ribs(3, [0.05, 0.03, 0.18], [0, -0.055, 0], 'dark', [-0.4, -0.28, 0], { bevel: 0.01 })
    .clay(new Clay().ring([0.12, 0.06, 0], 0.49, 0.05, { turn: [0, 0, 90] }), 0.013, 'accent');
};

/** A dungeon of ice: horns of crystal, bars before what glows. */
export const cage: Mask = (part, fierce = false) => {
  const skull = new Clay().ball([0.06, 0.12, 0], [0.48, 0.5, 0.44]).block([-0.14, -0.26, 0], [0.3, 0.22, 0.29], 0.1, { soft: 0.12 })
    .block([-0.56, 0.0, 0], [0.32, fierce ? 0.19 : 0.15, 0.3], 0.08, { cut: true, soft: 0.02 });
  const brow = new Clay().strand([[-0.5, 0.17, 0], [-0.45, 0.24, 0.22], [-0.2, 0.36, 0.42], [0.08, 0.34, 0.5]], [0.075, 0.08, 0.07, 0.03], { twin: true, soft: 0.03 }).strand([[-0.46, -0.24, 0], [-0.4, -0.22, 0.24], [-0.16, -0.12, 0.41]], [0.065, 0.06, 0.03], { twin: true, soft: 0.03 });
  part.clay(skull, 0.012, 'main').clay(brow, 0.011, 'second').ball(1, 'energy', [0.02, 0.0, 0], [0.4, 0.26, 0.34]);
  for (const z of [-0.21, -0.07, 0.07, 0.21]) part.bar([-0.47 + Math.abs(z) * 0.35, -0.2, z], [-0.46 + Math.abs(z) * 0.35, 0.22, z], 0.03, 'dark');
  for (const [x, y, z, size, turn] of [[-0.12, 0.5, 0.2, 1, [16, 0, 10]], [0.06, 0.44, 0.38, 1.15, [38, 0, 2]], [0.16, 0.28, 0.46, 0.8, [66, 0, 0]], [-0.16, 0.54, 0, 0.8, [0, 0, 12]]] as [number, number, number, number, Vec][]) {
    for (const side of z ? [1, -1] : [1]) part.lathe([[0, -0.1], [0.1 * size, 0], [0.11 * size, 0.16 * size], [0, 0.46 * size]], 'y', 'ice', [x, y, z * side], { turn: [turn[0] * side, 20, turn[2]] });
  }
  return part.rod(0.14, 0.12, 'z', 'accent', [0.04, -0.04, 0.42], { twin: true }).rod(0.07, 0.14, 'z', 'dark', [0.04, -0.04, 0.43], { twin: true });
};

/** A wall: a bucket of thick plates, one narrow slit. */
export const wall: Mask = (part, fierce = false) => {
  const bucket = new Clay().block([0.02, 0.06, 0], [0.47, 0.52, 0.44], 0.16).block([-0.48, 0.1, 0], [0.2, fierce ? 0.07 : 0.05, 0.34], 0.035, { cut: true, soft: 0.02 });
  const plates = new Clay().block([-0.4, -0.24, 0], [0.14, 0.24, 0.36], 0.06, { turn: [0, 0, -8] }).block([-0.42, 0.34, 0], [0.12, 0.13, 0.42], 0.05, { soft: 0.02, turn: [0, 0, 10] });
  part.clay(bucket, 0.012, 'main').clay(plates, 0.011, 'second').ball(1, 'energy', [0, 0.08, 0], [0.4, 0.2, 0.4])
    .bolts(4, [-0.555, 0.36, -0.32], [-0.555, 0.36, 0.32], { radius: 0.035, paint: 'steel' }).bolts(2, [-0.54, -0.1, -0.27], [-0.54, -0.1, 0.27], { radius: 0.035, paint: 'steel' })
    .ribs(4, [0.05, 0.2, 0.045], [0, 0, 0.13], 'dark', [-0.545, -0.27, 0], { turn: [0, 0, -8] })
    .slab([[-0.5, 0.5], [-0.4, 0.72], [0.3, 0.78], [0.5, 0.56], [0.5, 0.3], [0.3, 0.5]], 0.16, 'accent', at0, { bevel: 0.04 });
  return part.rod(0.17, 0.14, 'z', 'steel', [0.06, 0.02, 0.42], { twin: true }).rod(0.1, 0.17, 'z', 'dark', [0.06, 0.02, 0.42], { twin: true });
};

/** A wolf: ears up, a muzzle, tufts at the cheeks. */
export const wolf: Mask = (part, fierce = false) => {
  const skull = new Clay().ball([0.06, 0.12, 0], [0.46, 0.46, 0.43]).block([-0.02, -0.2, 0], [0.26, 0.2, 0.28], 0.12, { soft: 0.12 })
    .strand([[0.02, 0.36, 0.24], [0.0, 0.6, 0.32], [0.02, 0.8, 0.35]], [0.2, 0.14, 0.015], { twin: true, soft: 0.06 }).strand([[-0.12, 0.42, 0.27], [-0.13, 0.57, 0.32], [-0.08, 0.7, 0.34]], [0.06, 0.075, 0.01], { twin: true, cut: true, soft: 0.03 });
  const muzzle = new Clay().ball([-0.1, -0.02, 0], [0.38, 0.34, 0.37]).block([0.34, 0, 0], [0.4, 1, 1], 0.05, { cut: true, soft: 0.05 }).block([-0.5, -0.13, 0], [0.26, 0.11, 0.155], 0.09, { soft: 0.1 })
    .strand([[-0.2, -0.06, 0.33], [-0.06, -0.2, 0.47], [0.1, -0.34, 0.6]], [0.1, 0.1, 0.01], { twin: true, soft: 0.06 }).strand([[-0.2, 0.06, 0.34], [-0.02, -0.02, 0.5], [0.14, -0.08, 0.64]], [0.1, 0.08, 0.01], { twin: true, soft: 0.05 })
    .strand([[-0.5, 0.06, 0.04], [-0.43, 0.17, 0.2], [-0.24, 0.3, 0.34]], [0.05, 0.065, 0.02], { twin: true, soft: 0.05 });
  slits(muzzle, [-0.38, 0.045, 0.2], [0.13, 0.05, fierce ? 0.075 : 0.05], 0.5);
  const jaw = new Clay().block([-0.42, -0.31, 0], [0.26, 0.06, 0.13], 0.05, { turn: [0, 0, fierce ? 16 : 8] });
  return part.clay(skull, 0.012, 'main').clay(muzzle, 0.0095, 'second').ball(1, 'energy', [-0.1, 0.03, 0], [0.352, 0.24, 0.345]).clay(jaw, 0.011, 'dark')
    .ball(0.07, 'rubber', [-0.75, -0.07, 0], [0.8, 0.75, 1.15]).spike(0.032, 0.13, 'white', [-0.66, -0.27, 0.1], [180, 0, 0]).spike(0.032, 0.13, 'white', [-0.66, -0.27, -0.1], [180, 0, 0])
    .rod(0.12, 0.1, 'z', 'accent', [0.12, 0.02, 0.42], { twin: true });
};

/** An owl: round eyes in discs of feathers, tufts for ears. */
export const owl: Mask = (part, fierce = false) => {
  const skull = new Clay().ball([0.06, 0.06, 0], [0.46, 0.52, 0.5]).ball([-0.06, -0.24, 0], [0.38, 0.26, 0.4], { soft: 0.12 })
    .strand([[-0.18, 0.4, 0.26], [-0.06, 0.62, 0.42], [0.1, 0.8, 0.52]], [0.14, 0.11, 0.012], { twin: true, soft: 0.08 });
  const discs = new Clay().ball([-0.36, 0.07, 0.21], [0.1, 0.26, 0.24], { twin: true, soft: 0.03, turn: [0, 26, 0] })
    .strand([[-0.5, 0.08, 0], [-0.44, 0.28, 0.12], [-0.32, 0.42, 0.28], [-0.12, 0.56, 0.44]], [0.06, 0.075, 0.07, 0.012], { twin: true, soft: 0.03 });
  part.clay(skull, 0.012, 'main').clay(discs, 0.0105, 'second');
  for (const side of [1, -1]) {
    const turn: Vec = [0, side * 26, 0];
    part.rod(0.17, 0.1, 'x', 'dark', [-0.44, 0.06, 0.225 * side], { turn }).rod(0.145, 0.13, 'x', 'energy', [-0.445, 0.06, 0.226 * side], { turn }).rod(fierce ? 0.04 : 0.06, 0.15, 'x', 'rubber', [-0.45, 0.06, 0.226 * side], { turn });
  }
  const beak = new Clay().strand([[-0.46, 0.02, 0], [-0.56, -0.08, 0], [-0.54, -0.22, 0]], [0.075, 0.07, 0.01]);
  return part.clay(beak, 0.01, 'accent').ribs(3, [0.05, 0.03, 0.2], [0, -0.055, 0], 'dark', [-0.41, -0.28, 0], { bevel: 0.01 }).rod(0.12, 0.12, 'z', 'accent', [0.06, -0.06, 0.46], { twin: true });
};

/** A ram: a long face between curled horns. */
export const ram: Mask = (part, fierce = false) => {
  const skull = new Clay().ball([0.06, 0.1, 0], [0.46, 0.48, 0.42]).block([-0.16, -0.26, 0], [0.24, 0.22, 0.2], 0.12, { soft: 0.14 });
  const face = new Clay().ball([-0.12, 0.04, 0], [0.37, 0.4, 0.36]).block([0.36, 0, 0], [0.4, 1, 1], 0.05, { cut: true, soft: 0.05 }).block([-0.47, -0.2, 0], [0.15, 0.22, 0.13], 0.08, { soft: 0.1, turn: [0, 0, -14] })
    .strand([[-0.48, 0.12, 0.04], [-0.42, 0.21, 0.22], [-0.16, 0.34, 0.39]], [0.06, 0.075, 0.04], { twin: true, soft: 0.04 });
  slits(face, [-0.38, 0.045, 0.2], [0.13, 0.05, fierce ? 0.08 : 0.05], 0.5);
  const horns = new Clay().strand([[-0.06, 0.42, 0.2], [0.16, 0.64, 0.42], [0.42, 0.5, 0.6], [0.42, 0.14, 0.68], [0.14, -0.08, 0.7], [-0.14, -0.02, 0.73], [-0.26, 0.16, 0.76]], [0.14, 0.165, 0.155, 0.135, 0.11, 0.08, 0.012], { twin: true, soft: 0.03 });
  return part.clay(skull, 0.012, 'main').clay(face, 0.0095, 'second').ball(1, 'energy', [-0.1, 0.04, 0], [0.352, 0.24, 0.345]).clay(horns, 0.013, 'accent')
    .ribs(3, [0.05, 0.03, 0.16], [0.01, -0.06, 0], 'dark', [-0.6, -0.2, 0], { turn: [0, 0, -14], bevel: 0.01 }).rod(0.1, 0.1, 'z', 'steel', [0.04, 0.02, 0.42], { twin: true });
};

/** A cobra: a hood spread behind a narrow head, two fangs. */
export const viper: Mask = (part, fierce = false) => {
  const hood = new Clay().ball([0.3, -0.04, 0], [0.14, 0.66, 0.7]).ball([0.1, -0.06, 0], [0.16, 0.5, 0.54], { cut: true, soft: 0.04 });
  const skull = new Clay().ball([0.04, 0.14, 0], [0.45, 0.38, 0.36]).block([-0.3, 0.02, 0], [0.26, 0.15, 0.24], 0.12, { soft: 0.14 }).block([-0.06, -0.26, 0], [0.22, 0.18, 0.2], 0.1, { soft: 0.12 })
    .strand([[-0.54, 0.12, 0.12], [-0.36, 0.25, 0.25], [-0.04, 0.34, 0.32]], [0.05, 0.075, 0.04], { twin: true, soft: 0.04 });
  const jaw = new Clay().block([-0.28, fierce ? -0.28 : -0.2, 0], [0.24, 0.05, 0.17], 0.05, { turn: [0, 0, fierce ? 18 : 8] });
  part.clay(hood, 0.013, 'main').clay(skull, 0.0095, 'second').clay(jaw, 0.011, 'dark');
  for (const side of [1, -1]) part.ball(0.085, 'energy', [-0.42, 0.13, 0.2 * side], [0.9, fierce ? 0.75 : 0.55, 1]);
  for (const [y, z, size] of [[0.3, 0.5, 0.08], [0.06, 0.6, 0.1], [-0.2, 0.55, 0.08]]) part.ball(size, 'accent', [0.2, y, z], [0.5, 1, 1], { twin: true });
  return part.spike(0.035, 0.2, 'white', [-0.5, -0.12, 0.12], [180, 0, 0]).spike(0.035, 0.2, 'white', [-0.5, -0.12, -0.12], [180, 0, 0]);
};

/** A marksman: one great lens, and two small ones beside it. */
export const scope: Mask = (part, fierce = false) => {
  const skull = new Clay().ball([0.06, 0.1, 0], [0.47, 0.48, 0.43]).block([-0.14, -0.24, 0], [0.28, 0.2, 0.26], 0.1, { soft: 0.12 }).block([-0.3, 0.36, 0], [0.2, 0.07, 0.4], 0.05, { soft: 0.04, turn: [0, 0, fierce ? 20 : 10] });
  const cheeks = new Clay().block([-0.34, -0.2, 0.2], [0.12, 0.12, 0.12], 0.06, { twin: true, turn: [0, 20, -8] });
  return part.clay(skull, 0.012, 'main').clay(cheeks, 0.011, 'second')
    .rod(0.21, 0.34, 'x', 'gun', [-0.5, 0.1, 0.13]).ring(0.2, 0.045, 'x', 'accent', [-0.66, 0.1, 0.13]).rod(0.155, 0.36, 'x', 'energy', [-0.5, 0.1, 0.13]).rod(0.05, 0.38, 'x', 'dark', [-0.5, 0.1, 0.13])
    .rod(0.1, 0.2, 'x', 'gun', [-0.46, 0.2, -0.22]).rod(0.07, 0.22, 'x', 'energy', [-0.46, 0.2, -0.22]).rod(0.075, 0.2, 'x', 'gun', [-0.46, 0.0, -0.25]).rod(0.05, 0.22, 'x', 'energy', [-0.46, 0.0, -0.25])
    .ribs(3, [0.05, 0.03, 0.2], [0, -0.055, 0], 'dark', [-0.43, -0.26, 0], { bevel: 0.01 }).rod(0.15, 0.14, 'z', 'steel', [0.06, 0.04, 0.42], { twin: true }).rod(0.028, 0.6, 'y', 'steel', [0.14, 0.6, 0.46]);
};
