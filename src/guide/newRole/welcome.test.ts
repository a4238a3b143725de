import { expect, test } from 'vitest';
import { login } from '../../../standin/login.ts';
import { momentsNow } from '../../core/attention.ts';
import { loadView, viewOf } from '../../core/views.ts';
import { advance, tap } from '../../engine/testing.ts';

test('players and their army go on while the welcome gift flies home', async () => {
  const { until } = await login({ firstLogin: {} });
  await until(loadView('HeroMainView'));
  while (!viewOf('FirstLoginAwardView')) await advance(100);
  await advance(500);
  const stands = () => momentsNow().some((view) => view.stopsFight());
  expect(stands()).toBe(true);
  tap(viewOf('FirstLoginAwardView')!.btnGet);
  await advance(600);
  expect([viewOf('FirstLoginAwardView') !== undefined, stands()]).toEqual([true, false]);
  tap(viewOf('BottomNavigateView')!.btnRosters);
  await advance(300);
  expect(viewOf('HeroMainView')).toBeDefined();
});
