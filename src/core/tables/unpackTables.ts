import { resources } from '../../engine/resources/resources.ts';
import { parse } from './parseTables.ts';
import type { Config } from './TableReader.ts';

/** The tables of a loaded bundle, which isn't kept. */
export function unpackTables(key: 'config_bz' | 'others_bz'): Config {
  const tables = parse(resources.get(key));
  resources.destroy(key);
  return tables;
}
