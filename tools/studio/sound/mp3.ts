import { MUSIC_EDGE } from '../../../src/engine/sound/audio.ts';
import { encoders } from './packages.ts';
import { FINAL_RATE, halve, type Stereo } from './wave.ts';

/** Samples in a packet at this rate. */
const PACKET = 576;
/** Encoder and decoder put so many samples of silence before a sound. */
const DELAY = 1105;
/** Kilobits a second that a packet may have, by the number in its head. */
const RATES = [0, 8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160];
const sizeOf = (kbps: number) => ((PACKET / 8) * kbps * 1000) / FINAL_RATE;

/**
 * An MP3 file of whole packets, cut out of the music while it goes round: an encoder's silence before and after would
 * be heard each time that it begins anew. MUSIC_EDGE at both ends repeats what is at the other, for decoders spoil them.
 */
export async function packRound(sound: Float32Array[], kbps: number): Promise<Uint8Array> {
  const sides = sound.map((side) => halve(side, true));
  const count = Math.round(sides[0].length / PACKET);
  // by a few thousandths of a second longer or shorter, so that it fills its packets
  const fitted = sides.map((side) => stretch(side, count * PACKET));
  // the silence is two packets long, but for these samples
  const late = PACKET * 2 - DELAY;
  const packets = await encode(
    fitted.map((side) => Float32Array.from([...side.subarray(-late), ...side, ...side, ...side.subarray(0, PACKET * 4)])),
    kbps,
  );
  const edge = Math.round((MUSIC_EDGE * FINAL_RATE) / PACKET);
  return Buffer.concat(from(packets, count + 2 - edge).slice(0, count + edge * 2));
}

/** An MP3 file that begins with the sound, one packet of silence before it. */
export async function packOnce(sound: Stereo, kbps: number): Promise<Uint8Array> {
  const middle = halve(middleOf(sound), false);
  const late = PACKET * 2 - DELAY;
  const packets = await encode([Float32Array.from([...new Float32Array(late), ...middle, ...new Float32Array(DELAY)])], kbps);
  return Buffer.concat(from(packets, 1));
}

/** A WAV file of one channel with 16 bits: it sounds at once. */
export function packWave(sound: Stereo): Uint8Array {
  const samples = halve(middleOf(sound), false);
  const file = Buffer.alloc(44 + samples.length * 2);
  file.write('RIFF', 0);
  file.writeUInt32LE(36 + samples.length * 2, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(FINAL_RATE, 24);
  file.writeUInt32LE(FINAL_RATE * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(samples.length * 2, 40);
  samples.forEach((value, index) => file.writeInt16LE(Math.round(value * 32767), 44 + index * 2));
  return file;
}

/** For one loudspeaker. */
export const middleOf = ([left, right]: Stereo) => left.map((value, at) => (value + right[at]) / 2);

function stretch(side: Float32Array, length: number) {
  return Float32Array.from({ length }, (_, index) => {
    const at = (index * side.length) / length;
    const [whole, part] = [Math.floor(at), at % 1];
    return side[whole] * (1 - part) + side[(whole + 1) % side.length] * part;
  });
}

async function encode(sides: Float32Array[], bitrate: number): Promise<Uint8Array[]> {
  const encoder = await (await encoders()).createMp3Encoder();
  encoder.configure({ sampleRate: FINAL_RATE, outputSampleRate: FINAL_RATE, channels: sides.length, bitrate });
  const parts: Uint8Array[] = [];
  for (let at = 0; at < sides[0].length; at += FINAL_RATE) {
    parts.push(Uint8Array.from(encoder.encode(sides.map((side) => side.subarray(at, at + FINAL_RATE)))));
  }
  parts.push(Uint8Array.from(encoder.finalize()));
  const file = Buffer.concat(parts);
  const size = sizeOf(bitrate);
  return Array.from({ length: Math.floor(file.length / size) }, (_, index) => file.subarray(index * size, (index + 1) * size));
}

/**
 * The packets from one on. Encoders put part of a packet's data into those before it: the first one left gets a greater
 * size and its data back.
 */
function from(packets: Uint8Array[], first: number): Uint8Array[] {
  const MONO = 3;
  const BORROWED = 4;
  const packet = packets[first];
  const head = packet[3] >> 6 === MONO ? 13 : 21;
  const before = Buffer.concat(packets.slice(Math.max(0, first - 6), first).map((other) => other.subarray(head)));
  const data = Buffer.concat([before.subarray(before.length - packet[BORROWED]), packet.subarray(head)]);
  const rate = RATES.findIndex((kbps) => sizeOf(kbps) >= head + data.length);
  const whole = Buffer.alloc(sizeOf(RATES[rate]));
  whole.set(packet.subarray(0, head));
  whole[2] = (rate << 4) | (packet[2] & 0b1101);
  whole[BORROWED] = 0;
  // what the next one has borrowed must lie at the end
  const own = data.length - packets[first + 1][BORROWED];
  whole.set(data.subarray(0, own), head);
  whole.set(data.subarray(own), whole.length - (data.length - own));
  return [whole, ...packets.slice(first + 1)];
}
