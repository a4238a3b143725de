import { TableReader } from '../../../core/tables/TableReader.ts';

/** Rows of "fight_style". */
export const FightStyleId = { MainLevels: 2 } as const;

/** The rules that differ between kinds of battles. */
export const FightStyleTemple = {
  /** The idle battle: seconds of a boss wave, and whether monsters show their anger. */
  getMainLevels(): { time?: string | number; angershow?: string | number } | undefined {
    return TableReader.row('fight_style', FightStyleId.MainLevels);
  },
};
