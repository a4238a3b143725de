/*
 * Plays through the handbook against a logged-in role: grades, combinations, red dots,
 * celebrations and the order of list rows. Each test logs in with its own starting state and then
 * acts through the services, the user's models or taps on views. The results are read both on the
 * client and, where it matters, in role.parts, which login returns. Views are loaded up front
 * where a test needs them to appear within the few steps that advance() allows.
 */
import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { IllustrateUtils } from './IllustrateUtils.ts';

/**
 * Spread into each login as the common starting state.
 */
const ready = { levels: { passed: 21 } };
/**
 * A hero as the role's list holds it; the tests vary only the id, the stars and in one case the
 * level.
 */
const hero = (id: number, star = 0) => ({ id, lv: 10, star, awk: 0, adv: 0, an: 0 });

test('values reach tiers from their thresholds on', async () => {
  await login(ready);
  // 19 and 20 lie on both sides of the first threshold, which itself already counts as reached. A
  // huge value stays on the last tier, 14, instead of running past it.
  expect([0, 19, 20, 59, 1e9].map(IllustrateUtils.getTargetIndexByValue)).toEqual([0, 0, 1, 1, 14]);
});

test('an owned hero is activated for free and raised for badges and stars; the power follows', async () => {
  const { world, role, until } = await login({ ...ready, bag: { 1090: '30' } });
  const { illustrate } = services;
  // Loaded beforehand, so that opening them later does not wait for an import.
  for (const name of ['IllustrateActivePopView', 'IllustrateActiveShowView', 'IllustrateActiveAttrPopView'] as const) await until(loadView(name));
  expect([illustrate.isRed, illustrate.heroItemDatas[0]]).toMatchObject([true, { id: 21001, isCanActive: true, lv: 0 }]);
  // Taken before the activation, as the power is compared with it afterwards.
  const before = user.hero.getHero(21001)!.selfPower;
  illustrate.openActivePopView(21001);
  await advance(100);
  tap(viewOf('IllustrateActivePopView')!.btnActive);
  await advance(400);
  // The pop-up has closed, and client and role agree on grade 301.
  expect([viewOf('IllustrateActivePopView'), user.illustrate.hb.get(21001), role.parts.handbook.grades[21001]]).toEqual([undefined, 301, 301]);
  expect(user.hero.getHero(21001)!.selfPower).toBeGreaterThan(before);
  // the next grade wants a star
  await until(illustrate.activeGradeHero());
  // Still 301, as the hero has no star yet and the request changed nothing.
  expect(user.illustrate.hb.get(21001)).toBe(301);
  // The star is set in the role and in the client's hero, because each side keeps its own copy;
  // with only one changed they would judge the condition differently.
  role.parts.heroes.list[0].star = 3;
  user.hero.getHero(21001)!.updateData({ star: 3 });
  await drill(world, 3702, () => illustrate.activeGradeHero());
  expect(user.illustrate.hb.get(21001)).toBe(role.parts.handbook.grades[21001]);
});

test('pages and combinations keep their places while they are open', async () => {
  // Twelve heroes, 21001 to 21006 and 22001 to 22006, so that there are enough rows for a change
  // of order to show.
  const heroes = [21001, 22001].flatMap((id) => [0, 1, 2, 3, 4, 5].map((more) => hero(id + more)));
  const { until } = await login({ ...ready, heroes: { list: heroes } });
  const { illustrate } = services;
  for (const name of ['IllustrateMainView', 'IllustrateHeroView', 'IllustrateCombineView'] as const) await until(loadView(name));
  // The same steps run for both lists; the place in this array is also the tab passed to
  // jumpToView.
  const pages = [
    { shown: () => viewOf('IllustrateHeroView')!.grpList, activate: (id: number): Promise<unknown> => user.illustrate.activeGradeHero(id) },
    { shown: () => viewOf('IllustrateCombineView')!.grpList, activate: (id: number): Promise<unknown> => user.illustrate.activeGradeCombine(id) },
  ];
  for (const [tab, { shown, activate }] of pages.entries()) {
    illustrate.jumpToView(tab);
    await advance(1000);
    // A function, so that the rows are read anew before and after the activation.
    const order = () => rowsIn(shown()).map(({ data }) => data.id);
    const before = order();
    await until(activate(before[0]));
    await advance(500);
    // The rows on screen stay where they were although the service's own list, checked next, has
    // already put another entry first.
    expect(order()).toEqual(before);
    const [first] = tab ? illustrate.combineItemDatas : illustrate.heroItemDatas;
    expect(first.id).not.toBe(before[0]);
  }
});

test('a value that is reached is told after the page itself', async () => {
  // One activated page gives a value of 11, below the first threshold of 20, so that activating
  // one more hero can cross it.
  const { until } = await login({ ...ready, handbook: { grades: { 21001: 302 } }, heroes: { list: [21001, 22001, 22002].map((id) => hero(id)) } });
  for (const name of ['IllustrateActiveShowView', 'IllustrateActiveAttrPopView'] as const) await until(loadView(name));
  expect(user.illustrate.rv).toBe(11);
  // activeGradeHero() takes no id and acts on curId.
  services.illustrate.curId = 22002;
  await until(services.illustrate.activeGradeHero());
  await advance(100);
  // The target is already reached, yet its view waits until the first celebration is closed.
  expect(viewOf('IllustrateActiveAttrPopView')).toBeUndefined();
  viewOf('IllustrateActiveShowView')!.closeWidget();
  await advance(100);
  expect(viewOf('IllustrateActiveAttrPopView')!.labValue.text).toContain('20');
});

test('a combination is activated with all its heroes and raised by their stars', async () => {
  // Combination 2 can be activated with these heroes, and one star each is enough for level 1 but
  // no further.
  const { role, until } = await login({ ...ready, heroes: { list: [hero(21003, 1), hero(21006, 1), hero(21001)] } });
  const { illustrate } = services;
  const heavy = () => illustrate.combineItemDatas.find(({ id }) => id === 2)!;
  expect([illustrate.isCombineRed, heavy()]).toMatchObject([true, { isCanActive: true, isActive: false }]);
  // The first call activates at level 0, the second raises to level 1.
  for (const level of [0, 1]) {
    await until(illustrate.activeGradeCombine(2));
    expect([role.parts.handbook.groups[2], user.illustrate.gs.get(2)]).toEqual([level, level]);
  }
  // Not at its maximum, but not to be raised either, which is the state that the refused call
  // below needs.
  expect(heavy()).toMatchObject({ lv: 1, isCanGrade: false, isMax: false });
  // Keeps the expected refusal from filling the test's output.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await expect(until(illustrate.activeGradeCombine(2))).rejects.toMatchObject({ state: 1001 });
});

test('fragments in boxes light a camp only until the player has looked there', async () => {
  const { until } = await login({ ...ready, bag: { 4004: '30' } });
  const { illustrate } = services;
  // Activates the owned heroes of the camp first, so that they cannot be what lights it.
  for (const id of [22001, 22002, 22003]) await until(user.illustrate.activeGradeHero(id));
  expect(illustrate.getHeroRedByCamp(2)).toBe(true);
  await until(openView('IllustrateMainView'));
  illustrate.setCamp(2);
  // these lie open in the bag
  expect(illustrate.getHeroRedByCamp(2)).toBe(true);
  // The fragments are enough to compose 22004, which therefore leads the list although it is not
  // owned.
  expect(illustrate.heroItemDatas[0]).toMatchObject({ id: 22004, canCompose: true, isHas: false });
});

test('a tap activates a combination that is ready, and tells what another one lacks', async () => {
  const { role, until } = await login({ ...ready, heroes: { list: [hero(21003), hero(21006)] } });
  for (const name of ['IllustrateMainView', 'IllustrateCombineView'] as const) await until(loadView(name));
  services.illustrate.jumpToView(1);
  await advance(500);
  const tip = vi.spyOn(ToastUtils, 'show');
  // The first row is the combination whose two heroes are owned; the second lacks some.
  const [first, second] = rowsIn(viewOf('IllustrateCombineView')!.grpList);
  tap(second.btn);
  expect(tip).toHaveBeenCalledWith(731);
  tap(first.btn);
  await advance(500);
  // Only combination 2 was activated, at level 0; the tap on the second row left no trace in the
  // role.
  expect(role.parts.handbook.groups).toEqual({ 2: 0 });
});

test('a hero of a combination can be read, whoever has him', async () => {
  // 21003 is owned at level 50, while 21006, from the same combination, is not owned at all.
  const { until } = await login({ ...ready, heroes: { list: [{ ...hero(21003, 2), lv: 50 }] } });
  await until(loadView('HeroInfoPopView'));
  const icons = services.illustrate.combineItemDatas.flatMap(({ heros }) => heros);
  const read = async (id: number) => {
    // Passes the extra data of the icon itself, just as the combination list holds it.
    services.hero.openInfoFromItem(id, icons.find(({ extra }) => extra?.uid === id)!.extra);
    await advance(100);
    const view = viewOf('HeroInfoPopView')!;
    const texts = [view.labLv.text, view.labAttack.text];
    view.closeWidget();
    // Lets the view finish closing, so that the next read does not find the old one.
    await advance(500);
    return texts;
  };
  // The owned hero shows its real level and attack.
  expect(await read(21003)).toEqual(['50', expect.stringContaining(String(user.hero.getHero(21003)!.getAttrValue(100)))]);
  // The other one shows level 1 and an attack that is not zero.
  expect(await read(21006)).toEqual(['1', expect.stringMatching(/[1-9]/)]);
});
