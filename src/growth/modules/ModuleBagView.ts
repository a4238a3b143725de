import { i18n, tr1 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { HeroModuleConfig } from './HeroModuleConfig.ts';
import { HeroModuleTab } from './HeroModuleConst.ts';
import type { ModuleVo } from './HeroModuleModel.ts';
import { HeroModuleViewModel } from './HeroModuleViewModel.ts';
import { ModuleDetailItem } from './ModuleDetailItem.ts';
import { choicesOf, type ModuleChoice, ModuleSelItem } from './ModuleSelItem.ts';
import { tickBoxes } from './tickBoxes.ts';
import { showLock, showUpgrade } from './upgrade.ts';

const Text = { reset: 1463, attributes: 206, upgrade: 201, filter: 22914, chooseFirst: 8005, none: 22911, empty: 22917, study: 8035 } as const;
const DETAIL = { scale: 0.8, attrTop: 95 };
/** Without a chosen module the list takes its place, too. */
const LIST_BOTTOM = { chosen: 322, none: 4 };

export interface ModuleBagView extends Skins.ModuleBagSkin {}

/** All modules, and the chosen one. */
@UIDef(['skins.ModuleBagSkin', 'skins.ModuleSelItemSkin', 'skins.WorkSelectItemSkin', 'skins.ModuleDetailItemSkin', 'skins.ModuleAttrItemSkin'])
export class ModuleBagView extends Fragment {
  readonly #model = HeroModuleViewModel.getInst();
  readonly #detail = new ModuleDetailItem();
  #list!: ListBind<ModuleSelItem>;
  #chosen: number | undefined;

  override onCreateView(): void {
    showsChosen(this, () => this.#chosen);
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: ModuleSelItem, renderSkin: 'skins.ModuleSelItemSkin', arrowShow: true, tileDist: 1,
      layout: new TileLayout({ columns: 5, gapH: 24, gapV: 15, paddingLeft: 8, paddingTop: 8 }),
    }, ({ moduleVo }: ModuleChoice) => this.#choose(moduleVo.uid));
    this.grpCurSel.addChildAt(this.#detail, 0);
    this.btnReborn.label = i18n(Text.reset);
    this.btnUp.label = i18n(Text.upgrade);
    this.btnCheck.label = i18n(Text.filter);
    this.labLookAttr.textFlow = tr1(Text.attributes);
    this.btnUp.onclick = () => this.#module && this.#model.reqUpModule(this.#module);
    this.btnUp.taps = 'step';
    this.btnCheck.onclick = () => openView('ModuleCheckView');
    this.btnReborn.onclick = () => this.#module && this.#model.reqReset(this.#module);
    this.imgLock.addComponent(Click).trigger = () => this.#module && user.heroModule.reqLockOrUnlock(this.#module.uid);
    this.labLookAttr.addComponent(Click).trigger = () => {
      if (this.#module) void openView('ModuleInfoView', { uid: this.#module.uid });
      else ToastUtils.show(Text.chooseFirst);
    };
    super.onCreateView();
  }

  override open(): void {
    this.#model.isFirst = true;
    tickBoxes(this.grpCheck, HeroModuleConfig.getScreencolorKv(), this.#model.getCurSelModuleQuaty(), (colour) => this.#model.setCurSelModuleQuaty(colour));
    this.showList();
  }

  override close(): void {
    this.#chosen = undefined;
    this.#model.lastSortBagDatas = undefined;
  }

  /** A new filter sorts anew. Else everything keeps its place, whatever happens to it. */
  @observer protected showList(): void {
    const model = this.#model;
    const { isFirst } = model;
    const modules = isFirst ? model.sortBagDatas : model.bagDatas;
    if (isFirst) {
      model.lastSortBagDatas = modules;
      this.#chosen = modules[0]?.uid;
      this.#list.itemList.scrollToTop();
    }
    model.isFirst = false;
    this.#draw(modules);
  }

  get #module(): ModuleVo | undefined {
    return user.heroModule.getModulesVo(this.#chosen);
  }

  #choose(uid: number) {
    this.#chosen = uid;
    this.#draw(this.#model.bagDatas);
  }

  #draw(modules: readonly ModuleVo[]) {
    this.#list.setListData(choicesOf(modules, this.#chosen));
    const module = this.#module;
    this.grpChosen.visible = module !== undefined;
    this.grpAll.bottom = module ? LIST_BOTTOM.chosen : LIST_BOTTOM.none;
    this.#showHint(modules.length);
    if (!module) return;
    this.#detail.setDatas(module, DETAIL.scale, DETAIL.attrTop);
    showLock(this, module);
    showUpgrade(this, module);
    this.btnReborn.visible = this.#model.judeIsMeetCanReset(module);
  }

  /** Without any module there is nothing to filter either. */
  #showHint(found: number) {
    const hasAny = user.heroModule.hasAllModules.length > 0;
    this.grpAll.visible = hasAny;
    this.grpNone.visible = !hasAny;
    if (found) this.hint.hide();
    else this.hint.show(i18n(Text.none));
    if (!hasAny) this.hintNone.show(i18n(Text.empty), i18n(Text.study), () => this.#model.jumpToView(HeroModuleTab.RESEARCH));
  }
}
