/**
 * Turns a text into enciphered bytes and back. Encrypting goes from UTF-8 bytes to words with the
 * length appended, through the mixing rounds, and back to bytes; decrypting takes the same path
 * the other way and cuts the result to the length it finds. Both directions share `MX`, the number
 * of rounds and the key words, so a change to one of these makes existing cipher texts unreadable.
 */
const SMALLEST_KEY = 4;

/** XXTEA on 32-bit little-endian words, with the number of bytes in an extra last word. */
export class XxteaUtils {
  /** Serves every role. */
  static readonly keep = true;
  readonly delta = 0x9e3779b9;

  /** Nothing for an empty text. */
  encryptStrToByte(text: string, key: string): Uint8Array | undefined {
    return this.encryptByteToByte(toUtf8(text), toUtf8(key));
  }

  encryptByteToByte(bytes: Uint8Array, key: Uint8Array): Uint8Array | undefined {
    if (!bytes.length) return undefined;
    return this.toByteArray(this.encryptInner(this.toIntArray(bytes, true), this.#keyWords(key)), false);
  }

  /** The text; nothing for no bytes. A wrong key fails, or gives a text that makes no sense. */
  decryptByte(bytes: Uint8Array, key: string): string | undefined {
    if (!bytes.length) return undefined;
    const words = this.decryptInner(this.toIntArray(bytes, false), this.#keyWords(toUtf8(key)));
    return new TextDecoder().decode(this.toByteArray(words, true));
  }

  /**
   * The lowest byte comes first: 'abcde' with its length gives 0x64636261, 0x65 and 5. Unused
   * bytes of the last data word stay 0.
   */
  toIntArray(bytes: Uint8Array, withLength: boolean): Uint32Array {
    const count = Math.ceil(bytes.length / 4);
    const words = new Uint32Array(withLength ? count + 1 : count);
    bytes.forEach((byte, i) => (words[i >> 2] |= byte << ((i & 3) * 8)));
    if (withLength) words[count] = bytes.length;
    return words;
  }

  toByteArray(words: Uint32Array, withLength: boolean): Uint8Array {
    let length = words.length * 4;
    if (withLength) {
      // Read as signed: from 2^31 on the length is negative and becomes 0, which gives an empty
      // text.
      const last = words[words.length - 1] | 0;
      if (last > length) throw new Error('The cipher text does not fit the key');
      length = Math.max(0, last);
    }
    // Storing into a byte array keeps the lowest 8 bits, so the shifted word needs no mask.
    return Uint8Array.from({ length }, (_, i) => words[i >> 2] >>> ((i & 3) * 8));
  }

  /**
   * Works in place. Each word is mixed with its left neighbour, already changed in this round, and
   * its right one, which for the last word is the first.
   */
  encryptInner(words: Uint32Array, key: Uint32Array): Uint32Array {
    const last = words.length - 1;
    if (last < 1) return words;
    let z = words[last];
    let sum = 0;
    for (let rounds = this.#rounds(words); rounds > 0; rounds--) {
      sum = (sum + this.delta) >>> 0;
      const e = (sum >>> 2) & 3;
      for (let p = 0; p <= last; p++) {
        const y = words[p === last ? 0 : p + 1];
        words[p] = words[p] + this.MX(sum, y, z, p, e, key);
        z = words[p];
      }
    }
    return words;
  }

  decryptInner(words: Uint32Array, key: Uint32Array): Uint32Array {
    const last = words.length - 1;
    if (last < 1) return words;
    let y = words[0];
    // Starts at the sum where encrypting ended and steps back to 0. `delta` is odd, so the sum
    // can't reach 0 before the last round is undone.
    for (let sum = Math.imul(this.#rounds(words), this.delta) >>> 0; sum !== 0; sum = (sum - this.delta) >>> 0) {
      const e = (sum >>> 2) & 3;
      // From the end, so that the left neighbour still has the value it had when this word was
      // enciphered.
      for (let p = last; p >= 0; p--) {
        const z = words[p === 0 ? last : p - 1];
        words[p] = words[p] - this.MX(sum, y, z, p, e, key);
        y = words[p];
      }
    }
    return words;
  }

  MX(sum: number, y: number, z: number, p: number, e: number, key: Uint32Array): number {
    return (((z >>> 5) ^ (y << 2)) + ((y >>> 3) ^ (z << 4))) ^ ((sum ^ y) + (key[(p & 3) ^ e] ^ z));
  }

  /**
   * Short data gets more rounds: 2 words 32, 4 words 19, from 53 words on 6.
   */
  #rounds(words: Uint32Array) {
    return 6 + Math.floor(52 / words.length);
  }

  /** The first 16 bytes count; a shorter key ends in zeros. */
  #keyWords(key: Uint8Array) {
    const words = new Uint32Array(SMALLEST_KEY);
    words.set(this.toIntArray(key, false).subarray(0, SMALLEST_KEY));
    return words;
  }
}

function toUtf8(text: string) {
  return new TextEncoder().encode(text);
}
