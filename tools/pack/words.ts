import type { Words } from '../../src/engine/resources/resources.ts';
import type { Recipe } from './Recipe.ts';
import { FOOT, gradient, mix, short, text } from './svg.ts';

/** Room for the outline. */
const MARGIN = 5;

/** Words as a picture: a gradient with a dark outline; plain=yes has no gradient. */
export const words = (recipe: Recipe) => drawWords(wordsOf(recipe));

export function drawWords({ size, colours, outline, thick, lines }: Words) {
  const style = { size, outline, outlineWidth: thick };
  return lines.map(([line, x, y]) => text(line, x, y - size * FOOT, { ...style, fill: colours.length > 1 ? gradient(colours) : colours[0] })).join('');
}

/** The same for the client, which writes them itself. */
export function wordsOf(recipe: Recipe): Words {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const lines = recipe.text('text').split('|');
  if (!lines[0]) recipe.fault('a picture of words needs text=...');
  const longest = Math.max(1, ...lines.map(letterWidths));
  const size = recipe.number('size', Math.min((height / lines.length) * 0.74, (width - MARGIN * 2) / longest));
  const isLeft = recipe.text('align') === 'left';
  return {
    width, height, size: short(size),
    colours: recipe.flag('plain') ? [colour] : [mix(colour, '#ffffff', 0.75), colour, mix(colour, '#d84a00', 0.35)],
    outline: recipe.colour('outline', '#3a1d06'),
    thick: short(Math.max(1.5, size / 14)),
    lines: lines.map((line, index) =>
      [line, short(isLeft ? MARGIN + (letterWidths(line) * size) / 2 : width / 2), short(height * ((index + 0.5) / lines.length) + size * FOOT)]),
  };
}

/** Width of a line in heights of its letters. */
function letterWidths(line: string) {
  return [...line].reduce((sum, letter) => sum + (letter.charCodeAt(0) < 256 ? 0.6 : 1), 0);
}
