import { expect, test } from 'vitest';
import { sayToAll } from '../../../standin/game/social/chat.ts';
import { login } from '../../../standin/login.ts';
import { user } from '../../core/user.ts';
import { closeView, loadView, viewOf } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { Channel, MessageType } from '../chat/ChatMessage.ts';

const NEWS = { c: Channel.system, t: MessageType.notice, temp: 1001, f: ['晨星', '寒狱'], q: [0, 5], ir: 0 };

test.each([
  [0, '晨星', false], [1, '晨星', true], [1, undefined, false],
])('with %d levels passed an announcement of %s, or else of oneself, runs over the screen: %s', async (passed, name, runs) => {
  const { world } = await login({ levels: { passed } });
  await loadView('NoticeView');
  sayToAll(world, { ...NEWS, f: [name ?? user.userInfo.name, '寒狱'] });
  await advance(500);
  expect(viewOf('NoticeView') !== undefined).toBe(runs);
});

test('an announcement is silent while something is celebrated, and then goes on from where it was', async () => {
  const { world } = await login({ levels: { passed: 8 } });
  await Promise.all([loadView('NoticeView'), loadView('GetArticleView')]);
  sayToAll(world, NEWS);
  await advance(3000);
  const { grpStrip, labNoticeText } = viewOf('NoticeView')!;
  const before = labNoticeText.x;
  ItemUtils.showOpened([{ k: 1001, v: '1' }]);
  await advance(4000);
  expect([grpStrip.visible, before < 535]).toEqual([false, true]);
  closeView('GetArticleView');
  await advance(350);
  expect([grpStrip.visible, Math.abs(labNoticeText.x - before) < 60]).toEqual([true, true]);
});
