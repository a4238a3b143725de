// Runs a TypeScript tool: node tools/run.mjs tools/pack.ts [arguments]
// Node 20 reads no TypeScript, so the file and what it imports of ours is bundled first.
import { build } from 'esbuild';
import { renameSync } from 'node:fs';
import { basename, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';

const [file, ...args] = process.argv.slice(2);
const outfile = resolve('.cache/run', `${basename(file, '.ts')}.mjs`);
// the same tool may run several times at once: it is there whole or not at all
const fresh = `${outfile}.${process.pid}`;
await build({
  entryPoints: [file],
  outfile: fresh,
  bundle: true,
  packages: 'external',
  platform: 'node',
  format: 'esm',
  target: 'node20',
  sourcemap: 'inline',
  logLevel: 'error',
  tsconfigRaw: { compilerOptions: { useDefineForClassFields: false, verbatimModuleSyntax: true } },
});
renameSync(fresh, outfile);
// PixiJS, which the game's own code brings along, reads it while it is imported; Node has none before version 21
globalThis.navigator ??= { userAgent: 'node' };
process.argv = [process.argv[0], file, ...args];
await import(pathToFileURL(outfile)).catch((error) => {
  // a misspelt option, or a mistake in the client's sources: what is wrong says more than the way to it
  if (!/^ERR_(PARSE_ARGS|SOURCES)/.test(error?.code)) throw error;
  console.error(error.message);
  process.exit(1);
});
