import { serve } from '../../standin/serve.ts';
import { Browser } from '../Browser.ts';
import type { Figure } from '../bench.ts';
import { buildDist } from '../dist.ts';
import { enterGame } from '../enterGame.ts';

/** A phone on the road: a quarter of this processor, 20 Mbit/s, 60 ms. */
const SLOWER = 4;
const LINE = { offline: false, latency: 60, downloadThroughput: 2_500_000, uploadThroughput: 1_000_000 };

interface Loaded {
  asked: number;
  come: number;
  bytes: number;
  isCall: boolean;
}

/**
 * What a new visitor with a phone downloads and waits for, until the login screen and from the tap, which is made for
 * them, until the first scene. Calls tell the account server something, and hold nothing up.
 */
export async function measure(): Promise<Figure[]> {
  const served = await serve({ built: await buildDist() });
  const browser = await Browser.start();
  try {
    const { page } = await browser.open('about:blank');
    const client = await page.context().newCDPSession(page);
    await client.send('Network.enable');
    await client.send('Network.emulateNetworkConditions', LINE);
    await client.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
    const asked = new Map<string, Pick<Loaded, 'asked' | 'isCall'>>();
    const files: Loaded[] = [];
    // the browser's clock of requests counts from another moment than that of the page
    let ahead = 0;
    client.on('Network.requestWillBeSent', ({ requestId, request, timestamp, wallTime }) => {
      ahead ||= wallTime - timestamp;
      asked.set(requestId, { asked: timestamp, isCall: request.method === 'POST' });
    });
    client.on('Network.loadingFinished', ({ requestId, timestamp, encodedDataLength }) =>
      files.push({ ...asked.get(requestId)!, come: timestamp, bytes: encodedDataLength }));
    await enterGame(page, served.url);
    const [opened, ready, screen, scene] = await page.evaluate(() => [performance.timeOrigin,
      ...['login ready', 'first screen', 'first scene'].map((name) => performance.getEntriesByName(name)[0].startTime)]);
    const since = (time: number) => (time + ahead) * 1000 - opened;
    const figures = (name: string, loaded: Loaded[]) => [
      { name: `until the ${name}`, value: loaded.reduce((sum, { bytes }) => sum + bytes, 0) / 1000, unit: 'kB' },
      { name: `until the ${name}`, value: loaded.filter(({ isCall }) => !isCall).length, unit: 'files' },
      { name: `until the ${name}`, value: loaded.filter(({ isCall }) => isCall).length, unit: 'calls' },
    ];
    return [
      { name: 'from the page to the login screen, on a phone', value: screen, unit: 'ms' },
      ...figures('login screen', files.filter((file) => since(file.asked) <= ready)),
      { name: 'from the tap to the first scene, on a phone', value: scene - screen, unit: 'ms' },
      ...figures('first scene', files.filter(({ come }) => since(come) <= scene)),
    ];
  } finally {
    await browser.close();
    await served.close();
  }
}
