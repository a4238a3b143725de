import * as THREE from 'three';
import { FullScreenQuad } from 'three/examples/jsm/postprocessing/Pass.js';
import { LUMP } from '../lump.ts';

const SIZE = 560;
const HEAP = { size: 256, balls: 170, seed: 23 };

/** Rays run into the heap, whose surface is creased, and at each step look how much cloud lies before the sun. */
const SHADER = `
varying vec2 at;
uniform sampler2D heap;
float grain(vec3 p) { p = fract(p * 0.3183099 + 0.1) * 17.0; return fract(p.x * p.y * p.z * (p.x + p.y + p.z)); }
${LUMP}// billows: round outwards, creased inwards
const mat3 TURN = mat3(0.0, 0.8, 0.6, -0.8, 0.36, -0.48, -0.6, -0.48, 0.64);
float billows(vec3 p) {
  float sum = 0.0, part = 0.5;
  p = TURN * p;
  for (int i = 0; i < 4; i++) {
    sum += part * abs(lump(p) * 2.0 - 1.0);
    p = TURN * p * 2.13 + vec3(1.7, 3.1, 0.6);
    part *= 0.55;
  }
  return sum;
}
float thick(vec3 p) {
  float high = texture2D(heap, p.xy).r * 0.4;
  float inside = high - abs(p.z) * 0.9;
  if (high < 0.012 || inside < -0.09) return 0.0;
  return clamp((inside + (billows(p * 8.0) - 0.36) * 0.23) * 34.0, 0.0, 1.0);
}
void main() {
  vec2 place = vec2(at.x, 1.0 - at.y);
  vec3 sun = normalize(vec3(0.42, -0.8, -0.4));
  float pace = 0.0105, left = 1.0;
  vec3 sum = vec3(0.0), p = vec3(place, -0.46 + grain(vec3(place * 913.0, 1.0)) * pace);
  for (int i = 0; i < 54 && left > 0.02; i++, p.z += pace) {
    float here = thick(p);
    if (here < 0.01) continue;
    float before = 0.0;
    for (float j = 1.0; j < 7.0; j++) before += thick(p + sun * (j * j * 0.0035 + 0.006)) * j;
    float lit = exp(-before * 0.135);
    vec3 colour = mix(vec3(0.3, 0.31, 0.45), vec3(0.62, 0.5, 0.53), smoothstep(0.0, 0.16, lit));
    colour = mix(colour, vec3(0.98, 0.72, 0.5), smoothstep(0.1, 0.42, lit));
    colour = mix(colour, vec3(1.0, 0.95, 0.84), smoothstep(0.36, 0.86, lit));
    float cover = 1.0 - exp(-here * pace * 95.0);
    sum += left * cover * colour;
    left *= 1.0 - cover;
  }
  float alpha = 1.0 - left;
  sum *= mix(vec3(1.0, 0.96, 0.87), vec3(0.7, 0.62, 0.66), smoothstep(0.05, 0.95, place.y)) / max(alpha, 0.001);
  alpha = smoothstep(0.02, 0.96, alpha * smoothstep(0.0, 0.16, texture2D(heap, place).r + 0.04));
  gl_FragColor = vec4(sum * alpha, alpha);
}`;

/** A bank of clouds under a low sun. */
export function cloud(): HTMLCanvasElement {
  const renderer = new THREE.WebGLRenderer({ alpha: true, premultipliedAlpha: true, preserveDrawingBuffer: true });
  renderer.setSize(SIZE, SIZE);
  renderer.setClearColor(0, 0);
  const heap = Object.assign(new THREE.CanvasTexture(heapOfBalls()), { flipY: false });
  new FullScreenQuad(new THREE.ShaderMaterial({
    uniforms: { heap: { value: heap } },
    vertexShader: 'varying vec2 at; void main() { at = uv; gl_Position = vec4(position.xy, 0.0, 1.0); }', fragmentShader: SHADER,
    blending: THREE.NoBlending, depthTest: false,
  })).render(renderer);
  return renderer.domElement;
}

/** Its height from above: lighter is higher. */
function heapOfBalls() {
  const { size, balls } = HEAP;
  const canvas = Object.assign(document.createElement('canvas'), { width: size, height: size });
  const context = canvas.getContext('2d')!;
  context.fillRect(0, 0, size, size);
  context.globalCompositeOperation = 'lighten';
  let { seed } = HEAP;
  const random = () => (seed = (seed * 16807) % 2147483647) / 2147483647;
  for (let i = 0; i < balls; i++) {
    const [x, y] = [0.14 + random() * 0.72, 0.14 + random() * 0.72];
    // a square with round corners
    const off = (Math.abs(x - 0.5) / 0.36) ** 4 + (Math.abs(y - 0.5) / 0.36) ** 4;
    if (off > 0.95) continue;
    const radius = 14 + 26 * random();
    const top = (150 + 105 * random()) * (1 - off * 0.42);
    const ball = context.createRadialGradient(x * size, y * size, 0, x * size, y * size, radius);
    for (let ring = 0; ring <= 8; ring++) {
      const light = Math.round(top * Math.sqrt(1 - (ring / 8) ** 2));
      ball.addColorStop(ring / 8, `rgb(${light},${light},${light})`);
    }
    context.fillStyle = ball;
    context.beginPath();
    context.arc(x * size, y * size, radius, 0, 7);
    context.fill();
  }
  return canvas;
}
