import { dirname, join } from 'node:path';
import { textOf } from './files.ts';
import type { Skin } from './skins.ts';

const GAME = 'src/game/startGame.ts';
/** What a file needs before it can run: neither types nor what it imports when it comes to that. */
const IMPORT = /^(?:import|export)\s+(?!type\b)(?:[^;'"]*?\sfrom\s+)?'(\.[^']+)'/gm;
const SKIN = /skins\.\w+/g;
const WORD = /\w+/g;
/** A name of which a part is only known when the code runs. */
const BEGINNING = /`(\w+_)\$\{/g;

/** What a file brings along, itself included. */
export function broughtBy(entry: string, without: ReadonlySet<string> = new Set()): Set<string> {
  const files = new Set<string>();
  const add = (file: string) => {
    if (files.has(file) || without.has(file)) return;
    files.add(file);
    for (const [, path] of textOf(file).matchAll(IMPORT)) add(join(dirname(file), path));
  };
  add(entry);
  return files;
}

const wordsIn = (files: Iterable<string>, pattern: RegExp) =>
  new Set([...files].flatMap((file) => [...textOf(file).matchAll(pattern)].map(([word, part]) => part ?? word)));

/** These skins and those that they are made of. */
export function withParts(names: Iterable<string>, skins: ReadonlyMap<string, Pick<Skin, 'markup'>>): Set<string> {
  const all = new Set<string>();
  const add = (name: string) => {
    const skin = skins.get(name);
    if (!skin || all.has(name)) return;
    all.add(name);
    for (const [part] of skin.markup.matchAll(SKIN)) add(part);
  };
  for (const name of names) add(name);
  return all;
}

/** Parts what the code of the first scene names from what can come after it. */
export function partByUse<T>(all: Record<string, T>, isFirst: (name: string) => boolean): [first: Record<string, T>, others: Record<string, T>] {
  const entries = Object.entries(all);
  return [entries.filter(([name]) => isFirst(name)), entries.filter(([name]) => !isFirst(name))]
    .map((part) => Object.fromEntries(part)) as [Record<string, T>, Record<string, T>];
}

/** What the first scene needs: it is what the code names that comes with the game, whoever wrote it. */
export function firstScene(skins: ReadonlyMap<string, Skin>) {
  const files = broughtBy(GAME);
  const words = wordsIn(files, WORD);
  const beginnings = [...wordsIn(files, BEGINNING)];
  const first = withParts(wordsIn(files, SKIN), skins);
  return {
    hasSkin: (name: string) => first.has(name),
    hasTable: (name: string) => words.has(name) || beginnings.some((beginning) => name.startsWith(beginning)),
  };
}
