/*
 * Plays recruiting through its real services and views against a simulated server whose clock,
 * dice and delays a test can set. What the server has booked is read from role.parts, what the
 * client believes from user, and what the player sees from viewOf. Time passes through advance, so
 * the pauses between taps are part of what is tested. Many tests load their views first, so that
 * these pauses measure play and not loading.
 */
import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { grant } from '../../../standin/game/bag.ts';
import { pass } from '../../../standin/game/clock.ts';
import { login } from '../../../standin/login.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RecruitKind } from '../../core/kinds/featureKinds.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { pauseBegins } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { closeView, isShown, loadView, openView, provideViews, viewOf } from '../../core/views.ts';
import { after } from '../../engine/loop.ts';
import { advance, tap } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { beginErrand } from '../../framework/place.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { newestLines } from '../../ui/items/awardLines.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { floatedAwards } from '../../ui/items/testing.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { RecruitConfig } from './RecruitConfig.ts';
import type { RecruitGetitem } from './RecruitGetitem.ts';

const { NORMAL, CAMP } = RecruitKind;
/**
 * The pages and the choice of a camp, loaded ahead where a test is about timing or taps.
 */
const VIEWS = ['RecruitMainView', 'RecruitNormalView', 'RecruitCampView', 'RecruitSelectCampPopView'] as const;
/**
 * Every login below starts from this; a test spreads it and adds its own bag or recruit state.
 */
const ready = { levels: { passed: 5 } };

// Tickets go from 10 to 10, 9 and 0: the first draw is free, the second costs one, and ten cost
// nine. The best hero comes with every twentieth draw, so toPrecious is 20 - 2 = 18 after two
// draws and 20 - 12 = 8 after twelve. A new day resets the free draw but not this count.
test('the first recruit of a day is free, the others cost tickets, and a new day brings it back', async () => {
  const { world, role, until } = await login({ ...ready, bag: { 1021: '10' }, recruit: { skip: 1 } });
  expect([services.recruit.isRed, user.recruit.dailyFree]).toEqual([true, 0]);
  await until(services.recruit.normalRecruit(1)!);
  expect([role.parts.bag[1021], user.recruit.dailyFree, user.recruit.tc]).toEqual(['10', 1, 1]);
  await until(services.recruit.normalRecruit(1)!);
  await advance(50);
  expect([user.bag.getCount(1021), services.recruit.toPrecious(NORMAL)]).toEqual(['9', 18]);
  // a tenth off for ten
  await until(services.recruit.normalRecruit(10)!);
  expect([role.parts.bag[1021], user.recruit.tc]).toEqual(['0', 12]);
  await advance(1000);
  pass(world, { days: 1 });
  await advance(50);
  expect([user.recruit.dailyFree, services.recruit.toPrecious(NORMAL)]).toEqual([0, 8]);
  role.parts.bag[1021] = '20';
  await drill(world, 3602, () => user.recruit.normalRecruit(1));
});

// Four taps on the button for ten may cost nine tickets once: 60 - 9 = 51. The single draw before
// them is the free one and leaves the bag as it was.
test('a second tap pays for nothing while the result is on its way', async () => {
  const { role, until } = await login({ ...ready, bag: { 1021: '60' }, recruit: { skip: 1 } });
  for (const name of [...VIEWS, 'RecruitResultPopView'] as const) await until(loadView(name));
  // the first one brings somebody new, who gives way to the gate
  await until(services.recruit.normalRecruit(1)!);
  await until(openView('RecruitMainView'));
  await advance(500);
  // Holds the board's module back for 600 ms. The taps fall at 0, 60, 210 and 510 ms, so all of
  // them come before the board can cover the button.
  const late = () => new Promise<typeof import('./RecruitGetView.ts')>((done) => void after(600, () => done(import('./RecruitGetView.ts'))));
  provideViews({ RecruitGetView: late });
  for (const pause of [60, 150, 300, 1500]) {
    tap(viewOf('RecruitNormalView')!.btnTen);
    await advance(pause);
  }
  expect([role.parts.bag[1021], viewOf('RecruitGetView')]).toEqual(['51', expect.anything()]);
});

// At 450 ms apart 45 taps fall within the 20 seconds, at 800 ms 25. They may hurry the show along,
// but only the first one pays: 60 - 9 = 51.
test.each([450, 800])('who taps away what ten draws reveal, every %i ms, ends at the board and draws no more', async (apart) => {
  const { role, until } = await login({ ...ready, bag: { 1021: '60' } });
  for (const name of [...VIEWS, 'RecruitResultPopView', 'RecruitGetView', 'RecruitEffectView'] as const) await until(loadView(name));
  await until(openView('RecruitMainView'));
  await advance(500);
  const { btnTen } = viewOf('RecruitNormalView')!;
  // A fixed point on the stage instead of the button itself, so each tap reaches whatever lies on
  // top there at that moment: the button, the gate, a hero or the board.
  const at = btnTen.toStage(btnTen.width / 2, btnTen.height / 2);
  for (let ms = 0; ms < 20_000; ms += apart) {
    tap(at);
    await advance(apart);
  }
  expect(role.parts.bag[1021]).toBe('51');
  // nor does who taps there once more after a pause
  for (let taps = 0; taps < 3; taps++) {
    await advance(1500);
    tap(at);
  }
  await advance(500);
  expect([role.parts.bag[1021], isShown('RecruitGetView')]).toEqual(['51', true]);
  // Only the board's own button clears the way. The next tap at the same point then draws again,
  // and 51 - 9 = 42 tickets remain.
  tap(viewOf('RecruitGetView')!.btnClose);
  await advance(500);
  tap(at);
  await advance(100);
  expect(role.parts.bag[1021]).toBe('42');
});

// The free draw is used up first, so the first tap of the row spends the only ticket. The taps
// after it must neither close the board nor open the offer to buy tickets.
test('a row of taps ends with what the last ticket has brought; who closes that and taps again is offered more', async () => {
  const { role, until } = await login({ ...ready, bag: { 1021: '1' }, recruit: { skip: 1 } });
  for (const name of [...VIEWS, 'RecruitResultPopView', 'RecruitGetView', 'RecruitBuyTipView'] as const) await until(loadView(name));
  await until(services.recruit.normalRecruit(1)!);
  await until(openView('RecruitMainView'));
  await advance(500);
  const { btnRecruit } = viewOf('RecruitNormalView')!;
  const at = btnRecruit.toStage(btnRecruit.width / 2, btnRecruit.height / 2);
  // The second row begins while the board of the first is still open, so slower taps are tried on
  // it as well.
  for (const apart of [350, 800]) {
    for (let taps = 10; taps; taps--) {
      tap(at);
      await advance(apart);
    }
    expect([role.parts.bag[1021], viewOf('RecruitGetView') !== undefined, viewOf('RecruitBuyTipView')]).toEqual(['0', true, undefined]);
  }
  // With the board closed, the same tap reaches the button again, and without tickets it leads to
  // the offer.
  tap(viewOf('RecruitGetView')!.btnClose);
  await advance(500);
  tap(at);
  await advance(500);
  expect(viewOf('RecruitBuyTipView')).toBeDefined();
});

// Camp 3 is already chosen at login, so the camp draws can start at once. The normal draws need 0
// + 9 + 1 + 1 = 11 of the 20 tickets, and the camp draws need both of theirs.
test('the first single recruit and the first ten bring somebody new, also from a camp, however the dice fall', async () => {
  const { world, role, until } = await login({ ...ready, bag: { 1021: '20', 1022: '2' }, recruit: { skip: 1, camp: 3, changes: 1 } });
  // The same value for every roll rules out luck: later draws with it bring nobody, so the three
  // that do bring a hero owe it to being the first of their kind.
  vi.spyOn(world, 'random').mockReturnValue(0.99);
  const joined = [];
  const [normal, camp] = [(count: number) => services.recruit.normalRecruit(count), () => user.recruit.campRecruit(1)];
  // Functions instead of promises, so that each draw starts only after the one before it has been
  // counted. The list is measured before and after, which gives the heroes each draw has added.
  for (const recruit of [() => normal(1), () => normal(10), () => normal(1), () => normal(1), camp, camp]) {
    const before = role.parts.heroes.list.length;
    await until(recruit()!);
    joined.push(role.parts.heroes.list.length - before);
  }
  expect(joined).toEqual([1, 1, 0, 0, 1, 0]);
});

// First shows that cd runs down on the client, then that the free draw returns when it reaches its
// end.
test('the free recruit comes back when its time has run out', async () => {
  const { world, until } = await login(ready);
  await until(services.recruit.normalRecruit(1)!);
  const { cd } = user.recruit;
  await advance(2000);
  expect(user.recruit.cd).toBeLessThan(cd);
  // Both sides have to agree that the time is over: the client's countdown is cut to 500 ms, and
  // the server's clock is moved on by a full day. The 2000 ms that follow outlast the countdown.
  user.recruit.updateData({ cd: 500 });
  world.ahead += 24 * 3_600_000;
  await advance(2000);
  expect(user.recruit.dailyFree).toBe(0);
});

// Login starts with 19 draws counted, so the one free draw is the twentieth. The last hero in the
// server's list must then be one of normalHeros, and the client must know him with quality 6.
test('every twentieth recruit brings one of the best; whoever is there already comes as fragments', async () => {
  const { role, until } = await login({ ...ready, recruit: { normal: 19, skip: 1 } });
  await until(services.recruit.normalRecruit(1)!);
  await advance(50);
  const [id] = role.parts.heroes.list.slice(-1).map((hero: { id: number }) => hero.id);
  expect(RecruitConfig.normalHeros).toContain(id);
  expect(user.hero.getHero(id)?.quality).toBe(6);
});

// The first choice leaves the 500 diamonds alone; the second takes 200 and leaves 300. Choosing
// the camp that is already set is refused with state 1001.
test('the first camp is free and must be chosen before its heroes come; another one costs', async () => {
  const { role, until } = await login({ ...ready, bag: { 1: '500', 1022: '1' } });
  for (const name of VIEWS) await until(loadView(name));
  services.recruit.jumpToView();
  await advance(300);
  const screen = viewOf('RecruitMainView')!;
  tap(screen.grpCamp);
  await advance(300);
  // Without a camp the tap opens the choice only: the type stays NORMAL and the camp page isn't
  // created.
  expect([services.recruit.currentType, viewOf('RecruitCampView')]).toEqual([NORMAL, undefined]);
  tap(viewOf('RecruitSelectCampPopView')!.btnChange);
  await advance(500);
  expect([user.recruit.pid, services.recruit.currentType, role.parts.bag[1]]).toEqual([1, CAMP, '500']);
  expect(viewOf('RecruitSelectCampPopView')).toBeUndefined();
  // The camp page has no free draw, so this takes the single camp ticket.
  tap(viewOf('RecruitCampView')!.btnRecruit);
  await advance(300);
  expect([role.parts.bag[1022], user.recruit.tt]).toEqual(['0', 1]);
  await until(user.recruit.changeCamp(3));
  expect(role.parts.bag[1]).toBe('300');
  // Keeps the refusal that is expected next out of the test's output.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await expect(until(user.recruit.changeCamp(3))).rejects.toMatchObject({ state: 1001 });
});

// The draw is requested while the change from camp 3 to camp 2 is still waiting for its reply.
// Both have to succeed, with camp 2 set and the ticket spent.
test('who draws before the server has changed the camp draws from the new one', async () => {
  const { world, role, until } = await login({ ...ready, bag: { 1: '500', 1022: '1' }, recruit: { skip: 1, camp: 3, changes: 1 } });
  world.faults.late = 1000;
  // Promise.all gets two requests that have both been started already; awaiting them one by one
  // would never let them overlap.
  await until(Promise.all([user.recruit.changeCamp(2), user.recruit.campRecruit(1)]));
  expect([user.recruit.pid, role.parts.bag[1022]]).toEqual([2, '0']);
});

// The reply takes 2000 ms and the window is closed after 700. The camp must still be booked, which
// freeChange above 0 shows, but the late reply may not switch the page under the player.
test('who has closed the choice of a camp before the reply stays on the page that they see', async () => {
  const { world, until } = await login(ready);
  for (const name of VIEWS) await until(loadView(name));
  services.recruit.jumpToView();
  await advance(300);
  tap(viewOf('RecruitMainView')!.grpCamp);
  await advance(400);
  world.faults.late = 2000;
  tap(viewOf('RecruitSelectCampPopView')!.btnChange);
  await advance(700);
  viewOf('RecruitSelectCampPopView')!.closeWidget();
  await advance(3000);
  expect([user.recruit.freeChange > 0, services.recruit.currentType, services.recruit.page?.visible]).toEqual([true, NORMAL, true]);
});

// Each row gives the draws, the tickets held, then the tickets and diamonds after buying. With 2
// of 9 tickets, 7 are missing and cost 1050, so 2000 becomes 950; with none of 1, a single ticket
// costs 150 and leaves 1850.
test.each([
  // ten draws cost nine
  [10, '2', '9', '950'],
  [1, '0', '1', '1850'],
])('for %i draws, missing tickets are offered, and told as bought when they are', async (draws, held, tickets, diamonds) => {
  const { role, until } = await login({ ...ready, bag: { 1: '2000', 1021: held } });
  await until(loadView('RecruitBuyTipView'));
  // Marks the free draw as used on the client; otherwise the row with one draw would go through
  // without a ticket.
  user.recruit.dailyFree = 1;
  // Undefined instead of a promise: no request goes out while tickets are missing, and the offer
  // opens in its place.
  expect(services.recruit.normalRecruit(draws)).toBeUndefined();
  await advance(300);
  tap(viewOf('RecruitBuyTipView')!.btnBuy);
  await advance(500);
  expect([role.parts.bag[1021], role.parts.bag[1]]).toEqual([tickets, diamonds]);

  // who can't pay them sees so
  services.recruit.buyItemFunc(1021, 20);
  await advance(300);
  // Twenty tickets at 150 come to 3000, and even less those already held to 1650 or 2850. Both
  // rows have less than that left, 950 and 1850.
  expect(viewOf('RecruitBuyTipView')!.btnBuy.isOff).toBe(true);
});

// The draw starts on the recruiting page, but its reply finds the player in the bag. The awards
// may then appear as lines only, and closing the windows later may not bring the show back.
test.each([
  ['somebody new', 0], ['things alone', 1],
])('whoever is in another window when the reply comes only reads there what a draw has brought, and is told of it once: %s', async (_, knows) => {
  const { world, until } = await login({ ...ready, bag: { 1021: '10' }, recruit: { knows } });
  const shows = ['RecruitEffectView', 'RecruitGetView', 'RecruitResultPopView'] as const;
  for (const name of [...VIEWS, ...shows, 'BagView'] as const) await until(loadView(name));
  // The dice are fixed, so whether somebody new comes depends only on knows, the one value in
  // which the rows differ.
  vi.spyOn(world, 'random').mockReturnValue(0.99);
  services.recruit.jumpToView();
  await advance(500);
  // Leaves 2000 ms between the tap and the reply, enough to open the bag in between.
  world.faults.late = 2000;
  tap(viewOf('RecruitNormalView')!.btnRecruit);
  await advance(500);
  tap({ x: 5, y: 600 });
  await openView('BagView');
  await advance(2000);
  // Asks anew on each call which of the three windows of the show exist, because it is needed both
  // before and after the windows close.
  const shown = () => shows.filter((name) => viewOf(name));
  expect([shown(), newestLines() !== undefined]).toEqual([[], true]);
  closeView('BagView');
  closeView('RecruitMainView');
  await advance(3000);
  expect(shown()).toEqual([]);
});

// The lines already name the hero when the server's grant reaches the client. Eight seconds later
// he must still not have opened his own window.
test('whoever joins while lines tell of it isn\'t announced once more', async () => {
  const { role, until } = await login(ready);
  await until(loadView('RecruitResultPopView'));
  App.SceneMgr.runScene(SceneId.HOME);
  await advance(1000);
  const awards = [{ k: 21007, v: 1 }];
  beginErrand(false);
  // Passes copies, so that nothing the display does to its awards can change those granted on the
  // next line.
  ItemUtils.showItems(awards.map((award) => ({ ...award })));
  grant(role, awards);
  expect(newestLines()).toBeDefined();
  await advance(8000);
  expect(viewOf('RecruitResultPopView')).toBeUndefined();
});

// The free single draw is on its way for 2000 ms when the button for ten is tapped at 700. That
// tap must be dropped: all 30 tickets remain instead of 21, one free draw is used, and the board
// has a single cell.
test('while a draw is on its way there is no other', async () => {
  const { world, role, until } = await login({ ...ready, bag: { 1021: '30' }, recruit: { knows: 10, skip: 1 } });
  for (const name of [...VIEWS, 'RecruitGetView'] as const) await until(loadView(name));
  services.recruit.jumpToView();
  await advance(500);
  world.faults.late = 2000;
  const { btnRecruit, btnTen } = viewOf('RecruitNormalView')!;
  for (const button of [btnRecruit, btnTen]) {
    tap(button);
    await advance(700);
  }
  await advance(3000);
  expect([role.parts.bag[1021], user.recruit.dailyFree, viewOf('RecruitGetView')?.grpCells.numChildren]).toEqual(['30', 1, 1]);
});

// Starts the show directly with heroes and awards, so no draw is involved and the server's count
// is still 0 at the end. The board is open from early on but keeps grpBoard hidden until both
// heroes have gone, then shows all four awards.
test('new heroes show themselves one after the other, then the board reveals the other awards and stays until they are read', async () => {
  const { role, until } = await login(ready);
  for (const name of ['RecruitEffectView', 'RecruitGetView', 'RecruitResultPopView'] as const) await until(loadView(name));
  // one of them is drawn once more
  const ob = [{ k: 1001, v: '5' }, { k: 21006, v: '1' }, { k: 3001, v: '30' }, { k: 3006, v: '30' }];
  services.recruit.openRecruitShowView([21006, 21001], ob);
  // By now the gate has gone, and the board behind it exists although its content is hidden.
  await advance(2200);
  expect(viewOf('RecruitEffectView')).toBeUndefined();
  const board = viewOf('RecruitGetView')!;
  await advance(1200);
  for (const name of ['惊雷', '铁卫']) {
    const hero = viewOf('RecruitResultPopView')!;
    // The heroes come in the order of the first argument, each while the board is still hidden.
    expect([hero.labName.text, board.grpBoard.visible]).toEqual([name, false]);
    await advance(2000);
    // The countdown text is empty at first and filled after two seconds. Since one view serves
    // both heroes, closing it has to empty the text again, or the second hero would begin with the
    // end of the first countdown.
    expect(hero.countTime.text).not.toBe('');
    hero.closeWidget();
    // the same view shows the next one
    expect(hero.countTime.text).toBe('');
    await advance(1200);
  }
  expect(viewOf('RecruitResultPopView')).toBeUndefined();
  expect([board.grpBoard.visible, board.grpCells.numChildren]).toEqual([true, 4]);
  // The board has no time limit of its own: after 20 seconds it is still the same object, and only
  // the button closes it.
  await advance(20_000);
  expect(viewOf('RecruitGetView')).toBe(board);
  tap(board.btnClose);
  await advance(100);
  expect(viewOf('RecruitGetView')).toBeUndefined();
  expect(role.parts.recruit.normal).toBe(0);
});

// The button to close stays hidden while awards are still being revealed, so a tap on the cells
// can only hurry them. Within 500 ms after it, each cell has its name and the button is there.
test('who taps while ten awards are revealed sees all of them at once', async () => {
  const { until } = await login(ready);
  await until(loadView('RecruitGetView'));
  const ob = Array.from({ length: 10 }, () => ({ k: 1001, v: '5' }));
  await openView('RecruitGetView', { ob, titleImg: '', isSort: false, desc: '' });
  await advance(600);
  const { btnClose, grpCells } = viewOf('RecruitGetView')!;
  expect(btnClose.visible).toBe(false);
  tap(grpCells);
  await advance(500);
  expect([btnClose.visible, grpCells.children.every((cell) => (cell as RecruitGetitem).labName.text)]).toEqual([true, true]);
});

// The scene changes while the icons on the board are still moving. An icon used again elsewhere
// must not bring along the offset it had at that moment.
test('who leaves for another scene while a draw is revealed finds icons in their places there', async () => {
  const { until } = await login(ready);
  await until(loadView('RecruitGetView'));
  const ob = [1001, 3001, 3002, 3006].map((k) => ({ k, v: '5' }));
  await openView('RecruitGetView', { ob, titleImg: '', isSort: false, desc: '' });
  await advance(500);
  App.SceneMgr.runScene(SceneId.HOME);
  await advance(1500);
  // Eight icons are twice as many as the board has shown, so those it gave back, if they are used
  // again, are among them.
  const places = Array.from({ length: 8 }, () => CommIcon.create()).map(({ x, y }) => [x, y]);
  expect(places).toEqual(places.map(() => [0, 0]));
});

// He is both the only award and the only new hero. His window comes first with the board hidden,
// and the board follows once he has been tapped away.
test('a new hero who comes alone is seen at once, and then on the board', async () => {
  const { until } = await login(ready);
  for (const name of ['RecruitGetView', 'RecruitResultPopView'] as const) await until(loadView(name));
  await openView('RecruitGetView', { ob: [{ k: 21006, v: '1' }], sp: [21006], titleImg: '', isSort: false, desc: '' });
  await advance(100);
  expect([viewOf('RecruitResultPopView')!.labName.text, viewOf('RecruitGetView')!.grpBoard.visible]).toEqual(['惊雷', false]);
  await advance(300);
  // a tap that was on its way before anybody could see him
  tap({ x: 300, y: 1000 });
  // The first tap falls about 400 ms after the opening and is ignored; the second, at about 1100
  // ms, closes him. The window therefore takes taps only after it has been visible for a while.
  await advance(700);
  expect(viewOf('RecruitResultPopView')).toBeDefined();
  tap({ x: 300, y: 1000 });
  await advance(700);
  expect([viewOf('RecruitResultPopView'), viewOf('RecruitGetView')!.grpBoard.visible]).toEqual([undefined, true]);
});

// Compares the fragment of a hero the player owns with fragment 3006, whose hero is missing. The
// first gets no words on the board, the second gets the item's description.
test('fragments say whom they bring while he is missing', async () => {
  const { until } = await login(ready);
  await until(loadView('RecruitGetView'));
  const [{ id }] = user.hero.heros;
  const { fragment } = HeroConfig.getHeroBaseConfig(id);
  // Reads the text before closing, since the view is gone afterwards. Each call uses a fresh
  // board, and the two awaits in the expectation run one after the other, so the boards never
  // overlap.
  const wordsOf = async (k: number) => {
    await openView('RecruitGetView', { ob: [{ k, v: 1 }], titleImg: '', isSort: false, desc: '' });
    await advance(1000);
    const { text } = viewOf('RecruitGetView')!.labDesc;
    closeView('RecruitGetView');
    return text;
  };
  expect([await wordsOf(fragment), await wordsOf(3006)]).toEqual(['', ItemConfig.getData(3006)!.desc]);
});

// If the gate left as soon as the hero's window opened, the page beneath would shine through while
// he is still coming in. It has to be there after 200 ms and gone after 700.
test('the gate stays until the new hero has covered it', async () => {
  const { until } = await login(ready);
  for (const name of ['RecruitEffectView', 'RecruitGetView', 'RecruitResultPopView'] as const) await until(loadView(name));
  services.recruit.openRecruitShowView([21006], [{ k: 21006, v: '1' }]);
  // The exact moment of his arrival isn't fixed, so time moves in steps of 50 ms; what follows is
  // measured from his appearance, accurate to one step.
  while (!viewOf('RecruitResultPopView')) await advance(50);
  await advance(200);
  expect(viewOf('RecruitEffectView')).toBeDefined();
  await advance(500);
  expect([viewOf('RecruitEffectView'), viewOf('RecruitResultPopView')]).toEqual([undefined, expect.anything()]);
});

// The board that leads on to the hero never finishes loading. The gate waits beyond 2000 ms but
// must have opened by 4000, or the player would be stuck behind it.
test('the gate opens although the new hero doesn\'t come', async () => {
  const { until } = await login(ready);
  await until(loadView('RecruitEffectView'));
  provideViews({ RecruitGetView: () => new Promise<never>(() => {}) });
  services.recruit.openRecruitShowView([21006], [{ k: 21006, v: '1' }]);
  await advance(2000);
  expect(viewOf('RecruitEffectView')).toBeDefined();
  await advance(2000);
  expect(viewOf('RecruitEffectView')).toBeUndefined();
});

// With the show skipped, the gate doesn't appear and all ten cells carry their names within 200
// ms.
test('who skips the show sees all awards at once', async () => {
  const { until } = await login({ ...ready, bag: { 1021: '10' } });
  await until(loadView('RecruitGetView'));
  await until(services.recruit.skipAnimation(1));
  await until(services.recruit.normalRecruit(10)!);
  await advance(200);
  expect(viewOf('RecruitEffectView')).toBeUndefined();
  const { children } = viewOf('RecruitGetView')!.grpCells;
  expect(children).toHaveLength(10);
  expect(children.every((cell) => (cell as unknown as { labName: { text: string } }).labName.text)).toBe(true);
  // what the board tells when it closes doesn't lie over the next one
  closeView('RecruitGetView');
  const told = newestLines()!;
  expect(told.visible).toBe(true);
  void openView('RecruitGetView', { ob: [{ k: 2, v: 1 }], titleImg: '', isSort: false, desc: '' });
  await advance(200);
  // Having no stage means that the lines were taken off the display, not merely hidden under the
  // new board.
  expect(told.stage).toBeUndefined();
});

// The choice of a camp has to return when the replay ends, even though its window was closed in
// the meantime.
test('a fight of the camp can be watched, and the choice comes back after it', async () => {
  const { until } = await login(ready);
  for (const name of VIEWS) await until(loadView(name));
  const { reportPlayer, recruit } = services;
  // Receives the callback that the service hands to the replay. Calling it later plays the end of
  // the fight without showing one.
  let ended = () => {};
  const watch = vi.spyOn(reportPlayer, 'fightLookVideo').mockImplementation(async (_video, done) => {
    ended = done!;
  });
  recruit.jumpToView();
  await advance(300);
  tap(viewOf('RecruitMainView')!.grpCamp);
  await advance(300);
  tap(viewOf('RecruitSelectCampPopView')!.btnShow);
  expect(watch).toHaveBeenCalledOnce();
  viewOf('RecruitSelectCampPopView')!.closeWidget();
  ended();
  await advance(700);
  expect(viewOf('RecruitSelectCampPopView')).toBeDefined();
});

// He joins before the result of the level is shown. He must stay away while that window is open,
// come within 100 ms after it closes, and hold up the next fight until he has gone himself.
test('who joins with a level is presented as soon as players have closed its result, and the next fight waits', async () => {
  const { role, until } = await login(ready);
  for (const name of ['BattleResultWinView', 'RecruitResultPopView', 'GetArticleView'] as const) await until(loadView(name));
  grant(role, [{ k: 21006, v: 1 }, { k: 2, v: 10_000 }]);
  pauseBegins();
  await until(openView('BattleResultWinView', {} as never));
  await advance(1000);
  expect(viewOf('RecruitResultPopView')).toBeUndefined();
  viewOf('BattleResultWinView')!.closeWidget();
  await advance(100);
  expect(viewOf('RecruitResultPopView')!.labName.text).toBe('惊雷');
  // The spy counts calls and still runs the real update, so the battle can go on normally once he
  // has left.
  const fights = vi.spyOn(services.battle.battleRoundMgr, 'update');
  await advance(1000);
  expect(fights).not.toHaveBeenCalled();
  closeView('RecruitResultPopView');
  await advance(1000);
  expect(fights).toHaveBeenCalled();
});

// showAward ends in a window and showItems in lines, and the hero may join before or after either
// is called. In each case he comes first, the awards follow when he closes, and he isn't
// introduced again.
test.each([
  ['showAward', false], ['showItems', false], ['showItems', true],
] as const)('whoever is claimed in a window shows himself at once, then all awards are told: %s, joined before: %s', async (tells, isBefore) => {
  const { role, until } = await login(ready);
  for (const name of ['RecruitResultPopView', 'GetArticleView', 'BagView'] as const) await until(loadView(name));
  await until(openView('BagView'));
  const awards = [{ k: 21007, v: 1 }, { k: 1002, v: 5 }, { k: 1001, v: 5 }];
  // Lines may exist already, so the test compares with these instead of expecting none.
  const before = newestLines();
  if (isBefore) grant(role, awards);
  await advance(50);
  ItemUtils[tells](awards);
  if (!isBefore) grant(role, awards);
  await advance(500);
  expect([viewOf('RecruitResultPopView')!.labName.text, viewOf('GetArticleView'), newestLines()]).toEqual(['黑鹰', undefined, before]);
  closeView('RecruitResultPopView');
  await advance(500);
  if (tells === 'showAward') expect(viewOf('GetArticleView')!.award).toEqual(awards);
  else expect(newestLines()).not.toBe(before);
  // Closing the windows gives a second introduction its chance; three seconds without one show
  // that he was counted as seen.
  for (const name of ['GetArticleView', 'BagView'] as const) closeView(name);
  await advance(3000);
  expect(viewOf('RecruitResultPopView')).toBeUndefined();
});

// Hero 21007 joins while the bag is open and has to wait; 21006 joins on the hero page and is
// chosen there. After leaving, only 21007 is presented, since the player has already met the other
// by choosing him.
test.each([
  ['HeroMainView', (): void => services.hero.setCurHeroId(21006)],
  ['HeroEmbattleView', (): void => void user.hero.heroFight(1, 21006)],
] as const)('nobody new covers %s, and only who was chosen there needs no introduction', async (name, choose) => {
  const { role, until } = await login(ready);
  for (const view of ['RecruitResultPopView', name, 'BagView'] as const) await until(loadView(view));
  await until(openView('BagView'));
  grant(role, [{ k: 21007, v: 1 }]);
  await advance(2000);
  closeView('BagView');
  await until(openView(name));
  // this one comes while they choose
  grant(role, [{ k: 21006, v: 1 }]);
  await advance(1000);
  choose();
  await advance(1000);
  expect(viewOf('RecruitResultPopView')).toBeUndefined();
  closeView(name);
  pauseBegins();
  await advance(3000);
  expect(viewOf('RecruitResultPopView')!.labName.text).toBe('黑鹰');
  // Closing the first would let a second one follow, so the wait after it shows that 21006 is no
  // longer in line.
  closeView('RecruitResultPopView');
  await advance(3000);
  expect(viewOf('RecruitResultPopView')).toBeUndefined();
});

// Tries awards that arrive 20 ms after the hero's window was requested, while it is barely open,
// and after 900 ms, when it has long been visible. Both times they have to wait for it to close
// and then come within 100 ms.
test('awards wait until whoever is presenting himself has gone, even if he goes at once', async () => {
  const { until } = await login(ready);
  for (const name of ['RecruitResultPopView', 'GetArticleView'] as const) await until(loadView(name));
  for (const ms of [20, 900]) {
    // Not awaited, because the short case needs the awards to arrive while the window may still be
    // opening.
    void openView('RecruitResultPopView', { sp: [21007], isSort: false });
    await advance(ms);
    ItemUtils.showAward([{ k: 1001, v: 5 }, { k: 1002, v: 5 }, { k: 1003, v: 5 }]);
    await advance(100);
    expect([viewOf('RecruitResultPopView') !== undefined, viewOf('GetArticleView')]).toEqual([true, undefined]);
    closeView('RecruitResultPopView');
    await advance(100);
    expect(viewOf('GetArticleView')).toBeDefined();
    closeView('GetArticleView');
    await advance(500);
  }
});

// The awards are held back behind the hero when the scene changes and takes his window away. They
// must not be lost with it: they are told once in lines, and their own window doesn't open.
test('who changes the scene while somebody new presents himself still reads what has come with him', async () => {
  const { until } = await login(ready);
  for (const name of ['RecruitResultPopView', 'GetArticleView'] as const) await until(loadView(name));
  const told = floatedAwards();
  ItemUtils.showAward([{ k: 21007, v: 1 }, { k: 1001, v: 5 }, { k: 1002, v: 5 }]);
  await advance(500);
  expect([viewOf('RecruitResultPopView') !== undefined, told.mock.calls]).toEqual([true, []]);
  App.SceneMgr.runScene(SceneId.HOME);
  await advance(500);
  expect([told.mock.calls.length, viewOf('GetArticleView')]).toEqual([1, undefined]);
});

// Two results are opened in a row, so the second has to wait for the first or replace it. After
// the change of scene both are told, in their order.
test('results whose windows a change of scene takes away are read in lines, once', async () => {
  const { until } = await login({ ...ready, recruit: { knows: 1, skip: 1 } });
  await until(loadView('RecruitGetView'));
  const told = floatedAwards();
  for (const k of [1001, 1002]) services.recruit.openRecruitShowView([], [{ k, v: 5 }]);
  await advance(500);
  App.SceneMgr.runScene(SceneId.HOME);
  await advance(500);
  // Closing the board once more must not tell its awards a second time.
  closeView('RecruitGetView');
  // Flattening by two levels goes through calls and arguments down to the single awards, so a
  // repeated one would show up as an extra entry.
  expect([isShown('RecruitGetView'), told.mock.calls.flat(2).map(({ k }) => k)]).toEqual([false, [1001, 1002]]);
});
