export const FlopGiftData = {
  /** Cards on the table. */
  FlopGiftNum: 10,
  // events: one card turns up, several do, all turn down
  FLOPGIFTANIMATION: 'FLOPGIFTANIMATION',
  FAST_ANIMATION: 'FAST_ANIMATION',
  FLOPGIFTANI_REST_MATION: 'FLOPGIFTANI_REST_MATION',
} as const;

declare global {
  interface BusData {
    [FlopGiftData.FLOPGIFTANIMATION]: { index: number };
    [FlopGiftData.FAST_ANIMATION]: { ids: number[] };
  }
}
