import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import type { Point } from '../engine/display/space.ts';
import type { HomeBaseView } from './HomeBaseView.ts';

export interface Building {
  /** The system that it leads to: closed and dark until that opens. */
  systemId: RowIds['open_system'];
  /** The text on its sign; without one it has no sign, and takes no taps. */
  title: RowIds['i18n_local'] | undefined;
  picture: string;
  /** Its place on the map, a group of the skin. */
  holder: `grp${string}` & keyof HomeBaseView;
  /** From the map's middle to the building's. */
  offset: number;
  /** Of the sign, on the building. */
  buildTitlePos: Point;
  /** What moves there once the system is open, and where. */
  buildEffMcSource: string;
  buildEffPos: Point;
  isGlowing?: boolean;
  /** What the picture covers, as x, y, width, height: the middle of the first one is pointed at. The sign belongs to it, too. */
  bodies: readonly (readonly [number, number, number, number])[];
  tap: () => unknown;
  isRed: () => boolean;
  /** Whether something free waits there, and not only a fight or a purchase. */
  isGift?: () => boolean;
}

/** What stands in the base, one after the other. */
export const BUILDINGS = {
  btnCross: {
    systemId: 83, title: undefined, picture: 'zjm_img_jz1_png', holder: 'grpCross', offset: 140, buildTitlePos: { x: 22, y: 72 },
    buildEffMcSource: 'jdjz_mc_hj', buildEffPos: { x: -196, y: -85 }, bodies: [],
    tap: () => {}, isRed: () => false,
  },
  btnLegion: {
    systemId: 17, title: 150, picture: 'zjm_img_jz3_png', holder: 'grpLegion', offset: -158, buildTitlePos: { x: 82, y: 115 },
    buildEffMcSource: 'zdjz_mc_sngx', buildEffPos: { x: -1, y: -3 }, isGlowing: true, bodies: [[20, -30, 246, 158]],
    tap: () => route(1701), isRed: () => services.legion.isRed, isGift: () => services.legion.isGift,
  },
  btnEvents: {
    systemId: 81, title: 155, picture: 'zjm_img_jz6_png', holder: 'grpEvents', offset: 154, buildTitlePos: { x: 80, y: 155 },
    buildEffMcSource: 'jdjz_mc_zd', buildEffPos: { x: 0, y: 0 }, bodies: [[24, -20, 234, 175]],
    tap: () => route(3703), isRed: () => services.crossServer.getEntranceAllRed(),
  },
  btnArena: {
    systemId: 5, title: 156, picture: 'zjm_img_jz_png', holder: 'grpArena', offset: -50, buildTitlePos: { x: 78, y: 305 },
    buildEffMcSource: 'jdjz_mc_mty', buildEffPos: { x: 20, y: 83 }, bodies: [[0, 94, 262, 206], [30, 56, 204, 38]],
    tap: () => route(3701), isRed: () => user.arena.getReddot(), isGift: () => false,
  },
  btnDungeons: {
    systemId: 82, title: 154, picture: 'zjm_img_jz2_png', holder: 'grpDungeons', offset: 144, buildTitlePos: { x: 25, y: 139 },
    buildEffMcSource: 'zdjz_mc_lsdl', buildEffPos: { x: -8, y: -1 }, bodies: [[6, 0, 158, 139]],
    tap: () => route(3702), isRed: () => services.dungeons.reddot, isGift: () => services.dungeons.isGift,
  },
  btnExpe: {
    systemId: 50, title: 2040, picture: 'zjm_img_jz5_png', holder: 'grpExpe', offset: -155, buildTitlePos: { x: 72, y: 193 },
    buildEffMcSource: 'zdjz_mc_gx', buildEffPos: { x: 2, y: 0 }, isGlowing: true, bodies: [[2, 25, 250, 158], [82, -28, 86, 53]],
    tap: () => route(3302), isRed: () => services.expedition.expedtAllReds, isGift: () => services.expedition.isGift,
  },
  btnFort: {
    systemId: 15, title: 152, picture: 'zjm_img_jz4_png', holder: 'grpFort', offset: 4, buildTitlePos: { x: 75, y: 170 },
    buildEffMcSource: 'zjm_mc_xlb6ges', buildEffPos: { x: 152, y: 186 }, bodies: [[-14, -16, 286, 178]],
    tap: () => route(1501), isRed: () => services.fort.isRed, isGift: () => services.fort.isGift,
  },
} satisfies Record<string, Building>;
export type BuildName = keyof typeof BUILDINGS;
