import { INSTRUMENTS } from './instruments.ts';
import { LEAD, type Orchestra } from './Orchestra.ts';
import { inRoom } from './room.ts';
import { barsOf, notesOf, type Piece } from './score.ts';
import { above, around, below, decibels, filter, loudest, loudness, RATE, seconds, type Stereo } from './wave.ts';

/** What rings on after the last beat, in seconds. */
const TAIL = 3.5;
const HALL = 1.7;
/** Seconds from the start to the first beat, for those who play early. */
const PICKUP = 0.03;
/** A short sound's length at most. */
const LONGEST = 2.4;
const LIMIT = decibels(-2.5);
/** Less of what booms, more of what shines. */
const SHAPE = [above(38), around(520, -3, 0.5), around(5000, 3.5, 0.5)];

/** Plays a piece, each part at its loudness in its place of the hall. */
export async function perform(orchestra: Orchestra, piece: Piece): Promise<Stereo> {
  const beat = 60 / piece.tempo;
  const length = seconds(barsOf(piece) * 4 * beat);
  const whole = length + seconds(TAIL);
  const [dry, wet] = [silence(whole), silence(whole)];
  for (const [name, { level }] of Object.entries(piece.parts)) {
    const instrument = INSTRUMENTS[name];
    const { pan = 0, room = 0.3, band } = instrument;
    const played = await orchestra.play(name, instrument, notesOf(piece, name), beat, whole);
    const sound = band ? (played.map((side) => filter(filter(side, above(band[0])), below(band[1]))) as Stereo) : played;
    const gain = decibels(level - loudness(sound));
    sound.forEach((samples, side) => {
      const share = gain * Math.sqrt(1 + (side ? pan : -pan));
      const other = sound[1 - side];
      samples.forEach((near, at) => {
        // recorded very wide: nearer to the middle it also holds on a phone's one loudspeaker
        const value = (near * 0.78 + other[at] * 0.22) * share;
        dry[side][at] += value;
        wet[side][at] += value * room;
      });
    });
  }
  const echo = inRoom(wet, HALL);
  const mixed = dry.map((side, index) => side.map((value, at) => value + echo[index][at])) as Stereo;
  const start = seconds(LEAD - PICKUP);
  return mixed.map((side) => (piece.round ? joinEnds(side, start, length) : side.slice(start))) as Stereo;
}

const silence = (length: number): Stereo => [new Float32Array(length), new Float32Array(length)];

/** What rings on after the end sounds over the beginning, and what comes before the start over the end. */
function joinEnds(side: Float32Array, start: number, length: number) {
  const round = new Float32Array(length);
  side.forEach((value, at) => (round[(at - start + length) % length] += value));
  return round;
}

/** Brings music that goes round to its loudness, evens it out gently and keeps its peaks below the limit. */
export function finishMusic(sound: Stereo, level: number): Stereo {
  const shaped = sound.map((side) => {
    // it comes to the start as it left the end
    const lead = side.subarray(-RATE);
    return SHAPE.reduce(filter, Float32Array.from([...lead, ...side])).subarray(lead.length);
  }) as Stereo;
  const even = compress(scale(shaped, decibels(level - loudness(shaped))), { from: level + 2, ratio: 1.6, rise: 0.03, fall: 0.35 });
  return limit(scale(even, decibels(level - loudness(even))));
}

/** Brings the loudest moment of a short sound to its level and lets the end fade where nobody hears it any more. */
export function finishSound(sound: Stereo, level: number): Stereo {
  const gain = decibels(level - loudest(sound));
  const peak = Math.max(...sound.map((side) => side.reduce((most, value) => Math.max(most, Math.abs(value)), 0)));
  const loud = scale(sound, Math.min(gain, LIMIT / peak));
  const last = Math.max(...loud.map((side) => side.findLastIndex((value) => Math.abs(value) > decibels(-54))));
  const end = Math.min(last, seconds(LONGEST));
  const fade = Math.min(end / 2, seconds(0.5));
  return loud.map((side) => side.slice(0, end).map((value, at) => value * Math.min(1, (end - at) / fade))) as Stereo;
}

function scale(sound: Stereo, gain: number) {
  return sound.map((side) => side.map((value) => value * gain)) as Stereo;
}

function compress(sound: Stereo, { from, ratio, rise, fall }: { from: number; ratio: number; rise: number; fall: number }) {
  const [left, right] = sound;
  const result = silence(left.length);
  const [up, down] = [1 - Math.exp(-1 / (rise * RATE)), 1 - Math.exp(-1 / (fall * RATE))];
  let power = 0;
  // the second time round it begins as it ended
  for (let turn = 0; turn < 2; turn++) {
    for (let at = 0; at < left.length; at++) {
      const now = left[at] ** 2 + right[at] ** 2;
      power += (now - power) * (now > power ? up : down);
      const over = 10 * Math.log10(power + 1e-12) - from;
      const gain = over > 0 ? decibels(-over * (1 - 1 / ratio)) : 1;
      result[0][at] = left[at] * gain;
      result[1][at] = right[at] * gain;
    }
  }
  return result;
}

/** Turns down a moment before each peak. */
function limit(sound: Stereo) {
  const ahead = seconds(0.004);
  const [left, right] = sound;
  const { length } = left;
  const result = silence(length);
  let [gain, goal, hold] = [1, 1, 0];
  for (let at = -ahead; at < length; at++) {
    const coming = (at + ahead) % length;
    const need = Math.min(1, LIMIT / Math.max(Math.abs(left[coming]), Math.abs(right[coming])));
    if (need <= goal) [goal, hold] = [need, ahead * 2];
    else if (--hold < 0) goal += (1 - goal) * 0.0003;
    gain += (goal - gain) * (goal < gain ? 0.03 : 0.002);
    if (at < 0) continue;
    result[0][at] = left[at] * gain;
    result[1][at] = right[at] * gain;
  }
  return result;
}
