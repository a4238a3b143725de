import { keyValues } from '../../core/tables/keyValues.ts';

/** Parts a list into rows of so many. */
export function unwrapping<T>(list: readonly T[], count = 5): T[][] {
  return keyValues.separateTable(list, count) ?? [];
}
