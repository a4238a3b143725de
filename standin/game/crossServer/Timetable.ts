import { DAY, dayOf, HOUR, shared, type World } from '../game.ts';

/** One run of an event: fights are possible between these times. */
export interface Turn { opens: number; ends: number }
export type Phase = 'before' | 'open' | 'after';

/** The hours of an event that opens several times a day, for all servers at once. What it has come to stays to be seen for an hour. */
export class Timetable {
  readonly #state;

  constructor(name: string, private readonly hours: readonly number[], private readonly lasts: number) {
    this.#state = shared(name, () => ({ ordered: undefined as Turn | undefined }));
  }

  /** The run that goes on, is still to be seen, or comes next. */
  turnOf(world: World): Turn {
    const now = world.now();
    const { ordered } = this.#state(world);
    if (ordered && now < ordered.ends + HOUR) return ordered;
    return this.#from(now - this.lasts * HOUR - HOUR);
  }

  phaseOf(world: World): Phase {
    const now = world.now();
    const { opens, ends } = this.turnOf(world);
    return now < opens ? 'before' : now < ends ? 'open' : 'after';
  }

  /** When fights can begin again. */
  opensNext(world: World): number {
    const { opens, ends } = this.turnOf(world);
    return world.now() < opens ? opens : this.#from(ends).opens;
  }

  /** A command: the phase begins now, and lasts so long. Without a phase the calendar holds again. */
  order(world: World, phase: Phase | undefined, ms = this.lasts * HOUR) {
    const now = world.now();
    const state = this.#state(world);
    const { opens } = this.turnOf(world);
    if (phase === 'before') state.ordered = { opens: now + ms, ends: now + ms + this.lasts * HOUR };
    else if (phase === 'open') state.ordered = { opens: now, ends: now + ms };
    else if (phase === 'after') state.ordered = { opens: Math.min(opens, now - 1), ends: now };
    else state.ordered = undefined;
  }

  /** The first run that opens after a time. */
  #from(time: number): Turn {
    const today = dayOf(time) * DAY;
    const openings = [0, 1].flatMap((day) => this.hours.map((hour) => today + day * DAY + hour * HOUR));
    const opens = openings.find((opening) => opening > time)!;
    return { opens, ends: opens + this.lasts * HOUR };
  }
}
