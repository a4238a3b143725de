/*
 * Plays the built gallery in a browser: its pages must open without errors, and then typing, a
 * lost graphics context and freed or broken pictures are tried on single pages. The tests share
 * the server and the browser that `journey` starts, but each opens a browser page of its own. A
 * gallery page counts as open once `globalThis.ready` is true. The last two tests compare whole
 * screenshots byte by byte, so the page they open has to draw the same each time.
 */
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
  // A document without `changePage`, such as the blank one at the start, answers false here and is
  // then loaded by its address.
  const isThere = await page.evaluate(`globalThis.changePage?.('${name}') ?? false`);
  if (isThere) await page.waitForFunction('globalThis.ready === true', undefined, { timeout: 60_000 });
  else await open(page, name);
}

test('every page of the gallery opens without an error', async () => {
  const { page, errors } = await started.browser.open('about:blank');
  const failures: string[] = [];
  for (const file of readdirSync('src/gallery/pages')) {
    const name = file.replace('.ts', '');
    // A page that fails to open is noted like any other error and the loop goes on, so one run
    // names all pages that fail.
    await changeTo(page, name).catch((error) => errors.push(String(error)));
    // `splice(0)` also empties the list, so an error is told once, under the page that was open
    // when it came.
    failures.push(...errors.splice(0).map((error) => `${name}: ${error}`));
  }
  expect(failures).toEqual([]);
});

test('the keyboard of a phone makes the game no smaller, and never hides what is written', async () => {
  const { page } = await started.browser.open('about:blank');
  await open(page, 'inputs');
  const canvas = page.locator('canvas');
  // The canvas may have moved up in the window, so `y` counts from its top edge, and that is
  // measured anew for each tap.
  const tapAt = async (y: number) => page.touchscreen.tap(200, y + (await canvas.boundingBox())!.y);
  const placeOf = async (tag: string) => {
    const [game, field] = [(await canvas.boundingBox())!, (await page.locator(tag).boundingBox())!];
    return { height: game.height, y: field.y - game.y, isInView: field.y + field.height <= 600 };
  };
  await tapAt(700);
  await page.locator('textarea').waitFor();
  // The lower window plays the part of the keyboard. The canvas has to keep its 1280, so a field
  // 626 below its top ends within the 600 that are left only if the canvas has moved up by at
  // least 26 and the field's height.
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
    // Listened for before the context is lost, or the event could pass unheard and the wait would
    // never end.
    const lost = heard('webglcontextlost');
    context.loseContext();
    await lost;
    // not while the page still hears of the loss
    await new Promise(requestAnimationFrame);
    const restored = heard('webglcontextrestored');
    context.restoreContext();
    await restored;
    // The restored context needs some frames to draw again before the second screenshot is taken.
    for (let i = 0; i < 3; i++) await new Promise(requestAnimationFrame);
  });
  const after = await page.screenshot();
  expect(after.equals(before)).toBe(true);
});

test('freed pictures, and what fails while it is drawn, leave all else on the screen', async () => {
  const { page, errors } = await started.browser.open('about:blank');
  await open(page, 'texts');
  await page.addScriptTag({ url: `${started.served.url}/engine.js`, type: 'module' });
  await page.waitForFunction('globalThis.engine');
  // Runs a text in the page, with the parts of the engine and the helpers `frames`, `red` and
  // `shown` as its names. It ends after three more frames, so a screenshot that follows shows what
  // the text has done.
  const inEngine = (code: string) => page.evaluate(`(async ({ Bitmap, Clip, ClipFactory, Container, Texture, own, photograph, stage }) => {
    const frames = async () => { for (let i = 0; i < 3; i++) await new Promise(requestAnimationFrame); };
    const red = () => {
      const canvas = Object.assign(document.createElement('canvas'), { width: 90, height: 90 });
      const context = canvas.getContext('2d');
      context.fillStyle = 'red';
      context.fillRect(0, 0, 90, 90);
      return Texture.from(canvas);
    };
    const shown = stage.children[0];
    ${code}
    await frames();
  })(engine)`);
  // The picture to compare with at the very end: the first child of the stage moved by 50, with
  // nothing added to it yet.
  await inEngine('shown.x = 50;');
  const moved = await page.screenshot();
  await inEngine('shown.x = 0;');

  // changed and freed off the stage, and photographed before it is painted again
  await inEngine(`
    const [old, next] = [red(), Texture.blank(9, 9)];
    const picture = shown.addChild(new Bitmap(old));
    await frames();
    picture.removeSelf();
    picture.texture = next;
    old.destroy();
    shown.addChild(picture);
    photograph(shown).destroy();`);
  // freed while it shows
  await inEngine(`
    const texture = red();
    const file = { mc: { ani: { rate: 24, frames: [['a', 0, 0, 1]] } }, res: { a: [0, 0, 90, 90] } };
    shown.addChild(new Clip());
    shown.addChild(new Clip(new ClipFactory(file, texture).clipData('ani')));
    await frames();
    texture.destroy();`);
  // Asked before the next step, which causes errors on purpose.
  expect(errors).toEqual([]);

  // The broken picture goes to the bottom, at index 0, so that all its neighbours are drawn after
  // it and would be lost if its error ended the drawing.
  await inEngine(`
    const broken = shown.addChildAt(new Bitmap(Texture.blank(9, 9)), 0);
    Object.defineProperty(broken[own].view, 'visualBounds', { get() { throw new Error('This one is broken'); } });
    await frames();
    photograph(shown).destroy();
    shown.x = 50;`);
  expect(errors.filter((error) => !error.includes('This one is broken'))).toEqual([]);
  // Without an error the broken picture was never reached, and the comparison below would prove
  // nothing.
  expect(errors).not.toEqual([]);
  // The move to 50 came after the failure, so equal pictures show that the stage still follows
  // changes and that nothing of the red squares is left.
  expect((await page.screenshot()).equals(moved)).toBe(true);
});
