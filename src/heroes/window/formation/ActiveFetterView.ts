import { GameUtils } from '../../../core/GameUtils.ts';
import { i18n } from '../../../core/i18n.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import type { Label } from '../../../engine/text/Label.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ItemIconView } from '../../../ui/icons/ItemIconView.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { UIView } from '../../../ui/views/UIView.ts';
import { HeroConfig } from '../../HeroConfig.ts';
import { HeroUtils } from '../../HeroUtils.ts';
import type { ActiveFetter } from '../HeroViewModel.ts';

const CLOSE = 25;
const One = { height: 257, gap: 0 } as const;
const Several = { height: 500, gap: 33 } as const;

export interface ActiveFetterView extends Skins.ActiveFetterView {}

/** The fetters that a change of the formation has brought to life. */
@UIDef(['skins.ActiveFetterView', 'skins.ActiveFetterItemSkin'], 'UI_Popup_Top')
export class ActiveFetterView extends UIView {
  readonly #layout = new VerticalLayout();
  #list!: ListBind<ActiveFetterItem>;

  override holds() {
    return 'moment' as const;
  }

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    this.labClose.text = i18n(CLOSE);
    this.closesAnywhere();
    this.#list = this.rect.addComponent(ListBind).initialize({
      render: ActiveFetterItem, renderSkin: 'skins.ActiveFetterItemSkin', layout: this.#layout, arrowShow: true,
    });
  }

  override open(fetters: ActiveFetter[]): void {
    super.open(fetters);
    const { height, gap } = fetters.length > 1 ? Several : One;
    this.rect.height = height;
    this.#layout.gap = gap;
    this.#list.setListData(fetters);
  }

  override close(): void {
    super.close();
    this.#list.itemList.scrollToTop();
  }
}

interface ActiveFetterItem extends Skins.ActiveFetterItemSkin {}

class ActiveFetterItem extends ListRow<ActiveFetter | undefined> {
  readonly #icons = [new ItemIconView(), new ItemIconView()];

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.hIcon.addChild(this.#icons[0]);
    this.fIcon.addChild(this.#icons[1]);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { fetterName, heroId, fheroId } = this.data;
    const { heroid, fetattrs } = HeroConfig.getHeroFriendConfig(fheroId)!;
    this.lbName.text = fetterName;
    [heroId, Number(heroid.split(';')[1])].forEach((id, index) => {
      const itemData = HeroConfig.getHeroBaseConfig(id);
      this.#icons[index].data = { itemData, isBottom: false, isClick: false, extra: { quality: itemData.quality } };
    });
    const gains = GameUtils.toPairList(fetattrs);
    (this.grpTips.children as Label[]).forEach((label, index) => {
      const { k, v } = gains[index] ?? {};
      label.text = k ? `${HeroUtils.getAttrName(k)}：+${HeroUtils.getAttrValue(k, v)}` : '';
    });
  }
}
