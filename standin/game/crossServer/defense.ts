/*
 * Runs a contest over one post that players of all servers share: whoever holds it gathers time
 * and points while others wear down a health bar, kept as a share from 0 to 1. Nothing happens
 * there by itself. Whoever needs the present state calls current, which replays the attacks of
 * invented players step by step up to now, starts a new turn when the timetable has moved on, and
 * pays out after the end. Handlers and the clock therefore call current first, and then work on
 * the same shared object. What concerns one player, such as waits, the boost and their own
 * reports, lies in a separate part of the role.
 */
import { isWithin } from '../../../src/core/tables/ranges.ts';
import { DefenseFloat, DefenseRank, DefenseRecordKind, DefenseRecordType, DefenseState } from '../../../src/fort/defense/DefenseDefine.ts';
import type { DefenseBody, DefenseFloatText, DefenseRecord, ScoreRecord } from '../../../src/fort/defense/DefenseModel.ts';
import { Channel } from '../../../src/social/chat/ChatMessage.ts';
import { setting as settingOf, table } from '../../tables.ts';
import { amountOf, amountsOf, grant, pay } from '../bag.ts';
import { sideOfPlayer } from '../battle/lineUps.ts';
import { battle } from '../battle/reports.ts';
import { type Side, strengthened, wounded } from '../battle/sides.ts';
import { lookAtAll, secondsUntil, watchClock } from '../clock.ts';
import { command } from '../commands.ts';
import { hourOf, on, part, push, refuse, type Role, SECOND, shared, type World } from '../game.ts';
import { Kind } from '../heroes/appearance.ts';
import { chance, choose, personOf } from '../people.ts';
import { ranking } from '../pvp/rankings.ts';
import { eventChannel, eventTalk, sayAtEvent } from '../social/chat.ts';
import { sendMail } from '../social/mail.ts';
import { isOpenTo, rivals } from './rivals.ts';
import { POST_LINES } from './shouts.ts';
import { type Phase, Timetable } from './Timetable.ts';

const SYSTEM = 48;
const STYLE = 24;
const NOT_POSSIBLE = 1001;
const STATES: Record<Phase, number> = { before: DefenseState.CLOSE, open: DefenseState.OPEN, after: DefenseState.SHOW };
/** Somebody invented attacks the post so often. */
const STEP = 15 * SECOND;
/** Walls and trenches: whoever stands in the post bears so many times as much. */
const WALLS = 3;
/** Each attack brings down so much of them, whoever it was: nobody holds the post for ever. */
const WEAR = 0.03;
/**
 * A fight that the attacker loses leaves the holder at least this much, so the post changes hands
 * through a won fight and not through wear alone.
 */
const LEAST = 0.005;
/** Waits after each kind of fight, and of the skills, in seconds. */
const Rest = { challenge: 20, sortie: 40, skill: 90 } as const;
/** What the skills do: health that comes back, and the attack of the next fight. */
const Skill = { heal: 0.25, boost: 1.3 } as const;
/** Points: for each hundredth of the holder's health, for taking the post, for each attack that is withstood, and for each ten seconds in it. */
const Points = { least: 5, taken: 50, withstood: 5, held: 1 } as const;
const HELD_FOR = 10 * SECOND;
/** How many of the attackers the holder strikes back at. */
const SORTIE = 3;
const KEPT = 40;
const SHOWN = 3;
const NEWS = 3 * SECOND;
const FIRST_FIGURE = 100_001;

const setting = (name: keyof Tables['defense_init']) => String(settingOf('defense_init', name)).split(';');
const times = new Timetable('postHours', 4801);

/** The post, for all servers. */
const post = shared('post', () => ({
  opens: 0, ends: 0, holder: 0, since: 0, hp: 1, repelled: 0,
  /** Until then the time in the post is reckoned. */
  at: 0, steps: 0,
  held: {} as Record<number, number>, points: {} as Record<number, number>, repels: {} as Record<number, number>,
  records: [] as DefenseRecord[], isPaid: true, nextShout: 0,
}));
/**
 * The waits are moments on the clock, not durations, so 0 means that there is nothing to wait for.
 * The field opens remembers which turn the waits and records belong to; entering the room in
 * another turn clears them.
 */
const own = part('post', () => ({
  isIn: false, boosted: false, challengeAt: 0, sortieAt: 0, skillAt: 0, records: [] as ScoreRecord[], opens: 0,
  /** What the client knows: the phase, the holder, and when it last heard of them. */
  told: '', holder: 0, toldAt: 0,
}));

const nameOf = (world: World, id: number) => personOf(world, id)?.name ?? '';

// --- what goes on there ---

/** The post as it stands now: invented players have gone on since somebody last looked. */
function current(world: World) {
  const data = post(world);
  const turn = times.turnOf(world);
  const now = world.now();
  // The old turn is settled before its data goes: data.ends is still the old end here, and payAll
  // reads the rankings that the assignment below empties. On the very first call opens and ends
  // are 0 and isPaid is true, so nothing is replayed and nobody gets mail.
  if (data.opens !== turn.opens) {
    goOn(world, Math.min(data.ends, now));
    payAll(world);
    Object.assign(data, {
      ...turn, holder: 0, since: 0, hp: 1, repelled: 0, at: turn.opens, steps: 0, held: {}, points: {}, repels: {}, records: [], isPaid: false,
    });
  }
  // Taken over on each call, since the end may differ although the opening is the same.
  data.ends = turn.ends;
  goOn(world, Math.min(data.ends, now));
  if (now >= data.ends) payAll(world);
  return data;
}

/**
 * Replays the steps that are due. With an opening at 0 and until at 40 seconds, attacks fall at 15
 * and 30, and the last hold adds the remaining 10 seconds. It must work with post, not current:
 * the step is counted only after the loop's body, so current would begin the same step again from
 * within.
 */
function goOn(world: World, until: number) {
  const data = post(world);
  for (; data.opens + (data.steps + 1) * STEP <= until; data.steps++) {
    const time = data.opens + (data.steps + 1) * STEP;
    // The time up to the attack belongs to the present holder, so it is booked before attack may
    // put somebody else there.
    hold(data, time);
    // The draw depends on the step and the turn, not on when somebody happens to look.
    const about = [data.steps, data.opens / SECOND];
    const { id } = choose(rivals(SYSTEM), ...about);
    // If the draw hits the holder, the step passes without an attack, but still counts.
    if (id !== data.holder) attack(world, id, hurtBy(world, id, chance(...about, 5)), time);
  }
  hold(data, until);
}

/** Time in the post counts, and brings points. */
function hold(data: ReturnType<typeof post>, time: number) {
  const { holder } = data;
  if (holder && time > data.at) {
    const before = data.held[holder] ?? 0;
    data.held[holder] = before + time - data.at;
    // Points come from the difference of two rounded totals, so that frequent calls lose no
    // fractions. Going from 8 to 23 seconds gives 2 - 0 = 2 points, however many calls lie
    // between.
    const points = (Math.floor(data.held[holder] / HELD_FOR) - Math.floor(before / HELD_FOR)) * Points.held;
    data.points[holder] = (data.points[holder] ?? 0) + points;
  }
  // The mark doesn't move back, so calling again with the same or an earlier time adds nothing.
  data.at = Math.max(data.at, time);
}

/** Invented players among themselves need no report. */
function hurtBy(world: World, id: number, luck: number): number {
  const { holder, hp } = post(world);
  if (!holder) return 1;
  // A holder who really plays gets a real battle, as their side counts; the result is what the bar
  // loses by it.
  if (world.find(holder)) return hp - fought(world, sideOfPlayer(world, id)).left;
  const [ours, theirs] = [id, holder].map((one) => personOf(world, one)!.power);
  // With luck 0.5 and equal power this takes 0.09, with twice the holder's power 0.18, but no more
  // than is left.
  return Math.min(hp, (0.04 + 0.1 * luck) * (ours / theirs));
}

/** The holder behind the walls, with what earlier fights have left of them. */
function sideInPost(world: World): Side {
  const { holder, hp } = post(world);
  return wounded(strengthened(sideOfPlayer(world, holder), { hp: WALLS }), hp);
}

function fought(world: World, side: Side) {
  const { fr, hurt } = battle({ world }, side, sideInPost(world), { style: STYLE });
  // A won fight empties the bar. Otherwise the lower of the old bar and what the battle left
  // counts, less the wear: a bar of 0.5 that comes out at 0.48 becomes 0.45. Taking the lower one
  // keeps a lost attack from healing the holder.
  return { fr, left: fr.w ? 0 : Math.max(LEAST, Math.min(post(world).hp, 1 - hurt) - WEAR) };
}

const record = (data: ReturnType<typeof post>, time: number, ty: number, more: Omit<DefenseRecord, 'ty' | 'n'>) => {
  // Newest first; the oldest drop out beyond the limit.
  data.records = [{ ty, n: hourOf(time), ...more }, ...data.records].slice(0, KEPT);
};

/** Keeps it for a player who really plays. */
function note(world: World, id: number, ty: number, more: Omit<ScoreRecord, 'ty' | 'id'>, time = world.now()) {
  const role = world.find(id);
  if (role) own(role).records = [{ ty, id: hourOf(time), ...more }, ...own(role).records].slice(0, KEPT);
}

/** Somebody has taken so much of the holder's health: the post may be theirs now. Answers the points that they get. */
function attack(world: World, id: number, hurt: number, time = world.now()): number {
  // Expects that the holder's time is already booked up to the given time, which goOn and current
  // see to.
  const data = post(world);
  const { holder } = data;
  const type = DefenseRecordType;
  // The newcomer starts with a full bar and a fresh count of withstood attacks. Time and points
  // from earlier stays remain, as they are kept by id.
  const enter = () => Object.assign(data, { holder: id, since: time, hp: 1, repelled: 0, at: time });
  const [name, other] = [id, holder].map((one) => nameOf(world, one));
  // An empty post is simply entered: hurt is ignored, and there are no points for it.
  if (!holder) {
    enter();
    record(data, time, type.TO_DEFENSE, { no: name });
    return 0;
  }
  data.hp = Math.max(0, data.hp - hurt);
  const isTaken = data.hp <= 0;
  // Taking 0.12 of the bar without winning the post brings 5 + 12 = 17 points; taking the last 0.3
  // brings 5 + 30 + 50 = 85.
  const points = Points.least + Math.round(100 * hurt) + (isTaken ? Points.taken : 0);
  data.points[id] = (data.points[id] ?? 0) + points;
  note(world, id, isTaken ? type.SCORE_PLAYER_KILL : type.SCORE_PLAYER_CHALLENGE, { n: other, ch: hurt, gp: points }, time);
  // The reports come before enter, because it overwrites data.since, from which the old holder's
  // stay is reckoned.
  if (isTaken) {
    note(world, holder, type.SCORE_DEFENSE_TIME, { t: Math.round((time - data.since) / SECOND), gp: Math.floor((time - data.since) / HELD_FOR) }, time);
    note(world, holder, type.SCORE_DEFENSE_FAIL, { n: name, ch: hurt }, time);
    record(data, time, type.PLAYER_KILL_TO_DEFENSE, { no: name, nt: other });
    enter();
    return points;
  }
  data.repelled++;
  data.repels[holder] = (data.repels[holder] ?? 0) + 1;
  data.points[holder] = (data.points[holder] ?? 0) + Points.withstood;
  note(world, holder, type.SCORE_DEFENSE_SUCCESS, { n: name, ch: hurt, gp: Points.withstood }, time);
  record(data, time, type.PLAYER_CHALLENGE, { no: name, nt: other, ch: hurt });
  return points;
}

/**
 * Ids with nothing to show are left out. Equal amounts keep the order of the keys, as the sort is
 * stable, and still get different places.
 */
const ranked = (of: Record<number, number>) => Object.keys(of).map(Number).filter((id) => of[id] > 0).sort((a, b) => of[b] - of[a]);

/** Both rankings bring something when the event ends. */
function payAll(world: World) {
  const data = post(world);
  if (data.isPaid) return;
  // Set before the mails go out, and cleared only by a new turn, so that later calls to current
  // don't pay again.
  data.isPaid = true;
  for (const [of, name, title] of [[data.held, 'defense_timerank', '坚守时长'], [data.points, 'defense_pointrank', '战斗积分']] as const) {
    for (const [index, id] of ranked(of).entries()) {
      // Invented players take up places in the ranking, but get no mail.
      const role = world.find(id);
      const row = role && Object.values(table(name)).find(({ ranking: places }) => isWithin(index + 1, places));
      if (row) sendMail(role, { t: `防御战${title}奖励`, c: `防御战已经结束，你的${title}名列第 ${index + 1} 名。`, att: amountsOf(row.reward) });
    }
  }
}

/**
 * The default covers ids that have never held the post and so have no entry.
 */
const secondsOf = (ms = 0) => Math.floor(ms / SECOND);
ranking(DefenseRank.TIME, { own: ({ world, id }) => secondsOf(current(world).held[id]), of: ({ id }, world) => secondsOf(post(world).held[id]) });
ranking(DefenseRank.SCORE, { own: ({ world, id }) => current(world).points[id] ?? 0, of: ({ id }, world) => post(world).points[id] ?? 0 });

// --- what the client is told ---

const phaseOf = ({ world }: Role) => {
  const phase = times.phaseOf(world);
  const until = phase === 'open' ? times.turnOf(world).ends : times.opensNext(world);
  return { s: STATES[phase], scd: secondsUntil(world, until) };
};
/**
 * The opening time is part of the key, so the same phase of another turn counts as news too.
 */
const phaseKey = (world: World) => `${times.phaseOf(world)} ${times.turnOf(world).opens}`;

function roomOf(role: Role): DefenseBody {
  const { world, id } = role;
  const data = current(world);
  // Building the answer also notes what the client now knows, which puts off the next push from
  // the clock. Object.assign returns the role's own part, so the waits can be read from it.
  const { challengeAt, sortieAt, skillAt } = Object.assign(own(role), { holder: data.holder, toldAt: world.now() });
  const summary = (of: Record<number, number>, value: (amount: number) => number) => {
    const all = ranked(of);
    // Who has no amount yet isn't found in the list: -1 + 1 gives rank 0.
    const entry = (one: number) => ({ r: all.indexOf(one) + 1, n: nameOf(world, one), s: value(of[one] ?? 0) });
    return { t: all.slice(0, SHOWN).map(entry), my: entry(id) };
  };
  const holder = data.holder ? personOf(world, data.holder) : undefined;
  return {
    aid: id, id: data.holder, n: holder?.name ?? '', si: holder?.sid ?? 0, s: holder?.looks[Kind.skin] ?? FIRST_FIGURE, ap: holder?.looks ?? {},
    t: data.holder ? Math.max(0, Math.min(world.now(), data.ends) - data.since) / SECOND : 0, at: (data.held[id] ?? 0) / SECOND,
    hp: data.hp, nn: data.repelled, an: data.repels[id] ?? 0,
    ccd: secondsUntil(world, challengeAt), bcd: secondsUntil(world, sortieAt), scd: secondsUntil(world, skillAt),
    mg: { [DefenseRank.TIME]: summary(data.held, secondsOf), [DefenseRank.SCORE]: summary(data.points, (points) => points) },
  };
}

on(4701, (role) => {
  Object.assign(own(role), { isIn: false, told: phaseKey(role.world) });
  return phaseOf(role);
});

on(4702, (role) => {
  const data = own(role);
  const { opens } = current(role.world);
  if (data.opens !== opens) Object.assign(data, { opens, records: [], boosted: false, challengeAt: 0, sortieAt: 0, skillAt: 0 });
  data.isIn = true;
  return { ...roomOf(role), msgs: [...eventTalk(role.world, Channel.defense)] };
});

on(4711, (role) => {
  own(role).isIn = false;
  return {};
});

watchClock((role) => {
  const { world } = role;
  const data = own(role);
  current(world);
  letTalk(world);
  if (data.told && data.told !== phaseKey(world)) {
    data.told = phaseKey(world);
    push(role, 4709, phaseOf(role));
  }
  if (!data.isIn || times.phaseOf(world) !== 'open') return;
  // A change of holder is pushed at once; otherwise the room is sent again only after the pause
  // for news.
  if (data.holder === post(world).holder && world.now() - data.toldAt < NEWS) return;
  push(role, 4710, roomOf(role));
});

// --- what players do ---

function mustPlay(role: Role) {
  const data = current(role.world);
  if (!isOpenTo(role, SYSTEM) || times.phaseOf(role.world) !== 'open') refuse(NOT_POSSIBLE);
  return data;
}

/** Who doesn't want to wait pays. */
function payWait(role: Role, until: number, price: string) {
  if (until > role.world.now()) pay(role, [amountOf(price)]);
}

on(4706, (role) => {
  const { world, id } = role;
  const data = mustPlay(role);
  if (data.holder === id) refuse(NOT_POSSIBLE);
  const mine = own(role);
  payWait(role, mine.challengeAt, setting('playerBattle')[1]);
  // Both are copied before attack changes them in the shared object: hp - left needs the bar as it
  // was, and the float texts depend on whether there was a holder.
  const { holder, hp } = data;
  const { fr, left } = holder ? fought(world, strengthened(sideOfPlayer(world, id), { attack: mine.boosted ? Skill.boost : 1 })) : { fr: undefined, left: 0 };
  const points = attack(world, id, hp - left);
  // The boost is used up and the wait begins even if the post was empty and no fight took place.
  Object.assign(mine, { boosted: false, challengeAt: world.now() + Rest.challenge * SECOND });
  const ob = grant(role, [amountOf(setting('challengeReward')[0])]);
  const fl: DefenseFloatText[] = holder ? [{ ty: DefenseFloat.POINTS, ags: [Math.round(fr?.aa.d ?? 0), points] }] : [];
  // Reads the live object, so it sees whether attack has just put the player in.
  if (data.holder === id) fl.push({ ty: DefenseFloat.TAKEN, ags: [] });
  return { fr, fl, ob, ...roomOf(role) };
});

on(4705, (role) => {
  const { world, id } = role;
  const data = mustPlay(role);
  if (data.holder !== id) refuse(NOT_POSSIBLE);
  const mine = own(role);
  payWait(role, mine.sortieAt, setting('challengerBattle')[2]);
  mine.sortieAt = world.now() + Rest.sortie * SECOND;
  const side = sideOfPlayer(world, id);
  const all = rivals(SYSTEM);
  // The set drops rivals drawn twice, so a sortie may meet fewer than three.
  const others = new Set(Array.from({ length: SORTIE }, (_, i) => choose(all, world.now() / SECOND, i).id));
  // The holder fights here without walls and without earlier wounds, and the outcome leaves the
  // post's bar alone. Each win brings 2 * 5 = 10 points; the reward below is granted once,
  // whatever the results.
  const fl = [...others].flatMap((other): DefenseFloatText[] => {
    const { fr, hurt } = battle(role, side, sideOfPlayer(world, other), { style: STYLE });
    const names = { no: nameOf(world, id), nt: nameOf(world, other) };
    if (!fr.w) {
      record(data, world.now(), DefenseRecordType.DEFENSE_CHALLENGE_FAIL, names);
      return [{ ty: DefenseFloat.LOST, ags: [names.nt] }];
    }
    const points = 2 * Points.withstood;
    data.points[id] = (data.points[id] ?? 0) + points;
    record(data, world.now(), DefenseRecordType.DEFENSE_CHALLENGE_SUCCESS, { ...names, ch: hurt, p: points });
    return [{ ty: DefenseFloat.BEATEN, ags: [names.nt] }, { ty: DefenseFloat.POINTS, ags: [Math.round(fr.aa.d ?? 0), points] }];
  });
  return { fl, ob: grant(role, [amountOf(setting('challengeReward')[0])]), ...roomOf(role) };
});

function useSkill(role: Role, isHolder: boolean) {
  const data = mustPlay(role);
  const mine = own(role);
  // Both skills share one wait, which can't be bought off: whoever boosts an attack and takes the
  // post with it must wait before healing.
  if ((data.holder === role.id) !== isHolder || mine.skillAt > role.world.now()) refuse(NOT_POSSIBLE);
  mine.skillAt = role.world.now() + Rest.skill * SECOND;
  // Healing stops at the full bar: 0.4 becomes 0.65, but 0.9 becomes 1.
  if (isHolder) data.hp = Math.min(1, data.hp + Skill.heal);
  else mine.boosted = true;
  return { hp: data.hp, scd: Rest.skill };
}

on(4703, (role) => useSkill(role, true));
on(4704, (role) => useSkill(role, false));

on(4708, (role, { type }) => {
  const { records } = current(role.world);
  return type === DefenseRecordKind.DEFENSE ? { rr: records } : { pr: own(role).records };
});

// --- talk ---

eventChannel(Channel.defense, (role) => own(role).isIn, true);

function letTalk(world: World) {
  const data = post(world);
  const now = world.now();
  if (data.nextShout > now || times.phaseOf(world) !== 'open') return;
  const about = [now / SECOND, data.steps];
  // The next time is shared, so the clock's calls for several players don't multiply the talk. A
  // chance of 0.5 gives a pause of 12 seconds.
  data.nextShout = now + (6 + 12 * chance(...about)) * SECOND;
  sayAtEvent(world, Channel.defense, personOf(world, choose(rivals(SYSTEM), ...about).id)!, choose(POST_LINES, ...about, 7));
}

/**
 * `POST /post`: `{ "state": "open", "seconds": 600 }` begins a phase, also `closed` and `show`; `calendar` gives the hours back.
 * `{ "player": "anna" }` puts them into the post.
 */
command('post', (world, { state, seconds, player }: { state?: string; seconds?: number; player?: string }) => {
  // "calendar" is missing here on purpose of the lookup: it yields undefined, and that is what
  // reaches the timetable as the phase.
  const phases: Record<string, Phase> = { closed: 'before', open: 'open', show: 'after' };
  if (state) times.order(world, phases[state], seconds && seconds * SECOND);
  const data = current(world);
  const role = world.playing().find(({ uid }) => uid === `qv_${player}`);
  // A blow as big as the whole bar surely takes the post, and is scored like any other: against a
  // full bar 5 + 100 + 50 = 155 points.
  if (role && data.holder !== role.id) attack(world, role.id, data.hp);
  lookAtAll(world);
  return { phase: times.phaseOf(world), holder: nameOf(world, data.holder) };
});
