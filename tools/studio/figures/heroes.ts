import type { Skin } from '../paints.ts';
import type { Mood } from './people.ts';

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

const EMBERS: Skin = { energy: '#ffb08a', energyGlow: '#ff4a14' };
/** Commanders of the other side, in the machines that they fight in. */
export const BOSSES: Readonly<Record<string, Look>> = {
  hawk: look('eagle', '#4a4048', '#342c34', '#cfc0a0', '#b82a20', EMBERS),
  scorpion: look('scorpion', '#7a2c5c', '#581e44', '#d8c2a4', '#e39a2c', EMBERS),
  prison: look('fury', '#4c5e74', '#36465a', '#a8c6d8', '#d8602c', EMBERS),
  owl: look('owl', '#3c3a58', '#2a2842', '#8a86a8', '#ffc23a', { energy: '#ffe08a', energyGlow: '#ffa014' }),
  // from the fourth chapter on, in its order
  anvil: look('bulwark', '#6c655c', '#504a44', '#c8b48c', '#e8862c', EMBERS),
  viper: look('viper', '#3c6a44', '#274a30', '#d8cf9a', '#c8e03c', { energy: '#e8ff8a', energyGlow: '#a8e014' }),
  marksman: look('marksman', '#56607a', '#404860', '#d6ccb4', '#e04a3c', EMBERS),
  miasma: look('scorpion', '#5f7038', '#434f28', '#dcd4ac', '#9adf4a', { energy: '#d8ff9a', energyGlow: '#7ce014' }),
  banner: look('vanguard', '#8f2c28', '#6a1f1d', '#e6d4a8', '#f0b23c', EMBERS),
  meteor: look('dawn', '#4c3a42', '#35282f', '#d08a54', '#ff7a2c', EMBERS),
  fox: look('wolf', '#8a8aa6', '#686884', '#eceaf4', '#8c5ce0', { energy: '#e0b8ff', energyGlow: '#9a40ff' }),
  furnace: look('bulwark', '#3e3436', '#2a2326', '#d8843a', '#ff6a1c', EMBERS),
  tusk: look('ram', '#b4c6d4', '#8ea4b6', '#f0f4f6', '#4c8cc0', { energy: '#a8f0ff', energyGlow: '#2cb4ff' }),
  shade: look('owl', '#3a3050', '#261f38', '#b4a8cc', '#c04ae0', { energy: '#f0a0ff', energyGlow: '#c040ff' }),
  heron: look('eagle', '#dfe6ea', '#b0c0ca', '#f4f1e6', '#4f8cc0', { energy: '#a8e0ff', energyGlow: '#2c94ff' }),
  fang: look('wolf', '#a02c2a', '#761e1e', '#ecd8c4', '#ffb03c', EMBERS),
  storm: look('ram', '#b28c48', '#8c6c32', '#f0e2b8', '#d8432c', EMBERS),
  rampart: look('vanguard', '#d6dce2', '#aab4be', '#f4f0e4', '#8c3038', { energy: '#a8f0ff', energyGlow: '#2cb4ff' }),
  ember: look('fury', '#5a2c28', '#401e1c', '#d8a884', '#ffb52e', { ...EMBERS, ice: '#ff7a3c' }),
  silence: look('marksman', '#c6d0d8', '#9aaab8', '#eef2f4', '#4a6a90', { energy: '#a8f0ff', energyGlow: '#2cb4ff' }),
  night: look('fury', '#26222e', '#18151e', '#8a7440', '#e8b03c', { ...EMBERS, ice: '#e8b84a', gilt: '0.34' }),
};

const LEAD: Skin = { flesh: '#d08e62', hair: '#3e2416', accent: '#e3a82c', cloth: '#585e34', shell: '#646a36', scarf: '#a03822' };
/** The commander's looks. What he wears on the battlefield is plainer: "main" and "camo". */
export const COMMANDERS: Readonly<Record<number, Skin>> = {
  1: { ...LEAD, trousers: '#8a7a52', second: '#b89f6e', main: '#6b7338', camo: '#50572a' },
  2: { flesh: '#8f5a3a', hair: '#1d1614', iris: '#5a3a20', lip: '#a8504a', cloth: '#8d9aa4', trousers: '#4a5966', boots: '#2e2c30', felt: '#2f8cc4', strap: '#2b333b', second: '#3f6f9c', lens: '#58b8e0', main: '#8d9aa4', camo: '#6d7c88' },
  3: { flesh: '#d59a72', hair: '#3a3430', iris: '#4a6f92', cloth: '#b0975c', trousers: '#8a7444', boots: '#3a2418', felt: '#5f6a42', scarf: '#a4302a', strap: '#6b4023', fleece: '#4a3a2c', main: '#b0975c', camo: '#8f7a48', second: '#6f7a4c' },
  4: { flesh: '#eeb690', hair: '#d8a040', iris: '#3a7aa8', lip: '#cc6a62', cloth: '#2f4d84', trousers: '#2f4d84', boots: '#2a2a30', shell: '#e4e6e4', accent: '#f08a24', strap: '#2a3038', lens: '#2a4a6a', lining: '#e8e2d0', fleece: '#e6dcc4', main: '#3a5c9a', camo: '#2c4878', second: '#d8dfe8' },
  5: { flesh: '#c07f55', hair: '#2a1c14', iris: '#5f7a3a', cloth: '#6a5a48', trousers: '#4f5a6a', boots: '#5a351c', leather: '#7a4a24', scarf: '#a63a28', felt: '#d8b070', strap: '#4a2e1a', second: '#8a5a2c', main: '#a63a28', camo: '#822c1e' },
  6: { cloth: '#22252b', trousers: '#22252b', boots: '#2c3038', shell: '#596273', second: '#a8392c', accent: '#e8a02c', strap: '#1c1e22', energy: '#7fe0ff', energyGlow: '#20b8ff', main: '#596273', camo: '#464e5c' },
};
const ADJUTANT: Skin = { flesh: '#e8aa84', hair: '#b04a1c', cloth: '#33496a', lining: '#ece4d2', scarf: '#3a86b4', strap: '#27333f', iris: '#3f7a4c', lip: '#c8695c' };
const MECHANIC: Skin = { flesh: '#cf8660', hair: '#d8d2c6', cloth: '#4b6b86', knit: '#a5661f', leather: '#6b4023', strap: '#2e2c2a', iris: '#4a6f92', lens: '#3fb0a0' };

/** Who speaks in stories, and how. */
export const SPEAKERS: Readonly<Record<string, { who: string; mood: Mood; skin: Skin }>> = {
  ...moodsOf('lead', LEAD, ['calm', 'grave', 'fierce']),
  ...Object.fromEntries([2, 3, 4, 5, 6].map((look) => [`lead${look}_calm`, { who: `lead${look}`, mood: 'calm' as const, skin: { ...LEAD, ...COMMANDERS[look] } }])),
  ...moodsOf('adjutant', ADJUTANT, ['calm', 'worried', 'glad']),
  ...moodsOf('mechanic', MECHANIC, ['calm', 'glad']),
  // the commanders of the other side, by their level of the campaign
  hawk: foe('hawk', '#2e2a30', '#cfc0a0', '#9c211b', '#33262e'),
  hawk_fierce: foe('hawk', '#2e2a30', '#cfc0a0', '#9c211b', '#33262e', 'fierce'),
  wall: foe('wall', '#6a4434', '#97938c', '#e8862c', '#3d3630'),
  sand: foe('sand', '#8a4526', '#d8c49a', '#2f6f78', '#5a4030'),
  scorpion: foe('scorpion', '#6a2450', '#d8c2a4', '#e39a2c', '#2c2030'),
  wolf: foe('wolf', '#5f7382', '#c2cad0', '#2f7fd0', '#2c3844'),
  prison: foe('prison', '#46566a', '#9fc0d4', '#7fa8c4', '#1e2632'),
  anvil: foe('wall', '#5a5650', '#b8a684', '#e8862c', '#34302e'),
  viper: foe('viper', '#3c6a44', '#d8cf9a', '#c8e03c', '#26382a'),
  marksman: foe('scope', '#4c566e', '#d0c8b4', '#e04a3c', '#2c3040'),
  miasma: foe('scorpion', '#5f7038', '#dcd4ac', '#9adf4a', '#30342a'),
  banner: foe('sand', '#8f2c28', '#e6d4a8', '#f0b23c', '#3c2022'),
  meteor: foe('dawn', '#4c3a42', '#d08a54', '#ff7a2c', '#2c2228'),
  fox: foe('wolf', '#8a8aa6', '#eceaf4', '#8c5ce0', '#3c3a52'),
  furnace: foe('wall', '#3e3436', '#d8843a', '#ff6a1c', '#241e20'),
  tusk: foe('ram', '#b4c6d4', '#e4ecf0', '#4c8cc0', '#3c4c5c'),
  shade: foe('owl', '#3a3050', '#b4a8cc', '#c04ae0', '#221c30'),
  heron: foe('hawk', '#c8d4dc', '#f4f1e6', '#4f8cc0', '#4c5c6c'),
  fang: foe('wolf', '#a02c2a', '#ecd8c4', '#ffb03c', '#3c2022'),
  storm: foe('ram', '#b28c48', '#f0e2b8', '#d8432c', '#4c3c28'),
  rampart: foe('sand', '#ccd4dc', '#f4f0e4', '#8c3038', '#5c6470'),
  ember: foe('prison', '#5a2c28', '#d8a884', '#ffb52e', '#2c1a1a', 'calm', { ice: '#ff7a3c' }),
  silence: foe('scope', '#c0cad4', '#eef2f4', '#4a6a90', '#4c5664'),
  night: foe('prison', '#26222e', '#a08a50', '#e8b03c', '#141218', 'calm', { ice: '#e8b84a' }),
};

/** Paint of the mask, its plates and what marks it, and the coat. */
function foe(who: string, main: string, second: string, accent: string, cloth: string, mood: Mood = 'calm', more: Skin = {}) {
  const skin: Skin = { main, camo: main, second, accent, cloth, scarf: accent, dark: '#24222a', energy: '#ff8a3a', energyGlow: '#ff3a08', gloss: '0.42', ...more };
  return { who, mood, skin };
}

function moodsOf(who: string, skin: Skin, moods: readonly Mood[]) {
  return Object.fromEntries(moods.map((mood) => [`${who}_${mood}`, { who, mood, skin }]));
}
