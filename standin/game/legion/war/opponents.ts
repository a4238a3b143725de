import type { Defenders, LegionWarBattleRecord, LegionWarLegionRecord } from '../../../../src/legion/war/LegionWarRecord.ts';
import { dayOf, type World } from '../../game.ts';
import { chance, choose } from '../../people.ts';
import { table } from '../../../tables.ts';
import { allLegions, type Legion, legionById, serverOf } from '../legions.ts';
import { rankedLegions } from '../membership.ts';
import { pastFights } from './calendar.ts';
import { type PastWar, pastWars } from './wars.ts';

const CANDIDATES = 5;
/** Fights that are still told of. */
const DAYS = 8;
/** Defenders of each level for every member of the legion, in front of the first building; each further one has more. */
const SHARE: Readonly<Record<number, number>> = { 1: 1.4, 2: 0.7, 3: 0.3 };
const MORE = 0.35;
const BONUS = { usual: 0.2, least: 0.05, most: 0.6 } as const;

/** Who stands before a building of a legion. */
export const defendersOf = ({ members }: Legion, building: number): Defenders => Object.fromEntries(
  Object.entries(SHARE).map(([level, share]) => [level, Math.ceil(members.length * share * (1 + MORE * (building - 1)))]),
);

type Powers = ReadonlyMap<Legion, number>;
const powersOf = (world: World): Powers => new Map(rankedLegions(world).map(({ legion, power }) => [legion, power]));

/** The stronger the other legion, the more beating it is worth. */
function bonusFor(own: Legion, other: Legion, powers: Powers): number {
  const bonus = BONUS.usual * ((powers.get(other) ?? 0) / (powers.get(own) || 1));
  return Math.round(Math.min(BONUS.most, Math.max(BONUS.least, bonus)) * 100) / 100;
}

/** The same by the other legion's id; a legion that is gone is worth nothing more. */
export function bonusOf(world: World, own: Legion, id: number): number {
  const other = legionById(world, id);
  return other ? bonusFor(own, other, powersOf(world)) : 0;
}

/** Legions on which war can be declared: those of about the same strength. */
export function candidates(world: World, own: Legion): LegionWarLegionRecord[] {
  const powers = powersOf(world);
  const ranked = [...powers.keys()];
  const others = ranked.filter((legion) => legion !== own);
  const from = Math.max(0, Math.min(ranked.indexOf(own) - 2, others.length - CANDIDATES));
  return others.slice(from, from + CANDIDATES).map((legion) => {
    const wars = fightsOf(world, legion.id);
    const won = wars.filter(({ isWon, attacker }) => isWon === (attacker === legion.id)).length;
    const dd: Defenders = {};
    for (const { id } of Object.values(table('legwar_build'))) {
      for (const [level, count] of Object.entries(defendersOf(legion, id))) dd[Number(level)] = (dd[Number(level)] ?? 0) + count;
    }
    return {
      lid: legion.id, n: legion.name, sa: serverOf(world, legion), sc: powers.get(legion)!, dr: bonusFor(own, legion, powers), w: won,
      f: wars.length - won, ms: legion.members.length, dd, pf: legion.worn,
    };
  });
}

/** A war that is over, the newest first: those that were played, and those that invented legions have fought by themselves. */
function fightsOf(world: World, id: number): PastWar[] {
  const played = pastWars(world);
  const legions = allLegions(world).filter(({ members }) => members.length);
  const invented = pastFights(world.now(), DAYS).flatMap((at) => legions.flatMap((legion): PastWar[] => {
    if (played.some((war) => war.attacker === legion.id && dayOf(war.at) === dayOf(at))) return [];
    const other = choose(legions.filter((one) => one !== legion), dayOf(at), legion.id);
    return other ? [{ attacker: legion.id, defender: other.id, isWon: chance(dayOf(at), legion.id, 7) < 0.5, at }] : [];
  }));
  return [...played, ...invented].filter(({ attacker, defender }) => attacker === id || defender === id).sort((a, b) => b.at - a.at);
}

/** Wars of a legion as they are told of; legions that are gone are left out. */
export function warsOf(world: World, id: number): LegionWarBattleRecord[] {
  const powers = powersOf(world);
  return fightsOf(world, id).flatMap(({ attacker, defender, isWon, at }) => {
    const [a, d] = [legionById(world, attacker), legionById(world, defender)];
    return a && d ? [{
      ali: a.id, aln: a.name, asa: serverOf(world, a), als: powers.get(a)!, alf: a.worn,
      dli: d.id, dln: d.name, dsa: serverOf(world, d), dls: powers.get(d)!, dlf: d.worn, w: isWon ? 1 : 0, t: at,
    }] : [];
  });
}
