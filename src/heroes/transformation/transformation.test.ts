/*
 * Plays hero transformation through from login to the changed role. Each test logs in with its own
 * bag, heroes and levels, acts through the view's buttons or the model, and then compares the
 * role's parts with what the client's stores say. Time moves by advance(), and until() carries a
 * pending promise to its end, so the order of taps, waits and assertions is part of what is
 * tested.
 */
import { expect, test, vi } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance, tap } from '../../engine/testing.ts';
import { HeroFigure } from '../../ui/hero/HeroFigure.ts';

/**
 * Ten stars unless told otherwise. The nine of 21002 make the difference in the first test, where
 * raise() gives undefined for him.
 */
const hero = (id: number, star = 10) => ({ id, lv: 50, star, awk: 0, adv: 0, an: 0 });
const ready = { levels: { passed: 100 }, heroes: { list: [hero(21007), hero(21002, 9)], formation: { 1: 21007 } } };

test('a hero with all his stars rises for cores, and at some levels for fragments of his own', async () => {
  // Level 3 with 200 of item 1094: one tap leads to level 4 and takes 11, hence the '189' below.
  // The five of item 3007 are too few for the eight that the next level asks.
  const { world, role, until } = await login({ ...ready, bag: { 1094: '200', 3007: '5' }, transformation: { levels: { 21007: 3 } } });
  const { mercenaryTransformation: model } = services;
  await until(openView('MercenaryTransformationMainView'));
  await advance(300);
  const screen = viewOf('MercenaryTransformationMainView')!;
  expect([model.hid, model.isShowHeroRefer]).toEqual([21007, true]);
  const power = user.hero.getHero(21007)!.selfPower;
  // Spied on the prototype, because the view makes its own figure. Six seconds without a tap must
  // pass without a cheer, and the tap must then bring exactly one.
  const cheers = vi.spyOn(HeroFigure.prototype, 'cheer');
  await advance(6000);
  expect(cheers).not.toHaveBeenCalled();
  tap(screen.btnLevel);
  await advance(400);
  expect(cheers).toHaveBeenCalledOnce();
  expect([model.getTransFormationLv(21007), role.parts.bag[1094]]).toEqual([4, '189']);
  expect(user.hero.getHero(21007)!.selfPower).toBeGreaterThan(power);
  // the fifth asks eight fragments
  expect([model.getneedHeroByid(21007), model.canLevel(21007), model.raise()]).toEqual([8, false, undefined]);
  model.selectHero(21002);
  expect(model.raise()).toBeUndefined();
  user.hero.getHero(21007);
  // With 500 in the bag the eight fragments are no obstacle to the drill of upLevel().
  role.parts.bag[3007] = '500';
  await drill(world, 3467, () => model.upLevel(21007));
});

// The levels after each of nine taps, 500 ms apart, from level 2. The second tap reaches 4, whose
// next level takes fragments too; the taps 500 and 1000 ms later change nothing, and the one after
// 1500 ms goes on to 5. Replies that take 400 ms still arrive before the next tap, so both rows
// are alike.
test.each([
  [0, [3, 4, 4, 4, 5, 6, 7, 8, 9]],
  [400, [3, 4, 4, 4, 5, 6, 7, 8, 9]],
])('with replies after %i ms whoever taps on has a second to read that the next level also takes of the fragments, and then goes on', async (late, reached) => {
  const { world, role, until } = await login({ ...ready, bag: { 1094: '9000', 3007: '500' }, transformation: { levels: { 21007: 2 } } });
  await until(openView('MercenaryTransformationMainView'));
  await advance(600);
  const { btnLevel } = viewOf('MercenaryTransformationMainView')!;
  // Taken once, so that all taps hit the same point of the stage, whatever happens to the button
  // meanwhile.
  const place = btnLevel.toStage(btnLevel.width / 2, btnLevel.height / 2);
  world.faults.late = late;
  const levels: number[] = [];
  for (let taps = 0; taps < 9; taps++) {
    tap(place);
    await advance(500);
    levels.push(role.parts.transformation.levels[21007]);
  }
  expect(levels).toEqual(reached);
});

test('talents are chosen tier by tier, and come back for money', async () => {
  const { role, until } = await login({ ...ready, bag: { 1: '250' }, transformation: { levels: { 21007: 12 } } });
  const { mercenaryTransformation: model } = services;
  await until(loadView('SkillChnageSussessView'));
  model.selectHero(21007);
  // Entry 2 is index 1 of tier 2 and entry 3 is index 0 of tier 3, as the choices at the end show.
  const [, , other, third] = model.getSkillShowList(21007);
  const select = ({ skillId, count, icon, name, index }: typeof third) => model.setSkillId(skillId, count, icon, name, index);
  // Tier 3 is tried while the tiers below it are empty; choose() must then leave no record for the
  // hero.
  select(third);
  await until(model.choose());
  expect(user.mercenaryTransformation.hlt[21007]).toBeUndefined();
  // From the lowest tier up, since each one opens the next.
  for (const node of [model.getSkillShowList(21007)[0], other, third]) {
    await advance(100);
    // Closes the popup of the round before. The last one stays open for the check of its text.
    viewOf('SkillChnageSussessView')?.closeWidget();
    select(node);
    // the player has gone on to another hero before the reply
    const chosen = model.choose();
    model.selectHero(21002);
    await until(chosen);
    model.selectHero(21007);
  }
  expect(role.parts.transformation.choices[21007]).toEqual({ 1: 0, 2: 1, 3: 0 });
  expect([model.isActive(21007, 2, other.skillId), model.canChange(21007)]).toEqual([true, false]);
  await advance(100);
  expect(viewOf('SkillChnageSussessView')!.labTalent.text).toBe(third.name);
  // The next request is meant to be refused, so its warning is kept out of the test output.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Tier 2 already holds choice 1; asking for 0 is turned down with state 1001.
  await expect(until(model.upSkills(21007, 2, 0))).rejects.toMatchObject({ state: 1001 });
  // The reset takes 200 of item 1, so 250 becomes '50', and tier 1 is without a choice again.
  await until(model.upResetSkills(21007));
  expect([role.parts.bag[1], model.isshow(21007, 1)]).toEqual(['50', false]);
});

test('without a hero who can be transformed there is nothing to tap', async () => {
  const { until } = await login({ ...ready, heroes: { list: [hero(21001)], formation: { 1: 21001 } } });
  await until(openView('MercenaryTransformationMainView'));
  await advance(300);
  const { grpPatch, btnLevel, btnChoose, btnReset } = viewOf('MercenaryTransformationMainView')!;
  // These taps have no assertion of their own: what counts is that none of them throws.
  for (const part of [grpPatch, btnLevel, btnChoose, btnReset]) tap(part);
  expect(btnLevel.visible).toBe(false);
});
