import type { RankEntry } from '../../../src/pvp/ranking/RankData.ts';
import { table } from '../../tables.ts';
import { type Amount, amountOf, grant } from '../bag.ts';
import { neighbours, type Neighbour } from '../crowd.ts';
import { onNewDay } from '../clock.ts';
import { daily, dayOf, on, part, push, refuse, type Role, shared, type World } from '../game.ts';
import { portraitOf } from '../heroes/appearance.ts';
import { levels } from '../campaign/levels.ts';
import { personOf, seenAs } from '../people.ts';
import { player } from '../player.ts';
import { enter, type TakeBack } from '../registers.ts';
import { veteran } from '../veteran.ts';

/** What a ranking counts: for the role, and for the invented players who are in it. */
interface Ranking {
  own(role: Role): number;
  of(one: Neighbour, world: World, role: Role): number;
  /** What a rank wins, if the ranking shows it. */
  prize?(rank: number): Amount[] | undefined;
}
/** A ranking of anything else, such as legions: all that is in it, in any order, and the id of what is the role's own. */
interface OwnRanking {
  /** It comes in its order, whatever is shown beside it. */
  isInOrder?: boolean;
  entries(role: Role): { own?: number; all: Omit<RankEntry, 'r'>[] };
}
const rankings = new Map<number, Ranking | OwnRanking>();

/** Adds a ranking: opcode 3351 answers for its type, a row of "rank_ranklist". */
export const ranking = (type: number, one: Ranking | OwnRanking): TakeBack => enter(rankings, type, one);

const labelOf = (sid: number) => `S${sid}`;

/** A page of a ranking with the role among the others, its own entry beside it. */
export function rankPage(role: Role, { own, of, prize }: Ranking, page: number, size: number, most = 100) {
  const me = {
    i: role.id, n: player(role).name, v: own(role), icon: portraitOf(role), sid: role.sid,
    srv: labelOf(role.sid), like: 0,
  };
  const others = neighbours().map((one) => ({
    i: one.id, n: one.name, v: of(one, role.world, role), icon: one.head, sid: one.sid, srv: labelOf(one.sid),
    like: Math.floor(one.zeal * 500),
  }));
  const { me: found, as, ...rest } = pageOfEntries(byValue([me, ...others]), me, page, size, most);
  const shown = <Entry extends { i: number; r: number }>(one: Entry) => ({ ...one, ...seenAs(personOf(role.world, one.i)!), ob: prize?.(one.r) });
  return { ...rest, as: as.map(shown), me: shown(found!) };
}

const byValue = <Entry extends Omit<RankEntry, 'r'>>(entries: readonly Entry[]) =>
  entries.filter(({ v }) => Number(v) > 0).toSorted((a, b) => Number(b.v) - Number(a.v));

function pageOfEntries<Entry extends Omit<RankEntry, 'r'>>(ordered: readonly Entry[], own: Entry | undefined, page: number, size: number, most = 100) {
  const all = ordered.map((one, i) => ({ ...one, r: i + 1 }));
  const listed = all.slice(0, most);
  const count = Math.min(50, Math.max(1, Math.floor(size) || 10));
  const currPage = Math.max(1, Math.floor(page) || 1);
  return {
    currPage, allPage: Math.max(1, Math.ceil(listed.length / count)),
    as: listed.slice((currPage - 1) * count, currPage * count),
    me: own && (all.find(({ i }) => i === own.i) ?? { ...own, r: 0 }),
  };
}

const NO_RANKING = 1001;
const LIKED = 1203;
const FRESH_MS = 30_000;

/** How often players have liked the first one of each ranking, beside what the invented ones did. */
const likes = shared('likes', () => ({ counts: {} as Record<number, number> }));
const likedToday = part('liked', () => ({ day: 0, types: [] as number[] }));
const liked = daily(likedToday, () => ({ types: [] }));
veteran('liked', ({ world }) => ({ day: dayOf(world.now()), types: Object.keys(table('rank_ranklist')).map(Number) }));

function pageOf(role: Role, type: number, currPage: number, size: number) {
  const one = rankings.get(type) ?? refuse(NO_RANKING);
  const most = table('rank_ranklist')[type]?.showlimit || undefined;
  const page = 'entries' in one ? pageOfOwn(role, one, currPage, size, most) : rankPage(role, one, currPage, size, most);
  if (page.currPage === 1 && page.as.length) page.as[0].like += likes(role.world).counts[type] ?? 0;
  return page;
}

function pageOfOwn(role: Role, { entries, isInOrder }: OwnRanking, currPage: number, size: number, most: number | undefined) {
  const { own, all } = entries(role);
  const listed = all.map((one) => ({ like: 0, ...one }));
  return pageOfEntries(isInOrder ? listed : byValue(listed), listed.find(({ i }) => i === own), currPage, size, most);
}

/** Each ranking of the window may be liked once a day. */
function likeable(role: Role) {
  const { types } = liked(role);
  const shown = Object.entries(table('rank_ranklist')).filter(([, { rankshow }]) => rankshow);
  return shown.map(([type]) => Number(type)).filter((type) => rankings.has(type) && !types.includes(type));
}

on(3351, (role, { type, currPage, size }) => ({ tp: Number(type), cd: FRESH_MS, ...pageOf(role, Number(type), currPage, size) }));

on(3352, (role) => ({ red: likeable(role) }));

on(3353, (role, { type }) => {
  if (!likeable(role).includes(type)) refuse(LIKED);
  liked(role).types.push(type);
  const { counts } = likes(role.world);
  counts[type] = (counts[type] ?? 0) + 1;
  const [first] = pageOf(role, type, 1, 1).as;
  return { red: likeable(role), like: first.like, ob: grant(role, [amountOf(table('rank_ranklist')[type].gift)]) };
});

onNewDay((role) => push(role, 3354, { red: likeable(role) }));

ranking(1, { own: (role) => player(role).score, of: ({ power }) => power });
ranking(2, { own: (role) => levels(role).passed, of: ({ passed }) => passed });
ranking(3, { own: (role) => player(role).level, of: ({ level }) => level });
