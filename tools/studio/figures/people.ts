import { SphereGeometry, Vector3 } from 'three';
import { Clay } from '../Clay.ts';
import { Part, type Vec } from '../Part.ts';
import type { Paint } from '../paints.ts';

/** What people are made of. A head is about 1.2 high, its middle is its joint; bodies stand on the ground. */

export type Mood = 'calm' | 'grave' | 'fierce' | 'worried' | 'glad';
type Mouth = 'smile' | 'line' | 'down' | 'shout' | 'open' | 'laugh';
interface Feeling {
  /** How far the brows are up, how they slant (above 0: down to the nose). */
  brow: number;
  slant: number;
  /** How far the eyes are open, above and below their middle. */
  open: [number, number];
  mouth: Mouth;
  /** How the head is held. */
  turn: Vec;
}
export const FEELINGS: Record<Mood, Feeling> = {
  calm: { brow: 0.015, slant: -1, open: [0.66, 0.84], mouth: 'smile', turn: [0, 0, 0] },
  grave: { brow: -0.02, slant: 13, open: [0.52, 0.74], mouth: 'down', turn: [0, 0, 5] },
  fierce: { brow: -0.035, slant: 24, open: [0.66, 0.7], mouth: 'shout', turn: [0, 0, 7] },
  worried: { brow: 0.03, slant: -18, open: [0.76, 0.9], mouth: 'open', turn: [-4, 0, -3] },
  glad: { brow: 0.045, slant: -4, open: [0.78, 0.5], mouth: 'laugh', turn: [-7, 0, -4] },
};

export interface Face {
  /** Half of its width at the cheeks; how broad the jaw is; how far the chin hangs. */
  wide?: number;
  jaw?: number;
  chin?: number;
  nose?: [long: number, thick: number];
  eye?: number;
  brow?: number;
  /** Painted lips, lashes. */
  lips?: boolean;
  lash?: number;
  stubble?: string;
  ears?: boolean;
  neck?: number;
}
const EYE: Vec = [-0.3, 0.0, 0.172];

/** A face with what it feels: skin, eyes, brows, mouth. Returns its skin, on which more can be put. */
export function head(part: Part, mood: Mood, { wide = 0.4, jaw = 0.24, chin = 0.44, nose = [0.1, 0.07], eye = 1, brow = 0.036, lips, lash = 0.012, stubble, ears = true, neck = 0.2 }: Face = {}) {
  const feel = FEELINGS[mood];
  const skin = new Clay()
    .ball([0.06, 0.14, 0], [0.45, 0.45, wide])
    .ball([-0.08, -0.08, 0], [0.35, 0.36, wide * 0.88], { soft: 0.16 })
    .block([-0.09, -chin + 0.14, 0], [0.21, 0.14, jaw], 0.125, { soft: 0.24 })
    .ball([-0.3, -chin + 0.08, 0], [0.07, 0.07, jaw * 0.5], { soft: 0.08 })
    // cheeks, brows, nose
    .ball([-0.25, lips ? -0.1 : -0.13, 0.2], lips ? [0.11, 0.11, 0.11] : [0.13, 0.12, 0.12], { twin: true, soft: lips ? 0.2 : 0.1 })
    .limb([-0.37, 0.15, 0.06], [-0.28, 0.15, 0.27], 0.05, 0.05, { twin: true, soft: 0.1 })
    .limb([-0.39, 0.08, 0], [-0.42 - nose[0], -0.09, 0], 0.035, nose[1], { soft: 0.05 })
    .ball([-0.4 - nose[0] * 0.55, -0.115, nose[1] * 0.9], nose[1] * 0.6, { twin: true, soft: 0.035 })
    .limb([0.08, -0.2, 0], [0.12, -0.85, 0], neck, neck * 1.05, { soft: 0.08 });
  if (ears) {
    skin.ball([0.07, -0.03, wide + 0.03], [0.1, 0.14, 0.045], { twin: true, soft: 0.05, turn: [8, 28, 0] })
      .ball([0.05, -0.02, wide + 0.075], [0.055, 0.085, 0.03], { twin: true, cut: true, soft: 0.03, turn: [8, 28, 0] })
      .tint([0.05, -0.02, wide + 0.05], 0.1, '#e08a70', 0.7, true);
  }
  // eyes lie in lids
  const [ball, lid] = [0.132 * eye, 0.15 * eye];
  const [half, up, down] = [0.118 * eye, 0.108 * eye * feel.open[0], 0.088 * eye * feel.open[1]];
  const lean = Math.max(-0.2, Math.min(0.3, feel.slant * 0.009));
  /** Of the opening: where its edge is, from the nose (-1) to the temple. */
  const edge = (share: number, above: boolean): [y: number, z: number] => {
    const arch = Math.sqrt(Math.max(0, 1 - share * share));
    const z = share * half;
    return [(above ? up : -down) * arch + z * lean + z * 0.1, z];
  };
  skin.ball(EYE, lid, { twin: true, soft: 0.05 });
  skin.add(EYE, lid * 1.3, (x, y, z) => {
    const level = y - z * (lean + 0.1);
    const k = Math.sqrt((z / half) ** 2 + (level / (level > 0 ? up : down)) ** 2);
    return Math.max((k - 1) * Math.min(up, down), x + 0.02);
  }, { twin: true, cut: true, soft: 0.012 });
  for (const side of [1, -1]) {
    const at: Vec = [EYE[0], EYE[1], EYE[2] * side];
    part.put(new SphereGeometry(ball, 40, 28), 'eye', at);
    // both look the same way: at whom they speak to
    const cap = (size: number, angle: number, paint: Paint, yaw: number, pitch: number) =>
      part.put(new SphereGeometry(ball * size, 32, 10, 0, Math.PI * 2, 0, (angle * Math.PI) / 180), paint, at, { turn: [0, yaw, 90 + pitch] });
    cap(1.004, 39, 'pupil', 5 - side * 2, 0);
    cap(1.012, 35, 'iris', 5 - side * 2, 0);
    cap(1.02, 19, 'pupil', 5 - side * 2, 0);
    cap(1.04, 7, 'glint', 22 - side * 2, -20);
    cap(1.035, 3.6, 'glint', -8 - side * 2, 16);
  }
  const rim = (above: boolean, out: number) => [-1, -0.8, -0.4, 0, 0.4, 0.8, 1].map((share) => {
    const [y, z] = edge(share, above);
    const far = lid * out;
    return [EYE[0] - Math.sqrt(Math.max(0.001, far * far - y * y - z * z)), EYE[1] + y, EYE[2] + z] as Vec;
  });
  const upper = rim(true, 0.985);
  if (lash > 0.013) upper.splice(6, 1, [upper[6][0] + 0.005, upper[6][1] + 0.02, upper[6][2] + 0.014]);
  const lashes = new Clay().strand(upper, lash > 0.013 ? [lash * 0.4, lash, lash * 1.2, lash * 1.3, lash * 0.3] : [lash * 0.4, lash, lash, lash * 0.5], { twin: true, soft: 0 }, 30);
  part.clay(lashes, 0.007, 'pupil');

  // brows
  const hairs = new Clay();
  const rise = Math.tan((feel.slant * Math.PI) / 180);
  const arch = [0.055, 0.12, 0.2, 0.275].map((z, i) => skin.front(0.2 * eye + feel.brow + (z - 0.165) * rise + [-0.01, 0.02, 0.025, -0.015][i], z, brow * 0.35));
  hairs.strand(arch, [brow * 0.9, brow * 1.15, brow, brow * 0.5], { twin: true, soft: 0 });
  part.clay(hairs, 0.009, 'hair');

  mouthOf(part, skin, feel.mouth, -chin + 0.2, lips);
  skin.tint([-0.3, -0.13, 0.24], [0.2, 0.12, 0.14], '#f08a72', 0.5, true).tint([-0.5, -0.1, 0], 0.13, '#ee8670', 0.5);
  if (stubble) skin.tint([-0.16, -chin + 0.08, 0], [0.36, 0.24, 0.42], stubble, 0.75);
  return skin;
}

function mouthOf(part: Part, skin: Clay, mouth: Mouth, y: number, lips?: boolean) {
  const small = lips ? 0.8 : 1;
  const curve = (wide: number, lift: number, from = 0, out = 0) => [-1, -0.6, 0, 0.6, 1].map((share) => skin.front(y + from + lift * share * share, share * wide, out));
  const line = (wide: number, lift: number, thick: number[]) => {
    if (lips) {
      const lip = [[-1, 0.002], [-0.55, 0.018], [-0.18, 0.03], [0, 0.02], [0.18, 0.03], [0.55, 0.018], [1, 0.002]].map(([share, up]) => skin.front(y + up * 0.8 + lift * share * share, share * wide * 0.95, -0.012));
      part.clay(new Clay().strand(lip, [0.005, 0.014, 0.0165, 0.016, 0.0165, 0.014, 0.005]).strand(curve(wide * 0.74, lift * 0.8, -0.017, -0.012), [0.006, 0.019, 0.022, 0.019, 0.006], { soft: 0.01 }), 0.007, 'lip');
    } else skin.strand(curve(wide * 0.55, lift * 0.4, -0.05, -0.012), [0.01, 0.03, 0.01], { soft: 0.05 });
    const lip = [-1, -0.75, -0.5, -0.25, 0, 0.25, 0.5, 0.75, 1].map((share) => skin.front(y + lift * share * share, share * wide, lips ? 0.009 : 0.001));
    part.clay(new Clay().strand(lip, thick, {}, 24), 0.006, 'mouth');
  };
  /** Open: a dark hollow in the skin, teeth and tongue in it, all curved as the face is. */
  const hole = (wide: number, lift: number, high: number, { teeth = 0, below = 0, tongue = 0 }) => {
    const whole = skin.copy();
    const above = (b: number, z: number) => b - lift * (z / wide) ** 2;
    const opening = (b: number, z: number, more = 0) =>
      smoothMost(above(b, z) - more, (Math.sqrt((z / (wide + more)) ** 2 + (Math.min(0, above(b, z)) / (high + more)) ** 2) - 1) * Math.min(wide, high), 0.03);
    const within = (deep: number, paint: Paint, more: number, also: (b: number, z: number) => number) =>
      part.clay(new Clay().add([-0.4, y, 0], 0.3, (x, b, z) => smoothMost(smoothMost(opening(b, z, more), whole.far(x - 0.4, b + y, z) + deep, 0.012), also(b, z), 0.014)), 0.008, paint);
    within(0.045, 'mouth', 0.014, () => -1);
    if (teeth) within(0.018, 'eye', 0.01, (b, z) => -teeth - above(b, z));
    if (below) within(0.018, 'eye', 0.01, (b) => b + high - below);
    if (tongue) within(0.03, 'lip', 0.01, (b, z) => Math.hypot(z / 1.5, b + high) - tongue);
    const lipsAt = (edge: (share: number) => number) => [-1, -0.8, -0.45, 0, 0.45, 0.8, 1].map((share) => skin.front(y + lift * share * share + edge(share), share * wide, -0.008));
    skin.add([-0.4, y, 0], 0.34, (x, b, z) => Math.max(opening(b, z), Math.abs(x) - 0.3), { cut: true, soft: 0.02 });
    if (lips) {
      const lower = lipsAt((share) => -high * Math.sqrt(1 - share * share) - 0.006);
      part.clay(new Clay().strand(lipsAt(() => 0.008), [0.006, 0.014, 0.017, 0.014, 0.006]).strand(lower, [0.006, 0.017, 0.021, 0.017, 0.006], { soft: 0.01 }), 0.007, 'lip');
    }
  };
  if (mouth === 'smile') line(0.125 * small, 0.034 * small, [0.005, 0.011, 0.012, 0.011, 0.005]);
  if (mouth === 'line') line(0.11, 0.004, [0.005, 0.012, 0.005]);
  if (mouth === 'down') line(0.115, -0.03, [0.005, 0.012, 0.012, 0.012, 0.005]);
  if (mouth === 'laugh') hole(0.15 * small, 0.05 * small, 0.12 * small, { teeth: 0.045 * small, tongue: 0.07 * small });
  if (mouth === 'shout') hole(0.125, -0.03, 0.125, { teeth: 0.036, tongue: 0.05 });
  if (mouth === 'open') hole(0.07, -0.01, 0.07, { teeth: 0.018 });
}

export const smoothMost = (a: number, b: number, soft: number) => Math.max(a, b) + (Math.max(0, soft - Math.abs(a - b)) / soft) ** 2 * soft * 0.25;

export interface Build {
  /** Half of the shoulders; how thick the chest, belly and arms are. */
  wide?: number;
  chest?: number;
  belly?: number;
  arm?: number;
}
/** Chest, shoulders and hanging arms of a coat. */
export function coat({ wide = 0.5, chest = 0.34, belly = 0.32, arm = 0.185 }: Build = {}) {
  return new Clay()
    .ball([0.02, 2.06, 0], [chest, 0.5, wide * 0.96])
    .ball([0, 1.6, 0], [belly, 0.5, wide * 0.84], { soft: 0.14 })
    .limb([0.05, 2.44, 0.12], [0.05, 2.3, wide + 0.06], 0.17, arm * 1.12, { twin: true, soft: 0.1 })
    .limb([0.05, 2.28, wide + 0.08], [0.08, 1.62, wide + 0.2], arm * 1.08, arm, { twin: true, soft: 0.05 });
}

/** Where somebody's hands and feet are: the near side (z above 0) first. */
export interface Pose {
  /** `grip` is the direction of what a hand holds. */
  arms: [elbow: Vec, hand: Vec, grip?: Vec][];
  legs?: [knee: Vec, foot: Vec][];
}
const STANDS: NonNullable<Pose['legs']> = [[[-0.08, 0.76, 0.29], [-0.02, 0.14, 0.34]], [[-0.04, 0.76, -0.27], [0.06, 0.14, -0.32]]];

/** A closed hand: four fingers and a thumb about what it holds. */
export function fist(clay: Clay, elbow: Vec, hand: Vec, grip: Vec, size: number) {
  const along = new Vector3(...grip).normalize();
  const out = new Vector3(...hand).sub(new Vector3(...elbow));
  out.addScaledVector(along, -out.dot(along)).normalize();
  const side = new Vector3().crossVectors(along, out);
  const spot = (a: number, o: number, s: number) => new Vector3(...hand).addScaledVector(along, a * size).addScaledVector(out, o * size).addScaledVector(side, s * size).toArray() as Vec;
  clay.ball(hand, 0.115 * size, { soft: 0.05 }).limb(spot(0, -0.1, 0), hand, 0.1 * size, 0.1 * size, { soft: 0.03 });
  for (const i of [-1.5, -0.5, 0.5, 1.5]) clay.strand([spot(i * 0.066, 0.02, 0.115), spot(i * 0.066, 0.11, 0.08), spot(i * 0.066, 0.12, -0.03), spot(i * 0.066, 0.05, -0.1)], 0.038 * size, { soft: 0.012 });
  clay.strand([spot(-0.12, -0.05, 0.03), spot(-0.13, 0.03, -0.08), spot(-0.06, 0.08, -0.13)], 0.04 * size, { soft: 0.02 });
}

/** A whole body from the neck down: coat, trousers, boots and gloves, each of its own clay. */
export function body({ wide = 0.5, chest = 0.34, belly = 0.32, arm = 0.185 }: Build, { arms, legs = STANDS }: Pose, leg = 0.22) {
  const top = new Clay()
    .ball([0.02, 2.06, 0], [chest, 0.5, wide * 0.96])
    .ball([0, 1.58, 0], [belly, 0.42, wide * 0.8], { soft: 0.16 })
    .limb([0.05, 2.44, 0.12], [0.05, 2.3, wide + 0.04], 0.17, arm * 1.1, { twin: true, soft: 0.1 });
  const gloves = new Clay();
  for (const [i, [elbow, hand, grip]] of arms.entries()) {
    const shoulder: Vec = [0.05, 2.28, (wide + 0.06) * (i ? -1 : 1)];
    const wrist = elbow.map((one, axis) => one + (hand[axis] - one) * 0.8) as Vec;
    top.limb(shoulder, elbow, arm * 1.1, arm * 0.94, { soft: 0.05 }).limb(elbow, wrist, arm * 0.94, arm * 0.8, { soft: 0.04 });
    gloves.limb(wrist, wrist.map((one, axis) => one + (hand[axis] - one) * 0.5) as Vec, arm * 0.92, arm * 0.8);
    fist(gloves, elbow, hand, grip ?? [1, 0.2, 0], arm / 0.185);
  }
  const trousers = new Clay().ball([0.02, 1.24, 0], [belly * 0.92, 0.26, wide * 0.78]);
  const boots = new Clay();
  for (const [i, [knee, foot]] of legs.entries()) {
    const side = i ? -1 : 1;
    const ankle: Vec = [foot[0] + 0.06, foot[1] + 0.3, foot[2]];
    trousers.limb([0.02, 1.22, wide * 0.44 * side], knee, leg * 1.12, leg * 0.92, { soft: 0.05 }).limb(knee, ankle, leg * 0.92, leg * 0.86, { soft: 0.05 });
    boots.limb([ankle[0], ankle[1] + 0.12, ankle[2]], [ankle[0], foot[1] + 0.06, foot[2]], leg * 0.98, leg * 0.8, { soft: 0.02 })
      .ball([foot[0] - 0.16, foot[1] + 0.01, foot[2]], [leg * 1.35, leg * 0.72, leg * 0.9], { soft: 0.08 })
      // the sole
      .add([foot[0] - 0.12, foot[1] - 0.085, foot[2]], leg * 2, (x, y, z) => smoothMost(Math.hypot(Math.max(0, Math.abs(x) - leg * 0.62), z) - leg * 0.94, Math.abs(y) - 0.055, 0.03), { soft: 0.008 });
  }
  return { top, trousers, boots, gloves };
}

/** A collar of fleece, and a scarf in it. */
export function warmCollar(top: Part) {
  const collar = new Clay().strand([[-0.36, 2.28, 0.16], [-0.22, 2.56, 0.36], [0.14, 2.7, 0.4], [0.36, 2.72, 0], [0.14, 2.7, -0.4], [-0.22, 2.56, -0.36], [-0.36, 2.28, -0.16]], [0.05, 0.11, 0.13, 0.13, 0.13, 0.11, 0.05], { soft: 0.03 }, 24);
  const scarf = new Clay().ring([0.0, 2.66, 0], 0.22, 0.1, { turn: [0, 0, 10], squash: 1.08 }).ring([-0.03, 2.56, 0], 0.25, 0.09, { turn: [6, 0, 16], squash: 1.1, soft: 0.02 });
  return top.clay(collar, 0.014, 'fleece').clay(scarf, 0.014, 'scarf');
}
