import { i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { HeroModuleConfig } from './HeroModuleConfig.ts';
import { ImpartSide, ModuleChooseType } from './HeroModuleConst.ts';
import type { ModuleVo } from './HeroModuleModel.ts';
import { HeroModuleViewModel } from './HeroModuleViewModel.ts';
import { ModuleDetailItem } from './ModuleDetailItem.ts';
import { choicesOf, listModules, type ModuleSelItem } from './ModuleSelItem.ts';
import { showLock } from './upgrade.ts';

interface Purpose {
  type: number;
  posiId?: number;
  /** Which of the two that exchange an attribute. */
  preOrAfter?: number;
}

const CHOOSE = 414;
const DETAIL = { scale: 0.9, attrTop: 125 };

export interface ModuleChoosePositionView extends Skins.ModuleChoosePositionSkin {}

/** A module is chosen to be fitted, to break through or to exchange an attribute. */
@UIDef(['skins.ModuleChoosePositionSkin', 'skins.ModuleSelItemSkin', 'skins.ModuleDetailItemSkin', 'skins.ModuleAttrItemSkin'], 'UI_Popup_Top')
export class ModuleChoosePositionView extends PopupView {
  readonly #model = HeroModuleViewModel.getInst();
  readonly #detail = new ModuleDetailItem();
  #list!: ListBind<ModuleSelItem>;
  #purpose: Purpose = { type: 0 };
  #modules: readonly ModuleVo[] = [];
  #chosen: ModuleVo | undefined;

  protected override init(): void {
    super.init();
    this.#list = listModules(this.grpList, (module) => this.#choose(module, true));
    this.grpSel.addChildAt(this.#detail, 0);
    this.btnChoose.label = i18n(CHOOSE);
    this.btnChoose.onclick = () => this.#take();
  }

  override open(purpose: Purpose): void {
    super.open();
    this.#purpose = purpose;
    this.#modules = this.#model.getChoosePositDatas(purpose.type, purpose.posiId ?? 0, purpose.preOrAfter);
    this.#choose(this.#modules[0], false);
    this.#list.itemList.scrollToTop();
  }

  override close(): void {
    super.close();
    this.#chosen = undefined;
  }

  /** The first one is chosen without a frame, until a cell is tapped. */
  #choose(module: ModuleVo | undefined, isFramed: boolean) {
    this.#chosen = module;
    this.#list.setListData(choicesOf(this.#modules, isFramed ? module?.uid : undefined));
    this.grpSel.visible = this.btnChoose.visible = module !== undefined;
    if (!module) return;
    this.#detail.setDatas(module, DETAIL.scale, DETAIL.attrTop);
    showLock(this, module);
  }

  #take() {
    const module = this.#chosen;
    if (!module) return undefined;
    const { type, preOrAfter } = this.#purpose;
    let done: Promise<void> | undefined;
    if (type === ModuleChooseType.USE) done = this.#model.reqUseModuleOrReplace(HeroModuleConfig.getModuleConfById(module.tid)!.position, module.uid, 1);
    else if (type === ModuleChooseType.BREAK) this.#model.setBreakPModuleVo(module);
    else if (preOrAfter === ImpartSide.SOURCE) this.#model.setImpartPModuleVo(module);
    else this.#model.setImpartBModuleVo(module);
    this.closeWidget();
    return done;
  }
}
