/*
 * Checks the two codecs on small inputs: packing there and back, and decimals as text.
 */
import { strToU8 } from 'fflate';
import { expect, test } from 'vitest';
import { Decimal, zlibPack, zlibUnpack } from './codecs.ts';

test('packed bytes come back, and broken ones fail', () => {
  const bytes = strToU8('{"a":[1,2,3]}');
  expect(zlibUnpack(zlibPack(bytes))).toEqual(bytes);
  // A zlib stream's first byte must end in the four bits 8, for deflate; 1 doesn't.
  expect(() => zlibUnpack(new Uint8Array([1, 2, 3, 4, 5, 6, 7]))).toThrow();
});

test('amounts stay exact and are never written with an exponent', () => {
  expect(new Decimal('123456789012345678901234567890').plus('0.1').toString()).toBe('123456789012345678901234567890.1');
  // With bignumber.js's own settings this would read "1e+21".
  expect(new Decimal(1e21).toString()).toBe('1000000000000000000000');
  expect(new Decimal('0.0000000001').toString()).toBe('0.0000000001');
});
