import { expect, test, vi } from 'vitest';
import { comrade } from '../../../standin/comrade.ts';
import { drill } from '../../../standin/drill.ts';
import { pass } from '../../../standin/game/clock.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { HOUR, sinceMidnight } from '../../../standin/game/game.ts';
import { battleOf } from '../../../standin/game/pvp/gunFight/battles.ts';
import { login } from '../../../standin/login.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, type ViewName, viewOf } from '../../core/views.ts';
import { advance, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { GunFightConfig } from './GunFightConfig.ts';
import { GunFightCamp, GunFightState } from './GunFightDefine.ts';
import { GunFightUtils } from './GunFightUtils.ts';
import { GunFightViewModel } from './GunFightViewModel.ts';

const BATTLE = 5901;
const HALL = 3703;
const { RED, BLUE } = GunFightCamp;
const VIEWS: ViewName[] = [
  'GunFightMainView', 'GunFightSceneView', 'GunFightResultView', 'GunFightReportView', 'GunFightRewardMainView', 'GunFightChatView', 'CrossServerHallView',
  'CommonTipView', 'GetArticleView',
];

async function play(parts: Record<string, any> = {}) {
  const game = await login({ levels: { passed: 100 }, bag: { 1: '500' }, ...parts });
  await Promise.all(VIEWS.map(loadView));
  const order = async (what: object) => {
    runCommand(game.world, '/gunFight', JSON.stringify(what));
    await advance(400);
  };
  const go = async (seconds: number) => {
    for (let i = 0; i < seconds; i += 2) {
      pass(game.world, { seconds: 2 });
      await advance(2000);
    }
  };
  return {
    ...game, order, go, battle: () => battleOf(game.world), scene: () => App.SceneMgr.getCurrScene(), opened: () => VIEWS.filter((name) => viewOf(name)),
  };
}

test('cells are counted from the red end, and who is blue sees them from the other', async () => {
  await login({ levels: { passed: 100 } });
  const count = GunFightConfig.runningNumber;
  const cells: [number, number, boolean][] = [[1, 1, false], [3, 2, false], [3, 2, true], [1, 1, true], [count, 3, true]];
  expect(cells.map((cell) => GunFightUtils.transformRoad(...cell))).toEqual([1, count + 3, 2 * count - 2, count, 2 * count + 1]);
  expect([0, 3, 5, 99].map(GunFightConfig.getBossScale)).toEqual([0.48, 0.48, 0.48, 0.6]);
  const war = GunFightViewModel.getInst();
  expect([war.getEnemyBc(RED), war.getEnemyBc(BLUE)]).toEqual([BLUE, RED]);
  const fighter = (aid: number) => ({ aid, name: '', md: 100_001, killer: 0, mk: 0, hp: 1 });
  const lane = { s: 2, an: 2, ws: [], pvo: { 4: fighter(1), 6: fighter(2) } };
  const camp = (c: number) => ({ c, cn: '', svrn: '', mira: 1, rvo: [lane] });
  user.gunFight.updateBody({ coures: { 1: camp(1), 2: camp(2) } });
  expect([war.getFirstEnemy(RED, 2)?.pos, war.getFirstEnemy(BLUE, 2)?.pos, war.getFirstEnemy(RED, 1)]).toEqual([6, 4, undefined]);
});

test('the battle begins while its window is open, is fought on the lanes, and leads the player out at its end', async () => {
  const { role, order, go, scene, opened, battle } = await play();
  await order({ camp: BLUE });
  route(BATTLE);
  await advance(400);
  expect(opened()).toEqual(['GunFightMainView']);
  await order({ phase: 'open', seconds: 600 });
  await advance(600);
  expect([scene(), user.gunFight.openState, opened()]).toEqual([SceneId.GUNFIGHT, GunFightState.OPEN, ['GunFightSceneView']]);
  const view = viewOf('GunFightSceneView')!;
  expect([user.gunFight.bc, [...view.buildMap.keys()], view.leftNameTxt.text]).toEqual([BLUE, [4, 5, 6, 1, 2, 3], '猛虎阵营']);

  const second = [...view.buildMap.values()][1];
  await order({ crowd: true });
  expect(view.playerMap.size).toBe(3 * GunFightConfig.runningNumber);
  const asked = vi.spyOn(user.gunFight, 'gunFightAttend');
  tap(second.btn);
  tap(second.btn);
  await advance(400);
  expect(asked).toHaveBeenCalledOnce();
  expect([user.gunFight.st, user.gunFight.r, second.btn.label, battle().soldiers[role.id].lane]).toEqual([1, 2, '已出战', 2]);
  await go(90);
  expect(battle().fights.length).toBeGreaterThan(3);
  expect(battle().soldiers[role.id].score).toBeGreaterThan(0);
  expect(user.gunFight.psc).toBe(battle().soldiers[role.id].score);
  const there = Object.values(battle().soldiers).filter(({ cell }) => cell > 0).length;
  expect(view.playerMap.size).toBe(there);

  await order({ phase: 'close' });
  await advance(400);
  expect(opened()).toEqual(['GunFightSceneView', 'GunFightResultView']);
  await advance(11_000);
  expect([scene(), opened()]).toEqual([SceneId.HOME, ['CrossServerHallView']]);
});

test('a battle that begins while its window is still on its way leads onto the map', async () => {
  const { order, scene, opened } = await play();
  await order({ phase: 'open', seconds: 600 });
  void openView('GunFightMainView');
  await advance(600);
  expect([scene(), opened()]).toEqual([SceneId.GUNFIGHT, ['GunFightSceneView']]);
});

test('who leaves the map and comes back at once still hears of the battle', async () => {
  const { order } = await play();
  await order({ phase: 'open', seconds: 600 });
  route(BATTLE);
  await advance(800);
  App.SceneMgr.runScene(SceneId.HOME);
  route(BATTLE);
  await advance(800);
  await order({ crowd: true });
  expect(viewOf('GunFightSceneView')!.playerMap.size).toBe(3 * GunFightConfig.runningNumber);
});

test('who came from the hall finds it again, and who was cut off at the end learns who has won', async () => {
  const { world, order, scene, opened, battle } = await play();
  const comesOnto = async () => {
    route(BATTLE);
    await advance(800);
  };
  await order({ phase: 'open', seconds: 600 });
  route(HALL);
  await advance(800);
  await comesOnto();
  App.SceneMgr.runScene(SceneId.HOME);
  await advance(800);
  expect([scene(), viewOf('CrossServerHallView')!.stage]).toEqual([SceneId.HOME, expect.anything()]);

  await comesOnto();
  world.goAway();
  battle().morale[GunFightViewModel.getInst().getEnemyBc(user.gunFight.bc!)] = 0;
  await order({ phase: 'close' });
  world.comeBack();
  await advance(5000);
  expect([opened().includes('GunFightResultView'), user.gunFight.win]).toEqual([true, 1]);
});

test('who comes back when the next battle is awaited already finds no empty land', async () => {
  const { world, order, scene } = await play();
  await order({ phase: 'open', seconds: 600 });
  route(BATTLE);
  await advance(800);
  world.goAway();
  await order({ phase: 'notStart' });
  world.comeBack();
  await advance(5000);
  expect([scene(), user.gunFight.openState]).toEqual([SceneId.HOME, GunFightState.NOTSTART]);
});

test('the result comes when the player has closed their prizes', async () => {
  const { order, opened } = await play();
  await order({ phase: 'open', seconds: 600 });
  route(BATTLE);
  await advance(800);
  void openView('GunFightRewardMainView', { index: 0 });
  await advance(800);
  await order({ phase: 'close' });
  await advance(3000);
  expect(opened()).toEqual(['GunFightSceneView', 'GunFightRewardMainView']);
  closeView('GunFightRewardMainView');
  await advance(800);
  expect(opened()).toEqual(['GunFightSceneView', 'GunFightResultView']);
});

test('who watches a fight elsewhere while the battle ends comes back to its result', async () => {
  const { order, scene, opened } = await play();
  await order({ phase: 'open', seconds: 600 });
  route(BATTLE);
  await advance(800);
  services.reportPlayer.prepare();
  await advance(1500);
  await order({ phase: 'close' });
  expect([scene(), opened()]).toEqual([SceneId.BATTLE, []]);
  services.reportPlayer.playComplete();
  await advance(800);
  expect([scene(), opened()]).toEqual([SceneId.GUNFIGHT, ['GunFightSceneView', 'GunFightResultView']]);
  await advance(11_000);
  expect(scene()).toBe(SceneId.HOME);
});

test('the map turns round for who learns on it that they fight for the other camp; after a lost line all stand where they are', async () => {
  const { order } = await play();
  await order({ camp: RED });
  await order({ phase: 'open', seconds: 600 });
  route(BATTLE);
  await advance(800);
  await order({ crowd: true });
  const view = viewOf('GunFightSceneView')!;
  const shown = () => [[...view.buildMap].map(([id, { name, btn }]) => `${id}:${name}:${btn.visible}`).join(' '), view.playerMap.size];
  const count = 3 * GunFightConfig.runningNumber;
  expect(shown()).toEqual(['1:1:true 2:2:true 3:3:true 4:4:false 5:5:false 6:6:false', count]);
  user.gunFight.updateBody({ bc: BLUE });
  await advance(100);
  expect(shown()).toEqual(['4:1:true 5:2:true 6:3:true 1:4:false 2:5:false 3:6:false', count]);

  user.gunFight.updateBody({ bc: RED });
  await advance(100);
  // the player had come through when the line was lost, and has joined again
  const [[id, figure]] = view.playerMap;
  figure.visible = false;
  EventMgr.inst.event('LOGIN_EVENT_LOGIN_END');
  await advance(300);
  expect([view.buildMap.size, view.playerMap.get(id)?.visible]).toEqual([6, true]);
});

test('who has come through is gone from their lane, and the building there bursts', async () => {
  const { order, go, battle } = await play();
  await order({ camp: BLUE });
  await order({ phase: 'open', seconds: 600 });
  route(BATTLE);
  await advance(800);
  const burst: number[] = [];
  EventMgr.inst.on(GameEvent.GUNFIGHT_DESTORY_BUILD, ({ data }: { data: { id: number } }) => burst.push(data.id), burst);
  const { soldiers, morale } = battle();
  battle().waiting = {};
  for (const one of Object.values(soldiers)) Object.assign(one, { lane: 0, cell: 0, freeAt: Infinity });
  const of = (camp: number) => Object.values(soldiers).find((one) => one.camp === camp)!;
  Object.assign(of(BLUE), { lane: 1, cell: 3 });
  Object.assign(of(RED), { lane: 3, cell: GunFightConfig.runningNumber - 2 });
  await go(14);
  expect([burst.toSorted(), viewOf('GunFightSceneView')!.playerMap.size, morale[RED] === morale[BLUE]]).toEqual([[3, 4], 0, true]);
});

test('two players meet: each sees the other come, and only one gets what falls', async () => {
  const { world, order, battle, until } = await play();
  await order({ camp: RED });
  const berta = comrade(world, 'qv_berta', { levels: { passed: 100 } }, [5101, 5108]);
  await order({ player: 'berta', camp: BLUE });
  await order({ phase: 'open', seconds: 600 });
  route(BATTLE);
  await advance(800);
  berta.ask(5103);
  await order({ supplies: true });
  const view = viewOf('GunFightSceneView')!;
  const [{ uuid }] = battle().supplies;
  expect(view.eventMap.size).toBe(3);
  const { e } = berta.ask(5113, { uid: uuid });
  await advance(300);
  expect([e.tid > 0, view.eventMap.has(uuid), view.eventMap.size]).toEqual([true, false, 2]);
  await expect(until(user.gunFight.gunFightGetEvent(uuid))).rejects.toMatchObject({ state: 1401 });
  berta.ask(5105, { r: 3 });
  await advance(300);
  expect(JSON.stringify(user.gunFight.coures![BLUE].rvo[2])).toContain(String(berta.role.id));
});

test('who waits joins without a tap, who has fallen can pay, and each reward comes once', async () => {
  const { role, order, go, battle, opened } = await play();
  await order({ phase: 'open', seconds: 600 });
  route(BATTLE);
  await advance(800);
  const view = viewOf('GunFightSceneView')!;
  view.selectItem.updateSelect(true);
  await advance(2500);
  expect(user.gunFight.st).toBe(1);
  view.selectItem.updateSelect(false);
  battle().soldiers[role.id].hp = 0.01;
  await go(40);
  Object.assign(battle().soldiers[role.id], { lane: 0, cell: 0, freeAt: role.world.now() + 14_000 });
  user.gunFight.updateBody({ st: 0, fcd: 14_000 });
  // most of this second was over before
  user.gunFight.update(1000);
  await advance(100);
  const [build] = view.buildMap.values();
  expect(build.btn.label).toBe('休整 14 秒');
  tap(build.btn);
  await advance(400);
  tap(viewOf('CommonTipView')!.yesBtn);
  await advance(400);
  expect([build.btn.label, role.parts.bag[1]]).toEqual(['出战', '480']);

  // who thinks it over until they are fit again goes out, and pays nothing
  battle().soldiers[role.id].freeAt = role.world.now() + 1000;
  user.gunFight.updateBody({ st: 0, fcd: 1000 });
  await advance(100);
  tap(build.btn);
  await advance(1500);
  tap(viewOf('CommonTipView')!.yesBtn);
  await advance(400);
  expect([user.gunFight.r, role.parts.bag[1]]).toEqual([build.data!.index, '480']);

  const { redPoint } = view.scoreGrp.getComponent(Reddot)!;
  expect(redPoint.visible).toBe(false);
  await order({ score: 12 });
  expect(redPoint.visible).toBe(true);
  tap(view.scoreGrp);
  await advance(600);
  expect(redPoint.visible).toBe(false);
  expect([user.gunFight.pw, role.parts.bag[1]]).toEqual([[1], '480']);
  GunFightViewModel.getInst().gunFightGetReward(1);
  await advance(400);
  expect([battle().soldiers[role.id].claimed, opened().includes('GunFightRewardMainView')]).toEqual([[1], true]);
});

test('words on the lanes reach those who stand there, the camp\'s own only the camp', async () => {
  const { world, order } = await play();
  await order({ camp: RED });
  const berta = comrade(world, 'qv_berta', { levels: { passed: 100 } }, [3251]);
  await order({ player: 'berta', camp: BLUE });
  await order({ phase: 'open', seconds: 600 });
  route(BATTLE);
  berta.ask(5103);
  await advance(800);
  tap(viewOf('GunFightSceneView')!.chatGrp);
  await advance(600);
  const view = viewOf('GunFightChatView')!;
  const say = async (text: string) => {
    view.labInput.text = text;
    tap(view.btnSend);
    await advance(400);
  };
  await say('大家好');
  view.prefab.onButtonClick(1);
  await say('走右路');
  const heard = berta.heard.flatMap(({ msgs }) => msgs).filter(({ s }) => s === user.userInfo.userId).map(({ c, msg }) => [c, msg]);
  expect([heard, view.labInput.text]).toEqual([[[8, '大家好']], '']);
});

test('bad lines leave the battle usable', async () => {
  const { world, order } = await play();
  await order({ phase: 'open', seconds: 600 });
  route(BATTLE);
  await advance(800);
  await drill(world, 5103, () => user.gunFight.gunFightEnter());
  expect(viewOf('GunFightSceneView')!.playerMap.size).toBeGreaterThan(0);
});

test('each evening has its battle by the clock, and who fought finds their rewards in the mail', async () => {
  const { world, role, battle, until } = await play();
  const at = async (hours: number, seconds = 0) => {
    pass(world, { hours: (hours - sinceMidnight(world.now()) / HOUR + 24) % 24, seconds });
    await advance(300);
    return user.gunFight.openState;
  };
  await at(1);
  expect([await at(18.9), await at(19, 60)]).toEqual([GunFightState.NOTSTART, GunFightState.PREPARE]);
  expect(await at(19.1)).toBe(GunFightState.OPEN);
  await until(user.gunFight.gunFightEnter());
  Object.assign(battle().soldiers[role.id], { score: 500, claimed: [1, 7] });
  expect(await at(19.5)).toBe(GunFightState.CLOSE);
  const told = () => Object.values(user.gunFight.coures!).map(({ mira, rvo }) => [mira, ...rvo.map(({ an }) => an)]);
  expect(told().map(([, ...lanes]) => lanes)).toEqual([[0, 0, 0], [0, 0, 0]]);
  expect(await at(0.1)).toBe(GunFightState.NOTSTART);
  expect(told()).toEqual([[GunFightConfig.initMorale, 0, 0, 0], [GunFightConfig.initMorale, 0, 0, 0]]);
  // of the personal ones 1 and 7 were claimed before
  const { att } = (role.parts.mail as any).list.find(({ t }: { t?: string }) => t === '枪火战场个人奖励');
  expect(Object.fromEntries(att.map(({ k, v }: { k: number; v: string }) => [k, Number(v)]))).toEqual({ 1: 220, 7: 480, 1022: 3 });
});
