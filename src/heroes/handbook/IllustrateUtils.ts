import { i18n, tr2 } from '../../core/i18n.ts';
import { keyValues, type KeyValue } from '../../core/tables/keyValues.ts';
import type { Label } from '../../engine/text/Label.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { HeroUtils } from '../HeroUtils.ts';
import type { HeroVo } from '../HeroVo.ts';
import { IllustrateConfig } from './IllustrateConfig.ts';

const LINE = 726;

/** What a grade asks of its hero. */
export const Condition = { star: 2, break: 3 } as const;

/** A condition such as "2:5": what the hero has of it, and needs. Nothing for kinds that nobody knows. */
export function conditionOf(text: string, hero: HeroVo): { kind: number; has: number; needs: number } | undefined {
  const [condition] = keyValues.toPairList(text);
  if (!condition) return undefined;
  const has = { [Condition.star]: hero.star, [Condition.break]: hero.awk }[condition.k];
  return has === undefined ? undefined : { kind: condition.k, has, needs: condition.v };
}

/** The next row of the hero's ladder; nothing at its end. */
export function nextGrade(grade: number, quality: number) {
  const next = IllustrateConfig.getGradeConfig(grade + 1);
  return next?.quality === quality ? next : undefined;
}

export const canPayGrade = (itemcond: string) => keyValues.toPairList(itemcond).every(({ k, v }) => ItemUtils.isEnough(k, v));

/** An attribute a line. */
export const attrLines = (attrs: readonly KeyValue[], line = LINE) =>
  attrs.map(({ k, v }) => i18n(line, HeroUtils.getAttrName(k), HeroUtils.getAttrValue(k, v)));

export const IllustrateUtils = {
  /** The tier that a value of the whole handbook has reached. */
  getTargetIndexByValue(value: number): number {
    const above = IllustrateConfig.targetValues.findIndex((target) => target > value);
    return above < 0 ? IllustrateConfig.targetValues.length - 1 : Math.max(0, above - 1);
  },

  /** Attributes in two columns. */
  setLabAttrs(attrs: readonly KeyValue[], left: Label, right: Label, line = LINE): void {
    const lines = attrLines(attrs, line);
    left.textFlow = tr2(lines.filter((_, i) => i % 2 === 0).join('\n'));
    right.textFlow = tr2(lines.filter((_, i) => i % 2 === 1).join('\n'));
  },

  /** Whether an owned hero can take its next grade now. */
  checkHeroGrade(grade: number, hero: HeroVo | undefined): boolean {
    if (!grade || !hero) return false;
    const next = nextGrade(grade, HeroConfig.getHeroBaseConfig(hero.id).quality);
    if (!next || !canPayGrade(next.itemcond)) return false;
    if (!next.herocond) return true;
    const condition = conditionOf(next.herocond, hero);
    return condition !== undefined && condition.has >= condition.needs;
  },
};
