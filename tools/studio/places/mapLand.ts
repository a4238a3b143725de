import * as THREE from 'three';
import type { Side } from '../paints.ts';
import { merged } from './base.ts';
import { bloomed, develop, film, type Frame, withLamps } from './landStudio.ts';

// What the lands of the game's large maps have in common: seen from above without perspective, in the evening.

export type Point = readonly [x: number, z: number];
interface MapSize {
  width: number;
  height: number;
  /** Pixels of a metre. */
  scale: number;
  pitch: number;
}
export const LIGHT = { sun: [-0.78, 0.5, 0.4] as [number, number, number], sunColour: '#ffc688', sunPower: 4.9, skyColour: '#9db0ea', skyPower: 1.6 };
export const BRIGHT = 1.12;

/** What stands on a map and has a picture of its own. */
export interface Thing {
  make: () => THREE.Group;
  turn?: number;
  size?: number;
  side?: Side;
  width: number;
  height: number;
  /** From the lower edge of the picture up to the middle of its foot. */
  foot: number;
}

export function made({ make, turn = 0, size = 1 }: Thing): THREE.Group {
  const thing = merged(make());
  thing.rotation.y = (turn * Math.PI) / 180;
  thing.scale.setScalar(size);
  return thing;
}

/** An empty land for a map of that size, and what fills it. */
export function mapLand(map: MapSize, draft: number) {
  const { scale, pitch } = map;
  const flat = Math.sin((pitch * Math.PI) / 180);
  const land = new THREE.Group();
  /** Where nothing grows, and how far. */
  const kept: [Point, number][] = [];
  return {
    land, kept,
    isFree: (x: number, z: number, more = 0) => kept.every(([[a, b], far]) => Math.hypot(x - a, z - b) > far + more),
    /** The place in metres of a pixel of the map. */
    spot: ([x, y]: Point): Point => [(x - map.width / 2) / scale, (y - map.height / 2) / (scale * flat)],
    put(thing: THREE.Group, [x, z]: Point, turn = 0, size = 1, y = 0) {
      merged(thing);
      thing.position.set(x, y, z);
      thing.rotation.y += (turn * Math.PI) / 180;
      thing.scale.multiplyScalar(size);
      land.add(thing);
    },
    photo(samples: number, light: Partial<Frame> = {}) {
      const [width, height] = [map.width, map.height].map((side) => Math.round(side * draft));
      const frame: Frame = {
        ...LIGHT, ...light, pitch, width, height, scale: scale * draft, origin: [width / 2, height / 2], samples, reach: map.height / scale / 1.3 + 8,
      };
      return withLamps(bloomed(develop(film(land, frame), width, height, { bright: BRIGHT }), 6 * draft, 0.3, 0.72), land, frame, draft);
    },
  };
}

/** Tells how many metres a place is away from the nearest of these ways. */
export function distanceFrom(ways: readonly (readonly Point[])[]) {
  const line = ways.flatMap((way) => way.slice(1).flatMap(([a, b], i) => Array.from({ length: 8 }, (_, j): Point => [way[i][0] + ((a - way[i][0]) * j) / 8, way[i][1] + ((b - way[i][1]) * j) / 8])));
  return (x: number, z: number) => Math.min(...line.map(([a, b]) => Math.hypot(x - a, z - b)));
}

type Pen = CanvasRenderingContext2D;
export type Tints = [edge: string, bed: string, rut: string];

/** A way as a pen draws it: a dark border, the road, its ruts. */
export const road = (pen: Pen, points: readonly Point[], wide: number, tints: Tints) => roads(pen, [points], wide, tints);

/** Ways that meet have no border across each other. */
export function roads(pen: Pen, ways: readonly (readonly Point[])[], wide: number, [edge, bed, rut]: Tints) {
  const all = new Path2D();
  for (const points of ways) {
    all.moveTo(...points[0]);
    for (let i = 1; i < points.length - 1; i++) {
      const [[x, z], [a, b]] = [points[i], points[i + 1]];
      const isLast = i === points.length - 2;
      all.quadraticCurveTo(x, z, isLast ? a : (x + a) / 2, isLast ? b : (z + b) / 2);
    }
    if (points.length === 2) all.lineTo(...points[1]);
  }
  pen.lineCap = pen.lineJoin = 'round';
  for (const [width, tint, alpha] of [[wide + 1, edge, 0.55], [wide, bed, 1], [wide * 0.62, rut, 0.5], [wide * 0.36, bed, 1]] as const) {
    pen.lineWidth = width;
    pen.strokeStyle = tint;
    pen.globalAlpha = alpha;
    pen.stroke(all);
  }
  pen.globalAlpha = 1;
}

export function disc(pen: Pen, [x, z]: Point, radius: number, tint: string, alpha = 1) {
  pen.globalAlpha = alpha;
  pen.fillStyle = tint;
  pen.beginPath();
  pen.arc(x, z, radius, 0, 7);
  pen.fill();
  pen.globalAlpha = 1;
}
