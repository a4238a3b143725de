import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { Component } from '../../engine/components/Component.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { HeroModuleConfig } from './HeroModuleConfig.ts';
import { HeroModuleViewModel, type ModuleSuitChangeData } from './HeroModuleViewModel.ts';

const Text = { use: 302, ask: 8056, lacks: 22 } as const;

export interface ModuleChangeSuitView extends Skins.ModuleChangeSuitSkin {}

/** The effect of six pieces goes to another camp. */
@UIDef(['skins.ModuleChangeSuitSkin', 'skins.ModuleChangeSuitItemSkin'], 'UI_Popup_Top')
export class ModuleChangeSuitView extends PopupView {
  override open(): void {
    super.open();
    this.grpList.removeChildren();
    for (const entry of HeroModuleViewModel.getInst().replaceSuitEffData) this.grpList.addChild(new ModuleChangeSuitItem()).setData(entry);
  }
}

interface ModuleChangeSuitItem extends Skins.ModuleChangeSuitItemSkin {}

class ModuleChangeSuitItem extends Component {
  constructor() {
    super();
    this.skinName = 'skins.ModuleChangeSuitItemSkin';
    this.btnBattle.label = i18n(Text.use);
  }

  setData({ campIcon, des, isBattle, campIdx }: ModuleSuitChangeData): void {
    this.imgCamp.source = campIcon;
    this.imgSel.visible = isBattle;
    this.btnBattle.visible = !isBattle;
    this.labDes.textFlow = tr2(des);
    this.btnBattle.onclick = () => ask(campIdx);
  }
}

function ask(camp: number) {
  const { k, v } = HeroModuleConfig.getChangeCost();
  CommonUtils.showCommonTipView({
    tipStr: i18n(Text.ask, v, ItemConfig.getData(k)?.name), tipAlign: 'center',
    okCallBack() {
      if (ItemUtils.isEnough(k, v)) return user.heroModule.reqReplaceModuleSkill(camp);
      ToastUtils.show(Text.lacks);
      CommonUtils.computedGoods(k, v);
      return undefined;
    },
  });
}
