import { expect, test } from 'vitest';
import { HomeViewModel } from '../../src/home/HomeViewModel.ts';
import { HomeBottomTab } from '../../src/core/kinds/HomeBottomTab.ts';
import { services } from '../../src/core/services.ts';
import { wallTime } from '../../src/engine/loop.ts';
import { advance } from '../../src/engine/testing.ts';
import { enter } from '../login.ts';
import { makeVeteran } from './veteran.ts';
import { World } from './World.ts';

test('the furnished role has seen and claimed what is old: no dots over the base tell of it', async () => {
  const world = new World({ now: wallTime });
  makeVeteran(world.role('qv_veteran', 16));
  await enter({ world, player: 'veteran' });
  await advance(1000);
  const { vip, recharge, setting, appearance, illustrate, medal, rank } = services;
  expect({
    vip: vip.hasVipRed, cards: recharge.hasAllRed, notices: setting.isShowNoticeRed, heads: appearance.getTitleIconRed,
    handbook: illustrate.isRed, medal: medal.isShowMedalRed, likes: rank.allReddot, bag: HomeViewModel.getInst().getBtnRed(HomeBottomTab.BAG),
  }).toEqual({ vip: false, cards: false, notices: false, heads: false, handbook: false, medal: false, likes: false, bag: false });
});
