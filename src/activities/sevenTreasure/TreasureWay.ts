import { Shape } from '../../engine/display/Shape.ts';

/** The middle of a chest in its slot. */
const CHEST = { x: 95, y: 64 };
/** No dash lies so near to a chest's middle, nor on the words below it. */
const CLEAR = 54;
const WORDS = { half: 46, end: 82 };
/** How far the way swings out between two chests. */
const SWING = 0.36;
const STEPS = 60;
const DASH = { length: 16, gap: 11 };
const AHEAD = { width: 9, colour: 0x7a3c12 };
const WALKED = { width: 11, colour: 0xd8402a };

type Point = readonly [x: number, y: number];

/** The dashed way from chest to chest; what is walked already is red. */
export class TreasureWay extends Shape {
  constructor(private readonly places: readonly (readonly number[])[]) {
    super();
  }

  /** `opened`: whether the chest at each place is. */
  show(opened: readonly boolean[]): void {
    this.clear();
    const chests = opened.map((_, i) => this.#middleOf(i));
    for (const [i, isOpened] of opened.slice(0, -1).entries()) {
      const { width, colour } = isOpened ? WALKED : AHEAD;
      this.line(width, colour);
      for (const dash of dashesOf(bend(chests[i], chests[i + 1], i % 2 ? -SWING : SWING))) {
        if (dash.some((point) => chests.some((chest) => isCovered(point, chest)))) continue;
        const [from, ...rest] = dash;
        this.moveTo(...from);
        for (const point of rest) this.lineTo(...point);
      }
    }
  }

  #middleOf(place: number): Point {
    const [x, y] = this.places[place];
    return [x + CHEST.x, y + CHEST.y];
  }
}

const distance = ([x, y]: Point, [toX, toY]: Point) => Math.hypot(toX - x, toY - y);

const isCovered = (point: Point, chest: Point) => distance(point, chest) < CLEAR
  || (Math.abs(point[0] - chest[0]) < WORDS.half && point[1] > chest[1] && point[1] < chest[1] + WORDS.end);

/** Points of a bow between two chests. */
function bend(from: Point, to: Point, swing: number): Point[] {
  const over = [(from[0] + to[0]) / 2 + (to[1] - from[1]) * swing * 2, (from[1] + to[1]) / 2 - (to[0] - from[0]) * swing * 2];
  const at = (t: number, axis: 0 | 1) => (1 - t) ** 2 * from[axis] + 2 * t * (1 - t) * over[axis] + t ** 2 * to[axis];
  return Array.from({ length: STEPS + 1 }, (_, i): Point => [at(i / STEPS, 0), at(i / STEPS, 1)]);
}

function dashesOf(points: readonly Point[]): Point[][] {
  const dashes: Point[][] = [];
  let walked = 0;
  let last: number | undefined;
  for (const [i, point] of points.entries()) {
    if (i) walked += distance(points[i - 1], point);
    const dash = Math.floor(walked / (DASH.length + DASH.gap));
    if (walked % (DASH.length + DASH.gap) > DASH.length) continue;
    if (dash === last) dashes.at(-1)!.push(point);
    else dashes.push([point]);
    last = dash;
  }
  return dashes.filter(({ length }) => length > 1);
}
