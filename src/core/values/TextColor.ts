/** The colours of texts; names with an underscore are for markup. */
export const TextColor = {
  YELLOW: 0xffbe22,
  WHITE: 0xe4e4e4,
  _WHITE: '#E4E4E4',
  GRAY: 0xe3d7bb,
  _GRAY: '#E3D7BB',
  GREEN: 0x61e781,
  _GREEN: '#61E781',
  YELLOW_LIGHT: 0xf0e0c0,
  _YELLOW_LIGHT: '#F0E0C0',
  RED: 0xf33737,
  _RED: '#F33737',
} as const;
