/**
 * For lists in which players choose what is used up: whoever goes on choosing finds each thing where it lay. The last ones come
 * where something has gone.
 */
export function fillGaps<One>(before: readonly One[], list: readonly One[], keyOf: (one: One) => unknown): One[] {
  const there = new Map(list.map((one) => [keyOf(one), one]));
  const rows: (One | undefined)[] = before.map((one) => {
    const key = keyOf(one);
    const row = there.get(key);
    there.delete(key);
    return row;
  });
  rows.push(...there.values());
  for (let i = 0; i < rows.length; i++) while (!rows[i] && i < rows.length - 1) rows[i] = rows.pop();
  return rows.filter((row) => row !== undefined);
}
