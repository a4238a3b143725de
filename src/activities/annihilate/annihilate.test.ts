import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { AnnihilateDysmorModel } from './AnnihilateDysmorModel.ts';
import type { AnnihilateDysmorView } from './AnnihilateDysmorView.ts';
import { AnnihilateDysmorViewModel } from './AnnihilateDysmorViewModel.ts';

const { NOTATTAIN, NOTGET, HASGET } = RewardState;
const AMMO = 4801;

async function join(bag: Record<number, string> = {}, annihilate: object = {}) {
  const game = await login({ levels: { passed: 20 }, bag, annihilate });
  runCommand(game.world, '/activity', JSON.stringify({ id: 10021, state: 'open' }));
  await advance(1500);
  return { ...game, model: AnnihilateDysmorViewModel.getInst() };
}

test('shots wear a machine down; no window opens between them', async () => {
  const { model, role, world, until } = await join({ [AMMO]: '60' });
  const store = model.getModel();
  await until(openView('AnnihilateDysmorMainView'));
  const told = vi.spyOn(ItemUtils, 'showItems');
  await until(model.reqShoot(1)!);
  await until(model.reqShoot(1)!);
  await advance(1500);
  expect([told.mock.calls.length, viewOf('GetArticleView')]).toEqual([2, undefined]);
  expect([store.sumShoots, model.anniBsDatas[1].curShootValue, role.parts.bag[AMMO]]).toEqual([2, 2, '58']);

  model.setCrazyShoot();
  await until(model.reqShoot(1)!);
  expect([model.anniBsDatas[1].skillBoxState, role.parts.bag[AMMO], store.sumShoots]).toEqual([NOTGET, '20', 40]);
  await until(model.reqShoot(2)!);
  expect(model.anniTotalBoxDatas.map(({ state }) => state).slice(0, 2)).toEqual([NOTGET, NOTATTAIN]);
  model.setCurSelBsIdx(1);
  await until(model.reqSkillBoxAward()!);
  await until(model.reqTotalBoxAward(50));
  expect([model.anniBsDatas[1].skillBoxState, model.anniTotalBoxDatas[0].state]).toEqual([HASGET, HASGET]);
  await drill(world, 2150, () => model.reqUpdateBsHp());
  vi.restoreAllMocks();
});

test('a shot needs ammunition, which can be bought; a task brings some', async () => {
  const { model, role, until } = await join({ 1: '100' });
  await loadView('CommonBuyItemView');
  expect(model.reqShoot(1)).toBeUndefined();
  await advance(300);
  expect(viewOf('CommonBuyItemView')).toBeDefined();
  await until(model.getModel().reqBuyShootProp(2));
  expect([role.parts.bag[AMMO], role.parts.bag[1]]).toEqual(['2', '60']);
  const [ready] = model.dayTaskDatas;
  expect(ready.state).toBe(NOTGET);
  await until(model.reqDayTaskAward(ready.id));
  expect([role.parts.bag[AMMO], model.dayTaskDatas.at(-1)!.id]).toEqual(['7', ready.id]);
});

test('a pack shows its goods when the record tells of the purchase; after a refused one nothing else shows as bought', async () => {
  const { model, role, until, world } = await join({ 21: '30', [AMMO]: '5' });
  const shown = vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  world.faults.refuse.set(2094, 1001);
  await expect(until(model.getModel().buy('4801'))).rejects.toMatchObject({ state: 1001 });
  await until(model.getModel().reqShoot(1, 1));
  expect(shown).not.toHaveBeenCalled();
  world.faults.clear();
  await until(model.getModel().buy('4801'));
  await advance(200);
  expect(shown.mock.calls.map(([awards]) => awards)).toEqual([[{ k: AMMO, v: '30' }, expect.anything()]]);
  expect([model.supplyDatas[0].remaNum, role.parts.bag[AMMO]]).toEqual([2, '34']);
  vi.restoreAllMocks();
});

test('ranks that ask for points stay listed while nobody has them; the ranking of all servers waits until it opens', async () => {
  const { model } = await join();
  const store = model.getModel();
  const row = (k: number, v: number, s: number) => ({ t: 0, n: { k, v }, r: [], s });
  const entries = [{ r: 1, n: 'a' }, { r: 2, n: 'b' }];
  store.annihilateRankConf = [row(1, 3, 0), row(4, 50, 100)];
  expect(model.getRankData(entries)).toEqual(entries);
  store.annihilateRankConf = [row(1, 50, 100)];
  expect(model.getRankData(entries).slice(1, 3)).toEqual([{ r: 2, n: 'b' }, { r: 3 }]);
  expect([model.getRankData(entries).length, model.getRankAwardData()[0].rankDes]).toEqual([50, '1-50']);
  for (const isOpen of [false, true, false]) {
    store.isOpenCrossRank = isOpen;
    expect(model.rankViewTabDatas.map(({ id }) => id)).toEqual(isOpen ? [14, 15] : [14]);
  }
});

test('the end of the event pays for the ranks of both rankings, once; that of all servers names them', async () => {
  const { role, world, until } = await join();
  Object.assign(role.parts.annihilate, { total: 500 });
  for (const type of [14, 15]) await until(user.rank.openViewRankData(type));
  const [own, all] = [14, 15].map((type) => user.rank.rankDataMap.get(type)!);
  expect([own.me!.r, all.me!.r]).toEqual([1, 1]);
  expect([new Set(own.as.map(({ srv }) => srv)).size, new Set(all.as.map(({ srv }) => srv)).size > 1]).toEqual([1, true]);
  const prizes = () => role.parts.mail.list.filter(({ t }: { t?: string }) => t?.includes('排行')).length;
  expect(prizes()).toBe(0);
  for (const state of ['closed', 'gone', 'open']) {
    runCommand(world, '/activity', JSON.stringify({ id: 10021, state }));
    expect(prizes()).toBe(2);
  }
  expect(role.parts.annihilate.total).toBe(0);
});

test('a destroyed machine takes no more shots', async () => {
  const { model, role, until } = await join({ [AMMO]: '45' });
  await loadView('AnnihilateDysmorMainView');
  await until(openView('AnnihilateDysmorMainView'));
  await advance(300);
  const page = viewOf('AnnihilateDysmorMainView')!.getTransaction().getFragment(0) as AnnihilateDysmorView;
  model.setCrazyShoot();
  await until(page.onShoot()!);
  await advance(1500);
  await expect(until(model.reqShoot(1)!)).rejects.toMatchObject({ state: 1104 });
  const asked = vi.spyOn(model, 'reqShoot');
  page.onShoot();
  expect(asked).not.toHaveBeenCalled();
  await advance(300);
  expect([role.parts.bag[AMMO], model.anniBsDatas[1].skillBoxState]).toEqual(['5', NOTGET]);
  // nor does it sell any
  vi.spyOn(model, 'ammo', 'get').mockReturnValue(0);
  const offered = vi.spyOn(model, 'hasNotEnthoughProp').mockImplementation(() => {});
  await advance(300);
  page.onShoot();
  expect(offered).not.toHaveBeenCalled();
});

test('the window shows its pages, and closes in the middle of a burst', async () => {
  const { model, until } = await join({ [AMMO]: '9' });
  await loadView('AnnihilateDysmorMainView');
  await until(openView('AnnihilateDysmorMainView'));
  await advance(300);
  const view = viewOf('AnnihilateDysmorMainView')!;
  expect(model.curSelBossIdx).toBe(1);
  for (const tab of [1, 2, 3, 0]) {
    view.selectTab(tab);
    await advance(300);
  }
  model.setCrazyShoot();
  model.reqShoot(1);
  view.closeWidget();
  await advance(2000);
  expect([model.curSelBossIdx, model.anniBsDatas[1].curShootValue]).toEqual([undefined, 9]);
});

test('records without configuration change what is there, and rebuild nothing', () => {
  const store = new AnnihilateDysmorModel();
  store.customUpdate({ ms: { 1: 5 }, hgk: [], hb: {}, uhb: { 1: 1 }, uml: { 1: { p: 1 } } });
  expect([store.dysmorBsDatas, store.supplyDatas, store.dayTaskDatas]).toEqual([{}, {}, {}]);
  const pack = (lm: number) => ({ d: 1, n: '', lm, pid: 1, r: [] });
  store.customUpdate({ cVo: { pVo: { 1: pack(-1), 2: pack(3) } }, hb: { 2: 1 } });
  expect(Object.values(store.supplyDatas).map(({ remaNum }) => remaNum)).toEqual([100, 2]);
});
