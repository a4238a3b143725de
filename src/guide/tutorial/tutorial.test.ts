import { expect, test, vi } from 'vitest';
import { login } from '../../../standin/login.ts';
import { BattleData } from '../../battle/simulation/BattleData.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { viewOf } from '../../core/views.ts';
import { advance, tap } from '../../engine/testing.ts';
import { checkBattleLv, checkCondition, checkIsPass } from './conditions.ts';
import { FINGERS } from './fingerTargets.ts';
import { GuideConfig } from './GuideConfig.ts';

const shown = () => services.guide.hand?.step.id;
async function untilShown(step: number) {
  for (let i = 0; i < 60 && !(shown() === step && services.guide.isMoveFinish); i++) await advance(100);
  expect(shown()).toBe(step);
}

test('a new player is welcomed, fires his first skill, and the tutorial lets go', async () => {
  const { role } = await login({ guide: {} });
  await untilShown(101);
  tap(viewOf('GuideView')!.grpClick);
  await untilShown(102);
  tap(viewOf('GuideView')!.grpClick);
  await untilShown(103);
  while (!services.battle.inBattle) await advance(100);
  tap(viewOf('GuideView')!.hand);
  await advance(1500);
  expect([user.levels.getSkillUseNum(101), role.parts.guide.open, viewOf('GuideView')]).toEqual([1, [], undefined]);
});

test('a forced step whose view never opens gives way', async () => {
  const { role } = await login({ levels: { passed: 2 }, guide: { open: [3] } });
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(FINGERS[7], 'find').mockReturnValue(undefined);
  await advance(4000);
  expect([role.parts.guide.open, viewOf('GuideView')]).toEqual([[], undefined]);
});

test('conditions and levels hold steps back', async () => {
  await login({ player: { level: 10 } });
  expect([checkIsPass('22,28', '10,21001'), checkIsPass('22,28', '11,21001'), checkCondition(3, '')]).toEqual([true, false, true]);
  const step = GuideConfig.getGuideData(3)!;
  vi.spyOn(GuideConfig, 'getGuideData').mockReturnValue({ ...step, lv: '3-5' });
  const at = (curLevel: number, curProgress: number) => {
    Object.assign(BattleData.getInstance(), { curLevel, curProgress });
    return checkBattleLv(step);
  };
  user.guide.loadGs = [];
  expect([at(3, 5), at(3, 6), at(4, 1)]).toEqual([false, true, true]);
  user.guide.loadGs = [3];
  expect(at(1, 1)).toBe(true);
});

test('every finger of the tutorial has its target', async () => {
  await login();
  const steps = [1, 2, 3, 4, 5, 99].flatMap((team) => [1, 2, 3].flatMap((step) => GuideConfig.getGuideData(team, step) ?? []));
  expect(steps.filter(({ finger }) => !FINGERS[finger])).toEqual([]);
});
