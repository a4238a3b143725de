import { afterEach, expect, test, vi } from 'vitest';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { advance } from '../../engine/testing.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { pass } from '../../../standin/game/clock.ts';
import { login } from '../../../standin/login.ts';
import { AdManager } from './AdManager.ts';

const { ENERGY, CRAZY } = AdManager;
const MINUTE = 60_000;
const PLAYER = { player: { level: 6 }, levels: { passed: 5 } };

afterEach(() => vi.restoreAllMocks());

function hear() {
  const heard: unknown[] = [];
  EventMgr.inst.on(GameEvent.BATTLE_ON_SET_SUPER_CLICK, ({ data }: { data: object }) => heard.push(data), heard);
  EventMgr.inst.on(GameEvent.BATTLE_ON_SET_CLICK, () => heard.push('click'), heard);
  return heard;
}

test('the first booster is free; a crazy one takes its place and makes the battle fast', async () => {
  const { role, until } = await login({ ...PLAYER, bag: { 1072: '1' } });
  const ads = AdManager.getInstance();
  const heard = hear();
  await until(ads.clickUseBefore(ENERGY)!);
  expect([ads.clickType, ads.hadUseFree, Math.ceil(ads.clickDuration / MINUTE)]).toEqual([ENERGY, 1, 10]);
  expect(heard).toEqual(['click', { speed: 1, totalTime: 10 * MINUTE }]);

  const asked = vi.spyOn(CommonUtils, 'showCommonTipView').mockImplementation(() => {});
  expect(ads.clickUseBefore(CRAZY)).toBeUndefined();
  heard.length = 0;
  await until(asked.mock.calls[0][0].okCallBack!() as Promise<void>);
  expect(heard).toEqual(['click', { speed: 2, totalTime: 5 * MINUTE }]);
  expect([ads.clickType, role.parts.bag[1072]]).toEqual([CRAZY, '0']);
});

test('time runs out second by second, and stands still while the tutorial holds the battle', async () => {
  await login(PLAYER);
  const ads = AdManager.getInstance();
  const heard = hear();
  ads.onPush({ body: { acd: 1500, ty: ENERGY } });
  heard.length = 0;
  ads.update(1000);
  expect([ads.clickDuration, heard]).toEqual([500, []]);
  services.battle.isPaused = true;
  ads.update(1000);
  expect([ads.clickDuration, heard]).toEqual([-500, ['click']]);
  services.battle.isPaused = false;
});

test('a booster that the tutorial held runs on after the next login, and ends', async () => {
  const { world, until } = await login(PLAYER);
  const ads = AdManager.getInstance();
  await until(ads.clickUse(ENERGY));
  await until(ads.autoClickStop());
  const left = async (minutes: number) => {
    pass(world, { seconds: minutes * 60 });
    await until(ads.loadData());
    return Math.ceil(ads.clickDuration / MINUTE);
  };
  expect([await left(60), await left(4), await left(7)]).toEqual([10, 6, 0]);
});

test('the server learns once that the tutorial holds the battle', async () => {
  await login(PLAYER);
  const ads = AdManager.getInstance();
  const sent = vi.spyOn(socket, 'request').mockResolvedValue({} as never);
  await ads.checkAutoClickState(true);
  expect(sent).not.toHaveBeenCalled();
  ads.updateData({ acd: 5000, ty: ENERGY });
  for (const isPaused of [false, false, true, true, false]) await ads.checkAutoClickState(isPaused);
  expect(sent.mock.calls.map(([opcode]) => opcode)).toEqual([4368, 4367, 4368]);
});

test('energy is bought, shared for and watched for, so often a day', async () => {
  const { role, until } = await login({ ...PLAYER, bag: { 1: '30' } });
  const ads = AdManager.getInstance();
  await until(ads.purchase());
  await expect(until(ads.purchase())).rejects.toMatchObject({ head: { state: 1002 } });
  for (let i = 0; i < 3; i++) await until(ads.share());
  await expect(until(ads.share())).rejects.toMatchObject({ head: { state: 1101 } });
  await until(ads.watchVideo(0));
  await advance(50);
  expect([ads.remainOfBuy, ads.remainOfShare, ads.remainOfWatch, role.parts.bag[1071]]).toEqual([4, 0, 4, '5']);
});

test('the videos of a new day have their red dot again', async () => {
  const { world, until } = await login(PLAYER);
  const ads = AdManager.getInstance();
  await until(ads.watchVideo(0));
  ads.setfirstRed(false);
  pass(world, { days: 1 });
  await advance(100);
  expect([ads.numberOfWatch, ads.firstRed]).toEqual([0, true]);
});
