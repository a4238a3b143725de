import type { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { PushButton } from '../../engine/components/PushButton.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { column, label, section } from '../parts.ts';

function skin(picture: string, ink: string) {
  return `<Skin width="200" height="76" states="up,down,disabled">
    <UiImage source="${picture}" horizontalCenter="0" verticalCenter="0" width="100%" height="100%"
             width.down="90%" height.down="90%" alpha.disabled="0.5"/>
    <Label id="labelDisplay" horizontalCenter="0" verticalCenter="-1" size="26" textColor="${ink}" bold="true"
           scaleX.down="0.9" scaleY.down="0.9"/>
  </Skin>`;
}
const MAIN = skin('com_btn_yellow_png', '#fff3d6');
const SECOND = skin('com_btn_blue_png', '#fff3d6');

function button(text: string, skinName: string, options: Partial<PushButton> = {}) {
  return Object.assign(new PushButton(), { skinName, label: text }, options);
}

export function show(page: Group) {
  const rows = column(page);
  for (const [caption, skinName] of [['Main', MAIN], ['Second', SECOND]] as const) {
    const row = section(rows, `${caption}: up, down, disabled`, 84,
      button('领取收益', skinName),
      button('按下', skinName, { skinState: 'down' }),
      button('未开放', skinName, { enabled: false }));
    row.layout = new HorizontalLayout({ gap: 24 });
  }

  const sizes = section(rows, 'One skin at several sizes', 100,
    button('小', SECOND, { width: 110, height: 64 }),
    button('中等', SECOND, { width: 180, height: 76 }),
    button('很宽的按钮', SECOND, { width: 300, height: 96 }));
  sizes.layout = new HorizontalLayout({ gap: 24, alignV: 'middle' });

  const count = label('0', { size: 32, verticalCenter: 0, left: 230 });
  const tapped = button('点击', MAIN);
  let taps = 0;
  tapped.on(TOUCH_TAP, () => (count.text = ++taps));
  section(rows, 'Taps are counted', 84, tapped, count);
}
