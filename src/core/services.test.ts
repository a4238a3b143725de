import { observable, runInAction } from 'mobx';
import { expect, test, vi } from 'vitest';
import { EventMgr } from '../boot/EventMgr.ts';
import { Container } from '../engine/display/Container.ts';
import { Group } from '../engine/components/Group.ts';
import { stage } from '../engine/display/Stage.ts';
import { host } from '../engine/host.ts';
import { advance } from '../engine/testing.ts';
import { App } from '../framework/App.ts';
import { BaseUiView } from '../framework/views/BaseUiView.ts';
import { startFramework } from '../framework/testing.ts';
import { ComponentPool } from './clips/ComponentPool.ts';
import { debug } from './debug.ts';
import { Effects } from './clips/Effects.ts';
import { provideFeatures } from './features.ts';
import { GameData } from './GameData.ts';
import { GameEvent } from './GameEvent.ts';
import { RankConfig } from './kinds/RankConfig.ts';
import { TableReader } from './tables/TableReader.ts';
import { isOpenOrComing, openView, openViews, openViewWithin, provideViews } from './views.ts';

test('released parts come back as new, and never to two users', () => {
  const outer = ComponentPool.getGroup();
  const inner = Object.assign(ComponentPool.getClassicGroup(), { alpha: 0.2 });
  const image = Object.assign(ComponentPool.getImage('i00001_png'), { x: 5, scaleX: 3 });
  const number = ComponentPool.getBmpLabel(12, 'num_style_white_fnt', 4, 2);
  inner.addChild(number);
  for (const part of [inner, image]) outer.addChild(part);
  ComponentPool.release(outer);
  ComponentPool.release(outer);
  expect([inner, image, number].map(({ parent }) => parent)).toEqual([undefined, undefined, undefined]);
  const again = ComponentPool.getBmpLabel('7', 'num_style_white_fnt');
  expect(again).toBe(number);
  expect(again).toMatchObject({ text: '7', letterSpacing: 0, scaleX: 1 });
  expect(ComponentPool.getBmpLabel('7', 'num_style_red_fnt')).not.toBe(number);
  expect(ComponentPool.getImage('')).toBe(image);
  expect(image).toMatchObject({ x: 0, scaleX: 1 });
  const groups = [ComponentPool.getGroup(), ComponentPool.getGroup(), ComponentPool.getGroup()];
  expect(new Set(groups).size).toBe(3);
  expect(groups).toContain(inner);
  expect([inner.alpha, inner.layout]).toEqual([1, undefined]);
});

test('a glow shows while its condition holds', async () => {
  startFramework();
  const state = observable({ due: false });
  const owner = new Container();
  stage.addChild(owner);
  const glow = owner.addComponent(Effects);
  glow.listener = () => state.due;
  const group = owner.getChildByName('Effects') as Group;
  expect([group.visible, group.numChildren]).toEqual([false, 1]);
  runInAction(() => (state.due = true));
  await advance(30);
  expect(group.visible).toBe(true);
  runInAction(() => (state.due = false));
  await advance(30);
  expect(group.visible).toBe(false);
  runInAction(() => (state.due = true));
  glow.listener = undefined;
  await advance(60);
  expect([group.visible, group.numChildren]).toEqual([false, 0]);
});

test('a screen whose code does not come keeps no other one from opening', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const open = vi.spyOn(App.ViewMgr, 'open').mockImplementation(() => {});
  provideViews({ HomeTopView: () => Promise.reject(new Error('no line')), CloudView: async () => ({ CloudView: BaseUiView }) });
  await openViews('HomeTopView', 'CloudView');
  expect([open.mock.calls, error.mock.calls.length]).toEqual([[[BaseUiView]], 1]);
  vi.restoreAllMocks();
});

test('a screen is on its way while its code loads, also when that fails once, and has its moment', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const open = vi.spyOn(App.ViewMgr, 'open').mockImplementation(() => {});
  let line = false;
  const load = async () => {
    if (!line) throw new Error('no line');
    return { CloudView: BaseUiView };
  };
  provideViews({ CloudView: load });
  openViewWithin(800, 'CloudView');
  await advance(700);
  expect(isOpenOrComing('CloudView')).toBe(true);
  await advance(2000);
  expect([isOpenOrComing('CloudView'), open.mock.calls.length]).toEqual([false, 0]);
  void openView('CloudView');
  line = true;
  await advance(1200);
  expect([open.mock.calls.length, error.mock.calls.length]).toEqual([1, 2]);
  vi.restoreAllMocks();
});

test('what a screen was to tell is told otherwise when its turn has gone before its code came', async () => {
  const told: string[] = [];
  GameData.readyNotify = true;
  const open = vi.spyOn(App.ViewMgr, 'open').mockImplementation(() => {});
  provideViews({ CloudView: async () => ({ CloudView: BaseUiView }) });
  for (const result of ['first', 'second']) void openView('CloudView', undefined, () => told.push(result));
  await advance(100);
  expect([told, open.mock.calls.length]).toEqual([['first'], 1]);
  vi.restoreAllMocks();
});

test('a screen whose code a newer version has replaced is not on its way for ever', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  provideViews({ CloudView: () => Promise.reject(new Error('404')) });
  void openView('CloudView');
  await advance(100);
  host.isOutdated = true;
  await advance(1200);
  expect(isOpenOrComing('CloudView')).toBe(false);
  host.isOutdated = false;
  vi.restoreAllMocks();
});

test('rankings are tabs in their order', () => {
  const row = (id: number, sort: number, rankshow = 1) =>
    [id, { id, name: `榜${id}`, sort, rankshow, gift: '2:5' }] as const;
  TableReader.setData({ rank_ranklist: new Map([row(1, 3), row(2, 1), row(3, 2), row(4, 0, 0)]) });
  const tabs = RankConfig.getRankTabDatas();
  expect(tabs.map(({ id }) => id)).toEqual([2, 3, 1]);
  expect(RankConfig.getRankTabDatas()).toBe(tabs);
  expect([RankConfig.getLikeGiftData(1), RankConfig.getLikeGiftData(9)]).toEqual(['2:5', '']);
});

test('developers change tables by chat', () => {
  const hero = { quality: 3, name: 'a' };
  const speed = vi.fn();
  EventMgr.inst.on(GameEvent.BATTLE_ON_SET_SUPER_CLICK, ({ data }) => speed(data));
  TableReader.setData({ hero_base: new Map([[7, hero]]) });
  debug.chat_cmod_cmd('hero_base 7#quality 5');
  expect(hero.quality).toBe(3);
  debug.chat_cmod_cmd('#hero_base 7#quality 5#name 6');
  expect(hero).toEqual({ quality: 5, name: '6' });
  debug.chat_cmod_cmd('#nothing 7#quality 5');
  debug.chat_cmod_cmd('#speed 3');
  expect(speed).toHaveBeenCalledWith({ speed: 3, totalTime: 60_000 });
});

test.each(['offers', 'views'])('a name that two features take is told, also when one of them comes later: %s', (kind) => {
  const feature = { [kind]: { MarketView: () => ({}) } };
  provideFeatures({ market: feature });
  expect(() => provideFeatures({ bazaar: feature })).toThrow(`Both market and bazaar bring "MarketView" (${kind})`);
});
