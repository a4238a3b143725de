import { expect, test, vi } from 'vitest';
import type { World } from '../../standin/game/World.ts';
import { login } from '../../standin/login.ts';
import { route } from '../core/route.ts';
import { EventMgr } from '../boot/EventMgr.ts';
import { MainEvent } from '../boot/MainEvent.ts';
import { platform } from '../boot/PlatformAdapter.ts';
import { services } from '../core/services.ts';
import { socket } from '../core/socket.ts';
import { user } from '../core/user.ts';
import { closeView, loadView, openView, type ViewName, viewOf } from '../core/views.ts';
import { Group } from '../engine/components/Group.ts';
import { stage } from '../engine/display/Stage.ts';
import { after, setPaused } from '../engine/loop.ts';
import { App } from '../framework/App.ts';
import { advance, spend, tap, tick, until } from '../engine/testing.ts';
import { StoryState } from '../guide/story/StoryState.ts';
import { CreateVideoMgr } from '../home/CreateVideoMgr.ts';
import type { PlayerInfoSubView } from '../home/settings/settingPages.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';

const FIRST_FEATURES = 3000;
const KNOWN_AFTER = 9000;
const RANKINGS = 2101;
const HEROES = 3451;
const isOpen = (name: ViewName) => viewOf(name) !== undefined;

/** The server does what a tap asks for, and its reply gets lost with the line, or comes too late. */
const faults: Record<string, (world: World, opcode: number, act: () => void) => Promise<void>> = {
  async lost(world, opcode, act) {
    world.faults.cut.add(opcode);
    act();
    await advance(KNOWN_AFTER);
  },
  async late(world, _opcode, act) {
    world.faults.late = 5600;
    act();
    await advance(5500);
    world.faults.late = 0;
    await advance(KNOWN_AFTER);
  },
};

const scenes: Record<string, { past: Record<string, object>; opcode: number; play(fault: (act: () => void) => Promise<void>, role: any): Promise<unknown[]>; end: unknown[] }> = {
  'the name after the opening story': {
    past: { player: { named: 0 }, firstLogin: {}, guide: {} }, opcode: 2003,
    async play(fault, role) {
      services.story.setState(StoryState.CreateName);
      await until(loadView('RoleSelectView'));
      await advance(1000);
      const view = viewOf('RoleSelectView')!;
      view.inputName.text = '晨星';
      await fault(() => tap(view.btnConfirm));
      return [services.guide.isInStory, role.parts.player.name, role.parts.player.named, isOpen('RoleSelectView'), isOpen('FirstLoginAwardView')];
    },
    end: [false, '晨星', 1, false, true],
  },
  'the welcome': {
    past: { firstLogin: {} }, opcode: 4656,
    async play(fault) {
      while (!viewOf('FirstLoginAwardView')) await advance(100);
      await fault(() => tap(viewOf('FirstLoginAwardView')!.btnGet));
      return [user.guide.got, isOpen('FirstLoginAwardView')];
    },
    end: [1, false],
  },
  'another name': {
    past: { bag: { 1: '500' } }, opcode: 2003,
    async play(fault, role) {
      await until(openView('SettingMainView'));
      await advance(200);
      tap((viewOf('SettingMainView')!.contentGrp.children[0] as PlayerInfoSubView).btnRename);
      while (!viewOf('RoleSelectView')) await advance(100);
      await advance(100);
      const view = viewOf('RoleSelectView')!;
      view.inputName.text = '雷霆将军';
      await fault(() => {
        tap(view.btnConfirm);
        // whoever taps again and again pays once
        after(5300, () => tap(view.btnConfirm));
      });
      return [user.userInfo.name, role.parts.bag[1], isOpen('RoleSelectView'), isOpen('SettingMainView')];
    },
    end: ['雷霆将军', '400', false, true],
  },
  'a command that is composed': {
    past: { levels: { passed: 100 }, bag: { 64001: '20' } }, opcode: 4562,
    async play(fault) {
      await until(openView('DeployInfoView', 74001));
      await advance(300);
      await fault(() => tap(viewOf('DeployInfoView')!.btn));
      return [Object.keys(user.deploy.cm ?? {}).length, isOpen('DeployInfoView')];
    },
    end: [1, false],
  },
  'the like that a ranking\'s first one gets': {
    past: { levels: { passed: 60 } }, opcode: 3353,
    async play(fault) {
      route(RANKINGS);
      while (!viewOf('RankListView')?.isInit()) await advance(100);
      await advance(500);
      const view = viewOf('RankListView')!;
      const type = view.tabs.currentId!;
      const likes = user.rank.rankDataMap.get(type)!.firstLikeNum;
      await fault(() => tap(view.btnLike));
      return [view.tabs.currentId !== type, user.rank.rankDataMap.get(type)!.firstLikeNum - likes];
    },
    end: [true, 1],
  },
  'the idle income': {
    past: { levels: { passed: 20 } }, opcode: 3524,
    async play(fault) {
      spend(3_600_000);
      await until(openView('IdleAwardsView'));
      await advance(1000);
      const before = Number(user.levels.idleAwards![0].v);
      await fault(() => tap(viewOf('IdleAwardsView')!.btnEarn));
      await advance(1000);
      return [before > 0, Number(user.levels.idleAwards?.[0]?.v ?? 0) < before / 10];
    },
    end: [true, true],
  },
};

test.each(Object.entries(scenes).flatMap(([what, scene]) => Object.keys(faults).map((fault) => [what, fault, scene] as const)))(
  '%s goes on when its reply is %s', async (_what, fault, { past, opcode, play, end }) => {
    for (const level of ['error', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
    const { world, role } = await login(past);
    await advance(FIRST_FEATURES);
    expect(await play((act) => faults[fault](world, opcode, act), role)).toEqual(end);
  },
);

/** When players have had time to see it. */
async function tapOn(thing: Group) {
  stage.addChild(Object.assign(thing, { width: 720, height: 1280, touchEnabled: true }));
  await advance(500);
  tap(thing);
  thing.removeSelf();
}

test('what came in although its reply got lost is shown when the data are back; who finds nothing done reads that', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { world } = await login({ levels: { passed: 60 }, bag: { 1021: '60' } });
  await advance(FIRST_FEATURES);
  const shown = vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  const tip = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  const retries = () => tip.mock.calls.filter(([text]) => text?.includes('请重试')).length;
  for (const isDone of [true, false]) {
    if (isDone) world.faults.cut.add(3602);
    await tapOn(new Group());
    user.recruit.normalRecruit(10).catch(() => {});
    if (!isDone) for (const session of [...world.sessions]) session.close();
    await advance(3000);
    expect(retries()).toBe(isDone ? 0 : 1);
  }
  const gains = shown.mock.calls.flatMap(([awards]) => (awards?.length ? [awards.reduce((sum, { v }) => sum + Number(v), 0)] : []));
  expect(gains).toEqual([expect.any(Number)]);
  expect(gains[0]).toBeGreaterThanOrEqual(10);
});

test('who only shoots while the line is lost has nothing to do again', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { world } = await login({ levels: { passed: 60 } });
  await advance(FIRST_FEATURES);
  const tip = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  const retries: number[] = [];
  for (const isShot of [true, false]) {
    const field = new Group();
    if (isShot) field.taps = 'shot';
    await tapOn(field);
    user.levels.execute(3531).catch(() => {});
    for (const session of [...world.sessions]) session.close();
    await advance(3000);
    retries.push(tip.mock.calls.filter(([text]) => text?.includes('请重试')).length);
  }
  expect(retries).toEqual([0, 1]);
});

test('what came in with a lost reply opens no window over what players have gone on to', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { world } = await login({ levels: { passed: 60 }, bag: { 1021: '60' } });
  await advance(FIRST_FEATURES);
  await until(openView('BagView'));
  await advance(1000);
  const ways = [vi.spyOn(ItemUtils, 'showAward'), vi.spyOn(ItemUtils, 'showItems')];
  world.faults.cut.add(3602);
  tap(viewOf('BagView')!);
  user.recruit.normalRecruit(10).catch(() => {});
  await tick();
  closeView('BagView');
  await advance(3000);
  expect(ways.map(({ mock }) => mock.calls.filter(([gains]) => gains?.length).length)).toEqual([0, 1]);
});

test('a first machine whose reply got lost is shown, and goes into battle', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { world, role } = await login({ levels: { passed: 200 }, bag: { 2501: '60' } });
  await advance(FIRST_FEATURES);
  const shown = vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  world.faults.cut.add(4479);
  tap({ x: 360, y: 1 });
  user.mecha.mechaCompose(50001, 1).catch(() => {});
  await advance(KNOWN_AFTER);
  expect(shown.mock.calls.flatMap(([awards = []]) => awards.filter(({ k }) => Number(k) === 50001))).toHaveLength(1);
  expect(role.parts.mecha).toMatchObject({ inBattle: 1 });
});

/** What becomes of the line while a video runs. */
const lines: Record<string, (world: World, watched: () => void) => Promise<void>> = {
  async 'is lost'(world, watched) {
    world.goAway();
    watched();
    await advance(2000);
    world.comeBack();
  },
  async 'is gone as long as the game is hidden'(world, watched) {
    world.goAway();
    await advance(100);
    setPaused(true);
    for (let second = 0; second < 30; second++) await tick(1000);
    watched();
    world.comeBack();
    setPaused(false);
  },
  async 'leads nowhere any more'(world, watched) {
    world.faults.late = 600_000;
    watched();
    await advance(14_900);
    world.faults.late = 0;
  },
};

test.each(Object.entries(lines))('what a video has earned is sent when the line %s', async (_what, lose) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { world } = await login({ levels: { passed: 60 } });
  await advance(FIRST_FEATURES);
  vi.spyOn(platform, 'checkFuncON').mockReturnValue(true);
  const watched: (() => unknown)[] = [];
  EventMgr.inst.on(MainEvent.CREATEVIDEO, ({ data }: any) => watched.push(() => data.callback.call(data.callbackTarget)));
  let reward: unknown;
  CreateVideoMgr.getInst().createVideo(async () => (reward = await socket.fetch(4303, { num: 1 })), undefined, 1);
  await lose(world, watched[0]);
  await advance(8000);
  expect(reward).toBeDefined();
});

test('what the server was asked for is shown also when it takes 20 s for it', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { world } = await login({ levels: { passed: 60 }, bag: { 1021: '60' } });
  await advance(FIRST_FEATURES);
  const shown = vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  world.faults.late = 20_000;
  tap({ x: 360, y: 1 });
  user.recruit.normalRecruit(10).catch(() => {});
  await advance(1000);
  // it says something meanwhile, so that nobody gives the line up
  for (const session of world.sessions) session.push(2002, {});
  await advance(20_000);
  world.faults.late = 0;
  await advance(15_000);
  expect(shown.mock.calls.filter(([awards]) => awards?.length)).toHaveLength(1);
});

test('one lost reply has each system asked once, whoever waits for it', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { world } = await login({ levels: { passed: 60 }, bag: { 64001: '20' } });
  await advance(FIRST_FEATURES);
  await until(openView('DeployInfoView', 74001));
  await advance(300);
  const sent = vi.spyOn(App.Socket, 'send');
  world.faults.silent.add(4562);
  tap(viewOf('DeployInfoView')!.btn);
  await advance(KNOWN_AFTER + 35_000);
  const asked = sent.mock.calls.filter(([{ protoType }]) => protoType === HEROES);
  expect([asked.length, isOpen('DeployInfoView')]).toEqual([1, false]);
});
