import { expect, test, vi } from 'vitest';
import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap, until } from '../../engine/testing.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { login } from '../../../standin/login.ts';

const { TITLE, WEAPON, FASHION } = AppearanceKind;
const open = { levels: { passed: 12 } };

test('the commander rises to the cap of his degree, then into the next one', async () => {
  const { role } = await login({ ...open, player: { level: 18 }, bag: { 2: '900000', 1012: '10' } });
  await loadView('HeroAvatarUpView');
  await openView('HeroAvatarUpView');
  await advance(300);
  const view = viewOf('HeroAvatarUpView')!;
  const { avatar } = user.hero;
  // two levels are left: they are paid, though ten are asked for
  const cost = [19, 20].reduce((sum, level) => sum + TableReader.row('avatar_level', level)!.coin, 0);
  expect([view.tenCostNum, view.tenBtn.label]).toEqual([Number(cost), '升 2 级']);
  tap(view.tenBtn);
  await advance(400);
  expect([avatar!.lv, user.level.level, role.parts.bag[2], view.oneBtn.visible]).toEqual([20, 20, String(900_000 - cost), false]);
  tap(view.tenBtn);
  await advance(400);
  expect([avatar!.adv, role.parts.bag[1012], view.oneBtn.visible]).toEqual([1, '0', true]);
  view.closeWidget();
  expect(services.hero.judeCanUpNumLv(1)).toBe(true);
});

test('a level that unlocks a skill of the commander says so, once', async () => {
  await login({ ...open, player: { level: 4 }, bag: { 2: '900000' } });
  await loadView('HeroAvatarUpView');
  await openView('HeroAvatarUpView');
  await advance(300);
  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  for (let level = 5; level <= 6; level++) {
    tap(viewOf('HeroAvatarUpView')!.oneBtn);
    await advance(400);
  }
  expect([user.level.level, tips.mock.calls]).toEqual([6, [[expect.stringContaining('战地补给'), true, expect.any(Number)]]]);
});

test('quick taps end with the last level: they ask for no more, and the next degree lies beside the finger', async () => {
  const { role, world } = await login({ ...open, player: { level: 17 }, bag: { 2: '900000', 1012: '10' } });
  await loadView('HeroAvatarUpView');
  await openView('HeroAvatarUpView');
  await advance(400);
  const { oneBtn, tenBtn } = viewOf('HeroAvatarUpView')!;
  const finger = oneBtn.toStage(oneBtn.width - 20, oneBtn.height / 2);
  const refused = vi.spyOn(console, 'error');
  world.faults.late = 150;
  for (const rest of [100, 100, 100, 100, 350, 350]) {
    tap(finger);
    await advance(rest);
  }
  expect([user.hero.avatar!.lv, role.parts.bag[1012], refused.mock.calls]).toEqual([20, '10', []]);
  await advance(1000);
  tap(finger);
  await advance(400);
  expect(role.parts.bag[1012]).toBe('10');
  tap(tenBtn);
  await advance(400);
  expect(role.parts.bag[1012]).toBe('0');
});

test('what can be activated comes first, then what is worn, then the rest', async () => {
  const past = { so: { [TITLE]: 1004 }, owned: { [TITLE]: { 1001: -1, 1004: -1 } } };
  const { role } = await login({ ...open, appearance: past, bag: { 1011: '200' } });
  const model = services.appearance;
  const list = model.getButtonList();
  expect([list[0].label, list[0].select, list.slice(1, 5).map(({ id }) => id)]).toEqual([-1, true, [1003, 1004, 1001, 1002]]);
  model.calculationSelect(list);
  expect([model.changeBtnId, model.appearanceRed]).toEqual([1003, true]);
  await until(model.activeAppearance(TITLE, 1003));
  expect([model.getAppearanceIsActive(TITLE, 1003), user.appearance.titleId, role.parts.bag[1011]]).toEqual([true, 1004, '0']);
  // what the player lacks is not asked for
  await until(model.activeAppearance(TITLE, 1006));
  expect(model.getAppearanceIsActive(TITLE, 1006)).toBe(false);
  expect(model.getTotalAttrByType(TITLE)).toEqual([{ k: 102, v: 0.01 }, { k: 201, v: 60 }, { k: 301, v: 1200 }, { k: 302, v: 0.01 }]);
});

test('what is activated or worn keeps its place as long as the window is open', async () => {
  const past = { so: { [TITLE]: 1004 }, owned: { [TITLE]: { 1001: -1, 1004: -1 } } };
  await login({ ...open, appearance: past, bag: { 1011: '200' } });
  await loadView('AppearanceView');
  await openView('AppearanceView');
  await advance(500);
  const { btnWear, grpBtnList, tabButton } = viewOf('AppearanceView')!;
  const order = () => rowsIn(grpBtnList).slice(1, 5).map(({ data }) => data.id);
  const turnTo = async (tab: number) => {
    tabButton.onButtonClick(tab);
    await advance(500);
  };
  expect(order()).toEqual([1003, 1004, 1001, 1002]);
  for (const isWorn of [false, true]) {
    tap(btnWear);
    await advance(1000);
    expect([services.appearance.getAppearanceHasWear(TITLE, 1003), order()]).toEqual([isWorn, [1003, 1004, 1001, 1002]]);
  }
  await turnTo(1);
  await turnTo(0);
  expect(order()).toEqual([1003, 1004, 1001, 1002]);
  // who comes back to a page finds there what they have left: the same button isn't for something else
  services.appearance.changeSubSelect(1001);
  await turnTo(1);
  await turnTo(0);
  expect(services.appearance.changeBtnId).toBe(1001);
});

test('who taps once more while a look is activated doesn\'t wear it yet', async () => {
  const past = { so: { [TITLE]: 1004 }, owned: { [TITLE]: { 1001: -1, 1004: -1 } } };
  const { world } = await login({ ...open, appearance: past, bag: { 1011: '200' } });
  await loadView('AppearanceView');
  await openView('AppearanceView');
  await advance(500);
  const { btnWear } = viewOf('AppearanceView')!;
  const place = btnWear.toStage(btnWear.width / 2, btnWear.height / 2);
  world.faults.late = 600;
  const states = [];
  for (const pause of [550, 1500, 1000]) {
    tap(place);
    await advance(pause);
    states.push([services.appearance.getAppearanceIsActive(TITLE, 1003), services.appearance.getAppearanceHasWear(TITLE, 1003)]);
  }
  expect(states).toEqual([[false, false], [true, false], [true, true]]);
});

test('the first of a kind is worn at once; a fashion changes the whole figure, and below it is whom the player has chosen', async () => {
  await login({ ...open, appearance: { figure: 100003 }, bag: { 1012: '10', 1013: '20' } });
  const { appearance } = user;
  await until(services.appearance.activeAppearance(FASHION, 6004));
  expect([appearance.skin, appearance.currentAppearance[FASHION]]).toEqual([100004, 6004]);
  await until(services.appearance.cancelAppearance(FASHION));
  expect(appearance.skin).toBe(100003);
  await until(services.appearance.activeAppearance(WEAPON, 3002));
  expect(appearance.weaponPicture).toEqual({ skeletonName: 'gun2', slotName: 'gun', displayName: 'gun' });
});

test('heads: the worn one first, then those that can be worn; a hero unlocks his own', async () => {
  const list = [{ id: 21004, lv: 1, star: 0, awk: 0, adv: 0, an: 0 }];
  await login({ ...open, heroes: { list, formation: { 1: 21004 } }, appearance: { so: { [AppearanceKind.HEAD_PORTRAIT]: 103002 }, hr: [] } });
  const model = services.appearance;
  const [first, ...others] = model.getHeadSources;
  expect(first.titleId).toBe(103002);
  expect(others.filter(({ isEnough }) => isEnough).map(({ titleId }) => titleId)).toEqual([103001, 103003, 103004, 103005, 103006, 103102]);
  expect(others.findIndex(({ isEnough }) => !isEnough)).toBe(6);
  expect(model.geticonRed(103102)).toBe(true);
  await until(model.getRedIcon(103102));
  expect(model.geticonRed(103102)).toBe(false);
});

test('a weapon is only tried on: the hand is empty again when something else is looked at', async () => {
  await login(open);
  await loadView('AppearanceView');
  await openView('AppearanceView');
  await advance(300);
  const view = viewOf('AppearanceView')!;
  const held = async (tab: number) => {
    view.tabButton.onButtonClick(tab);
    await advance(300);
    return (view.heroGrp.getChildAt(0) as SpineAnimator).slotSupport !== undefined;
  };
  expect([await held(0), await held(1), await held(0)]).toEqual([false, true, false]);
});
