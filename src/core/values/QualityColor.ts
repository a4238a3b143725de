const WHITE = 0xe4e4e4;
const GREEN = 0x52dc73;
const BLUE = 0x6ce2f4;
const PURPLE = 0xf56df3;
const AMBER = 0xf39c36;
const RED = 0xf33737;
const YELLOW = 0xfecb00;

/** The colours of item qualities; `COLOR` has them by quality. */
export const QualityColor = {
  WHITE, GREEN, BLUE, PURPLE, AMBER, RED, YELLOW,
  COLOR: {
    1: WHITE, 2: GREEN, 3: BLUE, 4: PURPLE, 5: AMBER, 6: RED, 7: YELLOW, 8: YELLOW, 9: YELLOW,
  } as Readonly<Record<number, number | undefined>>,
} as const;
