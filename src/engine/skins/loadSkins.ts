import { theme } from './theme.ts';

/** Those of the first scene, and all others. */
const FILES = ['default.thm.json', 'others.thm.json'];

export function loadSkins(file: string): Promise<void> {
  return new Promise((done, failed) => theme.load(file, done, () => failed(new Error(`There are no skins in ${file}`))));
}

export async function loadAllSkins(root = 'resource/'): Promise<void> {
  await Promise.all(FILES.map((file) => loadSkins(root + file)));
}
