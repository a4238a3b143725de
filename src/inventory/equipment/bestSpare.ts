/** What pieces are compared by. */
export interface Grade {
  quality: number;
  /** Level. */
  s: number;
  star: number;
  /** Smelt level. */
  sl: number;
  id: number;
}

const ORDER = ['quality', 's', 'star', 'sl', 'id'] as const;
const GROWTH = ['s', 'star', 'sl'] as const;

/** The better piece first. */
export function compareGrades(a: Grade, b: Grade): number {
  const decisive = ORDER.find((key) => a[key] !== b[key]);
  return decisive ? b[decisive] - a[decisive] : 0;
}

/**
 * The piece to wear in place of another one: of a higher quality, or of the same one and further in one way
 * of growth alone. A piece that is better in one way and worse in another is left to the player.
 */
export function bestSpare<Piece>(worn: Piece | undefined, spare: readonly Piece[], gradeOf: (piece: Piece) => Grade): Piece | undefined {
  const sorted = spare.toSorted((a, b) => compareGrades(gradeOf(a), gradeOf(b)));
  if (!worn) return sorted[0];
  const old = gradeOf(worn);
  const better = sorted.find((piece) => gradeOf(piece).quality > old.quality);
  if (better) return better;
  const equals = sorted.filter((piece) => gradeOf(piece).quality === old.quality);
  const furtherIn = (way: (typeof GROWTH)[number]) => equals.find((piece) => {
    const grade = gradeOf(piece);
    return GROWTH.every((key) => (key === way ? grade[key] > old[key] : grade[key] === old[key]));
  });
  return furtherIn('s') ?? furtherIn('star') ?? furtherIn('sl');
}
