import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import type { Canvas } from '@napi-rs/canvas';
import type { ResvgRenderOptions } from '@resvg/resvg-js';
import { writeWhole } from './files.ts';
import { fontFiles } from './fontFiles.ts';
import { wrap } from './svg.ts';
import { asWebp, type Look, LOOKS } from './webp.ts';

const FOLDER = '.cache/pictures';
const JPEG_QUALITY = 88;
/** Beside a photo the place goes on small, out of focus and ever darker: nobody looks at mirrored things. */
const BESIDE = { scale: 0.25, blur: 9, dark: 0.7, quality: 60 };

/** What is made, or read, only when the pack lacks it or its source is another one. */
export interface Made {
  source: string;
  make(): Promise<Uint8Array>;
}

/** A picture as WebP, and in the form for hosts that can't show that. */
export interface Picture {
  webp: Made;
  plain: Made;
}

/** Turns SVG and photos into pictures. What was made once is kept by the hash of its source. */
export class Painter {
  #fonts: string[] | undefined;

  paint(svg: string, type: 'png' | 'jpg', look: Look = 'still'): Picture {
    const { webp, plain } = kept(JSON.stringify(LOOKS[look]) + svg, type);
    let drawn: Promise<void> | undefined;
    const draw = async () => {
      const picture = await this.#render(svg);
      writeWhole(webp, await asWebp(picture, look));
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

  /** A photo is WebP already. */
  develop(photo: string, type: 'png' | 'jpg'): Picture {
    const webp = readFileSync(photo);
    const { plain } = kept(webp, type);
    const make = async () => {
      if (!existsSync(plain)) writeWhole(plain, await plainForm(await canvasOf(webp), type));
      return readFileSync(plain);
    };
    return { webp: { source: plain, make: async () => webp }, plain: { source: plain, make } };
  }

  /** What lies beside a photo on wide screens: one after the other, as its ends meet, or mirrored. */
  goOn(photo: string, type: 'png' | 'jpg', isMirrored = false): Picture {
    const source = readFileSync(photo);
    const { webp, plain } = kept(JSON.stringify(BESIDE) + (isMirrored ? 'mirrored' : '') + source.toString('base64'), type);
    const form = (file: string): Made => ({
      source: file,
      make: async () => {
        if (!existsSync(webp)) writeWhole(webp, await softened(source, isMirrored));
        if (file === plain && !existsSync(plain)) writeWhole(plain, await plainForm(await canvasOf(readFileSync(webp)), type));
        return readFileSync(file);
      },
    });
    return { webp: form(webp), plain: form(plain) };
  }

  async #render(svg: string) {
    const { renderAsync } = await import('@resvg/resvg-js');
    const options: ResvgRenderOptions = { font: { loadSystemFonts: false } };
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

async function softened(photo: Uint8Array, isMirrored: boolean) {
  const { default: sharp } = await import('sharp');
  const full = await sharp(photo).metadata();
  const [width, height] = [full.width, full.height].map((length) => Math.round(length * BESIDE.scale));
  const stops = [0, BESIDE.dark, 0].map((alpha, index) => `<stop offset="${index / 2}" stop-opacity="${alpha}"/>`).join('');
  const dark = wrap(`<linearGradient id="dark">${stops}</linearGradient><rect width="100%" height="100%" fill="url(#dark)"/>`, width, height);
  const small = await sharp(photo).resize(width, height).toBuffer();
  const next = isMirrored ? await sharp(small).flop().toBuffer() : small;
  const row = [next, small, next].map((input, index) => ({ input, left: index * width, top: 0 }));
  const wide = await sharp({ create: { width: 3 * width, height, channels: 4, background: 'transparent' } }).composite(row).png().toBuffer();
  const soft = await sharp(wide).blur(BESIDE.blur).png().toBuffer();
  return sharp(soft).extract({ left: width, top: 0, width, height }).composite([{ input: Buffer.from(dark) }]).webp({ quality: BESIDE.quality }).toBuffer();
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
