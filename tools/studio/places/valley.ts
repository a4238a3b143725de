import { merged } from './base.ts';
import { cloud, colour, step } from './battlefields.ts';
import { disc, mapLand, type Point, road, type Tints } from './mapLand.ts';
import { dress, dust, snowfall, wearSkin } from '../paints.ts';
import { UNITS } from '../figures/units.ts';
import { barrels, crates, deadTree, leafy, random, rocks, tent } from './scenery.ts';
import { plates, soil } from './soil.ts';

// The land of the mine wars: a valley between red cliffs. The mines themselves are pictures of their own.

/** As wide as tablets are. */
const MAP = { width: 1040, height: 1560, scale: 14.5, pitch: 43 };
const TRACK: Tints = ['#8a5638', '#e6bb82', '#c99866'];

/** `sites` are the middles of the mines' feet on a phone, the third is the largest. */
export function valley(sites: readonly Point[], samples: number, draft: number) {
  const { land, kept, isFree, spot, put, photo } = mapLand(MAP, draft);
  const places = sites.map(([x, y]) => spot([x + (MAP.width - 720) / 2, y]));
  const [north] = places;
  for (const place of places) kept.push([place, 9.5]);
  // steps of rock up both sides and at the end of the valley
  const wall = (x: number, z: number) => {
    const [u, v] = [x / 80 + 0.5, z / 80];
    return Math.max(Math.abs(x) - 23 - (cloud(u, v, 9, 7, 2) - 0.5) * 6, north[1] - 17 - z - (cloud(u, v, 9, 17, 2) - 0.5) * 8 + Math.abs(x) * 0.1);
  };
  const height = (x: number, z: number) => {
    const off = wall(x, z);
    const [u, v] = [x / 80 + 0.5, z / 80];
    return 4.6 * step(0, 0.9, off) + 4.4 * step(4.4, 5.2, off + (cloud(u, v, 14, 27, 2) - 0.5) * 3) + 4 * step(9.4, 10.2, off) + (cloud(u, v, 30, 3, 3) - 0.5) * 0.5;
  };
  land.add(soil([-40, 40, -94, 112], MAP.scale * Math.max(0.5, draft), {
    height, cell: 0.35,
    paint(x, z, into) {
      const [u, v] = [x / 80 + 0.5, z / 80];
      const off = wall(x, z);
      const y = height(x, z);
      into.set('#d09a64').lerp(colour('#b87c4e'), step(0.47, 0.5, cloud(u, v, 8, 21, 3))).multiplyScalar(0.94 + 0.12 * cloud(u, v, 70, 31, 2));
      const [edge] = plates(x + (cloud(u, v, 30, 3, 2) - 0.5) * 2, z, 3.4, 5);
      into.multiplyScalar(1 - 0.14 * step(0.13, 0.03, edge));
      if (off > -0.3) {
        const steep = Math.hypot(height(x + 0.3, z) - y, height(x, z + 0.3) - y) / 0.3;
        const layer = Math.floor(y * 1.6 + cloud(u, v, 12, 47, 2) * 2);
        into.set('#c98a58').lerp(colour('#a96a44'), step(0.5, 0.54, cloud(u, v, 9, 33, 2)) * 0.6).lerp(colour(layer % 2 ? '#a4573a' : '#7f3f2e'), step(0.7, 1.4, steep));
      }
      if (off < 0) into.multiplyScalar(1 - 0.3 * step(1.6, 0.1, Math.abs(off + 0.8)));
    },
    draw(pen) {
      const heart = places[2];
      road(pen, [[0, 90], [2, 56], heart], 4, TRACK);
      for (const place of places) if (place !== heart) road(pen, [place, [(place[0] + heart[0]) / 2, place[1] * 0.72 + heart[1] * 0.28], heart], 3.2, TRACK);
      for (const [i, place] of places.entries()) {
        const size = [6.8, 7.6, 9.8, 7.2, 8.6][i];
        disc(pen, place, size + 0.5, TRACK[0], 0.5);
        disc(pen, place, size, '#e0b27c');
      }
    },
  }));
  const px = (x: number, y: number): Point => spot([x + MAP.width / 2, y + MAP.height / 2]);
  put(UNITS.truck(), px(66, 330), -70, 1.2);
  put(UNITS.apc(), px(-80, 420), -110, 1.15);
  put(crates(), px(-190, -50), 20, 1.1);
  put(barrels(1), px(200, -60), 0, 1.1);
  put(tent(1), px(-30, -375), 10, 1.3);
  put(UNITS.jeep(), px(66, -330), 60, 1.1);
  const trees = Array.from({ length: 6 }, (_, i) => merged(i % 3 ? leafy(i + 3, 4.6) : deadTree(i + 2, 5)));
  for (let i = 0; i < 230; i++) {
    const [x, z] = [(random(i * 2.1 + 5) - 0.5) * 78, (random(i * 3.7 + 6) - 0.52) * 160];
    const off = wall(x, z);
    if (Math.abs(off) < 1.4 || Math.abs(off - 4.8) < 1.6 || Math.abs(off - 9.8) < 1.6 || !isFree(x, z, 2) || (off < 0 && Math.abs(x) < 15)) continue;
    if (i % 3) put(rocks(i, 0.6 + random(i) * 1.1), [x, z], i * 40, 1, height(x, z) - 0.1);
    else put(trees[i % 6].clone(), [x, z], i * 67, 0.8 + random(i) * 0.4, height(x, z) - 0.1);
  }
  wearSkin({ main: '#566a7c', camo: '#50647a', second: '#c4b08a', accent: '#e3a02c', stone: '#a0654a', dust: '#b08058', concrete: '#9a8a7a', leaves: '#6f7a3c', needles: '#5c6a3c' });
  dress('own');
  dust.value.set('#b08058');
  snowfall.value = 0;
  return photo(samples, { sun: [-0.7, 0.56, 0.46] });
}
