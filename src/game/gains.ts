import { brought } from '../core/features.ts';
import { BigNumUtils } from '../core/values/BigNumUtils.ts';
import { onReset } from '../engine/reset.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import { caughtUp } from './catchUp.ts';

type Owned = ReadonlyMap<number, string>;

/** What the player had at the oldest tap whose reply got lost. */
let before: Owned | undefined;

/** Remembers what the player has. They are told what has come in since, when the answer is called and the data are back. */
export function rememberOwned(): () => void {
  const now = owned();
  return () => {
    if (before) return;
    before = now;
    void caughtUp().then(tellGains);
  };
}

function tellGains() {
  const since = before!;
  before = undefined;
  ItemUtils.showAward([...owned()].flatMap(([k, count]) => {
    const v = BigNumUtils.minus(count, since.get(k) ?? '0');
    return BigNumUtils.isGreaterThan(v, '0') ? [{ k, v }] : [];
  }));
}

/** By item: pieces of equipment and heroes, too. */
function owned(): Owned {
  const all = new Map<number, string>();
  for (const owns of brought.owns) {
    for (const [id, count] of owns()) all.set(id, BigNumUtils.plus(all.get(id) ?? '0', count));
  }
  return all;
}

onReset(() => {
  before = undefined;
});
