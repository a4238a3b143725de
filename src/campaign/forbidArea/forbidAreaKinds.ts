/** Tabs of the area's window. */
export const ForbidMainTab = { TARIN: 0, TASK: 1, SUPPLY: 2, EXCHANGE: 3 } as const;
/** Tabs of the line-up window. */
export const ForbidBattleTab = { BATTLE: 0, AMPLIFICA: 1, EMBATTLE: 2, INHERIT: 3 } as const;
export const ForbidRankTab = { RANK: 0, RANK_AWARD: 1 } as const;
/** Sides of an inheritance: who gives, and who receives. */
export const ForbidInheritRole = { PASSIVE: 1, DRIVE: 2 } as const;
/** What the whole server's progress brings: the boss, help against him, treasure. */
export const ForbidBossType = { FORBID_BOSS: 1, TENACIOUS_GUARD: 2, HEAVY_SWING: 3, FORBID_TREASURE: 4 } as const;
/** The two awards of a goal of the whole server. */
export const ForbidAwardType = { PERSON_AWARD: 1, FULL_SEVER: 2 } as const;

type Places = Readonly<Record<number, { x: number; y: number }>>;

const heroItemPos: Places = { 1: { x: 545, y: 330 }, 3: { x: 449, y: 330 }, 4: { x: 280, y: 330 }, 5: { x: 184, y: 330 }, 6: { x: 88, y: 330 } };
const heroItemPos2: Places = { 1: { x: 104, y: 45 }, 3: { x: 104, y: 175 }, 4: { x: 6, y: 10 }, 5: { x: 6, y: 110 }, 6: { x: 6, y: 210 } };
const ampPos: Places = { 1: { x: 120, y: -30 }, 2: { x: -30, y: 150 }, 3: { x: 280, y: 150 } };

export const ForbidConst = {
  /** Slots of the formation page, and of the page on which the fighters grow. */
  heroItemPos,
  heroItemPos2,
  ampPos,
  ampIdArr: [1, 2, 3],
  /** Seconds between two quiet looks at the server's progress. */
  fullSerCd: 300,
  /** Width of the strip of boss boxes, and half of a box. */
  bosGrpWd: 455,
  bosWdhalf: 37,
  /** Positions of the formation; the second takes nobody. */
  battlePos: [1, 3, 4, 5, 6],
} as const;
