import { wrap } from './svg.ts';

export interface Area {
  x: number;
  y: number;
  width: number;
  height: number;
}
interface Piece {
  name: string;
  svg: string;
  area: Area;
}

const GAP = 2;
const WIDEST = 2048;

/** Several drawings in one picture. */
export class Atlas {
  readonly #pieces: Piece[] = [];

  /** A drawing of that size; what lies outside of it is cut off. */
  add(name: string, svg: string, width: number, height: number) {
    const area = { x: 0, y: 0, width: Math.ceil(width), height: Math.ceil(height) };
    this.#pieces.push({ name, svg, area });
  }

  /** Places the pieces in rows, the highest first. Gives the whole and where each piece lies. */
  arrange() {
    const total = this.#pieces.reduce((sum, { area }) => sum + (area.width + GAP) * (area.height + GAP), 0);
    const widest = Math.max(...this.#pieces.map(({ area }) => area.width));
    const width = Math.min(WIDEST, Math.max(widest + GAP * 2, Math.ceil(Math.sqrt(total) * 1.1)));
    let [x, y, row] = [GAP, GAP, 0];
    for (const { area } of [...this.#pieces].sort((a, b) => b.area.height - a.area.height)) {
      if (x + area.width + GAP > width) [x, y, row] = [GAP, y + row + GAP, 0];
      Object.assign(area, { x, y });
      x += area.width + GAP;
      row = Math.max(row, area.height);
    }
    const drawn = this.#pieces.map(
      ({ svg, area }) =>
        `<svg x="${area.x}" y="${area.y}" width="${area.width}" height="${area.height}" overflow="hidden">${svg}</svg>`,
    );
    const frames: Record<string, [number, number, number, number]> = {};
    for (const { name, area } of this.#pieces) frames[name] = [area.x, area.y, area.width, area.height];
    return { svg: wrap(drawn.join(''), width, y + row + GAP), frames };
  }
}
