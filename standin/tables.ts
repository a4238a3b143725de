import { readFileSync } from 'node:fs';
import { gunzipSync } from 'fflate';
import { parse } from '../src/core/tables/parseTables.ts';

type Cell = string | number;
export type Row = Record<string, Cell>;
interface RawTable {
  key: Record<string, number>;
  fields: Record<string, Cell[]>;
}

let raw: Record<string, RawTable> | undefined;
const tables = new Map<string, Record<string, Row>>();

/** Of the first scene, or all others. */
const bundle = (file: string): Record<string, RawTable> =>
  JSON.parse(Buffer.from(gunzipSync(readFileSync(`.cache/pack/resource/config/${file}.bz`))).toString());

function find(name: string): RawTable {
  raw ??= { ...bundle('config'), ...bundle('others') };
  const table = raw[name];
  if (!table) throw new Error(`There is no table "${name}" in the pack`);
  return table;
}

/** The rows of a table by id, as the client has them. */
export function table<Name extends keyof Tables>(name: Name): Record<string, Tables[Name]>;
export function table(name: string): Record<string, Row>;
export function table(name: string): Record<string, Row> {
  let rows = tables.get(name);
  if (!rows) {
    const { key, fields } = find(name);
    const columns = Object.entries(key);
    const read = (cells: Cell[]) => Object.fromEntries(columns.map(([field, index]) => [field, cells[index]]));
    rows = Object.fromEntries(Object.entries(fields).map(([id, cells]) => [id, read(cells)]));
    tables.set(name, rows);
  }
  return rows;
}

/** Some tables as the client's own code reads them. */
export const clientTables = (names: readonly (keyof Tables)[]) => parse(Object.fromEntries(names.map((name) => [name, find(name)])));

/** A value of a settings table, such as `setting('fight_init', 'atkTime')`. */
export function setting(name: string, id: string): Cell | undefined {
  return find(name).fields[id]?.[1];
}
