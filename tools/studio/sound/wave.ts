/** Samples a second while sounds are made, and in the finished files. */
export const RATE = 48000;
export const FINAL_RATE = RATE / 2;

/** Left and right. */
export type Stereo = [Float32Array, Float32Array];

export const seconds = (time: number) => Math.round(time * RATE);
export const decibels = (value: number) => 10 ** (value / 20);

/** Numbers from -1 to 1, the same each time for the same name. */
export function noiseOf(name: string) {
  let state = [...name].reduce((sum, letter) => (Math.imul(sum, 31) + letter.charCodeAt(0)) | 0, 7);
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) | 0;
    return state / 2 ** 31;
  };
}

type Filter = [b0: number, b1: number, b2: number, a1: number, a2: number];

export function filter(sound: Float32Array, [b0, b1, b2, a1, a2]: Filter) {
  let [x1, x2, y1, y2] = [0, 0, 0, 0];
  return sound.map((x) => {
    const y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
    [x2, x1, y2, y1] = [x1, x, y1, y];
    return y;
  });
}

/** Lets pass what is above or below a pitch, or lifts what lies around it by decibels. */
export function above(pitch: number): Filter {
  const { cos, alpha } = angle(pitch, 0.707);
  return normal([(1 + cos) / 2, -(1 + cos), (1 + cos) / 2], [1 + alpha, -2 * cos, 1 - alpha]);
}

export function below(pitch: number): Filter {
  const { cos, alpha } = angle(pitch, 0.707);
  return normal([(1 - cos) / 2, 1 - cos, (1 - cos) / 2], [1 + alpha, -2 * cos, 1 - alpha]);
}

export function around(pitch: number, gain: number, width = 0.8): Filter {
  const { cos, alpha } = angle(pitch, width);
  const lift = 10 ** (gain / 40);
  return normal([1 + alpha * lift, -2 * cos, 1 - alpha * lift], [1 + alpha / lift, -2 * cos, 1 - alpha / lift]);
}

function angle(pitch: number, quality: number) {
  const turn = (2 * Math.PI * pitch) / RATE;
  return { cos: Math.cos(turn), alpha: Math.sin(turn) / (2 * quality) };
}

function normal([b0, b1, b2]: number[], [a0, a1, a2]: number[]): Filter {
  return [b0 / a0, b1 / a0, b2 / a0, a1 / a0, a2 / a0];
}

/** The ear's weighting of ITU-R BS.1770 at 48 kHz. */
const EAR: Filter[] = [
  [1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585],
  [1, -2, 1, -1.99004745483398, 0.99007225036621],
];

/** Loudness in LUFS while it sounds: pauses don't count. */
export function loudness(sound: Stereo) {
  const blocks = powers(sound).filter((power) => level(power) > -70);
  const gate = level(mean(blocks)) - 10;
  return level(mean(blocks.filter((power) => level(power) > gate)));
}

/** That of the loudest moment: what counts in a short sound. */
export const loudest = (sound: Stereo) => level(Math.max(...powers(sound)));

const level = (power: number) => -0.691 + 10 * Math.log10(power + 1e-12);
const mean = (all: number[]) => all.reduce((sum, power) => sum + power, 0) / Math.max(1, all.length);

/** What reaches the ear in each 0.4 seconds, a tenth of a second apart. */
function powers(sound: Stereo) {
  const heard = sound.map((side) => EAR.reduce(filter, side));
  const step = seconds(0.1);
  const steps = Array.from({ length: Math.ceil(heard[0].length / step) + 3 }, (_, index) => {
    let power = 0;
    for (const side of heard) {
      for (const value of side.subarray(index * step, (index + 1) * step)) power += value ** 2;
    }
    return power / (step * 4);
  });
  return steps.slice(3).map((_, index) => steps[index] + steps[index + 1] + steps[index + 2] + steps[index + 3]);
}

/** Half as many samples, without what they can't hold. */
export function halve(sound: Float32Array, round: boolean) {
  const SIDE = 48;
  const taps = Array.from({ length: SIDE * 2 + 1 }, (_, index) => {
    const at = index - SIDE;
    const sinc = at ? Math.sin(Math.PI * at * 0.47) / (Math.PI * at) : 0.47;
    return sinc * (0.42 + 0.5 * Math.cos((Math.PI * at) / SIDE) + 0.08 * Math.cos((2 * Math.PI * at) / SIDE));
  });
  const { length } = sound;
  return Float32Array.from({ length: length >> 1 }, (_, index) => {
    let sum = 0;
    for (let tap = 0; tap < taps.length; tap++) {
      const at = index * 2 + tap - SIDE;
      sum += taps[tap] * (round ? sound[(at + length) % length] : (sound[at] ?? 0));
    }
    return sum;
  });
}
