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
const STRIP = { width: 1600, columns: 4, gap: 3, head: 22 };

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
  const wide = Math.floor(STRIP.width / Math.min(STRIP.columns, times.length));
  const high = Math.round((clip.height * wide) / clip.width);
  const at = (index: number) => ({ left: (index % STRIP.columns) * wide, top: Math.floor(index / STRIP.columns) * (high + STRIP.head) });
  const pictures = await Promise.all(frames.map(async (frame, index) => {
    const { left, top } = at(index);
    return { input: await sharp(frame).resize(wide - STRIP.gap, high).toBuffer(), left, top: top + STRIP.head };
  }));
  const names = times.map((time, index) => ({ input: Buffer.from(named(`${time} ms`, wide)), ...at(index) }));
  const size = { width: STRIP.width, height: Math.ceil(times.length / STRIP.columns) * (high + STRIP.head) };
  return sharp({ create: { ...size, channels: 3, background: '#101010' } }).composite([...pictures, ...names]).png().toBuffer();
}

/** Small pictures in a row. */
export async function sideBySide(pictures: readonly Buffer[], file: string) {
  const { width, gap } = ROW;
  const small = await Promise.all(pictures.map((picture) => sharp(picture).resize(width).toBuffer({ resolveWithObject: true })));
  const size = { width: small.length * (width + gap) - gap, height: Math.max(...small.map(({ info }) => info.height)) };
  await sharp({ create: { ...size, channels: 4, background: 'transparent' } })
    .composite(small.map(({ data: input }, index) => ({ input, left: index * (width + gap), top: 0 })))
    .webp({ quality: 82 }).toFile(file);
  console.log(file);
}

function named(text: string, width: number) {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${STRIP.head}">
    <text x="6" y="17" font-family="sans-serif" font-size="15" fill="#ffdc94">${text}</text></svg>`;
}
