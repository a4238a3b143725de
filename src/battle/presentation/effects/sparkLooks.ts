import type { ParticleLook } from '../../../engine/animation/Emitter.ts';

// What fights throw about: sparks and light are additive, smoke and scrap lie over what they hide.

const PUFF = 'zd_img_puff_png';
const SCRAP = 'zd_img_scrap_png';
const STREAK = 'kit_img_spark_png';
const RING = 'kit_img_ring_png';
/** Upwards, seen from a figure on the ground. */
const UP = [-160, -20] as const;
const FIRE = [0xffe9a8, 0xffc04a, 0xff8a2c];
const GOLD = [0xfff3cf, 0xffd45f, 0xffa640];

// a blow
export const SPARK: ParticleLook = {
  picture: STREAK, width: 44, height: 9, colours: FIRE, ms: [220, 420], speed: [220, 560], angle: [-175, -5], gravity: 700, glows: true, streaks: true,
};
export const SPLINTER: ParticleLook = {
  picture: SCRAP, width: 15, height: 12, colours: [0xffffff, 0xb8a894], ms: [400, 700], speed: [200, 460], angle: UP, gravity: 1100, spin: 900,
};
export const SMOKE: ParticleLook = {
  picture: PUFF, width: 34, height: 30, colours: [0x4a433d, 0x5d554d], ms: [500, 900], speed: [10, 40], angle: UP, gravity: -40, growth: 2.2, alpha: 0.5,
};
/** The moment itself: seen for two or three frames, and felt. */
export const IMPACT: ParticleLook = { picture: PUFF, width: 120, height: 110, colours: [0xffd98a, 0xffb65a], ms: [80, 120], growth: 0.5, glows: true };
/** Its light on the ground. */
export const FLARE: ParticleLook = { picture: PUFF, width: 150, height: 46, colours: [0xff9a3c], ms: [140, 200], alpha: 0.55, glows: true };

// a hard blow, a skill, a machine that bursts
export const BURST: ParticleLook = { ...IMPACT, width: 260, height: 240, ms: [110, 150] };
/** As a lens draws a strong light: a thin line across. */
export const GLARE: ParticleLook = { ...IMPACT, width: 560, height: 20, colours: [0xffc978], ms: [130, 170], growth: 0.6 };
export const NEEDLE: ParticleLook = {
  picture: STREAK, width: 120, height: 12, colours: GOLD, ms: [130, 260], speed: [420, 980], angle: [0, 360], glows: true, streaks: true,
};
/** Runs out over the ground. */
export const WAVE: ParticleLook = { picture: RING, width: 90, height: 26, colours: [0xffd9a0], ms: [300, 340], growth: 4.4, glows: true };
/** Power that rises about who is going to use a skill. */
export const CHARGE: ParticleLook = {
  picture: STREAK, width: 70, height: 9, colours: GOLD, ms: [200, 380], speed: [240, 520], angle: [-94, -86], glows: true, streaks: true,
};

// what is left of a machine
export const BLAZE: ParticleLook = { ...FLARE, width: 260, height: 80, ms: [350, 450], alpha: 0.8 };
export const PLATE: ParticleLook = {
  ...SPLINTER, width: 24, height: 19, colours: [0xffffff, 0xd8c8b4], ms: [620, 980], speed: [300, 620], angle: [-150, -30], gravity: 1350,
};
export const EMBER: ParticleLook = {
  picture: PUFF, width: 15, height: 15, colours: [0xffc04a, 0xff7a2c], ms: [600, 1100], speed: [60, 260], angle: [-130, -50], gravity: 120, glows: true,
};
export const SOOT: ParticleLook = {
  ...SMOKE, width: 52, height: 46, colours: [0x3a322c, 0x4a4038, 0x5d554d], ms: [600, 1150], speed: [50, 150], angle: [-165, -15], gravity: -70,
  growth: 2.4, alpha: 0.4,
};
export const SCORCH: ParticleLook = { picture: PUFF, width: 170, height: 46, colours: [0x17100b], ms: [1500, 1700], alpha: 0.6 };

// guns and wheels
export const GUN_SMOKE: ParticleLook = { ...SMOKE, width: 18, height: 16, colours: [0xcfc4b2, 0xb3a894], ms: [300, 600], alpha: 0.45 };
export const DUST: ParticleLook = {
  picture: PUFF, width: 58, height: 34, colours: [0xefe6d8, 0xdccfbc], ms: [400, 750], speed: [40, 130], angle: [-178, -160], gravity: -30,
  growth: 2.4, alpha: 0.85,
};
/** Of who comes from the right. */
export const DUST_RIGHT: ParticleLook = { ...DUST, angle: [-20, -2] };

/** What lies on the ground, under the figures. */
export const LOW: ReadonlySet<ParticleLook> = new Set([DUST, DUST_RIGHT, FLARE, BLAZE, WAVE, SCORCH]);
