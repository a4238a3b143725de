import { createHash } from 'node:crypto';
import { existsSync, rmSync } from 'node:fs';
import { basename, join } from 'node:path';
import { Faults, type Place } from './faults.ts';
import { listFiles, writeWhole } from './files.ts';
import type { ResourceEntry, ResourceType, Words } from '../../src/engine/resources/resources.ts';
import type { Made, Picture } from './Painter.ts';
import { Progress } from './Progress.ts';

const FOLDER = '.cache/pack/resource';
/** Pictures that are drawn side by side: each takes many times its file's size of memory. */
const AT_ONCE = 8;
const TYPES: Record<string, ResourceType> = {
  png: 'image',
  jpg: 'image',
  json: 'json',
  fnt: 'font',
  wav: 'sound',
  mp3: 'sound',
  bin: 'packed',
  bz: 'packed',
};

/** The files of the pack by address: their checksum, and what they were made of. */
export type Written = Record<string, { hash: string; source?: string }>;

/** Gathers the files of the pack with their keys, and writes those that changed. */
export class Output {
  readonly resources = new Map<string, ResourceEntry>();
  readonly #files = new Map<string, { content: Uint8Array | Made; place?: Place }>();
  readonly #urls = new Map<string, string>();
  /** Where each picture lies. */
  readonly #pictures = new Map<string, string>();

  constructor(private readonly faults: Faults, private readonly folder = FOLDER) {}

  /** A file that the client reaches by its key: the file's name with "." as "_" unless it is given. */
  add(url: string, content: Uint8Array | string | Made, place: Place, key = keyOf(url)) {
    this.#addResource(key, { url, type: TYPES[url.split('.').at(-1)!] ?? 'text' }, place);
    this.addFile(url, content, place);
  }

  /** A picture, which lies there in both its forms. Keys of equal pictures share their files. */
  addPicture(url: string, picture: Picture, place: Place, key = keyOf(url)) {
    const { width } = picture;
    const look = `${url.split('/')[0]} ${picture.plain.source}`;
    const equal = this.#pictures.get(look);
    if (equal) return this.#addResource(key, { url: equal, type: 'image', width }, place);
    this.#pictures.set(look, url);
    this.#addResource(key, { url, type: 'image', width }, place);
    this.addFile(url, picture.plain, place);
    this.addFile(webpOf(url), picture.webp, place);
  }

  /** Words that the client writes itself. */
  addWords(key: string, content: Words, place: Place) {
    this.#addResource(key, { url: '', type: 'words', content }, place);
  }

  /** The picture of a font or a sheet, which has no key of its own. */
  addPictureFile(url: string, { plain, webp }: Picture, place: Place) {
    this.addFile(`${url}.png`, plain, place);
    this.addFile(`${url}.webp`, webp, place);
  }

  /** Pictures by key in one file. */
  addSheet(url: string, picture: Picture, frames: Record<string, number[]>, place: Place) {
    const name = basename(url);
    for (const key of Object.keys(frames)) this.#take(key, `${url}.json`, place);
    this.#addResource(`${name}_json`, { url: `${url}.json`, type: 'sheet', frames: Object.keys(frames) }, place);
    this.addFile(`${url}.json`, JSON.stringify({ file: `${name}.png`, frames }));
    this.addPictureFile(url, picture, place);
  }

  /** Whether the client finds something under this key. */
  has(key: string) {
    return this.#urls.has(key);
  }

  textOf(url: string): string {
    const content = this.#files.get(url)?.content;
    return content instanceof Uint8Array ? new TextDecoder().decode(content) : '';
  }

  #addResource(key: string, resource: ResourceEntry, place: Place) {
    if (this.#take(key, resource.url, place)) this.resources.set(key, resource);
  }

  #take(key: string, url: string, place: Place) {
    const other = this.#urls.get(key);
    if (other) this.faults.add(place, `${key} is there already: ${other}`);
    else this.#urls.set(key, url);
    return !other;
  }

  /** A file that the client reaches by its address. */
  addFile(url: string, content: Uint8Array | string | Made, place?: Place) {
    this.#files.set(url, { content: typeof content === 'string' ? Buffer.from(content) : content, place });
  }

  /** Writes all files that changed, with their version table. `known` is what the last run gave; gives the same anew. */
  async write(known: Written): Promise<Written> {
    const written: Written = {};
    const waiting = [...this.#files.keys()].filter((url) => !this.#isThere(url, known, written));
    const progress = new Progress('Packing files', waiting.length);
    const work = async () => {
      for (let url = waiting.pop(); url !== undefined; url = waiting.pop()) {
        await this.#writeFile(url, written);
        progress.step();
      }
    };
    await Promise.all(Array.from({ length: AT_ONCE }, work));
    this.addFile('version.json', JSON.stringify(asTree(written)));
    if (!this.#isThere('version.json', known, written)) await this.#writeFile('version.json', written);
    for (const file of listFiles(this.folder)) {
      const url = file.slice(this.folder.length + 1);
      if (known[url] && !this.#files.has(url)) rmSync(file, { force: true });
    }
    return written;
  }

  /** Whether a file lies there as it should: it is `written` then. */
  #isThere(url: string, known: Written, written: Written) {
    const { content } = this.#files.get(url)!;
    const before = existsSync(join(this.folder, url)) ? known[url] : undefined;
    const isSame = before && (content instanceof Uint8Array ? hashOf(content) === before.hash : before.source === content.source);
    if (isSame) written[url] = before;
    return isSame;
  }

  async #writeFile(url: string, written: Written) {
    const { content, place = { file: url, line: 1 } } = this.#files.get(url)!;
    try {
      const isBytes = content instanceof Uint8Array;
      const bytes = isBytes ? content : await content.make();
      writeWhole(join(this.folder, url), bytes);
      written[url] = { hash: hashOf(bytes), source: isBytes ? undefined : content.source };
    } catch (error) {
      this.faults.add(place, `${url} can't be made: ${(error as Error).message}`);
    }
  }
}

const PLAIN = /\.(png|jpg)$/;
const webpOf = (url: string) => url.replace(PLAIN, '.webp');
const keyOf = (url: string) => basename(url).replaceAll('.', '_');

/** A checksum as the client expects it: hexadecimal digits without leading zeros. */
function hashOf(content: Uint8Array) {
  return createHash('sha1').update(content).digest().readUInt32BE().toString(16);
}

type Tree = { [name: string]: string | Tree };

/** Both forms of a picture have one version, under the name that the client knows. */
function asTree(files: Written): Tree {
  const tree: Tree = {};
  const pictures = new Set(Object.keys(files).filter((url) => PLAIN.test(url)).map(webpOf));
  for (const url of Object.keys(files).filter((url) => !pictures.has(url)).sort()) {
    const names = url.split('/');
    let node = tree;
    for (const name of names.slice(0, -1)) node = (node[name] ??= {}) as Tree;
    node[names.at(-1)!] = (files[webpOf(url)] ?? files[url]).hash;
  }
  return tree;
}
