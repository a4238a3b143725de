import { i18n, tr2 } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { HeroModuleConfig } from './HeroModuleConfig.ts';
import type { ModuleVo } from './HeroModuleModel.ts';
import { HeroModuleViewModel } from './HeroModuleViewModel.ts';
import { listAttrs } from './ModuleAttrItem.ts';
import { showModule } from './ModuleSelItem.ts';

const Text = { confirm: 4, noSuit: 8062 } as const;

export interface ModuleEquipResView extends Skins.ModuleEquipResSkin {}

/** What a module that was just fitted brings. */
@UIDef(['skins.ModuleEquipResSkin', 'skins.ModuleAttrItemSkin', 'skins.ModuleSelItemSkin'], 'UI_Popup_Top')
export class ModuleEquipResView extends PopupView {
  protected override init(): void {
    super.init();
    this.btnConfirm.label = i18n(Text.confirm);
    this.closesBy(this.btnConfirm);
    this.labNone.text = i18n(Text.noSuit);
  }

  /** `ec`: the suit effect that it has completed. */
  override open({ vo, ec }: { vo: ModuleVo; ec?: number }): void {
    super.open();
    const model = HeroModuleViewModel.getInst();
    showModule(this.grpIcon, vo);
    this.labFixedAttr.textFlow = tr2(model.getFixedAttrStr(vo));
    listAttrs(this.grpAddArr, model.curSuitAddAttrTT(vo.aId, true));
    const suit = ec ? HeroModuleConfig.getModuleSuitConfById(ec) : undefined;
    this.labEff.visible = suit !== undefined;
    this.labNone.visible = !suit;
    if (suit) this.labEff.textFlow = tr2(HeroModuleConfig.getEffDesByCampAndSuitNum(suit.camp, suit.num, suit.color));
  }
}
