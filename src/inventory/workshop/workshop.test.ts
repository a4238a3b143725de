/*
 * Logs in a player with given goods, opens the workshop and taps through it, then checks the list
 * on the page against what the player has left. `enter` sets the scene and returns the helpers
 * that the tests share; `answer` replies to the dialog that asks back. The lengths given to
 * `advance` matter: they decide whether a reply, a dialog or the fire of 500 ms is over when a
 * check runs. Many checks compare `role.parts` as well as the page, so that a change must have
 * been stored, not just drawn.
 */
import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { grant } from '../../../standin/game/bag.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import { loadView, viewOf } from '../../core/views.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { advance, lift, press, rowsIn, tap } from '../../engine/testing.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { WorkView } from './pages.ts';
import { WorkOpt, WorkType } from './WorkConst.ts';

const LEVEL = 60;
const GOLD = 2;
const FRAGMENT = 30031;
const RIFLE = 32031;
const WAR_GUN = 32091;
const CRYSTAL = 1521;
const hero = (id: number, growth = {}) => ({ id, lv: 1, star: 0, awk: 0, adv: 0, an: 0, ...growth });
/**
 * `growth` comes last, so it replaces the values of an untouched piece. With these zeros a piece
 * counts as new and can be melted.
 */
const piece = (uid: number, id: number, growth = {}) =>
  ({ uid, id, s: 0, star: 0, sl: 0, se: 0, pot: {}, lc: [], sc: [], starC: [], potC: [], ...growth });

/**
 * `past` is spread after the level, so a test can replace that, too. `page` looks the fragment up
 * at each call instead of keeping one.
 */
async function enter(type: number, past: Record<string, object>) {
  const game = await login({ levels: { passed: LEVEL }, ...past });
  await Promise.all([loadView('WorkMainView'), loadView('WorkTipsView'), loadView('CommonTipView')]);
  services.work.jumpToView(type);
  await advance(400);
  const page = () => viewOf('WorkMainView')!.getTransaction().getFragment(services.work.nextIndex) as WorkView;
  // Hands a `WorkOpt` value over as the place of a tab, so it relies on the two being the same.
  const choosePage = async (page_: number) => {
    page().tabView.onButtonClick(page_);
    await advance(100);
  };
  // Pieces by their uid, stacks by the id of their item, in the order of the page.
  const goods = () => page().showList.map(({ vo }) => vo.extra?.uid ?? vo.itemData.id);
  const choose = async (place = 0) => {
    tap(rowsIn(page().showGrp)[place].clickGrp);
    await advance(400);
  };
  return { ...game, page, choosePage, goods, choose };
}

const answer = async (yes = true) => {
  await advance(300);
  const view = viewOf('CommonTipView')!;
  tap(yes ? view.yesBtn : view.noBtn);
  await advance(400);
};

test('a piece gives back its fragments and its growth; worn ones are safe, and precious ones are asked about', async () => {
  // Piece 2 is worn and piece 3 falls outside the filter that the page begins with, so the list
  // holds piece 1 alone.
  const pieces = [
    piece(1, RIFLE, { s: 5, lc: [{ k: GOLD, v: 700 }] }), piece(2, RIFLE), piece(3, WAR_GUN, { star: 1, starC: [{ k: 30091, v: 9 }] }),
  ];
  const { role, page, goods, choose } = await enter(WorkType.WORK_EQUIP, { bag: {}, equipment: { pieces, last: 3, worn: { 21001: { 1: 2 } } } });
  tap(page().disBtn);
  await advance(400);
  // nothing that players haven't chosen
  expect([goods(), page().curSelectNum]).toEqual([[1], 0]);
  await choose();
  // The 700 gold come from `lc`; the 20 fragments are for the rifle itself.
  expect(rowsIn(page().gainGrp).map(({ data }) => data)).toMatchObject([{ k: GOLD, v: 700 }, { k: FRAGMENT, v: 20 }]);
  tap(page().disBtn);
  await advance(400);
  expect([goods(), role.parts.bag[FRAGMENT], role.parts.bag[GOLD]]).toEqual([[], '20', '700']);

  tap(page().selectGrp.children[4]);
  await advance(100);
  expect(goods()).toEqual([3]);
  tap(page().disAllBtn);
  // A precious piece is asked about twice. Yes and then no leaves it alone; yes both times,
  // further down, takes it apart.
  await answer();
  await answer(false);
  expect(user.equip.of(3)).toBeDefined();
  tap(page().disAllBtn);
  await answer();
  await answer();
  // 9 from `starC` and 50 for the gun itself make 59. The one piece that is left is the worn one.
  expect([user.equip.of(3), role.parts.bag[30091], role.parts.equipment.pieces.length]).toEqual([undefined, '59', 1]);
});

test('whoever goes on taking apart finds each piece where it lay; the last ones fill the gaps', async () => {
  const pieces = [1, 2, 3, 4, 5, 6].map((uid) => piece(uid, RIFLE, { s: 10 - uid }));
  const { page, goods, choose } = await enter(WorkType.WORK_EQUIP, { bag: {}, equipment: { pieces, last: 6, worn: {} } });
  const before = goods();
  for (const place of [0, 1]) await choose(place);
  tap(page().disBtn);
  await advance(1500);
  // The first two are gone: the last piece takes place 0, the one before it place 1, and places 2
  // and 3 stay as they were.
  expect(goods()).toEqual([before[5], before[4], before[2], before[3]]);
});

test('whole stacks and new pieces are melted together; after a refusal the page lives on', async () => {
  // Piece 2 has `s: 1`, so it isn't new and doesn't appear among what can be melted.
  const pieces = [piece(1, RIFLE), piece(2, RIFLE, { s: 1 })];
  const { world, role, page, choosePage, goods } = await enter(
    WorkType.WORK_EQUIP, { bag: { [FRAGMENT]: '7' }, equipment: { pieces, last: 2, worn: {} } },
  );
  await choosePage(WorkOpt.WORK_RONGLIAN);
  tap(page().selectGrp.children[1]);
  await advance(100);
  expect(goods()).toEqual([FRAGMENT, 1]);
  // 3852 is the request for melting, 3851 the one for taking apart. After the refusal
  // `clickRongLian` must be false again, or the list would stand still and the melting buttons
  // stay dead until the page is opened anew.
  world.faults.refuse.set(3852, 1001);
  const report = vi.spyOn(console, 'error').mockReturnValue();
  tap(page().rongAllBtn);
  await advance(400);
  tap(viewOf('WorkTipsView')!.yesBtn);
  await advance(400);
  expect([services.work.clickRongLian, services.work.isSmeltAll, goods().length]).toEqual([false, false, 2]);
  world.faults.refuse.clear();
  report.mockRestore();
  tap(page().rongAllBtn);
  await advance(400);
  // Saying no has to free the page as well, since `#melt` sets the flag before the question comes.
  tap(viewOf('WorkTipsView')!.noBtn);
  await advance(300);
  expect(services.work.clickRongLian).toBe(false);
  tap(page().rongAllBtn);
  await advance(400);
  tap(viewOf('WorkTipsView')!.yesBtn);
  // 200 ms lie within the fire of 500 ms, so the goods are still in the list; after the 600 ms
  // further down it has gone out.
  await advance(200);
  expect([services.work.clickRongLian, goods().length]).toEqual([true, 2]);
  // what burns doesn't lie there any more
  expect(rowsIn(page().showGrp).map((row) => row.getChildAt(0)!.visible)).toEqual([false, false]);
  await advance(600);
  // 7 fragments bring one crystal each and the rifle 20, which makes 27.
  expect([goods(), role.parts.bag[CRYSTAL], role.parts.bag[FRAGMENT], user.bag.getCount(CRYSTAL)]).toEqual([[], '27', '0', '27']);
});

test('a stack that grows meanwhile is melted whole, and stays chosen', async () => {
  const { role, page, choosePage, goods } = await enter(
    WorkType.WORK_EQUIP, { bag: { [FRAGMENT]: '7' }, equipment: { pieces: [], last: 0, worn: {} } },
  );
  await choosePage(WorkOpt.WORK_RONGLIAN);
  tap(page().selectGrp.children[1]);
  await advance(100);
  // a double tap chooses it, too
  const { clickGrp } = rowsIn(page().showGrp)[0];
  tap(clickGrp);
  await advance(150);
  tap(clickGrp.toStage(clickGrp.width / 2, clickGrp.height / 2));
  // 7 and 5 make 12: the list is built anew, but the key of the stack stays, and with it the
  // choice.
  grant(role, [{ k: FRAGMENT, v: '5' }]);
  await advance(300);
  expect([page().showList.map(({ vo }) => vo.count), page().curSelectNum]).toEqual([['12'], 1]);
  tap(page().rongBtn);
  await advance(900);
  expect([goods(), role.parts.bag[FRAGMENT]]).toEqual([[], '0']);
});

// The pauses are shorter than the fire of 500 ms, so when melting, the second tap still finds
// `clickRongLian` set.
test.each([60, 200, 450])('a second tap after %i ms neither melts nor takes apart again', async (pause) => {
  const pieces = [1, 2, 3].map((uid) => piece(uid, RIFLE));
  const { page, choosePage, goods, choose } = await enter(WorkType.WORK_EQUIP, { bag: {}, equipment: { pieces, last: 3, worn: {} } });
  const fetch = vi.spyOn(socket, 'fetch');
  const asked = () => fetch.mock.calls.flatMap(([opcode]) => (opcode === 3851 || opcode === 3852 ? opcode : []));
  const tapTwice = async (button: DisplayObject) => {
    tap(button);
    await advance(pause);
    tap(button);
    await advance(700);
  };
  await choose();
  await tapTwice(page().disBtn);
  expect([asked(), goods().length]).toEqual([[3851], 2]);
  await choosePage(WorkOpt.WORK_RONGLIAN);
  tap(page().selectGrp.children[1]);
  await advance(100);
  tap(rowsIn(page().showGrp)[0].clickGrp);
  fetch.mockClear();
  await tapTwice(page().rongBtn);
  // Two pieces and the stack of fragments from the first one lay there; one of the three melted
  // leaves two.
  expect([asked(), goods().length]).toEqual([[3852], 2]);
  fetch.mockRestore();
});

test('what is chosen while the last pieces burn stays so', async () => {
  const pieces = [1, 2, 3].map((uid) => piece(uid, RIFLE));
  const { world, page, choosePage, choose } = await enter(WorkType.WORK_EQUIP, { bag: {}, equipment: { pieces, last: 3, worn: {} } });
  await choosePage(WorkOpt.WORK_RONGLIAN);
  tap(page().selectGrp.children[1]);
  await advance(100);
  await choose(0);
  // Replies come late, so the request is still under way when the second piece is tapped 350 ms
  // later.
  world.faults.late = 600;
  tap(page().rongBtn);
  await advance(350);
  await choose(1);
  const { uid } = page().showList[1].vo.extra!;
  // the first one burns, this one doesn't
  expect(rowsIn(page().showGrp).map((row) => row.getChildAt(0)!.visible)).toEqual([false, true, true]);
  await advance(1000);
  // The order isn't checked, since filling the gap may move the pieces.
  expect(page().showList.map(({ isSel, vo }) => [vo.extra!.uid === uid, isSel])).toEqual(expect.arrayContaining([[true, true], [false, false]]));
});

test('one hero at a time begins anew, gives back what he has cost and keeps his stars', async () => {
  // 21001 stands in the formation, 21002 and 22002 are still at level 1; that leaves 22001 to be
  // listed.
  const list = [hero(21001, { lv: 9 }), hero(21002, { star: 5 }), hero(22001, { lv: 3 }), hero(22002)];
  const { world, role, page, goods, choose, until } = await enter(
    WorkType.WORK_HERO, { heroes: { list, formation: { 1: 21001 } }, bag: { [GOLD]: '100000' } },
  );
  expect([goods(), services.work.isShowRed]).toEqual([[22001], true]);
  await choose();
  await until(user.hero.upGrade(21002, 10));
  const [{ v: spent }] = user.hero.getHero(21002)!.lc;
  await advance(100);
  const [first, second] = rowsIn(page().showGrp);
  // whoever was chosen stays so when others join the list, until another one is tapped
  const chosen = () => page().showList.filter(({ isSel }) => isSel).map(({ vo }) => vo.itemData.id);
  const seen = [chosen()];
  for (const row of [second, first, second]) {
    tap(row.clickGrp);
    await advance(400);
    seen.push(chosen());
  }
  expect(seen).toEqual([[22001], [21002], [22001], [21002]]);
  tap(page().disBtn);
  await advance(400);
  expect([user.hero.getHero(21002), goods()]).toMatchObject([{ lv: 1, star: 5 }, [22001]]);
  // Back at the 100000 of the start; the second check makes sure that something had been spent at
  // all.
  expect([role.parts.bag[GOLD], Number(spent) > 0]).toEqual(['100000', true]);
  // 21001 is in the formation, so his reset is refused even when the request goes past the page.
  await expect(until(user.work.meltHeroResolve(21001))).rejects.toMatchObject({ state: 1301 });
  await drill(world, 3855, () => user.work.meltHeroLockItem(3001, 1));
});

test('a locked fragment is neither chosen nor melted; a long press shows its lock', async () => {
  const list = [hero(21001, { star: 5 }), hero(21002, { star: 5 }), hero(22001, { star: 4 })];
  const { role, page, choosePage, goods } = await enter(WorkType.WORK_HERO, {
    heroes: { list, formation: { 1: 21001 } }, bag: { 3001: '10', 3002: '4', 3007: '9' }, workshop: { locks: [3002] },
  });
  await choosePage(WorkOpt.WORK_RONGLIAN);
  expect([goods(), page().curSelectNum]).toEqual([[3002, 3001], 0]);
  const [locked, free] = rowsIn(page().showGrp);
  const tip = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  tap(locked.clickGrp);
  expect(tip).toHaveBeenCalledWith('碎片已锁定，长按可以解锁');
  press(free.clickGrp);
  await advance(450);
  lift();
  expect([free.lockBtn.visible, page().curSelectNum]).toEqual([true, 0]);
  await advance(400);
  tap(free.lockBtn);
  await advance(200);
  expect([user.work.locks, free.lockImg.visible]).toEqual([[3002, 3001], true]);
  tap(page().rongAllBtn);
  await advance(400);
  // With both fragments locked there is nothing to melt: no question comes, and the flag is free
  // again.
  expect([viewOf('WorkTipsView')?.parent, services.work.clickRongLian]).toEqual([undefined, false]);
  press(locked.clickGrp);
  await advance(450);
  lift();
  await advance(400);
  tap(locked.lockBtn);
  await advance(400);
  tap(locked.clickGrp);
  // his fragments don't come back
  for (const yes of [false, true]) {
    // After a no the choice stays, so the second round needs no new tap on the fragment. The 4
    // fragments become 8 of item 1011, and the 10 locked ones remain.
    tap(page().rongBtn);
    await answer(yes);
    await advance(900);
    expect(role.parts.bag[3002]).toBe(yes ? '0' : '4');
  }
  expect([role.parts.bag[3002], role.parts.bag[3001], role.parts.bag[1011], goods()]).toEqual(['0', '10', '8', [3001]]);
});

test('a deploy command gives back all that it has cost; new ones can be melted with their fragments', async () => {
  // Command 3 is worn and stays out of the lists. 1 has grown, so it can be taken apart but not
  // melted as new; 2 allows both.
  const commands = { 1: { tid: 74001, lv: 2, star: 1 }, 2: { tid: 74002, lv: 0, star: 0 }, 3: { tid: 74003, lv: 0, star: 0 } };
  const { role, page, choosePage, goods, choose } = await enter(
    WorkType.WORK_DEPLOY, { bag: { 64001: '3' }, deploy: { commands, last: 3, worn: { 21001: { 1: 3 } } } },
  );
  await advance(300);
  expect(goods()).toEqual(['1', '2']);
  await choose();
  tap(page().disBtn);
  await advance(400);
  expect([goods(), role.parts.bag[64001], role.parts.bag[2601]]).toEqual([['2'], '43', '16']);
  await choosePage(WorkOpt.WORK_RONGLIAN);
  expect(goods()).toEqual([64001, '2']);
  tap(page().rongAllBtn);
  await advance(400);
  tap(viewOf('WorkTipsView')!.yesBtn);
  await advance(900);
  // 16 were there, 43 fragments bring one each and the new command 20: 79 in all.
  expect([goods(), Object.keys(user.deploy.cm!), role.parts.bag[2601]]).toEqual([[], ['3'], String(16 + 43 + 20)]);
});
