import type { Recipe } from './Recipe.ts';
import { mark } from './marks.ts';
import { circle, clip, d, glow, gradient, group, mix, path, rect } from './svg.ts';

/** The layers that a legion's flag is put together from: a cloth on its rod, and the badge around its sign. */

const INK = '#17100b';
const GOLD = ['#ffe9a8', '#e0a32e', '#8a5a1c'];
const FOLDS = [
  '#000000/0.34', '#ffffff/0.1', '#000000/0.12', '#ffffff/0.16', '#000000/0.08', '#ffffff/0.08', '#000000/0.22', '#ffffff/0.06', '#000000/0.36',
];

/** A cloth that hangs from a golden rod and ends in a point; look=plain, band, cross, chevron in a second colour, `trim`. */
export function cloth(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#c22a20');
  const trim = recipe.colour('trim', '#e0a32e');
  const look = recipe.text('look', 'plain');
  const unit = width / 28;
  const [left, right, top, low] = [unit * 1.4, width - unit * 1.4, unit * 1.2, height - unit * 6];
  const shape = d`M${left} ${top}H${right}V${low}L${width / 2} ${height - 2}L${left} ${low}Z`;
  const inner = d`M${left + unit} ${top}H${right - unit}V${low - unit * 0.6}L${width / 2} ${height - 2 - unit * 1.25}L${left + unit} ${low - unit * 0.6}Z`;
  const middle = width / 2;
  const chevron = (y: number) =>
    path(d`M0 ${y}L${middle} ${y + unit * 5}L${width} ${y}V${y + unit * 2.6}L${middle} ${y + unit * 7.6}L0 ${y + unit * 2.6}Z`, { fill: trim });
  const patterns: Record<string, string> = {
    plain: '',
    band: rect(middle - unit * 4.4, 0, unit * 8.8, height, { fill: trim }),
    cross: rect(middle - unit * 1.8, 0, unit * 3.6, height, { fill: trim }) + rect(0, height * 0.36, width, unit * 3.6, { fill: trim }),
    chevron: chevron(height * 0.58) + chevron(height * 0.71),
  };
  if (!(look in patterns)) recipe.fault(`look=${look} is not one of ${Object.keys(patterns).join(', ')}`);
  const rod = unit * 1.1;
  return (
    path(shape, { fill: gradient(GOLD), line: INK, thick: 2 }) +
    clip(inner, rect(0, 0, width, height, { fill: gradient([mix(colour, '#ffffff', 0.12), colour, mix(colour, '#000000', 0.3)]) })
      + (patterns[look] ?? '') + rect(0, 0, width, height, { fill: gradient(FOLDS, true) })
      + rect(0, 0, width, unit * 3, { fill: gradient(['#000000/0.45', '#000000/0']) })) +
    rect(0, unit * 0.5, width, rod, { fill: gradient(GOLD), line: INK, thick: 1.6 }, rod / 2) +
    [rod * 0.8, width - rod * 0.8].map((x) => circle(x, unit * 0.5 + rod / 2, rod * 0.8, { fill: gradient(GOLD), line: INK, thick: 1.6 })).join('')
  );
}

/** A shield for the flag's sign; wings, a wreath and the like (an icon) lie behind it, as large as `scale` says. */
export function crest(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#27468c');
  const size = Math.min(width, height) * recipe.number('scale', 1);
  const [w, h] = [height * 0.66, height * 0.78];
  const shield = (grow: number) => {
    const [l, r, t, b] = [width / 2 - w / 2 - grow, width / 2 + w / 2 + grow, (height - h) / 2 - grow, (height + h) / 2 + grow * 1.2];
    return d`M${width / 2} ${t}L${r} ${t + h * 0.16}V${t + h * 0.62}L${width / 2} ${b}L${l} ${t + h * 0.62}V${t + h * 0.16}Z`;
  };
  const back = recipe.icon ? mark(recipe.icon, (width - size) / 2, (height - size) / 2, size, { colour: '#e0a32e', outline: 2 }) : '';
  return (
    back + path(shield(5), { fill: gradient(GOLD), line: INK, thick: 2 }) +
    path(shield(-2), { fill: gradient([mix(colour, '#ffffff', 0.2), colour, mix(colour, '#000000', 0.4)]), line: INK, thick: 1.6, lineAlpha: 0.6 }) +
    clip(shield(-3), group(d`translate(${width / 2} ${height * 0.3})`, circle(0, 0, w * 0.6, { fill: glow(['#ffffff/0.28', '#ffffff/0']) })))
  );
}
