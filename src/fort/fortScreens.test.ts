/*
 * Plays through the fort's full-screen views: the player's own map, and the forts of others that
 * can be visited. atHome logs in and opens FortMainView, and the tests tap its buildings, enemies
 * and boss or travel on through services.fort. Many of them concern what happens between a request
 * and its reply, so they delay or refuse replies through world.faults and look at the screen at
 * chosen moments. The lengths given to advance therefore matter: they have to fall before or after
 * the delayed reply.
 */
import { expect, test, vi } from 'vitest';
import { pass } from '../../standin/game/clock.ts';
import { runCommand } from '../../standin/game/commands.ts';
import { neighbours } from '../../standin/game/crowd.ts';
import { OPEN_AT } from '../../standin/game/fort/common.ts';
import { drill } from '../../standin/drill.ts';
import { login } from '../../standin/login.ts';
import { services } from '../core/services.ts';
import { socket } from '../core/socket.ts';
import { user } from '../core/user.ts';
import { closeView, openView, viewOf } from '../core/views.ts';
import { host } from '../engine/host.ts';
import type { ListRow } from '../engine/components/ListRow.ts';
import { advance, resizeWindow, rowsIn, tap } from '../engine/testing.ts';
import { App } from '../framework/App.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import { CommonUtils } from '../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';

/**
 * With 20 levels passed the third building, which opens after level 22, is still locked. The two
 * friends are the ones visited and helped below.
 */
const PAST = { levels: { passed: 20 }, bag: { 1: '5000', 2: '9000000' }, friends: { friends: [900_021, 900_022] }, fortSights: { pulled: 1 } };

async function atHome(past: Record<string, object> = {}) {
  const said: string[] = [];
  vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation((text = '') => void said.push(text));
  vi.spyOn(ItemUtils, 'showAward').mockImplementation(() => {});
  const all = await login({ ...PAST, ...past });
  await all.until(openView('FortMainView'));
  // Gives the view time to settle, so that the taps that follow meet the map in its final place.
  await advance(800);
  return { ...all, said, home: viewOf('FortMainView')! };
}

test('a mine is built, fills, and is emptied by a tap; what is locked says from which level on', async () => {
  const { world, home, said } = await atHome();
  const [mine, mint, trade] = home.mapView.itemCoinBuilds;
  // Level 0 without a lock means that a building can be built. A tap on it opens the popup, while
  // a tap on the locked one brings a toast that names the level.
  expect([mine, mint, trade].map(({ data }) => [data.curLv, data.isLock])).toEqual([[0, false], [0, false], [0, true]]);
  tap(trade.grpClick);
  expect(said).toEqual(['通过第 22 关后开放']);
  tap(mine.grpClick);
  await advance(400);
  const pop = viewOf('FortCoinPopView')!;
  const shown = () => pop.btnUp.labelDisplay!.text;
  expect([shown(), pop.labState.visible]).toEqual(['建造', false]);
  // The same button builds first and raises afterwards; its label changes from one to the other as
  // soon as the building has level 1.
  tap(pop.btnUp);
  await advance(600);
  expect([shown(), pop.labState.text, pop.labLv.text]).toEqual(['升级', '生产中', '等级 1']);
  // whoever goes on raises it
  tap(pop.btnUp);
  await advance(400);
  expect(pop.labLv.text).toBe('等级 2');
  pop.closeWidget();
  pass(world, { hours: 1 });
  await advance(300);
  expect([mine.grpTip.visible, mine.imgGet.visible]).toEqual([true, true]);
  // A tap on the bubble collects at once, without the popup; the bubble goes and the plain picture
  // of the mine comes back.
  tap(mine.grpTip);
  await advance(300);
  expect([mine.grpTip.visible, mine.imgMine.visible]).toEqual([false, true]);
});

test('a building that grows late is celebrated, but not at another one that players have turned to', async () => {
  const { world, home } = await atHome();
  const [mine, mint] = home.mapView.itemCoinBuilds;
  // Replies take 1.5 seconds. In the first round the popup waits for it; in the second, 800 ms
  // after the press, the mint's popup has taken its place when the reply arrives.
  world.faults.late = 1500;
  for (const turns of [false, true]) {
    tap(mine.grpClick);
    await advance(700);
    const pop = viewOf('FortCoinPopView')!;
    tap(pop.btnUp);
    await advance(400);
    if (turns) {
      pop.closeWidget();
      await advance(400);
      tap(mint.grpClick);
    }
    await advance(2000);
    // imgUp is the celebration. It belongs to the mine, so in the second round the mint's popup
    // must not show it.
    expect(viewOf('FortCoinPopView')!.imgUp.visible).toBe(!turns);
    viewOf('FortCoinPopView')!.closeWidget();
    await advance(700);
  }
  // The mine was raised in both rounds, also in the one without a celebration; the mint was looked
  // at and never raised.
  expect([mine, mint].map(({ data }) => data.curLv)).toEqual([2, 0]);
});

test('the map goes from enemy to enemy; without any a search is offered', async () => {
  const { home } = await atHome();
  const { grpContent } = home.mapView;
  // Three taps have to give three different scroll positions, which shows that the button goes
  // round the enemies and doesn't stay at one.
  const seen = new Set<string>();
  for (let enemy = 0; enemy < 3; enemy++) {
    tap(home.btnEnemy);
    await advance(100);
    seen.add(`${grpContent.scrollH} ${grpContent.scrollV}`);
  }
  expect(seen.size).toBe(3);
  user.fort.updateFf({ ne: {} });
  // updateFf changes the data; notify tells the open map, whose enemies vanish and whose button
  // turns into the one for searching.
  user.fort.notify();
  await advance(100);
  expect([home.mapView.itemEnemys.some(({ visible }) => visible), home.btnEnemy.source]).toEqual([false, 'yszd_btn_zc_png']);
  tap(home.btnEnemy);
  await advance(200);
  tap(viewOf('CommonTipView')!.yesBtn);
  await advance(300);
  // Confirming makes the first search of the day count in ft, and six enemies stand on the map.
  expect([user.fort.ff!.ft, home.mapView.itemEnemys.filter(({ visible }) => visible).length]).toEqual([1, 6]);
});

test('the own boss shows with what is left of it, and a beaten one without time', async () => {
  const { world, home, said, until } = await atHome();
  expect([home.grpMeBoss.visible, home.mapView.itemBoss.visible]).toEqual([false, false]);
  tap(home.btnMeBoss);
  expect(said).toEqual(['首领不在要塞']);
  runCommand(world, '/fort', '{"do":"boss"}');
  await advance(400);
  expect([home.grpMeBoss.visible, home.labMeBossKill.text, home.mapView.itemBoss.visible]).toEqual([true, '100.00%', true]);
  // who comes is told of him at once, also while timers stand still for a new login
  home.closeWidget();
  App.TimerMgr.setDoTimerPause(true);
  await until(openView('FortMainView'));
  await advance(400);
  viewOf('FortFightBossTipsPopView')!.closeWidget();
  App.TimerMgr.setDoTimerPause(false);
  services.fortFight.init();
  // who has looked at him isn't told that he is there
  tap(home.btnMeBoss);
  await advance(400);
  viewOf('FortFightBossView')!.closeWidget();
  services.fortFight.isOpenBoosTipsView();
  await advance(900);
  expect(viewOf('FortFightBossTipsPopView')).toBeUndefined();
  // ath is the share of his health that is gone, so 1 means beaten, although bid and the remaining
  // time still speak of a boss. The label, the clock and the map must go by ath.
  user.fort.updateFf({ fb: { ...user.fort.ff!.fb, ath: 1 } });
  user.fort.notify();
  await advance(100);
  expect([home.labMeBossKill.text, home.labMeBossTime.visible, home.mapView.itemBoss.imgKill.visible]).toEqual(['首领不在要塞', false, true]);
  tap(home.btnMeBoss);
  await advance(400);
  const fight = viewOf('FortFightBossView')!;
  expect([fight.btnChallenge.label, fight.labTips.text]).toEqual(['首领不在', '']);
  fight.closeWidget();
  services.fortFight.init();
  // Asked afresh after init, a beaten boss brings up no tip either.
  services.fortFight.isOpenBoosTipsView();
  await advance(900);
  expect(viewOf('FortFightBossTipsPopView')).toBe(undefined);
});

test('each boss shows with his own line-up, and the one who stands elsewhere keeps his', async () => {
  const { world, home, until } = await atHome();
  runCommand(world, '/fort', '{"do":"boss"}');
  await advance(300);
  pass(world, { hours: 3, seconds: 5 });
  await advance(300);
  // A line-up that can be told apart by its s of 1. If it is still there after the next boss has
  // come, no new one was fetched.
  const giant = { ...user.fort.bossData!, s: '1' };
  user.fort.updateBossData(giant);
  runCommand(world, '/fort', '{"do":"boss"}');
  await advance(300);
  expect(user.fort.bossData!.s).not.toBe('1');
  // The same steps again, but with the fort closed: the new boss is there by his bid, while the
  // line-up last stored stays untouched.
  home.closeWidget();
  await advance(300);
  pass(world, { hours: 3, seconds: 5 });
  await until(user.fort.loadFriendDatas());
  user.fort.updateBossData(giant);
  runCommand(world, '/fort', '{"do":"boss"}');
  await advance(300);
  expect([user.fort.ff!.fb!.bid! > 0, user.fort.bossData!.s]).toEqual([true, '1']);
});

test('one goes from fort to fort, and back to the own one', async () => {
  const { world, home } = await atHome();
  // Opens the list of friends through the button for the pool.
  tap(home.btnPray);
  await advance(400);
  const list = viewOf('FortFriendMainPopView')!;
  expect(list.labCount.text).toBe('今日剩余助力 5/5');
  const names = () => rowsIn<ListRow & Skins.FortFriendItemRendererSkin>(list).map(({ labName }) => labName.text);
  const before = names();
  tap(rowsIn<ListRow & Skins.FortFriendItemRendererSkin>(list)[1].btnHelp);
  await advance(1200);
  // sortFriends puts a helped pool before one that still waits, so sorting again would move the
  // second row to the top. The open list has to keep its order, or the next tap would hit another
  // friend.
  expect([list.labCount.text, before.length, names()]).toEqual(['今日剩余助力 4/5', 2, before]);
  closeView('FortPrayResultPopView');
  // Helps whoever is left in one go. With two friends, one of them helped already, the count falls
  // by one, from 4 to 3.
  tap(list.btnHelp);
  await advance(400);
  expect([list.labCount.text, list.labTime.visible]).toEqual(['今日剩余助力 3/5', true]);
  list.closeWidget();
  services.fort.jumpFriendFort({ aid: 900_022 });
  await advance(600);
  const visit = viewOf('FortFriendView')!;
  // The visit takes the place of the own fort, whose view is closed, and isMe tells the map that
  // it belongs to someone else.
  expect([viewOf('FortMainView'), visit.labName.text, visit.mapView.isMe]).toEqual([undefined, user.fort.mg!.n, false]);
  // A visitor can neither build nor collect: the three buildings show no lock and nothing to take,
  // and don't react to taps.
  expect(visit.mapView.itemCoinBuilds.map(({ data, touchEnabled }) => [data.isLock, data.isGet, touchEnabled])).toEqual(Array(3).fill([false, false, false]));
  // a link in the chat leads on to the next one
  services.fort.jumpFriendFort({ aid: 900_021 });
  await advance(600);
  expect([user.fort.mg!.aid, viewOf('FortFriendView')!.labName.text]).toEqual([900_021, user.fort.mg!.n]);
  // who isn't let in stays where they are
  world.faults.refuse.set(4503, 1001);
  services.fort.jumpFriendFort({ aid: 900_022 });
  await advance(600);
  expect(viewOf('FortFriendView')!.labName.text).toBe(user.fort.mg!.n);
  tap(viewOf('FortFriendView')!.btnBack);
  await advance(600);
  const isAtHome = () => [viewOf('FortFriendView'), viewOf('FortMainView') !== undefined];
  expect(isAtHome()).toEqual([undefined, true]);
  // The refusal is still set, so the player stays at home: FortMainView may not close before the
  // world has let them in.
  services.fort.jumpFriendFort({ aid: 900_022 });
  await advance(600);
  expect(isAtHome()).toEqual([undefined, true]);
});

test('a fort fills the screen from its first moment, and grows into no place', async () => {
  const { home } = await atHome();
  home.closeWidget();
  await advance(300);
  // Not awaited on purpose: the loop has to see the frames while the view is still opening.
  void openView('FortMainView');
  const scales = new Set<number>();
  for (let frame = 0; frame < 20; frame++) {
    await advance(20);
    const fort = viewOf('FortMainView');
    // Frames before the view is on the stage don't count. If it never got there, the set would
    // stay empty and the check would fail as well.
    if (fort?.stage) scales.add(fort.scaleX);
  }
  expect([...scales]).toEqual([1]);
});

test('on a slow line a visitor sees the bare land, and no buildings that are not there', async () => {
  const { world } = await atHome();
  // The view is open long before the reply. After one second the group with the buildings must be
  // hidden; after three it is shown, with at least one building above level 0.
  world.faults.late = 2000;
  services.fort.jumpFriendFort({ aid: 900_022 });
  await advance(1000);
  const { grpItem, itemCoinBuilds } = viewOf('FortFriendView')!.mapView;
  expect(grpItem.visible).toBe(false);
  await advance(2000);
  expect([grpItem.visible, itemCoinBuilds.some(({ data }) => data.curLv > 0)]).toEqual([true, true]);
});

test('whoever goes on to the next fort fights no boss of the last one', async () => {
  const { world } = await atHome();
  // Answers no, so that no fight opens, and counts how often a tap on the boss gets through.
  const asked = vi.spyOn(services.fortFight, 'isOpenBossView').mockReturnValue(false);
  services.fort.visit(900_022);
  await advance(1500);
  // Puts a boss into the visited fort by hand, with the line-up that belongs to him, so that there
  // is something to tap.
  user.fort.updateMg({ ...user.fort.mg!, fb: { bid: 1 } });
  user.fort.updateBossData({ ws: [], s: '1' } as never);
  await advance(300);
  tap(viewOf('FortFriendView')!.mapView.itemBoss);
  await advance(1000);
  expect(asked).toHaveBeenCalledTimes(1);
  world.faults.late = 600;
  services.fort.visit(900_023);
  // 400 of the 600 ms have passed, so the last fort's boss is still on the screen. Tapping him now
  // must not lead to a fight, neither at once nor after the new fort has arrived.
  await advance(400);
  const { itemBoss } = viewOf('FortFriendView')!.mapView;
  expect(itemBoss.visible).toBe(true);
  tap(itemBoss);
  await advance(1500);
  expect(asked).toHaveBeenCalledTimes(1);
});

test('whoever has only just built a fort can be visited, too', async () => {
  await atHome();
  // Picks the last neighbour whose passed levels still reach OPEN_AT; those below it have no fort
  // to visit.
  const weakest = neighbours().filter(({ passed }) => passed >= OPEN_AT).at(-1)!;
  services.fort.jumpFriendFort({ aid: weakest.id });
  await advance(600);
  expect(viewOf('FortFriendView')?.labName.text).toBe(weakest.name);
});

test('after a fight the land shows the same place, and who helped a friend is still with them', async () => {
  const { home } = await atHome({ levels: { passed: 250 } });
  const results = vi.spyOn(CommonUtils, 'showWarReport').mockImplementation(() => {});
  // The report ends at once by calling next, so the request goes straight on to the result, which
  // is caught in results.
  vi.spyOn(services.reportPlayer, 'prepare').mockReturnValue({ run: () => ({ then: (next: () => void) => next() }) } as never);
  const fight = { fr: { w: 1 }, ob: [], ff: {} } as never;
  const comeBack = async () => {
    App.ViewMgr.closeAll();
    // Leaves the result the way a player would, through the callback that was handed to the last
    // report shown.
    (results.mock.lastCall![0] as { backCallBack: () => void }).backCallBack();
    await advance(800);
  };
  const place = { scrollH: 100, scrollV: 700 };
  Object.assign(home.mapView.grpContent, place);
  // Answers one fetch with the made-up fight; later ones go to the world again, which the way back
  // needs for loading the fort.
  vi.spyOn(socket, 'fetch').mockResolvedValueOnce(fight);
  await user.fort.reqFortChallengeBoss();
  await comeBack();
  expect(viewOf('FortMainView')!.mapView.grpContent).toMatchObject(place);
  vi.spyOn(socket, 'fetch').mockResolvedValueOnce(fight);
  await user.fort.reqFortHelpChallengeBoss(900_022);
  await comeBack();
  // Helping leads back to the friend's fort and not to the own one, so mg has to name the friend.
  expect([viewOf('FortMainView'), user.fort.mg?.aid]).toEqual([undefined, 900_022]);
  // who goes there alone sees the fort itself
  App.ViewMgr.closeAll();
  await openView('FortMainView');
  await advance(800);
  // The remembered place serves the way back from a fight and no later visit.
  expect(viewOf('FortMainView')!.mapView.grpContent.scrollH).not.toBe(place.scrollH);
});

test('bad lines leave the fort usable', async () => {
  const { world } = await atHome();
  await drill(world, 4531, () => services.fort.lookCoinBuild());
});

test('a turned tablet goes on showing the middle of the fort', async () => {
  vi.spyOn(host, 'isMobile', 'get').mockReturnValue(true);
  // The size is set before the fort opens, so the view is laid out for 960 from the beginning.
  resizeWindow(960, 1280);
  const { home } = await atHome();
  const { grpContent, scContent } = home.mapView;
  // The map's coordinate at the centre of the window. From 960 to 720 half the width falls from
  // 480 to 360, so scrollH has to grow by 120 to keep it, and to shrink by the same amount on the
  // way back.
  const middle = () => grpContent.scrollH + scContent.width / 2;
  const before = middle();
  for (const width of [720, 960]) {
    resizeWindow(width, 1280);
    await advance(100);
    expect([scContent.width, middle()]).toEqual([width, before]);
  }
});
