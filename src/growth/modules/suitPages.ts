import { i18n, tr2 } from '../../core/i18n.ts';
import { openView } from '../../core/views.ts';
import { Component } from '../../engine/components/Component.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import { HeroModuleConst, HeroModuleSuitTab } from './HeroModuleConst.ts';
import type { ModulePositionData } from './HeroModuleModel.ts';
import { HeroModuleViewModel, type ModuleSuitEffectData, type ModuleSuitPreviewData } from './HeroModuleViewModel.ts';
import { lightBody } from './lightBody.ts';
import { ModuleSelItem } from './ModuleSelItem.ts';

const Text = { change: 303, none: 8062, empty: 138, active: 140 } as const;
const ICON = 0.7;

export interface MuduleCurSuitView extends Skins.MuduleCurSuitSkin {}

/** The suits of the plan in use. */
@UIDef(['skins.MuduleCurSuitSkin', 'skins.ModulePosiSmallItemSkin', 'skins.ModuleCurSuitItemSkin', 'skins.ModuleSelItemSkin'])
export class MuduleCurSuitView extends Fragment {
  readonly #model = HeroModuleViewModel.getInst();

  override onCreateView(): void {
    this.btnChange.label = i18n(Text.change);
    this.btnChange.onclick = () => openView('ModuleChangeSuitView');
    this.labNone.text = i18n(Text.none);
    super.onCreateView();
  }

  override open(): void {
    const positions = this.#model.curSelPlanModules;
    this.grpPosition.removeChildren();
    for (const entry of positions) {
      const [x, y] = HeroModuleConst.modulePosSmall[entry.posiId];
      this.grpPosition.addChild(Object.assign(new ModulePosiSmallItem(), { x, y })).setData(entry);
    }
    lightBody(this, positions);
    this.btnChange.visible = this.#model.judeIsActivitSixModule();
  }

  @observer protected showEffects(): void {
    const effects = this.#model.suitActiveEffData;
    this.grpSuit.removeChildren();
    for (const effect of effects) this.grpSuit.addChild(new ModuleCurSuitItem()).setData(effect);
    this.labNone.visible = !effects.length;
  }
}

interface ModulePosiSmallItem extends Skins.ModulePosiSmallItemSkin {}

class ModulePosiSmallItem extends Component {
  constructor() {
    super();
    this.skinName = 'skins.ModulePosiSmallItemSkin';
    this.labNone.text = i18n(Text.empty);
  }

  setData({ moduleVo }: ModulePositionData): void {
    this.grpIcon.removeChildren();
    this.grpNone.visible = !moduleVo;
    if (moduleVo) this.grpIcon.addChild(Object.assign(new ModuleSelItem().setData(moduleVo, false, undefined, true, true), { scaleX: ICON, scaleY: ICON }));
  }
}

interface ModuleCurSuitItem extends Skins.ModuleCurSuitItemSkin {}

/** A suit that works. */
class ModuleCurSuitItem extends Component {
  constructor() {
    super();
    this.skinName = 'skins.ModuleCurSuitItemSkin';
  }

  setData({ numSuitDes, effDes, campIcon }: ModuleSuitEffectData): void {
    this.labNumEff.text = numSuitDes;
    this.labActive.text = i18n(Text.active);
    this.labDes.textFlow = tr2(effDes);
    this.imgCamp.source = campIcon;
  }
}

export interface ModuleSuitPreviewView extends Skins.ModuleSuitPreviewSkin {}

/** What the suits of each camp can do. */
@UIDef(['skins.ModuleSuitPreviewSkin', 'skins.ModuleSuitPreviewItemSkin', 'skins.ModulePostionDesItemSkin'])
export class ModuleSuitPreviewView extends Fragment {
  #list!: ListBind<ModuleSuitPreviewItem>;

  override onCreateView(): void {
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: ModuleSuitPreviewItem, renderSkin: 'skins.ModuleSuitPreviewItemSkin', layout: new VerticalLayout({ gap: 16 }), arrowShow: true,
    });
    super.onCreateView();
  }

  @observer protected showList(): void {
    this.#list.setListData(HeroModuleViewModel.getInst().suitPreviewDatas);
  }
}

interface ModuleSuitPreviewItem extends Skins.ModuleSuitPreviewItemSkin {}

class ModuleSuitPreviewItem extends ListRow<ModuleSuitPreviewData | undefined> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { campIcon, desArr, titleArr } = this.data;
    this.imgType.source = campIcon;
    this.grpItem.removeChildren();
    desArr.forEach((text, place) => this.grpItem.addChild(new ModulePostionDesItem()).setData(titleArr[place], text));
  }
}

interface ModulePostionDesItem extends Skins.ModulePostionDesItemSkin {}

/** How many pieces, and what they do. */
class ModulePostionDesItem extends Component {
  constructor() {
    super();
    this.skinName = 'skins.ModulePostionDesItemSkin';
  }

  setData(title: string, text: string): void {
    this.labTitle.textFlow = tr2(title);
    this.labDes.textFlow = tr2(text);
  }
}

export const SUIT_FRAGMENTS: Readonly<Record<number, FragmentClass>> = {
  [HeroModuleSuitTab.CURSUIT]: MuduleCurSuitView, [HeroModuleSuitTab.SUITPREVIEW]: ModuleSuitPreviewView,
};
