import { gunzip } from '../engine/resources/codecs.ts';
import { resources } from '../engine/resources/resources.ts';
import { parse } from '../core/tables/parseTables.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { newUser } from '../core/user.ts';
import { provideFeatures } from '../core/features.ts';
import * as features from '../game/features.ts';
import { startKit } from './kit.ts';

let isRead = false;

/** What pages with items need besides the kit: the game's tables, and a player who owns things. */
export async function startGameData(owned: Record<number, string> = {}) {
  await startKit();
  provideFeatures(features);
  const user = newUser();
  // another page in the same document may have done so
  if (!isRead) {
    const bundle = await resources.load('config_bz');
    TableReader.setData(parse(JSON.parse(new TextDecoder().decode(gunzip(bundle)))));
    isRead = true;
  }
  const counts = Object.entries(owned).map(([id, c]) => ({ id: Number(id), c }));
  user.bag.loadFromServer(counts.filter(({ id }) => id > 100));
  user.resource.onBagUpdatePush(counts.filter(({ id }) => id <= 100));
  return user;
}
