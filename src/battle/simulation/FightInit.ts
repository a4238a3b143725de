import { Decimal } from '../../engine/resources/codecs.ts';
import type { Point } from '../../engine/display/space.ts';
import { TableReader } from '../../core/tables/TableReader.ts';

const UNSET = NaN;

/**
 * The settings of all battles: each number here is the row of its name in "fight_init". Times are
 * milliseconds.
 */
export class FightInit {
  // anger
  /** The cap: who has reached it releases its anger skill. */
  static angerValue = UNSET;
  /** Gained by acting with the usual skill. */
  static recValue = UNSET;
  /** Gained when hit: a factor on the share of hit points lost, and a constant. */
  static sufferParm = UNSET;
  static sufferConstant = UNSET;

  // damage
  static attParm = UNSET;
  /** Defence counts as defence / (defParm * defence + defConstant). */
  static defParm = UNSET;
  static defConstant = UNSET;
  /** Lower bounds of what damage bonuses and reductions come to. */
  static damLimit = UNSET;
  static skillLimit = UNSET;
  /** Factor of a blocked hit. */
  static blockParm = UNSET;
  /** Lower bounds of the critical and of the extra factor. */
  static minCritical = UNSET;
  static seeThrough = UNSET;
  /** Lower bound of what resistance leaves of a control buff's chance. */
  static controlParm = UNSET;

  // advantage of offensive over defensive power, and the reverse: slope, constant, floor
  static attMettle = UNSET;
  static constantAM = UNSET;
  static minAM = UNSET;
  static defMettle = UNSET;
  static constantDM = UNSET;
  static minDM = UNSET;

  // how attacks are shown
  /** From the start of an attack's animation to its hit. */
  static bloodTime = UNSET;
  /** Length of a usual attack and of an anger skill. */
  static atkTime = UNSET;
  static skillTime = UNSET;
  /** Run to the target and back. */
  static runTime1 = UNSET;
  static runTime2 = UNSET;

  // fight reports and results
  /** Wait before the first round of a report, and after its last. */
  static einlass = UNSET;
  static judgeLate = UNSET;
  /** Seconds until a result closes by itself. */
  static endClose = UNSET;

  // the picture that cuts in with a skill: it comes, stays and goes
  static fitSkillTime1 = UNSET;
  static fitSkillTime2 = UNSET;
  static fitSkillTime3 = UNSET;

  /** Attack speed of the lead character. */
  static leadAtkTime = UNSET;
  /** Scale of heroes and monsters, and of the mecha. */
  static size = UNSET;
  static mechaScale = UNSET;

  /** How long a decided wave holds before the next. */
  static mapWaitTime = UNSET;
  /** Top of the map's back layers, and bottom offset of its front layers. */
  static mapdis1 = UNSET;
  static mapdis2 = UNSET;
  /** Opacity of the veil behind a skill (given in percent), and how long it takes to come and go. */
  static skillMaskRatio = UNSET;
  static skillMaskTime = UNSET;
  /** Most buff effects that one unit shows at a time. */
  static showEffLimit = UNSET;

  /** Where each position stands on the player's side and on the other; special points from 100 on. */
  static COORD_LEFT: Record<number, Point> = {};
  static COORD_RIGHT: Record<number, Point> = {};

  /** Switches the battle's debug lines on. For developers: nothing in the game does. */
  static isOpenLog = false;

  static load() {
    const settings: Record<string, string> = TableReader.getInit('fight_init');
    const numbers = this as unknown as Record<string, unknown>;
    for (const key of Object.keys(this)) {
      if (typeof numbers[key] === 'number') numbers[key] = toNumber(settings[key]);
    }
    this.skillMaskRatio = new Decimal(this.skillMaskRatio).div(100).toNumber();

    this.COORD_LEFT = {};
    this.COORD_RIGHT = {};
    for (const { coordinate, camp, position } of TableReader.getConfig().fight_babycoordina?.values() ?? []) {
      const [x, y] = String(coordinate).split(',').map(Number);
      const side = Number(camp) === 1 ? this.COORD_LEFT : this.COORD_RIGHT;
      side[Number(position)] = { x, y };
    }
  }

  static isLog() {
    return this.isOpenLog;
  }

  /** Between the hits of a combo in a fight report. */
  static getComboDelay() {
    return 1000;
  }
}

/** A setting that is missing is no number, rather than 0. */
function toNumber(setting: unknown) {
  return setting === undefined || setting === '' ? UNSET : Number(setting);
}
