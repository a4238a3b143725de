import { i18n, tr2 } from '../../core/i18n.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import type { Group } from '../../engine/components/Group.ts';
import type { Label } from '../../engine/text/Label.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { HeroModuleConfig } from './HeroModuleConfig.ts';
import type { ModuleVo } from './HeroModuleModel.ts';
import { HeroModuleViewModel } from './HeroModuleViewModel.ts';
import { listAttrs } from './ModuleAttrItem.ts';
import { choicesOf, listModules, type ModuleSelItem, showModule } from './ModuleSelItem.ts';

const REPLACE = 303;
const [ICON, LINES] = [0.68, 0.8];

export interface ModuleChangePositionView extends Skins.ModuleChangePositionSkin {}

/** Another module takes the place of a fitted one. */
@UIDef(['skins.ModuleChangePositionSkin', 'skins.ModuleSelItemSkin', 'skins.ModuleAttrItemSkin'], 'UI_Popup_Top')
export class ModuleChangePositionView extends PopupView {
  readonly #model = HeroModuleViewModel.getInst();
  #list!: ListBind<ModuleSelItem>;
  #modules: readonly ModuleVo[] = [];
  #chosen: ModuleVo | undefined;

  protected override init(): void {
    super.init();
    this.#list = listModules(this.grpList, (module) => this.#choose(module, true));
    this.btnChoose.label = i18n(REPLACE);
    this.btnChoose.onclick = () => {
      const module = this.#chosen;
      return module && this.#model.reqUseModuleOrReplace(HeroModuleConfig.getModuleConfById(module.tid)!.position, module.uid, 2);
    };
  }

  override open(fitted: ModuleVo): void {
    super.open();
    this.#modules = this.#model.getModulesVoByPosi(HeroModuleConfig.getModuleConfById(fitted.tid)!.position, fitted.uid);
    this.#show(fitted, this.grpCurIcon, this.labCurName, this.labCurFixedAttr, this.grpCurAddAttr);
    this.#choose(this.#modules[0], false);
    this.#list.itemList.scrollToTop();
  }

  override close(): void {
    super.close();
    this.grpCurIcon.removeChildren();
    this.grpNextIcon.removeChildren();
    this.#chosen = undefined;
  }

  #choose(module: ModuleVo | undefined, isFramed: boolean) {
    this.#chosen = module;
    this.#list.setListData(choicesOf(this.#modules, isFramed ? module?.uid : undefined));
    this.grpNext.visible = module !== undefined;
    if (module) this.#show(module, this.grpNextIcon, this.labNextName, this.labNextFixedAttr, this.grpNextAddAttr);
  }

  #show(module: ModuleVo, icon: Group, name: Label, fixed: Label, added: Group) {
    const row = HeroModuleConfig.getModuleConfById(module.tid)!;
    showModule(icon, module, ICON);
    ColorUtils.setTextColorByQuality(name, row.name, row.color);
    fixed.textFlow = tr2(this.#model.getFixedAttrStr(module));
    listAttrs(added, this.#model.curSuitAddAttrTT(module.aId, true), LINES);
  }
}
