import { gunzip } from '../../engine/resources/codecs.ts';
import { resources } from '../../engine/resources/resources.ts';
import { parse } from './parseTables.ts';
import type { Config } from './TableReader.ts';

/** The tables of a loaded bundle, which isn't kept. */
export function unpackTables(key: 'config_bz' | 'others_bz'): Config {
  const text = new TextDecoder().decode(gunzip(resources.get(key)));
  resources.destroy(key);
  return parse(JSON.parse(text));
}
