/*
 * Pins the cipher to a known result and checks lengths, key handling and the failing and empty
 * cases, all through the text methods.
 */
import { expect, test } from 'vitest';
import { XxteaUtils } from './XxteaUtils.ts';

const cipher = new XxteaUtils();
const base64 = (text: string, key: string) => Buffer.from(cipher.encryptStrToByte(text, key)!).toString('base64');

test('enciphers as everybody does', () => {
  expect(base64('Hello World! 你好，中国！', '1234567890')).toBe('QncB1C0rHQoZ1eRiPM4dsZtRi9pNrp7sqvX76cFXvrrIHXL6');
});

// Whole words plus one for the length: 'abcde' has 5 bytes, so 2 + 1 words or 12 bytes; the three
// Chinese characters have 9, so 3 + 1 words or 16.
test.each([['abc', 8], ['abcd', 8], ['abcde', 12], ['指挥官', 16]])('%s comes back from %i bytes', (text, length) => {
  const bytes = cipher.encryptStrToByte(text, 'key')!;
  expect(bytes).toHaveLength(length);
  expect(cipher.decryptByte(bytes, 'key')).toBe(text);
});

test('16 bytes of the key count', () => {
  expect(base64('abc', 'short')).toBe(base64('abc', `short${'\0'.repeat(11)}`));
  expect(base64('abc', '0123456789abcdef0123')).toBe(base64('abc', '0123456789abcdef'));
});

test('a wrong key fails, nothing gives nothing', () => {
  const bytes = cipher.encryptStrToByte('abc', 'right')!;
  expect(() => cipher.decryptByte(bytes, 'bad')).toThrow();
  expect(cipher.encryptStrToByte('', 'key')).toBeUndefined();
  expect(cipher.decryptByte(new Uint8Array(), 'key')).toBeUndefined();
});
