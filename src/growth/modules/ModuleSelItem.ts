import { HeroConst } from '../../core/kinds/HeroConst.ts';
import type { Group } from '../../engine/components/Group.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { HeroModuleConfig, type ModuleRow } from './HeroModuleConfig.ts';
import type { ModuleVo } from './HeroModuleModel.ts';
import { HeroModuleViewModel, itemOfModule } from './HeroModuleViewModel.ts';

/** Six letters keep clear of the next name. */
const NAME_SIZE = 18;

/** A module of a list; the mark goes with it, since cells are used again. */
export interface ModuleChoice {
  moduleVo: ModuleVo;
  isSel: boolean;
}

export const choicesOf = (modules: readonly ModuleVo[], selected: number | undefined): ModuleChoice[] =>
  modules.map((moduleVo) => ({ moduleVo, isSel: moduleVo.uid === selected }));

export interface ModuleSelItem extends Skins.ModuleSelItemSkin {}

/** One module as an icon, alone or in a list. */
export class ModuleSelItem extends ListRow<ModuleChoice | undefined> {
  #icon: CommIcon | undefined;
  #draw: (() => void) | undefined;

  constructor() {
    super();
    this.skinName = 'skins.ModuleSelItemSkin';
  }

  /** With another row it shows what the module would become. */
  setData(
    module: ModuleVo, showName = true, row: ModuleRow | undefined = undefined, showLock = true, showLevel = false, showFitted = false,
  ): this {
    this.#draw = () => {
      const shown = row ?? HeroModuleConfig.getModuleConfById(module.tid)!;
      this.#icon ??= this.addChildAt(CommIcon.create(), 0);
      this.#icon.updatData({
        itemData: itemOfModule(shown), isBottom: showName, textSize: NAME_SIZE, isClick: false,
        extra: showLevel ? { lv: module.lv } : undefined,
      });
      this.imgLock.visible = showLock && Boolean(module.l);
      this.imgEquip.visible = showFitted && HeroModuleViewModel.getInst().judeIsBattleByUid(module.uid);
      this.imgCamp.source = HeroConst.campSmallSource[shown.camp];
    };
    if (this.stage) this.#draw();
    return this;
  }

  setSelImg(isSelected: boolean): this {
    this.imgSel.visible = isSelected;
    return this;
  }

  protected override dataChanged(): void {
    if (this.data) this.setData(this.data.moduleVo, true, undefined, true, true, true).setSelImg(this.data.isSel);
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#draw?.();
  }

  protected override leftStage(): void {
    super.leftStage();
    CommIcon.release(this.#icon);
    this.#icon = undefined;
  }
}

/** Fills a group with modules to choose from: `choicesOf` is its data. */
export const listModules = (group: Group, choose: (module: ModuleVo) => void): ListBind<ModuleSelItem> =>
  group.addComponent(ListBind).initialize({
    render: ModuleSelItem, renderSkin: 'skins.ModuleSelItemSkin', arrowShow: true, tileDist: 1,
    layout: new TileLayout({ columns: 5, gapH: 15, gapV: 25, paddingLeft: 7, paddingTop: 8 }),
  }, ({ moduleVo }: ModuleChoice) => choose(moduleVo));

/** A module without its name, in place of what a group held. */
export function showModule(group: { removeChildren(): void; addChild(child: ModuleSelItem): unknown }, module: ModuleVo, scale = 1, row?: ModuleRow): void {
  group.removeChildren();
  group.addChild(Object.assign(new ModuleSelItem().setData(module, false, row), { scaleX: scale, scaleY: scale }));
}
