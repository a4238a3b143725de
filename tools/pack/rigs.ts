/**
 * How the figures of the battlefield come apart and move. All figures face left and stand on (0, 0).
 * Places are shares of the figure's box, seen facing right as the icons do; they are mirrored with it.
 */

export interface Part {
  name: string;
  /** Left, top, right, bottom. */
  area: [number, number, number, number];
  /** The point that it turns about. */
  joint: [number, number];
}
export interface Rig {
  /** Drawn in this order. */
  parts: Part[];
  /** Where shots leave it. */
  muzzle: [number, number];
  /** Height above the ground in shares of its size. */
  height: number;
  moves: Record<string, Move>;
}

/** Changes against the resting pose: [ms, value]. Scales are factors. */
type Keys = [number, number][];
export interface Move {
  ms: number;
  bones: Record<string, Partial<Record<'x' | 'y' | 'rotation' | 'scaleX' | 'scaleY', Keys>>>;
  /** When the flash and the glow show. */
  flash?: [number, number];
  glow?: [number, number];
  /** From when on the figure fades. */
  fades?: number;
}

type Tracks = Move['bones'][string];
/** A move of the whole figure. */
function whole(ms: number, body: Tracks, more: Partial<Move> = {}): Move {
  return { ms, bones: { body }, ...more };
}

/** What every figure can do. "body" carries all parts. */
const SHARED: Record<string, Move> = {
  idle: whole(1600, { scaleY: [[0, 1], [800, 1.025], [1600, 1]] }),
  idle2: whole(2400, { rotation: [[0, 0], [600, -2], [1800, 2], [2400, 0]] }),
  walk: whole(480, {
    y: [[0, 0], [120, -4], [240, 0], [360, -4], [480, 0]],
    rotation: [[0, -2], [240, 1], [480, -2]],
  }),
  atk: whole(
    600,
    {
      x: [[0, 0], [140, 10], [220, -16], [300, 9], [600, 0]],
      rotation: [[0, 0], [140, 3], [220, -4], [300, 2], [600, 0]],
    },
    { flash: [200, 330] },
  ),
  skill: whole(
    900,
    {
      x: [[0, 0], [350, 12], [520, -22], [700, 6], [900, 0]],
      y: [[0, 0], [350, -16], [520, 0], [900, 0]],
      scaleX: [[0, 1], [350, 1.1], [520, 1.06], [900, 1]],
      scaleY: [[0, 1], [350, 1.1], [520, 1.02], [900, 1]],
    },
    { flash: [500, 720], glow: [60, 620] },
  ),
  hurt: whole(320, { x: [[0, 0], [60, 12], [160, -3], [320, 0]], rotation: [[0, 0], [60, 7], [320, 0]] }),
  die: whole(500, { rotation: [[0, 0], [350, 38], [500, 42]], y: [[0, 0], [500, 8]] }, { fades: 250 }),
  vict: whole(900, { y: [[0, 0], [200, -24], [400, 0], [600, -24], [800, 0], [900, 0]] }),
  jump: whole(500, { y: [[0, 0], [200, -70], [300, -70], [500, 0]], rotation: [[0, 0], [200, -8], [500, 0]] }),
  atkstart: whole(140, { rotation: [[0, 0], [140, -3]] }),
  atksus: whole(
    200,
    { x: [[0, 0], [60, 7], [200, 0]], rotation: [[0, -3], [60, 1], [200, -3]] },
    { flash: [20, 120] },
  ),
  atkend: whole(140, { rotation: [[0, -3], [140, 0]] }),
};

const LEGS: Record<string, Move> = {
  walk: {
    ms: 640,
    bones: {
      body: { y: [[0, 0], [160, -5], [320, 0], [480, -5], [640, 0]], rotation: [[0, -3], [640, -3]] },
      left: { rotation: [[0, 16], [320, -16], [640, 16]] },
      right: { rotation: [[0, -16], [320, 16], [640, -16]] },
    },
  },
  jump: {
    ms: 500,
    bones: {
      ...SHARED.jump.bones,
      left: { rotation: [[0, 0], [200, 22], [500, 0]] },
      right: { rotation: [[0, 0], [200, -14], [500, 0]] },
    },
  },
};

/** Upper half turns a little against the lower one. */
const TOP: Record<string, Move> = {
  idle: {
    ms: 1600,
    bones: {
      top: { y: [[0, 0], [800, -2.5], [1600, 0]], rotation: [[0, 0], [400, 1], [1200, -1], [1600, 0]] },
    },
  },
  atk: {
    ms: 600,
    bones: {
      body: { x: [[0, 0], [140, -4], [220, 7], [600, 0]] },
      top: { x: [[0, 0], [180, -3], [230, 11], [600, 0]], rotation: [[0, 0], [180, -2], [230, 5], [600, 0]] },
    },
    flash: [190, 330],
  },
};

const OPEN = 0.03;
function legs(hip: number): Part[] {
  return [
    { name: 'left', area: [0, hip - OPEN, 0.5, 1], joint: [0.36, hip] },
    { name: 'right', area: [0.5, hip - OPEN, 1, 1], joint: [0.64, hip] },
    { name: 'top', area: [0, 0, 1, hip + OPEN], joint: [0.5, hip] },
  ];
}

function halves(waist: number): Part[] {
  return [
    { name: 'low', area: [0, waist - OPEN, 1, 1], joint: [0.5, 1] },
    { name: 'top', area: [0, 0, 1, waist + OPEN], joint: [0.45, waist] },
  ];
}

/** A figure on two legs; `cut` is the height of its hips, from the top. */
export function walker(cut = 0.58): Rig {
  return { parts: legs(cut), muzzle: [0.95, 0.38], height: 0, moves: { ...SHARED, ...TOP, ...LEGS, atk: SHARED.atk } };
}

/** A vehicle with a tower, or a gun on its mount. */
export function vehicle(cut = 0.45): Rig {
  return { parts: halves(cut), muzzle: [1, 0.2], height: 0, moves: { ...SHARED, ...TOP } };
}

/** What hovers over its shadow. */
export function flyer(): Rig {
  const hover = whole(1400, { y: [[0, 0], [700, -10], [1400, 0]], rotation: [[0, -1], [700, 1], [1400, -1]] });
  const fly = whole(700, { y: [[0, 0], [350, -6], [700, 0]], rotation: [[0, -9], [700, -9]] });
  const parts: Part[] = [{ name: 'top', area: [0, 0, 1, 1], joint: [0.5, 0.5] }];
  return { parts, muzzle: [0.9, 0.7], height: 0.45, moves: { ...SHARED, idle: hover, walk: fly } };
}

/** A figure in one piece. */
export function statue(): Rig {
  const parts: Part[] = [{ name: 'top', area: [0, 0, 1, 1], joint: [0.5, 1] }];
  return { parts, muzzle: [0.9, 0.4], height: 0, moves: SHARED };
}
