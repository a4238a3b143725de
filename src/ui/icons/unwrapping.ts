/** Parts a list into rows of so many. */
export function unwrapping<T>(list: readonly T[], count = 5): T[][] {
  return Array.from({ length: Math.ceil(list.length / count) }, (_, row) => list.slice(row * count, (row + 1) * count));
}
