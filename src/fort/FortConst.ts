import { TextColor } from '../core/values/TextColor.ts';
import { FortEnemyQuality, FortTrainMode, FortTrainState } from './FortDefine.ts';

const { BLUE, PURPLE, ORANGE } = FortEnemyQuality;
const { IDLE, TRAIN, FINISH } = FortTrainState;
const { LOW, MEDIUM, HIGH } = FortTrainMode;

/** Pictures, sizes and texts of the fort. */
export const FortConst = {
  enemyFrameSource: { [BLUE]: 'yszd_img_kl_png', [PURPLE]: 'yszd_img_kz_png', [ORANGE]: 'yszd_img_kc_png' },
  trainBottomBgH: { [IDLE]: 357, [TRAIN]: 317, [FINISH]: 317 },
  trainStateSource: { [IDLE]: 'ys_fonts_hxz_png', [TRAIN]: 'ys_fonts_xlz_png', [FINISH]: 'ys_fonts_xljs_png' },
  trainObjBgSource: { [IDLE]: 'ys_fonts_xldx2_png', [TRAIN]: 'ys_fonts_xldx_png', [FINISH]: 'ys_fonts_xldx_png' },
  trainModeI18Code: { [LOW]: 2313, [MEDIUM]: 2314, [HIGH]: 2315 },
  /** By rank; the last one serves all that follow. */
  integralRankData: {
    1: { color: 0xfdb101, source: 'jt_img_dymk_png' },
    2: { color: 0x8bbcf8, source: 'jt_img_demk_png' },
    3: { color: 0xd69e97, source: 'jt_img_dsmk_png' },
    4: { color: TextColor.YELLOW_LIGHT, source: 'jt_img_ptk_png' },
  },
} as const;
