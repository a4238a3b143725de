import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout, TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { holdsUp } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { fillGaps } from '../../ui/lists/fillGaps.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { HeroModuleConfig } from './HeroModuleConfig.ts';
import { HeroModuleTab } from './HeroModuleConst.ts';
import { HeroModuleViewModel, type ModuleResolveData } from './HeroModuleViewModel.ts';
import { ModuleSelItem } from './ModuleSelItem.ts';
import { tickBoxes } from './tickBoxes.ts';

const Text = { resolve: 1053, all: 8028, none: 22913, choose: 8034, study: 8035 } as const;
const GAIN = { width: 545, each: 120, gap: 25, most: 4 };

export interface ModuleResolveView extends Skins.ModuleResolveSkin {}

/** Spare modules are taken apart. */
@UIDef(['skins.ModuleResolveSkin', 'skins.ModuleResovleItemSkin', 'skins.ModuleResovleGainItemSkin', 'skins.ModuleSelItemSkin', 'skins.WorkSelectItemSkin'])
export class ModuleResolveView extends Fragment {
  readonly #model = HeroModuleViewModel.getInst();
  #modules!: ListBind<ModuleResovleItem>;
  #gains!: ListBind<ModuleResovleGainItem>;
  #shown: readonly ModuleResolveData[] = [];

  override onCreateView(): void {
    this.btnResolve.label = i18n(Text.resolve);
    this.btnAll.label = i18n(Text.all);
    this.labNoGain.text = i18n(Text.choose);
    this.btnResolve.onclick = () => this.#model.reqResolveModule();
    this.btnAll.onclick = () => this.#model.resAllSel();
    this.#gains = this.grpGain.addComponent(ListBind).initialize({
      render: ModuleResovleGainItem, renderSkin: 'skins.ModuleResovleGainItemSkin', arrowShow: true, layout: new HorizontalLayout({ gap: GAIN.gap }),
    });
    this.#modules = this.grpShow.addComponent(ListBind).initialize({
      render: ModuleResovleItem, renderSkin: 'skins.ModuleResovleItemSkin', arrowShow: true, tileDist: 1,
      layout: new TileLayout({ columns: 4, gapH: 35, gapV: 10, paddingLeft: 12 }),
    }, ({ moduleVo }: ModuleResolveData) => this.#model.toggleResolve(moduleVo));
    holdsUp(this.btnResolve, this.grpShow);
    super.onCreateView();
  }

  override open(): void {
    this.#shown = [];
    const colour = this.#model.getCurSelModuleQuaty();
    this.#model.setResCurSelModuleQuaty(colour);
    tickBoxes(this.grpCheck, HeroModuleConfig.getScreencolorKv(), colour, (chosen) => {
      this.#shown = [];
      this.#model.setResCurSelModuleQuaty(chosen!);
      this.#modules.itemList.scrollToTop();
    });
  }

  @observer protected showModules(): void {
    const modules = fillGaps(this.#shown, this.#model.resolveModuleDatas, ({ moduleVo }) => moduleVo.uid);
    this.#shown = modules;
    this.#modules.setListData(modules);
    this.btnAll.isOff = !modules.length;
    this.skinState = modules.length ? 'full' : 'empty';
    if (modules.length) this.hint.hide();
    else this.hint.show(i18n(Text.none), i18n(Text.study), () => this.#model.jumpToView(HeroModuleTab.RESEARCH));
  }

  @observer protected showGains(): void {
    const gains = this.#model.getResGainProps;
    const { width, each, gap, most } = GAIN;
    this.grpGain.width = gains.length && gains.length <= most ? gains.length * (each + gap) - gap : width;
    this.#gains.setListData(gains);
    this.labNoGain.visible = this.btnResolve.isOff = !gains.length;
  }
}

interface ModuleResovleItem extends Skins.ModuleResovleItemSkin {}

class ModuleResovleItem extends ListRow<ModuleResolveData | undefined> {
  readonly #cell = new ModuleSelItem();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grpIcon.addChild(this.#cell);
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    this.#cell.setData(this.data.moduleVo, true, undefined, false, true);
    this.grpSel.visible = this.data.isSel;
  }
}

interface ModuleResovleGainItem extends Skins.ModuleResovleGainItemSkin {}

/** What comes by chance shows so, and how much of it there can be. */
class ModuleResovleGainItem extends ListRow<KeyValue | undefined> {
  #icon: CommIcon | undefined;

  protected override enteredStage(): void {
    super.enteredStage();
    this.#icon = CommIcon.create();
    this.addChildAt(this.#icon, 0);
    if (this.data) this.dataChanged();
  }

  protected override leftStage(): void {
    super.leftStage();
    CommIcon.release(this.#icon);
    this.#icon = undefined;
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { k, v } = this.data;
    const isByChance = HeroModuleViewModel.getInst().judeIsResoleGlProp(k);
    const extra = isByChance ? { countStr: `0~${v}` } : undefined;
    this.#icon?.updatData({ itemData: ItemConfig.getData(k), isBottom: true, isClick: false, count: v, extra });
    this.imgGl.visible = isByChance;
  }
}
