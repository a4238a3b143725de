import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { Faults, type Place } from './faults.ts';
import { listFiles } from './files.ts';

const FOLDER = '.cache/pack/resource';
export type ResourceType = 'image' | 'sheet' | 'font' | 'json' | 'text' | 'bin' | 'sound';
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
}

/** Gathers the files of the pack with their keys, and writes those that changed. */
export class Output {
  readonly resources = new Map<string, Resource>();
  readonly #files = new Map<string, Uint8Array>();

  constructor(private readonly faults: Faults) {}

  /** A file that the client reaches by its key. */
  add(url: string, content: Uint8Array | string, place: Place, type = TYPES[url.split('.').at(-1)!] ?? 'text') {
    const key = basename(url).replaceAll('.', '_');
    const other = this.resources.get(key);
    if (other) return this.faults.add(place, `${key} is there already: ${other.url}`);
    this.resources.set(key, { url, type });
    this.addFile(url, content);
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
      mkdirSync(dirname(file), { recursive: true });
      writeFileSync(`${file}.${process.pid}`, content);
      renameSync(`${file}.${process.pid}`, file);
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
    node[names.at(-1)!] = hashes[url]!;
  }
  return tree;
}
