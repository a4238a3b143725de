/*
 * Lists friends and legion members with their forts, keeps the pinned ones and builds the view of
 * one fort that the player visits. A role of the world shows its own buildings, camps and factors;
 * an invented player's are computed from level, progress, zeal and time. The visited id stays in
 * `sights`, where the pool looks when the player helps, to send back that fort's new state.
 */
import type { FortFriend, VisitedFort } from '../../../src/fort/FortRecords.ts';
import { Kind } from '../heroes/appearance.ts';
import { neighbour, type Neighbour } from '../crowd.ts';
import { HOUR, on, refuse, type Role, type World } from '../game.ts';
import { factorsOf } from '../growth/arms.ts';
import { table } from '../../tables.ts';
import { legionOf, memberOf } from '../legion/legions.ts';
import { chance, choose, personOf } from '../people.ts';
import { friends } from '../social/friends.ts';
import { bossRecord, bossTime, callsOf } from './bosses.ts';
import { buildingsAt, buildingsOf } from './coins.ts';
import { OPEN_AT, pairsOf, placesOf, Refusal, setting, sights } from './common.ts';
import { campedAt } from './fights.ts';
import { isPoolOpen, needOf, poolSeen } from './pool.ts';

const PIN = 1;
const ARMS = 3;

/** Who has no fort yet isn't listed. */
function friendRecord(role: Role, id: number): FortFriend[] {
  const { world } = role;
  const person = personOf(world, id);
  if (!person || id === role.id || person.passed < OPEN_AT) return [];
  const { name, head, level, looks, legion, power, away } = person;
  return [{
    aid: id, n: name, h: head, lv: level, tt: looks[Kind.title], ln: legion, s: String(power), lo: away, ps: needOf(role, person),
    bcd: bossTime(world, id), job: memberOf(world, id)?.job,
  }];
}

export function friendRecords(role: Role) {
  const { world, id } = role;
  return {
    fs: friends(role).friends.flatMap((friend) => friendRecord(role, friend)),
    lfs: (legionOf(world, id)?.members ?? []).flatMap((member) => friendRecord(role, member.id)), top: sights(role).top,
  };
}

on(4502, friendRecords);

on(4504, (role, { tid, type }) => {
  const data = sights(role);
  // Removed first, then added at the end, so nobody is pinned twice: pinning 7 in [7, 9] gives [9,
  // 7]. Any other type only unpins.
  data.top = [...data.top.filter((id) => id !== tid), ...(type === PIN ? [Number(tid)] : [])];
  return friendRecords(role);
});

/** An invented player has built as far as they have come. */
function builtBy({ id, passed, zeal }: Neighbour) {
  const most = Object.values(table('fort_buildlevel')).findLast(({ unlock }) => unlock <= passed)?.id ?? 0;
  // With `most` 20, zeal 0.6 and a chance of 0.5 this is 20 * 0.8 - 1 = 15; the building's id in
  // the draw lets levels differ within one fort.
  const built = pairsOf(setting('buildOpen')).map(([building]) => [building, Math.max(1, Math.round(most * (0.5 + 0.5 * zeal) - 2 * chance(id, building)))]);
  return buildingsAt(passed, Object.fromEntries(built));
}

/** Some camp around them, too: others every few hours. */
function campedAtNeighbour(world: World, { id, level }: Neighbour): Pick<VisitedFort, 'ne' | 'oe'> {
  // This number changes every three hours and feeds the draws below, so visits in between give
  // them the same arguments.
  const about = Math.floor(world.now() / (3 * HOUR));
  const all = Object.values(table('fort_enemyarray'));
  const strengths = all.map(({ strength }) => strength);
  // players become stronger than any enemy of the table, and begin weaker than all of them
  const most = Math.max(Math.min(level, Math.max(...strengths)), Math.min(...strengths));
  // A band of six strengths up to `most`: 55 to 60 for level 80 if the table ends at 60.
  const rows = all.filter(({ strength }) => strength <= most && strength > most - 6);
  const places = placesOf('enemyPosition').filter((_, place) => chance(id, about, place) < 0.5);
  // Keys count the chosen places from 1: if the second and fifth are taken, they become 1 and 2.
  return { ne: Object.fromEntries(places.map((pos, place) => [place + 1, { tid: choose(rows, id, about, place).id, ahp: 0, pos }])), oe: {} };
}

on(4503, (role, { fid }) => {
  const { world } = role;
  const id = Number(fid);
  const person = personOf(world, id);
  if (!person || person.passed < OPEN_AT) return refuse(Refusal.notPossible);
  sights(role).visited = id;
  const one = neighbour(id);
  const other = world.find(id)!;
  const { ne, oe } = one ? campedAtNeighbour(world, one) : campedAt(other);
  return {
    mg: {
      aid: id, n: person.name, i: person.head, tt: person.looks[Kind.title], ln: person.legion, hl: one ? builtBy(one) : buildingsOf(other),
      a: one ? Math.round(one.zeal * 20) / 100 : factorsOf(other)[ARMS], ...poolSeen(role, id), mg: isPoolOpen(person.passed) ? 1 : 0,
      ne, oe, fb: bossRecord(role, id), tia: callsOf(world, id),
    },
  };
});

