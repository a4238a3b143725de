const SHIFTS = [[7, 12, 17, 22], [5, 9, 14, 20], [4, 11, 16, 23], [6, 10, 15, 21]] as const;
const SINES = Array.from({ length: 64 }, (_, i) => Math.floor(Math.abs(Math.sin(i + 1)) * 2 ** 32));
const START = [0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476];

/** The digest that the word-filter service expects under its requests (RFC 1321). Not for secrets. */
export class MD5 {
  /** Of the text in UTF-8, in lower-case hexadecimal digits. */
  hex_md5(text: string): string {
    const words = padded(new TextEncoder().encode(text));
    const state = Uint32Array.from(START);
    for (let at = 0; at < words.length; at += 16) addBlock(state, words.subarray(at, at + 16));
    return [...new Uint8Array(state.buffer)].map((byte) => byte.toString(16).padStart(2, '0')).join('');
  }
}

/** The bytes, a single one bit, zeros, and the number of bits in the last eight bytes. */
function padded(bytes: Uint8Array) {
  const blocks = Math.ceil((bytes.length + 9) / 64);
  const words = new Uint32Array(blocks * 16);
  new Uint8Array(words.buffer).set([...bytes, 0x80]);
  words[words.length - 2] = bytes.length * 8;
  words[words.length - 1] = bytes.length / 2 ** 29;
  return words;
}

function addBlock(state: Uint32Array, block: Uint32Array) {
  let [a, b, c, d] = state as unknown as [number, number, number, number];
  for (let i = 0; i < 64; i++) {
    const round = i >> 4;
    const [mixed, word] = mix(round, i, b, c, d);
    const sum = (a + mixed + SINES[i] + block[word % 16]) | 0;
    const shift = SHIFTS[round][i % 4];
    [a, d, c, b] = [d, c, b, (b + ((sum << shift) | (sum >>> (32 - shift)))) | 0];
  }
  [a, b, c, d].forEach((value, i) => (state[i] += value));
}

/** What a round makes of the state, and which word of the block comes with it. */
function mix(round: number, i: number, b: number, c: number, d: number): [number, number] {
  switch (round) {
    case 0: return [(b & c) | (~b & d), i];
    case 1: return [(d & b) | (~d & c), 5 * i + 1];
    case 2: return [b ^ c ^ d, 3 * i + 5];
    default: return [c ^ (b | ~d), 7 * i];
  }
}
