import type { Point } from '../../engine/display/space.ts';

interface Stand extends Point {
  /** So far beside it hangs its name: away from the heads of those who stand below. */
  aside: number;
}

/** Where those on the ladder stand, in the picture of the arena: the first on top, two below, then three and two in turn. */
const STANDS: readonly Stand[] = [
  { x: 360, y: 467, aside: 0 }, { x: 220, y: 697, aside: 10 }, { x: 500, y: 697, aside: -12 },
  { x: 108, y: 916, aside: -9 }, { x: 360, y: 920, aside: 0 }, { x: 612, y: 916, aside: 7 },
  { x: 220, y: 1146, aside: 10 }, { x: 500, y: 1146, aside: -12 },
];
/** The ground goes on in the same way below the picture's last stands. */
const TURN = { places: 5, height: 450 };
const FIRST_OF_TURN = 3;

export function standOf(index: number): Stand {
  if (index < STANDS.length) return STANDS[index];
  const turns = Math.floor((index - FIRST_OF_TURN) / TURN.places);
  const stand = STANDS[index - turns * TURN.places];
  return { ...stand, y: stand.y + turns * TURN.height };
}

/** From one row of the list to the next; the first one begins so far down. */
export const ROW = { pitch: 146, overlap: 129, top: 120 };
