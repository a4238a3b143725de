import { expect, test } from 'vitest';
import { advance, nameOf } from '../../src/engine/testing.ts';
import { everyWindow, FRAME_MS, offered } from './everyWindow.ts';
import { isInReach } from './moves.ts';

const SLIDE_MS = 600;

test.each(['veteran', 'anna'])('nothing lies over the buttons of the windows that %s can open', async (player) => {
  const covered = new Set<string>();
  const outOfReach = () => offered().filter((button) => nameOf(button).startsWith('btn') && !isInReach(button));
  await everyWindow(player, async (place) => {
    // an offer may just be sliding in
    if (outOfReach().length) await advance(SLIDE_MS, FRAME_MS);
    for (const button of outOfReach()) covered.add(`${place}: ${nameOf(button)}`);
  });
  expect([...covered]).toEqual([]);
});
