/*
 * Runs the fights of the fort: a daily ration of them, the enemies that camp there, and the forts
 * of invented players of similar power. Handlers first check the target, then take a fight with
 * `useFight`, then settle battle, prizes and what is left standing. The day's counts are read
 * through `today`, which starts them anew, while enemies, victories and neighbouring forts outlast
 * the day. No timer runs here: fights that come back and new arrivals are worked out when somebody
 * asks for them.
 */
import { ItemEffect } from '../../../src/core/items/Item.ts';
import type { FightRecord } from '../../../src/fort/FortRecords.ts';
import { keyValues } from '../../../src/core/tables/keyValues.ts';
import { table } from '../../tables.ts';
import { type Amount, amountOf, amountsOf, grant, pay } from '../bag.ts';
import { lineUp, lineUpOf, lineUpOfPlayer, sideOfPlayer } from '../battle/lineUps.ts';
import { battle } from '../battle/reports.ts';
import { type Side, wounded } from '../battle/sides.ts';
import { neighbours } from '../crowd.ts';
import { tell } from '../events.ts';
import { daily, dayOf, HOUR, on, part, push, refuse, type Role, SECOND } from '../game.ts';
import { factorsOf } from '../growth/arms.ts';
import { Kind } from '../heroes/appearance.ts';
import { sideOf } from '../heroes/heroes.ts';
import { itemEffect } from '../inventory/itemUse.ts';
import { drops, levels } from '../campaign/levels.ts';
import { moreFights } from '../pay/cards.ts';
import { choose, personOf } from '../people.ts';
import { player } from '../player.ts';
import { payDay } from '../social/mail.ts';
import { powerFor, squadOf } from '../campaign/waves.ts';
import { veteran } from '../veteran.ts';
import { numberOf, placesOf, Refusal, secondsUntil, setting } from './common.ts';
import { gainIntegral } from './integrals.ts';

/**
 * Merges with the interface in events.ts, so that `when` and `tell` accept this name.
 */
declare global {
  interface Happenings {
    /** Somebody or something was fought in the fort, with whatever end. */
    fortFought: object;
  }
}

interface Enemy {
  tid: number;
  /** Share of its hit points that is gone. */
  hurt: number;
  /** Which of the places on the ground. */
  place: number;
}

/** Rows of "fight_style", and what line-ups are asked for with. */
export const Style = { enemy: 21, mirror: 22, boss: 23 } as const;
export const LineUp = { battle: 1, mirror: 4, boss: 7 } as const;
const CARD_PRIVILEGE = 3;
const ARMS = 2;
/** A fight comes back, new enemies and new neighbours come after so long. */
const PACE = { fight: 2 * HOUR, enemies: 3 * HOUR, mirrors: 6 * HOUR } as const;
const FIRST_ENEMIES = 3;
const MIRRORS = 3;
/** Enemies of a quality that were beaten so often need no fight any more. */
const KNOWN_AFTER = 3;
/** Strengths of enemies that come, up to the player's own level. */
const SPAN = 5;
/** Power of an enemy, and what each level of strength adds to it. */
const FIRST_POWER = 4600;
/**
 * Each level of strength adds 7 percent, so ten levels make an enemy nearly twice as strong.
 */
const GROWTH = 1.07;
/** The strongest enemies of the table: later they keep step with the campaign, as so much of the power that its levels ask for. */
const STRONGEST = 30;
/**
 * It takes over once 0.7 of the campaign's power exceeds 4600 * 1.07 ** 30, about 35,000, which is
 * at a campaign power of about 50,000.
 */
const SHARE = 0.7;
/**
 * Drawn with even odds, so the repeats are weights: quality 3 comes in half of the draws, 4 in a
 * third, 5 in a sixth.
 */
const QUALITIES = [3, 3, 3, 4, 4, 5];

/**
 * `last` is the highest enemy id given out. `enemiesAt` of 0 means that no enemies have ever come,
 * whereas `mirrorsAt` starts at the present, so the first look already settles neighbours.
 */
const fights = part('fortFights', ({ world }) => ({
  day: 0,
  /** Today: fights that count, all fights, boxes that were claimed, searches. Below 0: fights that items have brought. */
  used: 0,
  made: 0,
  boxes: [] as number[],
  searches: 0,
  /** When the next fight comes back. */
  backAt: 0,
  /** How often each quality was beaten. */
  beaten: {} as Record<number, number>,
  last: 0,
  enemies: {} as Record<number, Enemy>,
  enemiesAt: 0,
  /** Other players' forts, by their ids, and where they stand. */
  mirrors: {} as Record<number, number>,
  mirrorsAt: world.now(),
}));
/**
 * Fights from items outlast the day: -2 stays -2, while 4 used ones become 0. Boxes that were
 * reached but not claimed are paid out: with 6 fights made and box 2 claimed, a box for 4 is still
 * due, one for 8 is not.
 */
const today = daily(fights, ({ used }) => ({ used: Math.min(0, used), made: 0, boxes: [], searches: 0, backAt: 0 }), (role, { made, boxes }) => {
  const left = Object.values(table('fort_challengenumrewards')).filter(({ challengenum }) => challengenum <= made && !boxes.includes(challengenum));
  payDay(role, '要塞挑战', left.flatMap(({ numrewards }) => amountsOf(numrewards)));
});

// how often

const mostFights = (role: Role) =>
  numberOf('challengeNum') + Number(table('vip_level')[player(role).vip]?.challengenum ?? 0) + moreFights(role, CARD_PRIVILEGE);

/** What the client knows of the day's fights. */
export function counts(role: Role): FightRecord {
  const data = today(role);
  const { world } = role;
  // Gives back a fight for every two hours gone by. `backAt` moves on by the pace and not from
  // now, so no waiting time is lost: 3 used and due three hours ago become 1 used, with the next
  // due in an hour.
  while (data.used > 0 && data.backAt <= world.now()) {
    data.used--;
    data.backAt += PACE.fight;
  }
  return { uc: data.used, ac: data.made, cn: data.boxes, cr: data.used > 0 ? secondsUntil(world, data.backAt) : 0, ft: data.searches, ss: knownOf(data.beaten) };
}

/**
 * The keys of `beaten` are strings; as numbers they can be compared with the qualities of the
 * table.
 */
const knownOf = (beaten: Record<number, number>) => Object.keys(beaten).map(Number).filter((quality) => beaten[quality] >= KNOWN_AFTER);

/** Takes one of the day's fights. */
export function useFight(role: Role): void {
  // Called for its effect: fights that have come back in the meantime must be credited before the
  // limit is checked.
  counts(role);
  const data = today(role);
  if (data.used >= mostFights(role)) refuse(Refusal.usedUp);
  // The clock starts only with the first fight that counts. Later ones join the running wait;
  // restarting it here would put off the fight that is already on its way.
  if (data.used <= 0) data.backAt = role.world.now() + PACE.fight;
  data.used++;
  data.made++;
  tell(role, 'fortFought', {});
}

itemEffect(ItemEffect.fortFight, (role, { count }) => {
  // May go below 0: with none used and a limit of 10, two items give -2 and so 12 fights.
  today(role).used -= count;
  push(role, 4528, { ff: counts(role) });
  return [];
});

on(4524, (role) => ({ ff: counts(role) }));

on(4525, (role, { targrt }) => {
  const data = today(role);
  const row = Object.values(table('fort_challengenumrewards')).find(({ challengenum }) => challengenum === targrt);
  // Measured by `made`, which does not shrink when fights come back.
  if (!row || data.made < targrt) return refuse(Refusal.notPossible);
  if (data.boxes.includes(targrt)) refuse(Refusal.claimed);
  data.boxes.push(targrt);
  return { ff: { cn: data.boxes }, ob: grant(role, amountsOf(row.numrewards)) };
});

// enemies

const enemyRow = (tid: number) => table('fort_enemyarray')[tid];
const confOf = (quality: number) => Object.values(table('fort_enemyconf')).find((row) => row.quality === quality)!;

/** A troop as strong as players are who have come so far. */
function sideOfEnemy(role: Role, tid: number): Side {
  const { icon, name, strength } = enemyRow(tid);
  // Follows the campaign level of the moment, so an enemy that is left standing grows with the
  // player. Its wounds stay valid because they are kept as a share.
  const strongest = Math.max(FIRST_POWER * GROWTH ** STRONGEST, SHARE * powerFor(levels(role).passed));
  return { ...squadOf(icon, tid, Math.round(strongest * GROWTH ** (strength - STRONGEST))), name };
}

function enemyFor(role: Role): number {
  const level = Math.min(levels(role).passed, STRONGEST);
  const { random } = role.world;
  const quality = QUALITIES[Math.floor(random() * QUALITIES.length)];
  // Six strengths qualify: at level 10 those from 6 to 11. If none of them has the drawn quality,
  // any of them may come.
  const near = Object.values(table('fort_enemyarray')).filter(({ strength }) => strength <= level + 1 && strength > level - SPAN);
  const wanted = near.filter((row) => row.quality === quality);
  const from = wanted.length ? wanted : near;
  return from[Math.floor(random() * from.length)].id;
}

/** More enemies come, up to so many. */
export function fillEnemies(role: Role, most = numberOf('enemyMax')) {
  const data = fights(role);
  const free = placesOf('enemyPosition').map((_, place) => place).filter((place) => !Object.values(data.enemies).some((one) => one.place === place));
  for (let count = Object.keys(data.enemies).length; count < most && free.length; count++) {
    // Taking the place out of the list keeps two enemies from standing on the same spot.
    const [place] = free.splice(Math.floor(role.world.random() * free.length), 1);
    // Ids count upwards and are not given again when an enemy falls, so a late request cannot hit
    // its successor.
    data.enemies[++data.last] = { tid: enemyFor(role), hurt: 0, place };
  }
  // The wait begins anew with each filling, also after a paid search and when no place was free.
  data.enemiesAt = role.world.now() + PACE.enemies;
}

const recordOf = ({ tid, hurt, place }: Enemy) => ({ tid, ahp: hurt, pos: placesOf('enemyPosition')[place] });

function enemyRecords(role: Role): FightRecord {
  const data = fights(role);
  // The first time only a few come. Later a single filling makes up for the whole absence, however
  // long it was.
  if (!data.enemiesAt) fillEnemies(role, FIRST_ENEMIES);
  else if (data.enemiesAt <= role.world.now()) fillEnemies(role);
  const ne = Object.fromEntries(Object.entries(data.enemies).map(([id, enemy]) => [id, recordOf(enemy)]));
  return { ne, rn: secondsUntil(role.world, data.enemiesAt) };
}

const enemyOf = (role: Role, id: number) => fights(role).enemies[id] ?? refuse(Refusal.notPossible);
/**
 * Rounded, since 100 * 1.15 comes out just below 115 in floating point.
 */
const raised = (award: Amount, factor: number) => ({ k: award.k, v: Math.round(Number(award.v) * factor) });

/** What a fight brings in any case, and what a victory brings besides. */
function prizesOf(role: Role, { tid }: Enemy, isWon: boolean): Amount[] {
  const { quality, mustrewards, drop } = enemyRow(tid);
  const { challengerewards } = confOf(quality);
  const found = drops(drop);
  // Arms raise only the sure prize. A victory adds the fixed rewards and one entry picked from the
  // drops.
  return keyValues.sumListStrItem([
    raised(amountOf(challengerewards), 1 + factorsOf(role)[ARMS]),
    ...(isWon ? [...amountsOf(mustrewards), found[Math.floor(role.world.random() * found.length)]] : []),
  ]);
}

function beat(role: Role, id: number) {
  const data = fights(role);
  // Read before the enemy is deleted, as its row is found through it.
  const { quality } = enemyRow(data.enemies[id].tid);
  delete data.enemies[id];
  data.beaten[quality] = (data.beaten[quality] ?? 0) + 1;
  gainIntegral(role, confOf(quality).killintegral);
}

on(4520, (role, { id }) => {
  // An enemy that is gone is refused here, before it can cost a fight.
  const enemy = enemyOf(role, id);
  useFight(role);
  const { fr, hurt } = battle(role, sideOf(role), wounded(sideOfEnemy(role, enemy.tid), 1 - enemy.hurt), { style: Style.enemy });
  const ob = grant(role, prizesOf(role, enemy, fr.w === 1));
  if (fr.w) {
    beat(role, id);
    return { fr, ob, ff: counts(role), rid: id };
  }
  // Replaces the old share and is not added to it: `hurt` already contains the wounds that the
  // enemy brought into the battle.
  enemy.hurt = hurt;
  return { fr, ob, ff: counts(role), un: { k: id, v: recordOf(enemy) } };
});

on(4521, (role, { id }) => {
  const enemy = enemyOf(role, id);
  // Wins without a battle, for qualities that were beaten often enough. It still costs a fight and
  // counts as a victory in everything else.
  if (!knownOf(fights(role).beaten).includes(enemyRow(enemy.tid).quality)) refuse(Refusal.notPossible);
  useFight(role);
  const ob = grant(role, prizesOf(role, enemy, true));
  beat(role, id);
  return { ob, ff: counts(role), rid: id };
});

on(4518, (role) => {
  const data = today(role);
  if (data.searches >= numberOf('enemyNum')) refuse(Refusal.usedUp);
  const costs = amountsOf(setting('enemyCost'));
  // Each search of the day has its own price, and the last price holds for all further ones: with
  // three listed, the fifth costs as much as the third.
  pay(role, [costs[data.searches] ?? costs.at(-1)!]);
  data.searches++;
  fillEnemies(role);
  return { ff: { ...counts(role), ...enemyRecords(role) } };
});

on(4532, (role) => ({ ff: enemyRecords(role) }));

lineUp(LineUp.battle, (role, key) => {
  // The key is the table's `battleid` and not the id of a camping enemy, so the line-up shows the
  // troop without its wounds.
  const row = Object.values(table('fort_enemyarray')).find(({ battleid }) => battleid === Number(key));
  return row && lineUpOf(sideOfEnemy(role, row.id), () => ({ lv: 2 * row.strength, a: row.quality - 3, s: row.quality - 2 }));
});

// other players' forts

/** About as strong as the player. */
function settleMirrors(role: Role) {
  const data = fights(role);
  const power = player(role).score;
  // `toSorted` makes a copy; sorting in place would disturb the list that all users of
  // `neighbours` share.
  const near = neighbours().toSorted((a, b) => Math.abs(a.power - power) - Math.abs(b.power - power)).slice(0, 24);
  data.mirrors = {};
  for (let place = 0; place < MIRRORS; place++) {
    // Leaves out those already settled in this round, so that each place gets a different
    // neighbour.
    const free = near.filter(({ id }) => !(id in data.mirrors));
    data.mirrors[choose(free, role.world.now() / SECOND, place).id] = place;
  }
  data.mirrorsAt = role.world.now() + PACE.mirrors;
}

function mirrorRecords(role: Role): FightRecord {
  const data = fights(role);
  // All forts change together: the place of a beaten one stays empty until this time has come.
  if (data.mirrorsAt <= role.world.now()) settleMirrors(role);
  const places = placesOf('enemyFortPosition');
  const oe = Object.fromEntries(Object.entries(data.mirrors).map(([id, place]) => {
    const { name, head, looks, legion } = personOf(role.world, Number(id))!;
    return [id, { n: name, h: head, m: looks[Kind.skin], ln: legion, pos: places[place] }];
  }));
  return { oe, on: secondsUntil(role.world, data.mirrorsAt) };
}

/** What a weaker player wins more; both ends of a range belong to it. */
function bonusAgainst(role: Role, power: number) {
  // Rounded to tenths so that it meets the ends of the ranges: 9,000 against 10,400 is 0.865 and
  // counts as 0.9. Outside all ranges the bonus is 0.
  const ratio = Math.round((player(role).score / power) * 10) / 10;
  const entry = setting('eFChallengeAdd').split(';').map((text) => text.split(':')).find(([range]) => {
    const [from, to] = range.split(',').map(Number);
    return from <= ratio && ratio <= to;
  });
  return Number(entry?.[1] ?? 0);
}

/** "0,10|2:30000,1002:3": by the level that the player has passed. */
function winOf(passed: number): Amount[] {
  // Where two ranges share an end, the later one wins: with "0,10" and "10,20" level 10 belongs to
  // the second. Without a match the empty text is filtered away and nothing is won.
  const entry = setting('enemyFortKillShow').split(';').map((text) => text.split('|')).findLast(([range]) => {
    const [from, to] = range.split(',').map(Number);
    return from <= passed && passed <= to;
  });
  return (entry?.[1] ?? '').split(',').filter(Boolean).map(amountOf);
}

on(4522, (role, { id }) => {
  const data = fights(role);
  if (!(id in data.mirrors)) refuse(Refusal.notPossible);
  useFight(role);
  const { fr } = battle(role, sideOf(role), sideOfPlayer(role.world, id), { style: Style.mirror });
  const { k, v } = amountOf(setting('enemyFortChallenge'));
  // The bonus is added as a number and not as a percentage: 100 and a bonus of 20 make 120. It is
  // granted after a defeat too.
  const sure = { k, v: Number(v) + bonusAgainst(role, personOf(role.world, id)!.power) };
  const ob = grant(role, [sure, ...(fr.w ? winOf(levels(role).passed) : [])]);
  // After a defeat the fort stays and can be fought again, at full strength, as no wounds are kept
  // for it.
  if (!fr.w) return { fr, ob, ff: counts(role) };
  delete data.mirrors[id];
  gainIntegral(role, numberOf('enemyFortKillIntegral'));
  return { fr, ob, ff: counts(role), rid: id };
});

on(4534, (role) => ({ ff: mirrorRecords(role) }));

// Answers only for forts that stand there now; for others there is no line-up.
lineUp(LineUp.mirror, (role, key) => (Number(key) in fights(role).mirrors ? lineUpOfPlayer(role.world, Number(key)) : undefined));

export const campedAt = (role: Role): FightRecord => ({ ...enemyRecords(role), ...mirrorRecords(role) });

/** All new enemies and neighbours, now. */
export function renewEnemies(role: Role) {
  // Fills the free places only, so enemies that still stand remain; the neighbours are all drawn
  // again.
  fillEnemies(role);
  settleMirrors(role);
}

// `last` has to be at least the highest id below, or new enemies would overwrite these. With 108
// the next one gets 109.
veteran('fortFights', ({ world }) => ({
  day: dayOf(world.now()), used: 3, made: 6, boxes: [2], searches: 1, backAt: world.now() + 1.2 * HOUR,
  beaten: { 3: 40, 4: 22, 5: 2 }, last: 108, enemiesAt: world.now() + 1.7 * HOUR, mirrorsAt: world.now(),
  enemies: {
    101: { tid: 19, hurt: 0, place: 0 }, 103: { tid: 22, hurt: 0.35, place: 1 }, 104: { tid: 25, hurt: 0, place: 2 }, 106: { tid: 21, hurt: 0, place: 4 },
    108: { tid: 29, hurt: 0, place: 5 },
  } as Record<number, Enemy>,
}));
