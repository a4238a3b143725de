/*
 * Plays the command windows as a player would: `play` logs in with chosen commands, slots and bag,
 * loads the screens and opens the main window by its route, and the tests then tap buttons and
 * read labels back. Each tap is followed by `advance`, because what it causes shows only after
 * some time has passed. The views and `user.deploy` are checked side by side, so a window that
 * shows something other than the stored state fails.
 */
import { expect, test } from 'vitest';
import { login } from '../../../standin/login.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';

const HERO = 21001;
const command = (tid: number, lv = 0, star = 0) => ({ tid, lv, star });
const SCREENS = ['DeployMainView', 'DeploySkillMainView', 'DeployUpView', 'DeployStarView', 'DeployReShowView', 'DeployReChooseView'] as const;

/** The window of the commands, with the first hero in it. */
async function play(commands: Record<number, object>, worn: Record<number, object>, bag: Record<number, string> = {}) {
  // `worn` maps a hero to his slots and each slot to a uid, whereas `commands` is keyed by uid and
  // `bag` by item id with its count as text.
  const played = await login({ levels: { passed: 100 }, deploy: { commands, worn, last: 9 }, bag });
  await Promise.all(SCREENS.map(loadView));
  route(901);
  await advance(600);
  const window = viewOf('DeployMainView')!;
  // Looked up anew at each call, since the pop-up is closed and opened within a test; it throws
  // while the pop-up is closed.
  const page = () => viewOf('DeploySkillMainView')!.contentGrp.children[0] as any;
  return { ...played, window, page };
}

test('a slot is filled, its command grows before the eyes of the player, and is taken off', async () => {
  // Slot 2 holds uid 1 (75001). Uid 2 (75002) may therefore go into slot 1, while uid 3 (76001)
  // shares the type of uid 1 and may not, though its button has the same label.
  const { window, page } = await play({ 1: command(75001), 2: command(75002), 3: command(76001) }, { [HERO]: { 2: 1 } }, { 2601: '100' });
  tap(window.mainItem1.noneAddGrp);
  await advance(300);
  const [fits, clashes, worn] = rowsIn(page().itemGrp) as any[];
  expect([fits, clashes, worn].map(({ btn }) => btn.label)).toEqual(['穿戴', '穿戴', '已穿戴']);
  // the same type as in the other slot
  for (const row of [clashes, worn]) tap(row.btn);
  await advance(300);
  // Neither tap may change the slots or close the pop-up, for the row that fits is tapped next.
  expect(user.deploy.hpc).toEqual({ [HERO]: { 2: 1 } });
  tap(fits.btn);
  await advance(600);
  expect([viewOf('DeploySkillMainView'), window.mainItem1.uid, window.noneImg.visible]).toEqual([undefined, 2, false]);

  tap(window.mainItem1.upBtn);
  await advance(300);
  const growth = viewOf('DeployUpView')!;
  // 100 of item 2601 pay for the left button's step but not for the other; the left one then
  // raises level 0 to 1, which the slot in the main window shows as well.
  expect([growth.leftEnough, growth.enough]).toEqual([true, false]);
  tap(growth.leftBtn);
  await advance(600);
  expect([growth.curStarTxt.text, window.mainItem1.lvTxt.text]).toEqual(['1', '1']);
  growth.closeWidget();

  tap(window.mainItem1.deployBtn);
  await advance(300);
  tap((rowsIn(page().itemGrp)[0] as any).btn);
  await advance(600);
  expect([window.mainItem1.uid, window.mainItem1.noneGrp.visible]).toEqual([0, true]);
});

test('what is composed or taken off keeps its place while the list is open', async () => {
  const { until, page, window } = await play({ 1: command(75001), 2: command(76001) }, { [HERO]: { 1: 1 } }, { 65001: '60', 65002: '60' });
  await until(loadView('GetArticleView'));
  const order = () => rowsIn(page().itemGrp).map(({ data }) => data.id);
  tap(window.mainItem1.deployBtn);
  await advance(600);
  expect(order()).toEqual([1, 2]);
  // Sent through the model and not by a tap, so the list stays open and has to take in the change
  // without sorting its rows again.
  await until(user.deploy.commandPutOff(1, HERO, 1));
  await advance(300);
  expect(order()).toEqual([1, 2]);
  viewOf('DeploySkillMainView')!.closeWidget();
  await advance(600);
  services.deploy.jumpToView(1);
  await advance(600);
  const before = order();
  // Page 1 is the one for composing, and its rows have tids as ids where the page before had uids.
  expect(before.slice(0, 2)).toEqual([75001, 75002]);
  await until(user.deploy.commandActive(75001));
  await advance(300);
  expect(order()).toEqual(before);
});

test('levels shown from the start follow the player too; at the top nothing is for sale', async () => {
  // Level 99 leaves one level to buy, and star 10 is already the top, so the two growth windows
  // show their end state after one purchase and after none.
  const { window } = await play({ 1: command(74001, 99, 10) }, { [HERO]: { 1: 1 } }, { 2601: '5000' });
  tap(window.mainItem1.upBtn);
  await advance(300);
  const growth = viewOf('DeployUpView')!;
  tap(growth.rightBtn);
  await advance(600);
  expect([window.mainItem1.lvTxt.text, growth.nextStarTxt.text, growth.maxGrp.visible, growth.btn.visible]).toEqual(['100', 'MAX', true, false]);
  growth.closeWidget();
  tap(window.mainItem1.starBtn);
  await advance(300);
  const stars = viewOf('DeployStarView')!;
  expect([stars.nextStarTxt.text, stars.nextAttrTxt3.text, stars.nextAttrTxt5.text, stars.btn.visible]).toEqual(['MAX', '已达最高星级', '', false]);
});

test('an exchange asks for both sides, and begins anew after it', async () => {
  const { page } = await play({ 1: command(75001, 3), 2: command(74002) }, {}, { 2602: '1' });
  services.deploy.jumpToView(2);
  await advance(400);
  tap(page().btn);
  tap(page().rightGrp.children[0]);
  await advance(400);
  // With nothing chosen, the button exchanges nothing, and the wanted side does not open its list
  // before a command to give up is chosen.
  expect([user.deploy.cm![1].tid, viewOf('DeployReChooseView')]).toEqual([75001, undefined]);
  tap(page().leftGrp.children[0]);
  await advance(400);
  // purple ones can't be exchanged
  const sources = rowsIn(viewOf('DeployReShowView')!.container) as any[];
  expect(sources).toHaveLength(1);
  tap(sources[0].btn);
  await advance(400);
  expect(viewOf('DeployReShowView')).toBeUndefined();
  tap(page().rightGrp.children[0]);
  await advance(400);
  const [{ parent: list }] = rowsIn(viewOf('DeployReChooseView')!.container.children[0]) as any[];
  // Scrolled away from 0 on purpose, or the later check for 0 would prove nothing.
  list.scrollV = 200;
  // nothing was marked: all stays as it was, and the choice begins at its top again
  tap(viewOf('DeployReChooseView')!.btn);
  tap(page().rightGrp.children[0]);
  await advance(400);
  expect([page()._rightChoose, list.scrollV]).toEqual([undefined, 0]);
  // The choice of 77002 comes in through `bagRoute`, and the button of the view then confirms it.
  services.bagRoute.openItemDetail({ data: { id: 77002 } as never, from: 'box.choose' });
  tap(viewOf('DeployReChooseView')!.btn);
  await advance(400);
  tap(page().btn);
  await advance(600);
  // Uid 1 keeps its level 3 and changes only its tid, and the side that was given up is empty
  // again.
  expect([user.deploy.cm![1], page()._leftChoose]).toEqual([command(77002, 3), undefined]);
});
