import { expect, onTestFinished, test, vi } from 'vitest';
import { advance } from '../../src/engine/testing.ts';
import { user } from '../../src/core/user.ts';
import { login } from '../login.ts';
import { heroSource, roleSource } from './attributes.ts';
import { grant, kind, pay } from './bag.ts';
import { onNewDay, onNewWeek, pass } from './clock.ts';
import { when } from './events.ts';
import { daily, part, weekly } from './game.ts';
import { attributesChanged } from './heroes/heroes.ts';
import { World } from './World.ts';

const NOON = Date.UTC(2026, 4, 6, 4);

test('a saved role has the fields that have come since', () => {
  const role = new World().role('anna', 1);
  role.parts.saved = { old: 5 };
  expect(part('saved', () => ({ old: 1, young: 2 }))(role)).toEqual({ old: 5, young: 2 });
});

test('midnight and Monday come while somebody plays, once each, and give back what they renew', async () => {
  const { world, role } = await login();
  world.ahead += NOON - world.now();
  pass(world, {});
  const data = part('renewing', () => ({ day: 0, week: 0, today: 0, thisWeek: 0 }));
  const today = daily(data, () => ({ today: 0 }));
  const state = weekly(today, () => ({ thisWeek: 0 }));
  Object.assign(state(role), { today: 3, thisWeek: 3 });
  const [days, weeks] = [vi.fn(), vi.fn()];
  onTestFinished(onNewDay((of) => days(state(of).today, state(of).thisWeek)));
  onTestFinished(onNewWeek((of) => weeks(state(of).thisWeek)));
  pass(world, { hours: 11 });
  expect(days).not.toHaveBeenCalled();
  pass(world, { hours: 2 });
  expect([days.mock.calls, weeks.mock.calls]).toEqual([[[0, 3]], []]);
  pass(world, { days: 4 });
  expect([days.mock.calls.length, weeks.mock.calls]).toEqual([2, [[0]]]);
});

test('things go where they belong, in one push', async () => {
  const { role } = await login({ bag: { 1: '5' } });
  const medals = part('medals', () => ({ list: [] as number[] }));
  onTestFinished(kind({ from: 990_001, to: 990_009, give: (of, id, count) => void medals(of).list.push(...Array(count).fill(id)) }));
  const gained = vi.fn();
  onTestFinished(when('gained', (_role, what) => gained(what)));
  grant(role, [{ k: 990_001, v: 2 }, { k: 24003, v: 2 }, { k: 1001, v: 3 }]);
  await advance(100);
  expect(medals(role).list).toEqual([990_001, 990_001]);
  // the second of the same hero comes as fragments
  expect([user.hero.getHero(24003)?.lv, user.bag.getCount(6003), user.bag.getCount(1001)]).toEqual([1, '30', '3']);
  expect(gained).toHaveBeenCalledWith({ id: 990_001, count: 2 });
  // what adds up to too much, what is less than nothing and what isn't a currency is refused
  for (const costs of [[{ k: 1, v: 3 }, { k: 1, v: 3 }], [{ k: 1, v: -1 }], [{ k: 1, v: Number.NaN }], [{ k: 990_001, v: 1 }]]) {
    expect(() => pay(role, costs)).toThrow('1002');
  }
  expect(role.parts.bag[1]).toBe('5');
});

test('what a system adds to heroes reaches the client and the power', async () => {
  const { role } = await login();
  const hero = user.hero.getHero(21001)!;
  const before = [hero.getAttrValue(100), hero.selfPower, role.parts.player.score];
  onTestFinished(heroSource(9901, (_role, { id }) => (id === 21001 ? { 101: 1000 } : undefined)));
  onTestFinished(roleSource(9902, () => ({ camps: { 1: { 102: 1 } } })));
  attributesChanged(role);
  await advance(400);
  expect(hero.getAttrValue(100)).toBe(2 * (before[0] + 1000));
  expect(hero.selfPower).toBeGreaterThan(before[1] + 2000);
  expect(role.parts.player.score - before[2]).toBe(hero.selfPower - before[1]);
});
