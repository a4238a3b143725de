import { DefenseRecordFilter, DefenseRecordType } from './DefenseDefine.ts';

const {
  SCORE_DEFENSE_TIME, SCORE_PLAYER_CHALLENGE, SCORE_PLAYER_KILL, SCORE_DEFENSE_SUCCESS, SCORE_DEFENSE_FAIL,
  TO_DEFENSE, PLAYER_CHALLENGE, PLAYER_KILL, PLAYER_KILL_TO_DEFENSE, DEFENSE_CHALLENGE_SUCCESS, DEFENSE_CHALLENGE_FAIL,
} = DefenseRecordType;
const Text = { points: 7065, post: 7066, challenge: 7067 } as const;
const FIRST_TEXT = 7068;
const ABOUT_POST = [TO_DEFENSE, PLAYER_KILL_TO_DEFENSE, DEFENSE_CHALLENGE_SUCCESS, DEFENSE_CHALLENGE_FAIL];
const ABOUT_CHALLENGES = [PLAYER_CHALLENGE, PLAYER_KILL];
const ABOUT_POINTS = [SCORE_DEFENSE_TIME, SCORE_PLAYER_CHALLENGE, SCORE_PLAYER_KILL, SCORE_DEFENSE_SUCCESS, SCORE_DEFENSE_FAIL];
const titles = (types: readonly number[], text: number) => Object.fromEntries(types.map((type) => [type, text]));

/** How the records of the post are filtered and told. */
export const DefenseConst = {
  recordSelectTypes: [DefenseRecordFilter.ALL, DefenseRecordFilter.DEFENSE, DefenseRecordFilter.CHALLENGE],
  recordSelectTypeMap: {
    [DefenseRecordFilter.ALL]: [...ABOUT_POST, ...ABOUT_CHALLENGES],
    [DefenseRecordFilter.DEFENSE]: ABOUT_POST,
    [DefenseRecordFilter.CHALLENGE]: ABOUT_CHALLENGES,
  } as Readonly<Record<number, readonly number[]>>,
  recordTypeNameCode: {
    ...titles(ABOUT_POINTS, Text.points), ...titles(ABOUT_POST, Text.post), ...titles(ABOUT_CHALLENGES, Text.challenge),
  } as Readonly<Record<number, number>>,
  recordTypeDescCode: (type: number): number => FIRST_TEXT + type,
  recordSelectTypeSource: {
    [DefenseRecordFilter.ALL]: 'slds_fonts_qb_png', [DefenseRecordFilter.DEFENSE]: 'slds_fonts_lzsj_png',
    [DefenseRecordFilter.CHALLENGE]: 'slds_fonts_tzsj_png',
  } as Readonly<Record<number, string>>,
} as const;
