import type { ConsoleMessage, Page } from 'playwright-core';

/**
 * Opens the client as a new player, who agrees to everything and comes into the first scene: the page
 * marks that moment.
 */
export async function enterGame(page: Page, url: string, player = `p${Date.now().toString(36)}`) {
  await page.addInitScript(() => localStorage.setItem('checkBool', 'true'));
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
