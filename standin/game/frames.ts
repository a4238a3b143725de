/*
 * Turns frames into bytes and back for the server's side, leaving the encoding to the framework's
 * functions; a body comes back parsed from JSON.
 */
import { ByteBuffer } from '../../src/engine/network/ByteBuffer.ts';
import { readBody, readHead, writeFrame as write } from '../../src/framework/network/frame.ts';

export interface Frame {
  opcode: number;
  state: number;
  body: any;
}

/** Plain, zlib, XXTEA. */
export type Encoding = 1 | 5 | 6;

/** The game server's side of the wire. */
export function writeFrame({ opcode, state, body }: Frame, ver: Encoding = 1, key = '') {
  return write({ protoType: opcode, ver, state }, body, key);
}

export function readFrame(frame: Uint8Array, key = ''): Frame {
  const buffer = new ByteBuffer(frame);
  // The head comes first: its `len` and `ver` say how much to read and how to decode it.
  const { protoType, len, ver, state } = readHead(buffer);
  return { opcode: protoType, state, body: JSON.parse(readBody(ver, buffer.readBytes(len), key)) };
}
