/*
 * Drives the idle battle through its waves and checks which reports go to the server, which state
 * the manager is in and what both sides have left. `fight` builds a battle whose won and lost
 * reports stay open until the test answers or fails them; `kill` strikes down one side and `run`
 * lets battle time pass. An answer takes effect in a promise, and a rebuild needs ticks besides,
 * so the tests run on for a while before they look.
 */
import { expect, test, vi } from 'vitest';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { PARAM_TIMEOUT } from '../../framework/network/SocketClient.ts';
import { SceneMgr } from '../../framework/views/SceneMgr.ts';
import { singleton } from '../../framework/singleton.ts';
import type { Campaign } from './BattleHost.ts';
import { BattleState } from './BattleMgr.ts';
import { battleSpeed } from './battleSpeed.ts';
import { DamageResultData } from './DamageResultData.ts';
import { ReferenceWave } from './referenceWave.ts';
import { TICK } from './SmallBattle.ts';
import { TestBattle } from './testing.ts';

type Options = ConstructorParameters<typeof TestBattle>[0];

/** A request whose answer the test gives. */
function request() {
  const calls: { answer: () => void; fail: () => void }[] = [];
  // The promise's executor runs at once, so `calls[0]` can be answered as soon as the report has
  // been sent.
  const send = vi.fn(() => new Promise<void>((answer, reject) => {
    calls.push({ answer, fail: () => reject(PARAM_TIMEOUT) });
  }));
  return { send, calls };
}

/** A wave in its fight, with both reports in the test's hands. */
function fight({ levels, ...options }: Options = {}) {
  const won = request();
  const lost = request();
  // The test's own `levels` are spread last and may replace the two reports.
  const battle = new TestBattle({
    ...options, levels: { toNextBattle: won.send, execute: lost.send, ...levels } as Partial<Campaign>,
  });
  const { battle: mgr } = battle;
  const run = async (ms: number) => {
    for (let time = 0; time < ms; time += TICK) {
      // Lets pending promises go on before the tick; without it an answer given by the test would
      // not be seen while the loop runs.
      await new Promise(setImmediate);
      battle.tick();
    }
  };
  const kill = (enemy: boolean) => {
    for (const unit of mgr.getUnits(enemy)) mgr.doAttack(undefined, unit, DamageResultData.create(10_000));
  };
  return { battle, mgr, run, kill, won, lost, state: () => mgr.battleRoundMgr.getState() };
}

test('a won wave: the next one meets who has survived, as wounded as they are', async () => {
  const { battle, mgr, run, kill, won, state } = fight({ heroes: { 1: { values: { 412: 20 } }, 2: {} } });
  const [first, second] = mgr.getUnits(false);
  first.setHp(470);
  first.setAnger(90);
  second.setHp(0);
  kill(true);
  // The report goes out with the killing blow, before any tick. It holds position and share of hit
  // points for both sides, 470 of 1000 being 0.47, then the largest hit, which stays `0:0` because
  // these blows have no attacker.
  expect(won.send.mock.calls).toEqual([['1:0.47;2:0.00|1:0.00,0:0']]);
  await run(1000);
  expect(state()).toBe('WaitForDead');
  won.calls[0].answer();
  await run(4500 - 4000);
  expect(mgr.getUnits(false)).toEqual([first]);
  // Hit points are carried into the next wave, but anger is not: the 90 is gone and the hero has
  // 20 again.
  expect([first.getHP(), first.getAnger(), battle.enemy(1).getHP()]).toEqual([470, 20, 1000]);
  battle.until('InBattle');
  expect(won.send).toHaveBeenCalledTimes(1);
});

test('a won wave tells who lives, however little is left of them', async () => {
  const { mgr, kill, won } = fight({ heroes: { 1: {}, 2: {} } });
  const [first, second] = mgr.getUnits(false);
  // 1 of 1000 is a share of 0.001, which two digits would round to the 0.00 of the dead; `stat()`
  // raises it to 0.01.
  first.setHp(1);
  second.setHp(0);
  kill(true);
  expect(won.send.mock.calls).toEqual([['1:0.01;2:0.00|1:0.00,0:0']]);
});

test('nothing goes on before the server has answered the report, and a failed one loses the wave', async () => {
  const openLose = vi.fn();
  const { battle, mgr, run, kill, won, lost, state } = fight({ host: { openLose } });
  kill(true);
  await run(20_000);
  expect(state()).toBe('WaitForDead');
  won.calls[0].fail();
  await run(3 * TICK);
  expect([openLose.mock.calls.length, lost.send.mock.calls, mgr.getState()]).toEqual([
    1,
    [[3531]],
    BattleState.WaitForConnect,
  ]);
  // The answer sets `LoadRes`; the next tick builds a fresh army, so the hero is back at full hit
  // points.
  lost.calls[0].answer();
  await run(2 * TICK);
  expect(battle.own(1).getHP()).toBe(1000);
});

test('an army whose report takes long drives on, but cheers where a boss has fallen', async () => {
  for (const [mt, drives] of [[1, 1], [2, 0]]) {
    const { mgr, run, kill, won } = fight({ monsters: { 1: { mt } } });
    const [drivesOn, cheers] = [vi.fn(), vi.fn()];
    mgr.drawing = { ...mgr.drawing, drivesOn, cheers };
    kill(true);
    // Neither may show yet: a quick answer would make both needless.
    await run(500);
    expect([drivesOn, cheers].flatMap(({ mock }) => mock.calls)).toEqual([]);
    await run(3500);
    expect([drivesOn, cheers].map(({ mock }) => mock.calls.length)).toEqual([drives, 1 - drives]);
    won.calls[0].answer();
  }
});

test('a boss is beaten only when that passes the level', async () => {
  for (const passes of [false, true]) {
    const openWin = vi.fn();
    const { battle, run, kill, won, lost } = fight({ monsters: { 1: { mt: 2 } }, host: { openWin } });
    kill(true);
    // The level has to rise before the answer comes, since the outcome is settled then. It is the
    // one difference between the two rounds.
    if (passes) battle.levels.passLevel++;
    won.calls[0].answer();
    await run(1000);
    expect([openWin.mock.calls.length, lost.send.mock.calls.length]).toEqual(passes ? [1, 0] : [0, 1]);
  }
});

test('a boss wins when time has run out, seen at the next hit', () => {
  const { mgr, battle, state } = fight({
    monsters: { 1: { mt: 2 } }, tables: { fight_style: { 2: { time: 1 } } }, heroes: { 1: { values: { 101: 1 } } },
  });
  // The limit is 1 second and the comparison is strict, so the duration has to pass 1000. Even
  // then the fight goes on until somebody is struck.
  while (mgr.battleRoundMgr.inBattle.battleDuration <= 1000) battle.tick();
  expect(state()).toBe('InBattle');
  // One point kills nobody, so it is the time limit that ends the fight.
  mgr.doAttack(undefined, battle.enemy(1), DamageResultData.create(1));
  expect(state()).toBe('WaitForDead');
});

test('a changed formation gives the wave up and builds one army, however often it changes; the old one stands there until then', async () => {
  const { mgr, run, kill, won, lost } = fight({ heroes: { 1: {}, 2: {} } });
  const old = mgr.bothSides();
  // Each event asks for a report, but `isReporting` lets one through while the first is still
  // open.
  for (let i = 0; i < 3; i++) EventMgr.inst.event(GameEvent.BATTLE_FORMATION_RESET);
  // a shot that was on its way ends nothing any more
  kill(true);
  await run(1000);
  // `old` is compared with the living: the blows after the reset have neither killed an enemy nor
  // sent a victory.
  expect([lost.send.mock.calls.length, won.send.mock.calls.length, mgr.bothSides(true)]).toEqual([1, 0, old]);
  lost.calls[0].answer();
  await run(3 * TICK);
  expect([mgr.getState(), mgr.getUnits(false).length, mgr.getUnits(true).length]).toEqual([BattleState.Battle, 2, 1]);
});

test('damage is counted by attempt, that of the enemies by wave', async () => {
  const { battle, mgr, run, kill, won, lost } = fight({ heroes: { 1: {}, 2: {} } });
  battle.attack(battle.own(1));
  battle.attack(battle.enemy(1));
  // Looked up anew at each call, because the manager assigns its arrays again when it prepares an
  // army or a wave.
  const figures = () => [mgr.actArray.atk_damage, mgr.pasArray.atk_damage];
  expect(figures()).toEqual([{ '101_1': 100 }, { '201_1': 100 }]);
  kill(true);
  won.calls[0].answer();
  await run(1000);
  expect(figures()).toEqual([{ '101_1': 100 }, {}]);
  EventMgr.inst.event(GameEvent.BATTLE_FORMATION_RESET);
  lost.calls[0].answer();
  await run(3 * TICK);
  // No result was taken from the given up attempt, so `startWaves` empties the player's figures
  // itself.
  expect(figures()).toEqual([{}, {}]);
});

test('a story stops the battle for good, a fight report only until the server knows', async () => {
  for (const restart of [false, true]) {
    const { mgr, run, lost } = fight();
    EventMgr.inst.event(GameEvent.BATTLE_FORMATION_RESET);
    // The report of the reset is still open here. Without `restart` its answer must find
    // `restarts` cleared, and the closed line must not wake the battle either; with it, the same
    // answer leads to a new build.
    mgr.clearBattle(restart);
    EventMgr.inst.event('DO_SOCKET_CLOSE');
    lost.calls[0].answer();
    await run(3 * TICK);
    expect(mgr.getState()).toBe(restart ? BattleState.Battle : BattleState.None);
  }
});

test('a lost line: the wave is reported lost when it is back, and again when that fails', async () => {
  let connected = false;
  const { mgr, run, lost } = fight({ host: { isConnected: () => connected } });
  const army = mgr.getUnits(false);
  EventMgr.inst.event('DO_SOCKET_CLOSE');
  // The first try falls due after 3000 and the next after 5000; both find no connection and send
  // nothing, while the army stays where it is.
  await run(5000);
  expect([mgr.getUnits(false), lost.send.mock.calls.length]).toEqual([army, 0]);
  connected = true;
  await run(2000);
  expect(lost.send).toHaveBeenCalledTimes(1);
  // Another try falls due in this time, but the first report is still open.
  await run(2000);
  expect(lost.send, 'one at a time').toHaveBeenCalledTimes(1);
  // A failure clears `isReporting`, so the next try, at most 2000 later, sends a second report.
  lost.calls[0].fail();
  await run(2000);
  lost.calls[1].answer();
  await run(3 * TICK);
  expect(mgr.getState()).toBe(BattleState.Battle);
});

test('what changes while clouds cover a new chapter does not double the army', async () => {
  // Collects the ends of the cloud waits, so that the test decides when the clouds have closed.
  const waits: (() => void)[] = [];
  const chapter = { id: 1, scene: 1 };
  const { mgr, run } = fight({
    levels: { chapter }, host: { sleep: () => new Promise((resolve) => waits.push(resolve)) },
  });
  singleton(SceneMgr)._currScene = SceneId.IDLE;
  chapter.scene = 2;
  mgr.setState(BattleState.Init);
  // The second `Init` raises `builds`. When both waits end, the first finds a newer build and
  // gives up, which leaves one hero instead of two.
  mgr.setState(BattleState.Init);
  expect(mgr.getUnits(false)).toEqual([]);
  for (const resolve of waits) resolve();
  await run(TICK);
  expect([mgr.getState(), mgr.getUnits(false).length]).toEqual([BattleState.Battle, 1]);
});

test('a held battle lets the enemies walk in, and then stands still', () => {
  const { battle, mgr, state } = fight();
  mgr.stopBattle();
  const { inBattle } = mgr.battleRoundMgr;
  const before = inBattle.battleDuration;
  battle.tick();
  expect(inBattle.battleDuration).toBe(before);

  // Starts the wave afresh while the battle is still held. The ticks pass through `EnemyEnter` and
  // then stop having any effect, so the state stays at the introduction until
  // `setBackGround(false)` lifts the hold.
  mgr.battleRoundMgr.init();
  for (let i = 0; i < 50; i++) battle.tick();
  expect(state()).toBe('BossIntrduce');
  mgr.setBackGround(false);
  battle.until('InBattle');
});

test('a drawing that always fails changes nothing', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const fail = () => {
    throw new Error('no picture');
  };
  const broken = new Proxy({}, { get: () => fail });
  const wave = new ReferenceWave();
  const expected = wave.play(4711);
  // `createUnit` has to succeed, so that the drawings of the units get their chance to fail as
  // well.
  wave.battle.drawing = new Proxy({}, { get: (_, key) => (key === 'createUnit' ? () => broken : fail) });
  expect(wave.play(4711)).toEqual(expected);
  // Proves that drawings were really called and failed; otherwise equal results would say nothing.
  expect(error).toHaveBeenCalled();
  error.mockRestore();
});

test('strikes for an attack that is over are ignored', () => {
  const { battle, mgr } = fight();
  const attacker = battle.own(1);
  attacker.releaseSkill();
  const action = attacker.actionFire(attacker.getActionType());
  action.enter();
  action.exit();
  // Both calls come after `exit()`, like a strike still on its way. They may neither cost hit
  // points nor count as the largest hit.
  action.execute();
  action.execSingleTarget(battle.enemy(1).getInfo().uid);
  expect([battle.enemy(1).getHP(), mgr.maxHurtString]).toEqual([1000, '0:0']);
});

test('a split hit lands piece by piece', () => {
  const { battle, mgr } = fight();
  const enemy = battle.enemy(1);
  battle.tick();
  // Pieces are rounded to whole points: 10 / 3 gives 3 and 11 / 3 gives 4, so 9 and 12 are lost in
  // all. They land at the first, second and fourth tick.
  for (const [damage, piece] of [[10, 3], [11, 4]]) {
    enemy.setHp(1000);
    const result = DamageResultData.create(damage);
    result.splitNum = 3;
    mgr.doAttack(undefined, enemy, result);
    const hp = [0, 1, 2, 3, 4].map(() => {
      battle.tick();
      return 1000 - enemy.getHP();
    });
    expect(hp).toEqual([piece, 2 * piece, 2 * piece, 3 * piece, 3 * piece]);
  }
});

test('taps: two can wait, one falls in each interval, and the lead character’s damage is counted', async () => {
  const { battle, mgr, run } = fight({ monsters: { 2: {} }, host: { levelRow: () => ({ click: 70, clickparm: 0 }) } });
  for (let i = 0; i < 6; i++) EventMgr.inst.event(GameEvent.BATTLE_CLICK);
  await run(TICK);
  // One tap of 70 has landed, and it gives the struck enemy no anger.
  expect([battle.enemy(2).getHP(), battle.enemy(2).getAnger()]).toEqual([930, 0]);
  await run(500 - TICK);
  expect(battle.enemy(2).getHP()).toBe(930);
  await run(1000);
  // Of six taps two were kept, so 1500 milliseconds bring 2 * 70 = 140 and no more.
  expect(battle.enemy(2).getHP()).toBe(860);
  expect([mgr.idleBattRoleSumHurt, mgr.roleHurtToNpc, mgr.maxHurtString]).toEqual([140, { '202_2': 140 }, '7:70']);
});

test('a booster taps by itself and makes the battle faster for a while', async () => {
  const { battle, mgr, run } = fight({
    host: { levelRow: () => ({ click: 10, clickparm: 0 }), boosterTime: () => 1000 },
  });
  singleton(SceneMgr)._currScene = SceneId.IDLE;
  EventMgr.inst.event(GameEvent.BATTLE_ON_SET_CLICK);
  EventMgr.inst.event(GameEvent.BATTLE_ON_SET_SUPER_CLICK, { speed: 2, totalTime: 1500 });
  expect(battleSpeed.getTimeScale()).toBe(2);
  EventMgr.inst.event(GameEvent.BATTLE_CLICK);
  await run(1900);
  // a tap falls every 500 battle milliseconds; those of the player count for nothing meanwhile
  expect(battle.enemy(1).getHP()).toBe(1000 - 3 * 10);
  for (const expected of [2, 1]) {
    // The faster pace lasts 1500 real milliseconds, which are counted here and not by `run`: after
    // 1000 the scale is still 2, after 2000 it is 1 again.
    mgr.updateTransMission(1000);
    expect(battleSpeed.getTimeScale()).toBe(expected);
  }
});
