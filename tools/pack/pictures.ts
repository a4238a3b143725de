import { basename, dirname } from 'node:path';
import { Atlas } from './Atlas.ts';
import { listFiles, textOf } from './files.ts';
import type { Recipe } from './Recipe.ts';
import type { RoomRecipe } from './recipes.ts';
import { resetIds } from './svg.ts';
import { drawPart, drawRecipe } from './templates.ts';
import { wordsOf } from './words.ts';
import { folderOf, type Workshop } from './Workshop.ts';

/** Before the key of an item's picture: the same thing, photographed for windows that show it alone. */
const LARGE = /^large_/;
/** After the name of a photo: how it goes on at both sides of wide screens. */
const BESIDE = /_beside(?=_(png|jpg)$)/;

/** What fades over half a screen shows stripes or rings without all its shades. */
const FADING = new Set(['shade', 'light', 'rays']);

/** A light has no edges, and needs a part of its pixels, as long as they are whole ones and not too few. */
const SHARES = [0.25, 0.5];
const FEWEST = 32;

/** Of its pixels that a picture is drawn with. */
function shareOf({ template, width, height }: Recipe): number {
  const fits = (share: number) => [width, height].every((side) => Number.isInteger(side * share) && side * share >= FEWEST);
  return (template === 'light' && SHARES.find(fits)) || 1;
}

/** Before the number of a weapon or a piece of equipment: its photo for windows of its own, which all others take that show it alone. */
export const OWN = ['zb', 'wz'];
const IS_OWN = new RegExp(`^(?:${OWN.join('|')})(?=\\d+_png$)`);
/** So wide is a thing that is shown alone. */
export const ALONE = 240;

/** Photos that no screen shows much larger than that share of them, tall phones included: all figures but the officer who promotes. */
const SHOWN = { keys: /^figure_(?!gun|lead3)/, width: 640, share: 0.85 };

/** Pictures from photos, recipes and SVG files, alone or in sheets. A photo takes the place of a recipe. */
export function addPictures(workshop: Workshop) {
  const photos = new Map(listFiles('resource/photos', '.webp').map((file) => [basename(file, '.webp'), file]));
  const all = workshop.recipes('pictures');
  const recipes = [...all.values()].filter(({ recipe }) => !photos.has(recipe.name));
  const sheets = new Map<string, RoomRecipe[]>();
  for (const entry of recipes) {
    if (entry.sheet) {
      const members = sheets.get(entry.sheet) ?? [];
      sheets.set(entry.sheet, [...members, entry]);
      continue;
    }
    const { recipe, room } = entry;
    if (recipe.template === 'words' && room !== 'start') {
      const words = recipe.once(() => wordsOf(recipe));
      recipe.checkOptions();
      workshop.output.addWords(recipe.name, words, recipe.place);
      continue;
    }
    const [type, url] = fileOf(recipe.name, room);
    const picture = recipe.once(() => {
      const svg = drawRecipe(recipe);
      const share = shareOf(recipe);
      const width = share < 1 ? recipe.width : undefined;
      const look = width ? 'smallLight' : FADING.has(recipe.template) ? 'light' : 'still';
      return svg && { ...workshop.painter.paint(svg, type, look, share), width };
    });
    if (picture) workshop.output.addPicture(url, picture, recipe.place, recipe.name);
  }
  for (const [name, members] of sheets) addSheet(workshop, name, members);
  for (const file of listFiles('resource/pictures', '.svg')) {
    const room = basename(dirname(file));
    const key = `${basename(file, '.svg')}_png`;
    const [type, url] = fileOf(key, room);
    workshop.output.addPicture(url, workshop.painter.paint(textOf(file), type), { file, line: 1 }, key);
  }
  for (const [key, file] of photos) {
    // the studio has more to choose from than players download
    if (!all.has(key) && !all.has(key.replace(LARGE, '')) && !workshop.wanted.has(key)) continue;
    const [type, url] = fileOf(key, basename(dirname(file)));
    const { width, share } = SHOWN.keys.test(key) ? SHOWN : {};
    const picture = workshop.painter.develop(file, type, share);
    workshop.output.addPicture(url, { ...picture, width }, { file, line: 1 }, key);
    if (IS_OWN.test(key)) workshop.output.addPicture(url, { ...picture, width: ALONE }, { file, line: 1 }, key.replace(IS_OWN, 'large_i'));
  }
  for (const key of workshop.wanted) {
    const file = BESIDE.test(key) && photos.get(key.replace(BESIDE, ''));
    if (!file) continue;
    const [type, url] = fileOf(key, basename(dirname(file)));
    workshop.output.addPicture(url, workshop.painter.goOn(file, type), { file, line: 1 }, key);
  }
}

function fileOf(key: string, room: string): [type: 'png' | 'jpg', url: string] {
  const type = key.endsWith('_jpg') ? 'jpg' : 'png';
  return [type, `${folderOf(room)}/${key.replace(/_(png|jpg)$/, '')}.${type}`];
}

function addSheet({ output, painter }: Workshop, name: string, members: RoomRecipe[]) {
  const atlas = new Atlas();
  resetIds();
  for (const { recipe } of members) {
    const drawing = drawPart(recipe);
    if (drawing !== undefined) atlas.add(recipe.name, drawing, recipe.width, recipe.height);
  }
  const { room, recipe } = members[0];
  const { svg, frames } = atlas.arrange();
  output.addSheet(`${folderOf(room)}/${name}`, painter.paint(svg, 'png', members.some(({ recipe: { template } }) => FADING.has(template)) ? 'show' : 'still'), frames, recipe.place);
}
