/*
 * Draws a whole base as one SVG string, from tables of places on the ground. `Blocks` turns ground
 * positions into picture positions, and each helper returns markup for its own area. Strings are
 * joined from back to front, since later SVG covers earlier: scene, roads and slabs, airstrip,
 * depot, parked machines, lamps. The tables share one system of coordinates, so moving an area
 * means moving what is parked on it as well.
 */
import { Blocks } from './Blocks.ts';
import type { Recipe } from './Recipe.ts';
import { scene } from './scenes.ts';
import { clip, d, gradient, icon, mix, path, type Paint } from './svg.ts';

/**
 * On the ground, not in the picture: x leads to the lower right, y to the lower left. A road to
 * the lower right therefore has a fixed y, and one to the lower left a fixed x.
 */
type Place = readonly [x: number, y: number];

/** Where buildings stand, and how far their slabs reach. */
const SLABS = [
  [5, 163, 84], [155, 15, 46], [289, 135, 84], [313, 363, 86], [499, 355, 50], [494, 650, 74], [707, 703, 80],
] as const;
/** The middle of the roads that lead to the lower right, and of those that lead to the lower left. */
const ROADS = { right: [248, 524], left: [418, 602] };
const HALF_ROAD = 22;
/** Beyond the edges of the picture. */
const FAR = 1800;
/**
 * Covers x from -240 to 380 and y from 760 to 890; the jets stand beside it at y 690.
 */
const RUNWAY = { x: -240, y: 760, long: 620, wide: 130 };
const HANGARS = [-100, 40, 180, 320];
/**
 * Reaches from x 392 to 712 and from y -292 to 28. The tanks, at x 462 to 642 and y -222 to -42,
 * have to stay within that.
 */
const TANK_PARK = { x: 392, y: -292, side: 320 };
const SILOS: Place[] = [[780, 60], [870, 60], [780, 150], [870, 150]];
/** What stands about: icon, size, places from the back to the front. */
const PARKED: [string, number, Place[]][] = [
  ['jet-fighter', 92, [[-110, 690], [30, 690], [170, 690]]],
  ['battle-tank', 84, [-222, -132, -42].flatMap((y) => [462, 552, 642].map((x): Place => [x, y]))],
  ['missile-launcher', 96, [[960, 300], [1060, 300], [1160, 300], [1010, 410], [1110, 410]]],
  ['truck', 74, [[606, 840], [606, 1010], [606, 1180]]],
  ['barracks-tent', 92, [[512, 1120], [512, 1240], [512, 1360]]],
];

/** The player's base at dusk: roads and slabs for the buildings, an airstrip on their left, a depot on their right. */
export function base(recipe: Recipe) {
  const { width, height } = recipe;
  const horizon = recipe.number('horizon', 0.25) * height;
  const ground = new Blocks(width / 2, 420);
  // Roads run on by FAR in both directions, so they are cut off just below the horizon, or they
  // would cross the sky.
  const land = d`M0 ${horizon + 3}H${width}V${height}H0Z`;
  const parked = PARKED.flatMap(([name, size, places]) => places.map((place) => machine(ground, name, size, place)));
  return (
    scene(recipe) +
    clip(land, roads(ground) + SLABS.map(([x, y, half]) => slab(ground, x, y, half)).join('')) +
    airstrip(ground) +
    depot(ground) +
    parked.join('') +
    lamps(ground)
  );
}

function roads(ground: Blocks) {
  const [tar, edge, half] = ['#38383a', '#201d18', HALF_ROAD];
  const { right, left } = ROADS;
  // Plain squares of tar, edged in their own colour and drawn last: they hide the edges and dashes
  // of both roads where these meet. The one at 418, 248 spans 396 to 440 and 226 to 270.
  const crossings = left.flatMap((x) => right.map((y) => ground.pad(x - half, y - half, half * 2, half * 2, tar, tar)));
  const lanes = [
    ...right.map((y) => ground.outline([[-FAR, y], [FAR, y]])),
    ...left.map((x) => ground.outline([[x, -FAR], [x, FAR]])),
  ];
  return (
    right.map((y) => ground.pad(-FAR, y - half, FAR * 2, half * 2, tar, edge)).join('') +
    left.map((x) => ground.pad(x - half, -FAR, half * 2, FAR * 2, tar, edge)).join('') +
    path(lanes.join(''), { line: '#e0ad4e', lineAlpha: 0.75, thick: 3, dash: [20, 16] }) +
    crossings.join('')
  );
}

function slab(ground: Blocks, x: number, y: number, half: number) {
  const [west, east, north, south] = [x - half, x + half, y - half, y + half];
  // Two joints each way make nine equal plates: with a `half` of 84 they lie 28 from the middle,
  // and each plate is 56 wide.
  const joints = [-half / 3, half / 3].map(
    (at) => ground.outline([[x + at, north], [x + at, south]]) + ground.outline([[west, y + at], [east, y + at]]),
  );
  return (
    ground.pad(west, north, half * 2, half * 2, gradient(['#7a7666', '#5b584d']), '#2a2822') +
    path(joints.join(''), { line: '#2a2822', lineAlpha: 0.5, thick: 2 })
  );
}

/** One at each crossing. */
function lamps(ground: Blocks) {
  // Stands 8 beyond the edges of both roads: the crossing at 418, 248 has its lamp at 448, 278.
  const corners = ROADS.left.flatMap((x) => ROADS.right.map((y) => [x + HALF_ROAD + 8, y + HALF_ROAD + 8] as const));
  return corners.map(([x, y]) => ground.pole(x, y, 0, 40) + ground.lamp(x, y, 42, 34)).join('');
}

function airstrip(ground: Blocks) {
  const { x, y, long, wide } = RUNWAY;
  const line: Paint = { line: '#e9f1f7', lineAlpha: 0.7, thick: 5, dash: [46, 34] };
  let lights = '';
  // 620 is ten steps of 62, so each side gets eleven lights, one at either end. With a length that
  // isn't a multiple of 62 the last would fall short of the end.
  for (let at = x; at <= x + long; at += 62) {
    for (const side of [y - 4, y + wide + 4]) lights += ground.lamp(at, side, 0, 10, '#8fd8ff');
  }
  // The upper box starts at 34, the height of the lower one, and is set in by 8 and 6 at the
  // sides, which makes a stepped roof.
  const hangar = (at: number) =>
    ground.shadow(at + 40, y + 226, 76) +
    ground.box([at, y + 190, 0], [84, 60, 34], '#6f7c4f', { left: { columns: 3 } }) +
    ground.box([at + 8, y + 196, 34], [68, 48, 9], mix('#6f7c4f', '#0c141b', 0.2));
  return (
    ground.pad(x, y, long, wide, gradient(['#45494d', '#303337']), '#1a1b1c') +
    path(ground.outline([[x + 30, y + wide / 2], [x + long - 30, y + wide / 2]]), line) +
    lights +
    HANGARS.map(hangar).join('')
  );
}

function depot(ground: Blocks) {
  const { x, y, side } = TANK_PARK;
  const silo = ([right, left]: Place) =>
    ground.shadow(right, left, 54) +
    ground.drum([right, left, 0], 38, 54, '#a8906a') +
    ground.lamp(right, left, 56, 12, '#ff6a55');
  return ground.pad(x, y, side, side, gradient(['#6f6b5d', '#565348']), '#2a2822') + SILOS.map(silo).join('');
}

function machine(ground: Blocks, name: string, size: number, [x, y]: Place) {
  const [across, foot] = ground.at(x, y);
  // The icon is centred across, and 86% of it rises above its spot on the ground: at size 92 that
  // is about 79 up and 13 down, so it seems to stand on its shadow.
  const look = { fill: gradient(['#98a86f', '#566539']), outline: '#171d10', outlineWidth: 2.4 };
  return ground.shadow(x, y, size * 0.56) + icon(name, across - size / 2, foot - size * 0.86, size, look);
}
