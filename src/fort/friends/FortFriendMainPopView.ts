import { i18n, tr1 } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { clock } from '../clock.ts';
import { FortFriendTab } from '../FortDefine.ts';
import type { FortFriendRow } from '../fortLists.ts';
import { FortFriendItemRenderer } from './FortFriendItemRenderer.ts';

const Text = { go: 413, meet: 1102, noFriends: 1105, resets: 1911, tip: 1921, helpAll: 1922, helpLeft: 1923, noLegion: 1954, noMembers: 1955 } as const;
const FRIENDS = 3801;
const LEGION = 1701;
/** The page of the friends' window that finds new ones. */
const ADD = 1;
const GAP = 5;

export interface FortFriendMainPopView extends Skins.FortFriendMainPopSkin {}

/** Friends and comrades whose pools can be helped, and whose forts can be visited. */
@UIDef(['skins.FortFriendMainPopSkin', 'skins.FortFriendItemRendererSkin'], Layer.UI_Popup_Top)
export class FortFriendMainPopView extends TabbedView {
  override getContainer() {
    return this.grpSub;
  }

  protected override init(): void {
    const pages = { FortFriendArrayPopView, FortFriendLegionPopView };
    const { friendTabDatas } = services.fort;
    this.setPages(this.tabView, friendTabDatas.map(({ id, name, view }) => ({
      id, name, page: pages[view], isRed: () => services.fort.getHelpRedByType(id),
    })));
    this.labTip.text = i18n(Text.tip);
    this.btnHelp.label = i18n(Text.helpAll);
    this.btnHelp.onclick = () => services.fort.onceHelpPray();
  }

  override open(): void {
    super.open();
    services.fort.changeFriendView(FortFriendTab.ARRAY);
    this.pages.open(FortFriendTab.ARRAY);
  }

  /** Also when players come back with new friends. */
  @observer protected loadPeople(): void {
    void user.friend.f?.length;
    void services.fort.loadFriendDatas();
  }

  protected override turnTo(page: number): void {
    services.fort.changeFriendView(page);
  }

  @observer protected updateView(): void {
    const isFriends = services.fort.curFriendIndex === FortFriendTab.ARRAY;
    this.btnHelp.visible = isFriends;
    // a tap on a grey one tells why
    UIUtils.setGrayFilter(this.btnHelp, !services.fort.friendsToHelp.length);
    this.labTip.visible = this.labTip.inLayout = isFriends;
  }

  @observer protected updateCount(): void {
    const { lessHelpCount, totalHelpCount } = services.fort;
    this.labCount.textFlow = tr1(Text.helpLeft, lessHelpCount, totalHelpCount);
    this.labTime.visible = this.labTime.inLayout = (user.fort.pp?.hn ?? 0) > 0;
  }

  @observer protected updateTime(): void {
    this.labTime.text = i18n(Text.resets, clock(user.fort.pp?.hcd));
  }
}

interface People extends Skins.FortFriendArrayPopSkin {}

/** A page of the window; when it is empty it leads to where people are found. */
abstract class People extends Fragment {
  #list!: ListBind<FortFriendItemRenderer>;

  override onCreateView(): void {
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: FortFriendItemRenderer, renderSkin: 'skins.FortFriendItemRendererSkin', layout: new VerticalLayout({ gap: GAP }), arrowShow: true,
      waits: true, nothing: [this.labEmpty], keepsOrder: true,
    });
    super.onCreateView();
  }

  @observer protected updateList(): void {
    this.labEmpty.show(i18n(this.getEmptyText()), i18n(this.way), () => this.findPeople());
    // whom players pin comes to the top at once
    this.#list.setListData(this.getRows()).startAt(0, String(user.fort.top));
  }

  /** What the button says that leads to people. */
  protected abstract readonly way: number;
  protected abstract getRows(): FortFriendRow[];
  protected abstract getEmptyText(): number;
  protected abstract findPeople(): void;
}

@UIDef('skins.FortFriendArrayPopSkin')
class FortFriendArrayPopView extends People {
  protected readonly way = Text.meet;
  protected getRows() {
    return services.fort.friendItemDatas;
  }
  protected getEmptyText() {
    return Text.noFriends;
  }
  protected findPeople() {
    route(FRIENDS, { type: ADD });
  }
}

@UIDef('skins.FortFriendLegionPopSkin')
class FortFriendLegionPopView extends People {
  protected readonly way = Text.go;
  protected getRows() {
    return services.fort.memberItemDatas;
  }
  protected getEmptyText() {
    return user.legion.hasLegion() ? Text.noMembers : Text.noLegion;
  }
  protected findPeople() {
    route(LEGION);
  }
}
