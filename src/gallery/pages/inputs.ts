import { Bar } from '../../engine/components/Bar.ts';
import { CHANGE } from '../../engine/events.ts';
import type { Group } from '../../engine/components/Group.ts';
import { HSlider } from '../../engine/components/HSlider.ts';
import { TextInput } from '../../engine/text/TextInput.ts';
import { tween } from '../../engine/animation/tweens.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { column, label, section } from '../parts.ts';

const BAR = `<Skin width="420" height="24">
  <UiImage source="com_bar_track_png" scale9Grid="10,8,10,8" width="100%" height="100%"/>
  <UiImage id="thumb" source="{fill}" scale9Grid="10,8,10,8" left="1" right="1" top="1" bottom="1"/>
  <Label id="labelDisplay" size="18" stroke="2" horizontalCenter="0" verticalCenter="0"/>
</Skin>`;
const SLIDER = `<Skin width="420" height="64">
  <UiImage id="track" source="com_bar_track_png" scale9Grid="10,8,10,8" width="100%" height="24" verticalCenter="0"/>
  <UiImage id="thumb" source="com_img_thumb_png" verticalCenter="0"/>
</Skin>`;

class FilledBar extends Bar {
  fill = '';
}

function bar(colour: string, value: number, options: Partial<Bar> = {}) {
  return Object.assign(new FilledBar(), { fill: `com_bar_${colour}_png`, skinName: BAR, value, ...options });
}

function input(options: Partial<TextInput>) {
  const field = Object.assign(new UiImage('com_img_well_png'), { left: 0, right: 0, top: 0, bottom: 0, scale9Grid: '12,12,8,8' });
  const text = Object.assign(new TextInput(), { left: 14, right: 14, top: 0, bottom: 0 }, options);
  return [field, text];
}

export function show(page: Group) {
  const rows = column(page);
  section(rows, 'Bars are cut, not squeezed', 24, bar('blue', 70));
  section(rows, 'Empty, full, too full', 24, bar('green', 0, { width: 200 }),
    bar('amber', 100, { width: 200, x: 220 }), bar('red', 140, { width: 200, x: 440 }));
  const sliding = bar('amber', 0, { slideDuration: 400, labelFunction: (value) => `${value} %` });
  tween(sliding, { loop: true }).set({ value: 90 }).wait(1000).set({ value: 20 }).wait(1000);
  section(rows, 'Sliding to each new value', 24, sliding);

  const read = label('40', { size: 26, left: 450, verticalCenter: 0 });
  const slider = Object.assign(new HSlider(), { skinName: SLIDER, value: 40 });
  slider.on(CHANGE, () => (read.text = String(slider.value)));
  section(rows, 'A slider', 64, slider, read);

  section(rows, 'An input with a prompt', 56, ...input({ prompt: '点击输入文字' }));
  section(rows, 'Numbers only, in the middle', 56, ...input({ text: '123', allowed: '0-9', maxLength: 5, textAlign: 'center' }));
  section(rows, 'Several lines', 140, ...input({ text: '第一行\n第二行', multiline: true, top: 12 }));
}
