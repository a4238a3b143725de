import type { Page } from 'playwright-core';
import { afterAll, beforeAll } from 'vitest';
import { serve, type ServeOptions } from '../standin/serve.ts';
import { Browser, COARSE } from '../tools/Browser.ts';

interface Journey {
  served: Awaited<ReturnType<typeof serve>>;
  browser: Browser;
}

/** What every journey needs: the stand-in servers and a browser, for all tests of a file. */
export function journey(options?: ServeOptions): Journey {
  const started = {} as Journey;
  beforeAll(async () => {
    started.served = await serve(options);
    started.browser = await Browser.start(COARSE);
  });
  afterAll(async () => {
    await started.browser?.close();
    await started.served?.close();
  });
  return started;
}

/** Runs code in the built client, which knows what `inside.ts` exports. It is a text: the test runner would rewrite it. */
export const inGame = <T>(page: Page, code: string) =>
  page.evaluate(`import('/door.js').then(() => inside()).then(({ App, MainData, GameData, services, user, viewOf, momentsNow }) => (${code}))`) as Promise<T>;
