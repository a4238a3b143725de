export const RankConst = {
  /** Where the first three of a ranking stand. */
  threeTopPos: [
    { x: 288, y: 147 },
    { x: 86, y: 159 },
    { x: 489, y: 159 },
  ],
} as const;
