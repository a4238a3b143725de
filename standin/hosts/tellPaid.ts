import { page } from '../../src/boot/HostPage.ts';

/** A host's own server tells the game's that an order was paid. */
export async function tellPaid(order: string, isPaid: boolean) {
  if (isPaid) await fetch(`${page._gameCfg_?.accURL ?? ''}/paid`, { method: 'POST', body: JSON.stringify({ order }) }).catch(() => {});
}
