import { i18n, tr1 } from '../../core/i18n.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { MasteryConfig } from './MasteryConfig.ts';

const FULL_VALUE = 7469;

export type MasterySkill = Tables['mastery_skill'];

/** Flat values are whole, shares have one decimal. */
export const shownValue = ({ numtype }: MasterySkill, value: number): string => (numtype === 1 ? String(Math.round(value)) : `${value.toFixed(1)}%`);

/** "攻击：+120" */
export const slotValue = (skill: MasterySkill, value: number): string => `${skill.desc}：${shownValue(skill, value)}`;

export const fullValue = ({ numtype, addattr }: MasterySkill) => tr1(FULL_VALUE, numtype === 1 ? addattr : `${addattr}%`);

/** What a promotion has added; a bonus goes before it. */
export function gainOf(skill: MasterySkill, { k, v }: { k: number; v: number }): [title: string, gain: string] {
  return [k > 0 ? i18n(7489, k) : i18n(7478), `${skill.desc}+${skill.numtype === 1 ? v : `${v}%`}`];
}

export interface SkillCard extends Skins.SkillCardSkin {}

/** A skill that can be mastered: its picture, its name, what it raises and how far. */
export class SkillCard extends Component {
  constructor() {
    super();
    this.skinName = 'skins.SkillCardSkin';
  }

  show(id: number): void {
    const skill = MasteryConfig.getMasterySkill(id);
    this.visible = skill !== undefined;
    if (!skill) return;
    this.imgFrame.source = ItemUtils.getFrameByQuality(skill.color);
    this.imgIcon.source = skill.icon;
    ColorUtils.setTextColorByQuality(this.labName, skill.name, skill.color);
    this.labDesc.text = skill.desc;
    this.labFull.textFlow = fullValue(skill);
  }
}

registerSkinClass('SkillCard', SkillCard);
