import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import type { GameSession } from './GameSession.ts';

/** One player's character on one server. Features keep their data in `parts`. */
export interface Role {
  readonly world: World;
  uid: string;
  sid: number;
  id: number;
  created: number;
  /** The last day on which it played. */
  day?: number;
  /** When its last line ended. */
  left?: number;
  parts: Record<string, any>;
}

export interface Account {
  uid: string;
  name: string;
  token: string;
  roles: { sid: number; name: string; expand: string }[];
  preSid?: number;
}

interface Saved {
  accounts: Account[];
  roles: Omit<Role, 'world'>[];
  parts?: Record<string, any>;
  ahead?: number;
}

/** How the servers misbehave, for tests and for trying out the client. */
export class Faults {
  late = 0;
  readonly silent = new Set<number>();
  readonly refuse = new Map<number, number>();
  readonly garble = new Set<number>();
  /** Does what is asked, once, and loses the line before the reply. */
  readonly cut = new Set<number>();

  clear() {
    this.late = 0;
    this.silent.clear();
    this.refuse.clear();
    this.garble.clear();
    this.cut.clear();
  }
}

export interface WorldOptions {
  /** Where accounts and roles are kept; without it they live in memory. */
  file?: string;
  /** What another world has said of itself: this one goes on from there. */
  saved?: string;
  now?: () => number;
  random?: () => number;
  /** Days by which the events of one entrance begin before those of the next. Without it all begin together. */
  turn?: number;
}

/** All accounts and roles, and who is connected. */
export class World {
  readonly faults = new Faults();
  readonly accounts = new Map<string, Account>();
  readonly sessions = new Set<GameSession>();
  /** The servers' clock. */
  readonly now = () => this.clock() + this.ahead;
  /** What it goes by: a game whose clock is held brings its own. */
  clock: () => number;
  readonly random: () => number;
  readonly turn: number;
  /** How far that clock has been moved on. */
  ahead = 0;
  /** The time by which replies are late: that of a game whose clock is held passes otherwise. */
  later: (ms: number, fn: () => void) => void = (ms, fn) => void setTimeout(fn, ms);
  /** What features keep for all players together. */
  readonly parts: Record<string, any> = {};
  gone = false;
  #roles = new Map<string, Role>();
  #file: string | undefined;
  #saving: NodeJS.Timeout | undefined;

  constructor({ file, saved: text, now = Date.now, random = Math.random, turn = 0 }: WorldOptions = {}) {
    this.clock = now;
    this.random = random;
    this.turn = turn;
    this.#file = file;
    if (!text && !(file && existsSync(file))) return;
    const saved = JSON.parse(text ?? readFileSync(file!, 'utf8')) as Saved;
    this.ahead = saved.ahead ?? 0;
    Object.assign(this.parts, saved.parts);
    for (const account of saved.accounts) this.accounts.set(account.uid, account);
    for (const role of saved.roles) this.#roles.set(`${role.uid}@${role.sid}`, { ...role, world: this });
  }

  account(uid: string): Account {
    let account = this.accounts.get(uid);
    if (!account) {
      account = { uid, name: uid, token: crypto.randomUUID(), roles: [] };
      this.accounts.set(uid, account);
    }
    return account;
  }

  /** The account's role on a server, made at its first login there. */
  role(uid: string, sid: number): Role {
    const key = `${uid}@${sid}`;
    let role = this.#roles.get(key);
    if (!role) {
      role = { world: this, uid, sid, id: 100001 + this.#roles.size, created: this.now(), parts: {} };
      this.#roles.set(key, role);
    }
    return role;
  }

  /** The role of an id, playing or not. */
  find(id: number): Role | undefined {
    return [...this.#roles.values()].find((role) => role.id === Number(id));
  }

  /** The roles that are playing. */
  playing(): Role[] {
    return [...this.sessions].flatMap(({ role }) => role ?? []);
  }

  goAway() {
    this.gone = true;
    for (const session of [...this.sessions]) session.close();
  }

  comeBack() {
    this.gone = false;
  }

  /** Writes the file soon; many changes make one writing. */
  changed() {
    if (!this.#file) return;
    this.#saving ??= setTimeout(() => this.save(), 500);
  }

  save() {
    clearTimeout(this.#saving);
    this.#saving = undefined;
    if (!this.#file) return;
    mkdirSync(dirname(this.#file), { recursive: true });
    // a crash in mid-writing must not cost the old file
    writeFileSync(`${this.#file}.new`, this.tell());
    renameSync(`${this.#file}.new`, this.#file);
  }

  /** All accounts and roles as text, from which a world can go on. */
  tell(): string {
    const roles = [...this.#roles.values()].map(({ world: _, ...role }) => role);
    return JSON.stringify({ accounts: [...this.accounts.values()], roles, parts: this.parts, ahead: this.ahead } satisfies Saved);
  }
}
