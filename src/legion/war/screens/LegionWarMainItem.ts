import { i18n, tr1 } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { MCComponent } from '../../../core/clips/MCComponent.ts';
import { openView } from '../../../core/views.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_OUT } from '../../../engine/events.ts';
import { follow } from '../../../engine/state.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import '../../flag/LegionFlag.ts';
import { LegionUtils } from '../../LegionUtils.ts';
import type { LegionWarLegionRecord } from '../LegionWarRecord.ts';
import { percent } from '../LegionWarViewModel.ts';

const Text = { labelled: 212, times: 605, power: 2377, free: 7092 } as const;
const COLOUR = '#E3D8BC';
const PULSE = { scale: 1.1, ms: 500 } as const;
const SIGNAL = 'csm_mc_xw';
const MIDDLE = { x: 56, y: 54 };

export interface LegionWarMainItem extends Skins.LegionWarMainItemSkin {}

/** The stronghold of a legion that can be fought; a tap shows what is known of it. */
export class LegionWarMainItem extends ListRow<LegionWarLegionRecord | undefined> {
  #signal: MCComponent | undefined;
  #stop: (() => void) | undefined;

  constructor() {
    super();
    this.skinName = 'skins.LegionWarMainItemSkin';
    for (const part of [this.effGrp, this.plateGrp]) {
      part.addComponent(Click).trigger = () => this.data && openView('LegionWarCheckView', { dataVo: this.data });
    }
    for (const type of [TOUCH_BEGIN, TOUCH_END, TOUCH_OUT, TOUCH_CANCEL]) {
      const scale = type === TOUCH_BEGIN ? PULSE.scale : 1;
      this.effGrp.on(type, () => Object.assign(this.effGrp, { scaleX: scale, scaleY: scale }), this);
    }
  }

  protected override enteredStage(): void {
    super.enteredStage();
    const { scale, ms } = PULSE;
    tween(this.warImg, { loop: true }).to({ scaleX: scale, scaleY: scale }, ms).to({ scaleX: 1, scaleY: 1 }, ms);
    this.#signal = MCComponent.obtain(SIGNAL, -1);
    this.effGrp.addChildAt(Object.assign(this.#signal.movieClip, MIDDLE), 1);
    // whom the war is declared on is told apart from who these legions are
    this.#stop = follow(() => (this.warImg.visible = this.data !== undefined && user.legionWar.wl === this.data.lid));
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#stop?.();
    stopTweens(this.warImg);
    Object.assign(this.warImg, { scaleX: 1, scaleY: 1 });
    MCComponent.release(this.#signal);
    this.#signal = undefined;
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { n, sc = 0, dr = 0, lid, pf } = this.data ?? {};
    this.flag.visible = pf !== undefined;
    this.flag.updateData(LegionUtils.getFlagData(pf));
    this.nameTxt.text = n ?? i18n(Text.free);
    this.fightTxt.textFlow = tr1(Text.labelled, i18n(Text.power), COLOUR, BigNumUtils.format(sc));
    this.rewardTxt.text = i18n(Text.times, percent(dr));
    this.warImg.visible = lid !== undefined && lid === user.legionWar.wl;
  }
}
