/**
 * Reads and writes numbers, texts and raw bytes at one shared position. Each read goes through
 * `#read` and each write through `#room`; both move the position and answer a `DataView` of just
 * the bytes concerned, whose methods are big-endian by default.
 */
const encoder = new TextEncoder();
const decoder = new TextDecoder();

/** Bytes that grow as they are written, big-endian. */
export class ByteBuffer {
  position = 0;
  #bytes: Uint8Array;
  #length: number;

  constructor(bytes?: Uint8Array) {
    // A given array is used as it is, not copied: writes that fit go into the caller's memory.
    this.#bytes = bytes ?? new Uint8Array(64);
    this.#length = bytes?.length ?? 0;
  }

  get length() {
    return this.#length;
  }

  get available() {
    return this.#length - this.position;
  }

  /** What was written, or given, as a view. */
  get bytes() {
    // Growing moves the bytes to new memory, so a view taken earlier no longer follows later
    // writes.
    return this.#bytes.subarray(0, this.#length);
  }

  readInt8() {
    return this.#read(1).getInt8(0);
  }

  readInt16() {
    return this.#read(2).getInt16(0);
  }

  readInt32() {
    return this.#read(4).getInt32(0);
  }

  readUTF8(length = this.available) {
    return decoder.decode(this.readBytes(length));
  }

  /** A view of these bytes, not a copy. */
  readBytes(length = this.available) {
    const { byteOffset, buffer } = this.#read(length);
    return new Uint8Array(buffer, byteOffset, length);
  }

  writeInt8(value: number) {
    this.#room(1).setInt8(0, value);
  }

  writeInt16(value: number) {
    this.#room(2).setInt16(0, value);
  }

  writeInt32(value: number) {
    this.#room(4).setInt32(0, value);
  }

  /**
   * No length is written along, so a reader has to know where the text ends.
   */
  writeUTF8(text: string) {
    this.writeBytes(encoder.encode(text));
  }

  writeBytes(bytes: Uint8Array) {
    const { byteOffset, buffer } = this.#room(bytes.length);
    new Uint8Array(buffer, byteOffset, bytes.length).set(bytes);
  }

  #read(size: number) {
    // Checked before the position moves, so a failed read changes nothing.
    if (size < 0 || size > this.available) throw new RangeError(`${size} bytes asked for, ${this.available} left`);
    this.position += size;
    return new DataView(this.#bytes.buffer as ArrayBuffer, this.#bytes.byteOffset + this.position - size, size);
  }

  #room(size: number) {
    const end = this.position + size;
    if (end > this.#bytes.length) {
      // At least doubled, so many small writes copy seldom: 64 bytes become 128, or more if one
      // write needs it.
      const larger = new Uint8Array(Math.max(end, this.#bytes.length * 2));
      larger.set(this.bytes);
      this.#bytes = larger;
    }
    // Writing over earlier bytes doesn't shorten the buffer.
    this.#length = Math.max(this.#length, end);
    this.position = end;
    return new DataView(this.#bytes.buffer as ArrayBuffer, this.#bytes.byteOffset + end - size, size);
  }
}
