import { expect, vi } from 'vitest';
import { FileMissing, files } from '../src/engine/resources/files.ts';
import { isPaused, setPaused } from '../src/engine/loop.ts';
import { advance } from '../src/engine/testing.ts';
import { App } from '../src/framework/App.ts';
import type { World } from './game/World.ts';

const LOOKS_AWAY_MS = 8000;
const GIVES_UP_MS = 6000;

/**
 * Does the same three times on bad lines: the player looks at a message for eight seconds, the reply to `opcode` gets
 * lost, a file is missing. Nothing hangs, and nothing is sent again without a tap.
 */
export async function drill(world: World, opcode: number, act: () => unknown) {
  const send = vi.spyOn(App.Socket, 'send');
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const sent = () => send.mock.calls.filter(([{ protoType }]) => protoType === opcode).length;
  const begin = () => {
    let outcome = 'under way';
    Promise.resolve(act()).then(() => (outcome = 'done'), () => (outcome = 'refused'));
    return () => outcome;
  };

  world.faults.late = 500;
  const hidden = begin();
  setPaused(true);
  await advance(LOOKS_AWAY_MS);
  setPaused(false);
  await advance(1000);
  expect([hidden(), sent(), isPaused()], 'the player looked away').toEqual(['done', 1, false]);
  world.faults.late = 0;

  world.faults.silent.add(opcode);
  const lost = begin();
  await advance(GIVES_UP_MS);
  world.faults.silent.delete(opcode);
  await advance(GIVES_UP_MS);
  expect([lost(), sent()], 'the reply got lost').toEqual(['refused', 2]);

  const { read } = files;
  let isMissing = true;
  files.read = async (address, ...rest) => {
    if (!isMissing) return read(address, ...rest);
    isMissing = false;
    throw new FileMissing(address);
  };
  const bare = begin();
  await advance(GIVES_UP_MS);
  files.read = read;
  expect([bare(), sent()], 'a file is missing').toEqual(['done', 3]);
}
