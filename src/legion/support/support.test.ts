/*
 * Runs the support against a simulated game with its own world and clock. The tests cover how
 * pushes become box states, the one gift a day with its price and shared progress, taps on a slow
 * connection, and the taking of boxes. Each test begins with support(), which logs in and joins a
 * legion; advance then gives messages and views the time to arrive. Toasts are collected in said,
 * which is emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { comrade } from '../../../standin/comrade.ts';
import { pass } from '../../../standin/game/clock.ts';
import { calendarOf } from '../../../standin/game/game.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import { openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';

const { NOTATTAIN, NOTGET, HASGET } = RewardState;

let said: string[];
beforeEach(() => {
  said = [];
  vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation((text = '') => void said.push(text));
});

/**
 * The player starts with 1000 of item 1, so the 950 expected further down means that exactly one
 * gift of 50 was paid.
 */
async function support(legion = 1) {
  const game = await login({ levels: { passed: 100 }, player: { vip: 3 }, bag: { 1: '1000', 2: '50000' } });
  runCommand(game.world, '/legion', JSON.stringify({ do: 'join', legion }));
  await advance(400);
  return game;
}

test('boxes stand where their progress is, and pushes tell only what has changed', async () => {
  await support();
  const { legionSupport } = user;
  const states = () => legionSupport.boxAwardDatas.map(({ receState }) => receState);
  legionSupport.parseInfo({ ws: 2, wsExp: 500, wshg: [250] });
  // Places are in proportion to the thresholds: 250 stands at 117.5, so 500 stands at 235. The box
  // at 500 can be taken with a progress of exactly 500, since reaching the threshold is enough.
  expect([legionSupport.boxAwardDatas.map(({ posX }) => posX), states()]).toEqual([[117.5, 235, 352.5, 470], [HASGET, NOTGET, NOTATTAIN, NOTATTAIN]]);
  // This push has wsExp alone. The kind 2 and the taken box at 250 have to survive it, while the
  // box at 750 becomes ready.
  legionSupport.parseInfo({ wsExp: 750 });
  expect([legionSupport.hadSupType, states()]).toEqual([2, [HASGET, NOTGET, NOTGET, NOTATTAIN]]);
});

test('each member gives once a day, for all of them', async () => {
  const { world, role, until } = await support();
  // A second member of the same legion, who listens for the push 3760, shows that the progress is
  // shared.
  const berta = comrade(world, 'qv_berta', { levels: { passed: 100 }, bag: { 1: '500' } }, [3760]);
  runCommand(world, '/legion', JSON.stringify({ player: 'berta', do: 'join', legion: 1 }));
  await until(openView('LegionSupportView'));
  await advance(300);
  const before = user.legionSupport.hasSupValue;
  const rows = () => rowsIn<any>(viewOf('LegionSupportView')!.grpList);
  tap(rows()[1].btnSupport);
  await advance(300);
  expect([role.parts.bag[1], user.legion.legionContribute, user.legionSupport.hasSupValue - before, rows()[0].btnSupport.label])
    .toEqual(['950', '180', 40, '已支援']);
  // Her push carries the progress without ws, because the gift was not hers and her own for the
  // day is still open.
  expect(berta.heard.at(-1)).toEqual({ wsExp: before + 40 });
  // This is a different row from the one used before: the limit holds across the kinds, and the
  // bag stays at 950.
  tap(rows()[0].btnSupport);
  await advance(300);
  expect([said.at(-1), role.parts.bag[1]]).toEqual(['今天已经支援过了，明天再来吧', '950']);
  // a new legion, or none, gives no second chance
  runCommand(world, '/legion', JSON.stringify({ do: 'join', legion: 3 }));
  await advance(300);
  await expect(until(user.legionSupport.reqSupport(1))).rejects.toMatchObject({ state: 1203 });
  // The new day reaches the client without another login: the kind goes back to 0 and the red dot
  // returns.
  pass(world, { days: 1 });
  await advance(300);
  expect([user.legionSupport.hadSupType, services.legionSupport.allSuppotRed]).toEqual([0, true]);
});

test('on a slow line the gift that was tapped first counts, and no other is asked for', async () => {
  const { world, role } = await support();
  await openView('LegionSupportView');
  await advance(300);
  const [cheap, dear] = rowsIn<any>(viewOf('LegionSupportView')!.grpList);
  // Replies are held back by 2000, so the second tap, 400 after the first, falls while the first
  // request is still waiting.
  world.faults.late = 2000;
  const asked = vi.spyOn(socket, 'fetch');
  tap(dear.btnSupport);
  await advance(400);
  tap(cheap.btnSupport);
  await advance(6000);
  expect([asked.mock.calls.filter(([opcode]) => opcode === 3740), role.parts.bag[1]]).toEqual([[[3740, { t: 2 }]], '950']);
});

test('a box is opened once, and only when all have come so far', async () => {
  const { world, until, role } = await support();
  // Moves the clock into the last hour of the same day: at 10 o'clock that is 24 - 10 - 1 = 13
  // hours, at 23 it is none. By then the first box has been reached, though this player gave
  // nothing.
  const evening = (24 - calendarOf(world.now()).getUTCHours() - 1) % 24;
  pass(world, { hours: evening });
  await advance(300);
  const { legionSupport } = user;
  expect(legionSupport.boxAwardDatas[0].receState).toBe(NOTGET);
  await until(legionSupport.reqReciBoxAward(250));
  expect([legionSupport.boxAwardDatas[0].receState, role.parts.bag[18]]).toEqual([HASGET, '10']);
  // reqReciBoxAward compares nothing on the client, so the refusals here and below come from the
  // game.
  await expect(until(legionSupport.reqReciBoxAward(250))).rejects.toMatchObject({ state: 1203 });
  legionSupport.parseInfo({ wsExp: 0, wshg: [] });
  await expect(until(legionSupport.reqReciBoxAward(5000))).rejects.toMatchObject({ state: 1001 });
});
