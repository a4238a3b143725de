import { format, htmlParser, tr1 } from '../core/i18n.ts';
import { MCComponent } from '../core/clips/MCComponent.ts';
import { RewardState } from '../core/kinds/RewardState.ts';
import { TaskKind } from '../core/kinds/TaskKind.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { BigNumUtils } from '../core/values/BigNumUtils.ts';
import { stopTweens, tween } from '../engine/animation/tweens.ts';
import { observer } from '../engine/state.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import { UIView } from '../ui/views/UIView.ts';
import { TaskConfig } from './TaskConfig.ts';
import { isClaimable, stateOf } from './TaskRecord.ts';

const TASKS = 4201;
const PROGRESS = 7304;
/** Within the bar: what comes next stands above it. */
const HAND = { low: 4, high: -4, rest: 1800 };

export interface NewbieTaskbarView extends Skins.NewbieTaskbarSkin {}

/** Over the idle battle: the task of new players that comes next, and its reward. */
@UIDef('skins.NewbieTaskbarSkin', 'UI')
export class NewbieTaskbarView extends UIView {
  state: number = RewardState.NOTATTAIN;
  #glows: MCComponent[] = [];

  protected override init(): void {
    super.init();
    this.#glows = [MCComponent.obtain('zjm_mc_xsrw_tstx', -1), MCComponent.obtain('zjm_mc_xsrw_yxgx', -1)];
    this.grpEffectBar.addChild(this.#glows[0].movieClip);
    this.grpEffectIcon.addChild(this.#glows[1].movieClip);
    this.grpClick.addComponent(Click).trigger = () => route(TASKS);
    this.grpReceClick.addComponent(Click).trigger = () => this.#claim();
    this.grpReceClick.taps = 'claim';
    this.stopAni();
  }

  override close(): void {
    this.stopAni();
    super.close();
  }

  override destroy(): void {
    for (const glow of this.#glows) MCComponent.release(glow);
    super.destroy();
  }

  @observer protected updateView(): void {
    const task = services.task.curNewbieTask;
    if (!task) {
      this.closeWidget();
      return;
    }
    const { value, desc, reward } = TaskConfig.getNewbieConfigBytaskId(task.id)!;
    this.state = stateOf(task);
    this.grpReceClick.visible = this.state === RewardState.NOTGET;
    this.grpClick.visible = !this.grpReceClick.visible;
    const target = BigNumUtils.format(value || 0);
    this.labDesc.textFlow = htmlParser(format(desc, [target]));
    this.labProgress.textFlow = tr1(PROGRESS, this.state === RewardState.NOTATTAIN ? BigNumUtils.format(task.p) : target, target);
    this.awards.showAwards(services.task.parseMultChooseBox(reward).slice(0, 1));
  }

  @observer protected updateAniByGuide(): void {
    const task = services.task.curNewbieTask;
    if (!task) return;
    const isReady = stateOf(task) === RewardState.NOTGET;
    if (isReady && !this.imgGet.visible) this.playAni();
    else if (!isReady && this.imgGet.visible) this.stopAni();
  }

  /** One hand at a time: that of the tutorial goes first. */
  @observer protected playHandEff(): void {
    if (!services.guide.specalJudeRes) {
      this.stopHandEff();
      return;
    }
    const { imgJT } = this;
    if (this.state !== RewardState.NOTGET || imgJT.visible) return;
    imgJT.visible = true;
    const { low: y, high, rest } = HAND;
    tween(imgJT, { loop: true })
      .set({ y: high, alpha: 1 })
      .to({ y }, 270).to({ y: high }, 280).to({ y }, 280).to({ y: high }, 280).to({ y }, 270).to({ y: high }, 280)
      .to({ alpha: 0 }, 450)
      .wait(rest);
  }

  playAni(): void {
    this.#showReady(true);
    this.playHandEff();
  }

  stopAni(): void {
    this.#showReady(false);
    this.stopHandEff();
  }

  stopHandEff(): void {
    stopTweens(this.imgJT);
    this.imgJT.visible = false;
  }

  #showReady(isReady: boolean) {
    this.imgWait.visible = !isReady;
    this.imgGet.visible = this.grpEffectBar.visible = this.grpEffectIcon.visible = isReady;
  }

  #claim() {
    const { curNewbieTask: task } = services.task;
    return task && isClaimable(task) ? services.task.getDailytaskReq(task.id, TaskKind.NEWBIE) : undefined;
  }
}
