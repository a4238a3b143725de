import { copyFileSync, cpSync, existsSync, readFileSync, writeFileSync } from 'node:fs';
import { build, type Rolldown } from 'vite';

/** Builds the client with all that it needs, for any static file server. Settings that are filled in stay. `options` are for tests, which look inside. */
export async function buildDist(folder = 'dist', options: Rolldown.InputOptions & { output?: Rolldown.OutputOptions } = {}): Promise<string> {
  const config = `${folder}/config.js`;
  const settings = readFileSync(existsSync(config) ? config : 'src/page/config.js');
  await build({ logLevel: 'error', build: { outDir: folder, emptyOutDir: true, rolldownOptions: options } });
  cpSync('.cache/pack/resource', `${folder}/resource`, { recursive: true });
  writeFileSync(config, settings);
  // the licences of the pictures and the font ask that players get it too
  copyFileSync('NOTICE', `${folder}/NOTICE.txt`);
  return folder;
}
