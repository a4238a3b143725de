/** The moments of a battle at which effects, triggers and buffs may act. Tables hold these numbers. */
export enum BattleNode {
  /** Once a wave, before the first round. */
  PREPARE = 1,
  NATURAL_ROUND_BEGIN = 2,
  PERSONAL_ROUND_BEFORE = 3,
  ACTION_BEFORE = 4,
  // an attack: the odd ones reach the attacker once, the even ones (ED) each unit that it hits
  ATTACK_HIT_AFTER = 5,
  ATTACK_HIT_ED_AFTER = 6,
  ATTACK_CAL_AFTER = 7,
  ATTACK_CAL_ED_AFTER = 8,
  ATTACK_DMG_AFTER = 9,
  ATTACK_DMG_ED_AFTER = 10,
  // reserved for healing actions, never raised
  TREAT_HIT_AFTER = 11,
  TREAT_HIT_ED_AFTER = 12,
  TREAT_CAL_AFTER = 13,
  TREAT_CAL_ED_AFTER = 14,
  TREAT_AFTER = 15,
  TREAT_ED_AFTER = 16,
  ACTION_AFTER = 17,
  PERSONAL_ROUND_AFTER = 18,
  NATURAL_ROUND_END = 19,
  /** Only handed to a rescue, so that it can choose its targets. */
  DEAD_BEFORE = 20,
  DEAD_AFTER = 21,
  ADD_BUFF_SUC = 22,
  HP_CHANGE = 23,
  REMOVE_BUFF_SUC = 24,
  ENEMY_ADD_BUFF_SUC = 25,
  ENEMY_REMOVE_BUFF_SUC = 26,
}
