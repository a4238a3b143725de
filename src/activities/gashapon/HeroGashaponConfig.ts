import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';

/** What a row of the machine's contents holds: always the same, or a chest or key that fits the campaign. */
export const GashaponType = { fixed: 1, box: 2, key: 3 } as const;

/** The capsule machine's tables. */
export const HeroGashaponConfig = {
  getHeroGashapons: () => TableReader.rows('herogashapon_gashapon'),
  getMainLine: () => TableReader.rows('herogashapon_mainline'),
  text: (name: keyof Tables['herogashapon_init']): string => TableReader.getInit('herogashapon_init')[name] ?? '',
  amount: (name: keyof Tables['herogashapon_init']): KeyValue => keyValues.str2kv1(HeroGashaponConfig.text(name)),
};
