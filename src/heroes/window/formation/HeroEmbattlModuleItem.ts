import { MCComponent } from '../../../core/clips/MCComponent.ts';
import { HeroConst } from '../../../core/kinds/HeroConst.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import type { SpineAnimator } from '../../../framework/animation/SpineAnimator.ts';
import { HeroConfig } from '../../HeroConfig.ts';
import { HeroUtils } from '../../HeroUtils.ts';
import type { HeroVo } from '../../HeroVo.ts';

const EXCHANGE = 'bz_mc_ybth';

export interface HeroEmbattlModuleItem extends Skins.HeroEmbattlModuleItemSkin {}

/** A place of the formation with who stands there, or a hero on the player's finger. */
export class HeroEmbattlModuleItem extends ListRow<HeroVo | undefined> {
  posTag = 0;
  systemId: number | undefined;
  #figure: SpineAnimator | undefined;

  constructor() {
    super();
    this.skinName = 'skins.HeroEmbattlModuleItemSkin';
  }

  setPosTag(position: number): void {
    this.posTag = position;
  }

  getPosTag(): number {
    return this.posTag;
  }

  getHeroId(): number | null {
    return this.data?.id ?? null;
  }

  /** Whether a point of the container lies on it. */
  getIsHitItem(x: number, y: number): boolean {
    return x >= this.x && x <= this.x + this.width && y >= this.y && y <= this.y + this.height;
  }

  setDisPlayVis(isShown: boolean): void {
    this.grpFigure.visible = isShown;
    this.lbName.visible = isShown;
  }

  setDisPlayVis2(isShown: boolean): void {
    this.lbName.visible = this.imgCamp.visible = isShown;
  }

  /** A hero is held over it. */
  setTarget(isTarget: boolean): void {
    this.imgTarget.visible = isTarget;
  }

  playExchangEff(): void {
    this.grpEff.addChild(MCComponent.obtain(EXCHANGE, 1).movieClip);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const hero = this.data;
    this.#drop();
    this.imgNone.visible = !hero;
    this.lbName.text = hero ? HeroConfig.getHeroBaseConfig(hero.id).name : '';
    this.imgCamp.source = hero && HeroConst.campBigSource[hero.getCampType];
    if (!hero) return;
    this.#figure = HeroUtils.addHeroAnimator(this.grpFigure, undefined, hero.skin);
    if (this.#figure) this.#figure.scaleX = -1;
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#drop();
  }

  #drop() {
    HeroUtils.removeHeroAnimator(this.#figure);
    this.#figure = undefined;
  }
}
