/** The board: its cells in a ring, one after the other from the lower corner up the left side and down the right. */
export const RichStarUtils = {
  GRIDMAXNUM: 30,
  /** Number of cells after the piece that bring twice as much, after a special one. */
  GRIDSHINE: 6,
  gridPosList: ([
    [286, 720], [219, 688], [152, 656], [85, 624], [153, 591], [220, 559], [153, 525], [86, 492], [152, 460], [218, 427],
    [150, 393], [83, 361], [151, 328], [218, 295], [286, 262], [352, 229], [420, 262], [488, 295], [421, 328], [488, 361],
    [420, 394], [353, 427], [421, 460], [487, 492], [420, 525], [353, 557], [419, 590], [486, 622], [420, 654], [353, 687],
  ] as const).map(([x, y]) => ({ x, y })),
  /** The ten boxes of the treasury, around their middle. */
  boxPosList: ([
    [70, 373], [218, 373], [365, 373], [513, 373], [513, 541], [513, 708], [365, 708], [218, 708], [70, 708], [70, 541],
  ] as const).map(([x, y]) => ({ x, y })),
};
