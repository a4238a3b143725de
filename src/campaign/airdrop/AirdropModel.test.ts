import { afterEach, expect, test, vi } from 'vitest';
import { AirdropConfig } from '../../battle/simulation/airdrops/AirdropConfig.ts';
import { AirdropBuffSystem } from '../../battle/simulation/airdrops/AirdropBuffSystem.ts';
import { battleSpeed } from '../../battle/simulation/battleSpeed.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, type ViewName, viewOf } from '../../core/views.ts';
import { runtime } from '../../engine/loop.ts';
import { advance, tap, tick, until } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { Button } from '../../framework/widgets/Button.ts';
import { World } from '../../../standin/game/World.ts';
import { login } from '../../../standin/login.ts';
import { table } from '../../../standin/tables.ts';
import { AirdropModel } from './AirdropModel.ts';
import type { AirdropQAView } from './AirdropQAView.ts';
import type { AirdropView } from './AirdropView.ts';
import { AirdropViewModel } from './AirdropViewModel.ts';

const PLAYER = { player: { level: 6 }, levels: { passed: 5 } };

afterEach(() => vi.restoreAllMocks());

const isOpen = (name: ViewName) => viewOf(name) !== undefined;

async function viewThere<T>(name: ViewName): Promise<T> {
  // its code loads in real time
  await loadView(name);
  for (let ticks = 0; !viewOf(name); ticks++) {
    if (ticks > 500) throw new Error(`${name} doesn't open`);
    await tick();
  }
  // it opens when its skin is in
  await advance(100);
  return viewOf(name) as unknown as T;
}

test('a balloon flies over the battle, there and back; a tap brings a buff', async () => {
  const dice: number[] = [];
  const { role } = await login(PLAYER, { world: new World({ now: () => runtime.wallTime(), random: () => dice.shift() ?? 0.5 }) });
  const { balloon } = await viewThere<AirdropView>('AirdropView');
  const asked = vi.spyOn(AirdropModel.getInstance(), 'reqUpdate');
  await advance(4600);
  expect([AirdropViewModel.getInstance().order, asked.mock.calls.length]).toEqual([false, 0]);
  const started = vi.spyOn(AirdropBuffSystem.getInst(), 'parseBuff');
  // no question, a buff, the first one
  dice.push(0.9, 0.1, 0);
  tap(balloon);
  await viewThere('AirdropBuffTipsView');
  expect(started).toHaveBeenCalledWith(role.parts.airdrops.reward);
  expect(isOpen('AirdropView')).toBe(false);
});

test('the balloon flies between the mecha and the entrances; while these fill the sky it is away', async () => {
  await login(PLAYER);
  const { balloon } = await viewThere<AirdropView>('AirdropView');
  const column = viewOf('BattleView')!.actIconLayout!.getDisplay();
  const button = column.addChild(Object.assign(new Button(), { width: 80, height: 96, inLayout: false }));
  const flight = async (x: number) => {
    const places = [];
    for (let leg = 0; leg < 12; leg++) {
      for (const other of column.children) other.visible = other === button;
      Object.assign(button, column.fromStage(x, 344));
      await advance(450);
      if (balloon.visible) places.push(balloon.toStage(0, 0), balloon.toStage(balloon.width, balloon.height));
    }
    return places;
  };
  const places = await flight(546);
  const all = (of: 'x' | 'y') => places.map((place) => place[of]);
  expect(Math.min(...all('x'))).toBeGreaterThan(280);
  expect(Math.max(...all('x'))).toBeLessThanOrEqual(546);
  expect(Math.max(...all('y'))).toBeLessThan(530);
  expect(await flight(300)).toEqual([]);
});

test('a balloon whose answer got lost goes as soon as the data tell that it was opened', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { world } = await login(PLAYER, { world: new World({ now: () => runtime.wallTime(), random: () => 0.5 }) });
  const { balloon } = await viewThere<AirdropView>('AirdropView');
  world.faults.cut.add(4552);
  tap(balloon);
  await advance(3000);
  expect(isOpen('AirdropView')).toBe(false);
});

test('a question whose reply got lost comes again, until it is answered', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const dice: number[] = [];
  const { world, role } = await login(PLAYER, { world: new World({ now: () => runtime.wallTime(), random: () => dice.shift() ?? 0.5 }) });
  const { balloon } = await viewThere<AirdropView>('AirdropView');
  world.faults.cut.add(4552);
  dice.push(0);
  tap(balloon);
  await advance(8000);
  tap((await viewThere<AirdropView>('AirdropView')).balloon);
  const question = await viewThere<AirdropQAView>('AirdropQAView');
  expect(role.parts.airdrops.ask).toBeGreaterThan(0);
  await advance(300);
  tap(question.btnQA1);
  await advance(500);
  await until(AirdropModel.getInstance().loadData());
  await advance(2000);
  expect([role.parts.airdrops.ask, isOpen('AirdropQAView')]).toEqual([0, false]);
});

test.each([
  ['shoot on', async () => {
    for (let shots = 0; shots < 4; shots++) {
      await advance(400);
      tap({ x: 600, y: 850 });
    }
  }],
  ['have opened their bag', async () => {
    await advance(700);
    tap({ x: 360, y: 5 });
    await until(openView('BagView'));
    await advance(4000);
    expect(isOpen('BagView')).toBe(true);
    closeView('BagView');
  }],
])('a late question waits in its balloon for players who %s', async (_, goOn) => {
  const dice: number[] = [];
  const { world } = await login(PLAYER, { world: new World({ now: () => runtime.wallTime(), random: () => dice.shift() ?? 0.5 }) });
  const { balloon } = await viewThere<AirdropView>('AirdropView');
  world.faults.late = 1500;
  dice.push(0);
  tap(balloon);
  await goOn();
  await advance(1000);
  expect(isOpen('AirdropQAView')).toBe(false);
  tap(balloon);
  await viewThere<AirdropQAView>('AirdropQAView');
});

test('a question that is left out is answered once, and not by a tap beside it', async () => {
  const { role } = await login(PLAYER);
  role.parts.airdrops = { ...role.parts.airdrops, ask: 1 };
  const answers = vi.spyOn(AirdropModel.getInstance(), 'reqAnswer');
  AirdropModel.getInstance().obtain({ ask: 1, ob: [], bid: 1 });
  const question = await viewThere<AirdropQAView>('AirdropQAView');
  await advance(1000);
  tap({ x: 20, y: 20 });
  expect([isOpen('AirdropQAView'), answers.mock.calls]).toEqual([true, []]);
  question.closeWidget();
  await advance(200);
  expect(answers.mock.calls).toEqual([[1, 2]]);
});

test('who taps the balloon once more for want of an answer gets the question', async () => {
  const dice: number[] = [];
  const { world } = await login(PLAYER, { world: new World({ now: () => runtime.wallTime(), random: () => dice.shift() ?? 0.5 }) });
  const { balloon } = await viewThere<AirdropView>('AirdropView');
  world.faults.late = 800;
  dice.push(0);
  for (let taps = 0; taps < 2; taps++) {
    tap(balloon);
    await advance(500);
  }
  await viewThere<AirdropQAView>('AirdropQAView');
});

test('a question that a page has closed before anybody could see it waits in its balloon', async () => {
  const { role } = await login(PLAYER);
  await viewThere('AirdropView');
  role.parts.airdrops = { ...role.parts.airdrops, ask: 1 };
  AirdropModel.getInstance().updateData({ ask: 1 });
  AirdropModel.getInstance().obtain({ ask: 1 });
  await viewThere('AirdropQAView');
  expect(isOpen('AirdropView')).toBe(false);
  closeView('AirdropQAView');
  await advance(500);
  expect(isOpen('AirdropView')).toBe(true);
});

test('the answer counts, not its button; the outcome closes the question', async () => {
  const { role } = await login(PLAYER);
  const answers = vi.spyOn(AirdropModel.getInstance(), 'reqAnswer');
  for (const dice of [0.1, 0.9]) {
    vi.spyOn(runtime, 'random').mockReturnValue(dice);
    role.parts.airdrops = { ...role.parts.airdrops, ask: 1 };
    AirdropModel.getInstance().obtain({ ask: 1 });
    const question = await viewThere<AirdropQAView>('AirdropQAView');
    tap([question.btnQA1, question.btnQA2].find(({ label }) => label === '什么也不会变')!);
    await advance(300);
    expect(isOpen('AirdropQAView')).toBe(false);
    App.ViewMgr.closeView(await viewThere('GetArticleView'));
  }
  expect(answers.mock.calls).toEqual([[1, 0], [1, 0]]);
});

test('a fast battle uses a buff up faster; the next airdrop is asked for once, when it is overdue', async () => {
  await login({});
  const model = AirdropModel.getInstance();
  const ended = vi.spyOn(AirdropBuffSystem.getInst(), 'terminate');
  const asked = vi.spyOn(model, 'reqUpdate').mockResolvedValue();
  battleSpeed.timeScale = 2;
  model.updateData({ bcd: 10, rcd: 1, on: 0 });
  for (let second = 0; second < 4; second++) model.update(1);
  expect([model.data.bcd, ended.mock.calls.length, asked.mock.calls.length]).toEqual([2, 0, 1]);
  for (let second = 0; second < 4; second++) model.update(1);
  expect([model.data.bcd, ended.mock.calls.length, asked.mock.calls.length]).toEqual([undefined, 1, 1]);
});

test('after a lost line the battle has the buff that still runs, and none that is over', async () => {
  const { world, role, until } = await login(PLAYER);
  const model = AirdropModel.getInstance();
  const [reward] = Object.entries(table('airdrop_triggerrewards')).find(([, { type }]) => Number(type) === AirdropBuffSystem.BUFF_TYPE_RAGE)!;
  Object.assign(role.parts.airdrops, { buffUntil: world.now() + 100_000, reward: Number(reward) });
  const rages = () => AirdropBuffSystem.getInst().getBuff(AirdropBuffSystem.BUFF_TYPE_RAGE) !== undefined;
  await until(model.loadData());
  expect([rages(), Math.round(model.data.bcd!)]).toEqual([true, 100]);
  role.parts.airdrops.buffUntil = 0;
  await until(model.loadData());
  expect([rages(), model.data.bcd]).toEqual([false, undefined]);
});

test('nothing flies elsewhere, nor when all of the day were opened', async () => {
  await login(PLAYER);
  const model = AirdropModel.getInstance();
  App.ViewMgr.closeView(await viewThere('AirdropView'));
  model.updateData({ on: AirdropConfig.triggerNum });
  model.isOpenView();
  await advance(100);
  expect(isOpen('AirdropView')).toBe(false);
  App.SceneMgr.runScene(SceneId.HOME);
  model.updateData({ on: 0 });
  model.isOpenView();
  await advance(100);
  expect(isOpen('AirdropView')).toBe(false);
});

test('the balloon is on the same way in both directions', () => {
  const model = new AirdropViewModel();
  const at = (t: number) => [model.bezier(t).x, model.bezier(t).y];
  expect(at(0.5)).toEqual([315.125, 364.75]);
  const quarter = at(0.25);
  expect(quarter).toEqual([204.4140625, 328.890625]);
  model.updateOrder();
  expect(at(0.5)).toEqual([315.125, 364.75]);
  expect(at(0.75)).toEqual(quarter);
});

test('the first balloon comes with the level that promises it', async () => {
  const { until } = await login({ levels: { passed: 1, wave: 2 } });
  await advance(1500);
  expect(isOpen('AirdropView')).toBe(false);
  await until(user.levels.toNextBattle('1:1.00|1:0.00,1:10'));
  await viewThere('AirdropView');
});
