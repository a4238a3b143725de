import { existsSync, readFileSync } from 'node:fs';
import { writeWhole } from './files.ts';

const SOURCE = 'node_modules/@fontsource/noto-sans-sc/files/noto-sans-sc-chinese-simplified';
const FOLDER = '.cache/fonts';
const WEIGHTS = [700, 900];
/** Players write these even where no text of the game has them. */
const ALWAYS = Array.from({ length: 95 }, (_, index) => String.fromCharCode(32 + index)).join('');

/**
 * The font of all texts with just the letters that the given files hold: the whole one is ten times as large.
 * Other letters, which only players write, come from the device's own font.
 */
export async function writeTextFonts(files: string[]) {
  const found = new Set(ALWAYS);
  for (const file of files) for (const letter of readFileSync(file, 'utf8')) if (letter > ' ') found.add(letter);
  const letters = [...found].sort().join('');
  const list = `${FOLDER}/letters.txt`;
  const fonts = WEIGHTS.map((weight) => ({ file: `${FOLDER}/text-${weight}.woff2`, source: `${SOURCE}-${weight}-normal.woff2` }));
  if (existsSync(list) && readFileSync(list, 'utf8') === letters && fonts.every(({ file }) => existsSync(file))) return;
  const { default: subset } = await import('subset-font');
  for (const { file, source } of fonts) writeWhole(file, await subset(readFileSync(source), letters, { targetFormat: 'woff2' }));
  writeWhole(list, letters);
}
