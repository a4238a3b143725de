import { copyFileSync, cpSync, existsSync, rmSync, writeFileSync } from 'node:fs';
import type { Rolldown } from 'vite';
import { buildClient } from './client.ts';
import { noticesFor } from './notices.ts';

/** Browsers that play the game take the other form of these pictures. */
const isSpare = (file: string) => /\.(png|jpg)$/.test(file) && existsSync(file.replace(/\w+$/, 'webp'));

/**
 * Builds the client with all that it needs, for any static file server. What an operator has put into the folder stays,
 * their settings first of all. `options` are for tests, which look inside.
 */
export async function buildDist(folder = 'dist', options: Rolldown.InputOptions & { output?: Rolldown.OutputOptions } = {}): Promise<string> {
  for (const part of ['assets', 'resource']) rmSync(`${folder}/${part}`, { recursive: true, force: true });
  const { output } = await buildClient({ outDir: folder, emptyOutDir: false, rolldownOptions: options });
  writeFileSync(`${folder}/NOTICE.txt`, noticesFor(output.flatMap((file) => (file.type === 'chunk' ? Object.keys(file.modules) : []))));
  // it stands in the page
  rmSync(`${folder}/importmap.json`, { force: true });
  cpSync('.cache/pack/resource', `${folder}/resource`, { recursive: true, filter: (file) => !isSpare(file) });
  if (!existsSync(`${folder}/config.js`)) copyFileSync('src/page/config.js', `${folder}/config.js`);
  return folder;
}
