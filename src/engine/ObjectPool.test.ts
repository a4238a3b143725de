import { expect, test, vi } from 'vitest';
import { ObjectPool } from './ObjectPool.ts';
import { tick } from './testing.ts';

test('a pool gives back what it got, until nobody has pushed for its countdown', async () => {
  const pool = new ObjectPool<string>(3);
  pool.onDispose = vi.fn();
  pool.push('a');
  pool.push('b');
  expect(pool.pop()).toBe('b');
  await tick();
  await tick();
  pool.push('c');
  await tick();
  await tick();
  expect(pool.length).toBe(2);
  await tick();
  expect(pool.onDispose).toHaveBeenCalledExactlyOnceWith(['a', 'c']);
  expect(pool.pop()).toBeUndefined();
});
