import { table } from '../../tables.ts';
import { amountOf } from '../bag.ts';

/** For pieces of flags that never run out. */
export const FOR_EVER = -1;
/** What a piece is given for. */
const Target = { power: 101, contribution: 102, victories: 103 } as const;
const PARTS = [1, 2, 3];

/** The pieces that a legion of this power has earned for ever, with all that its members have contributed and the wars that it has won. */
export function earnedFlags(power: number, contribution: number, victories = 0): number[] {
  const reached: Record<number, number> = { [Target.power]: power, [Target.contribution]: contribution, [Target.victories]: victories };
  return Object.values(table('legion_flag')).filter(({ target }) => {
    const { k, v } = amountOf(target);
    return reached[k] >= Number(v);
  }).map(({ id }) => id);
}

/** One of its pieces for each part; which one depends on the number. */
export function wornFlags(owned: Readonly<Record<number, number>>, number: number): Record<number, number> {
  return Object.fromEntries(PARTS.map((part) => {
    const pieces = Object.keys(owned).map(Number).filter((id) => table('legion_flag')[id].position === part);
    return [part, pieces[(number * 7 + part * 3) % pieces.length]];
  }));
}
