import { createHash } from 'node:crypto';
import { existsSync, readFileSync, statSync } from 'node:fs';
import { relative } from 'node:path';
import { gzipSync } from 'fflate';
import { alone } from './alone.ts';
import { writeCampaign } from './campaign.ts';
import { findSkinClasses } from './classes.ts';
import { addClips } from './clips.ts';
import { Faults } from './faults.ts';
import { listFiles, namedKeys, sourceFiles, stampOf, writeWhole } from './files.ts';
import { firstScene, partByUse } from './firstScene.ts';
import { addFonts } from './fonts.ts';
import { addConfigurations } from './groups.ts';
import { developIcons } from './icons.ts';
import { Output, type Written } from './Output.ts';
import { Painter } from './Painter.ts';
import { addPictures } from './pictures.ts';
import { readRecipes } from './recipes.ts';
import { addSkeletons } from './skeletons.ts';
import { checkSkins, readSkins, writeSkinTypes } from './skins.ts';
import { addSounds } from './sounds.ts';
import { checkCode } from './texts.ts';
import { writeTextFonts } from './textFonts.ts';
import { checkActivities, checkAmounts, checkReferences, placesOf } from './references.ts';
import { placeOf, type RawTable, readTables, writeTableTypes } from './tables.ts';
import type { Workshop } from './Workshop.ts';

const STATE = '.cache/pack.json';
const SKIN_TYPES = '.cache/skins.d.ts';
const TABLE_TYPES = '.cache/tables.d.ts';
const GROUPS = 'resource/groups.json';
const TABLES = 'resource/config/tables';
/** In "activity_entrance", column "type". */
const SHARED_WINDOW = 1;
/** Folders under `resource/` that are sources; what lies elsewhere goes into the pack as it is. */
const SOURCES = ['skins/', 'pictures/', 'photos/', 'clips/', 'skeletons/', 'fonts/', 'sounds/', 'config/tables/', 'groups.json'];

interface State {
  /** Fingerprint of all sources. */
  stamp: string;
  /** Faults that this state of the sources has. */
  faults: string[];
  files: Written;
}

/** Builds the pack unless it is up to date. Gives the faults of the sources, one line each. */
export function packIfStale(): Promise<string[]> {
  return alone('.cache/pack.pid', packNow);
}

/** Before tests: they read tables and skins as the pack has them. Code alone doesn't change these. */
export async function packWhatIsNewer() {
  const packedAt = existsSync(STATE) ? statSync(STATE).mtimeMs : 0;
  if (!listFiles('resource').some((file) => statSync(file).mtimeMs > packedAt)) return;
  for (const fault of await packIfStale()) console.error(fault);
}

async function packNow() {
  const none: State = { stamp: '', faults: [], files: {} };
  const state: State = { ...none, ...(existsSync(STATE) ? JSON.parse(readFileSync(STATE, 'utf8')) : {}) };
  const stamp = packStamp();
  if (state.stamp === stamp && existsSync(SKIN_TYPES) && existsSync(TABLE_TYPES)) return state.faults;
  if (!state.stamp) console.log('Packing resources for the first time ...');
  const { faults, files } = await build(state.files);
  writeWhole(STATE, JSON.stringify({ stamp, faults, files } satisfies State));
  return faults;
}

/** Changes with whatever the pack is made of. */
export function packStamp() {
  return stampOfAll([
    ...sourceFiles(),
    ...spokenFiles(),
    ...listFiles('resource'),
    ...listFiles('tools/pack'),
    'package-lock.json',
    'vite.config.ts',
  ]);
}

/** Besides the sources of the client and its resources, these hold texts that the player reads. */
function spokenFiles() {
  return ['index.html', ...listFiles('standin', '.ts')];
}

function stampOfAll(files: string[]) {
  return createHash('sha1').update(files.map(stampOf).join('\n')).digest('hex');
}

async function build(known: Written) {
  const faults = new Faults();
  const output = new Output(faults);
  const files = sourceFiles();

  const tables = readTables(TABLES, faults);
  checkReferences(tables, faults);
  checkActivities(files, tables, faults);
  checkAmounts(tables, faults);
  writeCampaign(tables);
  const skins = readSkins(listFiles('resource/skins', '.xml'), faults, tables.i18n_local?.fields);
  const { i18n_local: words, open_system: systems } = tables;
  checkCode(files, {
    text: new Map(Object.entries(words.fields).map(([id, [, text]]) => [Number(id), String(text)])),
    place: placesOf(tables),
    system: new Set(Object.keys(systems.fields).map(Number)),
  }, faults);
  const classes = findSkinClasses(files);
  const named = [
    ...checkSkins(skins, classes, faults), ...namedKeys([...files, ...listFiles(TABLES, '.csv')]), ...eventTabs(tables.activity_entrance),
  ];
  const markups = Object.fromEntries([...skins.values()].map(({ name, markup }) => [name, markup]));
  const { hasSkin, hasTable } = firstScene(skins);
  for (const [index, bundle] of partByUse(tables, hasTable).entries()) {
    const bytes = gzipSync(Buffer.from(JSON.stringify(bundle)), { mtime: 0 });
    output.add(`config/${['config', 'others'][index]}.bz`, bytes, { file: TABLES, line: 1 });
  }
  for (const [index, theme] of partByUse(markups, hasSkin).entries()) {
    output.addFile(`${['default', 'others'][index]}.thm.json`, JSON.stringify({ skins: theme }));
  }
  writeTypes(SKIN_TYPES, writeSkinTypes(skins, classes));
  writeTypes(TABLE_TYPES, writeTableTypes(tables));

  const texts = [...listFiles(TABLES, '.csv'), ...listFiles('resource/pictures', '.csv'), ...listFiles('resource/skins', '.xml'), ...listFiles('resource/start', '.json')];
  await writeTextFonts([...files, ...texts, ...spokenFiles()]);

  const places = new Map(named.map(({ key, place }) => [key, place]));
  const wanted = new Set(places.keys());
  await developIcons(['pictures', 'clips', 'skeletons'].flatMap((folder) => listFiles(`resource/${folder}`, '.csv')));
  const workshop: Workshop = {
    output,
    faults,
    painter: new Painter(),
    wanted,
    recipes: (folder) => readRecipes({ files: listFiles(`resource/${folder}`, '.csv'), tables, wanted, places, faults }),
  };
  await Promise.all([addPictures, addClips, addSkeletons, addFonts, addSounds].map((add) => add(workshop)));
  for (const file of listFiles('resource')) {
    const url = relative('resource', file);
    if (!SOURCES.some((source) => url.startsWith(source))) output.add(url, readFileSync(file), { file, line: 1 });
  }

  for (const { key, place } of named) {
    // clips and skeletons are several files under one name
    const isThere = [key, `${key}_json`, `${key}_ske_bin`].some((name) => output.has(name));
    if (!isThere) faults.add(place, `there is no ${key}: add it to resource/`);
  }
  addConfigurations(output, JSON.parse(readFileSync(GROUPS, 'utf8')), GROUPS, faults);
  return { files: await output.write(known), faults: faults.lines };
}

/** The server names the pictures of the tabs in the window that events share by the numbers of the events. */
function eventTabs({ key, fields }: RawTable) {
  return Object.values(fields).flatMap((row) => (row[key.type] === SHARED_WINDOW && row[key.activity]
    ? String(row[key.activity]).split(';').map((id) => ({ key: `act_tab_${id}_png`, place: placeOf(row) }))
    : []));
}

/** Written only when it changed: editors and the type checker watch it. */
function writeTypes(file: string, text: string) {
  if (!existsSync(file) || readFileSync(file, 'utf8') !== text) writeWhole(file, text);
}
