import { existsSync, readdirSync, readFileSync } from 'node:fs';

const LINE = `\n\n${'-'.repeat(78)}\n\n`;
const PACKAGE = /^.*\/node_modules\/(?:@[^/]+\/)?[^/]+/;

/** Name, version and licence of a package. Nothing is published whose notice is missing. */
function noticeOf(folder: string): string {
  const { name, version } = JSON.parse(readFileSync(`${folder}/package.json`, 'utf8')) as { name: string; version: string };
  const files = readdirSync(folder).filter((file) => /^(licen[cs]e|copying|notice)/i.test(file));
  if (!files.length) throw new Error(`${name} has no file with its licence, which players must get`);
  return [`${name} ${version}`, ...files.map((file) => readFileSync(`${folder}/${file}`, 'utf8').trim())].join('\n\n');
}

/** What the licences of all that players get ask to be said: `modules` are the files that the scripts are made of. */
export function noticesFor(modules: Iterable<string>): string {
  const folders = new Set<string>();
  for (const file of modules) {
    const folder = PACKAGE.exec(file.replaceAll('\\', '/').replace(/^\0/, ''))?.[0];
    if (folder && existsSync(`${folder}/package.json`)) folders.add(folder);
  }
  const scripts = [...folders].toSorted().map(noticeOf);
  return [
    readFileSync('NOTICE', 'utf8').trim(), noticeOf('node_modules/@fontsource/noto-sans-sc'),
    'The scripts of the game contain the packages below.', ...scripts,
  ].join(LINE) + '\n';
}
