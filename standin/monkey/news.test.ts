import { expect, test } from 'vitest';
import { useUp } from '../game/game.ts';
import { bornAs, SERVER } from './Monkey.ts';
import type { Move } from './moves.ts';
import { Visit } from './Visit.ts';

const NEWS: Readonly<Record<string, Move>> = {
  'a new day': { kind: 'midnight', at: [] },
  'a purchase that raises the VIP level': { kind: 'purchase', at: [6] },
};

test.each(['veteran', 'soldier', 'recruit'])('%s is told what changes by itself', async (player) => {
  const saved = await bornAs(player);
  for (const [name, move] of Object.entries(NEWS)) {
    const visit = new Visit(saved, () => 0.4);
    useUp(visit.world.role(`qv_${player}`, SERVER));
    const { faults, differences } = await visit.play(player, [move]);
    expect([name, faults, differences]).toEqual([name, [], []]);
  }
}, 300_000);
