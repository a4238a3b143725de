import { readFileSync } from 'node:fs';
import { basename, dirname } from 'node:path';
import { Atlas } from './Atlas.ts';
import type { Place } from './faults.ts';
import { listFiles } from './files.ts';
import type { RoomRecipe } from './recipes.ts';
import { resetIds } from './svg.ts';
import { drawPart, drawRecipe } from './templates.ts';
import { folderOf, type Workshop } from './Workshop.ts';

/** Pictures from photos, recipes and SVG files, alone or in sheets. A photo takes the place of a recipe. */
export async function addPictures(workshop: Workshop) {
  const photos = new Map(listFiles('resource/photos', '.webp').map((file) => [basename(file, '.webp'), file]));
  const all = workshop.recipes('pictures');
  const recipes = [...all.values()].filter(({ recipe }) => !photos.has(recipe.name));
  const sheets = new Map<string, RoomRecipe[]>();
  const jobs: Promise<void>[] = [];
  for (const entry of recipes) {
    if (entry.sheet) {
      const members = sheets.get(entry.sheet) ?? [];
      sheets.set(entry.sheet, [...members, entry]);
      continue;
    }
    const svg = drawRecipe(entry.recipe);
    if (svg) jobs.push(addPicture(workshop, entry.recipe.name, entry.room, svg, entry.recipe.place));
  }
  for (const [name, members] of sheets) jobs.push(addSheet(workshop, name, members));
  for (const file of listFiles('resource/pictures', '.svg')) {
    const room = basename(dirname(file));
    const place = { file, line: 1 };
    jobs.push(addPicture(workshop, `${basename(file, '.svg')}_png`, room, readFileSync(file, 'utf8'), place));
  }
  for (const [key, file] of photos) {
    // the studio has more to choose from than players download
    if (!all.has(key) && !workshop.wanted.has(key)) continue;
    const [type, url] = fileOf(key, basename(dirname(file)));
    jobs.push(workshop.painter.develop(readFileSync(file), type).then((picture) => {
      workshop.output.addPicture(url, picture, { file, line: 1 }, key);
    }));
  }
  await Promise.all(jobs);
}

function fileOf(key: string, room: string): [type: 'png' | 'jpg', url: string] {
  const type = key.endsWith('_jpg') ? 'jpg' : 'png';
  return [type, `${folderOf(room)}/${key.replace(/_(png|jpg)$/, '')}.${type}`];
}

async function addPicture({ output, painter, faults }: Workshop, key: string, room: string, svg: string, place: Place) {
  const [type, url] = fileOf(key, room);
  try {
    output.addPicture(url, await painter.paint(svg, type), place, key);
  } catch (error) {
    faults.add(place, `${key} can't be drawn: ${(error as Error).message}`);
  }
}

async function addSheet({ output, painter }: Workshop, name: string, members: RoomRecipe[]) {
  const atlas = new Atlas();
  resetIds();
  for (const { recipe } of members) {
    const drawing = drawPart(recipe);
    if (drawing !== undefined) atlas.add(recipe.name, drawing, recipe.width, recipe.height);
  }
  const { room, recipe } = members[0];
  const { svg, frames } = atlas.arrange();
  output.addSheet(`${folderOf(room)}/${name}`, await painter.paint(svg, 'png'), frames, recipe.place);
}
