import { MCComponent } from '../../core/clips/MCComponent.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import { App } from '../../framework/App.ts';
import { IconPlace } from '../../ui/icons/IconPlace.ts';
import { GainCard, largePicture } from '../../ui/items/GainCard.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { RecruitConst } from './RecruitConst.ts';

interface Cell {
  award: AwardEntry;
  /** The hero whom it has brought, and who has shown himself. */
  newHeroId?: number;
}

const SIZE = 110;
const SCALE = 1.38;
const SHOWN_AT = 40;
const POPS = [
  { scaleX: 0.81, scaleY: 1.28, ms: 80 }, { scaleX: 1.08, scaleY: 0.89, ms: 85 }, { scaleX: 1, scaleY: 1, ms: 80 },
];
const NAMED_AT = 460;
/** The light lies so far beyond the icon. */
const GLOW_MARGIN = 25;
/** Of the light about a card. */
const CARD_GLOW = 1.76;

export interface RecruitGetitem extends Skins.RecruitGetitemSkin {}

/** One award of a recruit: its icon pops in, then its name. A light plays about somebody new. */
export class RecruitGetitem extends Component {
  readonly #icon = Object.assign(new IconPlace(), { x: (-SIZE / 2) * SCALE, y: (-SIZE / 2) * SCALE, iconScale: SCALE });
  #card: GainCard | undefined;
  #glow: MCComponent | undefined;
  #cell!: Cell;

  /** With a size for it, the thing itself shows in place of its icon. */
  constructor(private readonly cardScale?: number, private readonly isAlone = true) {
    super();
    this.skinName = 'skins.RecruitGetitemSkin';
  }

  show(cell: Cell, isAnimated: boolean): void {
    this.#cell = cell;
    const { award: { k, v }, newHeroId } = cell;
    const item = ItemConfig.getData(k);
    if (this.cardScale && item && largePicture(item)) this.#showLarge(new GainCard(item, v, this.isAlone), this.cardScale);
    else {
      this.#icon.show({ itemData: item, count: v, isClick: false });
      this.grpIcon.addChild(this.#icon);
    }
    if (newHeroId !== undefined) this.#shine(HeroConfig.getHeroBaseConfig(newHeroId).quality);
    if (!isAnimated) {
      this.#showName();
      return;
    }
    Object.assign(this.grpIcon, { visible: false, scaleX: 0.238, scaleY: 0.681 });
    const pop = tween(this.grpIcon).wait(SHOWN_AT).wait(5).set({ visible: true });
    for (const { ms, ...scale } of POPS) pop.to(scale, ms);
    App.TimerMgr.doTimer(NAMED_AT, 1, this.#showName, this);
  }

  protected override leftStage(): void {
    super.leftStage();
    App.TimerMgr.remove(this.#showName, this);
    stopTweens(this.grpIcon);
    MCComponent.release(this.#glow);
    this.#glow = undefined;
  }

  #showLarge(card: GainCard, scale: number) {
    const [width, height] = [card.width * scale, card.height * scale];
    Object.assign(this, { width, height });
    Object.assign(this.grpIcon, { x: width / 2, y: height / 2 });
    this.#card = this.grpIcon.addChild(Object.assign(card, { x: -width / 2, y: -height / 2, scaleX: scale, scaleY: scale }));
  }

  #showName() {
    // a card has it
    if (this.#card) return;
    const item = ItemConfig.getData(this.#cell.award.k);
    if (item) ColorUtils.setTextColorByQuality(this.labName, item.name, item.quality);
  }

  #shine(quality: number) {
    const name = RecruitConst.heroIconEffects[quality];
    if (!name) return;
    this.#glow = MCComponent.obtain(name, 1);
    const scale = this.#card ? this.#card.scaleX * CARD_GLOW : SCALE;
    const at = (-SIZE / 2 - GLOW_MARGIN) * scale;
    this.grpIcon.addChild(Object.assign(this.#glow.movieClip, { x: at, y: at, scaleX: scale, scaleY: scale }));
  }
}
