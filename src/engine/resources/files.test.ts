/*
 * Checks that the time-out of `fetchFile` measures silence and not the whole transfer, with a
 * `fetch` whose body comes in parts.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { advance } from '../testing.ts';
import { fetchFile } from './files.ts';

afterEach(() => vi.unstubAllGlobals());

/** A line that brings a part each `ms`, and after the last one says nothing more. */
function line(parts: number, ms: number, isWhole: boolean) {
  vi.stubGlobal('fetch', async (_address: string, { signal }: RequestInit) => new Response(new ReadableStream({
    async start(body) {
      // A `Response` made by hand knows nothing of the signal, so the abort has to be passed on to
      // its body.
      signal!.addEventListener('abort', () => body.error(new Error(String(signal!.reason))));
      for (let part = 0; part < parts; part++) {
        await advance(ms);
        body.enqueue(new Uint8Array([part]));
      }
      if (isWhole) body.close();
      else await advance(60_000);
    },
  })));
}

test('a slow file comes whole, one that stalls half-way is given up', async () => {
  // 40 seconds in all, but no gap reaches the 15 that end a request.
  line(4, 10_000, true);
  expect([...await fetchFile('slow.bin')]).toEqual([0, 1, 2, 3]);
  line(2, 10, false);
  await expect(fetchFile('stalled.bin')).rejects.toThrow('time-out');
});
