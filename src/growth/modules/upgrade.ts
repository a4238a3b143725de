import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import type { Group } from '../../engine/components/Group.ts';
import type { Label } from '../../engine/text/Label.ts';
import type { Button } from '../../framework/widgets/Button.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { HeroModuleConfig } from './HeroModuleConfig.ts';
import type { ModuleVo } from './HeroModuleModel.ts';
import { HeroModuleViewModel } from './HeroModuleViewModel.ts';

const Text = { locked: 8003, unlocked: 8004 } as const;
const COST = { size: 22, enough: 0xe4e4e4, lacking: 0xf33737 };

export function showLock({ labLock, imgLock }: { labLock: Label; imgLock: UiImage }, { l }: ModuleVo): void {
  labLock.text = i18n(l ? Text.locked : Text.unlocked);
  imgLock.source = l ? 'zz_img_suo_png' : 'zz_img_jsuo_png';
}

/** What the next level costs, or that there is none. */
export function showUpgrade(
  { grpCost, imgMaxLv, costItem, btnUp }: { grpCost: Group; imgMaxLv: UiImage; costItem: CostLabItemRenderer; btnUp: Button }, { tid, lv }: ModuleVo,
): void {
  const model = HeroModuleViewModel.getInst();
  const [cost] = model.getUpCostByLv(lv);
  const isTop = model.judeIsMaxLvByQuaty(lv, HeroModuleConfig.getModuleConfById(tid)!.color);
  imgMaxLv.visible = isTop;
  grpCost.visible = !isTop && cost !== undefined;
  if (!grpCost.visible) return;
  btnUp.isOff = !ItemUtils.isInReach(cost.k, cost.v);
  costItem.icon = ItemConfig.getData(cost.k)?.icon ?? '';
  costItem.setContent(String(cost.v), COST.size, ItemUtils.isEnough(cost.k, cost.v) ? COST.enough : COST.lacking);
}
