/*
 * Runs the steps of the pack tool on small inputs and compares what they give and which faults
 * they tell. Most tests write their input into a temporary folder, pass one `Faults` through the
 * functions under test, and compare its lines as a whole, so the wording and the order of messages
 * both count. `files` and `told` belong together: the folder names that one makes are what the
 * other strips. The last test reads the game's own tables by a relative path, so it has to run
 * from the project's root.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import type { SkinClass } from './classes.ts';
import { Faults } from './faults.ts';
import { movesOf, wheelsOf } from './moves.ts';
import { Output } from './Output.ts';
import { readRecipes } from './recipes.ts';
import { checkReferences } from './references.ts';
import { checkSkins, readSkins, writeSkinTypes } from './skins.ts';
import { placeOf, readTables } from './tables.ts';
import { checkCode } from './texts.ts';

const root = mkdtempSync(join(tmpdir(), 'pack-'));
afterAll(() => rmSync(root, { recursive: true }));

/** Writes files into a folder of their own and gives their paths. */
function files(contents: Record<string, string>) {
  // `mkdtempSync` adds six characters to the "x", and `told` looks for just that form, so a new
  // prefix has to change there too. A folder for each call keeps tables of the same name apart,
  // since `readTables` takes in a whole folder.
  const folder = mkdtempSync(join(root, 'x'));
  return {
    folder,
    paths: Object.entries(contents).map(([name, text]) => {
      writeFileSync(join(folder, name), text);
      return join(folder, name);
    }),
  };
}

/** Faults without the folder. */
function told(faults: Faults) {
  // Turns "/tmp/pack-Ab12Cd/xQw34Er/x_base.csv:4" into "x_base.csv:4". One message can hold two
  // paths, as for an id that is taken, hence all matches are replaced.
  return faults.lines.map((line) => line.replaceAll(/\S*\/x\w{6}\//g, ''));
}

test('a column of numbers holds numbers, a list stays text', () => {
  const { folder } = files({
    'item_base.csv': 'id:text,name,price,cost:text,tags:text,\n# a comment\n7,"a, ""b""",10,2:5,3,why\n0012,c,,4,,\n',
    'fight_init.csv': 'id,value\natkTime,500\nrule,a\\nb\n',
    'i18n_local.one.csv': 'id,text\n1,a\\nb\n',
    'i18n_local.two.csv': 'id,text\n2,7\n',
  });
  const faults = new Faults();
  const tables = readTables(folder, faults);
  expect(faults.lines).toEqual([]);
  // The empty price becomes 0, so that its column holds nothing but numbers, while `cost` and
  // `tags` are marked as text and keep "4" a string. Ids stay text as well, or "0012" would lose
  // its zeros. "why" stands under a header without a name: it stays in the row, but `key` has no
  // entry for it.
  expect(tables.item_base).toEqual({
    key: { id: 0, name: 1, price: 2, cost: 3, tags: 4 },
    fields: { 7: ['7', 'a, "b"', 10, '2:5', '3', 'why'], '0012': ['0012', 'c', 0, '4', '', ''] },
  });
  expect(tables.fight_init.fields).toEqual({ atkTime: ['atkTime', '500'], rule: ['rule', 'a\nb'] });
  // Both files go into one table, named by what stands before the first dot. The 7 is the sole
  // text of its file and still comes out as a string.
  expect(tables.i18n_local.fields).toEqual({ 1: ['1', 'a\nb'], 2: ['2', '7'] });
});

test('a word among numbers is a fault, and leaves the column one of numbers', () => {
  const { folder } = files({ 'x_base.csv': 'id,a,cost:text,icon\n1,6,2:5,a_png\n2,six,2:five,b_pgn\n3,7,3:5;4:1,c_png\n', 'x_base.more.csv': 'id,b\n4,6\n' });
  const faults = new Faults();
  // "six" gives way to 0, so whoever reads the column still gets a number; the two other odd cells
  // keep what they hold.
  expect(readTables(folder, faults).x_base.fields[2]).toEqual([2, 0, '2:five', 'b_pgn']);
  expect(told(faults)).toEqual([
    'x_base.more.csv:1: x_base.csv has no column "b"',
    'x_base.csv:3: a: "six" is no number, as others of the column are; one of texts is "a:text"',
    'x_base.csv:3: cost: "2:five" holds a word, others of the column only numbers',
    'x_base.csv:3: icon: "b_pgn" names no picture or clip, as others of the column do',
  ]);
});

test('a broken row is named with its line, the others stay', () => {
  const { folder } = files({ 'x_base.csv': 'id,a\n1,"two\nlines"\n2\n1,again\n,none\n3,"open\n' });
  const faults = new Faults();
  expect(Object.keys(readTables(folder, faults).x_base.fields)).toEqual(['1']);
  expect(told(faults)).toEqual([
    'x_base.csv:7: a quote is never closed',
    'x_base.csv:4: 1 cells in place of 2',
    'x_base.csv:5: id 1 is taken: x_base.csv:2',
    'x_base.csv:6: a row without id',
  ]);
});

/**
 * An attribute with `undefined` takes any value, one with a list just those words. `Odd` has no
 * properties known at all, so its `any="1"` below must pass without a fault.
 */
const classes = new Map<string, SkinClass>(
  Object.entries({ Label: { text: undefined, size: undefined, align: ['left', 'right'] }, Group: { width: undefined }, Odd: undefined }).map(([name, properties]) => [
    name,
    { name, file: `src/engine/${name}.ts`, bases: [], properties: properties && new Map<string, string[] | undefined>(Object.entries(properties)) },
  ]),
);

test('skins: every slip is named with its line, and parts get types', () => {
  const { paths } = files({
    'GoodSkin.xml': `<Skin width="9" states="up,down">
      <Group id="grp"><Label id="lab" size.down="3" text="{name}"/></Group>
      <Odd id="odd" any="1"/>
    </Skin>`,
    'BadSkin.xml': `<Skin>
      <Labl/>
      <Label
        siz="3"/>
      <Label size.off="2"/>
      <Odd source="x_png" id="a"/>
      <Odd skinName="skins.No" id="a"/>
      <Label text="@7"/><Label text="@8"/>
      <Label align="left"/><Label align="lfet"/>
    </Skin>`,
    'OpenSkin.xml': '<Skin>\n<Group>\n</Skin>',
  });
  const faults = new Faults();
  const skins = readSkins(paths, faults, { 7: [7, '确定'] });
  expect(skins.get('skins.BadSkin')!.markup).toContain('text="确定"');
  const keys = checkSkins(skins, classes, faults);
  expect(told(faults)).toEqual([
    'BadSkin.xml:8: there is no text 8',
    'OpenSkin.xml:3: </Skin> closes nothing',
    'BadSkin.xml:2: unknown component <Labl>',
    'BadSkin.xml:3: <Label> has no attribute "siz"',
    'BadSkin.xml:5: unknown state "off": the skin has no such one',
    'BadSkin.xml:7: unknown skin "skins.No"',
    'BadSkin.xml:7: id "a" comes twice',
    'BadSkin.xml:9: <Label> has no align "lfet", but left, right',
  ]);
  // Whether a picture exists is not judged here: its key is handed back with its place.
  expect(keys.map(({ key, place }) => `${key} ${place.line}`)).toEqual(['x_png 6']);
  const types = writeSkinTypes(skins, classes).split('\n').map((line) => line.trim());
  expect(types.slice(types.indexOf('interface GoodSkin {') + 1).slice(0, 2)).toEqual([
    "grp: import('../src/engine/Group.ts').Group;",
    "lab: import('../src/engine/Label.ts').Label;",
  ]);
});

test('one recipe line makes a family', () => {
  const { paths } = files({
    'room.csv': [
      'q{1..2}_png, frame, 9x9, , quality=$1',
      '{a|b}_{t.pic}_png, none, 9x9',
      'hero*_png, item, 9x9, tank|apc, text=@$1!',
      'hero3_png, item, 8x8, jeep',
      'z_png, none, 9',
      'y_png, item, 9x9, no-such-icon',
    ].join('\n'),
  });
  const faults = new Faults();
  // The "x" that comes twice in `pic` must give one choice: two letters times x and y make four
  // names.
  const tables = { t: { key: { id: 0, pic: 1 }, fields: { 1: ['1', 'x'], 2: ['2', 'x'], 3: ['3', 'y'] } }, i18n_local: { key: {}, fields: { 4: ['4', '坦克'], 5: ['5', ''] } } };
  const heroes = ['hero3_png', 'hero4_png', 'hero5_png'];
  const recipes = readRecipes({ files: paths, tables, wanted: [...heroes, 'villain_png'], faults });
  // Lines with "*" wait until all others are written out, so the heroes come last and `hero3_png`
  // keeps the line of its own. `villain_png` fits no pattern and is passed over without a fault.
  expect([...recipes.keys()]).toEqual([
    'q1_png', 'q2_png', 'a_x_png', 'a_y_png', 'b_x_png', 'b_y_png', 'hero3_png', 'hero4_png', 'hero5_png',
  ]);
  expect(recipes.get('q2_png')!.recipe.quality()).toBe('#5fae57');
  // The number in the name picks the icon: 4 % 2 = 0 takes "tank", 5 % 2 = 1 takes "apc".
  expect(heroes.map((name) => recipes.get(name)!.recipe.icon)).toEqual(['jeep', 'tank', 'apc']);
  expect(recipes.get('hero4_png')!.recipe.text('text')).toBe('坦克!');
  expect(told(faults)).toEqual([
    'room.csv:5: z_png: size "9" is not of the form 96x96',
    'room.csv:6: there is no icon no-such-icon',
  ]);
});

test('a text, a place or a system that the code names must be there', () => {
  const { paths } = files({
    'A.ts': "const Text = {\n  title: 1, // not 5\n  rows: [2, 3],\n};\nshow(4);\ni18n(6);\n",
    'B.ts': 'const CLAIM = 7;\nconst Route = { shop: 1, bag: 8 };\ni18n(CLAIM, 9);\nroute(Route.bag);\nroute(Route.shop);\nroute(id);\ncheckSystemOpen(5);\ni18n(2, 3);\ni18n(2);\n',
  });
  const faults = new Faults();
  checkCode(paths, { text: new Map([[1, ''], [2, '还有 {0}']]), place: new Set([1]), system: new Set([1]) }, faults);
  expect(told(faults)).toEqual([
    'A.ts:1: there is no text 3', 'A.ts:6: there is no text 6',
    'B.ts:3: there is no text 7', 'B.ts:4: there is no place 8', 'B.ts:7: there is no system 5', 'B.ts:9: text 2 wants a value for its {0}',
  ]);
});

test('a picture is made again when its source has changed or its file is gone, and one that can not be is named', async () => {
  const { folder } = files({});
  const make = vi.fn(async () => Buffer.from('drawn'));
  // Each call stands for a new run of the tool: a fresh `Output` on the same folder, which knows
  // of earlier runs just what `known` tells it.
  const write = async (source: string, known = {}, maker = make) => {
    const faults = new Faults();
    const output = new Output(faults, folder);
    output.add('a/b.png', { source, make: maker }, { file: 'a.csv', line: 3 });
    return { written: await output.write(known), faults };
  };
  const { written } = await write('1');
  expect(readFileSync(join(folder, 'a/b.png'), 'utf8')).toBe('drawn');
  await write('1', written);
  expect(make).toHaveBeenCalledTimes(1);
  await write('2', written);
  // `written` still holds the source "1" of the first run, so nothing but the missing file can
  // bring the third drawing.
  rmSync(join(folder, 'a/b.png'));
  await write('1', written);
  expect(make).toHaveBeenCalledTimes(3);
  // The rejected promise must end as a fault at the place given to `add`, not as a rejection of
  // `write`.
  const broken = await write('3', written, vi.fn(() => Promise.reject(new Error('no such font'))));
  expect(told(broken.faults)).toEqual(["a.csv:3: a/b.png can't be made: no such font"]);
});

test('keys of equal pictures share their files, but not with those of the login', async () => {
  const { folder } = files({});
  const output = new Output(new Faults(), folder);
  const picture = (source: string, webp = source) => {
    const made = (content: string) => ({ source: content, make: async () => Buffer.from(content) });
    return { webp: made(webp), plain: made(source) };
  };
  const place = { file: 'a.csv', line: 1 };
  for (const [url, source] of [['assets/a.png', 'tank'], ['assets/b.png', 'tank'], ['start/c.png', 'tank'], ['assets/d.png', 'jeep']]) {
    output.addPicture(url, picture(source), place);
  }
  const urls = [...output.resources].map(([key, { url }]) => `${key} ${url}`);
  // Equal content lets b use the file of a. The same tank under "start" keeps a file of its own.
  expect(urls).toEqual(['a_png assets/a.png', 'b_png assets/a.png', 'c_png start/c.png', 'd_png assets/d.png']);
  expect(Object.keys(await output.write({}))).not.toContain('assets/b.webp');
  // both forms of a picture have one version, which changes with what players load
  const versions = () => JSON.parse(readFileSync(join(folder, 'version.json'), 'utf8'));
  // Has to be read before the second `Output` writes, which replaces `version.json` in the same
  // folder.
  const before = versions();
  expect(Object.keys(before.assets)).toEqual(['a.png', 'd.png']);
  const later = new Output(new Faults(), folder);
  // Just the webp differs here, the plain form is still "tank", and yet the version must change.
  later.addPicture('assets/a.png', picture('tank', 'a smaller tank'), place);
  await later.write({});
  expect(versions().assets['a.png']).not.toBe(before.assets['a.png']);
});

test('wheels turn while a machine drives; legs that are tracks do not swing', () => {
  const parts = new Set(['left', 'right', 'top']);
  const driven = movesOf(parts, false, ['left']);
  expect(new Set(driven.walk.shown?.[wheelsOf('left')].map(([, picture]) => picture))).toEqual(new Set([-1, 0, 1]));
  expect(driven.walk.bones.left).toBeUndefined();
  expect(driven.idle.shown).toBeUndefined();
  // The same parts without wheels: it shows that the missing swing above comes from the list of
  // wheels.
  expect(movesOf(parts, false, []).walk.bones.left.rotation).toBeDefined();
});

test('a cell that names what isn’t there is a fault, with the file and line of its row', () => {
  const faults = new Faults();
  const tables = readTables('resource/config/tables', faults);
  // Changes the row itself, which the later check reads again and by which `placeOf` finds its
  // line. It takes the last row whose cell is neither empty nor 0; if a column has none, the test
  // throws.
  const spoil = (name: string, field: string, change: (cell: string) => string) => {
    const { key, fields } = tables[name];
    const cells = Object.values(fields).findLast((row) => row[key[field]])!;
    cells[key[field]] = change(String(cells[key[field]]));
    return placeOf(cells);
  };
  // The tables must pass untouched first, or the faults below could not be put down to the spoiled
  // cells.
  checkReferences(tables, faults);
  expect(faults.lines).toEqual([]);
  // The cells reach different rules of `checkReferences`: pairs such as "987654:1" by the column's
  // name, `skin` and `copy` by the list of rows, `value` by the type beside it, `trigger` by the
  // kinds in the code, `linked` by the places.
  const places = [
    spoil('mission_daily', 'reward', (cell) => `${cell};987654:1`),
    spoil('hero_base', 'skin', () => '987654'),
    spoil('skill_effect', 'value', () => '1,987654'),
    spoil('skill_buff', 'type', () => '987654'),
    spoil('skill_effect', 'trigger', () => '987654'),
    spoil('item_base', 'linked', () => '101;987654'),
    spoil('dragon_foreshow', 'copy', () => '987654'),
    spoil('hero_level', 'addattr', (cell) => `987654:1;${cell}`),
  ];
  checkReferences(tables, faults);
  // Other faults may come along, such as a buff that no row names any more, so each place is
  // looked for among them. The pattern needs the wrong number at the very end of a message.
  for (const { file, line } of places) expect(faults.lines).toContainEqual(expect.stringMatching(new RegExp(`^${file}:${line}: .*987654$`)));
});
