import { i18n } from '../../core/i18n.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { openView, viewOf } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout, VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Wait } from '../../framework/behaviors/Wait.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { AvatarUtils } from '../../heroes/commander/AvatarUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Layer } from '../../ui/views/Layer.ts';
import type { FortFriendRow } from '../fortLists.ts';
import { FortUtils } from '../FortUtils.ts';
import { FortLandView } from '../map/FortLandView.ts';
import { MAP_SKINS } from '../map/FortMapView.ts';
import { showAmount } from '../showAmount.ts';

const Text = { earn: 1900, amount: 1901, help: 1927, boss: 1931 } as const;
const LINE = { size: 18, colour: 0xf0e0c0 };
const GAP = { tabs: 3, people: 11 };
/** How high the list is for each of them and around all, and at the least and at most. */
const PANEL = { each: 186 + GAP.people, edges: 13, least: 206, most: 476 };

/** Where it stands in the land, which begins at the screen's upper edge. */
const BESIDE_SIGNS = -102;

export interface FortFriendView extends Skins.FortFriendSkin {}

/** The fort of another player, and beside it those whom one can go on to. */
@UIDef(['skins.FortFriendSkin', 'skins.FortPlayerItemRendererSkin', ...MAP_SKINS], Layer.UI_Main)
export class FortFriendView extends FortLandView {
  #list!: ListBind<FortPlayerItemRenderer>;

  protected override init(): void {
    super.init();
    this.#list = this.grpPlayer.addComponent(ListBind).initialize({
      render: FortPlayerItemRenderer, renderSkin: 'skins.FortPlayerItemRendererSkin', layout: new VerticalLayout({ gap: GAP.people }), arrowShow: true,
      waits: true, nothing: [this.labNobody], keepsOrder: true,
    });
    this.btnBack.taps = 'exit';
    this.btnBack.addComponent(Click).trigger = () => openView('FortMainView');
  }

  override open(player: number): void {
    super.open();
    const { fort } = services;
    this.openLand(false);
    this.grpSide.verticalCenter = BESIDE_SIGNS - App.StageUtils.above;
    void fort.loadFriendDatas();
    const arriving = fort.joinPlayerFort(player);
    // the last fort shows until then
    new Wait(this.grpMap, true).for(arriving);
    arriving.catch(() => this.#turnBack());
    this.tabList.setBtnHashData(fort.friendFortTabDatas, new HorizontalLayout({ gap: GAP.tabs }));
    fort.changePlayerList(0);
    this.tabList.onButtonClick(0);
  }

  override close(...given: Parameters<FortLandView['close']>): void {
    super.close(...given);
    this.tabList.dispose();
    user.fort.leavePlayerFort();
  }

  /** Who isn't let in stays where they were: in the last fort, or in their own. */
  #turnBack() {
    if (viewOf('FortFriendView') === this && !user.fort.mg) void openView('FortMainView');
  }

  @observer protected changeView(): void {
    const { currentId } = this.tabList;
    if (currentId !== undefined) services.fort.changePlayerList(currentId);
  }

  @observer protected updatePlayers(): void {
    const players = services.fort.playerItemDatas;
    this.grpPeople.height = Math.min(PANEL.most, Math.max(PANEL.least, players.length * PANEL.each + PANEL.edges));
    this.#list.setListData(players).startAt(0, services.fort.curPlayerIndex);
  }

  @observer protected updateAvatar(): void {
    const { mg } = user.fort;
    if (!mg) return;
    this.showHead(AvatarUtils.getAvatarHead(mg.i ?? 0), mg.tt ? services.appearance.getTitlePictureById(mg.tt) : undefined);
    this.labName.text = mg.n ?? '';
  }

  @observer protected updateEarn(): void {
    const { mg } = user.fort;
    this.itemEarn.visible = mg !== undefined;
    const { hl, a = 0 } = mg ?? {};
    showAmount(this.itemEarn, { ...LINE, caption: Text.earn, item: ItemId.gold, amount: i18n(Text.amount, BigNumUtils.format(FortUtils.getIncome(hl, a))) });
  }
}

interface FortPlayerItemRenderer extends Skins.FortPlayerItemRendererSkin {}

/** Whoever is touched is visited next. */
class FortPlayerItemRenderer extends ListRow<FortFriendRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnHelp.label = i18n(Text.help);
    this.labBoss.text = i18n(Text.boss);
    this.btnHelp.onclick = () => services.fort.helpPlayerPray(this.data.vo.aid);
    this.player.addComponent(Click).trigger = () => this.#visit();
  }

  protected override dataChanged(): void {
    const { vo: { h, lv, tt, n, bcd, ps }, isRear = false } = this.data;
    this.player.init(AvatarUtils.getAvatarHead(h), lv);
    if (tt) this.player.setTitle(services.appearance.getTitlePictureById(tt));
    this.labName.text = n;
    this.imgBoss.visible = this.labBoss.visible = Boolean(bcd);
    this.imgHelp.visible = ps === 0;
    this.btnHelp.visible = Boolean(ps);
    this.imgLine.visible = !isRear;
  }

  #visit() {
    const { aid } = this.data.vo;
    if (aid !== services.fort.curFortFriendId) services.fort.visit(aid);
  }
}
