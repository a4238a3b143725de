import { expect, test, vi } from 'vitest';
import { drill } from '../../../../standin/drill.ts';
import { login } from '../../../../standin/login.ts';
import { EventMgr } from '../../../boot/EventMgr.ts';
import { user } from '../../../core/user.ts';
import { advance } from '../../../engine/testing.ts';
import { floatedAwards } from '../../../ui/items/testing.ts';
import { VIDEOFINISHTWEE, VideoLotteryViewModel } from './VideoLotteryViewModel.ts';

async function join(past: object = {}) {
  const game = await login({ levels: { passed: 8 }, bag: { 1334: '3' }, videoLottery: past });
  await advance(300);
  const show = floatedAwards();
  const ended = vi.fn();
  EventMgr.inst.on(VIDEOFINISHTWEE, ended);
  return { ...game, lottery: VideoLotteryViewModel.getInst(), show, ended };
}

test('the light passes all cells, becomes slower and rests on the award; a tap ends the turn once', async () => {
  const { lottery, show, ended } = await join();
  user.videolottery.ob = [{ k: 1, v: 5 }];
  const turn = async (target: number) => {
    lottery.startPalyAnima(target);
    let ms = 0;
    for (; !lottery.isTimeEnd; ms += 20) await advance(20);
    return ms;
  };
  const [shortest, longest] = [await turn(4), await turn(3)];
  expect(shortest).toBeGreaterThan(2700);
  expect(shortest).toBeLessThan(3100);
  expect(longest).toBeGreaterThan(5700);
  expect(longest).toBeLessThan(6300);
  lottery.startPalyAnima(4);
  await advance(2300);
  expect([lottery.getItemId(), lottery.isTimeEnd]).toEqual([4, false]);
  lottery.stopPaly();
  await advance(2000);
  expect([show.mock.calls.length, ended.mock.calls.length, lottery.getItemId()]).toEqual([3, 3, -1]);
  vi.restoreAllMocks();
});

test('turns are earned and spent; multiplied awards are found on their cells', async () => {
  const { lottery, role, until, world, show } = await join({ progress: 9 });
  const { videolottery } = user;
  expect([videolottery.totalNum, lottery.factor]).toEqual([1, 1]);
  await until(lottery.skipAnimation(1));
  await until(lottery.videoLotteryReq());
  await advance(50);
  expect([videolottery.totalNum, lottery.factor, lottery.isTimeEnd, show.mock.calls.length]).toEqual([0, 3, true, 1]);
  // the turn that fills the bar isn't multiplied yet
  const isOn = (cell: number, amount: number) => {
    const { k, v } = lottery.getVideoAwards[cell];
    return lottery.getIndexGoods({ k, v: v * amount }) === cell;
  };
  expect([isOn(1, 1), isOn(1, 3)]).toEqual([true, true]);
  await until(lottery.useVideoTicket());
  expect([videolottery.totalNum, role.parts.bag[1334]]).toEqual([1, '2']);
  await until(lottery.videoLotteryReq());
  const { k, v } = lottery.getVideoAwards[lottery.getIndexGoods(videolottery.ob[0])];
  expect(videolottery.ob[0]).toMatchObject({ k, v: String(v * 3) });
  for (let i = 0; i < 5; i++) await until(lottery.finishWatchVideo());
  await expect(until(lottery.finishWatchVideo())).rejects.toMatchObject({ state: 1001 });
  await drill(world, 4946, () => videolottery.videoLotteryReq());
  vi.restoreAllMocks();
});
