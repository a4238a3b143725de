import { readFileSync, writeFileSync } from 'node:fs';
import { FIRST_CHAPTERS, powerFor } from '../standin/game/campaign/waves.ts';
import { login } from '../standin/login.ts';
import { odds } from '../standin/odds.ts';
import { table } from '../standin/tables.ts';

// Makes the levels of a chapter equally hard: some kinds of enemies are stronger together than others. It looks for the
// power that beats each level half the time, and writes the column "even" of "dragon_chapter.csv": npm run even, after a
// change of kinds, skills or chapters. Once more after `npm run pack` makes it finer. The first chapters stay as they are.

const FILE = 'resource/config/tables/dragon_chapter.csv';
const STEPS = 7;

const { log } = console;
Object.assign(console, { log() {}, debug() {}, info() {}, warn() {} });
await login();

/** The power that beats a level half the time, as a share of what it should be. */
function needOf(level: number) {
  let [low, high] = [0.5, 2];
  for (let i = 0; i < STEPS; i++) {
    const share = Math.sqrt(low * high);
    if (odds(level, powerFor(level) * share) < 0.5) low = share;
    else high = share;
  }
  return Math.sqrt(low * high);
}

let last = 0;
const lists = new Map<number, string>();
for (const { id, levels, even } of Object.values(table('dragon_chapter'))) {
  const numbers = levels.split('|').map((_, i) => last + 1 + i);
  last += numbers.length;
  if (id <= FIRST_CHAPTERS) continue;
  const now = even.split('|').map(Number);
  const needs = numbers.map(needOf);
  lists.set(id, needs.map((need, i) => ((now[i] || 1) / need).toFixed(2)).join('|'));
  log(`chapter ${id} asked for ${needs.map((need) => need.toFixed(2)).join(' ')}`);
}
writeFileSync(FILE, readFileSync(FILE, 'utf8').split('\n').map((line) => {
  const list = lists.get(Number.parseInt(line, 10));
  return list ? line.slice(0, line.lastIndexOf(',') + 1) + list : line;
}).join('\n'));
process.exit(0);
