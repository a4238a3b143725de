import { autorun } from 'mobx';
import { expect, test, vi } from 'vitest';
import { pass } from '../../../standin/game/clock.ts';
import { login } from '../../../standin/login.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView, viewOf } from '../../core/views.ts';
import { advance, tick } from '../../engine/testing.ts';
import { HeroVo } from '../../heroes/HeroVo.ts';
import { amplificationRow, rankAwards } from './forbidRows.ts';

const open = { levels: { passed: 58 }, player: { level: 28 } };
const rich = { 1311: '100', 1312: '5000', 1313: '5000', 1314: '5000' };
/**
 * The nonzero awk and adv matter: the area must start the same heroes at 0 for both.
 */
const strong = { list: [21001, 22001, 22002, 22003, 23001].map((id) => ({ id, lv: 60, star: 5, awk: 3, adv: 1, an: 0 })) };

test('a stage is won with the heroes of the area, which opens the next one and brings its goals nearer', async () => {
  const { role, until } = await login({ ...open, heroes: strong, bag: rich });
  const { forbidArea: area } = user;
  const view = services.forbidArea;
  expect([view.judeBattleHasHero(), view.forbidBattHasNoneRed, view.customDatas[0].confCust]).toEqual([false, true, 40]);
  expect(area.hasAllHero.map(({ awk, adv }) => awk + adv)).toEqual([0, 0, 0, 0, 0]);

  await until(view.heroOneFight());
  // Five heroes fill the five usable positions, which puts out the red dot for an empty line-up.
  expect([area.getBattleHeroIds().length, view.forbidBattHasNoneRed]).toEqual([5, false]);
  await until(area.reqChallCustom(1));
  expect([area.hadPassMaxCust, area.customListDatas[40].curCanChallCus, view.getCusListMoveIndex()]).toEqual([1, 2, 37]);
  expect(role.parts.bag[1315]).toBe('24');
  // Only stage 1 is passed and stage 2 is next, so a jump to stage 5 must be refused.
  await expect(until(area.reqChallCustom(5))).rejects.toMatchObject({ state: 1001 });

  await until(area.reqRaidCust(1, 10));
  // Of the 100 at login 8 are gone by now, the raid included.
  expect(role.parts.bag[1311]).toBe('92');
  // The flag rises some frames after the raid. The loop has no limit of its own, so a flag that
  // never rises ends in the test's timeout.
  while (!view.forbidTaskAwardRed) await tick();
  expect(view.taskDatas[0]).toMatchObject({ id: 6, state: RewardState.NOTGET });
  await until(area.reqReceTaskAward(6));
  expect(view.forbidTaskAwardRed).toBe(false);
});

test('heroes grow in the area alone, strengthen their camp, and pass their growth on', async () => {
  const { role, until } = await login({ ...open, heroes: strong, bag: rich });
  const { forbidArea: area } = user;
  const view = services.forbidArea;
  await until(area.reqBattle(1, 21001));
  await until(area.reqBattle(3, 22001));
  // Lets the power settle, so that the value kept for comparison already counts the line-up.
  for (let frame = 0; frame < 20; frame++) await tick();
  const hero = area.getHero(21001)!;
  const before = hero.selfForbidPower;
  for (let level = 0; level < 3; level++) await until(area.reqAwkHero(21001));
  await until(area.reqAdvHero(21001));
  for (let frame = 0; frame < 20; frame++) await tick();
  // The last number is the hero's awk outside the area, still 3 as at login, so growth inside does
  // not leak out.
  expect([hero.awk, hero.adv, user.hero.getHero(21001)!.awk]).toEqual([3, 1, 3]);
  expect(hero.selfForbidPower).toBeGreaterThan(before * 1.1);
  // Only the camp of the hero that grew gains the 0.02; the other camp stays at 0.
  expect(area.getFightCountryAddAttr(hero.getCampType, 102)).toBeCloseTo(0.02);
  expect(area.getFightCountryAddAttr(area.getHero(22001)!.getCampType, 102)).toBe(0);

  await until(area.reqInher(21001, 23001));
  // The growth now sits with 23001, which makes it the sole entry of the passive list and leaves
  // the other four in the other one.
  expect([view.passiveHeroList, view.drivHeroList.length]).toEqual([[area.getHero(23001)], 4]);
  await until(area.reqUpAmpLv(1));
  expect([area.ampListDatas[0].lv, role.parts.bag[1314]]).toEqual([2, '4992']);
  // 21001 and 22001 were both placed above, so their bond is active. 23001 was never placed, so a
  // pair with it is not.
  expect(view.isActiveFriend({ type: 1, heroid: '21001;22001' })).toBe(true);
  expect(view.isActiveFriend({ type: 1, heroid: '21001;23001' })).toBe(false);
});

test('the whole server calls the boss; damage fills his boxes', async () => {
  const { role, until } = await login({ ...open, heroes: strong });
  const { forbidArea: area } = user;
  const view = services.forbidArea;
  expect([view.meetOpenFullBs, view.forbidBsRed]).toEqual([true, true]);
  await until(view.heroOneFight());
  // The spy still runs the real method and records the reports, from which the boss's hp is read
  // below.
  const played = vi.spyOn(services.reportPlayer, 'run');
  for (let fight = 0; fight < 3; fight++) await until(area.reqChallFullSevBs());
  // he has what earlier fights of all players have left him
  const [before, after] = played.mock.calls.map(([report]) => report!.pa.us[0]);
  // Compares the first two of three fights: hp starts below the full value, falls further, and the
  // full value stays the same.
  expect([before.hp < before.thp, after.hp < before.hp, after.thp]).toEqual([true, true, before.thp]);
  played.mockRestore();
  expect([area.serBsChallRemaNum, view.forbidBsRed, view.forbidBosBoxRed]).toEqual([0, false, true]);
  await expect(until(area.reqChallFullSevBs())).rejects.toMatchObject({ state: 1001 });
  const [{ value }] = view.fullBossBoxDatas;
  await until(area.reqReceBosAward(value));
  expect([view.fullBossBoxDatas[0].receState, role.parts.forbidArea.boxes]).toEqual([RewardState.HASGET, [value]]);
  await until(area.reqReceFullAward(1, 2));
  // The 2 in the claim is FULL_SEVER, so only state2 changes and the personal award stays
  // unreached.
  expect(area.fullSevChaListDatas.find(({ id }) => id === 1)).toMatchObject({ state1: RewardState.NOTATTAIN, state2: RewardState.HASGET });
});

test('the area closes for a day; then a new season begins, and the last one is paid by mail', async () => {
  const { world, role, until } = await login({ ...open, heroes: strong });
  const { forbidArea: area } = user;
  const view = services.forbidArea;
  await until(view.heroOneFight());
  await until(area.reqChallFullSevBs());
  // enough for a share in the kill
  Object.assign(role.parts.forbidArea, { damage: 100_000 });
  const windows = ['ForbidAreaMainView', 'ForbidBattleMainView'] as const;
  for (const name of windows) await until(openView(name));
  await advance(300);
  pass(world, { days: 4 });
  await advance(2000);
  expect([area.nextOpenRemaT! > 0, view.judeForbidIsOpen, view.forbidAllReds]).toEqual([true, false, false]);
  // Nobody closes the two windows here; they must go by themselves when the area shuts.
  expect(windows.map((name) => viewOf(name))).toEqual([undefined, undefined]);
  pass(world, { days: 1 });
  for (let frame = 0; frame < 10; frame++) await tick();
  // Five days after the fight the count starts again at day 1, and the earlier damage is back to
  // 0.
  expect([view.judeForbidIsOpen, area.openDays, area.hadOpenCust, area.mineHurtToServerBoss]).toEqual([true, 1, 10, 0]);
  const mails = role.parts.mail.list.map(({ t }: { t?: string }) => t);
  // Other mails and their order do not matter, only that both rewards are among them.
  expect(mails).toEqual(expect.arrayContaining(['禁区伤害排名奖励', '禁区首领击败奖励']));
});

test('who looks at a list sees the new one when the server tells all anew', async () => {
  const { role, until } = await login({ ...open, bag: rich });
  const view = services.forbidArea;
  const seen: [boolean, number][] = [];
  // autorun runs once immediately, so seen[0] is the state before the reload; later entries come
  // only from observed changes.
  const stop = autorun(() => seen.push([view.forbidBattleAmplificaRed, view.fullSevChaDatas.filter(({ state2 }) => state2 === RewardState.HASGET).length]));
  // Written straight into the server's role, so the client knows nothing of it until loadData.
  // Level 10 is the highest, which leaves nothing to amplify and clears the flag.
  Object.assign(role.parts.forbidArea, { amplified: { 1: 10, 2: 10, 3: 10 }, goals: { own: [], server: [1] } });
  await until(user.forbidArea.loadData());
  stop();
  expect([seen[0], seen.at(-1)]).toEqual([[true, 0], [false, 1]]);
});

test('levels, ranks and damage are told as players read them', async () => {
  await login(open);
  const { forbidArea: area } = user;
  // A k of 0 reads as level 1 with a next step; k 210 without v is level 10 and the end, so it has
  // no next text.
  expect(amplificationRow(2, { k: 0, v: 202 })).toMatchObject({ lv: 1, isMax: false, nextDes: expect.stringContaining('10%') });
  expect(amplificationRow(2, { k: 210 })).toMatchObject({ lv: 10, isMax: true, nextDes: undefined });
  expect(rankAwards().map(({ rankDes }) => rankDes)).toEqual(['1', '2', '3', '4-10', '11-50', '51-100', '100 名以后']);
  const end = area.getMaxBossProValue();
  // The bar is stretched unevenly and capped: 300,000 gives 0.4, and 999,000,000 stops at 1.
  expect([0, 175_000, 300_000, 999_000_000].map((damage) => area.getShowProByValue(damage) / end)).toEqual([0, 0.3, 0.4, 1]);
  // what a fighter gives to his camp reaches him as well, what he gives to all reaches everybody
  area.hasAllHero = [21001, 22001].map((id) => new HeroVo({ id, cav: id === 21001 ? { 1: { ats: [{ k: 102, v: 0.1 }] }, 5: { ats: [{ k: 102, v: 0.05 }] } } : {} }));
  area.heroBattlePosDatas = { 1: 21001, 3: 22001 };
  area.updateFightCountryAddAttr();
  // Camp 1 gets 0.1 + 0.05 = 0.15, while camp 2 gets only the 0.05 meant for all.
  expect([1, 2].map((camp) => area.getFightCountryAddAttr(camp, 102))).toEqual([expect.closeTo(0.15), 0.05]);
});
