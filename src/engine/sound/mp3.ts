/** Kilobits a second, by the number in a packet's head: of slow packets (24 kHz and less) and of others. */
const SLOW = [0, 8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160];
const FAST = [0, 32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320];
const RATES = [44_100, 48_000, 32_000];
/** What a head says of its packet's version: the first, or one of those with half and a quarter of its rates. */
const FIRST = 3;
const HALF = 2;

/** Seconds of sound that the packets of an MP3 file hold; 0 for any other file. */
export function packedSeconds(bytes: Uint8Array): number {
  let seconds = 0;
  for (let at = 0; at + 4 <= bytes.length && bytes[at] === 0xff && bytes[at + 1] >= 0xe0;) {
    const version = (bytes[at + 1] >> 3) & 3;
    const [samples, speeds] = version === FIRST ? [1152, FAST] : [576, SLOW];
    const rate = RATES[(bytes[at + 2] >> 2) & 3] / (version === FIRST ? 1 : version === HALF ? 2 : 4);
    const size = Math.floor((samples * 125 * speeds[bytes[at + 2] >> 4]) / rate) + ((bytes[at + 2] >> 1) & 1);
    if (!size) break;
    seconds += samples / rate;
    at += size;
  }
  return seconds;
}
