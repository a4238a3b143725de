import { MCComponent } from '../../core/clips/MCComponent.ts';
import { services } from '../../core/services.ts';
import { loadView } from '../../core/views.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import type { Container } from '../../engine/display/Container.ts';
import { tolerate } from '../../engine/faults.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { fitStage } from './fitStage.ts';
import { fetchReveals } from './fetchReveals.ts';
import type { RecruitShow } from './RecruitViewModel.ts';

/** The gate comes nearer until it fills the screen. */
const NEAR = { ms: 420, largest: 1.4 };
const SHAKE = [{ offset: -1, ms: 83 }, { offset: 1, ms: 42 }, { offset: 0, ms: 42 }];
/** It falls from so high, then it shakes more and more. */
const CASE = { y: 676, height: 620, ms: 420, restMs: 180, shakes: 12, shakeMs: 60, tilt: 0.5 };
const HALO = { rise: -260, riseMs: 667, settle: 24, settleMs: 333, holdMs: 167, fadeMs: 166 };
const BEAM = { at: [700, 780, 1070], inMs: 60, outMs: 240 };
/** The awards come out of its light. */
const BURST = { at: 1333, ms: 300, scale: 1.75 };
/** What comes out of the gate takes it away. Without a line nothing comes: the gate waits no longer. */
const WAITS_MS = 1500;
const FLASH = { ms: [375, 375, 583, 460], to: [4, 5, 7, 3], strength: 0.4 };

export interface RecruitEffectView extends Skins.RecruitEffectViewSkin {}

/** The gate gathers power and bursts: then the awards are there. */
@UIDef('skins.RecruitEffectViewSkin', 'UI_Popup_Top')
export class RecruitEffectView extends UIView {
  #show: RecruitShow | undefined;
  #clips: MCComponent[] = [];

  override holds() {
    return 'moment' as const;
  }

  protected override init(): void {
    super.init();
    this.closesAnywhere();
  }

  override open(show: RecruitShow): void {
    super.open();
    this.#show = show;
    // the awards follow the burst at once; without a line, opening them tries again
    loadView('RecruitGetView').catch(tolerate);
    fetchReveals(show.sp);
    this.#comeNear();
    this.#land();
    this.standsIn(NEAR.ms);
    const { imgGlow, imgHalo } = this;
    for (const part of this.#moving) part.alpha = 0;
    this.grpShield.visible = true;
    this.#play('zbxt_mc_cjtai', this.grpShield, -1);

    Object.assign(imgGlow, { visible: true, alpha: 0.7 });
    const shake = tween(imgGlow, { loop: true });
    for (const { offset, ms } of SHAKE) shake.to({ x: 360 + offset }, ms);
    Object.assign(imgHalo, { y: 660 });
    tween(imgHalo).to({ alpha: 1, y: 660 + HALO.rise }, HALO.riseMs).to({ y: 660 + HALO.rise + HALO.settle }, HALO.settleMs)
      .wait(HALO.holdMs).to({ alpha: 0 }, HALO.fadeMs);
    this.#beams.forEach((beam, i) => tween(beam).wait(BEAM.at[i]).to({ alpha: 1 }, BEAM.inMs).to({ alpha: 0 }, BEAM.outMs));
    tween(this.grpBurst).wait(BURST.at).call(() => this.#burst());
  }

  override close(): void {
    super.close();
    App.TimerMgr.remove(this.leave, this);
    for (const part of [...this.#moving, this.imgCase, this.imgShade, this.grpBurst, this.grpScene]) stopTweens(part);
    for (const clip of this.#clips.splice(0)) MCComponent.release(clip);
  }

  /** What it has brought covers it first: nobody taps the page that lies behind it. */
  override closeWidget(): void {
    const show = this.#show;
    if (!show) return;
    this.#show = undefined;
    App.TimerMgr.doTimer(WAITS_MS, 1, this.leave, this);
    services.recruit.tell('RecruitGetView', show);
  }

  leave(): void {
    super.closeWidget();
  }

  get #beams() {
    return [this.imgBeam1, this.imgBeam2, this.imgBeam3];
  }

  get #flashes() {
    return [this.imgFlash1, this.imgFlash2, this.imgFlash3, this.imgFlash4];
  }

  get #moving() {
    return [this.imgGlow, this.imgHalo, ...this.#beams, ...this.#flashes];
  }

  #comeNear() {
    const { grpScene, width, height } = this;
    fitStage(grpScene, this);
    const scale = Math.min(NEAR.largest, height / grpScene.height);
    tween(grpScene).to({ scaleX: scale, scaleY: scale, x: (width - grpScene.width * scale) / 2, y: 0 }, NEAR.ms, ease.cubicOut);
  }

  #land() {
    const { imgCase, imgShade } = this;
    Object.assign(imgCase, { visible: true, y: CASE.y - CASE.height, rotation: 0 });
    Object.assign(imgShade, { visible: true, alpha: 0 });
    tween(imgShade).to({ alpha: 1 }, CASE.ms / 2);
    const way = tween(imgCase).to({ y: CASE.y }, CASE.ms, ease.bounceOut).wait(CASE.restMs);
    for (let i = 1; i <= CASE.shakes; i++) way.to({ rotation: i * CASE.tilt * (i % 2 ? 1 : -1) }, CASE.shakeMs);
  }

  #burst() {
    stopTweens(this.imgGlow);
    this.imgGlow.visible = this.grpShield.visible = this.imgCase.visible = this.imgShade.visible = false;
    Object.assign(this.#play('zbxt_mc_cjtaibz', this.grpBurst, 1), { scaleX: BURST.scale, scaleY: BURST.scale });
    tween(this.grpBurst).wait(BURST.ms).call(() => this.closeWidget());
    this.#flashes.forEach((flash, i) => {
      Object.assign(flash, { alpha: FLASH.strength, scaleX: 1, scaleY: 1 });
      tween(flash).to({ alpha: 0, scaleX: FLASH.to[i], scaleY: FLASH.to[i] }, FLASH.ms[i]);
    });
  }

  #play(name: string, group: Container, times: number) {
    const clip = MCComponent.obtain(name, times);
    this.#clips.push(clip);
    return group.addChild(Object.assign(clip.movieClip, { blendMode: 'add' as const }));
  }
}
