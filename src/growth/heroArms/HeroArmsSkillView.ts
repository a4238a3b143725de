import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { HeroArmsMarkConst } from './HeroArmsMarkConst.ts';
import type { HeroArmsSkillViewData } from './marks.ts';

export interface HeroArmsSkillView extends Skins.HeroArmsSkillViewSkin {}

/** Describes a talent or a mark. */
@UIDef('skins.HeroArmsSkillViewSkin', 'UI_Popup_Top')
export class HeroArmsSkillView extends PopupView {
  override getShadowConfig() {
    return { alpha: 0.3 };
  }

  override open(shown: HeroArmsSkillViewData): void {
    super.open();
    this.icon.source = shown.icon || undefined;
    this.bg.source = shown.bgIcon || undefined;
    this.nameTxt.textFlow = shown.nameDesc;
    this.descTxt.textFlow = shown.skillDesc;
    UIUtils.setGrayFilter(this.iconGrp, shown.isGray);
    this.qualityGrp.visible = shown.showQuality === true;
    if (!shown.showQuality) return;
    this.qualityImg.source = HeroArmsMarkConst.qualitySource[shown.quality!];
    this.qualityTxt.textFlow = shown.qualityDesc!;
    this.qualityTxt.textColor = shown.qualityColor!;
  }
}
