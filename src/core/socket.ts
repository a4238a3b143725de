import { onReset } from '../engine/reset.ts';
import { singleton } from '../framework/singleton.ts';
import { SocketClient } from '../framework/network/SocketClient.ts';

export { isStillHere } from '../framework/place.ts';

/** The one line to the game server: every model sends and listens through it. */
export let socket = singleton(SocketClient);

/**
 * What the client asks for without the player's wish, such as that something was seen, or a count that runs out while they
 * do something else: no button waits for it, and nobody reads that it is late.
 */
export const byTheWay = (ask: () => Promise<unknown>): void => void socket.byItself(ask);

const renew = () => {
  socket = singleton(SocketClient);
};

onReset(() => {}, renew);
