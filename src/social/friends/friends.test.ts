import { expect, test, vi } from 'vitest';
import { comrade } from '../../../standin/comrade.ts';
import { drill } from '../../../standin/drill.ts';
import { pass } from '../../../standin/game/clock.ts';
import { neighbours } from '../../../standin/game/crowd.ts';
import { furnish } from '../../../standin/game/game.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { loadView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { AvatarViewModel } from '../playerCard/AvatarViewModel.ts';
import type { FriendArrayView } from './FriendArrayView.ts';
import { FriendApplyDecision, FriendListKind } from './FriendConfig.ts';
import { FriendUtils } from './FriendUtils.ts';

const ids = neighbours().map(({ id }) => id);
const OPEN = { levels: { passed: 100 } };
const HOUR = 3_600_000;
const idsOf = (records: readonly { id: number }[] | undefined) => records?.map(({ id }) => id);

test('a player is found, asked, accepts, says hello; gifts go both ways', async () => {
  const { world, role, until } = await login({ ...OPEN, bag: { 2: '0' } });
  const { friend } = services;
  await loadView('FriendMainView');
  friend.jumpToView(FriendListKind.ADD);
  await advance(600);
  const [row] = rowsIn(viewOf('FriendMainView')!.parent!);
  const { id } = row.data;
  const { editName } = viewOf('FriendMainView')!.parent!.children.find((view) => 'editName' in view) as any;
  editName.text = '孤狼';
  tap(row.btnAdd);
  await advance(200);
  expect(user.friend.se!.find((one) => one.id === id)!.k).toBe(2);
  pass(world, { seconds: 60 });
  await advance(100);
  expect([idsOf(user.friend.f), editName.text]).toEqual([[id], '孤狼']);
  expect(user.chat.getPcs()[0]!.aid).toBe(id);
  await until(friend.giveGift(-1));
  expect([user.friend.s, user.friend.hs]).toEqual([[id], 0]);
  pass(world, { seconds: 300 });
  await advance(100);
  expect([user.friend.g, friend.isRed]).toEqual([{ [id]: 0 }, true]);
  await drill(world, 3929, () => friend.getGift(-1).finally(() => furnish(role, { friends: { ...role.parts.friends, gifts: { [id]: 0 } } })));
  await until(friend.getGift(-1));
  expect([role.parts.bag[1001], friend.todayHasGetGift]).toEqual(['6', 1]);
});

test('two who play become friends with one greeting, and see each other as they are dressed', async () => {
  const { world, role, until } = await login(OPEN);
  const berta = comrade(world, 'qv_berta', { ...OPEN, appearance: { so: { 4: 100_004, 6: 6004 } } }, [3251]);
  berta.ask(3924, { tids: String(role.id) });
  await until(services.friend.dealApply(berta.role.id, FriendApplyDecision.ACCEPT));
  await advance(100);
  expect(berta.heard.flatMap(({ msgs }) => msgs).filter(({ s, r }) => s === berta.role.id || r === berta.role.id)).toHaveLength(1);
  await until(AvatarViewModel.getInst().lookAvatar(berta.role.id));
  const { mg, ws } = user.avatar.avatarVo!;
  expect(mg).toBe(100_004);
  for (const { lv, s, awk, a, bav } of Object.values(ws!)) expect([lv, s, awk, a, ...Object.values(bav!)].every(Number.isFinite)).toBe(true);
});

test('requests are accepted as far as there is room, and black lists are heard no more', async () => {
  const { role, until } = await login({ ...OPEN, friends: { friends: ids.slice(0, 3), requests: ids.slice(3, 6) } });
  const { friend } = services;
  const tips = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  await until(friend.dealApply(ids[3], FriendApplyDecision.ACCEPT));
  await until(friend.dealApply(-1, FriendApplyDecision.REFUSE));
  expect([idsOf(user.friend.f), user.friend.a, user.friend.ha]).toEqual([ids.slice(0, 4), [], 0]);
  expect(tips.mock.lastCall![0]).toContain(neighbours()[3].name);
  await until(user.avatar.lookAvatar(ids[0]));
  expect(user.avatar.avatarVo).toMatchObject({ f: 1, b: 0, bf: 1 });
  await until(user.friend.addBlack(ids[0]));
  expect([user.avatar.avatarVo, idsOf(user.friend.b)]).toEqual([expect.objectContaining({ f: 0, b: 1 }), [ids[0]]]);
  expect(role.parts.friends.friends).toEqual(ids.slice(1, 4));
  vi.spyOn(FriendUtils, 'getFriendNum').mockReturnValue(3);
  const deal = vi.spyOn(user.friend, 'dealApply');
  await until(friend.dealApply(-1, FriendApplyDecision.ACCEPT));
  expect(deal).not.toHaveBeenCalled();
  vi.restoreAllMocks();
});

test('who answers one request after the other answers those that are tapped', async () => {
  const { role } = await login({ ...OPEN, friends: { friends: [], requests: ids.slice(0, 4) } });
  await loadView('FriendMainView');
  services.friend.jumpToView(FriendListKind.APPLY);
  await advance(1000);
  const page = viewOf('FriendMainView')!.pageOver()!;
  const asking = rowsIn(page).map(({ data }) => data.id);
  const places = rowsIn(page).map(({ btnAccept, btnRefuse }, i) => (i === 1 ? btnRefuse : btnAccept).toStage(60, 34));
  for (const place of places.slice(0, 3)) {
    tap(place);
    await advance(500);
  }
  expect([role.parts.friends.friends, role.parts.friends.requests]).toEqual([[asking[0], asking[2]], [asking[3]]]);
  expect(rowsIn(page).map(({ btnAccept, imgSuccess }) => [btnAccept.visible, imgSuccess.visible]))
    .toEqual([[false, true], [false, false], [false, true], [true, false]]);
});

test('where nothing is left to do, a tap says why', async () => {
  const { role, until } = await login({ ...OPEN, friends: { friends: [] } });
  const { friend } = user;
  const why = (asked: Promise<unknown>) => until(asked).then(() => 'done', ({ state }) => TableReader.row('tips_base', state)?.content);
  expect([await why(friend.giveGift(-1)), await why(friend.getGift(-1)), await why(friend.dealApply(-1, FriendApplyDecision.ACCEPT))])
    .toEqual(['还没有好友，去认识几位战友吧', '没有可以领取的礼物', '还没有收到好友申请']);
  await until(friend.addFriend(`${ids[0]}`));
  expect(await why(friend.addFriend(`${ids[0]}`))).toBe('好友申请已经发送过了，请等待对方通过');
  furnish(role, { friends: { ...role.parts.friends, asked: [], friends: [ids[0]] } });
  expect([await why(friend.addFriend(`${ids[0]}`)), await why(friend.giveGift(-1)), await why(friend.giveGift(-1))])
    .toEqual(['你们已经是好友了', 'done', '今天的礼物都已经送出了']);
});

test('friends who play come first, then who left last; times read in whole hours and days', async () => {
  await login(OPEN);
  const one = (id: number, lo: number, s: number) => ({ id, n: `${id}`, h: 0, lv: 1, lo, s });
  user.friend.updateData({ body: { f: [one(1, 50 * HOUR, 9), one(2, HOUR / 2, 1), one(3, HOUR / 3, 2), one(4, 0, 1), one(5, 0, 3)] } });
  expect(idsOf(services.friend.friendArrayItemDatas)).toEqual([5, 4, 3, 2, 1]);
  expect([0, HOUR / 2, 50 * HOUR].map(FriendUtils.getTimeStr)).toEqual([expect.stringContaining('在线'), '0 小时前', '2 天前']);
  user.friend.updateData({ body: { rf: [1, 2], nf: [one(6, 0, 1)], na: one(7, 0, 1), as: { 99: 2 } } });
  expect([idsOf(user.friend.f), idsOf(user.friend.a), user.friend.se]).toEqual([[3, 4, 5, 6], [7], undefined]);
});

test('a friendly fight returns to the card', async () => {
  const { until } = await login(OPEN);
  await Promise.all([loadView('AvatarInfoPopView'), loadView('CommonWarReportView'), loadView('CommonWarReportLoseView')]);
  await until(AvatarViewModel.getInst().lookAvatar(ids[5]));
  await advance(300);
  expect(viewOf('AvatarInfoPopView')!.labName.text).toBe(neighbours()[5].name);
  const { heros } = AvatarViewModel.getInst();
  expect(heros).toHaveLength(5);
  services.hero.openInfoFromItem(heros[0].extra!.uid, heros[0].extra);
  await until(loadView('HeroInfoPopView'));
  await advance(100);
  const { labAttack, labDefense, labHp } = viewOf('HeroInfoPopView')!;
  for (const { text } of [labAttack, labDefense, labHp]) expect(text).toMatch(/[1-9]/);
  viewOf('HeroInfoPopView')!.closeWidget();
  const prepare = vi.spyOn(services.reportPlayer, 'prepare');
  await until(Promise.resolve(AvatarViewModel.getInst().battle()));
  const report = () => viewOf('CommonWarReportView') ?? viewOf('CommonWarReportLoseView');
  while (!report()) await advance(1000);
  const isCardOpen = () => viewOf('AvatarInfoPopView')?.stage !== undefined;
  expect(isCardOpen()).toBe(false);
  await advance(1000);
  report()!.closeWidget();
  await advance(1000);
  expect(isCardOpen()).toBe(true);
  user.avatar.updateAvatarVo({ id: ids[5], bf: 0 }, true);
  prepare.mockClear();
  AvatarViewModel.getInst().battle();
  expect(prepare).not.toHaveBeenCalled();
});

test('gifts beyond a day’s share light no dot before tomorrow', async () => {
  const friends = ids.slice(0, 21);
  const { role, until } = await login({ ...OPEN, friends: { friends } });
  role.parts.friends.gifts = Object.fromEntries(friends.map((id) => [id, 0]));
  await until(user.friend.loadData());
  expect(user.friend.hg).toBe(1);
  await until(services.friend.getGift(-1));
  expect([Object.values(user.friend.g!).filter((taken) => !taken).length, user.friend.hg, services.friend.todayHasGetGift]).toEqual([1, 0, 20]);
});

test('who takes all gifts, closes what they have brought and gives theirs does both; a talk leads back to the friends', async () => {
  const { role, until } = await login({ ...OPEN, friends: { friends: ids.slice(0, 3) } });
  role.parts.friends.gifts = { [ids[0]]: 0 };
  await until(user.friend.loadData());
  for (const name of ['FriendMainView', 'GetArticleView', 'ChatPanelView'] as const) await loadView(name);
  services.friend.jumpToView();
  await advance(1000);
  const page = viewOf('FriendMainView')!.pageOver() as FriendArrayView;
  tap(page.btnGet);
  const { x, y } = page.btnGive.toStage(page.btnGive.width / 2, page.btnGive.height / 2);
  for (const [_, after] of [['close', 500], ['give', 1100]] as const) {
    await advance(after);
    tap({ x, y });
  }
  await advance(1000);
  expect([role.parts.friends.given.length, viewOf('GetArticleView')]).toEqual([3, undefined]);
  tap(rowsIn(page)[0].btnChat);
  await advance(1000);
  expect([viewOf('FriendMainView'), viewOf('ChatPanelView')?.stage !== undefined]).toEqual([undefined, true]);
  viewOf('ChatPanelView')!.closeWidget();
  await advance(1000);
  expect(viewOf('FriendMainView')?.stage).toBeDefined();
});
