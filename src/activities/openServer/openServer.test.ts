import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { openView, viewOf } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { PopupView } from '../../ui/popups/PopupView.ts';
import type { OpenServerChallMainView } from './OpenServerChallMainView.ts';
import { OpenServerChallViewModel } from './OpenServerChallViewModel.ts';

async function join(past: object = {}) {
  const game = await login({ levels: { passed: 20 }, ...past });
  for (const state of ['gone', 'open']) runCommand(game.world, '/activity', JSON.stringify({ id: 10029, state }));
  await advance(300);
  return { ...game, view: OpenServerChallViewModel.getInst() };
}

test('the next boss is fought, falls, and gives way to the one after him; the result leads back', async () => {
  const { view, world, role, until } = await join();
  for (const hero of role.parts.heroes.list) hero.lv = 20;
  vi.spyOn(world, 'random').mockReturnValue(0.5);
  const model = view.getModel();
  await openView('OpenServerChallMainView');
  await advance(300);
  expect([view.curSelChapterId, view.isChallengeable]).toEqual([1, true]);
  view.setChapterId(3);
  expect(view.isChallengeable).toBe(false);
  await expect(until(view.reqChallenge())).rejects.toMatchObject({ state: 1001 });

  view.setChapterId(1);
  await until(view.reqChallenge());
  expect([model.chapterBossDatas[0].isPass, model.hadPassChapter, model.data!.nid]).toEqual([true, 1, 2]);
  for (let i = 0; i < 100 && !services.reportPlayer.playingState; i++) await advance(100);
  services.reportPlayer.skipBattle();
  await advance(1500);
  const result = viewOf('CommonWarReportView')!;
  expect(result).toBeDefined();
  (result as PopupView).closeWidget();
  await advance(500);
  expect(viewOf('OpenServerChallMainView')).toBeDefined();
});

test('active buffs on one attribute add up, and stay until they are told anew', async () => {
  const { view } = await join();
  const model = view.getModel();
  model.updateByServer({ bml: [1, 2] });
  expect([...view.getActivieBuffDatas]).toEqual([[103, expect.closeTo(0.15)]]);
  model.updateByServer({ bml: [1] });
  expect(view.getActivieBuffDatas.get(103)).toBeCloseTo(0.15);
  model.updateByServer({ cVo: model.data!.cVo, bml: [1] });
  expect(view.getActivieBuffDatas.get(103)).toBeCloseTo(0.05);
});

test('with the last boss beaten, what was reached stays', async () => {
  const { view } = await join();
  const model = view.getModel();
  model.updateByServer({ p: 8, nid: 8 });
  model.updateByServer({ p: null, nid: 0, bml: null });
  expect([model.hadPassChapter, model.curChallengeConfId, model.chapterBossDatas.every(({ isPass }) => isPass)]).toEqual([8, 8, true]);
});

test('the list moves to the chosen boss', async () => {
  const { view } = await join();
  await openView('OpenServerChallMainView');
  await advance(300);
  const { scContent } = (viewOf('OpenServerChallMainView') as OpenServerChallMainView).grpChapter.getComponent(ListBind)!.itemList;
  expect(scContent.viewport!.scrollV).toBe(0);
  view.setChapterId(7);
  await advance(300);
  expect(scContent.viewport!.scrollV).toBeGreaterThan(0);
});
