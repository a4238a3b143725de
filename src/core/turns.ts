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

/**
 * What the player is at, as far as it matters here.
 *
 *   busy    something is read, told or celebrated: nothing comes
 *   tense   a boss or a war is fought, or a finger taps: at most lines come
 *   fight   a wave is fought
 *   wave    the next one stands there, or the player has just come back to it, or is led by a guide
 *   level   a level is won, and the next one has yet to begin
 *   rest    nothing is fought
 */
const MOMENTS = ['busy', 'tense', 'fight', 'wave', 'level', 'rest'] as const;
type Moment = typeof MOMENTS[number];
const BUSY: readonly Hold[] = ['login', 'story', 'travel', 'moment', 'window'];
const TENSE: readonly Hold[] = ['boss', 'battle', 'taps', 'shot'];
/** Between two fights there is no longer rest than this. */
const PAUSE_MS = 950;
const LONGEST_PAUSE_MS = 20 * SECOND;
const BACK_MS = 3 * SECOND;
/** A reply that has just come may bring a window of its own. */
const SETTLES_MS = 300;

interface Manners {
  /** Where it has its place. */
  in: readonly Moment[];
  /** So long the player has been in such moments. */
  after: number;
  /** So long nothing else has come by itself. */
  air?: number;
  /** So long nothing of its kind has. */
  apart?: number;
}

/** What comes by itself, the most important first. */
const KINDS = {
  /** What the player waits to hear, as lines. */
  result: { in: ['tense', 'fight', 'wave', 'level', 'rest'], after: 0 },
  /** The same, where it needs a window. */
  victory: { in: ['fight', 'wave', 'level', 'rest'], after: SECOND },
  /** Who has joined the player's heroes. */
  arrival: { in: ['wave', 'level', 'rest'], after: 4 * SECOND },
  /** What has opened. */
  news: { in: ['wave', 'level', 'rest'], after: SECOND, air: 1.5 * SECOND },
  /** The first step of a guide team. */
  lesson: { in: ['fight', 'wave', 'level', 'rest'], after: SECOND, air: 4 * SECOND, apart: 8 * SECOND },
  /** Whatever costs money, and announcements of events. */
  offer: { in: ['level', 'rest'], after: 8 * SECOND, air: 20 * SECOND, apart: 5 * MINUTE },
  /** A strip that lies there for a while. */
  note: { in: ['rest'], after: 3 * SECOND, air: 20 * SECOND, apart: MINUTE },
} satisfies Record<string, Manners>;
export type TurnKind = keyof typeof KINDS;
const ORDER = Object.keys(KINDS) as TurnKind[];

/** A wave that stands there asks each frame whether it may begin. It waits so long for what is due, and for what is read. */
const ASKS_MS = 300;
const DUE_MS = 2 * SECOND;
const READ_MS = 30 * SECOND;
/** Whoever has left a celebration open for so long without a touch, or a window, isn't there: a story that is due tells itself. */
const LEFT_MS = { moment: 15 * SECOND, window: 2 * MINUTE };
/** Whoever closes one window is often on the way to the next. */
const CLOSED_MS = 700;
/** Whoever has looked at a page themselves needn't be shown it for so long. */
const KNOWN_MS = 10 * MINUTE;

/** Shows what waits. False: it has lost its sense, and the next one needn't wait for it. */
type Opening = () => unknown;

interface Turn {
  kind: TurnKind;
  open: Opening;
  since: number;
  /** What it brings to the player's notice. */
  page: ViewName | undefined;
}

/** What comes by itself interrupts nobody: it waits here, and comes one after the other. */
class Turns {
  #waiting: Turn[] = [];
  /** When the player was last in each moment, and when each kind last came. */
  readonly #at = new Map<Moment | TurnKind, number>();
  /** What came last, as long as it is open. */
  #open: TurnKind | undefined;
  /** When a level was won, until the next one begins. */
  #overAt = -Infinity;
  /** Since when the next wave stands there, and when it last asked. */
  #wave = { from: -Infinity, at: -Infinity };
  /** Since when it waits for something that is read. */
  #readFrom = -Infinity;

  constructor() {
    App.TimerMgr.doTimer(LOOK_MS, 0, this.#look, this);
  }

  ask(kind: TurnKind, open: Opening, page?: ViewName) {
    if (this.#waiting.some((turn) => turn.open === open)) return;
    this.#waiting.push({ kind, open, since: now(), page });
    this.#waiting.sort((a, b) => ORDER.indexOf(a.kind) - ORDER.indexOf(b.kind));
  }

  /** Who comes back to a level that is just over has something else in mind. */
  levelOver() {
    if (App.SceneMgr.getCurrScene() === SceneId.IDLE && !held().has('window')) this.#overAt = now();
  }

  read() {
    this.#readFrom = now();
  }

  mayFight(): boolean {
    if (now() - this.#wave.at > ASKS_MS) this.#wave.from = now();
    this.#wave.at = now();
    const moment = this.#moment();
    const isRead = moment === 'busy' && now() - this.#readFrom < READ_MS;
    // what has been won is celebrated first
    const isCelebrated = moment === 'busy' && !held().has('window');
    const next = isCelebrated && now() - this.#overAt < LONGEST_PAUSE_MS ? 'level' : moment;
    const waits = isCelebrated ? now() - this.#wave.from < READ_MS : now() - Math.max(this.#wave.from, this.#at.get('busy') ?? 0) < DUE_MS;
    const isDue = waits && this.#waiting.some(({ kind }) => !(KINDS[kind].in as readonly Moment[]).includes('fight') && this.#isFor(kind, next, DUE_MS));
    if (!isRead && !isDue) this.#overAt = -Infinity;
    return !isRead && !isDue;
  }

  /** Not over what the player reads. */
  mayTell(): boolean {
    const holds = held();
    const read = (['moment', 'window'] as const).filter((hold) => holds.has(hold));
    return read.length ? read.every((hold) => sinceTap() >= LEFT_MS[hold]) : this.#since('busy') >= CLOSED_MS;
  }

  #moment(): Moment {
    const holds = held();
    const isIn = (some: readonly Hold[]) => some.some((hold) => holds.has(hold));
    // a new land is seen, and fought in, first
    if (holds.has('travel')) this.#overAt = -Infinity;
    if (isIn(BUSY)) return 'busy';
    if (isIn(TENSE)) return 'tense';
    const isLed = isIn(['guide', 'lesson']);
    if (App.SceneMgr.getCurrScene() !== SceneId.IDLE) return holds.has('fight') ? 'fight' : isLed ? 'wave' : 'rest';
    if (now() - this.#overAt < LONGEST_PAUSE_MS) return isLed ? 'wave' : 'level';
    return now() - this.#wave.at < ASKS_MS || this.#since('busy') < BACK_MS ? 'wave' : 'fight';
  }

  #since(what: Moment | TurnKind) {
    return now() - (this.#at.get(what) ?? -Infinity);
  }

  /** Whether it has its place there, or will within some time. */
  #isFor(kind: TurnKind, moment: Moment, soon = 0) {
    const { in: moments, air = 0, apart = 0 }: Manners = KINDS[kind];
    return moments.includes(moment) && ORDER.every((one) => this.#since(one) + soon >= air) && this.#since(kind) >= apart;
  }

  #isRested({ kind, since }: Turn, moment: Moment) {
    const { in: moments, after }: Manners = KINDS[kind];
    const others = MOMENTS.filter((one) => !moments.includes(one));
    const rest = moment === 'level' || moment === 'wave' ? Math.min(after, PAUSE_MS) : after;
    return now() - since >= Math.min(after, SETTLES_MS) && others.every((one) => this.#since(one) >= rest);
  }

  #look() {
    const moment = this.#moment();
    this.#at.set(moment, now());
    if (moment !== 'busy') this.#open = undefined;
    if (this.#open) this.#at.set(this.#open, now());
    // the first one that has its place here holds up those behind it
    const first = () => this.#waiting.find(({ kind }) => this.#isFor(kind, moment));
    for (let turn = first(); turn && this.#isRested(turn, moment); turn = first()) {
      const { kind, open, since, page } = turn;
      this.#waiting.splice(this.#waiting.indexOf(turn), 1);
      if (page && isSeenSince(page, Math.min(since, now() - KNOWN_MS))) continue;
      // a guide team has its own way with taps that were meant for something else
      if ((kind === 'lesson' ? open() : openUnasked(open)) === false) continue;
      this.#at.set(kind, now());
      this.#open = kind;
      if (moment === 'level' || moment === 'wave') this.read();
    }
  }
}

/**
 * `open` runs when the player is free for it. Asking again with the same function asks once. What only points out a
 * `page` is dropped when the player has found it themselves, not long ago.
 */
export const inTurn = (kind: TurnKind, open: Opening, page?: ViewName): void => singleton(Turns).ask(kind, open, page);

/** A level is won: before the next one draws the player in, there is room for what waits. Who has lost one is offered nothing. */
export const pauseBegins = (): void => singleton(Turns).levelOver();

/** Something has come that is looked at before the next wave begins, and before its boss is introduced. */
export const readBeforeFight = (): void => singleton(Turns).read();

/** Whether the next wave may begin: what is due comes first. */
export const mayFight = (): boolean => singleton(Turns).mayFight();

/** Whether a story that is due may begin. The fight waits for it. */
export const mayTell = (): boolean => singleton(Turns).mayTell();
