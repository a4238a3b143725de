import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { momentsNow, topWindow } from '../../core/attention.ts';
import { user } from '../../core/user.ts';
import { viewOf } from '../../core/views.ts';
import { App } from '../../framework/App.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { isSeen } from '../effects/awardFlight.ts';
import { boxesOfLines } from '../items/awardLines.ts';
import { boxesRead, footOfSky, topOfWindows } from '../items/boxesRead.ts';
import { boxesIn, freeBand } from '../items/freeBand.ts';
import { Money } from '../screen/Money.ts';
import { Layer } from '../views/Layer.ts';
import { UIView } from '../views/UIView.ts';

const GAIN = { font: 'zjm_fonts_zll_fnt', sign: '+', arrow: 'zjm_fonts_jt_png', drift: -20 };
const LOSS = { font: 'zjm_fonts_zlxj_fnt', sign: '-', arrow: 'zjm_fonts_jt1_png', drift: 20 };
/** How much of the change the number shows, step by step. */
const ROLL = [0.2, 0.35, 0.5, 0.6, 0.7, 0.75, 0.8, 0.85, 0.9, 0.95, 1];
const ROLL_FROM = 300;
const ROLL_STEP = 50;
/** It comes nearer than it stays, but leaves the title beside it free. */
const FROM = 1.25;
const FLASH = 190;
const LETTER = 18;
const GAP = 50;
const LOOK_MS = 100;
/** So high is the money at the head of a page: right below it is the place of this, as long as it covers little there. */
const MONEY = 60;
/** What of the plate is read, and how far the plate and its light reach above that. */
const PLATE = { x: -14, top: 66, width: 290, height: 32, light: 21 };

export interface AvatarScoreView extends Skins.AvatarScoreSkin {}

/** The fight score has changed: the number rolls from the old to the new one. */
@UIDef('skins.AvatarScoreSkin', 'UI_Tips')
export class AvatarScoreView extends UIView {
  #roll = {};
  /** The window that it lies over. */
  #window: BaseUiView | undefined;

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
  }

  override open(): void {
    super.open();
    this.scoreGroup.visible = false;
    App.TimerMgr.doTimer(LOOK_MS, 0, this.#begin, this);
    this.#begin();
  }

  /** Results and reveals are read first: it would lie over their titles. */
  #begin() {
    if (momentsNow().length) return;
    App.TimerMgr.remove(this.#begin, this);
    const { fightScore, oldShiver } = user.userProperty;
    const change = BigNumUtils.minus(fightScore, oldShiver);
    this.score.text = BigNumUtils.format(oldShiver);
    if (Number(change) === 0) {
      this.closeWidget();
      return;
    }
    this.#place();
    // where the head of the page counts up by itself, this only tells by how much
    const totals = [viewOf('StatusBar')?.txtScore, viewOf('HomeTopView')?.bitmapScore];
    this.skinState = !this.#window?.hasShade() && totals.some((total) => total && isSeen(total)) ? 'change' : 'whole';
    App.TimerMgr.doFrame(1, 0, this.#follow, this);
    const look = Number(change) > 0 ? GAIN : LOSS;
    this.addScore.font = look.font;
    this.addScore.text = look.sign + BigNumUtils.format(change.replace('-', ''));
    this.imgType.source = look.arrow;
    // first: it has ended before the view closes, however long a frame takes
    this.#rollFrom(oldShiver, change);
    this.#flyIn();
    this.#flash();
    this.#drift(look.drift, Math.max(...[0, ...ROLL].map((share) => scoreAt(oldShiver, change, share).length)));
  }

  /** In a window it keeps off whatever is read or tapped, on a battlefield off what the fight tells. */
  #place() {
    const { x, top, width, height, light } = PLATE;
    const stage = App.StageUtils;
    // it would keep off itself, too
    this.scoreGroup.visible = false;
    this.#showMoney();
    this.#window = topWindow();
    const [boxes, from, to] = this.#window
      ? [[...boxesRead(), ...boxesOfLines()], topOfWindows(), stage.getHeight() / 2]
      : [boxesIn([...App.ViewMgr._opens.values()].filter((view) => view !== this), LayerMgr.getLayer(Layer.UI_Tips)!), this.y + top, footOfSky()];
    // on very tall phones it begins below the camera
    const middle = stage.getWidth() / 2 + x;
    const belowMoney = this.#window && !this.#window.hasShade() ? { x: middle, top: from + MONEY } : undefined;
    const place = freeBand(boxes, { x: middle, width, height, from, to }, belowMoney);
    Object.assign(this.grpPlace, { x: place.x - (this.grpPlace.width * this.grpPlace.scaleX) / 2, y: place.top - this.y - light });
    this.scoreGroup.visible = true;
    this.#showMoney(this.#window?.hasShade() ? this.#window : undefined);
  }

  /** Nobody reads what lies in the shade of a pop-up: it would show through beside the number. Frames hide money by `visible`. */
  #showMoney(popup?: BaseUiView) {
    for (const money of [viewOf('StatusBar')?.grpMoney, viewOf('HomeTopView')?.group, ...Money.shown]) if (money) money.alpha = !popup || popup.contains(money) ? 1 : 0;
  }

  /** Who leaves that window has something else to read there. */
  #follow() {
    if (topWindow() !== this.#window) this.#place();
  }

  override close(): void {
    super.close();
    this.#showMoney();
    for (const method of [this.#begin, this.#follow]) App.TimerMgr.remove(method, this);
    for (const part of [this.scoreGroup, this.grpAdd, this.imgBg0, this.imgBg1, this.#roll]) stopTweens(part);
  }

  rollScore(old: string | number, change: string | number, share: number): void {
    this.score.text = scoreAt(old, change, share);
  }

  #flyIn() {
    Object.assign(this.scoreGroup, { alpha: 0, scaleX: FROM, scaleY: FROM });
    tween(this.scoreGroup)
      .to({ alpha: 1, scaleX: 1, scaleY: 1 }, 200)
      .call(() => {
        this.wGroup.x = this.score.x + this.score.width / 2;
      })
      .wait(1300 + 100)
      .call(this.closeWidget);
  }

  #flash() {
    this.imgBg0.alpha = 0;
    tween(this.imgBg0).to({ alpha: 0.25 }, 200).to({ alpha: 0 }, 400);
    Object.assign(this.imgBg1, { alpha: 0, scaleX: 1.05, scaleY: 1.05 });
    tween(this.imgBg1).wait(FLASH).to({ alpha: 1 }, 10).to({ alpha: 0, scaleX: 1.16, scaleY: 1.16 }, 450);
  }

  #rollFrom(old: string | number, change: string) {
    // apart from what it moves: each opening rolls on its own
    const roll = tween((this.#roll = {})).wait(ROLL_FROM - ROLL_STEP);
    for (const share of ROLL) roll.wait(ROLL_STEP).call(() => this.rollScore(old, change, share));
    const { userProperty } = user;
    roll.call(() => userProperty.setOldShiver(userProperty.fightScore));
  }

  /** Beside the longest number that it will roll through, if that shows. */
  #drift(distance: number, letters: number) {
    const group = this.grpAdd;
    Object.assign(group, { x: this.score.x + (this.score.visible ? LETTER * letters + GAP : 0), alpha: 0, verticalCenter: 0 });
    tween(group).wait(FLASH).to({ alpha: 1 }, 10).wait(900).to({ alpha: 0, verticalCenter: distance }, 330);
  }
}

function scoreAt(old: string | number, change: string | number, share: number): string {
  const passed = BigNumUtils.integerValue(BigNumUtils.mult(change, share));
  return BigNumUtils.format(BigNumUtils.plus(old, passed));
}
