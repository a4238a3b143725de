import { expect, test } from 'vitest';
import { services } from '../../../core/services.ts';
import { user } from '../../../core/user.ts';
import { loadView, openView, viewOf } from '../../../core/views.ts';
import { advance, rowsIn, tap } from '../../../engine/testing.ts';
import { login } from '../../../../standin/login.ts';

const hero = (id: number, lv: number, awk = 0, adv = 0) => ({ id, lv, star: 10, awk, adv, an: 0 });

test('two heroes of a group exchange what they have grown, for diamonds and badges', async () => {
  // 21002 is the grown hero and 22003 the fresh one, so an exchange shows in every value; 22002
  // stands in the formation.
  const list = [hero(21002, 50, 2, 2), hero(22003, 1), hero(21003, 30, 1), hero(22002, 9)];
  const { role, until } = await login({
    levels: { passed: 100 }, heroes: { list, formation: { 1: 22002 } }, bag: { 1: '500', 1012: '30' },
    transformation: { levels: { 21002: 1 } }, mastery: { slots: { 21002: { 0: { s: 9001, p: 0, v: 60, n: 0 } } } },
  });
  const others = ['HeroReplaceResultView', 'HeroReplaceSelectView', 'HeroReplaceTargetView'] as const;
  await Promise.all([loadView('HeroReplaceMainView'), ...others.map((name) => loadView(name))]);
  const model = services.hero;
  model.openReplaceView(0, 21002);
  await advance(400);
  expect([model.curChooseId, model.replaceTargetList.map(({ heroVo }) => heroVo.id)]).toEqual([21002, expect.arrayContaining([22003])]);
  expect(model.canReplace(22002)).toBe(false);
  // The request is sent directly, past the checks of the page, to see that the other side refuses
  // the pair as well.
  await expect(until(user.hero.heroReplace(21002, 22002))).rejects.toHaveProperty('state');
  model.setCurTargetId(22003);
  expect(model.computerReplaceCost(21002, 22003)).toMatchObject([{ k: 1, v: 480 }, { k: 1012, v: 20 }]);
  // another choice on the left leaves a target that doesn't fit: it counts as none
  model.setCurChooseId(22003);
  expect(model.validTargetId).toBe(0);
  // Putting the first giver back makes the target 22003 valid again without choosing him anew.
  model.setCurChooseId(21002);
  await advance(100);
  const page = viewOf('HeroReplaceMainView')!.getTransaction().getFragment(0) as unknown as Skins.HeroReplaceSkin;
  tap(page.btn);
  await advance(400);
  expect(viewOf('HeroReplaceMainView')).toBe(undefined);
  expect(viewOf('HeroReplaceResultView')!.rightAttrTxt.text).toBe('等级 50\n星级 10\n突破 2\n阶级 2\n改造 1');
  // The levels 50 and 1 have changed places, and 500 less the price of 480 leaves 20.
  expect([user.hero.getHero(21002)!.lv, user.hero.getHero(22003)!.lv, role.parts.bag[1]]).toEqual([1, 50, '20']);
  // The one mastery slot has moved along with the growth, from 21002 to 22003.
  expect([21002, 22003].map((id) => user.mastery.masteryData.get(id)?.size)).toEqual([0, 1]);
});

test('a tap in a list chooses, a second one tells more; those who fight stay', async () => {
  await login({ levels: { passed: 100 }, heroes: { list: [hero(21002, 5, 1), hero(22003, 6, 1)], formation: { 1: 22003 } } });
  await Promise.all([loadView('HeroReplaceSelectView'), loadView('HeroInfoPopView')]);
  await openView('HeroReplaceSelectView');
  await advance(300);
  const group = services.hero.checkInReplace(21002);
  const view = viewOf('HeroReplaceSelectView')!;
  // Groups count from 1 and the children from 0, hence the step back by one.
  tap(view.selectGrp.children[group - 1]);
  await advance(300);
  const [first, second] = rowsIn(view.itemGrp);
  tap(second);
  await advance(100);
  // The second row is 22003, who fights, so his tap chooses nobody.
  expect(services.hero.curChooseId).toBe(0);
  tap(first);
  await advance(100);
  expect([first.selectImg.visible, second.selectImg.visible]).toEqual([true, false]);
  tap(first);
  await advance(300);
  // The second tap on 21002 opens his details and leaves him chosen.
  expect([services.hero.curChooseId, viewOf('HeroInfoPopView')!.id]).toEqual([21002, 21002]);
});
