import { chromium, type Browser as Chromium, type Page } from 'playwright-core';
import { anyBrowser } from './setup.mjs';

export interface Size {
  width: number;
  height: number;
}
export const PHONE: Size = { width: 720, height: 1280 };
/** Real pixels in one of the page, where nobody looks at the picture: drawn in software, each one costs. */
export const COARSE = 0.25;

/** A real browser that draws WebGL in software. */
export class Browser {
  private constructor(private readonly chromium: Chromium, private readonly pixelRatio: number) {}

  static async start(pixelRatio = 1) {
    const args = ['--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--disable-background-networking'];
    return new Browser(await chromium.launch({ ...await anyBrowser(), args }), pixelRatio);
  }

  /** Opens an address in a fresh profile. Errors of the page are gathered in `errors`. */
  async open(url: string, size = PHONE): Promise<{ page: Page; errors: string[] }> {
    const context = await this.chromium.newContext({ viewport: size, deviceScaleFactor: this.pixelRatio, hasTouch: true });
    const page = await context.newPage();
    const errors: string[] = [];
    page.on('pageerror', (error) => errors.push(String(error.stack ?? error)));
    page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
    await page.goto(url);
    return { page, errors };
  }

  close() {
    return this.chromium.close();
  }
}
