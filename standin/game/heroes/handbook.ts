/*
 * Keeps a grade for each hero and a level for each combination of heroes, and turns them into
 * attributes. Requests raise either by one step once the heroes' stars and breaks allow it; a
 * grade also costs items, a combination nothing. The grades passed so far add up to one value,
 * which unlocks further attributes at set targets. Stored grades are row ids, not levels, so the
 * level has to be looked up in the row.
 */
import { table } from '../../tables.ts';
import { type Attributes, roleSource } from '../attributes.ts';
import { amountsOf, pay } from '../bag.ts';
import { on, part, refuse, type Role } from '../game.ts';
import { attributesChanged, type Hero, heroes } from './heroes.ts';
import { veteran } from '../veteran.ts';

const NOT_POSSIBLE = 1001;
const SYSTEM = 19;
const Condition = { star: 2, break: 3 };

export const handbook = part('handbook', () => ({
  /** By hero: row of "herobook_upgrade". */
  grades: {} as Record<number, number>,
  /** By combination: level. */
  groups: {} as Record<number, number>,
}));

const heroOf = (role: Role, id: number) => heroes(role).list.find((hero) => hero.id === id) ?? refuse(NOT_POSSIBLE);
/**
 * Grades of one quality are taken to have consecutive ids from this row on: the next grade is
 * simply the id plus one.
 */
const firstGrade = (id: number) =>
  Number(Object.values(table('herobook_upgrade')).find(({ quality, level }) => quality === table('hero_base')[id].quality && level === 1)!.id);

/** All grades of a hero up to his own count. */
function valueOf(role: Role) {
  const upgrades = table('herobook_upgrade');
  return Object.entries(handbook(role).grades).reduce((sum, [id, grade]) => {
    // Sums every row from the first to the present one: with a first row of 11 and a grade of 13,
    // rows 11, 12 and 13 count.
    for (let row = firstGrade(Number(id)); row <= grade; row++) sum += Number(upgrades[row].valueawards);
    return sum;
  }, 0);
}

roleSource(SYSTEM, (role) => {
  const all: Attributes = {};
  const add = (list: unknown) => {
    for (const { k, v } of amountsOf(list)) all[k] = (all[k] ?? 0) + Number(v);
  };
  const { grades, groups } = handbook(role);
  for (const [id, grade] of Object.entries(grades)) {
    // The list holds one part per level, split by "|", and only the present level's part counts:
    // level 3 takes the third, without the two before it.
    add(String(table('herobook_attrawards')[Number(id)].attr).split('|')[Number(table('herobook_upgrade')[grade].level) - 1]);
  }
  const value = valueOf(role);
  // Targets add up: each one that the value has reached brings its attributes.
  for (const { valuetarget, attrawards } of Object.values(table('herobook_target'))) if (Number(valuetarget) <= value) add(attrawards);
  for (const [id, level] of Object.entries(groups)) add(groupRow(Number(id), level)?.attr);
  return { all };
});

const groupRow = (id: number, level: number) =>
  Object.values(table('herobook_group')).find((row) => row.groupid === id && row.grouplevel === level);

on(3701, (role) => {
  const { grades, groups } = handbook(role);
  return { hb: grades, gs: groups, rv: valueOf(role) };
});

/** Whether a hero is grown enough for a grade. */
function mayRaise(hero: Hero, grade: number) {
  // Past the last grade of a quality the next id is missing or belongs to another quality; both
  // end the climb here.
  const row = table('herobook_upgrade')[grade];
  return row?.quality === table('hero_base')[hero.id].quality && amountsOf(row.herocond).every(({ k, v }) => {
    // A condition of any other kind is never met.
    const has = { [Condition.star]: hero.star, [Condition.break]: hero.awk }[k];
    return has !== undefined && has >= Number(v);
  });
}

on(3702, (role, { hid }) => {
  const hero = heroOf(role, hid);
  const { grades } = handbook(role);
  const next = grades[hid] ? grades[hid] + 1 : firstGrade(hid);
  if (!mayRaise(hero, next)) refuse(NOT_POSSIBLE);
  pay(role, amountsOf(table('herobook_upgrade')[next].itemcond));
  grades[hid] = next;
  attributesChanged(role);
  return { uhl: { k: hid, v: next }, rv: valueOf(role) };
});

on(3703, (role, { gid }) => {
  const { groups } = handbook(role);
  // Levels begin at 0, so a stored 0 means the first is reached; testing for undefined keeps it
  // from being granted again.
  const level = groups[gid] === undefined ? 0 : groups[gid] + 1;
  const row = groupRow(gid, level) ?? refuse(NOT_POSSIBLE);
  // A hero that the player lacks refuses as well, within heroOf.
  for (const id of String(row.grouphero).split(',')) if (heroOf(role, Number(id)).star < Number(row.herostar)) refuse(NOT_POSSIBLE);
  groups[gid] = level;
  attributesChanged(role);
  return { ug: { k: gid, v: level } };
});

veteran('handbook', (role) => {
  const { list } = heroes(role);
  /** As far as the heroes' stars and breaks allow. */
  const gradeOf = (hero: Hero) => {
    let grade = firstGrade(hero.id);
    while (mayRaise(hero, grade + 1)) grade++;
    return grade;
  };
  const groups: Record<number, number> = {};
  // With -1 a missing hero falls short even of a row that asks for 0 stars.
  const stars = (id: number) => list.find((hero) => hero.id === id)?.star ?? -1;
  for (const { groupid, grouplevel, grouphero, herostar } of Object.values(table('herobook_group'))) {
    // The highest level met wins, whatever the order of the rows.
    if (String(grouphero).split(',').every((id) => stars(Number(id)) >= Number(herostar))) groups[groupid] = Math.max(groups[groupid] ?? 0, grouplevel);
  }
  return { grades: Object.fromEntries(list.map((hero) => [hero.id, gradeOf(hero)])), groups };
});
