import { runCommand } from '../../standin/game/commands.ts';
import { makeVeteran } from '../../standin/game/veteran.ts';
import { serve } from '../../standin/serve.ts';
import { Browser } from '../Browser.ts';
import type { Figure } from '../bench.ts';
import { enterGame } from '../enterGame.ts';

const PLAYER = 'veteran';
const SERVER = 16;
const PLAYED_MS = 10_000;
/** What a player feels are the slowest five of a hundred frames. */
const SLOWEST = 0.95;
/** Each map with what begins its event, its route, and the view that shows it. */
const MAPS = [
  { name: 'the legion war', command: ['/legionWar', '{"phase":"open","seconds":6000}'], route: 5801, view: 'LegionWarSceneView' },
  { name: 'the gunfight', command: ['/gunFight', '{"phase":"open","seconds":6000}'], route: 5901, view: 'GunFightSceneView' },
  { name: 'the world boss', command: ['/worldBoss', '{"state":"open","seconds":6000}'], route: 5701, view: 'SpaceTimeMainView' },
] as const;

/** What the script of a frame takes, without drawing, on the maps that many players share. A weak phone needs about four times as long. */
export async function measure(): Promise<Figure[]> {
  const figures: Figure[] = [];
  for (const { name, command: [path, body], route, view } of MAPS) {
    const served = await serve();
    const browser = await Browser.start();
    try {
      makeVeteran(served.world.role(`qv_${PLAYER}`, SERVER));
      const { page } = await browser.open('about:blank');
      await enterGame(page, served.url, PLAYER);
      runCommand(served.world, path, body);
      const inGame = (code: string) => `Promise.all(['core/views', 'core/route'].map((file) => import('/src/' + file + '.ts')))
        .then(([views, { route }]) => ${code})`;
      // the phase may be told only after the first try
      while (!await page.evaluate(inGame(`(views.viewOf('${view}') ?? void route(${route})) !== undefined`))) await page.waitForTimeout(2000);
      await page.waitForTimeout(3000);
      const times = await page.evaluate<number[]>(`import('/src/gallery/timeline.ts').then(async ({ holdTime }) => {
        const { frameSteps } = await import('/src/engine/animation/frameSteps.ts');
        const play = holdTime();
        await play(1000);
        // in software the graphics processor's work would count, too
        frameSteps.draw = () => {};
        const times = [];
        await play(${PLAYED_MS}, (spent) => times.push(spent));
        return times.sort((a, b) => a - b);
      })`);
      figures.push(
        { name: `script of a frame of ${name}`, value: times[Math.floor(times.length / 2)], unit: 'ms' },
        { name: '  one of the slowest five of a hundred', value: times[Math.floor(times.length * SLOWEST)], unit: 'ms' },
      );
    } finally {
      await browser.close();
      await served.close();
    }
  }
  return figures;
}
