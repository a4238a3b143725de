import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { sendMail } from '../../../standin/game/social/mail.ts';
import { login } from '../../../standin/login.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { Emitter } from '../../engine/animation/Emitter.ts';
import { stage } from '../../engine/display/Stage.ts';
import { advance, FRAME, rowsIn, tap } from '../../engine/testing.ts';
import { EmailViewModel, wordsOf } from './EmailViewModel.ts';

// what no battle gives
const AWARDS = [{ k: 1214, v: 5 }];

test('a mail comes, is opened, emptied and deleted', async () => {
  const { world, role, until } = await login({ mail: { last: 0, list: [] } });
  expect([user.email.isAllRead, user.email.isOpenEmail]).toEqual([0, false]);
  sendMail(role, { t: '<b>信</b>', c: '你好 {0}', fi: ['<u>{1}</u>'], att: AWARDS });
  await Promise.all([loadView('EmailListView'), loadView('EmailContentView')]);
  await until(openView('EmailListView'));
  await advance(400);
  const [row] = rowsIn(viewOf('EmailListView')!.grpEmail);
  expect([row.labEmailTitle.text.trim(), row.imgNew.visible]).toEqual(['<b>信</b>', true]);
  tap(row.btnOpenEmail);
  await advance(600);
  const view = viewOf('EmailContentView')!;
  expect([view.labContentText.text, view.btnReceive.visible, row.imgNew.visible]).toEqual(['你好 <u>{1}</u>', true, false]);
  tap(view.btnReceive);
  await advance(200);
  expect([role.parts.bag[1214], view.imgReOk.visible, row.btnOpenEmail.isDone, user.email.isAllReceive]).toEqual(['5', true, true, 0]);
  for (const _ of [1, 2, 3]) sendMail(role, { tid: 2, att: AWARDS });
  await drill(world, 3103, () => user.email.reqReadEmail(2));
  await until(user.email.reqReceive(-1));
  await until(user.email.reqAllDelete());
  expect([role.parts.bag[1214], user.email.emailList, role.parts.mail.list]).toEqual(['20', [], []]);
});

test('who taps on at 一键领取 for want of an answer reads what it has brought', async () => {
  const { world, role, until } = await login({ mail: { last: 0, list: [] } });
  await Promise.all([loadView('EmailListView'), loadView('GetArticleView')]);
  sendMail(role, { tid: 2, att: [1, 2, 1001, 1013, 1022, 1031].map((k) => ({ k, v: 5 })) });
  await until(openView('EmailListView'));
  await advance(400);
  world.faults.late = 600;
  const { btnAllReceive } = viewOf('EmailListView')!;
  const place = btnAllReceive.toStage(btnAllReceive.width / 2, btnAllReceive.height / 2);
  const isRead: boolean[] = [];
  for (let taps = 0; taps < 5; taps++) {
    tap(place);
    await advance(500);
    isRead.push(viewOf('GetArticleView') !== undefined);
  }
  expect(isRead).toEqual([false, true, true, true, false]);
});

test('on a slow line the list waits for its mails, and is called empty only when there are none', async () => {
  const { world, until } = await login({ mail: { last: 0, list: [] } });
  await until(loadView('EmailListView'));
  world.faults.late = 3000;
  void openView('EmailListView');
  await advance(2000);
  const { grpEmpty, labDesc } = viewOf('EmailListView')!;
  const told = () => [grpEmpty.visible, labDesc.text];
  expect(told()).toEqual([false, '']);
  await advance(2000);
  expect(told()).toEqual([true, '共 0 封，0 封有奖励未领']);
});

test('nobody reads that there are no mails in the moment before theirs show', async () => {
  const { world, until } = await login();
  await until(loadView('EmailListView'));
  world.faults.late = 500;
  void openView('EmailListView');
  const seen = new Set<string>();
  for (let frame = 0; frame < 60; frame++) {
    await advance(FRAME);
    const { grpEmpty, grpEmail } = viewOf('EmailListView')!;
    seen.add(`${grpEmpty.visible} ${rowsIn(grpEmail).length}`);
  }
  expect([...seen]).toEqual(['false 0', 'false 1']);
});

test('of mails that got lost nobody reads that there are none', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { world, until } = await login();
  await until(loadView('EmailListView'));
  world.faults.cut.add(3102);
  void openView('EmailListView');
  await advance(1000);
  expect(viewOf('EmailListView')!.grpEmpty.visible).toBe(false);
});

test('whether there is anything to delete, the server decides, as long as there is a mail', async () => {
  const { until } = await login({ mail: { last: 0, list: [] } });
  await until(loadView('EmailListView'));
  await until(openView('EmailListView'));
  await advance(400);
  const asked = vi.spyOn(user.email, 'reqAllDelete');
  const press = () => tap(viewOf('EmailListView')!.btnAllDelete);
  press();
  expect(asked).not.toHaveBeenCalled();
  // read, and without attachments
  user.email.addEmailData([{ id: 1, st: 1, ir: 1, io: 0, ep: 5000, ty: 1, tid: 4, fi: [3] }]);
  await advance(1000);
  press();
  expect(asked).toHaveBeenCalledOnce();
});

test('unread mails come first; what is read and empty goes when its time has come', async () => {
  await login();
  const { email } = user;
  const mail = (id: number, ir: number, io: number, more = {}) => ({ id, st: id, ir, io, ep: 5000, ty: 1, tid: 4, fi: [3], ...more });
  email.addEmailData([mail(1, 1, 1), mail(2, 1, 0), mail(3, 0, 0), mail(4, 0, 0), mail(3, 1, 1), mail(5, 1, 1, { ep: 0 })]);
  const ids = () => EmailViewModel.getInstance().emailDatas.map(({ id }) => id);
  expect(ids()).toEqual([4, 3, 2, 1]);
  expect(wordsOf(email.emailList[0]).title).toBe('战力第 3 名的奖励');
  email.update(5);
  email.updateReceiveEmail([2]);
  expect(ids()).toEqual([4, 3, 2]);
});

test('at the first opening, too, what came last lies above older mails', async () => {
  const { role, until } = await login();
  await advance(1000);
  sendMail(role, { tid: 2, att: AWARDS });
  await until(loadView('EmailListView'));
  await until(openView('EmailListView'));
  await advance(400);
  expect(rowsIn(viewOf('EmailListView')!.grpEmail).map(({ data }) => data.id)).toEqual([2, 1]);
});

test('mails that came while the line was gone are in the list, and light its dot', async () => {
  const { world, role, until } = await login({ mail: { last: 0, list: [] } });
  sendMail(role, { tid: 2, att: AWARDS });
  await until(user.email.loadFirstEmailData());
  user.email.isOpenEmail = true;
  for (const session of [...world.sessions]) session.close();
  sendMail(role, { tid: 2, att: AWARDS });
  await advance(3000);
  expect([user.email.emailList.map(({ id }) => id).toSorted(), user.email.isOpenEmail]).toEqual([[1, 2], false]);
});

test('a mail that was opened keeps its place in the open list, and nothing flies home', async () => {
  const { role, until } = await login({ mail: { last: 0, list: [] } });
  for (let i = 0; i < 20; i++) sendMail(role, { tid: 2, att: [{ k: ItemId.diamond, v: 100 }] });
  await Promise.all([loadView('EmailListView'), loadView('EmailContentView')]);
  await until(openView('EmailListView'));
  await advance(400);
  const [row] = rowsIn(viewOf('EmailListView')!.grpEmail);
  const { id } = row.data;
  tap(row.btnOpenEmail);
  const flights = [];
  for (let i = 0; i < 10; i++) {
    await advance(50);
    flights.push(stage.children.some((part) => part instanceof Emitter));
  }
  expect([rowsIn(viewOf('EmailListView')!.grpEmail)[0].data.id, user.email.emailList.at(-1)!.id, flights.includes(true)]).toEqual([id, id, false]);
});
