import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import type { Place } from './faults.ts';

export interface NamedKey {
  key: string;
  place: Place;
}

/** All files below a folder that end so, in a fixed order. */
export function listFiles(folder: string, ending = ''): string[] {
  if (!existsSync(folder)) return [];
  return readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile() && entry.name.endsWith(ending))
    .map(({ parentPath, name }) => join(parentPath, name))
    .sort();
}

/** Tells whether a file has changed without reading it. */
export function stampOf(file: string): string {
  const { mtimeMs, size } = statSync(file);
  return `${file} ${mtimeMs} ${size}`;
}

/** Looks into a file again only when it has changed. */
export function perFile<T>(look: (file: string) => T): (file: string) => T {
  const known = new Map<string, { stamp: string; found: T }>();
  return (file) => {
    const stamp = stampOf(file);
    const before = known.get(file);
    if (before?.stamp === stamp) return before.found;
    const found = look(file);
    known.set(file, { stamp, found });
    return found;
  };
}

/** The text of a source, which several steps of the build look through. */
export const textOf = perFile((file) => readFileSync(file, 'utf8'));

/** Other processes may read the file meanwhile: it is there whole or not at all. */
export function writeWhole(file: string, content: Uint8Array | string) {
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(`${file}.${process.pid}`, content);
  renameSync(`${file}.${process.pid}`, file);
}

/** What was made of the same source before is read back in place of being made again. */
export async function madeOnce(kind: string, source: (Uint8Array | string)[], make: () => Promise<Uint8Array | string>) {
  const hash = createHash('sha1');
  for (const part of source) hash.update(part);
  const file = `.cache/${kind}/${hash.digest('hex')}`;
  if (!existsSync(file)) writeWhole(file, await make());
  return readFileSync(file);
}

export function sourceFiles() {
  return listFiles('src', '.ts').filter((file) => !file.endsWith('.test.ts') && !file.endsWith('.d.ts'));
}

const KEY = '(?!_)\\w+_(?:png|jpg|fnt|wav)';
/** Frame animations have "_mc_" in their names, skeletons "_db_". */
const MOVING = '[A-Za-z]\\w*_(?:mc|db)_\\w+';
const IN_CODE = new RegExp(`(['"\`])(?<key>${KEY}|${MOVING})\\1`, 'g');
/** One of them in a cell. */
export const KEY_IN_CELL = new RegExp(`(?<![^,;|:"\\s])(?<key>${KEY}|${MOVING})(?![^,;|:"\\s])`);
const IN_TABLE = new RegExp(KEY_IN_CELL, 'g');

/** Keys of pictures, fonts, sounds, clips and skeletons that stand as whole texts in code or in table cells. */
export const namedKeys = (files: string[]): NamedKey[] => files.flatMap(keysIn);

const keysIn = perFile((file): NamedKey[] => {
  const text = textOf(file);
  return [...text.matchAll(file.endsWith('.csv') ? IN_TABLE : IN_CODE)].map((match) => ({
    key: match.groups!.key,
    place: { file, line: text.slice(0, match.index).split('\n').length },
  }));
});
