import { expect, test } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { beginErrand } from '../../framework/place.ts';
import { floatedAwards } from '../../ui/items/testing.ts';
import { MechaPage } from './mechaKinds.ts';

const mecha = (id: number, tid: number, growth: object = {}) => ({ id, tid, lv: 1, sr: 0, ts: [1], rts: [], ls: [], back: [], ...growth });

test('the battle mecha stands first; levels and stars are paid, and a recast gives them back', async () => {
  const { until, role, world } = await login({
    levels: { passed: 8 }, bag: { 2: '9000', 2502: '20' }, mecha: { list: { 1: mecha(1, 50001), 2: mecha(2, 50002) }, inBattle: 1 },
  });
  const model = services.mecha;
  await loadView('MechaMainView');
  await until(openView('MechaMainView'));
  await advance(500);
  expect([model.uid, model.mss(true).map(({ id }) => id), model.canUp]).toEqual([1, [1, 2], true]);
  await drill(world, 4474, () => model.mechaLvUp(1, 1, user.mecha.ms![1].lv!, 50001)!);
  // levels 2 and 3: the server has heard both requests, though one reply got lost
  expect([user.mecha.ms![1].back, user.mecha.ms![1].lv]).toEqual([[{ k: 2, v: '5000' }], 3]);
  const left = Number(role.parts.bag[2]);

  model.setMechaId(2);
  viewOf('MechaMainView')!.selectView(MechaPage.MECHA_PAGE3);
  await until(model.mechaStarUp(2));
  expect([role.parts.bag[2502], user.mecha.ms![2].sr, model.singleCanStar(1, 50002)]).toEqual(['0', 1, false]);
  await until(model.mechaBattle(2));
  await until(model.mechaRecast(1));
  expect([model.mss(true)[0].id, user.mecha.ms![1].lv]).toEqual([2, 1]);
  // the strip is sorted when the window opens
  await advance(300);
  expect(rowsIn(viewOf('MechaMainView')!.grpHead).map(({ data }) => data.id)).toEqual([1, 2]);
  expect(Number(role.parts.bag[2])).toBeGreaterThanOrEqual(left + 5000);
});

test('what makes the mecha in battle stronger makes its army stronger; another one waits for its turn', async () => {
  const { until } = await login({
    levels: { passed: 8 }, bag: { 2: '90000', 2501: '20', 2511: '1' },
    mecha: { list: { 1: mecha(1, 50001), 2: mecha(2, 50001) }, inBattle: 1 },
  });
  const model = services.mecha;
  let power = user.userProperty.fightScore;
  const gains = [];
  for (const step of [
    () => model.mechaLvUp(1, 1, 1, 50001), () => model.mechaStarUp(1), () => user.mecha.mechaUseSkillBook(1, 2511),
    () => model.mechaLvUp(2, 1, 1, 50001), () => model.mechaBattle(2), () => model.mechaBattle(1),
  ]) {
    await until(step()!);
    await advance(100);
    gains.push(Math.sign(user.userProperty.fightScore - power));
    power = user.userProperty.fightScore;
  }
  expect(gains).toEqual([1, 1, 1, 0, -1, 1]);
});

test('talents are locked as far as the rules allow, and books want their mechas', async () => {
  await login({ levels: { passed: 8 }, mecha: { list: { 1: mecha(1, 50001, { ts: [1, 2] }) }, inBattle: 1 } });
  const model = services.mecha;
  const own = user.mecha.ms![1];
  expect(model.mechaSkillShowList(own).map(({ hasTalent }) => hasTalent)).toEqual([true, true, false, false]);
  expect([2, 3].map((locked) => model.canSkillLock(4, locked))).toEqual([true, false]);
  expect(model.getNewSkillId({ ...own, rts: [1, 9] })).toEqual({ oldSkillId: 2, newSkillId: 9, index: 1 });
  expect([model.canBookAcitive(101), model.isBookAcitive(101)]).toEqual([false, false]);
  model.setInheritSelect(own, 1);
  model.setInheritSelect(own, 2);
  expect(model.inheritSelects.map((held) => held?.id)).toEqual([undefined, 1]);
});

test('fragments make a mecha, and one that is taken apart gives all back', async () => {
  const { until, role } = await login({ levels: { passed: 8 }, bag: { 2: '90000', 2502: '110' } });
  const model = services.mecha;
  expect(model.canCompose).toBe(true);
  await until(model.mechaCompose(50002, 1)!);
  await advance(300);
  expect([role.parts.bag[2502], model.mss(true).map(({ tid }) => tid), user.mecha.bm]).toEqual(['60', [50001, 50002], 1]);
  viewOf('MechaComposeShowView')?.closeWidget();
  await until(model.mechaStarUp(2)!);
  await until(model.mechaStarUp(2)!);
  await until(model.mechaLvUp(2, 1, 1, 50002)!);
  // to begin again at the first level takes no star, and gives back none
  await until(model.mechaRecast(2)!);
  expect([role.parts.bag, user.mecha.ms![2].sr]).toMatchObject([{ 2: '90000', 2502: '0' }, 2]);
  const [entry] = model.getDeComposeViewLists([5]);
  expect(model.getDeComposeGainList([{ isSel: true, vo: entry }], true)).toBe('2502:110');
  await until(user.mecha.mechaDeCompose(String(entry.extra.uid)));
  expect([role.parts.bag[2502], model.mss(false)]).toEqual(['110', [user.mecha.ms![1]]]);
});

test('who has left before a mecha is made reads it in a line', async () => {
  const { until, world } = await login({ levels: { passed: 8 }, bag: { 2502: '110' } });
  await Promise.all([until(loadView('GetArticleView')), until(loadView('BagView')), until(openView('MechaMainView'))]);
  await advance(1000);
  const told = floatedAwards();
  world.faults.late = 2000;
  beginErrand();
  void services.mecha.mechaCompose(50002, 1);
  await advance(1000);
  tap({ x: 360, y: 5 });
  closeView('MechaMainView');
  await until(openView('BagView'));
  await advance(2000);
  expect([told.mock.calls, viewOf('GetArticleView')]).toEqual([[[[{ k: 50002, v: 1 }]]], undefined]);
});

test('a book of two mechas strengthens every hero', async () => {
  const { until } = await login({ levels: { passed: 8 }, mecha: { list: { 1: mecha(1, 50001, { sr: 1 }), 2: mecha(2, 50002) }, inBattle: 1 } });
  const model = services.mecha;
  const before = user.hero.heroPowerDatas[21001];
  expect([model.bookCanUp, model.canBookUp(101, 0)]).toEqual([true, false]);
  await until(model.mechaActBook(101));
  await advance(300);
  expect([model.getBsDataVo(101), model.bookCanUp]).toEqual([0, false]);
  expect(user.hero.heroPowerDatas[21001]).toBeGreaterThan(before);
});

test('a window that is still on its way opens at the page asked for last', async () => {
  const { until } = await login({ levels: { passed: 8 } });
  services.mecha.jumpToView(MechaPage.MECHA_PAGE1);
  services.mecha.jumpToView(MechaPage.MECHA_PAGE3);
  await until(openView('MechaMainView'));
  await advance(300);
  expect([viewOf('MechaMainView')!.tabView.currentId, services.mecha.curIndex]).toEqual([2, 2]);
});
