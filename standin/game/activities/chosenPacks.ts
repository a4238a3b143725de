import { PackKind } from '../../../src/activities/chosenPacks/PackKind.ts';
import { type Changed, mustRun } from '../activities.ts';
import { type Amount, amountOf, grant, pay } from '../bag.ts';
import { refuse, type Role } from '../game.ts';
import { eventPacks } from './parts.ts';

const NOT_POSSIBLE = 1001;

/** A pack of which the player chooses a part: one thing for each box. */
export interface StockedPack {
  id: number;
  kind: (typeof PackKind)[keyof typeof PackKind];
  name: string;
  fixed: Amount[];
  boxes: Amount[][];
  limit: number;
  /** An item and its count, or a product. */
  cost?: string | number;
}

/** How often each pack was had, and what lies in its boxes: those are numbered from 1, their things from 0. */
export interface PacksHad {
  had: Record<number, number>;
  chosen: Record<number, Record<number, number>>;
}

/** Sells such packs. `told` makes of how often they were had what the client's record calls it. */
export function chosenPacks<Id extends number>(
  activity: Id, packs: readonly StockedPack[], state: (role: Role) => PacksHad, told: (had: Record<number, number>) => Changed<Id>,
) {
  const find = (id: number) => packs.find((pack) => pack.id === id) ?? refuse(NOT_POSSIBLE);
  const thingsIn = (role: Role, { id, boxes }: StockedPack) => boxes.map((things, i) => things[state(role).chosen[id]?.[i + 1] ?? -1]);
  const isFilled = (role: Role, pack: StockedPack) => thingsIn(role, pack).every(Boolean);

  eventPacks(activity, packs.filter(({ kind }) => kind === PackKind.money).map((pack) => ({
    id: pack.id, pid: Number(pack.cost), limit: pack.limit, awards: (role) => [...pack.fixed, ...thingsIn(role, pack)],
    isOnSale: (role) => isFilled(role, pack),
  })), (role) => state(role).had, told);

  return {
    /** What is free or costs an item. */
    take(role: Role, id: number): Amount[] {
      mustRun(role, activity);
      const pack = find(id);
      const { had } = state(role);
      if (pack.kind === PackKind.money || (had[id] ?? 0) >= pack.limit || !isFilled(role, pack)) refuse(NOT_POSSIBLE);
      if (pack.cost) pay(role, [amountOf(String(pack.cost))]);
      had[id] = (had[id] ?? 0) + 1;
      return grant(role, [...pack.fixed, ...thingsIn(role, pack)]);
    },
    choose(role: Role, id: number, box: number, place: number) {
      mustRun(role, activity);
      if (!find(id).boxes[box - 1]?.[place]) refuse(NOT_POSSIBLE);
      const { chosen } = state(role);
      chosen[id] = { ...chosen[id], [box]: place };
    },
  };
}
