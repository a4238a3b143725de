import { Container } from '../../engine/Container.ts';
import { ColorMatrixFilter } from '../../engine/filters.ts';
import type { Group } from '../../engine/Group.ts';
import { HorizontalLayout } from '../../engine/layouts.ts';
import { Rect } from '../../engine/Rect.ts';
import { Shape } from '../../engine/Shape.ts';
import { UiImage } from '../../engine/UiImage.ts';
import { column, section } from '../parts.ts';

const GREY = new ColorMatrixFilter([
  0.3, 0.6, 0.1, 0, 0,
  0.3, 0.6, 0.1, 0, 0,
  0.3, 0.6, 0.1, 0, 0,
  0, 0, 0, 1, 0,
]);

const item = (quality: number, options: Partial<UiImage> = {}) =>
  Object.assign(new UiImage(`zjm_img_pzk${quality}_png`), { width: 96, height: 96 }, options);

/** A picture cut by the form that `draw` makes. */
function masked(draw: (mask: Shape) => void) {
  const group = new Container();
  const picture = item(5);
  const mask = new Shape();
  mask.fill(0);
  draw(mask);
  picture.mask = mask;
  group.addChild(picture);
  group.addChild(mask);
  return group;
}

export function show(page: Group) {
  const rows = column(page);
  const grey = section(rows, 'Grey, and as it was', 96, item(5, { filters: [GREY] }), item(5), item(3, { filters: [GREY] }), item(3));
  grey.layout = new HorizontalLayout({ gap: 16 });

  section(rows, 'Normal and additive on the same ground', 130,
    Object.assign(new Rect(), { width: 672, height: 130, fillColor: 0x2c5f86 }),
    item(5, { left: 20, verticalCenter: 0 }), item(5, { left: 140, verticalCenter: 0, blendMode: 'add' }),
    item(2, { left: 280, verticalCenter: 0, alpha: 0.5 }), item(2, { left: 400, verticalCenter: 0, alpha: 0.5, blendMode: 'add' }));

  const masks = section(rows, 'Masks: a circle, a slice, a rounded box', 100,
    masked((mask) => mask.circle(48, 48, 40)),
    masked((mask) => {
      mask.moveTo(48, 48);
      mask.arc(48, 48, 60, -90, 150);
      mask.lineTo(48, 48);
    }),
    masked((mask) => mask.roundRect(8, 20, 80, 56, 20)));
  masks.layout = new HorizontalLayout({ gap: 16 });

  section(rows, 'Shapes and rectangles', 130, shapes(),
    Object.assign(new Rect(), { x: 420, width: 110, height: 110, corner: 30, fillColor: 0x5fae57 }),
    Object.assign(new Rect(), { x: 550, width: 110, height: 110, fillColor: 0xd8433b, fillAlpha: 0.5 }));
}

function shapes() {
  const shape = new Shape();
  shape.line(4, 0xf7c65a);
  shape.fill(0x2c5f86, 0.8);
  shape.circle(55, 55, 50);
  shape.roundRect(130, 5, 100, 100, 16);
  shape.endFill();
  shape.moveTo(260, 5);
  shape.lineTo(360, 105);
  shape.arc(310, 55, 40, 180, 0);
  return shape;
}
