import { expect, test } from 'vitest';
import { login } from '../../../standin/login.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance, rowsIn, spend } from '../../engine/testing.ts';

async function cards(passed: number) {
  const { until } = await login({ levels: { passed } });
  await loadView('DungeonsHallMainView');
  const show = async () => {
    await until(openView('DungeonsHallMainView'));
    await advance(300);
    return rowsIn<any>(viewOf('DungeonsHallMainView')!.grpList);
  };
  return { show };
}

test('the hall shows the modes that the player can enter, and how long the area stays', async () => {
  const { show } = await cards(58);
  user.forbidArea.remaT = 61_000;
  user.forbidArea.nextOpenRemaT = 0;
  const [trials, area, mines] = await show();
  expect([trials, area, mines].map(({ data }) => data.systemId)).toEqual([54, 42, 88]);
  // the first step has taken its second already
  expect([trials.card.labText.text, area.card.labText.text]).toEqual(['', expect.stringContaining('1分')]);
  expect(services.braveTrialsView.heroShowArr).toBeDefined();
});

test('the area goes on counting while the browser hides the game', async () => {
  const { show } = await cards(58);
  user.forbidArea.remaT = 7_264_000;
  user.forbidArea.nextOpenRemaT = 0;
  const [, area] = await show();
  expect(area.card.labText.text).toContain('2小时');
  spend(7_200_000);
  await advance(1100);
  expect(area.card.labText.text).not.toContain('小时');
  expect(area.card.labText.text).toContain('1分');
});

test('a closed area counts to its opening and asks again once it is over', async () => {
  const { show } = await cards(58);
  user.forbidArea.remaT = 0;
  user.forbidArea.nextOpenRemaT = 1500;
  const [, area] = await show();
  expect(area.card.labText.text).toContain('距离开放');
  await advance(3500);
  expect([area.card.labText.text, area.card.imgTextBg.visible]).toEqual(['', false]);
});

test('a mode that comes later shows when, and counts nothing', async () => {
  const { show } = await cards(50);
  user.forbidArea.remaT = 61_000;
  const [, area] = await show();
  expect([area.card.labText.text, area.card.labText.textColor]).toEqual([expect.stringContaining('58'), TextColor.GREEN]);
  await advance(1500);
  expect(area.card.labText.text).toContain('58');
});
