import type { ConsoleMessage, Page } from 'playwright-core';

/** What the client tells its host when the first scene shows. */
const REPORT = '角色上报';

/**
 * Opens the client as a new player, who agrees to everything and comes into the first scene. The page marks that
 * moment as "first scene": on a busy machine the news of it comes late.
 */
export async function enterGame(page: Page, url: string, player = `p${Date.now().toString(36)}`) {
  await page.addInitScript((report) => {
    localStorage.setItem('checkBool', 'true');
    const { log } = console;
    console.log = (...what) => {
      log(...what);
      if (String(what[0]).startsWith(report) && what[1]?.updateType === 'enterGame') performance.mark('first scene');
    };
  }, REPORT);
  const told: string[] = [];
  const listen = (message: ConsoleMessage) => void told.push(message.text());
  page.on('console', listen);
  await page.goto(`${url}/?player=${player}`);
  const entered = () => performance.getEntriesByName('first scene').length > 0;
  await page.waitForFunction(entered, undefined, { timeout: 60_000 }).catch((cause) => {
    throw new Error(`The game never began. The last that it said:\n${told.slice(-8).join('\n')}`, { cause });
  });
  page.off('console', listen);
}
