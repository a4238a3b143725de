import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, relative } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { buildClient } from './client.ts';

test.each([
  ['a mistake', 'export const a = 1;\nexport const b = (1;', '2: Expected ")" but found ";"'],
  ['a missing file', '// a comment\nimport "./nowhere.ts";', "2: Could not resolve './nowhere.ts' in "],
])('%s in the sources is told in one line', async (_, source, told) => {
  const folder = mkdtempSync(join(tmpdir(), 'client-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const input = join(folder, 'page.ts');
  writeFileSync(input, source);
  const error = await buildClient({ write: false, chunkImportMap: false, rolldownOptions: { input } }).catch((fault: Error) => fault) as Error;
  expect(error.message).toContain(`${relative('.', input)}:${told}`);
  expect(error.message).not.toContain('\n');
});
