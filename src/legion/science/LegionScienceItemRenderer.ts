import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { Component } from '../../engine/components/Component.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import type { ScienceItemData } from './LegionScienceViewModel.ts';

/** The name plate stands out from the name by so much. */
const PLATE = 25;

export interface LegionScienceItemRenderer extends Skins.LegionScienceRendererSkin {}

/** A piece of research: in the tree with lines to what it opens; elsewhere by itself. */
export class LegionScienceItemRenderer extends Component {
  /** Whether it stands in the tree, where a tap opens it. */
  isClick = true;
  #data: ScienceItemData | undefined;

  constructor() {
    super();
    this.skinName = 'skins.LegionScienceRendererSkin';
    this.addComponent(Click).trigger = () => this.isClick && this.#data && openView('LegionScienceDetailView', this.#data.id);
  }

  setClick(isClick: boolean): void {
    this.isClick = isClick;
  }

  setData(data: ScienceItemData): void {
    this.#data = data;
    this.labName.text = data.nameStr;
    this.labLv.text = `lv.${data.lv}`;
    this.imgIcon.source = data.icon;
    this.imgRed.visible = data.redFlag;
    this.grpName.layoutNow();
    this.imgName.width = this.grpName.contentWidth + PLATE;
    this.grpLine.removeChildren();
    const science = user.legionScience.scienceVoMap.get(data.id);
    UIUtils.setGrayFilter(this.imgIcon, !science?.isOpenScien);
    const lines = this.isClick ? science?.lineImgProArr ?? [] : [];
    for (const line of lines) this.grpLine.addChild(Object.assign(new UiImage(), line));
  }
}

registerSkinClass('LegionScienceItemRenderer', LegionScienceItemRenderer);
