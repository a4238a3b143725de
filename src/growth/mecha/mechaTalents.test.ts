import { expect, test, vi } from 'vitest';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, lift, press, rowsIn, tap } from '../../engine/testing.ts';

const mecha = (id: number, growth: object = {}) => ({ id, tid: 50001, lv: 1, sr: 0, ts: [1], rts: [], ls: [], back: [], ...growth });

/** The window of lessons, for a mecha that knows one talent. */
async function openLessons() {
  const { until, world } = await login({ levels: { passed: 8 }, bag: { 1: '900' }, mecha: { list: { 1: mecha(1) }, inBattle: 1 } });
  const model = services.mecha;
  model.setFirstMechaId();
  await loadView('MechaSkillLearnView');
  await until(openView('MechaSkillLearnView', 1));
  await advance(300);
  return { until, world, model, view: viewOf('MechaSkillLearnView')! };
}

test('a lesson waits for a decision, wherever players go meanwhile; a refused one leaves nothing to decide', async () => {
  const { until, role } = await login({
    levels: { passed: 8 }, bag: { 1: '170' }, mecha: { list: { 1: mecha(1, { ts: [1, 2, 3, 4], ls: [1, 2, 3] }) }, inBattle: 1 },
  });
  const model = services.mecha;
  model.setFirstMechaId();
  const own = user.mecha.ms![1];
  await loadView('MechaSkillLearnView');
  await until(openView('MechaSkillLearnView', 1));
  await advance(300);
  await until(model.mechaLearnSkill(1, 3));
  const learnt = [...own.rts!];
  expect([learnt.slice(0, 3), learnt.length, model.learnState, role.parts.bag[1]]).toEqual([[1, 2, 3], 4, 1, '70']);
  // a ring marks the new one
  await advance(200);
  const rings = (rowsIn(viewOf('MechaSkillLearnView')!.oldGrp) as any[]).map(({ grpEff }) => grpEff.numChildren);
  expect(rings).toEqual([0, 0, 0, 1]);
  // an old one would go: neither an X nor a finger beside the window decides that
  expect(viewOf('MechaSkillLearnView')!.comTop.btnBack.visible).toBe(false);
  await advance(1000);
  tap({ x: 360, y: 5 });
  await advance(300);
  expect(own.rts).toEqual(learnt);
  closeView('MechaSkillLearnView');
  await advance(300);
  expect([own.ts, own.rts]).toEqual([[1, 2, 3, 4], learnt]);
  await until(model.mechaSkillChange(1, 1));
  expect([own.ts, own.rts, model.learnState]).toEqual([learnt, [], 0]);

  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await expect(until(model.mechaLearnSkill(1, 3))).rejects.toMatchObject({ state: 1002 });
  expect(model.learnState).toBe(0);
});

test('who closes before they have seen what a lesson brings chooses later; who has seen it keeps it', async () => {
  const { until, world } = await login({ levels: { passed: 8 }, bag: { 1: '900' }, mecha: { list: { 1: mecha(1) }, inBattle: 1 } });
  const model = services.mecha;
  model.setFirstMechaId();
  await loadView('MechaSkillLearnView');
  const open = () => until(openView('MechaSkillLearnView', 1));
  const tapBeside = async (wait: number) => {
    await advance(wait);
    tap({ x: 360, y: 5 });
    await advance(100);
    return [viewOf('MechaSkillLearnView') !== undefined, user.mecha.ms![1].rts!.length];
  };
  await open();
  await advance(1000);
  world.faults.late = 600;
  void model.mechaLearnSkill(1, 3);
  expect(await tapBeside(300)).toEqual([false, 0]);
  await advance(1000);
  await open();
  expect([await tapBeside(150), await tapBeside(1000)]).toEqual([[true, 2], [false, 2]]);
  await advance(1000);
  expect(user.mecha.ms![1].rts).toEqual([]);
});

test('who leaves as a lesson\'s result comes, before it shows, chooses later', async () => {
  const { world, model, view } = await openLessons();
  world.faults.late = 600;
  void model.mechaLearnSkill(1, 3);
  await advance(590);
  press({ x: 660, y: 165 });
  await advance(90);
  lift();
  await advance(1000);
  expect([view.stage, user.mecha.ms![1].rts!.length]).toEqual([undefined, 2]);
});

test('on a slow line, who has chosen closes the window or learns on, and is asked nothing more', async () => {
  const { until, world, model, view } = await openLessons();
  await until(model.mechaLearnSkill(1, 3));
  await advance(1000);
  world.faults.late = 600;
  const choose = vi.spyOn(user.mecha, 'mechaSkillChange');
  tap(view.saveBtn);
  await advance(400);
  void model.mechaLearnSkill(1, 3);
  await advance(2000);
  expect([user.mecha.ms![1].rts!.length, model.learnState, view.saveBtn.visible]).toEqual([3, 1, true]);
  tap(view.saveBtn);
  await advance(400);
  view.closeWidget();
  await advance(1000);
  expect([choose.mock.calls.length, user.mecha.ms![1].rts]).toEqual([2, []]);
});

test('what players haven\'t seen yet waits for them, though they have kept the last result just before', async () => {
  const { until, world, model, view } = await openLessons();
  await until(model.mechaLearnSkill(1, 3));
  await advance(1000);
  world.faults.late = 1500;
  tap(view.saveBtn);
  await advance(500);
  void model.mechaLearnSkill(1, 3);
  await advance(500);
  view.closeWidget();
  await advance(5000);
  expect(user.mecha.ms![1].rts).toHaveLength(3);
});

test('a lesson that nobody answers can be kept: what the server says then ends the wait', async () => {
  const { until, world, model, view } = await openLessons();
  const { saveBtn, cancelBtn } = view;
  const shown = () => [saveBtn.visible, cancelBtn.visible, model.learnState];
  expect(shown()).toEqual([false, false, 0]);

  vi.spyOn(console, 'warn').mockImplementation(() => {});
  world.faults.silent.add(4478);
  const lesson = expect(until(model.mechaLearnSkill(1, 1))).rejects.toThrow();
  await advance(12_000);
  await lesson;
  await advance(100);
  expect(shown()).toEqual([true, false, 1]);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  tap(saveBtn);
  await advance(300);
  expect(shown()).toEqual([false, false, 0]);
});

test('a lesson takes vouchers, and diamonds when they run out', async () => {
  const { until, role } = await login({
    levels: { passed: 8 }, bag: { 1: '50', 2517: '6' }, mecha: { list: { 1: mecha(1) }, inBattle: 1 },
  });
  const model = services.mecha;
  const paid = [];
  for (let lesson = 0; lesson < 2; lesson++) {
    paid.push(model.getLearnCostShow(2).k);
    await until(model.mechaLearnSkill(1, 2));
    await until(model.mechaSkillChange(1, 1));
  }
  expect([paid, role.parts.bag[2517], role.parts.bag[1]]).toEqual([[2517, 1], '1', '0']);
});

test('a book teaches its talent once, also out of a box', async () => {
  const { until, role } = await login({
    levels: { passed: 8 }, bag: { 2511: '2', 2516: '1' }, mecha: { list: { 1: mecha(1) }, inBattle: 1 },
  });
  const model = services.mecha;
  expect(model.canLearn).toBe(true);
  await until(model.mechaUseSkillBook(1, 2511));
  expect([user.mecha.ms![1].ts, model.canUseSkillBook(1, 2511)]).toEqual([[1, 2], false]);
  await until(Promise.all([user.bag.useItemRequest(2516, 1, '3'), model.mechaUseSkillBook(1, 2513)]));
  expect([user.mecha.ms![1].ts, role.parts.bag[2513]]).toEqual([[1, 2, 7], '0']);
});

test('an heir takes over the talents, and what the giver has cost comes back', async () => {
  const { until, role } = await login({
    levels: { passed: 8 }, bag: { 1: '200', 2: '0' },
    mecha: { list: { 1: mecha(1), 2: mecha(2, { ts: [5, 6], ls: [5], back: [{ k: 2, v: 900 }] }), 3: mecha(3) }, inBattle: 1 },
  });
  await until(services.mecha.mechaInherit(2, 3));
  expect(Object.keys(user.mecha.ms!)).toEqual(['1', '3']);
  expect([user.mecha.ms![3].ts, user.mecha.ms![3].ls, role.parts.bag[1], role.parts.bag[2]]).toEqual([[5, 6], [5], '0', '900']);
});

test.each([
  ['for a better one goes at once', 1, 10, []],
  ['for a lesser one goes only after a question', 10, 1, [1]],
])('an old talent %s', async (_how, old, taken, rest) => {
  const { until } = await login({ levels: { passed: 8 }, mecha: { list: { 1: mecha(1, { ts: [old], rts: [taken] }) }, inBattle: 1 } });
  for (const name of ['MechaSkillLearnView', 'CommonTipView'] as const) await loadView(name);
  await until(openView('MechaSkillLearnView', 1));
  await advance(500);
  tap(viewOf('MechaSkillLearnView')!.saveBtn);
  await advance(500);
  expect(user.mecha.ms![1].rts).toEqual(rest);
  if (!rest.length) return;
  tap(viewOf('CommonTipView')!.yesBtn);
  await advance(500);
  expect([user.mecha.ms![1].ts, user.mecha.ms![1].rts]).toEqual([[taken], []]);
});

test.each([
  ['a better talent', [10, 1, 4, 3], [], 1],
  ['a better one that is locked', [10, 1, 4, 3], [10], 0],
  ['none, with a free place', [10, 1], [], 0],
])('a book that may take the place of %s', async (_what, ts, ls, asks) => {
  const { until, role } = await login({
    levels: { passed: 8 }, bag: { 2511: '1' }, mecha: { list: { 1: mecha(1, { ts, ls }) }, inBattle: 1 },
  });
  for (const name of ['MechaSkillSelectView', 'CommonTipView'] as const) await loadView(name);
  await until(openView('MechaSkillSelectView', 1));
  await advance(500);
  tap(viewOf('MechaSkillSelectView')!.btn);
  await advance(500);
  expect(role.parts.bag[2511]).toBe(String(asks));
  if (asks) tap(viewOf('CommonTipView')!.yesBtn);
  await advance(500);
  expect([user.mecha.ms![1].ts!.includes(2), role.parts.bag[2511]]).toEqual([true, '0']);
});

test('a mecha that passes its talents on goes only after a question', async () => {
  const { until } = await login({
    levels: { passed: 8 }, bag: { 1: '200' }, mecha: { list: { 1: mecha(1), 2: mecha(2, { ts: [5] }), 3: mecha(3) }, inBattle: 1 },
  });
  for (const name of ['MechaInheritShowView', 'CommonTipView'] as const) await loadView(name);
  await until(openView('MechaInheritShowView', { mid: 2 }));
  services.mecha.setInheritSelect(user.mecha.ms![3], 2);
  await advance(500);
  tap(viewOf('MechaInheritShowView')!.btn);
  await advance(500);
  expect(Object.keys(user.mecha.ms!)).toEqual(['1', '2', '3']);
  tap(viewOf('CommonTipView')!.yesBtn);
  await advance(500);
  expect([Object.keys(user.mecha.ms!), user.mecha.ms![3].ts]).toEqual([['1', '3'], [5]]);
});
