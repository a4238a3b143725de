import { BackSide, Color, MeshStandardMaterial } from 'three';
import { LUMP } from './lump.ts';

/** What things are made of: colour for ours and theirs, roughness, metalness, camouflage, wear of the edges. */
const PAINTS = {
  main: { own: '#827e4c', foe: '#954628', rough: 0.6, metal: 0.12, camo: 1, wear: 1 },
  second: { own: '#bfa678', foe: '#5c5552', rough: 0.62, metal: 0.12, camo: 0, wear: 1 },
  dark: { own: '#44462f', foe: '#3a2e2a', rough: 0.58, metal: 0.3, camo: 0, wear: 1 },
  gun: { own: '#5b6064', foe: '#5a5654', rough: 0.42, metal: 0.65, camo: 0, wear: 1 },
  steel: { own: '#b4bcc0', foe: '#aaa49e', rough: 0.32, metal: 0.85, camo: 0, wear: 0.4 },
  rubber: { own: '#2c2c2b', foe: '#2a2726', rough: 0.9, metal: 0, camo: 0, wear: 0.35 },
  accent: { own: '#e3a82c', foe: '#e07a24', rough: 0.5, metal: 0.05, camo: 0, wear: 0.6 },
  copper: { own: '#c87a45', foe: '#c87a45', rough: 0.3, metal: 0.8, camo: 0, wear: 0.5 },
  red: { own: '#c9402f', foe: '#c9402f', rough: 0.5, metal: 0.05, camo: 0, wear: 0.6 },
  white: { own: '#e6e4da', foe: '#d8cfc4', rough: 0.55, metal: 0, camo: 0, wear: 0.2 },
  skin: { own: '#d9a57c', foe: '#d9a57c', rough: 0.7, metal: 0, camo: 0, wear: 0 },
  // people: what is tinted has colours of its own on its surface
  flesh: { own: '#e2a27a', foe: '#e2a27a', rough: 0.52, metal: 0, camo: 0, wear: 0 },
  hair: { own: '#5a3520', foe: '#5a3520', rough: 0.42, metal: 0, camo: 0, wear: 0 },
  eye: { own: '#fbf6ec', foe: '#fbf6ec', rough: 0.18, metal: 0, camo: 0, wear: 0 },
  iris: { own: '#6a4326', foe: '#6a4326', rough: 0.12, metal: 0, camo: 0, wear: 0 },
  pupil: { own: '#15100e', foe: '#15100e', rough: 0.08, metal: 0, camo: 0, wear: 0 },
  glint: { own: '#ffffff', foe: '#ffffff', rough: 0.3, metal: 0, camo: 0, wear: 0, glow: { own: '#ffffff', foe: '#ffffff' } },
  lip: { own: '#cf5f58', foe: '#cf5f58', rough: 0.4, metal: 0, camo: 0, wear: 0 },
  knit: { own: '#c98a34', foe: '#c98a34', rough: 0.95, metal: 0, camo: 0, wear: 0 },
  fleece: { own: '#dcc9a2', foe: '#dcc9a2', rough: 0.95, metal: 0, camo: 0, wear: 0 },
  mouth: { own: '#6d2420', foe: '#6d2420', rough: 0.6, metal: 0, camo: 0, wear: 0 },
  cloth: { own: '#6f7440', foe: '#6f7440', rough: 0.86, metal: 0, camo: 0, wear: 0 },
  felt: { own: '#3a86b4', foe: '#3a86b4', rough: 0.9, metal: 0, camo: 0, wear: 0 },
  trousers: { own: '#8a7a52', foe: '#8a7a52', rough: 0.88, metal: 0, camo: 0, wear: 0 },
  boots: { own: '#4a3222', foe: '#4a3222', rough: 0.5, metal: 0, camo: 0, wear: 0 },
  lining: { own: '#d8bf8c', foe: '#d8bf8c', rough: 0.92, metal: 0, camo: 0, wear: 0 },
  scarf: { own: '#c2492f', foe: '#c2492f', rough: 0.88, metal: 0, camo: 0, wear: 0 },
  leather: { own: '#6b4023', foe: '#6b4023', rough: 0.72, metal: 0, camo: 0, wear: 0 },
  strap: { own: '#33352c', foe: '#33352c', rough: 0.7, metal: 0, camo: 0, wear: 0 },
  shell: { own: '#73793f', foe: '#73793f', rough: 0.5, metal: 0.1, camo: 0, wear: 0 },
  visor: { own: '#1f4f8c', foe: '#1f4f8c', rough: 0.34, metal: 0.25, camo: 0, wear: 0, glow: { own: '#061a34', foe: '#061a34' } },
  lens: { own: '#f2992a', foe: '#f2992a', rough: 0.06, metal: 0.55, camo: 0, wear: 0, glow: { own: '#5a2600', foe: '#5a2600' } },
  glass: { own: '#123a52', foe: '#3a1410', rough: 0.08, metal: 0.35, camo: 0, wear: 0, glow: { own: '#0b3f5c', foe: '#5c1608' } },
  lamp: { own: '#ffe9a8', foe: '#ffd08a', rough: 0.3, metal: 0, camo: 0, wear: 0, glow: { own: '#ffd978', foe: '#ff9a3c' } },
  energy: { own: '#7fe0ff', foe: '#d79bff', rough: 0.3, metal: 0, camo: 0, wear: 0, glow: { own: '#35b8ff', foe: '#a04dff' } },
  rock: { own: '#8d8471', foe: '#7b5a4a', rough: 0.85, metal: 0, camo: 0, wear: 0.5 },
  ice: { own: '#9fd3ea', foe: '#a9b8dc', rough: 0.16, metal: 0.1, camo: 0, wear: 0.3, glow: { own: '#174a66', foe: '#2b2f66' } },
  lava: { own: '#ffb347', foe: '#ff7a2a', rough: 0.5, metal: 0, camo: 0, wear: 0, glow: { own: '#ff8a1c', foe: '#ff4a10' } },
  // scenery
  stone: { own: '#7b6852', foe: '#7b6852', rough: 0.95, metal: 0, camo: 0, wear: 0.35 },
  concrete: { own: '#93897a', foe: '#93897a', rough: 0.92, metal: 0, camo: 0, wear: 0.3 },
  plaster: { own: '#967c60', foe: '#967c60', rough: 0.92, metal: 0, camo: 0, wear: 0.3 },
  brick: { own: '#6f5446', foe: '#6f5446', rough: 0.92, metal: 0, camo: 0, wear: 0.3 },
  bark: { own: '#5a4534', foe: '#5a4534', rough: 0.95, metal: 0, camo: 0, wear: 0.3 },
  needles: { own: '#3d5238', foe: '#3d5238', rough: 0.95, metal: 0, camo: 0, wear: 0.2 },
  leaves: { own: '#51702f', foe: '#51702f', rough: 0.9, metal: 0, camo: 0, wear: 0.2 },
  rust: { own: '#7a4a30', foe: '#7a4a30', rough: 0.8, metal: 0.2, camo: 0, wear: 0.7 },
  burnt: { own: '#5d4334', foe: '#5d4334', rough: 0.85, metal: 0.15, camo: 0, wear: 0.8 },
  soot: { own: '#2c2623', foe: '#2c2623', rough: 0.95, metal: 0, camo: 0, wear: 0.4 },
  canvas: { own: '#a98f63', foe: '#a98f63', rough: 0.95, metal: 0, camo: 0, wear: 0.3 },
  tarmac: { own: '#4e4a45', foe: '#4e4a45', rough: 0.95, metal: 0, camo: 0, wear: 0 },
  // goods
  gold: { own: '#eda024', foe: '#eda024', rough: 0.26, metal: 0.9, camo: 0, wear: 0 },
  bronze: { own: '#8a4f1c', foe: '#8a4f1c', rough: 0.45, metal: 0.7, camo: 0, wear: 0 },
  brass: { own: '#d9a04a', foe: '#d9a04a', rough: 0.24, metal: 0.92, camo: 0, wear: 0 },
  silver: { own: '#cfd6dc', foe: '#cfd6dc', rough: 0.24, metal: 0.9, camo: 0, wear: 0 },
  sapphire: { own: '#4db2ff', foe: '#4db2ff', rough: 0.07, metal: 0.95, camo: 0, wear: 0, glow: { own: '#06305e', foe: '#06305e' } },
  sapphireDark: { own: '#0f4688', foe: '#0f4688', rough: 0.2, metal: 0.2, camo: 0, wear: 0, glow: { own: '#06264f', foe: '#06264f' } },
  ruby: { own: '#d23a36', foe: '#d23a36', rough: 0.3, metal: 0.1, camo: 0, wear: 0 },
  emerald: { own: '#1f8a58', foe: '#1f8a58', rough: 0.4, metal: 0.1, camo: 0, wear: 0 },
  wood: { own: '#a5672d', foe: '#a5672d', rough: 0.65, metal: 0, camo: 0, wear: 0 },
  woodDark: { own: '#4c2c14', foe: '#4c2c14', rough: 0.75, metal: 0, camo: 0, wear: 0 },
  iron: { own: '#7d878f', foe: '#7d878f', rough: 0.34, metal: 0.75, camo: 0, wear: 0 },
  // the colours that a thing is ordered in, and those of what it is made of
  coat: { own: '#c9402f', foe: '#c9402f', rough: 0.4, metal: 0.18, camo: 0, wear: 0 },
  coatDark: { own: '#7a261c', foe: '#7a261c', rough: 0.5, metal: 0.18, camo: 0, wear: 0 },
  metal: { own: '#cfd6dc', foe: '#cfd6dc', rough: 0.26, metal: 0.9, camo: 0, wear: 0 },
  metalDark: { own: '#5d666e', foe: '#5d666e', rough: 0.45, metal: 0.7, camo: 0, wear: 0 },
  gemstone: { own: '#b070ff', foe: '#b070ff', rough: 0.1, metal: 0.6, camo: 0, wear: 0, glow: { own: '#30104e', foe: '#30104e' } },
  paper: { own: '#efe6cf', foe: '#efe6cf', rough: 0.8, metal: 0, camo: 0, wear: 0 },
  note: { own: '#5fae6a', foe: '#5fae6a', rough: 0.75, metal: 0, camo: 0, wear: 0 },
  sand: { own: '#f0b64a', foe: '#f0b64a', rough: 0.9, metal: 0, camo: 0, wear: 0, glow: { own: '#3a2404', foe: '#3a2404' } },
  spark: { own: '#ffd030', foe: '#ffd030', rough: 0.3, metal: 0.25, camo: 0, wear: 0, glow: { own: '#6a4200', foe: '#6a4200' } },
  bottle: { own: '#2f6b3a', foe: '#2f6b3a', rough: 0.1, metal: 0.4, camo: 0, wear: 0 },
  // festivals and games
  lantern: { own: '#ff5a34', foe: '#ff5a34', rough: 0.5, metal: 0, camo: 0, wear: 0, glow: { own: '#c02408', foe: '#c02408' } },
  blossom: { own: '#f29ab0', foe: '#f29ab0', rough: 0.9, metal: 0, camo: 0, wear: 0 },
  fur: { own: '#e2d8c6', foe: '#e2d8c6', rough: 0.95, metal: 0, camo: 0, wear: 0 },
  grass: { own: '#9ccf52', foe: '#9ccf52', rough: 0.7, metal: 0, camo: 0, wear: 0 },
  roof: { own: '#2e6a62', foe: '#2e6a62', rough: 0.55, metal: 0.1, camo: 0, wear: 0 },
  straw: { own: '#d99a34', foe: '#d99a34', rough: 0.95, metal: 0, camo: 0, wear: 0 },
  pumpkin: { own: '#e8701c', foe: '#e8701c', rough: 0.55, metal: 0, camo: 0, wear: 0 },
  snow: { own: '#dfe9f6', foe: '#dfe9f6', rough: 0.9, metal: 0, camo: 0, wear: 0 },
  pearl: { own: '#d2c7b0', foe: '#d2c7b0', rough: 0.26, metal: 0, camo: 0, wear: 0 },
  navy: { own: '#28567f', foe: '#28567f', rough: 0.32, metal: 0.25, camo: 0, wear: 0 },
  navyDark: { own: '#10243a', foe: '#10243a', rough: 0.36, metal: 0.25, camo: 0, wear: 0 },
  q1: { own: '#a9b4be', foe: '#a9b4be', rough: 0.18, metal: 0.05, camo: 0, wear: 0 },
  q2: { own: '#56b44c', foe: '#56b44c', rough: 0.18, metal: 0.05, camo: 0, wear: 0 },
  q3: { own: '#2f8ae0', foe: '#2f8ae0', rough: 0.18, metal: 0.05, camo: 0, wear: 0 },
  q4: { own: '#9a4fe0', foe: '#9a4fe0', rough: 0.18, metal: 0.05, camo: 0, wear: 0 },
  q5: { own: '#f08a1e', foe: '#f08a1e', rough: 0.18, metal: 0.05, camo: 0, wear: 0 },
  q6: { own: '#e03a30', foe: '#e03a30', rough: 0.18, metal: 0.05, camo: 0, wear: 0 },
  q7: { own: '#f2c22e', foe: '#f2c22e', rough: 0.2, metal: 0.55, camo: 0, wear: 0 },
  // clear: glass, and the light that lies on it
  inside: { own: '#0e2136', foe: '#0e2136', rough: 0.8, metal: 0, camo: 0, wear: 0 },
  dome: { own: '#cfe8f6', foe: '#cfe8f6', rough: 0.3, metal: 0, camo: 0, wear: 0, clear: 0.05 },
  shine: { own: '#ffffff', foe: '#ffffff', rough: 1, metal: 0, camo: 0, wear: 0, clear: 0.34, glow: { own: '#ffffff', foe: '#ffffff' } },
  ironDark: { own: '#3c444b', foe: '#3c444b', rough: 0.5, metal: 0.5, camo: 0, wear: 0 },
};
export type Paint = keyof typeof PAINTS;
export type Side = 'own' | 'foe';
/** Paints of forms that carry tints: blush, lips, stubble. */
export const TINTED: ReadonlySet<Paint> = new Set<Paint>(['flesh', 'hair', 'cloth', 'lining', 'scarf', 'leather', 'shell', 'knit', 'fleece', 'trousers', 'boots', 'felt']);
const CAMO = { own: '#474d2e', foe: '#42271f' };
const DUST = { own: '#b49a6c', foe: '#8f6f55' };

const shared = { camo: { value: new Color() }, dust: { value: new Color() }, snow: { value: 0 }, fine: { value: 1 } };
/** How much snow lies on what faces up. */
export const snowfall = shared.snow;
export const dust = shared.dust;
/** Width of the panel seams: about 0.55 for figures that fill a screen. */
export const seamWidth = shared.fine;
const materials = new Map<Paint, MeshStandardMaterial>();

/** Paint with camouflage, dust near the ground and bright worn edges, all from the place on the model. */
export function material(name: Paint): MeshStandardMaterial {
  const known = materials.get(name);
  if (known) return known;
  const { rough, metal, camo, wear } = PAINTS[name];
  const made = new MeshStandardMaterial({ roughness: rough, metalness: metal, vertexColors: TINTED.has(name) });
  made.onBeforeCompile = (shader) => {
    Object.assign(shader.uniforms, { camoColour: shared.camo, dustColour: shared.dust, snow: shared.snow, fine: shared.fine });
    shader.vertexShader = shader.vertexShader
      .replace('#include <common>', '#include <common>\nvarying vec3 spot;')
      .replace('#include <begin_vertex>', '#include <begin_vertex>\nspot = (modelMatrix * vec4(position, 1.0)).xyz;');
    shader.fragmentShader = shader.fragmentShader
      .replace('#include <common>', `#include <common>\n${NOISE}\nfloat highAt(vec3 spot) { return ${RELIEF[name] ?? '0.0'}; }`)
      .replace('#include <emissivemap_fragment>', name === 'flesh' ? SKIN : '#include <emissivemap_fragment>')
      .replace('#include <normal_fragment_maps>', name in RELIEF ? relief : '#include <normal_fragment_maps>')
      .replace('#include <color_fragment>', `
        ${TINTED.has(name) ? 'diffuseColor.rgb *= vColor.rgb;' : ''}
        float patches = smoothstep(0.5, 0.53, cloud(spot * vec3(1.1, 1.5, 1.1) + 3.7));
        diffuseColor.rgb = mix(diffuseColor.rgb, camoColour, patches * ${camo.toFixed(2)});
        diffuseColor.rgb *= 1.0 - 0.34 * seams(spot, normalize(cross(dFdx(spot), dFdy(spot)))) * ${camo.toFixed(2)};
        diffuseColor.rgb *= ${name === 'flesh' || name === 'eye' ? '1.0' : '0.86 + 0.28 * cloud(spot * 5.0)'};
        float low = smoothstep(1.0, 0.0, spot.y) * (0.35 + 0.5 * cloud(spot * 3.0 + 9.0));
        diffuseColor.rgb = mix(diffuseColor.rgb, dustColour, low * ${wear > 0 ? '0.55' : '0.0'});
        float bend = clamp(length(fwidth(vNormal)) * 0.9 - 0.1, 0.0, 1.0);
        diffuseColor.rgb = mix(diffuseColor.rgb, diffuseColor.rgb * 1.5 + 0.04, bend * ${wear.toFixed(2)});
        vec3 facing = normalize(cross(dFdx(spot), dFdy(spot)));
        diffuseColor.rgb = mix(diffuseColor.rgb, vec3(0.78, 0.84, 0.92), snow * smoothstep(0.35, 0.6, abs(facing.y) + 0.25 * cloud(spot * 1.7) - 0.12));`);
  };
  const { clear } = PAINTS[name] as { clear?: number };
  if (name === 'inside') made.side = BackSide;
  if (clear) Object.assign(made, { transparent: true, opacity: clear, depthWrite: false });
  made.customProgramCacheKey = () => name;
  materials.set(name, made);
  return made;
}

export type Skin = Partial<Record<Paint | 'camo' | 'dust' | 'energyGlow' | 'gloss' | 'gilt', string>>;
const standard = JSON.stringify([PAINTS, CAMO, DUST]);
/** Colours of its own for a hero: each is known by its paint. */
export function wearSkin(skin: Skin) {
  const [paints, camo, dust] = JSON.parse(standard);
  Object.assign(PAINTS, paints);
  Object.assign(CAMO, camo);
  Object.assign(DUST, dust);
  for (const [name, colour] of Object.entries(skin)) {
    if (name === 'camo') CAMO.own = colour;
    else if (name === 'dust') DUST.own = colour;
    else if (name === 'gloss') for (const one of ['main', 'second', 'accent'] as const) Object.assign(PAINTS[one], { rough: Number(colour), metal: 0.25 });
    else if (name === 'gilt') Object.assign(PAINTS.second, { rough: Number(colour), metal: 0.6 });
    else if (name === 'energyGlow') PAINTS.energy.glow.own = colour;
    else PAINTS[name as Paint].own = colour;
  }
}

/** The same model for the other side. */
export function dress(side: Side) {
  shared.camo.value.set(CAMO[side]);
  shared.dust.value.set(DUST[side]);
  for (const [name, made] of materials) {
    const paint = PAINTS[name];
    made.color.set(paint[side]);
    made.roughness = paint.rough;
    made.metalness = paint.metal;
    if ('glow' in paint) made.emissive.set(paint.glow[side]);
    made.emissiveIntensity = name === 'glass' ? 0.5 : 1.1;
  }
}

/** How high the surface of soft things is: folds of cloth, ribs of knitting, curls of fleece, the flow of hair. */
const RELIEF: Partial<Record<Paint, string>> = {
  cloth: '0.032 * cloud(spot * vec3(3.4, 6.0, 3.4)) + 0.0022 * lump(spot * 75.0)',
  trousers: '0.034 * cloud(spot * vec3(3.4, 6.5, 3.4)) + 0.0022 * lump(spot * 75.0)',
  felt: '0.024 * cloud(spot * vec3(4.0, 7.0, 4.0)) + 0.002 * lump(spot * 75.0)',
  boots: '0.014 * cloud(spot * 7.0)',
  scarf: '0.026 * cloud(spot * vec3(4.0, 8.0, 4.0)) + 0.002 * lump(spot * 75.0)',
  lining: '0.014 * cloud(spot * vec3(4.0, 8.0, 4.0))',
  knit: '0.011 * abs(sin(atan(spot.z, spot.x - 0.1) * 26.0)) + 0.02 * cloud(spot * vec3(3.4, 6.0, 3.4))',
  fleece: '0.03 * cloud(spot * 19.0)',
  leather: '0.014 * cloud(spot * 7.0)',
  hair: '0.012 * cloud(spot * vec3(17.0, 3.0, 17.0))',
};
const relief = `
        vec2 step = vec2(0.004, 0.0);
        float level = highAt(spot);
        vec3 slope = (vec3(highAt(spot + step.xyy), highAt(spot + step.yxy), highAt(spot + step.yyx)) - level) / step.x;
        slope = (viewMatrix * vec4(slope, 0.0)).xyz;
        normal = normalize(normal - slope + dot(slope, normal) * normal);`;
/** Light that goes a little way through: shadows stay warm. */
const SKIN = `
        float side = 1.0 - abs(dot(normalize(vViewPosition), normal));
        totalEmissiveRadiance += diffuseColor.rgb * (vec3(0.13, 0.045, 0.03) + vec3(0.4, 0.15, 0.09) * side * side);`;
const NOISE = `
varying vec3 spot;
uniform vec3 camoColour;
uniform vec3 dustColour;
uniform float snow;
uniform float fine;
float grain(vec3 p) { return fract(sin(dot(p, vec3(127.1, 311.7, 74.7))) * 43758.5453); }
${LUMP}float seam(vec2 p) {
  vec2 cell = abs(fract(p / vec2(0.83, 0.59) + vec2(0.5 * floor(p.y / 0.59), 0.21)) - 0.5) * vec2(0.83, 0.59);
  return 1.0 - smoothstep(0.012 * fine, 0.03 * fine, min(0.415 - cell.x, 0.295 - cell.y));
}
float seams(vec3 p, vec3 n) {
  n = abs(n);
  return n.z > n.x && n.z > n.y ? seam(p.xy) : n.y > n.x ? seam(p.xz) : seam(p.zy);
}
float cloud(vec3 p) { return lump(p) * 0.65 + lump(p * 2.3 + 5.0) * 0.35; }`;
