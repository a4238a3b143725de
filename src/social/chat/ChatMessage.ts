/** What players see of somebody who writes. */
export interface ChatActor {
  aid: number;
  /** Name. */
  n: string;
  /** Row of "skin_base" whose head stands for him. */
  i?: number;
  /** His server, unless it is the player's own. */
  sid?: number;
  sn?: string;
  /** Level. */
  lv?: number;
  v?: number;
  /** Frame of the head, title, and appearances by kind. */
  h?: number;
  a?: number;
  so?: Record<number, number>;
  /** 1 while he is online: known of partners alone. */
  ol?: number;
}

/** What somebody shares: his legion, a piece of equipment, arms or a module of a hero, his fort. */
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
  c: number;
  t?: number;
  /** Roles that sent and receive it. */
  s?: number;
  r?: number;
  st: number;
  msg?: string;
  /** Its template, what fills the template's places, and the qualities that colour this. */
  temp?: number;
  f?: string[];
  q?: number[];
  sAct?: ChatActor;
  rAct?: ChatActor;
  share?: ChatShare;
  ts?: unknown;
  /** 0: it may run over the screen. */
  ir?: number;
  wo?: { r?: number };
}
