import { table } from '../../tables.ts';
import { amountOf, amountsOf, grant, pay } from '../bag.ts';
import { onNewDay, watchClock } from '../clock.ts';
import { neighbour } from '../crowd.ts';
import { when } from '../events.ts';
import { daily, DAY, dayOf, on, part, push, refuse, type Role, shared, sinceMidnight, type World } from '../game.ts';
import { chance } from '../people.ts';
import { payDay } from '../social/mail.ts';
import { type Legion, legionOf } from './legions.ts';
import { gainExp, ownLegion, pushToLegion } from './membership.ts';

const Refusal = { notPossible: 1001, taken: 1203 } as const;
const NONE = 0;
/** How many of the invented members give most, and how many at least the second. */
const GENEROUS = { top: 0.25, second: 0.65 } as const;
/** A day's first supports come at dawn, the last ones in the evening. */
const AWAKE = { from: 0.2, for: 0.7 } as const;

/** `told`: how far the legion had come when the player last heard of it. */
const own = part('support', () => ({ day: 0, kind: NONE, boxes: [] as number[], told: 0 }));
const today = daily(own, () => ({ kind: NONE, boxes: [], told: 0 }), (role, { told, boxes }) => {
  const left = Object.values(table('legion_worshipgift')).filter(({ worshiptotal }) => worshiptotal <= told && !boxes.includes(worshiptotal));
  payDay(role, '军团支援', left.flatMap(({ gift }) => amountsOf(gift)));
});
/** What players who really play have given to each legion today. */
const shelf = shared('supports', () => ({ day: 0, given: {} as Record<number, number> }));

function givenToday(world: World): Record<number, number> {
  const state = shelf(world);
  const day = dayOf(world.now());
  if (state.day !== day) Object.assign(state, { day, given: {} });
  return state.given;
}

/** An invented member gives once a day, each at a time of their own. */
function inventedShare(world: World, id: number): number {
  const day = dayOf(world.now());
  if (sinceMidnight(world.now()) / DAY < AWAKE.from + AWAKE.for * chance(day, id)) return 0;
  const zeal = chance(day, id, 3);
  return table('legion_worship')[zeal < GENEROUS.top ? 1 : zeal < GENEROUS.second ? 2 : 3].worshipexp;
}

const progressOf = (world: World, { id, members }: Legion) =>
  members.filter((one) => neighbour(one.id)).reduce((sum, one) => sum + inventedShare(world, one.id), givenToday(world)[id] ?? 0);

function stateOf(role: Role) {
  const legion = legionOf(role.world, role.id);
  const { kind, boxes } = today(role);
  return { ws: kind, wshg: boxes, wsExp: legion ? progressOf(role.world, legion) : 0 };
}

on(3739, stateOf);

on(3740, (role, { t }) => {
  const { world, id } = role;
  const legion = ownLegion(role);
  const { cost, persongift, legionexp, worshipexp } = table('legion_worship')[t] ?? refuse(Refusal.notPossible);
  const support = today(role);
  if (support.kind !== NONE) refuse(Refusal.taken);
  pay(role, [amountOf(cost)]);
  support.kind = t;
  const given = givenToday(world);
  given[legion.id] = (given[legion.id] ?? 0) + worshipexp;
  gainExp(world, legion, legionexp);
  const wsExp = progressOf(world, legion);
  pushToLegion(world, legion, 3760, { wsExp }, id);
  return { ws: t, wsExp, ob: grant(role, [amountOf(persongift)]) };
});

on(3741, (role, { t }) => {
  const { boxes } = today(role);
  const box = Object.values(table('legion_worshipgift')).find(({ worshiptotal }) => worshiptotal === t) ?? refuse(Refusal.notPossible);
  if (progressOf(role.world, ownLegion(role)) < t) refuse(Refusal.notPossible);
  if (boxes.includes(t)) refuse(Refusal.taken);
  boxes.push(t);
  return { t, ob: grant(role, amountsOf(box.gift)) };
});

const tellAgain = (role: Role) => push(role, 3760, stateOf(role));
onNewDay(tellAgain);
when('legionJoined', tellAgain);
when('legionLeft', tellAgain);

// comrades give while the player is there
watchClock((role) => {
  const support = own(role);
  const { wsExp } = stateOf(role);
  if (support.told === wsExp) return;
  support.told = wsExp;
  push(role, 3760, { wsExp });
});
