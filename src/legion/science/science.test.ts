/*
 * Plays the research in a simulated game world and compares what the world keeps of the player
 * with the store, the view model and the screens. study logs a player in, puts them into a legion
 * and returns the world together with the store and the view model. Requests are awaited through
 * until, advance gives answers and windows time to arrive, and pass moves the clock of the world.
 * Toasts are caught in said, which starts empty for each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { comrade } from '../../../standin/comrade.ts';
import { drill } from '../../../standin/drill.ts';
import { pass } from '../../../standin/game/clock.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';

const LEGION = 2;
const PAPERS = 18;
const HOURGLASS = 1082;
const MINUTE = 60_000;

let said: string[];
beforeEach(() => {
  said = [];
  vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation((text = '') => void said.push(text));
});

/** A member of a legion with the levels that are given. */
async function study(levels: Record<number, number> = {}, bag: Record<number, string> = {}) {
  // The bag of a test is spread last, so it can add items or replace the amounts given here.
  const game = await login({ levels: { passed: 100 }, player: { vip: 2 }, bag: { 1: '1000', [PAPERS]: '500', ...bag }, research: { levels } });
  runCommand(game.world, '/legion', JSON.stringify({ do: 'join', legion: LEGION }));
  await advance(400);
  return { ...game, store: user.legionScience, model: services.legionScience };
}

test('a study is begun, shortened and finished, and the heroes are stronger for it', async () => {
  const { world, role, until, store, model } = await study({ 1101: 2 }, { [HOURGLASS]: '3' });
  // At level 2 of 1101 its successor 1102 is still closed; the end of this test shows that level 3
  // opens it.
  expect([model.isHasCanStudyScienRed, store.scienceVoMap.get(1102)!.isOpenScien]).toEqual([true, false]);
  // The cost grows like the time: 10 papers times level 3 takes 30 of the 500.
  await until(store.reqStudyScience(1101));
  // the third level takes three times five minutes, and the time shown begins a second below
  expect([role.parts.bag[PAPERS], store.svo, model.remaStuT]).toEqual(['470', { id: 1101, t: 15 * MINUTE, cvs: true }, 15 * MINUTE - 1000]);
  // Nothing else can be begun now, so the tree loses its dots, while the free shortening lights
  // the one on the button.
  expect([model.isHasCanStudyScienRed, model.isFinOrCanFeedStutyRed]).toEqual([false, true]);
  await expect(until(store.reqStudyScience(1201))).rejects.toMatchObject({ state: 1001 });
  await until(store.reqSpeedByVipStudy());
  // At least ten of the fifteen minutes are gone, and the free shortening is used up for this
  // study.
  expect([store.svo!.t! <= 5 * MINUTE, store.svo!.cvs]).toEqual([true, false]);
  // Asking to finish too early is not refused with an error, but the study and its time have to
  // stay.
  await until(store.reqFinshStudy());
  expect([store.svo?.id, model.remaStuT > 0]).toEqual([1101, true]);
  await until(store.reqSpeedByItemStudy(HOURGLASS, 1));
  // One hourglass covers the five minutes at most that were left. The study is then over but still
  // there, until it is finished by a request of its own.
  expect([role.parts.bag[HOURGLASS], model.isFinshStudyRed]).toEqual(['2', true]);
  await until(store.reqFinshStudy());
  expect([store.svo, store.scienceVoMap.get(1101)!.scienLv, store.scienceVoMap.get(1102)!.isOpenScien, said.at(-1)])
    .toEqual([undefined, 3, true, '研究完成']);
  // Both pictures are the lit ones, as level 3 is enough for either line. The two differ in their
  // side: one starts at -156, the other is mirrored from 162.
  expect(store.scienceVoMap.get(1101)!.lineImgProArr.map(({ source, width, x, scaleX }) => [source, width, x, scaleX]))
    .toEqual([['jtkj_img_wjhx10_png', 162, -156, 1], ['jtkj_img_wjhx10_png', 162, 162, -1]]);
  pass(world, { seconds: 1 });
  await drill(world, 3750, () => store.loadCanHelpScienList());
});

test('who cancels a study gets half of it back, and waits before they cancel the next', async () => {
  const { until, role, store, model } = await study();
  await until(store.reqStudyScience(1101));
  await until(store.reqCancelStudy());
  // The first level costs 10 papers, of which 5 come back: 500 - 10 + 5 = 495.
  expect([role.parts.bag[PAPERS], store.svo, model.remaStuT, model.cancelStuCd]).toEqual(['495', undefined, 0, 5 * MINUTE]);
  // The wait holds up cancelling alone; a new study may begin at once.
  await until(store.reqStudyScience(1101));
  await expect(until(store.reqCancelStudy())).rejects.toMatchObject({ state: 1001 });
});

test('comrades help each other, and see it at once', async () => {
  const { world, until, store, model } = await study();
  const berta = comrade(world, 'qv_berta', { levels: { passed: 100 }, bag: { [PAPERS]: '100' } }, [3759]);
  runCommand(world, '/legion', JSON.stringify({ player: 'berta', do: 'join', legion: LEGION }));
  // Berta begins her study by a plain message, and the player's list has to show it without having
  // been asked for.
  berta.ask(3743, { sid: 1101 });
  await advance(100);
  // The record is looked up at each call, so that one replaced by an answer is not read in its old
  // state.
  const hers = () => store.hl.find(({ aid }) => aid === berta.role.id)!;
  expect([hers().b, model.isCanHelpStudyScinRed]).toEqual([false, true]);
  await until(store.helpFriSpeedScienstudy(hers().hid));
  const told = berta.heard.find(({ svo }) => svo);
  // A first level takes five minutes, so four or less on Berta's side shows that a minute at least
  // was taken off.
  expect([hers().b, hers().hn, store.hn, told.helper, told.svo.t <= 4 * MINUTE]).toEqual([true, 1, 1, user.userInfo.name, true]);
  // Without an id the help goes to everyone who can still take it.
  await until(store.helpFriSpeedScienstudy());
  // The length is checked too, as an empty list would pass the second check without proving
  // anything.
  expect([store.hl.length > 1, model.scienHelpDatas.some(({ b, hn }) => !b && hn < 10)]).toEqual([true, false]);
  await until(store.reqStudyScience(1101));
  const before = store.svo!.t!;
  for (let seconds = 0; seconds < 100; seconds += 20) pass(world, { seconds: 20 });
  await advance(100);
  // The 100 seconds that went by explain 100000 ms; only help from a comrade explains more.
  expect([store.svo!.t! < before - 100_000, said.some((text) => text.includes('为你的研究出了一份力'))]).toEqual([true, true]);
});

test('a push keeps what it does not tell, and who needs no more help is listed last', async () => {
  const { store, model } = await study();
  const help = (hid: number, b: boolean, hn: number): any => ({ hid, b, hn });
  store.updateScienInfo({ hl: [help(1, true, 2), help(2, false, 10), help(3, false, 9)], hn: 20 });
  // The third record could still take help, but the player's own count of 20 has reached its
  // limit, so there is no dot.
  expect([model.scienHelpDatas.map(({ hid }) => hid), model.isCanHelpStudyScinRed]).toEqual([[1, 3, 2], false]);
  store.updateScienInfo({ chl: [{ hid: 1, t: 0 }, { hid: 2, t: 5 }] });
  // A time of 0 removes the first record. The second stays with its new time, and the third stays
  // though the push does not name it.
  expect(store.hl.map(({ hid }) => hid)).toEqual([2, 3]);
  // The time shown starts a second lower, at 2000. The first tick brings it to -1000, and the
  // second has to leave it there.
  store.updatCurStudySciData({ id: 1101, t: 3000 });
  model.updateRemaTime(3000);
  model.updateRemaTime(3000);
  expect(model.remaStuT).toBe(-1000);
});

test('the window for hourglasses buys what is lacking and no more, and closes with the study', async () => {
  const { until, role, store } = await study({}, { 1083: '1' });
  await until(store.reqStudyScience(1101));
  await until(openView('LegionScienceSpeedView'));
  await advance(300);
  const [small, middle] = rowsIn<any>(viewOf('LegionScienceSpeedView')!.grpList);
  tap(small.btnPlus);
  tap(middle.btnPlus);
  await advance(100);
  // The player owns none of the small hourglasses, so that button shows the price of 20 for the
  // one chosen.
  expect([small.labUse.text, small.btnUse.label, middle.labUse.text]).toEqual(['1', '20', '1']);
  tap(small.btnUse);
  await advance(300);
  // One small hourglass was bought, 1000 - 20 = 980, and it was enough to end a first level of
  // five minutes.
  expect([role.parts.bag[1], user.legionScience.svo!.t]).toEqual(['980', 0]);
  expect([small, middle].map(({ btnUse }) => [btnUse.label, btnUse.enabled])).toEqual([['已完成', false], ['已完成', false]]);
  tap(viewOf('LegionScienceSpeedView')!.btnFinish);
  await advance(300);
  expect([store.svo, viewOf('LegionScienceSpeedView')]).toEqual([undefined, undefined]);
});

test('what was used up is gone from the list, and the next number begins at one', async () => {
  // From level 9 the next level takes ten times five minutes, so one hourglass does not end the
  // study and the row stays in use.
  const { until, store } = await study({ 1101: 9 }, { [HOURGLASS]: '3' });
  await until(store.reqStudyScience(1101));
  await until(openView('LegionScienceSpeedView'));
  await advance(300);
  const row = () => rowsIn<any>(viewOf('LegionScienceSpeedView')!.grpList)[0];
  const seen = () => [row().count, row().labUse.text];
  tap(row().btnUse);
  await advance(300);
  tap(row().btnPlus);
  // One of three was used, which leaves 2. The number went back to 1 after that use, and the tap
  // on plus made it 2.
  expect(seen()).toEqual([2, '2']);
});

test('the tree leads to each piece of research, and shows what it lacks', async () => {
  const { until } = await study({ 1101: 3 });
  await until(openView('LegionScienceView'));
  await advance(600);
  const tree = viewOf('LegionScienceView')!.grpTree;
  // Opens the research at this place of the tree by a tap, notes what its window shows, and closes
  // it again, so that the next look does not find the old window.
  const look = async (place: number) => {
    tap(tree.getChildAt(place)!);
    await advance(600);
    const { frame, grpConditions, btnStudy, costItem } = viewOf('LegionScienceDetailView')!;
    const seen = [frame.titleStr, (grpConditions.children as any[]).map(({ text }) => text), btnStudy.visible, costItem.txt2.text];
    tap(frame.btnBack);
    await advance(300);
    expect(viewOf('LegionScienceDetailView')).toBeUndefined();
    return seen;
  };
  // At level 3 the next level costs 4 times 10 papers, hence 40 out of 500.
  expect(await look(0)).toEqual(['穿甲弹芯', [], true, '500/40']);
  expect(await look(1)).toEqual(['高爆装药', [], true, '500/15']);
  // The cost is cut off here, since this research is closed and its condition and missing button
  // are what matters.
  expect((await look(3)).slice(0, 3)).toEqual(['重型炮管', ['高爆装药 达到 4 级'], false]);
});

test('whoever taps on where a study began shortens nothing, and buys no hourglass where the last one was used', async () => {
  const { until, role, store } = await study({ 1101: 9 }, { [HOURGLASS]: '1' });
  await until(openView('LegionScienceDetailView', 1101));
  await advance(600);
  const tapOn = async (button: any) => {
    // The finger stays at one point of the stage instead of following the button. Later taps
    // therefore hit whatever has appeared there in the meantime, as they do for an impatient
    // player.
    const finger = button.toStage(button.width / 2, button.height / 2);
    for (let taps = 0; taps < 5; taps++) {
      tap(finger);
      await advance(600);
    }
  };
  await tapOn(viewOf('LegionScienceDetailView')!.btnStudy);
  // The free shortening is still there, and no window for hourglasses opened, so the four further
  // taps did nothing.
  expect([store.svo!.id, store.svo!.cvs, viewOf('LegionScienceSpeedView')]).toEqual([1101, true, undefined]);
  await until(openView('LegionScienceSpeedView'));
  await advance(600);
  await tapOn(rowsIn<any>(viewOf('LegionScienceSpeedView')!.grpList)[0].btnUse);
  // The study has fifty minutes to run and outlasts the one hourglass, so the later taps fall on a
  // row that has none left. The untouched 1000 shows that they bought nothing. An item that is
  // used up may be missing from the bag, which counts as 0.
  expect([role.parts.bag[HOURGLASS] ?? '0', role.parts.bag[1]]).toEqual(['0', '1000']);
});
