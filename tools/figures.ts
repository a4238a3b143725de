import { existsSync } from 'node:fs';
import { openStudio } from './openStudio.ts';
import { writeWhole } from './pack/files.ts';
import { savePhoto } from './pack/webp.ts';
import { withinFrame } from './withinFrame.ts';
import { BOSSES, COMMANDERS, HEROES, type Look, SPEAKERS } from './studio/figures/heroes.ts';
import type { Rig } from './studio/figures/page.ts';

/**
 * npm run figures: photographs every machine, hero and commander that has no pictures yet.
 * npm run figures -- tank 21001 lead2: those, anew.
 */
const RIGS = 'resource/skeletons/photos';
const PHOTOS = 'resource/photos/figures';
const HEAD = { box: [110, 111], room: 3, towards: 14, bright: 1.3 };
const CUT_IN = { box: [308, 330], room: 4, towards: 14, bright: 1.2 };
/** Who shows his great skill, from near by. */
const ENTRANCE = { box: [308, 240], room: 3, yaw: 58, pitch: 7, bright: 1.25, mine: true };
/** On a screen that is built around it. */
const LARGE = { box: [640, 760], room: 2, yaw: 62, pitch: 9, bright: 1.25, mine: true };
/** Somebody who speaks in a story. */
const FACE = [430, 520];
const OFFICER = [150, 181];
/** Machines that the player builds, and sees large. */
const MECHAS = ['mecha', 'striker', 'titan', 'stalker', 'golem', 'frost'];
/** Machines that end a level, or come into a fort: they show their great skill in the other side's paint. */
const LEVEL_BOSSES = ['jeep', 'light', 'heavy', 'spider', 'striker', 'frost', 'titan', 'stalker', 'golem'];
/** Who waits on the ladder of a new server's bosses: machines in the other side's paint, and its commanders. */
const LADDER = ['jeep', 'heavy', 'spider', 'striker'];
const LADDER_BOSSES = ['hawk', 'scorpion', 'prison'];
/** Machines that stand on the range to be shot at. */
const TARGETS = ['heavy', 'spider', 'titan', 'golem'];
const TARGET = { box: [560, 560], room: 2, yaw: 62, pitch: 9, bright: 1.25 };
/** A commander's weapon on a page that offers it. */
const WEAPON_TIMES = 4;
/** The commander also stands on screens of his own. */
const SHARP = { sharp: 2 };
const wished = process.argv.slice(2);

const studio = await openStudio('figures');

const isDue = (name: string, file: string) => (wished.length ? wished.includes(name) : !existsSync(file));

async function takeRig(name: string, key: string, unit: string, side: string, skin: Look['skin'] = {}, options = {}) {
  const file = `${RIGS}/${key}`;
  if (!isDue(name, `${file}.json`)) return;
  const { sheet, ...rig } = await studio.call<Rig>('rig', unit, side, skin, options);
  const round = (_: string, value: unknown) => (typeof value === 'number' ? Math.round(value * 10) / 10 : value);
  writeWhole(`${file}.webp`, Buffer.from(sheet, 'base64'));
  writeWhole(`${file}.json`, `${JSON.stringify(rig, round)}\n`);
  console.log(key, Math.round(sheet.length * 0.75 / 1000), 'kB');
}

async function takePicture(name: string, key: string, unit: string, skin: Look['skin'], shot: object) {
  const file = `${PHOTOS}/${key}_png.webp`;
  if (!isDue(name, file)) return;
  const taken = await studio.call<string>('figure', unit, skin, shot);
  await savePhoto(file, shot === HEAD ? await withinFrame(taken) : taken);
}

const all = await studio.read<string[]>('units');
const guns = all.filter((name) => name.startsWith('gun'));
const units = all.filter((name) => !/^(lead|gun)\d/.test(name));
for (const unit of units) {
  for (const side of ['own', 'foe']) await takeRig(unit, `${side}_${unit}`, unit, side);
}
for (const [id, { unit, skin }] of Object.entries(HEROES)) await takeRig(id, `hero_${id}`, unit, 'own', skin);
for (const [name, { unit, skin }] of Object.entries(BOSSES)) {
  await takeRig(name, `boss_${name}`, unit, 'own', skin);
  await takePicture(name, `head_boss_${name}`, unit, skin, HEAD);
  await takePicture(name, `cutin_boss_${name}`, unit, skin, ENTRANCE);
  if (LADDER_BOSSES.includes(name)) await takePicture(name, `figure_boss_${name}`, unit, skin, LARGE);
}
for (const [number, skin] of Object.entries(COMMANDERS)) await takeRig(`lead${number}`, `lead${number}`, `lead${number}`, 'own', skin, SHARP);
// what stands in for units whose model has no picture
await takeRig('nanzhu1', 'nanzhu1', 'lead1', 'own', COMMANDERS[1]);
for (const gun of guns) await takeRig(gun, gun, gun, 'own', {}, { only: 'gun', ...SHARP });
for (const unit of units) {
  await takePicture(unit, `head_${unit}`, unit, {}, HEAD);
  await takePicture(unit, `cutin_${unit}`, unit, {}, CUT_IN);
}
for (const boss of LEVEL_BOSSES) await takePicture(boss, `cutin_foe_${boss}`, boss, {}, { ...ENTRANCE, side: 'foe' });
for (const boss of LADDER) await takePicture(boss, `figure_foe_${boss}`, boss, {}, { ...LARGE, side: 'foe' });
for (const mecha of MECHAS) await takePicture(mecha, `figure_${mecha}`, mecha, {}, LARGE);
for (const target of TARGETS) await takePicture(target, `target_${target}`, target, {}, TARGET);
for (const gun of guns) {
  const file = `${PHOTOS}/figure_${gun}_png.webp`;
  if (isDue(gun, file)) await savePhoto(file, await studio.call('carried', gun, 'gun', WEAPON_TIMES));
}
for (const [id, { unit, skin }] of Object.entries(HEROES)) {
  await takePicture(id, `head_${id}`, unit, skin, HEAD);
  await takePicture(id, `figure_${id}`, unit, skin, LARGE);
  await takePicture(id, `cutin_${id}`, unit, skin, ENTRANCE);
}
for (const [number, skin] of Object.entries(COMMANDERS)) {
  await takePicture(`lead${number}`, `head_lead${number}`, `commander${number}`, skin, HEAD);
  await takePicture(`lead${number}`, `figure_lead${number}`, `commander${number}`, skin, { ...LARGE, yaw: 62, pitch: 6, bright: 1.1 });
}
for (const [name, { who, mood, skin }] of Object.entries(SPEAKERS)) {
  const file = `resource/photos/story/face_${name}_png.webp`;
  if (!isDue(name, file)) continue;
  await savePhoto(file, await studio.call('face', who, mood, skin, FACE));
}
// the officer of the tutorial: all of him moves at once
if (isDue('kbn', `${RIGS}/kbn.json`)) {
  const [width, height] = OFFICER;
  const { who, mood, skin } = SPEAKERS.adjutant_calm;
  const foot = [width / 2, height];
  const rig = { pieces: [{ name: 'top', x: 0, y: 0, width, height, at: 0 }], joints: { top: foot, muzzle: foot, ground: foot }, width, height, flies: false };
  await savePhoto(`${RIGS}/kbn.webp`, await studio.call('face', who, mood, skin, FACE), 'still', width / FACE[0]);
  writeWhole(`${RIGS}/kbn.json`, `${JSON.stringify(rig)}\n`);
}
// the body that modules are fitted into
const BODY = { hand: 'shou', heart: 'xinzang', waist: 'yaodai', head: 'tou', chest: 'xiongjia', leg: 'tui' };
if (isDue('body', `${PHOTOS}/mz_img_toul_png.webp`)) {
  const pictures = await studio.call<Record<string, [string, string]>>('body', HEROES[22007].skin, [330, 400]);
  for (const [part, key] of Object.entries(BODY)) {
    for (const [i, state] of ['l', 'an'].entries()) await savePhoto(`${PHOTOS}/mz_img_${key}${state}_png.webp`, pictures[part][i]);
  }
  // in the laboratory, and in the light of a study
  for (const [key, bright] of [['yjs', 1.15], ['yjs1', 2]]) {
    const shot = { ...LARGE, box: [560, 620], yaw: 70, pitch: 8, bright };
    await savePhoto(`${PHOTOS}/mz_img_${key}_png.webp`, await studio.call('figure', 'body', HEROES[22007].skin, shot, 'platform'));
  }
}
await studio.close();
