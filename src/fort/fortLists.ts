import { LegionJob } from '../legion/LegionDefine.ts';
import type { FortFriend } from './FortRecords.ts';

/** A row of the lists of forts that can be visited. */
export interface FortFriendRow {
  /** The player's, by which the row keeps its place. */
  id: number;
  vo: FortFriend;
  /** `FortBossOwnerKind` */
  type: number;
  /** Can be pinned to the top, and is at this place there; -1: isn't. */
  isShowTop?: boolean;
  topIndex?: number;
  /** The last one of a list. */
  isRear?: boolean;
}

const HOUR = 3_600_000;

/** Rising by each of the values in turn; what is true comes before what isn't. */
type Order = (row: FortFriendRow) => (number | boolean)[];

const valueOf = (value: number | boolean) => (typeof value === 'boolean' ? Number(!value) : value);

function ordered(rows: FortFriendRow[], order: Order): FortFriendRow[] {
  const keys = new Map(rows.map((row) => [row, order(row).map(valueOf)]));
  return rows.toSorted((a, b) => {
    const [first, second] = [keys.get(a)!, keys.get(b)!];
    const place = first.findIndex((value, index) => value !== second[index]);
    return place < 0 ? 0 : first[place] - second[place];
  });
}

const isOnline = ({ lo = 0 }: FortFriend) => lo <= 0;

/** Pinned ones in their order, then those with a boss; whose pool was helped comes before whose wasn't. */
export const sortFriends = (rows: FortFriendRow[]): FortFriendRow[] => ordered(rows, ({ vo, topIndex = -1 }) => [
  topIndex >= 0, topIndex, Boolean(vo.bcd), !vo.ps, isOnline(vo), isOnline(vo) ? 0 : Math.floor(vo.lo! / HOUR), -Number(vo.s),
]);

const RANKS: readonly (number | undefined)[] = [LegionJob.LEADER, LegionJob.DEPUTY_LEADER];
const rankOf = ({ job }: FortFriend) => (RANKS.includes(job) ? RANKS.indexOf(job) : RANKS.length);

/** Those with a boss, then those whose pool waits for help; among equals who leads the legion. */
export const sortMembers = (rows: FortFriendRow[]): FortFriendRow[] => ordered(rows, ({ vo }) => [
  Boolean(vo.bcd), Boolean(vo.ps), isOnline(vo), rankOf(vo), -Number(vo.s), vo.aid,
]);
