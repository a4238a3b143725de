import { expect, test, vi } from 'vitest';
import { runCommand } from '../../standin/game/commands.ts';
import { login } from '../../standin/login.ts';
import type { RechargeGiftModel } from '../activities/rechargeGift/RechargeGiftModel.ts';
import { advance } from '../engine/testing.ts';
import { App } from '../framework/App.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { user } from './user.ts';

const OFFER = 10003;

/** What is asked for when a countdown ends. */
const DUE: Record<string, { opcode: number; end(): void }> = {
  'new enemies of the fort': { opcode: 4532, end: () => user.fort.updateData({ ff: { rn: 1 } }) },
  'another offer': { opcode: 2126, end: () => (user.activity.models[OFFER] as RechargeGiftModel).customUpdate({ gcd: 1000 }) },
};

test.each(Object.keys(DUE))('%s: a refusal is no news to the player, and asked again after a while, not each second', async (name) => {
  const { world, until } = await login({ levels: { passed: 100 } });
  runCommand(world, '/activity', JSON.stringify({ id: OFFER, state: 'open' }));
  await until(user.fort.loadData());
  await advance(1000);
  const { opcode, end } = DUE[name];
  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  const sent = vi.spyOn(App.Socket, 'send');
  // Takes the recorded calls out as it counts, so the next count starts from zero.
  const asked = () => sent.mock.calls.splice(0).filter(([{ protoType }]) => protoType === opcode).length;
  vi.spyOn(console, 'error').mockImplementation(() => {});
  world.faults.refuse.set(opcode, 1001);
  end();
  // Eight seconds stay below the first pause of ten in loads.ts, so one request is expected, and
  // no tip.
  await advance(8000, 100);
  expect([asked(), tips.mock.calls]).toEqual([1, []]);
  world.faults.clear();
  // Long enough for the retry after ten seconds; it now succeeds, so no further one follows.
  await advance(20_000, 100);
  expect(asked()).toBe(1);
});

test('an idle client asks a slow server for no more than a quick one', async () => {
  const { world } = await login({ levels: { passed: 60 } });
  await advance(3000);
  const sent = vi.spyOn(App.Socket, 'send');
  const asked = async () => {
    sent.mockClear();
    await advance(120_000, 100);
    return sent.mock.calls.length;
  };
  // The measure for both faults: what two idle minutes send when the server answers normally.
  const usual = await asked();
  world.faults.late = 6000;
  expect(await asked()).toBeLessThanOrEqual(2 * usual);
  world.faults.late = 0;
  // From here one request gets no answer at all, instead of a late one.
  world.faults.silent.add(3402);
  expect(await asked()).toBeLessThanOrEqual(2 * usual);
});
