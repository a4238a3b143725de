/*
 * Walks through the legion's screens in a simulated game world and checks which of them stand open
 * and what they show. play logs a player in and adds two helpers: order runs a legion command in
 * the world, as if something happened there, and show opens a view and waits until it stands. Most
 * steps are followed by advance, because answers and windows need time to arrive.
 */
import { expect, test } from 'vitest';
import { drill } from '../../standin/drill.ts';
import { runCommand } from '../../standin/game/commands.ts';
import { Job, legionOf } from '../../standin/game/legion/legions.ts';
import { setJobs, tellLegion } from '../../standin/game/legion/membership.ts';
import { login } from '../../standin/login.ts';
import { route } from '../core/route.ts';
import { user } from '../core/user.ts';
import { loadView, openView, provideViews, type ViewName, viewOf } from '../core/views.ts';
import { after } from '../engine/loop.ts';
import { advance, rowsIn, tap } from '../engine/testing.ts';
import { focus, write } from '../engine/text/TextInput.ts';

const LEGION = 1701;
const SCREENS: ViewName[] = ['LegionJoinView', 'LegionMainView', 'LegionActivityView', 'LegionMemberPopView', 'CommonTipView'];

/** A player who has come far enough, in a legion if it is given. */
async function play({ legion, job, ...parts }: { legion?: number; job?: number; [part: string]: any } = {}) {
  // The parts of a test replace a whole default and are not merged into it: a test that gives a
  // bag loses the 2000 of item 1.
  const game = await login({ levels: { passed: 100 }, player: { vip: 3 }, bag: { 1: '2000' }, ...parts });
  // The code of the screens is loaded beforehand, so that the short waits below are not spent on
  // imports.
  await Promise.all(SCREENS.map(loadView));
  const order = async (what: object) => {
    runCommand(game.world, '/legion', JSON.stringify(what));
    await advance(400);
  };
  if (legion) await order({ do: 'join', legion });
  // The job comes after the joining, as it is a job within that legion.
  if (job) await order({ do: 'job', job });
  const show = async (name: ViewName): Promise<any> => {
    await game.until(openView(name));
    await advance(400);
    return viewOf(name);
  };
  return { ...game, order, show };
}

/**
 * The names come in the order of SCREENS, not in that of opening, and a view that is not in that
 * list goes unnoticed.
 */
const opened = () => SCREENS.filter((name) => viewOf(name));

test('who applies stands in their legion as soon as they are accepted', async () => {
  const { order, world } = await play();
  // Answers now take a second, so 400 ms after the way in the window stands without its list.
  world.faults.late = 1000;
  route(LEGION);
  await advance(400);
  const { grpEmpty, grpList } = viewOf('LegionJoinView')!;
  // nobody knows yet whether there are any
  expect([opened(), rowsIn(grpList).length, grpEmpty.visible]).toEqual([['LegionJoinView'], 0, false]);
  world.faults.late = 0;
  await advance(1000);
  const [first] = rowsIn<any>(grpList);
  tap(first.btnApply);
  await advance(400);
  expect([first.labApplied.visible, first.btnApply.visible]).toEqual([true, false]);
  // The world accepts the player by itself. The list of legions has to give way to headquarters
  // without a tap.
  await order({ do: 'join', legion: 1 });
  expect([opened(), viewOf('LegionMainView')!.labName.text]).toEqual([['LegionMainView'], '雷霆战旗']);
});

test('whoever loses their legion stands in the base, whatever was open', async () => {
  const { order, show } = await play({ legion: 2 });
  await show('LegionMainView');
  await show('LegionMemberPopView');
  await order({ do: 'kick' });
  // Both the main view and the window above it have to go, though nobody closed them.
  expect(opened()).toEqual([]);
  // The second round starts from the activities, opened without headquarters beneath them.
  await order({ do: 'join', legion: 3 });
  await show('LegionActivityView');
  await order({ do: 'kick' });
  expect(opened()).toEqual([]);
});

test('headquarters shows what a job allows, and activities lead back there', async () => {
  const { order, show } = await play({ legion: 2 });
  const main = await show('LegionMainView');
  const shown = () => [main.btnName, main.btnNotice, main.btnRecruit, main.btnApply, main.labRecruit].map(({ visible }: any) => visible);
  // A plain member sees none of these, and the hidden button must not leave a gap in the layout
  // either.
  expect([shown(), main.btnNotice.inLayout]).toEqual([[false, false, false, false, false], false]);
  await order({ do: 'job', job: Job.deputy });
  // A deputy gets everything but the change of name, which is left to the leader.
  expect(shown()).toEqual([false, true, true, true, true]);
  await order({ do: 'job', job: Job.leader });
  expect(shown()).toEqual([true, true, true, true, true]);
  tap(main.btnAttr);
  await advance(400);
  viewOf('LegionFlagAttrPopView')!.closeWidget();
  await advance(400);
  tap(main.btnActivity);
  await advance(400);
  // Headquarters is gone while the activities are open, and comes back when they are closed.
  expect(opened()).toEqual(['LegionActivityView']);
  viewOf('LegionActivityView')!.closeWidget();
  await advance(400);
  expect(opened()).toEqual(['LegionMainView']);
});

test('the way to the activities ends above headquarters, however long their code takes', async () => {
  const { order } = await play({ legion: 2 });
  const { LegionMainView } = await import('./headquarters/LegionMainView.ts');
  // Headquarters now takes 200 ms longer to load than the activities. A route that did not wait
  // for it would put it on top of them.
  provideViews({ LegionMainView: () => new Promise((done) => void after(200, () => done({ LegionMainView }))) });
  route(1703);
  await advance(800);
  const [list, main] = [viewOf('LegionActivityView')!, viewOf('LegionMainView')!];
  // A higher index among the children is drawn later, and so lies above.
  expect(list.parent!.getChildIndex(list)).toBeGreaterThan(main.parent!.getChildIndex(main));
  await order({ do: 'kick' });
  expect(opened()).toEqual([]);
});

test('a leader appoints through the menu of a member, after being asked', async () => {
  const { world, role, show } = await play({ legion: 2, job: Job.leader });
  const list = await show('LegionMemberPopView');
  // The rows are fetched at each call, because a change of job may fill the list anew and in
  // another order.
  const rows = () => rowsIn<any>(list.grpList);
  const [own] = rows();
  // The first row is the leader's own. It offers to dissolve the legion and has no second button.
  expect([own.data.vo.id, own.btnFirst.label, own.btnSecond.visible]).toEqual([role.id, '解散', false]);
  // the others may be away, and stand further down
  const legion = legionOf(world, role.id)!;
  // The world makes another member deputy, so that there is someone to set back to plain member.
  tellLegion(world, legion, setJobs(world, legion, { [rows()[1].data.vo.id]: Job.deputy }));
  await advance(300);
  const deputy = rows().find(({ data }) => data.vo.job === Job.deputy);
  const { id } = deputy.data.vo;
  tap(deputy.btnFirst);
  expect(deputy.grpJob.visible).toBe(true);
  tap(deputy.btnAppointSecond);
  await advance(400);
  // The choice closes the menu, but the job stays as it was until the question is answered with
  // yes.
  expect([deputy.grpJob.visible, legionOf(world, id)!.members.find((one) => one.id === id)!.job]).toEqual([false, Job.deputy]);
  tap(viewOf('CommonTipView')!.yesBtn);
  await advance(400);
  expect(rows().find(({ data }) => data.vo.id === id).data.vo.job).toBe(Job.member);
});

test('the card alone is enough for a new name, and an untouched notice is the suggested one', async () => {
  // This bag replaces the default one, so the player has the card and none of item 1 to pay with.
  const { role, show } = await play({ legion: 2, job: Job.leader, bag: { 1062: '1' } });
  const naming = await show('LegionRenamePopView');
  naming.input[focus]();
  naming.input[write]('新星');
  tap(naming.btnRename);
  await advance(400);
  // The card is used up, and the window closes after the new name is set.
  expect([user.legion.lvo!.n, role.parts.bag[1062], viewOf('LegionRenamePopView')]).toEqual(['新星', '0', undefined]);
  const notice = await show('LegionCusNoticePopView');
  tap(notice.btnSave);
  await advance(400);
  // Nothing was typed, so the text that stood in the field is saved. Unlike the one for the name,
  // this window stays open.
  expect([user.legion.lvo!.note, viewOf('LegionCusNoticePopView')]).toEqual([notice.input.text, notice]);
});

test('a piece is tried on, and then worn by all', async () => {
  const { show } = await play({ legion: 1, job: Job.leader });
  const flags = await show('LegionFlagPopView');
  const before = user.legion.lvo!.pf[1];
  const rows = rowsIn<any>(flags.grpList);
  // It has to be a piece that is free and not worn yet, or neither the trial nor the change could
  // be seen.
  const other = rows.find(({ data }) => !data.isLock && !data.isSelect);
  // The locked piece is tapped first; the preview below has to show the free one that follows.
  tap(rows.find(({ data }) => data.isLock));
  tap(other);
  await advance(100);
  // The trial changes the picture in this window alone. The legion keeps its old piece until the
  // button for the change is tapped.
  expect([flags.flag.imgBadge.source, user.legion.lvo!.pf[1]]).toEqual([other.data.configData.icon, before]);
  tap(flags.btnChange);
  await advance(400);
  expect(user.legion.lvo!.pf[1]).toBe(other.data.configData.id);
});

test('bad lines leave the legion as it was', async () => {
  const { world } = await play({ legion: 2 });
  await drill(world, 3730, () => user.legion.loadMembers());
  // The list and the count beside it still have to agree after the drill.
  expect(user.legion.lvo!.ms.length).toBe(user.legion.lvo!.mss);
});
