import { Bitmap } from '../engine/display/Bitmap.ts';
import { Container } from '../engine/display/Container.ts';
import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { STAGE_RESIZE, TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_OUT, TOUCH_TAP } from '../engine/events.ts';
import { host } from '../engine/host.ts';
import { Label } from '../engine/text/Label.ts';
import { wallTime } from '../engine/loop.ts';
import { markup, type TextFlow } from '../engine/text/markup.ts';
import { onReset } from '../engine/reset.ts';
import { resources } from '../engine/resources/resources.ts';
import { type Stage, stage } from '../engine/display/Stage.ts';
import { tween } from '../engine/animation/tweens.ts';
import { greyFilter, tint } from './colourFilters.ts';
import { page } from './HostPage.ts';
import { HttpClient } from './HttpClient.ts';
import { type AccountRole, MainData, type ServerRecord } from './MainData.ts';

type Value = string | number;

const PRESSED = 0.9;
/** Screens this narrow, by width through height, have a camera or a clock at the top. */
const TALL_SCREEN = 0.5;
const VERSION_LABEL = { x: 25, y: 5, yOnTallScreens: 65, size: 18 };
const TOAST = { textSize: 22, height: 30, backHeight: 34, margin: 30, minWidth: 199, rise: 100 };

interface Adaptation {
  stage: Stage;
  width: number;
  height: number;
  onResize?: () => void;
}

/** Helpers of the login side, which the game uses too. */
export class LoginUtil {
  static #adaptation: Adaptation | undefined;
  /** Until the game root takes over, the login side decides how large the stage is. */
  static #ownsStageSize = true;
  static #versionLabel: Label | undefined;

  static {
    onReset(() => {
      LoginUtil.#adaptation = LoginUtil.#versionLabel = undefined;
      LoginUtil.#ownsStageSize = true;
    });
  }

  /** A text of the login side, with {0}, {1}, ... replaced. */
  static tr(id: Value, ...values: Value[]): string {
    const text = MainData.LoginCfg[id]?.content ?? `{${id}}`;
    return values.reduce<string>((filled, value, i) => filled.replaceAll(`{${i}}`, () => String(value)), text);
  }

  static tr2(id: Value, ...values: Value[]): TextFlow {
    return markup.parse(LoginUtil.tr(id, ...values));
  }

  static getLoadNoticeText(): string {
    return LoginUtil.tr(12);
  }

  /** Moves the loading bar to a share of `width` pixels and `percent`. */
  static setGameProcess(width: number, percent: number, done: number, all: number): void {
    const bar = MainData.loginUI?.loadingBar;
    if (!bar) return;
    const share = all ? done / all : 0;
    bar.setProcess(width * share);
    bar.loadLabel.text = LoginUtil.tr(24, Math.floor(share * percent));
  }

  static removeLoginUI(): void {
    MainData.loginUI?.removeSelf();
  }

  /** A line that rises in the middle of the screen and fades. */
  static toast(text: string): void {
    const label = Object.assign(new Label(text), { size: TOAST.textSize, textColor: 0xffffff, touchEnabled: false });
    const back = LoginUtil.createBitmapByName('com_img_djhdqp_png');
    back.scale9Grid = { x: 99, y: 16, width: 1, height: 2 };
    back.height = TOAST.backHeight;
    back.width = Math.max(TOAST.minWidth, Math.ceil(label.width + TOAST.margin));
    label.x = (back.width - label.width) / 2;
    label.y = (back.height - label.height) / 2;
    const box = Object.assign(new Container(), { width: back.width, height: TOAST.height });
    box.addChild(back);
    box.addChild(label);
    const stage = LoginUtil.getStage();
    box.x = (stage.stageWidth - box.width) / 2;
    box.y = (stage.stageHeight - box.height) / 2;
    stage.addChild(box);
    tween(box).to({ y: box.y - TOAST.rise }, 150).to({ alpha: 0 }, 1000).call(box.removeSelf, box);
  }

  /** Counts a step of the start-up at the account server. */
  static recordData(step: number): void {
    const { accURL, channel, idfa } = MainData.gameCfg;
    const text = `cid=${channel}&idfa=${idfa ?? ''}&step=${step}&ts=${wallTime()}`;
    HttpClient.normalRequest(`${accURL}/action/user/deviceStep`, text);
  }

  /** Counts a step at the publisher. */
  static dataPlacement(point: number): void {
    page.QvSdk?.dataPlacement?.({ action: point });
  }

  /** Counts a step at both. */
  static report(step: number, point: number): void {
    LoginUtil.recordData(step);
    LoginUtil.dataPlacement(point);
  }

  /** Fits a design size into the window, now and at each resize. */
  static startFullscreenAdaptation(stage: Stage, width: number, height: number, onResize?: () => void): void {
    LoginUtil.#adaptation = { stage, width, height, onResize };
    LoginUtil.stageOnResize();
  }

  /** From here on the game alone decides the stage's size; the login side only follows it. */
  static leaveStageSize(): void {
    LoginUtil.#ownsStageSize = false;
    LoginUtil.stageOnResize();
  }

  static stageOnResize(): void {
    const adaptation = LoginUtil.#adaptation;
    if (!adaptation) return;
    const { stage, onResize } = adaptation;
    stage.remove(STAGE_RESIZE, LoginUtil.stageOnResize, LoginUtil);
    if (LoginUtil.#ownsStageSize) fitStage(adaptation);
    LoginUtil.#placeVersionLabel();
    MainData.loginUI?.resetUI();
    MainData.loginTips?.resetUI();
    onResize?.();
    // after the game, which may change the stage's size
    stage.on(STAGE_RESIZE, LoginUtil.stageOnResize, LoginUtil, false, -1);
    page.FirstLoading?.instance?.upBG();
  }

  static getStage(): Stage {
    return LoginUtil.#adaptation?.stage ?? stage;
  }

  static getWidth(): number {
    return LoginUtil.getStage().stageWidth;
  }

  static getHeight(): number {
    return LoginUtil.getStage().stageHeight;
  }

  static isTallScreen(): boolean {
    return LoginUtil.getWidth() / LoginUtil.getHeight() < TALL_SCREEN;
  }

  /** Shows the version, above everything that is on the stage. */
  static refreshVersionInfo(): void {
    const { x, size } = VERSION_LABEL;
    LoginUtil.#versionLabel ??= Object.assign(new Label(`v${MainData.gameCfg.version}`), {
      size, textColor: 0xffffff, touchEnabled: false, x,
    });
    LoginUtil.#placeVersionLabel();
    LoginUtil.getStage().addChild(LoginUtil.#versionLabel);
  }

  static #placeVersionLabel() {
    const { y, yOnTallScreens } = VERSION_LABEL;
    if (LoginUtil.#versionLabel) LoginUtil.#versionLabel.y = LoginUtil.isTallScreen() ? yOnTallScreens : y;
  }

  static getVerText(): Label | undefined {
    return LoginUtil.#versionLabel;
  }

  /** A button made of a plain picture: it shrinks under the finger. */
  static setBtnEffect(button: DisplayObject, isOn = true): void {
    button.touchEnabled = isOn;
    LoginUtil.setPressLook(button, isOn);
  }

  static setPressLook(button: DisplayObject, isOn: boolean): void {
    const change = isOn ? button.on : button.remove;
    change.call(button, TOUCH_BEGIN, LoginUtil.minifyBtn, LoginUtil);
    for (const type of [TOUCH_END, TOUCH_OUT, TOUCH_CANCEL]) change.call(button, type, LoginUtil.restoreBtn, LoginUtil);
  }

  static minifyBtn({ currentTarget }: { currentTarget: DisplayObject }): void {
    scaleKeepingMirror(currentTarget, PRESSED);
  }

  /** A finger that slides off the button still taps it. */
  static restoreBtn({ type, currentTarget }: { type: string; currentTarget: DisplayObject }): void {
    scaleKeepingMirror(currentTarget, 1);
    if (type === TOUCH_OUT) currentTarget.dispatchEventWith(TOUCH_TAP);
  }

  static createBitmapByName(key: string): Bitmap {
    return new Bitmap(resources.get(key));
  }

  /** The picture of a server's state. */
  static getLabelTag2(label: string): string {
    if (label.includes('4')) return 'dl_fonts_xin_png';
    if (label.includes('3')) return 'dl_fonts_wei_png';
    if (label.includes('5')) return 'dl_fonts_back_png';
    return 'dl_fonts_huo_png';
  }

  /** The server that the account most likely wants: where it played last, or the newest. */
  static getLastServer(): ServerRecord | undefined {
    const { gsl = [], newServer, preSid } = MainData.accountData;
    const last = preSid ? gsl.findLast((server) => String(server.id) === String(preSid)) : undefined;
    return last ?? newServer ?? undefined;
  }

  static getRoleByServerId(id: Value): AccountRole | undefined {
    return MainData.accountData.rl?.find((role) => String(role.sid) === String(id));
  }

  /** Tints in a colour, or greys without one. */
  static setLgGrayFilter(object: DisplayObject, isOn: boolean, colour?: number): void {
    if (!isOn) object.filters = undefined;
    else object.filters = [colour === undefined ? greyFilter : tint(colour)];
  }
}

/** Wider windows than the design get a wider stage of the same height. */
function fitStage({ stage, width, height }: Adaptation) {
  const wider = Math.max(1, host.innerWidth / host.innerHeight / (width / height));
  stage.scaleMode = 'fixedWidth';
  stage.setContentSize(Math.floor(width * wider), Math.floor(height * wider));
}

function scaleKeepingMirror(object: DisplayObject, scale: number) {
  object.scaleX = object.scaleX < 0 ? -scale : scale;
  object.scaleY = object.scaleY < 0 ? -scale : scale;
}
