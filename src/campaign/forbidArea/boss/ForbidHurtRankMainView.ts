/*
 * Shows the damage ranking for the boss on one tab and the rank awards on another. The outer view
 * turns each tab of the view model into a page by picking a fragment class for its id. The ranking
 * page observes its data and redraws, while the award page reads its list once when it is created.
 */
import { i18n } from '../../../core/i18n.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { MedalRankRow } from '../../../fort/ranking/MedalRankRow.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import type { CommRankData } from '../../../ui/screen/CommRankRow.ts';
import { TabbedView } from '../../../ui/tabs/TabbedView.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import type { FragmentClass } from '../../../ui/views/FragmentTransaction.ts';
import { ForbidRankTab } from '../forbidAreaKinds.ts';
import { ForbidAreaViewModel } from '../ForbidAreaViewModel.ts';
import { ForbidRankAwardItem } from '../../../ui/popups/ForbidRankAwardItem.ts';

const Text = { about: 2780, damage: 2803 } as const;
const GAP = 15;
/** Where the player's own row stands, below the list. */
const OWN = { x: 0, y: 591 };

/**
 * The default turns missing damage into 0, so the label is complete for a player who has not
 * fought.
 */
const damageOf = (value = 0) => i18n(Text.damage, BigNumUtils.format(value));

export interface ForbidHurtRankMainView extends Skins.ForbidHardRankMainSkin {}

/** Who has struck the boss hardest, and what that brings. */
@UIDef('skins.ForbidHardRankMainSkin', 'UI_Popup_Top')
export class ForbidHurtRankMainView extends TabbedView {
  override getContainer() {
    return this.grpSub;
  }

  protected override init(): void {
    const tabs = ForbidAreaViewModel.getInst().tabRankData;
    this.setPages(this.tabBtn, tabs.map((tab) => ({ ...tab, page: getRankFragmentCtor(tab.id) })));
  }

  override open(): void {
    super.open();
    // The pages are set in init, so they exist by the time they are opened here.
    this.pages.open();
  }
}

interface ForbidHurtRankView extends Skins.ForbidHurtRankViewSkin {}

@UIDef('skins.ForbidHurtRankViewSkin')
class ForbidHurtRankView extends Fragment {
  /**
   * Kept apart from the list, so the player's row stays in place below it and shows even when the
   * list does not contain the player.
   */
  readonly #own = new MedalRankRow();
  #list!: ListBind<MedalRankRow>;

  override onCreateView(): void {
    this.labDes.text = i18n(Text.about);
    this.#list = this.grpRank.addComponent(ListBind).initialize({
      render: MedalRankRow, layout: new VerticalLayout({ gap: GAP }), arrowShow: true, waits: true, nothing: [this.imgNone],
    });
    this.addChild(Object.assign(this.#own, OWN));
    // Comes last, so that the list and the own row are ready before the base method runs;
    // drawRanking needs #list.
    super.onCreateView();
  }

  @observer protected drawRanking(): void {
    const entries = ForbidAreaViewModel.getInst().fullBsHurtRankDatas;
    // The portrait is looked up by icon in skin_base; an absent table or entry leaves head
    // undefined instead of throwing.
    this.#list.setListData(entries.map(({ r, n, icon, h, ln }): CommRankData => ({
      rank: r, name: n, value: damageOf(h), guild: ln, head: TableReader.getConfig().skin_base?.get(icon)?.picture,
    })));
    const own = user.forbidArea.mineRankData;
    // The guild name comes from the player's own legion, not from the ranking entry. Without rank
    // data the row is left as it was.
    if (own) this.#own.showOwn({ rank: own.r, value: damageOf(own.h), guild: user.legion.lvo?.n });
  }
}

interface ForbidHurtRankAwardView extends Skins.ForbidRankAwardSkin {}

@UIDef(['skins.ForbidRankAwardSkin', 'skins.ForbidRankAwardItemSkin'])
class ForbidHurtRankAwardView extends Fragment {
  override onCreateView(): void {
    this.grpAward.addComponent(ListBind)
      .initialize({ render: ForbidRankAwardItem, renderSkin: 'skins.ForbidRankAwardItemSkin', layout: new VerticalLayout({ gap: GAP }), arrowShow: true })
      .setListData(ForbidAreaViewModel.getInst().fullSevRankAwardListDatas);
    super.onCreateView();
  }
}

/**
 * Every id other than RANK gets the award page, so a third tab would need its own case here.
 */
const getRankFragmentCtor = (tab: number): FragmentClass => (tab === ForbidRankTab.RANK ? ForbidHurtRankView : ForbidHurtRankAwardView);
