import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { Place } from './faults.ts';

/** All files below a folder that end so, in a fixed order. */
export function listFiles(folder: string, ending = ''): string[] {
  if (!existsSync(folder)) return [];
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .map((name) => join(folder, name))
    .filter((file) => file.endsWith(ending) && statSync(file).isFile())
    .sort();
}

export function sourceFiles() {
  return listFiles('src', '.ts').filter((file) => !file.endsWith('.test.ts') && !file.endsWith('.d.ts'));
}

const IN_CODE = /(['"`])((?!_)\w+_(?:png|jpg|fnt|wav))\1/g;
const IN_TABLE = /(?<=^|[,;|"\s])()((?!_)\w+_(?:png|jpg|fnt|wav))(?=$|[,;|"\s])/gm;

/** Keys of pictures, fonts and sounds that stand as whole texts in code or in table cells. */
export function namedKeys(files: string[]): { key: string; place: Place }[] {
  return files.flatMap((file) => {
    const text = readFileSync(file, 'utf8');
    return [...text.matchAll(file.endsWith('.csv') ? IN_TABLE : IN_CODE)].map((match) => ({
      key: match[2]!,
      place: { file, line: text.slice(0, match.index).split('\n').length },
    }));
  });
}
