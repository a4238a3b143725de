import { isPhoto } from './icons.ts';
import type { Recipe } from './Recipe.ts';
import { mark } from './marks.ts';
import { circle, clip, cutBox, d, ellipse, glow, gradient, mix, path, rect, text } from './svg.ts';

/** Pictures made of icons and words. */

const INK = '#17100b';
const CREAM = '#fff3d6';
const STEEL = ['#3d4753', '#222a33'];

/** An icon with a dark outline; with a colour it is of that alone. */
export function symbol(recipe: Recipe) {
  const { width, height } = recipe;
  const margin = recipe.number('margin', 3);
  const size = Math.min(width, height) - margin * 2;
  const shadow = { fill: glow(['#000000/0.55', '#000000/0']) };
  const colour = recipe.colour('colour', 'symbol');
  return (
    (recipe.flag('shadow') ? ellipse(width / 2, height * 0.8, width / 2, height * 0.16, shadow) : '') +
    mark(recipe.icon, (width - size) / 2, (height - size) / 2, size, {
      colour,
      plain: !recipe.flag('parts'),
      outline: recipe.flag('outline', true) ? recipe.number('line', Math.max(1, size / 44)) : 0,
      mirrored: recipe.flag('mirror'),
      rotation: recipe.number('turn', 0),
    })
  );
}

/** An item's symbol, to lie on a frame. */
export function item(recipe: Recipe) {
  const { width, height } = recipe;
  // only its photo has trim
  recipe.text('trim');
  const size = Math.min(width, height) * recipe.number('scale', 0.74);
  return mark(recipe.icon, (width - size) / 2, (height - size) / 2, size, {
    colour: recipe.colour('colour', 'symbol'), mirrored: recipe.flag('mirror'),
  });
}

/** A head or figure on a lit backdrop: heroes, commanders, bosses. */
export function portrait(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'steel');
  const size = Math.min(width, height) * recipe.number('scale', 0.84);
  const back = { fill: gradient([mix(colour, INK, 0.78), mix(colour, INK, 0.5)]) };
  const halo = glow([`${mix(colour, '#ffe0a0', 0.45)}/0.55`, `${colour}/0`]);
  return (
    (recipe.flag('back', true) ? rect(0, 0, width, height, back) : '') +
    ellipse(width / 2, height * 0.5, width * 0.5, height * 0.46, { fill: halo }) +
    mark(recipe.icon, (width - size) / 2, height - size * 0.98, size, {
      colour: mix(colour, '#fff3d6', 0.4), mirrored: recipe.flag('mirror'),
    })
  );
}

/** A round button with an icon, and words under it. */
export function disc(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#3d4753');
  const words = recipe.text('text');
  const head = recipe.number('head', 0);
  const radius = Math.min(width, height - head) / 2 - 3;
  const [x, y] = [width / 2, head + (words ? radius + 3 : (height - head) / 2)];
  const fill = gradient([mix(colour, '#ffffff', 0.1), mix(colour, INK, 0.55)]);
  const size = radius * recipe.number('scale', 1.2);
  const top = y - size / 2 - (words ? radius * 0.08 : 0);
  const style = { size: recipe.number('size', 20), fill: CREAM, outline: INK };
  return (
    circle(x, y, radius + 1, { fill: INK }) +
    circle(x, y, radius - 2.2, { fill, line: '#b07f3c', thick: 2.6 }) +
    circle(x, y, radius - 4.6, { line: INK, lineAlpha: 0.55, thick: 1.6 }) +
    mark(recipe.icon, x - size / 2, top, size, { plain: true, colour: CREAM, rotation: recipe.number('turn', 0) }) +
    (words ? text(words, width / 2, height - 13, style) : '')
  );
}

/** A square entrance: icon above words on a small panel with cut corners; `on=yes`: the chosen one. */
export function tile(recipe: Recipe) {
  const { width, height } = recipe;
  const isOn = recipe.flag('on');
  const tint = recipe.text('colour') ? recipe.colour('colour', 'steel') : undefined;
  const words = recipe.text('text');
  const colours = isOn ? ['#ffd45f', '#df7f14'] : tint ? [mix(tint, INK, 0.3), mix(tint, INK, 0.65)] : STEEL;
  const size = Math.min(width, height) * (isPhoto(recipe.icon) ? 0.86 : words ? 0.68 : 0.76);
  const top = words ? (height * 0.72 - size) / 2 + height * 0.03 : (height - size) / 2;
  const style = { size: recipe.number('size', 20), fill: CREAM, outline: INK };
  return (
    path(cutBox(0, 0, width, height, 11), { fill: INK }) +
    path(cutBox(2.5, 2.5, width - 5, height - 5, 10), { fill: gradient(colours) }) +
    path(d`M4 ${height - 6}V13L13 4H${width - 4}`, { line: isOn ? '#fff0bd' : '#8f9ca9', thick: 1.8, lineAlpha: 0.9 }) +
    mark(recipe.icon, (width - size) / 2, top, size, { colour: isOn ? '#f7e7c4' : '#e2cfa4' }) +
    (words ? text(words, width / 2, height * 0.83, style) : '')
  );
}

const SKILL_COLOURS = ['#e08a2c', '#3f8fd6', '#d8433b', '#5fae57', '#9a5fd0'];
/** The icon of a skill: solid on a dark, lit field that fits into the frame of an item. */
export function skill(recipe: Recipe) {
  const { width, height } = recipe;
  const turn = [...recipe.name].reduce((sum, letter) => sum + letter.charCodeAt(0), 0);
  const colour = recipe.colour('colour', SKILL_COLOURS[turn % SKILL_COLOURS.length]);
  const size = Math.min(width, height) * 0.76;
  const halo = glow([`${mix(colour, '#ffe0a0', 0.3)}/0.6`, `${colour}/0`]);
  const field = cutBox(0, 0, width, height, width * 0.11);
  return (
    path(field, { fill: gradient([mix(colour, INK, 0.72), mix(colour, INK, 0.5)]) }) +
    clip(field, ellipse(width / 2, height * 0.62, width * 0.5, height * 0.46, { fill: halo })) +
    mark(recipe.icon, (width - size) / 2, (height - size) / 2, size)
  );
}

/** A small coloured plate with a word: hot, new, done. */
export function tag(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'q6');
  const outline = mix(colour, '#000000', 0.6);
  const slant = Math.min(8, height * 0.25);
  const box = d`M${slant + 1} 1H${width - 1}L${width - slant - 1} ${height - 1}H1Z`;
  const words = recipe.text('text');
  const room = ((width - slant * 2 - 4) / Math.max(1, [...words].length)) * 0.98;
  const size = recipe.number('size', Math.min(height * 0.58, room));
  return (
    path(box, { fill: gradient([mix(colour, '#ffffff', 0.22), mix(colour, '#000000', 0.2)]), line: outline }) +
    path(d`M${slant + 3} 3H${width - 4}`, { line: '#ffffff', lineAlpha: 0.45, thick: 1.5 }) +
    text(words, width / 2, height / 2, { size, fill: '#ffffff', outline, outlineWidth: 1 })
  );
}
