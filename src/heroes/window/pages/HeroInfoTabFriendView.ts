import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { HeroUtils } from '../../HeroUtils.ts';
import { fetterEntries, HeroInfofriendItem } from '../fetterRows.ts';
import { HeroViewModel } from '../HeroViewModel.ts';

export interface HeroInfoTabFriendView extends Skins.HeroInfoFetterTabSkin {}

/** The fetters of a hero. */
@UIDef(['skins.HeroInfoFetterTabSkin', 'skins.CScroller', 'skins.HeroInfofetterItemSkin'])
export class HeroInfoTabFriendView extends Fragment {
  #list!: ListBind<HeroInfofriendItem>;

  override onCreateView(): void {
    this.#list = this.grpFetter.addComponent(ListBind)
      .initialize({ render: HeroInfofriendItem, layout: new VerticalLayout({ gap: 8 }), arrowShow: false });
    super.onCreateView();
  }

  @observer protected drawFetters(): void {
    const hero = HeroViewModel.getInst().curHeroData;
    const fetters = hero ? fetterEntries(hero.id, HeroUtils.isActiveFriend) : [];
    if (fetters.length) this.#list.setListData(fetters);
  }
}
