import { mkdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';

/** No job takes as long: the number of its process belongs to another one by now. */
const LONGEST = 600_000;

/** Runs a job while no other process runs one under the same lock; others wait for their turn. */
export async function alone<T>(lock: string, job: () => Promise<T>): Promise<T> {
  mkdirSync(dirname(lock), { recursive: true });
  while (!take(lock)) await pause(50);
  try {
    return await job();
  } finally {
    rmSync(lock, { force: true });
  }
}

function take(lock: string) {
  try {
    writeFileSync(lock, String(process.pid), { flag: 'wx' });
    return true;
  } catch {
    if (isLeft(lock)) rmSync(lock, { force: true });
    return false;
  }
}

/** Whether the process that took the lock was ended in mid-work. */
function isLeft(lock: string) {
  try {
    const owner = Number(readFileSync(lock, 'utf8'));
    if (Date.now() - statSync(lock).mtimeMs > LONGEST) return true;
    // 0 asks whether it is there; its number may not be written yet
    return owner > 0 && !process.kill(owner, 0);
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'ESRCH';
  }
}
