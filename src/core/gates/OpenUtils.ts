import type { BaseUiLayer } from '../../framework/views/BaseUiLayer.ts';
import { viewOf } from '../views.ts';

/** The buttons of the bottom bar by their slot; 7 and all others are the recruit button. */
const BUTTONS = [undefined, 'btnMarket', 'btnDepot', 'btnBuild', 'btnBase', 'btnRosters', 'btnCultivate'] as const;
const BASE = 4;

/** For the pop-up that tells of newly opened systems. */
export const OpenUtils = {
  /** Whether a layer holds nothing but the tutorial, and what may lie there. */
  checkShowByLayer(layer: BaseUiLayer, guideLayer: string, guideCount: number, allowance = 0): boolean {
    return layer.numChildren <= (layer.name === guideLayer ? guideCount : 0) + allowance;
  },

  /** Where on the stage a system's icon falls; nothing while the bottom bar is closed. */
  getFallPos(slot: number) {
    const bar = viewOf('BottomNavigateView');
    if (!bar) return undefined;
    const button = bar[BUTTONS[slot] ?? 'btnRecruit'];
    // the buttons are alike but for that of the base
    const { width, height } = slot === BASE ? button : bar.btnMarket;
    return button.toStage(width / 2, height / 2);
  },
};
