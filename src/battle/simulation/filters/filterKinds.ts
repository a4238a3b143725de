import { random } from '../../../engine/loop.ts';
import type { AIUnit } from '../units/AIUnit.ts';
import { FightConst } from '../FightConst.ts';
import { type CampMap, TargetFilter } from './TargetFilter.ts';

const { FRONT_ROW, BACK_ROW, ALL_POS, ROW_SIZE } = FightConst;

export class DefaultFilter extends TargetFilter {
  protected subFilter(camp: CampMap, positions: readonly number[]) {
    return this.firstRow(camp, positions);
  }
}

/** As the default kind, but in an order of chance. It is not the battle's own: no seeded draws. */
export class RandomFilter extends TargetFilter {
  protected override getPriorityPosition() {
    switch (this.temp.position) {
      case TargetFilter.POSITION_ALL: return shuffled(ALL_POS);
      case TargetFilter.POSITION_FRONT_ROW: return [...shuffled(FRONT_ROW), ...shuffled(BACK_ROW)];
      case TargetFilter.POSITION_BACK_ROW: return [...shuffled(BACK_ROW), ...shuffled(FRONT_ROW)];
      default: return [];
    }
  }

  protected subFilter(camp: CampMap, positions: readonly number[]) {
    const anywhere = this.temp.position === TargetFilter.POSITION_ALL;
    return anywhere ? this.first(this.unitsAt(camp, positions)) : this.firstRow(camp, positions);
  }
}

export class SelfFilter extends TargetFilter {
  protected subFilter() {
    return [this.unit];
  }
}

/** The units that rank first by some figure. Equals keep their order. */
abstract class LeastFilter extends TargetFilter {
  protected abstract rank(unit: AIUnit): number;

  protected subFilter(camp: CampMap, positions: readonly number[]) {
    return this.first(this.unitsAt(camp, positions).sort((a, b) => this.rank(a) - this.rank(b)));
  }
}

export class AngerMinFilter extends LeastFilter {
  protected rank(unit: AIUnit) {
    return unit.getAnger();
  }
}

export class AtkMaxFilter extends LeastFilter {
  protected rank(unit: AIUnit) {
    return -unit.getFinalAtk();
  }
}

export class HpMinFilter extends LeastFilter {
  protected rank(unit: AIUnit) {
    return unit.getHpPer();
  }
}

/** The weakest of the others. */
export class OurSiteMinHpPerFilter extends HpMinFilter {
  protected override unitsAt(camp: CampMap, positions: readonly number[]) {
    return super.unitsAt(camp, positions).filter((unit) => unit !== this.unit);
  }
}

/** Units of one vocation, or any when there is none. With a preferred row, only what stands there counts. */
export class VocationFilter extends TargetFilter {
  protected subFilter(camp: CampMap, positions: readonly number[]) {
    if (this.temp.position === TargetFilter.POSITION_ALL) return this.preferred(this.unitsAt(camp, positions));
    const near = this.preferred(this.unitsAt(camp, positions.slice(0, ROW_SIZE)));
    return near.length ? near : this.preferred(this.unitsAt(camp, positions.slice(ROW_SIZE)));
  }

  private preferred(units: AIUnit[]) {
    const wanted = units.filter((unit) => Number(unit.getInfo().vocation) === Number(this.temp.special));
    return this.first(wanted.length ? wanted : units);
  }
}

export class PositionFilter extends TargetFilter {
  protected subFilter(camp: CampMap, positions: readonly number[]) {
    return this.first(this.unitsAt(camp, positions));
  }
}

/** Every unit of one region, however many the rule names. */
export class CampFilter extends TargetFilter {
  protected subFilter(camp: CampMap, positions: readonly number[]) {
    return this.unitsAt(camp, positions).filter((unit) => Number(unit.getInfo().region) === Number(this.temp.special));
  }
}

/** Whoever stands where the acting unit stands on its own side. */
export class SamePosFilter extends TargetFilter {
  protected subFilter(camp: CampMap) {
    return this.unitsAt(camp, [this.unit.upos]);
  }
}

function shuffled(positions: readonly number[]) {
  const order = [...positions];
  for (let i = 0; i < order.length; i++) {
    const j = i + Math.floor(random() * (order.length - i));
    [order[i], order[j]] = [order[j], order[i]];
  }
  return order;
}
