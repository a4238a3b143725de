import type { Group } from 'three';
import { type Skin, wearSkin } from '../paints.ts';
import { photograph } from '../studio.ts';
import { beach, island, table } from './boards.ts';
import { BOWLS, kitchen, steamer } from './kitchen.ts';
import { banner } from './lands.ts';
import { calendar, container, gears, hourglass, kitbag, lanternGate, liner, medalStand, moneyPig, moneyTruck, present, puzzle, rations, riceCakes, safe, scratchCards, showpiece, summit, till, train } from './offers.ts';
import {
  airBomb, airdrop, awardWheel, ballAlone, belt, boardCell, bobber, capsuleMachine, carp, catcherBoat, cog, die, fishingRod, forklift, gameCard, gifts, holidayJeep, oar, plot, podium, riceCake, shovel, stall, treasure,
  truckAlone, works,
} from './things.ts';

// Runs in the browser.

const QUALITY = ['#8d99a6', '#5fae57', '#3f8fd6', '#9a5fd0', '#e08a2c', '#d8433b', '#e8c64a'];
/** Without a `key` the picture is called "ev_" and the order's name. */
interface Order {
  key?: string;
  make: () => Group;
  size: [number, number];
  skin?: Skin;
  bright?: number;
  outline?: number;
  /** On the lower edge, as figures do, in place of the middle. */
  stands?: boolean;
}
const FIGURE: Omit<Order, 'make'> = { size: [520, 618], bright: 1.14, outline: 1.6, stands: true };
const OFFER: Omit<Order, 'make'> = { ...FIGURE, size: [440, 522] };
const ORDERS: Record<string, Order> = {
  wheel: { make: () => awardWheel(10), size: [688, 688], skin: { coat: '#a3221a', gold: '#d98f22' }, bright: 1.06 },
  wheel12: { make: () => awardWheel(12), size: [688, 688], skin: { coat: '#5b2a86', gold: '#d98f22' }, bright: 1.06 },
  machine: { make: capsuleMachine, size: [560, 900], skin: { coat: '#178a90', coatDark: '#0f5458', dust: '#5a4a3c' }, bright: 1.12 },
  coin_boats: { make: riceCake, size: [100, 100], skin: { leaves: '#5f9a3a' } },
  prize: { make: treasure, size: [430, 400], skin: { coat: '#b3301f', coatDark: '#6a1a12' }, bright: 1.14 },
  gifts: { ...FIGURE, make: gifts, skin: { coat: '#b3301f', coatDark: '#6a1a12' } },
  podium: { ...FIGURE, make: podium, skin: { coat: '#27507c', coatDark: '#152c4a' } },
  truck: { ...FIGURE, make: truckAlone, skin: { main: '#c8322a', camo: '#a8241e', second: '#ffe08a', dark: '#3a2420' } },
  outing: { ...FIGURE, make: holidayJeep, skin: { main: '#2f9aa8', camo: '#2a8896', second: '#f3ead2', dark: '#5a3a24', coat: '#e0452f', accent: '#ffc23a' } },
  airdrop: { ...FIGURE, make: airdrop, skin: { coat: '#d8502a' } },
  stall: { ...FIGURE, make: stall, skin: { coat: '#3b8f8c', coatDark: '#27507c' } },
  forklift: { ...FIGURE, make: forklift, skin: { main: '#e8a01e', camo: '#d88a14', second: '#ffe08a', dark: '#3a3020' } },
  safe: { ...OFFER, make: safe },
  money: { ...OFFER, make: moneyTruck, skin: { main: '#3f5f86', camo: '#36547a', second: '#e6dcc0', dark: '#2c2f36' } },
  liner: { ...OFFER, make: liner, skin: { coat: '#c8322a' } },
  gate: { ...OFFER, make: lanternGate },
  hourglass: { ...OFFER, make: hourglass, skin: { coatDark: '#27507c' } },
  scratch: { ...OFFER, make: scratchCards },
  train: { ...OFFER, make: train, skin: { coat: '#2f7a5a' } },
  gears: { ...OFFER, make: gears, skin: { coatDark: '#7a261c' } },
  kitbag: { ...OFFER, make: kitbag, skin: { coat: '#6d7440', coatDark: '#4a5030' } },
  puzzle: { ...OFFER, make: puzzle },
  till: { ...OFFER, make: till, skin: { coat: '#2f7a5a' } },
  container: { ...OFFER, make: container, skin: { coat: '#2f6a96', coatDark: '#214c6e' } },
  present: { ...OFFER, make: present, skin: { coatDark: '#27507c' } },
  pig: { ...OFFER, make: moneyPig, skin: { coat: '#ec8f8a', coatDark: '#b85a58' } },
  showpiece: { ...OFFER, size: [380, 451], make: showpiece, skin: { coat: '#27507c', coatDark: '#152c4a' } },
  calendar: { ...OFFER, make: calendar },
  medal: { ...OFFER, size: [380, 451], make: medalStand, skin: { coat: '#27507c', coatDark: '#152c4a' } },
  rations: { ...OFFER, size: [380, 451], make: rations },
  summit: { ...OFFER, make: summit },
  ricecakes: { ...OFFER, make: riceCakes, skin: { leaves: '#5f9a3a', straw: '#c08a46' } },
  shovel: { make: shovel, size: [130, 150] },
  carp: { make: carp, size: [190, 210], skin: { shell: '#f39320', accent: '#d8461c' }, bright: 1.14 },
  bobber: { make: bobber, size: [44, 84], bright: 1.14 },
  rod: { make: fishingRod, size: [330, 390] },
  steamer: { make: steamer, size: [400, 290], skin: { straw: '#c08a46', wood: '#8a5020', leaves: '#5f9a3a' }, bright: 1.1 },
  ...Object.fromEntries(BOWLS.map((bowl, i) => [`bowl_${i + 1}`, { ...bowl, size: [136, 112], bright: 1.14 }])),
  works: { make: works, size: [520, 560], skin: { coat: '#2c6f9e', coatDark: '#1a4462' }, bright: 1.12 },
  cog: { make: cog, size: [200, 200] },
  belt: { make: belt, size: [800, 130] },
  catcher: { make: catcherBoat, size: [440, 208], skin: { coat: '#d8402a', accent: '#ffc23a' }, bright: 1.12 },
  oar: { make: oar, size: [40, 110], skin: { accent: '#ffc23a' }, bright: 1.12 },
  bomb: { make: airBomb, size: [100, 110], bright: 1.14 },
  ...Object.fromEntries(['closed', 'open', 'portal'].map((kind) => [`plot_${kind}`, { make: () => plot(kind as 'open'), size: [136, kind === 'portal' ? 190 : 124], skin: kind === 'closed' ? { coat: '#c08c4c', coatDark: '#7d5428' } : { coat: '#dcb274', coatDark: '#8f6434' } }])),
  card_back: { make: () => gameCard('back'), size: [156, 208], skin: { coat: '#234a78', coatDark: '#152c4a' } },
  ...Object.fromEntries(['plain', 'prize', 'event', 'start', 'passed'].map((kind) => [`cell_${kind}`, { make: () => boardCell(kind as 'plain'), size: [136, 100] }])),
  ...Object.fromEntries([1, 2, 3, 4, 5, 6].map((face) => [`die_${face}`, { make: () => die(face), size: [150, 162] }])),
  ...Object.fromEntries(QUALITY.map((_, i) => [`capsule_${i + 1}`, { make: () => ballAlone(`q${i + 1}` as 'q1'), size: [104, 104] }])),
  ...Object.fromEntries(QUALITY.map((colour, i) => [`card_face_${i + 1}`, { make: () => gameCard('face'), size: [156, 208], skin: { coat: colour, coatDark: `#${[1, 3, 5].map((at) => Math.round(parseInt(colour.slice(at, at + 2), 16) * 0.3).toString(16).padStart(2, '0')).join('')}` } }])),
} as Record<string, Order>;

async function take(name: string, samples: number, draft: number) {
  const { make, size: [width, height], skin = {}, bright = 1.08, outline = 1.3, stands } = ORDERS[name];
  wearSkin(skin);
  const { pieces } = photograph(make(), 'own', { width: width * draft, height: height * draft, samples, parts: false, outline: outline * draft, bright });
  wearSkin({});
  const image = Object.assign(new Image(), { src: `data:image/png;base64,${pieces[0].png}` });
  await image.decode();
  const canvas = Object.assign(document.createElement('canvas'), { width: Math.round(width * draft), height: Math.round(height * draft) });
  canvas.getContext('2d')!.drawImage(image, Math.round((canvas.width - image.width) / 2), Math.round((canvas.height - image.height) / (stands ? 1 : 2)));
  return canvas.toDataURL('image/webp', 0.95).split(',')[1];
}

/** The ring of the dice board, as the game has it; its group lies so much to the right and lower. */
const AT = [7, 60];
const RING: [number, number][] = [
  [286, 720], [219, 688], [152, 656], [85, 624], [153, 591], [220, 559], [153, 525], [86, 492], [152, 460], [218, 427], [150, 393], [83, 361], [151, 328], [218, 295], [286, 262],
  [352, 229], [420, 262], [488, 295], [421, 328], [488, 361], [420, 394], [353, 427], [421, 460], [487, 492], [420, 525], [353, 557], [419, 590], [486, 622], [420, 654], [353, 687],
];
const scenes: Record<string, (samples: number, draft: number) => HTMLCanvasElement> = {
  island: (samples, draft) => island(RING.map(([x, y]) => [x + AT[0], y + AT[1]]), samples, draft),
  table,
  beach,
  kitchen,
};

const send = (canvas: HTMLCanvasElement) => canvas.toDataURL('image/webp', 0.95).split(',')[1];
Object.assign(globalThis, { events: { keys: Object.fromEntries(Object.entries(ORDERS).map(([name, { key = `ev_${name}` }]) => [name, key])), take, banner: (name: string, samples: number, draft: number) => send(scenes[name]?.(samples, draft) ?? banner(name, 720, 900, samples, draft)) } });
