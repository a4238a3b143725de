/*
 * Connects a client to a game session without a network. Calls and answers are put off through
 * `after`, so events never come while `connect` or `write` is still running. The current session
 * decides what counts: frames and closings of an earlier one are dropped.
 */
import { SOCKET_CLOSED, SOCKET_DATA, SOCKET_FAILED, SOCKET_OPEN } from '../src/engine/events.ts';
import { Dispatcher } from '../src/engine/Dispatcher.ts';
import { after } from '../src/engine/loop.ts';
import './game/all.ts';
import { GameSession } from './game/GameSession.ts';
import type { World } from './game/World.ts';

/** Stands in for the engine's socket: real frames, a game server in the same process, the engine's clock. */
export class LocalSocket extends Dispatcher {
  #session: GameSession | undefined;
  connected = false;

  constructor(private readonly world: World) {
    super();
  }

  connect(_url: string) {
    after(1, () => {
      if (this.world.gone) {
        this.dispatchEventWith(SOCKET_FAILED);
        return;
      }
      const session = new GameSession(
        this.world,
        (frame) => after(1, () => this.#session === session && this.dispatchEventWith(SOCKET_DATA, false, frame)),
        () => after(2, () => this.#lost(session)),
        after,
      );
      // Set before the event, so that a listener that writes at once finds its session.
      this.#session = session;
      this.connected = true;
      this.dispatchEventWith(SOCKET_OPEN);
    });
  }

  write(bytes: Uint8Array) {
    const session = this.#session;
    // Keeps the session of the moment of writing, even if `close` comes in between.
    after(1, () => session?.receive(bytes));
  }

  close() {
    this.#session?.closed();
    // Makes `#lost` ignore this session, so closing by oneself raises no SOCKET_CLOSED.
    this.#session = undefined;
    this.connected = false;
  }

  #lost(session: GameSession) {
    if (this.#session !== session) return;
    this.#session = undefined;
    this.connected = false;
    this.dispatchEventWith(SOCKET_CLOSED);
  }
}
