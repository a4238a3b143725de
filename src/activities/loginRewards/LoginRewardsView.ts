import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { SingletonActivityView } from '../framework/SingletonActivityView.ts';
import { LoginRewardsItem } from './LoginRewardsItem.ts';
import { LoginRewardsViewModel } from './LoginRewardsViewModel.ts';

const DAYS = { columns: 3, gapV: 11, gapH: 65, paddingTop: 5, paddingLeft: 88 };
const ITEM_SKIN = 'skins.LoginRewardsItemSkin';

export interface LoginRewardsView extends Skins.LoginRewardsViewSkin {}

/** Seven days of logging in, an award each. */
@UIDef(['skins.LoginRewardsViewSkin', ITEM_SKIN], Layer.UI_Popup_Top)
export class LoginRewardsView extends SingletonActivityView {
  readonly #lastDay = new LoginRewardsItem();
  #list!: ListBind<LoginRewardsItem>;

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    this.closesBy(this.btnClose);
    this.#list = this.grp.addComponent(ListBind).initialize({
      render: LoginRewardsItem, renderSkin: ITEM_SKIN, layout: new TileLayout(DAYS),
    });
    this.#list.itemList.setNoScoller();
    this.#lastDay.skinName = ITEM_SKIN;
    this.#lastDay.showLarge();
    this.grpLast.addChild(this.#lastDay);
  }

  @observer protected updateListView(): void {
    const { Reward, SevenReward: [last] } = LoginRewardsViewModel.getInst();
    this.#list.setListData(Reward);
    if (last) this.#lastDay.data = last;
    this.#lastDay.visible = this.#lastDay.data !== undefined;
  }
}
