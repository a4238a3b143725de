/*
 * Plays the client of a legion against a simulated server world held in memory. Most tests log in,
 * act through user.legion or services.legion, or on the world directly as another player or a
 * command would, and then let time run before they read the client's state. What the world sends
 * needs that time: until waits for a promise, advance runs the client's timers, and pass moves the
 * clock of the world. The tips a player would read are gathered in one list, which is often
 * emptied while it is read.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { comrade } from '../../standin/comrade.ts';
import { pass } from '../../standin/game/clock.ts';
import { runCommand } from '../../standin/game/commands.ts';
import type { Role, World } from '../../standin/game/game.ts';
import { Job, legionById, legionOf, memberOf } from '../../standin/game/legion/legions.ts';
import { answerApplication, legionRanking } from '../../standin/game/legion/membership.ts';
import { login } from '../../standin/login.ts';
import { i18n } from '../core/i18n.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { closeView, isOpenOrComing, loadView, openView, viewOf } from '../core/views.ts';
import { advance, rowsIn, tap } from '../engine/testing.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { LegionConfig } from './LegionConfig.ts';
import { LegionUtils } from './LegionUtils.ts';

const LEGION = 2;
/**
 * Progress that logins and comrades start with. Of the 2000 of item 1, founding a legion takes
 * 500, so the founder is expected to hold 1500 afterwards.
 */
const OPEN = { levels: { passed: 100 }, player: { vip: 3 }, bag: { 1: '2000' } };

let said: string[];
// The list is new for each test, and the tip is replaced by a push into it, so nothing is drawn. A
// tip without text counts as an empty string.
beforeEach(() => {
  said = [];
  vi.spyOn(ToastUtils, 'showTipsDownToUp').mockImplementation((text = '') => void said.push(text));
});

/**
 * Another player in the same world with the same progress. What they ask returns the reply or
 * throws the refusal code, and heard keeps what the world has sent them, the latest last.
 */
const comradeOf = (world: World, uid: string) => comrade(world, uid, OPEN, [3736, 3737, 3738]);

/**
 * Runs the legion command for one role. The player is named by the uid without its prefix, and the
 * rest of the object says what to do, such as join or job.
 */
const order = (world: World, role: Role, what: object) =>
  runCommand(world, '/legion', JSON.stringify({ player: role.uid.replace('qv_', ''), ...what }));

test('changes of the legion apply in their order, and none without a legion is needed', async () => {
  await login(OPEN);
  const { legion } = user;
  const row = (id: number, job = 3): any => ({ id, job });
  // Two members and three applicants to start from; the updates below change this state step by
  // step.
  legion.updateLvo({ lid: 7, ms: [row(1), row(2)], al: [row(5), row(6), row(9)], fs: { 101: -1 } });
  const { ms, al } = legion.lvo!;
  expect([ms.length, al.length, legion.flagLastTimestamp > 0]).toEqual([2, 3, true]);
  // One update carries several changes, and their order shows in the result. Applicants 5 and 9
  // go, which leaves 6. Member 2 goes, member 3 is added with job 3 and only then changed to job
  // 2; applied the other way round, the change would find no member 3.
  legion.updateLvo({ apid: [5, 9], rid: 2, ams: [row(3)], cms: [{ id: 3, job: 2 }] });
  expect([legion.lvo!.ms, legion.lvo!.al, legion.hasLegion()]).toEqual([[row(1), row(3, 2)], [row(6)], true]);
  // A full list replaces the members before rid is applied, so 4 is removed from the new list and
  // only 5 is left.
  legion.updateLvo({ ms: [row(4), row(5)], rid: 4 });
  expect(legion.lvo!.ms).toEqual([row(5)]);
  legion.updateData({ apl: [3, 4], mvo: { job: 3, c: '20' } });
  // A removal takes 3 out of the held applications, while mvo is merged: job and c stay as they
  // were and ct is added.
  legion.updateData({ rapl: [3], mvo: { ct: 8 } });
  expect([legion.apl, legion.mvo, legion.legionContribute]).toEqual([[4], { job: 3, c: '20', ct: 8 }, '20']);
  // Both ways of losing a legion start from a held one, hence lid 7 before each. The splice
  // empties the tips, so the second case sees only its own.
  expect([{ lid: -1 }, { lid: 0 }].map((gone) => {
    legion.updateLvo({ lid: 7 });
    legion.updateLvo(gone);
    return [legion.lvo, said.splice(0)];
  })).toEqual([[undefined, ['军团已解散']], [undefined, ['你已被移出军团']]]);
});

test('a refused applicant reads who has refused them', async () => {
  const { world, role, until } = await login(OPEN);
  const { lvo } = comradeOf(world, 'berta').ask(3724, { name: '铁三角' }) as { lvo: { lid: number } };
  await until(user.legion.loadData());
  // In the first round no list page has been loaded, so the tip cannot name the legion. In the
  // second round the legion is in the loaded list, and the tip takes its name from there.
  for (const isListed of [false, true]) {
    // Pages are asked for in sequence from the one after the held page, because a page that does
    // not follow is ignored. The loop ends when the founded legion turns up.
    if (isListed) while (!user.legion.ll?.some(({ lid }) => lid === lvo.lid)) await until(services.legion.loadList((user.legion.cp ?? 0) + 1));
    await until(user.legion.applyJoin(lvo.lid));
    answerApplication(world, legionById(world, lvo.lid)!, role.id, false);
    await advance(300);
  }
  expect(said).toEqual(['军团没有通过你的申请，看看别的军团吧', '军团 铁三角 没有通过你的申请，看看别的军团吧']);
});

test('who is let in while they are in a window reads so when they have closed it', async () => {
  const { world, role, until } = await login(OPEN);
  const legion = legionById(world, 1)!;
  await until(user.legion.applyJoin(legion.id));
  await until(openView('BagView'));
  answerApplication(world, legion, role.id, true);
  // Three seconds pass with the bag open. Membership is already there while no tip has come; the
  // same tip appears after closing, so it was held back and not lost.
  await advance(3000);
  expect([user.legion.hasLegion(), said]).toEqual([true, []]);
  closeView('BagView');
  await advance(1000);
  expect(said).toEqual([i18n(1435, legion.name)]);
});

test('a list page counts only when it follows the one that is held', async () => {
  const { until } = await login(OPEN);
  const { legion } = user;
  // Both calls go out before either reply is awaited, so the second reply for page 1 arrives when
  // that page is already held. Counted twice, it would give 20 rows in place of 10.
  await until(Promise.all([services.legion.loadList(1), services.legion.loadList(1)]));
  expect([legion.ll!.length, legion.cp, legion.ap]).toEqual([10, 1, 2]);
  await until(Promise.all([services.legion.loadList(2), services.legion.loadList(2)]));
  // Page 2 adds six rows once. The ranks run from 1 to 16 without a gap or a repeat.
  expect(legion.ll!.map(({ r }) => r)).toEqual(Array.from({ length: 16 }, (_, i) => i + 1));
});

test('who has been let in keeps their row until the window closes: the next tap is for the next one', async () => {
  const { world, until } = await login(OPEN);
  const others = ['berta', 'carl'].map((name) => comradeOf(world, name));
  await until(user.legion.loadData());
  await until(user.legion.create('铁三角'));
  for (const other of others) other.ask(3723, { lid: user.legion.lvo!.lid });
  await until(loadView('LegionApplyPopView'));
  // Opens the window, or keeps it open, and reads the rows afresh. Rows taken before a change must
  // not be used again, as the list is redrawn from copies when its data changes.
  const rowsNow = async () => {
    await until(openView('LegionApplyPopView'));
    await advance(500);
    return rowsIn(viewOf('LegionApplyPopView')!.grpList) as unknown as Skins.LegionApplyItemRendererSkin[];
  };
  tap((await rowsNow())[0].btnAccept);
  await advance(500);
  // The first row is still there but has lost its button, so the second applicant has not moved
  // under the finger. After closing and opening again only the unanswered one is listed.
  expect((await rowsNow()).map(({ btnAccept }) => btnAccept.visible)).toEqual([false, true]);
  closeView('LegionApplyPopView');
  expect((await rowsNow()).map(({ btnAccept }) => btnAccept.visible)).toEqual([true]);
});

test('comrades see at once what one of them does, and the server knows who may do what', async () => {
  const { world, role, until } = await login(OPEN);
  const other = comradeOf(world, 'berta');
  const third = comradeOf(world, 'carl');
  await until(user.legion.loadData());
  await until(user.legion.create('铁三角'));
  expect([user.legion.lvo!.n, user.legion.mvo!.job, user.legion.lvo!.ms.length, role.parts.bag[1]]).toEqual(['铁三角', Job.leader, 1, '1500']);
  const { lid } = user.legion.lvo!;

  expect([other.ask(3723, { lid }), third.ask(3723, { lid })]).toEqual([{ apl: [lid] }, { apl: [lid] }]);
  // The replies went to the applicants; the leader's client learns of them by what the world
  // sends, which needs this time to arrive.
  await advance(300);
  expect([user.legion.lvo!.al.map(({ id }) => id), services.legion.isApplyRed]).toEqual([[other.role.id, third.role.id], true]);
  // Only the first applicant is let in. The member list and mss both rise to 2, and one applicant
  // is left for the deputy to answer later.
  services.legion.approvalJoinApply(1, other.role.id, services.legion.applyItemDatas.slice(0, 1));
  await advance(300);
  expect(said.splice(0)).toContain(`<font color='#ffdc94'>指挥官${other.role.id}</font> 加入了军团`);
  expect([user.legion.lvo!.ms.length, user.legion.lvo!.mss, user.legion.lvo!.al.length]).toEqual([2, 2, 1]);
  expect(other.heard.at(-1)).toMatchObject({ lvo: { lid, ms: [{ id: role.id }, { id: other.role.id }] }, mvo: { job: Job.member } });

  // a member decides nothing
  for (const [code, body] of [[3728, { opt: 1 }], [3733, { tid: role.id }], [3725, { newName: '我的' }], [3731, {}]] as const) {
    // A refusal is thrown by ask itself, so the call is wrapped in a function for the matcher to
    // catch it.
    expect(() => other.ask(code, body)).toThrow('refused with 1001');
  }
  const [, berta] = user.legion.lvo!.ms;
  await until(user.legion.appoint(berta, Job.deputy));
  // The comrade hears just the changed member in cms, and the leader's own list shows the same
  // job.
  expect([other.heard.at(-1).lvo.cms, user.legion.lvo!.ms[1].job]).toEqual([[{ id: other.role.id, job: Job.deputy }], Job.deputy]);
  // The request that was refused with 1001 to a member is accepted from a deputy. Without a tid it
  // answers whoever is still waiting, here the third player.
  other.ask(3728, { opt: 1 });
  await advance(300);
  expect(user.legion.lvo!.ms.map(({ job }) => job)).toEqual([Job.leader, Job.deputy, Job.member]);
  await until(user.legion.kickOut(user.legion.lvo!.ms[2]));
  // Those concerned hear different things: the one sent away gets lid 0, the remaining member gets
  // the id to remove. A new application right after is answered with jcd alone and is not entered.
  expect([third.heard.at(-1), other.heard.at(-1).lvo.rid, third.ask(3723, { lid })]).toEqual([{ lvo: { lid: 0 } }, third.role.id, { jcd: 10 }]);

  // the other one leads now, and sends the founder away
  await until(user.legion.appoint(user.legion.lvo!.ms[1], Job.leader));
  // Handing over the lead also lowers the former leader to member, and ln follows the new one.
  // This has to arrive before the comrade may end the legion, which a member was refused above.
  await advance(300);
  expect([user.legion.mvo!.job, user.legion.lvo!.ln]).toEqual([Job.member, `指挥官${other.role.id}`]);
  other.ask(3731);
  await advance(300);
  expect([user.legion.hasLegion(), legionById(world, lid), said.at(-1)]).toEqual([false, undefined, '军团已解散']);
});

test('invented members answer an application; whoever was thrown out without a line learns it at their next login', async () => {
  const { world, role, until } = await login(OPEN);
  await until(user.legion.loadData());
  await until(user.legion.applyJoin(3));
  expect(user.legion.apl).toEqual([3]);
  // A minute of the world's time is enough for the application to be answered without any player
  // doing it. The application then leaves apl, and exactly one tip is shown.
  pass(world, { seconds: 60 });
  await advance(300);
  expect([user.legion.lvo?.n, user.legion.apl, memberOf(world, role.id)?.job]).toEqual(['苍穹之翼', [], Job.member]);
  const flag = user.legion.lvo!.fs;
  expect(Object.keys(flag).length).toBeGreaterThan(4);
  expect(said).toEqual([i18n(1435, '苍穹之翼')]);
  // The player joined last, so pop removes them, and it does so on the world alone without sending
  // anything. The client finds out when it loads its data again.
  legionOf(world, role.id)!.members.pop();
  await until(user.legion.loadData());
  expect([user.legion.lvo, user.legion.hasLegion()]).toEqual([undefined, false]);
});

test('the legion talks in its own channel, of which nothing stays with who leaves it', async () => {
  const { world, role, until } = await login(OPEN);
  await until(user.legion.loadData());
  order(world, role, { do: 'join', legion: LEGION });
  const other = comradeOf(world, 'berta');
  await advance(300);
  await until(user.chat.send('在吗', 5));
  await advance(300);
  expect(user.chat.getChatDatas(5).at(-1)).toMatchObject({ msg: '在吗', s: role.id });
  // The comrade never joined the legion, so the channel refuses them, while the player's own
  // message was accepted.
  expect(() => other.ask(3252, { channelId: 5, content: '在吗' })).toThrow('refused with 1001');
  // Within these seconds other members speak too, so the channel holds more than the one message.
  // Leaving the legion must empty it.
  pass(world, { seconds: 20 });
  await advance(300);
  expect(user.chat.getChatDatas(5).length).toBeGreaterThan(1);
  await until(user.legion.exit());
  expect([user.chat.getChatDatas(5), said.at(-1)]).toEqual([[], '已退出军团']);
});

test('who leaves, or ends their legion, and loses the reply reads that they did so', async () => {
  const { world, role, until } = await login(OPEN);
  await until(user.legion.loadData());
  // Leaving needs a member and dismissing needs the leader, so the second round also orders a job
  // after joining.
  for (const [isLeader, opcode, leave, read] of [
    [false, 3735, () => user.legion.exit(), '已退出军团'], [true, 3731, () => user.legion.dismiss(), '军团已解散'],
  ] as const) {
    pass(world, { days: 2 });
    order(world, role, { do: 'join', legion: LEGION });
    if (isLeader) order(world, role, { do: 'job' });
    await advance(300);
    expect(user.legion.hasLegion()).toBe(true);
    // Drops the tips that joining has caused, so that what is read below comes from leaving.
    said.length = 0;
    // The reply to this one request is lost, yet the client must end up without a legion. The cut
    // is taken back before the next round, which has to join again.
    world.faults.cut.add(opcode);
    await until(leave());
    world.faults.cut.clear();
    // Tips that do not mention the legion are ignored, since losing a reply may show others.
    // Exactly one must be left, and it must tell of the player's own act, not that they were
    // removed, as a bare lid 0 would read.
    expect([user.legion.lvo, said.filter((text) => text.includes('军团'))]).toEqual([undefined, [read]]);
  }
});

test('at midnight officers may recruit and dismiss again, with headquarters open', async () => {
  const { world, role, until } = await login(OPEN);
  await until(user.legion.loadData());
  order(world, role, { do: 'join', legion: LEGION });
  order(world, role, { do: 'job' });
  await advance(300);
  await until(user.legion.recruit());
  await until(user.legion.kickOut(user.legion.lvo!.ms.find(({ job }) => job === Job.member)!));
  // Read anew on both occasions. The counts of recruiting and dismissing go from 1 to 0 after a
  // day has passed, without the data being loaded again.
  const used = () => [user.legion.lvo!.lrn, user.legion.lvo!.lkn];
  expect(used()).toEqual([1, 1]);
  pass(world, { days: 1 });
  await advance(300);
  expect(used()).toEqual([0, 0]);
});

test('contribution is spent from what the player has, wherever they belong', async () => {
  const { world, role, until } = await login(OPEN);
  await until(user.legion.loadData());
  order(world, role, { do: 'join', legion: LEGION });
  runCommand(world, '/grant', JSON.stringify({ awards: '4:500' }));
  await advance(300);
  expect([user.bag.getCount(4), user.legion.mvo!.ct]).toEqual(['500', '500']);
  // the list of members says so, too
  expect(user.legion.lvo!.ms.find(({ id }) => id === role.id)!.ct).toBe(500);
  await until(user.shop.purchase(3001, 1, 1));
  await advance(300);
  // The purchase takes 120 from the 500 held, which leaves 380, and gives 50 of item 18. The total
  // in ct stays at 500, as it counts what was earned and not what is left.
  expect([user.bag.getCount(4), user.legion.mvo!.ct, user.bag.getCount(18)]).toEqual(['380', '500', '50']);
});

test('what a job may do with a member, and how members are ordered', async () => {
  await login(OPEN);
  const { legion } = services;
  // The viewer has id 9, so a row with id 9 is their own and the default id 1 is somebody else.
  // The four numbers are joined into one string for comparison.
  const of = (job: number, ownJob: number, id = 1) => {
    const { fisrtState, secondState, appointFirst, appointSecond } = legion.getMemberItemData({ id, job } as any, 9, ownJob);
    return [fisrtState, secondState, appointFirst, appointSecond];
  };
  // One line for each job of the viewer; in it come the viewer's own row and then others with job
  // 1, 2 and 3. Appointments are non-zero only for viewer job 1, and they name the two jobs the
  // other does not have: 1 and 3 for job 2, 1 and 2 for job 3.
  expect([1, 2, 3].map((own) => [of(own, own, 9), of(1, own), of(2, own), of(3, own)].map(String))).toEqual([
    ['2,0,0,0', '0,4,0,0', '1,0,1,3', '1,5,1,2'],
    ['3,0,0,0', '0,4,0,0', '0,0,0,0', '0,5,0,0'],
    ['3,0,0,0', '0,4,0,0', '0,0,0,0', '0,0,0,0'],
  ]);
  const member = (id: number, t: number, job: number, s: string | number): any => ({ id, t, job, s });
  const own = user.userInfo.userId;
  // Own row first, even with t 99. Then the lower t, then the lower job, then the higher s, so 4
  // comes last despite job 1. Members 2 and 3 differ only in s: 1000 must beat '900' as a number,
  // though as text it would lose.
  user.legion.updateLvo({ lid: 1, ms: [member(4, 9, 1, 5), member(3, 0, 3, '900'), member(2, 0, 3, 1000), member(5, 0, 2, 1), member(own, 99, 3, 0)] });
  expect(legion.memberItemDatas.map(({ vo }) => vo.id)).toEqual([own, 5, 2, 3, 4]);
});

test('of all applicants only those are welcomed for whom there is room', async () => {
  await login(OPEN);
  const asked = vi.spyOn(user.legion, 'approvalJoinApply').mockResolvedValue();
  const rows: any[] = [{ id: 5 }, { id: 6 }];
  const most = LegionConfig.getLevelConfig(1)!.menbernum;
  // With one place free, accepting two passes on one; with none free, accepting makes no call and
  // shows the tip. Refusing passes on both in either case.
  for (const mss of [most - 1, most]) {
    user.legion.updateLvo({ lid: 1, lv: 1, mss });
    services.legion.approvalJoinApply(1, undefined, rows);
    services.legion.approvalJoinApply(0, undefined, rows);
  }
  expect(asked.mock.calls.map(([opt, , { length }]) => [opt, length])).toEqual([[1, 1], [0, 2], [0, 2]]);
  expect(said).toEqual(['军团成员已满']);
});

test('times, flags and their attributes', async () => {
  await login(OPEN);
  const minute = 60_000;
  // Time is cut down, not rounded: 59 minutes are 0 hours and 49 hours are 2 days. A negative
  // value reads as online.
  expect([-5, 59 * minute, 49 * 60 * minute].map(LegionUtils.getTimeStr)).toEqual(["<font color='#9be27a'>在线</font>", '离线 0小时', '离线 2天']);
  // Keys 1, 2 and 3 stand for badge, flag and icon. An id without a configured part, such as 999,
  // leaves its source empty, as a missing record does.
  expect([undefined, { 1: 999 }, { 1: 101, 2: 202, 3: 303 }].map((pf) => LegionUtils.getFlagData(pf as Record<number, number>))).toEqual([
    { flag: '', icon: '', badge: '' }, { flag: '', icon: '', badge: '' },
    { flag: 'jtq_img_flag2_png', icon: 'jtq_img_icon3_png', badge: 'jtq_img_badge1_png' },
  ]);
  const { legion } = services;
  user.legion.updateLvo({ lid: 1, fs: { 101: -1, 102: 0, 202: 90 }, pf: { 1: 101, 2: 202 } });
  expect(legion.flagAddAttrs).toEqual([[{ k: 101, v: 4 }, { k: 301, v: 40 }], [{ k: 201, v: 4 }]]);
  // Flag 102 is locked, with 0 in fs, but may still be selected to see how it looks. Changing the
  // view afterwards returns to the worn badge 101.
  legion.selectFlag(102);
  expect([legion.waitFlagData.badge, legion.flagItemDatas.map(({ isSelect, isLock }) => [isSelect, isLock]).slice(0, 3)])
    .toEqual(['jtq_img_badge2_png', [[false, false], [true, true], [false, true]]]);
  legion.changeFlagView(1);
  expect([legion.waitFlagData.badge, legion.techplusData]).toEqual(['jtq_img_badge1_png', [{ k: 201, v: 4 }]]);
});

test('what research needs of other research depends on its level', async () => {
  await login(OPEN);
  const { scienceVoMap } = user.legionScience;
  const id = 1102;
  const row = LegionConfig.getLegionskillConfById(id)!;
  const conditions = (level: number) => LegionConfig.judeCanUpScience(id, level)[1];
  const first = [{ k: 1101, v: 3 }];
  const later = [{ k: 1101, v: 7 }];
  LegionConfig.getScienceUpCondt(id);
  // Up to level 5 the research needs level 3 of 1101, from level 6 on it needs level 7.
  expect([LegionConfig.getScienceLockCondt(id), [0, 1, 5, 6, 9].map(conditions)]).toEqual([first, [first, first, first, later, later]]);
  const isMet = () => [0, 6].map((level) => LegionConfig.judeCanUpScience(id, level)[0]);
  // Levels 0, 3 and 7 of 1101 are tried against the needs at level 0 and level 6, which are 3 and
  // 7: none is met, then the first, then both.
  const met = [0, 3, 7].map((scienLv) => {
    scienceVoMap.set(1101, { scienLv } as never);
    return isMet();
  });
  expect(met).toEqual([[false, false], [true, false], [true, true]]);
  // nothing is needed before the first step, and nothing at all without any
  for (const [pretech, needed] of [['3,1101:9', 0], [',', 0], ['', 0]] as const) {
    // This writes to the configured row itself. In the first case the only step begins at 3, so
    // level 2 is still below it.
    row.pretech = pretech;
    LegionConfig.getScienceUpCondt(id);
    expect(conditions(2)).toHaveLength(needed);
  }
});

test('rankings can list legions, the own one beside them', async () => {
  const { world, role, until } = await login(OPEN);
  const type = 99;
  // The ranking is registered for this test, and the function returned takes it away at the end.
  // The score is the id up to 3 and 0 beyond, so legion 3 leads, legion 2 is second and those with
  // 0 are not listed.
  onTestFinished(legionRanking(type, ({ id }) => (id > 3 ? 0 : id)));
  order(world, role, { do: 'join', legion: LEGION });
  await until(user.rank.openViewRankData(type));
  const { as, me } = user.rank.rankDataMap.get(type)!;
  expect([as.map(({ n, r }) => [r, n]), me]).toEqual([
    [[1, '苍穹之翼'], [2, '极地守望'], [3, '雷霆战旗']], expect.objectContaining({ i: LEGION, r: 2, fg: legionById(world, LEGION)!.worn }),
  ]);
});

test('who has asked two legions belongs to the first that lets them in, and nothing was refused', async () => {
  const { world, until } = await login(OPEN);
  const { legion } = user;
  await until(services.legion.loadList(1));
  const [first, second] = legion.ll!.map(({ lid }) => lid);
  legionById(world, first)!.isOpen = true;
  // Both applications are under way together. Promise.all would reject if either did, so this also
  // proves that the second one ends without an error after the first has let the player in.
  await until(Promise.all([legion.applyJoin(first), legion.applyJoin(second)]));
  expect(legion.lvo?.lid).toBe(first);
});

test.each([false, true])('the page of a legion that lets somebody in at once waits for the end of their taps, and comes unless they are elsewhere (%s)', async (isElsewhere) => {
  const { world, until } = await login(OPEN);
  // The views are loaded beforehand, so that loading does not blur the times measured below.
  await Promise.all([until(loadView('LegionMainView')), until(loadView('BagView')), until(openView('LegionJoinView'))]);
  await until(services.legion.loadList(1));
  const { legion } = user;
  const first = legion.ll![0].lid;
  legionById(world, first)!.isOpen = true;
  const seen = [];
  // Replies come 500 ms late, so the player is let in while the taps, 200 ms apart, are still
  // going on. The application is not awaited for the same reason.
  world.faults.late = 500;
  void legion.applyJoin(first);
  for (let taps = 0; taps < 8; taps++) {
    tap({ x: 360, y: 5 });
    if (isElsewhere && !taps) await openView('BagView');
    await advance(200);
    seen.push(isOpenOrComing('LegionMainView'));
  }
  // The membership is there, yet the main page was not seen after any tap. Only the pause that
  // follows brings it, unless the bag was opened after the first tap; the join view is gone either
  // way.
  expect([legion.lvo?.lid, seen.includes(true)]).toEqual([first, false]);
  await advance(300);
  expect([isOpenOrComing('LegionMainView'), isOpenOrComing('LegionJoinView')]).toEqual([!isElsewhere, false]);
});
