/*
 * Fills one card skin either with an award, over a ground picked by the item's quality, or with a
 * bare number over one fixed ground. Both ways set the same four skin parts, emptying those they
 * don't use, so a card can be filled again without traces of what it showed before.
 */
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { Component } from '../../../engine/components/Component.ts';
import { registerSkinClass } from '../../../engine/skins/theme.ts';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';

/** By quality; 8 and 9 look like 7. */
const GROUNDS = [
  'ev_card_face_1_png', 'ev_card_face_2_png', 'ev_card_face_3_png', 'ev_card_face_4_png', 'ev_card_face_5_png', 'ev_card_face_6_png',
  'ev_card_face_7_png',
];

export interface CardFace extends Skins.CardFaceSkin {}

const GOLD = GROUNDS[5];

/** What a card of 156 × 208 hides: an award, framed by its quality, or a number. */
export class CardFace extends Component {
  constructor() {
    super();
    this.skinName = 'skins.CardFaceSkin';
  }

  show({ k, v }: AwardEntry): void {
    const item = ItemConfig.getData(k);
    // Without an item, or with a quality of 0 or one that isn't a number, `|| 1` leads to the
    // first ground. Quality 3 gives index 2.
    this.imgGround.source = GROUNDS[Math.min(GROUNDS.length, Number(item?.quality) || 1) - 1];
    this.imgThing.source = item?.icon;
    this.labCount.text = BigNumUtils.format(v);
    this.labNumber.text = '';
  }

  showNumber(number: number): void {
    this.imgGround.source = GOLD;
    this.imgThing.source = undefined;
    this.labCount.text = '';
    this.labNumber.text = number;
  }
}

registerSkinClass('CardFace', CardFace);
