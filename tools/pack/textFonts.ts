import { existsSync, readFileSync } from 'node:fs';
import { perFile, textOf, writeWhole } from './files.ts';

const SOURCE = 'node_modules/@fontsource/noto-sans-sc/files/noto-sans-sc-chinese-simplified';
const FOLDER = '.cache/fonts';
/** Players write these even where no text of the game has them. */
const ALWAYS = Array.from({ length: 95 }, (_, index) => String.fromCharCode(32 + index)).join('');

/** What the login screen says; all else is read later. */
const isStart = (file: string) => /^(index\.html|(src\/boot|src\/page|resource\/start|standin\/account)\/.*)$/.test(file);

/**
 * The font of all texts with just the letters that the given files hold: the whole one is ten times as large.
 * Other letters, which only players write, come from the device's own font. Those of the login screen are
 * a file of their own, which comes first; bold texts have one for all.
 */
export async function writeTextFonts(files: string[]) {
  const start = lettersOf(files.filter(isStart), ALWAYS);
  const rest = lettersOf(files).filter((letter) => !start.includes(letter));
  const fonts = [
    { name: 'start', weight: 700, letters: start },
    { name: 'text', weight: 700, letters: rest },
    { name: 'bold', weight: 900, letters: [...start, ...rest] },
  ].map(({ name, weight, letters }) =>
    ({ letters: letters.join(''), file: `${FOLDER}/${name}.woff2`, source: `${SOURCE}-${weight}-normal.woff2` }));
  const list = `${FOLDER}/letters.json`;
  const known = JSON.stringify(fonts);
  if (existsSync(list) && readFileSync(list, 'utf8') === known && fonts.every(({ file }) => existsSync(file))) return;
  const { default: subset } = await import('subset-font');
  for (const { file, source, letters } of fonts) {
    writeWhole(file, await subset(readFileSync(source), letters, { targetFormat: 'woff2' }));
  }
  writeWhole(list, known);
}

function lettersOf(files: string[], always = '') {
  const found = new Set(always);
  for (const file of files) for (const letter of lettersIn(file)) found.add(letter);
  return [...found].sort();
}

const lettersIn = perFile((file) => new Set([...textOf(file)].filter((letter) => letter > ' ')));
