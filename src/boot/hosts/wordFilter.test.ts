import { afterEach, expect, test, vi } from 'vitest';
import { tick } from '../../engine/testing.ts';
import { MainData } from '../MainData.ts';
import { MD5 } from './MD5.ts';
import { filterByService, mask } from './wordFilter.ts';

afterEach(() => void vi.unstubAllGlobals());

test.each([
  ['', 'd41d8cd98f00b204e9800998ecf8427e'],
  ['message digest', 'f96b697d7cb7938d525a2f31aaf161d0'],
  ['1234567890'.repeat(8), '57edf4a22be3c955ac49da2e2107b67a'],
  ['中国', 'c13dceabcb143acd6c9298265d618a9f'],
])('digest of "%s"', (text, digest) => {
  expect(new MD5().hex_md5(text)).toBe(digest);
});

test('a reply masks its ranges', () => {
  expect(mask('abcdef', { '1:3': '' })).toBe('a**def');
  expect(mask('abcdef', { '0:2': '', '4:9': '' })).toBe('**cd**');
  expect(mask('abcdef', { state: 500, msg: 'Error: offline' })).toBe('abcdef');
});

test('two texts at once each come back as themselves, signed before they are encoded', async () => {
  const asked: URL[] = [];
  vi.stubGlobal('fetch', async (address: string) => {
    asked.push(new URL(address));
    return new Response('{"0:1":""}');
  });
  MainData.gameCfg = { adapter: { wordFilterURL: 'http://words', wordFilterSalt: 'salt' } };
  const callback = vi.fn();
  filterByService({ content: 'a b&c', callback });
  filterByService({ content: 'xyz', callback });
  await tick();
  expect(callback.mock.calls.flat()).toEqual(['* b&c', '*yz']);
  expect(asked[0].searchParams.get('toCheck')).toBe('a b&c');
  expect(asked[0].searchParams.get('sig')).toBe(new MD5().hex_md5('salta b&c'));
});
