/*
 * Draws one mastery slot as filled, ready to open or locked, and makes it the chosen slot when
 * tapped. The owner passes position, degree and condition to show(), which looks up the skill
 * through the mastery service and the config. It is registered by name so that skins can use it.
 */
import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { MasteryConfig } from './MasteryConfig.ts';

const Text = { canOpen: 7463, atDegree: 7464 } as const;
const EMPTY_QUALITY = 1;

interface Slot {
  pos: number;
  /** The hero's degree, and what the slot needs. */
  breakLv: number;
  condition: number;
}

export interface MasteryItem extends Skins.MasteryItemSkin {}

/** One of a hero's slots. */
export class MasteryItem extends Component {
  #pos = 0;

  constructor() {
    super();
    this.skinName = 'skins.MasteryItemSkin';
    // Reads #pos at the tap, so one item can be shown for another slot later.
    this.addComponent(Click).trigger = () => services.mastery.setPos(this.#pos);
  }

  show({ pos, breakLv, condition }: Slot): void {
    this.#pos = pos;
    const { mastery } = services;
    const slot = mastery.getMasteryData(pos);
    const skill = slot && MasteryConfig.getMasterySkill(slot.s);
    // A slot without a skill gets the frame of the lowest quality used here, 1.
    this.imgFrame.source = ItemUtils.getFrameByQuality(skill?.color ?? EMPTY_QUALITY);
    this.imgIcon.source = skill?.icon;
    this.imgLock.visible = !slot;
    // With a condition of 5, a degree of 3 shows the closed label and the text naming degree 5; a
    // degree of 5 shows the text that it can be opened.
    this.labClosed.visible = !slot && breakLv < condition;
    UIUtils.setGrayFilter(this.grpSkill, !slot);
    if (skill) ColorUtils.setTextColorByQuality(this.labName, skill.name, skill.color);
    else if (breakLv >= condition) this.labName.text = i18n(Text.canOpen);
    else this.labName.textFlow = tr1(Text.atDegree, condition);
    // Compared when show() runs, with the position that the service holds then.
    this.imgSelect.visible = mastery.pos === pos;
  }
}

registerSkinClass('MasteryItem', MasteryItem);
