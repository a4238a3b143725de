import { afterEach, expect, test, vi } from 'vitest';
import { storage } from './storage.ts';

afterEach(() => void vi.unstubAllGlobals());

test('everything is kept as text', () => {
  const kept = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, value: string) => kept.set(key, value),
    removeItem: (key: string) => kept.delete(key),
  });
  storage.set('sound', true);
  expect(storage.get('sound')).toBe('true');
  storage.remove('sound');
  expect(storage.get('sound')).toBeUndefined();
});

test('a host that refuses is like an empty storage', () => {
  const refuse = () => {
    throw new DOMException('denied');
  };
  vi.stubGlobal('localStorage', { getItem: refuse, setItem: refuse, removeItem: refuse });
  storage.set('a', '1');
  storage.remove('a');
  expect(storage.get('a')).toBeUndefined();
});
