import { owned } from './bag.ts';
import { tell, when } from './events.ts';
import { dayOf, monthOf, part, type Role, weekOf } from './game.ts';
import { heroes } from './heroes/heroes.ts';
import { levels } from './campaign/levels.ts';
import { player } from './player.ts';
import { veteran } from './veteran.ts';

declare global {
  interface Happenings {
    /** The client asked for something and got it. */
    answered: { opcode: number; reply: any };
    /** Something that tasks count has changed. */
    counted: object;
    /** A request has brought several levels at once: tasks count each. */
    raised: { by: number; levels: number };
  }
}

/** What tasks count in: since the role began, or since this day, week or month did. */
export type Span = 'ever' | 'day' | 'week' | 'month';

const numberOf: Record<Span, (time: number) => number> = { ever: () => 0, day: dayOf, week: weekOf, month: monthOf };
const SPANS = Object.keys(numberOf) as Span[];

type Counts = Record<string, number>;
const counts = part('counts', () => ({}) as Partial<Record<Span, { in: number; of: Counts }>>);

function countsOf(role: Role, span: Span): Counts {
  const all = counts(role);
  const now = numberOf[span](role.world.now());
  if (all[span]?.in !== now) all[span] = { in: now, of: {} };
  return all[span]!.of;
}

/** What stands by itself, however often it was reached. */
const standing: Record<string, (role: Role) => number> = {
  always: () => 1,
  passed: (role) => levels(role).passed,
  power: (role) => player(role).score,
  heroes: (role) => heroes(role).list.length,
  commanderLevel: (role) => player(role).level,
  heroLevel: (role) => Math.max(...heroes(role).list.map(({ lv }) => lv)),
};

/** Whether a word stands for a state, not for how often something happened. */
export const isStanding = (what: string) => what in standing;

/** How far the role has come with what a task's column "counts" names. */
export const counted = (role: Role, what: string, span: Span): number =>
  standing[what]?.(role) ?? countsOf(role, span)[what] ?? 0;

function count(role: Role, what: string, times = 1) {
  for (const span of SPANS) {
    const of = countsOf(role, span);
    of[what] = (of[what] ?? 0) + times;
  }
}

for (const word of ['waveWon', 'arenaFought', 'mineTaken', 'moneyPaid'] as const) when(word, (role: Role) => count(role, word));
when('bought', (role, { count: times }) => count(role, 'bought', times));
when('itemUsed', (role, { count: times }) => count(role, 'itemUsed', times));
when('drawn', (role, { count: times }) => count(role, 'drawn', times));
when('spent', (role, { id, count: amount }) => count(role, `spent:${id}`, amount));
when('gained', (role, { id, count: amount }) => count(role, `gained:${id}`, amount));
// the answer itself counts as one
when('raised', (role, { by, levels: gained }) => count(role, String(by), gained - 1));
when('answered', (role, { opcode }) => {
  count(role, String(opcode));
  // once for all that the request has done
  tell(role, 'counted', {});
});
when('moneyPaid', (role) => tell(role, 'counted', {}));

veteran('counts', (role) => {
  const of = {
    waveWon: 640, bought: 62, itemUsed: 74, 'spent:1': 1800, 'spent:2': 4_000_000, 'gained:2': Number(owned(role, 2)),
    3452: 210, 3524: 90, 3525: 60, 3532: 400, drawn: 80, 3570: 120,
  };
  const today = { waveWon: 20, bought: 2, itemUsed: 1, 'spent:1': 40, 'spent:2': 32_000, 3452: 3, 3524: 2, 3532: 3 };
  const now = role.world.now();
  return {
    ever: { in: 0, of }, day: { in: dayOf(now), of: today }, week: { in: weekOf(now), of: { ...of } },
    month: { in: monthOf(now), of: { ...of } },
  };
});
