import { expect, test } from 'vitest';
import { sayToAll } from '../../../standin/game/social/chat.ts';
import { login } from '../../../standin/login.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { Channel, MessageType } from '../chat/ChatMessage.ts';

const NEWS = { c: Channel.system, t: MessageType.notice, temp: 1001, f: ['晨星', '寒狱'], q: [0, 5], ir: 0 };

test.each([[0, false], [1, true]])('with %d levels passed an announcement runs over the screen: %s', async (passed, runs) => {
  const { world } = await login({ levels: { passed } });
  await loadView('NoticeView');
  sayToAll(world, NEWS);
  await advance(500);
  expect(viewOf('NoticeView') !== undefined).toBe(runs);
});

test('an announcement makes room for what can be tapped', async () => {
  const { world } = await login({ levels: { passed: 8 } });
  await Promise.all([loadView('NoticeView'), loadView('SettingMainView')]);
  sayToAll(world, NEWS);
  await advance(500);
  const top = () => viewOf('NoticeView')!.grpStrip.toStage(0, 0).y;
  const overBattle = top();
  await openView('SettingMainView');
  await advance(1000);
  expect([overBattle > 400, top() < 100]).toEqual([true, true]);
});
