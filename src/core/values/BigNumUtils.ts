import { Decimal } from '../../engine/resources/codecs.ts';
import { versionDisable } from '../gates/edition.ts';
import { i18n } from '../i18n.ts';

/** A number, or a decimal text of any size. */
export type Amount = number | string;

/** As `Decimal` numbers them: 0 away from zero, 1 towards it, 2 up, 3 down, 4 half away from zero, ... */
type RoundingMode = 0 | 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8;

/** From which amount on it is written in a unit, the largest first. */
interface Unit {
  from: number;
  size: number;
  name: string | number;
}

const UNITS: readonly Unit[] = [
  { from: 1e13, size: 1e12, name: 'T' },
  { from: 1e10, size: 1e9, name: 'B' },
  { from: 1e7, size: 1e6, name: 'M' },
  { from: 1e4, size: 1e3, name: 'K' },
];
/** The names are ids of texts. */
const REDUCED_UNITS: readonly Unit[] = [
  { from: 1e13, size: 1e12, name: 68 },
  { from: 1e9, size: 1e8, name: 67 },
  { from: 1e4, size: 1e4, name: 66 },
];

/** Of a growth, more say nothing to a player. */
const PLACES = [1, 2, 3];

const big = (amount: Amount) => new Decimal(amount);

function short(amount: Amount, places: number): string {
  const value = big(amount);
  if (value.isNaN()) return String(amount);
  const unit = (versionDisable() ? REDUCED_UNITS : UNITS).find(({ from }) => value.gte(from));
  const [whole, decimals = ''] = (unit ? value.div(unit.size) : value).toString().split('.');
  const name = typeof unit?.name === 'number' ? i18n(unit.name) : (unit?.name ?? '');
  const shown = decimals.slice(0, places).replace(/0+$/, '');
  return shown ? `${whole}.${shown}${name}` : `${whole}${name}`;
}

/** Exact arithmetic on amounts. Results are decimal texts. */
export const BigNumUtils = {
  /** Away from zero, for `integerValue`. */
  ROUND_UP: Decimal.ROUND_UP,

  plus: (a: Amount, b: Amount) => big(a).plus(b).toString(),
  minus: (a: Amount, b: Amount) => big(a).minus(b).toString(),
  mult: (a: Amount, b: Amount) => big(a).times(b).toString(),
  divided: (a: Amount, b: Amount) => big(a).div(b).toString(),
  integerValue: (amount: Amount, rounding?: RoundingMode) => big(amount).integerValue(rounding).toString(),
  isGreaterThan: (a: Amount, b: Amount) => big(a).isGreaterThan(b),
  isGreaterThanOrEqualTo: (a: Amount, b: Amount) => big(a).isGreaterThanOrEqualTo(b),

  /** The short form: at most one decimal, cut and not rounded, and a unit. */
  format: (amount: Amount): string => short(amount, 1),

  /** The short form with as many decimals as it takes to see that it isn't the other amount. */
  formatBeside(amount: Amount, other: Amount): string {
    return short(amount, PLACES.find((places) => short(amount, places) !== short(other, places)) ?? 1);
  },
};
