import { TableReader } from '../../../core/tables/TableReader.ts';

/** One attribute of a fighter. Shares are fractions: 0.1 is 10 %. */
export class Attrib {
  static readonly FINAL_ATK = 100;
  static readonly BASE_ATK = 101;
  static readonly ATK_PER = 102;
  static readonly TOTAL_ATK_PER = 103;
  static readonly FINAL_DEF = 200;
  static readonly BASE_DEF = 201;
  static readonly DEF_PER = 202;
  static readonly TOTAL_DEF_PER = 203;
  static readonly FINAL_HP = 300;
  static readonly BASE_HP = 301;
  static readonly HP_PER = 302;
  static readonly TOTAL_HP_PER = 303;
  static readonly BLOCK_RATE = 401;
  /** Lowers the target's chance to block. */
  static readonly BREAKING_RATE = 402;
  static readonly CRITICAL_HIT_RATE = 403;
  /** Lowers the attacker's critical chance. */
  static readonly ANTI_RIOT_RATE = 404;
  static readonly CRITICAL_HIT_RATIO = 405;
  /** Resistance to control buffs. */
  static readonly CONTROL_FREE_RATE = 406;
  static readonly SKILL_DMG_INCREASED = 407;
  static readonly SKILL_DMG_REDUCTION = 408;
  static readonly GENERAL_ATK_DMG_INCREASED = 409;
  static readonly GENERAL_ATK_DMG_REDUCTION = 410;
  static readonly CRITICAL_DMG_REDUCTION = 411;
  static readonly INIT_ANGER = 412;
  static readonly OFFENSIVE = 413;
  static readonly DEFENSIVE = 414;
  static readonly DMG_BONUS = 415;
  static readonly DMG_REDUCTION = 416;
  /** Chance of the extra damage `CRITICAL_ADD_DMG`. */
  static readonly CRITICAL_RATE = 417;
  static readonly CRITICAL_ADD_DMG = 418;
  /** The defender's chance to avoid the part `PENETRATE_AVOID_DMG` of a hit. */
  static readonly PENETRATE_RATE = 419;
  static readonly PENETRATE_AVOID_DMG = 420;
  /** Factor on the healing received. */
  static readonly TREATMENT_EFFICIENCY = 501;

  /** Those that are plain numbers, and no shares. */
  private static readonly PLAIN: readonly number[] = [
    Attrib.FINAL_ATK, Attrib.BASE_ATK, Attrib.FINAL_DEF, Attrib.BASE_DEF, Attrib.FINAL_HP, Attrib.BASE_HP,
    Attrib.INIT_ANGER, Attrib.OFFENSIVE, Attrib.DEFENSIVE,
  ];

  constructor(public k: number, public v: number) {}

  /** What is left when all is taken away: a share counts on top of a whole, which can go too. */
  static leastOf(id: number) {
    // the factor on healing is the whole itself
    return Attrib.PLAIN.includes(id) || id === Attrib.TREATMENT_EFFICIENCY ? 0 : -1;
  }

  /** Adds the value of a pair with the same id. A sum never falls below 0. */
  addProp(other?: Attrib) {
    if (!other) return undefined;
    if (other.k !== this.k) throw new Error('不同属性不能绝对值加成');
    return (this.v = Math.max(0, this.v + other.v));
  }

  clone() {
    return new Attrib(this.k, this.v);
  }

  toString() {
    const name = TableReader.row('fight_attribute', this.k)?.name;
    return name === undefined ? `${this.k}` : `${name}:${this.v}`;
  }
}
