/*
 * Exercises how equipment is compared, worn, raised and turned into other pieces, mostly by
 * logging in with a prepared server state and then checking the client's stores, the open views
 * and the server's own record against each other. Requests wrapped in `until` are waited for. The
 * tests about slow lines set `world.faults.late` instead and move time by hand with `advance`, so
 * that a tap falls between a request and its reply. Login comes before anything that uses `user`
 * or `services`, and a view's module is loaded before the step that should bring the view up.
 */
import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { pass } from '../../../standin/game/clock.ts';
import { login } from '../../../standin/login.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance, tap } from '../../engine/testing.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { WorkType } from '../workshop/WorkConst.ts';
import { bestSpare } from './bestSpare.ts';
import { EquipBuildTab, EquipWearOpt } from './EquipConst.ts';
import { EquipSuit } from './EquipSuit.ts';
import { EquipVo } from './EquipVo.ts';
import type { EquipMainView } from './main/EquipMainView.ts';

const HERO = 21001;
const GOLD = 2;
/**
 * Listed in slot order: the tests give these pieces the uids 1 to 4 by index, and a hero wearing
 * the whole suit then has `{ 1: 1, 2: 2, 3: 3, 4: 4 }`, slot to uid.
 */
const FALCON = [32031, 32032, 32033, 32034];
/**
 * `growth` is spread last, so a test names only what differs from a piece that has not grown. The
 * spread is shallow: a given `pot` replaces the empty one as a whole.
 */
const piece = (uid: number, id: number, growth: object = {}) =>
  ({ uid, id, s: 0, star: 0, sl: 0, se: 0, pot: {}, lc: [], sc: [], starC: [], potC: [], ...growth });
/**
 * `last` is the number of pieces, which equals the highest uid only while a test numbers its
 * pieces 1, 2, 3 and so on without gaps. Amounts in the bag are strings, and the tests compare
 * them as strings again.
 */
const owning = (pieces: object[], worn: object = {}, bag: object = {}) =>
  ({ levels: { passed: 100 }, bag: { [GOLD]: '100000000', ...bag }, equipment: { pieces, worn, last: pieces.length } });

test('what is better: a higher quality, or the same one and further in one way alone', () => {
  const worn = { quality: 4, s: 3, star: 1, sl: 0, id: 1 };
  // Each spare starts as a copy of the worn piece, so only the named fields differ. The last
  // argument returns the grade unchanged, which keeps tables out of the comparison.
  const best = (...spare: Partial<typeof worn>[]) => bestSpare(worn, spare.map((other) => ({ ...worn, ...other })), (grade) => grade);
  expect(best({ s: 5 })).toMatchObject({ s: 5 });
  // Ahead in `s` (5 against 3) and in `star` (2 against 1) at once, so it is not offered: the
  // player has to weigh that.
  expect(best({ s: 5, star: 2 })).toBeUndefined();
  // Either spare would do alone. The one ahead in `s` wins although it stands second in the list.
  expect(best({ star: 2 }, { s: 4 })).toMatchObject({ s: 4 });
  // Quality comes before growth: 5 against 4 wins with nothing raised, even beside a spare with
  // `s` at 50.
  expect(best({ s: 50 }, { quality: 5, s: 0, star: 0 })).toMatchObject({ quality: 5 });
  expect(best({ quality: 3, s: 90 })).toBeUndefined();
});

test('what stars, smelting and suits give', async () => {
  await login(owning([piece(1, 32031, { s: 2, star: 1 })]));
  const vo = (growth: object) => new EquipVo(piece(9, 32071, growth));
  // The star level given is the next multiple of three above the star: 0 and 2 give 3, 3 and 5
  // give 6, 6 gives 9. At 9 it stays 9, and 10 gives 3 again.
  expect([0, 2, 3, 5, 6, 9, 10].map((star) => vo({}).starExAttr(star)?.starlevel)).toEqual([3, 3, 6, 6, 9, 9, 3]);
  // A star count beyond the tables gives an empty list, not undefined.
  expect(vo({}).totalStarAttr(99)).toEqual([]);
  // Stars alone leave nothing to hand on, here with 4 of them, whereas smelting or one potential
  // cell does.
  expect([vo({ star: 4 }), vo({ sl: 1 }), vo({ pot: { 1: [1] } })].map(({ isCanExtended }) => isCanExtended)).toEqual([false, true, true]);
  const [step] = vo({}).smeltAttr(0, 10);
  // Within a stage the attribute grows evenly, so 30 gives three times what 10 gives.
  expect(vo({}).smeltAttr(0, 30)).toEqual([{ k: step.k, v: step.v * 3 }]);
  // Entering the next stage with nothing added yet is still worth more than ten such steps of the
  // stage before, so a break does not set the piece back.
  expect(vo({}).smeltAttr(1, 0)[0].v).toBeGreaterThan(step.v * 10);
  // With no earlier effects to compare with, an active one does not count as a change.
  expect(EquipSuit.isChangeSuitEffects([], [{ key: 'suitKey_2', isActvie: true }])).toBe(false);
});

test('a whole suit is put on at once, is felt by the hero, and comes off again', async () => {
  const { role, until } = await login(owning(FALCON.map((id, place) => piece(place + 1, id))));
  await loadView('EquipSuitActiveView');
  // Read before anything is worn, as the measure for both the rise and the exact return at the
  // end.
  const before = user.hero.heroPowerDatas[HERO];
  expect([services.equipView.canFastWear(HERO), services.build.isRed]).toEqual([true, true]);
  await until(user.equip.fastWear(HERO, EquipWearOpt.TAKE_ON, 1));
  // The reply has arrived by now; this time is for what follows it, such as the hero's power and
  // the news window.
  await advance(300);
  expect(role.parts.equipment.worn[HERO]).toEqual({ 1: 1, 2: 2, 3: 3, 4: 4 });
  expect(user.hero.heroPowerDatas[HERO]).toBeGreaterThan(before);
  // all three bonuses of the suit work now, and the player is told
  expect(user.equip.of(1)!.suitEffects().filter(({ isActvie }) => isActvie)).toHaveLength(3);
  // Four lines for three bonuses: one line is something else. `filter(Boolean)` drops the blank
  // ones.
  expect(viewOf('EquipSuitActiveView')!.labEffect.text.split('\n').filter(Boolean)).toHaveLength(4);
  viewOf('EquipSuitActiveView')!.closeWidget();
  await until(user.equip.takeOff(4));
  // Only the piece from slot 4 lies in the bag, and that alone is enough for the hero to be
  // offered something to wear.
  expect([user.equip.castBagItem().map(({ uid }) => uid), services.equipView.canWear(HERO)]).toEqual([[4], true]);
  await until(user.equip.fastWear(HERO, EquipWearOpt.TAKE_OFF, 0));
  await advance(300);
  // The power returns to precisely its first value, so neither a piece nor a suit bonus leaves
  // anything behind.
  expect([user.hero.heroPowerDatas[HERO], user.equip.wears]).toEqual([before, []]);
});

/** The heroes' equipment, with a whole suit that nobody wears; `at` is where the button lies that puts it on, or takes it off. */
async function openWithSuit() {
  const { role, until, world } = await login(owning(FALCON.map((id, place) => piece(place + 1, id))));
  // The suit's view is loaded too, because completing the suit from the main window brings it up.
  for (const name of ['EquipSuitActiveView', 'EquipMainView'] as const) await loadView(name);
  await until(openView('EquipMainView'));
  // The window flies and fades in first. Positions on the stage are read only once it has come to
  // rest.
  await advance(1500);
  const view = viewOf('EquipMainView')!;
  // Counts in the server's record, not in the client's. The default is evaluated at each call, so
  // it follows the hero shown at that moment.
  const worn = (hero = services.build.curHeroId) => Object.keys(role.parts.equipment.worn[hero] ?? {}).length;
  // `at` is a fixed point on the stage, so a tap there goes to whatever lies on top, be it the
  // button or a window over it.
  return { view, worn, world, until, at: view.btnOn.toStage(95, 33) };
}

test('who equips one hero after the other takes nothing off; the tap that closes news of a suit is also for the next hero', async () => {
  const { view, worn, at } = await openWithSuit();
  const first = services.build.curHeroId;
  // The first tap puts the suit on and a later one closes the news. Wherever the remaining ones
  // land, four pieces must still be worn at the end.
  for (let taps = 0; taps < 5; taps++) {
    tap(at);
    await advance(900);
  }
  expect([viewOf('EquipSuitActiveView'), worn()]).toEqual([undefined, 4]);
  tap(view.btnOff);
  await advance(900);
  expect(worn()).toBe(0);
  tap(at);
  await advance(900);
  expect(viewOf('EquipSuitActiveView')).toBeDefined();
  // One tap has two effects here: it closes the news and also reaches the hero strip beneath.
  tap(view.grpHero.toStage(190, 60));
  await advance(500);
  expect([viewOf('EquipSuitActiveView'), services.build.curHeroId === first]).toEqual([undefined, false]);
});

test('who turns to the next hero just as news of a suit comes gets there', async () => {
  const { view, at } = await openWithSuit();
  const first = services.build.curHeroId;
  tap(at);
  // Small steps of 20 ms catch the news soon after it reaches the stage, so that the next tap
  // comes while it has only just appeared.
  while (!viewOf('EquipSuitActiveView')?.stage) await advance(20);
  await advance(150);
  tap(view.grpHero.toStage(190, 60));
  await advance(100);
  expect(services.build.curHeroId).not.toBe(first);
});

test('on a slow line nobody raises what is about to be taken off', async () => {
  const { view, worn, world, at } = await openWithSuit();
  tap(at);
  await advance(900);
  // A tap in the corner closes the news, which would otherwise lie over the buttons used next.
  tap({ x: 5, y: 5 });
  await advance(900);
  const raise = vi.spyOn(user.equip, 'upgrade');
  // The reply takes 2000 ms and the raise button is tapped after 1000, while taking off is still
  // under way.
  world.faults.late = 2000;
  tap(view.btnOff);
  await advance(1000);
  const button = view.container.toStage(130, 290);
  tap(button);
  // The spy counts calls on the client, so the tap must be stopped before a request is even made.
  expect(raise).not.toHaveBeenCalled();
  await advance(2000);
  expect(worn()).toBe(0);
});

test('pieces that follow each other on a slow line have one window for what they bring', async () => {
  const { world } = await openWithSuit();
  world.faults.late = 600;
  for (const uid of [1, 2, 3, 4]) {
    // Not awaited on purpose: with 200 ms between requests and 600 ms of delay, the next ones
    // leave before the first is answered.
    void user.equip.wear(services.build.curHeroId, uid, 1);
    await advance(200);
  }
  await advance(1500);
  // three bonuses
  expect(viewOf('EquipSuitActiveView')!.labEffect.text.split('\n').filter(Boolean)).toHaveLength(4);
  // A single tap has to leave no such window, which shows that they were not stacked one upon
  // another.
  tap({ x: 5, y: 5 });
  await advance(500);
  expect(viewOf('EquipSuitActiveView')).toBeUndefined();
});

test.each([
  { to: 'another window', goOn: (view: EquipMainView) => {
    // The tap in the corner comes first and the main window is closed after it. The bag then opens
    // while the reply is still on its way.
    tap({ x: 5, y: 5 });
    view.closeWidget();
    return openView('BagView');
  } },
  { to: 'another hero', goOn: async (view: EquipMainView) => tap(view.grpHero.toStage(190, 60)) },
])('news of a suit come over nothing that players have gone on to: $to', async ({ goOn }) => {
  const { view, worn, at, world, until } = await openWithSuit();
  const first = services.build.curHeroId;
  world.faults.late = 1000;
  tap(at);
  // Half of the delay has passed: the request is out and the answer is not yet in when the player
  // moves on.
  await advance(500);
  await until(goOn(view));
  await advance(2000);
  // The suit did go on, at the hero it was meant for; only the news of it is left out.
  expect([worn(first), viewOf('EquipSuitActiveView')]).toEqual([4, undefined]);
});

test('a new piece goes on with what the old one had reached, if the player wants that', async () => {
  await login(owning([piece(1, 32031, { s: 9, star: 2 }), piece(2, 32051), piece(3, 32071)], { [HERO]: { 1: 1 } }));
  await loadView('CommonTipView');
  services.equipView.wear(HERO, 2);
  await advance(300);
  tap(viewOf('CommonTipView')!.yesBtn);
  await advance(300);
  // Only `s` changes places: 9 moves to the new piece, while the old one keeps its two stars and
  // the new one has none.
  expect([1, 2].map((uid) => user.equip.of(uid)!.vo)).toMatchObject([{ s: 0, star: 2 }, { s: 9, star: 0 }]);
  services.equipView.wear(HERO, 3);
  await advance(100);
  // Closing the question without an answer cancels the change, so piece 3 stays unworn.
  viewOf('CommonTipView')!.closeWidget();
  await advance(300);
  expect(user.equip.of(3)!.hid).toBeUndefined();
  services.equipView.wear(HERO, 3);
  await advance(400);
  tap(viewOf('CommonTipView')!.noBtn);
  await advance(300);
  // Answering no still changes the piece, but piece 2 keeps its 9 in the bag and piece 3 starts
  // from 0.
  expect([2, 3].map((uid) => [user.equip.of(uid)!.hid, user.equip.of(uid)!.vo.s])).toEqual([[undefined, 9], [HERO, 0]]);
});

test('smelting glows on the piece that it was for, though players have turned to another', async () => {
  const { until } = await login(owning([piece(1, 32031), piece(2, 32032)], { [HERO]: { 1: 1, 2: 2 } }, { 1521: '100' }));
  await loadView('EquipMainView');
  await until(openView('EquipMainView', { tabIndex: EquipBuildTab.smelt }));
  await advance(600);
  const page = viewOf('EquipMainView')!.getTransaction().getFragment(EquipBuildTab.smelt) as unknown as Skins.EquipSmeltSkin;
  // Both rounds smelt position 1. Piece 1 is shown in the first round and glows; in the second
  // piece 2 is shown, and nothing may glow, not even what is left of the first round.
  for (const [chosen, glows] of [[1, 1], [2, 0]]) {
    services.build.setEquip(chosen);
    await until(user.equip.smelt(HERO, 1, 1));
    expect(page.grpEffect.numChildren).toBe(glows);
  }
});

test('who has gone on before a star is there reads of it', async () => {
  const { until, world } = await login(owning([piece(1, 32031)], { [HERO]: { 1: 1 } }, { 30031: '30' }));
  await Promise.all([loadView('EquipMainView'), loadView('BagView')]);
  await until(openView('EquipMainView', { tabIndex: EquipBuildTab.star }));
  await advance(600);
  const told = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  const page = viewOf('EquipMainView')!.getTransaction().getFragment(EquipBuildTab.star) as unknown as Skins.EquipStarSkin;
  world.faults.late = 1000;
  // Calls to the spy add up over both rounds. In the first the player stays on the page and no
  // line is shown; in the second the bag is opened 500 ms before the reply, and the line names the
  // piece.
  for (const lines of [[], ['猎隼冲锋枪 升星成功']]) {
    tap(page.btn1);
    await advance(500);
    if (lines.length) tap(viewOf('BottomNavigateView')!.btnDepot);
    await advance(1500);
    expect(told.mock.calls.map(([line]) => line)).toEqual(lines);
  }
});

test('levels, stars, smelting and potential cost what the screen says, on both sides', async () => {
  const { role, until, world } = await login(owning([piece(1, 32031)], { [HERO]: { 1: 1 } }, { 30031: '10', 1521: '100', 1522: '5', 1523: '200' }));
  await loadView('EquipMainView');
  await until(openView('EquipMainView'));
  await advance(600);
  const view = viewOf('EquipMainView')!;
  const { build } = services;
  const cost = build.getLevelCost(0, 4, 20);
  // Twenty levels bought at once must cost the same as twenty bought singly from level 0.
  expect(cost).toBe(Array.from({ length: 20 }, (_, level) => build.getLevelCost(level, 4)).reduce((sum, one) => sum + one));
  // the server has heard both, though one reply got lost
  await drill(world, 3570, () => user.equip.upgrade(HERO, 1, 2));
  expect([role.parts.bag[GOLD], user.equip.of(1)!.vo.s]).toEqual([String(100_000_000 - cost), 20]);
  // From level 100 on there is nothing left to buy, so the price is 0.
  expect(build.getLevelCost(100, 4, 100)).toBe(0);

  await until(user.equip.star(1));
  // The star used up the ten fragments, and without them the next one is not offered.
  expect([role.parts.bag[30031], user.equip.of(1)!.vo.star, build.canUpStar(HERO)]).toEqual(['0', 1, false]);

  view.tabView.onButtonClick(EquipBuildTab.smelt);
  await until(user.equip.smelt(HERO, 1, 2));
  expect([role.parts.bag[1521], user.equip.of(1)!.isSmeltBreak]).toEqual(['80', true]);
  await until(user.equip.smeltBreak(1));
  // The break moves `sl` from 0 to 1 and sets `se` back to 0.
  expect(user.equip.of(1)!.vo).toMatchObject({ sl: 1, se: 0 });

  view.tabView.onButtonClick(EquipBuildTab.potential);
  await advance(50);
  for (let cell = 0; cell < 7; cell++) {
    await until(build.reqActiveCell());
    // The request takes its cell from the model, so the next free one has to be chosen before the
    // loop goes round again.
    build.setCellId(build.getDefaultSelCellIndx());
  }
  // Seven cells complete the first potential, and the choice moves on to the second.
  expect([build.getActiveMaxPotential(1), build.getCurSelPotentialType(1)]).toEqual([1, 2]);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Activating a cell that is already active is refused, and the refusal reaches the caller as a
  // rejection. The warning silenced above belongs to it.
  await expect(until(user.equip.reqActiveCell(1, 1, 1))).rejects.toMatchObject({ state: 1001 });
});

test('on a slow line who turns to the next piece smelts that, too', async () => {
  const { world, until } = await login(owning([piece(1, 32031), piece(2, 32032)], { [HERO]: { 1: 1, 2: 2 } }, { 1521: '100' }));
  await loadView('EquipMainView');
  await until(openView('EquipMainView'));
  await advance(600);
  const view = viewOf('EquipMainView')!;
  view.tabView.onButtonClick(EquipBuildTab.smelt);
  await advance(1000);
  const { btn1 } = view.getTransaction().getFragment(EquipBuildTab.smelt) as unknown as Skins.EquipSmeltSkin;
  world.faults.late = 800;
  for (const place of [1, 2]) {
    services.build.currentPos = place;
    // At 400 ms the second tap comes before the first reply, which takes 800. It must count for
    // piece 2 and not be swallowed.
    await advance(400);
    tap(btn1);
  }
  await advance(3000);
  expect([1, 2].map((uid) => user.equip.of(uid)!.vo.se)).toEqual([10, 10]);
});

test('a level that comes late is celebrated at the hero who wears the piece, not at the one shown by then', async () => {
  const { world, until } = await login(owning([piece(1, 32031)], { [HERO]: { 1: 1 } }));
  await loadView('EquipMainView');
  await until(openView('EquipMainView'));
  await advance(600);
  const view = viewOf('EquipMainView')!;
  world.faults.late = 300;
  const shine = [];
  // In the first round the wearer stays on screen and the slot shines. In the second the next hero
  // is shown before the reply comes, and the slot must not.
  for (const id of [HERO, HERO + 1]) {
    void user.equip.upgrade(HERO, 1, 1);
    EventMgr.inst.event(GameEvent.HERO_ITEM_TAP, { id });
    await advance(400);
    // The slot holds its icon from the start, so a second child is the clip.
    shine.push(view.grpSlot1.numChildren > 1);
  }
  expect([shine, user.equip.of(1)!.vo.s]).toEqual([[true, false], 2]);
});

test('fragments become a piece, and a piece becomes another one that keeps its growth', async () => {
  const { until, role } = await login(owning([piece(1, 32071, { s: 20, star: 3, pot: { 1: [1, 2] } })], { [HERO]: { 1: 1 } }, { 30031: '25', 1524: '10' }));
  await until(user.equip.compose(32031, 1));
  // A piece costs 20 fragments here, as 25 become 5. The new one lies in the bag, marked as not
  // yet seen.
  expect([role.parts.bag[30031], user.equip.castBagItem().map(({ id, fisrtRed }) => [id, fisrtRed])]).toEqual(['5', [[32031, true]]]);
  await until(user.equip.replace(1, 32092));
  // Looked up by id, because the piece gets a new uid and uid 1 no longer exists.
  const made = user.equip.equipments.find(({ id }) => id === 32092)!;
  // Level and stars carry over unchanged, while cells 1 and 2 become 8 and 9, the ids that belong
  // to the new piece. It is not worn, though the old one was.
  expect([made.vo.s, made.vo.star, made.vo.pot![1], made.hid, user.equip.of(1)]).toEqual([20, 3, [8, 9], undefined, undefined]);
});

test('who composes equipment gets from there to where it is taken apart', async () => {
  const { until } = await login(owning([piece(1, 32071)]));
  await Promise.all([loadView('EquipComposeView'), loadView('WorkMainView')]);
  await until(openView('EquipComposeView'));
  await advance(300);
  tap(viewOf('EquipComposeView')!.labRecycle);
  await advance(300);
  // If the view is not open, the left side is undefined and the comparison fails, so one line
  // checks both.
  expect(viewOf('WorkMainView') && services.work.nextIndex).toBe(WorkType.WORK_EQUIP);
});

test('the page of potential goes on with the next piece when its own becomes another one', async () => {
  const { until } = await login(owning([piece(1, 32071), piece(2, 32072)], { [HERO]: { 1: 1, 2: 2 } }, { 1524: '10' }));
  await loadView('EquipMainView');
  await until(openView('EquipMainView'));
  await advance(600);
  viewOf('EquipMainView')!.tabView.onButtonClick(EquipBuildTab.potential);
  await advance(300);
  const { build } = services;
  const chosen = () => [build.currentEquip?.uid, build.getDatas().findIndex(({ isSel }) => isSel)];
  expect(chosen()).toEqual([1, 0]);
  await until(user.equip.replace(1, 32092));
  await advance(300);
  // Piece 1 is gone and its successor lies in the bag, so the choice falls to piece 2, which is
  // now first in the list.
  expect(chosen()).toEqual([2, 0]);
});

test('a piece is shown in the chat once a minute', async () => {
  const { until, world } = await login(owning([piece(1, 32071)]));
  await until(user.equip.show(1));
  expect(user.equip.cd).toBe(60);
  expect(world.parts.chat.msgs).toContainEqual(expect.objectContaining({ f: ['苍狼狙击枪'], share: { evo: expect.objectContaining({ uid: 1 }) } }));
  // The server's clock and the client's are moved separately, and both have to pass the minute.
  pass(world, { seconds: 61 });
  await advance(61_000);
  expect(user.equip.cd).toBe(0);
});

test('a piece that is newer than the tables lies nowhere, and keeps nobody from the others', async () => {
  await login(owning([piece(1, FALCON[0]), piece(2, 39_999)]));
  // The unknown id is left out of the bag's list instead of making the whole list fail.
  expect(user.equip.castBagItem().map(({ uid }) => uid)).toEqual([1]);
});
