/** How full the chest of idle income is. */
export const HandUpState = { HANDUPSTATE_1: 1, HANDUPSTATE_2: 2, HANDUPSTATE_3: 3, HANDUPSTATE_4: 4 } as const;
export type HandUpState = (typeof HandUpState)[keyof typeof HandUpState];

/** From which percentage on a state holds, and how the chest looks then. */
export const HAND_UP_LOOKS: readonly { from: number; state: HandUpState; picture: string; clip?: string }[] = [
  { from: 81, state: 4, picture: 'gj_img_bx4_png', clip: 'gj_mc_bx4' },
  { from: 51, state: 3, picture: 'gj_img_bx3_png', clip: 'gj_mc_bx3' },
  { from: 31, state: 2, picture: 'gj_img_bx2_png' },
  { from: 0, state: 1, picture: 'gj_img_bx1_png' },
];
