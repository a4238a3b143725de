import * as THREE from 'three';
import { RoomEnvironment } from 'three/examples/jsm/environments/RoomEnvironment.js';
import { FullScreenQuad } from 'three/examples/jsm/postprocessing/Pass.js';
import { Part } from './Part.ts';
import { dress, type Side } from './paints.ts';

// Runs in the browser. A picture is the mean of many, each lit by the sun from a slightly other place and by
// another piece of the sky: so shadows and the light in corners are soft, and edges are smooth.

export interface Shot {
  width: number;
  height: number;
  /** Of the camera, in degrees: about the model, and above the ground. */
  yaw?: number;
  pitch?: number;
  samples?: number;
  /** Each part by itself too. */
  parts?: boolean;
  outline?: number;
  /** Degrees that the model turns further to the viewer: a more square picture. */
  towards?: number;
  bright?: number;
  /** How bright the room is that metal mirrors. */
  room?: number;
  /** The shot's own camera counts, not the model's. */
  mine?: boolean;
  /** How many times larger than its room. */
  times?: number;
  /** The room that a model takes on the battlefield. */
  size?: [number, number];
}
export interface Piece { name: string; png: string; x: number; y: number; width: number; height: number }
export interface Photo {
  width: number;
  height: number;
  /** The whole first, then its parts in drawing order. */
  pieces: Piece[];
  /** Joints and marks in the picture, and where it stands. */
  joints: Record<string, [number, number]>;
  flies: boolean;
}

/** Around what shows. */
export const MARGIN = 4;
const renderer = new THREE.WebGLRenderer({ antialias: false, alpha: true });
renderer.shadowMap.enabled = true;
renderer.shadowMap.type = THREE.PCFShadowMap;
const scene = new THREE.Scene();
const room = new THREE.PMREMGenerator(renderer);
scene.environment = room.fromScene(new RoomEnvironment(), 0.04).texture;

const light = (colour: string, power: number, casts = true) => {
  const made = new THREE.DirectionalLight(colour, power);
  made.castShadow = casts;
  made.shadow.mapSize.set(2048, 2048);
  made.shadow.bias = -0.0006;
  made.shadow.normalBias = 0.012;
  scene.add(made, made.target);
  return made;
};
const sun = light('#ffeccb', 3.9);
const sky = light('#c3d6ea', 2.1);
const rim = light('#b5d4f7', 1.8, false);
const SUN = new THREE.Vector3(-0.55, 0.88, 0.74).normalize();
const RIM = new THREE.Vector3(0.95, 0.3, -0.3).normalize();

/** Adds a share of a picture to what is there. */
const adding = new FullScreenQuad(new THREE.ShaderMaterial({
  uniforms: { picture: { value: null }, share: { value: 1 } },
  vertexShader: 'varying vec2 at; void main() { at = uv; gl_Position = vec4(position.xy, 0.0, 1.0); }',
  fragmentShader: 'varying vec2 at; uniform sampler2D picture; uniform float share; void main() { gl_FragColor = texture2D(picture, at) * share; }',
  blending: THREE.CustomBlending, blendSrc: THREE.OneFactor, blendDst: THREE.OneFactor,
  blendSrcAlpha: THREE.OneFactor, blendDstAlpha: THREE.OneFactor, depthTest: false, depthWrite: false,
}));

/** Draws the scene, and adds a share of that picture to a sum. */
export function addSample(
  renderer: THREE.WebGLRenderer, scene: THREE.Scene, camera: THREE.Camera, single: THREE.WebGLRenderTarget, share: number, sum: THREE.WebGLRenderTarget,
) {
  renderer.autoClear = true;
  renderer.setRenderTarget(single);
  renderer.render(scene, camera);
  const { uniforms } = adding.material as THREE.ShaderMaterial;
  uniforms.picture.value = single.texture;
  uniforms.share.value = share;
  renderer.autoClear = false;
  renderer.setRenderTarget(sum);
  adding.render(renderer);
}

/** The n-th of evenly strewn pairs from 0 to 1. */
export const strewn = (n: number): [number, number] => [(0.5 + n * 0.7548776662) % 1, (0.5 + n * 0.5698402909) % 1];

/** `others` are parts that take the place of some, each photographed alone. */
export function photograph(model: THREE.Group, side: Side, shot: Shot, others: Part[] = []): Photo {
  const { yaw = 34, pitch = 20, samples = 40, parts = true, outline = 1.5, room: shine = 0.42, towards = 0, bright = 1, times = 1 } = { ...shot, ...model.userData, ...(shot.mine ? shot : {}) } as Shot;
  dress(side);
  for (const { shadow } of [sun, sky]) {
    const fine = shot.width > 400 ? 2048 : 1024;
    if (shadow.mapSize.x === fine) continue;
    shadow.mapSize.set(fine, fine);
    shadow.map?.dispose();
    shadow.map = null;
  }
  scene.environmentIntensity = shine;
  const pieces = model.children.filter((child) => child instanceof Part);
  for (const piece of [...pieces, ...others]) piece.merge();
  scene.add(model);
  model.updateMatrixWorld(true);
  const ball = new THREE.Box3().setFromObject(model).getBoundingSphere(new THREE.Sphere());
  const camera = new THREE.PerspectiveCamera(16, 1, 1, 200);
  const distance = ball.radius / Math.sin((7 * Math.PI) / 180);
  const [a, b] = [((yaw + towards) * Math.PI) / 180, (pitch * Math.PI) / 180];
  const toCamera = new THREE.Vector3(-Math.sin(a) * Math.cos(b), Math.sin(b), Math.cos(a) * Math.cos(b));
  camera.position.copy(ball.center).addScaledVector(toCamera, distance);
  camera.lookAt(ball.center);
  camera.updateMatrixWorld(true);

  // the frame about what shows
  const seen = new THREE.Box2();
  const spot = new THREE.Vector3();
  model.traverse((mesh) => {
    if (!(mesh instanceof THREE.Mesh)) return;
    const { position } = mesh.geometry.attributes;
    for (let i = 0; i < position.count; i++) {
      spot.fromBufferAttribute(position, i).applyMatrix4(mesh.matrixWorld).project(camera);
      seen.expandByPoint(new THREE.Vector2(spot.x, -spot.y));
    }
  });
  const size = seen.getSize(new THREE.Vector2());
  const room = MARGIN * 2;
  const [wide, high] = parts && model.userData.size || [shot.width, shot.height];
  const full = Math.min((wide - room) / (size.x / 2), (high - room) / (size.y / 2)) * times;
  const [width, height] = [Math.ceil((size.x / 2) * full) + room, Math.ceil((size.y / 2) * full) + room];
  const left = ((seen.min.x + 1) / 2) * full - MARGIN;
  const top = ((seen.min.y + 1) / 2) * full - MARGIN;
  const place = (object: THREE.Object3D): [number, number] => {
    object.getWorldPosition(spot).project(camera);
    return [((spot.x + 1) / 2) * full - left, ((1 - spot.y) / 2) * full - top];
  };
  const joints: Photo['joints'] = {};
  model.traverse((object) => {
    if (object.name) joints[object.name] = place(object);
  });
  const ground = new THREE.Object3D();
  // long barrels pull the middle to the front
  ground.position.set(ball.center.x * (model.userData.balance ?? 0.5), 0, 0);
  joints.ground = place(ground);

  const alone = parts ? [...pieces, ...others] : [];
  const views = [pieces, ...alone.map((piece) => [piece])];
  if (others.length) model.add(...others);
  const show = (shown: Part[]) => {
    for (const piece of [...pieces, ...others]) piece.visible = shown.includes(piece);
  };
  const target = () => new THREE.WebGLRenderTarget(width, height, { type: THREE.FloatType });
  const single = new THREE.WebGLRenderTarget(width, height, { type: THREE.HalfFloatType });
  const sums = views.map(() => {
    const sum = target();
    renderer.setRenderTarget(sum);
    renderer.clear();
    return sum;
  });
  const reach = ball.radius * 1.02;
  for (const { shadow } of [sun, sky]) {
    Object.assign(shadow.camera, { left: -reach, right: reach, top: reach, bottom: -reach, near: 0.1, far: reach * 6 });
    shadow.camera.updateProjectionMatrix();
  }
  const aim = (lamp: THREE.DirectionalLight, direction: THREE.Vector3) => {
    lamp.position.copy(ball.center).addScaledVector(direction, reach * 3);
    lamp.target.position.copy(ball.center);
  };
  // on the battlefield the sun stands on the left for both sides; ours is shown mirrored
  const from = side === 'own' ? 1 : -1;
  const inView = (x: number, y: number, z: number) => new THREE.Vector3(x * from * Math.cos(a) - z * Math.sin(a), y, x * from * Math.sin(a) + z * Math.cos(a)).normalize();
  const day = parts ? inView(0.62, 0.82, 0.74) : SUN;
  sun.color.set(parts ? '#ffdfb2' : '#ffeccb');
  aim(rim, parts ? inView(-0.95, 0.3, -0.3) : RIM);
  renderer.setClearColor(0, 0);
  renderer.autoClear = true;
  for (let n = 0; n < samples; n++) {
    const [u, v] = strewn(n);
    const [s, t] = strewn(n + 7);
    aim(sun, day.clone().add(new THREE.Vector3(s - 0.5, (t - 0.5) * 0.4, v - 0.5).multiplyScalar(0.16)).normalize());
    const flat = Math.sqrt(u);
    aim(sky, new THREE.Vector3(flat * Math.cos(v * 6.2832), Math.sqrt(1 - u) + 0.05, flat * Math.sin(v * 6.2832)).normalize());
    camera.setViewOffset(full, full, left + s - 0.5, top + t - 0.5, width, height);
    for (const [index, view] of views.entries()) {
      show(view);
      // all cast shadows, on each alone too
      renderer.shadowMap.autoUpdate = index === 0;
      addSample(renderer, scene, camera, single, 1 / samples, sums[index]);
    }
  }
  show(pieces);
  const low = inView(0.78, 0.72, 0.5);
  const shade = parts ? photographShade(camera, ball, [full, left, top, width, height], side === 'own' ? [LONG, SPREAD] : [SPREAD, LONG], low, (direction) => {
    aim(sun, direction);
    aim(sky, direction);
  }) : undefined;
  scene.remove(model);
  const names = ['whole', ...alone.map(({ name }) => name)];
  const developed = sums.map((sum, index) => {
    const light = new Float32Array(width * height * 4);
    renderer.readRenderTargetPixels(sum, 0, 0, width, height, light);
    sum.dispose();
    return { name: names[index], ...develop(light, width, height, outline * times, bright) };
  });
  single.dispose();
  return { width, height, joints, flies: Boolean(model.userData.flies), pieces: [...developed, ...(shade ? [shade] : [])] };
}

const floor = new THREE.Mesh(new THREE.PlaneGeometry(40, 40).rotateX(-Math.PI / 2), new THREE.ShadowMaterial({ opacity: 1 }));
floor.receiveShadow = true;
const SHADE_SAMPLES = 24;
const SUN_SAMPLES = 12;
const SPREAD = 14;
/** Room for the long shadow, on the side that lies away from the sun. */
const LONG = 80;

/** The soft shadow under the model, from the whole sky: it suits a mirrored model too. */
function photographShade(camera: THREE.PerspectiveCamera, ball: THREE.Sphere, frame: number[], [before, behind]: number[], low: THREE.Vector3, aim: (direction: THREE.Vector3) => void): Piece {
  const [full, left, top, width, height] = frame;
  const [wide, high] = [width + before + behind, height + SPREAD * 2];
  const shade = new THREE.WebGLRenderTarget(wide, high, { type: THREE.FloatType });
  const pixels = new Float32Array(wide * high * 4);
  const dark = new Float32Array(wide * high);
  const cast = new Float32Array(wide * high);
  camera.setViewOffset(full, full, left - before, top - SPREAD, wide, high);
  scene.add(floor);
  renderer.autoClear = renderer.shadowMap.autoUpdate = true;
  scene.traverse((mesh) => {
    // what casts a shadow only
    if (mesh instanceof THREE.Mesh && mesh !== floor) (mesh.material as THREE.Material).colorWrite = (mesh.material as THREE.Material).depthWrite = false;
  });
  for (let n = 0; n < SHADE_SAMPLES; n++) {
    const [u, v] = strewn(n);
    const flat = Math.sqrt(u) * 0.9;
    aim(new THREE.Vector3(flat * Math.cos(v * 6.2832), Math.sqrt(1 - u * 0.81), flat * Math.sin(v * 6.2832)));
    renderer.setRenderTarget(shade);
    renderer.render(scene, camera);
    renderer.readRenderTargetPixels(shade, 0, 0, wide, high, pixels);
    for (let i = 0; i < dark.length; i++) dark[i] += pixels[i * 4 + 3] / SHADE_SAMPLES;
  }
  for (let n = 0; n < SUN_SAMPLES; n++) {
    const [u, v] = strewn(n);
    aim(low.clone().add(new THREE.Vector3(u - 0.5, 0, v - 0.5).multiplyScalar(0.12)));
    renderer.setRenderTarget(shade);
    renderer.render(scene, camera);
    renderer.readRenderTargetPixels(shade, 0, 0, wide, high, pixels);
    for (let i = 0; i < cast.length; i++) cast[i] += pixels[i * 4 + 3] / SUN_SAMPLES;
  }
  scene.traverse((mesh) => {
    if (mesh instanceof THREE.Mesh && mesh !== floor) (mesh.material as THREE.Material).colorWrite = (mesh.material as THREE.Material).depthWrite = true;
  });
  scene.remove(floor);
  shade.dispose();
  const canvas = Object.assign(document.createElement('canvas'), { width: wide, height: high });
  const context = canvas.getContext('2d')!;
  const image = context.createImageData(wide, high);
  for (let y = 0; y < high; y++) {
    for (let x = 0; x < wide; x++) {
      const edge = Math.min(1, x / SPREAD, y / SPREAD, (wide - 1 - x) / SPREAD, (high - 1 - y) / SPREAD);
      // far from the feet it ends
      const near = Math.max(0, Math.min(1, (dark[(high - 1 - y) * wide + x] - 0.2) / 0.62));
      const soft = near * near * (3 - 2 * near) * 0.88;
      const fades = Math.min(1, x / 40, (wide - 1 - x) / 40);
      const long = cast[(high - 1 - y) * wide + x] * 0.46 * fades;
      image.data[(y * wide + x) * 4 + 3] = 255 * edge * (soft + long * (1 - soft));
    }
  }
  context.putImageData(image, 0, 0);
  return { name: 'shade', x: -before, y: -SPREAD, width: wide, height: high, png: canvas.toDataURL('image/png').slice(22) };
}

const INK = [18, 17, 14];
/** From light to what a film shows of it, 0 to 255. */
export const curve = (x: number) => {
  const c = Math.max(0, x * 0.7);
  const film = (c * (2.51 * c + 0.03)) / (c * (2.43 * c + 0.59) + 0.14);
  return 255 * Math.min(1, film) ** (1 / 2.2);
};

/** From light to a picture: film curve, richer colours, a thin dark outline; without its empty border. */
function develop(light: Float32Array, width: number, height: number, outline: number, bright: number) {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  const context = canvas.getContext('2d')!;
  const image = context.createImageData(width, height);
  const cover = (x: number, y: number) =>
    x < 0 || y < 0 || x >= width || y >= height ? 0 : Math.min(1, light[((height - 1 - y) * width + x) * 4 + 3]);
  const near: [number, number, number][] = [];
  const far = Math.ceil(outline);
  for (let y = -far; y <= far; y++) {
    for (let x = -far; x <= far; x++) near.push([x, y, Math.max(0, Math.min(1, outline + 0.5 - Math.hypot(x, y)))]);
  }
  const box = [width, height, 0, 0];
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const at = ((height - 1 - y) * width + x) * 4;
      const own = cover(x, y);
      const ring = outline ? near.reduce((most, [dx, dy, share]) => Math.max(most, cover(x + dx, y + dy) * share), 0) * 0.88 : 0;
      const whole = own + ring * (1 - own);
      if (whole < 0.004) continue;
      const rgb = [0, 1, 2].map((i) => curve(own ? (light[at + i] / own) * bright : 0));
      const grey = rgb[0] * 0.3 + rgb[1] * 0.59 + rgb[2] * 0.11;
      const to = (y * width + x) * 4;
      for (let i = 0; i < 3; i++) {
        const rich = 118 + (grey + (rgb[i] - grey) * 0.94 - 118) * 1.12;
        image.data[to + i] = (rich * own + INK[i] * ring * (1 - own)) / whole;
      }
      image.data[to + 3] = whole * 255;
      box[0] = Math.min(box[0], x);
      box[1] = Math.min(box[1], y);
      box[2] = Math.max(box[2], x + 1);
      box[3] = Math.max(box[3], y + 1);
    }
  }
  const [x, y] = box;
  const cut = { x, y, width: Math.max(1, box[2] - x), height: Math.max(1, box[3] - y) };
  Object.assign(canvas, { width: cut.width, height: cut.height });
  context.putImageData(image, -x, -y);
  return { ...cut, png: canvas.toDataURL('image/png').slice(22) };
}
