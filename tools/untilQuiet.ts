import type { Page, Request } from 'playwright-core';

const QUIET_MS = 400;
/** Pop-ups and awards have moved to their places by then. */
const MOVES_MS = 900;
const AT_MOST_MS = 15_000;
/** What a screen takes to draw all of itself and to move in: long on a busy machine. */
const FRAMES = 40;

const waiting = new WeakMap<Page, Set<Request>>();

/** What the page loads now. */
export function requestsOf(page: Page) {
  let open = waiting.get(page);
  if (!open) {
    const requests = new Set<Request>();
    waiting.set(page, open = requests);
    page.on('request', (request) => requests.add(request));
    page.on('requestfinished', (request) => requests.delete(request));
    page.on('requestfailed', (request) => requests.delete(request));
  }
  return open;
}

/** Waits until the page has loaded what it wants, and what moves in has come to rest. */
export async function untilQuiet(page: Page) {
  const requests = requestsOf(page);
  const end = Date.now() + AT_MOST_MS;
  await page.waitForTimeout(MOVES_MS);
  for (let quietSince = Date.now(); Date.now() - quietSince < QUIET_MS && Date.now() < end;) {
    if (requests.size) quietSince = Date.now();
    await page.waitForTimeout(50);
  }
  const drawn = page.evaluate(`new Promise((done) => {
    let left = ${FRAMES};
    const next = () => (left-- ? requestAnimationFrame(next) : done());
    next();
  })`).catch(() => {});
  await Promise.race([drawn, page.waitForTimeout(AT_MOST_MS)]);
}
