/*
 * Sends one `HttpRequest` three times against a stubbed `fetch` and compares the events: no
 * connection, an error status, then a reply.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { HttpRequest } from './HttpRequest.ts';
import { HTTP_DONE, HTTP_FAILED } from '../events.ts';
import { tick } from '../testing.ts';

afterEach(() => void vi.unstubAllGlobals());

test('the same request can be sent again after a failure', async () => {
  const replies = [() => Promise.reject(new TypeError('offline')), async () => new Response('?', { status: 502 }),
    async () => new Response('{"s":0}')];
  // Each call takes the next reply from the list.
  const fetch = vi.fn(() => replies.shift()!());
  vi.stubGlobal('fetch', fetch);
  const seen: unknown[] = [];
  const request = new HttpRequest();
  for (const type of [HTTP_DONE, HTTP_FAILED]) request.on(type, ({ data }) => seen.push(type, data));
  request.open('POST', 'http://account/login');
  // Has to follow `open`, which empties the headers.
  request.setHeader('Content-Type', 'text/plain');
  for (let i = 0; i < 3; i++) {
    request.send('p=1');
    await tick();
  }
  // `fetch` resolves for a 502 too; it becomes a failure because `send` throws when `ok` is false.
  expect(seen).toEqual([
    HTTP_FAILED, 'TypeError: offline', HTTP_FAILED, 'Error: 502', HTTP_DONE, '{"s":0}',
  ]);
  expect(fetch).toHaveBeenLastCalledWith('http://account/login',
    { signal: expect.any(AbortSignal), method: 'POST', headers: { 'Content-Type': 'text/plain' }, body: 'p=1' });
});
