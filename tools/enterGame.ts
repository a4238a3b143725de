import type { ConsoleMessage, Page } from 'playwright-core';

/** What the client tells its host when the first scene shows. */
const REPORT = '角色上报';

/** Opens the client as a new player, who agrees to everything and comes into the first scene. */
export async function enterGame(page: Page, url: string, player = `p${Date.now().toString(36)}`) {
  await page.addInitScript(() => localStorage.setItem('checkBool', 'true'));
  const entered = page.waitForEvent('console', {
    async predicate(message) {
      if (!message.text().startsWith(REPORT)) return false;
      const report = await message.args()[1].jsonValue();
      return report.updateType === 'enterGame';
    },
    timeout: 60_000,
  });
  const told: string[] = [];
  const listen = (message: ConsoleMessage) => void told.push(message.text());
  page.on('console', listen);
  await page.goto(`${url}/?player=${player}`);
  await entered.catch((cause) => {
    throw new Error(`The game never began. The last that it said:\n${told.slice(-8).join('\n')}`, { cause });
  });
  page.off('console', listen);
}
