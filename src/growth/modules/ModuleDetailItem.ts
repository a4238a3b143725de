import { i18n, tr1, tr2 } from '../../core/i18n.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { Label } from '../../engine/text/Label.ts';
import { HeroModuleConfig, type ModuleRow } from './HeroModuleConfig.ts';
import type { ModuleVo } from './HeroModuleModel.ts';
import { HeroModuleViewModel, type ModuleImpartData } from './HeroModuleViewModel.ts';
import { listAttrs, ModuleAddSelAttrItem } from './ModuleAttrItem.ts';
import { showModule } from './ModuleSelItem.ts';

const Text = { level: 1418, oneMore: 8007 } as const;
const NOTE = { size: 20, textColor: 0xe4e4e4, stroke: 1, strokeColor: 0 };

export interface ModuleDetailItem extends Skins.ModuleDetailItemSkin {}

/** All about one module: icon, name, level and attributes. */
export class ModuleDetailItem extends Component {
  constructor() {
    super();
    this.skinName = 'skins.ModuleDetailItemSkin';
  }

  /** A row given shows what the module becomes; lines given can be chosen for the exchange. */
  setDatas(
    module: ModuleVo, iconScale = 1, attrTop = 134, row?: ModuleRow, showFixed = true, lines?: readonly ModuleImpartData[],
  ): void {
    const model = HeroModuleViewModel.getInst();
    const shown = row ?? HeroModuleConfig.getModuleConfById(module.tid)!;
    showModule(this.grpIcon, module, iconScale, row);
    ColorUtils.setTextColorByQuality(this.labName, shown.name, shown.color);
    this.labLv.text = i18n(Text.level, module.lv);
    this.labFixedAttr.visible = showFixed;
    if (showFixed) this.labFixedAttr.textFlow = tr2(model.getFixedAttrStr(module, shown));
    this.grpAddAttr.top = attrTop;
    if (lines) {
      this.grpAddAttr.removeChildren();
      for (const line of lines) this.grpAddAttr.addChild(new ModuleAddSelAttrItem().setData(line));
      return;
    }
    listAttrs(this.grpAddAttr, model.curSuitAddAttrTT(module.aId, true));
    if (!showFixed) this.grpAddAttr.addChild(Object.assign(new Label(), NOTE, { textFlow: tr1(Text.oneMore) }));
  }
}
