// Runs a TypeScript tool: node tools/run.mjs tools/pack.ts [arguments]
// Node 20 reads no TypeScript, so the file and what it imports of ours is bundled first.
import { build } from 'esbuild';
import { mkdirSync } from 'node:fs';
import { basename, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';

const [file, ...args] = process.argv.slice(2);
mkdirSync('.cache/run', { recursive: true });
const outfile = resolve('.cache/run', `${basename(file, '.ts')}.mjs`);
await build({
  entryPoints: [file],
  outfile,
  bundle: true,
  packages: 'external',
  platform: 'node',
  format: 'esm',
  target: 'node20',
  sourcemap: 'inline',
  logLevel: 'error',
  tsconfigRaw: { compilerOptions: { useDefineForClassFields: false, verbatimModuleSyntax: true } },
});
process.argv = [process.argv[0], file, ...args];
await import(pathToFileURL(outfile));
