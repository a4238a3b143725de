/** How far a reward is. */
export const RewardState = {
  /** Its condition isn't met. */
  NOTATTAIN: 0,
  /** It can be claimed. */
  NOTGET: 1,
  HASGET: 2,
  /** None is left. */
  NOGOODS: 3,
  /** Its condition is met, but something must be bought first. */
  NOTOURS: 4,
} as const;

const PLACES: Readonly<Record<number, number>> = { [RewardState.NOTGET]: 1, [RewardState.NOTATTAIN]: 2, [RewardState.NOTOURS]: 2 };
const LAST = 3;

/** Where a row of some state stands in its list. */
export const claimPlace = (state: number): number => PLACES[state] ?? LAST;

/** What can be claimed comes first, what is done with last; all else keeps its order. */
export const inOrder = <Row extends { state: number }>(rows: readonly Row[]): Row[] =>
  rows.toSorted((a, b) => claimPlace(a.state) - claimPlace(b.state));
