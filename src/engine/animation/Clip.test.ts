import { expect, test } from 'vitest';
import { Clip, ClipData, ClipFactory, type ClipFile, SpriteSheet } from './Clip.ts';
import { CLIP_END, CLIP_LOOP, TOUCH_BEGIN } from '../events.ts';
import { own } from '../display/own.ts';
import { stage } from '../display/Stage.ts';
import { advance, lift, press, tick } from '../testing.ts';
import { now } from '../loop.ts';
import { Texture } from '../display/Texture.ts';

/** Ten frames a second; the label "act" is the last two of four. */
const file: ClipFile = {
  mc: { ani: { rate: 10, labels: { act: [2, 3] }, frames: [['a', 0, 0, 2], ['b', -10, 5, 2]] } },
  res: { a: [0, 0, 40, 20], b: [40, 0, 40, 20] },
};

function show(data = new ClipFactory(file, Texture.blank(80, 20)).clipData('ani')) {
  const clip = new Clip(data);
  const seen: string[] = [];
  for (const type of [CLIP_LOOP, CLIP_END]) clip.on(type, () => seen.push(type));
  stage.addChild(clip);
  return { clip, seen };
}

test('every round ends with a loop event, the last counted one also with the end', async () => {
  const { clip, seen } = show();
  clip.play(2);
  await advance(399);
  expect(seen).toEqual([]);
  await advance(2);
  expect(seen).toEqual([CLIP_LOOP]);
  await advance(400);
  expect([clip.isPlaying, seen]).toEqual([false, [CLIP_LOOP, CLIP_LOOP, CLIP_END]]);
});

test('a label plays its own frames, an unknown one all, and 0 times counts as once', async () => {
  const { clip, seen } = show();
  clip.playFrom('act', 0);
  await advance(201);
  expect(seen).toEqual([CLIP_LOOP, CLIP_END]);
  clip.playFrom('nonsense');
  await advance(201);
  expect(clip.isPlaying).toBe(true);
  await advance(200);
  expect(clip.isPlaying).toBe(false);
});

test('a clip off the stage stands still, one held up ends its counted rounds at once', async () => {
  const { clip, seen } = show();
  clip.play(3);
  await advance(100);
  clip.removeSelf();
  await advance(5000);
  expect(seen).toEqual([]);
  stage.addChild(clip);
  await tick(5000);
  expect(seen).toEqual([CLIP_LOOP, CLIP_LOOP, CLIP_LOOP, CLIP_END]);
});

test('a listener may play on, and an endless clip raises one event after a stall', async () => {
  const { clip, seen } = show();
  clip.once(CLIP_END, () => clip.play(-1));
  clip.play();
  await tick(5000);
  expect([clip.isPlaying, seen]).toEqual([true, [CLIP_LOOP, CLIP_END]]);
  await tick(5000);
  expect(seen).toHaveLength(3);
  clip.stop();
  await tick(5000);
  expect(seen).toHaveLength(3);
});

test('an endless clip shows a picture in each frame, also where the frames of a round add up to a hair less than its length', async () => {
  const { clip } = show(new ClipFactory({
    mc: { ani: { rate: 20, frames: Array.from({ length: 14 }, () => ['a', 0, 0, 1]) } }, res: file.res,
  }, Texture.blank(80, 20)).clipData('ani'));
  clip.play(-1);
  const start = now();
  const widths = new Set<number>();
  for (let i = 1; i <= 210; i++) {
    clip.advance(start + (i * 1000) / 30);
    widths.add(clip[own].view.getLocalBounds().width);
  }
  expect([...widths]).toEqual([40]);
});

test('a counted play without data ends on the next frame, since others wait for it', async () => {
  for (const data of [undefined, new ClipData()]) {
    const { clip, seen } = show(data);
    if (!data) clip.data = undefined;
    clip.play(3);
    expect(seen).toEqual([]);
    await tick();
    expect(seen).toEqual([CLIP_END]);
  }
});

test('the picture counts its clips on the stage, and can be replaced while they play', async () => {
  const old = Texture.blank(80, 20);
  const data = new ClipData(file.mc.ani, file.res, new SpriteSheet(old));
  const { clip } = show(data);
  expect([old.users, clip.width, clip.height]).toEqual([1, 50, 25]);
  clip.play(-1);
  const fresh = Texture.blank(80, 20);
  data.sheet = new SpriteSheet(fresh);
  old.destroy();
  await advance(200);
  expect([old.users, fresh.users, clip.isPlaying]).toEqual([0, 1, true]);
  clip.removeSelf();
  expect(fresh.users).toBe(0);
});

test('the rate comes with the data and may then be changed', async () => {
  const { clip, seen } = show();
  clip.frameRate *= 4;
  clip.play();
  await advance(101);
  expect(seen).toEqual([CLIP_LOOP, CLIP_END]);
});

test('it is touched where it is drawn, also left of its origin', async () => {
  const { clip } = show();
  Object.assign(clip, { x: 100, y: 100, touchEnabled: true, taps: 'shot' });
  const touched: number[] = [];
  clip.on(TOUCH_BEGIN, ({ stageX }) => touched.push(stageX));
  await advance(400);
  for (const [id, x] of [85, 95, 135, 145].entries()) {
    press({ x, y: 110 }, id);
    lift(id);
  }
  expect(touched).toEqual([95, 135]);
});

test('one picture turns about its middle, frame by frame', async () => {
  const wheel: ClipFile = { mc: { ani: { rate: 10, scale: 0.5, frames: [['a', -40, -20, 1], ['a', -40, -20, 1, 90]] } }, res: { a: [0, 0, 40, 20] } };
  const { clip } = show(new ClipFactory(wheel, Texture.blank(80, 20)).clipData('ani'));
  const edgesNow = () => {
    const { x, y, width, height } = clip[own].view.getLocalBounds();
    return [x, y, width, height].map(Math.round);
  };
  expect(edgesNow()).toEqual([-40, -20, 80, 40]);
  clip.play(-1);
  await advance(101);
  expect(edgesNow()).toEqual([-20, -40, 40, 80]);
});
