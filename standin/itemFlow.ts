import { ItemEffect } from '../src/core/items/Item.ts';
import { readdirSync, readFileSync } from 'node:fs';
import { type Row, table } from './tables.ts';

/** Where an item comes from and what takes it: columns of tables, rows of settings, files of the stand-in server. */
export interface Flow {
  from: Set<string>;
  to: Set<string>;
}

const TABLES = 'resource/config/tables';
const SERVER = 'standin/game';
/** Resources have ids below this one; their numbers also count other things in tables. */
const FIRST_ITEM = 1000;
const PAIR = /(?<![\d.:])(\d+):\d+(?![\d.:])/g;
/** Columns that hold prices and costs. All other lists of things are awards and goods. */
const COSTS = /module_breach\.item$|\.(price|cost|costnum|consume|spend|upgradeitem|promoteitem|openitem|smeltitem|breakitem|itemcond|costitemplus|open|trueprice|rebuildcost|key)$/;
/** Rows of settings that do. */
const COST_SETTINGS = /cost|price|spend|pay|item$|immediately/i;
/** Columns that name one thing: what something is put together or raised from, and the book that teaches a skill. */
const PARTS = ['fragment', 'equippatchid', 'armspatchid', 'patchid', 'item'];
/** How the server's code names what it gives. */
const GIVEN = [/['`;](\d{4,6}):\d+/g, /\bk: (\d{4,6})\b/g];
/** Events have things of their own, which their code gives and takes. */
const OF_EVENTS = /(?<!\d)4[89]\d\d(?!\d)/g;

/** The whole way of all items, by id. */
export function itemFlow(): Map<number, Flow> {
  const items = table('item_base');
  const flows = new Map(Object.keys(items).map((id) => [Number(id), { from: new Set<string>(), to: new Set<string>() }]));
  const note = (id: unknown, way: keyof Flow, where: string) => Number(id) > FIRST_ITEM && flows.get(Number(id))?.[way].add(where);
  const read = (name: string, id: string, row: Row) => {
    for (const column of PARTS) note(row[column], 'to', `${name}.${column}`);
    for (const [column, cell] of Object.entries(row)) {
      const where = column === 'value' ? `${name}.${id}` : `${name}.${column}`;
      const way = (column === 'value' ? COST_SETTINGS : COSTS).test(where) ? 'to' : 'from';
      for (const [, item] of String(cell).matchAll(PAIR)) note(item, way, where);
    }
  };
  const names = new Set(readdirSync(TABLES).map((file) => file.split('.')[0]));
  names.delete('i18n_local');
  for (const name of names) for (const [id, row] of Object.entries(table(name))) read(name, id, row);
  for (const [id, row] of Object.entries(table('drop_base') as Record<string, Row>)) for (const slot of [1, 2, 3, 4]) note(row[`id${slot}`], 'from', `drop ${id}`);
  // heroes who are there already come as fragments, and pieces are taken apart into theirs
  for (const { fragment } of Object.values(table('hero_base'))) note(fragment, 'from', 'recruits');
  for (const { equippatchid } of Object.values(table('equip_equip'))) note(equippatchid, 'from', 'workshop');
  for (const [id, { effecttype, param }] of Object.entries(items)) {
    if (effecttype) note(id, 'to', 'is used');
    if (effecttype === ItemEffect.boxWithKey) note(String(param).split(',')[0], 'to', `opens ${id}`);
    if (effecttype === ItemEffect.choice) for (const option of String(param).split('|')) note(option.split(',')[1], 'from', `box ${id}`);
  }
  for (const file of readdirSync(SERVER, { recursive: true, encoding: 'utf8' })) {
    if (!file.endsWith('.ts') || file.endsWith('.test.ts')) continue;
    const code = readFileSync(`${SERVER}/${file}`, 'utf8');
    for (const named of GIVEN) for (const [, id] of code.matchAll(named)) note(id, 'from', file);
    for (const [id] of file.startsWith('activities') ? code.matchAll(OF_EVENTS) : []) for (const way of ['from', 'to'] as const) note(id, way, file);
  }
  return flows;
}
