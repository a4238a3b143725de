import { GameUtils } from '../../core/GameUtils.ts';
import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { onReset } from '../../engine/reset.ts';

const { TITLE, HEAD_PORTRAIT, WEAPON, FASHION, BUBBLE } = AppearanceKind;

/** One thing to wear. Heads have no name and no label. */
export interface AppearanceRow {
  id: number;
  name?: string;
  label?: number;
  show: number;
  /** What the player must have to activate it: an item or a hero, and how many. */
  open: string;
  modelres?: number;
  additionalattributes?: string;
  getdes: string;
  /** The shots of a weapon. */
  skillid?: number;
}

const LISTED = { [TITLE]: 'avatar_title', [WEAPON]: 'avatar_weaponskin', [FASHION]: 'avatar_fashion', [BUBBLE]: 'avatar_bubble' } as const;
const TABLES: Readonly<Record<number, keyof Tables | undefined>> = { ...LISTED, [HEAD_PORTRAIT]: 'avatar_head' };

const rowsOf = (table: keyof Tables | undefined) => (table ? TableReader.rows(table) : []) as AppearanceRow[];
const sums = new Map<string, KeyValue[]>();

/** What all rows of a table up to one add. */
function plusUpTo(table: 'avatar_level' | 'avatar_advance', last: number): KeyValue[] {
  const key = `${table}_${last}`;
  let sum = sums.get(key);
  if (!sum) {
    const lists = TableReader.rows(table).filter(({ id }) => id <= last).map(({ attribute }) => GameUtils.toPairList(attribute));
    sums.set(key, (sum = GameUtils.mergekvs([], lists.flat())));
  }
  return sum;
}

/** The tables of the commander: how he grows, and all that he can wear. */
export class AvatarConfig {
  /** By kind: the labels in the order in which the table first names them. */
  static roleLables: Record<number, number[]> = {};

  static {
    onReset(() => AvatarConfig.#forget());
  }

  static init(): void {
    AvatarConfig.#forget();
    for (const [kind, table] of Object.entries(LISTED)) {
      // titles that don't show have no label either
      const rows = rowsOf(table).filter(({ show }) => Number(kind) !== TITLE || show === 1);
      AvatarConfig.roleLables[Number(kind)] = [...new Set(rows.map(({ label }) => label!))];
    }
  }

  static getInitValue = (key: keyof Tables['avatar_init']): string => TableReader.getInit('avatar_init')[key];
  static getLvPlusMap = (level: number): KeyValue[] => plusUpTo('avatar_level', level);
  static getDegreePlusMap = (degree: number): KeyValue[] => plusUpTo('avatar_advance', degree);

  /** The looks to choose from at the beginning, as rows of "skin_base": those of men stand first. */
  static getGenderImageArr = (gender: number): string[] =>
    AvatarConfig.getInitValue('image').split(';')[gender ? 0 : 1]?.split(',') ?? [];

  static getSkillList = (): string[] => AvatarConfig.getInitValue('skill').split(';');

  static getTitles = (): AppearanceRow[] => rowsOf('avatar_title');
  static getFashions = (): AppearanceRow[] => rowsOf('avatar_fashion');
  static getWeapons = (): AppearanceRow[] => rowsOf('avatar_weaponskin');
  static getBubbles = (): AppearanceRow[] => rowsOf('avatar_bubble');
  static getHeads = () => TableReader.rows('avatar_head');

  /** Those of a kind that are listed. */
  static getAvatarConfigByType = (kind: number): AppearanceRow[] => rowsOf(TABLES[kind]).filter(({ show }) => show === 1);

  static getAvatarAppVoByType = (kind: number, id: number): AppearanceRow | undefined =>
    rowsOf(TABLES[kind]).find((row) => row.id === Number(id));

  static getAvatarInfoByType = (kind: number): Map<number, AppearanceRow> | undefined =>
    kind in LISTED ? TableReader.getConfig()[TABLES[kind]!] as Map<number, AppearanceRow> : undefined;

  static getWeaponPictureById(id: number) {
    const picture = pictureOf(AvatarConfig.getAvatarAppVoByType(WEAPON, id)?.modelres);
    if (!picture) return undefined;
    const [skeletonName, slotName, displayName] = picture.split('_');
    return { skeletonName, slotName, displayName };
  }

  static #forget() {
    sums.clear();
    AvatarConfig.roleLables = {};
  }
}

export const pictureOf = (skin: number | undefined): string => TableReader.row('skin_base', skin ?? 0)?.picture ?? '';
