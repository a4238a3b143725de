import { expect, test } from 'vitest';
import { nameOf } from '../../src/engine/testing.ts';
import { everyWindow, offered } from './everyWindow.ts';
import { isInReach } from './moves.ts';

/** There are many windows. */
const LONG_MS = 300_000;

test.each(['veteran', 'anna'])('nothing lies over the buttons of the windows that %s can open', async (player) => {
  const covered = new Set<string>();
  await everyWindow(player, (place) => {
    for (const button of offered()) {
      const name = nameOf(button);
      if (name.startsWith('btn') && !isInReach(button)) covered.add(`${place}: ${name}`);
    }
  });
  expect([...covered]).toEqual([]);
}, LONG_MS);
