import { expect, test } from 'vitest';
import { useUp } from '../game/game.ts';
import { bornAs, SERVER } from './Monkey.ts';
import type { Move } from './moves.ts';
import { Visit } from './Visit.ts';

const NOTHING_NEW: Move = { kind: 'wait', at: [3000] };
const NEWS: Readonly<Record<string, Move>> = {
  'a new day': { kind: 'midnight', at: [] },
  'a purchase that raises the VIP level': { kind: 'purchase', at: [6] },
};

test.each(['veteran', 'soldier', 'recruit'])('%s is told what changes by itself', async (player) => {
  const saved = await bornAs(player);
  const lookAfter = async (move: Move) => {
    const visit = new Visit(saved, () => 0.4);
    useUp(visit.world.role(`qv_${player}`, SERVER));
    const { faults, differences } = await visit.play(player, [move]);
    return [...faults.map(({ name }) => name), ...differences.map(({ way }) => way)];
  };
  const always = await lookAfter(NOTHING_NEW);
  for (const [name, move] of Object.entries(NEWS)) {
    const missed = await lookAfter(move);
    expect([name, missed.filter((one) => !always.includes(one))]).toEqual([name, []]);
  }
});
