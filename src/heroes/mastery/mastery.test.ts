import { expect, test } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { isShown, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap, until } from '../../engine/testing.ts';

const hero = (id: number, adv = 0) => ({ id, lv: 50, star: 10, awk: 0, adv, an: 0 });
const ready = { levels: { passed: 100 }, heroes: { list: [hero(21007, 1), hero(21002, 0), hero(21001)], formation: { 1: 21002 } } };

async function openSlot() {
  await until(loadView('MasteryPromoteView'));
  await until(openView('MasteryView', user.hero.getHero(21007)));
  await advance(400);
  const screen = viewOf('MasteryView')!;
  tap(screen.btnOpen);
  await advance(1000);
  return screen;
}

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
  await advance(400);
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
  // more comes while the window is open
  user.bag.updateBagItem([{ id: 1091, c: '7777' }]);
  await advance(200);
  expect(rowsIn(screen.grpConsume)[0].labCount.text).toContain('7777');
  // the third slot needs two degrees
  mastery.setPos(2);
  const [degrees, costs] = mastery.getlockInfo();
  expect(mastery.openSkill(degrees[2], costs[2])).toBeUndefined();
  await drill(world, 4833, () => user.mastery.promoteSkillReq(21007, 0, 1, 0));
});

test('a promotion that comes late opens nothing over the hero to whom players have turned', async () => {
  await login({ ...ready, bag: { 1091: '400' } });
  const { mastery } = services;
  const screen = await openSlot();
  const { v } = mastery.getMasteryData(0)!;
  tap(screen.btnOne);
  mastery.setHero(user.hero.getHero(21002));
  await advance(600);
  expect([user.mastery.masteryData.get(21007)!.get(0)!.v > v, viewOf('MasteryPromoteView')]).toEqual([true, undefined]);
});

test('whoever taps on where they have promoted does it once: what it has brought closes elsewhere', async () => {
  const { role } = await login({ ...ready, bag: { 1091: '400' } });
  const screen = await openSlot();
  const { btnOne } = screen;
  const at = btnOne.toStage(btnOne.width / 2, btnOne.height / 2);
  const left: string[] = [];
  for (let taps = 0; taps < 4; taps++) {
    tap(at);
    await advance(800);
    left.push(role.parts.bag[1091]);
  }
  expect([new Set(left).size, isShown('MasteryPromoteView')]).toEqual([1, true]);
  tap(viewOf('MasteryPromoteView')!.btnOk);
  await advance(400);
  expect(isShown('MasteryPromoteView')).toBe(false);
});

test('a value that is nearly full promises no more than its limit, and a full one asks for no more', async () => {
  const slot = { s: 9033, p: 0, v: 7.9, n: 3 };
  const { until } = await login({ ...ready, mastery: { slots: { 21007: { 1: slot } } } });
  await until(openView('MasteryView', user.hero.getHero(21007)));
  await advance(300);
  const { mastery } = services;
  mastery.setPos(1);
  await until(openView('MasteryPromoteView'));
  await advance(300);
  const { labValueNext, btnAgain } = viewOf('MasteryPromoteView')!;
  expect([labValueNext.text, btnAgain.touchEnabled]).toEqual([expect.stringContaining('8.0%'), true]);
  mastery.getMasteryData(1)!.v = 8;
  viewOf('MasteryPromoteView')!.open();
  expect([labValueNext.text, btnAgain.touchEnabled]).toEqual([expect.stringContaining('8.0%'), false]);
});

test('a change goes towards a target, which is certain in the end', async () => {
  const slots = { 21007: { 0: { s: 9001, p: 0, v: 480, n: 3 }, 1: { s: 9033, p: 0, v: 7.9, n: 3 } } };
  const { role, until } = await login({ ...ready, bag: { 1: '100', 1093: '2' }, mastery: { slots, targets: { '21007:0': { skill: 9031, changes: 29 } } } });
  const { mastery } = services;
  mastery.setHero(user.hero.getHero(21007));
  await until(mastery.getSkillAnimReq()!);
  expect([user.mastery.animSkill, user.mastery.changeNum]).toEqual([9031, 29]);
  expect(mastery.chooseItemData()).not.toContain(9001);
  await until(mastery.changeMasteySkill('1093:1')!);
  expect(mastery.getMasteryData(0)).toEqual({ s: 9031, p: 0, v: 6.4 });
  expect([mastery.oldSkill, mastery.newSkill, mastery.getMasterySkillByhid()]).toEqual([9001, 9031, [9033, 9031]]);
  // it is there: nothing is sent
  expect(mastery.changeMasteySkill('1093:1')).toBeUndefined();
  // four fifths of the full value are enough for a reset, which gives back what this skill has had
  for (const [slot, returned] of [[0, undefined], [1, '3']] as const) {
    expect(mastery.canReset(21007, slot)).toBe(true);
    await until(mastery.masteryReset(21007, slot));
    await advance(50);
    expect([role.parts.bag[1092], mastery.getMasteryData(slot)!.v, mastery.canReset(21007, slot)]).toEqual([returned, 0.8, false]);
  }
  expect(role.parts.bag[1]).toBe('0');
});

test('what one slot gets is no target of another any more, whose changes go on counting', async () => {
  const slots = { 21007: { 0: { s: 9001, p: 0, v: 480, n: 0 }, 1: { s: 9002, p: 0, v: 20, n: 0 } } };
  const targets = { '21007:0': { skill: 9033, changes: 29 }, '21007:1': { skill: 9033, changes: 20 } };
  const { role, until } = await login({ ...ready, bag: { 1093: '2' }, mastery: { slots, targets } });
  await until(user.mastery.changeMasteySkillReq(21007, 0));
  expect(role.parts.mastery.slots[21007][0].s).toBe(9033);
  services.mastery.setHero(user.hero.getHero(21007));
  services.mastery.setPos(1);
  await until(services.mastery.getSkillAnimReq()!);
  expect([user.mastery.animSkill, user.mastery.changeNum]).toEqual([0, 20]);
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
