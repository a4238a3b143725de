import { writeWhole } from './files.ts';

/** Soft shadows need many shades of half clear; nobody sees the grain of what moves and glows, nor of a whole land. */
const LOOKS = {
  still: { quality: 67, alphaQuality: 72 },
  moving: { quality: 62, alphaQuality: 60 },
  /** Fewer shades would show as rings. */
  light: { quality: 50, alphaQuality: 100 },
  /** Light with few pixels, each of which is shown large. */
  smallLight: { quality: 94, alphaQuality: 100 },
  /** Light with sharp sparks in it, which is shown much larger than it is drawn. */
  glow: { quality: 40, alphaQuality: 75 },
  /** A photo that was packed before: what is lost twice would be seen. */
  again: { quality: 72, alphaQuality: 50 },
  show: { quality: 67, alphaQuality: 100 },
  place: { quality: 58, alphaQuality: 80 },
  land: { quality: 50, alphaQuality: 80 },
  building: { quality: 58, alphaQuality: 60 },
};
export type Look = keyof typeof LOOKS;
/** Packing takes its time, once. */
export const settingsOf = (look: Look) => ({ effort: 6, ...LOOKS[look] });

/** A thing that is half clear only along its edges needs few shades there: a quarter less for its outline. */
const SOLID = { alphaQuality: 40 };
/** So large a part of a solid thing's picture may be soft, and so many shades lie between the two sides of an edge. */
const SOFT = { share: 0.0005, shades: 72 };

/** Packs a picture for the download: about half as large as browsers and the canvas do. */
export async function asWebp(picture: Uint8Array, look: Look = 'still', scale = 1, more?: typeof SOLID): Promise<Uint8Array> {
  const { default: sharp } = await import('sharp');
  const image = sharp(picture);
  if (scale !== 1) image.resize(Math.round((await image.metadata()).width * scale));
  return image.webp({ ...settingsOf(look), ...more }).toBuffer();
}

/** What has few colours is smaller when it keeps them all. */
const EVEN = { nearLossless: true, quality: 60 };

/** The same for what the pack has drawn itself. */
export async function drawnAsWebp(picture: Uint8Array, look: Look): Promise<Uint8Array> {
  const { default: sharp } = await import('sharp');
  const forms = await Promise.all([asWebp(picture, look), sharp(picture).webp(EVEN).toBuffer()]);
  return forms.reduce((best, form) => (form.length < best.length ? form : best));
}

/** Whether nothing in a photo fades: no shadow, no glow. */
async function isSolid(photo: Uint8Array): Promise<boolean> {
  const { default: sharp } = await import('sharp');
  const { data, info: { width, height } } = await sharp(photo).ensureAlpha().extractChannel(3).raw().toBuffer({ resolveWithObject: true });
  const around = [-2 * width, 2 * width, -2, 2];
  let soft = 0;
  for (let at = 2 * width; at < (height - 2) * width; at++) {
    if (data[at] < 8 || data[at] > 247) continue;
    const shades = around.map((step) => data[at + step]);
    if (Math.max(...shades) - Math.min(...shades) < SOFT.shades) soft++;
  }
  return soft <= SOFT.share * width * height;
}

/** A photo as the studio's browser hands it over. */
export async function savePhoto(file: string, taken: string, look?: Look, scale?: number) {
  const photo = Buffer.from(taken, 'base64');
  const picture = await asWebp(photo, look, scale, await isSolid(photo) ? SOLID : undefined);
  writeWhole(file, picture);
  console.log(file, Math.round(picture.length / 1000), 'kB');
}
