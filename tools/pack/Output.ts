import { createHash } from 'node:crypto';
import { existsSync, rmSync } from 'node:fs';
import { basename, join } from 'node:path';
import { Faults, type Place } from './faults.ts';
import { listFiles, writeWhole } from './files.ts';
import type { Picture } from './Painter.ts';

const FOLDER = '.cache/pack/resource';
type ResourceType = 'image' | 'sheet' | 'font' | 'json' | 'text' | 'bin' | 'sound';
const TYPES: Record<string, ResourceType> = {
  png: 'image',
  jpg: 'image',
  json: 'json',
  fnt: 'font',
  wav: 'sound',
  mp3: 'sound',
  bin: 'bin',
  bz: 'bin',
};

interface Resource {
  url: string;
  type: ResourceType;
  /** The pictures in a sheet. */
  frames?: string[];
}

/** Gathers the files of the pack with their keys, and writes those that changed. */
export class Output {
  readonly resources = new Map<string, Resource>();
  readonly #files = new Map<string, Uint8Array>();
  readonly #urls = new Map<string, string>();

  constructor(private readonly faults: Faults) {}

  /** A file that the client reaches by its key: the file's name with "." as "_" unless it is given. */
  add(url: string, content: Uint8Array | string, place: Place, key = basename(url).replaceAll('.', '_')) {
    this.#addResource(key, { url, type: TYPES[url.split('.').at(-1)!] ?? 'text' }, place);
    this.addFile(url, content);
  }

  /** A picture, which lies there in both its forms. */
  addPicture(url: string, picture: Picture, place: Place, key?: string) {
    this.add(url, picture.plain, place, key);
    this.addFile(url.replace(/\.(png|jpg)$/, '.webp'), picture.webp);
  }

  /** The picture of a font or a sheet, which has no key of its own. */
  addPictureFile(url: string, { plain, webp }: Picture) {
    this.addFile(`${url}.png`, plain);
    this.addFile(`${url}.webp`, webp);
  }

  /** Pictures by key in one file. */
  addSheet(url: string, picture: Picture, frames: Record<string, number[]>, place: Place) {
    const name = basename(url);
    for (const key of Object.keys(frames)) this.#take(key, `${url}.json`, place);
    this.#addResource(`${name}_json`, { url: `${url}.json`, type: 'sheet', frames: Object.keys(frames) }, place);
    this.addFile(`${url}.json`, JSON.stringify({ file: `${name}.png`, frames }));
    this.addPictureFile(url, picture);
  }

  /** Whether the client finds something under this key. */
  has(key: string) {
    return this.#urls.has(key);
  }

  textOf(url: string): string {
    return new TextDecoder().decode(this.#files.get(url));
  }

  #addResource(key: string, resource: Resource, place: Place) {
    if (this.#take(key, resource.url, place)) this.resources.set(key, resource);
  }

  #take(key: string, url: string, place: Place) {
    const other = this.#urls.get(key);
    if (other) this.faults.add(place, `${key} is there already: ${other}`);
    else this.#urls.set(key, url);
    return !other;
  }

  /** A file that the client reaches by its address. */
  addFile(url: string, content: Uint8Array | string) {
    this.#files.set(url, typeof content === 'string' ? Buffer.from(content) : content);
  }

  /** Writes all files with their version table. `known` are the hashes of the last run; gives the new ones. */
  write(known: Record<string, string>): Record<string, string> {
    const hashes: Record<string, string> = {};
    for (const [url, content] of this.#files) hashes[url] = hashOf(content);
    this.addFile('version.json', JSON.stringify(asTree(hashes)));
    hashes['version.json'] = hashOf(this.#files.get('version.json')!);
    for (const [url, content] of this.#files) {
      const file = join(FOLDER, url);
      if (known[url] === hashes[url] && existsSync(file)) continue;
      writeWhole(file, content);
    }
    for (const file of listFiles(FOLDER)) {
      const url = file.slice(FOLDER.length + 1);
      if (known[url] && !this.#files.has(url)) rmSync(file, { force: true });
    }
    return hashes;
  }
}

/** A checksum as the client expects it: hexadecimal digits without leading zeros. */
function hashOf(content: Uint8Array) {
  return createHash('sha1').update(content).digest().readUInt32BE().toString(16);
}

type Tree = { [name: string]: string | Tree };
function asTree(hashes: Record<string, string>): Tree {
  const tree: Tree = {};
  for (const url of Object.keys(hashes).sort()) {
    const names = url.split('/');
    let node = tree;
    for (const name of names.slice(0, -1)) node = (node[name] ??= {}) as Tree;
    node[names.at(-1)!] = hashes[url];
  }
  return tree;
}
