/*
 * Runs the resource loader from a configuration through to finished values, with `setFiles` saying
 * which files there are. Before each test the shared configuration is loaded under the root `r/`,
 * so `a.json` is asked for as `r/a.json`. Some tests put in their own `files.read` to decide when
 * and how an answer comes; others spy on it to see the requests. A reset replaces the `resources`
 * object, so tests go through the imported name and keep no instance of their own.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { files } from './files.ts';
import { resources } from './resources.ts';
import { picture, setFiles, tick, until } from '../testing.ts';

/**
 * `gone_json` has an entry here but no file in `FILES`. `icons_json` names its picture before the
 * sheet is loaded, while `bar_json` carries all that its sheet file would say.
 */
const CONFIG = {
  groups: { start: ['login_json', 'bg_png', 'gone_json'], later: ['a_json'] },
  resources: {
    login_json: { url: 'start/login.json', type: 'json' },
    gone_json: { url: 'start/gone.json', type: 'json' },
    bg_png: { url: 'assets/bg.png', type: 'image' },
    icons_json: { url: 'assets/icons.json', type: 'sheet', frames: ['gold_png'] },
    num_fnt: { url: 'fonts/num.fnt', type: 'font' },
    a_json: { url: 'a.json', type: 'json' },
    bar_json: { url: 'assets/bar.json', type: 'sheet', content: { file: 'icons.png', frames: { bar_png: [0, 0, 9, 5] } } },
  },
};
/**
 * There is no `r/assets/bar.json`, so `bar_json` can load only from its content in the
 * configuration.
 */
const FILES = {
  'r/default.res.json': CONFIG,
  'r/start/login.json': { title: '登录' },
  'r/assets/bg.png': picture(720, 1280),
  'r/assets/icons.json': { file: 'icons.png', frames: { gold_png: [2, 4, 48, 40] } },
  'r/assets/icons.png': picture(256, 256),
  'r/fonts/num.fnt': { file: 'num.png', lineHeight: 30, chars: {} },
  'r/fonts/num.png': picture(100, 30),
  'r/a.json': { a: 1 },
};

let warning: ReturnType<typeof vi.spyOn>;
beforeEach(async () => {
  warning = vi.spyOn(console, 'warn').mockImplementation(() => {});
  setFiles(FILES);
  await until(resources.loadConfig('default.res.json', 'r/'));
});
afterEach(() => warning.mockRestore());

test('a group is done when every entry was tried', async () => {
  const onProgress = vi.fn();
  await until(resources.loadGroup('start', { onProgress }));
  // The missing file counts as tried too: its load ends without an exception, so the count still
  // reaches 3 of 3.
  expect(onProgress.mock.calls).toEqual([[1, 3], [2, 3], [3, 3]]);
  expect(resources.get('login_json')).toEqual({ title: '登录' });
  expect(resources.get('bg_png')).toMatchObject({ width: 720, height: 1280, alive: true });
  expect(resources.get('gone_json')).toBeUndefined();
  // A lost file is asked for three times, but the loader warns only after the last try.
  expect(warning).toHaveBeenCalledOnce();
  await expect(resources.loadGroup('nonsense')).rejects.toThrow('nonsense');
});

test('a picture in a sheet is found by its name before and after the sheet is loaded', async () => {
  expect(resources.resolve('gold_png')).toBe('icons_json#gold_png');
  expect(resources.resolve('bg_png')).toBe('bg_png');
  expect(resources.resolve('nothing_png')).toBeUndefined();
  // `gold_png` has no entry of its own. The `frames` of `icons_json` lead to the sheet, which is
  // loaded whole, and then the picture is taken out of it.
  const gold = await until(resources.load('gold_png'));
  expect(gold).toMatchObject({ width: 48, height: 40 });
  expect(resources.get('icons_json#gold_png')).toBe(gold);
  expect(resources.destroy('icons_json')).toBe(true);
  // The picture is an area of the sheet's texture and dies with it.
  expect(gold.alive).toBe(false);
  expect(resources.get('gold_png')).toBeUndefined();
});

test('a sheet that the configuration describes asks for its picture alone', async () => {
  expect(await until(resources.load('bar_json'))).toMatchObject({ frames: { bar_png: { width: 9, height: 5 } } });
  // This entry has no `frames`, so `bar_png` becomes known as a name only while the sheet is made;
  // it can't be asked for before that.
  expect(resources.get('bar_png')).toMatchObject({ width: 9, height: 5 });
});

test('what was destroyed, by its key or by hand, loads again', async () => {
  const first = await until(resources.load('bg_png'));
  expect(resources.destroy('bg_png')).toBe(true);
  expect(resources.destroy('bg_png')).toBe(false);
  const second = await until(resources.load('bg_png'));
  // Destroyed past the loader, the dead texture is still among its values. The next load must
  // notice that it is no longer alive and fetch again.
  second.destroy();
  const third = await until(resources.load('bg_png'));
  expect([first.alive, second.alive, third.alive]).toEqual([false, false, true]);
});

test('requests share a fetch, a failed one can be tried again, and an unknown key is no exception', async () => {
  const read = vi.spyOn(files, 'read');
  const [a, b] = await until(Promise.all([resources.load('a_json'), resources.load('a_json')]));
  expect(a).toBe(b);
  // The second request finds the first still running and gets the same promise.
  expect(read).toHaveBeenCalledOnce();
  expect(await until(resources.load('gone_json'))).toBeUndefined();
  // A failed load leaves neither a value nor a running promise behind, so the next request starts
  // afresh.
  setFiles({ 'r/start/gone.json': 7 });
  expect(await until(resources.load('gone_json'))).toBe(7);
  expect(await until(resources.load('nothing_png'))).toBeUndefined();
});

test('a file that the line loses or cuts off is asked for again, past the cache that may have kept it so', async () => {
  const { read } = files;
  // The first answer fails on the line, the second while it is parsed, since its JSON is cut off.
  // Both count as lost tries; after them the real `read` answers.
  const answers = [() => Promise.reject(new TypeError('offline')), async () => new TextEncoder().encode('{"a":')];
  const caches: unknown[] = [];
  files.read = (address, options) => {
    caches.push(options?.cache);
    return answers.shift()?.() ?? read(address);
  };
  expect(await until(resources.load('a_json'))).toEqual({ a: 1 });
  expect(caches).toEqual(['default', 'reload', 'reload']);
});

test('few loads run side by side, and those that a screen waits for go first', async () => {
  const begun: string[] = [];
  const finish: (() => void)[] = [];
  // Each read stays open until its `finish` is called, so the test decides when a place becomes
  // free. "0" is valid JSON, so no load fails and is asked for again.
  files.read = (address) => new Promise((resolve) => {
    begun.push(address);
    finish.push(() => resolve(new TextEncoder().encode('0')));
  });
  resources.maxLoads = 1;
  const keys = ['x', 'y', 'z'];
  for (const key of keys) resources.addResource(key, 'json', key);
  resources.createGroup('ahead', keys);
  // `x` takes the only place at once, within this call; `y` and `z` wait with priority 0.
  void resources.loadGroup('ahead');
  void resources.load('login_json');
  // `z` is waiting already, so this only raises its priority and adds no second load.
  void resources.load('z');
  for (let i = 0; i < 4; i++) {
    await tick();
    expect(begun).toHaveLength(i + 1);
    finish[i]();
  }
  // `z` and `login_json` now have the same priority, and among equals the one that has waited
  // longer goes first. `z` queued up with its group, so it comes before `login_json`, and `y`
  // comes last.
  expect(begun).toEqual(['r/x', 'r/z', 'r/start/login.json', 'r/y']);
});

test('every address goes through the version controller, which is prepared once', async () => {
  const read = vi.spyOn(files, 'read');
  const versions = { init: vi.fn(async () => {}), getVirtualUrl: (url: string) => `${url}?t=5` };
  resources.versions = versions;
  await until(Promise.all([resources.load('num_fnt'), resources.load('a_json')]));
  // Both loads start before `init` is done; they must share one preparation and wait for it.
  expect(versions.init).toHaveBeenCalledOnce();
  // Sorted because the two loads run side by side and their order is not what counts here. The
  // font's picture, named only inside the font file, gets its version too.
  expect(read.mock.calls.map(([address]) => address).toSorted()).toEqual(
    ['r/a.json?t=5', 'r/fonts/num.fnt?t=5', 'r/fonts/num.png?t=5']);
  expect(resources.get('num_fnt')).toMatchObject({ lineHeight: 30, texture: { width: 100 } });
});

test('pictures come as WebP where the host shows it, but not what has taken their place', async () => {
  const config = { webp: true, groups: {}, resources: { a_png: { url: 'a.png', type: 'image' }, b_jpg: { url: 'b.jpg', type: 'image' } } };
  setFiles({ 'w/c.json': config, 'w/a.webp': picture(4, 4), 'o/b.jpg': picture(8, 8), 'r/assets/bg.png': picture(720, 1280) });
  vi.spyOn(files, 'showsWebp').mockResolvedValue(true);
  // `b.jpg` is sent to another address, which no longer starts with its own and so keeps its
  // ending. For `w/a.png` the query becomes `t=a.png`, which shows that only the ending of the
  // path changes.
  resources.versions = { init: async () => {}, getVirtualUrl: (url) => (url === 'w/b.jpg' ? 'o/b.jpg' : `${url}?t=${url.slice(2)}`) };
  const read = vi.spyOn(files, 'read');
  await until(resources.loadConfig('c.json', 'w/'));
  const pictures = await until(Promise.all(['a_png', 'b_jpg', 'bg_png'].map((key) => resources.load(key))));
  // `bg_png` comes from the earlier configuration, whose root `r/` promises no WebP, so it is read
  // as PNG.
  expect(pictures.map((texture) => texture?.width)).toEqual([4, 8, 720]);
  expect(read).toHaveBeenCalledWith('w/a.webp?t=a.png', expect.anything());
});

test('a picture is as wide on the stage as the configuration says, however many pixels it has; words need no file', async () => {
  const words = { width: 320, height: 90, size: 60, colours: ['#ffffff'], outline: '#000000', thick: 4, lines: [['节日', 160, 60]] };
  const config = { groups: {}, resources: { a_png: { url: 'a.png', type: 'image', width: 400 }, b_png: { url: '', type: 'words', content: words } } };
  setFiles({ 'w/c.json': config, 'w/a.png': picture(100, 50) });
  await until(resources.loadConfig('c.json', 'w/'));
  const pictures = await until(Promise.all(['a_png', 'b_png'].map((key) => resources.load(key))));
  // 100 by 50 pixels shown 400 wide are scaled by 4, which makes the height 200.
  expect(pictures.map((texture) => [texture?.width, texture?.height])).toEqual([[400, 200], [320, 90]]);
});

test('a later configuration counts more, also when its file arrives first', async () => {
  const later = { groups: {}, resources: { a_json: { url: 'b.json', type: 'json' } } };
  setFiles({ ...FILES, 'r/late.json': later, 'r/b.json': { b: 2 } });
  const { read } = files;
  files.read = async (address) => {
    // Holds the first file back so that the later one arrives before it. Entries are still added
    // in the order of the calls, so `a_json` ends up at `b.json`.
    if (address === 'r/default.res.json') await new Promise((resolve) => { setImmediate(resolve); });
    return read(address);
  };
  await until(Promise.all([
    resources.loadConfig('default.res.json', 'r/'),
    resources.loadConfig('late.json', 'r/'),
  ]));
  expect(await until(resources.load('a_json'))).toEqual({ b: 2 });
  await expect(until(resources.loadConfig('missing.json', 'r/'))).rejects.toThrow('404');
  // A configuration that failed rejects for its own caller but must not block those that are
  // loaded after it.
  await until(resources.loadConfig('late.json', 'r/'));
});
