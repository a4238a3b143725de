import { autorun } from 'mobx';
import { beforeEach, expect, test, vi } from 'vitest';
import { appearance } from '../../../standin/game/heroes/appearance.ts';
import { grant } from '../../../standin/game/bag.ts';
import { push } from '../../../standin/game/game.ts';
import { markSystem, openSystems } from '../../../standin/game/systems.ts';
import { login } from '../../../standin/login.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { setPaused } from '../../engine/loop.ts';
import { advance, spend } from '../../engine/testing.ts';
import { AppearanceKind } from '../kinds/AppearanceKind.ts';
import { GameEvent } from '../GameEvent.ts';
import { GameSystemOpen } from '../gates/GameSystemOpen.ts';
import { GameUtils } from '../GameUtils.ts';
import { services } from '../services.ts';
import { TableReader } from '../tables/TableReader.ts';
import { user } from '../user.ts';
import { provideViews } from '../views.ts';

const { SKIN, WEAPON } = AppearanceKind;

beforeEach(() => {
  for (const level of ['error', 'warn', 'log'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  return () => void vi.restoreAllMocks();
});

test('the bag tells of resources, level and VIP', async () => {
  const { role } = await login({ player: { level: 5, vip: 1, vipPoints: 10 } });
  const effect = vi.fn(async () => ({}));
  provideViews({ VipProtEffectView: effect });
  const levelUp = vi.spyOn(platform, 'updateRole');
  const openSystems = vi.spyOn(GameSystemOpen, 'openSystemByLevel');
  grant(role, [{ k: 2, v: '99999999999999999999' }]);
  push(role, 3001, { ua: { l: 6 } });
  await advance(100);
  expect([user.resource.gold, user.resource.diamond, user.level.level]).toEqual(['99999999999999999999', '0', 6]);
  expect(levelUp.mock.lastCall![0]).toMatchObject({ updateType: MainEvent.LEVELUP, role_level: 6 });
  expect(openSystems).toHaveBeenCalledOnce();
  expect([user.userVip.vipLevel, user.userVip.vipPoint]).toEqual([1, 10]);

  push(role, 3001, { ua: { v: 1, vp: 20 } });
  await advance(100);
  expect([user.userVip.vipPoint, effect.mock.calls.length]).toEqual([20, 0]);
  push(role, 3001, { ua: { v: 2, vp: 5 } });
  await advance(100);
  expect([user.userVip.vipLevel, effect.mock.calls.length]).toEqual([2, 1]);
  expect(user.userVip.nextVipConfig).toBe(TableReader.getConfig().vip_level!.get(3));

  vi.spyOn(platform, 'checkFuncON').mockImplementation((id) => id !== FunctionID.RECHARGE);
  EventMgr.inst.event(MainEvent.RECHARGE);
  push(role, 3001, { ua: { v: 3 } });
  await advance(100);
  expect([user.rechargeAvaiable, user.userVip.vipLevel, effect.mock.calls.length]).toEqual([false, 3, 1]);
});

test('the score pop-up is asked for when the score changes, and rolls from the one before', async () => {
  const { role } = await login();
  push(role, 2002, { s: 100, olds: 100 });
  await advance(100);
  const seen: unknown[] = [];
  vi.spyOn(GameUtils, 'doFlyScore').mockImplementation(() => void seen.push(user.userProperty.fightScore));
  const stop = autorun(() => void user.userProperty.fightScore);
  push(role, 2002, { s: 250, ms: 250 });
  push(role, 2002, { n: '小安' });
  push(role, 2002, { s: 250, ms: 250 });
  await advance(100);
  stop();
  const { fightScore, realFightMaxScore, oldShiver } = user.userProperty;
  expect([seen, fightScore, realFightMaxScore, oldShiver]).toEqual([[100], 250, 250, 100]);
  expect(user.userInfo.name).toBe('小安');
});

test('the first appearance of a kind is worn at once', async () => {
  const { until, role } = await login({ bag: { 1012: '700' } });
  const events: string[] = [];
  for (const name of [GameEvent.CHANGE_ROLE_APPEARANCE, GameEvent.BATTLE_FORMATION_RESET]) {
    EventMgr.inst.on(name, () => events.push(name));
  }
  const look = user.appearance;
  expect([look.skin, look.headId, look.headPicture]).toEqual([100001, 103001, 'head_lead1_png']);
  await until(look.activeAppearance(WEAPON, 3002));
  expect([look.weaponId, events.splice(0)]).toEqual([3002, ['change.role.appearance', 'battle.formation.reset']]);
  await until(look.activeAppearance(WEAPON, 3003));
  expect([look.weaponId, events.length]).toEqual([3002, 0]);
  await until(look.cancelAppearance(WEAPON));
  expect([look.weaponId, events.length]).toEqual([0, 2]);
  // but not over what players choose meanwhile
  await until(Promise.all([look.activeAppearance(WEAPON, 3004), look.useAppearance(WEAPON, 3002)]));
  expect(look.weaponId).toBe(3002);
  const before = [...look.currentTitleRed];
  await until(look.getRedIcon(104101));
  expect([look.currentTitleRed, appearance(role).hr]).toEqual([[...before, 104101], [...before, 104101]]);
  await expect(until(look.activeAppearance(SKIN, 1))).rejects.toMatchObject({ head: { state: 1001 } });
});

test('an appearance that runs out is gone a second later', async () => {
  const { role } = await login();
  const end = role.world.now() + 5000;
  Object.assign(appearance(role), { so: { [SKIN]: 100002 }, owned: { [SKIN]: { 100002: end, 100001: -1 } } });
  user.appearance.updateApsMap({ [SKIN]: { 100002: 5000, 100001: -1 } });
  const { cdObserver } = user.appearance;
  await advance(4000);
  expect(user.appearance.cdObserver).toBeGreaterThan(cdObserver);
  expect(user.appearance.apsMap.size).toBe(2);
  await advance(3500);
  expect([...user.appearance.apsMap.keys()]).toEqual([`${SKIN}_100001`]);
});

test('newly opened systems wait for their pop-up, and red marks come and go', async () => {
  const { role, until } = await login();
  const pop = vi.spyOn(services.open, 'checkOpenPop');
  TableReader.row('open_system', 8)!.sysanimation = -1;
  TableReader.row('open_system', 7)!.sysanimation = 1;
  openSystems(role, [8]);
  openSystems(role, [7, 8]);
  markSystem(role, 24);
  await advance(400);
  expect([user.open.ap.length, user.open.sr.get(24)]).toEqual([0, 1]);
  await advance(300);
  expect([[...user.open.ap], pop.mock.calls.length]).toEqual([[7], 1]);
  await until(user.open.cancelOpenRed(24));
  expect(user.open.sr.get(24)).toBe(0);
});

test('countdowns catch up after a loading', async () => {
  const { world } = await login();
  const update = vi.spyOn(user.arena, 'update');
  await advance(2000);
  expect(update.mock.lastCall![0]).toBeCloseTo(1000, -2);
  world.faults.late = 900;
  for (const session of [...world.sessions]) session.close();
  update.mockClear();
  await advance(8000);
  const steps = update.mock.calls.map(([ms]) => ms);
  expect(Math.max(...steps)).toBeGreaterThan(2700);
  expect(steps.at(-1)).toBeLessThan(1100);
  expect(steps.reduce((sum, step) => sum + step)).toBeGreaterThan(7000);
});

test('after hours of sleep countdowns soon go on once a second again', async () => {
  await login();
  const update = vi.spyOn(user, 'update');
  setPaused(true);
  spend(8 * 3_600_000);
  setPaused(false);
  await advance(10_000);
  expect(update.mock.calls.length).toBeLessThan(100);
});
