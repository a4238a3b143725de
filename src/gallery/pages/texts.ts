import { FontLabel } from '../../engine/text/FontLabel.ts';
import type { Group } from '../../engine/components/Group.ts';
import { Label } from '../../engine/text/Label.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { LINK } from '../../engine/events.ts';
import { escapeMarkup, markup } from '../../engine/text/markup.ts';
import { column, label, section } from '../parts.ts';

const NOTICE = `指挥官 <font color='#53DC74'>北风</font> 在 <font color=#F7C65A size=28>边境要塞</font> 击败了
<font color='0xD8433B'>铁幕</font>，获得 <u>传说装备</u>。<br/><font color='#7FB6E0' href='event:jump#1001'><u>前往查看</u></font>`;

function flow(text: string, options: Partial<Label> = {}) {
  return Object.assign(label('', options), { textFlow: markup.parse(text) });
}

/** A text in a visible box, to show where it lies. */
function boxed(textAlign: Label['textAlign'], verticalAlign: Label['verticalAlign']) {
  const text = label('左右\n上下对齐', { textAlign, verticalAlign, width: 200, height: 90, lineSpacing: 4 });
  return [Object.assign(new Rect(), { width: 200, height: 90, fillColor: 0x0e1820, fillAlpha: 0.7 }), text];
}

export function show(page: Group) {
  const rows = column(page);
  const styles = section(rows, 'Sizes and styles', 44,
    label('标题 32', { size: 32 }), label('正文 22'), label('小字 18', { size: 18 }), label('粗体', { bold: true }),
    label('下划线', { underline: true }), label('-1474', { size: 32, textColor: 0xffd23c, stroke: 4, strokeColor: 0x4a0d0d }));
  styles.layout = new HorizontalLayout({ gap: 20, alignV: 'middle' });

  const tapped = label('', { right: 0, bottom: 0, textColor: 0x7fd36a });
  const notice = flow(NOTICE, { width: 560, lineSpacing: 6 });
  notice.on(LINK, ({ data }) => (tapped.text = data));
  section(rows, 'Markup in colours, with a link (tap it)', 150, notice, tapped);

  section(rows, 'What players write stays text', 34, flow(`<font color=#F7C65A>玩家</font>：${escapeMarkup('<font size=99>大&小</font>')}`));

  const boxes = section(rows, 'Aligned in a box', 90);
  (['left', 'center', 'right'] as const).forEach((align, i) => {
    for (const part of boxed(align, (['top', 'middle', 'bottom'] as const)[i])) boxes.addChild(part).left = i * 224;
  });

  section(rows, 'Wraps where its width ends, and keeps words whole', 100,
    label('现代军事策略：集结你的部队，穿越战火纷飞的前线，夺取要塞。Commanders advance at dawn, 每一步都算数。', { width: 420, lineSpacing: 4 }));

  const digits = Object.assign(new FontLabel(), { font: 'zjm_fonts_zll_fnt', text: '128400' });
  const spaced = Object.assign(new FontLabel(), { font: 'zjm_fonts_zll_fnt', text: '0123456789', letterSpacing: 6, left: 260 });
  section(rows, 'A font made of pictures', 60, digits, spaced);
}
