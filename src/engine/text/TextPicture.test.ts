import { expect, test } from 'vitest';
import { forgetTexts, TextPicture } from './TextPicture.ts';

test('a text longer than any picture may be is drawn coarser, at its full size', () => {
  const picture = new TextPicture();
  for (const [width, height] of [[100, 40], [600, 9000], [9000, 40]] as const) {
    picture.draw(`${width} ${height}`, width, height, 3, () => {});
    const { source, width: shownWidth, height: shownHeight } = picture.texture;
    expect(Math.max(source.pixelWidth, source.pixelHeight)).toBeLessThanOrEqual(4096);
    expect([shownWidth, shownHeight]).toEqual([width, height]);
  }
  picture.giveBack();
});

test('a text is painted once for all that show it, and again only when pictures have become old', () => {
  const painted: string[] = [];
  const show = (picture: TextPicture, look: string) => picture.draw(look, 100, 40, 1, () => painted.push(look));
  const [one, other] = [new TextPicture(), new TextPicture()];
  show(one, 'Attack');
  show(other, 'Attack');
  expect(painted).toEqual(['Attack']);

  // what one label goes on to say doesn't appear on the other
  const { texture } = other;
  show(one, 'Defence');
  expect(one.texture).not.toBe(texture);
  expect(other.texture).toBe(texture);

  // a window that opens again finds its texts
  other.giveBack();
  show(other, 'Attack');
  expect(painted).toEqual(['Attack', 'Defence']);

  // other fonts: who still shows the old picture doesn't hand it to others
  forgetTexts();
  show(one, 'Attack');
  expect(painted).toEqual(['Attack', 'Defence', 'Attack']);
  expect(one.texture).not.toBe(texture);
  one.giveBack();
  other.giveBack();
});
