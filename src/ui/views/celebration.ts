/** The shade below a celebration. */
export const CELEBRATION = { alpha: 0.72, isBlurring: true } as const;
