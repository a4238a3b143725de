import { i18n } from '../../core/i18n.ts';
import { Component } from '../../engine/components/Component.ts';
import { lookOf } from './JigsawConst.ts';

const HIGHEST = 8350;

export interface JigsawBigNumItem extends Skins.JigsawBigNumItemSkin {}

/** The sum of a colour's numbers, and how high it can grow. */
export class JigsawBigNumItem extends Component {
  constructor() {
    super();
    this.skinName = 'skins.JigsawBigNumItemSkin';
  }

  setData({ colorNum, num }: { colorNum: number; num: number }, highest: number): void {
    const { large, text } = lookOf(colorNum);
    this.imgBg.source = large;
    Object.assign(this.labNum, { text: num, textColor: text });
    this.labLim.text = i18n(HIGHEST, highest);
  }
}
