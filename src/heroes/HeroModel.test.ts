import { expect, test, vi } from 'vitest';
import { grant } from '../../standin/game/bag.ts';
import { login } from '../../standin/login.ts';
import { EventMgr } from '../boot/EventMgr.ts';
import { GameEvent } from '../core/GameEvent.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { advance } from '../engine/testing.ts';
import { Operation } from '../framework/ModelBase.ts';
import { HeroAverageAttack } from './HeroAverageAttack.ts';
import { HeroEmbattleViewModel } from './HeroEmbattleViewModel.ts';
import { heroPower } from './heroMaths.ts';
import { HeroUtils } from './HeroUtils.ts';
import { HeroVo } from './HeroVo.ts';

const ATTACK = 100;

test('a hero grows, and its attributes and power with it', async () => {
  const { role, until } = await login({ bag: { 2: '100000', 3001: '100' } });
  const hero = user.hero.getHero(21001)!;
  const [attack, power] = [hero.getAttrValue(ATTACK), hero.selfPower];
  await until(user.hero.upGrade(21001, 5));
  await advance(300);
  expect([hero.lv, hero.getAttrValue(ATTACK) > attack, hero.selfPower > power]).toEqual([6, true, true]);
  await until(user.hero.upStar(21001));
  const before = await until(user.hero.break(21001).catch((refused) => refused));
  expect([hero.star, before.head.state]).toEqual([1, 1002]);
  grant(role, [{ k: 1011, v: 50 }]);
  await advance(50);
  expect(await until(user.hero.break(21001))).toMatchObject({ awk: 0, power: hero.selfPower });
  expect(hero.awk).toBe(1);
});

test('near the top a hero rises as far as there are levels, for what the screen asks', async () => {
  const list = [{ id: 21002, lv: 298, star: 0, awk: 0, adv: 0, an: 0 }];
  const { role, until } = await login({ heroes: { list, formation: {} }, bag: { 2: '9000000' } });
  const cost = HeroUtils.calculateUpGradeCoin(4, 298, 308);
  await until(user.hero.upGrade(21002, 10));
  expect([user.hero.getHero(21002)!.lv, Number(role.parts.bag[2])]).toEqual([300, 9_000_000 - Number(cost)]);
});

test('a step towards a degree is compared with the start of the degree', async () => {
  const list = [{ id: 21002, lv: 1, star: 10, awk: 0, adv: 0, an: 6 }];
  const { until } = await login({ heroes: { list, formation: {} }, bag: { 3002: '100', 1012: '100' } });
  const hero = user.hero.getHero(21002)!;
  hero.refreshAttributes();
  const atStart = hero.getAttrValue(ATTACK, { 101: -111 });
  expect(await until(user.hero.upDegree(21002))).toMatchObject({ adv: 0, attack: atStart });
  expect([hero.adv, hero.an]).toEqual([1, 0]);
});

test('the formation fights: places change, the average attack follows once', async () => {
  const { role, until } = await login({ heroes: { formation: { 1: 21001, 4: 22002, 5: 22003 } } });
  const reset = vi.fn();
  EventMgr.inst.on(GameEvent.BATTLE_FORMATION_RESET, reset);
  await until(user.hero.heroOneFight(4));
  expect([user.hero.fightIds, reset.mock.calls]).toEqual([[21001, 22002, 22003], []]);
  grant(role, [{ k: 24003, v: 1 }]);
  await advance(50);
  expect(user.hero.getHero(24003)).toBeDefined();
  // who is being raised stays on the page, unless somebody takes their place
  services.hero.setCurHeroId(22002);
  await until(user.hero.heroFight(3, 24003));
  await until(user.hero.heroFight(1, 24003));
  expect([services.hero.curHeroId, reset.mock.calls.length]).toEqual([22002, 2]);
  const formation = HeroEmbattleViewModel.getInst().getFightHero();
  expect(Object.keys(formation).map(Number)).toEqual([1, 3, 4, 5]);
  expect(formation[1]!.pos).toBe(1);
  await advance(600);
  const attacks = formation.map((hero) => hero?.getAttrValue(ATTACK) ?? 0).reduce((sum, value) => sum + value, 1);
  expect(HeroAverageAttack.getValue()).toBe(attacks / 4);
  expect([...user.hero.getHeroInBattle().keys()].toSorted()).toEqual([1, 3, 4, 5]);
});

test('a recommended line-up goes to its places; the strongest others stand in for those whom the player lacks', async () => {
  const list = [21001, 21002, 22002, 22003, 23002].map((id, star) => ({ id, lv: 1, star, awk: 0, adv: 0, an: 0 }));
  const { until } = await login({ heroes: { list, formation: { 1: 22002 } } });
  await until(user.hero.heroRecommend(1));
  const { position_map: places } = user.hero;
  expect([places.size, places.get(1), places.get(5)]).toEqual([5, 21001, 21002]);
});

test.each([
  ['the same five stay where the player has put them', [21001, 22002, 22003, 21002, 23001], { 1: 22002, 3: 22003, 4: 21001, 5: 21002, 6: 23001 }, undefined],
  ['who stays keeps their place, and a jet who joins stands behind', [22006, 21002, 22003, 22002, 21001, 22001],
    { 1: 21001, 3: 22001, 4: 22002, 5: 22003 }, { 1: 21001, 3: 21002, 4: 22002, 5: 22003, 6: 22006 }],
])('one tap lines up the strongest: %s', async (_, ids, formation, expected) => {
  const list = ids.map((id, i) => ({ id, lv: 60 - 10 * i, star: 0, awk: 0, adv: 0, an: 0 }));
  const { until } = await login({ heroes: { list, formation } });
  await until(user.hero.heroOneFight(10));
  expect(Object.fromEntries(user.hero.position_map)).toEqual(expected ?? formation);
});

test('one tap breaks no bond for somebody who makes the army weaker', async () => {
  // 24003 is worth a little more than 21002 alone
  const list = [[21002, 5, 1], [21003, 60], [22002, 60], [23002, 60], [21001, 60], [24003, 1]]
    .map(([id, lv, star = 0]) => ({ id, lv, star, awk: 0, adv: 0, an: 0 }));
  const formation = { 1: 21002, 3: 23002, 4: 21003, 5: 22002, 6: 21001 };
  const { until } = await login({ heroes: { list, formation } });
  await until(user.hero.heroOneFight(10));
  expect(Object.fromEntries(user.hero.position_map)).toEqual(formation);
});

test('who has the strongest heroes in their places is told so', async () => {
  const list = [21001, 21002].map((id) => ({ id, lv: 1, star: 0, awk: 0, adv: 0, an: 0 }));
  const { until } = await login({ heroes: { list, formation: { 1: 21001 } } });
  const told = vi.spyOn(services.tips, 'show').mockReturnValue(undefined);
  for (const times of [0, 1]) {
    await until(user.hero.heroOneFight(10));
    expect(told).toHaveBeenCalledTimes(times);
  }
  told.mockRestore();
});

test('fetters with heroes and with pieces are felt at once, and server and client agree on the power', async () => {
  const list = [21002, 21003].map((id) => ({ id, lv: 50, star: 0, awk: 0, adv: 0, an: 0 }));
  const { role, until } = await login({ heroes: { list, formation: { 1: 21002 } } });
  grant(role, [{ k: 32061, v: 1 }]);
  await advance(100);
  const hero = user.hero.getHero(21002)!;
  const fetters = () => [102, 202].map((attribute) => user.hero.getFightFriendAddAttr(21002, attribute));
  const isAgreed = () => Math.abs(hero.selfPower / heroPower((id) => hero.getAttrPower(id)) - 1) < 0.005;
  expect([fetters(), isAgreed()]).toEqual([[0, 0], true]);
  await until(user.equip.wear(21002, user.equip.equipments[0].uid));
  await until(user.hero.heroFight(4, 21003));
  await advance(300);
  expect([fetters(), isAgreed()]).toEqual([[0.08, 0.06], true]);
});

test('bonuses count where they belong', async () => {
  await login();
  const { hero } = user;
  const source = (v: number) => ({ ats: [{ k: 101, v }] });
  const [front, back, spare] = [hero.getHero(21001)!, hero.getHero(22003)!, new HeroVo({ id: 24001 })];
  const value = (of: HeroVo) => of.getAttrValue(101);
  const before = [front, back, spare].map(value);
  hero.pushHero({
    tav: { 1: source(1) }, vav: { 1: { 1: source(10) } }, sav: { 1: { 4: source(100), 5: source(200) } },
    cav: { 1: { 2: source(1000) } },
  });
  expect([front, back, spare].map((of, i) => value(of) - before[i])).toEqual([111, 1201, 1]);
});

test('percentages raise the base one after the other, and one of -100 % counts as none', async () => {
  await login();
  const hero = new HeroVo({ id: 24001 });
  const values = (ats: Record<number, number>) => {
    hero.updateData({ tav: { 1: { ats: Object.entries(ats).map(([k, v]) => ({ k: Number(k), v })) } } });
    hero.refreshAttributes();
    return hero.getAttrValue(ATTACK);
  };
  expect(values({ 101: 1000, 102: 0.1, 103: 0.5 })).toBe(1650);
  expect(values({ 101: 1000, 102: -1 })).toBe(1000);
  expect(hero.getAttrbutes()).toEqual([{ k: 101, v: 1000 }, { k: 102, v: -1 }]);
});

test('a hero that the tables lack keeps nobody from fighting, and late changes count for the average', async () => {
  await login();
  await advance(1000);
  const { hero } = user;
  hero.updateHeros([{ o: Operation.add, v: { id: 21999 } }]);
  hero.updatePosMap({ 1: 21001, 3: 21999 });
  expect([...hero.getHeroInBattle().keys()]).toEqual([1]);
  await advance(400);
  hero.updateHerosByBag([{ id: 21001, tav: { 1: { ats: [{ k: 101, v: 1000 }] } } }]);
  await advance(1000);
  expect(HeroAverageAttack.getValue()).toBe((1 + 1000) / 2);
});
