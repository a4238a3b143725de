import type { ActivityModels } from '../../src/activities/framework/activityRegistry.ts';
import type { ActivityRecord } from '../../src/activities/framework/ActivityResVO.ts';
import type { ActModelBase } from '../../src/activities/framework/ActModelBase.ts';
import { table } from '../tables.ts';
import { lookAtAll, onNewDay, watchClock } from './clock.ts';
import { command } from './commands.ts';
import { DAY, dayOf, dayStart, on, part, push, refuse, type Role, SECOND, shared, type World } from './game.ts';
import { levels } from './campaign/levels.ts';
import { guide } from './guide/teams.ts';
import { enter, type TakeBack } from './registers.ts';
import { veteran } from './veteran.ts';

/** What the client shows of an activity, whatever it is: its name, pictures, rules, and who may see it. */
interface Template {
  n: string;
  /** Picture of its tab, banner and rules. */
  ic?: string;
  bn?: string;
  des?: string;
  /** Pass level and server day that it needs. */
  ul?: number;
  od?: number;
  /** 1: only where money can be paid; its mark comes back each day; a countdown stands under its icon. */
  sh?: 0 | 1;
  dr?: 0 | 1;
  cd?: 0 | 1;
  op?: string;
}

/** What the client's model takes of an activity's record, besides the fields of all activities; anything, if nobody has built it. */
type Told<Id extends number> = ActivityModels[Id] extends ActModelBase<any, infer Own> ? Own : any;
/** Turns fields that the model doesn't know into an error. */
type Known<One, Fields> = One extends { record(role: Role): infer Record }
  ? [Exclude<keyof Record, keyof Fields>] extends [never] ? unknown : { record: { unknown: Exclude<keyof Record, keyof Fields> } }
  : unknown;

export interface Activity<Record extends object = object> {
  template: Template;
  /**
   * Days: it runs for so many, is listed as closed for so many, and comes again after so many. Always, without. With
   * `own` they are counted for each player from their first day, on which so many have passed.
   */
  runs?: { lasts: number; closed?: number; every: number; own?: number };
  /** What the role's client gets of the activity's own: configuration and progress. */
  record?(role: Role): Record;
  /** A new round begins: progress of the last one goes. */
  begins?(role: Role): void;
  /** Nothing is left in it for this role: it is gone, unless a command has opened it. */
  isOver?(role: Role): boolean;
}

/** States as the client knows them; 0: not there. */
const State = { gone: 0, open: 1, closed: 2 } as const;
const UNKNOWN = 1001;

interface Phase {
  state: 0 | 1 | 2;
  /** When the state ends, if it does. */
  until?: number;
  /** Tells one round from the next, and when it began. */
  round: number;
  since: number;
}

const activities = new Map<number, Activity>();

/** What commands have said, in place of the calendar. */
const orders = shared('activities', () => ({ orders: {} as Record<number, Phase> }));
const known = part('activities', () => ({
  /** What the client has been told of each, and the round that the role is in. */
  told: {} as Record<number, number>,
  rounds: {} as Record<number, number>,
  /** The last round whose end was settled. */
  settled: {} as Record<number, number>,
  /** The day on which each was last looked at. */
  seen: {} as Record<number, number>,
}));

/** They have looked at all that runs today. */
veteran('activities', ({ world }) => ({ seen: Object.fromEntries([...activities.keys()].map((id) => [id, dayOf(world.now())])) }));

/** Adds an activity to the server's calendar. */
export function activity<Id extends number, One extends Activity<Told<Id>>>(id: Id, one: One & Known<One, Told<Id>>): TakeBack {
  return enter<number, Activity>(activities, id, one);
}

const SHARED_WINDOW = 1;
let entrances: Map<string, Tables['activity_entrance']> | undefined;
function entranceOf(id: number) {
  entrances ??= new Map(Object.values(table('activity_entrance')).toReversed().flatMap((row) =>
    (row.activity?.split(';') ?? []).map((one) => [one, row])));
  return entrances.get(String(id));
}
/** The picture of its tab, where several share a window. */
const tabOf = (id: number) => (entranceOf(id)?.type === SHARED_WINDOW ? `act_tab_${id}_png` : undefined);

/** Entrances take turns, so that only some events run at any time; those behind one entrance run together. */
function turnOf({ turn }: World, id: number): number {
  if (!turn) return 0;
  return (entranceOf(id)?.id ?? 0) * turn;
}

/** What an activity does now for a role, by its calendar or by command. */
export function phaseOf({ world, created }: Pick<Role, 'world' | 'created'>, id: number): Phase {
  const now = world.now();
  const order = orders(world).orders[id];
  if (order) return order.until && order.until <= now ? { ...order, state: State.gone, until: undefined } : order;
  const { runs } = activities.get(id) ?? refuse(UNKNOWN);
  if (!runs) return { state: State.open, round: 0, since: 0 };
  const { lasts, closed = 0, every, own } = runs;
  const ahead = own === undefined ? turnOf(world, id) : own - dayOf(created);
  const round = Math.floor((dayOf(now) + ahead) / every);
  const start = dayStart(round * every - ahead);
  if (now < start + lasts * DAY) return { state: State.open, until: start + lasts * DAY, round, since: start };
  if (now < start + (lasts + closed) * DAY) return { state: State.closed, until: start + (lasts + closed) * DAY, round, since: start };
  return { state: State.gone, round, since: start };
}

/** Who is still being shown around meets a few at a time, unless a command has opened them. */
const isEarly = (role: Role, id: number) =>
  !guide(role).isOver && !orders(role.world).orders[id] && levels(role).passed < (entranceOf(id)?.opens ?? 0);

function phaseFor(role: Role, id: number): Phase {
  const phase = phaseOf(role, id);
  const isOver = !orders(role.world).orders[id] && activities.get(id)!.isOver?.(role);
  return isOver || isEarly(role, id) ? { ...phase, state: State.gone } : phase;
}

type Settle = (role: Role, name: string) => void;
const endings = new Map<number, Settle[]>();
/** The role and the activity whose last round is being settled. */
let ending: { role: Role; id: number; round: number } | undefined;

/** Called once when a round that the role has seen is no longer listed, also for who comes back after that: its data are still there. */
export const whenGone = (id: number, settle: Settle) => void endings.set(id, [...(endings.get(id) ?? []), settle]);

const isEnding = (role: Role, id: number) => ending?.role === role && ending.id === id;

/** The round that the role's data belong to. */
export const roundFor = (role: Role, id: number): number => (isEnding(role, id) ? ending!.round : phaseOf(role, id).round);

/** Also of activities that nobody has put on the calendar. While an old round is settled, the new one doesn't count. */
export const isOpen = (role: Role, id: number) =>
  activities.has(id) && !isEnding(role, id) && phaseOf(role, id).state === State.open;

/** Settles the role's last round if that is over and wasn't settled yet: before anything of a new one touches its data. */
export function settle(role: Role, id: number) {
  const { rounds, settled } = known(role);
  const { state, round: now } = phaseOf(role, id);
  const round = rounds[id];
  if (round === undefined || settled[id] === round || (state !== State.gone && round === now)) return;
  settled[id] = round;
  const before = ending;
  ending = { role, id, round };
  try {
    for (const one of endings.get(id) ?? []) one(role, activities.get(id)!.template.n);
  } finally {
    ending = before;
  }
}

/** Refuses what only an open activity allows. */
export function mustRun(role: Role, id: number) {
  if (!isOpen(role, id)) refuse(UNKNOWN);
}

export const isListed = (role: Role, id: number) => phaseOf(role, id).state !== State.gone;

/** Refuses what is too late: an event that has closed sells nothing, and still hands out what was won. */
export function mustBeListed(role: Role, id: number) {
  if (!isListed(role, id)) refuse(UNKNOWN);
}

function recordOf(role: Role, id: number) {
  const { template, record } = activities.get(id)!;
  const { state, until } = phaseOf(role, id);
  const { seen } = known(role);
  const isNew = seen[id] === undefined || (template.dr && seen[id] !== dayOf(role.world.now()));
  return {
    id, actState: state || State.closed, rs: until ? Math.ceil((until - role.world.now()) / SECOND) : 0,
    actRed: isNew ? 1 : 0, actTemp: { ul: 0, od: 0, sh: 0, dr: 0, cd: until ? 1 : 0, ic: tabOf(id), ...template },
    ...record?.(role),
  };
}

/** What a record after the first one, or a reply, may hold. */
export type Changed<Id extends number> = Partial<ActivityRecord & Told<Id>>;

/** Tells the client what has changed in an activity, outside a reply. Who hasn't heard of it yet will hear all at once. */
export function refresh<Id extends number>(role: Role, id: Id, changed: Changed<Id> = recordOf(role, id) as Changed<Id>) {
  if (known(role).told[id]) push(role, 2107, { id, ...changed });
}

function begin(role: Role, id: number, round: number) {
  const { rounds, seen } = known(role);
  if (rounds[id] === round) return;
  if (rounds[id] !== undefined) delete seen[id];
  rounds[id] = round;
  activities.get(id)!.begins?.(role);
}

watchClock((role) => {
  const { told } = known(role);
  for (const id of activities.keys()) {
    settle(role, id);
    const { state, round } = phaseFor(role, id);
    const before = told[id] ?? State.gone;
    const isAnotherRound = state === State.open && known(role).rounds[id] !== round;
    if (state === before && !isAnotherRound) continue;
    told[id] = state;
    if (state === State.open) begin(role, id, round);
    if (state === State.gone) push(role, 2103, { id });
    else if (before === State.gone || isAnotherRound) push(role, 2102, recordOf(role, id));
    else refresh(role, id);
  }
});

const running = (role: Role) => [...activities.keys()].filter((id) => phaseFor(role, id).state !== State.gone);

onNewDay((role) => push(role, 2105, { list: running(role).map((id) => recordOf(role, id)) }));

on(2101, (role) => ({ list: running(role).map((id) => recordOf(role, id)) }));

// its mark was seen
on(2120, (role, { actId }) => {
  known(role).seen[actId] = dayOf(role.world.now());
  return { actRed: 0 };
});

command('activity', (world, { id, state, seconds }) => {
  if (!activities.has(id)) throw new Error(`The server knows no activity ${id}: is its file named in standin/game/all.ts?`);
  const newcomer = { world, created: world.now() };
  const before = phaseOf(newcomer, id);
  const all = orders(world).orders;
  if (state === 'calendar') delete all[id];
  else {
    const wanted = State[state as keyof typeof State] ?? refuse(UNKNOWN);
    const isNewRound = wanted === State.open && before.state !== State.open;
    all[id] = {
      state: wanted, round: isNewRound ? world.now() : before.round, since: isNewRound ? world.now() : before.since,
      until: seconds ? world.now() + seconds * SECOND : undefined,
    };
  }
  lookAtAll(world);
  return phaseOf(newcomer, id);
});
