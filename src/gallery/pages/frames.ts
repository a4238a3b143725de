import type { Box } from '../../engine/display/Texture.ts';
import type { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { column, section } from '../parts.ts';

const CORNERS: Box = { x: 24, y: 24, width: 16, height: 16 };

function frame(source: string, width: number, height: number, scale9Grid?: Box) {
  return Object.assign(new UiImage(source), { width, height, scale9Grid });
}

export function show(page: Group) {
  const rows = column(page);
  const panels = section(rows, 'One panel of 64 x 64 at several sizes: the corners keep theirs', 300,
    ...[[64, 64], [120, 300], [220, 180], [180, 80]].map(([width, height]) =>
      frame('com_bg_panel_png', width, height, CORNERS)));
  panels.layout = new HorizontalLayout({ gap: 20 });

  const states = ['', '_light', '_dark', '_ready', '_own', '_bronze'].map((look) => frame(`com_bg_panel${look}_png`, 100, 84, CORNERS));
  section(rows, 'Plain, card, done, ready, own, bronze', 84, ...states).layout = new HorizontalLayout({ gap: 12 });

  const plates = [
    frame('com_img_title_png', 170, 64, { x: 8, y: 8, width: 90, height: 48 }),
    frame('com_img_honour_png', 130, 30, { x: 16, y: 10, width: 60, height: 10 }),
    frame('com_img_taken_png', 158, 96), frame('com_img_soldout_png', 158, 96),
  ];
  section(rows, 'Title, honour, stamps', 96, ...plates).layout = new HorizontalLayout({ gap: 12 });

  section(rows, 'A panel without a grid is stretched', 100, frame('com_bg_panel_png', 400, 100));

  const items = section(rows, 'Seven qualities', 96,
    ...[1, 2, 3, 4, 5, 6, 7].map((quality) => frame(`zjm_img_pzk${quality}_png`, 84, 84)));
  items.layout = new HorizontalLayout({ gap: 12 });

  const cut = section(rows, 'Filled to its box, and cut at it', 76,
    frame('com_btn_yellow_png', 100, 76), Object.assign(frame('com_btn_yellow_png', 100, 76), { fill: 'clip' }));
  cut.layout = new HorizontalLayout({ gap: 24 });
}
