/*
 * Runs real jobs against a lock file in a fresh temporary folder: two rivals for one lock, then a
 * lock that a finished process left behind.
 */
import { spawnSync } from 'node:child_process';
import { existsSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { alone } from './alone.ts';

const folder = mkdtempSync(join(tmpdir(), 'alone-'));
const lock = join(folder, 'x.pid');
afterAll(() => rmSync(folder, { recursive: true }));

test('jobs run one after the other, also when one fails', async () => {
  const seen: string[] = [];
  const job = (name: string) => alone(lock, async () => {
    seen.push(`${name} begins`);
    // Gives the other job a chance to cut in; without this pause each would run through in one go
    // and prove nothing.
    await new Promise(setImmediate);
    seen.push(`${name} ends`);
    if (name === 'a') throw new Error(name);
  });
  const [a, b] = await Promise.allSettled([job('a'), job('b')]);
  expect(seen).toEqual(['a begins', 'a ends', 'b begins', 'b ends']);
  expect([a.status, b.status, existsSync(lock)]).toEqual(['rejected', 'fulfilled', false]);
});

test('nobody waits for a process that was ended', async () => {
  // `spawnSync` returns after the child has ended, so its number names a finished process.
  const { pid } = spawnSync(process.execPath, ['-e', '0']);
  writeFileSync(lock, String(pid));
  expect(await alone(lock, async () => 'done')).toBe('done');
});
