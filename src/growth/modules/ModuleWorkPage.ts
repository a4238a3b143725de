import type { KeyValue } from '../../core/tables/keyValues.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { HeroModuleTab } from './HeroModuleConst.ts';
import { HeroModuleViewModel } from './HeroModuleViewModel.ts';
import { ModuleDetailItem } from './ModuleDetailItem.ts';
import type { ModuleNeeds } from './ModuleNeeds.ts';

type Parts = 'btnAdd' | 'btnStudy' | 'grpCurHas' | 'grpNextHas' | 'grpNeeds';

export interface ModuleWorkPage extends Pick<Skins.ModuleBreakViewSkin, Parts> {}

/** Two modules side by side, and below them what it costs to change them. */
export abstract class ModuleWorkPage extends Fragment {
  protected readonly model = HeroModuleViewModel.getInst();
  protected readonly first = new ModuleDetailItem();
  protected readonly second = new ModuleDetailItem();
  protected readonly icon = CommIcon.create();
  /** Shown while there is nothing to pay for. */
  protected abstract readonly needs: ModuleNeeds;
  protected abstract readonly cost: KeyValue | undefined;

  override onCreateView(): void {
    this.btnAdd.addComponent(Click).trigger = () => ItemUtils.showDetail(this.cost?.k);
    this.grpCurHas.addChildAt(this.first, 0);
    this.grpNextHas.addChildAt(this.second, 0);
    this.grpNeeds.addChild(this.needs);
    this.btnStudy.onclick = () => this.model.jumpToView(HeroModuleTab.RESEARCH);
    super.onCreateView();
  }

  override onDestroyView(): void {
    super.onDestroyView();
    CommIcon.release(this.icon);
    this.needs.release();
  }
}
