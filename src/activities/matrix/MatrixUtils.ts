/** A cell by its group and its place there. */
export interface CellKey {
  /** The group. */
  k: number;
  /** The place in it. */
  v: number;
}

/** Measures of the map. */
export const MatrixUtils = {
  contentWidth: 642,
  contentHeight: 700,
  playerConfig: { scale: 0.7, width: 110, height: 110, offsetX: 237, offsetY: 60, zIndex: 100 },
  mapConfig: { offsetY: 50, initY: 290, gap: 116 },
  buildKey: (k: number, v: number): string => `${k}_${v}`,
  transformKey(key: string): CellKey {
    const [k, v] = key.split('_').map(Number);
    return { k, v };
  },
};
