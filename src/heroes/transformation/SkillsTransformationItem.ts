/*
 * Draws one talent and the ways that lead to it, and passes a tap on to the transformation model.
 * show() stores the node and then asks the model for every mark, so it has to run before the first
 * tap and again whenever a choice or the selection changes. The item keeps no state besides that
 * node.
 */
import { services } from '../../core/services.ts';
import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { type TalentNode, tierLook } from './MercenaryTransformationViewModel.ts';

type Way = 1 | 2 | 3;

/** Where ways come from: from above on the left, from below on the left, from straight below. */
const [ABOVE, BELOW, STRAIGHT]: Way[] = [1, 2, 3];

export interface SkillsTransformationItem extends Skins.SkillsTransformationItemSkin {}

/** A talent of the tree, with the ways that lead to it. */
export class SkillsTransformationItem extends Component {
  #node!: TalentNode;

  constructor() {
    super();
    this.skinName = 'skins.SkillsTransformationItemSkin';
    // The node is read at the time of the tap, so an item that is given another node by show()
    // needs no new handler.
    this.grpNode.addComponent(Click).trigger = () => {
      const { skillId, count, icon, name, index } = this.#node;
      services.mercenaryTransformation.setSkillId(skillId, count, icon, name, index);
    };
  }

  show(node: TalentNode): void {
    this.#node = node;
    const { hid, count: tier, index, skillId, icon } = node;
    const { mercenaryTransformation: model } = services;
    const isChosen = model.isActive(hid, tier, skillId);
    // Tier 1 needs canActive() alone; a later tier also needs isshow() to hold for the tier before
    // it.
    const isReached = model.canActive(hid, tier) && (tier === 1 || model.isshow(hid, tier - 1));
    this.imgFrame.source = tierLook(tier).frame;
    this.imgIcon.source = icon;
    this.imgVeil.visible = !isChosen;
    this.imgChosen.visible = isChosen;
    this.imgLock.visible = !isReached;
    this.imgHint.visible = isReached && !model.isshow(hid, tier);
    this.imgSelect.visible = model.count === tier && model.index === index;
    this.#drawWays();
  }

  #drawWays() {
    const { hid, count: tier, index } = this.#node;
    const { mercenaryTransformation: model } = services;
    // Compares the number of talents here with the tier before. One followed by two gives 2: index
    // 0 gets BELOW, index 1 ABOVE. Two followed by one gives 0.5 and both ways. Tier 1 and ratios
    // without an entry get no way.
    const ratio = tier === 1 ? 0 : model.getSkillNumByCount(tier) / model.getSkillNumByCount(tier - 1);
    // tiers split up and join again
    const shown: Way[] = { 2: [[BELOW], [ABOVE]][index], 0.5: [ABOVE, BELOW], 3: [[STRAIGHT], [BELOW], [ABOVE]][index] }[ratio] ?? [];
    const isTaken = model.chosenOf(hid, tier) === index;
    // Where two ways join, the choice in the tier before decides which one lights up: 0 gives
    // ABOVE, 1 gives BELOW. Without a choice the index is -1, which finds nothing, so neither
    // lights up.
    const lit = ratio === 0.5 ? [ABOVE, BELOW][model.chosenOf(hid, tier - 1) ?? -1] : shown[0];
    const ways = { 1: [this.way1, this.way11], 2: [this.way2, this.way22], 3: [this.way3, this.way33] } as const;
    // Object.entries() turns the keys into strings, hence Number() before they are compared with a
    // way.
    for (const [way, [plain, light]] of Object.entries(ways)) {
      plain.visible = shown.includes(Number(way) as Way);
      light.visible = isTaken && lit === Number(way);
    }
  }
}

registerSkinClass('SkillsTransformationItem', SkillsTransformationItem);
