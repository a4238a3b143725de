// Numbers and names that simulation, drawing and reports of battles share.

/** What shows an effect of a skill; any other number shows nothing and only takes its time. */
export const SkillPlayerKind = { MC: 1, DRAGON: 2 } as const;

/** How a cast tells its strikes: target by target, or as an area. */
export const SkillRange = { SINGLETON: 1, AOE_1: 2, AOE_2: 3 } as const;

/** The layers of effects: under the units, between them, over everything. */
export const SkillRegion = { FLOOR_LEVEL: 1, UNIT_LEVEL: 2, TOP_LEVEL: 3 } as const;

/** What the playback of a report tells on the event bus. */
export const BattlePlayEvent = {
  /** A natural round begins: its number. */
  PLAY_ROUND_UPDATE: 'PLAY_ROUND_UPDATE',
  /** Hit points of an enemy have changed: by how much. */
  PLAY_HP_UPDATE: 'PLAY_HP_UPDATE',
} as const;

/** Kinds of fights: the column `battletype` of "fight_style". */
export const FightKind = { PVE: 1, PVP: 2, PVP_SETTLEMENT: 3 } as const;

/** Rows of "fight_style". */
export const BattleType = {
  TEST: 1,
  MAIN_LINE: 2,
  LEGION_COPY: 3,
  ARENA: 6,
  EXPEDITON: 7,
  SPACETIME: 14,
  FORBID_BOSS: 15,
  LEGION_WAR: 17,
  OPENSERVER_CHALLENGE: 18,
} as const;

export const BattleEffectName = {
  /** Over a unit whose anger is full. */
  RageFull: 'zjm_mc_xt121',
} as const;

declare global {
  interface BusData {
    [BattlePlayEvent.PLAY_ROUND_UPDATE]: number;
    [BattlePlayEvent.PLAY_HP_UPDATE]: number;
  }
}
