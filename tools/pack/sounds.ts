import type { Recipe } from './Recipe.ts';
import { folderOf, type Workshop } from './Workshop.ts';

const RATE = 16000;
/** Loudness from -1 to 1 at a second of the sound. */
type Wave = (second: number, noise: () => number) => number;

interface Instrument {
  seconds: number;
  make(recipe: Recipe): Wave;
}

/** Short sounds, reckoned instead of recorded. */
const instruments: Record<string, Instrument> = {
  click: { seconds: 0.08, make: () => (at) => tone(at, 1250 - at * 5200) * fall(at, 0.02) * 0.5 },
  gun: { seconds: 0.28, make: () => bang(0.045, 130, 260, 0.08) },
  blast: { seconds: 0.9, make: () => bang(0.2, 70, 40, 0.3) },
  win: { seconds: 1.6, make: () => tune([392, 523, 659, 784, 1047], 0.16) },
  lose: { seconds: 1.5, make: () => tune([392, 349, 311, 262], 0.3) },
  prize: { seconds: 0.7, make: () => tune([784, 988, 1319], 0.09) },
  march: { seconds: 16, make: (recipe) => march(recipe.number('beat', 100), recipe.flag('fight')) },
};

/** Sounds as WAV files: "name_wav". */
export async function addSounds({ recipes, output }: Workshop) {
  for (const { room, recipe } of recipes('sounds').values()) {
    const instrument = instruments[recipe.template];
    if (!instrument) {
      recipe.fault(`there is no sound "${recipe.template}": ${Object.keys(instruments).join(', ')}`);
      continue;
    }
    const wave = instrument.make(recipe);
    recipe.checkOptions();
    const url = `${folderOf(room)}/${recipe.name.replace(/_wav$/, '')}.wav`;
    output.add(url, record(wave, instrument.seconds), recipe.place);
  }
}

function tone(at: number, pitch: number) {
  return Math.sin(at * pitch * Math.PI * 2);
}

function fall(at: number, seconds: number) {
  return Math.exp(-at / seconds);
}

/** Noise that dies down over a low tone that sinks. */
function bang(noiseFall: number, pitch: number, sink: number, toneFall: number): Wave {
  return (at, noise) => (noise() * fall(at, noiseFall) + tone(at, pitch - at * sink) * fall(at, toneFall)) * 0.6;
}

/** Notes one after the other, each ringing on. */
function tune(notes: number[], step: number): Wave {
  return (at) =>
    notes.reduce((sum, pitch, index) => {
      const since = at - index * step;
      return since < 0 ? sum : sum + (tone(since, pitch) + tone(since, pitch * 2) * 0.3) * fall(since, 0.28) * 0.22;
    }, 0);
}

const CHORDS = [
  [110, 165, 220],
  [98, 147, 196],
  [87, 131, 175],
  [98, 147, 247],
];
/** Music without end: low chords, a drum, and in a fight a faster pulse. */
function march(beat: number, isFight: boolean): Wave {
  // whole beats in the length, so that the end joins the beginning
  const step = 16 / Math.round((16 * beat) / 60 / 8) / 8;
  return (at, noise) => {
    const chord = CHORDS[Math.floor(at / 4) % 4];
    const inChord = at % 4;
    const swell = Math.sin((inChord / 4) * Math.PI) ** 0.5;
    const pad = swell * chord.reduce((sum, pitch) => sum + tone(at, pitch) + tone(at, pitch * 2.01) * 0.3, 0);
    const since = at % step;
    const drum = tone(since, 62 - since * 60) * fall(since, 0.09);
    const brush = noise() * fall(at % (step / 2), 0.025) * (isFight ? 0.5 : 0.2);
    const pulse = isFight ? Math.sign(tone(at, chord[0])) * fall(at % (step / 4), 0.06) * 0.25 : 0;
    return pad * 0.07 + drum * 0.4 + brush * 0.3 + pulse * 0.4;
  };
}

/** A WAV file of one channel with 16 bits. */
function record(wave: Wave, seconds: number): Uint8Array {
  const count = Math.round(seconds * RATE);
  const file = Buffer.alloc(44 + count * 2);
  file.write('RIFF', 0);
  file.writeUInt32LE(36 + count * 2, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(RATE * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(count * 2, 40);
  let state = 1;
  const noise = () => {
    state = (Math.imul(state, 1664525) + 1013904223) | 0;
    return state / 2 ** 31;
  };
  for (let index = 0; index < count; index++) {
    const loudness = Math.max(-1, Math.min(1, wave(index / RATE, noise)));
    file.writeInt16LE(Math.round(loudness * 32000), 44 + index * 2);
  }
  return file;
}
