import { limitedActivity, LimitState, type Turn, turnsOn } from '../campaign/limited.ts';
import { dayOf, HOUR, shared, type World } from '../game.ts';

export type Phase = 'before' | 'open' | 'after';

/**
 * The hours of an event that opens several times a day, for all servers at once: "dragon_limitedactivities" names them,
 * in the row that leads to it. What it has come to stays to be seen for an hour.
 */
export class Timetable {
  readonly #state;

  constructor(name: string, private readonly link: number) {
    this.#state = shared(name, () => ({ ordered: undefined as Turn | undefined }));
    limitedActivity(link, ({ world }) => {
      if (this.phaseOf(world) === 'open') return LimitState.running;
      return dayOf(this.opensNext(world)) === dayOf(world.now()) ? LimitState.waiting : LimitState.over;
    });
  }

  /** The run that goes on, is still to be seen, or comes next. */
  turnOf(world: World): Turn {
    const now = world.now();
    const { ordered } = this.#state(world);
    if (ordered && now < ordered.ends + HOUR) return ordered;
    return this.#first(now, ({ ends }) => ends + HOUR > now);
  }

  phaseOf(world: World): Phase {
    const now = world.now();
    const { opens, ends } = this.turnOf(world);
    return now < opens ? 'before' : now < ends ? 'open' : 'after';
  }

  /** When fights can begin again. */
  opensNext(world: World): number {
    const { opens, ends } = this.turnOf(world);
    return world.now() < opens ? opens : this.#first(ends, (turn) => turn.opens > ends).opens;
  }

  /** A command: the phase begins now, and lasts so long. Without a phase the calendar holds again. */
  order(world: World, phase: Phase | undefined, ms = this.#lasts) {
    const now = world.now();
    const state = this.#state(world);
    const { opens } = this.turnOf(world);
    if (phase === 'before') state.ordered = { opens: now + ms, ends: now + ms + this.#lasts };
    else if (phase === 'open') state.ordered = { opens: now, ends: now + ms };
    else if (phase === 'after') state.ordered = { opens: Math.min(opens, now - 1), ends: now };
    else state.ordered = undefined;
  }

  get #lasts() {
    const [{ opens, ends }] = turnsOn(0, this.link);
    return ends - opens;
  }

  /** The first run of these days for which something holds. */
  #first(time: number, holds: (turn: Turn) => boolean): Turn {
    return [-1, 0, 1].flatMap((day) => turnsOn(dayOf(time) + day, this.link)).find(holds)!;
  }
}
