import { expect, test } from 'vitest';
import { login } from '../../standin/login.ts';
import { SceneId } from '../core/SceneId.ts';
import { user } from '../core/user.ts';

test('a player taps "log in" and stands in the idle battle', async () => {
  const { scene } = await login({ player: { level: 20 }, bag: { 1: '70', 2: '123456789012345678901' } });
  expect(scene()).toBe(SceneId.IDLE);
  expect(user.level.level).toBe(20);
  expect(user.resource.gold).toBe('123456789012345678901');
});
