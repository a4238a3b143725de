import { page } from '../boot/HostPage.ts';
import { allHere, featuresAreHere } from '../core/arrival.ts';
import { provideFeatures } from '../core/features.ts';
import { GameSystemOpen } from '../core/gates/GameSystemOpen.ts';
import { loadMeanwhile } from '../core/loads.ts';
import { type Config, TableReader } from '../core/tables/TableReader.ts';
import { unpackTables } from '../core/tables/unpackTables.ts';
import { user } from '../core/user.ts';
import { after } from '../engine/loop.ts';
import { onReset } from '../engine/reset.ts';
import { resources } from '../engine/resources/resources.ts';
import { loadSkins } from '../engine/skins/loadSkins.ts';
import { makeUp } from './catchUp.ts';
import { otherSkinsFile } from './firstFiles.ts';
import { session } from './login/session.ts';
import { initRoute } from './routes.ts';

const FIRST_PAUSE_MS = 1000;
const LONGEST_PAUSE_MS = 16_000;

let isUnderWay = false;

type Features = typeof import('./features.ts');

/**
 * Brings what the first scene did without: the code of all other features, their tables and skins, and then their data.
 * Without a line it tries again, as long as the player is in the game, who soon reads it.
 */
export async function bringOthers(pause = FIRST_PAUSE_MS): Promise<void> {
  if (isUnderWay || !allHere()) return;
  isUnderWay = true;
  try {
    const [features, bundle] = await Promise.all([import('./features.ts'), resources.load('others_bz'), loadSkins(otherSkinsFile())]);
    if (!bundle) throw new Error('no tables');
    const tables = unpackTables('others_bz');
    if (pause > FIRST_PAUSE_MS) page.offerRestart?.('');
    // the battle that has begun gets its frame in between
    await new Promise<void>((next) => void after(0, next));
    // who left the game gets them with their next scene
    if (session.hasScene) await start(features, tables);
  } catch (error) {
    console.error('features:', error);
    // whoever taps what can't come reads why
    if (pause > FIRST_PAUSE_MS) page.offerRestart?.();
    after(pause, () => void (session.hasScene && bringOthers(Math.min(2 * pause, LONGEST_PAUSE_MS))));
  } finally {
    isUnderWay = false;
  }
}

async function start(features: Features, tables: Config) {
  const { stores, routes, readTables, atLogin } = provideFeatures(features);
  TableReader.addData(tables, readTables);
  initRoute(routes);
  user.addStores(stores);
  GameSystemOpen.resume();
  await loadMeanwhile(atLogin.flatMap((stores) => stores()));
  await user.loadActivityInfo();
  featuresAreHere();
  void makeUp();
}

onReset(() => {
  isUnderWay = false;
});
