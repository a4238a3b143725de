import { allHere } from '../core/arrival.ts';
import { askedHere } from '../core/attention.ts';
import type { Feature } from '../core/Feature.ts';
import { brought } from '../core/features.ts';
import { BigNumUtils } from '../core/values/BigNumUtils.ts';
import { lastTapped } from '../engine/display/taps.ts';
import { onReset } from '../engine/reset.ts';
import { ItemUtils } from '../ui/items/ItemUtils.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { caughtUp } from './catchUp.ts';
import * as firstFeatures from './firstFeatures.ts';

const Text = { done: 9104, mayBeUndone: 9103, notOrdered: 346 } as const;
/** An order that is to be paid with money: without its reply no payment has opened. */
const ORDER = 2093;

type Owners = typeof brought.owns;

interface Owned {
  owners: Owners;
  items: ReadonlyMap<number, string>;
}

/** What the player had at the oldest tap whose reply got lost. */
let before: (Owned & { isHere: () => boolean }) | undefined;

/** What players have asked for by such taps since then. While they shoot, the battle asks by itself. */
const lost = new Set<number>();

/** Remembers what the player has. They are told what has become of it, when the answer is called and the data are back. */
export function rememberOwned(opcode: number): () => void {
  // features that still load would tell too little
  const owned = ownedBy(allHere() ? Object.values<Feature>(firstFeatures).flatMap(({ owns }) => owns ?? []) : brought.owns);
  const now = { ...owned, isHere: askedHere() };
  const isWish = !lastTapped().some(({ taps }) => taps === 'shot');
  return () => {
    if (isWish) lost.add(opcode);
    if (before) return;
    before = now;
    void caughtUp().then(tellGains);
  };
}

/** Gains in their window, or by lines where players have gone on to. What was paid for otherwise was done; else perhaps nothing was. */
function tellGains() {
  const { owners, items, isHere } = before!;
  before = undefined;
  const owned = ownedBy(owners).items;
  const gains = moreIn(owned, items);
  if (lost.has(ORDER)) ToastUtils.show(Text.notOrdered);
  else if (lost.size && !gains.length) ToastUtils.show(moreIn(items, owned).length ? Text.done : Text.mayBeUndone);
  lost.clear();
  if (isHere()) ItemUtils.showAward(gains);
  else ItemUtils.showItems(gains);
}

const moreIn = (items: Owned['items'], others: Owned['items']) => [...items].flatMap(([k, count]) => {
  const v = BigNumUtils.minus(count, others.get(k) ?? '0');
  return BigNumUtils.isGreaterThan(v, '0') ? [{ k, v }] : [];
});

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
  lost.clear();
});
