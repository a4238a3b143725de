/*
 * Checks what the tables promise about heroes: those brought by early levels or by the login event
 * can't be had elsewhere, later levels don't bring lesser ones, and a camp's pictures show only
 * heroes on its list. The first test takes the events from the reply to a fresh login, and the
 * others work on the tables alone.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { login } from '../../login.ts';
import { setting, table } from '../../tables.ts';
import { handlers } from '../game.ts';
import { heroes } from '../heroes/heroes.ts';
import { joins } from './levels.ts';

const TABLES = 'resource/config/tables';
/** Levels of the first two hours. */
const FIRST = 30;
/** The event of the first seven days. */
const LOGINS = 10008;
/** What belongs to somebody who is there. */
const FOR_OWNERS = 'avatar_head.csv';

test('whoever a level of the first hours or the first seven days promise comes from nowhere else before', async () => {
  const { role } = await login();
  const { list } = handlers.get(2101)!(role, {}) as { list: { id: number; rws?: Record<number, { k: number }[]> }[] };
  // Awards that aren't heroes fall out here, as only ids found in `hero_base` are kept.
  const days = Object.values(list.find(({ id }) => id === LOGINS)!.rws!).flat().flatMap(({ k }) => (k in table('hero_base') ? k : []));
  const promised = [...days, ...[...joins].filter(([level]) => level <= FIRST).map(([, hero]) => hero)];
  // These two keep the search below from passing merely because nothing was promised.
  expect(days.length).toBe(2);
  expect(promised.length).toBeGreaterThan(7);
  const sources: [name: string, brings: (hero: number) => boolean][] = [
    ['the first army', (hero) => heroes(role).list.some(({ id }) => id === hero)],
    ['recruits', (hero) => String(setting('recruit_init', 'normalShowHero')).includes(String(hero))],
    ...Object.values(table('recruit_country')).map(({ id, showhero }): typeof sources[0] => [`camp ${id}`, (hero) => showhero.includes(String(hero))]),
    ...list.filter(({ id }) => id !== LOGINS).map((record): typeof sources[0] => [`event ${record.id}`, (hero) => new RegExp(`"k":${hero}\\b|\\b${hero}:\\d`).test(JSON.stringify(record))]),
    // awards stand there as item:number, in boxes as item,number
    ...readdirSync(TABLES).filter((file) => file !== FOR_OWNERS).map((file): typeof sources[0] => {
      const text = readFileSync(`${TABLES}/${file}`, 'utf8');
      const isBox = /^(?:item|drop)_base/.test(file);
      // The word boundary keeps 1007 from being found in 21007:1. A comma counts only in boxes,
      // since elsewhere a plain list such as 21007,24003 would match it.
      return [file, (hero) => new RegExp(isBox ? `\\b${hero}[:,]\\d` : `\\b${hero}:\\d`).test(text)];
    }),
  ];
  expect(promised.flatMap((hero) => sources.filter(([, brings]) => brings(hero)).map(([name]) => `${hero} comes from ${name}, too`))).toEqual([]);
  // No hero joins at two levels.
  expect(new Set(joins.values()).size).toBe(joins.size);
});

test('whoever joins with a later level is as good as those before', () => {
  // In order of level. Equal neighbours are fine: 3, 4, 4 passes, while 4, 3 fails.
  const qualities = [...joins].toSorted(([a], [b]) => a - b).map(([, hero]) => Number(table('hero_base')[hero].quality));
  expect(qualities).toEqual(qualities.toSorted((a, b) => a - b));
});

test('a camp shows whom it can bring', () => {
  const wrong = Object.values(table('recruit_country')).flatMap(({ showhero, background, contrychange }) => {
    // The last character of each skin is cut off to get its hero: 210071 gives 21007.
    const shown = [background.match(/\d+/)![0], ...contrychange.split(',').map((skin) => skin.slice(0, -1))];
    return shown.filter((hero) => !showhero.split(',').includes(hero));
  });
  expect(wrong).toEqual([]);
});
