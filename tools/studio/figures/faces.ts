import { Group } from 'three';
import { Clay } from '../Clay.ts';
import { Part, type Vec } from '../Part.ts';
import { COMMANDERS } from './commanders.ts';
import { adjutant, armoured, blueBeret, general, HEAD, mechanic, pilot, ranger, soldier } from './heads.ts';
import { cage, dawn, hawk, knight, type Mask, owl, ram, scope, sting, viper, wall, wolf } from './masks.ts';
import { coat, fist, type Mood, smoothMost, warmCollar } from './people.ts';

/** People who speak: head and shoulders, near enough to see what they feel. */

/** The player: a field coat, and what they carry. */
function fieldCoat(top: Part) {
  warmCollar(top.clay(coat({ wide: 0.5 }), 0.016, 'cloth'));
  top.box([0.1, 0.52, 0.13], 'strap', [-0.33, 2.08, 0.33], { twin: true, turn: [0, 12, 4] }).box([0.1, 0.09, 0.17], 'steel', [-0.36, 2.16, 0.33], { twin: true, turn: [0, 12, 4] })
    .box([0.2, 0.26, 0.3], 'strap', [-0.36, 1.78, 0.2], { twin: true, bevel: 0.05 }).box([0.06, 0.1, 0.3], 'lining', [-0.46, 1.88, 0.2], { twin: true, bevel: 0.02 })
    .slab([[-0.2, -0.05], [-0.22, 0.05], [0.2, 0.05], [0.2, -0.05]], 0.26, 'strap', [0.04, 2.5, 0.42], { twin: true, turn: [22, 0, 0], bevel: 0.03 })
    .box([0.1, 0.03, 0.17], 'accent', [0.06, 2.555, 0.44], { twin: true, turn: [22, 0, 0], bevel: 0.01 });
}

function uniform(top: Part) {
  top.clay(coat({ wide: 0.43, chest: 0.33, belly: 0.26, arm: 0.15 }), 0.016, 'cloth');
  const shirt = new Clay().ring([0.03, 2.63, 0], 0.185, 0.055, { turn: [0, 0, 14], squash: 1.06 }).ring([0.02, 2.58, 0], 0.2, 0.055, { turn: [0, 0, 15], squash: 1.06, soft: 0.02 })
    .block([-0.235, 2.5, 0.105], [0.026, 0.08, 0.1], 0.024, { twin: true, soft: 0.02, turn: [-34, 12, -24] }).ball([-0.2, 2.28, 0], [0.15, 0.26, 0.15], { soft: 0.03 });
  top.clay(shirt, 0.01, 'lining');
  const tie = new Clay().ball([-0.3, 2.44, 0], [0.05, 0.055, 0.06]).strand([[-0.32, 2.4, 0], [-0.37, 2.22, 0], [-0.38, 2.0, 0]], [0.03, 0.055, 0.065], { soft: 0.02 });
  top.clay(tie, 0.01, 'scarf');
  // lapels, buttons, shoulder boards
  const lapels = new Clay().strand([[-0.2, 2.52, 0.27], [-0.36, 2.3, 0.21], [-0.38, 1.98, 0.05]], [0.07, 0.1, 0.04], { twin: true, soft: 0.02 });
  top.clay(lapels, 0.013, 'cloth', { at: [-0.01, 0, 0] });
  top.bolts(3, [-0.355, 2.02, -0.13], [-0.33, 1.6, -0.13], { radius: 0.035, paint: 'gold' }).bolts(3, [-0.355, 2.02, 0.13], [-0.33, 1.6, 0.13], { radius: 0.035, paint: 'gold' })
    .slab([[-0.13, -0.04], [-0.14, 0.04], [0.13, 0.04], [0.13, -0.04]], 0.25, 'strap', [0.05, 2.5, 0.42], { twin: true, turn: [24, 0, 0], bevel: 0.03 })
    .box([0.27, 0.03, 0.04], 'gold', [0.05, 2.51, 0.5], { twin: true, turn: [24, 0, 0], bevel: 0.01 });
}

/** Knitted wool below overalls, with a spanner in the bib. */
function overalls(top: Part) {
  top.clay(coat({ wide: 0.56, chest: 0.42, belly: 0.44, arm: 0.2 }), 0.016, 'knit');
  const collar = new Clay().ring([0.02, 2.64, 0], 0.28, 0.1, { turn: [0, 0, 10], squash: 1.05 }).ring([0, 2.55, 0], 0.3, 0.1, { turn: [0, 0, 12], squash: 1.05, soft: 0.03 });
  top.clay(collar, 0.014, 'knit');
  const bib = new Clay().ball([-0.03, 1.72, 0], [0.47, 0.62, 0.5]).block([0, 2.42, 0], [1, 0.36, 1], 0.08, { cut: true, soft: 0.04 }).block([0.5, 2, 0], [0.5, 1, 1], 0.05, { cut: true, soft: 0.04 });
  top.clay(bib, 0.016, 'cloth');
  const straps = new Clay().strand([[-0.45, 1.96, 0.25], [-0.39, 2.24, 0.31], [-0.2, 2.46, 0.35], [0.04, 2.56, 0.37], [0.26, 2.44, 0.35], [0.4, 2.1, 0.3]], 0.058, { twin: true, soft: 0 });
  top.clay(straps, 0.014, 'cloth').rod(0.07, 0.06, 'x', 'brass', [-0.5, 2.0, 0.23], { twin: true })
    .box([0.08, 0.3, 0.4], 'cloth', [-0.49, 1.7, 0.0], { bevel: 0.04 }).box([0.05, 0.4, 0.07], 'steel', [-0.53, 1.9, 0.05], { turn: [8, 0, 0] })
    .slab([[-0.03, -0.08], [-0.11, 0.02], [-0.08, 0.13], [-0.035, 0.05], [0.035, 0.05], [0.08, 0.13], [0.11, 0.02], [0.03, -0.08]], 0.05, 'steel', [-0.53, 2.12, 0.085], { turn: [0, 90, 0], bevel: 0.01 });
}

/** The other side's commanders: nobody has seen the faces below their masks. */
const masked = (mask: Mask) => (mood: Mood) => {
  const face = mask(new Part('face', HEAD, [0, 0, mood === 'fierce' ? 9 : 3]), mood === 'fierce');
  face.clay(new Clay().limb([0.08, -0.2, 0], [0.12, -0.85, 0], 0.2, 0.22), 0.014, 'rubber');
  const top = new Part('top').clay(coat({ wide: 0.5, chest: 0.35 }), 0.016, 'cloth');
  // a high collar, open at the front
  const collar = (out: number, high: number) => new Clay().add([0.04, 2.66, 0], 0.8, (x, y, z) => {
    const far = Math.abs(Math.sqrt(x * x + (z * 0.92) ** 2) - 0.36 - (y + 0.2) * 0.28 - out) - 0.034;
    return [y - high - x * 0.5, -0.3 - y, -x - 0.12 - Math.abs(z) * 0.55 + y * 0.2].reduce((most, one) => smoothMost(most, one, 0.03), far) * 0.8;
  });
  top.clay(collar(0.02, 0.24), 0.0095, 'cloth').clay(collar(-0.03, 0.225), 0.0095, 'scarf');
  for (const [i, y] of [2.42, 2.25, 2.08].entries()) {
    const plate = new Clay().ball([0.04, y, 0.6 + i * 0.055], [0.29 - i * 0.02, 0.17, 0.22], { twin: true, turn: [30, 0, 0] }).ball([0.04, y - 0.16, 0.56 + i * 0.055], [0.5, 0.16, 0.3], { twin: true, cut: true, soft: 0.02, turn: [30, 0, 0] });
    top.clay(plate, 0.012, i === 1 ? 'second' : 'main');
  }
  if (mood === 'fierce') {
    // a fist raised
    const [elbow, hand]: Vec[] = [[-0.34, 1.62, 0.66], [-0.62, 2.32, 0.42]];
    const glove = new Clay();
    fist(glove, elbow, hand, [0.25, 0.1, 1], 1.3);
    const sleeve = new Clay().limb(elbow, [-0.57, 2.16, 0.47], 0.21, 0.17).ring([-0.57, 2.15, 0.47], 0.15, 0.05, { soft: 0.02, turn: [20, 0, 22] });
    top.clay(glove, 0.01, 'rubber').clay(sleeve, 0.012, 'main');
  }
  top.slab([[0, 0.2], [0.2, 0.04], [0, -0.24], [-0.2, 0.04]], 0.08, 'gold', [-0.36, 2.12, 0], { turn: [0, 90, 0], bevel: 0.03 }).rod(0.07, 0.08, 'x', 'energy', [-0.4, 2.12, 0]);
  return new Group().add(top, face);
};

/** `below`: how far under the middle of his head the picture ends. `size`, `aside`: of who would be too broad for it, and pixels by which his head is left of its middle. */
interface Portrait { make: (mood: Mood) => Group; below: number; size?: number; aside?: number }

const person = (head: (mood: Mood) => Part, dress: (top: Part) => void): Portrait => ({
  make(mood) {
    const top = new Part('top');
    dress(top);
    return new Group().add(top, head(mood));
  },
  below: 1.3,
});
/** A commander as he stands on his own page, but for what he holds. */
const commander = (name: string, head: (mood: Mood) => Part, size?: number, aside?: number): Portrait => ({
  make(mood) {
    const model = COMMANDERS[name](true);
    model.remove(...model.children.filter((part) => part.name !== 'top'));
    return model.add(head(mood));
  },
  below: 1.3,
  size,
  aside,
});
const foe = (mask: Mask): Portrait => ({ make: masked(mask), below: 1.18 });

export const FACES: Readonly<Record<string, Portrait>> = {
  lead: person(soldier, fieldCoat), adjutant: person(adjutant, uniform), mechanic: person(mechanic, overalls),
  // the player's other looks
  lead2: commander('commander2', blueBeret), lead3: commander('commander3', general, 0.94), lead4: commander('commander4', pilot), lead5: commander('commander5', ranger, 0.94), lead6: commander('commander6', armoured, 0.78, 18),
  hawk: foe(hawk('accent', 'red')), wall: foe(wall), sand: foe(knight), scorpion: foe(sting), wolf: foe(wolf), prison: foe(cage),
  owl: foe(owl), dawn: foe(dawn), ram: foe(ram), viper: foe(viper), scope: foe(scope),
};
