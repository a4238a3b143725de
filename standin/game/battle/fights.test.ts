/*
 * Checks fights by retelling their reports. A small player of its own takes the hit points from
 * the start of a report, applies damage and healing in the order told, and its result is compared
 * with the outcome that the report or `fight` claims. The other tests fight made-up soldiers with
 * round numbers and look at winners, first blows and round limits. The simulation's tables have to
 * be read before a fight, so `readRules` runs before each test.
 */
import { beforeEach, expect, test } from 'vitest';
import type { EffectVo, FightReport, ReportArmy, TargetResultVo } from '../../../src/battle/presentation/reports/FightReport.ts';
import { ReferenceWave } from '../../../src/battle/simulation/referenceWave.ts';
import { sideOfLevel } from '../campaign/waves.ts';
import { neighbours, sideOfNeighbour } from '../crowd.ts';
import { fight } from './fights.ts';
import { readRules } from './rules.ts';
import { asStrongAs, type Fighter, type Side, valueOf, wounded } from './sides.ts';
import { videos } from './videos.ts';

beforeEach(readRules);

/** Hit points of all units, first as the report begins and then after all that it tells. */
function play({ aa, pa, nrl }: FightReport) {
  // Units of another type than 1 may act with no hit points: lead characters enter the videos with
  // 0 of 0.
  const units = new Map([...aa.us, ...pa.us].map(({ uid, thp, hp, t }) => [uid, { thp, hp, canFall: t === 1 }]));
  const apply = ({ uid, d = 0, r = 0 }: Partial<TargetResultVo>) => {
    const unit = units.get(uid!)!;
    // Damage stops at 0 before healing is added, and healing stops at `thp`: with 100 left, d 250
    // and r 40 leave 40, not 0.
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
        // Looked up anew for each action, after the turn's opening effects, since a buff or an
        // answer to the action before may have felled the unit.
        const { hp, canFall } = units.get(turn.uid)!;
        expect(hp > 0 || !canFall, `${turn.uid} acts`).toBe(true);
        effects(action.bes);
        action.ts?.forEach(apply);
        effects(action.ees);
      }
      effects(turn.ees);
    }
    effects(ees);
  }
  return (side: ReportArmy) => side.us.filter(({ t }) => t === 1).map(({ uid }) => units.get(uid)!.hp);
}

test.each(Object.keys(videos))('what video %s tells leads to its outcome', (id) => {
  const fr = videos[Number(id)]();
  const left = play(fr);
  const isAlive = (side: ReportArmy) => left(side).some((hp) => hp > 0);
  // A win needs an enemy without survivors. A loss says only that some enemy stands: own units may
  // live on when the rounds run out.
  expect([isAlive(fr.aa), isAlive(fr.pa)]).toEqual(fr.w ? [true, false] : [expect.any(Boolean), true]);
});

test('a report comes to what the fight has left, whoever fights', () => {
  const all = neighbours();
  const sides = [1, 10, 20, 30].map(sideOfLevel).concat([5, 40, 90, 160].map((i) => wounded(sideOfNeighbour({ ...all[i], power: 20_000 }), 0.9)));
  for (const [i, own] of sides.entries()) {
    for (const enemy of sides) {
      const { fr, left, hurt } = fight(own, enemy, { dice: i / 10 });
      const after = play(fr);
      expect(after(fr.aa)).toEqual(Object.values(left));
      // Measured against full hit points, not those at the start: an enemy who comes with 0.9 of
      // them counts as hurt by 0.1 before the first blow.
      const whole = fr.pa.us.reduce((sum, { thp }) => sum + thp, 0);
      expect(1 - after(fr.pa).reduce((sum, hp) => sum + hp, 0) / whole).toBeCloseTo(hurt);
    }
  }
});

test('the stronger side wins, and dice decide among equals alone', () => {
  const [one, other] = neighbours().slice(20, 22).map(sideOfNeighbour);
  const wins = (power: number) => Array.from({ length: 20 }, (_, i) =>
    fight(asStrongAs(one, power), asStrongAs(other, 20_000), { dice: i / 20 }).fr.w).reduce((sum, w) => sum + w, 0);
  expect([wins(14_000), wins(28_000)]).toEqual([0, 20]);
});

/** Hits for 100 and stands 1000. */
const soldier = (p: number, more: Partial<Fighter> = {}): Fighter =>
  ({ p, name: '', skin: 210010, skills: [1101, 1202], ...more, attributes: { 101: 100, 301: 1000, ...more.attributes } });
const sideOf = (...fighters: Fighter[]): Side => ({ name: '', power: 0, fighters });

test('the same hero fights by the same rules as in the campaign', () => {
  const firstHit = (own: Fighter, ...enemies: Fighter[]) => fight(sideOf(own), sideOf(...enemies), { dice: 0.5 }).fr.nrl[0].prl[0].as![0];
  // defence counts, and percentages of the attack
  expect(firstHit(soldier(1, { attributes: { 102: 0.5 } }), soldier(1, { attributes: { 201: 5000 } })).ts![0]).toMatchObject({ uid: '2_0_1', d: 75 });
  // who stands opposite is struck first, and who begins at full anger begins with his great skill
  expect(firstHit(soldier(3), soldier(1), soldier(3)).ts!.map(({ uid }) => uid)).toEqual(['2_0_3']);
  expect(firstHit(soldier(1, { attributes: { 412: 100 } }), soldier(1), soldier(5))).toMatchObject({ sk: 1202, ca: -100, ts: [{ uid: '2_0_1' }, { uid: '2_0_5' }] });
});

test('a boss of whom little is left falls, and a side that fights for too long has lost', () => {
  const boss = soldier(2, { attributes: { 301: 1e6 }, now: 150, isBoss: true });
  // The damage credited is the 150 that the boss had left, however hard the last blow was.
  expect(fight(sideOf(soldier(1)), sideOf(boss), { dice: 0 }).fr).toMatchObject({ w: 1, aa: { d: 150 } });
  // With a million hit points on both sides nobody falls, so the round limit ends it, and that
  // counts as a loss.
  const { fr } = fight(sideOf(soldier(1, { attributes: { 301: 1e6 } })), sideOf({ ...boss, now: undefined }), { dice: 0 });
  expect([fr.w, fr.nrl.length, valueOf(boss, 'hp')]).toEqual([0, 20, 1e6]);
});

test('the idle battle notices nothing of a fight beside it', () => {
  const wave = new ReferenceWave();
  const alone = wave.play(12_345);
  const { updateFrame } = wave.battle;
  // A whole fight runs inside every frame of the idle battle. Had it left its own battlefield in
  // place or drawn from the wave's random numbers, the second play would differ from the first.
  wave.battle.updateFrame = function (dt) {
    fight(sideOf(soldier(1, { skills: [1001, 1002] })), sideOf(soldier(1, { skills: [1001, 1002] })), { dice: 0.3 });
    updateFrame.call(this, dt);
  };
  expect(wave.play(12_345)).toEqual(alone);
});
