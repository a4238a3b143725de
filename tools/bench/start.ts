import { build } from 'vite';
import { serve } from '../../standin/serve.ts';
import { Browser } from '../Browser.ts';
import type { Figure } from '../bench.ts';
import { enterGame } from '../enterGame.ts';

/** A phone on the road: a quarter of this processor, 20 Mbit/s, 60 ms. */
const SLOWER = 4;
const LINE = { offline: false, latency: 60, downloadThroughput: 2_500_000, uploadThroughput: 1_000_000 };

/** What a new visitor with a phone downloads and waits for, until the login screen and until the first scene. */
export async function measure(): Promise<Figure[]> {
  await build({ logLevel: 'error' });
  const served = await serve({ built: true });
  const browser = await Browser.start();
  try {
    const { page } = await browser.open('about:blank');
    const client = await page.context().newCDPSession(page);
    await client.send('Network.enable');
    await client.send('Network.emulateNetworkConditions', LINE);
    await client.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
    const files: { time: number; bytes: number }[] = [];
    client.on('Network.loadingFinished', ({ timestamp, encodedDataLength }) =>
      files.push({ time: timestamp, bytes: encodedDataLength }));
    // the browser's clock of requests counts from another moment than that of the page
    let ahead = 0;
    client.on('Network.requestWillBeSent', ({ timestamp, wallTime }) => (ahead ||= wallTime - timestamp));
    await enterGame(page, served.url);
    const [opened, screen, scene] = await page.evaluate(() =>
      [performance.timeOrigin, performance.getEntriesByName('first screen')[0].startTime, performance.now()]);
    return Object.entries({ 'login screen': screen, 'first scene': scene }).flatMap(([name, ms]) => {
      const come = files.filter(({ time }) => (time + ahead) * 1000 - opened <= ms);
      return [
        { name: `a phone's start until the ${name}`, value: ms, unit: 'ms' },
        { name: `until the ${name}`, value: come.reduce((sum, { bytes }) => sum + bytes, 0) / 1000, unit: 'kB' },
        { name: `until the ${name}`, value: come.length, unit: 'requests' },
      ];
    });
  } finally {
    await browser.close();
    await served.close();
  }
}
