/*
 * Lists the day's gifts in a grid beside a running clock, with a button that claims all that are
 * due. The clock follows the counted seconds, while the list follows the gifts and their states,
 * each in its own observed method. Claims go through the view model, and the changed states then
 * draw the list again.
 */
import { i18n, tr2 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { claimsAll } from '../../ui/widgets/claimsAll.ts';
import { OnlineGiftItem } from './OnlineGiftItem.ts';
import { OnlineGiftViewModel } from './OnlineGiftViewModel.ts';

const Text = { claimAll: 353, online: 345 } as const;
const GRID = { columns: 4, gapH: 6, gapV: 16 };
const CLOCK = 1;
const ITEM_SKIN = 'skins.onlineGiftItemSkin';

export interface OnlineGiftView extends Skins.OnlineGiftViewSkin {}

/** The gifts for the time that the player is in the game today. */
@UIDef(['skins.OnlineGiftViewSkin', ITEM_SKIN], Layer.UI_Popup_Top)
export class OnlineGiftView extends UIView {
  readonly #viewModel = OnlineGiftViewModel.getInst();
  #list!: ListBind<OnlineGiftItem>;

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    this.sureBtn.label = i18n(Text.claimAll);
    const claim = () => this.#viewModel.oneKeyAwardReq();
    // Both cases call the same claim: oneKeyAwardReq itself looks at red and either sends the
    // request or shows a tip.
    claimsAll(this.sureBtn, { waits: () => this.#viewModel.red, claim, otherwise: claim });
    this.closesBy(this.closeBtn, this.btnBack);
    this.#list = this.listGrp.addComponent(ListBind).initialize({
      render: OnlineGiftItem, renderSkin: ITEM_SKIN, layout: new TileLayout(GRID),
    });
    this.#list.itemList.setNoScoller();
  }

  /**
   * The states are compared by structure, so they report a change only when some gift's state
   * differs. For a gift with value 300, the step from 299 to 300 seconds redraws the list, the
   * step to 301 doesn't.
   */
  @observer protected updateListView(): void {
    // also when time has brought another gift
    void this.#viewModel.states;
    const { onlineModel } = user.task;
    this.#list.setListData([...onlineModel.onlineTask.values()]);
  }

  @observer protected updateTime(): void {
    // times is in seconds; the formatter is given milliseconds.
    this.onlineTimeLb.textFlow = tr2(i18n(Text.online, DateUtils.formatByType(user.task.onlineModel.times * 1000, CLOCK)));
  }
}
