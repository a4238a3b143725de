import { onReset } from '../engine/reset.ts';
import { SocketClient } from '../framework/SocketClient.ts';

/** The one line to the game server: every model sends and listens through it. */
export let socket = new SocketClient();

const renew = () => {
  socket = new SocketClient();
};

onReset(() => {}, renew);
