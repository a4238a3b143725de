import { expect, test } from 'vitest';
import { TextPicture } from './TextPicture.ts';

test('a text longer than any picture may be is drawn coarser, at its full size', () => {
  const picture = new TextPicture();
  for (const [width, height] of [[100, 40], [600, 9000], [9000, 40]] as const) {
    picture.draw(width, height, 3, () => {});
    const { source, width: shownWidth, height: shownHeight } = picture.texture;
    expect(Math.max(source.pixelWidth, source.pixelHeight)).toBeLessThanOrEqual(4096);
    expect([shownWidth, shownHeight]).toEqual([width, height]);
  }
  picture.giveBack();
});
