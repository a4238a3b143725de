import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { priceColour } from '../../ui/items/showCost.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { MechaConfig } from './MechaConfig.ts';
import { MechaViewModel } from './MechaViewModel.ts';

const Text = { lock: 2010, unlock: 2020, undecided: 1998 } as const;
const COST = { size: 18, colour: 0xffefb6 };

export interface MechaSkillLearnTipsView extends Skins.MechaSkillLearnTipsViewSkin {}

/** What a talent does; locked, no lesson replaces it. */
@UIDef('skins.MechaSkillLearnTipsViewSkin', 'UI_Popup_Top')
export class MechaSkillLearnTipsView extends PopupView {
  override open({ skillId }: { skillId: number }): void {
    super.open();
    const model = MechaViewModel.getInst();
    const mecha = model.getMsDataVo(model.uid);
    const { name, quality, desc } = MechaConfig.getMechaTalentVo(skillId)!;
    ColorUtils.setTextColorByQuality(this.labName, name, quality);
    this.labDes.textFlow = tr2(desc);
    const isLocked = mecha !== undefined && model.isSkillLock(mecha, skillId);
    this.btn.label = i18n(isLocked ? Text.unlock : Text.lock);
    const cost = isLocked ? undefined : model.getSkillLockNeed(mecha?.ls?.length ?? 0);
    this.cost.visible = cost !== undefined;
    if (cost) {
      this.cost.icon = ItemConfig.getData(cost.k)?.icon ?? '';
      this.cost.setContent(BigNumUtils.format(cost.v), COST.size, priceColour(cost, COST.colour));
    }
    this.btn.onclick = () => {
      if (model.learnState) {
        ToastUtils.show(Text.undecided);
        return;
      }
      if (!mecha) return;
      // only the chosen talent can be locked
      model.setMechaSkillId(mecha.id, skillId);
      model.mechaLockSkill(mecha, skillId);
      this.closeWidget();
    };
  }
}
