import { expect, test } from 'vitest';
import { SpineAnimator } from '../../../framework/SpineAnimator.ts';
import { startFramework } from '../../../framework/testing.ts';
import { FightInit } from '../../simulation/FightInit.ts';
import { LeadAction, MainCharacter } from './MainCharacter.ts';

test('a second shot cuts the first short, and then the lead character stands again', () => {
  startFramework();
  FightInit.size = FightInit.leadAtkTime = 1;
  const spine = new SpineAnimator();
  const character = MainCharacter.create();
  character.init(spine, 1);
  const end = () => [...spine.events].forEach((callback) => callback());

  character.play(LeadAction.SHOT);
  end();
  expect(spine.action).toBe('atkend');
  character.play(LeadAction.SHOT);
  expect([spine.action, spine.events.length]).toEqual(['atksus', 1]);
  end();
  end();
  expect([spine.action, spine.loop, spine.events.length]).toEqual(['idle', true, 0]);
});
