import type { Recipe } from './Recipe.ts';
import { glow, gradient, icon, mix } from './svg.ts';

/** Moments of frame animations. Each draws time 0 to 1 about the middle of the recipe's field; right is ahead. */

/** A wheel that turns: one round in `rounds=1`. */
export function gear(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const size = Math.min(width, height) - 4;
  const colour = recipe.colour('colour', 'amber');
  const turn = time * 360 * recipe.number('rounds', 1);
  const style = { fill: colour, outline: '#2a1405', outlineWidth: 1.5, rotation: turn };
  return icon(recipe.icon || 'cog', (width - size) / 2, (height - size) / 2, size, style);
}

/** A light that flickers at the end of a bar. */
export function flare(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const beat = 0.75 + 0.25 * Math.sin(time * Math.PI * 2);
  const core = glow([`#ffffff/${beat}`, `${colour}/${0.6 * beat}`, `${colour}/0`]);
  const sparks = times(5, (index) => {
    const run = (time + index / 5) % 1;
    const y = height / 2 + (scatter(index) - 0.5) * height * 0.6;
    return circle(width / 2 - run * width * 0.45, y, 2.2 * (1 - run), '#fff3cf', 1 - run);
  });
  return (
    core.defs +
    `<ellipse cx="${width / 2}" cy="${height / 2}" rx="${width * 0.28 * beat}" ry="${height * 0.5 * beat}" fill="${core.fill}"/>` +
    sparks
  );
}

/** The flash before a barrel. */
export function muzzle(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#ffb43a');
  const rise = Math.min(1, time * 4);
  const fade = 1 - time;
  const reach = (width / 2) * (0.5 + rise * 0.5);
  const wide = (height / 2) * 0.55 * fade;
  const tongue = (length: number, spread: number, ink: string, opacity: number) =>
    `<path d="M${width / 2} ${height / 2 - spread}Q${width / 2 + length * 0.6} ${height / 2 - spread * 0.7} ${width / 2 + length} ${height / 2}` +
    `Q${width / 2 + length * 0.6} ${height / 2 + spread * 0.7} ${width / 2} ${height / 2 + spread}Z" fill="${ink}" fill-opacity="${opacity}"/>`;
  const sides = [-1, 1].map(
    (side) => `<g transform="rotate(${side * 48} ${width / 2} ${height / 2})">${tongue(reach * 0.5, wide * 0.4, colour, fade)}</g>`,
  );
  return (
    halo(width / 2, height / 2, height * 0.46 * fade, colour, fade * 0.8) +
    sides.join('') +
    tongue(reach, wide, colour, fade) +
    tongue(reach * 0.7, wide * 0.55, '#fff7d8', fade)
  );
}

/** A ball of fire that turns to smoke. */
export function blast(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const [x, y, radius] = [width / 2, height / 2, Math.min(width, height) / 2];
  const colour = recipe.colour('colour', '#ff9a2e');
  const grown = easeOut(Math.min(1, time * 1.6));
  const fire = Math.max(0, 1 - time * 1.7);
  const smoke = times(9, (index) => {
    const angle = index * 2.4 + 0.5;
    const away = radius * 0.45 * grown * (0.4 + scatter(index) * 0.6);
    const size = radius * (0.24 + 0.16 * grown) * (0.7 + scatter(index + 9) * 0.5);
    const ink = mix('#5a4636', '#1b1a1c', Math.min(1, time * 1.4));
    const rise = time * radius * 0.25;
    const opacity = 0.85 * Math.min(1, (1 - time) * 1.6);
    return puff(x + Math.cos(angle) * away, y + Math.sin(angle) * away * 0.8 - rise, size, ink, opacity);
  });
  const flames = times(8, (index) => {
    const angle = index * 2.4;
    const away = radius * 0.42 * grown * scatter(index + 3);
    return puff(x + Math.cos(angle) * away, y + Math.sin(angle) * away, radius * 0.46 * (0.6 + fire * 0.4), index % 2 ? colour : '#ffd267', fire);
  });
  const sparks = times(14, (index) => {
    const angle = index * 2.4 + 1;
    const from = radius * 0.3 * grown;
    const to = radius * (0.5 + scatter(index + 20) * 0.46) * grown;
    return ray(x, y, angle, from + (to - from) * time, to, '#ffe9a8', 3 * (1 - time), 1 - time);
  });
  const flash = time < 0.25 ? halo(x, y, radius * (0.6 + time), '#fff4cf', 1 - time * 3.2) : '';
  const ring = `<circle cx="${x}" cy="${y}" r="${radius * 0.9 * grown}" fill="none" stroke="#ffd99a" stroke-width="${5 * (1 - time)}" stroke-opacity="${0.6 * (1 - time)}"/>`;
  return smoke + flames + halo(x, y, radius * 0.4 * grown, '#fff0b8', fire) + ring + sparks + flash;
}

/** A shot that strikes home. */
export function hit(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const [x, y, radius] = [width / 2, height / 2, Math.min(width, height) / 2];
  const colour = recipe.colour('colour', '#ffc24d');
  const grown = easeOut(time);
  const spikes = times(9, (index) => {
    const reach = radius * (0.55 + scatter(index) * 0.43);
    return ray(x, y, index * 0.7 + 0.2, reach * grown * 0.75, reach * (0.25 + grown * 0.75), index % 3 ? colour : '#ffffff', 6 * (1 - time), 1);
  });
  return halo(x, y, radius * (0.5 + time * 0.2) * (1 - time * 0.6), colour, 1 - time) + spikes;
}

/** The blow of a blade: a bright crescent that passes. */
export function slash(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#9fdcff');
  const radius = Math.min(width, height) * 0.44;
  const turn = -70 + easeOut(time) * 120;
  const reach = 0.35 + 0.65 * Math.sin(Math.min(1, time * 1.3) * Math.PI);
  const crescent = (thick: number, ink: string, opacity: number) => {
    const half = radius * reach;
    const bow = radius * 0.5;
    return `<path d="M${bow * 0.4} ${-half}Q${bow + radius * 0.5} 0 ${bow * 0.4} ${half}Q${bow + radius * 0.5 - thick * 2} 0 ${bow * 0.4} ${-half}Z" fill="${ink}" fill-opacity="${opacity}"/>`;
  };
  return (
    `<g transform="translate(${width / 2} ${height / 2}) rotate(${turn})">` +
    crescent(radius * 0.3, colour, 0.8 * (1 - time * 0.6)) +
    crescent(radius * 0.13, '#ffffff', 1 - time * 0.6) +
    '</g>'
  );
}

/** Crosses that rise, over a ring on the ground. */
export function heal(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'gain');
  const crosses = times(7, (index) => {
    const run = (time + scatter(index)) % 1;
    const x = width * (0.16 + 0.68 * ((index * 0.382) % 1));
    const y = height * (0.86 - run * 0.74);
    const arm = width * 0.026 * (0.7 + scatter(index + 5) * 0.6);
    const opacity = Math.sin(run * Math.PI);
    return `<path d="M${x - arm} ${y - arm * 3}h${arm * 2}v${arm * 2}h${arm * 2}v${arm * 2}h${-arm * 2}v${arm * 2}h${-arm * 2}v${-arm * 2}h${-arm * 2}v${-arm * 2}h${arm * 2}Z" fill="${mix(colour, '#ffffff', 0.35)}" fill-opacity="${opacity}"/>`;
  });
  return groundRing(width, height, colour, time) + pillar(width, height, colour, 0.35) + crosses;
}

/** Chevrons that rise (or fall with to=down) about a unit that is strengthened or weakened. */
export function buff(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const falls = recipe.text('to', 'up') === 'down';
  const marks = times(5, (index) => {
    const run = (time + index / 5) % 1;
    const way = falls ? run : 1 - run;
    const x = width * (0.2 + 0.6 * ((index * 0.618) % 1));
    const y = height * (0.14 + way * 0.68);
    const reach = width * 0.085;
    const point = falls ? reach : -reach;
    return `<path d="M${x - reach} ${y}l${reach} ${point}l${reach} ${-point}" fill="none" stroke="${mix(colour, '#ffffff', 0.3)}" stroke-width="${width * 0.04}" stroke-linejoin="round" stroke-linecap="round" stroke-opacity="${Math.sin(run * Math.PI)}"/>`;
  });
  return groundRing(width, height, colour, time) + pillar(width, height, colour, 0.3) + marks;
}

/** A shell on its way. */
export function shell(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#ffb43a');
  const trail = gradient([`${colour}/0`, `${colour}/0.9`, '#fff6d6'], true);
  const thick = height * (0.3 + 0.08 * Math.sin(time * Math.PI * 2));
  const middle = height / 2;
  return (
    trail.defs +
    `<path d="M2 ${middle}L${width * 0.82} ${middle - thick / 2}A${thick / 2} ${thick / 2} 0 0 1 ${width * 0.82} ${middle + thick / 2}Z" fill="${trail.fill}"/>` +
    halo(width * 0.8, middle, height * 0.48, colour, 0.7)
  );
}

/** A rocket with its flame. */
export function missile(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const middle = height / 2;
  const body = Math.min(height * 0.9, width * 0.5);
  const flame = width * (0.34 + 0.08 * Math.sin(time * Math.PI * 4));
  const x = width - body;
  const fire = gradient(['#ff7a1f/0', '#ffa63a/0.9', '#fff3c4'], true);
  const puffs = times(4, (index) => {
    const run = (time + index / 4) % 1;
    return circle(x * (1 - run) * 0.9, middle + (scatter(index) - 0.5) * height * 0.3, height * (0.08 + run * 0.14), '#b9b3aa', 0.4 * (1 - run));
  });
  const lean = recipe.icon ? recipe.number('turn', 0) : -45;
  const style = { fill: recipe.colour('colour', '#c9d2d8'), outline: '#101b24', outlineWidth: 1.5, rotation: lean };
  return (
    puffs +
    fire.defs +
    `<path d="M${x + body * 0.2 - flame} ${middle}Q${x} ${middle - height * 0.2} ${x + body * 0.25} ${middle - height * 0.09}V${middle + height * 0.09}Q${x} ${middle + height * 0.2} ${x + body * 0.2 - flame} ${middle}Z" fill="${fire.fill}"/>` +
    icon(recipe.icon || 'rocket', x, middle - body / 2, body, style)
  );
}

/** A ray from the left edge to the right one. */
export function beam(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#59c8ff');
  const power = Math.sin(Math.min(1, time * 1.2) * Math.PI);
  const rod = (share: number, ink: string, opacity: number) => {
    const thick = height * share * power;
    return `<rect x="0" y="${(height - thick) / 2}" width="${width}" height="${thick}" rx="${thick / 2}" fill="${ink}" fill-opacity="${opacity}"/>`;
  };
  return rod(0.95, colour, 0.22) + rod(0.6, colour, 0.5) + rod(0.25, '#ffffff', 0.95);
}

/** Lightning that jumps about. */
export function spark(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#7fd8ff');
  const bolts = times(3, (bolt) => {
    const seed = Math.floor(time * 12) * 7 + bolt * 13;
    const from = scatter(seed) * Math.PI * 2;
    const points = [0, 1, 2, 3, 4].map((step) => {
      const away = (Math.min(width, height) / 2) * (step / 4.2);
      const angle = from + (scatter(seed + step) - 0.5) * 1.1;
      return `${width / 2 + Math.cos(angle) * away} ${height / 2 + Math.sin(angle) * away}`;
    });
    const path = `M${points.join('L')}`;
    return (
      `<path d="${path}" fill="none" stroke="${colour}" stroke-opacity="0.55" stroke-width="7" stroke-linejoin="round"/>` +
      `<path d="${path}" fill="none" stroke="#ffffff" stroke-width="2.5" stroke-linejoin="round"/>`
    );
  });
  return halo(width / 2, height / 2, Math.min(width, height) * 0.32, colour, 0.55) + bolts;
}

/** A dome of light. */
export function shield(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#6fb7ee');
  const beat = 0.5 + 0.5 * Math.sin(time * Math.PI * 2);
  const dome = glow([`${colour}/0`, `${colour}/${0.1 + beat * 0.08}`, `${colour}/${0.5 + beat * 0.25}`]);
  const [rx, ry] = [width / 2 - 4, height / 2 - 4];
  const cells = times(3, (index) => {
    const y = height * (0.26 + index * 0.22);
    const size = width * 0.1;
    const x = width * (0.32 + ((index * 0.29 + time) % 1) * 0.32);
    return `<path d="M${x - size} ${y}l${size / 2} ${-size * 0.87}h${size}l${size / 2} ${size * 0.87}l${-size / 2} ${size * 0.87}h${-size}Z" fill="none" stroke="#ffffff" stroke-opacity="${0.15 + 0.25 * beat}" stroke-width="2"/>`;
  });
  return (
    dome.defs +
    `<ellipse cx="${width / 2}" cy="${height / 2}" rx="${rx}" ry="${ry}" fill="${dome.fill}" stroke="${mix(colour, '#ffffff', 0.5)}" stroke-opacity="${0.5 + 0.4 * beat}" stroke-width="3"/>` +
    cells
  );
}

/** Smoke that drifts off. */
export function smoke(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#8d8a86');
  return times(9, (index) => {
    const run = (time + index / 9) % 1;
    const x = width / 2 + (scatter(index) - 0.5) * width * 0.4 * (0.5 + run);
    return puff(x, height * (0.86 - run * 0.6), Math.min(width, height) * (0.12 + run * 0.2), colour, 0.75 * Math.sin(run * Math.PI));
  });
}

/** Flames that stay. */
export function fire(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#ff8a2a');
  const tongues = times(16, (index) => {
    const run = (time + index / 16) % 1;
    const x = width / 2 + (scatter(index + 30) - 0.5) * width * 0.66 * (1 - run * 0.6);
    const half = width * 0.1 * (1 - run * 0.7);
    const [foot, high] = [height * (0.92 - run * 0.6), half * 4];
    const ink = mix('#ffdf70', colour, Math.min(1, run * 1.6));
    const lean = (scatter(index) - 0.5) * half;
    return `<path d="M${x - half} ${foot - half}Q${x - half * 0.8} ${foot - high * 0.6} ${x + lean} ${foot - high}Q${x + half * 0.9} ${foot - high * 0.5} ${x + half} ${foot - half}Q${x} ${foot + half * 0.8} ${x - half} ${foot - half}Z" fill="${ink}" fill-opacity="${0.8 * (1 - run)}"/>`;
  });
  return halo(width / 2, height * 0.8, width * 0.45, colour, 0.5) + tongues;
}

/** Rays that turn behind a prize. */
export function rays(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const [x, y, radius] = [width / 2, height / 2, Math.min(width, height) / 2];
  const count = 12;
  const light = glow([`${mix(colour, '#ffffff', 0.5)}/0.75`, `${colour}/0.35`, `${colour}/0`]);
  let path = '';
  for (let index = 0; index < count; index++) {
    const angle = ((index + time) * Math.PI * 2) / count;
    const at = (turn: number) => `${x + Math.cos(angle + turn) * radius} ${y + Math.sin(angle + turn) * radius}`;
    path += `M${x} ${y}L${at(-0.1)}L${at(0.1)}Z`;
  }
  return `${light.defs}<path d="${path}" fill="${light.fill}"/>` + halo(x, y, radius * 0.5, colour, 0.6);
}

/** Light that runs over a button; the button lies below it. */
export function shine(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const run = Math.min(1, time * 1.8);
  const x = -height + run * (width + height * 1.5);
  const light = gradient(['#ffffff/0', '#ffffff/0.65', '#ffffff/0'], true);
  const part = height * 0.7;
  return time * 1.8 > 1 ? '' : `${light.defs}<path d="M${x + height * 0.5} 4h${part}l${-height * 0.5} ${height - 8}h${-part}Z" fill="${light.fill}"/>`;
}

/** Light that runs round the edge of a frame or, with round=yes, of a disc. */
export function edge(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const inset = recipe.number('inset', 10);
  const isRound = recipe.flag('round');
  const [wide, high] = [width - inset * 2, height - inset * 2];
  const around = isRound ? Math.PI * wide : (wide + high) * 2;
  const shape = isRound
    ? `<ellipse cx="${width / 2}" cy="${height / 2}" rx="${wide / 2}" ry="${high / 2}"`
    : `<path d="M${inset + 12} ${inset}H${width - inset}V${height - inset - 12}L${width - inset - 12} ${height - inset}H${inset}V${inset + 12}Z"`;
  const run = (length: number, thick: number, ink: string, opacity: number, lead: number) =>
    `${shape} fill="none" stroke="${ink}" stroke-opacity="${opacity}" stroke-width="${thick}" stroke-linecap="round" ` +
    `stroke-dasharray="${length} ${around / 2 - length}" stroke-dashoffset="${(-time * around) / 2 - lead}"/>`;
  return (
    run(around * 0.2, 9, colour, 0.28, 0) +
    run(around * 0.16, 5, colour, 0.75, -around * 0.03) +
    run(around * 0.06, 3, '#ffffff', 0.95, -around * 0.11)
  );
}

/** A chest that wants to be opened: it shakes in its light. */
export function chest(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const size = Math.min(width, height) * 0.74;
  const fill = gradient([mix(colour, '#ffffff', 0.45), mix(colour, '#3a1a00', 0.25)]);
  const style = { fill: fill.fill, outline: '#2a1405', outlineWidth: 2.5, rotation: Math.sin(time * Math.PI * 4) * 5 };
  const beat = 0.7 + 0.3 * Math.sin(time * Math.PI * 2);
  return (
    halo(width / 2, height / 2, Math.min(width, height) / 2, colour, beat) +
    fill.defs +
    icon(recipe.icon || 'locked-chest', (width - size) / 2, (height - size) / 2, size, style)
  );
}

/** A pillar of light that sets something down on the ground. */
export function beamdown(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#59c8ff');
  const power = Math.sin(Math.min(1, time * 1.15) * Math.PI);
  const foot = height * 0.955;
  const wide = width * 0.3 * power;
  const light = gradient([`${colour}/0`, `${colour}/${0.55 * power}`, `#ffffff/${0.85 * power}`]);
  const rings = times(3, (index) => {
    const run = (time * 1.4 + index / 3) % 1;
    return `<ellipse cx="${width / 2}" cy="${foot}" rx="${width * 0.42 * run}" ry="${height * 0.05 * run}" fill="none" stroke="${colour}" stroke-width="5" stroke-opacity="${(1 - run) * power}"/>`;
  });
  const motes = times(10, (index) => {
    const run = (time + scatter(index)) % 1;
    const x = width / 2 + (scatter(index + 8) - 0.5) * width * 0.36;
    return `<rect x="${x}" y="${foot - run * height * 0.8}" width="4" height="${height * 0.07}" rx="2" fill="#ffffff" fill-opacity="${0.8 * power * (1 - run)}"/>`;
  });
  return `${light.defs}<rect x="${width / 2 - wide / 2}" y="0" width="${wide}" height="${foot}" rx="${wide * 0.1}" fill="${light.fill}"/>${rings}${motes}`;
}

/** Flames that lick along a bar. */
export function flame(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#ff8a2a');
  const tongues = times(14, (index) => {
    const x = (width * (index + 0.5)) / 14;
    const beat = 0.55 + 0.45 * Math.sin((time + scatter(index)) * Math.PI * 2);
    const top = height * (0.7 - 0.6 * beat);
    const half = width * 0.055;
    return `<path d="M${x - half} ${height * 0.8}Q${x - half * 0.6} ${height * 0.5} ${x} ${top}Q${x + half * 0.8} ${height * 0.5} ${x + half} ${height * 0.8}Z" fill="${index % 2 ? '#ffd267' : colour}" fill-opacity="0.8"/>`;
  });
  return `<rect x="2" y="${height * 0.55}" width="${width - 4}" height="${height * 0.35}" rx="4" fill="${colour}" fill-opacity="0.45"/>${tongues}`;
}

/** A ring that spreads from what should be tapped. */
export function pulse(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const ring = (run: number) =>
    `<ellipse cx="${width / 2}" cy="${height / 2}" rx="${(width / 2 - 5) * (0.45 + run * 0.55)}" ry="${(height / 2 - 5) * (0.45 + run * 0.55)}" fill="none" stroke="${colour}" stroke-width="${6 * (1 - run) + 1}" stroke-opacity="${1 - run}"/>`;
  return ring(time) + ring((time + 0.5) % 1);
}

/** Stars that fly apart: a level, a prize, a new hero. */
export function burst(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const [x, y, radius] = [width / 2, height / 2, Math.min(width, height) / 2];
  const grown = easeOut(time);
  const stars = times(12, (index) => {
    const angle = index * 2.4;
    const away = radius * (0.35 + scatter(index) * 0.55) * grown;
    const size = radius * 0.055 * (1 - time) * (0.7 + scatter(index + 4));
    const [sx, sy] = [x + Math.cos(angle) * away, y + Math.sin(angle) * away];
    return `<path d="M${sx} ${sy - size * 1.6}L${sx + size * 0.4} ${sy - size * 0.4}L${sx + size * 1.6} ${sy}L${sx + size * 0.4} ${sy + size * 0.4}L${sx} ${sy + size * 1.6}L${sx - size * 0.4} ${sy + size * 0.4}L${sx - size * 1.6} ${sy}L${sx - size * 0.4} ${sy - size * 0.4}Z" fill="${index % 2 ? '#ffffff' : mix(colour, '#ffffff', 0.4)}"/>`;
  });
  const ring = `<circle cx="${x}" cy="${y}" r="${radius * 0.92 * grown}" fill="none" stroke="${colour}" stroke-width="${10 * (1 - time)}" stroke-opacity="${1 - time}"/>`;
  return halo(x, y, radius * (0.4 + grown * 0.3), colour, 1 - time) + ring + stars;
}

function groundRing(width: number, height: number, colour: string, time: number) {
  const beat = 0.85 + 0.15 * Math.sin(time * Math.PI * 2);
  const [x, y] = [width / 2, height * 0.86];
  const [rx, ry] = [width * 0.42 * beat, height * 0.1 * beat];
  return (
    `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${colour}" fill-opacity="0.18" stroke="${colour}" stroke-width="3" stroke-opacity="0.85"/>` +
    `<ellipse cx="${x}" cy="${y}" rx="${rx * 0.72}" ry="${ry * 0.72}" fill="none" stroke="#ffffff" stroke-width="1.5" stroke-opacity="0.5" ` +
    `stroke-dasharray="14 10" stroke-dashoffset="${(time * 24).toFixed(1)}"/>`
  );
}

function pillar(width: number, height: number, colour: string, opacity: number) {
  const light = glow([`${colour}/${opacity}`, `${colour}/0`]);
  return `${light.defs}<ellipse cx="${width / 2}" cy="${height * 0.72}" rx="${width * 0.46}" ry="${height * 0.62}" fill="${light.fill}"/>`;
}

function halo(x: number, y: number, radius: number, colour: string, opacity: number) {
  if (radius <= 0 || opacity <= 0) return '';
  const light = glow([`${mix(colour, '#ffffff', 0.6)}/${opacity}`, `${colour}/${opacity * 0.55}`, `${colour}/0`]);
  return `${light.defs}<circle cx="${x}" cy="${y}" r="${radius}" fill="${light.fill}"/>`;
}

/** A ball of smoke with a soft rim. */
function puff(x: number, y: number, radius: number, colour: string, opacity: number) {
  const soft = glow([`${mix(colour, '#ffffff', 0.15)}/${opacity.toFixed(2)}`, `${colour}/${(opacity * 0.7).toFixed(2)}`, `${colour}/0`]);
  return `${soft.defs}<circle cx="${x.toFixed(1)}" cy="${y.toFixed(1)}" r="${radius.toFixed(1)}" fill="${soft.fill}"/>`;
}

function circle(x: number, y: number, radius: number, colour: string, opacity: number) {
  if (radius <= 0 || opacity <= 0) return '';
  return `<circle cx="${x.toFixed(1)}" cy="${y.toFixed(1)}" r="${radius.toFixed(1)}" fill="${colour}" fill-opacity="${opacity.toFixed(2)}"/>`;
}

function ray(x: number, y: number, angle: number, from: number, to: number, colour: string, thick: number, opacity: number) {
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  return `<path d="M${x + cos * from} ${y + sin * from}L${x + cos * to} ${y + sin * to}" stroke="${colour}" stroke-width="${Math.max(0, thick)}" stroke-linecap="round" stroke-opacity="${opacity}"/>`;
}

function times(count: number, draw: (index: number) => string) {
  return Array.from({ length: count }, (_, index) => draw(index)).join('');
}

/** A number from 0 to 1 that looks random and is the same for the same index. */
function scatter(index: number) {
  const value = Math.sin(index * 127.1 + 11.7) * 43758.5453;
  return value - Math.floor(value);
}

function easeOut(time: number) {
  return 1 - (1 - time) ** 3;
}
