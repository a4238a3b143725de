import { AIUnit } from '../units/AIUnit.ts';
import { FightConst } from '../FightConst.ts';
import { host, type Multipliers } from '../BattleHost.ts';
import { MonsterTest } from './MonsterTest.ts';
import { UnitArray } from './UnitArray.ts';

/** Fills one army, which it keeps from wave to wave. */
export abstract class UnitArrayBuild {
  readonly array = new UnitArray();

  create(morale?: Multipliers, levelBuff?: Multipliers) {
    this.createUnits(morale, levelBuff);
    this.array.initUnits();
    this.array.sortUnits();
    return this.array;
  }

  protected abstract createUnits(morale?: Multipliers, levelBuff?: Multipliers): void;
}

/** The player's army: the heroes of the formation, and the mecha. */
export class UnitArrayBuild4Avatar extends UnitArrayBuild {
  protected createUnits(morale?: Multipliers, levelBuff?: Multipliers) {
    const descriptors = host.formation();
    const mecha = host.mecha();
    if (mecha) descriptors.set(FightConst.MECHA_POS, mecha);
    for (const [position, info] of descriptors) {
      info.pos = position;
      const unit = AIUnit.create(info);
      this.array.addUnit(unit);
      if (unit.type !== FightConst.HERO) continue;
      unit.morale = morale;
      unit.levelBuff = levelBuff;
      unit.addEffects(host.teamEffects());
      unit.addEffects(info.effectList);
    }
  }

  /** A hero that has survived a wave goes on with what it is worth by now. */
  updateRealTimeAttr(unit: AIUnit) {
    const hero = host.hero(unit.getInfo().id);
    if (!hero) return;
    const { sk1, sk2 } = unit.getInfo();
    const [usual, anger] = hero.skills?.length ? hero.skills : [sk1, sk2] as const;
    unit.refresh(hero.attributes, usual, anger);
  }
}

/** The enemies: the monsters of the current wave. */
export class UnitArrayBuild4Npc extends UnitArrayBuild {
  protected createUnits() {
    const { ms } = host.levels.getNpcGroup();
    for (const position of Object.keys(ms).map(Number).sort((a, b) => a - b)) {
      const info = MonsterTest.getMonster(ms[position]);
      info.pos = position;
      this.array.addUnit(AIUnit.create(info));
    }
  }

  /** Units of one hero in several skins, for a story: an army of their own. */
  createStoryUnits(heroId: number, positions: readonly number[], skinIds: readonly number[], side: number) {
    const army = new UnitArray();
    skinIds.forEach((skinId, index) => {
      army.addUnit(AIUnit.create(MonsterTest.getBaseMonster(heroId, positions[index], skinId, side)));
    });
    army.initUnits();
    army.sortUnits();
    return army;
  }
}
