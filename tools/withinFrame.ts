import sharp from 'sharp';
import { cutBox } from './pack/svg.ts';

/** How thick the frames of items are, and the cut of their corner, in shares of the width. */
const FRAME = { edge: 0.075, cut: 0.11 };
/** From here on up a plume may rise over the frame. */
const FREE = 0.55;
const SOLID = 128;
/** Least width, where the picture ends. */
const SHOULDERS = 0.55;

/** Who ends at the shoulders, as a card shows him: they lie inside its frame, not on it. */
export async function withinFrame(taken: string): Promise<string> {
  const head = sharp(Buffer.from(taken, 'base64')).ensureAlpha();
  const { data, info: { width, height } } = await head.clone().raw().toBuffer({ resolveWithObject: true });
  const lowest = Array.from({ length: width }, (_, x) => data[((height - 1) * width + x) * 4 + 3]);
  // whoever stands has his feet there, but no shoulders
  if (lowest.filter((alpha) => alpha > SOLID).length < width * SHOULDERS) return taken;
  const edge = width * FRAME.edge;
  const free = `<rect x="${edge}" width="${width - 2 * edge}" height="${height * FREE}"/>`;
  const field = `<path d="${cutBox(edge, edge, width - 2 * edge, height - 2 * edge, width * FRAME.cut)}"/>`;
  const seen = Buffer.from(`<svg width="${width}" height="${height}">${free}${field}</svg>`);
  return (await head.composite([{ input: seen, blend: 'dest-in' }]).png().toBuffer()).toString('base64');
}
