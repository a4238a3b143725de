export const BraveTrialsConst = {
  /** Where the barriers stand over the road. */
  lvIconItemArr: [[117, 166], [222, 166], [325.5, 166], [430, 166], [537, 166]],
} as const;
