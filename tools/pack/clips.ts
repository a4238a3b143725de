import { existsSync } from 'node:fs';
import type { ClipFile } from '../../src/engine/animation/Clip.ts';
import { Atlas } from './Atlas.ts';
import * as effects from './effects.ts';
import type { Recipe } from './Recipe.ts';
import { group, resetIds } from './svg.ts';
import { folderOf, type Workshop } from './Workshop.ts';

/** One moment of an effect, from 0 to 1; the drawing is as large as the recipe. */
type Effect = (recipe: Recipe, time: number) => string;

const all: Record<string, Effect> = effects;

/** Photographed clips: all moments of one in a picture, in rows. */
export const STRIPS = 'resource/clips/photos';
export const columnsOf = (frames: number) => Math.ceil(Math.sqrt(frames));
/** Of pictures against what is shown: nobody sees the grain of what moves and glows. */
export const COARSE = 0.5;
/** Solid things have edges that are seen, rays have none. */
const SCALES: Record<string, number> = { gear: 1, mark: 1, machine: 1, chest: 1, rays: 0.25 };
/** What looks the same at every size is one picture for all clips: so large, and of so many moments. */
const MODELS: Record<string, { size: number; frames: number }> = { burst: { size: 360, frames: 12 } };
/** What only turns is one picture, which the client turns: degrees in a round. Twelve rays look the same after a twelfth. */
const TURNS: Record<string, (recipe: Recipe) => number> = { gear: (recipe) => 360 * recipe.number('rounds', 1), rays: () => 30 };

/** Frame animations: "name_json" with the clip "ani", and its pictures in "name_png". */
export function addClips({ recipes, output, painter }: Workshop) {
  for (const { room, recipe } of recipes('clips').values()) {
    const effect = all[recipe.template];
    if (!effect) {
      recipe.fault(`there is no effect "${recipe.template}": ${Object.keys(all).join(', ')}`);
      continue;
    }
    const { clip, frames, picture } = recipe.once(() => {
      const { atlas, clip: drawn } = animate(recipe, effect);
      const look = recipe.flag('soft') ? 'glow' : recipe.template === 'rays' ? 'light' : 'moving';
      recipe.checkOptions();
      const { svg, frames: places } = atlas.arrange();
      return { clip: drawn, frames: places, picture: painter.paint(svg, 'png', look) };
    });
    const url = `${folderOf(room)}/${recipe.name}`;
    const photo = `${STRIPS}/${recipe.name}.webp`;
    const isPhoto = existsSync(photo);
    const res = isPhoto ? cutStrip(recipe, clip.frames.length) : frames;
    output.add(`${url}.json`, JSON.stringify({ mc: { ani: clip }, res } satisfies ClipFile), recipe.place);
    output.addPicture(`${url}.png`, isPhoto ? painter.develop(photo, 'png') : picture, recipe.place);
  }
}

function cutStrip({ width, height }: Recipe, frames: number): ClipFile['res'] {
  const columns = columnsOf(frames);
  const [wide, high] = [width * COARSE, height * COARSE];
  const cut = (i: number) => [(i % columns) * wide, Math.floor(i / columns) * high, wide, high];
  return Object.fromEntries(Array.from({ length: frames }, (_, i) => [`f${i}`, cut(i)])) as ClipFile['res'];
}

function animate(recipe: Recipe, effect: Effect) {
  const { width, height } = recipe;
  const count = recipe.number('frames', 12);
  const anchor = recipe.text('anchor', 'middle');
  const anchors: Record<string, number[]> = { corner: [0, 0], middle: [width / 2, height / 2], foot: [width / 2, height] };
  const [x, y] = anchors[anchor] ?? anchor.split('/').map(Number);
  if (!(x! >= 0 && y! >= 0)) recipe.fault(`anchor=${anchor} is no place`);
  const facesLeft = recipe.text('ahead', 'right') === 'left';
  const model = recipe.flag('soft') ? undefined : MODELS[recipe.template];
  const drawn = model ? recipe.resized(model.size, model.size) : recipe;
  const scale = SCALES[recipe.template] ?? COARSE;
  const atlas = new Atlas();
  const turn = TURNS[recipe.template]?.(recipe);
  const moments = turn === undefined ? model?.frames ?? count : 1;
  const frames: ClipFile['mc'][string]['frames'] = [];
  resetIds();
  const place = facesLeft ? `matrix(${-scale} 0 0 ${scale} ${drawn.width * scale} 0)` : `scale(${scale})`;
  for (let moment = 0; moment < moments; moment++) {
    atlas.add(`f${moment}`, group(place, effect(drawn, moment / moments)), drawn.width * scale, drawn.height * scale);
  }
  for (let index = 0; index < count; index++) {
    const picture = `f${Math.floor((index * moments) / count)}`;
    frames.push(turn === undefined ? [picture, -x, -y, 1] : [picture, -x, -y, 1, (turn * index) / count]);
  }
  const labels: Record<string, [number, number]> = { act: [0, count - 1] };
  return { atlas, clip: { rate: recipe.number('rate', 24), scale: (scale * drawn.width) / width, labels, frames } };
}
