import { Decimal } from '../../engine/resources/codecs.ts';
import { Pair } from '../../framework/data/Pair.ts';
import { BigNumUtils, type Amount } from '../values/BigNumUtils.ts';
import { StringUtils } from '../values/StringUtils.ts';

export interface KeyValue<V = number> {
  /** Mostly an id. */
  k: number;
  /** What belongs to it. */
  v: V;
}
type Numbers = readonly KeyValue[];

const numberPair = (text: string) => {
  const [k, v] = text.split(':');
  return new Pair(Number(k), Number(v));
};

/** Sums of the values by key; keys that are numbers rise. */
function sumByKey<V, Sum>(list: readonly KeyValue<V>[], add: (sum: Sum | undefined, value: V) => Sum) {
  const sums: Record<number, Sum> = {};
  for (const { k, v } of list) sums[k] = add(sums[k], v);
  return Object.entries(sums).map(([k, v]) => ({ k: Number(k), v }));
}

const sumNumbers = (list: Numbers) => sumByKey(list, (sum: number | undefined, value: number) => (sum ?? 0) + value);
const toPairs = (list: readonly KeyValue<Amount>[]) => list.map(({ k, v }) => new Pair(k, Number(v)));

/** Awards, costs and attributes: lists of a key and a value, in cells written "1:20;2:5". */
export const keyValues = {
  /** Leaves empty pieces out; `str2kv` doesn't. */
  toPairList: (text: string | undefined): Pair<number, number>[] =>
    (text ?? '').split(';').filter(Boolean).map(numberPair),

  toPair: numberPair,

  str2kv(text: string | undefined, listSeparator = ';', pairSeparator = ':', factor = 1): KeyValue[] {
    if (StringUtils.isEmpty(text)) return [];
    return text!.split(listSeparator).map((pair) => keyValues.str2kv1(pair, pairSeparator, factor));
  },

  str2kv1(text: string, pairSeparator = ':', factor = 1): KeyValue {
    const { k, v } = StringUtils.str2kv1(text, pairSeparator);
    return { k, v: v * factor };
  },

  str2kvmap: (text: string | undefined, listSeparator?: string, pairSeparator?: string, factor?: number) =>
    keyValues.kv2map(keyValues.str2kv(text, listSeparator, pairSeparator, factor)),

  kv2map: <V>(list: readonly KeyValue<V>[]): Record<number, V> => Object.fromEntries(list.map(({ k, v }) => [k, v])),

  kv2RatioKvs: (list: readonly KeyValue<Amount>[], factor = 1): KeyValue[] =>
    list.map(({ k, v }) => ({ k, v: Number(v) * factor })),

  mapToKvs: <V>(map: Record<string, V>) => Object.entries(map).map(([k, v]) => ({ k, v })),

  /** One entry for each key of both lists, with the sum. */
  mergekvs: (first: Numbers, second: Numbers): KeyValue[] => sumNumbers([...first, ...second]),

  mergekvs2: (first: Numbers, ...others: Numbers[]): KeyValue[] => keyValues.mergekvs(first, others.flat()),

  sumListItem: (list: Numbers) => toPairs(sumNumbers(list)),

  /** For amounts of any size. */
  sumListStrItem: (list: readonly KeyValue<Amount>[]) =>
    toPairs(sumByKey(list, (sum: Amount | undefined, value: Amount) => BigNumUtils.plus(sum ?? 0, value))),

  /** The values times a factor as whole numbers; what comes to nothing is left out. */
  getXPairs(list: Numbers | undefined, factor: number, roundsUp = false) {
    if (!list?.length) return list;
    const rounding = roundsUp ? Decimal.ROUND_CEIL : Decimal.ROUND_FLOOR;
    // exact: 29 % of 100 are 29
    const share = (value: number) => new Decimal(value).times(factor).integerValue(rounding).toNumber();
    return list.map(({ k, v }) => new Pair(k, share(v))).filter(({ v }) => v > 0);
  },

  /** Cuts a list into groups of a size. */
  separateTable<T>(list: readonly T[] | undefined, size: number | undefined): T[][] | undefined {
    if (!list || !size) return undefined;
    return Array.from({ length: Math.ceil(list.length / size) }, (_, index) =>
      list.slice(index * size, (index + 1) * size));
  },
};
