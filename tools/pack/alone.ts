import { mkdirSync, rmSync, statSync } from 'node:fs';
import { dirname } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';

/** A lock as old as this was left behind by a process that died. */
const LONGEST = 120_000;

/** Runs a job while no other process runs one under the same lock; others wait for their turn. */
export async function alone<T>(lock: string, job: () => Promise<T>): Promise<T> {
  mkdirSync(dirname(lock), { recursive: true });
  while (!take(lock)) await pause(50);
  try {
    return await job();
  } finally {
    rmSync(lock, { recursive: true, force: true });
  }
}

function take(lock: string) {
  try {
    mkdirSync(lock);
    return true;
  } catch {
    const age = Date.now() - (statSync(lock, { throwIfNoEntry: false })?.mtimeMs ?? Date.now());
    if (age > LONGEST) rmSync(lock, { recursive: true, force: true });
    return false;
  }
}
