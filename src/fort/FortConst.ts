import { ORDINARY_RANK, rankColours, rankGrounds } from '../ui/popups/rankLooks.ts';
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
    1: { color: rankColours[0], source: rankGrounds[0] },
    2: { color: rankColours[1], source: rankGrounds[1] },
    3: { color: rankColours[2], source: rankGrounds[2] },
    4: { color: ORDINARY_RANK.colour, source: ORDINARY_RANK.ground },
  },
} as const;
