import { chromium, type Browser as Chromium, type Page } from 'playwright-core';
import { anyBrowser } from './setup.mjs';

export interface Size {
  width: number;
  height: number;
}
export const PHONE: Size = { width: 720, height: 1280 };
/** The game lies somewhat differently on computers. */
const PHONE_AGENT = 'Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/140.0.0.0 Mobile Safari/537.36';
/** How a page is drawn. In software each pixel and each frame costs, and other work wants the processor too. */
interface Drawing {
  /** Real pixels in one of the page. */
  pixelRatio: number;
  /** Rest before each frame. */
  restMs: number;
}
const ALL: Drawing = { pixelRatio: 1, restMs: 0 };
/** For pictures: fine pixels, few frames. */
export const CALM: Drawing = { pixelRatio: 1, restMs: 80 };
/** For journeys, which nobody looks at. */
export const COARSE: Drawing = { pixelRatio: 0.25, restMs: 30 };

/** A real browser that draws WebGL in software. */
export class Browser {
  private constructor(private readonly chromium: Chromium, private readonly drawing: Drawing) {}

  static async start(drawing = ALL) {
    const args = ['--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--disable-background-networking'];
    return new Browser(await chromium.launch({ ...await anyBrowser(), args }), drawing);
  }

  /** Opens an address in a fresh profile. Errors of the page are gathered in `errors`. */
  async open(url: string, size = PHONE): Promise<{ page: Page; errors: string[] }> {
    const context = await this.chromium.newContext({ viewport: size, deviceScaleFactor: this.drawing.pixelRatio, hasTouch: true, userAgent: PHONE_AGENT });
    await context.addInitScript((restMs) => {
      const frame = requestAnimationFrame;
      if (restMs) globalThis.requestAnimationFrame = (draw) => Number(setTimeout(() => frame(draw), restMs));
    }, this.drawing.restMs);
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
