/*
 * Plays rising tips on a gallery page, once by itself on opening and again from two buttons, with
 * the kit awaited before a button or a tip is made.
 */
import type { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { after } from '../../engine/loop.ts';
import { Button } from '../../framework/widgets/Button.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { startKit } from '../kit.ts';
import { column, section } from '../parts.ts';

const TIPS = ['资源不足', '通关第 3 章后开放', '这是一条很长的提示：军团战将在今晚八点准时打响，请提前部署队伍'];

function button(label: string, onclick: () => void) {
  return Object.assign(new Button(), { skinName: 'skins.ButtonYellowSkin', label, width: 200, onclick });
}

export async function show(page: Group) {
  await startKit();
  // The three tips start at 0, 150 and 300 ms, so that they follow one another instead of starting
  // together.
  const burst = () => TIPS.forEach((text, i) => after(i * 150, () => ToastUtils.showTipsDownToUp(text)));
  const coloured = () => ToastUtils.showTipsDownToUp("获得 <font color='#F39C36'>破晓</font> ×1", true);
  // section answers the field and not the caption, so the layout set next places only the buttons.
  const row = section(column(page), 'Tips rise in the middle of the screen', 66, button('三条', burst), button('彩色', coloured));
  row.layout = new HorizontalLayout({ gap: 24 });
  burst();
  // 450 is the next step of 150 ms after the three tips of the burst.
  after(450, coloured);
}
