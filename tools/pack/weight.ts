/*
 * Adds up the bytes to be loaded before the login, before the first scene and at each window that
 * the code imports late, and sets each sum beside its limit. A load maps files to sizes, so what
 * two sources share counts once when loads are joined. Code sizes come from a build, pictures from
 * the pack, skins and fonts from `.cache`, which has to be filled before `findWaits` runs.
 */
import { readFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { findSkinClasses } from './classes.ts';
import { Code } from './code.ts';
import { listFiles, sourceFiles, textOf } from './files.ts';
import { broughtBy, withParts } from './firstScene.ts';
import { type Load, Pack, sizeOf, totalOf } from './Pack.ts';

const PAGE = 'src/page/main.ts';
const GAME = 'src/game/startGame.ts';
const FEATURES = 'src/game/features.ts';
/** In kB. */
const LIMITS = { login: 490, scene: 1530, window: 250, map: 500 };
/** Windows that are large maps. */
const MAPS = ['ExpeditionMainView', 'FortFriendView', 'FortMainView', 'GunFightSceneView', 'LegionWarSceneView'];

/** Number of the largest files that are told. */
const NAMED = 8;
const SCENES = 'assets/scenes/';
const FIRST_FIELD = 'assets/fields/10001_';
const SKIN_FILES = ['default', 'others'];
const WINDOW = /\bimport\('(\.[^']+)'\)/g;
const SKIN = /skins\.\w+/g;
const TAG = /<(\w+)/g;
const KEY = /\w+_(?:png|jpg|fnt)\b|\w+_(?:mc|db)_\w+/g;
/**
 * Cuts before each line that begins with a word character, so indented lines and closing brackets
 * stay with the statement they belong to. `picturesIn` needs whole statements to tell a constant
 * from other code.
 */
const TOP_LEVEL = /\n(?=\w)/;
const CONSTANT = /^(export )?const /;

/** A moment at which somebody waits for downloads. */
interface Wait {
  name: string;
  kilobytes: number;
  limit: number;
  files: number;
  /** The largest files. */
  largest: string[];
}

/** All such moments: until the login, until the first scene, and at each window. Pictures that only tables name come on top. */
export async function findWaits(): Promise<Wait[]> {
  const code = await Code.build();
  const pack = new Pack();
  const codeOf = (source: string): Load => new Map([...code.neededBy(source)].map((chunk) => [chunk, code.sizeOf(chunk)]));
  const font = (name: string): Load => new Map([[`${name}.woff2`, sizeOf(`.cache/fonts/${name}.woff2`)]]);
  const login = together(codeOf(PAGE), font('start'), pack.files('start', 'version.json'));
  // Includes the login, so the limit for the scene covers everything since the page was opened.
  const scene = together(login, codeOf(GAME), font('text'), pack.files('default', FIRST_FIELD), pack.group('preload'));
  const features = codeOf(FEATURES);
  // what registers classes for skins names them all: those count that a skin places
  const there = new Set([...[GAME, FEATURES].flatMap((source) => [...broughtBy(source)]), ...listFiles('src', 'skinClasses.ts')]);

  // A skin that both files have is taken from the later one.
  const skins = new Map(SKIN_FILES.flatMap((name) => {
    const file: { skins: Record<string, string> } = JSON.parse(readFileSync(`.cache/pack/resource/${name}.thm.json`, 'utf8'));
    return Object.entries(file.skins).map(([skin, markup]) => [skin, { markup }] as const);
  }));
  const classes = findSkinClasses(sourceFiles());
  const picturesOf = (source: string): Load => {
    const own = [...broughtBy(source, there)];
    const names = own.flatMap((file) => textOf(file).match(SKIN) ?? []);
    const markups = [...withParts(names, skins)].map((name) => skins.get(name)!.markup);
    // A tag without a known class stands for the window's own file; the Set below keeps that from
    // counting twice.
    const placed = markups.flatMap((markup) => [...markup.matchAll(TAG)].map(([, tag]) => classes.get(tag)?.file ?? source));
    const texts = [...new Set([...own, ...placed])].filter((file) => !there.has(file)).map(textOf);
    const named = texts.flatMap((text) => text.split(TOP_LEVEL)).map((text) => picturesIn(text, pack));
    const all = together(pack.load(markups.flatMap((markup) => markup.match(KEY) ?? [])), ...named);
    // one page shows at a time
    const [, ...hidden] = [...all].filter(([url]) => url.startsWith(SCENES)).sort(([, a], [, b]) => b - a);
    // The largest scene picture stays as the worst case: of 300, 200 and 90 kB, just the 300
    // count.
    for (const [url] of hidden) all.delete(url);
    return all;
  };
  // Paths are resolved against the importing file, so a window that several files open is one
  // entry, and `FEATURES` can be found by its path.
  const windows = new Set(sourceFiles().flatMap((file) =>
    [...textOf(file).matchAll(WINDOW)].map(([, path]) => join(dirname(file), path))));
  windows.delete(FEATURES);
  return [
    waitOf('until the login', login, LIMITS.login),
    waitOf('until the first scene', scene, LIMITS.scene),
    ...[...windows].map((source) => {
      const name = basename(source, '.ts');
      // What the first scene or the features' code has already brought costs a window nothing.
      const load = new Map([...codeOf(source), ...picturesOf(source)].filter(([file]) => !scene.has(file) && !features.has(file)));
      return waitOf(`for ${name}`, load, MAPS.includes(name) ? LIMITS.map : LIMITS.window);
    }),
  ];
}

function waitOf(name: string, load: Load, limit: number): Wait {
  const files = [...load].sort(([, a], [, b]) => b - a).map(([file, size]) => `${basename(file)} ${Math.round(size / 1000)}`);
  return { name, kilobytes: Math.round(totalOf(load) / 1000), limit, files: files.length, largest: files.slice(0, NAMED) };
}

/** A list of pictures in the code is there to choose from: its largest counts. */
function picturesIn(text: string, pack: Pack): Load {
  const load = pack.load(text.match(KEY) ?? []);
  // A constant with pictures of 80, 50 and 20 kB counts as 80; the same names inside a function
  // count as 150.
  return CONSTANT.test(text) ? new Map([...load].sort(([, a], [, b]) => b - a).slice(0, 1)) : load;
}

const together = (...loads: Load[]): Load => new Map(loads.flatMap((load) => [...load]));
