import * as THREE from 'three';
import { random } from './scenery.ts';

// Ground painted pixel by pixel, so that plates, roads and plots have edges; a net of points alone is soft.

export type Area = [x0: number, x1: number, z0: number, z1: number];

/** Irregular plates: how far the next border is (0 on it), and a number of the plate's own. */
export function plates(x: number, z: number, size: number, seed: number): [edge: number, own: number] {
  const [u, v] = [x / size, z / size];
  const [i, j] = [Math.floor(u), Math.floor(v)];
  let [first, second, own] = [9, 9, 0];
  for (let a = i - 1; a <= i + 1; a++) {
    for (let b = j - 1; b <= j + 1; b++) {
      const id = a * 157.3 + b * 311.9 + seed * 17.1;
      const far = Math.hypot(a + 0.12 + 0.76 * random(id) - u, b + 0.12 + 0.76 * random(id + 5.3) - v);
      if (far < first) [second, first, own] = [first, far, random(id + 9.7)];
      else if (far < second) second = far;
    }
  }
  return [(second - first) * size, own];
}

/**
 * `paint` sets a place's colour and answers how much it glows, `draw` goes over it with a pen that counts in metres.
 * The sheet is as high as `height` says.
 */
export function soil([x0, x1, z0, z1]: Area, fine: number, { height, paint, draw, cell = 0.5, glow = '#ff6a14' }: {
  height: (x: number, z: number) => number; paint: (x: number, z: number, into: THREE.Color) => number | void;
  draw?: (pen: CanvasRenderingContext2D) => void; cell?: number; glow?: string;
}) {
  const [width, high] = [Math.round((x1 - x0) * fine), Math.round((z1 - z0) * fine)];
  const layer = () => Object.assign(document.createElement('canvas'), { width, height: high });
  const [ground, light] = [layer(), layer()];
  const [context, shining] = [ground.getContext('2d')!, light.getContext('2d')!];
  const [image, shine] = [context.createImageData(width, high), shining.createImageData(width, high)];
  const into = new THREE.Color();
  let glows = false;
  for (let j = 0, at = 0; j < high; j++) {
    for (let i = 0; i < width; i++, at += 4) {
      const power = paint(x0 + (i + 0.5) / fine, z0 + (j + 0.5) / fine, into) ?? 0;
      into.convertLinearToSRGB();
      image.data.set([into.r * 255, into.g * 255, into.b * 255, 255], at);
      if (power > 0) glows = true;
      shine.data.set([power * 255, power * 255, power * 255, 255], at);
    }
  }
  context.putImageData(image, 0, 0);
  shining.putImageData(shine, 0, 0);
  if (draw) {
    context.setTransform(fine, 0, 0, fine, -x0 * fine, -z0 * fine);
    draw(context);
  }
  const texture = (canvas: HTMLCanvasElement) => Object.assign(new THREE.CanvasTexture(canvas), { colorSpace: THREE.SRGBColorSpace, anisotropy: 8 });
  const geometry = new THREE.PlaneGeometry(1, 1, Math.round((x1 - x0) / cell), Math.round((z1 - z0) / cell));
  const { position } = geometry.attributes;
  for (let i = 0; i < position.count; i++) {
    const [x, z] = [x0 + (position.getX(i) + 0.5) * (x1 - x0), z0 + (0.5 - position.getY(i)) * (z1 - z0)];
    position.setXYZ(i, x, height(x, z), z);
  }
  geometry.computeVertexNormals();
  const material = new THREE.MeshStandardMaterial({ map: texture(ground), roughness: 0.95, metalness: 0 });
  if (glows) Object.assign(material, { emissiveMap: texture(light), emissive: new THREE.Color(glow), emissiveIntensity: 1.6 });
  const mesh = new THREE.Mesh(geometry, material);
  mesh.castShadow = mesh.receiveShadow = true;
  return mesh;
}
