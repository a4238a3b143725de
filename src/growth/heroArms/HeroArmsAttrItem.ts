/*
 * Fills one panel with the attributes of an arm, for its level or its step, and either as they are
 * or as they will be after the next one. `updateData` picks the pairs first, and their number then
 * decides which lines and arrows are used.
 */
import { TextColor } from '../../core/values/TextColor.ts';
import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { getLevelAttrs, getStepAttrs, showAttrs } from './attributes.ts';
import type { HeroArmsRecord } from './HeroArmsModel.ts';
import { linesOf } from './panels.ts';

/** What a panel tells of: levels or steps. */
export const AttrKind = { level: 0, step: 1 } as const;
const TITLES = { now: 'yx_fonts_dqsx_png', next: 'yx_fonts_xjsx_png' } as const;

export interface HeroArmsAttrItem extends Skins.HeroArmsAttrItemSkin {}

/** What an arm's level or step gives, now or after the next one. */
export class HeroArmsAttrItem extends Component {
  constructor() {
    super();
    this.skinName = 'skins.HeroArmsAttrItemSkin';
  }

  updateData({ tid, lv = 0, step = 0 }: HeroArmsRecord, kind: number, isNext: boolean): void {
    // 1 for the coming panel, so an arm at level 5 is shown with the attributes of level 6.
    const gain = Number(isNext);
    const pairs = kind === AttrKind.level ? getLevelAttrs(tid, lv + gain) : getStepAttrs(tid, step + gain);
    this.titleImg.source = isNext ? TITLES.next : TITLES.now;
    const { labels, arrows } = linesOf(this, pairs.length);
    showAttrs(labels, pairs, TextColor._GRAY);
    arrows.forEach((arrow, line) => {
      // Arrows belong to the coming panel only, and there just to lines that have an attribute.
      arrow.visible = isNext && line < pairs.length;
    });
  }
}

registerSkinClass('HeroArmsAttrItem', HeroArmsAttrItem);
