import { tr2 } from '../../core/i18n.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { LuckyDrawConfig } from './LuckyDrawConfig.ts';

export interface LuckyDrawTipView extends Skins.LuckyDrawTipViewSkin {}

/** The rules of the wheel, and how likely each prize is. */
@UIDef(['skins.LuckyDrawTipViewSkin', 'skins.LuckyDrawTipsItemSkin'], Layer.UI_Popup_Top)
export class LuckyDrawTipView extends PopupView {
  #chances!: ListBind<LuckyDrawTipsItem>;

  protected override init(): void {
    this.#chances = this.grpCommon.addComponent(ListBind).initialize({ render: LuckyDrawTipsItem, layout: new VerticalLayout({ gap: 2 }), arrowShow: false });
  }

  override open(): void {
    super.open();
    this.ruleTxt.textFlow = tr2(LuckyDrawConfig.text('rule'));
    this.#chances.setListData(LuckyDrawConfig.text('probability').split('|').map((line) => line.split(';')));
  }
}

interface LuckyDrawTipsItem extends Skins.LuckyDrawTipsItemSkin {}

class LuckyDrawTipsItem extends ListRow<string[]> {
  constructor() {
    super();
    this.skinName = 'skins.LuckyDrawTipsItemSkin';
  }

  protected override dataChanged(): void {
    [this.txt.text, this.txt2.text] = this.data;
  }
}
