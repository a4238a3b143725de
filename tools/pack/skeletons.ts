import { basename } from 'node:path';
import { zlibSync } from 'fflate';
import type { SkeletonFile } from '../../src/engine/animation/skeletons.ts';
import { assembly } from './assembly.ts';
import { Atlas } from './Atlas.ts';
import type { Place } from './faults.ts';
import type { Figure } from './figures.ts';
import { machine, machineFiles } from './machines.ts';
import type { Recipe } from './Recipe.ts';
import { show } from './shows.ts';
import { resetIds } from './svg.ts';
import type { Look } from './webp.ts';
import { folderOf, type Workshop } from './Workshop.ts';

const FIGURES: Record<string, (recipe: Recipe, atlas: Atlas) => Figure> = { assembly, show };

/** Skeletons: "name_ske_bin", "name_tex_json" and "name_tex_png". */
export async function addSkeletons({ recipes, output, painter }: Workshop) {
  const add = async (name: string, room: string, place: Place, atlas: Atlas, { armature, armatureName = name }: Figure, look: Look) => {
    const { svg, frames } = atlas.arrange();
    const file: SkeletonFile = { armatures: { [armatureName]: armature } };
    const url = `${folderOf(room)}/${name}`;
    output.add(`${url}_ske.bin`, zlibSync(Buffer.from(JSON.stringify(file))), place);
    output.add(`${url}_tex.json`, JSON.stringify({ frames }), place);
    output.addPicture(`${url}_tex.png`, painter.paint(svg, 'png', look), place);
  };
  const drawn = [...recipes('skeletons').values()].map(async ({ room, recipe }) => {
    const make = FIGURES[recipe.template];
    if (!make) return recipe.fault(`there is no figure "${recipe.template}": ${Object.keys(FIGURES).join(', ')}`);
    const atlas = new Atlas();
    resetIds();
    const figure = make(recipe, atlas);
    recipe.checkOptions();
    await add(recipe.name, room, recipe.place, atlas, figure, 'show');
  });
  const photographed = machineFiles().map(async (file) => {
    const atlas = new Atlas();
    await add(basename(file, '.json'), 'battle', { file, line: 1 }, atlas, await machine(file, atlas), 'still');
  });
  await Promise.all([...drawn, ...photographed]);
}
