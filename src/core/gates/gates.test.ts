/*
 * Checks the gates that keep parts of the game locked, and the loading of systems as they open.
 * Before each test two systems, 9 and 41, go into the table, with the texts from which reasons are
 * built and a mock that catches the tips. A test then calls `play` to set level, server day and
 * VIP level, and asks the gates, which read the table and the player anew at each call. The last
 * test swaps in its own table and records in which order the stores load.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { GameSystemOpen } from './GameSystemOpen.ts';
import { checkSystemOpen, checkSystemOpenCondition, checkSystemOpenConditionStr } from './gates.ts';
import { setLocalsMessages } from '../i18n.ts';
import { isCloseShare, isCloseVideo } from './edition.ts';
import { MainData } from '../../boot/MainData.ts';
import { brought } from '../features.ts';
import { provideServices } from '../services.ts';
import { TableReader } from '../tables/TableReader.ts';
import { playWith, user, type Stores } from '../user.ts';

/**
 * The defaults switch every condition off: no level, day or VIP level is asked for, and `papersee`
 * at -1 keeps visible mode from opening the system early.
 */
const row = (id: number, fields: object = {}) => ({ id, paper: 0, time: 0, papersee: -1, vip: 0, ...fields });
const tableOf = (rows: { id: number }[]) => new Map(rows.map((system) => [system.id, system]));
const showTipsDownToUp = vi.fn();

function play({ passLevel = 0, openDay = 1, vipLevel = 0, ...stores }: any = {}) {
  return playWith({ levels: { passLevel }, server: { openDay }, userVip: { vipLevel }, ...stores });
}

beforeEach(() => {
  showTipsDownToUp.mockClear();
  provideServices({ tips: () => ({ showTipsDownToUp }) });
  const rows = [row(9, { paper: 30, time: 5, papersee: 10, vip: 3 }), row(41, { paper: 99 })];
  TableReader.setData({ open_system: tableOf(rows) });
  setLocalsMessages({ 30: '通过第{0}关', 31: '，且', 113: '再等{0}天' } as Record<string, string>);
});

// System 9 needs level 30 and day 5. On day 3 the reason counts the days left, 5 - 3 = 2. VIP
// level 3 opens it whatever the level and day. In visible mode level 10 is enough; below that the
// usual conditions decide, so level 9 still reads the reason.
test.each([
  ['too low and too early', { passLevel: 20, openDay: 3 }, false, '通过第30关，且再等2天'],
  ['too early', { passLevel: 35, openDay: 3 }, false, '再等2天'],
  ['far enough', { passLevel: 30, openDay: 5 }, false, undefined],
  ['opened by VIP level', { vipLevel: 3 }, false, undefined],
  ['in sight', { passLevel: 12, openDay: 5 }, true, undefined],
  ['not yet in sight', { passLevel: 9, openDay: 5 }, true, '通过第30关'],
])('a system that is %s', (_what, player, isVisibleMode, reason) => {
  play(player);
  expect(checkSystemOpenConditionStr(9, isVisibleMode)).toBe(reason);
});

test('the player reads why a system is locked, and what belongs to none is open', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  play({ openDay: 5 });
  expect([checkSystemOpenCondition(9, false), checkSystemOpenCondition(9)]).toEqual([false, false]);
  expect(showTipsDownToUp.mock.calls).toEqual([['通过第30关']]);
  // Ids from 20000 up return before the table is read, so nothing is logged. Id 77 has no row:
  // that is logged, but the system counts as open.
  expect(checkSystemOpenCondition(20005)).toBe(true);
  expect(error).not.toHaveBeenCalled();
  expect(checkSystemOpenCondition(77)).toBe(true);
  expect(error).toHaveBeenCalledOnce();
});

// System 41 needs level 99 and the player has 0, so only the switch for buying can let it pass.
test('what sells something is not refused where nothing can be bought', () => {
  play().rechargeAvaiable = false;
  expect(checkSystemOpenCondition(41)).toBe(true);
  play();
  expect(checkSystemOpenCondition(41)).toBe(false);
});

test('a method of a locked system does not run', () => {
  class War {
    @checkSystemOpen(9) enter(count: number) {
      return count * 2;
    }
  }
  play();
  expect(new War().enter(4)).toBe(false);
  play({ vipLevel: 9 });
  expect(new War().enter(4)).toBe(8);
});

// Only the exact text "true" closes something: "True" does not count, nor does a value that is not
// there.
test.each([
  ['true,no', true, false], ['True,true', false, true], ['', false, false], [undefined, false, false],
])('the switches "%s"', (closeVideoOrShare, video, share) => {
  MainData.accountData = { closeVideoOrShare } as typeof MainData.accountData;
  expect([isCloseVideo(), isCloseShare()]).toEqual([video, share]);
});

test('systems load once a login, in the order in which they open', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const loaded: string[] = [];
  const store = (name: string) => ({
    async loadData() {
      loaded.push(name);
      if (name === 'fort') throw new Error('no reply');
    },
  });
  const names: (keyof Stores)[] = ['arena', 'arms', 'medal', 'fort', 'legion'];
  // The ids and `names` pair up by position: 5 is arena, 7 arms, 8 medal, 15 fort and 17 legion.
  // Each entry looks its store up only when called.
  Object.assign(brought.atOpening, Object.fromEntries([5, 7, 8, 15, 17].map((id, i) => [id, () => user[names[i]]])));
  const player = play({ passLevel: 40, ...Object.fromEntries(names.map((name) => [name, store(name)])) });
  TableReader.setData({ open_system: tableOf([
    row(5, { paper: 40 }), row(7, { paper: 3 }), row(8, { paper: 41 }), row(15, { paper: 3 }),
    row(17, { vip: 2, paper: 90 }),
  ]) });

  GameSystemOpen.systemOpenCheck();
  GameSystemOpen.openSystemByLevel();
  // Systems 7 and 15 need level 3 and come before 5, which needs 40. The error that fort throws
  // must not keep arena from loading. `splice(0)` also empties the list, so the next check sees
  // only what loads later.
  expect(loaded.splice(0)).toEqual(['arms', 'fort', 'arena']);
  GameSystemOpen.openSystemByLevel();
  Object.assign(player.levels, { passLevel: 41 });
  Object.assign(player.userVip, { vipLevel: 2 });
  GameSystemOpen.openSystemByLevel();
  GameSystemOpen.openSystemByVip();
  expect(loaded.splice(0)).toEqual(['medal', 'legion']);

  // the next login loads all of them again
  await Promise.resolve();
  GameSystemOpen.systemOpenCheck();
  GameSystemOpen.openSystemByLevel();
  GameSystemOpen.openSystemByVip();
  // The player still has level 41 and VIP level 2, so all five load at once, legion last because
  // it opens by VIP level.
  expect(loaded).toEqual(['arms', 'fort', 'arena', 'medal', 'legion']);
});
