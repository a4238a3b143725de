/*
 * Plays the jigsaw activity against a simulated game world and checks what a player would get and
 * see. join logs in with a chosen bag and jigsaw state, opens the activity and returns the view
 * model with the game's handles. The tests then send requests or open views, move time on with
 * advance, and compare the record, the bag and the open windows. Where a draw must hit a certain
 * piece, the world's random value is fixed first.
 */
import { expect, test, vi } from 'vitest';
import { runCommand } from '../../../standin/game/commands.ts';
import { login } from '../../../standin/login.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { i18n } from '../../core/i18n.ts';
import { JigsawSlot } from '../../core/kinds/featureKinds.ts';
import { services } from '../../core/services.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, resizeWindow } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { JigsawView } from './JigsawView.ts';
import { JigsawViewModel } from './JigsawViewModel.ts';

const [DIAMOND, PIECE] = [1, 4971];
const ALL = [1, 2, 3, 4, 5, 6, 7, 8, 9];

async function join(bag: Record<number, string> = {}, jigsaw: object = {}) {
  const game = await login({ levels: { passed: 20 }, bag, jigsaw });
  runCommand(game.world, '/activity', JSON.stringify({ id: 10040, state: 'open' }));
  await advance(1500);
  // Loaded ahead, so that the import does not fall into the timed steps of a test.
  await loadView('JigsawGetAwardView');
  return { ...game, model: JigsawViewModel.getInst() };
}

const resultText = () => viewOf('JigsawGetAwardView')!.labDesc.text;

test('new pieces fall in once, also when the board was closed; a lost reply leaves it free', async () => {
  const { model, role, world, until } = await join({ [PIECE]: '50' });
  await openView('JigsawMainView');
  await advance(300);
  const clips = vi.spyOn(MCComponent, 'obtain');
  // obtain hands out other clips too, so falling pieces are counted by the prefix of their clip
  // names.
  const fallen = () => clips.mock.calls.filter(([clip]) => clip?.startsWith('hlpt_mc_pt')).length;
  // each draw: its piece; then a small award, and what lies there
  vi.spyOn(world, 'random').mockReturnValue(0.25);
  // Not awaited yet, so that the moment between the falling piece and the award window can be
  // checked.
  const draw = model.reqJigsaw(10);
  await advance(400);
  // the awards would cover it
  expect([fallen(), viewOf('JigsawGetAwardView')]).toEqual([1, undefined]);
  // The value 0.25 hits piece 3 in all ten draws: ps holds it once, while jigsawNum rises to 10.
  await until(draw);
  await advance(500);
  // a piece was hit ten times
  expect([fallen(), resultText(), model.record!.ps, model.jigsawNum]).toEqual([1, i18n(8365, 1), [3], 10]);
  closeView('JigsawGetAwardView');
  await until(model.reqJigsaw(1));
  await advance(300);
  // Piece 3 is known by now, so nothing falls again and the window has another text.
  expect([fallen(), resultText()]).toEqual([1, i18n(8364)]);

  closeView('JigsawGetAwardView');
  closeView('JigsawMainView');
  // The board is closed from here on, and the value 0 hits piece 1.
  vi.spyOn(world, 'random').mockReturnValue(0);
  // Two calls make one draw: jigsawNum goes from 11 to 12, not to 13.
  const first = model.reqJigsaw(1);
  // a second tap before the awards show
  await until(model.reqJigsaw(1));
  await until(first);
  await advance(300);
  // The number 1 under the piece raises colour 2 from 1 to 2, and with it the product to 2.
  expect([fallen(), resultText(), model.jigsawNum, model.sumDiam, model.jigsawVerAwardDatas[0]]).toEqual([1, i18n(8365, 1), 12, 2, { colorNum: 2, num: 1 }]);
  closeView('JigsawGetAwardView');
  await until(model.reqJigsaw(1));
  await advance(300);
  expect(resultText()).toBe(i18n(8364));

  const left = role.parts.bag[PIECE];
  // Message 2189 gets no answer, so the request rejects. The bag and the pieces must then be as
  // they were.
  world.faults.silent.add(2189);
  await expect(until(model.reqJigsaw(1))).rejects.toBeDefined();
  world.faults.silent.clear();
  expect([role.parts.bag[PIECE], model.record!.ps]).toEqual([left, [3, 1]]);
});

test('awards whose window goes before players have closed it are told by lines', async () => {
  const { model, world, until } = await join({ [PIECE]: '20' });
  const lines = vi.spyOn(ItemUtils, 'showItems');
  await until(model.reqJigsaw(1));
  await advance(100);
  expect([viewOf('JigsawGetAwardView') !== undefined, lines.mock.calls.length]).toEqual([true, 0]);
  // The activity goes while the award window is open; the window closes and showItems tells the
  // awards once instead.
  runCommand(world, '/activity', JSON.stringify({ id: 10040, state: 'gone' }));
  await advance(500);
  expect([viewOf('JigsawGetAwardView'), lines.mock.calls.length]).toEqual([undefined, 1]);
});

test('the picture grows and shrinks with the window', async () => {
  await join({ [PIECE]: '20' });
  await openView('JigsawMainView');
  await advance(300);
  // This relies on the board being the first child of the main view's content.
  const { grpPicture, grpVerItem } = viewOf('JigsawMainView')!.contentGrp.getChildAt(0) as JigsawView;
  const seen = async (height: number) => {
    resizeWindow(720, height);
    await advance(100);
    return [grpPicture.x, grpPicture.width, grpVerItem.height];
  };
  const usual = await seen(1280);
  expect(usual).toEqual([16, 518, 198]);
  expect((await seen(1560))[1]).toBeGreaterThan(600);
  // Coming back to 1280 must give the first values again, so nothing of the tall layout may
  // remain.
  expect(await seen(1280)).toEqual(usual);
});

test('the last piece pays the product of all colours; then only a new picture can be begun', async () => {
  // Only piece 1 is missing. It raises colour 2 from 3 to 4, so the picture pays 4 * 4 * 2 = 32
  // diamonds.
  const { model, role, world, until } = await join({ [PIECE]: '20' }, { ps: ALL.slice(1), cm: { 2: 3, 3: 4, 5: 2 }, pn: {} });
  // The mock never calls okCallBack, so the new picture is requested directly further down.
  const asked = vi.spyOn(CommonUtils, 'showCommonTipView').mockImplementation(() => {});
  const held = Number(role.parts.bag[DIAMOND] ?? 0);
  vi.spyOn(world, 'random').mockReturnValue(0);
  await until(model.reqJigsaw(1));
  expect([model.canReset, model.sumDiam, Number(role.parts.bag[DIAMOND]) - held]).toEqual([true, 4 * 4 * 2, 32]);
  // On the complete board this call only brings up the question; jigsawNum stays at 1.
  await until(model.reqJigsaw(1));
  expect([asked.mock.calls.length, model.jigsawNum]).toEqual([1, 1]);
  const { pic } = model.record!;
  await until(model.getModel().reqUpdate());
  // A new picture also empties hadPlayJigsawEff, otherwise its pieces would not fall.
  expect([model.record!.ps, model.sumDiam, model.record!.pic === pic, model.hadPlayJigsawEff.size]).toEqual([[], 1, false, 0]);
});

test('without enough pieces the player is shown where they come from', async () => {
  const { model } = await join({ [PIECE]: '2' });
  const told = vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation(() => {});
  const sources = vi.spyOn(CommonUtils, 'computedGoods');
  // Two pieces pay for one draw but not for ten.
  expect([model.jigsawRed, model.hasTnejigsawPorp]).toEqual([true, false]);
  await model.reqJigsaw(10);
  // computedGoods runs twice here, and the last call is the one without false. The price arrives
  // as a string.
  expect([told.mock.lastCall, sources.mock.lastCall, model.jigsawNum]).toEqual([[i18n(8061, '拼图碎片')], [PIECE, '10'], 0]);
});

test('ladders, boxes and packs are claimed once, and what is done with comes last', async () => {
  const { model, role, until } = await join({ 1: '500', 21: '100' }, { jn: 30, c: 250, r: 0 });
  const store = model.getModel();
  // Joins the ids of each list, so that an order reads as one string such as '23451'.
  const orders = () => [model.dimaHelpDatas, model.supriseDatas, model.jigsawGiftDatas].map((rows) => rows.map(({ confData }) => confData.id).join(''));
  expect([model.dimaHelpRed, model.supriseRed, model.hasPackFreeCanHad, ...orders()]).toEqual([true, false, true, '12345', '12345', '12345']);
  await until(store.reqReceDimaHelp(1));
  await until(store.reqBuyPack(1));
  await until(store.reqReceCountAward(30));
  // Only 30 draws were made, so the box at 60 is refused.
  await expect(until(store.reqReceCountAward(60))).rejects.toBeDefined();
  expect([model.dimaHelpRed, model.hasPackFreeCanHad, ...orders()]).toEqual([false, false, '23451', '12345', '23451']);
  // The box claimed at 30 stands at 2, the one before it can still be claimed, and the last two
  // are not reached.
  expect(store.jigsawCountDatas.map(({ receState }) => receState)).toEqual([1, 2, 0, 0]);

  // bought for diamonds, which the ladder counts; then for gift coins, whose goods come with the next record
  await until(store.reqBuyPack(2));
  await advance(200);
  // The purchase raises c from 250 to 310, which makes another row of the ladder ready.
  expect([model.record!.c, model.dimaHelpRed]).toEqual([310, true]);
  const held = Number(role.parts.bag[PIECE]);
  await until(store.buy(4971));
  await advance(300);
  expect([store.jigsawGiftDatas[2].remaNum, Number(role.parts.bag[PIECE]) - held, viewOf('GetArticleView') !== undefined]).toEqual([1, 10, true]);
});

test('its route opens the packs', async () => {
  await join();
  // The same call that route 6201 makes.
  services.jigsaw.openView(JigsawSlot.JIGSAW4);
  await advance(500);
  expect(viewOf('JigsawMainView')!.tabView.currentIndex).toBe(JigsawSlot.JIGSAW4);
});
