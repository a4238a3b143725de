/** Where an instrument of the sound bank lies, and how it sits in the room. */
export interface Instrument {
  bank?: number;
  program: number;
  /** Drums: the only key that is struck; on a kit each key is another drum. */
  struck?: number;
  kit?: true;
  /** From -1 left to 1 right. */
  pan?: number;
  /** How much of it comes back from the room. */
  room?: number;
  /** Plays so many seconds before the beat, as bows and lungs take their time. */
  early?: number;
  /** From 0 for at once; 64 is as it was recorded. */
  attack?: number;
  /** Lets long notes grow and fade. */
  breathes?: boolean;
  /** Lets sound only between these pitches pass. */
  band?: [number, number];
}

export const INSTRUMENTS: Record<string, Instrument> = {
  clarinet: { program: 71, pan: 0.12, room: 0.3, early: 0.02, breathes: true, band: [150, 1100] },
  flute: { program: 73, pan: -0.15, room: 0.35, early: 0.02, breathes: true, band: [250, 7000] },
  horns: { program: 60, pan: -0.3, room: 0.42, early: 0.03, breathes: true, band: [90, 5000] },
  hornsSoft: { program: 60, pan: -0.35, room: 0.5, early: 0.03, breathes: true, band: [120, 2800] },
  trumpets: { program: 56, pan: 0.2, room: 0.4, early: 0.01, breathes: true, band: [180, 5200] },
  trombones: { program: 57, pan: 0.32, room: 0.36, early: 0.02, breathes: true, band: [80, 4200] },
  brass: { program: 61, pan: 0.1, room: 0.35, early: 0.01, band: [90, 4800] },
  violins: { bank: 20, program: 49, pan: -0.3, room: 0.4, early: 0.1, attack: 20, breathes: true, band: [180, 7500] },
  violas: { bank: 30, program: 49, pan: 0.15, room: 0.4, early: 0.1, attack: 30, breathes: true, band: [120, 6000] },
  celli: { bank: 40, program: 49, pan: 0.35, room: 0.35, early: 0.1, attack: 30, breathes: true, band: [60, 5000] },
  violasShort: { bank: 30, program: 48, pan: -0.1, room: 0.25, early: 0.03, attack: 0, band: [150, 6500] },
  celliShort: { bank: 40, program: 48, pan: 0.3, room: 0.22, early: 0.03, attack: 0, band: [60, 6000] },
  celliPlucked: { bank: 40, program: 45, pan: 0.25, room: 0.2, band: [90, 6000] },
  bassesShort: { program: 43, pan: 0.1, room: 0.15, early: 0.01, band: [70, 4000] },
  plucked: { bank: 50, program: 45, pan: 0.08, room: 0.2, band: [45, 5000] },
  bass: { program: 32, pan: 0, room: 0.08, band: [45, 3000] },
  guitar: { program: 24, pan: -0.4, room: 0.22, band: [120, 6500] },
  harp: { program: 46, pan: -0.45, room: 0.35, band: [90, 7000] },
  celesta: { program: 8, pan: 0.2, room: 0.4, band: [200, 8000] },
  timpani: { program: 47, pan: 0.15, room: 0.35, band: [50, 4000] },
  brushes: { program: 40, kit: true, struck: 38, pan: -0.1, room: 0.15, band: [180, 8500] },
  swirl: { program: 40, kit: true, struck: 40, pan: -0.15, room: 0.15, band: [250, 7500] },
  snare: { program: 56, kit: true, struck: 50, pan: -0.12, room: 0.3, band: [140, 7500] },
  rim: { program: 56, kit: true, struck: 55, pan: 0.25, room: 0.3, band: [200, 7000] },
  bassDrum: { program: 48, kit: true, struck: 36, pan: 0, room: 0.3, band: [40, 3000] },
  taiko: { program: 116, struck: 56, pan: -0.05, room: 0.35, band: [150, 5000] },
  taikoHigh: { program: 48, kit: true, struck: 86, pan: 0.3, room: 0.35, band: [200, 5500] },
  toms: { program: 96, kit: true, struck: 48, pan: 0.25, room: 0.3, band: [70, 5000] },
  cymbal: { program: 58, kit: true, struck: 72, pan: 0.2, room: 0.35, band: [250, 7000] },
};
