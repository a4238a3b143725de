import { BigNumUtils } from '../../core/values/BigNumUtils.ts';

export interface Discount {
  price: number;
  /** Factor on the first units. */
  dicount?: number;
  /** How many units get it. */
  dicountNum?: number;
}

/** The total for a quantity. What is discounted is rounded as a whole, halves up. */
export function computerPrice(count: number, { price, dicount = 1, dicountNum = 0 }: Discount): number {
  const discounted = Math.min(count, dicountNum);
  if (discounted <= 0) return Number(BigNumUtils.mult(price, count));
  const block = BigNumUtils.mult(BigNumUtils.mult(price, dicount), discounted);
  const rounded = Math.floor(Number(BigNumUtils.plus(block, 0.5)));
  return Number(BigNumUtils.plus(rounded, BigNumUtils.mult(price, count - discounted)));
}
