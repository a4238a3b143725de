/*
 * Turns the number of a kind of buff into objects. One table pairs each buff class with the class
 * of its group, and both functions read it, so a buff and its group are always chosen by the same
 * number. The table is a Record over `BuffType`: a kind added there without an entry here doesn't
 * compile.
 */
import * as buffs from './Buff.ts';
import * as groups from './BuffGroup.ts';
import type { BuffObserver } from './BuffObserver.ts';
import { BuffType } from './BuffType.ts';

interface Kind {
  buff: new (observer: BuffObserver) => buffs.Buff;
  group: new () => groups.BuffGroup<any>;
}

/** Each kind of buff with the group that holds it. */
const kinds: Readonly<Record<BuffType, Kind>> = {
  [BuffType.ATTRIB]: { buff: buffs.AttribBuff, group: groups.AttribBuffGroup },
  [BuffType.VERTIGO]: { buff: buffs.VertigoBuff, group: groups.BuffGroup },
  [BuffType.INVINCIBLE]: { buff: buffs.InvincibleBuff, group: groups.InvincibleBuffGroup },
  [BuffType.DEPRESSED]: { buff: buffs.DepressedBuff, group: groups.DepressedBuffGroup },
  [BuffType.SHIELD]: { buff: buffs.ShieldBuff, group: groups.ShieldBuffGroup },
  [BuffType.POISONING]: { buff: buffs.PoisoningBuff, group: groups.PoisoningBuffGroup },
  [BuffType.FROZEN]: { buff: buffs.FrozenBuff, group: groups.BuffGroup },
  [BuffType.BURN]: { buff: buffs.BurnBuff, group: groups.BurnBuffGroup },
  [BuffType.SHIELD2]: { buff: buffs.Shield2Buff, group: groups.Shield2BuffGroup },
};

/** A buff of the observer's kind; none for a kind that doesn't exist. */
export function createBuff(observer: BuffObserver) {
  // A row may carry any number despite the cast: 999 finds no entry, and the result is undefined.
  const kind = kinds[observer.getBuffType() as BuffType];
  return kind && new kind.buff(observer);
}

/**
 * Takes only kinds that the table has: unlike `createBuff` it has no way out for others, and `new`
 * would throw.
 */
export function createBuffGroup(type: number) {
  return new kinds[type as BuffType].group();
}
