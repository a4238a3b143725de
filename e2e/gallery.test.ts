import { readdirSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { GALLERY } from './client.ts';
import { journey } from './journey.ts';

const started = journey({ built: GALLERY });

async function open(page: Page, name: string) {
  await page.goto(`${started.served.url}/gallery.html?page=${name}`);
  await page.waitForFunction('globalThis.ready === true', undefined, { timeout: 60_000 });
}

/** Most pages come in a fraction of the time where the document stays. */
async function changeTo(page: Page, name: string) {
  const isThere = await page.evaluate(`globalThis.changePage?.('${name}') ?? false`);
  if (isThere) await page.waitForFunction('globalThis.ready === true', undefined, { timeout: 60_000 });
  else await open(page, name);
}

test('every page of the gallery opens without an error', async () => {
  const { page, errors } = await started.browser.open('about:blank');
  const failures: string[] = [];
  for (const file of readdirSync('src/gallery/pages')) {
    const name = file.replace('.ts', '');
    await changeTo(page, name).catch((error) => errors.push(String(error)));
    failures.push(...errors.splice(0).map((error) => `${name}: ${error}`));
  }
  expect(failures).toEqual([]);
});

test('the keyboard of a phone makes the game no smaller, and never hides what is written', async () => {
  const { page } = await started.browser.open('about:blank');
  await open(page, 'inputs');
  const canvas = page.locator('canvas');
  const tapAt = async (y: number) => page.touchscreen.tap(200, y + (await canvas.boundingBox())!.y);
  const placeOf = async (tag: string) => {
    const [game, field] = [(await canvas.boundingBox())!, (await page.locator(tag).boundingBox())!];
    return { height: game.height, y: field.y - game.y, isInView: field.y + field.height <= 600 };
  };
  await tapAt(700);
  await page.locator('textarea').waitFor();
  await page.setViewportSize({ width: 720, height: 600 });
  await expect.poll(() => placeOf('textarea')).toEqual({ height: 1280, y: 626, isInView: true });
  // on to the next one
  await tapAt(540);
  await expect.poll(() => placeOf('input')).toEqual({ height: 1280, y: 516, isInView: true });
});

test('after a lost graphics context everything draws again', async () => {
  const { page } = await started.browser.open('about:blank');
  await open(page, 'texts');
  const before = await page.screenshot();
  await page.evaluate(async () => {
    const canvas = document.querySelector('canvas')!;
    const context = canvas.getContext('webgl2')!.getExtension('WEBGL_lose_context')!;
    const heard = (event: string) => new Promise((done) => { canvas.addEventListener(event, done, { once: true }); });
    const lost = heard('webglcontextlost');
    context.loseContext();
    await lost;
    // not while the page still hears of the loss
    await new Promise(requestAnimationFrame);
    const restored = heard('webglcontextrestored');
    context.restoreContext();
    await restored;
    for (let i = 0; i < 3; i++) await new Promise(requestAnimationFrame);
  });
  const after = await page.screenshot();
  expect(after.equals(before)).toBe(true);
});
