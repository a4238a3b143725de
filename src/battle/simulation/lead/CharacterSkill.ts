import { random } from '../../../engine/loop.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { singleton } from '../../../framework/singleton.ts';
import type { AIUnit } from '../units/AIUnit.ts';
import { host } from '../BattleHost.ts';
import { idleBattlefield } from '../battlefield.ts';
import { DamageResultData } from '../DamageResultData.ts';
import { FightMath, levelBuffFactors, moraleFactors, round } from '../FightMath.ts';
import { parts } from '../skills/cells.ts';
import { SkillConfig } from '../skills/SkillConfig.ts';
import type { SkillTemplate } from '../skills/SkillTemplate.ts';

export interface LeadHit {
  target: AIUnit;
  /** Damage below 0 heals. */
  result: DamageResultData;
}

/** Hits of a lead skill that are shown together. */
export interface LeadCast {
  /** Real milliseconds after the cast. */
  delay: number;
  template?: SkillTemplate;
  hits: readonly LeadHit[];
}

/** A row of "avatar_skill". */
interface LeadSkillRow {
  number?: number | string;
  parm?: string | number;
  type?: number | string;
  effectid?: number;
  time?: number | string;
  distance?: number | string;
}

interface LeadSkillConf {
  /** Uses. */
  maxc: number;
  unlock: boolean;
  param: number[];
}

const TEXT_NO_USE_LEFT = 193;
const TEXT_OPENS_AT = 194;
const DEFAULT_USES = 5;
/** Between two waves, and between two looks at the field. */
const LONGEST_WAIT_MS = 8000;
const LOOK_MS = 100;
/** Skills of this type show the second of their numbers. */
const SHOWS_SECOND = 3;

/** The three skills of the lead character: whether they may be cast, and whom they hit how hard. */
export class CharacterSkill {
  static readonly keep = true;

  /** Strikes all enemies. */
  static readonly SKILL_1 = 101;
  /** Heals all own heroes. */
  static readonly SKILL_2 = 102;
  /** Fires shots at enemies that chance picks. */
  static readonly SKILL_3 = 103;

  skill_1_conf = unread();
  skill_2_conf = unread();
  skill_3_conf = unread();

  static getInst() {
    return singleton(CharacterSkill);
  }

  load() {
    this.skill_1_conf = read(CharacterSkill.SKILL_1);
    this.skill_2_conf = read(CharacterSkill.SKILL_2);
    this.skill_3_conf = read(CharacterSkill.SKILL_3);
  }

  /** A button is pressed. The server has the last word. */
  async castSkill(skillId: number) {
    if (!this.judeCanUseSkill(skillId)) return;
    await host.levels.castSkill(skillId);
    // on a slow line the wave may be over: a use that was paid for strikes the next one
    for (let left = LONGEST_WAIT_MS; left > 0 && !idleBattlefield.inBattle; left -= LOOK_MS) await host.sleep(LOOK_MS);
    idleBattlefield.characterSkill(skillId);
  }

  /** Whether the skill may be cast now. The player is told why not, and reads about the skill if they have pressed it. */
  judeCanUseSkill(skillId: number, interactive = true) {
    const { levels } = host;
    if (interactive) {
      if (host.waitsForFirstSkill()) idleBattlefield.stopBattle(false);
      if (!idleBattlefield.inBattle) return false;
    }
    if (!levels.getSkillIsOpen(skillId)) {
      if (interactive) host.openSkillDetail(skillId);
      host.tip(TEXT_OPENS_AT, levels.getSkillOpenLv(skillId));
      return false;
    }
    if (!this.checkAllowCast(skillId)) {
      if (interactive) host.openSkillDetail(skillId);
      return false;
    }
    if (levels.getSkillRemaUseNum(skillId) <= 0) {
      host.tip(TEXT_NO_USE_LEFT);
      if (interactive) host.openSkillDetail(skillId);
      return false;
    }
    return true;
  }

  /** Whether the skill has cooled down. */
  checkAllowCast(skillId: number) {
    return (host.levels.getSkillCd(skillId) ?? 0) <= 0;
  }

  // hits

  skill_1(units: readonly AIUnit[]): LeadHit[] | undefined {
    if (!this.canRun(this.skill_1_conf)) return undefined;
    const [ratio, share] = this.skill_1_conf.param;
    return units.filter((unit) => unit.getHP() > 0).map((target) => hit(target, ratio, share));
  }

  skill_2(units: readonly AIUnit[]): LeadHit[] | undefined {
    if (!this.canRun(this.skill_2_conf)) return undefined;
    const [ratio] = this.skill_2_conf.param;
    const healing = round(-(FightMath.characterSkillAttack() * ratio));
    return units
      .filter((unit) => !unit.isDead())
      .map((target) => ({ target, result: DamageResultData.create(healing) }));
  }

  /** One draw for each shot; the same enemy can be hit several times. */
  skill_3(units: readonly AIUnit[]): LeadHit[] | undefined {
    if (!this.canRun(this.skill_3_conf) || !units.length) return undefined;
    const [shots, ratio, share] = this.skill_3_conf.param;
    return Array.from({ length: shots }, () => {
      return hit(units[idleBattlefield.getSeedRandom().nextInt(units.length)], ratio, share);
    });
  }

  private canRun(conf: LeadSkillConf) {
    return conf.unlock && conf.maxc > 0 && idleBattlefield.inBattle;
  }

  /** How the hits are spread over time: all together, or shot by shot in an order of chance. */
  casts(skillId: number, hits: readonly LeadHit[]): LeadCast[] {
    const { distance, template } = leadSkillLook(skillId);
    if (skillId !== CharacterSkill.SKILL_3) return [{ delay: 0, template, hits }];
    const left = [...hits];
    return hits.map((_, k) => {
      const [next] = left.splice(Math.floor(random() * left.length), 1);
      return { delay: k * distance, template, hits: [next] };
    });
  }

  /**
   * The same for a fight report: when the cast starts and ends, and what applies its results in time.
   * Results on one unit follow each other.
   */
  castSkillReportMode<T extends { uid: string }>(
    skillId: number,
    results: readonly T[],
    action: { effect(result: T): void },
  ) {
    const { time, distance, hitTime } = leadSkillLook(skillId);
    const isShots = skillId === CharacterSkill.SKILL_3;
    const delays = isShots ? shotDelays(results, distance) : results.map(() => 0);
    const schedule = results.map((result, i) => {
      return { result, at: delays[i] + (skillId === CharacterSkill.SKILL_2 ? time : hitTime) };
    });
    return {
      start: 0,
      finish: time + Math.max(0, ...delays),
      effect: () =>
        Promise.all(
          schedule.map(async ({ result, at }) => {
            await host.sleep(at);
            action.effect(result);
          }),
        ),
    };
  }

  /** The figure in a skill's description. */
  getSkillAddValue(row: LeadSkillRow) {
    const [first, second] = parts(row.parm);
    const value = Math.ceil((Number(row.type) === SHOWS_SECOND ? second : first) * host.averageAttack());
    return round(value * moraleFactors().attack * levelBuffFactors().attack);
  }
}

/** Shots at one unit follow each other: when each of them is fired. */
export function shotDelays(shots: readonly { uid: string }[], distance: number) {
  const counts = new Map<string, number>();
  return shots.map(({ uid }) => {
    const before = counts.get(uid) ?? 0;
    counts.set(uid, before + 1);
    return before * distance;
  });
}

function hit(target: AIUnit, ratio: number, share: number): LeadHit {
  const damage = round(FightMath.characterSkillAttack() * ratio + share * target.getTHP());
  return { target, result: DamageResultData.create(damage) };
}

function getRow(skillId: number): LeadSkillRow | undefined {
  return TableReader.row('avatar_skill', skillId);
}

function unread(): LeadSkillConf {
  return { maxc: DEFAULT_USES, unlock: false, param: [] };
}

function read(skillId: number): LeadSkillConf {
  const row = getRow(skillId);
  return row ? { maxc: Number(row.number), unlock: true, param: parts(row.parm) } : unread();
}

/** Times and picture of a skill; what a row lacks is 0. */
export function leadSkillLook(skillId: number) {
  const row = getRow(skillId);
  const template = row?.effectid === undefined ? undefined : SkillConfig.getInstance().getSkillTemplate(row.effectid);
  return {
    time: Number(row?.time ?? 0),
    distance: Number(row?.distance ?? 0),
    hitTime: template?.hittime ?? 0,
    template,
  };
}
