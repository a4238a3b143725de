import { GameUtils } from '../../core/GameUtils.ts';
import { HeroAttrId } from '../../core/kinds/heroKinds.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { type Amount, BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { MechaConfig, type MechaRow } from './MechaConfig.ts';
import type { MechaVo } from './MechaModel.ts';

const FROM_FIRST = 1;
const NOT_ACTIVATED = -1;

const mechaOf = (id: number): MechaVo | undefined => user.mecha.ms?.[id];
const templateOf = ({ tid }: MechaVo): Partial<MechaRow> => MechaConfig.getMechaBaseVo(tid) ?? {};
const entryAt = (list: string | undefined, index: number): string | undefined => list?.split(',')[index];

/** The levels from one up to a mecha's, each with its row. */
function levelsTo(level: number) {
  const rows = Array.from({ length: level }, (_, i) => MechaConfig.getMechaLvVo(i + FROM_FIRST));
  return rows.filter((row) => row !== undefined);
}

/** What mechas are worth, cost, and bring into battle. */
export const MechaUtils = {
  getMechaScore(id: number): number {
    const mecha = mechaOf(id);
    if (!mecha) return 0;
    const { score = 0, starscore = 0, scoreparm = 1 } = templateOf(mecha);
    const levels = levelsTo(mecha.lv ?? 0).reduce((sum, row) => sum + row.addscore * Number(scoreparm), 0);
    const talents = (mecha.ts ?? []).reduce((sum, talent) => sum + (MechaConfig.getMechaTalentVo(talent)?.score ?? 0), 0);
    return score + starscore * (mecha.sr ?? 0) + levels + talents;
  },

  /** What it takes to reach a level. */
  getMechaUpNeed(level: number, template: number): KeyValue[] {
    const row = MechaConfig.getMechaLvVo(level);
    if (!row) return [];
    const { k, v } = GameUtils.str2kv1(row.costnum);
    return [{ k, v: v * Number(MechaConfig.getMechaBaseVo(template)?.consume ?? 1) }];
  },

  /** As many levels as `held` pays for, the next one at least, and what they cost together. */
  getMechaAllUp(level: number, template: number, held: Amount): { levels: number; cost: number } {
    const sum = { levels: 0, cost: 0 };
    while (level + sum.levels < MechaConfig.upgrade_max) {
      const [{ v }] = MechaUtils.getMechaUpNeed(level + sum.levels + 1, template);
      if (sum.levels && !BigNumUtils.isGreaterThanOrEqualTo(held, sum.cost + v)) break;
      sum.levels++;
      sum.cost += v;
    }
    return sum;
  },

  /** The fragments for the next star. */
  getMechaStarNeed(stars: number, template: number): number {
    const { starmax = 0, starcost } = MechaConfig.getMechaBaseVo(template) ?? {};
    return stars >= starmax ? 0 : Number(entryAt(starcost, stars));
  },

  /** What may pay for learning talents, the preferred first. */
  getLearnSkillCost(kind: number): KeyValue[] {
    return GameUtils.str2kv(MechaConfig.getInitValue('spend').split('|')[kind - 1]);
  },

  getAttrBase: (mecha: MechaVo): KeyValue[] => GameUtils.toPairList(templateOf(mecha).baseattr),

  getAttrLevelValue(mecha: MechaVo, attribute: number, level: number): number {
    const factor = Number(templateOf(mecha).riseattr ?? 1);
    return levelsTo(level)
      .flatMap(({ addattr }) => GameUtils.toPairList(addattr))
      .reduce((sum, { k, v }) => (k === attribute ? sum + v * factor : sum), 0);
  },

  getAttrLevel(mecha: MechaVo, level: number): KeyValue[] {
    return GameUtils.toPairList(MechaConfig.getMechaLvVo(level)?.addattr)
      .map(({ k }) => ({ k, v: MechaUtils.getAttrLevelValue(mecha, k, level) }));
  },

  /** The whole of what the stars bring: the entries don't add up. */
  getAttrStarValue(mecha: MechaVo, stars: number): KeyValue[] {
    return GameUtils.toPairList(entryAt(templateOf(mecha).starattr, stars));
  },

  getAttrTalentValue(talent: number, stars: number): KeyValue[] {
    const row = MechaConfig.getMechaTalentVo(talent);
    return GameUtils.toPairList(row?.baseattr).map(({ k, v }) => ({ k, v: v + Number(row!.value) * stars }));
  },

  getAttrTalent: ({ ts = [], sr = 0 }: MechaVo): KeyValue[] =>
    ts.flatMap((talent) => MechaUtils.getAttrTalentValue(talent, sr)),

  getAttrBookValue(group: number, level: number): KeyValue {
    const row = MechaConfig.getMechaBookVo(group, level);
    return row ? GameUtils.str2kv1(row.addattr) : { k: HeroAttrId.Attack, v: 0 };
  },

  /** The books' attributes in two columns. */
  getMechaBookAttrs(): [KeyValue[], KeyValue[]] {
    const columns: [KeyValue[], KeyValue[]] = [[], []];
    const active = Object.entries(user.mecha.bs ?? {}).filter(([, level]) => level !== NOT_ACTIVATED);
    for (const [index, [group, level]] of active.entries()) {
      const { k, v } = MechaUtils.getAttrBookValue(Number(group), level);
      // parts that are not shown stand for their total, whose id is one lower
      const isShown = TableReader.getConfig().fight_attribute?.get(k)?.show;
      columns[index % 2].push({ k: isShown ? k : k - 1, v });
    }
    return columns;
  },

  /** With what a mecha enters battle; books don't count. */
  getMechaTotalAttrs(id: number): KeyValue[] {
    const mecha = mechaOf(id);
    if (!mecha) return [];
    return MechaUtils.setSameAttr([
      ...MechaUtils.getAttrBase(mecha),
      ...MechaUtils.getAttrLevel(mecha, mecha.lv ?? 0),
      ...MechaUtils.getAttrStarValue(mecha, mecha.sr ?? 0),
      ...MechaUtils.getAttrTalent(mecha),
    ]);
  },

  setSameAttr: (attributes: readonly KeyValue[]): KeyValue[] => GameUtils.mergekvs(attributes, []),
};
