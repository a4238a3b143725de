import { onReset } from '../engine/reset.ts';
import { singleton } from '../framework/singleton.ts';
import { SocketClient } from '../framework/network/SocketClient.ts';

/** The one line to the game server: every model sends and listens through it. */
export let socket = singleton(SocketClient);

const renew = () => {
  socket = singleton(SocketClient);
};

onReset(() => {}, renew);
