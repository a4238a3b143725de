/*
 * Reads the gunfight's settings and tables through `TableReader`. Settings arrive as text from the
 * single record `qhjd_init`, and the getters turn them into numbers, points or key-value pairs at
 * every access; nothing is kept here. Rows of the other tables are passed on as they are, by id or
 * as whole lists.
 */
import { keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import type { Point } from '../../engine/display/space.ts';

type Setting = keyof ReturnType<typeof TableReader.getInit<'qhjd_init'>>;

/**
 * Uses `GunFightConfig` before its declaration, which works because it is called only from
 * getters, after the module has loaded.
 */
const numberOf = (key: Setting) => Number(GunFightConfig.getInitValue(key));
/** "12,34" */
export const pointOf = (text: string): Point => {
  // Expects two numbers: a missing second part leaves `y` undefined, and text that is no number
  // gives NaN.
  const [x, y] = text.split(',').map(Number);
  return { x, y };
};

/** The tables of the gunfight. */
export const GunFightConfig = {
  getInitValue: (key: Setting): string => TableReader.getInit('qhjd_init')[key],

  get initMorale() { return numberOf('initMorale'); },
  /** Cells of a lane. */
  get runningNumber() { return numberOf('runningNumber'); },
  /** Ms of a figure for each pixel. */
  get heroMove2() { return numberOf('heroMove2'); },
  /** Ms of each step of the preview. */
  get heroMove() { return numberOf('heroMove'); },
  get heroScale() { return numberOf('heroScale'); },
  get attackRange() { return numberOf('attackRange'); },
  get effScale() { return numberOf('effScale'); },
  get killerScale() { return keyValues.str2kv(GunFightConfig.getInitValue('killerScale'), ';', ','); },
  // "1,2;3,4" gives two points, in the order of the text.
  get buildPos() { return GunFightConfig.getInitValue('buildPos').split(';').map(pointOf); },
  get countryCamp() { return GunFightConfig.getInitValue('countryCamp').split(',').map(Number); },
  get cleanMoney() { return keyValues.str2kv(GunFightConfig.getInitValue('cleanMoney'))[0]; },
  get godlikeEff() { return GunFightConfig.getInitValue('godlikeEff'); },

  /** Who beats one after the other grows. */
  getBossScale(kills: number): number {
    // The last step whose `k` is not above the kills wins, so steps must ascend by `k`. With steps
    // at 2, 4 and 6, five kills take the scale of step 4, and one kill falls back to the first
    // step. At least one step must exist.
    const steps = GunFightConfig.killerScale;
    return (steps.findLast(({ k }) => k <= kills) ?? steps[0]).v;
  },

  getMaps: () => TableReader.rows('qhjd_map'),
  getMapBaseVo: (id: number) => TableReader.row('qhjd_map', id),
  /** The cells of a lane, from the side of who looks on. */
  getMapsByCamp: (lane: number) => GunFightConfig.getMaps().filter(({ pathid }) => pathid === lane),
  getExits: () => TableReader.rows('qhjd_exit'),
  getEventBaseVo: (id: number) => TableReader.row('qhjd_randonevent', id),
  getPersonalRanks: () => TableReader.rows('qhjd_personalrank'),
  getPersonalBaseVo: (id: number) => TableReader.row('qhjd_personalrank', id),
  getKillRanks: () => TableReader.rows('qhjd_killrank'),
  getScoreRanks: () => TableReader.rows('qhjd_countryrank'),
  getActivityRanks: () => TableReader.rows('qhjd_activityrank'),
};
