/*
 * Plays through the hero screens as a player would: a test logs in with chosen heroes and goods,
 * taps on places of the stage, moves the clock by hand and looks at what has come of it. What the
 * client believes is read from user.hero, services.hero and the open windows, what has really been
 * paid and gained from role.parts. With world.faults replies can be made late or refused, and this
 * is set after the screen has opened so that the login isn't held up. Many tests turn on
 * milliseconds: the waits between taps, together with the delay of the replies, decide which taps
 * may count.
 */
import { expect, test, vi } from 'vitest';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { HeroAttrId, HeroViewTab } from '../../core/kinds/heroKinds.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { resources } from '../../engine/resources/resources.ts';
import { advance, lift, move, press, resizeWindow, rowsIn, tap, until } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import type { GameInnerTabPrefab } from '../../ui/tabs/GameInnerTabPrefab.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { drill } from '../../../standin/drill.ts';
import { grant } from '../../../standin/game/bag.ts';
import { login } from '../../../standin/login.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { levelCoins } from './GrowthReds.ts';
import type { HeroMainView } from './HeroMainView.ts';
import type { HeroUpGradeView } from './pages/HeroUpGradeView.ts';

const { GRADE, STAR, BREAK, DEGREE } = HeroViewTab;
const ALL_CAMPS = 10;

/** Level and stars on the first head of the strip. */
const firstHead = ({ grpHero }: HeroMainView) => {
  // Collects texts depth first, in the order of the children. A part without a text adds an empty
  // list, which flat() removes, while an empty text would stay and take up a position.
  const textsIn = (part: any): string[] => [part.text ?? [], ...(part.children ?? []).map(textsIn)].flat();
  return textsIn(rowsIn(grpHero)[0]).slice(0, 2);
};

async function openHeroes(parts: Record<string, object>, id = 0, page = 0) {
  // The given parts are spread last, so a test that brings its own levels replaces the default
  // ones.
  const game = await login({ levels: { passed: 100 }, ...parts });
  // The windows are loaded beforehand. Whether one of them shows later then depends on what the
  // game does and not on how long loading takes.
  await Promise.all(['HeroMainView', 'HeroStarResultPopView', 'HeroBreakResultPopView', 'HeroDegreeResultPopView'].map(
    (name) => loadView(name as 'HeroMainView'),
  ));
  services.hero.jumpToView(id, page);
  await advance(1000);
  return { ...game, view: viewOf('HeroMainView')! };
}

/**
 * A fixed point of the stage. A tap there hits whatever lies on top at that moment, be it the
 * button, a window above it or what surrounds the window.
 */
const middleOf = (part: DisplayObject) => part.toStage(part.width / 2, part.height / 2);
const buttons = ({ grpBtn }: GameInnerTabPrefab) => grpBtn.children;
const pageOf = <Skin>(view: HeroMainView, page: number) => view.getTransaction().getFragment(page) as unknown as Skin;

test('three heroes and two places for more; a tap on a hero shows him, a locked page stays closed', async () => {
  const list = [21002, 22002, 23002].map((id) => ({ id, lv: 1, star: 0, awk: 0, adv: 0, an: 0 }));
  const { view } = await openHeroes({ heroes: { list, formation: { 3: 22002 } } }, 0, BREAK);
  // 22002 leads since he is the one who fights, and 23002 comes before 21002 although the list
  // names them the other way round. The two undefined entries are the places for more.
  expect(services.hero.heroListData.map(({ hero }) => hero?.id)).toEqual([22002, 23002, 21002, undefined, undefined]);
  // below his last star a hero can't break: the page that was asked for waits for them
  expect([services.hero.curHeroId, view.tabView.currentId]).toEqual([22002, BREAK]);
  // who stands beside him is there before he is asked for
  const isLoaded = ({ skin }: { skin: number }) => resources.get(TableReader.row('skin_base', skin)!.bodypic) !== undefined;
  // 23002 is the next one in the strip and is loaded ahead; 21002 stands two places away and
  // isn't.
  expect([23002, 21002].map((id) => isLoaded(user.hero.getHero(id)!))).toEqual([true, false]);
  tap(buttons(view.tabView)[STAR]);
  await advance(100);
  expect(view.tabView.currentId).toBe(STAR);
  EventMgr.inst.event(GameEvent.HERO_ITEM_TAP, { id: 21002 });
  await advance(100);
  expect(view.labName.text).toBe('烈火');
  expect(services.hero.isBattleRed).toBe(true);
  // a window that grows has room for a larger figure
  const [figure] = view.grpAnimator.children;
  const { scaleX, y } = figure;
  resizeWindow(720, 1560);
  await advance(100);
  expect([figure.scaleX > scaleX, figure.y > y]).toEqual([true, true]);
  view.closeWidget();
  // Closing clears the current choice, so the 21002 found again below has to come from a memory
  // that outlasts the window.
  expect([services.hero.curHeroId, services.hero.curIndex]).toEqual([0, 0]);
  // who has fetched something for a hero comes back to them
  services.hero.jumpToView();
  expect(services.hero.curHeroId).toBe(21002);
});

test('who turns from a hero with all stars to one without finds the same page, which waits for his stars', async () => {
  // Pairs of id and stars: 21002 has all ten stars, 22002 only two, which is too few for the page
  // that both are shown on.
  const list = [[21002, 10], [22002, 2]].map(([id, star]) => ({ id, lv: 50, star, awk: 0, adv: 0, an: 0 }));
  const { view } = await openHeroes({ heroes: { list, formation: { 1: 21002, 2: 22002 } } }, 21002, DEGREE);
  EventMgr.inst.event(GameEvent.HERO_ITEM_TAP, { id: 22002 });
  await advance(100);
  expect([services.hero.curHeroId, view.tabView.currentId]).toEqual([22002, DEGREE]);
  // The spy sits on the call below the service: services.hero.upDegree may be called for this
  // hero, but has to return without passing the request on.
  const asked = vi.spyOn(user.hero, 'upDegree');
  await services.hero.upDegree();
  expect(asked).not.toHaveBeenCalled();
});

test('heroes keep their places in the strip while one of them is raised above the next', async () => {
  const list = [21002, 22002, 23002].map((id) => ({ id, lv: 1, star: 0, awk: 0, adv: 0, an: 0 }));
  // Item 2 in the bag is the gold that levels are paid with. 21002 begins last in the strip, so
  // that ten levels would carry him past 23002 if the strip were sorted at once.
  const { until: done } = await openHeroes({ heroes: { list, formation: { 3: 22002 } }, bag: { 2: '9000000' } }, 21002);
  // Places without a hero have no id; the empty list makes flatMap drop them.
  const shown = () => rowsIn(viewOf('HeroMainView')!.grpHero).flatMap(({ data }) => (data as { id?: number }).id ?? []);
  await done(services.hero.upGrade(10));
  await advance(500);
  expect(shown()).toEqual([22002, 23002, 21002]);
  closeView('HeroMainView');
  services.hero.jumpToView(21002);
  await advance(1000);
  // Only the strip that is opened anew has the order by strength: 21002 with level 11 now comes
  // before 23002 with level 1.
  expect(shown()).toEqual([22002, 21002, 23002]);
});

test('whoever closes a window by a tap on a hero below it chooses him with the next one', async () => {
  const list = [21002, 22002].map((id) => ({ id, lv: 1, star: 0, awk: 0, adv: 0, an: 0 }));
  // This until comes with the login and hides the imported one of the same name.
  const { until, view } = await openHeroes({ heroes: { list, formation: { 1: 21002, 2: 22002 } } }, 21002);
  await until(openView('HeroAttrPopView'));
  await advance(1000);
  const place = middleOf(rowsIn(view.grpHero)[1] as unknown as DisplayObject);
  const chosen = [];
  // The first tap meets the open window and closes it, which leaves 21002 chosen. The second one,
  // at the same place 500 ms later, reaches the head of 22002.
  for (let taps = 0; taps < 2; taps++) {
    tap(place);
    await advance(500);
    chosen.push(services.hero.curHeroId);
  }
  expect(chosen).toEqual([21002, 22002]);
});

test('whoever closes a window by a tap beside it, and taps on there, buys no levels', async () => {
  const list = [{ id: 21002, lv: 1, star: 0, awk: 0, adv: 0, an: 0 }];
  const { until, view } = await openHeroes({ heroes: { list, formation: { 1: 21002 } }, bag: { 2: '900000000' } }, 21002);
  const place = middleOf(pageOf<Skins.HeroUpGradeSkin>(view, GRADE).btnUpHundred);
  await until(openView('HeroAttrPopView'));
  await advance(1000);
  // Three taps at 0, 600 and 1200 ms. The first closes the window, the second still counts as
  // tapping on and buys nothing, the third buys a hundred levels: 1 + 100 = 101.
  for (const [ms, level] of [[600, 1], [600, 1], [500, 101]]) {
    tap(place);
    await advance(ms);
    expect([viewOf('HeroAttrPopView'), user.hero.getHero(21002)!.lv]).toEqual([undefined, level]);
  }
});

test('whoever taps once more for a hundred levels as they come buys no further ones at the price that comes with them', async () => {
  const list = [{ id: 21002, lv: 1, star: 0, awk: 0, adv: 0, an: 0 }];
  const { world, view } = await openHeroes({ heroes: { list, formation: { 1: 21002 } }, bag: { 2: '900000000000' } }, 21002);
  const place = middleOf(pageOf<Skins.HeroUpGradeSkin>(view, GRADE).btnUpHundred);
  await advance(1000);
  world.faults.late = 600;
  // The taps come at 0, 780, 1560 and 2340 ms. The levels of the first are there when it is
  // checked at 780 ms. The second and third buy nothing, as each follows too closely; the fourth
  // counts again, 101 + 100 = 201.
  for (const level of [101, 101, 101, 201]) {
    tap(place);
    await advance(780);
    expect(user.hero.getHero(21002)!.lv).toBe(level);
  }
});

test('while a hundred levels are on their way, ten are not bought at the price that comes after them', async () => {
  const list = [{ id: 21002, lv: 1, star: 0, awk: 0, adv: 0, an: 0 }];
  const { world, view } = await openHeroes({ heroes: { list, formation: { 1: 21002 } }, bag: { 2: '900000000' } }, 21002);
  const { btnUpHundred, btnUpTen } = pageOf<Skins.HeroUpGradeSkin>(view, GRADE);
  await advance(1000);
  world.faults.late = 2000;
  // The tap for ten levels comes 700 ms after the one for a hundred, while that reply still needs
  // 1300 ms.
  for (const button of [btnUpHundred, btnUpTen]) {
    tap(button);
    await advance(700);
  }
  await advance(4000);
  // 1 + 100 = 101. With 111 the ten would have been bought too, at a price nobody had seen when
  // they tapped.
  expect(user.hero.getHero(21002)!.lv).toBe(101);
});

test('the levels of one hero hold up nobody else\'s', async () => {
  const list = [21002, 22002].map((id) => ({ id, lv: 1, star: 0, awk: 0, adv: 0, an: 0 }));
  const { world, view } = await openHeroes({ heroes: { list, formation: { 1: 21002, 2: 22002 } }, bag: { 2: '900000000' } }, 21002);
  const place = middleOf(pageOf<Skins.HeroUpGradeSkin>(view, GRADE).btnUpHundred);
  await advance(1000);
  world.faults.late = 600;
  tap(place);
  await advance(500);
  // The hero is changed at 500 ms, 100 ms before the reply for the first one is due. The same
  // button is then tapped for the second at 900 ms, so a wait that belonged to the button and not
  // to the hero would swallow this tap.
  tap(middleOf(rowsIn(view.grpHero)[1] as unknown as DisplayObject));
  await advance(400);
  tap(place);
  await advance(1000);
  expect([21002, 22002].map((id) => user.hero.getHero(id)!.lv)).toEqual([101, 101]);
});

test('levels, stars and breaks are paid, felt at once, and celebrated', async () => {
  const list = [{ id: 21002, lv: 1, star: 9, awk: 1, adv: 0, an: 0 }];
  const { world, role, view } = await openHeroes(
    { heroes: { list, formation: { 1: 21002 } }, bag: { 2: '30000', 3002: '140', 1011: '20' } }, 21002,
  );
  // The same object is read again after the levels, so this test also relies on heroes being
  // updated in place. The power is a plain number and keeps its old value.
  const hero = user.hero.getHero(21002)!;
  const before = hero.selfPower;
  tap(pageOf<Skins.HeroUpGradeSkin>(view, GRADE).btnUpTen);
  await advance(300);
  expect([hero.lv, Number(role.parts.bag[2]) < 30000, hero.selfPower > before]).toEqual([11, true, true]);
  // The label rounds the power up, so a comparison with the bare number would fail on fractions.
  expect(view.labPower.text).toBe(String(Math.ceil(hero.selfPower)));

  view.selectView(STAR);
  await advance(300);
  tap(pageOf<Skins.HeroUpStarSkin>(view, STAR).btnUp);
  await advance(300);
  expect(firstHead(view)).toEqual(['11', '10']);
  const star = viewOf('HeroStarResultPopView')!;
  expect([star.labBStar.text, star.labStar.text]).toEqual(['9 星', '10 星']);
  expect(star.labAttack.text).not.toBe(star.labBAttack.text);
  star.closeWidget();

  view.selectView(BREAK);
  await advance(100);
  // a refusal leaves the costs alive
  world.faults.refuse.set(3454, 1302);
  // The break has to fail with the very state that was set for it, and not for some other reason.
  await expect(until(services.hero.break())).rejects.toMatchObject({ head: { state: 1302 } });
  // A flag left standing after the refusal would say that a break is still being played, though
  // nothing has happened.
  expect(services.hero.isPlayBreakingTween).toBe(false);
  world.faults.refuse.clear();
  await until(services.hero.break());
  // The reply alone doesn't open the result. The window follows within the next 700 ms, after the
  // costs have had their moment.
  expect(viewOf('HeroBreakResultPopView')).toBe(undefined);
  await advance(700);
  const result = viewOf('HeroBreakResultPopView')!;
  expect([result.labBBreak.text, result.labBreak.text, result.grpTalent.visible]).toEqual(['突破+1', '突破+2', true]);
});

// In both rows the second tap comes after the reply is due: at 150 ms against 60, and at 1200 ms
// against 600. Waiting for the reply is therefore not enough to hold it back.
test.each([[60, 150], [600, 1200]])('with a reply after %i ms, two taps %i ms apart buy one break', async (late, pause) => {
  const list = [{ id: 21002, lv: 50, star: 10, awk: 0, adv: 1, an: 3 }];
  const { world, role, view } = await openHeroes({ heroes: { list, formation: { 1: 21002 } }, bag: { 3002: '900', 1011: '900' } }, 21002);
  view.selectView(BREAK);
  await advance(1000);
  world.faults.late = late;
  const place = middleOf(pageOf<Skins.HeroBreakSkin>(view, BREAK).btnBreak);
  for (const wait of [pause, 2000]) {
    tap(place);
    await advance(wait);
  }
  // The count is taken from what the game has stored, so a second break would show even if the
  // client had hidden it. The goods in the bag would have allowed one.
  expect([role.parts.heroes.list[0].awk, viewOf('HeroBreakResultPopView') !== undefined]).toEqual([1, true]);
});

// The rows cover replies that come before the next tap and replies that are still out when several
// more taps have followed. With 3000 and 300 all five taps are made before the first reply.
test.each([[60, 300], [600, 300], [600, 1150], [3000, 300]])(
  'with replies after %i ms, each of the taps %i ms apart is a step towards the degree, and one too many none towards the next',
  async (late, pause) => {
    const list = [{ id: 21002, lv: 50, star: 10, awk: 0, adv: 1, an: 3 }];
    const { world, role, view } = await openHeroes({ heroes: { list, formation: { 1: 21002 } }, bag: { 3002: '900', 1012: '900' } }, 21002, DEGREE);
    world.faults.late = late;
    const place = middleOf(pageOf<Skins.HeroDegreeSkin>(view, DEGREE).btnDegree);
    // Openings are counted by the calls, since a look at the open window couldn't tell one opening
    // from two.
    const open = vi.spyOn(App.ViewMgr, 'open');
    for (let taps = 0; taps < 5; taps++) {
      tap(place);
      await advance(pause);
    }
    await advance(late + 1000);
    const [{ adv, an }] = role.parts.heroes.list;
    // Seven steps make a degree. He begins with degree 1 and 3 steps, so four taps bring 3 + 4 =
    // 7, which is degree 2 with 0 steps. The fifth tap adds nothing, or the second value would be
    // 1.
    expect([adv, an, open.mock.calls.filter(([{ name }]) => name === 'HeroDegreeResultPopView').length]).toEqual([2, 0, 1]);
  },
);

test('quick taps with material for one step take one, and nobody reads why the others didn\'t; who taps again does', async () => {
  const list = [{ id: 21002, lv: 50, star: 10, awk: 0, adv: 1, an: 3 }];
  const { role, view } = await openHeroes({ heroes: { list, formation: { 1: 21002 } }, bag: { 3002: '6', 1012: '5' } }, 21002, DEGREE);
  const tips = vi.spyOn(ToastUtils, 'getToastTip');
  const place = middleOf(pageOf<Skins.HeroDegreeSkin>(view, DEGREE).btnDegree);
  const told = [];
  // The taps come at 0, 250, 500 and 1500 ms, and told holds the running number of tips after
  // each. The two quick ones stay silent; the one after a second's pause gets its answer.
  for (const wait of [250, 250, 1000, 250]) {
    tap(place);
    await advance(wait);
    told.push(tips.mock.calls.length);
  }
  expect([role.parts.heroes.list[0].an, told]).toEqual([4, [0, 0, 0, 1]]);
});

test('each tap for a level raises the hero who showed then, however late the replies are', async () => {
  const list = [21001, 21002].map((id) => ({ id, lv: 10, star: 0, awk: 0, adv: 0, an: 0 }));
  const { world, role, view } = await openHeroes({ heroes: { list, formation: { 1: 21001, 2: 21002 } }, bag: { 2: '99999999' } }, 21001);
  // With 3000 ms for a reply none is back before the last of the six taps, so each request has to
  // carry the id of the hero who showed when it was made.
  world.faults.late = 3000;
  const { btnUp } = pageOf<HeroUpGradeView>(view, GRADE);
  for (const [id, taps] of [[21001, 4], [21002, 2]] as const) {
    services.hero.setCurHeroId(id);
    await advance(1000);
    for (let left = taps; left; left--) {
      tap(middleOf(btnUp));
      await advance(300);
    }
  }
  await advance(8000);
  // Four taps make 10 + 4 = 14 and two make 10 + 2 = 12. The client's own 21001 must have his
  // levels as well, although he no longer shows.
  expect([role.parts.heroes.list.map(({ lv }: { lv: number }) => lv), user.hero.getHero(21001)!.lv]).toEqual([[14, 12], 14]);
});

test('quick taps with gold for one level buy one, and nobody reads why the others didn\'t; who taps again learns where there is more', async () => {
  const list = [{ id: 21001, lv: 10, star: 0, awk: 0, adv: 0, an: 0 }];
  const { world, role, view } = await openHeroes({ heroes: { list, formation: { 1: 21001 } }, bag: { 2: '0' } }, 21001);
  // The price depends on the hero's level, so it can be granted only after the login has brought
  // him. It is exactly the gold for one level.
  grant(role, [{ k: 2, v: levelCoins(user.hero.getHero(21001)!, 1) }]);
  await advance(500);
  const tips = vi.fn();
  EventMgr.inst.on('SHOW_TIPS', tips);
  world.faults.late = 600;
  const { btnUp } = pageOf<HeroUpGradeView>(view, GRADE);
  // Taps at 0, 150 and 300 ms all come before the reply, which is due after 600. The long last
  // wait lets the level arrive and sets the next tap clearly apart from these.
  for (const wait of [150, 150, 3000]) {
    tap(middleOf(btnUp));
    await advance(wait);
  }
  expect([tips.mock.calls, user.hero.getHero(21001)!.lv, viewOf('BagItemDetailView')]).toEqual([[], 11, undefined]);
  // Now the gold is spent and no other tap is near, so this one leads to the window that tells
  // where to find more.
  tap(btnUp);
  await until(loadView('BagItemDetailView'));
  await advance(300);
  expect(viewOf('BagItemDetailView')).toBeDefined();
});

test('who waits for one hero goes on with the next: each is broken once, and celebrated only where he still shows', async () => {
  const list = [21001, 21002].map((id) => ({ id, lv: 50, star: 10, awk: 0, adv: 0, an: 0 }));
  const { world, role, view } = await openHeroes({ heroes: { list, formation: { 1: 21001, 2: 21002 } }, bag: { 1011: '900', 3001: '900', 3002: '900' } }, 21001, BREAK);
  world.faults.late = 3000;
  const celebrated = () => viewOf('HeroBreakResultPopView')?.labName.text;
  // The taps come at 700, 1400, 2100 and 2800 ms, two for each hero. The first reply is due at
  // 3700 ms, so the second tap on either hero meets a break that is still on its way.
  for (const id of [21001, 21002, 21001, 21002]) {
    EventMgr.inst.event(GameEvent.HERO_ITEM_TAP, { id });
    await advance(700);
    tap(pageOf<Skins.HeroBreakSkin>(view, BREAK).btnBreak);
  }
  await advance(1000);
  // About 3800 ms have passed: 21001 has his break, but 22002's colleague 21002 is the one who
  // shows. No window opens; a short message with the name of 21001 takes its place.
  expect([user.hero.getHero(21001)!.awk, celebrated()]).toEqual([1, undefined]);
  expect(ToastUtils.contentList.at(-1)?.text).toContain(HeroConfig.getHeroBaseConfig(21001).name);
  await advance(4500);
  expect(celebrated()).toBe(HeroConfig.getHeroBaseConfig(21002).name);
  const breaks = () => role.parts.heroes.list.map(({ awk }: { awk: number }) => awk);
  // One break each, although both were tapped twice and the goods would have paid for more.
  expect(breaks()).toEqual([1, 1]);
  // nothing opens over what players do who have left
  viewOf('HeroBreakResultPopView')!.closeWidget();
  await advance(1000);
  tap(pageOf<Skins.HeroBreakSkin>(view, BREAK).btnBreak);
  await advance(500);
  view.closeWidget();
  await advance(4000);
  // The screen was left 500 ms after the tap, long before the reply. The break itself still counts
  // for 21002, 1 + 1 = 2, but no window appears.
  expect([breaks(), celebrated()]).toEqual([[1, 2], undefined]);
});

// The formation opens 300 ms after the tap. A reply after 1500 ms finds it open already; with 0 ms
// the reply is in first and the celebration would still be to come.
test.each([1500, 0])('who has opened the formation meanwhile goes on there, also when the reply takes %i ms; then the page offers the next break', async (late) => {
  const list = [{ id: 21001, lv: 50, star: 10, awk: 0, adv: 0, an: 0 }];
  const { world, role, view } = await openHeroes({ heroes: { list, formation: { 1: 21001 } }, bag: { 1011: '900', 3001: '900' } }, 21001, BREAK);
  await loadView('HeroEmbattleView');
  const { btnBreak } = pageOf<Skins.HeroBreakSkin>(view, BREAK);
  world.faults.late = late;
  tap(btnBreak);
  await advance(300);
  tap({ x: 360, y: 5 });
  // Nobody waits for the opening here, so that it runs alongside the break in the time that is
  // advanced next.
  void openView('HeroEmbattleView');
  await advance(4000);
  expect([role.parts.heroes.list[0].awk, viewOf('HeroBreakResultPopView')]).toEqual([1, undefined]);
  closeView('HeroEmbattleView');
  await advance(1000);
  tap(btnBreak);
  await advance(4000);
  // With the formation closed the same button works again and the result shows: nothing may be
  // left over from the break that went uncelebrated.
  expect([role.parts.heroes.list[0].awk, viewOf('HeroBreakResultPopView')]).toEqual([2, expect.anything()]);
});

test('a level that comes late is celebrated at the hero who has gained it, not at the one shown by then', async () => {
  const list = [21001, 21002].map((id) => ({ id, lv: 1, star: 0, awk: 0, adv: 0, an: 0 }));
  const { world, view } = await openHeroes({ heroes: { list, formation: { 1: 21001, 2: 21002 } }, bag: { 2: '30000' } }, 21001);
  world.faults.late = 500;
  // In the first round the event names the hero who shows anyway, so nothing changes. In the
  // second it turns to 21002 while the level of 21001 is on its way.
  for (const shown of [21001, 21002]) {
    tap(pageOf<Skins.HeroUpGradeSkin>(view, GRADE).btnUp);
    EventMgr.inst.event(GameEvent.HERO_ITEM_TAP, { id: shown });
    let largest = 1;
    // The power swells only for a moment, so its scale is sampled in steps of 50 ms and the
    // largest value kept. One look at the end could miss it.
    for (let ms = 0; ms < 1000; ms += 50) {
      await advance(50);
      largest = Math.max(largest, view.grpPower.scaleX);
    }
    expect([user.hero.getHero(21001)!.lv, largest > 1]).toEqual(shown === 21001 ? [2, true] : [3, false]);
  }
});

test('the light of a new level goes with the hero who has gained it', async () => {
  const list = [21001, 21002].map((id) => ({ id, lv: 1, star: 0, awk: 0, adv: 0, an: 0 }));
  const { view } = await openHeroes({ heroes: { list, formation: { 1: 21001, 2: 21002 } }, bag: { 2: '30000' } }, 21001);
  tap(pageOf<Skins.HeroUpGradeSkin>(view, GRADE).btnUp);
  await advance(100);
  expect(view.grpUpEff.numChildren).toBe(1);
  EventMgr.inst.event(GameEvent.HERO_ITEM_TAP, { id: 21002 });
  await advance(50);
  // The light is taken away at the change of hero, not left to burn out above the next one.
  expect(view.grpUpEff.numChildren).toBe(0);
});

test('what a hero is worth follows the formation while his pages show', async () => {
  const list = [21001, 21002, 22001].map((id) => ({ id, lv: 30, star: 0, awk: 0, adv: 0, an: 0 }));
  const { view } = await openHeroes({ heroes: { list, formation: { 1: 21001 } } }, 21001);
  const { labHp } = pageOf<Skins.HeroUpGradeSkin>(view, GRADE);
  const hp = () => user.hero.getHero(21001)!.getAttrValue(HeroAttrId.Hp);
  const before = [labHp.text, hp()];
  await until(user.hero.heroOneFight(ALL_CAMPS));
  await advance(400);
  // Makes sure that the new formation has changed the value at all; otherwise an old text would
  // pass the check below.
  expect(hp()).not.toBe(before[1]);
  expect(labHp.text).toContain(BigNumUtils.format(hp()));
});

test.each([['turns to them', false], ['stays for who is back there', true]])('the page of a hero whom better ones have replaced %s', async (_, isBack) => {
  // 21001 alone has level 1 and the other five have 60, so a formation of the best leaves him out.
  const list = [21001, 21002, 22001, 22002, 23001, 23002].map((id, index) => ({ id, lv: index ? 60 : 1, star: 0, awk: 0, adv: 0, an: 0 }));
  await openHeroes({ heroes: { list, formation: { 1: 21001 } } }, 21001);
  await until(openView('HeroEmbattleView'));
  const reply = services.hero.heroOneFight();
  // The formation is closed while the request is still out, so the player is back at the page of
  // 21001 when the reply comes.
  if (isBack) closeView('HeroEmbattleView');
  await until(reply);
  // 21001 no longer fights in either case. Without going back the page has turned to somebody who
  // does; with it the page stays with a hero who doesn't.
  expect([21001, services.hero.curHeroId].map((id) => user.hero.isFightById(id))).toEqual([false, !isBack]);
});

test('one tap puts who takes the fire in front; only who fights has a dot for gold', async () => {
  // a truck and a gun are the strongest, a heavy tank comes last
  const list = [22003, 21003, 22002, 21001, 21004, 21002].map((id, index) => ({ id, lv: 60 - 5 * index, star: 0, awk: 0, adv: 0, an: 0 }));
  const { role } = await openHeroes({ levels: { passed: 9 }, bag: { 2: '9999999' }, heroes: { list, formation: { 5: 22003 } } }, 22003);
  await until(user.hero.heroOneFight(ALL_CAMPS));
  const { formation } = role.parts.heroes;
  // Places 1 and 3 are the ones in front. 21001 with level 45 and 21004 with level 40 get them,
  // although the levels 60, 55 and 50 are higher. The two may stand either way round, hence the
  // sorting.
  expect([formation[1], formation[3]].toSorted()).toEqual([21001, 21004]);
  const reds = services.hero.heroListData.map(({ hero, isRed }) => hero && isRed);
  // Five heroes fight and have the dot. The sixth has none, although there is gold in plenty.
  expect(reds.slice(0, 6)).toEqual([true, true, true, true, true, false]);
});

test('seven steps make a degree; the one that raises the quality rebuilds the army first', async () => {
  const list = [{ id: 21002, lv: 50, star: 10, awk: 0, adv: 1, an: 5 }];
  await openHeroes({ heroes: { list, formation: { 1: 21002 } }, bag: { 3002: '100', 1012: '100' } }, 21002, DEGREE);
  const hero = user.hero.getHero(21002)!;
  const heard: string[] = [];
  for (const name of [GameEvent.HERO_DEGREE_ACTIVE, GameEvent.BATTLE_FORMATION_RESET, GameEvent.HEROBDEGREE_PLAY_TWEEN]) {
    EventMgr.inst.on(name, () => heard.push(name), heard);
  }
  await until(services.hero.upDegree());
  // splice(0) hands over what has been heard and empties the list, so the check after the second
  // step sees the events of that step alone. Here 5 + 1 = 6 steps, and the degree stays 1.
  expect([hero.adv, hero.an, hero.quality, heard.splice(0)]).toEqual([1, 6, 4, [GameEvent.HERO_DEGREE_ACTIVE]]);
  await advance(700);
  await until(services.hero.upDegree());
  expect([hero.adv, hero.an, hero.quality]).toEqual([2, 0, 5]);
  // The order counts: the army is reset before the celebration starts. The event of an ordinary
  // step must not come along with it.
  expect(heard).toEqual([GameEvent.BATTLE_FORMATION_RESET, GameEvent.HEROBDEGREE_PLAY_TWEEN]);
  await advance(700);
  expect(viewOf('HeroDegreeResultPopView')!.labDegree.text).toBe('2 阶');
});

test('who lacks gold has the step done with what the manuals in their bag bring, and reads where to find some if there are none', async () => {
  const { role } = await openHeroes({ bag: { 2: '0' } }, 21001);
  for (const name of ['BagBoxQuickUseView', 'BagItemDetailView'] as const) await until(loadView(name));
  // Neither gold nor manuals are there, so the call buys nothing and leads to the window that
  // tells where to find some.
  await until(services.hero.upGrade(1));
  await advance(500);
  expect([viewOf('BagBoxQuickUseView'), viewOf('BagItemDetailView')]).toEqual([undefined, expect.anything()]);
  closeView('BagItemDetailView');
  const { btnUp } = viewOf('HeroMainView')!.getTransaction().getFragment(0) as HeroUpGradeView;
  expect(btnUp.isOff).toBe(true);
  grant(role, [{ k: 1002, v: 3 }]);
  await advance(500);
  expect(btnUp.isOff).toBe(false);
  // There is still no gold, but three manuals now. The call opens the window for using them and
  // doesn't raise the level by itself.
  await until(services.hero.upGrade(1));
  await advance(500);
  tap(viewOf('BagBoxQuickUseView')!.btnUse);
  await advance(500);
  // One manual is used, 3 - 1 = 2, and the level that was asked for follows without another tap on
  // the page.
  expect([Number(role.parts.bag[1002]), user.hero.getHero(21001)!.lv]).toEqual([2, 2]);
});

// Each row holds the delay of the replies, the time between taps and how many of the four count.
// With 60 and 200 the reply is back before the next tap and still only one counts, so the distance
// between taps matters as well. With 3000 and 400 all taps come before the first reply.
test.each([[60, 200, 1], [60, 500, 4], [600, 150, 1], [600, 700, 4], [600, 1000, 4], [3000, 400, 1]])(
  'with replies after %i ms and a tap each %i ms on ten levels %i of four count: a double tap is one', async (late, apart, count) => {
    const list = [{ id: 21001, lv: 21, star: 5, awk: 0, adv: 0, an: 0 }];
    const { world, view } = await openHeroes({ bag: { 2: '900000000000' }, heroes: { list, formation: { 1: 21001 } } }, 21001);
    const { btnUpTen } = pageOf<HeroUpGradeView>(view, GRADE);
    world.faults.late = late;
    for (let taps = 0; taps < 4; taps++) {
      tap(middleOf(btnUpTen));
      await advance(apart);
    }
    await advance(3000);
    // Four counted taps lead to 21 + 40 = 61, a single one to 31.
    expect(user.hero.getHero(21001)!.lv).toBe(21 + 10 * count);
  },
);

test('who lacks gold for ten levels while one is on its way is told what it takes after that', async () => {
  const { role, until, world } = await openHeroes({ bag: { 2: '0', 1002: '900' } }, 21001);
  await until(loadView('BagBoxQuickUseView'));
  const hero = user.hero.getHero(21001)!;
  grant(role, [{ k: 2, v: Number(levelCoins(hero, 1)) }]);
  await advance(500);
  world.faults.late = 1500;
  // The second argument of this call is the amount that has to be found. The level under way isn't
  // taken off the hero yet, so it has to be the price of eleven levels from here: that one and the
  // ten after it.
  const find = vi.spyOn(ItemUtils, 'useItemBox');
  void services.hero.upGrade(1);
  void services.hero.upGrade(10);
  // ten levels cost more after that one
  expect(find.mock.lastCall![1]).toBe(Number(levelCoins(hero, 11)));
  await advance(600);
  tap(viewOf('BagBoxQuickUseView')!.btnUse);
  await advance(600);
  // nor does the window stay with what is paid by then for whoever has opened it once more meanwhile
  closeView('BagBoxQuickUseView');
  await advance(600);
  void services.hero.upGrade(10);
  await advance(300);
  expect(viewOf('BagBoxQuickUseView')).toBeDefined();
  await advance(6000);
  // 1 + 1 + 10 = 12: the ten levels asked for twice are bought once, and the window that was
  // opened again goes away when they arrive.
  expect([viewOf('BagBoxQuickUseView'), hero.lv]).toEqual([undefined, 12]);
});

test('growing stands bad lines', async () => {
  const { world } = await openHeroes({ bag: { 2: '100000' } }, 21001);
  await drill(world, 3452, () => services.hero.upGrade(1));
});

test('a mode without a line-up of its own begins with the usual one', async () => {
  const { role } = await login();
  const { others, formation } = role.parts.heroes;
  // A copy, because the live object would change along with the formation and the comparison at
  // the end would prove nothing.
  const usual = { ...formation };
  const system = 55;
  // The comma first waits until the line-up of this mode is there, then hands only the number of
  // its heroes to expect.
  expect((await until(services.heroEmbattle.otherPlayArray(system)), services.heroEmbattle.getInBattleNum(system))).toBe(5);
  await until(services.heroEmbattle.setOtherPlayArray(system, 1, usual[3]));
  // A hero set on a taken place changes places with the one there: the hero from 3 goes to 1 and
  // the one from 1 to 3. The usual line-up stays as it was.
  expect([others[system], formation]).toEqual([{ ...usual, 1: usual[3], 3: usual[1] }, usual]);
});

test('a hero is carried to a place, or chosen and placed with a tap; fetters come to life', async () => {
  const list = [21001, 21002, 21003].map((id) => ({ id, lv: 1, star: 0, awk: 0, adv: 0, an: 0 }));
  const { role } = await login({ heroes: { list, formation: { 1: 21001 } } });
  await Promise.all([loadView('HeroEmbattleView'), loadView('ActiveFetterView')]);
  services.hero.setCurHeroId(21001);
  const { App } = await import('../../framework/App.ts');
  App.ViewMgr.open((await loadView('HeroEmbattleView'))!);
  await advance(500);
  const view = viewOf('HeroEmbattleView')!;
  const middle = (place: number) => {
    const { width, height } = view.heroList[place];
    return view.heroList[place].toStage(width / 2, height / 2);
  };
  const formation = () => role.parts.heroes.formation;
  // from place to place
  const [from, to] = [middle(1), middle(5)];
  press(from);
  move({ x: from.x + 30, y: from.y });
  move(to);
  lift();
  await advance(300);
  // Place 1 is gone from the formation altogether; an empty place leaves no entry behind.
  expect(formation()).toEqual({ 5: 21001 });
  // beside all places: nothing is asked, and he stands where he was
  press(to);
  move({ x: to.x, y: to.y + 400 });
  lift();
  await advance(300);
  expect([formation(), view.heroList[5].grpFigure.visible]).toEqual([{ 5: 21001 }, true]);
  // chosen in the list, placed with a tap
  view.chooseHero = 21002;
  await advance(50);
  tap(view.heroList[1]);
  await advance(300);
  // The choice is dropped once he is placed, so a further tap on a place doesn't set him again.
  expect([formation(), view.chooseHero]).toEqual([{ 1: 21002, 5: 21001 }, null]);
  expect(viewOf('ActiveFetterView')).toBe(undefined);
});

test.each([
  ['at once, out of a list that has nothing to scroll', 3, 50, true],
  ['not at once, out of one that scrolls', 40, 50, false],
  ['after a moment, out of one that scrolls', 40, 250, true],
])('a hero comes along with the finger %s', async (_when, count, holdMs, comes) => {
  // Four times seven ids make 28, so a count of 40 simply takes them all, and 3 takes the first
  // three.
  const ids = [21001, 22001, 23001, 24001].flatMap((first) => Array.from({ length: 7 }, (_, i) => first + i)).slice(0, count);
  const list = ids.map((id) => ({ id, lv: 1, star: 0, awk: 0, adv: 0, an: 0 }));
  const { role, until } = await login({ heroes: { list, formation: { 1: ids[0] } } });
  await until(openView('HeroEmbattleView'));
  await advance(500);
  const view = viewOf('HeroEmbattleView')!;
  const [row] = rowsIn(view.heroListGrp);
  const { id } = row.data.hero;
  // also while he is the chosen one
  view.chooseHero = id;
  await advance(50);
  const hand = row.toStage(50, 50);
  const { width, height } = view.heroList[4];
  press(hand);
  await advance(holdMs);
  move({ x: hand.x + 12, y: hand.y });
  await advance(50);
  move(view.heroList[4].toStage(width / 2, height / 2));
  await advance(50);
  // The mark on place 4 shows only while a hero is carried over it, so it tells before the finger
  // is lifted whether he has come along.
  expect(view.heroList[4].imgTarget.visible).toBe(comes);
  lift();
  await advance(300);
  // Where the finger has only scrolled the list, place 4 has to stay empty.
  expect(role.parts.heroes.formation[4]).toBe(comes ? id : undefined);
});

test('who was chosen last on any hero screen is shown by all others', async () => {
  const list = [21001, 21002, 21003, 22001].map((id) => ({ id, lv: 100, star: 5, awk: 0, adv: 5, an: 0 }));
  await openHeroes({ levels: { passed: 600 }, heroes: { list, formation: { 1: 21001 } } }, 21002);
  const { build, mastery, deploy, heroArms, mercenaryTransformation } = services;
  // Functions and not values, because each screen has its hero only after it has been opened in
  // the loop below.
  const screens = {
    EquipMainView: () => build.curHeroId, MasteryView: () => mastery.curHero?.id, DeployMainView: () => deploy.hid,
    HeroArmsMainView: () => heroArms.hid, MercenaryTransformationMainView: () => mercenaryTransformation.hid,
  };
  const shown: Record<string, unknown> = {};
  for (const [name, hero] of Object.entries(screens)) {
    await until(openView(name as 'MasteryView'));
    await advance(300);
    shown[name] = hero();
  }
  expect(shown).toEqual(Object.fromEntries(Object.keys(screens).map((name) => [name, 21002])));
  // a screen that he can't be in doesn't make them forget him
  const { heros } = user.hero;
  const others = services.hero.curHasHeroTransList.filter(({ id }) => id !== 21002);
  // The getter now leaves 21002 out, so the screen that opens next can't choose him.
  vi.spyOn(services.hero, 'curHasHeroTransList', 'get').mockReturnValue(others);
  closeView('MercenaryTransformationMainView');
  await until(openView('MercenaryTransformationMainView'));
  await advance(300);
  // The screen shows somebody else for want of 21002, but the shared memory still names him for
  // the others.
  expect([mercenaryTransformation.hid === 21002, user.hero.raisedOf(heros)!.id]).toEqual([false, 21002]);
  vi.restoreAllMocks();
});
