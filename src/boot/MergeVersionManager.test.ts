/*
 * Runs the version manager against a stubbed `fetch` that serves files from a plain object.
 * `manager` sets up the configuration, loads the tables and hands back the manager with the list
 * of requested addresses. The tests then look at the addresses it builds, at its check for newer
 * files and at its fallback when a table can't be read.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { fetchFile, files } from '../engine/resources/files.ts';
import { until } from '../engine/testing.ts';
import { MainData } from './MainData.ts';
import { MergeVersionManager } from './MergeVersionManager.ts';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const BASE = 'https://cdn/resources/v1/';

/**
 * `there` maps paths below `BASE` to contents, without their query; a path it lacks is answered
 * with 404.
 */
async function manager(there: Record<string, string>, repRes = '') {
  const asked: string[] = [];
  vi.stubGlobal('fetch', async (address: string) => {
    asked.push(address);
    const file = there[address.slice(BASE.length).split('?')[0]];
    return new Response(file, { status: file === undefined ? 404 : 200 });
  });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  files.read = fetchFile;
  // Has to stand before `init`, which reads the base address, the version and the overlay's name
  // from here.
  MainData.gameCfg = { resURL: BASE, repRes, version: '12' };
  const versions = new MergeVersionManager('12');
  await until(versions.init());
  return { versions, asked };
}

test('addresses carry the version of their content', async () => {
  const table = JSON.stringify({ 'default.res.json': '1ce1ffe5', state: { 'a.png': '5' }, assets: { supervip: { 'a.png': '71cf634' } } });
  const { versions, asked } = await manager({ 'resource/version.json': table }, '  ');
  // One request only: the overlay name of two blanks is empty once trimmed, so no overlay is asked
  // for.
  expect(asked).toEqual([`${BASE}resource/version.json?t=12`]);
  const cases = [
    ['default.res.json', '?t=1ce1ffe5'],
    ['assets/supervip/a.png', '?t=71cf634'],
    ['state/a.png', '?t=5'],
    ['assets/supervip/a.png?x=1', '&t=71cf634'],
    ['assets/supervip/b.png', '?t=12'],
    ['assets/constructor', '?t=12'],
    ['assets/supervip', '?t=12'],
  ] as const;
  // The version of the game, 12, steps in where the walk through the table ends at nothing or at a
  // folder; 'constructor' is inherited by objects but no entry of their own.
  for (const [path, end] of cases) {
    expect(versions.getVirtualUrl(`${BASE}resource/${path}`)).toBe(`${BASE}resource/${path}${end}`);
  }
});

// The stub looks into `files` at each request, so changing the object after `init` plays a server
// that was updated, or one that fails.
test('other files than those of the table are noticed, a lost line is none', async () => {
  const files: Record<string, string> = { 'resource/version.json': '{"a.png":"1"}' };
  const { versions } = await manager(files);
  expect(await versions.hasOtherFiles()).toBe(false);
  files['resource/version.json'] = '{"a.png":"2"}';
  expect(await versions.hasOtherFiles()).toBe(true);
  delete files['resource/version.json'];
  expect(await versions.hasOtherFiles()).toBe(false);
});

// `BASE` holds "resource" itself, in "resources"; only the part after the base is replaced, and no
// version is added.
test('an overlay points a file elsewhere', async () => {
  const files = { 'overlay/new/new.json': '{"dl_bg_bjt.jpg": "overlay/new/bg.jpg"}' };
  const { versions, asked } = await manager(files, ' new ');
  expect(asked).toContainEqual(expect.stringMatching(/\/v1\/overlay\/new\/new\.json\?t=0\.\d/));
  expect(versions.getVirtualUrl(`${BASE}resource/start/dl_bg_bjt.jpg`)).toBe(`${BASE}overlay/new/bg.jpg`);
});

test.each([{}, { 'resource/version.json': '' }, { 'resource/version.json': '<html>' }])(
  'without a readable table everything has the version of the game', async (files) => {
    const { versions } = await manager(files as Record<string, string>);
    expect(versions.getVirtualUrl('a.png')).toBe('a.png?t=12');
  },
);
