/*
 * Shows push buttons in every skin of the list, in several states and sizes, and one that counts
 * its taps. Each row comes from section, and a horizontal layout is put on it afterwards. The last
 * row gets none, so its count is placed by its own left value.
 */
import type { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { PushButton } from '../../engine/components/PushButton.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { startKit } from '../kit.ts';
import { column, label, section } from '../parts.ts';

const SKINS = [
  ['Main', 'skins.ButtonYellowSkin'], ['Second', 'skins.ButtonBlueSkin'],
  ['Real money', 'skins.ButtonGreenSkin'], ['Takes away', 'skins.ButtonRedSkin'],
] as const;
/**
 * Takes the skin names of the first two entries, so the order of SKINS matters here.
 */
const [[, MAIN], [, SECOND]] = SKINS;
const WIDTH = 154;

function button(text: string, skinName: string, options: Partial<PushButton> = {}) {
  return Object.assign(new PushButton(), { skinName, label: text, width: WIDTH, height: 68 }, options);
}

export async function show(page: Group) {
  await startKit();
  const rows = column(page);
  for (const [caption, skinName] of SKINS) {
    const pressed = button('按下', skinName, { skinState: 'down' });
    const row = section(rows, `${caption}: up, down, not now, done`, 84,
      button('领取收益', skinName),
      pressed,
      button('未开放', skinName, { isOff: true }),
      button('已购买', skinName, { isDone: true }));
    row.layout = new HorizontalLayout({ gap: 16 });
    // The down state is set without a touch, so the smaller face is set by hand as well. By this
    // point grpFace must exist, which is why it is read only after the button is in its row.
    Object.assign(pressed.grpFace!, { scaleX: 0.94, scaleY: 0.94 });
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
