import { BatchTextureArray, TextureSource } from 'pixi.js';
import { expect, test } from 'vitest';
import { forgetDrawnTextures } from './batchTextures.ts';

test('a batch that draws new textures for hours remembers few of them', () => {
  forgetDrawnTextures();
  const batch = new BatchTextureArray();
  for (let frame = 0; frame < 5000; frame++) {
    const source = new TextureSource();
    batch.ids[source.uid] = batch.count;
    batch.textures[batch.count++] = source;
    batch.clear();
    expect(batch.ids[source.uid] ?? null).toBeNull();
  }
  expect(Object.keys(batch.ids).length).toBeLessThan(2500);
});
