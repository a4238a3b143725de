import { BigNumUtils } from './BigNumUtils.ts';
import { i18n } from './i18n.ts';
import { TableReader } from './TableReader.ts';
import { TextColor } from './TextColor.ts';

const LINE = 212;
const PLAIN = 1;

/** A line for an attribute of a hero: its name, and its value as a number or in percent. */
export function getAttrStr(id: number, value: number, colour: string = TextColor._YELLOW_LIGHT): string {
  const row = TableReader.getConfig().fight_attribute?.get(Number(id));
  const shown = row?.type === PLAIN
    ? BigNumUtils.format(Math.floor(value))
    : `${BigNumUtils.format((value * 100).toFixed(2))}%`;
  return i18n(LINE, row?.name, colour, shown);
}
