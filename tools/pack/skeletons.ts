import { zlibSync } from 'fflate';
import type { SkeletonFile } from '../../src/engine/animation/skeletons.ts';
import { Atlas } from './Atlas.ts';
import { addLights, addShadow, cutIcon, writeMoves, type Bones, type Figure, type Slots } from './figures.ts';
import { leader } from './leader.ts';
import type { Recipe } from './Recipe.ts';
import * as rigs from './rigs.ts';
import type { Rig } from './rigs.ts';
import { show, weapon } from './shows.ts';
import { gradient, group, mix, resetIds } from './svg.ts';
import { folderOf, type Workshop } from './Workshop.ts';

type Point = [number, number];

/** The outline reaches beyond the figure's box. */
const EDGE = 4;

const FIGURES: Record<string, (cut?: number) => Rig> = { ...rigs };
const SPECIALS: Record<string, (recipe: Recipe, atlas: Atlas) => Figure> = { leader, show, weapon };

/** Skeletons: "name_ske_bin", "name_tex_json" and "name_tex_png". */
export async function addSkeletons({ recipes, output, painter }: Workshop) {
  const jobs = [...recipes('skeletons').values()].map(async ({ room, recipe }) => {
    const { name, place, template } = recipe;
    const atlas = new Atlas();
    resetIds();
    const make = SPECIALS[template] ?? (FIGURES[template] && unit);
    if (!make) {
      const known = Object.keys({ ...FIGURES, ...SPECIALS }).join(', ');
      return recipe.fault(`there is no figure "${template}": ${known}`);
    }
    const { armature, armatureName = name } = make(recipe, atlas);
    recipe.checkOptions();
    const { svg, frames } = atlas.arrange();
    const file: SkeletonFile = { armatures: { [armatureName]: armature } };
    const url = `${folderOf(room)}/${name}`;
    output.add(`${url}_ske.bin`, zlibSync(Buffer.from(JSON.stringify(file))), place);
    output.add(`${url}_tex.json`, JSON.stringify({ frames }), place);
    output.addPicture(`${url}_tex.png`, await painter.paint(svg, 'png'), place);
  });
  await Promise.all(jobs);
}

/** An icon cut into the parts of its rig, on a soft shadow. */
function unit(recipe: Recipe, atlas: Atlas): Figure {
  if (!recipe.icon) recipe.fault('a figure needs an icon');
  const cut = recipe.number('cut', 0);
  const rig = FIGURES[recipe.template](cut || undefined);
  const isMirrored = !recipe.flag('facesLeft');
  const figure = drawIcon(recipe, isMirrored);
  const { width, height } = figure;
  const lift = rig.height * height;
  const at = ([x, y]: Point): Point => [((isMirrored ? 1 - x : x) - 0.5) * width, (y - 1) * height - lift];
  const flip = ([left, top, right, bottom]: [number, number, number, number]) =>
    isMirrored ? ([1 - right, top, 1 - left, bottom] as const) : ([left, top, right, bottom] as const);

  const bones: Bones = [
    ['root', '', 0, 0, 0, 1, 1],
    ['body', 'root', 0, 0, 0, 1, 1],
  ];
  const slots: Slots = [addShadow(atlas, width * (lift ? 0.7 : 1.02))];
  const addBone = (name: string, point: Point) => bones.push([name, 'body', ...point, 0, 1, 1]);
  for (const { name, area, joint } of rig.parts) {
    const [left, top, right, bottom] = flip(area).map((share, index) =>
      Math.round(share * (index % 2 ? height : width)),
    ) as [number, number, number, number];
    const [x, y] = [left ? left : -EDGE, top ? top : -EDGE];
    const [x2, y2] = [right < width ? right : width + EDGE, bottom < height ? bottom : height + EDGE];
    atlas.add(name, group(`translate(${-x} ${-y})`, figure.svg), x2 - x, y2 - y);
    const place = at(joint);
    addBone(name, place);
    const middle: Point = [(x + x2 - width) / 2 - place[0], (y + y2) / 2 - height - lift - place[1]];
    slots.push({ name, bone: name, displays: [[name, ...middle, 0]], shown: 0 });
  }
  const muzzle = recipe.text('muzzle').split('/').map(Number);
  addBone('muzzle', at(muzzle.length === 2 ? (muzzle as Point) : rig.muzzle));
  addBone('head', [0, -height - lift]);
  addBone('chest', [0, -height * 0.55 - lift]);
  bones.push(['foot', 'root', 0, 0, 0, 1, 1]);
  slots.push(...addLights(atlas, width, recipe.colour('flash', '#ffb43a')));
  return { armature: { bones, slots, actions: writeMoves(rig.moves, bones, slots) } };
}

/** The icon as large as the recipe allows, in the colour of its side. */
function drawIcon(recipe: Recipe, mirrored: boolean) {
  const side = recipe.text('side', 'own') === 'foe' ? 'rust' : 'olive';
  const colour = recipe.colour('colour', side);
  const fill = gradient([mix(colour, '#ffffff', 0.28), colour, mix(colour, '#000000', 0.32)]);
  const style = { fill, thick: 5, turn: recipe.number('turn', 0), mirrored };
  return cutIcon(recipe.icon, style, (box) => Math.min(recipe.width / box.width, recipe.height / box.height));
}
