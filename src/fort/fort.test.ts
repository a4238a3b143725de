import { expect, test, vi } from 'vitest';
import { login } from '../../standin/login.ts';
import { services } from '../core/services.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { user } from '../core/user.ts';
import { loadView, viewOf } from '../core/views.ts';
import { advance, tap } from '../engine/testing.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { FortConfig } from './FortConfig.ts';
import { FortTrainState } from './FortDefine.ts';
import { FortUtils } from './FortUtils.ts';

const RATION = 1031;

test('what the fort reckons', async () => {
  await login({ player: { vip: 2 } });
  FortConfig.init();
  TableReader.getInit('fort_init').enemyFortKillShow = '1,10|2:5;5,20|2:7,8:1';
  FortConfig.init();
  expect([4, 8, 30].map((level) => FortConfig.getPlayerMirrorWinData(level).must?.map(({ k, v }) => [k, v])))
    .toEqual([[[2, 5]], [[2, 7], [8, 1]], undefined]);
  expect([FortConfig.prayLvAwardDataMap.has(1), FortConfig.prayLvAwardDataMap.has(2)]).toEqual([false, true]);
  expect(FortConfig.getTrainModeData(1)).toMatchObject({ costs: [], energyCosts: [], time: 3600 });
  const hour = 60 * TableReader.row('dragon_base', TableReader.rows('fort_buildlevel')[0].unlock)!.basecoin;
  expect([FortUtils.getCoinValue(1), FortUtils.getCoinValue(99)]).toEqual([String(hour / 5), 0]);
  expect([undefined, { ecd: -1 }, { ecd: 0, hid: 1 }, {}].map((camp) => FortUtils.getTrainState(camp)))
    .toEqual([FortTrainState.LOCK, FortTrainState.TRAIN, FortTrainState.FINISH, FortTrainState.IDLE]);
  const icons = FortUtils.getAllBattleArrayData({ ws: { 1: { n: 'A', ic: 'a', q: 5, lv: 3 } } });
  expect(icons.map(({ itemData }) => itemData!.quality)).toEqual([5, 1, 1, 1, 1]);
  expect([FortUtils.getPraySourceByExp(), FortUtils.getPraySourceByExp(33, 100)]).toEqual(['ys_img_pool3_png', 'ys_img_pool1_png']);
  expect(FortUtils.getChallengeNum()).toBe(6);
  // 5 points of energy used: half as much again, rounded up
  const [patches, ...drops] = FortUtils.getTrainItemAwards(1, { e: 0, hid: 21001 });
  expect([patches.k, drops.length > 0]).toEqual([Number(TableReader.row('hero_base', 21001)!.fragment), true]);
});

test('a prayer tells what it has brought', async () => {
  await login();
  await loadView('FortPrayResultPopView');
  FortUtils.openPrayResultPop({ descStr: '祈愿成功', expStr: '', awards: [{ k: 2, v: 500 }, { k: 1002, v: 3 }], isFree: false });
  await advance(200);
  const view = viewOf('FortPrayResultPopView')!;
  expect([view.labDes.text, view.labExp.text, view.grpAwards.numChildren]).toEqual(['祈愿成功', '', 2]);
  view.closeWidget();
  expect(view.grpAwards.numChildren).toBe(0);
});

test('only what was really bought is used', async () => {
  const { world } = await login({ bag: { 1: '40' }, levels: { passed: 5 } });
  await loadView('FortBuyView');
  const tip = vi.spyOn(ToastUtils, 'show').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const use = vi.spyOn(user.bag, 'useItemRequest');
  services.fort.showBuyView(RATION, true);
  await advance(200);
  world.faults.refuse.set(3152, 503);
  tap(viewOf('FortBuyView')!.btnBuy);
  await advance(400);
  expect([use.mock.calls.length, viewOf('FortBuyView') !== undefined]).toEqual([0, true]);
  world.faults.refuse.clear();
  tap(viewOf('FortBuyView')!.btnPlus);
  tap(viewOf('FortBuyView')!.btnBuy);
  await advance(300);
  expect([use.mock.calls, viewOf('FortBuyView'), user.resource.diamond]).toEqual([[[RATION, 2]], undefined, '10']);

  services.fort.showBuyView(RATION, false, true);
  await advance(200);
  viewOf('FortBuyView')!.maxMin.changeNum(1);
  tap(viewOf('FortBuyView')!.btnBuy);
  await advance(200);
  expect([tip.mock.calls, viewOf('FortBuyView') !== undefined]).toEqual([[], true]);
});
