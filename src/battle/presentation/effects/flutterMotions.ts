/** How a text comes and goes. Words use those from 3 on: the column `fontposition` of "skill_effecttype". */
export const FlutterKind = {
  DAMAGE: 1, CRIT: 2, WORD: 3, BLOCKED: 4, HEALING: 5, WORD_UP: 6, WORD_DOWN: 7, WORD_FALL: 8, CUT_IN: 9,
} as const;

/** Heights are counted from where the text began. */
export interface Look {
  scale: number;
  alpha: number;
  dy: number;
}
type Motion = readonly [start: Partial<Look>, ...steps: readonly [Partial<Look>, number][]];
type Steps = readonly (readonly [look: Look, ms: number])[];

const HIT: Motion = [
  { scale: 0.65 }, [{ scale: 2 }, 50], [{ scale: 1 }, 100], [{}, 100], [{ dy: -58 }, 300], [{ alpha: 0, dy: -100 }, 200],
];
const POP: Motion = [{ alpha: 0.25, scale: 0.32 }, [{ alpha: 1, scale: 1.15 }, 150], [{ scale: 1 }, 100], [{}, 350]];
const MOTIONS: Readonly<Record<number, Motion>> = {
  [FlutterKind.DAMAGE]: HIT,
  [FlutterKind.CRIT]: HIT,
  [FlutterKind.WORD]: [{ scale: 1.8 }, [{ scale: 0.9 }, 100], [{ scale: 1 }, 100], [{}, 450], [{ alpha: 0 }, 300]],
  [FlutterKind.BLOCKED]: [
    { scale: 1.8 }, [{ scale: 0.9 }, 100], [{ scale: 1 }, 100], [{ dy: -15 }, 450], [{ alpha: 0, dy: -31 }, 300],
  ],
  [FlutterKind.HEALING]: [
    { alpha: 0.25, scale: 0.32 }, [{ alpha: 1, scale: 1.2 }, 150], [{ scale: 1 }, 100], [{}, 200], [{ alpha: 0 }, 350],
  ],
  [FlutterKind.WORD_UP]: [...POP, [{ dy: -6 }, 200], [{ alpha: 0, dy: -21 }, 300]],
  [FlutterKind.WORD_DOWN]: [...POP, [{ dy: 6 }, 200], [{ alpha: 0, dy: 21 }, 300]],
  [FlutterKind.WORD_FALL]: [{ scale: 0.7, dy: -8 }, [{ dy: 0 }, 100], [{}, 650], [{ dy: -25 }, 200], [{ dy: 49 }, 300]],
};

/** The looks that texts pass through, by kind, and how long each takes to come. */
export const flutterSteps: ReadonlyMap<number, Steps> = new Map(Object.entries(MOTIONS).map(([kind, [start, ...steps]]) => {
  let look: Look = { scale: 1, alpha: 1, dy: 0 };
  return [Number(kind), ([[start, 0], ...steps] as const).map(([change, ms]) => [(look = { ...look, ...change }), ms] as const)];
}));
