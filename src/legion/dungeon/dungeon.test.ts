import { beforeEach, expect, test, vi } from 'vitest';
import { comrade } from '../../../standin/comrade.ts';
import { drill } from '../../../standin/drill.ts';
import { DAY, weekEnd } from '../../../standin/game/game.ts';
import { pass } from '../../../standin/game/clock.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, openView, viewOf } from '../../core/views.ts';
import { advance, drawnBelow, rowsIn, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { DungeonBoss } from './LegionDungeonDefine.ts';

const LEGION = 12;
const OPEN = { levels: { passed: 100 }, player: { vip: 2 }, bag: { 1: '1000' } };

let said: string[];
beforeEach(() => {
  said = [];
  vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation((text = '') => void said.push(text));
});

async function climb() {
  const game = await login(OPEN);
  const order = async (name: string, what: object) => {
    runCommand(game.world, `/${name}`, JSON.stringify(what));
    await advance(300);
  };
  await order('legion', { do: 'join', legion: LEGION });
  return { ...game, order, store: user.legionDungeon, model: services.legionDungeon };
}

const boss = (id: number, left?: number): DungeonBoss => ({ id, ...(left !== undefined && { hpPct: { 2: left } }) });

test('the tower shows where the legion stands, also when its last boss has fallen', async () => {
  const { store, model } = await climb();
  const shown = () => {
    const rows = model.bossItemDatas;
    return [model.curNpcConfigData?.id, rows.filter(({ isLock }) => !isLock).length, rows.slice(0, 3).map(({ pos }) => pos), model.passAwardItemDatas[0].progress];
  };
  store.updateData({ npcs: {} });
  expect([shown(), store.newNpcData]).toEqual([[1, 1, [1, 2, 3], 0], undefined]);
  store.updateData({ npcs: { 3: boss(3), 1: boss(1, 0), 2: boss(2, 0) }, prws: [2] });
  expect([shown(), store.newNpcData!.hp]).toEqual([[3, 3, [3, 0, 1], 2], 1]);
  store.updateData({ unps: boss(3, 0), aan: 0 });
  expect([shown(), store.aan]).toEqual([[4, 4, [3, 0, 1], 3], 0]);
  store.updateData({ npcs: { 40: boss(40, 0) }, prws: [] });
  expect([model.curNpcConfigData?.id, store.prws]).toEqual([40, []]);
});

test('with each boss that falls the legion climbs in the ranking that is looked at', async () => {
  const { order, until, model } = await climb();
  await until(openView('LegionDungeonMainView'));
  await advance(300);
  const climbed = () => Number(model.ownRank?.vo.v);
  const before = climbed();
  for (const floors of [2, 1]) await order('tower', { do: 'beat', floors });
  expect(climbed() - before).toBe(3);
});

test.each([
  { when: 'the last boss has fallen', isBeaten: true, reason: '高塔已经关闭，周一重新开放' },
  { when: 'no fight is left today', isBeaten: false, reason: '挑战次数不足' },
])('nobody pays for strength that they can\'t use: $when', async ({ isBeaten, reason }) => {
  const { role, order, until, store, model } = await climb();
  if (isBeaten) await order('tower', { do: 'beat', floors: 100 });
  else store.updateData({ aan: 0, bn: 2 });
  await until(openView('LegionDungeonInspirePopView'));
  await advance(400);
  const { btnInspire } = viewOf('LegionDungeonInspirePopView')!;
  tap(btnInspire);
  expect([said.at(-1), btnInspire.isOff, viewOf('CommonTipView'), model.isFightable]).toEqual([reason, true, undefined, false]);
  if (isBeaten) await expect(until(store.inspire())).rejects.toMatchObject({ state: 1001 });
  expect(role.parts.bag[1]).toBe('1000');
});

test('a fight hurts the boss for all members, and leads back to the tower', async () => {
  const { world, until, role, store, model } = await climb();
  const berta = comrade(world, 'qv_berta', OPEN, [4581]);
  runCommand(world, '/legion', JSON.stringify({ player: 'berta', do: 'join', legion: LEGION }));
  await until(openView('LegionDungeonMainView'));
  await advance(300);
  const { id, hp } = store.newNpcData!;
  tap(viewOf('LegionDungeonMainView')!.btnChallenge);
  await advance(600);
  expect([App.SceneMgr.getCurrScene(), store.aan, store.newNpcData!.id > id || store.newNpcData!.hp < hp]).toEqual([SceneId.BATTLE, 2, true]);
  expect(berta.heard.at(-1)).toEqual(store.newNpcData!.id > id ? { npcs: expect.anything() } : { unps: expect.objectContaining({ id }) });
  while (!services.reportPlayer.playingState) await advance(100);
  // who is in their bag comes out first
  await until(openView('BagView'));
  services.reportPlayer.skipBattle();
  await advance(1500);
  expect([App.SceneMgr.getCurrScene(), viewOf('BagView') !== undefined]).toEqual([SceneId.BATTLE, true]);
  closeView('BagView');
  await advance(1500);
  expect([App.SceneMgr.getCurrScene(), viewOf('LegionDungeonMainView') !== undefined, viewOf('GetArticleView') !== undefined]).toEqual([SceneId.IDLE, true, true]);
  expect(Number(user.legion.legionContribute)).toBeGreaterThan(0);
  // free fights are used up, then those that can be bought
  store.updateAan(0);
  store.updateBn(1);
  model.challenge();
  expect([said.at(-1), model.isFightable]).toEqual(['今日购买次数已用完', false]);
  await until(store.inspire());
  expect([store.in, role.parts.bag[1]]).toEqual([1, '980']);
  await drill(world, 4584, () => store.inspire());
});

test('an award that is taken keeps its place until the list opens anew', async () => {
  const { world, order, until, store } = await climb();
  await order('tower', { do: 'beat', floors: 6 });
  world.faults.silent.add(4585);
  await until(openView('LegionDungeonPassAwardPopView'));
  await advance(1000);
  const list = viewOf('LegionDungeonPassAwardPopView')!.grpList;
  const top = () => {
    const [row] = rowsIn(list);
    const { labFloor, btnGet: button } = row as unknown as Skins.LegionDungeonPassAwardItemRendererSkin;
    return { floor: labFloor.text, y: Math.round(row.y + drawnBelow(row)), button };
  };
  const first = top();
  tap(first.button);
  store.updateData({ prws: [2] });
  await advance(600);
  expect([top().floor, top().y, top().button.visible]).toEqual([first.floor, first.y, false]);
  viewOf('LegionDungeonPassAwardPopView')!.closeWidget();
  await advance(1000);
  await until(openView('LegionDungeonPassAwardPopView'));
  await advance(1000);
  expect(top().floor).not.toBe(first.floor);
});

test('each member takes the awards of the floors once', async () => {
  const { until, order, store, model } = await climb();
  await order('tower', { do: 'beat', floors: 4 });
  expect(model.isPassAwardRed).toBe(true);
  await until(store.getPassAward(2));
  await expect(until(store.getPassAward(2))).rejects.toMatchObject({ state: 1203 });
  await expect(until(store.getPassAward(40))).rejects.toMatchObject({ state: 1001 });
  await until(Promise.resolve(model.getAllPassAward()));
  expect([store.prws!.includes(4), model.isPassAwardRed]).toEqual([true, false]);
  model.getAllPassAward();
  expect(said.at(-1)).toBe('暂无可领取的奖励');
  expect(model.isChallengeRed).toBe(true);
  await order('tower', { do: 'beat', floors: 40 });
  expect(model.isChallengeRed).toBe(false);
});

test('on Sunday evening the tower closes and pays, on Monday it begins anew', async () => {
  const { world, role, order, store } = await climb();
  await order('tower', { do: 'beat', floors: 3 });
  const toMonday = () => weekEnd(world.now()) - world.now();
  const mails = () => role.parts.mail.list.filter(({ t }: { t: string }) => t === '军团副本排名奖励').length;
  pass(world, { seconds: (toMonday() - DAY / 24) / 1000 });
  await advance(300);
  expect([store.s, mails()]).toEqual([0, 1]);
  const { size } = store.npcMap;
  pass(world, { seconds: toMonday() / 1000 + 60 });
  await advance(300);
  expect([store.s, mails(), store.npcMap.size < size, store.prws]).toEqual([1, 1, true, []]);
});

test('the strongest legion has bosses to fight on each day of the week', async () => {
  const { world, order, store } = await climb();
  await order('legion', { do: 'kick' });
  pass(world, { seconds: (weekEnd(world.now()) - world.now()) / 1000 + 4.5 * DAY / 1000 });
  await order('legion', { do: 'join', legion: 1 });
  expect(store.s).toBe(1);
});

test('whoever loses their legion leaves its tower', async () => {
  const { until, order, store } = await climb();
  await until(openView('LegionDungeonMainView'));
  await until(openView('LegionDungeonPassAwardPopView'));
  await advance(300);
  expect(rowsIn(viewOf('LegionDungeonPassAwardPopView')!.grpList).length).toBeGreaterThan(0);
  await order('legion', { do: 'kick' });
  expect([viewOf('LegionDungeonMainView'), viewOf('LegionDungeonPassAwardPopView'), store.s, store.npcMap.size]).toEqual([undefined, undefined, 0, 0]);
});
