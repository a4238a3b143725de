/** What plays as a piece falls into its place: both halves of the picture share their clips. */
export const jigsawEff: Readonly<Record<number, { clip: string; scaleX: number; scaleY: number }>> = {
  1: { clip: 'hlpt_mc_ptps2', scaleX: -1, scaleY: 1 },
  2: { clip: 'hlpt_mc_ptps3', scaleX: 1, scaleY: 1 },
  3: { clip: 'hlpt_mc_ptps2', scaleX: 1, scaleY: 1 },
  4: { clip: 'hlpt_mc_ptps4', scaleX: -1, scaleY: 1 },
  5: { clip: 'hlpt_mc_ptps5', scaleX: 1, scaleY: 1 },
  6: { clip: 'hlpt_mc_ptps4', scaleX: 1, scaleY: 1 },
  7: { clip: 'hlpt_mc_ptps1', scaleX: -1, scaleY: 1 },
  8: { clip: 'hlpt_mc_ptps3', scaleX: 1, scaleY: -1 },
  9: { clip: 'hlpt_mc_ptps1', scaleX: 1, scaleY: 1 },
};

interface Look {
  small: string;
  large: string;
  text: string;
}

const PLAIN: Look = { small: 'hlptu_img_dl_png', large: 'hlptu_img_xl_png', text: '#E2E3BB' };
const LOOKS: Readonly<Record<number, Look>> = {
  3: { small: 'hlptu_img_dz_png', large: 'hlptu_img_xz_png', text: '#E2BBE3' },
  4: { small: 'hlptu_img_dc_png', large: 'hlptu_img_xc_png', text: '#E3C9BB' },
  5: { small: 'hlptu_img_dh_png', large: 'hlptu_img_xh_png', text: '#E3C5BB' },
};

/** How the numbers of a colour look. */
export const lookOf = (colour: number): Look => LOOKS[colour] ?? PLAIN;
