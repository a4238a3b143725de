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
 *   wave    the next one stands there, a hand points, or players have just come out of a window and aren't in the fight yet
 *   level   a level is won, and the next one has yet to begin
 *   rest    nothing is fought
 */
const MOMENTS = ['busy', 'tense', 'fight', 'wave', 'level', 'rest'] as const;
type Moment = typeof MOMENTS[number];
const BUSY: readonly Hold[] = ['login', 'story', 'travel', 'moment', 'window'];
const TENSE: readonly Hold[] = ['boss', 'battle', 'taps', 'shot'];

interface Manners {
  /** Where it has its place. */
  in: readonly Moment[];
  /** So long the player has been in such moments; between two fights a second will do. */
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
  /** Who has joined the player's heroes. */
  arrival: { in: ['wave', 'level', 'rest'], after: 4 * SECOND },
  /** What has opened. */
  news: { in: ['wave', 'level', 'rest'], after: SECOND, air: 1.5 * SECOND },
  /** The first step of a guide team. */
  lesson: { in: ['fight', 'wave', 'level', 'rest'], after: SECOND / 2, air: 4 * SECOND, apart: 8 * SECOND },
  /** Whatever costs money, and announcements of events. */
  offer: { in: ['level', 'rest'], after: 8 * SECOND, air: 20 * SECOND, apart: 5 * MINUTE },
  /** A strip that lies there for a while. */
  note: { in: ['rest'], after: 3 * SECOND, air: 20 * SECOND, apart: MINUTE },
} satisfies Record<string, Manners>;
export type TurnKind = keyof typeof KINDS;
const ORDER = Object.keys(KINDS) as TurnKind[];
const hasPlace = (kind: TurnKind, moment: Moment) => (KINDS[kind].in as readonly Moment[]).includes(moment);

/** A wave that stands there asks each frame whether it may begin, and a reply that has just come may bring a window of its own. */
const JUST_MS = 300;
/** What comes so soon is worth waiting for. */
const SOON_MS = 2 * SECOND;
/** What lies open for so long holds up no more waves: the phone was put down. */
const LONGEST_PAUSE_MS = 30 * SECOND;
/** Whoever has left a celebration open for so long without a touch, or a window, isn't there: a story that is due tells itself. */
const LEFT_MS = { moment: 15 * SECOND, window: 2 * MINUTE };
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
  /** When the player was last in each moment, and when each kind was last there. */
  readonly #at = new Map<Moment | TurnKind, number>();
  /** What came last, as long as it is looked at. */
  #open: TurnKind | undefined;
  /** Since when something is read. */
  #readFrom = -Infinity;
  /** When a level was won, until the next one begins. */
  #overAt = -Infinity;
  /** When the next wave last asked whether it may begin. */
  #waveAt = -Infinity;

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

  comes(kind: TurnKind) {
    this.#open = kind;
    this.#readFrom = now();
    this.#at.set(kind, now());
  }

  hasToTell(): boolean {
    return this.#waiting.some(({ kind }) => ORDER.indexOf(kind) < ORDER.indexOf('lesson'));
  }

  /** The next wave waits for what is looked at, and for what would have to wait for its end; but not for whoever taps on the enemies. */
  mayFight(): boolean {
    this.#waveAt = now();
    // a celebration is over soon, and so are the taps that close it
    const passes: readonly Hold[] = this.#since('busy') < SECOND ? ['moment', 'taps'] : ['moment'];
    const next = this.#moment(new Set([...held()].filter((hold) => !passes.includes(hold))));
    const isDue = this.#waiting.some(({ kind }) => !hasPlace(kind, 'fight') && this.#isFor(kind, next, SOON_MS));
    const waits = (this.#open !== undefined || isDue) && now() - this.#readFrom < LONGEST_PAUSE_MS;
    if (!waits) this.#overAt = -Infinity;
    return !waits;
  }

  /** Not over what the player reads, and not on the way from one window to the next. */
  mayTell(): boolean {
    const holds = held();
    const read = (['moment', 'window'] as const).filter((hold) => holds.has(hold));
    const left = Math.min(sinceTap(), now() - this.#readFrom);
    return read.length ? read.every((hold) => left >= LEFT_MS[hold]) : this.#since('busy') >= SOON_MS;
  }

  #moment(holds = held()): Moment {
    const isIn = (some: readonly Hold[]) => some.some((hold) => holds.has(hold));
    if (isIn(BUSY)) return 'busy';
    if (isIn(TENSE)) return 'tense';
    const moment = App.SceneMgr.getCurrScene() === SceneId.IDLE ? this.#inCampaign() : holds.has('fight') ? 'fight' : 'rest';
    return moment !== 'fight' && holds.has('guide') ? 'wave' : moment;
  }

  #inCampaign(): Moment {
    if (now() - this.#overAt < LONGEST_PAUSE_MS) return 'level';
    return now() - this.#waveAt < JUST_MS || this.#since('busy') < SOON_MS ? 'wave' : 'fight';
  }

  #since(what: Moment | TurnKind) {
    return now() - (this.#at.get(what) ?? -Infinity);
  }

  /** Whether a kind has its place there, or will within some time. */
  #isFor(kind: TurnKind, moment: Moment, soon = 0) {
    const { air = 0, apart = 0 }: Manners = KINDS[kind];
    return hasPlace(kind, moment) && ORDER.every((one) => this.#since(one) + soon >= air) && this.#since(kind) >= apart;
  }

  #isRested({ kind, since }: Turn, moment: Moment) {
    const { after } = KINDS[kind];
    const rest = moment === 'level' || moment === 'wave' ? Math.min(after, SECOND) : after;
    return now() - since >= Math.min(after, JUST_MS) && MOMENTS.every((one) => hasPlace(kind, one) || this.#since(one) >= rest);
  }

  #look() {
    const moment = this.#moment();
    this.#at.set(moment, now());
    // a new land is seen, and fought in, first
    if (held().has('travel')) this.#overAt = -Infinity;
    if (moment !== 'busy') {
      this.#open = undefined;
      this.#readFrom = now();
    }
    if (this.#open) this.#at.set(this.#open, now());
    // the first one that has its place here holds up those behind it
    const first = () => this.#waiting.find(({ kind }) => this.#isFor(kind, moment));
    for (let turn = first(); turn && this.#isRested(turn, moment); turn = first()) {
      const { kind, open, since, page } = turn;
      this.#waiting.splice(this.#waiting.indexOf(turn), 1);
      if (page && isSeenSince(page, Math.min(since, now() - KNOWN_MS))) continue;
      if (openUnasked(open) !== false) this.comes(kind);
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
export const readBeforeFight = (): void => singleton(Turns).comes('result');

/** Whether something waits that goes before lessons: a finger that is on its way to a hand would tap that away unread. */
export const hasToTell = (): boolean => singleton(Turns).hasToTell();

/** Whether the next wave may begin: what is due comes first. */
export const mayFight = (): boolean => singleton(Turns).mayFight();

/** Whether a story that is due may begin. The fight waits for it. */
export const mayTell = (): boolean => singleton(Turns).mayTell();
