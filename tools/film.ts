import { mkdirSync } from 'node:fs';
import { dirname } from 'node:path';
import type { Page } from 'playwright-core';
import sharp from 'sharp';

interface Clip {
  x: number;
  y: number;
  width: number;
  height: number;
}

const LONG_MS = 1500;
/** A busy machine draws all that has passed before it answers. */
const PATIENCE_MS = 180_000;
const ROW = { width: 360, gap: 12 };
const STRIP = { width: 1600, columns: 4 };
const GAP = 3;
/** Room for a name. */
const HEAD = 22;

/**
 * What happens after `start`, as pictures in rows: the game's clock is held, moved on by hand, and a part
 * of the screen is taken at each of `times`, in milliseconds.
 */
export async function film(page: Page, times: readonly number[], clip: Clip, start?: () => Promise<unknown>): Promise<Buffer> {
  // long films in larger steps
  const step = 1000 / (Math.max(...times) > LONG_MS ? 30 : 60);
  // some pages of the gallery hold it already
  await page.evaluate(`globalThis.play ??= import('/src/gallery/timeline.ts').then(({ holdTime }) => { globalThis.play = holdTime(${step}); })`);
  await start?.();
  const frames: Buffer[] = [];
  let now = 0;
  for (const time of times) {
    // whole frames, without the last one's rounding
    if (time > now) await page.evaluate(`play(${time - now - 0.01}, undefined, true)`);
    now = time;
    frames.push(await page.screenshot({ clip, timeout: PATIENCE_MS }));
  }
  const pictures = frames.map((picture, index) => ({ picture, name: `${times[index]} ms` }));
  const strip = await inRows(pictures, { width: STRIP.width, columns: Math.min(STRIP.columns, times.length) });
  return strip.png().toBuffer();
}

/** Pictures of one size in rows, each below its name. */
export async function inRows(pictures: readonly { picture: Buffer; name: string }[], { width, columns }: { width: number; columns: number }) {
  const wide = Math.floor(width / columns);
  const first = await sharp(pictures[0].picture).metadata();
  const high = Math.round((first.height * wide) / first.width);
  const parts = await Promise.all(pictures.map(async ({ picture, name }, index) => {
    const left = (index % columns) * wide;
    const top = Math.floor(index / columns) * (high + HEAD);
    const small = await sharp(picture).resize(wide - GAP, high).toBuffer();
    return [{ input: Buffer.from(named(name, wide)), left, top }, { input: small, left, top: top + HEAD }];
  }));
  const height = Math.ceil(pictures.length / columns) * (high + HEAD);
  return sharp({ create: { width, height, channels: 3, background: '#101010' } }).composite(parts.flat());
}

/** Small pictures in a row. */
export async function sideBySide(pictures: readonly Buffer[], file: string) {
  const { width, gap } = ROW;
  const small = await Promise.all(pictures.map((picture) => sharp(picture).resize(width).toBuffer({ resolveWithObject: true })));
  mkdirSync(dirname(file), { recursive: true });
  const size = { width: small.length * (width + gap) - gap, height: Math.max(...small.map(({ info }) => info.height)) };
  await sharp({ create: { ...size, channels: 4, background: 'transparent' } })
    .composite(small.map(({ data: input }, index) => ({ input, left: index * (width + gap), top: 0 })))
    .webp({ quality: 82 }).toFile(file);
  console.log(file);
}

function named(text: string, width: number) {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${HEAD}">
    <text x="6" y="17" font-family="sans-serif" font-size="15" fill="#ffdc94">${text}</text></svg>`;
}
