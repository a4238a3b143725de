import { BigNumUtils } from './BigNumUtils.ts';
import { i18n } from '../i18n.ts';
import { TableReader } from '../tables/TableReader.ts';
import { TextColor } from './TextColor.ts';

const LINE = 212;
const PLAIN = 1;

const rowOf = (id: number) => TableReader.getConfig().fight_attribute?.get(Number(id));

/** An attribute's value as a number, or in percent. */
export function getAttrValue(id: number, value: number): string {
  if (rowOf(id)?.type === PLAIN) return BigNumUtils.format(Math.floor(value));
  return `${BigNumUtils.format((value * 100).toFixed(2))}%`;
}

/** A line for an attribute of a hero: its name and its value. */
export function getAttrStr(id: number, value: number, colour: string = TextColor._YELLOW_LIGHT): string {
  return i18n(LINE, rowOf(id)?.name, colour, getAttrValue(id, value));
}
