import { utils } from '../../core/utils.ts';
import type { Group } from '../../engine/components/Group.ts';
import { markup } from '../../engine/text/markup.ts';
import { Shape } from '../../engine/display/Shape.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';

/** What a skill's name looks like while it is locked. */
const NAMES: Readonly<Record<number, string>> = {
  101: 'zjm_fonts_jdkx_png', 102: 'zjm_fonts_qyzl_png', 103: 'zjm_fonts_fzjg_png',
};
const SHADE = 0.6;
const MARGIN = 8;
const BLINK = { dim: 0.25, ms: 700 };
const READY = -1;

/** A skill of the lead character: a shade runs out while it cools down, then its frame blinks. */
export class CharacterSkillButton {
  confCd = 0;
  /** Seconds until it is ready; below 0 it is. */
  cD: number | undefined;
  remaN = 0;
  isAction = false;
  readonly #circle: Group;
  readonly #mask = new Shape();
  #text: string | undefined;

  constructor(private readonly parts: Skins.CharacterSkillSlotSkin, readonly id: number) {
    const { grpCont, grpMaskTarget, imgUse, labTip } = parts;
    const [x, y] = [grpCont.width / 2, grpCont.height / 2];
    this.#circle = utils.drawCircle(x, y, Math.min(x, y) - MARGIN, SHADE);
    this.#circle.visible = false;
    grpMaskTarget.addChild(this.#circle);
    grpMaskTarget.addChild(this.#mask);
    labTip.text = '';
    imgUse.visible = false;
  }

  setConfCd(seconds: number): void {
    this.confCd = seconds;
  }

  /** A cooldown of 0 or more runs; -1: ready. */
  setCd(text: string, remaining: number, cooldown: number): void {
    this.remaN = remaining;
    this.cD = cooldown;
    if (text !== this.#text) this.parts.labTip.textFlow = markup.parse(text);
    this.#text = text;
    this.#showCooldown(cooldown);
  }

  setStateDatas(isOpen: boolean, icon: string, lockText: string, remaining: number): void {
    const { labWho, labLvLim, imgHd, imgIconName, imgUse, imgIcon } = this.parts;
    this.remaN = remaining;
    labWho.visible = labLvLim.visible = imgHd.visible = imgIconName.visible = !isOpen;
    imgIcon.source = icon;
    if (isOpen) {
      if (this.cD === 0) this.#showCooldown(READY);
      return;
    }
    labLvLim.text = lockText;
    imgIconName.source = NAMES[this.id];
    imgUse.visible = false;
  }

  #showCooldown(cooldown: number) {
    const { imgUse, grpMaskTarget, labTimes } = this.parts;
    const isRunning = cooldown >= 0;
    labTimes.visible = labTimes.inLayout = !isRunning;
    this.#circle.visible = isRunning && cooldown > 0;
    const share = isRunning && this.confCd ? Math.min(1, cooldown / this.confCd) : 0;
    utils.changeGraphics(grpMaskTarget, this.#circle, this.#mask, share);
    if (isRunning) {
      stopTweens(imgUse);
      imgUse.visible = this.isAction = false;
      return;
    }
    if (this.isAction || this.remaN <= 0) return;
    this.isAction = true;
    Object.assign(imgUse, { visible: true, alpha: 1 });
    const { dim, ms } = BLINK;
    tween(imgUse, { loop: true }).set({ alpha: dim }).to({ alpha: 1 }, ms).to({ alpha: dim }, ms);
  }
}
