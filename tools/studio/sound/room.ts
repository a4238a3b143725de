import { above, below, filter, noiseOf, RATE, seconds, type Stereo } from './wave.ts';

/** What a hall gives back of a clap, on one side: a few walls, then ever denser and darker. */
function echo(side: string, length: number) {
  const noise = noiseOf(side);
  const bright = Float32Array.from({ length: seconds(length * 1.25) }, () => noise());
  const dark = filter(filter(bright, below(1400)), below(2400));
  const start = seconds(0.018);
  const tail = bright.map((value, index) => {
    const time = (index - start) / RATE;
    if (time < 0) return 0;
    const grow = Math.min(1, time / 0.05);
    return grow * (value * 0.35 * Math.exp((-11 * time) / length) + dark[index] * 1.6 * Math.exp((-6.9 * time) / length));
  });
  for (let wall = 0; wall < 7; wall++) {
    tail[seconds(0.011 + wall * 0.0085 + (noise() + 1) * 0.004)] += (wall % 2 ? -7 : 7) * 0.8 ** wall;
  }
  const shaped = filter(filter(tail, above(250)), below(6500));
  const power = Math.sqrt(shaped.reduce((sum, value) => sum + value * value, 0));
  return shaped.map((value) => (value / power) * 0.55);
}

/** The sound as the hall gives it back. */
export function inRoom(sound: Stereo, length: number): Stereo {
  return [convolve(sound[0], echo('left', length)), convolve(sound[1], echo('right', length))];
}

function convolve(sound: Float32Array, answer: Float32Array) {
  const size = 2 ** Math.ceil(Math.log2(answer.length * 2));
  const step = size - answer.length;
  const [answerRe, answerIm] = [new Float64Array(size), new Float64Array(size)];
  answerRe.set(answer);
  transform(answerRe, answerIm);
  const result = new Float32Array(sound.length);
  // two stretches at a time: one real, one imaginary
  for (let at = 0; at < sound.length; at += step * 2) {
    const [re, im] = [new Float64Array(size), new Float64Array(size)];
    re.set(sound.subarray(at, at + step));
    im.set(sound.subarray(at + step, at + step * 2));
    transform(re, im);
    for (let index = 0; index < size; index++) {
      const [a, b, c, d] = [re[index], im[index], answerRe[index], answerIm[index]];
      // turned round for the way back
      re[index] = (a * c - b * d) / size;
      im[index] = -(a * d + b * c) / size;
    }
    transform(re, im);
    for (let index = 0; index < size; index++) {
      if (at + index < result.length) result[at + index] += re[index];
      if (at + step + index < result.length) result[at + step + index] -= im[index];
    }
  }
  return result;
}

/** The fast Fourier transform, in place. */
function transform(re: Float64Array, im: Float64Array) {
  const size = re.length;
  for (let index = 1, other = 0; index < size; index++) {
    let bit = size >> 1;
    for (; other & bit; bit >>= 1) other ^= bit;
    other ^= bit;
    if (index < other) {
      [re[index], re[other]] = [re[other], re[index]];
      [im[index], im[other]] = [im[other], im[index]];
    }
  }
  for (let half = 1; half < size; half *= 2) {
    const cos = Float64Array.from({ length: half }, (_, index) => Math.cos((Math.PI * index) / half));
    const sin = Float64Array.from({ length: half }, (_, index) => -Math.sin((Math.PI * index) / half));
    for (let start = 0; start < size; start += half * 2) {
      for (let index = 0; index < half; index++) {
        const [low, high] = [start + index, start + index + half];
        const real = re[high] * cos[index] - im[high] * sin[index];
        const imaginary = re[high] * sin[index] + im[high] * cos[index];
        re[high] = re[low] - real;
        im[high] = im[low] - imaginary;
        re[low] += real;
        im[low] += imaginary;
      }
    }
  }
}
