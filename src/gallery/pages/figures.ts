import { Clip, ClipFactory } from '../../engine/Clip.ts';
import type { Group } from '../../engine/Group.ts';
import { resources } from '../../engine/resources.ts';
import { skeletons } from '../../engine/skeletons.ts';
import { column, section } from '../parts.ts';

async function playClip(name: string, x: number, options: Partial<Clip> = {}) {
  const [json, texture] = await Promise.all([resources.load(`${name}_json`), resources.load(`${name}_png`)]);
  const clip = Object.assign(new Clip(new ClipFactory(json, texture).clipData('ani')), { x, y: 100 }, options);
  clip.playFrom('act', -1);
  return clip;
}

async function build(name: string, x: number, action: string) {
  await know(name);
  const figure = Object.assign(skeletons.build(name)!, { x, y: 240 });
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
    await playClip('bx_mc_gx', 100),
    await playClip('bx_mc_gx', 320, { frameRate: 48 }),
    await playClip('bx_mc_gx', 540, { blendMode: 'add' }));

  section(rows, 'Skeletons at rest', 260,
    await build('mecha', 100, 'idle'), await build('tank', 330, 'idle'), await build('heli', 560, 'idle'));

  section(rows, 'The same attacking; the last looks to the left', 260,
    await build('mecha', 100, 'atk'), await build('tank', 330, 'atk'),
    Object.assign(await build('tank', 560, 'atk'), { scaleX: -1 }));

  await know('gun1');
  const armed = await build('lead', 450, 'idle');
  const gun = { skeletonName: 'gun1', armatureName: 'weaponSkin', slotName: 'gun', displayName: 'gun' };
  skeletons.replaceSlot(armed, 'WuQi', gun);
  section(rows, 'A figure, and the same with a weapon from another skeleton', 260, await build('lead', 180, 'idle'), armed);
}
