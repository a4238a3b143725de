/*
 * Plays tiny hand-made reports through a `BattleContext` and checks what they do to two units, one
 * on each side, that begin with 50 of 100 hp and 90 anger. Every test gets a fresh context and
 * steps through time with `advance`. Results are read in three ways: from the units themselves,
 * from `changes`, which collects the hp events, and from `floated`, which collects the number
 * texts that spies catch instead of letting them be drawn.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { login } from '../../../../../standin/login.ts';
import { EventMgr } from '../../../../boot/EventMgr.ts';
import { services } from '../../../../core/services.ts';
import { Group } from '../../../../engine/components/Group.ts';
import { stage } from '../../../../engine/display/Stage.ts';
import { advance } from '../../../../engine/testing.ts';
import { DamageResultData } from '../../../simulation/DamageResultData.ts';
import { FightInit } from '../../../simulation/FightInit.ts';
import { BattlePlayEvent } from '../../battleKinds.ts';
import { FlutterTextProcessor } from '../../effects/FlutterTextProcessor.ts';
import type { Figure } from '../../Figure.ts';
import { SkillScript } from '../../skills/SkillScript.ts';
import type { ActionVo, EffectVo, FightReport, TargetResultVo } from '../FightReport.ts';
import { BattleContext } from './BattleContext.ts';

const SHOT = 1102;
const SLASH = 1101;
const OWN = '1_0_1';
const ENEMY = '2_0_1';

let context: BattleContext;
let changes: number[];
let floated: string[];

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await login();
  const ground = stage.addChild(new Group());
  context = new BattleContext({
    getScene: () => ground, getObjectLayer: () => ground, getSkillLayer: () => ground, getFlutterLayer: () => ground,
    roundStart: async () => {}, onFinishBattle() {},
  });
  for (const [uid, side] of [[OWN, 1], [ENEMY, 2]] as const) {
    const data = { uid, p: 1, thp: 100, hp: 50, ag: 90, t: 1, md: 210010 };
    context.createGameObject(data, side).addToContainer(ground);
  }
  services.world.reportMode = true;
  // `battleWait` rejects when its time is up and no report is playing, so without this the first
  // wait in `context.play` would already fail.
  services.reportPlayer.setPlayingState(true);
  changes = [];
  EventMgr.inst.on(BattlePlayEvent.PLAY_HP_UPDATE, ({ data }) => changes.push(data), changes);
  floated = [];
  const texts = FlutterTextProcessor.getInst();
  for (const kind of ['damage', 'crit', 'blocked', 'healing'] as const) {
    vi.spyOn(texts, kind).mockImplementation((_role: Figure, amount?: number) => {
      floated.push(`${kind} ${amount}`);
    });
  }
  // Vitest runs a function returned from `beforeEach` after the test, so the spies don't leak into
  // the next one.
  return () => vi.restoreAllMocks();
});

const unit = (uid = ENEMY) => context.getPlayer(uid)!;

/** Plays one turn of a unit. */
function play(as: ActionVo[], uid = OWN, bes: EffectVo[] = []) {
  // The armies can stay empty because the units already exist: `setReport` only queues rounds and
  // creates no unit. With `w: 0` no victory pose follows at the end.
  const army = { us: [], n: '', sc: 0, d: 0 };
  const report: FightReport = { s: 1, w: 0, aa: army, pa: army, nrl: [{ r: 0, bes, prl: [{ uid, as }] }] };
  context.setReport(report, {});
  return context.play();
}

// A hit of 10 in 3 pieces becomes 4, 3 and 3: the remainder goes into the first piece, so the sum
// stays 10. The first lands within 80 ms, the others within the next 150.
test('a split hit arrives in pieces that add up', async () => {
  const hit = DamageResultData.create(10, true);
  hit.splitNum = 3;
  unit().damaged(hit);
  await advance(80);
  expect(changes).toEqual([-4]);
  await advance(150);
  expect([changes, floated]).toEqual([[-4, -3, -3], ['crit 4', 'crit 3', 'crit 3']]);
});

// The unit has 50 of 100 hp, so 80 damage takes 50 and 70 healing gives 50, while the text still
// shows the full amount. Anger of 90 plus 30 stops at 100. A dodge carries no damage, hence
// `undefined` in its text.
test.each<[what: string, result: Omit<TargetResultVo, 'uid'>, change: number[], shown: string[], anger: number]>([
  ['no more than there is', { d: 80 }, [-50], ['damage 80'], 90],
  ['no more than is missing', { r: 70 }, [50], ['healing 70'], 90],
  ['anger up to its cap', { ca: 30 }, [], [], 100],
  ['a dodge', { m: 1 }, [], ['blocked undefined'], 90],
  ['a critical hit of nothing', { ch: 1 }, [], [], 90],
])('effects change %s', async (_what, result, change, shown, anger) => {
  // The record is carried by `OWN` and names the enemy in `ts`; numbers float only for such
  // targets, not for what the carrier itself suffers.
  const done = play([], OWN, [{ b: { uid: OWN, bid: 1001, c: 3, ts: [{ uid: ENEMY, ...result }] } }]);
  await advance(FightInit.einlass + 50);
  expect([changes, floated, unit().getAnger()]).toEqual([change, shown, anger]);
  await advance(1000);
  await done;
});

test('a melee fighter runs up to its target and back; the next of its actions waits', async () => {
  const action = (d: number): ActionVo => ({ sk: SLASH, ts: [{ uid: ENEMY, d }] });
  const { runTime1, runTime2, atkTime, einlass } = FightInit;
  const done = play([action(10), action(10)]);
  const { coord } = unit(OWN);
  const x = () => unit(OWN).getEntity()!.x;
  await advance(einlass + runTime1 + 100);
  expect(x()).toBeGreaterThan(coord.x + 50);
  await advance(atkTime + runTime2 + 50);
  expect([x(), changes]).toEqual([coord.x, [-10]]);
  // 150 ms have already passed beyond the run back, so this stops 100 ms short of the combo delay,
  // and the second action must not have begun.
  await advance(FightInit.getComboDelay() - 250);
  expect([x(), changes]).toEqual([coord.x, [-10]]);
  await advance(3000);
  await done;
  expect(changes).toEqual([-10, -10]);
});

test('shots of a lead character at one unit follow each other', async () => {
  const lead = { uid: '1_0_7', p: 7, thp: 1, hp: 1, ag: 0, t: 2, md: 210010 };
  context.createGameObject(lead, 1).addToContainer(context.getObjectLayer());
  const create = vi.spyOn(SkillScript, 'create');
  // the idle battle shoots as well
  const shots = () => create.mock.calls.filter(([battle]) => battle === context).map(([, , , [target]]) => target.uid);
  // Two shots go to different units and may fly at once; the third aims at the enemy again and has
  // to wait for the first. The 5 that `OWN` loses is not among `changes`, so it is read from the
  // unit: 50 - 5 = 45.
  const ts = [{ uid: ENEMY, d: 10 }, { uid: OWN, d: 5 }, { uid: ENEMY, d: 20 }];
  const done = play([{ sk: 103, ts }], lead.uid);
  await advance(FightInit.einlass + 50);
  expect(shots()).toEqual([ENEMY, OWN]);
  await advance(5000);
  await done;
  expect([shots(), changes, unit(OWN).getHP()]).toEqual([[ENEMY, OWN, ENEMY], [-10, -20], 45]);
});

test('after the end nothing of the report happens any more', async () => {
  const end = vi.fn();
  context.playFinishFunction = end;
  // The `catch` is attached at once, so the rejection that `forcedEnd` causes is handled whenever
  // it comes. The finish function runs once although the end is forced twice.
  const done = play([{ sk: SHOT, ts: [{ uid: ENEMY, d: 10 }] }]).catch(() => 'interrupted');
  await advance(FightInit.einlass + 50);
  context.forcedEnd();
  context.forcedEnd();
  await advance(3000);
  expect([await done, changes, end.mock.calls.length]).toEqual(['interrupted', [], 1]);
});

test('a unit dies once, does nothing any more and leaves its place', async () => {
  // Kept from the start, because `getEntity` returns undefined once the unit has left its place.
  const role = unit().getEntity()!;
  unit().reduceHp(50);
  // The first blow takes all 50 hp, so the second changes nothing and `changes` holds a single
  // -50.
  unit().reduceHp(50);
  await advance(250);
  expect(role.getCurType()).toBe('STAND');
  await advance(100);
  unit().playAction('vict', true);
  unit().moveTo({ x: 0, y: 0 }, 0);
  await advance(50);
  expect([role.getCurType(), role.spine!.action, role.x]).toEqual(['Die', 'die', unit().coord.x]);
  await advance(550);
  expect([unit().getEntity(), changes]).toEqual([undefined, [-50]]);
});
