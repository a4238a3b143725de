import type { Skin } from '../paints.ts';
import type { Mood } from './faces.ts';

/** What a hero is: a machine, and the paint that is its own. */
export interface Look {
  unit: string;
  skin: Skin;
}

const look = (unit: string, main: string, camo: string, second: string, accent: string, more: Skin = {}): Look =>
  ({ unit, skin: { main, camo, second, accent, dark: '#2b3036', gloss: '0.44', ...more } });

/** Heroes by id. Camp 1 wears greens and sands, 2 blues and whites, 3 violets and bone, 4 reds, teal and gold. */
export const HEROES: Readonly<Record<number, Look>> = {
  21001: look('apc', '#5f7d3a', '#44602a', '#d8c690', '#f0a52c'),
  21002: look('heavy', '#b5632c', '#8f4a20', '#e2cf9e', '#ffd04a'),
  21003: look('howitzer', '#4d7350', '#35563a', '#e0d2a4', '#f2b32f'),
  21004: look('tank', '#8a8a3c', '#64662a', '#e9ddb4', '#e8482f'),
  21005: look('titan', '#3f6f63', '#2b5249', '#dcc791', '#f39a1e'),
  21006: look('flak', '#7c6a45', '#5b4c30', '#d3c39a', '#ffb347'),
  21007: look('eagle', '#577a34', '#3d5a24', '#f0e2b8', '#ffc23a'),
  22001: look('light', '#9fb4c4', '#7891a4', '#eef2f4', '#2f7fd0'),
  22002: look('heli', '#31617c', '#204a60', '#d9c08c', '#f08a24'),
  22003: look('truck', '#dfe5e8', '#b4c2cb', '#8fb8d8', '#d8433b'),
  22004: look('drone', '#3f78b4', '#2c5a8c', '#e8eef2', '#ffcf3f'),
  22005: look('rocket', '#8ab6d8', '#6493b8', '#eaf4fa', '#58c8ff'),
  22006: look('jet', '#d4d9dc', '#a4afb6', '#4f87b4', '#f2a024'),
  22007: look('vanguard', '#2f6aa4', '#1f4d7c', '#eef0ea', '#ffb52e'),
  23001: look('spider', '#6a4a8c', '#4c3268', '#d9cfe0', '#f2b02c', { energy: '#e0a0ff', energyGlow: '#a040ff' }),
  23002: look('golem', '#8c7a9c', '#685878', '#e4dcc8', '#e08a2c'),
  23003: look('laser', '#4a8c7c', '#336a5c', '#e6e0cc', '#c05ad0', { energy: '#a8ffcf', energyGlow: '#2cc47c' }),
  23004: look('stalker', '#5a4a86', '#3b2f5e', '#cfc4dd', '#f2b02c', { energy: '#f0a0ff', energyGlow: '#c040ff' }),
  23005: look('frost', '#7c4a74', '#5c3256', '#e2d2dc', '#58d0e0'),
  23006: look('tesla', '#6c5c94', '#4c4070', '#ded6e6', '#f0643c'),
  23007: look('scorpion', '#5f4590', '#43306a', '#e8dcf0', '#ffc24a', { energy: '#ffb0f4', energyGlow: '#d838d0' }),
  24001: look('wheel', '#c24a34', '#963422', '#f2dfb0', '#ffd04a'),
  24002: look('tracker', '#2c7f96', '#1d5f72', '#e6dcc4', '#f39a1e'),
  24003: look('dawn', '#2c7f96', '#1d5468', '#e6dcc4', '#f39a1e', { dust: '#5f7680' }),
  24004: look('plane', '#d08a2c', '#a4681c', '#f0e4c4', '#c8362c'),
  24005: look('sentry', '#7d3a34', '#5c2824', '#e6c88c', '#ffb52e'),
  24006: look('turret', '#3a8c84', '#286a64', '#f0e0b4', '#ff7a2a'),
  24007: look('fury', '#dfe9ee', '#a9c6d6', '#3c7f9e', '#ffb52e',
    { gilt: '0.34', dark: '#27313a', energy: '#a8f0ff', energyGlow: '#2cb4ff' }),
  // no hero: the master of the forbidden area
  42001: look('scorpion', '#33393f', '#22272c', '#8d5a34', '#e2482c', { dark: '#1c2024', energy: '#7fe0ff', energyGlow: '#20c8ff', dust: '#4a4640' }),
};

/** The commander's looks: coat, its camouflage, trimmings, glass. */
export const LEADERS: Readonly<Record<number, Skin>> = {
  1: {},
  2: { main: '#6d7f8c', camo: '#4c5b66', second: '#c9d0d2', accent: '#58a8e0' },
  3: { main: '#b39a63', camo: '#8c7546', second: '#efe2c0', accent: '#d8433b' },
  4: { main: '#44609a', camo: '#2f4676', second: '#d8dfe8', accent: '#ffc23a' },
  5: { main: '#8d3b36', camo: '#6a2824', second: '#e6cf9c', accent: '#ffd04a' },
  6: { main: '#3c3e46', camo: '#282a30', second: '#9aa2aa', accent: '#7fe0ff', glass: '#3a1410' },
};

const LEAD: Skin = { coat: '#b4584a', coatDark: '#8a3c34' };
const ADJUTANT: Skin = { ...LEADERS[2], ...LEAD, skin: '#e6b48e', wood: '#a5522d' };

/** Who speaks in stories, and how. */
export const SPEAKERS: Readonly<Record<string, { who: string; mood: Mood; skin: Skin }>> = {
  ...moodsOf('lead', LEAD, ['calm', 'grave', 'fierce']),
  ...moodsOf('adjutant', ADJUTANT, ['calm', 'worried', 'glad']),
  // the commanders of the other side, by their level of the campaign
  wall: foe('golem', '#7d4a38', '#5a3226', '#8b8a86', '#e8862c'),
  hawk: foe('eagle', '#4a3c3a', '#332826', '#b9a58c', '#e0392c'),
  sand: foe('vanguard', '#a4502c', '#7c3a1f', '#e2cfa4', '#ffb52e'),
  scorpion: foe('scorpion', '#5c2448', '#3f1731', '#d8c2a4', '#f2a02c'),
  wolf: foe('dawn', '#8fa0ac', '#6c7d8a', '#eef2f4', '#2f7fd0'),
  prison: foe('fury', '#3a4654', '#27313d', '#b8d4e4', '#7fe0ff'),
};

function foe(who: string, main: string, camo: string, second: string, accent: string) {
  const { skin } = look(who, main, camo, second, accent, { energy: '#ff9a6a', energyGlow: '#ff3a14' });
  return { who, mood: 'calm' as const, skin };
}

function moodsOf(who: string, skin: Skin, moods: readonly Mood[]) {
  return Object.fromEntries(moods.map((mood) => [`${who}_${mood}`, { who, mood, skin }]));
}
