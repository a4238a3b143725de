/*
 * Turns a photographed machine, given as a JSON file with a picture beside it, into bones, slots
 * and moves. The photo is cut into pieces, each piece goes into the atlas, and then either a whole
 * figure or a lone weapon is built from the same rig. Places in the rig are measured on the photo;
 * the figure moves them so that the ground joint becomes (0, 0).
 */
import { readFileSync } from 'node:fs';
import { basename } from 'node:path';
import type { DisplayFile } from '../../src/engine/animation/Skeleton.ts';
import type { Rig } from '../studio/figures/page.ts';
import { Atlas } from './Atlas.ts';
import { addLights, smaller, SOFT, writeMoves, type Bones, type Figure, type Slots } from './figures.ts';
import { listFiles, madeOnce } from './files.ts';
import { movesOf, wheelsOf } from './moves.ts';
import { resetIds } from './svg.ts';

/** What turns with another part. */
const ON: Record<string, string> = { barrel: 'top', rotor: 'top', fist: 'top', fist2: 'top', face: 'top', arm: 'top', gun: 'arm' };
/** The commander's weapon lies in a slot that other weapons are put into. */
const SLOTS: Record<string, string> = { gun: 'WuQi' };
/**
 * Chosen by what follows the last "_" in the skeleton's name: "x_laser" flashes blue, and names
 * without an entry here take FIRE.
 */
const FLASHES: Record<string, string> = { laser: '#59c8ff', tesla: '#9a7dff' };
const FIRE = '#ffb43a';
/** Weapons alone, which are shown in the commander's hand. */
const WEAPON = /^gun\d+$/;

type Point = [number, number];

/** The machines that the studio has photographed part by part, by the names of their skeletons. */
export const machineFiles = () => listFiles('resource/skeletons/photos', '.json');

/** Puts a photographed machine together: its parts on bones, in front of its shadow. It faces left and stands on (0, 0). */
export async function machine(file: string, atlas: Atlas): Promise<Figure> {
  const name = basename(file, '.json');
  const rig = JSON.parse(readFileSync(file, 'utf8')) as Rig;
  const pictures = await cut(file.replace('.json', '.webp'), rig);
  // Nothing is awaited from here on, so another machine under way cannot come between this reset
  // and the drawing that follows.
  resetIds();
  for (const { name: part, width, height, sharp = 1 } of rig.pieces) {
    // How many times smaller the atlas holds the picture than it is shown. With sharp 2 this is
    // 0.5, so a piece 40 wide is stored 80 wide and shown at half size; the shade goes the other
    // way.
    const times = part === 'shade' ? SOFT : 1 / sharp;
    atlas.add(part, smaller(times, pictures.get(part)!), width / times, height / times);
  }
  return WEAPON.test(name) ? weapon(rig) : figure(name, rig, atlas);
}

/** Each part as a drawing of its own. */
async function cut(file: string, { pieces }: Rig) {
  const photo = readFileSync(file);
  // The result depends on both the photo and the pieces, so both are handed over. It travels as a
  // list of pairs because a Map would turn into "{}" in JSON.
  const drawings = await madeOnce('parts', [photo, JSON.stringify(pieces)], async () => JSON.stringify(await cutAnew(photo, pieces)));
  return new Map(JSON.parse(drawings.toString()) as [part: string, drawing: string][]);
}

async function cutAnew(photo: Buffer, pieces: Rig['pieces']) {
  const { createCanvas, loadImage } = await import('@napi-rs/canvas');
  const sheet = await loadImage(photo);
  // The pieces lie in one row, and "at" is a left edge in pixels of the sheet. With at 300, width
  // 40 and sharp 2, the canvas takes columns 300 to 379, which the drawing then shows 40 wide.
  return pieces.map(({ name, at, width, height, sharp = 1 }) => {
    const canvas = createCanvas(width * sharp, height * sharp);
    canvas.getContext('2d').drawImage(sheet, -at, 0);
    const picture = canvas.toBuffer('image/png').toString('base64');
    return [name, `<image width="${width}" height="${height}" href="data:image/png;base64,${picture}"/>`];
  });
}

function figure(name: string, { pieces, joints, width, flies }: Rig, atlas: Atlas): Figure {
  const [groundX, groundY] = joints.ground;
  const placeOf = (joint: string): Point => [joints[joint][0] - groundX, joints[joint][1] - groundY];
  const parts = pieces.filter((piece) => piece.name !== 'shade' && !piece.name.includes('+'));
  const names = new Set(parts.map((part) => part.name));
  const bones: Bones = [['root', '', 0, 0, 0, 1, 1], ['body', 'root', 0, 0, 0, 1, 1]];
  const addBone = (bone: string, [x, y]: Point, on = 'body') => {
    const [fromX, fromY] = on === 'body' ? [0, 0] : placeOf(on);
    bones.push([bone, on, x - fromX, y - fromY, 0, 1, 1]);
  };
  // a bone stands before those that hang on it
  const byParent = parts.map((part) => part.name).sort((a, b) => depthOf(a) - depthOf(b));
  // Without its usual parent a part hangs on the body: a barrel needs no top.
  for (const part of byParent) addBone(part, placeOf(part), names.has(ON[part]) ? ON[part] : undefined);

  const turnsOf = (part: string) => pieces.filter((piece) => piece.name.startsWith(`${part}+`));
  // The middle of a piece, seen from its bone. With x 10, width 40, ground at 100 and the bone at
  // -60, that is 10 + 20 - 100 + 60 = -10.
  const displayed = ({ x, y, width: wide, height: high }: Rig['pieces'][number], [fromX, fromY]: Point): Point =>
    [x + wide / 2 - groundX - fromX, y + high / 2 - groundY - fromY];
  const slots: Slots = pieces.filter((piece) => piece.name === 'shade').map((shade) =>
    ({ name: 'shadow', bone: 'root', displays: [['shade', ...displayed(shade, [0, 0]), 0, SOFT]], shown: 0 }));
  const rolling: string[] = [];
  for (const part of parts) {
    slots.push({ name: SLOTS[part.name] ?? part.name, bone: part.name, displays: [shown(part, displayed(part, placeOf(part.name)))], shown: 0 });
    const turns = turnsOf(part.name);
    if (!turns.length) continue;
    rolling.push(part.name);
    // Hidden at rest by -1. The walk from movesOf finds this slot by the same wheelsOf name and
    // switches between -1, 0 and 1, so it counts on two turned pictures.
    slots.push({ name: wheelsOf(part.name), bone: part.name, displays: turns.map((turn) => [turn.name, ...displayed(turn, placeOf(part.name)), 0]), shown: -1 });
  }

  const top = Math.min(...parts.map(({ y }) => y)) - groundY;
  // The first of these that exists carries the muzzle, so that the flash follows its recoil or
  // turn; with none of them, addBone falls back to the body.
  const from = ['barrel', 'gun', 'top'].find((part) => names.has(part))!;
  addBone('muzzle', placeOf('muzzle'), from);
  addBone('head', [0, top]);
  addBone('chest', [0, top * 0.55]);
  bones.push(['foot', 'root', 0, 0, 0, 1, 1]);
  slots.push(...addLights(atlas, Math.min(width, 150), FLASHES[name.split('_').at(-1)!] ?? FIRE));
  return { armature: { bones, slots, actions: writeMoves(movesOf(names, flies, rolling), bones, slots) } };
}

/**
 * Uses just the first piece and puts the "gun" joint at (0, 0), so the weapon is held at that
 * point.
 */
function weapon({ pieces: [gun], joints }: Rig): Figure {
  const middle: Point = [gun.x + gun.width / 2 - joints.gun[0], gun.y + gun.height / 2 - joints.gun[1]];
  const slots: Slots = [{ name: 'gun', bone: 'root', displays: [shown(gun, middle)], shown: 0 }];
  const idle = { ms: 1000, bones: {}, slots: {} };
  return { armatureName: 'weaponSkin', armature: { bones: [['root', '', 0, 0, 0, 1, 1]], slots, actions: { idle } } };
}

/** A picture at its place; sharp ones are shown smaller than they are. */
const shown = ({ name, sharp }: Rig['pieces'][number], [x, y]: Point): DisplayFile => (sharp ? [name, x, y, 0, 1 / sharp] : [name, x, y, 0]);

/**
 * Counts the steps up through ON: gun 2, arm 1, top 0. ON must not form a circle, or this would
 * not end.
 */
const depthOf = (part: string): number => (ON[part] ? 1 + depthOf(ON[part]) : 0);
