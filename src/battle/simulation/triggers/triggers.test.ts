/*
 * Pins when each kind of trigger fires and how many random draws it costs. Most tests give hero 1
 * an effect that changes anger, make attacks or send an event by hand, and read the anger
 * afterwards. Where chance matters, `chances` lists the coming draws in order and `draws` counts
 * those taken, so a changed order of draws in the battle breaks these tests too.
 */
import { expect, test, vi } from 'vitest';
import { NodeData } from '../NodeData.ts';
import { TestBattle } from '../testing.ts';

/**
 * The cases below write this number out in their trigger values, so both must change together.
 */
const BURN = 207;
const GAIN = 7;

/** An effect that gives its holder anger each time it fires. */
const gain = (row: object) => ({ 1: { type: 301, value: `1,${GAIN}`, effecttype: 0, ...row } });
const holding = { 1: { effects: [1] } };

test.each([
  // own attack, then that of the enemy; the hits land with nodes 6 to 10
  ['any skill of its own', { trigger: 2, triggervalue: '0', triggernode: 17 }, 1, 0],
  ['another skill of its own', { trigger: 2, triggervalue: '2', triggernode: 17 }, 0, 0],
  ['being attacked', { trigger: 4, triggervalue: '1', triggernode: 10 }, 0, 1],
  ['attacking the burning', { trigger: 6, triggervalue: '207,0', triggernode: 9 }, 1, 0],
  ['attacked by the burning', { trigger: 7, triggervalue: '207,1', triggernode: 10 }, 0, 1],
  ['the first skill alone', { trigger: 11, triggervalue: '0', triggernode: 17 }, 1, 0],
  ['a comrade', { trigger: 10, triggervalue: '101,0', triggernode: 17 }, 1, 0],
  ['a comrade who isn’t there', { trigger: 10, triggervalue: '999,0', triggernode: 17 }, 0, 0],
  ['no node', { trigger: 2, triggervalue: '0' }, 0, 0],
])('set off by %s', (_, row, attacking, attacked) => {
  const battle = new TestBattle({ heroes: holding, effects: gain(row), buffs: { 1: { type: BURN, value: '0' } } });
  const [own, enemy] = [battle.own(1), battle.enemy(1)];
  // The buff has to be there before the first attack, because trigger 6 notes the burning targets
  // before the action. It still lasts when the enemy takes its own turn.
  battle.buff(enemy, 1);
  battle.attack(own);
  const acting = 50;
  expect(own.getAnger()).toBe(acting + GAIN * attacking);
  own.setAnger(0);
  battle.attack(enemy);
  // A hit of 100 on 1000 hit points gives 50 * 0.1 + 5 = 10 anger.
  const hit = 10;
  expect(own.getAnger()).toBe(hit + GAIN * attacked);
});

test('a test that passes costs one draw, one that fails none', () => {
  const battle = new TestBattle({
    heroes: holding, effects: gain({ trigger: 8, probability: 0.5, value: '1,7', effectnode: 9, targetid: -1 }),
  });
  // With no chances left the hit isn't critical, so the trigger's test fails and only the two
  // draws of the hit are taken.
  battle.attack(battle.own(1));
  const hit = 2;
  expect(battle.draws).toBe(hit);
  // In order: no block, a critical hit, the trigger passing at exactly its probability of 0.5, and
  // the effect's own chance.
  battle.chances = [1, 0, 0.5, 0];
  battle.attack(battle.own(1));
  // the hit, the trigger, and the effect's own chance for the victim
  expect(battle.draws).toBe(2 * hit + 2);
});

test('blocked and critical hits are heard by who takes them', () => {
  const effects = {
    1: { ...gain({})[1], trigger: 3 },
    2: { ...gain({})[1], trigger: 12, triggervalue: '0', value: '1,20' },
  };
  const battle = new TestBattle({ heroes: { 1: { effects: [1, 2], values: { 401: 0.1 } } }, effects });
  const anger = () => {
    const own = battle.own(1);
    own.setAnger(0);
    battle.attack(battle.enemy(1));
    return own.getAnger();
  };
  // The first draw decides the block, the second the critical hit. Here 0.1 just meets the block
  // rate, and the halved hit of 50 gives 7.5, rounded up to 8, plus 7.
  battle.chances = [0.1];
  expect(anger()).toBe(Math.ceil(50 * 0.05 + 5) + GAIN);
  // Now 0.2 misses the block and 0 makes the hit critical: 110 damage gives 10.5, rounded up to
  // 11, plus the 20 of effect 2.
  battle.chances = [0.2, 0];
  expect(anger()).toBe(Math.ceil(50 * 0.11 + 5) + 20);
});

test('kills count up to a limit in each natural round', () => {
  const battle = new TestBattle({
    heroes: holding, monsters: { 1: {}, 2: {}, 3: {}, 4: {} }, effects: gain({ trigger: 14, triggervalue: '0,2' }),
  });
  const own = battle.own(1);
  const kill = (position: number) => {
    battle.enemy(position).setHp(1);
    // Starting from 0 keeps the hero on the usual skill, which strikes one enemy. Anger left to
    // add up would soon release the skill that hits all of them.
    own.setAnger(0);
    battle.attack(own);
    return own.getAnger() - 50;
  };
  expect([kill(1), kill(2), kill(3)]).toEqual([GAIN, GAIN, 0]);
  // The event resets the count of kills, which stood at the limit of 2, so the fourth kill pays
  // again.
  own.notifyEffectUpdate(NodeData.ofNaturalRoundBegin());
  expect(kill(4)).toBe(GAIN);
});

test('few hit points set off once, healed or not; the draw is spent as well', () => {
  const battle = new TestBattle({
    heroes: holding,
    effects: gain({ trigger: 15, triggervalue: '0.5,1', probability: 0 }),
  });
  const own = battle.own(1);
  for (const hp of [700, 400, 900, 300]) {
    // Setting hit points tells no effect. The healing by 1 that follows does, so the trigger sees
    // exactly 700, 400, 900 and 300. It passes at 400 and uses up its one time there, though the
    // draw fails at probability 0; at 300 nothing is drawn.
    own.setHp(hp - 1);
    own.recoveryed(1, own);
  }
  expect([own.getAnger(), battle.draws]).toEqual([0, 1]);
});

test('the dead answer their own death, and nothing else', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1, 2] }, 2: {} }, monsters: { 1: {}, 2: {} },
    effects: {
      1: { type: 301, value: '1,-5', trigger: 5, effecttype: 0, targetid: 2 },
      2: { type: 301, value: '1,-50', trigger: 9, effecttype: 0, targetid: 2 },
    },
  });
  battle.enemy(2).setAnger(30);
  battle.own(1).setHp(1);
  battle.attack(battle.enemy(1));
  // The dying hero's effect 1 takes 5 from the 30.
  expect(battle.enemy(2).getAnger()).toBe(25);
  battle.own(2).setHp(1);
  battle.attack(battle.enemy(2));
  // Enemy 2 gains 50 for acting and loses nothing: a second answer from the dead hero's effect 1
  // would leave 70.
  expect(battle.enemy(2).getAnger()).toBe(25 + 50);
});

test('what was set off for good asks no more; a failed draw is repeated as the wave starts', () => {
  const battle = new TestBattle({ heroes: holding, effects: { 1: { type: 336, value: '1', probability: 0.9 } } });
  // in the fight's preparation both draws have failed
  expect(battle.attack(battle.own(1))).toEqual([100]);
  const own = battle.own(1);
  // Against a probability of 0.9 the draw of 1 fails and 0.5 succeeds. After that success the
  // remaining call draws nothing, hence two draws for three calls, and the hit doubles to 200.
  battle.chances = [1, 0.5];
  battle.draws = 0;
  own.triggerForever(NodeData.ofPrepare());
  own.prepare(NodeData.ofPrepare());
  own.prepare(NodeData.ofPrepare());
  expect(battle.draws).toBe(2);
  expect(battle.attack(own)).toEqual([200]);
});

test('one draw for each target when the row asks for it', () => {
  const battle = new TestBattle({
    heroes: holding, monsters: { 1: {}, 2: {}, 3: {} },
    effects: gain({ trigger: 13, targetid: 2, targetPro: 0.5 }),
  });
  // The first 0 passes the trigger. Then 0.4, 0.6 and 0.4 are held against 0.5 for the three
  // enemies, which drops the second, and the last two are the effect's own chance for those who
  // remain.
  battle.chances = [0, 0.4, 0.6, 0.4, 0, 0];
  battle.own(1).notifyEffectUpdate(NodeData.ofNaturalRoundBegin());
  expect([1, 2, 3].map((position) => battle.enemy(position).getAnger())).toEqual([GAIN, 0, GAIN]);
  expect(battle.draws).toBe(1 + 3 + 2);
});

test('rows of unknown kinds are reported and change nothing', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const debug = vi.spyOn(console, 'debug').mockImplementation(() => {});
  const battle = new TestBattle({
    heroes: { 1: { effects: [1, 2, 3, 4] } },
    effects: {
      1: { type: 999 },
      2: { type: 336, value: '1', trigger: 77 },
      3: { type: 301, value: '1,1', targetid: 55, effectnode: 1 },
    },
  });
  // Row 2 still doubles the hit, because its unknown trigger 77 falls back to the start of the
  // wave.
  expect(battle.attack(battle.own(1))).toEqual([200]);
  battle.own(1).addEffects([1, 4]);
  // Only the first two arguments are compared, since the report of a trigger also carries the
  // row's id.
  expect(error.mock.calls.map(([text, id]) => [text, id])).toEqual([
    ['效果触发类型匹配不到！', 77], ['Effect target filter error! id:', 55],
  ]);
  // once, though every wave makes them anew
  expect(debug.mock.calls).toEqual([
    ['[EffectFactory]', '效果类型未知！', 999],
    ['effectOf null', 4],
    ['[EffectFactory]', '效果模板不存在！', undefined],
  ]);
  error.mockRestore();
  debug.mockRestore();
});
