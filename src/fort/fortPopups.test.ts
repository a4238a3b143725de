/*
 * Opens the fort's popups on a local game world, taps them as a player would, and checks what they
 * show against user.fort and the world's record. Each test begins with start, which logs in with a
 * prepared past and hands back show for opening a view and said for the toasts. Replies and view
 * changes need time, so an advance stands between a tap and its check. Where a state is hard to
 * reach by play, a test writes it into user.fort directly and lets the open view follow.
 */
import { expect, test, vi } from 'vitest';
import { pass } from '../../standin/game/clock.ts';
import { runCommand } from '../../standin/game/commands.ts';
import { drill } from '../../standin/drill.ts';
import { login } from '../../standin/login.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { openView, type ViewName, viewOf } from '../core/views.ts';
import { advance, rowsIn, tap, tick } from '../engine/testing.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';

const CAMP = 1;
const HERO = 21001;
/**
 * Two heroes for a list that offers more, a pool at level 2 whose reward hasn't been taken, and 20
 * levels passed, which is short of the 22 that the second camp asks for.
 */
const PAST = {
  levels: { passed: 20 }, bag: { 1: '5000', 2: '9000000', 1152: '2' }, fortPool: { lv: 2, exp: 100 },
  heroes: { list: [HERO, 21002].map((id) => ({ id, lv: 1, star: 0, awk: 0, adv: 0, an: 0 })), formation: { 1: HERO, 4: 21002 } },
};

async function start(past: Record<string, object> = {}) {
  const said: string[] = [];
  vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation((text = '') => void said.push(text));
  vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  const all = await login({ ...PAST, ...past });
  // Waits for the view to open and then 300 ms more. The cast is needed because the argument is
  // unknown here, while openView types it by the view's name.
  const show = async <Name extends ViewName>(name: Name, argument?: unknown) => {
    await all.until((openView as (name: ViewName, argument: unknown) => Promise<unknown>)(name, argument));
    await advance(300);
    return viewOf(name)!;
  };
  return { ...all, said, show };
}

test('an enemy shows both ranks and what is left of him; one who is known well needs no fight', async () => {
  const { show } = await start({ fortFights: { beaten: { 3: 9, 4: 9, 5: 9 } } });
  const [id, enemy] = Object.entries(user.fort.ff!.ne!)[0];
  // ahp is the share already lost: 1 - 0.12345 leaves 0.87655, shown as 87.66%.
  Object.assign(enemy, { ahp: 0.12345 });
  const unit = { n: '坦克', q: 3, ic: 'head_tank_png' };
  // Place 2 is left empty on purpose: places 1 and 3 make the two rows on the right, 4 to 6 the
  // three on the left.
  const args = { id: Number(id), data: { s: '12000', ws: { 1: unit, 3: unit, 4: unit, 5: unit, 6: unit } } };
  const view = await show('FortFightEnemyView', args);
  expect([rowsIn(view.grpHeroRight).length, rowsIn(view.grpHeroLeft).length, view.labBarBlood.text]).toEqual([2, 3, '87.66%']);
  expect([view.btnSweep.visible, view.btnChallenge.x]).toEqual([true, 145]);
  tap(view.btnSweep);
  // the result's code is asked for when the reply has come
  await advance(100);
  await advance(300);
  const result = viewOf('FortFightSweepWinView')!;
  // A sweep closes the enemy's popup and goes straight to the result; the enemy is then gone from
  // ne.
  expect([viewOf('FortFightEnemyView'), result.labScore.visible, result.itemIntegral.visible]).toEqual([undefined, true, true]);
  expect(result.grpAwards.itemArray.length).toBeGreaterThan(0);
  expect(user.fort.ff!.ne![id]).toBeUndefined();
});

test('the own boss is told of until he leaves; friends are called, a legion only by who has one', async () => {
  const { world, show, said } = await start();
  runCommand(world, '/fort', '{"do":"boss"}');
  await advance(300);
  const tip = await show('FortFightBossTipsPopView');
  expect(tip.labPower.text).toMatch(/[1-9]/);
  // his line-up is still on its way
  user.fort.bossData = undefined;
  // The power turns blank while the line-up is unknown; the old number must not stay on the
  // screen.
  await advance(50);
  expect(tip.labPower.text).toBe('');
  tap(tip.btnGoto);
  await advance(500);
  const view = viewOf('FortFightBossView')!;
  expect([viewOf('FortFightBossTipsPopView'), view.btnChallenge.label, view.labBarBlood.text, view.labRankTips.visible])
    .toEqual([undefined, '挑战', '100%', true]);
  tap(view.btnShare);
  // this host can't share
  expect([view.grpShare.visible, view.shareBtn.visible]).toEqual([true, false]);
  // Without a legion this tap ends in a toast and leaves the share group open, so the friends can
  // still be called. Calling them closes the group.
  tap(view.legionBtn);
  tap(view.friendBtn);
  await advance(300);
  expect([said, view.grpShare.visible]).toEqual([['还没有加入军团', '已邀请好友参战'], false]);
  // The rest of fb is spread in, so that he stays the same boss. 75 seconds read as 00:01:15 on
  // the button, and a tap during that time gets a toast instead of a fight.
  user.fort.updateFf({ fb: { ...user.fort.ff!.fb, acd: 75 } });
  await advance(50);
  tap(view.btnChallenge);
  expect([view.btnChallenge.label, said.at(-1)]).toEqual(['00:01:15', '部队正在休整，请稍后再战']);
  view.closeWidget();
  const awards = await show('FFBHRewardsPreviewView');
  // The first three rows carry their rank as text too, but hide it behind a picture; from the
  // fourth row on, ranks are grouped and shown in words.
  expect(rowsIn(awards.grpAward).slice(0, 4).map(({ labRank }) => labRank.text)).toEqual(['1', '2', '3', '4-10']);
  expect(rowsIn(awards.grpAward).slice(0, 4).map(({ labRank, rankImg }) => (labRank.visible ? 'words' : rankImg.source)))
    .toEqual(['jt_img_ph1_png', 'jt_img_ph2_png', 'jt_img_ph3_png', 'words']);
  awards.closeWidget();
  const again = await show('FortFightBossTipsPopView');
  expect(again.labTips.text).toContain('闯进了要塞');
  // A bid of 0 means that he has left, and the open tip has to close without a tap.
  user.fort.updateFf({ fb: { bid: 0, bcd: 0 } });
  await advance(100);
  expect(viewOf('FortFightBossTipsPopView')).toBeUndefined();
});

test('a hero is trained, and who leaves a question without an answer gets no energy', async () => {
  const { world, role, show, said, until } = await start();
  const view = await show('FortTrainPopView');
  // The first two rows are the player's own heroes; the third isn't owned, so it shows labNull in
  // place of the button.
  const [own, , strange] = rowsIn(view.grpHero);
  expect([view.grpIdle.visible, own.btnTrain.visible, strange.btnTrain.visible, strange.labNull.visible]).toEqual([true, true, false, true]);
  tap(rowsIn(view.grpCamp)[1]);
  expect(said).toEqual(['通过第 22 关后开放装甲营']);
  tap(own.btnTrain);
  await advance(400);
  const modes = viewOf('FortTrainModePopView')!;
  expect((modes.grpBtn.children as any[]).map(({ labTime }) => labTime.text)).toEqual(['1.0 小时', '2.0 小时', '4.0 小时']);
  // The second mode, two hours, which the clock further down has to match.
  tap((modes.grpBtn.children[1] as any).btn);
  await advance(400);
  expect([viewOf('FortTrainModePopView'), view.btnAddSpeed.visible, view.btnAddSpeed.label]).toEqual([undefined, true, '60 立即完成']);
  // its price falls with the clock, and it stays the same button
  const quicken = vi.spyOn(services.fort, 'trainQuicken').mockReturnValue(undefined);
  await advance(1000);
  user.fort.updateTime(1800);
  await tick();
  // Taps a point on the stage and not the object: if the falling price had put another button in
  // its place, the tap would miss the handler.
  tap(view.btnAddSpeed.toStage(50, 20));
  expect(quicken).toHaveBeenCalledOnce();
  tap(rowsIn(view.grpHero)[0].btnTrain);
  await advance(400);
  expect([said.at(-1), viewOf('FortTrainModePopView')]).toEqual(['这里正在训练，领取奖励后才能开始下一次', undefined]);
  // Both clocks have to move: pass makes the training end in the world, updateTime runs down the
  // countdown that the popup follows.
  pass(world, { hours: 2 });
  user.fort.updateTime(2 * 3600);
  await advance(300);
  expect([view.btnGet.visible, view.btnAddSpeed.visible, view.itemAward.itemArray.length > 0]).toEqual([true, false, true]);
  tap(view.btnGet);
  await advance(400);
  expect([view.grpIdle.visible, user.fort.tcs![CAMP].e]).toEqual([true, 1]);
  await until(services.fort.trainQuestion());
  await advance(1000);
  const question = viewOf('FortTrainQuestionPopView')!;
  // a tap beside it is no answer
  tap({ x: 5, y: 5 });
  await advance(300);
  expect(viewOf('FortTrainQuestionPopView')).toBe(question);
  question.closeWidget();
  await advance(300);
  // Closing the question settles it: asked is back at 0, and e remains 1 because nothing was
  // answered.
  expect([viewOf('FortTrainQuestionPopView'), user.fort.tcs![CAMP].e, role.parts.fortCamps.asked]).toEqual([undefined, 1, 0]);
});

test('a question that was paid for comes back after a lost line, and costs nothing more', async () => {
  const { world, role, until, show } = await start();
  // Written into the world's record after login, so loadData has to fetch it before the popup can
  // know of the spent energy.
  role.parts.fortCamps.of[CAMP].spent = 1;
  await until(user.fort.loadData());
  await show('FortTrainPopView');
  const gold = () => role.parts.bag[2];
  const before = gold();
  // The line breaks at 4517. The question still has to appear, and its price has been taken by
  // then.
  world.faults.cut.add(4517);
  await until(services.fort.trainQuestion());
  await advance(300);
  const paid = gold();
  expect([paid === before, viewOf('FortTrainQuestionPopView') !== undefined]).toEqual([false, true]);
  // Takes the view off the stage without closeWidget, the call that gives a question up in the
  // test above. The question thus stays open, and asking again must leave the gold as it was.
  viewOf('FortTrainQuestionPopView')!.removeSelf();
  await until(services.fort.trainQuestion());
  expect(gold()).toBe(paid);
});

test('the pool grows with prayers; at its last level it asks for no more help', async () => {
  const { show, said } = await start();
  const view = await show('FortPrayPopView');
  expect([view.labLv.text, view.btnGet.visible, view.labHelpCount.text, view.labMax.visible]).toEqual(['能量池　2 级', true, '今日好友助力 0/5', false]);
  tap(view.btnGet);
  tap(view.btnFree);
  await advance(400);
  // The free prayer lifts the pool from 100 to 110 and uses one of the day's three.
  expect([user.fort.pp!.lr, view.labPrayCount.text, view.barExp.value]).toEqual([[2], '今日剩余祈愿 2/3', 110]);
  const levels = await show('FortPrayAwardPopView');
  user.fort.updatePp({ lv: 3 });
  await advance(50);
  // Level 2 has been collected, so at level 3 the first row is the one that can be taken and the
  // second is still out of reach; tapping it brings a toast about the level.
  const [due, early] = rowsIn(levels.grpList);
  expect([due.btn.isOff, early.btn.isOff]).toEqual([false, true]);
  tap(early.btn);
  expect(said).toEqual([expect.stringContaining('等级')]);
  levels.closeWidget();
  // At level 10 the popup drops the group for help, and the button for prayers moves its label
  // from the top to the centre.
  user.fort.updatePp({ lv: 10, exp: 0 });
  await advance(50);
  expect([view.grpHelp.visible, view.labMax.visible, view.btnFree.labTop.visible, view.btnFree.labCenter.visible]).toEqual([false, true, false, true]);
});

test('bad lines leave the fights usable', async () => {
  const { world } = await start();
  const [id] = Object.keys(user.fort.ff!.oe!);
  await drill(world, 3056, () => services.fort.lookPlayerArray(id, 2, Number(id)));
});

test('who comes back with a new friend finds them in the list', async () => {
  const { show, until } = await start({ levels: { passed: 120 }, friends: { requests: [900_022] } });
  const view = await show('FortFriendMainPopView');
  await advance(500);
  expect(rowsIn(view.grpSub)).toHaveLength(0);
  // The list is already open and empty when the request is accepted; it has to gain the row
  // without being opened again.
  await until(user.friend.dealApply(900_022, 1));
  await advance(500);
  expect(rowsIn(view.grpSub).map(({ data }) => data.vo.aid)).toEqual([900_022]);
});
