/*
 * Shows what the engine draws without the interface kit: a colour filter, blend modes, masks and
 * vector shapes, with unchanged pictures beside changed ones for comparison. Small helpers build
 * the display objects, and show arranges them in captioned rows. It waits for nothing, so all rows
 * are built in one go.
 */
import { Container } from '../../engine/display/Container.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { ColorMatrixFilter } from '../../engine/display/filters.ts';
import type { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { Shape } from '../../engine/display/Shape.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { column, section } from '../parts.ts';

/**
 * Each row makes one output channel from red, green, blue, alpha and an offset. The three colour
 * rows are equal and their weights add up to 1, so white stays white and pure red becomes 0.3 in
 * each channel. The last row leaves alpha as it is.
 */
const GREY = new ColorMatrixFilter([
  0.3, 0.6, 0.1, 0, 0,
  0.3, 0.6, 0.1, 0, 0,
  0.3, 0.6, 0.1, 0, 0,
  0, 0, 0, 1, 0,
]);

const item = (quality: number, options: Partial<UiImage> = {}) =>
  Object.assign(new UiImage(`zjm_img_pzk${quality}_png`), { width: 96, height: 96 }, options);

/** A picture cut by another object. */
function masked(mask: DisplayObject) {
  // Picture and mask are children of the same group and so share its coordinates: a circle around
  // 48, 48 lies in the middle of the 96 by 96 picture.
  const group = new Container();
  const picture = item(5);
  picture.mask = mask;
  group.addChild(picture);
  group.addChild(mask);
  return group;
}

function form(draw: (form: Shape) => void) {
  const shape = new Shape();
  // The fill begins before the callback runs, so a callback only has to give the outline.
  shape.fill(0);
  draw(shape);
  return shape;
}

function several(...parts: DisplayObject[]) {
  const group = new Container();
  for (const part of parts) group.addChild(part);
  return group;
}

const symbol = (size: number) => Object.assign(new UiImage('com_img_lock_png'), { width: size, height: size });
/**
 * Boxes at 0, 0 and at 40, 40 overlap in a square of 10, so the mask made of both has a part that
 * is covered twice.
 */
const box = (x: number, y: number) => Object.assign(new Rect(), { x, y, width: 50, height: 50 });

export function show(page: Group) {
  const rows = column(page);
  // Grey and plain pictures alternate, so a filter that stayed on for the next picture would show.
  const grey = section(rows, 'Grey, and as it was', 96, item(5, { filters: [GREY] }), item(5), item(3, { filters: [GREY] }), item(3));
  grey.layout = new HorizontalLayout({ gap: 16 });

  section(rows, 'Normal and additive on the same ground', 130,
    Object.assign(new Rect(), { width: 672, height: 130, fillColor: 0x2c5f86 }),
    item(5, { left: 20, verticalCenter: 0 }), item(5, { left: 140, verticalCenter: 0, blendMode: 'add' }),
    item(2, { left: 280, verticalCenter: 0, alpha: 0.5 }), item(2, { left: 400, verticalCenter: 0, alpha: 0.5, blendMode: 'add' }));

  const masks = section(rows, 'Masks: a circle, a slice, a turned box, a picture, two boxes, a picture and a box', 100,
    masked(form((mask) => mask.circle(48, 48, 40))),
    masked(form((mask) => {
      mask.moveTo(48, 48);
      // From -90 to 150 degrees is a slice of 240. The radius of 60 reaches past the picture's
      // sides, 48 from the centre, but not into its corners, about 68 away.
      mask.arc(48, 48, 60, -90, 150);
      mask.lineTo(48, 48);
    })),
    masked(Object.assign(new Rect(), { width: 80, height: 56, corner: 20, x: 20, y: 4, rotation: 20 })),
    masked(symbol(96)),
    masked(several(box(0, 0), box(40, 40))),
    masked(several(symbol(60), box(46, 46))));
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
  // What follows is drawn as a line only, since the fill has ended.
  shape.endFill();
  shape.moveTo(260, 5);
  shape.lineTo(360, 105);
  shape.arc(310, 55, 40, 180, 0);
  return shape;
}
