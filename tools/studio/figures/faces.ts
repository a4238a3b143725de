import { Group } from 'three';
import { Part } from '../Part.ts';
import { CHAMPIONS } from './champions.ts';
import { UNITS } from './units.ts';

/** People who speak: head and shoulders, near enough to see what they feel. */
export type Mood = 'calm' | 'grave' | 'fierce' | 'worried' | 'glad';

/** How far the brows are up, how they slant (above 0: to the nose), how far the lids are down, and the mouth. */
const MOODS: Record<Mood, { brow: number; slant: number; lid: number; mouth: 'line' | 'down' | 'shout' | 'open' | 'smile' }> = {
  calm: { brow: 0, slant: 2, lid: 0.35, mouth: 'line' },
  grave: { brow: -0.03, slant: 12, lid: 0.55, mouth: 'down' },
  fierce: { brow: -0.04, slant: 24, lid: 0.5, mouth: 'shout' },
  worried: { brow: 0.04, slant: -16, lid: 0.1, mouth: 'open' },
  glad: { brow: 0.03, slant: -5, lid: 0.3, mouth: 'smile' },
};

function head(mood: Mood) {
  const { brow, slant, lid, mouth } = MOODS[mood];
  const face = new Part('face', [-0.02, 2.62, 0])
    .rod(0.19, 0.5, 'y', 'skin', [0.02, -0.02, 0])
    .ball(0.43, 'skin', [0, 0.39, 0], [0.98, 1.13, 0.92])
    .ball(0.27, 'skin', [-0.115, 0.14, 0], [0.98, 0.86, 1.05])
    .ball(0.09, 'skin', [0.05, 0.36, 0.39], [0.8, 1.15, 0.5], { twin: true })
    // nose
    .slab([[0, 0.17], [-0.075, 0], [-0.05, -0.03], [0.04, -0.03]], 0.085, 'skin', [-0.41, 0.29, 0], { bevel: 0.025 })
    // eyes
    .ball(0.088, 'white', [-0.345, 0.45, 0.155], [0.62, 0.95, 1.05], { twin: true })
    .rod(0.05, 0.03, 'x', 'sapphireDark', [-0.39, 0.445, 0.15], { twin: true, turn: [0, 8, 0] })
    .rod(0.026, 0.034, 'x', 'rubber', [-0.394, 0.445, 0.15], { twin: true, turn: [0, 8, 0] })
    .ball(0.098, 'skin', [-0.335, 0.45 + 0.1 * (1 - lid), 0.155], [0.72, 0.62, 1.12], { twin: true, turn: [-slant * 0.5, 0, 0] })
    .box([0.05, 0.042, 0.2], 'dark', [-0.385, 0.58 + brow, 0.165], { twin: true, turn: [-slant, 18, 0], bevel: 0.018 });
  const lip = (y: number, wide: number) => face.box([0.03, 0.028, wide], 'coatDark', [-0.405, y, 0], { bevel: 0.01 });
  if (mouth === 'line') lip(0.13, 0.16);
  if (mouth === 'down' || mouth === 'smile') {
    const way = mouth === 'smile' ? 1 : -1;
    lip(0.12, 0.12).box([0.03, 0.026, 0.075], 'coatDark', [-0.397, 0.12 + 0.018 * way, 0.088], { twin: true, turn: [-28 * way, 10, 0], bevel: 0.01 });
  }
  if (mouth === 'shout') face.box([0.04, 0.12, 0.19], 'rubber', [-0.385, 0.1, 0], { bevel: 0.03 }).box([0.04, 0.032, 0.16], 'white', [-0.39, 0.14, 0], { bevel: 0.01 });
  if (mouth === 'open') face.ball(0.055, 'rubber', [-0.385, 0.11, 0], [0.5, 0.8, 1]);
  return face;
}

function shoulders() {
  return new Part('top', [0, 1.5, 0])
    .slab([[-0.34, 0.1], [-0.46, 0.75], [-0.28, 1.12], [0.26, 1.12], [0.36, 0.6], [0.3, 0.1]], 1.0, 'main', [0, 0, 0], { bevel: 0.13 })
    .slab([[-0.44, 0.2], [-0.56, 0.72], [-0.42, 1.0], [-0.2, 1.0], [-0.2, 0.2]], 0.74, 'second', [0, 0, 0], { bevel: 0.07 })
    .ball(0.29, 'main', [0, 0.88, 0.62], [1, 1, 1], { twin: true })
    .slab([[-0.2, -0.1], [-0.24, 0.12], [0.24, 0.12], [0.2, -0.1]], 0.3, 'second', [0, 1.02, 0.64], { twin: true, turn: [16, 0, 0], bevel: 0.05 })
    .bar([0, 0.84, 0.68], [0.04, 0.1, 0.74], 0.19, 'main', true);
}

const model = (...parts: Part[]) => {
  const group = new Group();
  group.add(...parts);
  return group;
};

/** The player's commander: a helmet with the goggles pushed up, a headset, straps. */
function commander(mood: Mood) {
  const face = head(mood)
    .ball(0.445, 'woodDark', [0.04, 0.43, 0], [0.96, 0.98, 0.95])
    .lathe([[0.46, 0.06], [0.52, 0.09], [0.5, 0.34], [0.34, 0.55], [0, 0.62]], 'y', 'main', [0.03, 0.56, 0], { turn: [0, 0, -8] })
    .ring(0.5, 0.035, 'y', 'dark', [0.03, 0.66, 0], { turn: [0, 0, -8] })
    .box([0.1, 0.15, 0.24], 'glass', [-0.44, 0.82, 0.15], { twin: true, turn: [0, 14, 20], bevel: 0.05 })
    .ring(0.49, 0.03, 'y', 'rubber', [0.02, 0.8, 0], { turn: [0, 0, -8] })
    .rod(0.13, 0.1, 'z', 'dark', [0.05, 0.36, 0.42], { twin: true })
    .bar([0.02, 0.3, 0.46], [-0.36, 0.08, 0.24], 0.018, 'dark').ball(0.035, 'rubber', [-0.38, 0.08, 0.23]);
  const top = shoulders()
    .slab([[-0.62, 0.2], [-0.62, 1.0], [-0.52, 1.1], [-0.5, 0.2]], 0.1, 'dark', [0, 0, 0.3], { twin: true, bevel: 0.02 })
    .ribs(3, [0.12, 0.24, 0.17], [0, 0, 0.21], 'dark', [-0.6, 0.36, 0])
    .box([0.05, 0.12, 0.2], 'accent', [-0.6, 0.78, 0]);
  return model(top, face);
}

/** His adjutant: red hair under a beret, a scarf, a radio. */
function adjutant(mood: Mood) {
  const face = head(mood)
    .ball(0.46, 'wood', [0.07, 0.46, 0], [0.94, 1, 0.98])
    .ball(0.15, 'wood', [-0.1, 0.34, 0.37], [1.25, 2.9, 0.62], { twin: true, turn: [6, 0, -8] })
    .ball(0.13, 'wood', [-0.19, 0.14, 0.37], [0.9, 1.9, 0.6], { twin: true, turn: [-6, 0, 12] })
    .ball(0.2, 'wood', [-0.33, 0.73, 0.1], [0.5, 0.48, 1.25], { turn: [14, 0, -18] })
    .ball(0.17, 'wood', [-0.32, 0.72, -0.2], [0.5, 0.5, 1.1], { turn: [-22, 0, -18] })
    .ring(0.43, 0.05, 'y', 'dark', [0.02, 0.76, 0], { turn: [0, 0, -10] })
    .ball(0.5, 'accent', [0.09, 0.86, 0.07], [1.08, 0.4, 1.14], { turn: [14, 0, -10] })
    .rod(0.075, 0.04, 'x', 'gold', [-0.42, 0.9, -0.16])
    .bar([0.02, 0.3, 0.44], [-0.34, 0.1, 0.27], 0.016, 'dark').ball(0.032, 'rubber', [-0.36, 0.1, 0.26]);
  const top = shoulders()
    .ring(0.27, 0.1, 'y', 'accent', [-0.02, 1.14, 0])
    .slab([[-0.1, 0.1], [-0.13, -0.42], [0.13, -0.42], [0.1, 0.1]], 0.06, 'accent', [-0.58, 0.98, 0.12], { turn: [0, 90, 0], bevel: 0.02 })
    .box([0.14, 0.26, 0.2], 'dark', [-0.58, 0.62, -0.3]).bar([-0.58, 0.7, -0.36], [-0.56, 1.06, -0.38], 0.014, 'gun');
  return model(top, face);
}

/** How somebody is shown: pixels a metre, and how far below his joint the picture ends. */
interface Portrait {
  make: (mood: Mood) => Group;
  joint: 'face' | 'top';
  near: number;
  below: number;
}

const person = (make: Portrait['make']): Portrait => ({ make, joint: 'face', near: 246, below: 0.82 });
const machine = (make: () => Group, near: number, below: number): Portrait => ({ make, joint: 'top', near, below });

export const FACES: Record<string, Portrait> = {
  lead: person(commander),
  adjutant: person(adjutant),
  ...Object.fromEntries(Object.entries(CHAMPIONS).map(([name, make]) => [name, machine(make, 172, -0.75)])),
  golem: machine(UNITS.golem, 172, 0.2),
};
