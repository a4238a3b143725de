import { writeWhole } from './files.ts';

/** Soft shadows need many shades of half clear; nobody sees the grain of what moves and glows, nor of a whole land. */
export const LOOKS = {
  still: { quality: 67, alphaQuality: 72 },
  moving: { quality: 62, alphaQuality: 60 },
  /** Fewer shades would show as rings. */
  light: { quality: 50, alphaQuality: 100 },
  /** Light with sharp sparks in it, which is shown much larger than it is drawn. */
  glow: { quality: 40, alphaQuality: 75, effort: 6 },
  show: { quality: 67, alphaQuality: 100 },
  place: { quality: 58, alphaQuality: 80, effort: 6 },
  land: { quality: 50, alphaQuality: 80, effort: 6 },
  building: { quality: 58, alphaQuality: 60, effort: 6 },
};
export type Look = keyof typeof LOOKS;

/** Packs a picture for the download: about half as large as browsers and the canvas do. */
export async function asWebp(picture: Uint8Array, look: Look = 'still', scale = 1): Promise<Uint8Array> {
  const { default: sharp } = await import('sharp');
  const image = sharp(picture);
  if (scale !== 1) image.resize(Math.round((await image.metadata()).width * scale));
  return image.webp(LOOKS[look]).toBuffer();
}

/** A photo as the studio's browser hands it over. */
export async function savePhoto(file: string, taken: string, look?: Look, scale?: number) {
  const picture = await asWebp(Buffer.from(taken, 'base64'), look, scale);
  writeWhole(file, picture);
  console.log(file, Math.round(picture.length / 1000), 'kB');
}
