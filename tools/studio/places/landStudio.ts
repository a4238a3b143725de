import * as THREE from 'three';
import { RoomEnvironment } from 'three/examples/jsm/environments/RoomEnvironment.js';
import { material } from '../paints.ts';
import { addSample, curve, strewn } from '../studio.ts';

// As `studio`, for whole places. Lands are seen without perspective, so that one which repeats can run past.

export interface Frame {
  width: number;
  height: number;
  /** Pixels of a metre. */
  scale: number;
  pitch: number;
  yaw?: number;
  /** Where the land's origin lies in the picture. */
  origin: [number, number];
  samples: number;
  sun: [number, number, number];
  sunColour?: string;
  sunPower?: number;
  skyColour?: string;
  skyPower?: number;
  fog?: { colour: string; from: number; to: number };
  /** What the shadows reach over, in metres about the middle of the picture's land. */
  reach: number;
  /** With perspective, as rooms are seen: the camera's place, what it looks at, and its angle of view. */
  lens?: { eye: [number, number, number]; at: [number, number, number]; angle: number; /** How wide it is open: what lies before and behind "at" gets soft. */ open?: number;
    /** For large places: the middle of what the shadows reach over, and how far one sees. */ middle?: [number, number, number]; far?: number };
  /** How bright the room is that metal mirrors. */
  room?: number;
  /** With a lens: so many pixels more lie above than below the middle. */
  above?: number;
  /** Only the shadows that fall on the flat ground. */
  shade?: boolean;
  /** Only what shines by itself, in white. */
  lamps?: boolean;
  /** Lamps as small as on a map outshine their size: by so many pixels. */
  dazzle?: number;
}

const renderer = new THREE.WebGLRenderer({ antialias: false, alpha: true });
renderer.shadowMap.enabled = true;
renderer.shadowMap.type = THREE.PCFShadowMap;
renderer.setClearColor(0, 0);
const scene = new THREE.Scene();
scene.environment = new THREE.PMREMGenerator(renderer).fromScene(new RoomEnvironment(), 0.04).texture;
const lamp = (size: number) => {
  const made = new THREE.DirectionalLight('#fff', 1);
  made.castShadow = true;
  made.shadow.mapSize.set(size, size);
  scene.add(made, made.target);
  return made;
};
const sun = lamp(4096);
const sky = lamp(2048);
const floor = new THREE.Mesh(new THREE.PlaneGeometry(200, 200).rotateX(-Math.PI / 2), new THREE.ShadowMaterial({ opacity: 1 }));
floor.receiveShadow = true;

const LAMP = new THREE.MeshBasicMaterial({ fog: false });
const NO_LAMP = new THREE.MeshBasicMaterial({ color: '#000', fog: false });

/** Paints lamps white and all else black, until it is undone. */
function lampsAlone(land: THREE.Object3D) {
  const dressed: [THREE.Mesh, THREE.Mesh['material']][] = [];
  land.traverse((mesh) => {
    if (!(mesh instanceof THREE.Mesh)) return;
    dressed.push([mesh, mesh.material]);
    mesh.material = mesh.material === material('lamp') ? LAMP : NO_LAMP;
  });
  return () => {
    for (const [mesh, paint] of dressed) mesh.material = paint;
  };
}

/** The light of a place, as red, green, blue and cover of each pixel, from the lower left. */
export function film(land: THREE.Object3D, frame: Frame): Float32Array {
  const { width, height, scale, samples, reach, fog, shade } = frame;
  const [pitch, yaw] = [frame.pitch, frame.yaw ?? 0].map((value) => (value * Math.PI) / 180);
  const back = new THREE.Vector3(Math.sin(yaw) * Math.cos(pitch), Math.sin(pitch), Math.cos(yaw) * Math.cos(pitch));
  const { lens, above = 0 } = frame;
  const whole = height + above;
  const camera = lens ? new THREE.PerspectiveCamera(lens.angle, width / whole, 1, lens.far ?? 100) : new THREE.OrthographicCamera(-frame.origin[0] / scale, (width - frame.origin[0]) / scale, frame.origin[1] / scale, (frame.origin[1] - height) / scale, 1, 1200);
  camera.position.copy(back).multiplyScalar(600);
  if (lens) camera.position.set(...lens.eye);
  camera.lookAt(...(lens?.at ?? [0, 0, 0] as const));
  // the land in the middle of the picture
  const middle = new THREE.Vector3((width / 2 - frame.origin[0]) / scale, (frame.origin[1] - height / 2) / scale, 0).applyQuaternion(camera.quaternion);
  if (lens) middle.set(...lens.middle ?? [0, 3, -2] as const);
  else middle.addScaledVector(back, -middle.y / back.y);
  scene.fog = fog && !shade ? new THREE.Fog(fog.colour, (lens ? 0 : 600) + fog.from, (lens ? 0 : 600) + fog.to) : null;
  scene.environmentIntensity = frame.room ?? 0.22;
  sun.color.set(frame.sunColour ?? '#ffdcae');
  sky.color.set(frame.skyColour ?? '#a9c1e0');
  sun.intensity = frame.sunPower ?? 4.4;
  sky.intensity = frame.skyPower ?? 1.7;
  for (const { shadow } of [sun, sky]) {
    Object.assign(shadow.camera, { left: -reach, right: reach, top: reach, bottom: -reach, near: reach, far: reach * 5 });
    shadow.camera.updateProjectionMatrix();
    shadow.bias = -0.0004;
    shadow.normalBias = (reach / 2048) * 1.6;
  }
  const aim = (light: THREE.DirectionalLight, direction: THREE.Vector3) => {
    light.position.copy(middle).addScaledVector(direction.normalize(), reach * 3);
    light.target.position.copy(middle);
  };
  const towards = new THREE.Vector3(...frame.sun).normalize().applyAxisAngle(new THREE.Vector3(0, 1, 0), yaw);
  const sum = new THREE.WebGLRenderTarget(width, height, { type: THREE.FloatType });
  const single = new THREE.WebGLRenderTarget(width, height, { type: THREE.HalfFloatType });
  renderer.setRenderTarget(sum);
  renderer.clear();
  scene.add(land);
  const paints = new Set<THREE.Material>();
  if (shade) {
    land.traverse((mesh) => mesh instanceof THREE.Mesh && paints.add(mesh.material));
    for (const paint of paints) paint.colorWrite = paint.depthWrite = false;
    scene.add(floor);
  }
  const undress = frame.lamps ? lampsAlone(land) : undefined;
  renderer.shadowMap.enabled = !frame.lamps;
  for (let n = 0; n < samples; n++) {
    const [u, v] = strewn(n);
    const [s, t] = strewn(n + 7);
    aim(sun, towards.clone().add(new THREE.Vector3(s - 0.5, (t - 0.5) * 0.5, v - 0.5).multiplyScalar(0.09)));
    const flat = Math.sqrt(u);
    aim(sky, new THREE.Vector3(flat * Math.cos(v * 6.2832), Math.sqrt(1 - u) + 0.12, flat * Math.sin(v * 6.2832)));
    if (lens?.open) {
      const [far, turn] = [Math.sqrt(((n + 0.5) / samples)) * lens.open, n * 2.39996];
      camera.position.set(...lens.eye).add(new THREE.Vector3(Math.cos(turn) * far, Math.sin(turn) * far, 0));
      camera.lookAt(...lens.at);
    }
    camera.setViewOffset(width, whole, s - 0.5, t - 0.5, width, height);
    addSample(renderer, scene, camera, single, 1 / samples, sum);
  }
  for (const paint of paints) paint.colorWrite = paint.depthWrite = true;
  renderer.shadowMap.enabled = true;
  undress?.();
  scene.remove(land, floor);
  const light = new Float32Array(width * height * 4);
  renderer.readRenderTargetPixels(sum, 0, 0, width, height, light);
  sum.dispose();
  single.dispose();
  return light;
}

/** `behind` paints what the land leaves free; `grade` has the last word on a pixel. */
export function develop(light: Float32Array, width: number, height: number, { behind, grade, bright = 1 }: {
  behind?: (x: number, y: number) => number[]; grade?: (rgb: number[], x: number, y: number) => void; bright?: number;
} = {}) {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d')!;
  const image = context.createImageData(width, height);
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const at = ((height - 1 - y) * width + x) * 4;
      const own = Math.min(1, light[at + 3]);
      const rgb = [0, 0, 0];
      if (own > 0.002) {
        for (let i = 0; i < 3; i++) rgb[i] = curve((light[at + i] / own) * bright);
        const grey = rgb[0] * 0.3 + rgb[1] * 0.59 + rgb[2] * 0.11;
        for (let i = 0; i < 3; i++) rgb[i] = 112 + (grey + (rgb[i] - grey) * 0.96 - 112) * 1.08;
        grade?.(rgb, x, y);
      }
      const to = (y * width + x) * 4;
      if (behind && own < 1) {
        const far = behind(x, y);
        for (let i = 0; i < 3; i++) rgb[i] = rgb[i] * own + far[i] * (1 - own);
      }
      for (let i = 0; i < 3; i++) image.data[to + i] = rgb[i];
      image.data[to + 3] = behind ? 255 : own * 255;
    }
  }
  context.putImageData(image, 0, 0);
  return canvas;
}

/** The picture with a thin dark line around it, as the units have. */
export function outlined(picture: HTMLCanvasElement, thick = 1.3, share = 0.75) {
  const { width, height } = picture;
  const layer = () => Object.assign(document.createElement('canvas'), { width, height });
  const [ink, made] = [layer(), layer()];
  const [dark, whole] = [ink.getContext('2d')!, made.getContext('2d')!];
  for (let i = 0; i < 12; i++) dark.drawImage(picture, Math.cos((i / 6) * Math.PI) * thick, Math.sin((i / 6) * Math.PI) * thick);
  dark.globalCompositeOperation = 'source-in';
  dark.fillStyle = '#12110e';
  dark.fillRect(0, 0, width, height);
  whole.globalAlpha = share;
  whole.drawImage(ink, 0, 0);
  whole.globalAlpha = 1;
  whole.drawImage(picture, 0, 0);
  return made;
}

const [EMBER, FLAME, GLARE] = [[206, 98, 30], [255, 196, 92], [255, 244, 206]];
/** Samples that are enough for lamps, which have no shadows. */
const LAMP_SAMPLES = 8;
/** Less light than this would show as a ring around its glow. */
const FAINT = 0.035;

/** Lamps, windows and lit doors as one sees light: bright in the middle, amber towards the edge, and with a glow around. */
export function withLamps(picture: HTMLCanvasElement, land: THREE.Object3D, frame: Frame, draft = 1) {
  const { width, height } = picture;
  const light = film(land, { ...frame, lamps: true, samples: LAMP_SAMPLES });
  const layer = () => Object.assign(document.createElement('canvas'), { width, height }).getContext('2d', { willReadFrequently: true })!;
  const lamps = layer();
  const shape = lamps.createImageData(width, height);
  const lampAt = (x: number, y: number) => Math.min(1, light[((height - 1 - y) * width + x) * 4]);
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      shape.data.fill(255, (y * width + x) * 4, (y * width + x) * 4 + 3);
      shape.data[(y * width + x) * 4 + 3] = 255 * lampAt(x, y);
    }
  }
  lamps.putImageData(shape, 0, 0);
  const { dazzle = 0 } = frame;
  const shining = layer();
  shining.globalCompositeOperation = 'lighten';
  for (const [x, y] of dazzle ? [[-1, -1], [1, -1], [-1, 1], [1, 1], [0, 0]] : [[0, 0]]) shining.drawImage(lamps.canvas, x * dazzle * draft, y * dazzle * draft);
  const [near, far] = [3, 13].map((radius) => {
    const soft = layer();
    soft.filter = `blur(${radius * draft}px)`;
    soft.drawImage(shining.canvas, 0, 0);
    return soft.getImageData(0, 0, width, height).data;
  });
  const context = picture.getContext('2d')!;
  const image = context.getImageData(0, 0, width, height);
  const { data } = image;
  const between = (a: number, b: number, share: number) => a + (b - a) * Math.max(0, Math.min(1, share));
  for (let at = 0; at < data.length; at += 4) {
    const [close, wide] = [near[at + 3] / 255, far[at + 3] / 255];
    if (!close && !wide) continue;
    const lamp = lampAt((at / 4) % width, Math.floor(at / 4 / width));
    const glow = Math.max(0, Math.min(0.85, close * 0.55 + wide * 1.7 - FAINT)) * (1 - lamp);
    const cover = data[at + 3] / 255;
    const whole = cover + glow * (1 - cover);
    for (let i = 0; i < 3; i++) {
      const inside = close < 0.5 ? between(EMBER[i], FLAME[i], (close - 0.15) / 0.35) : between(FLAME[i], GLARE[i], (close - 0.5) / 0.35);
      const lit = 255 - (255 - data[at + i]) * (1 - (glow * FLAME[i]) / 255);
      data[at + i] = between((lit * cover + FLAME[i] * glow * (1 - cover)) / (whole || 1), inside, lamp);
    }
    data[at + 3] = 255 * whole;
  }
  context.putImageData(image, 0, 0);
  return picture;
}

/** What is bright shines over its edge. */
export function bloomed(picture: HTMLCanvasElement, radius: number, share: number, from = 0.62) {
  const { width, height } = picture;
  const glow = Object.assign(document.createElement('canvas'), { width, height });
  const context = glow.getContext('2d')!;
  context.drawImage(picture, 0, 0);
  const image = context.getImageData(0, 0, width, height);
  const { data } = image;
  for (let i = 0; i < data.length; i += 4) {
    const most = Math.max(data[i], data[i + 1]) / 255;
    const warm = Math.max(0, Math.min(1, (most - from) / (1 - from))) ** 1.5 * Math.min(1, Math.abs(data[i] - data[i + 2]) / 90);
    for (let k = 0; k < 3; k++) data[i + k] *= warm;
  }
  context.putImageData(image, 0, 0);
  const over = picture.getContext('2d')!;
  over.globalCompositeOperation = 'screen';
  for (const [far, part] of [[radius, share], [radius * 3.2, share * 0.8]]) {
    over.filter = `blur(${far}px)`;
    over.globalAlpha = part;
    over.drawImage(glow, 0, 0);
  }
  over.filter = 'none';
  over.globalAlpha = 1;
  over.globalCompositeOperation = 'source-over';
  return picture;
}
