import { BigNumUtils } from './BigNumUtils.ts';
import { i18n } from '../i18n.ts';
import { TableReader } from '../tables/TableReader.ts';
import { TextColor } from './TextColor.ts';

const LINE = 212;
const PLAIN = 1;

const rowOf = (id: number) => TableReader.row('fight_attribute', Number(id));

/** Base attack, defence and hit points, which add to those that a hero shows. */
const BASES: readonly number[] = [101, 201, 301];

/** The id under which screens of growth show an attribute: a base value goes by the name of what it adds to. */
export const shownAttr = (id: number) => (BASES.includes(id) ? id - 1 : id);

export const getAttrName = (id: number): string => rowOf(id)?.name ?? '';

/** An attribute's value as a number, or in percent. Beside another one it shows in what they differ. */
export function getAttrValue(id: number, value: number, beside = value): string {
  if (rowOf(id)?.type === PLAIN) return BigNumUtils.formatBeside(Math.floor(value), Math.floor(beside));
  return `${BigNumUtils.format((value * 100).toFixed(2))}%`;
}

/** A line for an attribute of a hero: its name and its value. */
export function getAttrStr(id: number, value: number, colour: string = TextColor._YELLOW_LIGHT, beside = value): string {
  return i18n(LINE, rowOf(id)?.name, colour, getAttrValue(id, value, beside));
}
