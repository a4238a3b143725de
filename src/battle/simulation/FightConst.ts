/** Fixed numbers of the battle's model: sides, positions, kinds. Tunable ones are in `FightInit`. */
export const FightConst = {
  SIDE_LEFT: 1,
  SIDE_CHARACTER: 1,
  SIDE_RIGHT: 2,
  SIDE_ENEMY: 2,

  /** Hero slots of an army. */
  POS_SIZE: 6,

  HERO: 1,
  LEADER: 2,
  MECHA: 3,

  SKILL_USUAL: 1,
  SKILL_ANGER: 2,
  SKILL_PURSUIT: 3,

  // where an attacker strikes from
  /** At the first target. */
  RANGE_LOCAL: 1,
  /** From the home spot. */
  RANGE_REMOTE: 2,
  /** Beside the centre of the field. */
  RANGE_REMOTE3: 3,
  /** Before the centre of the targets' front or back row. */
  RANGE_LOCAL4: 4,
  /** At the top of the targets' army. */
  RANGE_REMOTE5: 5,
  /** At the centre of the targets' army. */
  RANGE_REMOTE6: 6,

  ROW_SIZE: 3,
  FRONT_ROW: [1, 2, 3],
  BACK_ROW: [4, 5, 6],
  ALL_POS: [1, 2, 3, 4, 5, 6],
  FRONT_CENTER: 2,
  BACK_CENTER: 5,
  MAIN_CHARACTER_POS: 7,
  MECHA_POS: 8,

  // special points among the battlefield's coordinates
  POS_FIELD_CENTER: 100,
  POS_ARMY_CENTER: 101,
  POS_ARMY_TOP: 102,

  /** Display depth of a unit by position. */
  POS_LAYER: { 1: 4, 2: 5, 3: 7, 4: 3, 5: 6, 6: 8, 7: 5, 8: 1 } as Readonly<Record<number, number>>,
  ROLE_ZINDEX: { leader: 10, hero: 1, top: 100, shadow: 101 },

  /** Milliseconds between the lead character's taps at attack speed 1. */
  clickAtkIntervalBase: 500,
  /** Milliseconds between the pieces of a split hit at speed 1. */
  DAMAGE_SPLIT_DELAY: 100,
} as const;

/** Fixed times and offsets of how a battle looks, in milliseconds and pixels. */
export const AIConfig = {
  ENTER_TIME: 1500,
  ENTER_OFFSET_X: 500,
  HIT_TIME: 300,
  HIT_RESET_TIME: 430,
  PLAY_ANIM_TIME: 730,
} as const;

/** The lead characters have no unit: these stand for their uids. */
export const MainCharacterSide = { LEFT: -1, RIGHT: -2 } as const;

export const BattleConst = {
  /** Stands for the player's lead character where a skill asks for its caster. */
  mainCharacterData: { uid: String(MainCharacterSide.LEFT), side: 1, scale: 1 },
} as const;
