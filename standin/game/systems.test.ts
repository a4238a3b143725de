/*
 * Plays the game's systems through their handlers and commands and checks answers, pushes and
 * stored parts. Most tests use a bare role whose session just collects what is pushed; those on
 * payment and midnight log in fully, because they also check what the client's `user` model has
 * taken in. Amounts in the bag are strings, so the expected values are too.
 */
import { expect, onTestFinished, test } from 'vitest';
import { page } from '../../src/boot/HostPage.ts';
import { user } from '../../src/core/user.ts';
import { advance } from '../../src/engine/testing.ts';
import { login } from '../login.ts';
import { table } from '../tables.ts';
import { activity, phaseOf } from './activities.ts';
import { pass } from './clock.ts';
import { runCommand } from './commands.ts';
import { dayStart, handlers, type Role } from './game.ts';
import type { GameSession } from './GameSession.ts';
import { rankPage } from './pvp/rankings.ts';
import { World } from './World.ts';

/** A role that plays without a client, and what was pushed to it. */
function someone(parts: Record<string, object> = {}) {
  // This clock stands still, so a test has to move time itself with `pass`.
  const world = new World({ now: () => dayStart(1000) });
  const role = world.role('anna', 1);
  Object.assign(role.parts, parts);
  const pushed: [number, any][] = [];
  world.sessions.add({ role, push: (code: number, body: object) => pushed.push([code, body]) } as unknown as GameSession);
  const ask = (code: number, body: object = {}): any => handlers.get(code)!(role, body);
  // Listening empties the whole list, so pushes with other codes are dropped as well and the next
  // call hears only what came after.
  const heard = (...codes: number[]) => pushed.splice(0).filter(([code]) => codes.includes(code));
  return { world, role, ask, heard };
}

test('an activity begins, closes, goes and comes again by the clock, and by command', () => {
  const rounds: Role[] = [];
  const id = 19_999;
  // The registration is undone when the test ends, even if it fails, so the made-up activity does
  // not reach other tests.
  onTestFinished(activity(id, { template: { n: '演习' }, runs: { lasts: 2, closed: 1, every: 10 }, begins: (role) => void rounds.push(role) }));
  const { world, ask, heard } = someone();
  const told = () => heard(2102, 2103, 2107).filter(([, body]) => body.id === id).map(([code, { actState }]) => [code, actState]);
  // No time goes by here, but this call is what makes the world announce the activity.
  pass(world, {});
  expect(told()).toEqual([[2102, 1]]);
  expect(ask(2101).list).toContainEqual(expect.objectContaining({ id, actState: 1, rs: 2 * 86_400, actRed: 1 }));
  // Two days open, one closed and seven away add up to the ten of `every`, so the last step opens
  // the next round.
  expect([2, 1, 7].map((days) => (pass(world, { days }), told()))).toEqual([[[2107, 2]], [[2103, undefined]], [[2102, 1]]]);
  expect(rounds).toHaveLength(2);
  const order = (body: object) => (runCommand(world, '/activity', JSON.stringify({ id, ...body })), told());
  expect([order({ state: 'closed' }), order({ state: 'gone' }), order({ state: 'open', seconds: 60 })])
    .toEqual([[[2107, 2]], [[2103, undefined]], [[2102, 1]]]);
  // One second more than the 60 ordered. The activity goes at once, without the closed state in
  // between.
  pass(world, { seconds: 61 });
  expect([told(), phaseOf({ world, created: 0 }, id).state]).toEqual([[[2103, undefined]], 0]);
});

test('an item does what its kind says, and stays when it can not', () => {
  const { role, ask } = someone({ bag: { 1103: '2', 1211: '3', 1201: '1', 1081: '1' }, levels: { passed: 4 } });
  expect(ask(3003, { useId: 1103, useNum: 2, exchId: '2' }).ob).toEqual([{ k: 1012, v: '20' }]);
  // The expected sum is worked out from the table's row 5, while `passed` is 4.
  expect(ask(3003, { useId: 1081, useNum: 1 }).ob).toEqual([{ k: 2, v: String(120 * Number(table('dragon_base')[5].basecoin)) }]);
  // below its level, then with too few keys
  expect(() => ask(3003, { useId: 1211, useNum: 1 })).toThrow('1001');
  // The level no longer stands in the way, so using two now fails for want of a second 1201.
  role.parts.levels.passed = 5;
  expect(() => ask(3003, { useId: 1211, useNum: 2 })).toThrow('1002');
  ask(3003, { useId: 1211, useNum: 1 });
  // One 1211 and one 1201 are gone, for the single use that worked; the refused attempts took
  // nothing.
  expect(role.parts.bag).toMatchObject({ 1103: '0', 1211: '2', 1201: '0', 1001: '5' });
});

test('whatever has a button to use it can be used', () => {
  const items = Object.values(table('item_base')).filter(({ button }) => button === 1).map(({ id }) => id);
  // One of each item, the four things 1201 to 1204 beside them, and a high level, so that neither
  // stock nor level should be the reason for a refusal.
  const { ask } = someone({ bag: Object.fromEntries([...items, 1201, 1202, 1203, 1204].map((id) => [id, '1'])), levels: { passed: 40 } });
  for (const useId of items) expect(() => ask(3003, { useId, useNum: 1, exchId: '1' }), String(useId)).not.toThrow();
});

test('a ranking goes on from page to page, with the player where they belong', () => {
  const { role } = someone();
  const ranking = { own: () => 150, of: ({ id }: { id: number }) => id - 900_000 };
  const pages = [1, 2, 3, 4].map((page) => rankPage(role, ranking, page, 40, 155));
  const all = pages.flatMap(({ as }) => as);
  // 155 places at 40 a page make three full pages and one of 35. The set of ids shows that nobody
  // is listed twice across pages.
  expect([pages[0].allPage, all.length, new Set(all.map(({ i }) => i)).size]).toEqual([4, 155, 155]);
  expect(all.map(({ r }) => r)).toEqual(all.map((_, i) => i + 1));
  // Rank 151 lies on the fourth page, yet `me` already comes with the first.
  expect([pages[0].me.r, all[150].i]).toEqual([151, role.id]);
});

test('goods come when the host says that they are paid, and once', async () => {
  const { role, world } = await login({}, { host: 'h5' });
  const order = () => (handlers.get(2093)!(role, { pid: 1 }) as any).od;
  const sdk = page.QvSdk as any;
  const buy = async (ret: string) => {
    sdk.replies.pay = { ret, msg: '' };
    const { orderId } = order();
    // The order's id travels as `game_no`, which ties the host's payment to the order made just
    // before.
    await new Promise((done) => { sdk.pay({ game_no: orderId }, done); });
    await advance(50);
    return orderId;
  };
  await buy('CANCEL');
  expect(user.bag.getCount(1)).toBe('0');
  const paid = await buy('SUCCESS');
  // as much again the first time
  expect([user.bag.getCount(1), role.parts.player.products, user.userVip.vipLevel]).toEqual(['120', { 1: 1 }, 2]);
  // The same order is reported as paid a second time and must bring nothing.
  expect(runCommand(world, '/paid', JSON.stringify({ order: paid }))).toBe('{"paid":false}');
  await buy('SUCCESS');
  // The second purchase adds the plain 60 to the 120, without the first-time bonus.
  expect(role.parts.bag[1]).toBe('180');
});

test('gift coins count as recharge when money buys them, not when they are spent', () => {
  const { role, ask } = someone({ bag: { 21: '6' } });
  const { pid } = Object.values(table('recharge_base')).find(({ price, ifgiftcoin }) => ifgiftcoin && price === 6)!;
  ask(2094, { pid });
  expect([role.parts.bag[21], ask(2001).r]).toEqual(['0', 0]);
});

test('who plays over midnight hears that the day has changed', async () => {
  const { world } = await login();
  expect(user.server.openDay).toBe(1);
  pass(world, { days: 1 });
  await advance(50);
  expect([user.server.openDay, user.server.creatRoleDays]).toEqual([2, 2]);
});

test('a wave is won by who is left, and only a loss costs morale', () => {
  const { role, ask } = someone();
  // Refused in turn: nothing left before the bar, something left after it, a value of 2.00, an
  // empty side, and text without sides.
  for (const rst of ['1:0.00|1:0.00,1:10', '1:1.00|1:0.20,1:10', '1:2.00|1:0.00,1:10', '1:1.00|,1:10', 'won']) {
    expect(() => ask(3530, { rst }), rst).toThrow('1102');
  }
  ask(3530, { rst: '1:0.47;3:0.00|1:0.00;2:0.00,7:15230.5' });
  ask(3059, { style: 2 });
  ask(3462, { pos: 3, hid: 21001 });
  // After the win `m` is still 100; asking again with no result reported in between gives 95.
  expect([ask(3531).m, ask(3531).m]).toEqual([100, 95]);
  expect(role.parts.levels.wave).toBe(1);
});
