import { CharacterSkill } from '../../battle/simulation/lead/CharacterSkill.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import type { Component } from '../../engine/components/Component.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { CharacterSkillButton } from './CharacterSkillButton.ts';

const OPENS_AT = 195;
const READY = -1;
const SKILLS = [CharacterSkill.SKILL_1, CharacterSkill.SKILL_2, CharacterSkill.SKILL_3];

/** The skills of the lead character, ready to be cast. */
export class LeadSkillBar {
  readonly #buttons: CharacterSkillButton[];

  constructor(slots: readonly Component[]) {
    this.#buttons = slots.map((slot, i) => {
      slot.addComponent(Click).trigger = () => CharacterSkill.getInst().castSkill(SKILLS[i]);
      return new CharacterSkillButton(slot as unknown as Skins.CharacterSkillSlotSkin, SKILLS[i]);
    });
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
