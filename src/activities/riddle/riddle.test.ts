import { expect, test, vi } from 'vitest';
import { pass } from '../../../standin/game/clock.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { closeView, openView, viewOf } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { Channel } from '../../social/chat/ChatMessage.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { RiddleView } from './RiddleView.ts';
import { RiddleViewModel } from './RiddleViewModel.ts';

const Text = { right: 8408, wrong: 8409, chosen: 8420, unranked: 8404 } as const;

async function join() {
  const game = await login({ levels: { passed: 40 } });
  runCommand(game.world, '/activity', JSON.stringify({ id: 10041, state: 'open' }));
  runCommand(game.world, '/riddle', JSON.stringify({ seconds: 100 }));
  await advance(1500);
  await openView('RiddleMainView');
  await advance(300);
  const told = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  const page = viewOf('RiddleMainView')!.grpSub.children.at(-1) as RiddleView;
  /** Lets the quiz go on, and the client hear of it. */
  const later = async (seconds: number) => {
    pass(game.world, { seconds });
    await advance(200);
  };
  return { ...game, quiz: RiddleViewModel.getInst(), page, told, later };
}

test('a quiz is joined, answered once, and judged when its question is over', async () => {
  const { quiz, page, told, later, until, role } = await join();
  expect([page.grpWait.visible, page.grpRiddle.visible, page.grpIntroduce.visible, quiz.isRed]).toEqual([true, false, true, false]);
  await expect(until(quiz.reqEnter())).rejects.toBeDefined();

  await later(100);
  expect([page.grpRiddle.visible, page.grpOpen.visible, page.grpIntroduce.visible, quiz.isRed]).toEqual([true, false, true, true]);
  await expect(until(quiz.reqAnswer(1))).rejects.toBeDefined();
  await until(quiz.reqEnter());
  // the second answer of the first questions is wrong
  let right = 0;
  for (let question = 0; question < 4; question++) {
    await until(quiz.reqAnswer(2));
    await until(quiz.reqAnswer(1));
    await advance(50);
    expect([quiz.curSelAnswer, page.labDes2.text, page.imgFg2.visible, page.labAnswer.visible, role.parts.riddle.sco])
      .toEqual([2, i18n(Text.chosen), true, false, 10 * right]);
    // as after a lost reply
    quiz.curSelAnswer = undefined;
    await until(user.loadActivityInfo());
    expect(quiz.curSelAnswer).toBe(2);
    await later(15);
    const isRight = quiz.record!.ans === 2;
    right += isRight ? 1 : 0;
    expect(told).toHaveBeenLastCalledWith(i18n(isRight ? Text.right : Text.wrong));
    expect([page.imgDG2.visible, page.imgDG2.source, page.imgDG1.visible, page.labAnswer.visible, quiz.curScore])
      .toEqual([true, isRight ? 'zr_img_dg_png' : 'zr_img_cha_png', false, true, 10 * right]);
    await later(6);
    expect([quiz.curSelAnswer, page.imgDG2.visible]).toEqual([undefined, false]);
  }
  // who hasn't answered isn't judged
  told.mockClear();
  await later(15);
  expect(told).not.toHaveBeenCalled();
  expect(page.labRank.text).toBe(right ? '1' : i18n(Text.unranked));
  // the time left stops at its end
  const model = quiz.getModel();
  model.data!.rcd = 2.5;
  for (let second = 0; second < 4; second++) model.onFixedUpdateMillSecond(1000);
  expect(model.data!.rcd).toBe(-0.5);
});

test('each change of the talk lets one line fly; what is written goes to the quiz alone', async () => {
  const { quiz, page, later, until } = await join();
  const lanes = () => page.grpBarrage.children.length;
  expect(lanes()).toBe(5);
  quiz.showChatVoList = [1, 2, 3, 4].map((id) => ({ id, c: Channel.riddle, st: id, msg: '选 A' }));
  user.chat.notify();
  await advance(100);
  expect(quiz.showChatVoList.length).toBe(3);
  await until(user.chat.send('我选 B', Channel.riddle));
  await later(0);
  expect(user.chat.getChatDatas(Channel.riddle).at(-1)!.msg).toBe('我选 B');
  expect(user.chat.getChatDatas(Channel.all).some(({ msg }) => msg === '我选 B')).toBe(false);
  quiz.setShowBarrage();
  await advance(100);
  expect(page.grpBarrage.visible).toBe(false);
  closeView('RiddleMainView');
  expect(lanes()).toBe(0);
});
