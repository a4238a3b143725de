import { OpenConfig } from '../../core/gates/OpenConfig.ts';
import { OpenUtils } from '../../core/gates/OpenUtils.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { now } from '../../engine/loop.ts';
import { resources } from '../../engine/resources/resources.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { wishes } from '../../framework/views/wishes.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { OpenViewModel } from './OpenViewModel.ts';

const SECOND = 1000;
const SECONDS_LEFT = 19;
const REST = { x: 360, y: 545, scaleX: 1, scaleY: 1 };
const FLIGHT = { ms: 500, scaleX: 0.1, scaleY: 0.1 };
const DIM = 0.7;
/** What the last tap brings has its turn first: so long the screen must have been free. */
const QUIET_MS = 300;
/** These must be free, and how many views may lie in each all the same: the last one holds this pop-up. */
const FREE = new Map([[Layer.UI_Main, 0], [Layer.UI_Main_Pop, 0], [Layer.UI_Main_Top, 0], [Layer.UI_Popup_Top, 1]]);

export interface OpenPopView extends Skins.OpenPopSkin {}

/** Presents newly opened systems one by one: each flies to the button where it lives from now on. */
@UIDef('skins.OpenPopSkin', Layer.UI_Popup_Top)
export class OpenPopView extends UIView {
  count = 0;
  isAni = false;
  #busyAt = 0;

  /** Hidden until nothing else is in the way. */
  override open(): void {
    super.open();
    this.visible = false;
    // no system shows before its picture
    for (const system of user.open.ap) {
      const icon = OpenConfig.getOpenConfig(system)?.systemicon;
      if (icon) void resources.load(icon);
    }
    App.TimerMgr.doFrame(1, 0, this.updateShow, this);
  }

  override close(...given: Parameters<UIView['close']>): void {
    super.close(...given);
    this.#rest();
  }

  /** Opening it again must not show it before its time. */
  override setVisible(_flag: boolean): void {}

  updateShow(): void {
    if (!this.#isFree() || wishes.size) this.#busyAt = now();
    if (now() - this.#busyAt < QUIET_MS) return;
    App.TimerMgr.remove(this.updateShow, this);
    this.visible = true;
    this.updateView();
  }

  #isFree() {
    if (OpenViewModel.getInst().isHide) return false;
    const { guideLayer, guideTalkLayer } = services.guide;
    const guides = [guideLayer, guideTalkLayer].filter(Boolean).length;
    return [...FREE].every(([name, allowance]) => (
      OpenUtils.checkShowByLayer(LayerMgr.getLayer(name)!, guideLayer, guides, allowance)
    ));
  }

  updateView(): void {
    this.#rest();
    Object.assign(this.grpIcon, REST);
    this.imgBg.alpha = DIM;
    this.grpShow.visible = true;
    const [system] = user.open.ap;
    if (system === undefined) {
      this.closeWidget();
      return;
    }
    const { systemicon, name } = OpenConfig.getOpenConfig(system) ?? {};
    this.imgIcon.source = systemicon;
    this.labName.text = name;
    this.count = Number.parseInt(OpenConfig.getInitValue('systemanimationTime'), 10);
    this.#drawTime();
    App.TimerMgr.doTimer(SECOND, this.count, this.#countDown, this);
  }

  protected override init(): void {
    this.imgBg.addComponent(Click).trigger = () => this.#dismiss();
  }

  #countDown() {
    this.count--;
    this.#drawTime();
    if (this.count <= 0) this.#dismiss();
  }

  #drawTime() {
    this.labTime.text = i18n(SECONDS_LEFT, this.count);
  }

  #dismiss() {
    if (this.isAni) return;
    App.TimerMgr.remove(this.#countDown, this);
    const row = OpenConfig.getOpenConfig(user.open.ap.shift() ?? 0);
    const target = row?.sysanimation ? OpenUtils.getFallPos(row.location ?? 0) : undefined;
    if (!target) {
      this.updateView();
      return;
    }
    this.isAni = true;
    this.imgBg.alpha = 0;
    this.grpShow.visible = false;
    const { ms, ...size } = FLIGHT;
    tween(this.grpIcon).to({ ...this.grpIcon.parent!.fromStage(target.x, target.y), ...size }, ms).call(() => this.updateView());
  }

  #rest() {
    this.isAni = false;
    stopTweens(this.grpIcon);
    App.TimerMgr.removeAll(this);
  }
}
