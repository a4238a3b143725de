import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { i18n } from '../../../core/i18n.ts';
import { services } from '../../../core/services.ts';
import { registerSkinClass } from '../../../engine/skins/theme.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { BaseWidget } from '../../../framework/views/BaseWidget.ts';
import { BattleType } from '../battleKinds.ts';

const HP_TEXT = 197;
const FULL_WIDTH = 372;
const SLIDE_MS = 300;

interface TotalHp {
  name: string;
  curHp: number;
  totalHp: number;
  /** Row of "fight_style". */
  style?: number;
}

const SHINE = 0.5;

export interface BattleTotalHpItemRenderer extends Skins.BattleTotalHpItemRendererSkin {}

/** The common bar of all enemies, and the time that is left for a boss. */
export class BattleTotalHpItemRenderer extends BaseWidget {
  readonly hpWidth = FULL_WIDTH;
  data?: TotalHp;

  constructor() {
    super();
    this.skinName = 'skins.BattleTotalHpItemRendererSkin';
  }

  protected override childrenCreated() {
    super.childrenCreated();
    this.imgTime.mask = this.rectTimeMask;
    this.grpHpMask.mask = this.rectHpMask;
    this.rectWhite.alpha = 0;
  }

  updateData(data: TotalHp) {
    this.data = data;
    this.labName.text = data.name;
    this.updateHp(data.curHp, data.totalHp, data.style);
  }

  updateHp(current: number, total: number, style = 0) {
    const hp = Math.max(0, current);
    if (!hp || !total) {
      this.labHp.text = '';
      this.hpTween(0);
      return;
    }
    const width = (FULL_WIDTH * hp) / total;
    if (hp === total) {
      stopTweens(this.rectHpMask);
      this.rectHpMask.width = width;
    } else this.hpTween(width);
    const left = style === BattleType.SPACETIME
      ? `${services.spaceTime.getSpaceTimeBattleHp(hp, total)}%`
      : BigNumUtils.format(Math.ceil(hp));
    this.labHp.text = i18n(HP_TEXT, left);
  }

  updateBossTime(text: string, left: number, total: number) {
    this.labTime.text = text;
    this.rectTimeMask.width = left > 0 && total ? (FULL_WIDTH * left) / total : 0;
    this.imgTimeBg.visible = total !== 0;
  }

  /** What the enemies lost shines while it goes; it stays a red bar. */
  private hpTween(width: number) {
    stopTweens(this.rectHpMask);
    stopTweens(this.rectWhite);
    Object.assign(this.rectWhite, { x: width, width: FULL_WIDTH - width, alpha: SHINE });
    tween(this.rectHpMask).to({ width }, SLIDE_MS);
    tween(this.rectWhite).to({ alpha: 0 }, SLIDE_MS);
  }
}

registerSkinClass('BattleTotalHpItemRenderer', BattleTotalHpItemRenderer);
