/*
 * Checks the event from the view model's requests to the page with its steamer, against a
 * simulated game. `inKitchen` logs in a player with the given leaves and rice, opens the event and
 * loads its page. The first two tests then drive the view model directly, and the last one taps
 * the page's buttons and moves time on to see when awards are shown.
 */
import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { loadView, viewOf } from '../../core/views.ts';
import { advance, tap } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import type { DragonBoatFullView } from './DragonBoatFullView.ts';
import { DragonBoatFullViewModel } from './DragonBoatFullViewModel.ts';

const [LEAF, RICE] = [4851, 4852];

async function inKitchen(leaves: string, rice: string, past: object = {}) {
  // `past` is spread last, so a test can add the event's saved state to the login.
  const game = await login({ levels: { passed: 20 }, bag: { [LEAF]: leaves, [RICE]: rice }, ...past });
  runCommand(game.world, '/activity', '{"id":10058,"state":"open","seconds":600000}');
  await loadView('DragonBoatFullView');
  await advance(1100);
  // Reads the bag anew at each call, which lets a test compare the amounts before and after a
  // request.
  const held = () => [LEAF, RICE].map((item) => Number(game.role.parts.bag[item]));
  return { ...game, model: DragonBoatFullViewModel.getInst(), held };
}

test('the server wraps what was chosen, for both costs; whoever lacks one is shown where it comes from', async () => {
  const { model, held, until, world } = await inKitchen('13', '4');
  const shown = vi.spyOn(ItemUtils, 'showDrawn').mockImplementation(() => {});
  const detail = vi.spyOn(services.bagRoute, 'openItemDetail').mockImplementation(() => {});
  const before = held();
  // nothing is chosen yet
  await expect(until(model.getSweepstakes(1))).rejects.toMatchObject({ state: 1205 });
  await until(model.getChooseReward(3));
  // 3 lies in the first group, so the second choice stays at 0.
  expect([model.id, model.idd]).toEqual([3, 0]);
  await until(model.getChooseReward(6));
  await until(model.getChooseReward(4));
  // 4 has replaced 3 within the first group, and 6 is kept as the choice of the second.
  expect([model.id, model.idd]).toEqual([4, 6]);
  await until(model.getSweepstakes(1));
  expect([model.getGoodList[3], model.getNormalList[1]].map(({ k }) => k)).toContain(shown.mock.lastCall![0]![0].k);
  expect(held()).toEqual(before.map((count) => count - 1));
  await drill(world, 2240, () => model.getSweepstakes(1));

  // enough leaves for ten, but not rice
  const [leaves, rice] = held();
  expect([leaves >= 10, rice < 10, model.oneEnough, model.tenEnough]).toEqual([true, true, true, false]);
  await until(model.getSweepstakes(10));
  // The leaves suffice, so the detail must be that of the rice, and nothing may have been paid.
  expect(detail.mock.lastCall).toMatchObject([{ data: { id: RICE } }]);
  expect(held()).toEqual([leaves, rice]);
});

test('milestones are claimed once, in the order of what waits; when the event is over, only they are left', async () => {
  const { model, held, until, world } = await inKitchen('5', '5', { dragonBoatFull: { s: 1, o: 5, cnt: 20, hg: [5] } });
  const steps = () => model.getRewardList.map(({ num }) => Number(num));
  // At 20 draws, steps 10 and 20 are ready and come first; 40 and 60 are still open, and the
  // claimed 5 goes last.
  expect([steps(), model.cntEntranceRed]).toEqual([[10, 20, 40, 60, 5], true]);
  await until(model.getTaskReward('20'));
  // Neither call may change anything: 20 has just been claimed, and 40 is not reached yet.
  await until(Promise.all([model.getTaskReward('20'), model.getTaskReward('40')]));
  expect([steps(), model.getModel().data!.hg]).toEqual([[10, 40, 60, 5, 20], [5, 20]]);
  // nothing shines that the server doesn't hold for chosen
  model.follow(0, 0);
  expect([model.id, model.idd]).toEqual([0, 0]);
  model.follow(1, 5);
  const before = held();
  runCommand(world, '/activity', '{"id":10058,"state":"closed"}');
  await advance(1100);
  // Once the event is closed, the draw and the choice return without a request, but a milestone
  // that was reached still goes through: `hg` gains 10 and `id` stays 1.
  await until(Promise.all([model.getSweepstakes(1), model.getChooseReward(2), model.getTaskReward('10')]));
  expect([held(), model.id, model.getModel().data!.hg, model.getModel().reddotNum]).toEqual([before, 1, [5, 20, 10], 0]);
});

test('what a draw brings waits for the steamer', async () => {
  const { model } = await inKitchen('20', '20', { dragonBoatFull: { s: 1, o: 5, cnt: 0, hg: [] } });
  const shown = vi.spyOn(ItemUtils, 'showDrawn').mockImplementation(() => {});
  const enter = async () => {
    route(7004);
    await advance(700);
    return viewOf('ActivityView')!.getTransaction().getFragment(10058) as DragonBoatFullView;
  };
  const page = await enter();
  tap(page.oneBtn);
  await advance(400);
  // After 400 ms the server has counted the draw, but the steamer's 1050 ms are not over, so
  // nothing is shown yet. The next 900 take it past the end.
  expect([model.getModel().data!.cnt, shown.mock.calls.length]).toEqual([1, 0]);
  await advance(900);
  expect(shown).toHaveBeenCalledOnce();
  tap(page.tenBtn);
  await advance(300);
  // 1 + 10 draws are counted, while the second lot of awards still waits.
  expect([model.getModel().data!.cnt, shown.mock.calls.length]).toEqual([11, 1]);
  await advance(1500);
  expect(shown).toHaveBeenCalledTimes(2);
});
