import { inRoom } from './room.ts';
import { above, below, filter, noiseOf, RATE, seconds, type Stereo } from './wave.ts';

/** Short sounds that no orchestra plays, built of layers. */
export const noises: Record<string, () => Stereo> = {
  /** A knock on a solid thing, with a small tick for the finger. */
  click: () =>
    both(
      layers(0.12, [
        sinking(260, 180, 0.012, 0.6),
        sinking(740, 690, 0.009, 0.8),
        sinking(1310, 1250, 0.005, 0.35),
        hiss('tick', 1800, 5000, 0.0015, 0.5),
      ]),
    ),
  /** The crack, the blow that follows, the bolt, and a little of the place around. */
  gun: () =>
    spread(
      layers(0.5, [
        hiss('crack', 900, 4500, 0.009, 1.3),
        hiss('blow', 260, 1500, 0.045, 2.4),
        sinking(420, 130, 0.035, 0.55),
        late(0.07, hiss('bolt', 1500, 3800, 0.004, 0.18)),
      ]),
      0.5,
      0.35,
    ),
  /** High parts die first, the deep ones last, and bits come down after. */
  blast: () =>
    spread(
      layers(1.8, [
        hiss('crack', 1200, 5000, 0.03, 1),
        hiss('fire', 350, 1800, 0.17, 3.2),
        hiss('roar', 110, 600, 0.34, 3),
        sinking(150, 48, 0.24, 0.6),
        ...Array.from({ length: 14 }, (_, bit) => late(0.16 + bit * 0.045 + (bit % 3) * 0.017, hiss(`bit ${bit}`, 500 + (bit % 5) * 260, 3000, 0.012, 0.3 * 0.88 ** bit))),
      ]),
      1.3,
      0.45,
    ),
};

type Layer = (length: number) => Float32Array;

/** One over the other, pressed together as a loud sound is in the ear. */
function layers(length: number, all: Layer[]) {
  const sum = new Float32Array(seconds(length));
  for (const layer of all) layer(sum.length).forEach((value, at) => (sum[at] += value));
  return sum.map((value, at) => Math.tanh(value) * Math.min(1, (sum.length - at) / seconds(0.02)));
}

/** A tone that sinks from one pitch to another while it dies. */
function sinking(from: number, to: number, fall: number, loud: number): Layer {
  return (length) => {
    let turn = 0;
    return new Float32Array(length).map((_, at) => {
      const time = at / RATE;
      turn += (to + (from - to) * Math.exp(-time / (fall * 0.6))) / RATE;
      return Math.sin(turn * 2 * Math.PI) * Math.exp(-time / fall) * loud * Math.min(1, at / 24);
    });
  };
}

/** Noise between two pitches that dies. */
function hiss(name: string, low: number, high: number, fall: number, loud: number): Layer {
  return (length) => {
    const noise = noiseOf(name);
    const raw = new Float32Array(length).map((_, at) => noise() * Math.exp(-at / RATE / fall) * loud);
    return filter(filter(raw, above(low)), below(high));
  };
}

function late(time: number, layer: Layer): Layer {
  return (length) => {
    const start = seconds(time);
    const sound = new Float32Array(length);
    if (start < length) sound.set(layer(length - start), start);
    return sound;
  };
}

const both = (sound: Float32Array): Stereo => [sound, sound];

function spread(sound: Float32Array, length: number, share: number): Stereo {
  return inRoom(both(sound), length).map((side) => side.map((value, at) => sound[at] + value * share)) as Stereo;
}
