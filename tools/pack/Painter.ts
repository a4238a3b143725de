import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import type { Canvas } from '@napi-rs/canvas';
import type { ResvgRenderOptions } from '@resvg/resvg-js';
import { writeWhole } from './files.ts';
import { fontFiles } from './fontFiles.ts';
import { wrap } from './svg.ts';
import { asWebp, drawnAsWebp, type Look, settingsOf } from './webp.ts';

const FOLDER = '.cache/pictures';
const JPEG_QUALITY = 88;
/** Beside a photo its edges go on, so wide a part of it at each side: small, out of focus and ever darker. */
const BESIDE = { edge: 0.1, scale: 0.25, blur: 9, dark: 0.7, quality: 60 };

/** What is made, or read, only when the pack lacks it or its source is another one. */
export interface Made {
  source: string;
  make(): Promise<Uint8Array>;
}

/** A picture as WebP, and in the form for hosts that can't show that. */
export interface Picture {
  webp: Made;
  plain: Made;
  /** On the stage, where it has fewer pixels. */
  width?: number | undefined;
}

/** Turns SVG and photos into pictures. What was made once is kept by the hash of its source. */
export class Painter {
  #fonts: string[] | undefined;

  /** `share` is how many of its pixels the picture gets. */
  paint(svg: string, type: 'png' | 'jpg', look: Look = 'still', share = 1): Picture {
    const { webp, plain } = kept(JSON.stringify([settingsOf(look), share]) + svg, type);
    let drawn: Promise<void> | undefined;
    const draw = async () => {
      const picture = await this.#render(svg, share);
      writeWhole(webp, await drawnAsWebp(picture, look));
      writeWhole(plain, await plainForm(await canvasOf(picture), type));
    };
    const form = (file: string): Made => ({
      source: file,
      make: async () => {
        if (!existsSync(webp) || !existsSync(plain)) await (drawn ??= draw());
        return readFileSync(file);
      },
    });
    return { webp: form(webp), plain: form(plain) };
  }

  /** A photo is WebP already, and stays as it is unless fewer of its pixels are wanted. */
  develop(photo: string, type: 'png' | 'jpg', share = 1): Picture {
    const webp = readFileSync(photo);
    if (share < 1) return remade(webp, type, [settingsOf('again'), share], () => asWebp(webp, 'again', share));
    const { plain } = kept(webp, type);
    const make = async () => {
      if (!existsSync(plain)) writeWhole(plain, await plainForm(await canvasOf(webp), type));
      return readFileSync(plain);
    };
    return { webp: { source: plain, make: async () => webp }, plain: { source: plain, make } };
  }

  /** What lies beside a photo on wide screens, mirrored: its edges, drawn out until they meet. Nothing of the photo shows twice. */
  goOn(photo: string, type: 'png' | 'jpg'): Picture {
    const source = readFileSync(photo);
    return remade(source, type, BESIDE, () => softened(source));
  }

  async #render(svg: string, share: number) {
    const { renderAsync } = await import('@resvg/resvg-js');
    const options: ResvgRenderOptions = { font: { loadSystemFonts: false }, fitTo: { mode: 'zoom', value: share } };
    if (svg.includes('<text')) {
      this.#fonts ??= fontFiles();
      options.font = { loadSystemFonts: false, fontFiles: this.#fonts, defaultFontFamily: 'Noto Sans SC' };
    }
    return (await renderAsync(svg, options)).asPng();
  }
}

function kept(source: string | Uint8Array, type: string) {
  const file = `${FOLDER}/${createHash('sha1').update(source).digest('hex')}`;
  return { webp: `${file}.webp`, plain: `${file}.${type}` };
}

/** What is made of a photo in such a way. */
function remade(photo: Buffer, type: 'png' | 'jpg', way: object, make: () => Promise<Uint8Array>): Picture {
  const { webp, plain } = kept(JSON.stringify(way) + photo.toString('base64'), type);
  const form = (file: string): Made => ({
    source: file,
    make: async () => {
      if (!existsSync(webp)) writeWhole(webp, await make());
      if (file === plain && !existsSync(plain)) writeWhole(plain, await plainForm(await canvasOf(readFileSync(webp)), type));
      return readFileSync(file);
    },
  });
  return { webp: form(webp), plain: form(plain) };
}

async function softened(photo: Uint8Array) {
  const { default: sharp } = await import('sharp');
  const full = await sharp(photo).metadata();
  const [half, height] = [full.width / 2, full.height].map((length) => Math.round(length * BESIDE.scale));
  const width = 2 * half;
  const stops = [0, BESIDE.dark, 0].map((alpha, index) => `<stop offset="${index / 2}" stop-opacity="${alpha}"/>`).join('');
  const dark = wrap(`<linearGradient id="dark">${stops}</linearGradient><rect width="100%" height="100%" fill="url(#dark)"/>`, width, height);
  const edge = Math.round(full.width * BESIDE.edge);
  const [left, right] = await Promise.all([0, full.width - edge].map((from) =>
    sharp(photo).extract({ left: from, top: 0, width: edge, height: full.height }).resize(half, height, { fit: 'fill' }).toBuffer()));
  const mirrored = await Promise.all([left, right].map((part) => sharp(part).flop().toBuffer()));
  const row = [mirrored[0], left, right, mirrored[1]].map((input, index) => ({ input, left: index * half, top: 0 }));
  const wide = await sharp({ create: { width: 2 * width, height, channels: 4, background: 'transparent' } }).composite(row).png().toBuffer();
  const soft = await sharp(wide).blur(BESIDE.blur).png().toBuffer();
  return sharp(soft).extract({ left: half, top: 0, width, height }).composite([{ input: Buffer.from(dark) }]).webp({ quality: BESIDE.quality }).toBuffer();
}

/** The canvas packs pictures far tighter than the renderer does. */
async function canvasOf(picture: Uint8Array) {
  const { createCanvas, loadImage } = await import('@napi-rs/canvas');
  const image = await loadImage(Buffer.from(picture));
  const canvas = createCanvas(image.width, image.height);
  canvas.getContext('2d').drawImage(image, 0, 0);
  return canvas;
}

function plainForm(canvas: Canvas, type: 'png' | 'jpg'): Promise<Uint8Array> {
  return type === 'png' ? canvas.encode('png') : canvas.encode('jpeg', JPEG_QUALITY);
}
