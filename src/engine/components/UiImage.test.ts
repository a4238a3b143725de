import { beforeEach, expect, test, vi } from 'vitest';
import { uiHooks } from '../hooks.ts';
import { own } from '../display/own.ts';
import { files } from '../resources/files.ts';
import { resources } from '../resources/resources.ts';
import { stage } from '../display/Stage.ts';
import { advance, picture, setFiles, tick, until } from '../testing.ts';
import { Texture } from '../display/Texture.ts';
import { UiImage } from './UiImage.ts';

beforeEach(() => {
  setFiles({ a: picture(40, 20), b: picture(60, 30) });
  resources.addResource('a_png', 'image', 'a');
  resources.addResource('b_png', 'image', 'b');
});

test('a picture is asked for on the stage, and one that comes too late is dropped', async () => {
  const fetchAsset = vi.spyOn(uiHooks, 'fetchAsset');
  const image = new UiImage('a_png');
  await tick();
  expect([fetchAsset.mock.calls.length, image.width]).toEqual([0, 0]);
  stage.addChild(image);
  image.source = 'b_png';
  image.source = 'b_png';
  await tick();
  expect(fetchAsset.mock.calls.map(([name]) => name)).toEqual(['a_png', 'b_png']);
  expect([image.width, image.height]).toEqual([60, 30]);
  image.source = undefined;
  expect([image.width, image.texture]).toEqual([0, undefined]);
  fetchAsset.mockRestore();
});

test('a picture that the line has lost comes when the line is back; one that does not exist is soon given up', async () => {
  const { read } = files;
  let isOnline = false;
  const asked: string[] = [];
  files.read = (address) => {
    asked.push(address);
    return isOnline || address === 'gone' ? read(address) : Promise.reject(new TypeError('offline'));
  };
  resources.addResource('gone_png', 'image', 'gone');
  const images = ['a_png', 'a_png', 'gone_png'].map((source) => stage.addChild(new UiImage(source)));
  await advance(20_000);
  expect(images[0].texture).toBeUndefined();
  // three times, one after the other, and again after 2, 4 and 8 s
  expect(asked.filter((address) => address === 'a').length).toBeLessThanOrEqual(12);
  isOnline = true;
  await advance(20_000);
  expect(images.map(({ width }) => width)).toEqual([40, 40, 0]);
  expect(asked.filter((address) => address === 'gone')).toHaveLength(3);
  const count = asked.length;
  await advance(300_000, 1000);
  expect(asked).toHaveLength(count);
});

test('a loaded picture has its size at once, also off the stage', async () => {
  await until(resources.load('a_png'));
  const image = Object.assign(new UiImage('a_png'), { width: 80 });
  expect([image.width, image.height]).toEqual([80, 20]);
});

test('a destroyed texture is drawn by nobody, and the same source brings it back', async () => {
  const image = stage.addChild(new UiImage('a_png'));
  await tick();
  const texture = image.texture!;
  expect(texture.users).toBe(1);
  resources.destroy('a_png');
  expect([texture.users, image.texture, image.width]).toEqual([0, undefined, 0]);
  image.source = 'a_png';
  await tick();
  expect(image.width).toBe(40);
  image.removeSelf();
  expect(image.texture!.users).toBe(0);
});

test('a texture that was destroyed off the stage is not drawn there again', async () => {
  const image = stage.addChild(new UiImage('a_png'));
  await tick();
  image.removeSelf();
  resources.destroy('a_png');
  stage.addChild(image);
  expect(image[own].view.renderable).toBe(false);
  for (let i = 0; i < 2; i++) await tick();
  expect([image[own].view.renderable, image.width]).toEqual([true, 40]);
});

test('a picture that was changed lives until the new one is painted', async () => {
  const [old, next] = [Texture.blank(10, 12), Texture.blank(20, 20)];
  const image = stage.addChild(new UiImage(old));
  await tick();
  image.source = next;
  expect([old.users, next.users]).toEqual([1, 1]);
  await tick();
  expect([old.users, next.users]).toEqual([0, 1]);
  image.source = old;
  next.destroy();
  expect(image[own].view.renderable).toBe(false);
  await tick();
  expect([image[own].view.renderable, image.width]).toEqual([true, 10]);
});

test('a texture given by hand shows without a fetch', async () => {
  const image = stage.addChild(new UiImage(Texture.blank(10, 12)));
  expect([image.width, image.texture!.users]).toEqual([10, 1]);
});

test('a picture that cuts others is not drawn itself, until it is free again', async () => {
  const image = stage.addChild(new UiImage(Texture.blank(10, 12)));
  const other = stage.addChild(new UiImage(Texture.blank(20, 20)));
  const isDrawn = async () => {
    await tick();
    return image[own].view.renderable;
  };
  other.mask = image;
  expect(await isDrawn()).toBe(false);
  other.mask = undefined;
  expect(await isDrawn()).toBe(true);
});
