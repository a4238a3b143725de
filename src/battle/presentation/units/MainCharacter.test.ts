import { expect, test } from 'vitest';
import { advance } from '../../../engine/testing.ts';
import { SpineAnimator } from '../../../framework/animation/SpineAnimator.ts';
import { startFramework } from '../../../framework/testing.ts';
import { FightInit } from '../../simulation/FightInit.ts';
import { LeadAction, MainCharacter } from './MainCharacter.ts';

/** A lead character, and what ends its running animation. */
function makeCharacter() {
  startFramework();
  FightInit.size = FightInit.leadAtkTime = 1;
  const spine = new SpineAnimator();
  const character = MainCharacter.create();
  character.init(spine, 1);
  return { spine, character, end: () => [...spine.events].forEach((callback) => callback()) };
}

test('a second shot cuts the first short, and then the lead character stands again', () => {
  const { spine, character, end } = makeCharacter();
  character.play(LeadAction.SHOT);
  end();
  expect(spine.action).toBe('atkend');
  character.play(LeadAction.SHOT);
  expect([spine.action, spine.events.length]).toEqual(['atksus', 1]);
  end();
  end();
  expect([spine.action, spine.loop, spine.events.length]).toEqual(['idle', true, 0]);
});

test.each([
  ['it ends', (end: () => void) => end()],
  ['it is cut short', (_: unknown, character: MainCharacter) => character.play(LeadAction.SHOT)],
])('a pose is seen before everybody, and a moment longer when %s', async (_, finish) => {
  const { character, end } = makeCharacter();
  character.play(LeadAction.POSE);
  finish(end, character);
  await advance(1000);
  expect(character.$avatar.zIndex).toBeGreaterThan(1000);
  await advance(600);
  expect(character.$avatar.zIndex).toBe(character.zIndex);
});
