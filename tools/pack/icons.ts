import { readFileSync } from 'node:fs';
import { basename } from 'node:path';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { listFiles, perFile, textOf } from './files.ts';

interface IconSet {
  icons: Record<string, { body: string }>;
}

const sets = new Map<string, IconSet>();
function setOf(name: string) {
  let set = sets.get(name);
  if (!set) {
    set = JSON.parse(readFileSync(`node_modules/@iconify-json/${name}/icons.json`, 'utf8')) as IconSet;
    sets.set(name, set);
  }
  return set;
}

const COLOURED = 'noto:';

/** "photo:good_chest": a photo of the studio in place of an icon. */
export const PHOTO = /photo:\w+/g;
const photos = new Map<string, string>();
export const isPhoto = (name: string) => name.startsWith('photo:');

/** Reads the photos that recipes name as icons: drawings wait for nothing. */
export async function developIcons(recipes: string[]) {
  const named = new Set(recipes.flatMap((file) => textOf(file).match(PHOTO) ?? []));
  for (const file of listFiles('resource/photos', '_png.webp')) {
    const name = `photo:${basename(file, '_png.webp')}`;
    if (!named.has(name)) continue;
    photos.set(name, await develop(file));
  }
}

const develop = perFile(async (file) => {
  const image = await loadImage(file);
  const canvas = createCanvas(image.width, image.height);
  canvas.getContext('2d').drawImage(image, 0, 0);
  return `<image width="128" height="128" href="data:image/png;base64,${canvas.toBuffer('image/png').toString('base64')}"/>`;
});

export function hasIcon(name: string) {
  if (isPhoto(name)) return photos.has(name);
  return name.startsWith(COLOURED) ? pictureBody(name) !== undefined : name in setOf('game-icons').icons;
}

export function iconNames(part: string) {
  const prefix = part.startsWith(COLOURED) ? COLOURED : '';
  const names = Object.keys(setOf(prefix ? 'noto' : 'game-icons').icons);
  return names.filter((name) => name.includes(part.slice(prefix.length))).map((name) => prefix + name);
}

/** The outline of an icon on a field of 512 × 512. */
export function iconPath(name: string): string {
  const body = setOf('game-icons').icons[name]?.body ?? '';
  return [...body.matchAll(/ d="([^"]+)"/g)].map(([, path]) => path).join('');
}

/** The drawing of a coloured picture, "noto:key", or of a photo, on a field of 128 × 128; nothing for a plain icon. */
export function pictureBody(name: string): string | undefined {
  if (isPhoto(name)) return photos.get(name);
  return name.startsWith(COLOURED) ? setOf('noto').icons[name.slice(COLOURED.length)]?.body : undefined;
}
