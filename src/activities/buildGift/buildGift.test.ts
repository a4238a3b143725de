/*
 * Plays the build gift activity through its view model, and once through its window, in a
 * simulated game world. Each test starts with atWorks, which logs in, opens the activity and puts
 * spies on whatever shows prizes. Requests run inside until, and advance lets time pass where a
 * change needs it to arrive. The tests then compare the bag, the model and the prizes shown, also
 * after the activity has closed or gone.
 */
import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { tell } from '../../../standin/game/events.ts';
import { login } from '../../../standin/login.ts';
import { i18n } from '../../core/i18n.ts';
import { BuildGiftTab } from '../../core/kinds/featureKinds.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, openView, viewOf } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { packRow } from '../chosenPacks/BuildPlanGiftItem.ts';
import { BuildGiftViewModel } from './BuildGiftViewModel.ts';

const DRAWING = 4856;
const GEAR = 4857;
const SHOP = 15005;
const { HASGET, NOTGET } = RewardState;

/**
 * Sets the state of activity 10032 by a game command, as the tests do in mid-course to close it or
 * take it away.
 */
const order = (world: Parameters<typeof runCommand>[0], state: string) =>
  runCommand(world, '/activity', JSON.stringify({ id: 10032, state, seconds: 600_000 }));

/**
 * The bag gives item counts by id as strings; past is merged into the login, for a player who has
 * already done something.
 */
async function atWorks(bag: Record<number, string> = {}, past: object = {}) {
  const game = await login({ levels: { passed: 20 }, bag, ...past });
  // Gone comes before open, so that each test begins with a newly opened round.
  for (const state of ['gone', 'open']) order(game.world, state);
  await advance(1100);
  const shown = vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  // These two lead into the showAward mocked one line above, so shown records all three. That line
  // has to run first, or the real function would be taken.
  for (const way of ['showPaid', 'showDrawn'] as const) vi.spyOn(ItemUtils, way).mockImplementation(ItemUtils.showAward);
  const floated = vi.spyOn(ItemUtils, 'showItems').mockImplementation(() => {});
  const led = vi.spyOn(CommonUtils, 'computedGoods');
  // Empties the record as it reads it: each call gives only the awards since the last one, and
  // leaves out empty ones.
  const wins = () => shown.mock.calls.splice(0).flatMap(([awards]) => (awards?.length ? [awards] : []));
  return { ...game, model: BuildGiftViewModel.getInst(), wins, floated, led, held: (id: number) => Number(game.role.parts.bag[id] ?? 0) };
}

test('draws cost drawings if there are enough for all of them, else diamonds, which bring gears besides', async () => {
  // the round brings three more
  const { model, until, wins, held, led, world } = await atWorks({ [DRAWING]: '6', 1: '1130' });
  // 6 and 3 make 9 drawings: enough for one draw, too few for ten. Ten therefore cost 1120
  // diamonds, or have no price if only drawings are allowed.
  expect([model.getCurCostByNum(1), model.getCurCostByNum(10), model.getCurCostByNum(10, true)])
    .toMatchObject([{ k: DRAWING }, { k: 1, v: 1120 }, undefined]);
  expect(model.prayReds).toBe(false);
  // A fixed random value keeps the prizes the same in each run.
  vi.spyOn(world, 'random').mockReturnValue(0.5);
  await until(model.reqPray(10));
  // Paid in diamonds: 1130 - 1120 leaves 10, and the 9 drawings are untouched.
  expect([held(DRAWING), held(1), held(GEAR), wins()[0].length]).toEqual([9, 10, 50, 11]);
  await until(model.reqPray(1));
  expect([held(DRAWING), wins().length]).toEqual([8, 1]);
  await until(model.reqPray(10));
  // 8 drawings and 10 diamonds pay for neither way, so the player is led to the diamonds, and
  // nothing is spent or won.
  expect([led.mock.lastCall, held(DRAWING), wins()]).toEqual([[1, 1120], 8, []]);
  await drill(world, 2166, () => model.reqPray(1));
});

test('tasks are claimed one by one or all at once, each once', async () => {
  const { model, until, floated, held } = await atWorks({}, { buildGift: { draws: 12 } });
  const ready = () => model.taskDatas.filter(({ state }) => state === NOTGET).map(({ id }) => id);
  expect(ready()).toEqual([1, 6]);
  const before = held(DRAWING);
  await until(model.reqTaskAward(1));
  // The claimed task has moved to the end of the list, and its 2 drawings are in the bag.
  expect([ready(), held(DRAWING), model.taskDatas.at(-1)]).toEqual([[6], before + 2, expect.objectContaining({ id: 1, state: HASGET })]);
  await until(model.reqOneKeyTaskAward());
  // Two calls that floated items: one for the single claim, one for all the rest together.
  expect([ready(), held(GEAR), model.taskReds, floated.mock.calls.length]).toEqual([[], 60, false, 2]);
  // With nothing left to claim the server refuses, and the refusal reaches the caller.
  await expect(until(model.reqOneKeyTaskAward())).rejects.toMatchObject({ state: 1206 });
  // whatever a reply says of a task that it names: it was claimed
  vi.spyOn(model.getModel(), 'request').mockResolvedValue({ uml: { 2: { p: '100', f: 1, r: 0 } } });
  await model.reqOneKeyTaskAward();
  expect(model.taskDatas.find(({ id }) => id === 2)?.state).toBe(HASGET);
});

test('what is done after the end counts for no task, before and after a login', async () => {
  const { model, role, until, world } = await atWorks();
  // Reports a won wave and then waits, so that the progress can arrive before it is read.
  const win = async () => {
    tell(role, 'waveWon', { level: 21, wave: 1, kills: 5 });
    tell(role, 'counted', {});
    await advance(1100);
  };
  await win();
  order(world, 'closed');
  await win();
  // Kept before loading: this is what the client had counted by itself, to be compared with what
  // loadData brings.
  const before = model.taskDatas[1].curPro;
  await until(user.activity.loadData());
  expect([before, model.taskDatas[1].curPro]).toEqual([1, 1]);
});

test('a pack is had once its boxes are filled; its goods show once, whatever comes between', async () => {
  const { model, until, wins, held, world, role } = await atWorks({ 21: '30' });
  const told = vi.spyOn(ToastUtils, 'show').mockImplementation(() => {});
  // Built anew at each call, since a row kept from earlier would still show the old choice and
  // state.
  const row = (id: number) => packRow(model.getModel(), model.packDatas.find((pack) => pack.id === id)!);
  // No box is filled yet, so the tap brings only a message, while the dot for the free pack is
  // already on.
  row(1).onTap!();
  expect([told.mock.lastCall, model.hasFreeGiftReceReds]).toEqual([[3103], true]);
  // the chooser counts from 1, what is stored from 0
  await until(model.chooseItem(1, 1, 1));
  expect([model.getShowItemIndex(1, 1), row(1).boxes[0].showItem.k]).toEqual([0, 1022]);
  // A second choice for the same box replaces the first.
  await until(model.chooseItem(1, 1, 2));
  // A position the box doesn't have is refused.
  await expect(until(model.chooseItem(1, 1, 9))).rejects.toMatchObject({ state: 1001 });
  await until(row(1).onTap!() as Promise<void>);
  expect([wins(), row(1).state, held(1013), model.hasFreeGiftReceReds]).toEqual([[[expect.anything(), { k: 1013, v: '1' }]], HASGET, 1, false]);

  await until(Promise.all([model.chooseItem(3, 1, 1), model.chooseItem(3, 2, 3)]));
  // Left running on purpose: the task is claimed while the purchase is under way, and its reply
  // must not show the pack's goods again.
  const bought = row(3).onTap!() as Promise<void>;
  await until(Promise.all([bought, model.reqTaskAward(1)]));
  await advance(300);
  // The whole 30 went into pack 3, and its goods were shown once.
  expect([wins().length, model.getHsGotCount(3), role.parts.bag[21]]).toEqual([1, 1, '0']);

  order(world, 'closed');
  await advance(1100);
  row(2).onTap!();
  // After the end a tap, a draw and a claim all resolve without prizes, and no dot is left.
  await until(Promise.all([model.reqPray(1), model.reqOneKeyTaskAward()]));
  expect([model.getModel().reddotNum, wins(), row(2).isOver, row(2).price]).toEqual([0, [], true, 'over']);
});

test('the window opens on the page that was asked for; a look at the shop puts out its dot', async () => {
  const { model, world, until, held } = await atWorks({ [GEAR]: '40' });
  expect(model.shopReds).toBe(true);
  // Opened on another page first, so that the next call has to turn a window that is already
  // there.
  await openView('BuildGiftMainView', { index: BuildGiftTab.TASK });
  model.openView(BuildGiftTab.SHOP);
  await advance(1500);
  const view = viewOf('BuildGiftMainView')!;
  // The dot is out although the 40 gears are still in the bag.
  expect([view.tabButton.currentIndex, model.shopReds]).toEqual([BuildGiftTab.SHOP, false]);
  // without a limit behind what can be bought so many times
  expect(model.limShopDatas.at(-1)?.limitnum).toBe(-1);
  order(world, 'closed');
  view.selectView(BuildGiftTab.PACK);
  await advance(1500);
  // The page opened last is the last child; the cast reaches its label, which the type of the
  // children doesn't tell of.
  const [page] = view.grpSubView.children.slice(-1) as unknown as { page: { labTime: { text: string } } }[];
  expect(page.page.labTime.text).toBe(i18n(3528));
  // what is left can still be spent
  await until(services.shop.purchase(SHOP, 5, 1)!);
  // The purchase took 20 of the 40 gears though the activity was closed.
  expect([held(GEAR), held(1013)]).toEqual([20, 1]);
  closeView('BuildGiftMainView');
  order(world, 'gone');
  await advance(1100);
  // Once the activity is gone, openView stops at its first check and no window appears.
  model.openView();
  await advance(300);
  expect([user.activity.models[10032].isExist, viewOf('BuildGiftMainView')]).toEqual([false, undefined]);
});
