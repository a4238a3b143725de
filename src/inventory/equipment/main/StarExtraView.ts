import { i18n } from '../../../core/i18n.ts';
import { Attribute } from '../../../core/values/Attribute.ts';
import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { markup, type TextStyle } from '../../../engine/text/markup.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { CommIconBehavior } from '../../../ui/icons/CommIconBehavior.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { EquipConfig } from '../EquipConfig.ts';
import { INACTIVE, YELLOW_LIGHT } from '../EquipViewModel.ts';
import type { EquipVo } from '../EquipVo.ts';

interface Milestone {
  level: number;
  attr: string;
  isActive: boolean;
}

const Text = { star: 915, milestone: 916, active: 140, notActive: 141 } as const;
const ACTIVE: TextStyle = { textColor: '#54C06E' };

export interface StarExtraView extends Skins.EquipStarExtraSkin {}

/** What every few stars of a piece add besides. */
@UIDef(['skins.EquipStarExtraSkin', 'skins.EquipSuitItemSkin'], 'UI_Popup_Top')
export class StarExtraView extends PopupView {
  #icons!: CommIconBehavior;
  #list!: ListBind<StarExtraItemRenderer>;

  protected override init(): void {
    super.init();
    this.#icons = this.addComponent(CommIconBehavior).init(1);
    this.grpIcon.addChild(this.#icons.getIcon());
    this.#list = this.grpList.addComponent(ListBind)
      .initialize({ render: StarExtraItemRenderer, renderSkin: 'skins.EquipSuitItemSkin', layout: new VerticalLayout({ gap: 0 }) });
  }

  override open(piece?: EquipVo): void {
    super.open();
    if (!piece) return;
    const { config, epos, vo: { s, star } } = piece;
    this.#icons.getIcon().updatData({ itemData: config, isClick: false, extra: piece.createItemIconExtra() });
    this.labName.textFlow = markup.parse(`${ColorUtils.getColorTxtByQuality(config.name, config.quality)}  +${s}`);
    this.labStar.text = i18n(Text.star) + star;
    this.#list.setListData(EquipConfig.star(config.quality, epos).filter(({ staraddattr }) => staraddattr)
      .map(({ starlevel, staraddattr }): Milestone => ({ level: starlevel, attr: staraddattr, isActive: star >= starlevel })));
  }
}

interface StarExtraItemRenderer extends Skins.EquipSuitItemSkin {}

class StarExtraItemRenderer extends ListRow<Milestone | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { level, attr, isActive } = this.data;
    this.labTitle.textFlow = [
      { text: i18n(Text.milestone, level) },
      { text: `（${i18n(isActive ? Text.active : Text.notActive)}）`, style: isActive ? ACTIVE : { textColor: YELLOW_LIGHT } },
    ];
    this.labAttr.textFlow = Attribute.combineAttr(
      Attribute.attribute(attr), isActive ? {} : INACTIVE, isActive ? ACTIVE : INACTIVE, ' '.repeat(4),
    );
  }
}
