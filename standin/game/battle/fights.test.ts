import { expect, test } from 'vitest';
import type { EffectVo, FightReport, ReportArmy, TargetResultVo } from '../../../src/battle/presentation/reports/FightReport.ts';
import { table } from '../../tables.ts';
import { fight } from './fights.ts';
import { videos } from './videos.ts';
import { sideOfLevel } from '../campaign/waves.ts';

function reportOf(level: number) {
  let seed = level;
  const random = () => (seed = (seed * 16_807) % 2_147_483_647) / 2_147_483_647;
  return fight(sideOfLevel(level), sideOfLevel(31 - level), { table, random }).fr;
}

test.each<[what: string, write: () => FightReport]>([
  ['the first level against the last', () => reportOf(1)],
  ['equals', () => reportOf(15)],
  ['the last level against the first', () => reportOf(30)],
  ...Object.entries(videos(table)).map(([id, write]) => [`video ${id}`, write] as [string, () => FightReport]),
])('what a report tells leads to its outcome: %s', (_what, write) => {
  const { aa, pa, nrl, w } = write();
  const fallsOn = new Map([...aa.us, ...pa.us].map(({ uid, thp, hp, t }) => [uid, { thp, hp, canFall: t === 1 }]));
  const apply = ({ uid, d = 0, r = 0 }: Partial<TargetResultVo>) => {
    const unit = fallsOn.get(uid!)!;
    unit.hp = Math.min(unit.thp, Math.max(0, unit.hp - d) + r);
  };
  const effects = (list: EffectVo[] | undefined) => {
    for (const { pe, b } of list ?? []) for (const one of [...(pe?.ts ?? []), ...(b ? [b] : [])]) apply(one);
  };
  for (const { bes, prl, ees } of nrl) {
    effects(bes);
    for (const turn of prl) {
      effects(turn.bes);
      for (const action of turn.as ?? []) {
        const { hp, canFall } = fallsOn.get(turn.uid)!;
        expect(hp > 0 || !canFall, `${turn.uid} acts`).toBe(true);
        effects(action.bes);
        action.ts?.forEach(apply);
        effects(action.ees);
      }
      effects(turn.ees);
    }
    effects(ees);
  }
  const isAlive = (side: ReportArmy) => side.us.some(({ uid, t }) => t === 1 && fallsOn.get(uid)!.hp > 0);
  expect([isAlive(aa), isAlive(pa)]).toEqual(w ? [true, false] : [expect.any(Boolean), true]);
});
