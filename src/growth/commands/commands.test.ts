/*
 * Checks the rules of commands without opening their windows: `withCommands` logs a player in with
 * a given state and loads it, requests go out through `user.deploy`, and the results are read from
 * the model, the view model or the hero's attributes. Requests are awaited through `until`, and
 * the state is looked at only after that.
 */
import { expect, test } from 'vitest';
import { drill } from '../../../standin/drill.ts';
import { login } from '../../../standin/login.ts';
import { user } from '../../core/user.ts';
import { loadView } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { DeployPage } from './deployKinds.ts';
import { DeployViewModel } from './DeployViewModel.ts';

const OPEN = { levels: { passed: 100 } };
const HERO = 21001;
const command = (tid: number, lv = 0, star = 0) => ({ tid, lv, star });

/** A player with commands by uid, some of them worn. */
const withCommands = async (commands: Record<number, object>, worn: Record<number, object> = {}, more: Record<string, object> = {}) => {
  const played = await login({ ...OPEN, deploy: { commands, worn, last: Object.keys(commands).length }, ...more });
  await played.until(user.deploy.loadData());
  return { ...played, model: DeployViewModel.getInst() };
};

test('a command is composed, raised, put on, exchanged and taken off', async () => {
  const { role, until, model } = await withCommands({}, {}, { bag: { 65001: '60', 2601: '5000', 2602: '1' } });
  // the new attributes follow the reply
  const attack = async () => {
    await advance(1000);
    return user.hero.getHero(HERO)!.getAttrValue(100);
  };
  const before = await attack();
  await loadView('GetArticleView');
  await until(user.deploy.commandActive(75001));
  await until(user.deploy.commandPutOn(1, HERO, 1));
  const worn = await attack();
  expect(worn).toBeGreaterThan(before);
  await until(user.deploy.commandLvUp(1, 10));
  await until(user.deploy.commandStarUp(1));
  expect(await attack()).toBeGreaterThan(worn);
  // Composing took all 60 of item 65001, and one request raised the command by 10 levels.
  expect([user.deploy.cm![1], role.parts.bag[65001]]).toEqual([command(75001, 10, 1), '0']);
  await until(user.deploy.commandReplace(1, 76002));
  // An exchange changes only the tid: uid, slot, level and star stay. The state read below is 0
  // for a command that nobody wears, otherwise the id of its hero.
  expect(model.getCurHeroDataVo(HERO, 1)).toEqual({ uid: 1, data: command(76002, 10, 1) });
  await until(user.deploy.commandPutOff(1, HERO, 1));
  expect([model.getCommandVoState(1), await attack()]).toEqual([0, before]);
});

test('raising a command stands bad lines', async () => {
  const { world } = await withCommands({ 1: command(74001) }, {}, { bag: { 2601: '5000' } });
  await drill(world, 4567, () => user.deploy.commandLvUp(1, 1));
});

test('one hero never has two commands of a type, also by an exchange', async () => {
  const { until, model } = await withCommands(
    { 1: command(75001), 2: command(76001), 3: command(75002) }, { [HERO]: { 2: 1 } }, { bag: { 2602: '1' } },
  );
  // Uid 1 (75001) is in slot 2. 76001 has its type, so it can't join it in slot 1 but may take its
  // place in slot 2; 75002 is of another type and fits slot 1.
  expect([model.canPutOn(76001, HERO, 1), model.canPutOn(76001, HERO, 2), model.canPutOn(75002, HERO, 1)]).toEqual([false, true, true]);
  await expect(until(user.deploy.commandPutOn(2, HERO, 1))).rejects.toMatchObject({ state: 1001 });
  await until(user.deploy.commandPutOn(3, HERO, 1));
  await until(user.deploy.commandReplace(3, 76001));
  // The exchange gives uid 3 the type of uid 1, so uid 3 leaves its slot and uid 1 stays on.
  expect([model.getCommandVoState(3), model.getCommandVoState(1)]).toEqual([0, HERO]);
});

test('the list for a slot: what fills it, what may, what clashes, what is worn elsewhere', async () => {
  // A uid wider than 32 bits, which has to come through the list unchanged.
  const large = 9_000_000_000_001;
  const { model } = await withCommands(
    { 1: command(74001), 2: command(77002, 90, 9), 3: command(74003), 4: command(76004), 5: command(77002), [large]: command(74005) },
    { [HERO]: { 1: 1, 2: 2 }, 22001: { 1: 4 } },
  );
  model.setHeroId(HERO);
  // Uid 1 fills the slot; the large one and 3 are free; 5 has the tid of uid 2 in the other slot
  // and clashes; 2 and 4 are worn elsewhere.
  expect(model.getViewShowList(DeployPage.DEPLOY_PAGE1, [], true).map(({ uid }) => uid)).toEqual([1, large, 3, 5, 2, 4]);
});

test('the weaker of two commands decides their bonus', async () => {
  const { model } = await withCommands(
    { 1: command(76001), 2: command(74002, 0, 9), 3: command(75001, 0, 3), 4: command(75002, 0, 1), 5: command(74003) },
    { 21001: { 1: 1, 2: 2 }, 22001: { 1: 3, 2: 4 }, 22002: { 1: 5 } },
  );
  // Quality and star are each the lower of the two: hero 21001 gets quality 4 from uid 2 but star
  // 0 from uid 1. A single command gives no bonus, as for 22002.
  expect([21001, 22001, 22002].map((hero) => model.getHeroQualityAdd(hero))).toMatchObject([
    { quality: 4, star: 0, baseVo: { id: 74002 } }, { quality: 5, star: 1, baseVo: { id: 75002 } }, { quality: 0, star: 0 },
  ]);
  expect(model.getCurQualityDesc(5, 3).map(([{ text }]) => text)).toEqual(['攻击+4.2%', '防御+4.2%', '生命+4.2%']);
});

// 7 and 9 become 10.5 and 13.5, rounded up to 11 and 14, so 25; rounding only the sum would give
// 24. From level 99 there is one level left to pay for, and at 100 the cost is 0.
test('costs end with the tables, and each level is rounded up by itself', async () => {
  const { model } = await withCommands({});
  // levels 1 and 2 take 7 and 9, for this quality half as much again
  expect([model.getLevelCost(0, 5, 2), model.getLevelCost(99, 5, 100), model.getLevelCost(100, 5)]).toEqual([11 + 14, model.getLevelCost(99, 5), 0]);
  expect([0, 2, 10].map((star) => model.getCurStarHasCost(74001, star))).toEqual([0, 50, 650]);
});
