import { expect, test, vi } from 'vitest';
import { login } from '../../../standin/login.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { OffersInTurn } from './OffersInTurn.ts';

test('an offer waits until the one before it is closed, and any other window, and the player has played on', async () => {
  await login({ levels: { passed: 5 }, hookGifts: { until: { 2: Date.now() + 1e12 } } }, { host: 'h5' });
  await Promise.all([loadView('FirstChargeView'), loadView('HookGfitView'), loadView('BagView')]);
  const shown = () => [viewOf('FirstChargeView') !== undefined, viewOf('HookGfitView') !== undefined];
  OffersInTurn.show(() => openView('FirstChargeView'));
  OffersInTurn.show(() => openView('HookGfitView'));
  await advance(1100);
  expect(shown()).toEqual([true, false]);
  closeView('FirstChargeView');
  await advance(2000);
  expect(shown()).toEqual([false, false]);
  await openView('BagView');
  await advance(2000);
  expect(shown()).toEqual([false, false]);
  closeView('BagView');
  await advance(5000);
  expect(shown()).toEqual([false, false]);
  await advance(4000);
  expect(shown()).toEqual([false, true]);
});

test('nobody is offered anything in the middle of a war, or of a fight that he watches', async () => {
  await login({ levels: { passed: 5 } }, { host: 'h5' });
  const scene = vi.spyOn(App.SceneMgr, 'getCurrScene').mockReturnValue(SceneId.GUNFIGHT);
  const open = vi.fn();
  OffersInTurn.show(open);
  await advance(12_000);
  expect(open).not.toHaveBeenCalled();
  scene.mockRestore();
  await openView('ReportPlayerView');
  await advance(12_000);
  expect(open).not.toHaveBeenCalled();
  closeView('ReportPlayerView');
  await advance(10_000);
  expect(open).toHaveBeenCalledOnce();
});
