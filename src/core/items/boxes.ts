import { user } from '../user.ts';
import { type Amount, BigNumUtils } from '../values/BigNumUtils.ts';
import { ItemEffect, type ItemRow } from './Item.ts';
import { ItemConfig } from './ItemConfig.ts';
import { ItemId } from './ItemId.ts';

/** An option of a box, as texts. */
export interface BoxOption {
  /** Its number. */
  i: string;
  id: string;
  /** Count. */
  c: string;
}


/** What one can choose from a box, in the order of its row. */
export function optionsOf({ effecttype, param = '' }: ItemRow): BoxOption[] {
  if (effecttype !== ItemEffect.choice) return [];
  return param.split('|').map((option) => option.split(',')).map(([i, id, c]) => ({ i, id, c }));
}

/** The boxes that bring an item, as its row lists them. */
export function boxesFor(item: number | string): number[] {
  const boxes = ItemConfig.getData(item)?.box;
  return boxes ? boxes.split(';').map(Number) : [];
}

/** How many of an item one box brings. */
export function broughtBy(box: ItemRow | undefined, item: number | string): number {
  const option = box && optionsOf(box).find(({ id }) => Number(id) === Number(item));
  return option ? Number(option.c) : 1;
}

/** Manuals bring what the player's level yields in some minutes. */
export const bringsGold = (item: Pick<ItemRow, 'effecttype'> | undefined): boolean => item?.effecttype === ItemEffect.income;

/** The gold that so many manuals bring now. */
export const goldOf = ({ param }: Pick<ItemRow, 'param'>, count: Amount): string =>
  BigNumUtils.mult(BigNumUtils.mult(count, Number(param) || 1), user.levels.chapter.basecoin);

/** The manuals in the bag that bring so much gold, with little to spare: small ones first. All of them if it isn't enough. */
export function manualsFor(gold: number): { box: ItemRow; count: number }[] {
  const manuals = boxesFor(ItemId.gold).flatMap((id) => {
    const box = ItemConfig.getData(id);
    const held = Number(user.bag.getCount(id));
    return box && held ? [{ box, held, each: Number(goldOf(box, 1)), count: 0 }] : [];
  }).sort((a, b) => a.each - b.each);
  let missing = gold;
  for (const manual of manuals) {
    manual.count = Math.min(manual.held, Math.max(0, Math.ceil(missing / manual.each)));
    missing -= manual.count * manual.each;
  }
  // a large one may have made small ones needless
  for (const manual of manuals) {
    const needless = Math.min(manual.count, Math.max(0, Math.floor(-missing / manual.each)));
    manual.count -= needless;
    missing += needless * manual.each;
  }
  return manuals.filter(({ count }) => count > 0);
}

/** How much of an item so many boxes or manuals bring now. */
export const yieldOf = (box: ItemRow | undefined, item: number | string, count: Amount): string =>
  (box && bringsGold(box) ? goldOf(box, count) : BigNumUtils.mult(count, broughtBy(box, item)));
