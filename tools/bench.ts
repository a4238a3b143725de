import { readdirSync } from 'node:fs';
import { build } from 'esbuild';
import { pathToFileURL } from 'node:url';
import { resolve } from 'node:path';

/** One line a figure. Each file in `tools/bench/` measures something of its own. */
export interface Figure {
  name: string;
  value: number;
  unit: string;
}

const wanted = process.argv[2];
const files = readdirSync('tools/bench').filter((name) => name.endsWith('.ts') && name.includes(wanted ?? ''));
for (const file of files) {
  const outfile = resolve('.cache/run/bench', file.replace('.ts', '.mjs'));
  await build({
    entryPoints: [`tools/bench/${file}`],
    outfile,
    bundle: true,
    packages: 'external',
    platform: 'node',
    format: 'esm',
    target: 'node20',
    logLevel: 'error',
    tsconfigRaw: { compilerOptions: { useDefineForClassFields: false, verbatimModuleSyntax: true } },
  });
  const { measure } = (await import(pathToFileURL(outfile).href)) as { measure(): Promise<Figure[]> };
  for (const { name, value, unit } of await measure()) console.log(`${name}: ${value.toPrecision(4)} ${unit}`);
}
process.exit(0);
