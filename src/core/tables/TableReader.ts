import { callLater } from '../../engine/loop.ts';
import { onReset } from '../../engine/reset.ts';
import { setLocalsMessages } from '../i18n.ts';
import { updateObject } from '../merge.ts';
import { READ_AT_ONCE, READ_LATER, type ReaderName } from '../order.ts';

/** All tables by name. The settings tables ("_init") are plain objects: read them with `getInit`. */
export type Config = Record<string, any>;

interface RecordClass<T> {
  new (row: any): T;
  /** The table that the records are made from. */
  configName: string;
}

type Readers = Partial<Record<ReaderName, () => unknown>>;

class Reader {
  /** What reads the tables when they come: the features bring it. */
  readers: Readers = {};
  private config: Config = {};

  setData(config: Config) {
    this.config = config;
    setLocalsMessages(config.i18n_local);
    this.#read(this.readers);
  }

  /** Tables that came after the first scene, and what reads them. */
  addData(config: Config, readers: Readers) {
    Object.assign(this.config, config);
    this.#read(readers);
  }

  #read(readers: Readers) {
    for (const name of READ_AT_ONCE) readers[name]?.();
    for (const name of READ_LATER) if (readers[name]) callLater(readers[name]);
  }

  getConfig(): { [Name in keyof Tables]?: Map<number | string, Tables[Name]> } {
    return this.config as object;
  }

  /** The rows of a table by their ids; none while the table isn't there. */
  table<Name extends keyof Tables>(name: Name): ReadonlyMap<number | string, Tables[Name]> {
    return this.config[name] ?? new Map();
  }

  /** A row of a table by its id. */
  row<Name extends keyof Tables>(name: Name, id: number | string): Tables[Name] | undefined {
    return this.config[name]?.get(id);
  }

  /** All rows of a table, in the table's order. */
  rows<Name extends keyof Tables>(name: Name): Tables[Name][] {
    return [...(this.config[name]?.values() ?? [])];
  }

  /** The values of a settings table by name; none while the table isn't there. */
  getInit<Name extends keyof Tables>(name: Name): Tables[Name] {
    return this.config[name] ?? {};
  }

  /** A record of the class for each row of its table, by id. */
  loadValue<T extends object>(type: RecordClass<T>): Map<number, T> {
    const table = this.config[type.configName] ?? {};
    const rows: Iterable<[any, any]> = table instanceof Map
      ? table
      : Object.entries(table).map(([id, value]) => [Number(id), value]);
    const records = new Map<number, T>();
    for (const [id, row] of rows) {
      const record = new type(row);
      updateObject(record, row);
      records.set(id, record);
    }
    return records;
  }

  reset() {
    this.readers = {};
    this.config = {};
  }
}

/** The game's tables. */
export const TableReader = new Reader();

onReset(() => TableReader.reset());
