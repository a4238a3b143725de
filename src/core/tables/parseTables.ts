import type { Config } from './TableReader.ts';

type Cell = string | number;
type Row = Record<string, Cell>;

/** A table as the bundle holds it. */
export interface RawConfigTable {
  /** Column by field name; an empty text where the field has none. */
  key: Record<string, number | string | undefined>;
  /** Cells by row id. */
  fields: Record<string, Cell[] | null>;
}
type Parser = (table: RawConfigTable) => unknown;

/** The value of a settings table's row. */
const VALUE = 1;

/** Rows by id. Each is built when it is first read: a player sees few of them. */
class Rows extends Map<number | string, Row | undefined> {
  readonly #cells = new Map<number | string, Cell[]>();
  readonly #columns: [field: string, column: number | string][];

  constructor({ key, fields }: RawConfigTable, private readonly skipsEmpty: boolean) {
    super();
    this.#columns = Object.entries(key).filter((entry): entry is [string, number | string] => (entry[1] ?? '') !== '');
    for (const [id, cells] of Object.entries(fields)) {
      const number = Number(id);
      const rowId = Number.isNaN(number) ? id : number;
      this.set(rowId, undefined);
      this.#cells.set(rowId, cells ?? []);
    }
  }

  override get(id: number | string): Row | undefined {
    const cells = this.#cells.get(id);
    if (cells) {
      this.#cells.delete(id);
      this.set(id, this.#build(cells));
    }
    return super.get(id);
  }

  override *entries(): MapIterator<[number | string, Row | undefined]> {
    for (const id of this.keys()) yield [id, this.get(id)];
  }

  override *values(): MapIterator<Row | undefined> {
    for (const id of this.keys()) yield this.get(id);
  }

  override forEach(callback: (row: Row | undefined, id: number | string, rows: Rows) => void, owner?: unknown) {
    for (const [id, row] of this) callback.call(owner, row, id, this);
  }

  override [Symbol.iterator]() {
    return this.entries();
  }

  #build(cells: readonly Cell[]) {
    const row: Row = {};
    for (const [field, column] of this.#columns) {
      const cell = cells[Number(column)];
      if (cell !== undefined && !(this.skipsEmpty && cell === '')) row[field] = cell;
    }
    return row;
  }
}

const normalParse: Parser = (table) => new Rows(table, false);
/** Fields with an empty cell are missing. */
const dropParse: Parser = (table) => new Rows(table, true);

/** Settings and texts: a single value by its name. */
const initParse: Parser = ({ fields }) =>
  Object.fromEntries(Object.entries(fields).filter(([, cells]) => cells).map(([id, cells]) => [id, cells![VALUE]]));

const parseMapping: Readonly<Record<string, Parser>> = { i18n_local: initParse, drop_base: dropParse };

export function CSV2JSON(name: string, table: RawConfigTable, config: Config): void {
  const parser = name.includes('_init') ? initParse : (parseMapping[name] ?? normalParse);
  config[name] = parser(table);
}

/** All tables of a bundle, which is empty afterwards. */
export function parse(bundle: Record<string, RawConfigTable>): Config {
  const config: Config = {};
  for (const name of Object.keys(bundle)) {
    CSV2JSON(name, bundle[name], config);
    delete bundle[name];
  }
  return config;
}
