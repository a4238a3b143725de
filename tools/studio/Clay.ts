import { BufferGeometry, CatmullRomCurve3, Color, Euler, Float32BufferAttribute, Matrix4, Vector3 } from 'three';
import type { Vec } from './Part.ts';

type Field = (x: number, y: number, z: number) => number;
interface Lump { field: Field; at: Vec; reach: number; soft: number; cuts: boolean }
interface Tint { at: Vec; size: Vec; colour: Color; share: number }
export interface Shape {
  turn?: Vec;
  /** The same on the other side. */
  twin?: boolean;
  /** How far it melts into what is there. */
  soft?: number;
  /** Takes away. */
  cut?: boolean;
}
const RAD = Math.PI / 180;

/** Soft forms: lumps that melt into each other, turned into one smooth skin. Axes as those of a Part. */
export class Clay {
  readonly #lumps: Lump[] = [];
  readonly #tints: Tint[] = [];

  /** A form of its own, given by the distance to its surface, counted from `at`. */
  add(at: Vec, reach: number, field: Field, { turn, twin, soft = 0.05, cut = false }: Shape = {}) {
    const made = turn ? turned(field, turn) : field;
    for (const side of twin ? [1, -1] : [1]) {
      this.#lumps.push({ field: side === 1 ? made : (x, y, z) => made(x, y, -z), at: [at[0], at[1], at[2] * side], reach, soft, cuts: cut });
    }
    return this;
  }

  ball(at: Vec, size: number | Vec, shape?: Shape) {
    const [a, b, c] = typeof size === 'number' ? [size, size, size] : size;
    return this.add(at, Math.max(a, b, c), (x, y, z) => {
      const k = Math.sqrt((x / a) ** 2 + (y / b) ** 2 + (z / c) ** 2);
      const slope = Math.sqrt((x / a / a) ** 2 + (y / b / b) ** 2 + (z / c / c) ** 2);
      return slope ? (k * (k - 1)) / slope : -Math.min(a, b, c);
    }, shape);
  }

  /** `size` is half of each side, `round` the radius of its edges. */
  block(at: Vec, size: Vec, round: number, shape?: Shape) {
    const [a, b, c] = size.map((one) => one - round);
    return this.add(at, Math.hypot(...size), (x, y, z) => {
      const [p, q, r] = [Math.abs(x) - a, Math.abs(y) - b, Math.abs(z) - c];
      const out = Math.sqrt(Math.max(p, 0) ** 2 + Math.max(q, 0) ** 2 + Math.max(r, 0) ** 2);
      return out + Math.min(Math.max(p, q, r), 0) - round;
    }, shape);
  }

  limb(from: Vec, to: Vec, thick: number, thin = thick, shape?: Shape) {
    return this.#rope([from, to], [thick, thin], shape);
  }

  /** Along a smooth line through points; `thick` at even steps. */
  strand(points: Vec[], thick: number | number[], shape?: Shape, pieces = points.length * 6) {
    const curve = new CatmullRomCurve3(points.map((point) => new Vector3(...point)));
    const sizes = typeof thick === 'number' ? [thick] : thick;
    const line = Array.from({ length: pieces + 1 }, (_, i) => curve.getPoint(i / pieces).toArray() as Vec);
    const radii = line.map((_, i) => {
      const at = (i / pieces) * (sizes.length - 1);
      const low = Math.min(sizes.length - 1, Math.floor(at));
      const share = at - low;
      return sizes[low] + ((sizes[low + 1] ?? sizes[low]) - sizes[low]) * share * share * (3 - 2 * share);
    });
    return this.#rope(line, radii, shape);
  }

  #rope(line: Vec[], radii: number[], shape?: Shape) {
    const middle = [0, 1, 2].map((i) => (Math.min(...line.map((p) => p[i])) + Math.max(...line.map((p) => p[i]))) / 2) as Vec;
    const points = line.map((p) => p.map((one, i) => one - middle[i]) as Vec);
    const reach = Math.max(...points.map((p, i) => Math.hypot(...p) + radii[i]));
    return this.add(middle, reach, (x, y, z) => {
      let least = Infinity;
      for (let i = 1; i < points.length; i++) {
        const [from, to] = [points[i - 1], points[i]];
        const [a, b, c] = [to[0] - from[0], to[1] - from[1], to[2] - from[2]];
        const [p, q, r] = [x - from[0], y - from[1], z - from[2]];
        const share = Math.max(0, Math.min(1, (p * a + q * b + r * c) / (a * a + b * b + c * c || 1)));
        const far = Math.sqrt((p - a * share) ** 2 + (q - b * share) ** 2 + (r - c * share) ** 2);
        least = Math.min(least, far - radii[i - 1] - (radii[i] - radii[i - 1]) * share);
      }
      return least;
    }, shape);
  }

  ring(at: Vec, radius: number, thick: number, shape?: Shape & { squash?: number }) {
    const { squash = 1 } = shape ?? {};
    return this.add(at, radius * Math.max(1, squash) + thick, (x, y, z) => Math.sqrt((Math.sqrt(x * x + (z / squash) ** 2) - radius) ** 2 + y * y) - thick, shape);
  }

  /** Colours what lies within `size` of a place, softly; white leaves it as it is. */
  tint(at: Vec, size: number | Vec, colour: string, share = 1, twin = false) {
    for (const side of twin ? [1, -1] : [1]) {
      this.#tints.push({ at: [at[0], at[1], at[2] * side], size: typeof size === 'number' ? [size, size, size] : size, colour: new Color(colour), share });
    }
    return this;
  }

  /** As it is now: what comes later doesn't change it. */
  copy() {
    const other = new Clay();
    other.#lumps.push(...this.#lumps);
    return other;
  }

  /** How far a place is from the surface; below 0 within. */
  far(x: number, y: number, z: number) {
    let d = 1e3;
    for (const { field, at, reach, soft, cuts } of this.#lumps) {
      const [p, q, r] = [x - at[0], y - at[1], z - at[2]];
      const least = Math.sqrt(p * p + q * q + r * r) - reach;
      if (cuts) {
        if (-least + soft < d) continue;
        const other = -field(p, q, r);
        const near = Math.max(0, soft - Math.abs(d - other)) / (soft || 1);
        d = Math.max(d, other) + near * near * soft * 0.25;
      } else {
        if (least - soft > d) continue;
        const other = field(p, q, r);
        const near = Math.max(0, soft - Math.abs(d - other)) / (soft || 1);
        d = Math.min(d, other) - near * near * soft * 0.25;
      }
    }
    return d;
  }

  /** Where its surface lies before a place of the front: to put something on it. */
  front(y: number, z: number, out = 0): Vec {
    let x = -1.5;
    for (let i = 0; i < 60; i++) {
      const d = this.far(x, y, z);
      if (d < 0.001) break;
      x += d * 0.8;
    }
    return [x - out, y, z];
  }

  /** One smooth skin about all of it, a net with meshes as wide as `cell`. */
  geometry(cell = 0.012): BufferGeometry {
    const { points, faces } = weave(this.#sample(cell));
    const normals = this.#settle(points, cell);
    return new BufferGeometry().setIndex(faces).setAttribute('position', new Float32BufferAttribute(points, 3))
      .setAttribute('normal', new Float32BufferAttribute(normals, 3)).setAttribute('color', new Float32BufferAttribute(this.#colours(points), 3));
  }

  /** Distances at the corners of a grid; where the surface is far, one serves for a whole block. */
  #sample(cell: number): Grid {
    const solid = this.#lumps.filter(({ cuts }) => !cuts);
    const low = AXES.map((i) => Math.min(...solid.map(({ at, reach }) => at[i] - reach)) - cell * 3);
    const high = AXES.map((i) => Math.max(...solid.map(({ at, reach }) => at[i] + reach)) + cell * 3);
    const [nx, ny, nz] = AXES.map((i) => Math.ceil((high[i] - low[i]) / cell / BLOCK) * BLOCK);
    const values = new Float32Array(nx * ny * nz);
    const half = (BLOCK - 1) / 2;
    for (let k = 0; k < nz; k += BLOCK) for (let j = 0; j < ny; j += BLOCK) for (let i = 0; i < nx; i += BLOCK) {
      const d = this.far(low[0] + (i + half) * cell, low[1] + (j + half) * cell, low[2] + (k + half) * cell);
      const isFar = Math.abs(d) > cell * BLOCK * 1.7;
      for (let c = k; c < k + BLOCK; c++) for (let b = j; b < j + BLOCK; b++) for (let a = i; a < i + BLOCK; a++) {
        values[(c * ny + b) * nx + a] = isFar ? d : this.far(low[0] + a * cell, low[1] + b * cell, low[2] + c * cell);
      }
    }
    return { values, size: [nx, ny, nz], low, cell };
  }

  /** Moves points onto the true surface; returns its slope there. */
  #settle(points: number[], cell: number) {
    const normals = new Float32Array(points.length);
    const e = cell * 0.4;
    for (let n = 0; n < points.length; n += 3) {
      let [x, y, z] = [points[n], points[n + 1], points[n + 2]];
      let slope = [0, 0, 0];
      for (let turn = 0; turn < 2; turn++) {
        const d = this.far(x, y, z);
        const raw = [this.far(x + e, y, z) - this.far(x - e, y, z), this.far(x, y + e, z) - this.far(x, y - e, z), this.far(x, y, z + e) - this.far(x, y, z - e)];
        const length = Math.hypot(...raw) || 1;
        slope = raw.map((one) => one / length);
        const move = Math.max(-cell, Math.min(cell, d)) * (turn ? 0 : 0.9);
        [x, y, z] = [x - slope[0] * move, y - slope[1] * move, z - slope[2] * move];
      }
      [points[n], points[n + 1], points[n + 2]] = [x, y, z];
      normals.set(slope, n);
    }
    return normals;
  }

  #colours(points: readonly number[]) {
    const colours = new Float32Array(points.length).fill(1);
    for (const { at, size, colour, share } of this.#tints) {
      const rgb = [colour.r, colour.g, colour.b];
      for (let n = 0; n < points.length; n += 3) {
        const away = Math.hypot(...AXES.map((i) => (points[n + i] - at[i]) / size[i]));
        if (away >= 1) continue;
        const soft = 1 - away * away;
        const most = Math.min(1, soft * soft * 1.6) * share;
        for (const i of AXES) colours[n + i] *= 1 + (rgb[i] - 1) * most;
      }
    }
    return colours;
  }
}

const AXES = [0, 1, 2];
/** Number of corners of the grid that are looked at together. */
const BLOCK = 4;
interface Grid { values: Float32Array; size: number[]; low: number[]; cell: number }

/** A net between what is within and what is without: a point in each cell that the surface crosses, a face over each crossed edge. */
function weave({ values, size: [nx, ny, nz], low, cell }: Grid) {
  const index = (i: number, j: number, k: number) => (k * ny + j) * nx + i;
  const [points, faces] = [[] as number[], [] as number[]];
  const pointOf = new Int32Array(values.length).fill(-1);
  const corners = [0, 1, 2, 3, 4, 5, 6, 7].map((n) => [n & 1, (n >> 1) & 1, n >> 2]);
  const isEdge = (a: number[], b: number[]) => AXES.reduce((sum, i) => sum + Math.abs(a[i] - b[i]), 0) === 1;
  const edges = corners.flatMap((a, m) => corners.flatMap((b, n) => (n > m && isEdge(a, b) ? [[m, n]] : [])));
  const steps = corners.map(([a, b, c]) => index(a, b, c));
  for (let k = 0; k < nz - 1; k++) for (let j = 0; j < ny - 1; j++) for (let i = 0; i < nx - 1; i++) {
    const at = index(i, j, k);
    const first = values[at] < 0;
    if (steps.every((step) => values[at + step] < 0 === first)) continue;
    const sum = [0, 0, 0];
    let count = 0;
    for (const [m, n] of edges) {
      const [a, b] = [values[at + steps[m]], values[at + steps[n]]];
      if (a < 0 === b < 0) continue;
      const share = a / (a - b);
      for (const axis of AXES) sum[axis] += corners[m][axis] + (corners[n][axis] - corners[m][axis]) * share;
      count++;
    }
    pointOf[at] = points.length / 3;
    points.push(low[0] + (i + sum[0] / count) * cell, low[1] + (j + sum[1] / count) * cell, low[2] + (k + sum[2] / count) * cell);
  }
  const ahead = [index(1, 0, 0), index(0, 1, 0), index(0, 0, 1)];
  for (let k = 1; k < nz - 1; k++) for (let j = 1; j < ny - 1; j++) for (let i = 1; i < nx - 1; i++) {
    const at = index(i, j, k);
    const isInside = values[at] < 0;
    for (const axis of AXES) {
      if (values[at + ahead[axis]] < 0 === isInside) continue;
      const [u, v] = [ahead[(axis + 1) % 3], ahead[(axis + 2) % 3]];
      const [a, b, c, d] = [pointOf[at], pointOf[at - u], pointOf[at - u - v], pointOf[at - v]];
      if (isInside) faces.push(a, b, c, a, c, d);
      else faces.push(a, c, b, a, d, c);
    }
  }
  return { points, faces };
}

function turned(field: Field, turn: Vec): Field {
  const [a, b, c, , d, e, f, , g, h, i] = new Matrix4().makeRotationFromEuler(new Euler(turn[0] * RAD, turn[1] * RAD, turn[2] * RAD)).elements;
  return (x, y, z) => field(a * x + b * y + c * z, d * x + e * y + f * z, g * x + h * y + i * z);
}
