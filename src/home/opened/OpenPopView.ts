import { isLookedAt } from '../../core/attention.ts';
import { OpenConfig } from '../../core/gates/OpenConfig.ts';
import { OpenUtils } from '../../core/gates/OpenUtils.ts';
import { i18n } from '../../core/i18n.ts';
import { inTurn } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { comesOver, leaves } from '../../engine/display/taps.ts';
import { callLater } from '../../engine/loop.ts';
import { resources } from '../../engine/resources/resources.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { turnRays } from '../../framework/views/motion.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { OpenViewModel } from './OpenViewModel.ts';

const SECOND = 1000;
const SECONDS_LEFT = 19;
const REST = { x: 360, y: 545, scaleX: 1, scaleY: 1 };
const FLIGHT = { ms: 500, scaleX: 0.1, scaleY: 0.1 };
/** The thing drops onto its stage, a wave of light runs from it, and then it is named. */
const ENTRANCE = {
  title: { from: 0.3, ms: 200 }, icon: { from: 1.9, at: 120, ms: 260 }, ring: { from: 0.3, to: 1.7, at: 330, ms: 520 },
  name: { from: 1.6, at: 400, ms: 200 },
};
/** Things are square; a machine stands there as its figure, from head to foot. */
const THING = { width: 240, height: 240, anchorOffsetX: 120, anchorOffsetY: 120 };
const FIGURE = { width: 240, height: 285, anchorOffsetX: 120, anchorOffsetY: 165 };
/** Most that are told in a row, if they opened together; of others the player hears later. */
const IN_A_ROW = 2;

export interface OpenPopView extends Skins.OpenPopSkin {}

/** Presents newly opened systems one by one: each flies to the button where it lives from now on. */
@UIDef('skins.OpenPopSkin', Layer.UI_Popup_Top)
export class OpenPopView extends UIView {
  count = 0;
  #shown: number[] = [];

  override holds() {
    return 'moment' as const;
  }

  override delaysAwards(): boolean {
    return true;
  }

  override stopsFight(): boolean {
    return true;
  }

  /** Hidden until the player is free for it; also when the next scene takes it along. */
  protected override enteredStage(): void {
    super.enteredStage();
    this.visible = false;
    this.#shown = [];
    inTurn('news', this.updateShow);
  }

  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this.imgRays);
    this.#rest();
  }

  override open(): void {
    super.open();
    // no system shows before its picture
    for (const system of user.open.ap) {
      const icon = OpenConfig.getOpenConfig(system)?.systemicon;
      if (icon) void resources.load(icon);
    }
  }

  /** A window that opens takes it off: what the player hasn't read by then waits on. */
  override close(): void {
    super.close();
    callLater(() => OpenViewModel.getInst().checkOpenPop());
  }

  /** Opening it again must not show it before its time. */
  override setVisible(_flag: boolean): void {}

  readonly updateShow = (): unknown => {
    // a change of scene has taken it off
    if (!this.stage) return false;
    // a lesson has begun meanwhile: it opens anew after that
    if (OpenViewModel.getInst().isHide) {
      this.closeWidget();
      return false;
    }
    this.visible = user.open.ap.length > 0;
    // players see it only now
    comesOver(this);
    turnRays(this.imgRays);
    this.updateView();
    return this.visible;
  };

  updateView(): void {
    this.#rest();
    Object.assign(this.grpIcon, REST);
    const [system] = user.open.ap;
    const last = this.#shown.at(-1);
    const isEnough = this.#shown.length === IN_A_ROW
      || (last !== undefined && system !== undefined && !user.open.haveOpenedTogether(last, system));
    if (system === undefined || isEnough) {
      if (isEnough) OpenViewModel.getInst().checkLater();
      this.closeWidget();
      return;
    }
    for (const part of [this.imgBg, this.grpShow, this.scene]) part.visible = true;
    this.#shown.push(system);
    const { systemicon, name, about = '' } = OpenConfig.getOpenConfig(system) ?? {};
    Object.assign(this.imgIcon, systemicon?.startsWith('figure_') ? FIGURE : THING, { source: systemicon });
    this.labName.text = name;
    this.labAbout.text = about;
    this.count = Number.parseInt(OpenConfig.getInitValue('systemanimationTime'), 10);
    this.#drawTime();
    this.#enter();
    App.TimerMgr.doTimer(SECOND, this.count, this.#countDown, this);
  }

  #enter() {
    const { title, icon, ring, name } = ENTRANCE;
    const whole = { scaleX: 1, scaleY: 1, alpha: 1 };
    const hidden = (scale: number) => ({ scaleX: scale, scaleY: scale, alpha: 0 });
    Object.assign(this.grpTitle, hidden(1), { scaleX: title.from });
    Object.assign(this.imgIcon, hidden(icon.from));
    Object.assign(this.imgRing, hidden(ring.from));
    Object.assign(this.grpName, hidden(name.from));
    tween(this.grpTitle).to(whole, title.ms, ease.backOut);
    tween(this.imgIcon).wait(icon.at).to(whole, icon.ms, ease.cubicOut);
    tween(this.imgRing).wait(ring.at).set({ alpha: 1 }).to({ scaleX: ring.to, scaleY: ring.to, alpha: 0 }, ring.ms, ease.cubicOut);
    tween(this.grpName).wait(name.at).to(whole, name.ms, ease.backOut);
    this.standsIn(name.at + name.ms);
  }

  protected override init(): void {
    this.imgBg.taps = 'exit';
    this.imgBg.addComponent(Click).trigger = () => this.#dismiss();
  }

  #countDown() {
    // a pop-up that was on its way has opened over it
    if (!isLookedAt(this)) {
      App.ViewMgr.closeView(this);
      return;
    }
    this.count--;
    this.#drawTime();
    if (this.count <= 0) this.#dismiss();
  }

  #drawTime() {
    this.labTime.text = i18n(SECONDS_LEFT, this.count);
  }

  #dismiss() {
    App.TimerMgr.remove(this.#countDown, this);
    const system = this.#shown.at(-1)!;
    user.open.visit(system);
    const row = OpenConfig.getOpenConfig(system);
    const target = row?.sysanimation ? OpenUtils.getFallPos(row.location ?? 0) : undefined;
    if (!target) {
      this.updateView();
      return;
    }
    // it flies over the game, which can be tapped again
    for (const part of [this.imgBg, this.grpShow, this.scene]) part.visible = false;
    leaves(this, true);
    const { ms, ...size } = FLIGHT;
    tween(this.grpIcon).to({ ...this.grpIcon.parent!.fromStage(target.x, target.y), ...size }, ms).call(() => this.updateView());
  }

  #rest() {
    for (const part of [this.grpIcon, this.grpTitle, this.imgIcon, this.imgRing, this.grpName]) stopTweens(part);
    App.TimerMgr.removeAll(this);
  }
}
