const LARGER = [1, 1.6, 1.35, 1.2];

/** Few gains are larger, so that they fill their window. */
export const gainScale = (count: number): number => LARGER[count] ?? 1;
