import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { screenBorders } from '../../core/screenBorders.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { PROPERTY } from '../../engine/events.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { WindowFit } from '../../framework/behaviors/WindowFit.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { AwardPowerRank } from '../../ui/popups/AwardPowerRank.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { ArenaItemRenderer } from './ArenaItemRenderer.ts';
import { ArenaViewModel } from './ArenaViewModel.ts';
import { ROW } from './ladderPlaces.ts';
import { MineRankWidget } from './MineRankWidget.ts';

const ARENA = 3701;
const RANKING = { route: 2101, type: 4 };
const SHOP = { route: 20008, system: 11001 };
const REWARDS = 10024;
/** Scrolled so far, the star in the picture leaves the screen. */
const STAR_TOP = 100;
const Text = { rewards: 1704, rules: 1706, ranking: 1753 } as const;

export interface ArenaView extends Skins.ArenaViewSkin {}

/** The arena: those around the player on its stands, the best on top. */
@UIDef(['skins.ArenaViewSkin', 'skins.ArenaRankItemSkin', 'skins.ArenaMineRankSkin', 'skins.AwardPowerRankSkin'], Layer.UI_Main)
export class ArenaView extends UIView {
  readonly #rules = ArenaViewModel.getInst();
  readonly #own = Object.assign(new MineRankWidget(), { skinName: 'skins.ArenaMineRankSkin', top: 74, right: 11 });
  readonly #ranking = Object.assign(new AwardPowerRank(), {
    skinName: 'skins.AwardPowerRankSkin', skinState: 'narrow', width: 136, height: 108, top: 262, right: 11, visible: false,
  });
  #list!: ListBind<ArenaItemRenderer>;

  override isPlace(): boolean {
    return true;
  }

  protected override init(): void {
    super.init();
    this.setHelp({ desc: i18n(Text.rules) });
    this.#list = this.grpRankList.addComponent(ListBind).initialize({
      render: ArenaItemRenderer, renderSkin: 'skins.ArenaRankItemSkin', arrowShow: false,
      layout: new VerticalLayout({ alignH: 'center', gap: -ROW.overlap, paddingTop: ROW.top, paddingBottom: -ROW.overlap }),
    });
    const { itemList, scContent } = this.#list.itemList;
    // who stands in front is drawn over those behind, and everybody is seen beyond their row
    Object.assign(itemList, { autoSort: true, virtual: false });
    scContent.bounces = false;
    this.addComponent(WindowFit).fit = () => screenBorders.adaptView(this.grpBorder);
    itemList.on(PROPERTY, () => {
      this.imgScene.y = -itemList.scrollV;
      this.imgShade.alpha = Math.min(1, itemList.scrollV / STAR_TOP);
    }, this);
    this.#own.init();
    this.#ranking.init('tcgk_fonts_jjjlts_png', 180);
    for (const widget of [this.#own, this.#ranking]) this.container.addChild(widget);
    this.lbAward.textFlow = tr1(Text.rewards);
    const ways = [
      [this.lbAward, () => openView('ArenaRankAwardView')],
      [this.btnRank, () => route(RANKING.route, RANKING.type)],
      [this.btnRec, () => openView('ArenaRecordView')],
      [this.btnShop, () => route(SHOP.route, { sysId: SHOP.system, backFunc: () => route(ARENA) })],
    ] as const;
    for (const [button, tapped] of ways) button.addComponent(Click).trigger = tapped;
    this.btnShop.visible = platform.checkFuncON(FunctionID.ARENA_SHOP);
  }

  override open(): void {
    super.open();
    void user.arena.loadViewData();
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
  }

  @observer protected updateRankList(): void {
    const { ladder = [], selfRank = 0 } = user.arena.arenaInfo ?? {};
    this.#list.setListData(ladder).startAt(ladder.findIndex(({ r }) => r === selfRank), selfRank);
  }

  @observer protected updateMineRank(): void {
    const { selfRank, challengeCount } = user.arena;
    const awards = keyValues.str2kv(this.#rules.getRankConfig(selfRank)?.rankgift);
    this.#own.updateData(selfRank, this.#rules.fightInitCount, challengeCount, awards);
  }

  @observer protected updateRecoveryTime(): void {
    this.#own.updateTime(user.arena.rt, this.#rules.fightInitCount, user.arena.challengeCount);
  }

  @observer protected updatePowerRank(): void {
    const { line } = user.activity.models[REWARDS];
    this.#ranking.visible = line !== undefined;
    if (line) this.#ranking.updateData(i18n(Text.ranking), line.value, line.seconds);
  }
}
