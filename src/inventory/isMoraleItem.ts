import type { ItemRow } from '../core/items/Item.ts';

/** Using it brings a resource; that of this id is morale. */
const RESOURCE = 9;
const MORALE = '3';

export const isMoraleItem = ({ effecttype, param }: ItemRow): boolean =>
  effecttype === RESOURCE && String(param).split(':')[0] === MORALE;
