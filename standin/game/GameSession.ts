import type { Role, World } from './World.ts';
import { type Encoding, readFrame, writeFrame } from './frames.ts';
import { look } from './clock.ts';
import { tell } from './events.ts';
import { Refusal, handlers } from './game.ts';
import { isVeteran, makeVeteran } from './veteran.ts';

const LOGIN = 102;
const LOGGED_IN_ELSEWHERE = 101;
const PLAYS_ELSEWHERE = 205;
const UNKNOWN_OPCODE = 404;
const BAD_TOKEN = 204;
/** Bodies from this length on go out packed, every fifth short one enciphered: so all encodings are in daily use. */
const PACK_FROM = 1500;

/** One line to the game server, whatever carries its bytes. */
export class GameSession {
  role: Role | undefined;
  #key = '';
  /** The keys of its own login, and of the one after which it goes on. */
  #logins: (string | undefined)[] = [];
  #sent = 0;
  #outbox: (() => void)[] | undefined;
  readonly #waiting: { opcode: number; body: any }[] = [];

  constructor(
    readonly world: World,
    private readonly write: (frame: Uint8Array) => void,
    private readonly hangUp: () => void,
    private readonly later: (ms: number, fn: () => void) => void = (ms, fn) => world.later(ms, fn),
  ) {
    world.sessions.add(this);
  }

  receive(bytes: Uint8Array) {
    const { opcode, body } = readFrame(bytes, this.#key);
    const { faults } = this.world;
    if (faults.silent.has(opcode)) return;
    const request = { opcode, body };
    this.#waiting.push(request);
    if (faults.late) this.later(faults.late, () => this.#answerUpTo(request));
    else this.#answerUpTo(request);
  }

  /** A line keeps the order: what arrives has all before it that was late. */
  #answerUpTo(request: { opcode: number; body: any }) {
    while (this.#waiting.includes(request)) {
      const { opcode, body } = this.#waiting.shift()!;
      this.#answer(opcode, body);
    }
  }

  push(opcode: number, body: unknown, state = 200) {
    const send = () => this.#send(opcode, state, body);
    if (this.#outbox) this.#outbox.push(send);
    else send();
  }

  /** Ends the line from this side. */
  close() {
    this.closed();
    this.hangUp();
  }

  /** The line is gone, whoever ended it. */
  closed() {
    if (this.world.sessions.delete(this) && this.role) this.role.left = this.world.now();
  }

  #answer(opcode: number, body: any) {
    if (!this.world.sessions.has(this)) return;
    // what the clock brings is older than the reply, and goes out before it
    if (this.role) look(this.role);
    this.#outbox = [];
    try {
      const state = this.world.faults.refuse.get(opcode);
      if (state) this.#send(opcode, state, { isMeant: true });
      else if (opcode === LOGIN) this.#login(body);
      else {
        const handler = handlers.get(opcode);
        if (!handler || !this.role) throw new Refusal(UNKNOWN_OPCODE);
        const reply = handler(this.role, body);
        this.#send(opcode, 200, reply);
        tell(this.role, 'answered', { opcode, reply });
        this.world.changed();
      }
    } catch (error) {
      if (!(error instanceof Refusal)) console.error(`opcode ${opcode}:`, error);
      this.#send(opcode, error instanceof Refusal ? error.state : 500, {});
    }
    const waiting = this.#outbox;
    this.#outbox = undefined;
    for (const send of waiting) send();
  }

  #login({ uid, token, sid, goOn }: { uid: string | number; token: string; sid: number; goOn?: string }) {
    const account = this.world.accounts.get(String(uid));
    if (!account || account.token !== token) throw new Refusal(BAD_TOKEN);
    const role = this.world.role(account.uid, Number(sid));
    for (const other of [...this.world.sessions]) {
      if (other === this || other.role !== role) continue;
      // a phone in a pocket, whose player plays on another one
      if (goOn && !other.#logins.includes(goOn)) throw new Refusal(PLAYS_ELSEWHERE);
      other.push(LOGGED_IN_ELSEWHERE, {}, BAD_TOKEN);
      other.close();
    }
    // a new role has no parts yet
    if (isVeteran(role) && !Object.keys(role.parts).length) makeVeteran(role);
    // what went on meanwhile is part of what the client loads now, and isn't pushed
    look(role);
    this.role = role;
    account.preSid = role.sid;
    tell(role, 'loggedIn', {});
    const key = crypto.randomUUID().slice(0, 8);
    this.#logins = [key, goOn];
    this.#send(LOGIN, 200, { key });
    this.#key = key + account.uid;
  }

  #send(opcode: number, state: number, body: unknown) {
    if (this.world.faults.cut.delete(opcode)) this.close();
    if (!this.world.sessions.has(this)) return;
    if (this.world.faults.garble.has(opcode)) {
      this.write(writeFrame({ opcode, state, body }).fill(0x7b, 15));
      return;
    }
    const length = JSON.stringify(body ?? {}).length;
    let encoding: Encoding = length >= PACK_FROM ? 5 : 1;
    if (encoding === 1 && this.#key && ++this.#sent % 5 === 0) encoding = 6;
    this.write(writeFrame({ opcode, state, body }, encoding, this.#key));
  }
}
