import { expect, test, vi } from 'vitest';
import { tolerate } from './faults.ts';

test('a refusal and a broken line are quiet, a fault in the code is not', async () => {
  const told = vi.spyOn(console, 'error').mockReturnValue(undefined);
  const fault = new TypeError("Cannot read properties of undefined (reading 'loadData')");
  const failures = [{ state: 1203, head: { state: 1203 } }, new TypeError('Failed to fetch'), new Error('offline'), undefined, fault];
  for (const failure of failures) await Promise.reject(failure as Error).catch(tolerate);
  expect(told.mock.calls).toEqual([[fault]]);
});
