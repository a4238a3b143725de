import { expect, test, vi } from 'vitest';
import { login } from '../../standin/login.ts';
import { advance, tap } from '../engine/testing.ts';
import { openUnasked } from './attention.ts';
import { loadView, openView, viewOf } from './views.ts';

test.each([
  ['has come by itself', openUnasked, 0],
  ['players have asked for', (open: () => unknown) => open(), 1],
] as const)('half a second after it has opened, a yes in a window that %s counts %i times', async (_which, ask, times) => {
  await login();
  await advance(3000);
  await loadView('CommonTipView');
  const agreed = vi.fn();
  ask(() => openView('CommonTipView', { tipStr: '?', okCallBack: agreed }));
  await advance(500);
  const place = viewOf('CommonTipView')!.yesBtn.toStage(90, 30);
  tap(place);
  await advance(700);
  expect(agreed).toHaveBeenCalledTimes(times);
  if (!times) tap(place);
  await advance(200);
  expect(agreed).toHaveBeenCalledOnce();
});
