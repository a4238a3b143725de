/*
 * Shows one number of the board, or a placeholder picture and an empty label while num is
 * undefined. It remembers what the last setData showed, so the clips play only on the change from
 * unknown to known.
 */
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { Component } from '../../engine/components/Component.ts';
import { lookOf } from './JigsawConst.ts';

const UNKNOWN = 'hlptu_img_dmh_png';
const TURNS_UP = ['hlptu_mc_zz', 'hlptu_mc_sg'];

export interface JigsawVerNumItem extends Skins.JigsawVerNumItemSkin {}

/** A number that lies under a piece. */
export class JigsawVerNumItem extends Component {
  #isKnown = false;

  constructor() {
    super();
    this.skinName = 'skins.JigsawVerNumItemSkin';
  }

  /** A number that has just been found turns up in light. */
  setData({ colorNum, num }: { colorNum?: number; num?: number }, isPlayed: boolean): void {
    const isKnown = num !== undefined;
    const look = lookOf(colorNum ?? 0);
    this.imgBg.source = isKnown ? look.small : UNKNOWN;
    Object.assign(this.labNum, { text: num ?? '', textColor: look.text });
    if (isKnown && !this.#isKnown && isPlayed) {
      for (const clip of TURNS_UP) this.grpEff.addChild(MCComponent.obtain(clip).movieClip);
    }
    // Updated even when no clip may play, so a later refresh does not take an old number for a new
    // one.
    this.#isKnown = isKnown;
  }
}
