import { serve } from '../../standin/serve.ts';
import { Browser } from '../Browser.ts';
import type { Figure } from '../bench.ts';

const PLAYED_MS = 6000;
const FRAME_MS = 1000 / 60;
/** One in so many bytes is looked at. */
const SAMPLED = 2048;
/** The functions that leave the most. */
const NAMED = 5;

/** What a frame of a drawn battle of six against six leaves to be cleared away. */
export async function measure(): Promise<Figure[]> {
  const served = await serve();
  const browser = await Browser.start();
  try {
    const { page } = await browser.open(`${served.url}/gallery.html`);
    await page.waitForFunction('globalThis.ready === true');
    await page.evaluate(`import('/src/gallery/measureBattle.ts').then((m) => m.startBattle()).then((play) => { globalThis.play = play; })`);
    const client = await page.context().newCDPSession(page);
    await client.send('HeapProfiler.startSampling', {
      samplingInterval: SAMPLED, includeObjectsCollectedByMajorGC: true, includeObjectsCollectedByMinorGC: true,
    });
    await page.evaluate(`play(${PLAYED_MS})`);
    const { profile } = await client.send('HeapProfiler.stopSampling');
    const bytes = new Map<string, number>();
    const add = ({ callFrame, selfSize, children }: typeof profile.head) => {
      const name = `${callFrame.functionName || 'a nameless function'} of ${callFrame.url.split(/[/?]/).findLast((part) => /\.\w+$/.test(part)) ?? 'the browser'}`;
      bytes.set(name, (bytes.get(name) ?? 0) + selfSize);
      children.forEach(add);
    };
    add(profile.head);
    const perFrame = (size: number) => size / (PLAYED_MS / FRAME_MS) / 1000;
    const total = [...bytes.values()].reduce((sum, size) => sum + size, 0);
    return [
      { name: 'garbage of a frame of a full battle', value: perFrame(total), unit: 'kB' },
      ...[...bytes].sort(([, a], [, b]) => b - a).slice(0, NAMED)
        .map(([name, size]) => ({ name: `  ${name}`, value: perFrame(size), unit: 'kB' })),
    ];
  } finally {
    await browser.close();
    await served.close();
  }
}
