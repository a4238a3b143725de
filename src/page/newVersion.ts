import { page } from '../boot/HostPage.ts';
import type { MergeVersionManager } from '../boot/MergeVersionManager.ts';
import { host } from '../engine/host.ts';
import { now } from '../engine/loop.ts';
import { resources } from '../engine/resources/resources.ts';

/** As long as all files come, the server is asked this often at most. */
const PAUSE_MS = 60_000;
let askedAt = now();

/** What this page says of its scripts: which one begins, and the list of all, whose names change with what they hold. */
const scripts = [...document.querySelectorAll('script[type=module][src], script[type=importmap]')]
  .map((script) => script.getAttribute('src') ?? script.textContent);

async function hasOtherScripts(): Promise<boolean> {
  const reply = await fetch(location.href, { cache: 'no-cache' });
  const text = await reply.text();
  return reply.ok && !scripts.every((src) => text.includes(src));
}

/** Whoever has an old version open is told: scripts of windows that they haven't seen yet may be gone, pictures may be others. */
async function look() {
  if (host.isOutdated) return;
  askedAt = now();
  const versions = resources.versions as MergeVersionManager | undefined;
  const signs = await Promise.allSettled([hasOtherScripts(), versions?.hasOtherFiles()]);
  if (!signs.some((sign) => sign.status === 'fulfilled' && sign.value)) return;
  host.isOutdated = true;
  page.offerRestart?.('游戏有新版本，点击这里更新');
}

export function watchVersion() {
  // The build's own word for a script that doesn't come. Who wants it tries again, but half a one stays in its document.
  addEventListener('vite:preloadError', ({ payload }) => {
    void page.mendScripts?.();
    if (payload instanceof SyntaxError) page.offerRestart?.();
    void look();
  });
  host.fileAsked = (isThere) => {
    if (!isThere || now() - askedAt > PAUSE_MS) void look();
  };
}
