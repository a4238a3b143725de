import type { Point } from '../../engine/display/space.ts';

/** Where those on the ladder stand, in the picture of the arena: the first on top, two below, then three and two in turn. */
const STANDS: readonly Point[] = [
  { x: 360, y: 467 }, { x: 220, y: 697 }, { x: 500, y: 697 },
  { x: 108, y: 916 }, { x: 360, y: 920 }, { x: 612, y: 916 },
  { x: 220, y: 1146 }, { x: 500, y: 1146 },
];
/** The ground goes on in the same way below the picture's last stands. */
const TURN = { places: 5, height: 450 };
const FIRST_OF_TURN = 3;

export function standOf(index: number): Point {
  if (index < STANDS.length) return STANDS[index];
  const turns = Math.floor((index - FIRST_OF_TURN) / TURN.places);
  const stand = STANDS[index - turns * TURN.places];
  return { ...stand, y: stand.y + turns * TURN.height };
}

/** From one row of the list to the next; the first one begins so far down. */
export const ROW = { pitch: 146, overlap: 129, top: 120 };
