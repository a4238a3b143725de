import { build } from 'esbuild';
import { Browser } from './Browser.ts';

/** A busy machine still ends the last picture before it opens a page. */
const PATIENCE_MS = 600_000;

/** Opens a room of the studio, `tools/studio/<name>/page.ts`, in a headless browser: what it offers there is called from here. */
export async function openStudio(name: string) {
  const { outputFiles } = await build({ entryPoints: [`tools/studio/${name}/page.ts`], bundle: true, format: 'iife', write: false, target: 'es2022', logLevel: 'error' });
  const browser = await Browser.start();
  const { page, errors } = await browser.open('about:blank');
  page.setDefaultTimeout(PATIENCE_MS);
  /** Begins anew: things keep the colours of the last place. */
  const clear = async () => {
    await page.goto('about:blank');
    await page.addScriptTag({ content: outputFiles[0].text });
  };
  await clear();
  return {
    clear,
    read: <T>(field: string) => page.evaluate<T>(`${name}.${field}`),
    /** Pictures come as base64. */
    call: <T = string>(method: string, ...args: unknown[]) =>
      page.evaluate<T>(`${name}.${method}(${args.map((one) => JSON.stringify(one)).join(',')})`),
    /** Ends the tool as well, and tells of the page's errors. */
    async close(): Promise<never> {
      await browser.close();
      for (const error of errors) console.error(error);
      process.exit(errors.length ? 1 : 0);
    },
  };
}
