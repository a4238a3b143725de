import { sinceTap } from '../engine/display/taps.ts';
import { now } from '../engine/loop.ts';
import { App } from '../framework/App.ts';
import { singleton } from '../framework/singleton.ts';
import { type Hold, held, openUnasked } from './attention.ts';
import { SceneId } from './kinds/SceneId.ts';
import { isSeenSince, type ViewName } from './views.ts';

const LOOK_MS = 100;
const SECOND = 1000;
const MINUTE = 60 * SECOND;
const AIR_MS = 1500;
/** Until awards have flown home. */
const HOME_MS = 950;
/** What closes has gone. */
const CLOSED_MS = 700;
/** A pause ends when the player has had the battlefield to themselves for so long. */
const PAUSE_MS = 3 * SECOND;
/** A wave that stands there asks each frame whether it may begin. */
const ASKS_MS = 300;
/** For so long it waits for what is due before it. */
const WAVE_WAITS_MS = 2 * SECOND;
const FIGHTS: readonly Hold[] = ['fight', 'boss'];
/** Whoever has an offer open for longer isn't there. */
const LONGEST_LOOK_MS = 30 * SECOND;
/** Whoever has looked at a page themselves needn't be shown it for so long. */
const KNOWN_MS = 10 * MINUTE;
/** What belongs to a pause, and how long it can last with all of it: then the next level has long begun. */
const FOLLOWS: readonly Hold[] = ['moment', 'story', 'travel'];
const LONGEST_PAUSE_MS = 20 * SECOND;
const READS = ['moment', 'window'] as const;
/** Whoever has left a celebration open for so long without a touch, or a window, isn't there: a story that is due tells itself. */
const LEFT_MS = { moment: 15 * SECOND, window: 2 * MINUTE };

interface Manners {
  /** What it may come beside. */
  beside: readonly Hold[];
  /** Time for which nothing else must have been there. */
  quiet: number;
  /** Time after the last window or celebration: whoever has closed one is often on the way to the next. */
  rest?: number;
  /** Away from the battlefield: time after whatever else was there, and after the last tap. */
  away?: number;
  /** Time after the last tap: whoever has tapped may be on the way to something. */
  still?: number;
  /** Between two things that come by themselves, from when the first one has gone. */
  air: number;
  /** Time after the last one of its kind has gone. */
  apart: number;
  /** What it may come to in the pause after a level: the next fight, which stands still for it (without a word), only the wait for that, or neither. */
  pause?: 'wait' | 'none';
  /**
   * What has missed that pause comes before the next wave, which waits for it; and at once when the player comes back from a
   * window, unless a boss is there.
   */
  isBeforeWaves?: boolean;
}

/** What comes by itself, the most important first. */
const KINDS = {
  /** What the player waits to hear, as how the fight went that they have watched: at once, when they come out of their bag. */
  result: { beside: ['battle', 'fight', 'boss', 'guide', 'lesson', 'taps', 'shot'], quiet: 0, air: 0, apart: 0 },
  /** The same, where it needs a window: never over a boss, nor under a finger that goes from one window to the next. */
  victory: { beside: ['fight', 'guide', 'lesson', 'taps', 'shot'], quiet: 0, rest: SECOND, air: 0, apart: 0, isBeforeWaves: true },
  /** Who has joined the player's heroes: when the result has closed, or the player rests elsewhere. */
  arrival: { beside: ['guide', 'taps', 'shot'], quiet: HOME_MS, away: 4 * SECOND, air: 0, apart: 0, isBeforeWaves: true },
  /** What has opened: between two levels or waves, or in the base; after somebody new, and before the lesson. */
  news: { beside: ['guide', 'taps', 'shot'], quiet: HOME_MS, air: AIR_MS, apart: 0, isBeforeWaves: true },
  /** The first step of a guide team. */
  lesson: { beside: ['fight', 'guide', 'lesson'], quiet: 300, rest: 2 * SECOND, air: 4 * SECOND, apart: 8 * SECOND },
  /** Whatever costs money, and announcements of events: after a level, or when the player rests elsewhere. */
  offer: { beside: [], quiet: 8 * SECOND, still: 2 * SECOND, air: 20 * SECOND, apart: 5 * MINUTE, pause: 'wait' },
  /** A strip that lies there for a while: never on the battlefield. */
  note: { beside: [], quiet: 3 * SECOND, air: 20 * SECOND, apart: MINUTE, pause: 'none' },
} satisfies Record<string, Manners>;
export type TurnKind = keyof typeof KINDS;
const ORDER = Object.keys(KINDS) as TurnKind[];

/** Shows what waits. False: it has lost its sense, and the next one needn't wait for it. */
type Opening = () => unknown;

interface Turn {
  kind: TurnKind;
  open: Opening;
  since: number;
  /** What it brings to the player's notice. */
  page: ViewName | undefined;
}

/** What comes by itself interrupts nobody: it waits here, and comes one after the other, with air between. */
class Turns {
  #waiting: Turn[] = [];
  /** When there was last something that a kind can't come beside. */
  readonly #busyAt = new Map<TurnKind, number>();
  readonly #shownAt = new Map<TurnKind, number>();
  #lastAt = -Infinity;
  /** What has come last, as long as the player is in a window or a celebration since then. */
  #last: TurnKind | undefined;
  /** When there was last a window or a celebration. */
  #closedAt = -Infinity;
  /** When a pause has begun, and when the player was last shown something that belongs to it. */
  #pauseFrom = -Infinity;
  #pauseAt = -Infinity;
  /** The player has seen it begin: who comes back into it has something in mind, and is offered nothing. */
  #isSeen = false;
  /** The wave after the pause is fought, or a new land has come into view: that is seen, and fought in, first. */
  #isFought = false;
  /** Since when that wave waits for what has come before it to be looked at. */
  #heldFrom = -Infinity;
  /** When a story that is due last found the player elsewhere. */
  #awayAt = -Infinity;
  /** Since when a wave without a boss stands there, and when it last asked to begin. */
  #waveFrom = -Infinity;
  #waveAt = -Infinity;

  ask(kind: TurnKind, open: Opening, page?: ViewName) {
    if (this.#waiting.some((turn) => turn.open === open)) return;
    if (!this.#waiting.length) {
      // nobody has looked until now
      for (const one of ORDER) this.#busyAt.set(one, now());
      if (!this.#last) App.TimerMgr.doTimer(LOOK_MS, 0, this.#look, this);
    }
    this.#waiting.push({ kind, open, since: now(), page });
    this.#waiting.sort((a, b) => ORDER.indexOf(a.kind) - ORDER.indexOf(b.kind));
  }

  pause() {
    this.#pauseFrom = this.#pauseAt = now();
    this.#isFought = false;
    this.#isSeen = App.SceneMgr.getCurrScene() === SceneId.IDLE && !held().has('window');
  }

  read() {
    this.#heldFrom = now();
  }

  /** The next wave stands there: whether it may begin, or something is due before it, or still looked at. */
  mayFight(): boolean {
    const holds = held();
    this.#seeTravel([...holds]);
    // a boss has a story and an introduction of his own
    if (!holds.has('boss')) {
      if (now() - this.#waveAt > ASKS_MS) this.#waveFrom = now();
      this.#waveAt = now();
    }
    if (!READS.some((hold) => holds.has(hold))) this.#heldFrom = -Infinity;
    const isRead = now() - this.#heldFrom < LONGEST_LOOK_MS;
    // whoever is in a window won't see it in this pause
    const isDue = isRead || (!holds.has('window') && this.#waiting.some(({ kind }) => {
      const { pause, air, isBeforeWaves }: Manners = KINDS[kind];
      // whoever has asked for a shot wants to fight
      const isWaitedFor = isBeforeWaves ? this.#isFree(kind, [...holds]) && this.#isWaveWaiting : pause === 'wait' && !holds.has('shot');
      const inTime = isBeforeWaves ? WAVE_WAITS_MS : 0;
      return isWaitedFor && this.#isPauseFor(kind) && now() - this.#lastAt + inTime >= air && this.#isApart(kind);
    }));
    if (!isDue) this.#isFought = true;
    return !isDue;
  }

  /** A story is due: whether the player is there to see it, and not on the way from one window to the next. */
  mayTell(): boolean {
    const holds = held();
    if (READS.some((hold) => holds.has(hold) && sinceTap() < LEFT_MS[hold])) this.#awayAt = now();
    return now() - this.#awayAt >= CLOSED_MS;
  }

  /** Elsewhere the next fight draws nobody in: there is time for what is more important. */
  get #isPause() {
    return App.SceneMgr.getCurrScene() === SceneId.IDLE && now() - this.#pauseAt < PAUSE_MS && now() - this.#pauseFrom < LONGEST_PAUSE_MS;
  }

  get #isWaveWaiting() {
    return now() - this.#waveAt < ASKS_MS && now() - this.#waveFrom < WAVE_WAITS_MS;
  }

  /** The player has just left a window, and is in no fight of their own yet. */
  get #isBack() {
    return now() - this.#closedAt < PAUSE_MS && !held().has('boss');
  }

  /** Nothing is there that it can't come beside. */
  #isFree(kind: TurnKind, holds: readonly Hold[]) {
    const beside: readonly Hold[] = KINDS[kind].beside;
    return holds.every((hold) => beside.includes(hold) || (this.#isPauseFor(kind) && FIGHTS.includes(hold)));
  }

  #isPauseFor(kind: TurnKind) {
    const { pause, isBeforeWaves }: Manners = KINDS[kind];
    if (isBeforeWaves && (this.#isWaveWaiting || this.#isBack)) return true;
    return this.#isPause && pause !== 'none' && !((pause === 'wait' || isBeforeWaves) && this.#isFought) && (pause !== 'wait' || this.#isSeen);
  }

  #isApart(kind: TurnKind) {
    return now() - (this.#shownAt.get(kind) ?? -Infinity) >= KINDS[kind].apart;
  }

  #seeTravel(holds: readonly Hold[]) {
    if (holds.includes('travel')) this.#isFought = true;
  }

  #look() {
    const holds = [...held()];
    this.#seeTravel(holds);
    if (READS.some((hold) => holds.includes(hold))) this.#closedAt = now();
    if (this.#last) this.#lookAtLast(this.#last, holds);
    if (this.#isPause && holds.some((hold) => FOLLOWS.includes(hold))) this.#pauseAt = now();
    for (const kind of ORDER) if (!this.#isFree(kind, holds)) this.#busyAt.set(kind, now());
    for (let next = this.#first(holds); next && this.#isTurnOf(next); next = this.#first(holds)) {
      const { kind, open, since, page } = next;
      this.#waiting.splice(this.#waiting.indexOf(next), 1);
      if (page && isSeenSince(page, Math.min(since, now() - KNOWN_MS))) continue;
      const isBetween = (KINDS[kind] as Manners).pause === 'wait' && this.#isPauseFor(kind);
      // a guide team has its own way with taps that were meant for something else
      if ((kind === 'lesson' ? open() : openUnasked(open)) === false) continue;
      if (isBetween) this.read();
      this.#last = kind;
      this.#isThere(kind);
    }
    if (!this.#waiting.length && !this.#last) App.TimerMgr.remove(this.#look, this);
  }

  #lookAtLast(kind: TurnKind, holds: readonly Hold[]) {
    if (READS.some((hold) => holds.includes(hold))) this.#isThere(kind);
    // a hand that points holds up the next lesson alone
    else if (kind === 'lesson' && holds.includes('guide')) this.#shownAt.set(kind, now());
    else if (now() - this.#lastAt > LOOK_MS) this.#last = undefined;
  }

  #isThere(kind: TurnKind) {
    this.#shownAt.set(kind, now());
    this.#lastAt = now();
  }

  /** What has to wait for the end of the fight, or for air, holds up nobody behind it. */
  #first(holds: readonly Hold[]) {
    return this.#waiting.find(({ kind }) => {
      const { beside, air }: Manners = KINDS[kind];
      return now() - this.#lastAt >= air && (this.#isPauseFor(kind) || holds.every((hold) => !FIGHTS.includes(hold) || beside.includes(hold)));
    });
  }

  #isTurnOf({ kind, since }: Turn) {
    const { quiet, rest = 0, still = 0, away = 0 }: Manners = KINDS[kind];
    const rested = App.SceneMgr.getCurrScene() === SceneId.IDLE ? 0 : away;
    const wanted = this.#isPauseFor(kind) ? Math.min(quiet, SECOND) : Math.max(quiet, rested);
    // a reply that has just come may bring a window of its own
    const free = now() - Math.max(this.#busyAt.get(kind)!, since);
    return free > wanted && now() - this.#closedAt >= rest && sinceTap() >= Math.max(still, rested) && this.#isApart(kind);
  }
}

/**
 * `open` runs when the player is free for it. Asking again with the same function asks once. What only points out a
 * `page` is dropped when the player has found it themselves, not long ago.
 */
export const inTurn = (kind: TurnKind, open: Opening, page?: ViewName): void => singleton(Turns).ask(kind, open, page);

/** A level is won: before the next one draws the player in, there is room for what waits. Who has lost one is offered nothing. */
export const pauseBegins = (): void => singleton(Turns).pause();

/** Something has come that is looked at before the next wave begins, and before its boss is introduced. */
export const readBeforeFight = (): void => singleton(Turns).read();

/** Whether the next wave may begin: an offer that is due comes first. */
export const mayFight = (): boolean => singleton(Turns).mayFight();

/** Whether a story that is due may begin. The fight waits for it. */
export const mayTell = (): boolean => singleton(Turns).mayTell();
