import type { Recipe } from './Recipe.ts';
import { cutBox, glow, gradient, hatch, icon, mix, text } from './svg.ts';

/** Pictures made of icons and words. */

/** An icon in one colour, shaded a little, with a dark outline. */
export function symbol(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'symbol');
  const margin = recipe.number('margin', 3);
  const size = Math.min(width, height) - margin * 2;
  const fill = gradient([mix(colour, '#ffffff', 0.25), mix(colour, '#000000', 0.12)]);
  const style = {
    fill: fill.fill,
    outline: recipe.flag('outline', true) ? '#0c141b' : undefined,
    outlineWidth: recipe.number('line', Math.max(1, size / 40)),
    mirrored: recipe.flag('mirror'),
    rotation: recipe.number('turn', 0),
  };
  return fill.defs + icon(recipe.icon, (width - size) / 2, (height - size) / 2, size, style);
}

/** An item's symbol. With `quality` it has its field and frame too. */
export function item(recipe: Recipe) {
  const { width, height } = recipe;
  const size = Math.min(width, height) * recipe.number('scale', 0.72);
  const colour = recipe.colour('colour', 'symbol');
  const fill = gradient([mix(colour, '#ffffff', 0.3), mix(colour, '#1d2d3a', 0.18)]);
  const [x, y] = [(width - size) / 2, (height - size) / 2];
  return (
    fill.defs +
    icon(recipe.icon, x + size * 0.025, y + size * 0.035, size, { fill: '#000000', outline: '#000000', outlineWidth: 1 }).replace(
      '<path',
      '<path opacity="0.35"',
    ) +
    icon(recipe.icon, x, y, size, { fill: fill.fill, mirrored: recipe.flag('mirror') })
  );
}

/** A head or figure on a lit backdrop: heroes, commanders, bosses. */
export function portrait(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'steel');
  const back = gradient([mix(colour, '#16232e', 0.72), mix(colour, '#16232e', 0.35)]);
  const halo = glow([`${mix(colour, '#ffffff', 0.45)}/0.55`, `${colour}/0`]);
  const size = Math.min(width, height) * recipe.number('scale', 0.84);
  const figure = gradient(['#f3f7fa', mix(colour, '#dfe8ee', 0.55), mix(colour, '#20303c', 0.35)]);
  const box = `M0 0H${width}V${height}H0Z`;
  const hasBack = recipe.flag('back', true);
  return (
    back.defs +
    halo.defs +
    figure.defs +
    (hasBack ? `<path d="${box}" fill="${back.fill}"/>${hatch(box, width, height, '#000000', 0.1, 9)}` : '') +
    `<ellipse cx="${width / 2}" cy="${height * 0.45}" rx="${width * 0.5}" ry="${height * 0.42}" fill="${halo.fill}"/>` +
    icon(recipe.icon, (width - size) / 2, height - size * 0.98, size, {
      fill: figure.fill,
      outline: '#101b24',
      outlineWidth: Math.max(1, size / 70),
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
  const fill = gradient([mix(colour, '#ffffff', 0.18), mix(colour, '#0c141b', 0.5)]);
  const size = radius * 1.22;
  const edge = mix(colour, '#dfe8ee', 0.55);
  return (
    fill.defs +
    `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill.fill}" stroke="#0c141b" stroke-width="5"/>` +
    `<circle cx="${x}" cy="${y}" r="${radius - 0.5}" fill="none" stroke="${edge}" stroke-width="2.5"/>` +
    icon(recipe.icon, x - size / 2, y - size / 2 - (words ? radius * 0.08 : 0), size, { fill: '#f2f7fa', outline: '#0c141b', outlineWidth: 1 }) +
    (words ? text(words, width / 2, height - 13, { size: recipe.number('size', 20), fill: '#ffffff', outline: '#0c141b' }) : '')
  );
}

/** A square entrance: icon above words on a small panel with cut corners; `on=yes`: the chosen one. */
export function tile(recipe: Recipe) {
  const { width, height } = recipe;
  const isOn = recipe.flag('on');
  const colour = recipe.colour('colour', isOn ? 'amber' : 'steel');
  const words = recipe.text('text');
  const box = cutBox(2, 2, width - 4, height - 4, 10);
  const fill = gradient(isOn ? ['#f7c65a', '#c9781f'] : [mix(colour, '#2f4455', 0.6), mix(colour, '#101b24', 0.85)]);
  const size = Math.min(width, height) * (words ? 0.58 : 0.74);
  const ink = isOn ? { fill: '#3a2106' } : { fill: '#dfe8ee', outline: '#0c141b' };
  return (
    fill.defs +
    `<path d="${box}" fill="${fill.fill}"/>${isOn ? '' : hatch(box, width, height)}` +
    `<path d="${box}" fill="none" stroke="${mix(colour, '#dfe8ee', 0.25)}" stroke-width="2"/>` +
    icon(recipe.icon, (width - size) / 2, words ? height * 0.1 : (height - size) / 2, size, { ...ink, outlineWidth: 1.5 }) +
    (words ? text(words, width / 2, height * 0.83, { size: recipe.number('size', 20), ...ink }) : '')
  );
}

/** The icon of a skill: bright on a dark, lit field. */
export function skill(recipe: Recipe) {
  const { width, height } = recipe;
  const turn = [...recipe.name].reduce((sum, letter) => sum + letter.charCodeAt(0), 0);
  const colour = recipe.colour('colour', ['#e08a2c', '#3f8fd6', '#d8433b', '#5fae57', '#9a5fd0'][turn % 5]!);
  const back = gradient([mix(colour, '#0c141b', 0.45), mix(colour, '#0c141b', 0.85)]);
  const halo = glow([`${mix(colour, '#ffffff', 0.3)}/0.8`, `${colour}/0`]);
  const fill = gradient(['#ffffff', mix(colour, '#ffffff', 0.55)]);
  const size = Math.min(width, height) * 0.78;
  return (
    back.defs +
    halo.defs +
    fill.defs +
    `<rect width="${width}" height="${height}" fill="${back.fill}"/>` +
    `<circle cx="${width / 2}" cy="${height / 2}" r="${width * 0.5}" fill="${halo.fill}"/>` +
    icon(recipe.icon, (width - size) / 2, (height - size) / 2, size, { fill: fill.fill, outline: mix(colour, '#0c141b', 0.8), outlineWidth: 2 })
  );
}

/** A crate under its parachute. */
export function parcel(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'q5');
  const top = gradient([mix(colour, '#ffffff', 0.4), mix(colour, '#000000', 0.25)]);
  const wood = gradient(['#c9a468', '#7a5526']);
  const [middle, rim, box] = [width / 2, height * 0.4, width * 0.4];
  const crate = height - box - 4;
  const ropes = [4, width * 0.33, width * 0.67, width - 4].map((x) => `M${x} ${rim}L${middle} ${crate + 4}`).join('');
  const cup = `M4 ${rim}Q4 4 ${middle} 4T${width - 4} ${rim}Q${width * 0.83} ${rim - 12} ${width * 0.67} ${rim}Q${middle} ${rim - 12} ${width * 0.33} ${rim}Q${width * 0.17} ${rim - 12} 4 ${rim}Z`;
  return (
    top.defs +
    wood.defs +
    `<path d="${ropes}" stroke="#dfe8ee" stroke-width="1.5"/>` +
    `<path d="${cup}" fill="${top.fill}" stroke="#14170f" stroke-width="3" stroke-linejoin="round"/>` +
    `<path d="M${width * 0.33} ${rim}Q${width * 0.36} 20 ${middle} 5Q${width * 0.64} 20 ${width * 0.67} ${rim}" fill="none" stroke="#14170f" stroke-width="2"/>` +
    `<rect x="${middle - box / 2}" y="${crate}" width="${box}" height="${box}" fill="${wood.fill}" stroke="#14170f" stroke-width="3"/>` +
    icon('star-medal', middle - box * 0.33, crate + box * 0.17, box * 0.66, { fill: '#fff0c4', outline: '#4a2a08', outlineWidth: 1.5 })
  );
}

/** A small coloured plate with a word: hot, new, done. */
export function tag(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'lack');
  const fill = gradient([mix(colour, '#ffffff', 0.22), mix(colour, '#000000', 0.2)]);
  const slant = Math.min(8, height * 0.25);
  const box = `M${slant + 1} 1H${width - 1}L${width - slant - 1} ${height - 1}H1Z`;
  const words = recipe.text('text');
  const size = recipe.number('size', Math.min(height * 0.58, ((width - slant * 2 - 4) / Math.max(1, [...words].length)) * 0.98));
  return (
    fill.defs +
    `<path d="${box}" fill="${fill.fill}" stroke="${mix(colour, '#000000', 0.6)}" stroke-width="2"/>` +
    `<path d="M${slant + 3} 3H${width - 4}" stroke="#ffffff" stroke-opacity="0.45" stroke-width="1.5"/>` +
    text(words, width / 2, height / 2, { size, fill: '#ffffff', outline: mix(colour, '#000000', 0.6), outlineWidth: 1 })
  );
}

/** Words as a picture: a gradient with a dark outline; look=plain has no gradient. */
export function words(recipe: Recipe) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const lines = recipe.text('text').split('|');
  if (!lines[0]) recipe.fault('a picture of words needs text=...');
  const longest = Math.max(...lines.map((words) => wide(words)));
  const size = recipe.number('size', Math.min((height / lines.length) * 0.74, (width - 10) / Math.max(1, longest)));
  const outline = recipe.colour('outline', '#2a1405');
  const fill = gradient([mix(colour, '#ffffff', 0.7), colour, mix(colour, '#7a2c00', 0.25)]);
  return (
    fill.defs +
    lines
      .map((line, index) =>
        text(line, width / 2, height * ((index + 0.5) / lines.length), {
          size,
          fill: recipe.flag('plain') ? colour : fill.fill,
          outline,
          outlineWidth: Math.max(1.5, size / 14),
        }),
      )
      .join('')
  );
}

/** Width of a line in heights of its letters. */
function wide(line: string) {
  return [...line].reduce((sum, letter) => sum + (letter.charCodeAt(0) < 256 ? 0.6 : 1), 0);
}
