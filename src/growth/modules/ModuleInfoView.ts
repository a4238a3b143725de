import { i18n, tr2 } from '../../core/i18n.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { Label } from '../../engine/text/Label.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { HeroModuleConfig } from './HeroModuleConfig.ts';
import type { ModuleVo } from './HeroModuleModel.ts';
import { HeroModuleViewModel } from './HeroModuleViewModel.ts';
import { listAttrs } from './ModuleAttrItem.ts';
import { showModule } from './ModuleSelItem.ts';

interface Shown {
  /** One of the player's own. */
  uid?: number;
  /** One that somebody else shows. */
  moduleVo?: ModuleVo;
}

const Text = { show: 881, level: 8027 } as const;
const BEST_COLOUR = 7;
const SUIT_LINE = { size: 22, width: 555, stroke: 1, strokeColor: 0, lineSpacing: 4 };

const moduleOf = ({ uid, moduleVo }: Shown) => moduleVo ?? user.heroModule.getModulesVo(uid);

export interface ModuleInfoView extends Skins.ModuleInfoSkin {}

/** All about a module, the player's own or another's. */
@UIDef(['skins.ModuleInfoSkin', 'skins.ModuleSelItemSkin', 'skins.ModuleAttrItemSkin'], 'UI_Popup_Top')
export class ModuleInfoView extends PopupView {
  /** Another server may know modules that this game doesn't. */
  static override openCheck(shown: Shown): boolean {
    const module = moduleOf(shown);
    if (module && HeroModuleConfig.getModuleConfById(module.tid)) return true;
    console.warn('There is no such module', shown);
    return false;
  }

  override open(shown: Shown): void {
    super.open();
    const model = HeroModuleViewModel.getInst();
    const module = moduleOf(shown)!;
    const row = HeroModuleConfig.getModuleConfById(module.tid)!;
    const { name, color, camp, fixedattribute } = row;
    this.btnShow.label = i18n(Text.show);
    this.btnShow.visible = !shown.moduleVo;
    this.btnShow.onclick = () => user.heroModule.reqShowModule(module.uid);
    showModule(this.grpIcon, module);
    ColorUtils.setTextColorByQuality(this.labName, name, color);
    this.labLv.text = i18n(Text.level, module.lv, model.getMaxLvByQuaty(color));
    this.labFixedAttr.textFlow = tr2(model.getFixedAttrStr(module));
    this.labDesc.textFlow = tr2(model.getAttrStr(keyValues.str2kv1(fixedattribute).k, model.getEveryLvAttrAdd(row)));
    listAttrs(this.grpAddAttr, model.curSuitAddAttrTT(module.aId));
    this.labAddAttrDes.visible = this.labAddAttrDes.inLayout = color !== BEST_COLOUR;
    this.labAddAttrDes.textFlow = tr2(HeroModuleConfig.getBreachTxt(color));
    this.grpSuitDes.removeChildren();
    for (const text of model.getSuitPreviewDatasByCamp(camp, color)) this.grpSuitDes.addChild(Object.assign(new Label(), SUIT_LINE, { textFlow: tr2(text) }));
  }
}
