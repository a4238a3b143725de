import { expect, test } from 'vitest';
import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { ShaderFilter } from '../engine/display/filters.ts';
import { advance } from '../engine/testing.ts';
import { UiImage } from '../engine/components/UiImage.ts';
import { HorizontalScroll, type IEffect, Scroll, SpecialEffects, WaterEffect } from './SpecialEffects.ts';

test.each<[new (target: DisplayObject) => IEffect, number, number, number, number]>([
  [HorizontalScroll, 0, 999, 0.01, 0],
  [Scroll, 0, 999, 0.01, 0],
  [WaterEffect, 1, 10, 0.0025, 1],
])('%o begins at %d and, at %d, again', async (type, start, end, step, again) => {
  const effect = SpecialEffects.createEffects(new UiImage(), type);
  effect.start(20);
  await advance(20);
  expect(effect.uniform!.time).toBe(start + step);
  effect.uniform!.time = end - step;
  await advance(20);
  expect(effect.uniform!.time).toBe(again);
});

test('a scroll that was stopped goes on from there; started twice, it keeps its pace', async () => {
  const effect = SpecialEffects.createEffects(new UiImage(), Scroll);
  effect.start(20);
  await advance(10);
  effect.start(20);
  await advance(10);
  effect.stop();
  await advance(100);
  expect(effect.uniform!.time).toBe(0.01);
  effect.start(20);
  await advance(20);
  expect(effect.uniform!.time).toBe(0.02);
});

test('the filter follows the speed, and goes with the effect', async () => {
  const image = new UiImage();
  const effect = SpecialEffects.createEffects(image, HorizontalScroll);
  const [filter] = image.filters as ShaderFilter[];
  effect.speed = -0.618;
  expect(filter.uniforms.speed).toBe(-0.618);
  effect.start(20);
  expect(effect.isRunning).toBe(true);
  effect.dispose();
  await advance(100);
  expect([image.filters, effect.isRunning]).toEqual([undefined, false]);
});
