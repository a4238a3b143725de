import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { tick } from '../engine/testing.ts';
import { HttpClient } from './HttpClient.ts';
import { MainData } from './MainData.ts';
import { XxteaUtils } from './XxteaUtils.ts';

const sent: [url: string, options: RequestInit][] = [];
let replies: (() => Promise<Response>)[];
const offline = () => Promise.reject(new Error('offline'));
const answer = (text: string) => async () => new Response(text);

beforeEach(() => {
  sent.length = 0;
  replies = [];
  vi.stubGlobal('fetch', (...request: [string, RequestInit]) => {
    sent.push(request);
    return (replies.shift() ?? answer('{"s":0}'))();
  });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  MainData.gameCfg = { accURL: 'http://account', idfa: 'id', channel: '7', version: '12', xxkey: 'k' };
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

function parameters(body: string) {
  const cipher = Buffer.from(decodeURIComponent(body.slice('p='.length)), 'base64');
  return new XxteaUtils().decryptByte(cipher, 'k');
}

test('enciphered requests carry their own parameters first, then what is missing', async () => {
  const callback = vi.fn();
  HttpClient.encryptRequest('http://account/x', { keys: 'a&b =', channel: '', ts: '1' }, callback);
  await tick();
  const body = String(sent[0][1].body);
  expect(body).toMatch(/^p=[\w%]+$/);
  expect(parameters(body)).toBe('keys=a%26b%20%3D&channel=7&ts=1&idfa=id&version=12');
  expect(callback).toHaveBeenCalledWith({ s: 0 }, undefined);
});

test('plain requests are completed too', () => {
  HttpClient.normalRequest('/step', 'cid=7&idfa=x&ts=1');
  HttpClient.normalRequest('/step');
  const body = 'cid=7&idfa=x&ts=1&channel=7&version=12';
  expect(sent[0]).toMatchObject(['http://account/step', { method: 'POST', body }]);
  expect(sent[1][1].body).toMatch(/^idfa=id&channel=7&version=12&ts=\d+$/);
});

test('a request is tried three times with the same body', async () => {
  const callback = vi.fn();
  replies = [offline, offline, answer('{"s":0}'), offline, offline, offline];
  for (const text of ['first', 'second']) {
    new HttpClient().post('/x', text, callback, undefined, text);
    for (let i = 0; i < 3; i++) await tick();
  }
  expect(sent.map(([, { body }]) => body)).toEqual(['first', 'first', 'first', 'second', 'second', 'second']);
  expect(callback.mock.calls).toEqual([[{ s: 0 }, 'first'], [{ state: 500, msg: expect.anything() }, 'second']]);
});

test.each(['', '<html>', 'null'])('the reply "%s" reaches only those who must not wait for ever', async (text) => {
  const callback = vi.fn();
  const noReply = vi.fn();
  replies = [answer(text)];
  new HttpClient().get('/x', callback).noReply = noReply;
  await tick();
  expect(callback).not.toHaveBeenCalled();
  expect(noReply).toHaveBeenCalledOnce();
});
