/*
 * Plays the arms through from a login: each test logs in a role with arms and goods of its own,
 * acts through the model or by taps, and compares what the model or page shows with what the
 * role's bag holds. Requests are awaited with `until`, and `advance` lets time pass for pop-ups,
 * delayed replies and redrawing. The order of steps matters, since prices, marks and places on the
 * screen are noted before the action that changes them.
 */
import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, tap } from '../../engine/testing.ts';
import { LevelUpClip } from '../../ui/effects/LevelUpClip.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import type { HeroArmsMarkView } from './HeroArmsMarkView.ts';
import type { HeroArmsUpView } from './HeroArmsUpView.ts';
import type { HeroArmsView } from './HeroArmsView.ts';

/**
 * Well past the opening of the arms: a role with 40 levels passed gets them with its next win, as
 * the second test shows.
 */
const OPEN = { levels: { passed: 100 } };
const HERO = 21001;
/**
 * A bare arm that nobody wears; `growth` is spread last, so whatever a test names there wins over
 * the defaults.
 */
const arm = (tid: number, growth: object = {}) => ({ tid, lv: 0, step: 0, mlv: 0, ams: {}, aml: [], hid: 0, ...growth });
/**
 * The keys of `list` are the arms' uids; the bag holds its counts as strings, which is why the
 * tests compare with strings.
 */
const owning = (list: Record<number, object>, bag: Record<number, string> = {}) => login({ ...OPEN, bag, heroArms: { last: 9, list } });

/** Agrees to what the pop-up asks. */
async function agree(asking: () => void) {
  // Loaded before the question is put, so that 400 ms are enough for the pop-up to stand there and
  // `viewOf` to find its button.
  await loadView('CommonTipView');
  asking();
  await advance(400);
  tap(viewOf('CommonTipView')!.yesBtn);
  await advance(400);
}

test('an arm strengthens who wears it, and more with each level and step', async () => {
  const { until, role, world } = await owning({ 1: arm(94001), 2: arm(94003) }, { 2: '900000', 2901: '999', 2902: '99' });
  const model = services.heroArms;
  const power = () => user.hero.heroPowerDatas[HERO];
  const powers = [power()];
  const note = async () => {
    await advance(300);
    powers.push(power());
  };
  // Goods for growth are in the bag, yet nothing can be raised while the hero wears no arm.
  expect([model.canOnePut(HERO, 1), model.canUp(HERO)]).toEqual([true, false]);
  await until(model.heroArmsPutOn(1, HERO, 1));
  await note();
  expect([String(model.getHeroArmsUidByKey(HERO, 1)), model.canOnePut(HERO, 1), model.canOnePut(HERO, 2)]).toEqual(['1', false, true]);

  await drill(world, 4883, () => model.heroArmsLv(model.getDataVoByUid(1), 1, 1)!);
  // Taken before the raise, because `getRaise` counts from the present level. At level 10 no room
  // is left under the cap, and it would name the price of all ten levels asked for.
  const price = model.getRaiseCost(model.getDataVoByUid(1)!, 10);
  const held = Number(role.parts.bag[2901]);
  await until(model.heroArmsLv(model.getDataVoByUid(1), 1, 10)!);
  await note();
  // ten more were asked for, but the first step ends at level 10: the button said so
  expect(held - Number(role.parts.bag[2901])).toBe(price.v);
  // 38 is the price of levels 1 to 10 together, including whatever the drill before had already
  // bought.
  expect([model.getDataVoByUid(1)!.lv, role.parts.bag[2901]]).toEqual([10, String(999 - 38)]);
  // At the cap there is no request to wait for. Only the step reopens the levels, so the two hints
  // swap here and swap back after it.
  expect(model.heroArmsLv(model.getDataVoByUid(1), 1, 1)).toBeUndefined();
  expect([model.canOneUp(HERO, 1, 1), model.canOneStep(HERO, 1)]).toEqual([false, true]);
  await until(model.heroArmsStepUp(model.getDataVoByUid(1), 1)!);
  await note();
  expect([model.canOneUp(HERO, 1, 1), model.canOneStep(HERO, 1)]).toEqual([true, false]);

  await until(model.heroArmsPutOff(1, HERO)!);
  await note();
  // In rising order come the two powers without an arm, then worn, levelled and stepped. This
  // holds only if taking the arm off brings back the first power and no growth lowers it.
  expect(powers.toSorted((a, b) => a - b)).toEqual([powers[0], powers[4], ...powers.slice(1, 4)]);
  expect([powers[4], model.getHeroArmsUidByKey(HERO, 1)]).toEqual([powers[0], -1]);
});

test('the level that opens the arms brings the first two, and the way to them', async () => {
  const { until } = await login({ levels: { passed: 40, wave: 4 } });
  // The spy only listens and still lets errors through to the console; its empty list of calls at
  // the end shows that opening the arms logged none.
  const logged = vi.spyOn(console, 'error');
  const { heroArms } = services;
  expect([user.heroArms.am, heroArms.getIsOpenHeroArms()]).toEqual([undefined, false]);
  await until(user.levels.toNextBattle('1:1.00|1:0.00,1:10'));
  await advance(6000);
  expect([Object.keys(user.heroArms.am!), heroArms.isShowHeroArmsRed, logged.mock.calls]).toEqual([['1', '2'], true, []]);
});

test('costs end at the caps; steps take fragments by quality', async () => {
  await owning({});
  const model = services.heroArms;
  // Level 60 is the cap, so of ten levels asked for from 55 only 56 to 60 are priced, 84 in sum.
  expect([model.getHeroArmsMaxLv(94001), model.getLevelCost(94001, 55, 10)]).toEqual([60, { k: 2901, v: 84 }]);
  // The cost at step 2 is that of reaching step 3, which takes 4 fragments as well. Step 5 is the
  // highest and costs nothing more.
  expect([model.getStepCost(94001, 2), model.getStepCost(94001, 5)]).toEqual([[{ k: 2902, v: 9 }, { k: 2, v: 30000 }, { k: 84001, v: 4 }], []]);
  // Sums steps 1 and 2, neither of which takes fragments.
  expect([model.getStepCostBefore(94001, 0), model.getStepCostBefore(94001, 2)]).toEqual([[], [{ k: 2, v: 30000 }, { k: 2902, v: 7 }]]);
  // At the highest step the next value repeats the present one instead of reading a step beyond
  // the table.
  expect(model.getAttrStepShowList(94001, 5)).toContainEqual({ attrId: 413, curValue: 23, nextValue: 23, isMax: true });
  // Mark level 0 has no row: it gives no attributes, but its texts are borrowed from level 1.
  expect([model.getAttrMark(0), model.getAttrMarkDesc(0)]).toEqual([[], [24801, 24802]]);
  // The price goes by how many marks will be locked, so the second lock costs 50 and the first has
  // no price.
  expect([2, 1].map((locked) => model.getLockCostByCount(locked))).toEqual([{ k: 1, v: 50 }, undefined]);
  expect([94001, 97004].map((id) => ItemConfig.getData(id)?.name)).toEqual(['速射机炮', '方舟核心']);
});

test('marks fill the slots that their level opens; locked ones outlast a rebuild', async () => {
  const { until } = await owning({ 1: arm(96001, { hid: HERO, mlv: 2, ams: { 1: 14 } }) }, { 1: '500', 2: '900000', 2903: '99', 2904: '1' });
  const model = services.heroArms;
  model.setHeroId(HERO);
  await until(model.heroArmsMarkLvUp(1, 1)!);
  const marks = () => Object.values(model.getDataVoByUid(1)!.ams!);
  // Reaching mark level 3 opened slot 2 and filled it at once. Filled slots leave `isNone` out,
  // hence the default.
  expect([marks().length, model.getMarkSkillShowList(1).map(({ isNone = false }) => isNone)]).toEqual([2, [false, false, true, true]]);

  await loadView('HeroArmsMarkBuildView');
  await until(openView('HeroArmsMarkBuildView'));
  await agree(() => model.heroArmsMarkLock(1, 1));
  // In the right column slot 1 is locked and stays visible, slot 2 is hidden because a rebuild
  // will change it, and the empty slots 3 and 4 show question marks in any case.
  expect([model.getDataVoByUid(1)!.aml, model.buildShowList[1].map(({ isShowWenHao }) => isShowWenHao)]).toEqual([[1], [false, true, true, true]]);
  // The mark in slot 2 must be kept now, since the rebuild replaces it.
  const [, before] = marks();
  await agree(() => model.heroArmsMarkReBuild(1));
  // The locked mark 14 is still in place, the left column goes on showing what slot 2 held before,
  // and the only 2904 is spent.
  expect([marks()[0], model.buildShowList[0][1].text, user.bag.getCount(2904)]).toEqual([14, services.heroArmsConfig.heroArmsMarkVo(before)!.name, '0']);
  expect(model.buildShowList[0][0].desc).toBe('攻击+2%');
  viewOf('HeroArmsMarkBuildView')!.closeWidget();
  expect(model.buildShowList).toEqual([]);
});

test('who locks one mark right after the other reads what the next one costs', async () => {
  const { world } = await owning({ 1: arm(96001, { hid: HERO, mlv: 9, ams: { 1: 14, 2: 14, 3: 14 } }) }, { 1: '500' });
  // Replies come 2000 ms late, so the second lock is asked for while the first is still
  // unanswered. The 5000 ms further down outlast two such delays in a row.
  world.faults.late = 2000;
  // Stands in for the pop-up and agrees at once, keeping the texts of the questions for the check
  // below.
  const ask = vi.spyOn(CommonUtils, 'showCommonTipView').mockImplementation(({ okCallBack }) => void okCallBack!());
  for (const slot of [1, 2]) services.heroArms.heroArmsMarkLock(1, slot);
  await advance(5000);
  // Only the second question names 50, and 500 falls to 450: the free lock and the paid one are
  // each charged as they were announced.
  expect([ask.mock.calls.map(([{ tipStr }]) => tipStr!.includes('50')), user.bag.getCount(1)]).toEqual([[false, true], '450']);
});

test('a mark that has just been drawn isn\'t locked by who taps on at the question before', async () => {
  await owning({ 1: arm(96001, { hid: HERO, mlv: 2, ams: { 1: 14, 2: 14 } }) }, { 1: '500', 2904: '9' });
  const model = services.heroArms;
  model.setHeroId(HERO);
  for (const name of ['HeroArmsMarkBuildView', 'CommonTipView'] as const) await loadView(name);
  await openView('HeroArmsMarkBuildView');
  await advance(500);
  const row = rowsIn(viewOf('HeroArmsMarkBuildView')!.rightGrp)[0];
  // A point inside the first row, turned into stage coordinates and kept, so that later taps hit
  // the same spot even if the rows are drawn anew.
  const place = row.toStage(250, 60);
  model.heroArmsMarkReBuild(1);
  await advance(500);
  tap(viewOf('CommonTipView')!.yesBtn);
  // Waits in small steps for the moment when the new mark in slot 1 appears, because the pause for
  // taps is measured from there.
  while (model.buildShowList[1][0].isShowWenHao) await advance(20);
  await advance(150);
  // About 150 ms after the mark appeared this tap must do nothing; the same tap 500 ms later opens
  // the question.
  tap(place);
  await advance(500);
  expect(viewOf('CommonTipView')).toBeUndefined();
  tap(place);
  await advance(500);
  expect(viewOf('CommonTipView')).toBeDefined();
});

test('fragments make an arm; the workshop and a reset give all back', async () => {
  const { until, role, world } = await owning({ 1: arm(94001, { lv: 10, step: 1 }), 2: arm(94002) }, { 84001: '21' });
  const model = services.heroArms;
  expect(model.isShowIlluRed).toBe(true);
  await until(user.heroArms.heroArmsCompose(94001, 1));
  // Making the arm took 20 of the 21 fragments, and the new arm joins the list at its end.
  expect([role.parts.bag[84001], model.curHasHeroArms.map(({ data }) => data.tid)]).toEqual(['1', [94001, 94002, 94001]]);
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  // The first reset is refused: the arm must keep its level and one error is logged, which the
  // silenced console swallows. With the refusal lifted the same reset goes through.
  world.faults.refuse.set(4891, 1001);
  await agree(() => model.heroArmsReset(1));
  expect([model.getDataVoByUid(1)!.lv, logged.mock.calls.length]).toEqual([10, 1]);
  logged.mockRestore();
  world.faults.refuse.delete(4891);
  await agree(() => model.heroArmsReset(1));
  // The 38 are what ten levels cost in the first test, and the 2 of 2902 come back for the one
  // step.
  expect([model.getDataVoByUid(1)!.lv, role.parts.bag[2901], role.parts.bag[2902]]).toEqual([0, '38', '2']);
  await until(user.work.meltHeroArmsResolve('1'));
  await until(user.work.meltHeroArmsSmelt('2', '84001:21'));
  // Arm 1 brought 20 fragments to the one left over, which makes the 21 handed in with arm 2. Of
  // three arms only the composed one remains.
  expect([role.parts.bag[84001], role.parts.bag[2901], model.curHasHeroArms.length]).toEqual(['0', String(38 + 40 + 42), 1]);
});

test('a player puts an arm on, raises it and takes it off again', async () => {
  const { until } = await owning({ 1: arm(94001) }, { 2: '900000', 2901: '99' });
  for (const name of ['HeroArmsMainView', 'HeroArmsPutView', 'HeroArmsMainUpView'] as const) await loadView(name);
  await until(openView('HeroArmsMainView'));
  await advance(500);
  const page = viewOf('HeroArmsMainView')!.getTransaction().getFragment(0) as HeroArmsView;
  expect([page.noneGrp.visible, page.resetBtn.visible]).toEqual([true, false]);
  tap(page.btn);
  await advance(500);
  const [row] = rowsIn(viewOf('HeroArmsPutView')!.itemGrp);
  tap(row.btn);
  await advance(500);
  expect([viewOf('HeroArmsPutView'), page.hasGrp.visible, page.stepTxt.text]).toEqual([undefined, true, '+0']);

  // The same button that offered arms to put on now leads to the growth of the worn one.
  tap(page.btn);
  await advance(500);
  const growth = viewOf('HeroArmsMainUpView')!;
  // Spied on the prototype, so a burst counts whichever clip plays it.
  const bursts = vi.spyOn(LevelUpClip.prototype, 'play');
  tap((growth.getTransaction().getFragment(0) as HeroArmsUpView).tenBtn);
  await advance(500);
  // All ten levels up to the cap were bought for 38, and 99 became 61.
  expect([page.lvTxt.text, user.bag.getCount(2901)]).toEqual(['等级 10/10', '61']);
  for (const tab of [1, 2]) {
    growth.tabView.onButtonClick(tab);
    await advance(300);
  }
  // a purple arm has no marks, and while they show no arm is changed
  expect([(growth.getTransaction().getFragment(2) as HeroArmsMarkView).limitGrp.visible, growth.offBtn.visible]).toEqual([true, false]);
  // The button for taking off is hidden on the page of marks, so the first tab has to be back
  // before it can be tapped.
  growth.tabView.onButtonClick(0);
  await advance(300);
  tap(growth.offBtn);
  await advance(300);
  expect([growth.noneGrp.visible, growth.offBtn.visible, page.noneGrp.visible]).toEqual([true, false, true]);
  // it shone when it grew, and then only
  expect(bursts).toHaveBeenCalledOnce();
});

test('an own arm can be shown to others, who see it without that button; unknown ones open nothing', async () => {
  const { world } = await owning({ 1: arm(95001, { lv: 7 }) });
  await loadView('HeroArmsInfoView');
  const look = async (tapped: object) => {
    route(20025, tapped);
    await advance(300);
    const view = viewOf('HeroArmsInfoView');
    // Read before the tap on the button and before closing; with no view open the result is
    // undefined.
    const seen = view && [view.showBtn.visible, view.icon.data!.extra!.lv];
    if (view?.showBtn.visible) tap(view.showBtn);
    await advance(300);
    view?.closeWidget();
    return seen;
  };
  expect(await look({ from: 'bag', uid: 1, tid: 95001 })).toEqual([true, 7]);
  // The tap in the look before shared the arm in the chat, and the newest message carries its
  // data.
  const { share } = world.parts.chat.msgs.at(-1);
  expect(await look({ from: '', uid: -1, equipVo: share.avo })).toEqual([false, 7]);
  // Known by its `tid` alone, an arm is shown at level 0.
  expect(await look({ from: '', uid: -1, tid: 95001 })).toEqual([false, 0]);
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Neither a uid that the player doesn't own nor a `tid` without a row opens the view, and each
  // leaves one warning.
  expect([await look({ from: '', uid: 5 }), await look({ from: '', uid: -1, equipVo: arm(99999) })]).toEqual([undefined, undefined]);
  expect(warn).toHaveBeenCalledTimes(2);
});
