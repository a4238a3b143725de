/*
 * Shows progress bars in fixed states and one that two buttons animate. The kit is started before
 * a bar is built. The page itself keeps the running value, and each gain works out the next
 * animation from it.
 */
import type { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { Button } from '../../framework/widgets/Button.ts';
import { ProgressBar } from '../../ui/widgets/ProgressBar.ts';
import { startKit } from '../kit.ts';
import { column, section } from '../parts.ts';

function bar(fullImg: string, options: Partial<ProgressBar> = {}) {
  return Object.assign(new ProgressBar(), { width: 672, bgStr: 'com_bar_track_png', fullImg }, options);
}

function button(label: string, onclick: () => void) {
  return Object.assign(new Button(), { skinName: 'skins.ButtonYellowSkin', label, width: 200, onclick });
}

export async function show(page: Group) {
  await startKit();
  const rows = column(page);
  const add = (caption: string, ...bars: ProgressBar[]) => section(rows, caption, 30, ...bars);

  const plain = bar('com_bar_blue_png');
  const percent = bar('com_bar_amber_png');
  const full = bar('com_bar_green_png');
  const quiet = bar('com_bar_red_png', { labelVis: false, height: 14 });
  add('Value and maximum', plain);
  add('As a percentage', percent);
  add('At the highest level', full);
  add('Low, without a label', quiet);
  plain.setProgressValue(7240, 10_000);
  percent.setProgressValue(3, 8, true, 1);
  full.setMax('已满级');
  quiet.setProgressValue(62, 100);

  const level = bar('com_bar_blue_png', { imgLightSource: 'com_bar_light_png', height: 24 });
  add('Fills up, also over a level; the light runs ahead', level);
  let value = 40;
  level.setProgressValue(value, 100);
  const gain = (amount: number) => {
    value += amount;
    // The test has to come before the remainder is taken. From 75, a gain of 25 reaches 100, so
    // isUp is true and the bar ends at 0.
    const isUp = value >= 100;
    value %= 100;
    level.playAnimation(value, 100, true, isUp);
  };
  // The second button calls gain(100) five times in one tap. Each call leaves the value where it
  // was and reports a level, so five animations are requested at once.
  const buttons = section(rows, '', 66,
    button('经验 +25', () => gain(25)),
    button('连升 5 级', () => Array.from({ length: 5 }, () => gain(100))));
  buttons.layout = new HorizontalLayout({ gap: 24 });
  // the first request only sets the bar
  gain(0);
  // Goes from 40 to 75 without crossing a level.
  gain(35);
}
