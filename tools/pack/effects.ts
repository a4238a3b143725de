import { pictureBody } from './icons.ts';
import type { Recipe } from './Recipe.ts';
import {
  circle, d, ellipse, freshId, glow, gradient, group, icon, mix, path, rect, type Paint,
} from './svg.ts';

/** Moments of frame animations. Each draws time 0 to 1 about the middle of the recipe's field; right is ahead. */

/** A wheel, which the clip turns: `rounds=1`. */
export function gear(recipe: Recipe) {
  const { width, height } = recipe;
  const size = Math.min(width, height) - 4;
  const fill = recipe.colour('colour', 'amber');
  const style = { fill, outline: '#2a1405', outlineWidth: 1.5 };
  const mirrored = recipe.flag('mirror');
  return icon(recipe.icon || 'cog', (width - size) / 2, (height - size) / 2, size, { ...style, mirrored });
}

/** What has grown, or with `to=down` what has sunk: its sign and an arrow. */
export function mark(recipe: Recipe) {
  const { width, height } = recipe;
  const isUp = recipe.text('to', 'up') === 'up';
  const size = height - 2;
  const [tip, foot] = isUp ? [3, height - 4] : [height - 3, 4];
  const [x, neck] = [width - 9, height / 2];
  const arrow = d`M${x} ${tip}L${width - 2} ${neck}H${x + 3}V${foot}H${x - 3}V${neck}H${x - 7}Z`;
  const outline = '#1a1005';
  return icon(recipe.icon, 0, 1, size, { fill: recipe.colour('colour', 'amber'), outline, outlineWidth: 2 }) +
    path(arrow, { fill: isUp ? '#7dff6b' : '#ff5a4a', line: outline, thick: 3, behind: true });
}

/** A light that flickers at the end of a bar. */
export function flare(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const beat = 0.75 + 0.25 * wave(time);
  const core = glow([`#ffffff/${beat}`, `${colour}/${0.6 * beat}`, `${colour}/0`]);
  const sparks = times(5, (index) => {
    const run = (time + index / 5) % 1;
    const y = height / 2 + (scatter(index) - 0.5) * height * 0.6;
    return circle(width / 2 - run * width * 0.45, y, 2.2 * (1 - run), { fill: '#fff3cf', alpha: 1 - run });
  });
  return ellipse(width / 2, height / 2, width * 0.28 * beat, height * 0.5 * beat, { fill: core }) + sparks;
}

/** Lamps that swell and fade in turn: lights=x/y|x/y in pixels, reach=30. */
export function beacons(recipe: Recipe, time: number) {
  const colour = recipe.colour('colour', 'amber');
  const reach = recipe.number('reach', 30);
  const lights = recipe.text('lights').split('|').map((light) => light.split('/').map(Number));
  return lights.map(([x = 0, y = 0], index) => {
    const beat = 0.5 + 0.5 * wave(time + index / lights.length);
    return halo(x, y, reach * (0.7 + 0.3 * beat), colour, 0.15 + 0.65 * beat);
  }).join('');
}

/** The flash before a barrel. */
export function muzzle(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#ffb43a');
  const [x, y] = [width / 2, height / 2];
  const alpha = 1 - time;
  const reach = x * (0.5 + Math.min(1, time * 4) * 0.5);
  const half = y * 0.55 * alpha;
  const tongue = (length: number, spread: number, fill: string) => {
    const side = (way: number) => d`Q${x + length * 0.6} ${y + way * spread * 0.7} `;
    const outline = d`M${x} ${y - spread}` + side(-1) + d`${x + length} ${y}` + side(1) + d`${x} ${y + spread}Z`;
    return path(outline, { fill, alpha });
  };
  return (
    halo(x, y, height * 0.46 * alpha, colour, alpha * 0.8) +
    [-48, 48].map((angle) => group(`rotate(${angle} ${x} ${y})`, tongue(reach * 0.5, half * 0.4, colour))).join('') +
    tongue(reach, half, colour) +
    tongue(reach * 0.7, half * 0.55, '#fff7d8')
  );
}

/** A ball of fire that turns to smoke. */
export function blast(recipe: Recipe, time: number) {
  const { x, y, radius } = middleOf(recipe);
  const colour = recipe.colour('colour', '#ff9a2e');
  const grown = easeOut(Math.min(1, time * 1.6));
  const fire = Math.max(0, 1 - time * 1.7);
  const smoke = times(9, (index) => {
    const [right, down] = spread(index * 2.4 + 0.5, radius * 0.45 * grown * (0.4 + scatter(index) * 0.6));
    const size = radius * (0.24 + 0.16 * grown) * (0.7 + scatter(index + 9) * 0.5);
    const ink = mix('#5a4636', '#1b1a1c', Math.min(1, time * 1.4));
    return puff(x + right, y + down * 0.8 - time * radius * 0.25, size, ink, 0.85 * Math.min(1, (1 - time) * 1.6));
  });
  const flames = times(8, (index) => {
    const [right, down] = spread(index * 2.4, radius * 0.42 * grown * scatter(index + 3));
    const ink = index % 2 ? colour : '#ffd267';
    return puff(x + right, y + down, radius * 0.46 * (0.6 + fire * 0.4), ink, fire);
  });
  const sparks = times(14, (index) => {
    const from = radius * 0.3 * grown;
    const to = radius * (0.5 + scatter(index + 20) * 0.46) * grown;
    const paint = { line: '#ffe9a8', thick: 3 * (1 - time), lineAlpha: 1 - time };
    return ray(x, y, index * 2.4 + 1, from + (to - from) * time, to, paint);
  });
  const ring = { line: '#ffd99a', thick: 5 * (1 - time), lineAlpha: 0.6 * (1 - time) };
  return (
    smoke +
    flames +
    halo(x, y, radius * 0.4 * grown, '#fff0b8', fire) +
    circle(x, y, radius * 0.9 * grown, ring) +
    sparks +
    (time < 0.25 ? halo(x, y, radius * (0.6 + time), '#fff4cf', 1 - time * 3.2) : '')
  );
}

/** A shot that strikes home. */
export function hit(recipe: Recipe, time: number) {
  const { x, y, radius } = middleOf(recipe);
  const colour = recipe.colour('colour', '#ffc24d');
  const grown = easeOut(time);
  const spikes = times(9, (index) => {
    const reach = radius * (0.55 + scatter(index) * 0.43);
    const paint = { line: index % 3 ? colour : '#ffffff', thick: 6 * (1 - time) };
    return ray(x, y, index * 0.7 + 0.2, reach * grown * 0.75, reach * (0.25 + grown * 0.75), paint);
  });
  return halo(x, y, radius * (0.5 + time * 0.2) * (1 - time * 0.6), colour, 1 - time) + spikes;
}

/** The blow of a blade: a bright crescent that passes. */
export function slash(recipe: Recipe, time: number) {
  const { x, y, radius } = middleOf(recipe);
  const half = radius * 0.88 * (0.35 + 0.65 * Math.sin(Math.min(1, time * 1.3) * Math.PI));
  const [start, bow] = [radius * 0.18, radius * 0.88];
  const crescent = (thick: number, fill: string, alpha: number) =>
    path(d`M${start} ${-half}Q${bow} 0 ${start} ${half}Q${bow - thick} 0 ${start} ${-half}Z`, { fill, alpha });
  return group(
    d`translate(${x} ${y}) rotate(${-70 + easeOut(time) * 120})`,
    crescent(radius * 0.53, recipe.colour('colour', '#9fdcff'), 0.8 * (1 - time * 0.6)),
    crescent(radius * 0.23, '#ffffff', 1 - time * 0.6),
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
    const arm = width * 0.078 * (0.7 + scatter(index + 5) * 0.6);
    const cross = d`M${x - arm} ${y}H${x + arm}M${x} ${y - arm}V${y + arm}`;
    return path(cross, { line: mix(colour, '#ffffff', 0.35), thick: arm * 0.67, lineAlpha: bell(run) });
  });
  return aura(recipe, colour, time) + crosses;
}

/** Chevrons that rise (or fall with to=down) about a unit that is strengthened or weakened. */
export function buff(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const falls = recipe.text('to', 'up') === 'down';
  const reach = width * 0.085;
  const point = falls ? reach : -reach;
  const marks = times(5, (index) => {
    const run = (time + index / 5) % 1;
    const x = width * (0.2 + 0.6 * ((index * 0.618) % 1));
    const y = height * (0.14 + (falls ? run : 1 - run) * 0.68);
    const chevron = d`M${x - reach} ${y}l${reach} ${point}l${reach} ${-point}`;
    const paint = { line: mix(colour, '#ffffff', 0.3), thick: width * 0.04, lineAlpha: bell(run), round: true };
    return path(chevron, paint);
  });
  return aura(recipe, colour, time) + marks;
}

/** A shell on its way. */
export function shell(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#ffb43a');
  const round = (height * (0.3 + 0.08 * wave(time))) / 2;
  const [tip, y] = [width * 0.82, height / 2];
  const outline = d`M2 ${y}L${tip} ${y - round}A${round} ${round} 0 0 1 ${tip} ${y + round}Z`;
  const trail = gradient([`${colour}/0`, `${colour}/0.9`, '#fff6d6'], true);
  return path(outline, { fill: trail }) + halo(width * 0.8, y, height * 0.48, colour, 0.7);
}

/** A rocket with its flame. */
export function missile(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const y = height / 2;
  const body = Math.min(height * 0.9, width * 0.5);
  const x = width - body;
  const end = x + body * 0.2 - width * (0.34 + 0.08 * wave(time * 2));
  const nozzle = height * 0.09;
  const puffs = times(4, (index) => {
    const run = (time + index / 4) % 1;
    const rise = (scatter(index) - 0.5) * height * 0.3;
    const paint = { fill: '#b9b3aa', alpha: 0.4 * (1 - run) };
    return circle(x * (1 - run) * 0.9, y + rise, height * (0.08 + run * 0.14), paint);
  });
  const upper = d`M${end} ${y}Q${x} ${y - height * 0.2} ${x + body * 0.25} ${y - nozzle}`;
  const lower = d`V${y + nozzle}Q${x} ${y + height * 0.2} ${end} ${y}Z`;
  return (
    puffs +
    path(upper + lower, { fill: gradient(['#ff7a1f/0', '#ffa63a/0.9', '#fff3c4'], true) }) +
    icon(recipe.icon || 'rocket', x, y - body / 2, body, {
      fill: recipe.colour('colour', '#c9d2d8'),
      outline: '#101b24',
      outlineWidth: 1.5,
      rotation: recipe.icon ? recipe.number('turn', 0) : -45,
    })
  );
}

/** A ray from the left edge to the right one. */
export function beam(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#59c8ff');
  const power = bell(Math.min(1, time * 1.2));
  const rod = (share: number, fill: string, alpha: number) => {
    const thick = height * share * power;
    return rect(0, (height - thick) / 2, width, thick, { fill, alpha }, thick / 2);
  };
  return rod(0.95, colour, 0.22) + rod(0.6, colour, 0.5) + rod(0.25, '#ffffff', 0.95);
}

/** Lightning that jumps about. */
export function spark(recipe: Recipe, time: number) {
  const { x, y, radius } = middleOf(recipe);
  const colour = recipe.colour('colour', '#7fd8ff');
  const beat = Math.floor(time * 12) * 7;
  /** Crooked, and thinner towards its end. */
  const bolt = (seed: number, fromX: number, fromY: number, angle: number, length: number, thick: number): string => {
    const points = Array.from({ length: 7 }, (_, step) => {
      const [right, down] = spread(angle, (length * step) / 6);
      const [aside, below] = spread(angle + Math.PI / 2, step ? (scatter(seed + step * 3) - 0.5) * length * 0.3 : 0);
      return [fromX + right + aside, fromY + down + below] as const;
    });
    const line = (to: number) => `M${points.slice(0, to).map(([right, down]) => d`${right} ${down}`).join('L')}`;
    const [twigX, twigY] = points[3];
    return path(line(7), { line: colour, lineAlpha: 0.16, thick: thick * 4, round: true })
      + path(line(7), { line: colour, lineAlpha: 0.7, thick: thick * 1.8, round: true })
      + path(line(7), { line: '#ffffff', thick: thick * 0.6, round: true }) + path(line(4), { line: '#ffffff', thick, round: true })
      + (thick > 2 ? bolt(seed + 31, twigX, twigY, angle + (scatter(seed) > 0.5 ? 0.9 : -0.9), length * 0.4, thick * 0.5) : '');
  };
  const bolts = times(5, (index) => {
    const seed = beat + index * 13;
    return bolt(seed, x, y, index * 1.257 + scatter(beat) * 6 + scatter(seed) * 0.6, radius * (0.6 + 0.36 * scatter(seed + 5)), 2.6);
  });
  return halo(x, y, radius * 0.64, colour, 0.55) + bolts + halo(x, y, radius * 0.26, '#ffffff', 0.8);
}

/** A bubble of clear light with a thin rim: rounder than an egg, for machines have corners. */
export function shield(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#6fb7ee');
  const beat = 0.5 + 0.5 * wave(time);
  const [x, y] = [width / 2, height / 2];
  const bubble = (inset: number, paint: Paint) => {
    const [left, top, right, bottom] = [inset, inset, width - inset, height - inset];
    const [h, v] = [(x - inset) * 0.62, (y - inset) * 0.62];
    const upper = d`M${left} ${y}C${left} ${y - v} ${x - h} ${top} ${x} ${top}C${x + h} ${top} ${right} ${y - v} ${right} ${y}`;
    return path(upper + d`C${right} ${y + v} ${x + h} ${bottom} ${x} ${bottom}C${x - h} ${bottom} ${left} ${y + v} ${left} ${y}Z`, paint);
  };
  const rim = mix(colour, '#ffffff', 0.6);
  const shine = { line: '#ffffff', thick: 3, lineAlpha: 0.55 + 0.35 * beat, round: true };
  return bubble(4, { fill: glow([`${colour}/0`, `${colour}/0.02`, `${colour}/${0.2 + beat * 0.1}`]) })
    + bubble(5, { line: colour, thick: 6, lineAlpha: 0.2 + 0.12 * beat })
    + bubble(4, { line: rim, thick: 2, lineAlpha: 0.8 + 0.2 * beat })
    + path(d`M${width * 0.13} ${height * 0.36}Q${width * 0.18} ${height * 0.16} ${width * 0.36} ${height * 0.1}`, shine);
}

/** Ice that holds what stands in it, from the ground up; light runs over its splinters. */
export function ice(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#8fdcff');
  const splinters = [[0.32, 0.8, -10], [0.7, 0.86, 8], [0.2, 0.46, -8], [0.5, 0.62, 2], [0.81, 0.5, 8]] as const;
  return splinters.map(([middle, high, lean], index) => {
    const x = middle * width;
    const half = width * 0.14;
    const top = height * (1 - high);
    const shoulder = top + half * 1.3;
    // the front ones stand lower; each ends in a point
    const foot = height - (index < 2 ? 14 : 3 + (index % 2) * 5);
    const chip = half * 0.5;
    const shine = Math.max(0, wave(time - index / 5));
    const face = gradient([`#ffffff/${0.62 + 0.3 * shine}`, `${colour}/0.42`, `${colour}/0.6`]);
    const outline = d`M${x - half} ${foot - chip}L${x - half + lean} ${shoulder}L${x + lean * 1.4} ${top + 3}`
      + d`L${x + half + lean} ${shoulder + 6}L${x + half} ${foot - chip * 0.6}L${x - half * 0.2} ${foot}Z`;
    const edge = d`M${x - half * 0.2} ${foot}L${x + lean * 0.9} ${shoulder + half * 0.6}L${x + lean * 1.4} ${top + 3}`;
    return path(outline, { fill: face, line: '#e9f8ff', lineAlpha: 0.85, thick: 2 })
      + path(edge, { line: '#ffffff', lineAlpha: 0.35 + 0.4 * shine, thick: 1.5 });
  }).join('');
}

/** Smoke that drifts off. */
export function smoke(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#8d8a86');
  // a column; or a cloud as wide as the picture, for what lies about a body
  const isCloud = recipe.flag('cloud');
  const count = isCloud ? 15 : 9;
  return times(count, (index) => {
    const run = (time + index / count) % 1;
    const radius = Math.min(width, height) * (0.12 + run * (isCloud ? 0.12 : 0.2));
    const reach = isCloud ? width / 2 - radius : width * 0.2 * (0.5 + run);
    const x = width / 2 + (isCloud ? ((index * 7) % count) / (count - 1) * 2 - 1 : scatter(index) * 2 - 1) * reach;
    return puff(x, height * (0.86 - run * 0.6), radius, colour, 0.75 * bell(run));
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
    const foot = height * (0.92 - run * 0.6);
    const lean = (scatter(index) - 0.5) * half;
    const fill = mix('#ffdf70', colour, Math.min(1, run * 1.6));
    return tongue(x, foot, half, half * 4, lean, { fill, alpha: 0.8 * (1 - run) });
  });
  return halo(width / 2, height * 0.8, width * 0.45, colour, 0.5) + tongues;
}

/** Light about a bar that is full, and a glint that runs along it. It shines downwards: another bar lies close above. */
export function charge(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const beat = 0.5 + 0.5 * wave(time);
  const [left, top, wide, high] = [width * 0.14, height * 0.38, width * 0.72, height * 0.24];
  const ring = (grown: number, alpha: number) =>
    rect(left - grown, top - 1, wide + grown * 2, high + 1 + grown, { fill: colour, alpha }, high / 2 + grown);
  const run = left + wide * time;
  const glint = ellipse(run, height / 2, width * 0.12, height * 0.15, { fill: glow(['#ffffff/1', '#ffffff/0.45', '#ffffff/0']) });
  return [6, 4.5, 3, 1.5].map((grown) => ring(grown, 0.1 + 0.1 * beat)).join('')
    + rect(left, top, wide, high, { fill: mix(colour, '#ffffff', 0.55), alpha: 0.55 + 0.35 * beat }, high / 2)
    + glint;
}

/** Rays that turn behind a prize; with less `strength` they let see what lies below. */
export function rays(recipe: Recipe) {
  const { x, y, radius } = middleOf(recipe);
  const colour = recipe.colour('colour', 'amber');
  const count = 12;
  const outline = times(count, (index) => {
    const angle = (index * Math.PI * 2) / count;
    const [a, b] = [spread(angle - 0.1, radius), spread(angle + 0.1, radius)];
    return d`M${x} ${y}L${x + a[0]} ${y + a[1]}L${x + b[0]} ${y + b[1]}Z`;
  });
  const strength = recipe.number('strength', 1);
  const light = glow([`${mix(colour, '#ffffff', 0.5)}/${0.75 * strength}`, `${colour}/${0.35 * strength}`, `${colour}/0`]);
  return soften(recipe, radius * 0.02, path(outline, { fill: light })) + halo(x, y, radius * 0.5, colour, 0.6 * strength);
}

/** The drawing without hard edges. */
function soften({ width, height }: Recipe, by: number, drawing: string) {
  const id = freshId();
  const region = `filterUnits="userSpaceOnUse" x="0" y="0" width="${width}" height="${height}"`;
  return `<filter id="${id}" ${region}><feGaussianBlur stdDeviation="${by.toFixed(1)}"/></filter><g filter="url(#${id})">${drawing}</g>`;
}

/** Light that runs over a button; the button lies below it. */
export function shine(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const run = time * 1.8;
  if (run > 1) return '';
  const x = run * (width + height * 1.5) - height * 0.5;
  const part = height * 0.7;
  const light = gradient(['#ffffff/0', '#ffffff/0.65', '#ffffff/0'], true);
  return path(d`M${x} 4h${part}l${-height * 0.5} ${height - 8}h${-part}Z`, { fill: light });
}

/** Light that runs round the edge of a frame or, with round=yes, of a disc. */
export function edge(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', 'amber');
  const inset = recipe.number('inset', 10);
  const isRound = recipe.flag('round');
  const [right, bottom] = [width - inset, height - inset];
  const around = isRound ? Math.PI * (right - inset) : (right + bottom - inset * 2) * 2;
  const box =
    d`M${inset + 12} ${inset}H${right}V${bottom - 12}` +
    d`L${right - 12} ${bottom}H${inset}V${inset + 12}Z`;
  const run = (share: number, lead: number, thick: number, line: string, lineAlpha: number) => {
    const dash: [number, number] = [around * share, around * (0.5 - share)];
    const paint = { line, lineAlpha, thick, round: true, dash, dashStart: around * (lead - time / 2) };
    return isRound ? circle(width / 2, height / 2, (right - inset) / 2, paint) : path(box, paint);
  };
  return run(0.2, 0, 9, colour, 0.28) + run(0.16, 0.03, 5, colour, 0.75) + run(0.06, 0.11, 3, '#ffffff', 0.95);
}

/** A chest that wants to be opened: it shakes in its light. */
export function chest(recipe: Recipe, time: number) {
  const { x, y, radius } = middleOf(recipe);
  const colour = recipe.colour('colour', 'amber');
  const size = radius * 1.48;
  return (
    halo(x, y, radius, colour, 0.7 + 0.3 * wave(time)) +
    icon(recipe.icon || 'locked-chest', x - size / 2, y - size / 2, size, {
      fill: gradient([mix(colour, '#ffffff', 0.45), mix(colour, '#3a1a00', 0.25)]),
      outline: '#2a1405',
      outlineWidth: 2.5,
      rotation: wave(time * 2) * 5,
    })
  );
}

/** A pillar of light that sets something down on the ground. */
export function beamdown(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const colour = recipe.colour('colour', '#59c8ff');
  const power = bell(Math.min(1, time * 1.15));
  const foot = height * 0.955;
  const wide = width * 0.22 * power;
  const light = gradient([`${colour}/0`, `${colour}/${0.55 * power}`, `#ffffff/${0.85 * power}`]);
  const rings = times(3, (index) => {
    const run = (time * 1.4 + index / 3) % 1;
    const paint = { line: colour, thick: 5, lineAlpha: (1 - run) * power };
    return ellipse(width / 2, foot, width * 0.42 * run, height * 0.05 * run, paint);
  });
  const motes = times(10, (index) => {
    const run = (time + scatter(index)) % 1;
    const x = width / 2 + (scatter(index + 8) - 0.5) * width * 0.36;
    const paint = { fill: '#ffffff', alpha: 0.8 * power * (1 - run) };
    return rect(x, foot - run * height * 0.8, 4, height * 0.07, paint, 2);
  });
  const beam = rect((width - wide) / 2, 0, wide, foot, { fill: light }, wide * 0.4);
  return soften(recipe, width * 0.03, beam) + rings + motes;
}

/** A ring that spreads from what should be tapped. */
export function pulse(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const line = recipe.colour('colour', 'amber');
  const ring = (run: number) => {
    const grown = 0.45 + run * 0.55;
    const paint = { line, thick: 6 * (1 - run) + 1, lineAlpha: 1 - run };
    return ellipse(width / 2, height / 2, (width / 2 - 5) * grown, (height / 2 - 5) * grown, paint);
  };
  return ring(time) + ring((time + 0.5) % 1);
}

/** Light bursts, a wave runs out and sparks fly apart: a level, a prize, a new hero. */
export function burst(recipe: Recipe, time: number) {
  const { x, y, radius } = middleOf(recipe);
  const colour = recipe.colour('colour', 'amber');
  const pale = mix(colour, '#ffffff', 0.62);
  const grown = easeOut(time);
  const fade = (1 - time) ** 1.6;
  // thin rays of unlike length, which leave the middle behind
  const rays = times(18, (index) => {
    const angle = (index / 18) * Math.PI * 2 + scatter(index) * 0.3;
    const long = radius * (0.5 + scatter(index + 30) * 0.48);
    const [from, to] = [long * Math.min(0.86, grown * 0.9), long * Math.min(1, 0.25 + grown)];
    const half = radius * 0.022 * fade * (0.6 + scatter(index + 9));
    const [a, b, side] = [spread(angle, from), spread(angle, to), spread(angle + Math.PI / 2, half)];
    const outline = d`M${x + a[0]} ${y + a[1]}L${x + (a[0] + b[0]) / 2 + side[0]} ${y + (a[1] + b[1]) / 2 + side[1]}` +
      d`L${x + b[0]} ${y + b[1]}L${x + (a[0] + b[0]) / 2 - side[0]} ${y + (a[1] + b[1]) / 2 - side[1]}Z`;
    return path(outline, { fill: index % 3 ? pale : '#ffffff', alpha: Math.min(1, fade * 1.5) });
  });
  const glints = times(11, (index) => {
    const [right, down] = spread(index * 2.4 + 0.5, radius * (0.3 + scatter(index) * 0.56) * grown);
    const [px, py] = [x + right, y + down + radius * 0.16 * time * time];
    const beat = Math.max(0, 1 - time) * (0.55 + 0.45 * wave(time * 2 + scatter(index)));
    const size = radius * 0.15 * beat * (0.6 + scatter(index + 4));
    if (size < 0.6) return '';
    const thin = size * 0.09;
    const star = d`M${px} ${py - size}Q${px + thin} ${py - thin} ${px + size} ${py}Q${px + thin} ${py + thin} ${px} ${py + size}` +
      d`Q${px - thin} ${py + thin} ${px - size} ${py}Q${px - thin} ${py - thin} ${px} ${py - size}Z`;
    return halo(px, py, size * 0.8, colour, 0.55 * beat) + path(star, { fill: '#ffffff' });
  });
  // the wave is gone before the sparks: alone it would be a bare circle
  const ring = (thick: number, lineAlpha: number, line: string) =>
    circle(x, y, radius * 0.9 * grown, { line, thick: Math.max(0.4, thick * (1 - time)), lineAlpha: lineAlpha * fade * Math.max(0, 1 - time * 1.4) });
  return (
    halo(x, y, radius * (0.5 + grown * 0.35), colour, 0.62 * fade) +
    halo(x, y, radius * 0.26 * (1 - time * 0.6), '#fff6d8', Math.max(0, 1 - time * 2.6)) +
    ring(radius * 0.16, 0.2, colour) + ring(radius * 0.07, 0.5, pale) + ring(radius * 0.022, 1, '#ffffff') +
    rays + glints
  );
}

/** Water that jumps up where something has fallen in. */
export function splash(recipe: Recipe, time: number) {
  const { width, height } = recipe;
  const [x, foot] = [width / 2, height * 0.84];
  const colour = recipe.colour('colour', '#a9e6ea');
  const arch = 4 * time * (1 - time);
  const crown = times(7, (index) => {
    const way = (index - 3) / 3;
    const high = height * (0.62 - 0.3 * Math.abs(way)) * arch;
    return tongue(x + way * width * (0.16 + 0.16 * time), foot, width * 0.05, high, way * width * 0.1, { fill: index % 2 ? colour : '#f2ffff', alpha: 0.9 * (1 - time) });
  });
  const drops = times(12, (index) => {
    const way = scatter(index) * 2 - 1;
    const up = height * (0.5 + 0.32 * scatter(index + 7)) * arch;
    return circle(x + way * width * 0.46 * time, foot - up, 3 * (1 - time * 0.6), { fill: '#f2ffff', alpha: 1 - time });
  });
  const ring = { line: '#f2ffff', thick: 3 * (1 - time), lineAlpha: 0.9 * (1 - time) };
  return ellipse(x, foot, width * 0.46 * easeOut(time), height * 0.13 * easeOut(time), ring) + crown + drops;
}

function middleOf({ width, height }: Recipe) {
  return { x: width / 2, y: height / 2, radius: Math.min(width, height) / 2 };
}

/** A ring on the ground and light about whoever stands in it. */
function aura({ width, height }: Recipe, colour: string, time: number) {
  const beat = 0.85 + 0.15 * wave(time);
  const [x, y] = [width / 2, height * 0.86];
  const [wide, high] = [width * 0.42 * beat, height * 0.1 * beat];
  const dashes: Paint = { line: '#ffffff', thick: 1.5, lineAlpha: 0.5, dash: [14, 10], dashStart: time * 24 };
  return (
    ellipse(x, y, wide, high, { fill: colour, alpha: 0.18, line: colour, thick: 3, lineAlpha: 0.85 }) +
    ellipse(x, y, wide * 0.72, high * 0.72, dashes) +
    ellipse(x, height * 0.72, width * 0.46, height * 0.62, { fill: glow([`${colour}/0.33`, `${colour}/0`]) })
  );
}

/** A photographed machine on the middle of the lower edge. */
export function machine({ width, height, icon }: Recipe) {
  const size = Math.min(width, height);
  return group(d`translate(${(width - size) / 2} ${height - size}) scale(${String(size / 128)})`, pictureBody(icon) ?? '');
}

function halo(x: number, y: number, radius: number, colour: string, alpha: number) {
  if (alpha <= 0) return '';
  const core = `${mix(colour, '#ffffff', 0.6)}/${alpha}`;
  return circle(x, y, radius, { fill: glow([core, `${colour}/${alpha * 0.55}`, `${colour}/0`]) });
}

/** A ball of smoke with a soft rim. */
function puff(x: number, y: number, radius: number, colour: string, alpha: number) {
  if (alpha <= 0) return '';
  const core = `${mix(colour, '#ffffff', 0.15)}/${alpha}`;
  return circle(x, y, radius, { fill: glow([core, `${colour}/${alpha * 0.7}`, `${colour}/0`]) });
}

/** A single flame that stands on its foot. */
function tongue(x: number, foot: number, half: number, high: number, lean: number, paint: Paint) {
  const [left, right, base] = [x - half, x + half, foot - half * 0.5];
  const tip = d`${x + lean} ${foot - high}`;
  const rise = d`M${left} ${base}Q${left} ${foot - high * 0.6} ` + tip;
  const fall = d`Q${right} ${foot - high * 0.5} ${right} ${base}Q${x} ${foot + half * 0.8} ${left} ${base}Z`;
  return path(rise + fall, paint);
}

function ray(x: number, y: number, angle: number, from: number, to: number, paint: Paint) {
  const [a, b] = [spread(angle, from), spread(angle, to)];
  return path(d`M${x + a[0]} ${y + a[1]}L${x + b[0]} ${y + b[1]}`, { ...paint, round: true });
}

function spread(angle: number, distance: number): [number, number] {
  return [Math.cos(angle) * distance, Math.sin(angle) * distance];
}

function times(count: number, draw: (index: number) => string) {
  return Array.from({ length: count }, (_, index) => draw(index)).join('');
}

/** A number from 0 to 1 that looks random and is the same for the same index. */
function scatter(index: number) {
  const value = Math.sin(index * 127.1 + 11.7) * 43758.5453;
  return value - Math.floor(value);
}

/** From -1 to 1 and back in a time of 1. */
function wave(time: number) {
  return Math.sin(time * Math.PI * 2);
}

/** From 0 up to 1 and down to 0. */
function bell(time: number) {
  return Math.sin(time * Math.PI);
}

function easeOut(time: number) {
  return 1 - (1 - time) ** 3;
}
