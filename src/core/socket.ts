import { onReset } from '../engine/reset.ts';
import { singleton } from '../framework/singleton.ts';
import { SocketClient } from '../framework/network/SocketClient.ts';

/** The one line to the game server: every model sends and listens through it. */
export let socket = singleton(SocketClient);

/**
 * Whether the player is still where they have tapped for what runs now. It is asked right after a reply; what nobody has
 * tapped for is always in its place.
 */
export const isStillHere = (): boolean => socket.isHere;

/**
 * What the client asks for without the player's wish, such as that something was seen, or a count that runs out while they
 * do something else: no button waits for it, and nobody reads that it is late.
 */
export const byTheWay = (ask: () => Promise<unknown>): void => void socket.byItself(ask);

const renew = () => {
  socket = singleton(SocketClient);
};

onReset(() => {}, renew);
