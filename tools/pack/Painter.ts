import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import type { Canvas } from '@napi-rs/canvas';
import type { ResvgRenderOptions } from '@resvg/resvg-js';
import { writeWhole } from './files.ts';
import { fontFiles } from './fontFiles.ts';

const FOLDER = '.cache/pictures';
/** Pictures that are drawn side by side: each takes many times its file's size of memory. */
const AT_ONCE = 8;
const JPEG_QUALITY = 88;
const WEBP_QUALITY = 90;
/** Of what moves and glows: nobody sees its grain. */
export const CLIP_QUALITY = 72;

/** A picture as WebP, and in the form for hosts that can't show that. */
export interface Picture {
  webp: Uint8Array;
  plain: Uint8Array;
}

/** Turns SVG and photos into pictures. What was made once is kept by the hash of its source. */
export class Painter {
  #fonts: string[] | undefined;
  #running = 0;
  readonly #waiting: (() => void)[] = [];

  async paint(svg: string, type: 'png' | 'jpg', quality = WEBP_QUALITY): Promise<Picture> {
    const { webp, plain } = kept(quality === WEBP_QUALITY ? svg : svg + quality, type);
    if (!existsSync(webp) || !existsSync(plain)) {
      await this.#inTurn(async () => {
        const canvas = await canvasOf(await this.#render(svg));
        writeWhole(webp, await canvas.encode('webp', quality));
        writeWhole(plain, await plainForm(canvas, type));
      });
    }
    return { webp: readFileSync(webp), plain: readFileSync(plain) };
  }

  /** A photo is WebP already. */
  async develop(webp: Uint8Array, type: 'png' | 'jpg'): Promise<Picture> {
    const { plain } = kept(webp, type);
    if (!existsSync(plain)) {
      await this.#inTurn(async () => writeWhole(plain, await plainForm(await canvasOf(webp), type)));
    }
    return { webp, plain: readFileSync(plain) };
  }

  async #inTurn(job: () => Promise<void>) {
    if (this.#running === AT_ONCE) await new Promise<void>((start) => this.#waiting.push(start));
    else this.#running++;
    try {
      await job();
    } finally {
      const next = this.#waiting.shift();
      if (next) next();
      else this.#running--;
    }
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
