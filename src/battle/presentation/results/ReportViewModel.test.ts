import { expect, test } from 'vitest';
import { runCommand } from '../../../../standin/game/commands.ts';
import { login } from '../../../../standin/login.ts';
import { advance } from '../../../engine/testing.ts';
import { ReportViewModel } from './ReportViewModel.ts';

const HEROES = 201;

test('a defeat also leads to what an earlier level has offered, while the player can raise something there', async () => {
  const { world } = await login({ levels: { passed: 60 }, bag: { 2: '0' } });
  const places = () => ReportViewModel.getInst().getFailLinkDatas().map(({ linkId }) => linkId);
  const poor = places();
  expect([poor.length, poor.includes(HEROES)]).toEqual([3, false]);
  runCommand(world, '/grant', JSON.stringify({ awards: '2:1000000' }));
  await advance(200);
  const rich = places();
  expect([rich.length, rich.includes(HEROES)]).toEqual([3, true]);
});
