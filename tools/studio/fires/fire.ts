import * as THREE from 'three';
import { FullScreenQuad } from 'three/examples/jsm/postprocessing/Pass.js';
import { LUMP } from '../lump.ts';

/** Fire and smoke as clouds in space, lit from the upper left: one picture for each moment from 0 to 1. */
const SHADER = `
varying vec2 at;
uniform float time, aspect, kind, seed, broad;
uniform vec3 tint;
float grain(vec3 p) { p = fract(p * vec3(0.1031, 0.1030, 0.0973)); p += dot(p, p.yxz + 33.33); return fract((p.x + p.y) * p.z); }
${LUMP}float cloud(vec3 p) { return lump(p) * 0.5 + lump(p * 2.1 + 3.1) * 0.27 + lump(p * 4.3 + 7.7) * 0.15 + lump(p * 8.9) * 0.08; }
float grown(float t) { return 1.0 - pow(1.0 - clamp(t, 0.0, 1.0), 3.0); }
vec3 glow(float heat) {
  return mix(vec3(0.0), vec3(0.78, 0.17, 0.02), smoothstep(0.0, 0.3, heat)) + vec3(0.32, 0.48, 0.05) * smoothstep(0.22, 0.62, heat) + vec3(0.2, 0.36, 0.62) * smoothstep(0.6, 1.0, heat);
}
// how thick it is at a place (above 0), and how hot
vec2 fire(vec3 q) {
  if (kind > 2.5) {
    // smoke, or flames, that stay: two clouds take turns, so the last picture leads to the first
    float up = (q.y + 1.0) * 0.5;
    bool burns = kind > 3.5;
    vec3 p = vec3(q.x * 2.6, q.y * 2.2, q.z * 2.6) + seed;
    vec3 way = vec3(0.0, burns ? 4.4 : 2.6, 0.6);
    float wild = mix(cloud(p - way * time), cloud(p - way * (time - 1.0)), time);
    float calm = inversesqrt(time * time + (1.0 - time) * (1.0 - time));
    wild = (wild - 0.48) * calm;
    float wide = burns ? 0.5 * (1.0 - up * 0.62) : 0.2 + 0.42 * up;
    if (broad > 0.0) {
      // swathes about a body, which shows between them
      float far = length(vec3(q.x / broad, q.z / broad, (up - 0.42) / 0.4));
      return vec2((0.62 - far * far + wild * 2.8) * 0.95, -1.0);
    }
    float off = length(vec2(q.x, q.z * 1.3)) / wide;
    float thick = 1.0 - off * off + wild * (burns ? 3.6 : 3.4) - smoothstep(0.55, 1.0, up) * 1.6 - smoothstep(0.12, 0.0, up) * 1.4;
    return burns ? vec2(thick * 4.0, 1.25 - up * 1.15 - off * 0.4 + wild * 1.6) : vec2(thick * 1.5, up < 0.2 ? 0.35 - up * 1.8 - off * 0.3 : -1.0);
  }
  if (kind < 0.5) {
    float size = 0.2 + 0.36 * grown(time * 1.5);
    vec3 p = q - vec3(0.0, 0.16 * time, 0.0);
    p.y *= p.y < 0.0 ? 1.45 : 1.0;
    float far = length(p) / size;
    float wild = cloud(p * 4.2 / (0.55 + size) + seed + vec3(0.0, -time * 1.2, time * 0.8));
    float thick = 1.0 - far + (wild - 0.48) * 1.9;
    return vec2(thick * 5.0 * smoothstep(1.0, 0.55, time), 1.22 - time * 1.55 - far * 0.42 + (wild - 0.5) * 2.3);
  }
  if (kind < 1.5) {
    float reach = 0.9 * (0.55 + 0.45 * grown(time * 3.0));
    float along = q.x / reach;
    float wide = 0.2 * (1.0 - time * 0.5) * (along < 0.0 ? 0.7 : 1.0) * sqrt(max(0.0, 1.0 - along)) * (0.55 + 0.75 * smoothstep(0.0, 0.35, along));
    float wild = cloud(vec3(q.x * 4.0 - time * 6.0, q.yz * 9.0) + seed);
    float off = length(q.yz) / max(wide, 0.001);
    float thick = along < -0.12 ? -1.0 : 1.0 - off + (wild - 0.5) * 1.6;
    float ball = 1.0 - length(q) / (0.26 * (1.0 - time * 0.6)) + (wild - 0.5);
    return vec2(max(thick, ball) * 5.0 * smoothstep(1.0, 0.5, time), 1.45 - time * 1.1 - min(off, length(q) * 4.0) * 0.4 - abs(along) * 0.25 + (wild - 0.5) * 0.9);
  }
  // a shell, ahead to the right, and what trails behind it
  float back = (0.62 - q.x) / 1.55;
  float wide = 0.035 + 0.13 * pow(max(back, 0.0), 0.7);
  float wild = cloud(vec3(q.x * 5.0 + time * 7.7, q.yz * 9.0) + seed);
  float off = length(q.yz) / wide;
  float thick = back < 0.0 ? -1.0 : (1.0 - off + (wild - 0.5) * 1.5) * smoothstep(1.0, 0.35, back) - smoothstep(0.09, 0.0, back);
  return vec2(thick * (4.0 - back * 2.6), 1.5 - back * 2.6 - off * 0.3 + (wild - 0.5) * 0.8);
}
void main() {
  vec2 p = (at * 2.0 - 1.0) * vec2(aspect, 1.0) * (kind > 0.5 ? 1.0 / aspect : 1.0);
  vec3 sum = vec3(0.0);
  float left = 1.0;
  for (int i = 0; i < 56; i++) {
    vec3 q = vec3(p, 0.8 - float(i) * 1.6 / 56.0);
    vec2 here = fire(q);
    if (here.x <= 0.0) continue;
    float cover = 1.0 - exp(-here.x * 0.16);
    float lit = clamp((here.x - fire(q + vec3(-0.09, 0.1, 0.06)).x) * 0.35 + 0.25, 0.0, 1.0);
    vec3 smoke = mix(vec3(0.085, 0.07, 0.065), vec3(0.52, 0.42, 0.34), lit) * (kind > 2.5 ? 1.35 : 1.0);
    float heat = clamp(here.y, 0.0, 1.0);
    sum += left * cover * (mix(smoke, vec3(0.0), smoothstep(0.05, 0.4, heat)) + glow(heat) * 1.15);
    left *= 1.0 - cover;
    if (left < 0.02) break;
  }
  float alpha = 1.0 - left;
  if (kind < 0.5) {
    // sparks fly; what they light is lit by the fight
    for (int i = 0; i < 24; i++) {
      float n = float(i) + seed;
      float angle = n * 2.4 + sin(n * 5.0), speed = 0.3 + 0.85 * fract(n * 0.618 + sin(n) * 0.3);
      float t = grown(time * 1.3);
      vec2 way = vec2(cos(angle), sin(angle) * 0.8 + 0.25);
      vec2 spot = way * speed * t - vec2(0.0, 0.45 * time * time);
      vec2 tail = way * (0.06 + 0.2 * speed) * (1.0 - time);
      vec2 off = p - spot;
      float share = clamp(dot(off, -tail) / dot(tail, tail), 0.0, 1.0);
      float spark = smoothstep(0.013, 0.003, length(off + tail * share)) * (1.0 - share) * smoothstep(0.85, 0.35, time);
      sum = sum * (1.0 - spark) + vec3(1.0, 0.82, 0.45) * spark;
      alpha = max(alpha, spark);
    }
  } else {
    float halo = kind > 2.5 ? 0.0 : exp(-dot(p, p * vec2(3.0, 9.0)) * 3.0) * 0.5 * (kind < 1.5 ? 1.0 - time : 0.35);
    sum += vec3(1.0, 0.62, 0.25) * halo * (1.0 - alpha);
    alpha += halo * (1.0 - alpha);
  }
  float edge = smoothstep(1.0, 0.86, max(abs(at.x * 2.0 - 1.0), abs(at.y * 2.0 - 1.0)));
  // another colour: the light keeps its strength
  float strength = max(sum.r, max(sum.g, sum.b));
  if (tint.r >= 0.0) sum = mix(strength * tint * (kind > 2.5 ? 1.9 : 1.0), vec3(strength), smoothstep(0.75, 1.1, dot(sum, vec3(0.4))));
  gl_FragColor = vec4(min(sum, vec3(alpha)), alpha) * edge;
}`;

/** Blast and hit, muzzle, shell, smoke, flames. */
const KINDS = { blast: 0, hit: 0, muzzle: 1, shell: 2, missile: 2, smoke: 3, fire: 4 } as const;
export type Fire = keyof typeof KINDS;

export interface Burning {
  width: number;
  height: number;
  frames: number;
  /** In place of orange. */
  colour?: string;
  /** Smoke that lies about a whole body, in place of a column. */
  isCloud?: boolean;
}

/** One canvas for each moment. */
export function burn(name: Fire, { width, height, frames, colour, isCloud }: Burning): HTMLCanvasElement[] {
  const renderer = new THREE.WebGLRenderer({ alpha: true, premultipliedAlpha: true, preserveDrawingBuffer: true });
  renderer.setSize(width, height);
  renderer.setClearColor(0, 0);
  const tint = colour ? new THREE.Color().setStyle(colour, THREE.LinearSRGBColorSpace) : new THREE.Color(-1, -1, -1);
  const paint = new THREE.ShaderMaterial({
    uniforms: {
      time: { value: 0 }, aspect: { value: width / height }, kind: { value: KINDS[name] }, seed: { value: 3.7 }, broad: { value: isCloud ? 0.95 : 0 }, tint: { value: tint },
    },
    vertexShader: 'varying vec2 at; void main() { at = uv; gl_Position = vec4(position.xy, 0.0, 1.0); }', fragmentShader: SHADER,
    blending: THREE.NoBlending, depthTest: false,
  });
  const quad = new FullScreenQuad(paint);
  const pictures = Array.from({ length: frames }, (_, i) => {
    paint.uniforms.time.value = i / frames;
    quad.render(renderer);
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    canvas.getContext('2d')!.drawImage(renderer.domElement, 0, 0);
    return canvas;
  });
  renderer.dispose();
  renderer.forceContextLoss();
  return pictures;
}
