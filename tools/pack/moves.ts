/** How the machines of the battlefield move. All face left. */

/** Changes against the resting pose: [ms, value]. Scales are factors. */
type Keys = [number, number][];
export interface Move {
  ms: number;
  bones: Record<string, Partial<Record<'x' | 'y' | 'rotation' | 'scaleX' | 'scaleY', Keys>>>;
  /** When the flash and the glow show. */
  flash?: [number, number];
  glow?: [number, number];
  /** Which of their pictures slots show, and when. */
  shown?: Record<string, Keys>;
  /** From when on the figure fades. */
  fades?: number;
}

type Tracks = Move['bones'][string];
/** A move of the whole figure. */
function whole(ms: number, body: Tracks, more: Partial<Move> = {}): Move {
  return { ms, bones: { body }, ...more };
}

/** A leap of joy: it gathers, flies in an arc and lands with its whole weight. */
const leap = (ms: number, high: number, more: Tracks = {}) => whole(ms, {
  y: [[0, 0], [100, 0], [170, -high * 0.6], [240, -high * 0.92], [290, -high], [340, -high * 0.92], [410, -high * 0.6], [480, 0], [ms, 0]],
  scaleY: [[0, 1], [100, 0.91], [170, 1.06], [410, 1.03], [480, 1], [540, 0.9], [660, 1.02], [ms, 1]],
  ...more,
});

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
  vict: leap(900, 42, { rotation: [[0, 0], [100, -2], [240, 9], [410, 3], [480, 0], [900, 0]] }),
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
  vict: leap(800, 62),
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

/** What hovers over its shadow. */
const FLIGHT: Record<string, Move> = {
  vict: whole(1000, { y: [[0, 0], [250, -34], [500, 0], [750, -34], [1000, 0]], rotation: [[0, 0], [250, 13], [500, 0], [750, -13], [1000, 0]] }),
  idle: whole(1400, { y: [[0, 0], [700, -10], [1400, 0]], rotation: [[0, -1], [700, 1], [1400, -1]] }),
  walk: whole(700, { y: [[0, 0], [350, -6], [700, 0]], rotation: [[0, -9], [700, -9]] }),
};

/** Shoots with the arm turned so far: at who stands beside, above or below on a map. */
const shooting = (turned: number): Move => ({
  ms: 200,
  bones: {
    arm: { rotation: [[0, turned], [60, turned + 5], [200, turned]] }, top: { rotation: [[0, 0], [60, 3], [200, 0]] },
  },
  flash: [20, 120],
});

/** The commander's arm rises, shoots as often as asked, and sinks. */
const ARM: Record<string, Move> = {
  atkstart: { ms: 140, bones: { arm: { rotation: [[0, 0], [140, 6]] } } },
  atksus: shooting(6),
  atkup: shooting(58),
  atkdown: shooting(-46),
  atkend: { ms: 140, bones: { arm: { rotation: [[0, 6], [140, 0]] } } },
};

const RECOIL = 13;
/** What single parts add to a move: the barrel springs back, fists strike. */
const PARTS: Record<string, Record<string, Tracks>> = {
  barrel: {
    atk: { x: [[0, 0], [190, 0], [225, RECOIL], [460, 0]] },
    skill: { x: [[0, 0], [500, 0], [540, RECOIL], [800, 0]] },
    atksus: { x: [[0, 0], [30, 0], [55, RECOIL * 0.7], [190, 0]] },
  },
  fist: { atk: { x: [[0, 0], [130, 16], [220, -34], [330, -6], [600, 0]], rotation: [[0, 0], [130, -12], [220, 14], [600, 0]] } },
  fist2: { skill: { x: [[0, 0], [350, 14], [520, -36], [900, 0]], rotation: [[0, 0], [350, -12], [520, 14], [900, 0]] } },
};
const ROTOR_MS = 50;
/** Seen from the side, a turning rotor is now before its mast, now behind it. */
function turning(ms: number): Tracks {
  const turns = Math.max(1, Math.floor(ms / ROTOR_MS / 2)) * 2;
  const keys = Array.from({ length: turns }, (_, turn): Keys => {
    const side = turn % 2 ? -1 : 1;
    return [[(turn * ms) / turns, side], [((turn + 1) * ms) / turns - 1, side]];
  });
  return { scaleX: keys.flat() };
}

/** The slot over a part that shows its wheels or tracks when they have turned. */
export const wheelsOf = (part: string) => `${part}+`;
/** After the resting picture and two more they look as at first. */
const TURNS = [-1, 0, 1];
const WHEEL_MS = 40;
function rolling(parts: readonly string[], ms: number): Move['shown'] {
  const count = Math.round(ms / WHEEL_MS / TURNS.length) * TURNS.length;
  const keys = Array.from({ length: count }, (_, i): [number, number] => [(i * ms) / count, TURNS[i % TURNS.length]]);
  return Object.fromEntries(parts.map((part) => [wheelsOf(part), keys]));
}

/** The moves of a machine with these parts, some of which roll on wheels or tracks. */
export function movesOf(parts: ReadonlySet<string>, flies: boolean, rolls: readonly string[]): Record<string, Move> {
  const moves = {
    ...SHARED,
    ...(flies ? FLIGHT : TOP),
    ...(parts.has('left') && { ...(!rolls.length && LEGS), atk: SHARED.atk }),
    ...(parts.has('arm') && ARM),
  };
  return Object.fromEntries(Object.entries(moves).map(([name, move]) => {
    const bones = { ...move.bones };
    for (const [part, additions] of Object.entries(PARTS)) {
      if (parts.has(part) && additions[name]) bones[part] = additions[name];
    }
    if (parts.has('rotor')) bones.rotor = turning(move.ms);
    return [name, { ...move, bones, ...(name === 'walk' && { shown: rolling(rolls, move.ms) }) }];
  }));
}
