import { ItemEffect, type ItemRow } from '../core/items/Item.ts';

/** Using it brings a resource; that of this id is morale. */
const MORALE = '3';

export const isMoraleItem = ({ effecttype, param }: ItemRow): boolean =>
  effecttype === ItemEffect.resource && String(param).split(':')[0] === MORALE;
