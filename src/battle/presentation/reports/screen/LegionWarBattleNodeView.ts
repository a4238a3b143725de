/*
 * Shows the penalty that each side has from its count of earlier battles, as a coloured
 * percentage. The texts are set only by update, which the owner calls after adding the panel.
 */
import { BigNumUtils } from '../../../../core/values/BigNumUtils.ts';
import { tr1 } from '../../../../core/i18n.ts';
import { services } from '../../../../core/services.ts';
import { TextColor } from '../../../../core/values/TextColor.ts';
import { user } from '../../../../core/user.ts';
import { BaseWidget } from '../../../../framework/views/BaseWidget.ts';

const FATIGUE = 2932;
const FRESH = '#53DC74';
const TIRED = '#E4BC5E';
/** Battles after which a legion is worn out. */
const MANY = 3;

export interface LegionWarBattleNodeView extends Skins.LegionWarBattleNodeViewSkin {}

/** How much both sides are weakened by the battles before. */
export class LegionWarBattleNodeView extends BaseWidget {
  constructor() {
    super();
    this.skinName = 'skins.LegionWarBattleNodeViewSkin';
  }

  update() {
    // Without a record both counts are 0.
    const { k = 0, v = 0 } = user.legionWar.fvp ?? {};
    this.labOwn.textFlow = fatigueText(k);
    this.labEnemy.textFlow = fatigueText(v);
  }
}

function fatigueText(count: number) {
  const penalty = services.legionWar.getFatigueValue(count);
  // A penalty of 0 is FRESH whatever the count. Otherwise 3 battles or more are red, fewer TIRED:
  // a penalty of 0.1 after 2 battles reads -10% in TIRED.
  const colour = !penalty ? FRESH : count >= MANY ? TextColor._RED : TIRED;
  const text = `-${BigNumUtils.mult(penalty, 100)}%`;
  return tr1(FATIGUE, colour, text, colour, text);
}
