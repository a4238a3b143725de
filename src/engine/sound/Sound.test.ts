import { expect, test, vi } from 'vitest';
import { audio } from './audio.ts';
import { packedSeconds } from './mp3.ts';
import { SOUND_END } from '../events.ts';
import { Sound } from './Sound.ts';
import { advance } from '../testing.ts';

/** A quarter of a second, 8000 bytes a second. */
async function shot() {
  const bytes = new Uint8Array(44 + 2000);
  new DataView(bytes.buffer).setUint32(28, 8000, true);
  return Sound.decode(bytes);
}

test('a sound ends after its last round, but not when it is stopped or endless', async () => {
  const sound = await shot();
  const [twice, stopped, endless] = [sound.play(2), sound.play(), sound.play(0)];
  const ended = [twice, stopped, endless].map((channel) => {
    const listener = vi.fn();
    channel.on(SOUND_END, listener);
    return listener;
  });
  stopped.stop();
  await advance(499);
  expect(ended.map((fn) => fn.mock.calls.length)).toEqual([0, 0, 0]);
  await advance(2);
  expect(ended.map((fn) => fn.mock.calls.length)).toEqual([1, 0, 0]);
});

test('before the first touch music waits and a short sound is dropped', async () => {
  const sound = await shot();
  vi.spyOn(audio(), 'open', 'get').mockReturnValue(false);
  const start = vi.spyOn(audio(), 'start');
  sound.play(0);
  expect(start).toHaveBeenCalledOnce();
  const ended = vi.fn();
  sound.play().on(SOUND_END, ended);
  await advance(1);
  expect([start.mock.calls.length, ended.mock.calls.length]).toEqual([1, 1]);
  vi.restoreAllMocks();
});

test('an MP3 is as long as its packets, whatever their sizes', () => {
  const packet = (size: number, ...head: number[]) => Uint8Array.from({ length: size }, (_, at) => head[at] ?? 0);
  // 24 kHz at 40 and 64 kilobits a second; 44.1 kHz at 128, once with a byte more
  const slow = [packet(120, 0xff, 0xf3, 0x54), packet(192, 0xff, 0xf3, 0x84)];
  const fast = [packet(417, 0xff, 0xfb, 0x90), packet(418, 0xff, 0xfb, 0x92)];
  const file = (packets: Uint8Array[]) => Uint8Array.from(packets.flatMap((one) => [...one]));
  expect(packedSeconds(file(slow))).toBeCloseTo(0.048);
  expect(packedSeconds(file(fast))).toBeCloseTo(2304 / 44_100);
  expect(packedSeconds(new TextEncoder().encode('RIFF'))).toBe(0);
});
