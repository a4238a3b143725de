import { expect, test } from 'vitest';
import { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { stage } from '../../engine/display/Stage.ts';
import { TOUCH_TAP } from '../../engine/events.ts';
import { tick } from '../../engine/testing.ts';
import { Label } from '../../engine/text/Label.ts';
import { Scene } from '../../ui/screen/Scene.ts';
import { startKit } from '../../ui/testing.ts';
import { freePlace, lossOf, partsSeen } from './freePlace.ts';

const SIZE = { width: 400, height: 100 };
const room = { left: 0, top: 0, right: 720, bottom: 1280 };

test('words lie near to what they are about, and over neither texts nor buttons nor what is hidden by a page', async () => {
  const screen = Object.assign(new Group(), { width: 720, height: 1280 });
  const text = (y: number) => Object.assign(new Label(), { text: '再招募 20 次必得传说英雄', size: 24, x: 200, y });
  const button = Object.assign(new Group(), { x: 200, y: 760, width: 300, height: 66 });
  button.on(TOUCH_TAP, () => undefined);
  const hidden = text(500);
  for (const part of [hidden, Object.assign(new Rect(), { width: 720, height: 1280 }), text(640), button]) screen.addChild(part);
  stage.addChild(screen);
  await tick();
  const parts = partsSeen(stage, []);
  expect(parts).toHaveLength(2);

  const about = { left: 260, top: 840, right: 460, bottom: 910 };
  // over the button, the text and the target itself
  for (const y of [730, 600, 850]) {
    const place = freePlace(parts, { size: SIZE, room, about, wished: [{ x: 160, y }] });
    const box = { left: place.x, top: place.y, right: place.x + SIZE.width, bottom: place.y + SIZE.height };
    expect([lossOf(parts, box), box.top >= about.bottom && box.top < about.bottom + 30]).toEqual([0, true]);
  }
  // what stands beside the target tells who or what it is
  const [label] = parts;
  expect(lossOf([label], label.box, { ...label.box, top: label.box.bottom + 20, bottom: label.box.bottom + 80 }))
    .toBeGreaterThan(lossOf([label], label.box, about));
  // where nothing is lost the wish holds
  expect(freePlace(parts, { size: SIZE, room, about, wished: [{ x: 300, y: 940 }] })).toEqual({ x: 300, y: 940 });
  screen.removeSelf();
});

test('what is seen lies where it is drawn, in whatever holds it', async () => {
  const list = Object.assign(new Group(), { width: 600, height: 600, left: 60, top: 200, scrollV: 90, scaleX: 0.5 });
  const row = Object.assign(new Group(), { x: 200, y: 300, width: 200, height: 100, anchorOffsetX: 50, rotation: 90 });
  row.on(TOUCH_TAP, () => undefined);
  list.addChild(row);
  stage.addChild(list);
  await tick();
  const [{ box }] = partsSeen(stage, []);
  const [from, to] = [row.toStage(0, 0), row.toStage(200, 100)];
  expect(Object.values(box).map(Math.round)).toEqual([to.x, from.y, from.x, to.y].map(Math.round));
  list.removeSelf();
});

test('on a tall phone what a scene shows stands where it does on others', async () => {
  await startKit();
  const scene = stage.addChild(Object.assign(new Scene(), { width: 720, source: 'bg_hangar_jpg' }));
  const boxes = [];
  for (const height of [1280, 1560]) {
    scene.height = height;
    await tick();
    boxes.push(partsSeen(stage, []).find(({ hidden }) => hidden === 4)!.box);
  }
  expect(boxes[1]).toEqual(boxes[0]);
  scene.removeSelf();
});
