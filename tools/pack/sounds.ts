import { madeOnce } from './files.ts';
import type { Recipe } from './Recipe.ts';
import { folderOf, type Workshop } from './Workshop.ts';

const RATE = 16000;
/** Kilobits a second, and what one packet holds at this rate. */
const MP3 = { kbps: 32, samples: 576, bytes: 144 };
/** Encoder and decoder put so many samples of silence before a sound. */
const DELAY = 1105;
/** Loudness from -1 to 1 at a second of the sound. */
type Wave = (second: number, noise: () => number) => number;

interface Instrument {
  seconds: number;
  /** Tunes are packed tightly; music repeats without a gap. What answers a tap or a shot must come at once. */
  as?: 'music' | 'tune';
  make(recipe: Recipe): Wave;
}

/** Short sounds, reckoned instead of recorded. */
const instruments: Record<string, Instrument> = {
  click: { seconds: 0.08, make: () => (at) => tone(at, 1250 - at * 5200) * fall(at, 0.02) * 0.5 },
  gun: { seconds: 0.28, make: () => bang(0.045, 130, 260, 0.08) },
  blast: { seconds: 0.9, make: () => bang(0.2, 70, 40, 0.3) },
  win: { seconds: 1.6, as: 'tune', make: () => tune([392, 523, 659, 784, 1047], 0.16) },
  lose: { seconds: 1.5, as: 'tune', make: () => tune([392, 349, 311, 262], 0.3) },
  prize: { seconds: 0.7, as: 'tune', make: () => tune([784, 988, 1319], 0.09) },
  march: { seconds: 16, as: 'music', make: (recipe) => march(recipe.number('beat', 100), recipe.flag('fight')) },
};

/** Sounds: "name_wav", whatever the form of the file. */
export async function addSounds({ recipes, output }: Workshop) {
  for (const { room, recipe } of recipes('sounds').values()) {
    const instrument = instruments[recipe.template];
    if (!instrument) {
      recipe.fault(`there is no sound "${recipe.template}": ${Object.keys(instruments).join(', ')}`);
      continue;
    }
    const url = `${folderOf(room)}/${recipe.name.replace(/_wav$/, '')}`;
    const samples = recipe.once(() => {
      const wave = instrument.make(recipe);
      recipe.checkOptions();
      return sample(wave, instrument.seconds);
    });
    const { as } = instrument;
    const pack = as === 'music' ? packMusic : packTune;
    if (as) output.add(`${url}.mp3`, await madeOnce('sounds', [new Uint8Array(samples.buffer), JSON.stringify([MP3, as])], () => pack(samples)), recipe.place, recipe.name);
    else output.add(`${url}.wav`, asWav(samples), recipe.place);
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

function sample(wave: Wave, seconds: number): Int16Array {
  let state = 1;
  const noise = () => {
    state = (Math.imul(state, 1664525) + 1013904223) | 0;
    return state / 2 ** 31;
  };
  return Int16Array.from({ length: Math.round(seconds * RATE) }, (_, index) =>
    Math.round(Math.max(-1, Math.min(1, wave(index / RATE, noise))) * 32000));
}

/** A WAV file of one channel with 16 bits. */
function asWav(samples: Int16Array): Uint8Array {
  const file = Buffer.alloc(44 + samples.length * 2);
  file.write('RIFF', 0);
  file.writeUInt32LE(36 + samples.length * 2, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(RATE * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(samples.length * 2, 40);
  samples.forEach((value, index) => file.writeInt16LE(value, 44 + index * 2));
  return file;
}

/**
 * An MP3 file of whole packets, cut out of the music while it goes round: an encoder's silence before and after would
 * be heard each time that it begins anew.
 */
async function packMusic(samples: Int16Array): Promise<Uint8Array> {
  const packets = Math.round(samples.length / MP3.samples);
  const length = packets * MP3.samples;
  // by a few thousandths longer or shorter, so that it fills its packets
  const round = Int16Array.from({ length }, (_, index) => samples[Math.floor((index * samples.length) / length)]);
  const packed = await encode(round, round);
  const start = packed.length - packets * MP3.bytes;
  return packed.subarray(start - (start % MP3.bytes));
}

/** An MP3 file that begins with the sound, without the packet of silence before it. */
async function packTune(samples: Int16Array): Promise<Uint8Array> {
  const packed = await encode(samples, new Int16Array(DELAY));
  return packed.subarray(MP3.bytes);
}

async function encode(...parts: Int16Array[]) {
  const { Mp3Encoder } = await import('@breezystack/lamejs');
  const encoder = new Mp3Encoder(1, RATE, MP3.kbps);
  return Buffer.concat(parts.map((part) => Buffer.from(encoder.encodeBuffer(part))));
}
