import { afterEach, expect, test, vi } from 'vitest';
import { gameHost } from '../../battle/gameHost.ts';
import { SkillDetailView } from '../../battle/presentation/SkillDetailView.ts';
import { BattleData } from '../../battle/simulation/BattleData.ts';
import { GameSystemOpen } from '../../core/gates/GameSystemOpen.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { inTurn } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { closeView, openView, viewOf } from '../../core/views.ts';
import type { Group } from '../../engine/components/Group.ts';
import { after, wallTime } from '../../engine/loop.ts';
import { advance, tap, tick } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { grant } from '../../../standin/game/bag.ts';
import { runCommand } from '../../../standin/game/commands.ts';
import type { World } from '../../../standin/game/World.ts';
import { wavesOf } from '../../../standin/game/campaign/waves.ts';
import { login } from '../../../standin/login.ts';
import { DragonVo } from './DragonVo.ts';

const REPORT = '1:1.00|1:0.00,1:10';
const FAR_ENOUGH = { player: { level: 6 }, levels: { passed: 5 } };

/** Few frames a second: enough for the rules. */
const FRAME = 100;

afterEach(() => vi.restoreAllMocks());

/** Plays on until something has happened. */
async function playUntil(done: () => boolean, minutes = 5) {
  for (let left = (minutes * 60_000) / FRAME; !done(); left--) {
    if (!left) throw new Error(`Nothing after ${minutes} minutes: ${done}`);
    await tick(FRAME);
  }
}

test('a player fights, earns, leaves and finds everything again', async () => {
  const { world, until, scene } = await login({ levels: { since: wallTime() - 600_000 } });
  expect(scene()).toBe(SceneId.IDLE);
  expect([user.levels.passLevel, user.levels.chapter.id, user.levels.moraleMax]).toEqual([0, 1, 100]);
  await playUntil(() => user.levels.passLevel === 1);
  expect(user.levels.chapter.id).toBe(2);

  expect(services.idle.idleTime).toBeGreaterThan(600_000);
  await advance(200);
  const gold = Number(user.resource.gold);
  await until(user.levels.execute(3523));
  expect(services.idle.idleAwards[0]).toMatchObject({ k: 2 });
  await until(user.levels.execute(3524));
  expect(services.idle.idleTime).toBe(0);
  await advance(200);
  expect(Number(user.resource.gold)).toBeGreaterThan(gold);

  const before = { passed: user.levels.passLevel, wave: user.levels.round, gold: user.resource.gold };
  const again = await login({}, { world });
  expect({ passed: user.levels.passLevel, wave: user.levels.round, gold: user.resource.gold }).toEqual(before);
  expect(again.role.parts.levels.passed).toBe(before.passed);
});

const mecha = (id: number) => ({ id, tid: 50001, lv: 1, sr: 0, ts: [1], rts: [], ls: [], back: [] });

/** What breaks a wave off. */
const INTERRUPTIONS: Record<string, (world: World) => unknown> = {
  'a lost line'(world) {
    world.goAway();
    after(7000, () => world.comeBack());
  },
  'a fight to watch': () => services.reportPlayer.fightLookVideo(1),
  'another mecha': () => user.mecha.mechaBattle(2),
  'another weapon': () => user.appearance.useAppearance(5, 3001),
};

test.each(Object.keys(INTERRUPTIONS))('a wave that %s breaks off costs no morale, and the fight goes on', async (name) => {
  const { world } = await login({
    ...FAR_ENOUGH, appearance: { owned: { 5: { 3001: -1 } } }, mecha: { list: { 1: mecha(1), 2: mecha(2) } },
  });
  await playUntil(() => services.battle.inBattle);
  const { passLevel, round } = user.levels;
  const report = vi.spyOn(user.levels, 'execute');
  void INTERRUPTIONS[name](world);
  await playUntil(() => report.mock.calls.some(([opcode]) => opcode === 3531));
  await advance(1000);
  expect([user.levels.morale, user.levels.rem, user.levels.passLevel, user.levels.round]).toEqual([100, 0, passLevel, round]);
  expect(viewOf('CommonTipView')).toBeUndefined();
  await playUntil(() => user.levels.round !== round);
});

test('a level passes with its last wave alone, and opens systems once', async () => {
  const { until } = await login({ levels: { passed: 1, wave: 1 } });
  const opening = vi.spyOn(GameSystemOpen, 'openSystemByLevel');
  await until(user.levels.toNextBattle(REPORT));
  expect([user.levels.passLevel, user.levels.round, opening.mock.calls.length]).toEqual([1, 2, 0]);
  await until(user.levels.toNextBattle(REPORT));
  expect([user.levels.passLevel, user.levels.round, opening.mock.calls.length]).toEqual([2, 0, 1]);
  expect(user.levels.currentChallengeAward).toContainEqual({ k: 1, v: '10' });
});

test.each([[[], { k: 21002, v: '1' }], [[21002], { k: 3002, v: '30' }]])('a victory tells who has joined, or their fragments', async (known, award) => {
  const { role, until } = await login({ levels: { passed: 2 } });
  grant(role, known.map((k) => ({ k, v: 1 })));
  while (user.levels.passLevel < 3) await until(user.levels.toNextBattle(REPORT));
  expect(user.levels.currentChallengeAward![0]).toEqual(award);
});

test('a lost wave costs morale and comes again', async () => {
  const { until } = await login(FAR_ENOUGH);
  const enemies = structuredClone(user.levels.getNpcGroup());
  await until(user.levels.execute(3531));
  expect([user.levels.morale, user.levels.rem]).toEqual([95, 5]);
  expect(user.levels.getNpcGroup()).toEqual(enemies);
  // one that begins again because morale was spent isn't lost
  await until(user.levels.requestRestore(1));
  await advance(1000);
  expect([user.levels.morale, user.levels.rem]).toEqual([75, 5]);
});

test('who loses to a boss reads how to grow stronger, and with gold a tap leads to their heroes', async () => {
  await login({ player: { level: 9 }, levels: { passed: 9, wave: 3 }, bag: { 2: '50000' } });
  await playUntil(() => services.battle.inBattle);
  await playUntil(() => viewOf('BattleResultLoseView') !== undefined);
  // a tap that comes sooner was meant for what the result covers
  await advance(1000);
  const [row] = viewOf('BattleResultLoseView')!.grpLink.children as Group[];
  tap(row.children[0]);
  await advance(1000);
  expect([viewOf('HeroMainView') !== undefined, viewOf('BattleResultLoseView')]).toEqual([true, undefined]);
});

test('whoever shoots on in a lost fight is led nowhere', async () => {
  await login({ player: { level: 9 }, levels: { passed: 9, wave: 3 }, bag: { 2: '50000' } });
  await playUntil(() => services.battle.inBattle);
  for (let taps = 0; taps < 8 && !viewOf('HeroMainView');) {
    tap({ x: 174, y: 630 });
    await advance(450);
    if (viewOf('BattleResultLoseView')) taps++;
  }
  expect(viewOf('HeroMainView')).toBeUndefined();
});

test('who has lost a level is offered nothing', async () => {
  await login({ player: { level: 9 }, levels: { passed: 9, wave: 3 } });
  const offered = vi.fn();
  inTurn('offer', offered);
  await playUntil(() => viewOf('BattleResultLoseView') !== undefined);
  closeView('BattleResultLoseView');
  await advance(5000);
  expect(offered).not.toHaveBeenCalled();
});

test('whoever joins with a level has the pause after it to himself: no offer follows him', async () => {
  await login({ player: { level: 9 }, levels: { passed: 2, wave: 2 } });
  const offered = vi.fn();
  inTurn('offer', offered);
  await playUntil(() => viewOf('BattleResultWinView') !== undefined);
  await advance(1000);
  tap(viewOf('BattleResultWinView')!.btnContinue);
  await advance(1500);
  expect(viewOf('RecruitResultPopView')).toBeDefined();
  expect(offered).not.toHaveBeenCalled();
  closeView('RecruitResultPopView');
  await advance(8000);
  expect(offered).not.toHaveBeenCalled();
});

test('what midnight brings is older than the reply to the first request after it', async () => {
  const { world, until } = await login(FAR_ENOUGH);
  world.ahead += 24 * 3_600_000;
  await until(user.levels.execute(3531));
  await advance(1000);
  expect([user.levels.morale, user.levels.rem]).toEqual([95, 5]);
});

test('a passed level whose reply comes late counts all the same', async () => {
  const { world, until } = await login({ levels: { passed: 1, wave: 2 } });
  world.faults.late = 6000;
  await until(user.levels.toNextBattle(REPORT));
  expect([user.levels.passLevel, user.levels.round, user.levels.getNpcGroup()]).toEqual([2, 0, wavesOf(3)[0]]);
});

test('a boss introduces himself as the machine that stands in his wave', async () => {
  await login();
  const introduced = TableReader.rows('dragon_base').map(({ id, ifbossdes }) => ({ id, hero: Number(ifbossdes.split(',')[1]) }))
    .filter(({ hero }) => hero);
  expect(introduced.length).toBeGreaterThan(0);
  for (const { id, hero } of introduced) {
    const boss = wavesOf(id).at(-1)!.ms[2];
    expect([id, TableReader.row('hero_base', hero)?.skin]).toEqual([id, boss.mr]);
  }
});

test('boss waves have a name and a time, others have neither', async () => {
  await login({ levels: { passed: 9, wave: 0 } });
  const { levels } = user;
  const shown = () => {
    levels.startBattle();
    const { isBossWave, enemyName, duration, curProgress } = BattleData.getInstance();
    return { isBossWave, enemyName, duration, curProgress };
  };
  expect(shown()).toEqual({ isBossWave: false, enemyName: '', duration: -1, curProgress: 1 });
  // a wave past the end is the last one
  levels.idleInfo!.updateObject({ w: 9 });
  expect(shown()).toEqual({ isBossWave: true, enemyName: levels.chapter.bossname, duration: 90_000, curProgress: 10 });
});

test('idle time stops at its cap, cooldowns just below zero', async () => {
  await login();
  const { levels } = user;
  levels.idleInfo = new DragonVo({ t: 10, l: 12, sd: { 101: 1.5, 102: -1 } });
  levels.update(1);
  levels.update(1);
  levels.update(1);
  expect([levels.idleInfo.t, levels.getSkillCd(101), levels.getSkillCd(102)]).toEqual([12, -0.5, -1]);
  levels.updateObject({ l: 20 });
  levels.update(100);
  expect(levels.idleInfo.t).toBe(20);
});

test('a skill that looks ready a moment too soon is cast all the same', async () => {
  const { role } = await login();
  const { levels } = user;
  role.parts.levels.ready[101] = role.world.now() + 600;
  levels.updateObject({ sd: { 101: 0.6 } });
  levels.update(1);
  expect(levels.getSkillCd(101)).toBeLessThan(0);
  const cast = levels.castSkill(101);
  await advance(900);
  await cast;
  expect(levels.getSkillUseNum(101)).toBe(1);
});

test('the server changes the record by itself', async () => {
  await login();
  const { levels } = user;
  levels.reset({ body: { m: 40, b: { 3: 60 } } });
  expect([levels.morale, levels.hookGifts.get(3)]).toEqual([40, 60]);
  levels.reset({ body: { m: 41 } });
  expect([levels.morale, levels.hookGifts.get(3)]).toEqual([41, 60]);
  levels.reset({ body: { b: {} } });
  expect(levels.hookGifts.size).toBe(0);
});

test('the band of morale, and none where no row holds it', async () => {
  await login();
  const bonus = (morale: number) => user.levels.getMoraleConfig(morale)?.attack;
  expect([0, 49, 50, 80, 85, 150, -1].map(bonus)).toEqual([0.8, 0.9, 1, 1.1, 1.2, 1.2, undefined]);
  user.levels.idleInfo!.updateObject({ m: -1 });
  expect(services.idle.getMoraleAdd).toEqual({ attack: 1, life: 1 });
});

test('the chest over the battle opens the income', async () => {
  await login(FAR_ENOUGH);
  await advance(1000);
  const overlay = viewOf('BattleView') as unknown as { handUpGrp: Group };
  tap(overlay.handUpGrp);
  await playUntil(() => viewOf('IdleAwardsView') !== undefined);
});

test.each([
  ['the income that welcomes the player', 600_000, () => viewOf('IdleAwardsView')],
  ['what a skill does', 0, () => App.ViewMgr.getOpenView(SkillDetailView)],
])('a commander introduces himself when %s has been looked at', async (_, away, read) => {
  const passed = 29;
  await login({ ...FAR_ENOUGH, levels: { passed, wave: wavesOf(passed + 1).length - 1, since: wallTime() - away } });
  const shown = () => [read(), viewOf('BossIntrduceView')].map((view) => view !== undefined);
  if (!away) void gameHost.openSkillDetail(101);
  await advance(5000);
  expect(shown()).toEqual([true, false]);
  read()!.closeWidget();
  await advance(2000);
  expect(shown()).toEqual([false, true]);
});

test('who comes back after minutes is shown the income, but not over a window; who has lost the line for a moment fights on', async () => {
  const { world, until } = await login({ ...FAR_ENOUGH, levels: { passed: 5, since: wallTime() - 600_000 } });
  await advance(3000);
  closeView('IdleAwardsView');
  const seen = async (away = 600_000) => {
    for (const session of [...world.sessions]) session.close();
    world.ahead += away;
    await advance(4000);
    return viewOf('IdleAwardsView') !== undefined;
  };
  runCommand(world, '/activity', '{"id":10047,"state":"open"}');
  for (const name of ['BagView', 'RichStarMainView'] as const) {
    await until(openView(name));
    expect(await seen()).toBe(false);
    closeView(name);
  }
  expect(await seen(1000)).toBe(false);
  expect(await seen()).toBe(true);
});
