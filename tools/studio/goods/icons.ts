import { Box2, type BufferGeometry, ExtrudeGeometry, Group, Shape, Vector3 } from 'three';
import { SVGLoader } from 'three/examples/jsm/loaders/SVGLoader.js';
import { Part } from '../Part.ts';
import type { Paint } from '../paints.ts';
import { HEIGHT } from './models.ts';

const SCALE = 4 / 512;
const [DEPTH, BEVEL] = [64, 12];

/** An icon's outline as a solid: raised shapes on a darker plate that fills their gaps. */
export function solidIcon(path: string, trim = 0.1): Group {
  const { paths } = new SVGLoader().parse(`<svg xmlns="http://www.w3.org/2000/svg"><path d="${path}"/></svg>`);
  const part = new Part('top', [0, HEIGHT, 0]);
  const solid = (shape: Shape, thick: number, round: number, paint: Paint) => {
    const size = Math.min(round, thick * 0.4);
    const options = { depth: thick - size * 2, bevelSize: size * 0.8, bevelThickness: size, bevelOffset: -size * 0.55, bevelSegments: 4, curveSegments: 8 };
    // an icon's y goes down
    const geometry = new ExtrudeGeometry(shape, options).translate(-256, -256, -thick / 2 + size).rotateX(Math.PI).scale(SCALE, SCALE, SCALE);
    curve(geometry);
    part.put(geometry, paint, [0, 0, 0]);
  };
  const shapes = paths.flatMap((one) => SVGLoader.createShapes(one));
  const areas = shapes.map((shape) => {
    const size = new Box2().setFromPoints(shape.getPoints()).getSize(new Vector3() as never);
    return size.x * size.y;
  });
  const largest = Math.max(...areas);
  for (const [i, shape] of shapes.entries()) {
    // small pieces are trim: in the second colour
    solid(shape, DEPTH, BEVEL, areas[i] < largest * trim ? 'coat' : 'metal');
    if (shape.holes.length) solid(new Shape(shape.getPoints(8)), DEPTH * 0.5, 4, 'metalDark');
  }
  return Object.assign(new Group().add(part), { userData: { yaw: -24, pitch: 14, room: 0.95 } });
}

/** Flat faces mirror one spot of the room only: light falls on them as if they were a little round. */
function curve(geometry: BufferGeometry) {
  geometry.computeBoundingBox();
  const middle = geometry.boundingBox!.getCenter(new Vector3());
  const size = geometry.boundingBox!.getSize(new Vector3());
  const { position, normal } = geometry.attributes;
  const bent = new Vector3();
  for (let i = 0; i < position.count; i++) {
    if (Math.abs(normal.getZ(i)) < 0.98) continue;
    // each shape by itself, and leaning away from the middle of the whole
    const lean = (at: number, centre: number, wide: number) => ((at - centre) / wide) * 0.75 + centre * 0.22;
    bent.set(lean(position.getX(i), middle.x, size.x), lean(position.getY(i), middle.y, size.y), Math.sign(normal.getZ(i))).normalize();
    normal.setXYZ(i, bent.x, bent.y, bent.z);
  }
}
