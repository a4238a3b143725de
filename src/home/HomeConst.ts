import type { Point } from '../engine/display/space.ts';

export type BuildName = 'btnFort' | 'btnLegion' | 'btnCross' | 'btnEvents' | 'btnDungeons' | 'btnExpe' | 'btnArena';

type Each<Value> = Readonly<Record<string, Value | undefined>>;

/** Where things lie on each building of the base, by its name. */
export const HomeConst = {
  buildTitlePos: {
    btnFort: { x: 75, y: 170 },
    btnLegion: { x: 82, y: 115 },
    btnCross: { x: 22, y: 72 },
    btnEvents: { x: 80, y: 155 },
    btnDungeons: { x: 25, y: 139 },
    btnExpe: { x: 72, y: 193 },
    btnArena: { x: 78, y: 305 },
  } as Each<Point>,

  buildEffPos: {
    btnFort: { x: 152, y: 186 },
    btnLegion: { x: -1, y: -3 },
    btnCross: { x: -196, y: -85 },
    btnEvents: { x: 0, y: 0 },
    btnDungeons: { x: -8, y: -1 },
    btnExpe: { x: 2, y: 0 },
    btnArena: { x: 20, y: 83 },
  } as Each<Point>,

  buildEffMcSource: {
    btnFort: 'zjm_mc_xlb6ges',
    btnLegion: 'zdjz_mc_sngx',
    btnCross: 'jdjz_mc_hj',
    btnEvents: 'jdjz_mc_zd',
    btnDungeons: 'zdjz_mc_lsdl',
    btnExpe: 'zdjz_mc_gx',
    btnArena: 'jdjz_mc_mty',
  } as Each<string>,

  /** What the picture covers, as x, y, width, height: the middle of the first one is pointed at. The sign belongs to it, too. */
  buildBodies: {
    btnFort: [[-14, -16, 286, 178]],
    btnLegion: [[20, -30, 246, 158]],
    btnCross: [],
    btnEvents: [[24, -20, 234, 175]],
    btnDungeons: [[6, 0, 158, 139]],
    btnExpe: [[2, 25, 250, 158], [82, -28, 86, 53]],
    btnArena: [[0, 94, 262, 206], [30, 56, 204, 38]],
  } as Readonly<Record<BuildName, readonly (readonly [number, number, number, number])[]>>,

  // the patrol along the fort's wall
  fortEffStarPos: { x: 152, y: 186 },
  fortEffEndPos: { x: 238, y: 136 },
  fortStartEff: 'zjm_mc_xlb6ges',
  fortEndEff: 'zjm_mc_xlb6gex',
};
