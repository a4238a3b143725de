import { expect, test } from 'vitest';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { stage } from '../../engine/display/Stage.ts';
import { advance, resizeWindow } from '../../engine/testing.ts';
import type { HeroArmsView } from '../../growth/heroArms/HeroArmsView.ts';
import type { ChatMessage } from '../../social/chat/ChatMessage.ts';
import { boxesOfLines } from '../items/awardLines.ts';
import { ItemUtils } from '../items/ItemUtils.ts';
import { ScreenFrame } from '../screen/ScreenFrame.ts';

const shown = () => viewOf('AvatarScoreView');

/** The server tells a new score, and the pop-up is on the screen. */
async function change(score: number) {
  user.userProperty.updateAvatarPush({ s: score });
  await advance(10);
}

/** The formation's pop-up, over the page of heroes. */
async function openFormation(height: number) {
  resizeWindow(720, height);
  const { until } = await login({ levels: { passed: 5 } });
  await loadView('AvatarScoreView');
  await until(openView('HeroMainView'));
  await until(openView('HeroEmbattleView'));
  return until;
}

test('the number rolls from the score shown last to the new one', async () => {
  await login();
  await loadView('AvatarScoreView');
  const { userProperty } = user;
  userProperty.updateAvatarData({ s: 1000, olds: 1000 });
  await change(1500);
  const view = shown()!;
  expect([view.score.text, view.addScore.text]).toEqual(['1000', '+500']);
  await advance(310);
  expect(view.score.text).toBe('1100');
  // a change during the roll begins again from where the last one began
  await change(700);
  expect([shown()!.score.text, shown()!.addScore.text]).toEqual(['1000', '-300']);
  await advance(830);
  expect([shown()!.score.text, userProperty.oldShiver]).toEqual(['700', 700]);
  await advance(900);
  expect(shown()).toBe(undefined);
});

test('what was told once is told for good, also where the phone halts meanwhile', async () => {
  await login();
  await loadView('AvatarScoreView');
  user.userProperty.updateAvatarData({ s: 1000, olds: 1000 });
  await change(1500);
  await advance(400);
  await advance(2000, 2000);
  expect(shown()).toBe(undefined);
  await change(1600);
  expect(shown()!.addScore.text).toBe('+100');
});

test('without a change nothing shows, and the next change does', async () => {
  await login();
  await loadView('AvatarScoreView');
  user.userProperty.updateAvatarData({ s: 1000, olds: 1100 });
  await change(1100);
  expect(shown()).toBe(undefined);
  await change(1200);
  expect(shown()!.scoreGroup.visible).toBe(true);
});

test('a result is read before the change shows over it', async () => {
  await login();
  await loadView('AvatarScoreView');
  user.userProperty.updateAvatarData({ s: 1000, olds: 1000 });
  await loadView('CommonWarReportView');
  await openView('CommonWarReportView', {});
  await change(1200);
  await advance(3000);
  expect(shown()!.scoreGroup.visible).toBe(false);
  closeView('CommonWarReportView');
  await advance(150);
  expect([shown()!.scoreGroup.visible, shown()!.addScore.text]).toEqual([true, '+200']);
});

test.each([1560, 1280])('over a pop-up it takes the place of the money in the shade above that, on a screen %i high', async (height) => {
  await openFormation(height);
  await advance(1000);
  user.userProperty.updateAvatarData({ s: 1000, olds: 1000 });
  await change(1500);
  await advance(500);
  const { score } = shown()!;
  const { grpMoney } = viewOf('StatusBar')!;
  expect(score.toStage(0, 0).y).toBeLessThan(grpMoney.toStage(0, grpMoney.height).y);
  expect(score.toStage(0, score.height).y).toBeLessThan(viewOf('HeroEmbattleView')!.comPopTop.toStage(0, 0).y);
  expect(grpMoney.alpha).toBe(0);
  // then it makes room for the money of the page
  closeView('HeroEmbattleView');
  await advance(200);
  expect([grpMoney.alpha, score.toStage(0, 0).y > grpMoney.toStage(0, grpMoney.height).y]).toEqual([1, true]);
});

test.each([1560, 1280])('an announcement that runs above a pop-up stays free, on a screen %i high', async (height) => {
  const until = await openFormation(height);
  services.notice.receiveNoticeStr({ t: 2, temp: 1001, f: ['晨星', '寒狱'], q: [0, 5] } as ChatMessage);
  await until(openView('NoticeView'));
  await advance(1000);
  user.userProperty.updateAvatarData({ s: 1000, olds: 1000 });
  await change(1500);
  await advance(500);
  const { labNoticeText } = viewOf('NoticeView')!;
  const plate = shown()!.scoreGroup.children[2];
  expect(plate.toStage(0, 0).y).toBeGreaterThan(labNoticeText.toStage(0, labNoticeText.height).y);
});

test('money that has made room for the help button of a page stays away', async () => {
  await login();
  await loadView('AvatarScoreView');
  const frame = stage.addChild(Object.assign(new ScreenFrame(), { money: '1,2,21' }));
  frame.setTipBtnVisible(true);
  user.userProperty.updateAvatarData({ s: 1000, olds: 1000 });
  await change(1500);
  expect([shown() !== undefined, ...frame.grpMoney.children.map(({ visible }) => visible)]).toEqual([true, false, true, true]);
  frame.removeSelf();
});

test('where the head of a page is full, it covers a picture rather than heroes and money', async () => {
  const list = [21001, 21002, 21003, 21004, 21005, 21006].map((id) => ({ id, lv: 1, star: 1, awk: 0, adv: 0, an: 0 }));
  const worn = { tid: 94001, lv: 0, step: 0, mlv: 0, ams: {}, aml: [], hid: 21001 };
  const { until } = await login({ levels: { passed: 100 }, heroes: { list, formation: { 1: 21001 } }, heroArms: { last: 1, list: { 1: worn } } });
  await loadView('AvatarScoreView');
  await until(openView('HeroArmsMainView'));
  await advance(1000);
  user.userProperty.updateAvatarData({ s: 1000, olds: 1000 });
  await change(1500);
  const page = viewOf('HeroArmsMainView')!.getTransaction().getFragment(0) as HeroArmsView;
  expect(shown()!.score.toStage(0, 0).y).toBeGreaterThan(page.heroGrp.toStage(0, page.heroGrp.height).y);
});

test('who goes back to the fight meanwhile reads there how it stands', async () => {
  const { until } = await login({ levels: { passed: 5 } });
  await loadView('AvatarScoreView');
  await until(openView('HeroMainView'));
  await advance(1000);
  user.userProperty.updateAvatarData({ s: 1000, olds: 1000 });
  await change(1500);
  closeView('HeroMainView');
  await advance(300);
  const { score } = shown()!;
  const [top, foot] = [0, score.height].map((y) => score.toStage(0, y).y);
  const { totalHpItemGrp, grpNotice, grpProgress } = viewOf('BattleView')!;
  for (const bar of [totalHpItemGrp, grpNotice, grpProgress]) {
    expect(foot <= bar.toStage(0, 0).y || top >= bar.toStage(0, bar.height).y).toBe(true);
  }
});

test.each([['after', true], ['before', false]])('lines of gains that come %s the change keep apart from it', async (_, isScoreFirst) => {
  const { until } = await login({ levels: { passed: 5 } });
  await loadView('AvatarScoreView');
  await until(openView('EmailListView'));
  await advance(1000);
  user.userProperty.updateAvatarData({ s: 1000, olds: 1000 });
  const gain = () => ItemUtils.showItems([{ k: 1001, v: 1 }, { k: 1003, v: 1 }]);
  if (!isScoreFirst) gain();
  await change(1500);
  if (isScoreFirst) gain();
  await advance(500);
  const { score } = shown()!;
  const [top, bottom] = [0, score.height].map((y) => score.toStage(0, y).y);
  const [lines] = boxesOfLines();
  expect(lines.top >= bottom || lines.bottom <= top).toBe(true);
});
