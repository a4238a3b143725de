import type { Page } from 'playwright-core';
import { serve } from '../../standin/serve.ts';
import { Browser, COARSE } from '../Browser.ts';
import type { Figure } from '../bench.ts';

/** The same battle so often: a frame's shortest time is its own, what it took longer was other work of this machine. */
const PLAYS = 3;
const FEW_WAVES = 20;
const MANY_WAVES = 80;
const MODULE = '/src/gallery/measureBattle.ts';
/** Kinds of nodes that are the browser's own. */
const FOREIGN = ['code', 'native'];

/** Nodes are runs of numbers in one list; a type is a number of the first list of types. */
interface HeapSnapshot {
  snapshot: { meta: { node_fields: string[]; node_types: [string[]] } };
  nodes: number[];
}

/** A drawn battle of six against six, and what many waves leave behind. */
export async function* measure(): AsyncIterable<Figure> {
  const served = await serve();
  // only scripts are measured, and pixels cost time
  const browser = await Browser.start({ ...COARSE, restMs: 0 });
  const open = async () => {
    const { page } = await browser.open(`${served.url}/gallery.html`);
    await page.waitForFunction('globalThis.ready === true');
    return page;
  };
  try {
    const plays: number[][] = [];
    for (let i = 0; i < PLAYS; i++) {
      const full = await open();
      plays.push(await full.evaluate<number[]>(`import('${MODULE}').then((m) => m.battleFrames())`));
      await full.close();
    }
    const frames = plays[0].map((_, frame) => Math.min(...plays.map((times) => times[frame]))).sort((a, b) => a - b);
    const [median, slow] = [0.5, 0.95].map((share) => frames[Math.floor(frames.length * share)]);
    yield { name: 'script of a frame of a full battle, median', value: median, unit: 'ms' };
    yield { name: 'the same, 95th percentile', value: slow, unit: 'ms' };
    const page = await open();
    await page.evaluate(`import('${MODULE}').then((m) => m.startWaves()).then((play) => { globalThis.play = play; })`);
    yield { name: `data on the heap after ${FEW_WAVES} drawn waves`, value: await dataAfter(page, FEW_WAVES), unit: 'MB' };
    yield { name: `the same after ${MANY_WAVES}`, value: await dataAfter(page, MANY_WAVES), unit: 'MB' };
  } finally {
    await browser.close();
    await served.close();
  }
}

/** Without what is the browser's: its own objects, and machine code, of which it makes more as long as a page runs. */
async function dataAfter(page: Page, waves: number) {
  await page.evaluate(`play(${waves})`);
  const session = await page.context().newCDPSession(page);
  let text = '';
  session.on('HeapProfiler.addHeapSnapshotChunk', ({ chunk }) => (text += chunk));
  await session.send('HeapProfiler.takeHeapSnapshot');
  await session.detach();
  const { snapshot: { meta }, nodes } = JSON.parse(text) as HeapSnapshot;
  const [types] = meta.node_types;
  const [type, size] = [meta.node_fields.indexOf('type'), meta.node_fields.indexOf('self_size')];
  let bytes = 0;
  for (let i = 0; i < nodes.length; i += meta.node_fields.length) {
    if (!FOREIGN.includes(types[nodes[i + type]])) bytes += nodes[i + size];
  }
  return bytes / 2 ** 20;
}
