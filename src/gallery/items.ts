import { resources } from '../engine/resources/resources.ts';
import { unpackTables } from '../core/tables/unpackTables.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { newUser } from '../core/user.ts';
import { provideFeatures } from '../core/features.ts';
import * as features from '../game/features.ts';
import * as firstFeatures from '../game/firstFeatures.ts';
import { startKit } from './kit.ts';

let isRead = false;

/** What pages with items need besides the kit: the game's tables, and a player who owns things. */
export async function startGameData(owned: Record<number, string> = {}) {
  await startKit();
  provideFeatures({ ...firstFeatures, ...features });
  const user = newUser();
  // another page in the same document may have done so
  if (!isRead) {
    await Promise.all(['config_bz', 'others_bz'].map((key) => resources.load(key)));
    TableReader.setData({ ...unpackTables('config_bz'), ...unpackTables('others_bz') });
    isRead = true;
  }
  const counts = Object.entries(owned).map(([id, c]) => ({ id: Number(id), c }));
  user.bag.loadFromServer(counts.filter(({ id }) => id > 100));
  user.resource.onBagUpdatePush(counts.filter(({ id }) => id <= 100));
  return user;
}
