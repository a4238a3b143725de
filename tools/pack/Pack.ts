import { existsSync, readFileSync, statSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import type { ResourceConfig } from '../../src/engine/resources/resources.ts';
import { listFiles } from './files.ts';

const FOLDER = '.cache/pack/resource/';
/** The forms for hosts that can't show the others. */
const SPARE = /\.(png|jpg)$/;
const TEXT = /\.(json|fnt|html|js)$/;
/** What the name of a clip, a font or a skeleton stands for. */
const ENDINGS = ['', '_json', '_png', '_ske_bin', '_tex_json', '_tex_png'];

/** Downloads by address or file, with their sizes in bytes. */
export type Load = Map<string, number>;

export const totalOf = (load: Load) => [...load.values()].reduce((sum, size) => sum + size, 0);

/** Servers pack texts. */
export const sizeOf = (file: string) => (TEXT.test(file) ? gzipSync(readFileSync(file)).length : statSync(file).size);

/** The finished resource pack, as players load it. */
export class Pack {
  readonly #config: ResourceConfig = JSON.parse(readFileSync(`${FOLDER}default.res.json`, 'utf8'));
  readonly #sheets = new Map(Object.entries(this.#config.resources)
    .flatMap(([sheet, { frames = [] }]) => frames.map((frame) => [frame, sheet] as const)));

  /** All files whose address begins so. */
  files(...beginnings: string[]): Load {
    const urls = listFiles(FOLDER).map((file) => file.slice(FOLDER.length)).filter((url) => !SPARE.test(url));
    return new Map(urls.filter((url) => beginnings.some((beginning) => url.startsWith(beginning)))
      .map((url) => [url, sizeOf(FOLDER + url)]));
  }

  group(name: string): Load {
    return this.load(this.#config.groups[name]);
  }

  /** What the names of pictures, clips, fonts and skeletons make the client load. */
  load(names: Iterable<string>): Load {
    const load: Load = new Map();
    const add = (url: string) => existsSync(FOLDER + url) && load.set(url, sizeOf(FOLDER + url));
    for (const name of names) {
      for (const ending of ENDINGS) {
        const { url, type, content } = this.#config.resources[this.#sheets.get(name + ending) ?? name + ending] ?? {};
        if (!url) continue;
        if (type !== 'image' && !content) add(url);
        if (type === 'image' || type === 'sheet' || type === 'font') add(url.replace(/\.\w+$/, '.webp'));
      }
    }
    return load;
  }
}
