import { ItemConfig } from '../../src/core/items/ItemConfig.ts';
import { bag } from '../../standin/game/bag.ts';
import { when } from '../../standin/game/events.ts';
import type { Role } from '../../standin/game/game.ts';

type Sums = Record<number, number>;

const WEEK = 7;
const MOST_NAMED = 4;

export const short = (value: number) =>
  (value >= 1e8 ? `${(value / 1e8).toFixed(1)}亿` : value >= 1e4 ? `${(value / 1e4).toFixed(1)}万` : String(Math.round(value)));

/** What came and went, by day and item. */
export class Ledger {
  readonly #gained: Sums[] = [];
  readonly #spent: Sums[] = [];

  constructor() {
    const note = (days: Sums[], id: number, count: number) => {
      const today = days.at(-1);
      if (today) today[id] = (today[id] ?? 0) + Number(count);
    };
    when('gained', (_role, { id, count }) => note(this.#gained, id, count));
    when('spent', (_role, { id, count }) => note(this.#spent, id, count));
  }

  beginDay() {
    this.#gained.push({});
    this.#spent.push({});
  }

  gainedToday = (id: number): number => this.#gained.at(-1)![id] ?? 0;

  /** What piles up: two weeks' worth lie there, and less than half of what comes in is used. */
  tooMuch(role: Role): string {
    const inWeek = (days: Sums[], id: number) => days.slice(-WEEK).reduce((sum, day) => sum + (day[id] ?? 0), 0);
    const piles = Object.entries(bag(role)).map(([id, count]) => ({ id: Number(id), count: Number(count) })).filter(({ id, count }) => {
      const gained = inWeek(this.#gained, id);
      return gained > 0 && count > 2 * gained && inWeek(this.#spent, id) < gained / 2;
    });
    const named = piles.toSorted((a, b) => b.count - a.count).slice(0, MOST_NAMED);
    return named.map(({ id, count }) => `${ItemConfig.getData(id)?.name ?? id} ${short(count)}`).join(', ') || 'nothing';
  }
}
