import { Blocks } from './Blocks.ts';
import type { Recipe } from './Recipe.ts';
import { circle, clip, d, ellipse, glow, gradient, icon, mix, path, rect } from './svg.ts';

/** The buildings of the player's base. */

const INK = '#0c141b';
const SAND = '#a8906a';
const STEEL = '#5f7686';
const OLIVE = '#6f7c4f';
const SLAB = '#565a57';
const RUST = '#9a5a3e';
const GLASS = '#8fd8ff';
const SUN = '#ffc07a';

type Draw = (width: number, height: number) => string;
const BUILDINGS: Record<string, Draw> = { arena, signals, caves, camp, fort, airfield, hall };

/** look=arena, signals, caves, camp, fort, airfield, hall. */
export function building(recipe: Recipe) {
  const look = recipe.text('look');
  const draw = BUILDINGS[look];
  if (!draw) recipe.fault(`look=${look} is not one of ${Object.keys(BUILDINGS).join(', ')}`);
  return draw?.(recipe.width, recipe.height) ?? '';
}

/** Walls with a tower at each corner, around a keep with a gun. */
function fort(width: number) {
  const at = new Blocks(width / 2, 58);
  const side = 118;
  const tower = (x: number, y: number) =>
    at.box([x - 4, y - 4, 0], [24, 24, 42], SAND, { right: { columns: 1 }, left: { columns: 1 } }) +
    at.lamp(x + 8, y + 8, 46, 12);
  return (
    at.shadow(side / 2 + 6, side / 2 + 6, 126) +
    tower(0, 0) +
    at.box([20, 2, 0], [side - 40, 12, 26], SAND) +
    at.box([2, 20, 0], [12, side - 40, 26], SAND) +
    at.pad(14, 14, side - 28, side - 28, '#4d4838') +
    at.box([34, 34, 0], [50, 50, 40], STEEL, { left: { columns: 3 }, right: { columns: 3 } }) +
    at.drum([59, 59, 40], 17, 12, OLIVE) +
    barrel(at.at(59, 59, 50)) +
    at.flag(38, 80, 40, 46, '#c9781f') +
    tower(side - 16, 0) +
    tower(0, side - 16) +
    at.box([side - 14, 20, 0], [12, side - 40, 26], SAND) +
    at.box([20, side - 14, 0], [side - 40, 12, 26], SAND) +
    gate(at, side) +
    tower(side - 16, side - 16)
  );
}

function barrel([x, y]: [number, number]) {
  const outline = d`M${x + 4} ${y - 4}L${x + 46} ${y + 10}L${x + 44} ${y + 16}L${x + 2} ${y + 4}Z`;
  return path(outline, { fill: '#7d8f9b', line: INK });
}

function gate(at: Blocks, side: number) {
  const [from, to] = [side / 2 - 13, side / 2 + 13];
  return at.face([[from, side - 2, 0], [to, side - 2, 0], [to, side - 2, 20], [from, side - 2, 20]], '#f7c65a', INK, 3);
}

/** Headquarters with the colours of the legion, between barracks. */
function camp(width: number) {
  const at = new Blocks(width / 2, 64);
  const top = mix(STEEL, '#dfe8ee', 0.15);
  const glass = { columns: 3, colour: GLASS };
  const barracks = (x: number, y: number) =>
    at.box([x, y, 0], [40, 62, 20], OLIVE, { right: { columns: 4 }, left: { columns: 2 } }) +
    at.box([x + 9, y + 6, 20], [22, 50, 7], mix(OLIVE, INK, 0.2));
  return (
    at.shadow(30, 30, 126) +
    barracks(-36, 32) +
    at.box([-6, -6, 0], [72, 72, 42], STEEL, { left: { columns: 4, rows: 2 }, right: { columns: 4, rows: 2 } }) +
    at.box([10, 10, 42], [40, 40, 14], top, { left: glass, right: glass }) +
    at.flag(2, 58, 42, 44, '#d8433b') +
    at.flag(58, 2, 42, 44, '#d8433b') +
    barracks(62, -46) +
    at.lamp(70, 70, 6, 16)
  );
}

/** Dishes that listen for other bases. */
function signals(width: number) {
  const at = new Blocks(width / 2, 50);
  return (
    at.shadow(26, 26, 70) +
    at.box([0, 0, 0], [54, 54, 22], STEEL, { left: { columns: 3, colour: GLASS }, right: { columns: 3 } }) +
    at.pole(6, 46, 22, 40) +
    at.lamp(6, 46, 62, 9, '#ff6a55') +
    dish(...at.at(28, 22, 26), 64)
  );
}

function dish(x: number, foot: number, size: number) {
  const look = { fill: gradient(['#dfe8ee', '#75899a']), outline: INK };
  return icon('radar-dish', x - size / 2, foot - size * 0.86, size, look);
}

/** A steel door into the rock. */
function caves(width: number, height: number) {
  const foot = height - 16;
  const middle = width / 2;
  const peak = d`M74 ${foot - 121}L98 ${foot - 104}L112 ${foot - 76}L136 ${foot - 50}L150 ${foot}`;
  const slope = d`L4 ${foot}L14 ${foot - 52}L34 ${foot - 74}L48 ${foot - 108}Z`;
  const arch = (inset: number) => {
    const [half, low, high] = [40 - inset, foot - 34, foot - 62 + inset];
    const roof = d`L${middle - half + 16} ${high}H${middle + half - 16}L${middle + half} ${low}`;
    return d`M${middle - half} ${foot}V${low}` + roof + d`V${foot}Z`;
  };
  const leaves = d`M${middle} ${foot - 60}V${foot}M${middle - 30} ${foot - 26}H${middle + 30}`;
  const sill = d`M${middle - 44} ${foot - 6}h88v13h-88Z`;
  const stripes = [0, 1, 2, 3, 4].map((index) => d`M${middle - 42 + index * 19} ${foot + 7}l11 -13h8l-11 13Z`).join('');
  const alarm = (x: number) =>
    circle(x, foot - 36, 13, { fill: glow(['#ff7a55/0.9', '#ff5a3a/0.25', '#ff5a3a/0']) }) +
    circle(x, foot - 36, 2.5, { fill: '#ffe0d0' });
  return (
    ellipse(middle, foot, 76, 16, { fill: glow(['#000000/0.6', '#000000/0.4', '#000000/0']) }) +
    path(peak + slope, { fill: gradient(['#8a7b63', '#574d41', '#2d2a27']), line: INK, thick: 2.5, round: true }) +
    path(peak + d`H118L108 ${foot - 60}L86 ${foot - 82}Z`, { fill: SUN, alpha: 0.22 }) +
    path(arch(0), { fill: gradient(['#7d909d', '#3a4c58']), line: INK, thick: 2.5 }) +
    path(arch(10), { fill: gradient(['#2a0d0a', '#8a2a1c', '#f0683a']), line: INK }) +
    clip(arch(10), path(leaves, { line: INK, thick: 3 })) +
    path(sill, { fill: '#f7c65a', line: INK }) +
    clip(sill, path(stripes, { fill: INK })) +
    alarm(middle - 46) +
    alarm(middle + 46)
  );
}

/** A dome of glass, lit from inside. */
function hall(width: number) {
  const at = new Blocks(width / 2, 98);
  const [x, y] = at.at(0, 0, 46);
  const dome = d`M${x - 66} ${y}A66 46 0 0 1 ${x + 66} ${y}A66 33 0 0 1 ${x - 66} ${y}Z`;
  const rib = (off: number) =>
    d`M${x + off * 1.35} ${y + 30 - Math.abs(off) * 0.42}Q${x + off * 1.3} ${y - 30} ${x} ${y - 46}`;
  const shine = { line: '#ffffff', lineAlpha: 0.75, thick: 4, round: true };
  const aerial = (side: number) => at.pole(side, -side, 20, 56) + at.lamp(side, -side, 78, 11, GLASS);
  return (
    at.shadow(6, 6, 130) +
    aerial(50) +
    aerial(-50) +
    at.drum([0, 0, 0], 116, 30, STEEL) +
    lights(at.at(0, 0, 30), 116, 9, 13, '#ffd98a') +
    at.drum([0, 0, 30], 82, 16, mix(STEEL, '#dfe8ee', 0.12)) +
    path(dome, { fill: gradient(['#d6f1ff', '#5fb0de', '#24506e']), line: INK, thick: 2.5 }) +
    path([-44, -15, 15, 44].map(rib).join(''), { line: '#16303f', thick: 2 }) +
    path(d`M${x - 38} ${y - 26}Q${x - 20} ${y - 39} ${x} ${y - 39}`, shine)
  );
}

/** Windows around a drum, hanging below its edge. */
function lights([x, y]: [number, number], radius: number, below: number, size: number, colour: string) {
  const count = 9;
  return Array.from({ length: count }, (_, index) => {
    const off = ((index + 0.5) / count - 0.5) * 1.7;
    const down = (Math.sqrt(1 - off ** 2) * radius) / 2;
    const wide = size * (1 - off ** 2 * 0.5);
    return rect(x + off * radius - wide / 2, y + down + below, wide, size, { fill: colour, line: INK, thick: 1.3 });
  }).join('');
}

/** A control tower and a transport that is ready to leave. */
function airfield(width: number) {
  const at = new Blocks(width / 2, 74);
  const side = 116;
  const [x, y] = at.at(74, 74);
  const corners = [[side, 0], [side, side], [0, side], [side, side / 2], [side / 2, side]] as const;
  const [door, glass] = [{ columns: 1, rows: 3 }, { columns: 4, colour: GLASS }];
  const copter = { fill: gradient(['#a5b57a', '#5a6a3c']), outline: '#171d10', outlineWidth: 2.4 };
  return (
    at.shadow(side / 2 + 6, side / 2 + 6, 122) +
    at.box([0, 0, -6], [side, side, 6], SLAB) +
    at.box([8, 6, 0], [34, 34, 54], SAND, { left: door, right: door }) +
    at.box([2, 0, 54], [46, 46, 20], STEEL, { left: glass, right: glass }) +
    at.pole(25, 23, 74, 16) +
    at.lamp(25, 23, 88, 10, '#ff6a55') +
    ellipse(x, y, 56, 28, { line: '#f7c65a', thick: 4 }) +
    ellipse(x, y, 44, 22, { fill: '#000000', alpha: 0.3 }) +
    icon('helicopter', x - 52, y - 82, 104, copter) +
    corners.map(([right, left]) => at.lamp(right - 4, left - 4, 2, 9)).join('')
  );
}

/** Floodlights on a ring, in which the champion stands. */
function arena(width: number, height: number) {
  const at = new Blocks(width / 2, height - 80);
  const [x, y] = at.at(0, 0, 58);
  const mast = (off: number, down: number, high: number) => {
    const top = y + down - high;
    const bulb = { fill: '#fff3cf', line: INK, thick: 1 };
    const beam = d`M${x + off - 14} ${top}H${x + off + 14}L${x + off * 0.1 + 46} ${y}H${x + off * 0.1 - 46}Z`;
    return (
      rect(x + off - 2.5, top, 5, high, { fill: '#8598a4', line: INK, thick: 1.4 }) +
      path(beam, { fill: gradient(['#ffe9b0/0.26', '#ffe9b0/0']) }) +
      rect(x + off - 15, top - 7, 30, 14, { fill: '#3d5261', line: INK }) +
      [-9, 0, 9].map((aside) => circle(x + off + aside, top, 3.4, bulb)).join('') +
      circle(x + off, top, 24, { fill: glow(['#ffe9b0/0.5', '#ffe9b0/0']) })
    );
  };
  const mech = { fill: gradient(['#f0dcae', '#a98a52', '#5b4726']), outline: '#1c140a', outlineWidth: 2.4 };
  return (
    at.shadow(4, 4, 132) +
    at.drum([0, 0, 0], 120, 58, RUST) +
    lights(at.at(0, 0, 58), 120, 18, 18, '#f0a94a') +
    ellipse(x, y, 98, 48, { fill: gradient(['#2a2320', '#5d4a38']), line: INK }) +
    ellipse(x, y + 5, 78, 36, { fill: glow(['#ffe2a0', '#c9944e', '#6b4f33']), line: '#f7c65a', thick: 2 }) +
    mast(-92, -22, 118) +
    mast(92, -22, 118) +
    ellipse(x, y + 8, 46, 16, { fill: '#000000', alpha: 0.45 }) +
    icon('battle-mech', x - 66, y - 118, 132, mech)
  );
}
