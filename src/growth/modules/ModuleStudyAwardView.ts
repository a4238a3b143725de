import { MCComponent } from '../../core/clips/MCComponent.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { unwrapping } from '../../ui/icons/unwrapping.ts';
import { GainCard } from '../../ui/items/GainCard.ts';
import { unfold } from '../../ui/items/unfold.ts';
import { CELEBRATION } from '../../ui/views/celebration.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { HeroModuleConfig } from './HeroModuleConfig.ts';
import { itemOfModule } from './HeroModuleViewModel.ts';
import type { StudyReply } from './HeroModuleModel.ts';
import { ModuleSelItem } from './ModuleSelItem.ts';

const CLOSE_BELOW = 70;
const ROW = { columns: 4, gap: 47 };
const LIGHT = { clip: 'zdsl_mc_beigfm', scale: 1.5 };
/** The height for one row and for more, and how far the background reaches beyond it. */
const MINH = 295;
const MAXH = 480;
/** Of the list. */
const FOOT = 6;
const IMGBG_TOP = -212;
const IMGBG_BOTTOM = -55;

export interface ModuleStudyAwardView extends Skins.ModuleStudyAwardSkin {}

/** The modules that a study has won. The button that closes it lies aside of the next study. */
@UIDef(['skins.ModuleStudyAwardSkin', 'skins.ModuleSelItemSkin'], 'UI_Popup_Top')
export class ModuleStudyAwardView extends UIView {
  #light: MCComponent | undefined;
  #alone: GainCard | undefined;

  override holds() {
    return 'moment' as const;
  }

  override hasShade(): boolean {
    return true;
  }

  override getShadowConfig() {
    return CELEBRATION;
  }

  protected override init(): void {
    super.init();
    this.closesAnywhere();
    this.closesBy(this.btnClose);
  }

  override open({ ms = [] }: StudyReply = {}): void {
    super.open();
    this.scr.init();
    this.grpList.removeChildren();
    this.gp.height = ms.length > ROW.columns ? MAXH : MINH;
    this.scr.height = this.gp.height - FOOT;
    this.btnClose.verticalCenter = this.gp.height / 2 + CLOSE_BELOW;
    this.grpCard.removeChildren();
    this.#alone = ms.length === 1 ? new GainCard(itemOfModule(HeroModuleConfig.getModuleConfById(ms[0].tid)!)) : undefined;
    if (this.#alone) this.grpCard.addChild(this.#alone);
    else for (const row of unwrapping(ms, ROW.columns)) {
      const group = Object.assign(new Group(), { layout: new HorizontalLayout({ gap: ROW.gap, alignV: 'middle' }) });
      for (const module of row) group.addChild(new ModuleSelItem().setData(module, true));
      this.grpList.addChild(group);
    }
    this.#light = MCComponent.obtain(LIGHT.clip, -1);
    this.grpEffect.addChild(Object.assign(this.#light.movieClip, { scaleX: LIGHT.scale, scaleY: LIGHT.scale }));
    this.#enter();
  }

  override close(): void {
    super.close();
    MCComponent.release(this.#light);
    this.#light = undefined;
    for (const part of [this.imgBgT, this.imgTitleT, this.grpEffect, this.btnClose]) stopTweens(part);
    this.scr.stopAnimation();
  }

  #enter() {
    const { imgBgT: ground, imgTitleT: title, grpEffect: glow, grpUnfold: contents, gp } = this;
    const titleY = gp.height === MINH ? -233 : -286;
    this.imgTitle.verticalCenter = titleY;
    unfold({ ground, title, glow, contents, rest: [this.imgBg, this.imgTitle] }, gp.height - IMGBG_TOP - IMGBG_BOTTOM, titleY);
    this.#alone?.grow(0);
    tween(Object.assign(this.btnClose, { alpha: 0 })).to({ alpha: 1 }, 200);
  }
}
