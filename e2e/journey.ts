import { afterAll, beforeAll } from 'vitest';
import { serve } from '../standin/serve.ts';
import { Browser, COARSE } from '../tools/Browser.ts';

interface Journey {
  served: Awaited<ReturnType<typeof serve>>;
  browser: Browser;
}

/** What every journey needs: the stand-in servers and a browser, for all tests of a file. */
export function journey(): Journey {
  const started = {} as Journey;
  beforeAll(async () => {
    started.served = await serve();
    started.browser = await Browser.start(COARSE);
  });
  afterAll(async () => {
    await started.browser?.close();
    await started.served?.close();
  });
  return started;
}
