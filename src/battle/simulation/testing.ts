import type { AIUnit } from './units/AIUnit.ts';
import { BattleState } from './BattleMgr.ts';
import { BuffObserver } from './buffs/BuffObserver.ts';
import { NodeData } from './NodeData.ts';
import { referenceSettings } from './referenceWave.ts';
import { type Fighter, type Rows, SmallBattle, type SmallBattleOptions } from './SmallBattle.ts';

/** Everybody hits for 100. */
const FIGHTER: Fighter = { skills: [1, 2], values: { 101: 100, 301: 1000, 501: 1 } };

const SKILLS: Rows = {
  1: { type: 101, skilltype: 1, targetid: 1 },
  2: { type: 101, skilltype: 2, targetid: 2 },
  3: { type: 101, skilltype: 3, targetid: 1 },
  4: { type: 105, skilltype: 1, targetid: 1 },
};
const TARGETS: Rows = {
  1: { type: 1, range: 1, position: 1, number: 1 },
  2: { type: 7, range: 1, position: 3, number: 6 },
  3: { type: 7, range: 2, position: 3, number: 6 },
};

interface Options extends Omit<Partial<SmallBattleOptions>, 'heroes' | 'monsters'> {
  heroes?: Readonly<Record<number, Partial<Fighter>>>;
  monsters?: Readonly<Record<number, Partial<Fighter>>>;
  /** Rows of "skill_effect": by default set off for good at the start of the wave, for the holder alone. */
  effects?: Rows;
  /** Rows of "skill_buff": by default for two rounds of whoever has the buff. */
  buffs?: Rows;
}

/**
 * A fight for tests of single rules. It stands still: the test makes the attacks, and says what chance
 * gives. Skill 1 hits the first enemy and skill 2, at full anger, all of them.
 */
export class TestBattle extends SmallBattle {
  /** The next draws. When none is left, only what is certain succeeds. */
  chances: number[] = [];

  constructor({
    heroes = { 1: {} },
    monsters = { 1: {} },
    effects = {},
    buffs = {},
    tables = {},
    ...options
  }: Options = {}) {
    super({
      ...options,
      settings: { ...referenceSettings, ...options.settings },
      heroes: all(heroes, (fighter) => ({ ...FIGHTER, ...fighter, values: { ...FIGHTER.values, ...fighter.values } })),
      monsters: all(monsters, (fighter) => ({
        ...FIGHTER,
        ...fighter,
        values: { ...FIGHTER.values, ...fighter.values },
      })),
      tables: {
        ...tables,
        skill_base: { ...SKILLS, ...tables.skill_base },
        skill_target: { ...TARGETS, ...tables.skill_target },
        skill_effect: all(effects, (row) => ({ trigger: 1, effecttype: 1, probability: 1, targetid: 0, ...row })),
        skill_buff: all(buffs, (row) => ({ round: 2, form: 2, consult: 2, disappear: 2, ...row })),
      },
    });
    this.battle.getSeedRandom().getRandom = (max, min) => {
      this.draws++;
      return min + (this.chances.shift() ?? 0.999_999) * (max - min);
    };
    this.battle.setState(BattleState.LoadRes);
    this.tick();
    this.until('InBattle');
    this.draws = 0;
  }

  /** A whole turn of a unit. Answers what each of its hits came to. */
  attack(attacker: AIUnit) {
    attacker.enterPersonalRound();
    attacker.releaseSkill();
    const action = attacker.actionFire(attacker.getActionType());
    action.enter();
    const hits = action.getTargets();
    action.execute();
    action.exit();
    return hits.map((hit) => hit.getDamage());
  }

  /** Puts a buff on a unit, as if an effect had. */
  buff(unit: AIUnit, id: number, releaser = unit) {
    return BuffObserver.addBuffAndObserve(NodeData.ofPrepare(), releaser, [unit], id);
  }
}

function all<A, B>(entries: Readonly<Record<number, A>>, change: (entry: A) => B): Record<number, B> {
  return Object.fromEntries(Object.entries(entries).map(([key, entry]) => [key, change(entry)]));
}
