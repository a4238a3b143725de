import { Clip, ClipFactory } from '../../engine/animation/Clip.ts';
import type { Group } from '../../engine/components/Group.ts';
import { resources } from '../../engine/resources/resources.ts';
import { skeletons } from '../../engine/animation/skeletons.ts';
import { column, section } from '../parts.ts';

async function playClip(name: string, x: number, options: Partial<Clip> = {}) {
  const [json, texture] = await Promise.all([resources.load(`${name}_json`), resources.load(`${name}_png`)]);
  const clip = Object.assign(new Clip(new ClipFactory(json, texture).clipData('ani')), { x, y: 100 }, options);
  clip.playFrom('act', -1);
  return clip;
}

async function build(name: string, x: number, action: string) {
  await know(name);
  const figure = Object.assign(skeletons.build(name)!, { x, y: 225 });
  figure.play(action, true);
  return figure;
}

/** Loads a skeleton's data, without showing it. */
async function know(name: string) {
  const [data, atlas, texture] = await Promise.all(
    [`${name}_ske_bin`, `${name}_tex_json`, `${name}_tex_png`].map((key) => resources.load(key)));
  skeletons.addData(name, data);
  skeletons.addAtlas(name, atlas, texture);
}

export async function show(page: Group) {
  const rows = column(page);
  section(rows, 'Clips: as they are, twice as fast, additive', 200,
    await playClip('zd_mc_blast', 100),
    await playClip('zd_mc_blast', 320, { frameRate: 48 }),
    await playClip('zd_mc_blast', 540, { blendMode: 'add' }));

  section(rows, 'Skeletons at rest', 240,
    await build('own_mecha', 110, 'idle'), await build('foe_tank', 340, 'idle'), await build('own_heli', 570, 'idle'));

  section(rows, 'In action; the last is mirrored', 240,
    await build('own_mecha', 110, 'walk'), await build('foe_tank', 340, 'atk'),
    Object.assign(await build('foe_tank', 570, 'atk'), { scaleX: -1 }));

  await know('gun3');
  const armed = await build('lead1', 450, 'idle');
  const gun = { skeletonName: 'gun3', armatureName: 'weaponSkin', slotName: 'gun', displayName: 'gun' };
  skeletons.replaceSlot(armed, 'WuQi', gun);
  section(rows, 'A figure, and the same with a weapon from another skeleton', 240, await build('lead1', 180, 'idle'), armed);
}
