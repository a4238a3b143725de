import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { basename, dirname, relative } from 'node:path';
import { gzipSync } from 'fflate';
import { findSkinClasses } from './classes.ts';
import { Faults } from './faults.ts';
import { listFiles, namedKeys, sourceFiles } from './files.ts';
import { addConfigurations } from './groups.ts';
import { Output } from './Output.ts';
import { Painter } from './Painter.ts';
import { readRecipes } from './recipes.ts';
import { checkSkins, readSkins, writeSkinTypes } from './skins.ts';
import { readTables } from './tables.ts';
import { drawRecipe } from './templates.ts';

const STATE = '.cache/pack.json';
const TYPES = '.cache/skins.d.ts';
const GROUPS = 'resource/groups.json';
const TABLES = 'resource/config/tables';
/** Folders under `resource/` that are sources; what lies elsewhere goes into the pack as it is. */
const SOURCES = ['skins/', 'pictures/', 'clips/', 'skeletons/', 'fonts/', 'sounds/', 'config/tables/', 'groups.json'];

interface State {
  /** Fingerprint of all sources. */
  stamp: string;
  /** Faults that this state of the sources has. */
  faults: string[];
  hashes: Record<string, string>;
}

/** Builds the pack unless it is up to date. Gives the faults of the sources, one line each. */
export async function packIfStale(): Promise<string[]> {
  const state: State = existsSync(STATE) ? JSON.parse(readFileSync(STATE, 'utf8')) : { stamp: '', faults: [], hashes: {} };
  const stamp = stampOf([
    ...sourceFiles(),
    ...listFiles('resource'),
    ...listFiles('tools/pack'),
    'package-lock.json',
  ]);
  if (state.stamp === stamp && existsSync(TYPES)) return state.faults;
  const { faults, hashes } = await build(state.hashes);
  writeFileSync(STATE, JSON.stringify({ stamp, faults, hashes } satisfies State));
  return faults;
}

function stampOf(files: string[]) {
  const hash = createHash('sha1');
  for (const file of files) {
    const { mtimeMs, size } = statSync(file);
    hash.update(`${file} ${mtimeMs} ${size}\n`);
  }
  return hash.digest('hex');
}

async function build(known: Record<string, string>) {
  const faults = new Faults();
  const output = new Output(faults);
  const files = sourceFiles();

  const tables = readTables(TABLES, faults);
  output.add('config/config.bz', gzipSync(Buffer.from(JSON.stringify(tables)), { mtime: 0 }), { file: TABLES, line: 1 });

  const skins = readSkins(listFiles('resource/skins', '.xml'), faults);
  const classes = findSkinClasses(files);
  const named = [...checkSkins(skins, classes, faults), ...namedKeys([...files, ...listFiles(TABLES, '.csv')])];
  const theme = Object.fromEntries([...skins.values()].map(({ name, markup }) => [name, markup]));
  output.addFile('default.thm.json', JSON.stringify({ skins: theme }));
  writeTypes(writeSkinTypes(skins, classes));

  await addPictures(output, faults, tables, named.map(({ key }) => key));
  for (const file of listFiles('resource')) {
    const url = relative('resource', file);
    if (!SOURCES.some((source) => url.startsWith(source))) output.add(url, readFileSync(file), { file, line: 1 });
  }

  for (const { key, place } of named) {
    if (!output.resources.has(key)) faults.add(place, `there is no ${key}: add it to resource/`);
  }
  addConfigurations(output, JSON.parse(readFileSync(GROUPS, 'utf8')), GROUPS, faults);
  return { faults: faults.lines, hashes: output.write(known) };
}

async function addPictures(output: Output, faults: Faults, tables: ReturnType<typeof readTables>, wanted: string[]) {
  const painter = new Painter();
  const pictures: Promise<void>[] = [];
  const recipes = readRecipes({ files: listFiles('resource/pictures', '.csv'), tables, wanted, faults });
  const paint = async (key: string, room: string, svg: string, place: { file: string; line: number }) => {
    const type = key.endsWith('_jpg') ? 'jpg' : 'png';
    try {
      const bytes = await painter.paint(svg, type);
      output.add(`${folderOf(room)}/${key.replace(/_(png|jpg)$/, '')}.${type}`, bytes, place);
    } catch (error) {
      faults.add(place, `${key} can't be drawn: ${(error as Error).message}`);
    }
  };
  for (const [key, { room, recipe }] of recipes) {
    const svg = drawRecipe(recipe);
    if (svg) pictures.push(paint(key, room, svg, recipe.place));
  }
  for (const file of listFiles('resource/pictures', '.svg')) {
    const key = `${basename(file, '.svg')}_png`;
    pictures.push(paint(key, basename(dirname(file)), readFileSync(file, 'utf8'), { file, line: 1 }));
  }
  await Promise.all(pictures);
}

function folderOf(room: string) {
  return room === 'start' ? room : `assets/${room}`;
}

/** Written only when it changed: editors and the type checker watch it. */
function writeTypes(text: string) {
  mkdirSync(dirname(TYPES), { recursive: true });
  if (!existsSync(TYPES) || readFileSync(TYPES, 'utf8') !== text) writeFileSync(TYPES, text);
}
