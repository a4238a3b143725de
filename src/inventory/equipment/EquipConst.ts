/** What fast wearing does. */
export const EquipWearOpt = { TAKE_OFF: 0, TAKE_ON: 1 } as const;
/** Pages of the equipment screen. */
export const EquipBuildTab = { upgrade: 0, star: 1, smelt: 2, potential: 3 } as const;
/** Pages of a suit's window. */
export const EquipSuitKind = { base: 0, star: 1, smelt: 2, potential: 3 } as const;

const { upgrade, star, smelt, potential } = EquipBuildTab;
const active = ['zz_img_dl1_png', 'zz_img_dl_png', 'zz_img_dl_png', 'zz_img_dl1_png', 'zz_img_dl2_png', 'zz_img_dl3_png', 'zz_img_dl1_png'];

export const EquipConst = {
  /** The system that opens each page. */
  sysIdCorrPondTabtype: { [upgrade]: 11, [star]: 13, [smelt]: 12, [potential]: 97 } as Readonly<Record<number, number>>,
  // the cells of a potential and what links them with its picture, by place
  cellPos: [
    { x: 10, y: 12 }, { x: 78, y: 71 }, { x: 25, y: 128 },
    { x: 341, y: 0 }, { x: 454, y: 44 }, { x: 458, y: 104 }, { x: 343, y: 152 },
  ],
  potentialActiveLinkSource: active,
  potentialLinkSource: active.map((name) => name.replace('_dl', '_wdl')),
} as const;
