import { expect, test } from 'vitest';
import { refresh } from '../../../standin/game/activities.ts';
import { pass } from '../../../standin/game/clock.ts';
import { drill } from '../../../standin/drill.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { viewOf } from '../../core/views.ts';
import { advance, tap, tick } from '../../engine/testing.ts';
import { handlers } from '../../../standin/game/game.ts';
import type { FestivalLoginView } from './FestivalLoginView.ts';
import { FestivalLoginViewModel } from './FestivalLoginViewModel.ts';
import { LoginRewardsViewModel } from './LoginRewardsViewModel.ts';

const ACTIVITY = 10008;
const FESTIVAL = 10038;
const ENTRANCE = 20019;
const LOGIN_REWARDS = 104;
const FESTIVAL_DAYS = 121;

const model = () => user.activity.models[ACTIVITY]!;

async function opened<Name extends Parameters<typeof viewOf>[0]>(name: Name) {
  while (!viewOf(name)) await tick();
  await advance(300);
  return viewOf(name)!;
}

test('each day with a login brings an award; missed ones wait, and with the last one the entrance goes', async () => {
  const { world, role, until } = await login();
  const days = LoginRewardsViewModel.getInst();
  expect([days.daytime, model().reddotNum]).toEqual([1, 1]);
  await until(days.getRewardReq(1));
  expect([role.parts.bag[1021], model().reddotNum]).toEqual(['5', 0]);
  await expect(until(days.getRewardReq(2))).rejects.toMatchObject({ state: 1001 });

  for (let day = 2; day <= 8; day++) {
    pass(world, { days: 1 });
    // at midnight all events tell of themselves, and the client reads some messages in each frame
    await advance(1000);
  }
  expect(days.daytime).toBe(8);
  for (const day of [5, 2, 3, 4, 6]) await until(days.getRewardReq(day));
  expect([model().isActVisible(), model().reddotNum]).toEqual([true, 1]);
  await until(days.getRewardReq(7));
  expect(model().isActVisible()).toBe(false);
  expect(handlers.get(2101)!(role, {})).toMatchObject({ list: expect.not.arrayContaining([expect.objectContaining({ id: ACTIVITY })]) });
  expect(role.parts.heroes.list).toContainEqual(expect.objectContaining({ id: 23006 }));

  for (const state of ['gone', 'open']) runCommand(world, '/activity', JSON.stringify({ id: ACTIVITY, state }));
  await advance(100);
  expect([model().isActVisible(), days.daytime]).toEqual([true, 1]);
});

test('the window shows seven days and claims with a tap; it closes with its activity', async () => {
  const { world } = await login();
  route(ENTRANCE, LOGIN_REWARDS);
  const view = await opened('LoginRewardsView') as any;
  const { itemList } = view.grp.children[0];
  expect(itemList.numChildren).toBe(6);
  expect(model().firstLoginReddot).toBe(false);
  expect(itemList.children[0].grpGet.getChildByName('Effects').visible).toBe(true);
  tap(itemList.children[0].grpGet);
  await advance(300);
  expect([itemList.children[0].imgHasget.visible, itemList.children[0].grpGet.visible]).toEqual([true, false]);
  runCommand(world, '/activity', JSON.stringify({ id: ACTIVITY, state: 'gone' }));
  await advance(300);
  expect(viewOf('LoginRewardsView')).toBeUndefined();
});

test('the festival is a page of the shared window, which closes with its last activity', async () => {
  const { world, role } = await login();
  runCommand(world, '/activity', JSON.stringify({ id: FESTIVAL, state: 'open', seconds: 3600 }));
  await advance(100);
  route(ENTRANCE, FESTIVAL_DAYS);
  const view = await opened('ActivityView');
  while (!view.getTransaction().getFragment(FESTIVAL)) await tick();
  expect([view.openActivities, services.activityView.section]).toEqual([[FESTIVAL], FESTIVAL]);
  const { grp } = view.getTransaction().getFragment(FESTIVAL) as unknown as FestivalLoginView;
  const shown = () => grp.children.filter(({ visible }) => visible).length;
  expect(shown()).toBe(7);
  refresh(role, FESTIVAL, { rws: { 1: [{ k: 1, v: 100 }], 2: [{ k: 2, v: 100 }] } });
  await advance(200);
  expect(shown()).toBe(2);
  await drill(world, 2181, () => FestivalLoginViewModel.getInst().getRewardReq(1).catch((refusal) => {
    // the lost reply had brought the award
    if (refusal.state !== 1203) throw refusal;
  }));
  runCommand(world, '/activity', JSON.stringify({ id: FESTIVAL, state: 'gone' }));
  await advance(300);
  expect([viewOf('ActivityView'), services.activityView.section]).toEqual([undefined, undefined]);
});
