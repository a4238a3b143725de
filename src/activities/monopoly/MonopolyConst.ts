interface BoardPlace {
  x: number;
  y: number;
  /** How the figure looks there: 1 to the left, -1 to the right. */
  facing: number;
}

const place = (x: number, y: number, facing: number): BoardPlace => ({ x, y, facing });

/** Where the board's 27 cells lie. */
export const MonopolyConst = {
  /** The first cell is at 0. */
  itemArrPos: [
    place(142, 522, 1), place(80, 493, 1), place(19, 463, 1), place(79, 430, -1), place(140, 397, -1), place(202, 364, -1), place(263, 333, -1),
    place(322, 363, -1), place(386, 392, -1), place(447, 360, -1), place(503, 329, -1), place(507, 271, -1), place(505, 211, 1), place(441, 182, 1),
    place(380, 152, 1), place(318, 183, 1), place(258, 215, 1), place(197, 246, 1), place(137, 278, 1), place(77, 309, 1), place(15, 279, 1),
    place(13, 215, -1), place(74, 184, -1), place(136, 151, -1), place(198, 121, -1), place(260, 90, -1), place(321, 58, -1),
  ],
  /** Those at the back first: nearer ones cover their edges. */
  itemArrSeq: [27, 26, 25, 24, 23, 22, 21, 15, 14, 13, 16, 17, 18, 19, 20, 12, 11, 10, 7, 8, 9, 6, 5, 4, 3, 2, 1],
  /** Where the figure stands on a cell. */
  right: 60,
  down: 60,
  endBoxImg: 'good_chest_gold_png',

  footOn(cell: number): BoardPlace {
    const { x, y, facing } = MonopolyConst.itemArrPos[cell - 1];
    return { x: x + MonopolyConst.right, y: y + MonopolyConst.down, facing };
  },
};
