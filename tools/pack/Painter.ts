import { createHash } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import type { ResvgRenderOptions } from '@resvg/resvg-js';
import { writeWhole } from './files.ts';
import { fontFiles } from './fontFiles.ts';

const FOLDER = '.cache/pictures';
const JPEG_QUALITY = 88;

/** Turns SVG into PNG or JPEG files. What was drawn once is kept by the hash of its SVG. */
export class Painter {
  #fonts: string[] | undefined;

  async paint(svg: string, type: 'png' | 'jpg'): Promise<Uint8Array> {
    const file = `${FOLDER}/${createHash('sha1').update(svg).digest('hex')}.${type}`;
    if (existsSync(file)) return readFileSync(file);
    const bytes = await pack(await this.#render(svg), type);
    writeWhole(file, bytes);
    return bytes;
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

/** The canvas packs pictures far tighter than the renderer does. */
async function pack(png: Uint8Array, type: 'png' | 'jpg'): Promise<Uint8Array> {
  const { createCanvas, loadImage } = await import('@napi-rs/canvas');
  const image = await loadImage(Buffer.from(png));
  const canvas = createCanvas(image.width, image.height);
  canvas.getContext('2d').drawImage(image, 0, 0);
  return type === 'png' ? canvas.encode('png') : canvas.encode('jpeg', JPEG_QUALITY);
}
