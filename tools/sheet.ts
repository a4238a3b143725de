import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { createCanvas, GlobalFonts, loadImage, type Image } from '@napi-rs/canvas';
import { Resvg } from '@resvg/resvg-js';
import type { ResourceEntry, SheetFile, Words } from '../src/engine/resources/resources.ts';
import { fontFiles } from './pack/fontFiles.ts';
import { iconNames } from './pack/icons.ts';
import { mark } from './pack/marks.ts';
import { wrap } from './pack/svg.ts';
import { drawWords } from './pack/words.ts';
import { drawPoses } from './poses.ts';

/**
 * npm run sheet -- 'com_*' 'zr_*': draws all pictures of the pack whose keys fit on shots/sheet.png.
 * npm run sheet -- icon:tank,jet: the icons whose names hold "tank" or "jet".
 * npm run sheet -- skeleton:own_tank,lead1/walk: all actions or one, at four moments each.
 */
const WIDTH = 1400;
const LARGEST = 460;
const GAP = 14;
const LABEL = 16;

interface Entry {
  name: string;
  image: Image;
}

const patterns = process.argv.slice(2);
const [kind, rest] = patterns[0]?.split(':') ?? [];
const finders: Record<string, (names: string) => Promise<Entry[]>> = { icon: icons, skeleton: skeletons };
const find = rest === undefined ? undefined : finders[kind];
const entries = find ? await find(rest) : await pictures(patterns);
if (!entries.length) {
  console.error("Nothing fits. npm run sheet -- 'com_*' or npm run sheet -- icon:tank");
  process.exit(1);
}
for (const file of fontFiles()) GlobalFonts.registerFromPath(file, 'Noto Sans SC');
mkdirSync('shots', { recursive: true });
writeFileSync('shots/sheet.png', draw(entries));
console.log(`shots/sheet.png: ${entries.length} pictures`);
process.exit(0);

async function pictures(wanted: string[]): Promise<Entry[]> {
  const fits = wanted.map((pattern) => new RegExp(`^${pattern.replaceAll('*', '.*')}$`));
  const { resources } = JSON.parse(readFileSync('.cache/pack/resource/default.res.json', 'utf8'));
  const found: Entry[] = [];
  for (const [name, { url, type, content }] of Object.entries<ResourceEntry>(resources)) {
    const file = `.cache/pack/resource/${url}`;
    if (type === 'sheet') found.push(...(await cutSheet(file, fits)));
    else if (type === 'words' && fits.some((fit) => fit.test(name))) found.push({ name, image: await written(content as Words) });
    else if (type === 'image' && fits.some((fit) => fit.test(name))) found.push({ name, image: await loadImage(file) });
  }
  return found;
}

function written(words: Words) {
  const font = { fontFiles: fontFiles(), loadSystemFonts: false, defaultFontFamily: 'Noto Sans SC' };
  return loadImage(new Resvg(wrap(drawWords(words), words.width, words.height), { font }).render().asPng());
}

async function cutSheet(file: string, fits: RegExp[]): Promise<Entry[]> {
  const { frames } = JSON.parse(readFileSync(file, 'utf8')) as SheetFile;
  const texture = await loadImage(file.replace('.json', '.png'));
  const chosen = Object.entries(frames).filter(([name]) => fits.some((fit) => fit.test(name)));
  return Promise.all(
    chosen.map(async ([name, [x, y, width, height]]) => {
      const canvas = createCanvas(width, height);
      canvas.getContext('2d').drawImage(texture, x, y, width, height, 0, 0, width, height);
      return { name, image: await loadImage(canvas.toBuffer('image/png')) };
    }),
  );
}

async function skeletons(names: string): Promise<Entry[]> {
  const { resources } = JSON.parse(readFileSync('.cache/pack/resource/default.res.json', 'utf8'));
  const poses = names.split(',').map(async (wanted) => {
    const [name = '', action] = wanted.split('/');
    const url = resources[`${name}_ske_bin`]?.url.replace('_ske.bin', '');
    return url ? drawPoses(url, name, action) : [];
  });
  return (await Promise.all(poses)).flat();
}

async function icons(part: string): Promise<Entry[]> {
  return Promise.all(
    [...new Set(part.split(',').flatMap(iconNames))].map(async (name) => {
      const svg = wrap(mark(name, 4, 4, 88), 96, 96);
      return { name, image: await loadImage(new Resvg(svg).render().asPng()) };
    }),
  );
}

function draw(all: Entry[]) {
  const places: { entry: Entry; x: number; y: number; width: number; height: number }[] = [];
  let [x, y, row] = [GAP, GAP, 0];
  for (const entry of all) {
    const scale = Math.min(1, LARGEST / Math.max(entry.image.width, entry.image.height));
    const [width, height] = [entry.image.width * scale, entry.image.height * scale];
    const room = Math.max(width, entry.name.length * 6.4);
    if (x + room > WIDTH) [x, y, row] = [GAP, y + row + GAP + LABEL, 0];
    places.push({ entry, x, y, width, height });
    x += room + GAP;
    row = Math.max(row, height);
  }
  const canvas = createCanvas(WIDTH, Math.ceil(y + row + LABEL + GAP));
  const context = canvas.getContext('2d');
  context.fillStyle = '#3a4a45';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.font = '11px Noto Sans SC';
  for (const { entry, x, y, width, height } of places) {
    context.drawImage(entry.image, x, y, width, height);
    context.fillStyle = '#ffffff';
    context.fillText(entry.name, x, y + height + 13);
  }
  return canvas.toBuffer('image/png');
}
