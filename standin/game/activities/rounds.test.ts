/*
 * Plays events through in a simulated world with its own clock and checks what reaches the
 * players. The tests share one pattern: a role looks, so that its events are under way, then time
 * passes or a command opens and closes events, and after another look the mail, the bag or the
 * event list is compared. Progress is made by telling the role of happenings such as won waves or
 * paid money, and client requests are made by calling the handlers directly. Letters are compared
 * as strings of item and amount.
 */
import { expect, test } from 'vitest';
import '../all.ts';
import type { Amount } from '../bag.ts';
import { look, pass } from '../clock.ts';
import { runCommand } from '../commands.ts';
import { tell } from '../events.ts';
import { dayStart, furnish, handlers, monthOf, type Role } from '../game.ts';
import { seasoned } from '../guide/guide.ts';
import { makeVeteran } from '../veteran.ts';
import { World } from '../World.ts';

/** The second day of a round of all events that come again after two or four weeks. */
const world = () => new World({ now: () => dayStart(28 * 700 + 1) });

test('who comes back in the next round of an event finds in their mail what the last one owed them, and no more', () => {
  const game = world();
  const [veteran, recruit] = ['qv_veteran', 'anna'].map((uid) => game.role(uid, 1));
  makeVeteran(veteran);
  furnish(recruit, seasoned);
  const events = ['消费返利', '合服豪礼', '合服转盘', '假日签到', '龙舟签到', '歼灭行动', '节日登录'].map((name) => `${name}奖励`);
  // Letters are keyed by their title without its last two characters. A second letter of the same
  // title would overwrite the first here, so a double payment has to be caught by other means.
  const owed = (role: Role): object => Object.fromEntries(role.parts.mail.list.flatMap(({ t, att }: { t: string; att: Amount[] }) => (
    events.includes(t) ? [[t.slice(0, -2), att.map(({ k, v }) => `${k}:${v}`).join(';')]] : []
  )));
  for (const role of [veteran, recruit]) look(role);
  // 28 days span two rounds of an event that returns after two weeks and one round of an event
  // that returns after four.
  pass(game, { days: 28 });
  for (const role of [veteran, recruit]) look(role);
  expect(owed(veteran)).toEqual({
    消费返利: '1022:1;1002:10;1013:2;1081:4', 合服豪礼: '1013:10;1081:2;1022:8;1012:10;1214:1', 合服转盘: '1013:5', 歼灭行动: '4590:15;1:130',
    假日签到: '1013:10;1081:6;1022:15;1012:30;1002:20;1214:2', 龙舟签到: '1022:3;1012:10;1013:3;1002:20', 节日登录: '1081:3;1021:5',
  });
  // all of its days, also for who came on the second one
  expect(owed(recruit)).toMatchObject({ 假日签到: '1022:17;1002:30;1013:10;1081:6;1012:30;1214:2' });
  // One more look must leave `last` as it is. This catches a repeated payment, which the object
  // built by `owed` would hide.
  const { last } = veteran.parts.mail;
  look(veteran);
  expect(veteran.parts.mail.last).toBe(last);
});

test('what is paid by mail fills the boxes that wait for it', () => {
  const game = world();
  const role = game.role('anna', 1);
  // The three events are opened by command, so the test does not depend on where the calendar
  // stands.
  for (const id of [10022, 10027, 10062]) runCommand(game, '/activity', JSON.stringify({ id, state: 'open', seconds: 3600 }));
  look(role);
  // five shared boxes open the last one, and tasks bring the points of two ladders
  Object.assign(role.parts.shareGift, { ts: 7 });
  for (let wave = 0; wave < 200; wave++) tell(role, 'waveWon', { level: 1, wave, kills: 1 });
  tell(role, 'counted', {});
  // Closing the events with rewards still unclaimed is what makes the next look send them by mail.
  for (const id of [10022, 10027, 10062]) runCommand(game, '/activity', JSON.stringify({ id, state: 'gone' }));
  look(role);
  const letters = role.parts.mail.list.filter(({ t }: { t?: string }) => t?.endsWith('奖励'));
  expect(Object.fromEntries(letters.map(({ t, att }: { t: string; att: Amount[] }) => [t, att.map(({ k, v }) => `${k}:${v}`).join(';')]))).toEqual({
    分享有礼奖励: '1:350;1022:10;1081:2;1002:10;1013:10;1214:2', 备战计划奖励: '1001:20;1002:10;1081:2;1:100', 成长试炼奖励: '1011:5;1012:7;1002:1;1072:3;1013:2',
  });
});

test('a single award that waits when an event goes comes once', () => {
  const game = world();
  const role = game.role('anna', 1);
  runCommand(game, '/activity', '{"id":10049,"state":"open"}');
  look(role);
  tell(role, 'moneyPaid', { pid: 6, price: 6 });
  runCommand(game, '/activity', '{"id":10049,"state":"gone"}');
  look(role);
  const letters = role.parts.mail.list.filter(({ t }: { t?: string }) => t === '合服献礼奖励');
  // The whole list is compared, so a second letter with the same award would fail the test.
  expect(letters.map(({ att }: { att: Amount[] }) => att.map(({ k, v }) => `${k}:${v}`).join(';'))).toEqual(['1022:2;1081:1']);
});

test('what was ordered during an event and paid after it brings its price in gift coins', () => {
  const game = world();
  const role = game.role('anna', 1);
  look(role);
  // The orders are placed on the second day, while the event runs, and left unpaid until nine days
  // later.
  const orders = [5201, 5205, 5401].map((pid) => (handlers.get(2093)!(role, { pid }) as { od: { orderId: string; money: number } }).od);
  pass(game, { days: 9 });
  look(role);
  for (const { orderId } of orders) runCommand(game, '/paid', JSON.stringify({ order: orderId }));
  // Item 21 must hold exactly the sum of the three prices, so an order that brought nothing or its
  // usual goods instead would show.
  expect(Number(role.parts.bag[21])).toBe(orders.reduce((sum, { money }) => sum + money, 0));
});

test('a new player meets events a few at a time, but at once what a command opens', () => {
  const game = world();
  const role = game.role('anna', 1);
  const listed = () => (handlers.get(2101)!(role, {}) as { list: { id: number }[] }).list.map(({ id }) => id);
  const [login, carnival, supplies] = [10008, 10006, 10010];
  // Sets the highest level passed, keeps the other level data, and returns which of the three
  // events are then listed.
  const seen = (level: number) => {
    furnish(role, { levels: { ...role.parts.levels, passed: level } });
    return [login, carnival, supplies].filter((id) => listed().includes(id));
  };
  expect([0, 2, 3, 20].map(seen)).toEqual([[], [login], [login, carnival], [login, carnival, supplies]]);
  // Going back to level 0 empties the list again: it follows the present level and does not
  // remember what was shown before.
  expect(seen(0)).toEqual([]);
  runCommand(game, '/activity', JSON.stringify({ id: supplies, state: 'open' }));
  expect(seen(0)).toEqual([supplies]);
});

test('the carnivals begin with each player, one after the other, whatever day it is', () => {
  const game = world();
  for (const uid of ['anna', 'berta', 'carla']) {
    const role = game.role(uid, 1);
    furnish(role, seasoned);
    const days = () => (handlers.get(2101)!(role, {}) as { list: { id: number; d: number }[] }).list.flatMap(({ id, d }) => (
      id === 10006 || id === 10054 ? [[id, d]] : []
    ));
    const seen = [];
    // Days to let pass before each look. They add up to 0, 1, 7, 8, 13 and 14, so the first
    // carnival is seen on its days 1, 2 and 8, the second on 1 and 6, and then the first begins
    // anew.
    for (const after of [0, 1, 6, 1, 5, 1]) {
      pass(game, { days: after });
      look(role);
      seen.push(days());
    }
    expect(seen).toEqual([[[10006, 1]], [[10006, 2]], [[10006, 8]], [[10054, 1]], [[10054, 6]], [[10006, 1]]]);
    // With the 14 days above, the next player starts 17 days after this one, and so on another
    // weekday and at another point of a two-week cycle.
    pass(game, { days: 3 });
  }
});

test('what was paid for and forgotten comes by mail: at midnight a day, at its end a season', () => {
  // two days before the first of a month
  const game = new World({ now: () => Date.UTC(2025, 9, 30, 4) });
  const role = game.role('anna', 1);
  // 500,000 seconds are almost six days, longer than the three that pass below. The events are
  // still open at the end, so their letters come from the change of day and not from closing.
  for (const id of [10049, 10064]) runCommand(game, '/activity', JSON.stringify({ id, state: 'open', seconds: 500_000 }));
  look(role);
  furnish(role, { seasonPass: { month: monthOf(game.now()), level: 2, base: 1, free: [101, 201] } });
  tell(role, 'moneyPaid', { pid: 6, price: 6 });
  for (let day = 0; day < 3; day++) {
    pass(game, { days: 1 });
    look(role);
    handlers.get(4402)!(role, {});
  }
  // Three days went by after the payment, yet `ds` stands at 1.
  expect(role.parts.combinePresent.ds).toBe(1);
  const letters = role.parts.mail.list.filter(({ t }: { t?: string }) => t?.endsWith('奖励'));
  // Pairs in a sorted list keep duplicates visible, while the order in which the letters arrived
  // does not matter.
  expect(letters.map(({ t, att }: { t: string; att: Amount[] }) => [t, att.map(({ k, v }) => `${k}:${v}`).join(';')]).sort()).toEqual([
    ['合服献礼奖励', '1022:2;1081:1'], ['晋升之路奖励', '4821:2;1:50'], ['每日任务奖励', '1:60'], ['赛季勋章奖励', '1031:2;1002:3;1011:5'],
  ]);
});
