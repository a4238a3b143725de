/*
 * Runs `BinarySocket` against a fake `WebSocket` that the tests drive by hand. `openSocket`
 * installs the fake, listens for all four socket events and connects; a test then raises host
 * events on `line` and compares `seen`. The global is put back after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { BinarySocket } from './BinarySocket.ts';
import { SOCKET_CLOSED, SOCKET_DATA, SOCKET_FAILED, SOCKET_OPEN } from '../events.ts';
import { tick } from '../testing.ts';

class FakeWebSocket extends EventTarget {
  static last: FakeWebSocket;
  readyState = 0;
  send = vi.fn();
  close = vi.fn();

  constructor(url: string) {
    super();
    // Throws as a browser does for an address it can't parse. `last` is set only afterwards, so a
    // refused address leaves the former line there.
    if (!url.startsWith('ws')) throw new SyntaxError(url);
    FakeWebSocket.last = this;
  }

  raise(type: string, data?: unknown) {
    // `connected` compares `readyState` with 1, so `write` drops everything until this is set.
    if (type === 'open') this.readyState = 1;
    this.dispatchEvent(Object.assign(new Event(type), { data }));
  }
}

function openSocket() {
  vi.stubGlobal('WebSocket', FakeWebSocket);
  const socket = new BinarySocket();
  const seen: unknown[] = [];
  for (const type of [SOCKET_OPEN, SOCKET_DATA, SOCKET_CLOSED, SOCKET_FAILED]) {
    // Events without data are noted by their type, messages by their bytes.
    socket.on(type, (event) => seen.push(event.data ?? type));
  }
  socket.connect('ws://game');
  return { socket, seen, line: FakeWebSocket.last };
}

afterEach(() => void vi.unstubAllGlobals());

test('each message arrives as bytes, and nothing is sent before the line is open', () => {
  const { socket, seen, line } = openSocket();
  const bytes = new Uint8Array([1, 2]);
  socket.write(bytes);
  expect([socket.connected, line.send.mock.calls.length]).toEqual([false, 0]);
  line.raise('open');
  socket.write(bytes);
  line.raise('message', bytes.buffer);
  line.raise('close');
  expect(line.send).toHaveBeenCalledExactlyOnceWith(bytes);
  expect(seen).toEqual([SOCKET_OPEN, bytes, SOCKET_CLOSED]);
});

test('a line that was closed or replaced says nothing more', () => {
  const { socket, seen, line } = openSocket();
  socket.connect('ws://other');
  // The listeners of the first line are still attached; they stay silent because the socket now
  // holds another one.
  line.raise('close');
  socket.close();
  FakeWebSocket.last.raise('close');
  // The one `close` on the first line came from the second `connect`, which closes what it
  // replaces.
  expect([line.close.mock.calls.length, seen]).toEqual([1, []]);
});

test('an address that the host refuses is a failure, not an exception', async () => {
  const { socket, seen } = openSocket();
  socket.connect('nonsense');
  // The failure is sent by a timer of 0 ms, so a caller can finish its own work after `connect`
  // before hearing of it.
  expect(seen).toEqual([]);
  await tick();
  expect(seen).toEqual([SOCKET_FAILED]);
});
