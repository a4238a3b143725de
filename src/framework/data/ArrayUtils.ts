/** Lists within lists as one new list. */
export const ArrayUtils = {
  flatten: (list: readonly any[] | undefined): any[] => (list ?? []).flat(),
  flattenDeep: (list: readonly any[] | undefined): any[] => (list ?? []).flat(Infinity),
};
