import { allHere } from '../core/arrival.ts';
import { askedHere } from '../core/attention.ts';
import type { Feature } from '../core/Feature.ts';
import { brought } from '../core/features.ts';
import { BigNumUtils } from '../core/values/BigNumUtils.ts';
import { onReset } from '../engine/reset.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import { caughtUp } from './catchUp.ts';
import * as firstFeatures from './firstFeatures.ts';

type Owners = typeof brought.owns;

interface Owned {
  owners: Owners;
  items: ReadonlyMap<number, string>;
}

/** What the player had at the oldest tap whose reply got lost. */
let before: (Owned & { isHere: () => boolean }) | undefined;

/** Remembers what the player has. They are told what has come in since, when the answer is called and the data are back. */
export function rememberOwned(): () => void {
  // features that still load would tell too little
  const owned = ownedBy(allHere() ? Object.values<Feature>(firstFeatures).flatMap(({ owns }) => owns ?? []) : brought.owns);
  const now = { ...owned, isHere: askedHere() };
  return () => {
    if (before) return;
    before = now;
    void caughtUp().then(tellGains);
  };
}

/** In their window, or by lines where players have gone on to. */
function tellGains() {
  const { owners, items, isHere } = before!;
  before = undefined;
  const gains = [...ownedBy(owners).items].flatMap(([k, count]) => {
    const v = BigNumUtils.minus(count, items.get(k) ?? '0');
    return BigNumUtils.isGreaterThan(v, '0') ? [{ k, v }] : [];
  });
  if (isHere()) ItemUtils.showAward(gains);
  else ItemUtils.showItems(gains);
}

/** By item: pieces of equipment and heroes, too. */
function ownedBy(owners: Owners): Owned {
  const items = new Map<number, string>();
  for (const owns of owners) {
    for (const [id, count] of owns()) items.set(id, BigNumUtils.plus(items.get(id) ?? '0', count));
  }
  return { owners, items };
}

onReset(() => {
  before = undefined;
});
