import { EventMgr } from '../../src/boot/EventMgr.ts';
import { ProtocolView } from '../../src/boot/login/ProtocolView.ts';
import { MainData } from '../../src/boot/MainData.ts';
import { route } from '../../src/core/route.ts';
import { loadAllViews } from '../../src/core/views.ts';
import { stage } from '../../src/engine/display/Stage.ts';
import { wallTime } from '../../src/engine/loop.ts';
import { advance, codeSettled, nameOf, reset, setRandom, tap, tick } from '../../src/engine/testing.ts';
import { App } from '../../src/framework/App.ts';
import { Click } from '../../src/framework/behaviors/Click.ts';
import { lookAtAll } from '../game/clock.ts';
import { World } from '../game/World.ts';
import { comeIn, enter } from '../login.ts';
import { act, breaksLine, type Dice, type Move, shown } from './moves.ts';
import { liveScreen } from './occasions.ts';
import { type Difference, differences, readStores } from './stores.ts';

const LOGIN = 102;
const PAUSE_MS = 150;
const FRAME_MS = 50;
const SECOND = 1000;
const SETTLES_MS = 3000;
/** Lost requests have timed out by then, and what was missed is made up for. */
const RECOVERS_MS = 45_000;
/** The player has another role there. */
export const OTHER_SERVER = 2;

/** Something that should not have happened. */
export interface Fault {
  /** The same for the same fault, whatever has led to it. */
  name: string;
  details: string;
  /** How many moves came before it. */
  after: number;
}

/** The client starts, the player makes some moves, and then all must be well. */
export class Visit {
  readonly faults: Fault[] = [];
  /** What the client held otherwise than the server. */
  differences: Difference[] = [];
  /** What the client has asked the server for. */
  readonly asked: number[] = [];
  /** The classes of what showed. */
  readonly seen = new Set<string>();
  readonly world: World;
  readonly #begun: number;
  #moves = 0;
  #wasBroken = false;
  #second = 0;
  /** The servers' clock can stand still. */
  #stopped: number | undefined;

  /** Goes on from what a world has told of itself. */
  constructor(saved: string | undefined, dice: Dice) {
    reset();
    setRandom(dice);
    this.#begun = wallTime();
    this.world = new World({ now: () => this.#stopped ?? wallTime(), random: dice, saved });
  }

  /** Makes the moves. Unless only what they do themselves is of interest, a look at everything follows. */
  async play(player: string, moves: Iterable<Move>, isChecked = true): Promise<this> {
    const { error, warn, log } = console;
    const lost = (reason: unknown) => this.#notice(['nobody waits for', reason]);
    process.on('unhandledRejection', lost);
    console.error = (...what) => this.#notice(what);
    console.warn = console.log = () => {};
    try {
      await enter({ world: this.world, player });
      // else it would come in real time, each time at another moment
      await loadAllViews();
      this.#listen();
      for (const move of moves) {
        this.#moves++;
        this.#wasBroken ||= breaksLine(move);
        await act(this.world, move);
        await this.#pass(PAUSE_MS);
        for (const object of shown(stage)) this.seen.add(object.constructor.name);
        await this.#comeBack();
      }
      if (isChecked) await this.#check();
    } catch (reason) {
      this.#notice([reason]);
    } finally {
      process.off('unhandledRejection', lost);
      Object.assign(console, { error, warn, log });
    }
    this.world.ahead += wallTime() - this.#begun;
    return this;
  }

  #listen() {
    const { send } = App.Socket;
    App.Socket.send = (message) => {
      // a refused login would only tell what it is
      if (message.protoType !== LOGIN) this.asked.push(message.protoType);
      send.call(App.Socket, message);
    };
  }

  #notice(what: unknown[]) {
    // what the server refuses, or never answers, has been told to the player
    if (what.some((part) => part instanceof Object && 'state' in part)) return;
    const cause = what.find((part) => part instanceof Error);
    const where = cause?.stack?.split('\n').find((line) => /\/(src|standin)\//.test(line))?.replace(/^.*\/(src|standin)\//, '$1/').replace(/\)$/, '');
    const text = what.map((part) => (part instanceof Error ? part.message : String(part))).join(' ');
    // a mere text doesn't say who complains
    this.#tell(where ? `${text} (${where})` : text, (cause ?? new Error(text)).stack);
  }

  #tell(name: string, details = '') {
    if (!this.faults.some((fault) => fault.name === name)) this.faults.push({ name, details, after: this.#moves });
  }

  /** In the frames of a slow phone. */
  async #pass(ms: number) {
    await codeSettled();
    for (let passed = 0; passed < ms; passed += FRAME_MS) await tick(FRAME_MS);
    const second = Math.floor(wallTime() / SECOND);
    if (second !== this.#second) lookAtAll(this.world);
    this.#second = second;
  }

  /** The game may have sent the player back to the login screen: they go on. */
  async #comeBack() {
    if (!MainData.loginUI && !MainData.loginTips?.stage) return;
    this.#mend();
    for (let tries = 0; tries < 3 && MainData.loginTips?.stage; tries++) {
      tap(MainData.loginTips);
      await advance(1000);
    }
    const screen = MainData.loginUI;
    if (!screen) return;
    // the last of many quick taps may have opened something there
    screen.doCloseServerView();
    screen.doCloseNotice();
    for (const part of screen.children) if (part instanceof ProtocolView) part.doCloseProtocol();
    await comeIn();
  }

  #mend() {
    this.world.faults.clear();
    this.world.comeBack();
  }

  async #check() {
    this.#mend();
    const rest = this.#wasBroken ? RECOVERS_MS : SETTLES_MS;
    for (let ms = 0; ms < rest; ms += SECOND) await this.#pass(SECOND);
    await this.#comeBack();
    for (const object of shown(stage)) {
      if (object.getComponent(Click)?.isMissionCompleted === false) this.#tell(`${nameOf(object)} waits for ever`);
    }
    // nothing happens there while logins are compared
    this.#stopped = wallTime();
    await this.#untilAnswered();
    const live = liveScreen();
    const held = readStores(live?.store);
    const { id } = MainData.accountData.lastServer!;
    await this.#logIn(OTHER_SERVER);
    let blank = held;
    EventMgr.inst.once('LOGIN_COMPLETE', () => (blank = readStores(live?.store)));
    const look = async () => {
      if (live) route(live.place);
      await advance(1000);
      return readStores(live?.store);
    };
    await this.#logIn(id);
    const fresh = await look();
    await this.#logIn(OTHER_SERVER);
    // what follows the clock, there or here, differs then
    this.#stopped += 10_000;
    await this.#logIn(id, 5000);
    this.differences = differences(held, { blank, fresh, again: await look() });
  }

  async #untilAnswered() {
    let asked: number;
    do {
      asked = this.asked.length;
      await advance(100);
    } while (asked !== this.asked.length);
  }

  async #logIn(id: string | number, rest = 2000) {
    EventMgr.inst.event('RELOGIN');
    while (!MainData.loginUI) await tick();
    Object.assign(MainData.accountData, { lastServer: { ...MainData.accountData.lastServer, id } });
    await comeIn();
    await advance(rest);
  }
}
