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
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .map((name) => join(folder, name))
    .filter((file) => file.endsWith(ending) && statSync(file).isFile())
    .sort();
}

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
const IN_TABLE = new RegExp(`(?<![^,;|:"\\s])(?<key>${KEY}|${MOVING})(?![^,;|:"\\s])`, 'g');

/** Keys of pictures, fonts, sounds, clips and skeletons that stand as whole texts in code or in table cells. */
export function namedKeys(files: string[]): NamedKey[] {
  return files.flatMap((file) => {
    const text = readFileSync(file, 'utf8');
    return [...text.matchAll(file.endsWith('.csv') ? IN_TABLE : IN_CODE)].map((match) => ({
      key: match.groups!.key,
      place: { file, line: text.slice(0, match.index).split('\n').length },
    }));
  });
}
