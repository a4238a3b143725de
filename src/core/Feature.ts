import type { ActBuildConfClass } from '../activities/framework/activityRegistry.ts';
import type * as features from '../game/features.ts';
import type * as firstFeatures from '../game/firstFeatures.ts';
import type { Hold } from './attention.ts';
import type { Loads } from './loads.ts';
import type { ReaderName } from './order.ts';
import type { Amount } from './values/BigNumUtils.ts';

/** What opens a place: the name of a view, a view with the system that must be open too, or what runs. */
type Opening = ViewName | readonly [view: ViewName, system: number] | ((argument: any) => unknown);
export type Routes = Readonly<Record<number, Opening>>;

/** One way to make the army stronger, behind the "more" button. */
export interface MoreEntrance {
  icon: string;
  systemId: number;
  isShow: boolean;
  clickCallBack(): unknown;
  getModel(): { getReddot(): boolean };
}

/** By the id of the system. */
export type Entrances = Readonly<Record<number, Pick<MoreEntrance, 'icon' | 'clickCallBack' | 'getModel'>>>;

/** What a feature's module may export: all of it is optional. */
export interface Feature {
  /** `user.<name>`: made anew for each role. */
  stores?: Readonly<Record<string, new () => object>>;
  /** `services.<name>`: asked for anew each time, so that another role gets its own. */
  offers?: Readonly<Record<string, () => unknown>>;
  /**
   * Screens by the name of their class, which their file exports. Their code loads when they first open; that of the
   * first scene comes with the game: `BattleView: () => ({ BattleView })`.
   */
  views?: Readonly<Record<string, () => object | Promise<object>>>;
  /** Those of its screens where players buy or choose things of the window below: they close when the event of that window ends. */
  counters?: readonly ViewName[];
  routes?: Routes;
  /** What the "more" button of the bottom bar leads to. */
  entrances?: Entrances;
  /** Whether the army can be made stronger at a place now, by its route. What `entrances` lead to tells it by its red dot. */
  raises?: Readonly<Record<number, () => boolean>>;
  /** Whose data load at each login. */
  atLogin?: () => readonly Loads[];
  /** Whose data load once a system opens, by its id. */
  atOpening?: Readonly<Record<number, () => Loads>>;
  /** Activities of the server's calendar, by id. */
  activities?: Readonly<Record<number, ActBuildConfClass>>;
  /** What builds look-ups from the tables; `order.ts` tells when. */
  readTables?: Partial<Record<ReaderName, () => unknown>>;
  /** What the player has of each item: who misses a reply is shown what has come in since. */
  owns?: () => Iterable<readonly [item: number, count: Amount]>;
  /** Called each second. */
  tick?: (ms: number) => void;
  /** What of it has the player's attention now, without a view or a scene that says so. */
  holds?: () => Hold | undefined;
}

type Modules = typeof features & typeof firstFeatures;
type Shares<Kind extends keyof Feature> =
  { [Name in keyof Modules]: Kind extends keyof Modules[Name] ? Modules[Name][Kind] : never }[keyof Modules];
type KeyOf<Share> = Share extends unknown ? keyof Share : never;
type At<Share, Key extends PropertyKey> = Share extends unknown ? (Key extends keyof Share ? Share[Key] : never) : never;
/** All that features bring of one kind, by name. */
export type Brought<Kind extends keyof Feature> = { [Name in KeyOf<Shares<Kind>>]: At<Shares<Kind>, Name> };

/** Screens that others than their own feature open, by the name of their class. */
export type ViewName = KeyOf<Shares<'views'>>;

/** An export that no feature may have: a word misspelt, or one that should stay inside the module. */
export type Misspelt = { [Name in keyof Modules]: Exclude<keyof Modules[Name], keyof Feature> }[keyof Modules];
