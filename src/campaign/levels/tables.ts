import { TableReader } from '../../core/tables/TableReader.ts';

/** A row of "dragon_base": a level of the campaign. */
export interface LevelRow {
  id: number;
  /** -1: the last one. */
  nextid: number;
  /** The battlefield. */
  scene: number;
  bossname: string;
  ifbossdes?: string | number;
  /** Its stories: "chapter:1" before its last wave, "chapter:2" after it, joined by ";". */
  dramaid?: string;
  /** Gold of the idle income, and its other drops as "drop,...;drop,...". */
  basecoin: string | number;
  additional: string;
  /** Morale that one restore takes, and the drop that it gives. */
  expend: number;
  fastdrop: number;
}

/** A row of "dragon_morale": what morale does for the army. */
export interface MoraleRow {
  id: number;
  region: string;
  attack: string | number;
  life: string | number;
}

/** Numbers joined by ",". */
export const parseRange = (text: string | number): number[] => String(text).split(',').map(Number);

/** An item and an amount, joined by ":". */
export function parseCost(text: string): [id: number, amount: number] {
  const [id, amount] = text.split(':').map(Number);
  return [id, amount];
}

/** A setting of the campaign. */
export const setting = (name: keyof Tables['dragon_init']): string => String(TableReader.getInit('dragon_init')[name] ?? '');

/** The drops of a list such as "11,1;12,1". */
export const dropIds = (list: string): number[] =>
  String(list).split(';').filter(Boolean).map((entry) => Number.parseInt(entry, 10));
