import { CharacterSkill } from '../../battle/simulation/lead/CharacterSkill.ts';
import { held } from '../../core/attention.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { i18n } from '../../core/i18n.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { viewOf } from '../../core/views.ts';
import type { Component } from '../../engine/components/Component.ts';
import { isUnderFinger } from '../../engine/display/hits.ts';
import { handOn, isSteady, READ_MS } from '../../engine/display/taps.ts';
import type { FingerEvent } from '../../engine/events.ts';
import { now } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Wait } from '../../framework/behaviors/Wait.ts';
import { CharacterSkillButton } from './CharacterSkillButton.ts';

const OPENS_AT = 195;
const READY = -1;
const SKILLS = [CharacterSkill.SKILL_1, CharacterSkill.SKILL_2, CharacterSkill.SKILL_3];
/** From the end of one fight to the next one at most, and between two looks at them. */
const BETWEEN_MS = 9000;
const LOOK_MS = 50;

/** Or will be within the second for which it shows a 0. */
const isReady = (id: number) => {
  const { levels } = user;
  return levels.getSkillIsOpen(id) && (levels.getSkillCd(id) ?? 0) < 1 && levels.getSkillRemaUseNum(id) > 0;
};

/** The skills of the lead character, ready to be cast. */
export class LeadSkillBar {
  readonly #slots: readonly Component[];
  readonly #buttons: CharacterSkillButton[];
  #firedAt = -Infinity;
  #asked = 0;

  constructor(slots: readonly Component[]) {
    this.#slots = slots;
    this.#buttons = slots.map((slot, i) => {
      slot.addComponent(Click).trigger = () => this.#press(SKILLS[i], slot);
      return new CharacterSkillButton(slot as unknown as Skins.CharacterSkillSlotSkin, SKILLS[i]);
    });
  }

  /** Whether a shot that the player has asked for is still to come. */
  get isAsked(): boolean {
    return this.#asked > 0;
  }

  /** Whoever presses between two fights fires as soon as the enemies are here; a row of taps is one shot, and no question. */
  async #press(id: number, slot: Component) {
    const isRow = isSteady() || now() - this.#firedAt < READ_MS;
    if (isRow && (user.levels.getSkillCd(id) ?? 0) >= 1) return;
    this.#asked++;
    try {
      if (isReady(id)) {
        const canFire = this.#canFire(id);
        new Wait(slot).for(canFire);
        if (!(await canFire)) return;
      }
      // a tap just after the shot asks nothing either
      this.#firedAt = now();
      await CharacterSkill.getInst().castSkill(id);
    } finally {
      this.#asked--;
    }
  }

  /**
   * Waits for the enemies, and for the skill, also those of the next attempt. No shot is fired unseen: it waits for players who look at
   * something else for a moment. None is fired in another level than it was meant for, nor when they have read how the fight has ended.
   */
  async #canFire(id: number) {
    const { battle } = services;
    const { id: level } = user.levels.chapter;
    const isNow = () => battle.inBattle && CharacterSkill.getInst().checkAllowCast(id);
    const isSeen = () => App.SceneMgr.getCurrScene() === SceneId.IDLE && !held().has('window');
    const isWished = () => user.levels.chapter.id === level && !viewOf('BattleResultLoseView') && !viewOf('BattleResultWinView');
    for (const end = now() + BETWEEN_MS; !isNow() || !isSeen(); await App.TimerMgr.sleep(LOOK_MS)) if (!isWished() || now() >= end) return false;
    return true;
  }

  /** Only to a skill that looks ready. */
  tapThrough(event: FingerEvent): void {
    const tapped = this.#slots.find((slot, i) => isReady(SKILLS[i]) && isUnderFinger(slot, event));
    if (tapped) handOn(tapped, { x: event.stageX, y: event.stageY });
  }

  /** Takes over how long the skills cool down. */
  open(): void {
    for (const button of this.#buttons) button.setConfCd(user.levels.getSkillConfCd(button.id));
  }

  drawTimes(): void {
    const { levels } = user;
    for (const button of this.#buttons) {
      const { id } = button;
      const cooldown = levels.getSkillCd(id) ?? READY;
      const left = levels.getSkillRemaUseNum(id);
      if (cooldown >= 0) {
        button.setCd(String(Math.floor(cooldown)), left, cooldown);
      } else if (levels.getSkillIsOpen(id)) {
        const { normal, lack } = ColorUtils._cc;
        const uses = `<font color='${left > 0 ? normal : lack}'>${left}</font>/${levels.getSkillSumUseNum(id)}`;
        button.setCd(uses, left, READY);
      } else {
        button.setCd('', left, 0);
      }
    }
  }

  drawStates(): void {
    const { levels } = user;
    for (const button of this.#buttons) {
      const { id } = button;
      const lock = i18n(OPENS_AT, levels.getSkillOpenLv(id));
      button.setStateDatas(levels.getSkillIsOpen(id), levels.getSkillIcon(id), lock, levels.getSkillRemaUseNum(id));
    }
  }
}
