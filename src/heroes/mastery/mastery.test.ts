import { expect, test } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance, tap } from '../../engine/testing.ts';

const hero = (id: number, adv = 0) => ({ id, lv: 50, star: 10, awk: 0, adv, an: 0 });
const ready = { levels: { passed: 28 }, heroes: { list: [hero(21007, 1), hero(21002, 0), hero(21001)], formation: { 1: 21002 } } };

test('fighters come first, and heroes without mastery never', async () => {
  await login(ready);
  expect(services.mastery.masteryHero.map(({ id }) => id)).toEqual([21002, 21007]);
  expect(user.mastery.getReddot()).toBe(false);
});

test('without a hero who masters anything there are no slots', async () => {
  const { until } = await login({ ...ready, heroes: { list: [hero(21001)], formation: { 1: 21001 } } });
  await until(openView('MasteryView'));
  await advance(300);
  const { item0, grpOpen, grpClosed } = viewOf('MasteryView')!;
  expect([item0, grpOpen, grpClosed].map(({ visible }) => visible)).toEqual([false, false, false]);
});

test('a slot opens at its degree, is promoted, and gives the hero its value', async () => {
  const { world, role, until } = await login({ ...ready, bag: { 1091: '400' } });
  const { mastery } = services;
  await until(loadView('MasteryTenPromoteView'));
  await until(openView('MasteryView', user.hero.getHero(21007)));
  await advance(300);
  const screen = viewOf('MasteryView')!;
  expect([mastery.islock(), screen.grpClosed.visible]).toEqual([false, true]);
  const power = user.hero.getHero(21007)!.selfPower;
  tap(screen.btnOpen);
  await advance(400);
  expect([mastery.islock(), screen.grpOpen.visible, role.parts.bag[1091]]).toEqual([true, true, '390']);
  expect(user.hero.getHero(21007)!.selfPower).toBeGreaterThan(power);
  tap(screen.btnTen);
  await advance(400);
  expect(user.mastery.skillVaule).toHaveLength(10);
  expect(viewOf('MasteryTenPromoteView')!.grpGains.visible).toBe(true);
  expect(mastery.getMasteryData(0)!.v).toBe(role.parts.mastery.slots[21007][0].v);
  // the third slot needs two degrees
  mastery.setPos(2);
  const [degrees, costs] = mastery.getlockInfo();
  expect(mastery.openSkill(degrees[2], costs[2])).toBeUndefined();
  await drill(world, 4833, () => user.mastery.promoteSkillReq(21007, 0, 1, 0));
});

test('a change goes towards a target, which is certain in the end', async () => {
  const slots = { 21007: { 0: { s: 9001, p: 0, v: 480, n: 3 } } };
  const { role, until } = await login({ ...ready, bag: { 1: '50', 1093: '2' }, mastery: { slots, targets: { '21007:0': { skill: 9031, changes: 29 } } } });
  const { mastery } = services;
  mastery.setHero(user.hero.getHero(21007));
  await until(mastery.getSkillAnimReq()!);
  expect([user.mastery.animSkill, user.mastery.changeNum]).toEqual([9031, 29]);
  expect(mastery.chooseItemData()).not.toContain(9001);
  await until(mastery.changeMasteySkill('1093:1')!);
  expect(mastery.getMasteryData(0)).toMatchObject({ s: 9031, v: 6.4, n: 3 });
  expect([mastery.oldSkill, mastery.newSkill, mastery.getMasterySkillByhid()]).toEqual([9001, 9031, [9031]]);
  // it is there: nothing is sent
  expect(mastery.changeMasteySkill('1093:1')).toBeUndefined();
  // four fifths of the full value are enough for a reset
  expect(mastery.canReset(21007, 0)).toBe(true);
  await until(mastery.masteryReset(21007, 0));
  await advance(50);
  expect([role.parts.bag[1], role.parts.bag[1092], mastery.getMasteryData(0)!.v]).toEqual(['0', '3', 0.8]);
  expect(mastery.canReset(21007, 0)).toBe(false);
});

test('without a target one is chosen first, and there always is one', async () => {
  const { until } = await login({ ...ready, mastery: { slots: { 21007: { 0: { s: 9001, p: 0, v: 60, n: 0 } } } } });
  const { mastery } = services;
  for (const name of ['MasteryChangeView', 'MasteryChooseView'] as const) await until(loadView(name));
  mastery.setHero(user.hero.getHero(21007));
  await until(mastery.getSkillAnimReq()!);
  await advance(300);
  viewOf('MasteryChooseView')!.closeWidget();
  await advance(300);
  expect(user.mastery.animSkill).toBe(mastery.chooseItemData()[0]);
});
