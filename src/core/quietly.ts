import { tolerate } from '../engine/faults.ts';
import { PARAM_TIMEOUT } from '../framework/network/SocketClient.ts';
import { socket } from './socket.ts';

/**
 * For requests whose failure the line has told already: the window that asked stays as it is. A button whose action
 * answers this takes no further tap before the reply, or before the data tell what became of it.
 */
export const quietly = (request: Promise<unknown>): unknown =>
  request.catch((error: unknown) => (error === PARAM_TIMEOUT ? socket.caughtUp() : tolerate(error)));

/**
 * What the client asks for without the player's wish, such as that something was seen, or a count that runs out while they
 * do something else: no button waits for it, and nobody reads that it is late.
 */
export const byTheWay = (ask: () => Promise<unknown>): void => void socket.byItself(ask).catch(tolerate);
