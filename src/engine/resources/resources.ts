import { decompressSync } from 'fflate';
import { tolerate } from '../faults.ts';
import { bring, FileMissing, files, readJson, readText } from './files.ts';
import type { FontFile } from '../text/FontLabel.ts';
import { uiHooks } from '../hooks.ts';
import { warn } from '../host.ts';
import { onReset } from '../reset.ts';
import { Sound } from '../sound/Sound.ts';
import { Texture } from '../display/Texture.ts';

/** What is packed is JSON. */
export type ResourceType = 'image' | 'words' | 'sheet' | 'font' | 'json' | 'text' | 'packed' | 'sound';
export interface ResourceEntry {
  url: string;
  type: ResourceType;
  /** The pictures in a sheet: known by name before the sheet is loaded. */
  frames?: string[];
  /** What a small file of JSON says, which then needs no request of its own; of words all there is. */
  content?: object;
  /** Of a picture on the stage, where its pixels are fewer. */
  width?: number;
}
export interface ResourceConfig {
  /** Every picture lies there as WebP too, beside the file that it names. */
  webp?: boolean;
  groups: Record<string, string[]>;
  resources: Record<string, ResourceEntry>;
}
/** A picture of words, which the client writes itself. */
export interface Words {
  width: number;
  height: number;
  size: number;
  /** Of the letters, from top to bottom. */
  colours: string[];
  outline: string;
  /** What shows of the outline. */
  thick: number;
  /** With the middle of their feet. */
  lines: [text: string, x: number, y: number][];
}
/** A sheet: pictures by key in one file, which lies beside this one. */
export interface SheetFile { file: string; frames: Record<string, [number, number, number, number]> }
export interface VersionController { init(): Promise<unknown>; getVirtualUrl(url: string): string }
export interface LoadReporter { onProgress?(loaded: number, total: number): void }

/** A font made of pictures, as a "..._fnt" resource gives it. */
export interface PictureFont extends FontFile { texture: Texture }
/** A loaded sheet. */
export interface Sheet { texture: Texture; frames: Record<string, Texture> }

interface Load {
  key: string;
  priority: number;
  start(): void;
}

/** A file that is lost all the same is worth another try after a while, then after twice as long, and so on, up to that. */
const NEXT_TRY = { first: 2000, longest: 128_000 };
/** What a screen waits for goes before the groups that load ahead of their use. */
const AT_ONCE = Infinity;

/**
 * Files by key, loaded once and kept until they are destroyed. A key is the file's name with "." as "_".
 */
export class Resources {
  /** Gives each address its version; asked to `init` before the first load. */
  versions: VersionController | undefined;
  /** Loads side by side. */
  maxLoads = 4;
  /** "use-credentials" sends the cookies of other hosts along; anything else asks without. */
  crossOrigin: string | undefined;

  readonly #groups = new Map<string, readonly string[]>();
  readonly #entries = new Map<string, ResourceEntry>();
  /** Roots of configurations whose pictures lie there as WebP too. */
  readonly #webpRoots = new Set<string>();
  readonly #values = new Map<string, unknown>();
  /** Name of a picture in a sheet to the sheet's key. */
  readonly #sheets = new Map<string, string>();
  readonly #loads = new Map<string, Promise<unknown>>();
  /** By key of a file that the line has lost: the pause before the next try. */
  readonly #pauses = new Map<string, number>();
  #waiting: Load[] = [];
  #running = 0;
  #root = '';
  #configs: Promise<unknown> = Promise.resolve();
  #prepared: { versions: VersionController; done: Promise<unknown> } | undefined;

  /** Adds the entries of a configuration file under `root`; they replace earlier ones. Fails when it can't be read. */
  loadConfig(file: string, root: string): Promise<void> {
    const read = this.#bring<ResourceConfig>(root + file, readJson);
    // a later configuration counts more, also when it arrives first
    const added = this.#configs.then(async () => this.#addConfig(await read, root));
    this.#configs = added.catch(tolerate);
    return added;
  }

  /** Loads a group and is done when every entry was tried. Higher priorities go first. */
  async loadGroup(name: string, reporter?: LoadReporter, priority = 0): Promise<void> {
    const keys = this.#groups.get(name);
    if (!keys) throw new Error(`There is no resource group "${name}"`);
    let tried = 0;
    await Promise.all(keys.map(async (key) => {
      await this.#load(key, priority);
      tried++;
      try {
        reporter?.onProgress?.(tried, keys.length);
      } catch (error) {
        console.error(error);
      }
    }));
  }

  createGroup(name: string, keys: readonly string[]) {
    this.#groups.set(name, [...keys]);
  }

  groupKeys(name: string): string[] {
    return [...(this.#groups.get(name) ?? [])];
  }

  /** Adds an entry at run time. Its address is taken under the root of the last configuration. */
  addResource(name: string, type: ResourceType, url: string) {
    this.#addEntry(name, { type, url: isWhole(url) ? url : this.#root + url });
  }

  /** The loaded value, or nothing. */
  get(name: string): any {
    const [key, frame] = this.#find(name);
    let value = this.#values.get(key);
    if (frame !== undefined) value = (value as Sheet | undefined)?.frames[frame];
    return isAlive(value) ? value : undefined;
  }

  /** Loads a key or a picture in a sheet. Gives nothing on failure; asking again tries again. */
  async load(name: string): Promise<any> {
    const [key] = this.#find(name);
    await this.#load(key, AT_ONCE);
    return this.get(name);
  }

  /** When to ask again for a file of the game that the line has lost; nothing for one that doesn't exist, or was asked for long enough. */
  pauseBefore(name: string): number | undefined {
    return this.#pauses.get(this.#find(name)[0]);
  }

  /** Loads a file by its address, which is then its key. */
  loadUrl(url: string, type: ResourceType): Promise<any> {
    if (this.#entries.get(url)?.type !== type) this.#addEntry(url, { url, type });
    return this.load(url);
  }

  /** The key behind a key or "sheet#frame"; for a picture in a sheet "sheet#frame"; nothing when unknown. */
  resolve(name: string): string | undefined {
    const [key, frame] = this.#find(name);
    if (!this.#entries.has(key) && !this.#values.has(key)) return undefined;
    return frame === undefined ? key : `${key}#${frame}`;
  }

  /** Frees what was loaded and answers whether there was anything. The next request loads it again. */
  destroy(key: string): boolean {
    const value = this.#values.get(key);
    if (value === undefined) return false;
    this.#values.delete(key);
    textureOf(value)?.destroy();
    return true;
  }

  /** For tests: puts a value in as if it had been loaded. */
  put(key: string, value: unknown) {
    this.#values.set(key, value);
  }

  #addConfig({ groups, resources, webp }: ResourceConfig, root: string) {
    this.#root = root;
    if (webp) this.#webpRoots.add(root);
    for (const [name, keys] of Object.entries(groups)) this.createGroup(name, keys);
    for (const [key, entry] of Object.entries(resources)) this.#addEntry(key, { ...entry, url: root + entry.url });
  }

  #addEntry(key: string, entry: ResourceEntry) {
    this.#entries.set(key, entry);
    for (const frame of entry.frames ?? []) this.#sheets.set(frame, key);
  }

  /** The key under which a name is loaded, and the name of the picture in it if it is a sheet. */
  #find(name: string): [key: string, frame?: string] {
    if (this.#entries.has(name) || this.#values.has(name)) return [name];
    const sheet = this.#sheets.get(name);
    if (sheet !== undefined) return [sheet, name];
    const cut = name.lastIndexOf('#');
    return cut < 0 ? [name] : [name.slice(0, cut), name.slice(cut + 1)];
  }

  #load(key: string, priority: number): Promise<unknown> {
    if (isAlive(this.#values.get(key))) return Promise.resolve();
    const running = this.#loads.get(key);
    if (running) {
      const waiting = this.#waiting.find((load) => load.key === key);
      if (waiting) waiting.priority = Math.max(waiting.priority, priority);
      return running;
    }
    const load = this.#enter(key, priority)
      .then(() => this.#fetch(key))
      .then((value) => {
        this.#values.set(key, value);
        this.#pauses.delete(key);
      })
      .catch((error) => {
        this.#noteLoss(key, error);
        warn(`Resource "${key}" is missing: ${error instanceof Error ? error.message : error}`);
      })
      .finally(() => {
        this.#loads.delete(key);
        this.#running--;
        this.#startNext();
      });
    this.#loads.set(key, load);
    return load;
  }

  #noteLoss(key: string, error: unknown) {
    const known = this.#pauses.get(key);
    const pause = known ? 2 * known : NEXT_TRY.first;
    const isLost = this.#entries.has(key) && !isWhole(key) && !(error instanceof FileMissing);
    if (isLost && pause <= NEXT_TRY.longest) this.#pauses.set(key, pause);
    else this.#pauses.delete(key);
  }

  /** Waits until one of the places for running loads is free. */
  #enter(key: string, priority: number) {
    return new Promise<void>((start) => {
      this.#waiting.push({ key, priority, start });
      this.#startNext();
    });
  }

  #startNext() {
    while (this.#running < this.maxLoads && this.#waiting.length) {
      const next = this.#waiting.reduce((best, load) => (load.priority > best.priority ? load : best));
      this.#waiting.splice(this.#waiting.indexOf(next), 1);
      this.#running++;
      next.start();
    }
  }

  async #fetch(key: string): Promise<unknown> {
    const entry = this.#entries.get(key);
    if (!entry) throw new Error('no configuration names it');
    const { url, type } = entry;
    const json = async <T>() => (entry.content as T | undefined) ?? (await this.#bring<T>(url, readJson));
    switch (type) {
      case 'image':
        return this.#readPicture(url, entry.width);
      case 'words':
        return files.words(entry.content as Words);
      case 'sheet':
        return this.#makeSheet(key, url, await json<SheetFile>());
      case 'font': {
        const font = await json<FontFile>();
        return { ...font, texture: await this.#readPicture(beside(url, font.file)) };
      }
      case 'json':
        return json();
      case 'text':
        return this.#bring(url, readText);
      case 'sound':
        return this.#bring(url, Sound.decode);
      case 'packed':
        return this.#bring(url, (bytes) => readJson(decompressSync(bytes)));
    }
  }

  async #makeSheet(key: string, url: string, { file, frames }: SheetFile): Promise<Sheet> {
    const texture = await this.#readPicture(beside(url, file));
    const areas = Object.entries(frames).map(([name, [x, y, width, height]]) => {
      this.#sheets.set(name, key);
      return [name, texture.area({ x, y, width, height })];
    });
    return { texture, frames: Object.fromEntries(areas) };
  }

  async #readPicture(url: string, width?: number) {
    const hasWebp = [...this.#webpRoots].some((root) => url.startsWith(root)) && (await files.showsWebp());
    return this.#bring(url, (bytes) => files.picture(bytes, width), hasWebp);
  }

  async #bring<T>(url: string, read: (bytes: Uint8Array) => T | Promise<T>, asWebp = false): Promise<T> {
    const { versions } = this;
    if (versions && this.#prepared?.versions !== versions) {
      const done = versions.init().catch((error) => warn(`Resource versions are missing: ${error}`));
      this.#prepared = { versions, done };
    }
    await this.#prepared?.done;
    const credentials = this.crossOrigin === 'use-credentials' ? 'include' : 'same-origin';
    const address = versions?.getVirtualUrl(url) ?? url;
    // another file may have taken the place of this one, and that has no second form
    const isOwn = asWebp && address.startsWith(url);
    return bring(isOwn ? address.replace(/\.(png|jpg)(?=\?|$)/, '.webp') : address, read, credentials);
  }
}

/** Its own host or a path from the top: no root goes before it. */
function isWhole(url: string) {
  return /^(\w+:|\/)/.test(url);
}

function beside(url: string, file: string) {
  return url.slice(0, url.lastIndexOf('/') + 1) + file;
}

/** A picture may have been destroyed by one who has it; it is then as good as not loaded. */
function isAlive(value: unknown) {
  return value !== undefined && textureOf(value)?.alive !== false;
}

/** The picture that a resource is or has. */
function textureOf(value: unknown) {
  const texture = value instanceof Texture ? value : (value as Partial<Sheet> | null | undefined)?.texture;
  return texture instanceof Texture ? texture : undefined;
}

export let resources = new Resources();

uiHooks.fetchAsset = (name, _image, done) => {
  const texture = resources.get(name);
  if (texture) {
    done(texture);
    return;
  }
  const known = resources.resolve(name) !== undefined || !isWhole(name);
  void (known ? resources.load(name) : resources.loadUrl(name, 'image')).then(done);
};
uiHooks.fetchTheme = (path, done) => {
  void resources.loadUrl(path, path.endsWith('.json') ? 'json' : 'text').then((content) => {
    resources.destroy(path);
    done(content);
  });
};

onReset(() => {
  resources = new Resources();
});
