import { wrap } from './svg.ts';

export interface Area {
  x: number;
  y: number;
  width: number;
  height: number;
}
interface Piece {
  svg: string;
  area: Area;
}

const GAP = 2;
const WIDEST = 2048;

/** Several drawings in one picture. Equal ones lie there once. */
export class Atlas {
  readonly #pieces = new Map<string, Piece>();
  readonly #names = new Map<string, Piece>();

  /** A drawing of that size; what lies outside of it is cut off. */
  add(name: string, svg: string, width: number, height: number) {
    const look = `${width} ${height} ${withoutIds(svg)}`;
    let piece = this.#pieces.get(look);
    if (!piece) {
      piece = { svg, area: { x: 0, y: 0, width: Math.ceil(width), height: Math.ceil(height) } };
      this.#pieces.set(look, piece);
    }
    this.#names.set(name, piece);
  }

  /** Places the pieces in rows, the highest first. Gives the whole and where each piece lies. */
  arrange() {
    const pieces = [...this.#pieces.values()];
    const total = pieces.reduce((sum, { area }) => sum + (area.width + GAP) * (area.height + GAP), 0);
    const widest = Math.max(...pieces.map(({ area }) => area.width));
    const width = Math.min(WIDEST, Math.max(widest + GAP * 2, Math.ceil(Math.sqrt(total) * 1.1)));
    let [x, y, row] = [GAP, GAP, 0];
    for (const { area } of [...pieces].sort((a, b) => b.area.height - a.area.height)) {
      if (x + area.width + GAP > width) [x, y, row] = [GAP, y + row + GAP, 0];
      Object.assign(area, { x, y });
      x += area.width + GAP;
      row = Math.max(row, area.height);
    }
    const drawn = pieces.map(
      ({ svg, area }) =>
        `<svg x="${area.x}" y="${area.y}" width="${area.width}" height="${area.height}" overflow="hidden">${svg}</svg>`,
    );
    const frames: Record<string, [number, number, number, number]> = {};
    for (const [name, { area }] of this.#names) frames[name] = [area.x, area.y, area.width, area.height];
    return { svg: wrap(drawn.join(''), width, y + row + GAP), frames };
  }
}

/** The drawing with its gradients and masks numbered from its own first one. */
function withoutIds(svg: string) {
  const ids = new Map<string, number>();
  return svg.replace(/(?<=id="|url\(#|href="#)g\d+/g, (id) => {
    if (!ids.has(id)) ids.set(id, ids.size);
    return `g${ids.get(id)}`;
  });
}
