import { expect, test, vi } from 'vitest';
import { grant } from '../../../standin/game/bag.ts';
import { pass } from '../../../standin/game/clock.ts';
import { login } from '../../../standin/login.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { topWindow } from '../../core/attention.ts';
import { BagPage } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import { closeView, isOpenOrComing, loadView, viewOf } from '../../core/views.ts';
import { Group } from '../../engine/components/Group.ts';
import { lastTapped } from '../../engine/display/taps.ts';
import type { FingerEvent } from '../../engine/events.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import type { Label } from '../../engine/text/Label.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PanelBehavior } from '../../ui/popups/PanelBehavior.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import type { BagItemView } from './BagItemView.ts';
import { ResourceVideoView } from './ResourceVideoView.ts';

const CHOICE_BOX = 1103;
/**
 * A chest is opened with one KEY each; the two are mostly granted together.
 */
const CHEST = 1211;
const KEY = 1201;
/**
 * The route that opens the window of a thing, whose row is passed as data.
 */
const ITEM = 20000;
/** Fragments of equipment. */
const PIECES = [1, 2, 3, 4, 5, 6].flatMap((set) => [1, 2, 3, 4].map((place) => 30_000 + 10 * set + place));
/**
 * Code of the request that makes something out of fragments; the test filters the socket's calls
 * by it.
 */
const COMPOSE = 3567;

/**
 * Loads the view first, so that the 400 ms afterwards go to its opening and not to its loading,
 * and then returns the open view.
 */
async function open<Name extends 'BagView' | 'BagBoxUseView'>(view: Name, go: () => unknown) {
  await loadView(view);
  go();
  await advance(400);
  return viewOf(view)!;
}

test('whoever taps on at a chest opens one after the other', async () => {
  const { role, until, world } = await login({ bag: { [CHEST]: '9', [KEY]: '9' }, levels: { passed: 100 } });
  // The window that shows what was won is loaded beforehand, so loading doesn't upset the timing
  // of the taps.
  await until(loadView('GetArticleView'));
  const [{ btnOne }] = rowsIn((await open('BagView', () => route(106))).container);
  // Taken once as a point on the stage: like a real finger, the taps stay there whatever comes to
  // lie under it.
  const at = btnOne.toStage(btnOne.width / 2, btnOne.height / 2);
  // no second key is spent for want of an answer, nor by a double tap
  for (const [late, count, apart, left] of [[0, 6, 500, '3'], [600, 2, 500, '2'], [0, 2, 150, '1']] as const) {
    // The rounds go from 9 chests to 3 with six taps answered at once, to 2 with two taps while
    // the answer is 600 ms late, and to 1 with two taps 150 ms apart. In the last two rounds the
    // second tap must open nothing.
    world.faults.late = late;
    for (let taps = 0; taps < count; taps++) {
      tap(at);
      await advance(apart);
    }
    // Gives late answers time to arrive before the chests are counted.
    await advance(2000);
    expect(role.parts.bag[CHEST]).toBe(left);
  }
});

test('chests light a dot unless it is switched off, and are opened with their keys, as many as there are of both', async () => {
  const { role, until } = await login({ bag: { [CHEST]: '2', [KEY]: '5' }, levels: { passed: 100 } });
  // Read once before and once after each of two switches, which gives lit, dark and lit again.
  const reds = [services.bag.resTabRed];
  for (let time = 0; time < 2; time++) {
    await until(services.bag.reqSetTabEed(BagPage.Res));
    reds.push(services.bag.resTabRed);
  }
  expect(reds).toEqual([true, false, true]);
  const bag = await open('BagView', () => route(106));
  const [chest] = rowsIn(bag.container);
  // The spy lets the call through, so the counts below come from a real reply.
  const use = vi.spyOn(user.bag, 'useItemRequest');
  tap(chest.btnP);
  await advance(300);
  // With 2 chests and 5 keys the chests are the limit, so 2 are opened and 3 keys remain.
  expect(use).toHaveBeenCalledWith(CHEST, 2);
  expect([role.parts.bag[CHEST], role.parts.bag[KEY], rowsIn(bag.container)[0].labKeys.text]).toEqual(['0', '3', '3']);
  // The window with the winnings is closed so that the next tap reaches the chest.
  closeView('GetArticleView');
  await advance(400);
  const tip = vi.spyOn(ToastUtils, 'show');
  tap(chest.btnP);
  await advance(300);
  // Text 416 belongs to keys without a box, which is the state after both chests are gone.
  expect(tip).toHaveBeenCalledWith(416);
});

test('chests are offered for use as far as there are keys', async () => {
  await login({ bag: { [CHEST]: '3', [KEY]: '1' }, levels: { passed: 100 } });
  await loadView('BagDropBoxView');
  route(ITEM, { data: ItemConfig.getData(CHEST), from: GameEvent.FROM_BAG });
  await advance(400);
  const { btnUse, maxMin } = viewOf('BagDropBoxView')!;
  // With one key for three chests, a count of 1 leaves the button on and 2 turns it off.
  const offers = [1, 2].map((count) => {
    maxMin.changeNum(count);
    return !btnUse.isOff;
  });
  expect(offers).toEqual([true, false]);
});

test('of a box the player takes what they have tapped, and nothing that is locked', async () => {
  // there would be enough for a title, but badges serve more than that
  const { role } = await login({ bag: { [CHOICE_BOX]: '3', 1012: '50' }, levels: { passed: 5 } });
  const view = await open('BagBoxUseView', () => route(ITEM, { data: ItemConfig.getData(CHOICE_BOX), from: GameEvent.FROM_BAG }));
  const tip = vi.spyOn(ToastUtils, 'show');
  tap(view.btnUse);
  await advance(100);
  // Nothing has been tapped yet, so using the box brings a toast and no request.
  expect(tip).toHaveBeenCalledWith(431);
  // the picture takes one, and what stands below it
  const [first, badges] = rowsIn(view.grpList);
  tap(first.grpIcon.children.find((part: unknown) => part instanceof CommIcon));
  await advance(500);
  // The second tap goes to the text below the badges' picture, and it replaces the first choice.
  tap(badges.labTip.toStage(10, 10));
  // an option of another list, which lies over this one
  EventMgr.inst.event(GameEvent.FROM_BOX_CHOOSE, { data: ItemConfig.getData(CHEST)!, totalData: { itemData: ItemConfig.getData(CHEST) } });
  await advance(100);
  tap(view.btnUse);
  await advance(300);
  // One box is gone, the badges went from 50 to 60 and the window has closed: the foreign option
  // sent in between changed nothing.
  expect([role.parts.bag[CHOICE_BOX], role.parts.bag[1012], viewOf('BagBoxUseView')]).toEqual(['2', '60', undefined]);
});

test('a box stays until its reply, which closes it also for whoever has come back to the same one', async () => {
  const { world } = await login({ bag: { [CHOICE_BOX]: '3', 1012: '50' }, levels: { passed: 5 } });
  // The target id chooses the option in advance, so the button can be tapped without picking one.
  const openBox = () => open('BagBoxUseView', () => route(ITEM, { data: ItemConfig.getData(CHOICE_BOX), from: GameEvent.FROM_BAG, targerId: 1012 }));
  world.faults.late = 2000;
  tap((await openBox()).btnUse);
  await advance(100);
  // The answer is 2000 ms away, so 100 ms after the tap the window must still be there.
  expect(viewOf('BagBoxUseView')).toBeDefined();
  closeView('BagBoxUseView');
  // The same box is opened again before the answer; the reply to the first window then has to
  // close this one.
  await openBox();
  await advance(3000);
  expect(viewOf('BagBoxUseView')).toBeUndefined();
  const { maxMin } = await openBox();
  tap(maxMin.btnMax);
  // One of three boxes has been used, so the most that can be entered is 2.
  expect(maxMin.getInput()).toBe(2);
});

test('one more tap for want of an answer opens nothing of the bag that the window has hidden', async () => {
  // Enough different things to fill rows of the bag, so that something can lie beneath the
  // window's button.
  const things = [1001, 1002, 1003, 1011, 1012, 1013, 1021, 1022, 1031, 1032, 1041, 1051, 1061, 1062, 1071, 1072, 1081, 1082, 1083, 1084, 1090, 1091, 1092];
  const { world } = await login({ bag: { ...Object.fromEntries(things.map((id) => [id, '20'])), [CHOICE_BOX]: '3' }, levels: { passed: 230 } });
  await loadView('BagItemDetailView');
  await open('BagView', () => route(106, BagPage.item));
  const { btnUse } = await open('BagBoxUseView', () => route(ITEM, { data: ItemConfig.getData(CHOICE_BOX), from: GameEvent.FROM_BAG, targerId: 1012 }));
  // Computed while the window is open, as the second tap goes to the same place after it has
  // closed.
  const place = btnUse.toStage(btnUse.width / 2, btnUse.height / 2);
  await advance(1500);
  world.faults.late = 600;
  tap(place);
  // Steps of 20 ms catch the moment when the window goes, so the second tap comes about 100 ms
  // later.
  while (viewOf('BagBoxUseView')) await advance(20);
  await advance(100);
  tap(place);
  await advance(1500);
  // The window with the winnings is on top, not the details of a thing in the bag, which is what a
  // tap that reached the bag would open.
  expect(topWindow()?.constructor.name).toBe('GetArticleView');
});

test('whoever taps on for more of the same makes nothing of other fragments', async () => {
  await login({ bag: Object.fromEntries(PIECES.map((id) => [id, '400'])), levels: { passed: 230 } });
  await loadView('BagItemComposeView');
  const { container } = await open('BagView', () => route(106, BagPage.fragment));
  await advance(1000);
  // Set after the windows have been prepared, so it counts requests from here on.
  const asked = vi.spyOn(socket, 'fetch');
  tap(rowsIn(container)[0].icons);
  await advance(1200);
  const { btnCompose } = viewOf('BagItemComposeView')!;
  const place = btnCompose.toStage(btnCompose.width / 2, btnCompose.height / 3);
  // Eight taps at one place, 600 ms apart: some of them come when the compose window no longer
  // lies there.
  for (let taps = 0; taps < 8; taps++) {
    tap(place);
    await advance(600);
  }
  // One request in all and the bag on top: the later taps neither made more nor opened other
  // fragments.
  expect([asked.mock.calls.filter(([code]) => code === COMPOSE).length, topWindow()?.constructor.name]).toEqual([1, 'BagView']);
});

test('fragments say what they make, and a reminder lists each hero once, whatever loads first', async () => {
  // 40 fragments are enough for the hero of 3004, while 12 of 3005 are too few, so one hero is
  // expected.
  await login({ bag: { 3004: '40', 3005: '12' }, levels: { passed: 5 } });
  const { bag } = services;
  bag.loadHeroCompose();
  // A second load must build the list anew instead of doubling it.
  bag.loadHeroCompose();
  expect(bag.heroComposeList.map(({ id }) => id)).toEqual([3004]);
  // A real row with button and param replaced, which leads parseCompose to the branch that reads
  // rate and result from param.
  const fragment = { ...ItemConfig.getData(3004)!, button: 5, param: '10,1001' };
  // 25 held at 10 each make 2, with 5 left over.
  expect(bag.parseCompose(fragment, '25')).toMatchObject({ composeRate: 10, max: 2, item: { id: 1001 } });
  // No branch handles button 9, so this reaches the error at the end.
  expect(() => bag.parseCompose({ ...fragment, button: 9 }, '25')).toThrow('合成配置不支持');
  await advance(1000);
  const reminder = viewOf('BattleView')!.heroComposeMini!;
  expect(reminder.x).toBe(0);
  tap(reminder.btn);
  await advance(600);
  // The tap empties the list, and the reminder has slid out beyond x = 720.
  expect([bag.heroComposeList, reminder.toStage(0, 0).x > 720]).toEqual([[], true]);
});

test('nobody is asked to make a hero who has come together with their fragments', async () => {
  const { role } = await login({ levels: { passed: 5 } });
  // Keeps the array from before the grant; the model replaces its list rather than changing it, so
  // this one can still be compared.
  const { heroComposeList: before } = services.bag;
  // Fragments and the hero they would make arrive in one grant.
  grant(role, [{ k: 3004, v: 40 }, { k: ItemConfig.getData(3004)!.herocheck!, v: 1 }]);
  await advance(500);
  // The list is empty before and after, and all 40 fragments are still there.
  expect([before, services.bag.heroComposeList, user.bag.getCount(3004)]).toEqual([[], [], '40']);
});

test('fragments open on the kind of which something waits', async () => {
  const { role } = await login({ levels: { passed: 100 } });
  // Granted after the login, so the fragment counts as new when the bag opens.
  grant(role, [{ k: 4401, v: 1 }]);
  await advance(100);
  const bag = await open('BagView', () => route(106, BagPage.fragment));
  // The bag must choose kind 3 by itself, as the route names just the page.
  expect([bag.tabView.currentId, services.bag.fragmentSel]).toEqual([BagPage.fragment, 3]);
});

test('whoever uses one thing and taps the next gets it, though the bag has just told what is left, or that nothing is', async () => {
  const { role } = await login({ levels: { passed: 100 }, bag: { 1001: '5', 1002: '5' } });
  const { container } = await open('BagView', () => route(106, BagPage.item));
  // Finds the two icons by item id, since their places depend on how the bag is sorted.
  const [used, next] = [1001, 1002].map((id) => rowsIn<BagItemView>(container).flatMap(({ icons }) => icons!.itemArray).find(({ data }) => data!.itemData!.id === id)!);
  const frame = next.frame!;
  const places = () => rowsIn<BagItemView>(container).flatMap(({ data }) => data!.items.map(({ itemData }) => itemData!.id));
  const before = places();
  // Taken before the counts change; the finger goes where the player saw the thing.
  const finger = frame.toStage(frame.width / 2, frame.height / 2);
  await advance(1000);
  // Stands for the use of one thing: the server takes it and the bag is told.
  grant(role, [{ k: 1001, v: -1 }]);
  await advance(150);
  tap(finger);
  // The count has been redrawn to 4, and the tap 150 ms later still met the same frame as before.
  expect([used.data!.count, lastTapped().includes(frame)]).toEqual(['4', true]);
  // the last one takes the place of what is used up; all others lie where they lay
  const [gone] = before;
  grant(role, [{ k: gone, v: -Number(user.bag.getCount(gone)) }]);
  await advance(500);
  // Of three things, the third would move to the front and the second stay where it was.
  expect(places()).toEqual([before.at(-1), ...before.slice(1, -1)]);
});

test('who turns to another thing, seen beside the window of the first one, has it with the second tap', async () => {
  await login({ levels: { passed: 100 }, bag: { 1001: '5', 1002: '5' } });
  await loadView('BagItemDetailView');
  const { container } = await open('BagView', () => route(106, BagPage.item));
  await advance(1000);
  // The first and the fifth icon of the top row; the fifth is still visible beside the window of
  // the first.
  const [first, , , , other] = rowsIn<BagItemView>(container)[0].icons!.itemArray.map(({ frame }) => frame!.toStage(frame!.width / 2, frame!.height / 2));
  const shown = [];
  // The first tap opens a window, the second one beside it closes that, and the third opens the
  // other thing.
  for (const place of [first, other, other]) {
    tap(place);
    await advance(600);
    shown.push(topWindow()?.constructor.name);
  }
  expect(shown).toEqual([expect.any(String), 'BagView', expect.any(String)]);
  // Needed because any name would satisfy the comparison above, even that of the bag.
  expect([shown[0], shown[2]]).not.toContain('BagView');
});

test('fragments keep their places in the open bag when nothing can be made of them any more', async () => {
  const { role } = await login({ levels: { passed: 100 }, bag: { 3004: '12', 3005: '40', 3006: '40' } });
  const show = () => open('BagView', () => route(106, BagPage.fragment));
  // Reads the ids from the rows' data in the order shown, from whichever bag is open at that
  // moment.
  const shown = () => {
    const { container } = viewOf('BagView')!;
    return rowsIn<BagItemView>(container).flatMap(({ data }) => data!.items.map(({ itemData }) => itemData!.id));
  };
  await show();
  const before = shown();
  // Leaves 5 of 3006, too few to make the hero that was possible with 40.
  grant(role, [{ k: 3006, v: -35 }]);
  await advance(500);
  const after = shown();
  closeView('BagView');
  await advance(500);
  await show();
  // The open bag keeps 3006 in front although it has run short; a newly opened one sorts again and
  // puts 3005 first.
  expect([before, after, shown()]).toEqual([[3006, 3005, 3004], [3006, 3005, 3004], [3005, 3006, 3004]]);
});

test('the way to gold leads to what brings it, also in an open bag', async () => {
  await login({ levels: { passed: 100 }, bag: { 1001: '5' } });
  const { get, linked } = ItemConfig.getData(ItemId.gold)!;
  const links = new Group();
  services.bag.setLinks(get, linked, links);
  // The second link in the first row; setLinks puts a Click on each label, and the test fires it
  // directly.
  const toBag = (links.children[0] as Group).children[1].getComponent(Click)!;
  const { tabView } = await open('BagView', () => toBag.trigger!({} as FingerEvent));
  // From a closed bag the link opens the item page on the kind to which 1001 belongs.
  expect([tabView.currentId, services.bag.propSel]).toEqual([BagPage.item, ItemConfig.getData(1001)!.classify]);
  route(106, BagPage.fragment);
  // Now the bag is open on the fragments, so the same link has to change its page and not just
  // open it.
  toBag.trigger!({} as FingerEvent);
  // Back on the item page, with kind 2 selected there.
  expect([tabView.currentId, services.bag.propSel]).toEqual([BagPage.item, 2]);
});

test('who lacks an item can buy it for money, so often a day; keys come for tickets', async () => {
  const { world, role, until } = await login({ levels: { passed: 100 }, bag: { 1: '45' } }, { host: 'h5' });
  await loadView('BagItemDetailView');
  route(ITEM, { data: ItemConfig.getData(1022), from: GameEvent.FROM_GET, isShowBuy: true });
  await advance(300);
  const view = viewOf('BagItemDetailView')!;
  // Read afresh at each call, so the same three parts can be compared before and after a purchase.
  const shown = () => [view.grpBuy.visible, view.btnBuy.label, view.labOfferLimit.text];
  expect(shown()).toEqual([true, '¥12', '可购 3/3']);
  tap(view.btnBuy);
  await advance(300);
  // One purchase takes one from the day's three; the offer itself stays.
  expect(shown()).toEqual([true, '¥12', '可购 2/3']);
  // Two more use up the day's limit.
  for (let time = 0; time < 2; time++) services.recharge.rechargeReqId(204);
  await advance(300);
  // Three purchases brought 15, so 5 each; with none left the offer disappears, and gb holds 3 for
  // the item.
  expect([view.grpBuy.visible, role.parts.bag[1022], user.bag.gb]).toEqual([false, '15', { 1022: 3 }]);
  closeView('BagItemDetailView');
  // The next day clears the counted purchases.
  pass(world, { days: 1 });
  await advance(100);
  expect(user.bag.gb).toEqual({});
  // Watch is 1, so a ticket pays for this key.
  await until(services.bag.watchVideoGetKey(1, KEY)!);
  // The key has come, and one of the day's videos is used up although none was watched.
  expect([role.parts.bag[KEY], Number(role.parts.bag[1]) < 100, services.bag.videoLessNum]).toEqual(['1', true, 4]);
  // Goes straight to user.bag, past the checks of the service, and asks for something that isn't
  // such a key: the server must refuse it.
  await expect(until(user.bag.watchVideoGetKey(0, 1013))).rejects.toMatchObject({ state: 1001 });
});

test('two taps at "watch" bring one key', async () => {
  const { world, role } = await login({ levels: { passed: 100 }, bag: { 1: '1000', [CHEST]: '3' } });
  App.ViewMgr.open(ResourceVideoView, { boxId: CHEST, keyId: KEY });
  const view = App.ViewMgr.getOpenView(ResourceVideoView) as ResourceVideoView;
  await advance(300);
  world.faults.late = 500;
  // The taps fall at 0, 60 and 460 ms, and answers are 500 ms late; the last pause lets everything
  // come in.
  for (const pause of [60, 400, 2000]) {
    tap(view.btnWatch);
    await advance(pause);
  }
  // A single key, and the day's videos are down by one, to 4.
  expect([role.parts.bag[KEY], services.bag.videoLessNum]).toEqual(['1', 4]);
});

test('keys are offered as long as there are boxes for them', async () => {
  const { role } = await login({ levels: { passed: 100 }, bag: { 1: '1000', [CHEST]: '2' } });
  App.ViewMgr.open(ResourceVideoView, { boxId: CHEST, keyId: KEY });
  const view = App.ViewMgr.getOpenView(ResourceVideoView) as ResourceVideoView;
  const seen = [];
  // Two chests lack two keys, so the window is used twice.
  for (const _key of [1, 2]) {
    await advance(1200);
    tap(view.btnUse);
    await advance(600);
    // The stage tells whether the window is still shown: closing takes it off.
    seen.push([role.parts.bag[KEY], view.stage !== undefined]);
  }
  // After the first key one chest still lacks its own; after the second there are as many keys as
  // chests and the window goes.
  expect(seen).toEqual([['1', true], ['2', false]]);
});

test('who lacks fragments opens as many boxes as bring them', async () => {
  const [box, fragment] = [1531, 30031];
  const { role } = await login({ bag: { [box]: '9', [fragment]: '1' }, levels: { passed: 20 } });
  // Nine boxes of 5 and the one fragment held make 46, so 47 is out of reach.
  expect([46, 47].map((need) => ItemUtils.isEnoughPlusBox(fragment, need))).toEqual([true, false]);
  await loadView('BagBoxQuickUseView');
  // 20 are needed and 19 are lacking.
  ItemUtils.useItemBox(fragment, 20, 19, true, { titleStr: '' });
  await advance(400);
  const view = viewOf('BagBoxQuickUseView')!;
  // 19 at 5 to a box take 4 boxes; 3 would bring 15.
  expect(view.maxMin.getInput()).toBe(4);
  tap(view.btnUse);
  await advance(300);
  // Four of nine boxes are gone, and 20 fragments have joined the one.
  expect([role.parts.bag[box], role.parts.bag[fragment]]).toEqual(['5', '21']);
});

test('whoever taps on while the boxes for a step are on their way opens no more of them', async () => {
  const [box, fragment] = [1531, 30031];
  const { role, world } = await login({ bag: { [box]: '9', [fragment]: '1' }, levels: { passed: 20 } });
  await loadView('BagBoxQuickUseView');
  // Longer than both rounds below take together, so the second tap comes before the first answer.
  world.faults.late = 3000;
  for (let time = 0; time < 2; time++) {
    ItemUtils.useItemBox(fragment, 20, 19, true, { titleStr: '' });
    await advance(500);
    tap(viewOf('BagBoxQuickUseView')!.btnUse);
    await advance(500);
    // The window may have closed by itself, hence the optional call.
    viewOf('BagBoxQuickUseView')?.closeWidget();
    await advance(100);
  }
  await advance(8000);
  // The same counts as after a single use of four boxes.
  expect([role.parts.bag[box], role.parts.bag[fragment]]).toEqual(['5', '21']);
});

test('who lacks gold for a step uses as many manuals as bring it', async () => {
  const { role } = await login({ bag: { 1001: '50', 2: '10' }, levels: { passed: 5 } });
  // What one manual 1001 brings: four times the chapter's base coin.
  const each = 4 * Number(user.levels.chapter.basecoin);
  await loadView('BagBoxQuickUseView');
  // the step's button isn't grey as long as they bring enough
  expect([ItemUtils.isInReach(2, each * 50 + 10), ItemUtils.isInReach(2, each * 51)]).toEqual([true, false]);
  // One gold more is lacking than two manuals bring, so the window has to suggest three.
  ItemUtils.useItemBox(2, each * 2 + 11, each * 2 + 1, true, { titleStr: '专武' });
  await advance(400);
  const view = viewOf('BagBoxQuickUseView')!;
  // Set after the window has been drawn, so it sees what changing the number shows.
  const icon = vi.spyOn(view.grpTarget, 'show');
  expect([view.maxMin.getInput(), view.getComponent(PanelBehavior)!._title]).toEqual([3, '快速获取金币']);
  view.maxMin.changeNum(4);
  expect(icon).toHaveBeenLastCalledWith(expect.objectContaining({ count: String(each * 4) }));
  tap(view.btnUse);
  await advance(300);
  // Four manuals were used, not the three suggested, and the 10 gold held before are still there.
  expect([role.parts.bag[1001], role.parts.bag[2]]).toEqual(['46', String(each * 4 + 10)]);
  // and goes on at once
  expect(isOpenOrComing('GetArticleView')).toBe(false);
});

test.each([
  ['as few as will do', 250, { 1001: '2', 1002: '0', 1003: '0', 1081: '0' }, 1],
  ['none that a larger one makes needless', 100, { 1001: '5', 1002: '1', 1003: '0', 1081: '1' }, 1],
  ['all of them, if they bring too little', 500, { 1001: '0', 1002: '0', 1003: '0', 1081: '0' }, 0],
])('one tap uses manuals of several kinds for a step: %s', async (_, minutes, left, steps) => {
  const { role } = await login({ bag: { 1001: '5', 1002: '2', 1003: '1', 1081: '1', 2: '0' }, levels: { passed: 5 } });
  // The case gives the gold in multiples of the chapter's base coin; a single 1001 is worth four
  // of them.
  const gold = minutes * Number(user.levels.chapter.basecoin);
  await loadView('BagBoxQuickUseView');
  // Stands for the step that the gold is wanted for.
  const goesOn = vi.fn();
  ItemUtils.useItemBox(2, gold, gold, true, { titleStr: '', goesOn });
  await advance(400);
  tap(viewOf('BagBoxQuickUseView')!.btnUse);
  // who leaves before the reply has the step all the same
  closeView('BagBoxQuickUseView');
  await advance(600);
  // Compares just the manuals: in the first case three of the five 1001 go along with all larger
  // ones, in the second one 1002 and the 1003 are enough.
  expect(role.parts.bag).toMatchObject(left);
  // The step follows once when the manuals reach the sum, and not at all when even the whole stock
  // falls short.
  expect(goesOn).toHaveBeenCalledTimes(steps);
});

test('the window that offers boxes for what is short stays until the step that they were used for', async () => {
  const { world, role } = await login({ bag: { 1001: '5', 2: '0' }, levels: { passed: 5 } });
  await loadView('BagBoxQuickUseView');
  const gold = Number(user.levels.chapter.basecoin);
  // A step that takes a second itself, so the window can be looked at while it runs.
  const goesOn = vi.fn(() => App.TimerMgr.sleep(1000));
  const ask = (need: number) => ItemUtils.useItemBox(2, need, gold, true, { titleStr: '', goesOn });
  ask(gold);
  await advance(500);
  world.faults.late = 2000;
  tap(viewOf('BagBoxQuickUseView')!.btnUse);
  const seen = [];
  // Looks 1500, 2500 and 4500 ms after the tap: before the late reply, during the step and after
  // its end.
  for (const ms of [1500, 1000, 2000]) {
    await advance(ms);
    seen.push(viewOf('BagBoxQuickUseView') !== undefined);
  }
  // Open twice and then closed, with one step taken and one manual used.
  expect([seen, goesOn.mock.calls.length, role.parts.bag[1001]]).toEqual([[true, true, false], 1, '4']);
  // what comes in by itself takes no window away
  ask(2 * gold);
  await advance(500);
  // Gold that comes from elsewhere while the window waits for a decision.
  grant(role, [{ k: 2, v: gold }]);
  await advance(500);
  // The window must still be open here, or there would be no button to tap.
  tap(viewOf('BagBoxQuickUseView')!.btnUse);
  await advance(4000);
  // The second step has been taken too, and 3 of the 5 manuals are left.
  expect([viewOf('BagBoxQuickUseView'), goesOn.mock.calls.length, role.parts.bag[1001]]).toEqual([undefined, 2, '3']);
});

test('whoever lacks gold is led to the manuals that they have', async () => {
  await login({ bag: { 1001: '5' }, levels: { passed: 5 } });
  const links = new Group();
  const { get, linked } = ItemConfig.getData(2)!;
  services.bag.setLinks(get, linked, links);
  const names = (links.children[0] as Group).children as Label[];
  // Finds the link by its text, 背包, the bag, and fires its Click as a tap would.
  const bag = await open('BagView', () => names.find(({ text }) => text === '背包')!.getComponent(Click)!.trigger!({} as never));
  // The view is ready, and the item page, where the manuals lie, is the one selected.
  expect([bag.isInit(), services.bag.bagSel]).toEqual([true, BagPage.item]);
});
