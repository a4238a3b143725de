import { afterEach, expect, test, vi } from 'vitest';
import { EventMgr } from '../../boot/EventMgr.ts';
import { FunctionID } from '../../boot/FunctionID.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { advance, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { login } from '../../../standin/login.ts';
import { AdManager } from './AdManager.ts';
import { IdleAutoClickView } from './IdleAutoClickView.ts';
import { IdleAutoGetPropView } from './IdleAutoGetPropView.ts';

const PLAYER = { player: { level: 6 }, levels: { passed: 5 } };

afterEach(() => vi.restoreAllMocks());

test('the first energy needs no item; after it an empty bag leads to where there is more', async () => {
  await login(PLAYER);
  App.ViewMgr.open(IdleAutoClickView);
  await advance(500);
  const view = App.ViewMgr.getOpenView(IdleAutoClickView)!;
  const used = vi.spyOn(AdManager.getInstance(), 'clickUse');
  const hasDot = () => view.btnEnergy.getComponent(Reddot)!.redPoint.visible;
  expect([view.labFree.visible, hasDot()]).toEqual([true, true]);
  tap(view.btnEnergy);
  await advance(500);
  expect([used.mock.calls.length, view.labFree.visible, hasDot()]).toEqual([1, false, false]);
  tap(view.btnEnergy);
  await advance(500);
  expect([used.mock.calls.length, Boolean(App.ViewMgr.getOpenView(IdleAutoGetPropView))]).toEqual([1, true]);
});

test('a share that comes back too soon gives nothing', async () => {
  await login(PLAYER);
  vi.spyOn(platform, 'checkFuncON').mockImplementation((id) => id === FunctionID.SHIELD_SHARE);
  const shared = vi.spyOn(AdManager.getInstance(), 'share').mockResolvedValue();
  App.ViewMgr.open(IdleAutoGetPropView);
  await advance(500);
  const view = App.ViewMgr.getOpenView(IdleAutoGetPropView)!;
  const away = Number(TableReader.getInit('weixin_init').outGame) * 1000;
  const counts = [];
  for (const ms of [away - 500, away + 500]) {
    tap(view.btnShare);
    await advance(ms);
    EventMgr.inst.event(MainEvent.SHARE_CALLBACK);
    // the server has to hear first
    await advance(100);
    counts.push(shared.mock.calls.length);
  }
  expect(counts).toEqual([0, 1]);
});
