import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { HeroModuleConfig } from './HeroModuleConfig.ts';
import { HeroModuleViewModel } from './HeroModuleViewModel.ts';
import { tickBoxes } from './tickBoxes.ts';

export interface ModuleCheckView extends Skins.ModuleCheckSkin {}

/** Filters of the bag. Each tap works at once. */
@UIDef(['skins.ModuleCheckSkin', 'skins.WorkSelectItemSkin'], 'UI_Popup_Top')
export class ModuleCheckView extends PopupView {
  override open(): void {
    super.open();
    const model = HeroModuleViewModel.getInst();
    tickBoxes(this.grpCamp, HeroModuleConfig.getScreen1Kv(), model.curSelBagCampType, (camp) => model.setCurSelBagCampType(camp), true);
    tickBoxes(this.grpPosition, HeroModuleConfig.getScreen2Kv(), model.curSelBagPosition, (position) => model.setCurSelBagPosition(position), true);
    tickBoxes(this.grpQuality, HeroModuleConfig.getScreen3Kv(), model.curSelBagAddAttrQuaity, (grade) => model.setCurAddAttrQautyType(grade), true);
    tickBoxes(this.grpAttr, HeroModuleConfig.getScreen4Kv(), model.curSelBagAttr, (attribute) => model.setCurSelBagAttr(attribute), true);
  }
}
