/*
 * Checks the byte layout, the bounds and the growth of `ByteBuffer`. Reads and writes share one
 * position, so the tests set it back before they read what they wrote.
 */
import { expect, test } from 'vitest';
import { ByteBuffer } from './ByteBuffer.ts';

test('numbers are big-endian and signed, texts UTF-8', () => {
  const buffer = new ByteBuffer();
  buffer.writeInt16(3774);
  buffer.writeInt32(-2);
  buffer.writeInt8(-128);
  buffer.writeUTF8('战a');
  expect([...buffer.bytes]).toEqual([0x0e, 0xbe, 255, 255, 255, 254, 128, 0xe6, 0x88, 0x98, 0x61]);
  buffer.position = 0;
  expect([buffer.readInt16(), buffer.readInt32(), buffer.readInt8(), buffer.readUTF8()]).toEqual([3774, -2, -128, '战a']);
  expect(buffer.available).toBe(0);
});

test('reads a part of a larger memory, and never beyond its end', () => {
  const buffer = new ByteBuffer(new Uint8Array([9, 9, 1, 2, 3, 9]).subarray(2, 5));
  expect(buffer.readInt16()).toBe(0x0102);
  // One byte is left and two are asked for. The failed reads don't move the position, so the 3 can
  // still be read below.
  expect(() => buffer.readInt16()).toThrow(RangeError);
  expect(() => buffer.readBytes(-1)).toThrow(RangeError);
  expect([...buffer.readBytes()]).toEqual([3]);
});

test('grows while it is written, and writes over what is there', () => {
  const buffer = new ByteBuffer();
  for (let i = 0; i < 100; i++) buffer.writeInt32(i);
  buffer.position = 4;
  buffer.writeInt32(-1);
  expect(buffer.length).toBe(400);
  // Bytes 4 to 7 were overwritten, so the next number is the 2 at byte 8.
  expect([buffer.readInt32(), buffer.position]).toEqual([2, 12]);
});
