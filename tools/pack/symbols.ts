import type { Recipe } from './Recipe.ts';
import { circle, cutBox, d, ellipse, glow, gradient, hatch, icon, mix, path, rect, text } from './svg.ts';

/** Pictures made of icons and words. */

const INK = '#0c141b';

/** An icon in one colour, shaded a little, with a dark outline. */
export function symbol(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'symbol');
  const margin = recipe.number('margin', 3);
  const size = Math.min(width, height) - margin * 2;
  const shadow = { fill: glow(['#000000/0.55', '#000000/0']) };
  return (
    (recipe.flag('shadow') ? ellipse(width / 2, height * 0.8, width / 2, height * 0.16, shadow) : '') +
    icon(recipe.icon, (width - size) / 2, (height - size) / 2, size, {
      fill: gradient([mix(colour, '#ffffff', 0.25), mix(colour, '#000000', 0.12)]),
      outline: recipe.flag('outline', true) ? INK : undefined,
      outlineWidth: recipe.number('line', Math.max(1, size / 40)),
      mirrored: recipe.flag('mirror'),
      rotation: recipe.number('turn', 0),
    })
  );
}

/** An item's symbol with a faint shadow, to lie on a frame. */
export function item(recipe: Recipe) {
  const { width, height } = recipe;
  const size = Math.min(width, height) * recipe.number('scale', 0.72);
  const colour = recipe.colour('colour', 'symbol');
  const fill = gradient([mix(colour, '#ffffff', 0.3), mix(colour, '#1d2d3a', 0.18)]);
  const mirrored = recipe.flag('mirror');
  const [x, y] = [(width - size) / 2, (height - size) / 2];
  return (
    icon(recipe.icon, x + size * 0.025, y + size * 0.035, size, { fill: '#000000', alpha: 0.35, mirrored }) +
    icon(recipe.icon, x, y, size, { fill, mirrored })
  );
}

/** A head or figure on a lit backdrop: heroes, commanders, bosses. */
export function portrait(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'steel');
  const size = Math.min(width, height) * recipe.number('scale', 0.84);
  const box = d`M0 0H${width}V${height}H0Z`;
  const back = { fill: gradient([mix(colour, '#16232e', 0.72), mix(colour, '#16232e', 0.35)]) };
  const halo = glow([`${mix(colour, '#ffffff', 0.45)}/0.55`, `${colour}/0`]);
  return (
    (recipe.flag('back', true) ? path(box, back) + hatch(box, width, height, '#000000', 0.1, 9) : '') +
    ellipse(width / 2, height * 0.45, width * 0.5, height * 0.42, { fill: halo }) +
    icon(recipe.icon, (width - size) / 2, height - size * 0.98, size, {
      fill: gradient(['#f3f7fa', mix(colour, '#dfe8ee', 0.55), mix(colour, '#20303c', 0.35)]),
      outline: '#101b24',
      outlineWidth: Math.max(1, size / 70),
      mirrored: recipe.flag('mirror'),
    })
  );
}

/** A round button with an icon, and words under it. */
export function disc(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#3b566a');
  const words = recipe.text('text');
  const head = recipe.number('head', 0);
  const radius = Math.min(width, height - head) / 2 - 3;
  const [x, y] = [width / 2, head + (words ? radius + 3 : (height - head) / 2)];
  const fill = gradient([mix(colour, '#ffffff', 0.18), mix(colour, INK, 0.5)]);
  const size = radius * recipe.number('scale', 1.22);
  const top = y - size / 2 - (words ? radius * 0.08 : 0);
  const style = { size: recipe.number('size', 20), fill: '#ffffff', outline: INK };
  return (
    circle(x, y, radius, { fill, line: INK, thick: 5 }) +
    circle(x, y, radius - 0.5, { line: mix(colour, '#dfe8ee', 0.55), thick: 2.5 }) +
    icon(recipe.icon, x - size / 2, top, size, {
      fill: '#f2f7fa', outline: INK, outlineWidth: 1, rotation: recipe.number('turn', 0),
    }) +
    (words ? text(words, width / 2, height - 13, style) : '')
  );
}

/** A square entrance: icon above words on a small panel with cut corners; `on=yes`: the chosen one. */
export function tile(recipe: Recipe) {
  const { width, height } = recipe;
  const isOn = recipe.flag('on');
  const colour = recipe.colour('colour', isOn ? 'amber' : 'steel');
  const words = recipe.text('text');
  const box = cutBox(2, 2, width - 4, height - 4, 10);
  const colours = isOn ? ['#f7c65a', '#c9781f'] : [mix(colour, '#2f4455', 0.6), mix(colour, '#101b24', 0.85)];
  const size = Math.min(width, height) * (words ? 0.58 : 0.74);
  const top = words ? height * 0.1 : (height - size) / 2;
  const ink = isOn ? { fill: '#3a2106' } : { fill: '#dfe8ee', outline: INK };
  return (
    path(box, { fill: gradient(colours) }) +
    (isOn ? '' : hatch(box, width, height)) +
    path(box, { line: mix(colour, '#dfe8ee', 0.25) }) +
    icon(recipe.icon, (width - size) / 2, top, size, { ...ink, outlineWidth: 1.5 }) +
    (words ? text(words, width / 2, height * 0.83, { size: recipe.number('size', 20), ...ink }) : '')
  );
}

const SKILL_COLOURS = ['#e08a2c', '#3f8fd6', '#d8433b', '#5fae57', '#9a5fd0'];
/** The icon of a skill: bright on a dark, lit field. */
export function skill(recipe: Recipe) {
  const { width, height } = recipe;
  const turn = [...recipe.name].reduce((sum, letter) => sum + letter.charCodeAt(0), 0);
  const colour = recipe.colour('colour', SKILL_COLOURS[turn % SKILL_COLOURS.length]);
  const size = Math.min(width, height) * 0.78;
  const halo = glow([`${mix(colour, '#ffffff', 0.3)}/0.8`, `${colour}/0`]);
  return (
    rect(0, 0, width, height, { fill: gradient([mix(colour, INK, 0.45), mix(colour, INK, 0.85)]) }) +
    circle(width / 2, height / 2, width * 0.5, { fill: halo }) +
    icon(recipe.icon, (width - size) / 2, (height - size) / 2, size, {
      fill: gradient(['#ffffff', mix(colour, '#ffffff', 0.55)]),
      outline: mix(colour, INK, 0.8),
    })
  );
}

/** A crate under its parachute. */
export function parcel(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'q5');
  const [middle, rim, box] = [width / 2, height * 0.4, width * 0.4];
  const crate = height - box - 4;
  // the rim hangs in three bows between four ropes
  const [a, b, c, e] = [4, width * 0.33, width * 0.67, width - 4];
  const ropes = [a, b, c, e].map((x) => d`M${x} ${rim}L${middle} ${crate + 4}`).join('');
  const bow = (from: number, to: number) => d`Q${(from + to) / 2} ${rim - 12} ${to} ${rim}`;
  const cup = d`M${a} ${rim}Q${a} 4 ${middle} 4T${e} ${rim}` + bow(e, c) + bow(c, b) + bow(b, a);
  const seam = d`M${b} ${rim}Q${width * 0.36} 20 ${middle} 5Q${width * 0.64} 20 ${c} ${rim}`;
  const star = { fill: '#fff0c4', outline: '#4a2a08', outlineWidth: 1.5 };
  const cloth = gradient([mix(colour, '#ffffff', 0.4), mix(colour, '#000000', 0.25)]);
  return (
    path(ropes, { line: '#dfe8ee', thick: 1.5 }) +
    path(`${cup}Z`, { fill: cloth, line: '#14170f', thick: 3, round: true }) +
    path(seam, { line: '#14170f' }) +
    rect(middle - box / 2, crate, box, box, { fill: gradient(['#c9a468', '#7a5526']), line: '#14170f', thick: 3 }) +
    icon('star-medal', middle - box * 0.33, crate + box * 0.17, box * 0.66, star)
  );
}

/** A small coloured plate with a word: hot, new, done. */
export function tag(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'lack');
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

/** Words as a picture: a gradient with a dark outline; plain=yes has no gradient. */
export function words(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const lines = recipe.text('text').split('|');
  if (!lines[0]) recipe.fault('a picture of words needs text=...');
  const longest = Math.max(1, ...lines.map(letterWidths));
  const size = recipe.number('size', Math.min((height / lines.length) * 0.74, (width - 10) / longest));
  const style = { size, outline: recipe.colour('outline', '#2a1405'), outlineWidth: Math.max(1.5, size / 14) };
  const isPlain = recipe.flag('plain');
  const colours = [mix(colour, '#ffffff', 0.7), colour, mix(colour, '#7a2c00', 0.25)];
  return lines
    .map((line, index) => {
      const fill = isPlain ? colour : gradient(colours);
      return text(line, width / 2, height * ((index + 0.5) / lines.length), { ...style, fill });
    })
    .join('');
}

/** Width of a line in heights of its letters. */
function letterWidths(line: string) {
  return [...line].reduce((sum, letter) => sum + (letter.charCodeAt(0) < 256 ? 0.6 : 1), 0);
}
