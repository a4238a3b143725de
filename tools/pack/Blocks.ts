import { d, ellipse, glow, gradient, mix, path, rect, type Fill } from './svg.ts';

const INK = '#0c141b';
/** The evening sun comes from the right, behind the viewer's shoulder. */
const SUN = '#ffc07a';
const LAMP = '#ffd98a';

type Point = [x: number, y: number, z: number];
/** A corner of a face; without `z` it lies on the ground. */
type Corner = [x: number, y: number, z?: number];

/** Rows of windows in a wall. */
export interface Windows {
  columns: number;
  rows?: number;
  colour?: string;
}
interface Walls {
  left?: Windows;
  right?: Windows;
}

/**
 * Draws blocks seen from above at an angle. `x` leads to the lower right, `y` to the lower left and `z` up,
 * all in pixels; the origin is a point of the picture. Draw from the back to the front.
 */
export class Blocks {
  constructor(private readonly left: number, private readonly top: number) {}

  at(x: number, y: number, z = 0): [number, number] {
    return [this.left + x - y, this.top + (x + y) / 2 - z];
  }

  face(corners: Corner[], fill: Fill, line: string | undefined = INK, thick = 2) {
    return path(this.outline(corners), { fill, line, thick, round: true });
  }

  outline(corners: Corner[]) {
    return `${corners.map((corner, index) => (index ? 'L' : 'M') + d`${this.at(...corner).join(' ')}`).join('')}Z`;
  }

  /** A flat field on the ground. */
  pad(x: number, y: number, wide: number, deep: number, fill: Fill, line?: string) {
    return this.face([[x, y], [x + wide, y], [x + wide, y + deep], [x, y + deep]], fill, line);
  }

  box([x, y, z]: Point, [wide, deep, high]: Point, colour: string, walls: Walls = {}) {
    const [east, south, roof] = [x + wide, y + deep, z + high];
    const shaded = gradient([mix(colour, INK, 0.42), mix(colour, INK, 0.66)]);
    const edge: Corner[] = [[east, y, roof], [east, south, roof], [x, south, roof], [east, south, roof]];
    const sunny = gradient([mix(colour, SUN, 0.3), mix(colour, INK, 0.2)]);
    return (
      this.face([[x, south, z], [east, south, z], [east, south, roof], [x, south, roof]], shaded) +
      this.face([[east, y, z], [east, south, z], [east, south, roof], [east, y, roof]], sunny) +
      this.face([[x, y, roof], [east, y, roof], [east, south, roof], [x, south, roof]], mix(colour, '#dfe8ee', 0.16)) +
      this.face(edge, 'none', mix(colour, SUN, 0.7), 1.4) +
      this.#windows(walls.left, (along, up) => [x + along * wide, south, z + up * high]) +
      this.#windows(walls.right, (along, up) => [east, south - along * deep, z + up * high])
    );
  }

  /** A round block about a middle on the ground. */
  drum([x, y, z]: Point, radius: number, high: number, colour: string) {
    const [middle, foot] = this.at(x, y, z);
    const wall = gradient([mix(colour, INK, 0.55), mix(colour, INK, 0.3), mix(colour, SUN, 0.32)], true);
    const [from, to, flat] = [middle - radius, middle + radius, radius / 2];
    const side = d`M${from} ${foot - high}V${foot}A${radius} ${flat} 0 0 0 ${to} ${foot}V${foot - high}Z`;
    return (
      path(side, { fill: wall, line: INK }) +
      ellipse(middle, foot - high, radius, flat, { fill: mix(colour, '#dfe8ee', 0.16), line: INK })
    );
  }

  lamp(x: number, y: number, z: number, reach = 16, colour = LAMP) {
    const [across, down] = this.at(x, y, z);
    const light = glow([`${colour}/0.85`, `${colour}/0.25`, `${colour}/0`]);
    return ellipse(across, down, reach, reach, { fill: light }) + ellipse(across, down, 2, 2, { fill: '#fff6dc' });
  }

  pole(x: number, y: number, z: number, high: number) {
    const [across, down] = this.at(x, y, z);
    return rect(across - 1.5, down - high, 3, high, { fill: '#93a5b0', line: INK, thick: 1 });
  }

  flag(x: number, y: number, z: number, high: number, colour: string) {
    const [across, down] = this.at(x, y, z + high);
    const cloth = d`M${across + 1} ${down + 2}q9 -5 17 0t16 0v17q-8 5 -16 0t-17 0Z`;
    const fill = gradient([mix(colour, SUN, 0.2), colour]);
    return this.pole(x, y, z, high) + path(cloth, { fill, line: INK, thick: 1.5 });
  }

  /** What a building throws on the ground. */
  shadow(x: number, y: number, reach: number) {
    const [across, down] = this.at(x, y);
    return ellipse(across, down, reach, reach / 2, { fill: glow(['#000000/0.6', '#000000/0.45', '#000000/0']) });
  }

  #windows(windows: Windows | undefined, place: (along: number, up: number) => Point) {
    if (!windows) return '';
    const { columns, rows = 1, colour = LAMP } = windows;
    const [step, rise] = [1 / (columns + 0.4), 1 / (rows + 0.5)];
    let panes = '';
    for (let row = 0; row < rows; row++) {
      for (let column = 0; column < columns; column++) {
        const [from, low] = [step * (column + 0.42), rise * (row + 0.5)];
        const [to, high] = [from + step * 0.56, low + rise * 0.5];
        panes += this.outline([place(from, low), place(to, low), place(to, high), place(from, high)]);
      }
    }
    return path(panes, { fill: colour, alpha: 0.92, line: INK, thick: 1.2 });
  }
}
