import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { i18n } from '../../core/i18n.ts';
import { inOrder, RewardState } from '../../core/kinds/RewardState.ts';
import { user } from '../../core/user.ts';
import { closeView, openView } from '../../core/views.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { stage } from '../../engine/display/Stage.ts';
import { advance, tap } from '../../engine/testing.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { beginErrand } from '../../framework/place.ts';
import { CommRow } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { HeldBack } from './HeldBack.ts';
import { awardsAt, claimState } from './rewards.ts';
import { offerRow, taskRow } from './rows.ts';

const ACTIVITY = 10021;
const { NOTATTAIN, NOTGET, HASGET, NOGOODS, NOTOURS } = RewardState;

test('awards grow with the campaign; what can be claimed comes first, what must be bought keeps its place', () => {
  const byLevel = { 100: [{ k: 3, v: 1 }], 9: [{ k: 1, v: 1 }], 50: [{ k: 2, v: 1 }] };
  expect([8, 9, 75, 100].map((level) => awardsAt(byLevel, level)[0]?.k)).toEqual([undefined, 1, 2, 3]);
  const states = [claimState(true, true), claimState(false, false), claimState(true, false, false), claimState(true, false)];
  expect(inOrder(states.map((state) => ({ state }))).map(({ state }) => state)).toEqual([NOTGET, NOTATTAIN, NOTOURS, HASGET]);
});

test('what a draw has brought shows when its animation ends, and is told at once to who has left, also before the reply', async () => {
  const { until } = await login();
  const shown: [number[], boolean][] = [];
  const held = new HeldBack<number>((...results) => void shown.push(results));
  await until(openView('BagView'));
  held.release();
  held.add(1);
  held.add(2);
  await advance(1000);
  held.release();
  held.release();
  expect(shown.splice(0)).toEqual([[[1, 2], true]]);
  held.add(3);
  await advance(100);
  closeView('BagView');
  await advance(200);
  expect(shown.splice(0)).toEqual([[[3], false]]);
  beginErrand(false);
  held.add(4);
  expect(shown).toEqual([[[4], false]]);
});

test('a button that draws is busy until its gains show, and no other one that is busy then', async () => {
  await login();
  const held = new HeldBack<number>(() => {});
  const draw = vi.fn(async () => held.add(1));
  const [other, button] = [200, 0].map((x) => stage.addChild(Object.assign(new Rect(), { x, width: 100, height: 100 })));
  let finish = () => {};
  const ask = vi.fn(() => new Promise<void>((done) => (finish = done)));
  other.addComponent(Click).trigger = ask;
  button.addComponent(Click).trigger = draw;
  await advance(500);
  tap(other);
  tap(button);
  finish();
  await advance(500);
  tap(other);
  expect(ask).toHaveBeenCalledTimes(2);
  for (const draws of [1, 1, 2]) {
    if (draws === 2) held.release();
    await advance(500);
    tap(button);
    expect(draw).toHaveBeenCalledTimes(draws);
  }
});

test('an offer costs money, coins, an item or nothing, has an end, and says so once the event is over', async () => {
  const { world } = await login({ bag: { 1: '50', 21: '5' } });
  runCommand(world, '/activity', JSON.stringify({ id: ACTIVITY, state: 'open' }));
  await advance(100);
  const model = user.activity.models[ACTIVITY];
  const claim = vi.fn();
  const row = (offer: object) => {
    const { state, price, onTap } = offerRow(model, { claim, ...offer });
    onTap();
    return [state, price, claim.mock.calls.splice(0).length];
  };
  expect(row({})).toEqual([NOTGET, 'free', 1]);
  expect(row({ had: 2, limit: 2 })).toEqual([HASGET, 'soldOut', 0]);
  expect(row({ cost: { k: 1, v: 50 }, had: 9, limit: -1 })).toEqual([NOTATTAIN, { k: 1, v: 50 }, 1]);
  expect(row({ cost: { k: 1, v: 51 } })).toEqual([NOTATTAIN, { k: 1, v: 51 }, 0]);
  const colourAt = (v: number) => {
    const row = stage.addChild(new CommRow());
    row.data = { title: '', state: NOTATTAIN, price: { k: 1, v } };
    return row.btn.labelDisplay!.textColor;
  };
  expect(colourAt(51)).not.toBe(colourAt(50));
  // a text, as templates have it
  expect(offerRow(model, { pid: '4801' }).price).toEqual({ money: 6 });
  expect(offerRow(model, { pid: 4801, had: 1, limit: 1 }).state).toBe(NOGOODS);

  runCommand(world, '/activity', JSON.stringify({ id: ACTIVITY, state: 'closed' }));
  await advance(100);
  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  expect(row({})).toEqual([NOTATTAIN, 'over', 0]);
  expect(tips).toHaveBeenCalledWith(i18n(3528));
  // a finished task doesn't look as if it could still be claimed
  const task = { id: 1, des: '', award: [], state: NOTGET, curPro: 1, sumPro: 1 };
  const { state, price, onTap } = taskRow(task, claim, true);
  onTap!();
  expect([state, price, taskRow({ ...task, state: HASGET }, claim, true).state, claim.mock.calls.length]).toEqual([NOTATTAIN, 'over', HASGET, 0]);
  vi.restoreAllMocks();
});
