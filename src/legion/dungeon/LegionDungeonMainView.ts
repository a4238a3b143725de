import { EventMgr } from '../../boot/EventMgr.ts';
import { i18n, tr2 } from '../../core/i18n.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { TileLayout, VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { LegionDungeonBossItemRenderer } from './LegionDungeonBossItemRenderer.ts';
import { LegionDungeonEvent } from './LegionDungeonDefine.ts';
import { LegionDungeonRankMinItemRenderer } from './LegionDungeonRankMinItemRenderer.ts';
import { LegionDungeonViewModel } from './LegionDungeonViewModel.ts';

const Text = {
  rank: 1505, name: 1506, progress: 1507, seeAll: 1508, challenge: 1509, free: 1510, buyable: 1511, closed: 1512, help: 1550,
} as const;
/**
 * Two rows of cells, filled column by column. A cell is higher than what it shows by what the rows overlap: so every
 * second column of the tower stands lower. What is shown is wider, too, up to the next column.
 */
const TOWER = { rows: 2, gapH: 128, gapV: -86, paddingTop: 80, paddingRight: 128 } as const;
const CELL = { width: 112, height: 356 } as const;
const CLOSED = 0;
/** Frames until the cells stand. */
const LAID_OUT = 3;

export interface LegionDungeonMainView extends Skins.LegionDungeonMainSkin {}

/** The tower, the best legions on it, and the ways to fight. */
@UIDef(['skins.LegionDungeonMainSkin', 'skins.LegionDungeonBossItemRendererSkin', 'skins.LegionDungeonRankMinItemRendererSkin'], Layer.UI_Main_Top)
export class LegionDungeonMainView extends PopupView {
  readonly #dungeon = LegionDungeonViewModel.getInst();
  #tower!: ListBind<LegionDungeonBossItemRenderer>;
  #ranking!: ListBind<LegionDungeonRankMinItemRenderer>;

  protected override init(): void {
    this.setHelp({ desc: i18n(Text.help) });
    this.labRankTitle.text = i18n(Text.rank);
    this.labNameTitle.text = i18n(Text.name);
    this.labProgressTitle.text = i18n(Text.progress);
    this.labRank.textFlow = tr2(i18n(Text.seeAll));
    this.btnChallenge.label = i18n(Text.challenge);
    this.#tower = this.grpBoss.addComponent(ListBind).initialize({
      render: LegionDungeonBossItemRenderer, renderSkin: 'skins.LegionDungeonBossItemRendererSkin', arrowShow: true, arrowLTween: true, arrowRTween: true,
      layout: new TileLayout({ ...TOWER, order: 'columns' }), tileDist: 2,
    });
    this.#ranking = this.grpRank.addComponent(ListBind).initialize({
      render: LegionDungeonRankMinItemRenderer, arrowShow: false, canScroller: false, waits: true,
      layout: new VerticalLayout({ gap: 10 }),
    });
    this.labRank.addComponent(Click).trigger = () => openView('LegionDungeonRankMainPopView');
    this.btnAward.addComponent(Click).trigger = () => openView('LegionDungeonPassAwardPopView');
    this.btnInspire.addComponent(Click).trigger = () => openView('LegionDungeonInspirePopView');
    this.btnChallenge.onclick = () => this.#dungeon.challenge();
    this.btnChallenge.addComponent(Reddot).listener = () => this.#dungeon.isChallengeRed;
    this.btnAward.addComponent(Reddot).listener = () => this.#dungeon.isPassAwardRed;
  }

  override open(): void {
    super.open();
    this.#dungeon.loadRank(true);
    void this.#dungeon.joinLoadData();
    this.#ranking.itemList.scrollToTop();
    EventMgr.inst.on(LegionDungeonEvent.JUMP_BOSS_POS, this.#showFloor, this);
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    EventMgr.inst.remove(LegionDungeonEvent.JUMP_BOSS_POS, this.#showFloor, this);
  }

  /** Closed by the player it leads back to what the legion does. */
  override closeWidget(): void {
    super.closeWidget();
    void openView('LegionActivityView');
  }

  #showFloor({ data: place }: { data: number }) {
    const { itemList } = this.#tower;
    itemList.setScrollV((place % TOWER.rows) * (CELL.height + TOWER.gapV));
    itemList.setScrollH(Math.floor(place / TOWER.rows) * (CELL.width + TOWER.gapH));
  }

  @observer protected updateTower(): void {
    this.#tower.setListData(this.#dungeon.bossItemDatas);
    App.TimerMgr.doFrame(LAID_OUT, 1, () => this.#dungeon.jumpBossPos(), this);
  }

  @observer protected updateAwards(): void {
    const { challengegift, killgift } = this.#dungeon.curNpcConfigData ?? {};
    this.fightAwards.showAwards(keyValues.str2kv(challengegift));
    this.killAwards.showAwards(keyValues.str2kv(killgift));
  }

  @observer protected updateCounts(): void {
    const { s, aan = 0 } = user.legionDungeon;
    const isClosed = s === CLOSED;
    // fights that are left are of no use then
    this.labFree.textFlow = tr2(isClosed ? i18n(Text.closed) : i18n(Text.free, aan));
    this.labBuy.visible = !isClosed;
    this.labBuy.textFlow = tr2(i18n(Text.buyable, Math.max(0, this.#dungeon.buysLeft)));
    // a tap still says why
    for (const button of [this.btnChallenge, this.btnInspire]) UIUtils.setGrayFilter(button, !this.#dungeon.isFightable);
  }

  @observer protected updateRanking(): void {
    this.#ranking.setListData(this.#dungeon.rankMinItemDatas);
  }

  @observer protected updateOwn(): void {
    const { ownRank } = this.#dungeon;
    this.imgMe.visible = this.meRankItem.visible = ownRank !== undefined;
    if (ownRank) this.meRankItem.data = ownRank;
  }
}
