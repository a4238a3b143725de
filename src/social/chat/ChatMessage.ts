/** What players see of somebody who writes. */
export interface ChatActor {
  aid: number;
  /** Name. */
  n: string;
  /** Row of "skin_base" whose head stands for them. */
  i?: number;
  /** Their server, unless it is the player's own. */
  sid?: number;
  /** The server's name. */
  sn?: string;
  /** Level. */
  lv?: number;
  /** VIP level. */
  v?: number;
  /** Frame of the head. */
  h?: number;
  /** Title. */
  a?: number;
  /** What they wear, by `AppearanceKind`. */
  so?: Record<number, number>;
  /** 1 while they are online: known of partners alone. */
  ol?: number;
}

/** What somebody shares: their legion, a piece of equipment, arms or a module of a hero, their fort. */
export interface ChatShare {
  lid?: number;
  evo?: { uid: number | string };
  avo?: object;
  mvo?: object;
  aid?: number;
}

/** Kinds of messages; any other is what a player wrote. */
export const MessageType = { notice: 2, shared: 3, template: 4, words: 5 } as const;

export const Channel = {
  all: 1, world: 2, private: 3, system: 4, legion: 5, defense: 6, worldBoss: 7, gunFight: 8, gunFightTeam: 9, riddle: 10,
} as const;

export interface ChatMessage {
  id: number;
  /** A `Channel`. */
  c: number;
  /** A `MessageType`. */
  t?: number;
  /** The role that sent it; 0 or none: the game itself. */
  s?: number;
  /** The role that receives it. */
  r?: number;
  /** When it was sent, in milliseconds since 1970. */
  st: number;
  msg?: string;
  /** Its template. */
  temp?: number;
  /** What fills the template's places. */
  f?: string[];
  /** Qualities that colour this. */
  q?: number[];
  sAct?: ChatActor;
  rAct?: ChatActor;
  share?: ChatShare;
  /** Passed on to what a link in it opens. */
  ts?: unknown;
  /** 0: it may run over the screen. */
  ir?: number;
  /** For an announcement; `r` 1: it runs over the screen. */
  wo?: { r?: number };
}
