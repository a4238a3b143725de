import { i18n, tr2 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import type { Group } from '../../engine/components/Group.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ORDINARY_RANK, ranksOf, showRanks } from '../../ui/popups/rankLooks.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { Layer } from '../../ui/views/Layer.ts';
import '../flag/LegionFlag.ts';
import { LegionConst } from '../LegionConst.ts';
import { LegionUtils } from '../LegionUtils.ts';
import { LegionDungeonConfig, type RankAward } from './LegionDungeonConfig.ts';
import { LegionDungeonRankTab } from './LegionDungeonDefine.ts';
import { type DungeonRankRow, LegionDungeonViewModel } from './LegionDungeonViewModel.ts';

const Text = { whenSent: 1517, howRanked: 1518, progress: 1521, name: 1522 } as const;
const UNRANKED = 'jtfb_fonts_wsb_png';

export interface LegionDungeonRankMainPopView extends Skins.LegionDungeonRankMainPopSkin {}

/** How far the legions have come in the tower, and what that brings. */
@UIDef('skins.LegionDungeonRankMainPopSkin', Layer.UI_Popup_Top)
export class LegionDungeonRankMainPopView extends TabbedView {
  readonly #dungeon = LegionDungeonViewModel.getInst();

  protected override init(): void {
    super.init();
    this.labTip.text = i18n(Text.whenSent);
    const pages = [LegionDungeonRankPopView, LegionDungeonRankAwardPopView];
    this.setPages(this.tabs, this.#dungeon.rankTabDatas.map((tab, place) => ({ ...tab, page: pages[place] })));
  }

  override open(): void {
    super.open();
    this.pages.open(LegionDungeonRankTab.RANK);
  }

  override getContainer(): Group {
    return this.grpPage;
  }

  @observer protected changeTab(): void {
    const index = this.tabs.currentIndex;
    this.#dungeon.changeRankView(index);
    this.setTitle(this.#dungeon.rankTabDatas[index]?.name ?? '');
  }
}

export interface LegionDungeonRankPopView extends Skins.LegionDungeonRankPopSkin {}

@UIDef(['skins.LegionDungeonRankPopSkin', 'skins.LegionDungeonRankItemRendererSkin', 'skins.LegionFlagSkin'])
export class LegionDungeonRankPopView extends Fragment {
  readonly #dungeon = LegionDungeonViewModel.getInst();
  readonly #own = new LegionDungeonRankItemRenderer();
  #list!: ListBind<LegionDungeonRankItemRenderer>;

  override onCreateView(): void {
    this.labTip.text = i18n(Text.howRanked);
    this.grpRankItem.addChild(this.#own);
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: LegionDungeonRankItemRenderer, arrowShow: true, layout: new VerticalLayout({ gap: 5 }), waits: true,
    });
    this.#list.itemList.setListChangeEndCallback(() => this.#dungeon.loadRank());
    super.onCreateView();
  }

  override open(): void {
    super.open();
    this.#dungeon.loadRank(true);
  }

  @observer protected updateList(): void {
    this.#list.setListData(this.#dungeon.rankItemDatas).startAt(0);
  }

  @observer protected updateOwn(): void {
    const { ownRank } = this.#dungeon;
    if (ownRank) this.#own.data = ownRank;
  }
}

interface LegionDungeonRankItemRenderer extends Skins.LegionDungeonRankItemRendererSkin {}

class LegionDungeonRankItemRenderer extends ListRow<DungeonRankRow> {
  constructor() {
    super();
    this.skinName = 'skins.LegionDungeonRankItemRendererSkin';
  }

  protected override dataChanged(): void {
    const { vo: { r, n, v, srv, fg }, isMe } = this.data;
    const isRanked = r > 0;
    const badge = LegionConst.rankSources[r - 1];
    this.imgRank.source = isRanked ? badge : UNRANKED;
    this.labRank.text = isRanked && !badge ? r : '';
    this.imgGround.source = LegionConst.bgSources[r - 1] ?? ORDINARY_RANK.ground;
    this.labName.textColor = LegionConst.rankNameColors[r - 1] ?? ORDINARY_RANK.colour;
    const [server, name] = isMe ? [user.userProperty.sa, user.legion.lvo?.n] : [srv, n];
    this.labName.textFlow = tr2(i18n(Text.name, server ?? '', escapeMarkup(name ?? '')));
    this.labProgress.text = i18n(Text.progress, v);
    this.flag.updateData(LegionUtils.getFlagData(fg as Record<number, number>));
  }
}

export interface LegionDungeonRankAwardPopView extends Skins.LegionDungeonRankAwardPopSkin {}

@UIDef(['skins.LegionDungeonRankAwardPopSkin', 'skins.LegionDungeonRankAwardItemRendererSkin'])
export class LegionDungeonRankAwardPopView extends Fragment {
  #list!: ListBind<LegionDungeonRankAwardItemRenderer>;

  override onCreateView(): void {
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: LegionDungeonRankAwardItemRenderer, renderSkin: 'skins.LegionDungeonRankAwardItemRendererSkin', arrowShow: true,
      layout: new VerticalLayout({ gap: 4 }),
    });
    super.onCreateView();
  }

  override open(): void {
    super.open();
    this.#list.setListData(structuredClone(LegionDungeonConfig.rankAwardItemDatas));
    this.#list.itemList.scrollToTop();
  }
}

interface LegionDungeonRankAwardItemRenderer extends Skins.LegionDungeonRankAwardItemRendererSkin {}

class LegionDungeonRankAwardItemRenderer extends ListRow<RankAward> {
  protected override dataChanged(): void {
    const { firstRank, rearRank, awards } = this.data;
    showRanks(this, this.labRank, ranksOf(firstRank, rearRank));
    this.awards.showAwards(awards);
  }
}
