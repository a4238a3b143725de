import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { rangeOf } from '../../core/tables/ranges.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { closeView, openView } from '../../core/views.ts';
import type { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Label } from '../../engine/text/Label.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { Wait } from '../../framework/behaviors/Wait.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { AwardPowerRank } from '../../ui/popups/AwardPowerRank.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { type AreaButton, MineWarBtnItem } from './MineWarBtnItem.ts';
import { MineWarItem } from './MineWarItem.ts';
import { CROSS_SERVER, MineItem, MineWarDefine, type MineWar, OWN_SERVER } from './wars.ts';

const Text = { bonus: 662, percent: 1909, area: 663, group: 664, ranking: 1751, over: 7907, left: 3339 } as const;
const SHOP = { route: 20008, system: 8001 };
const REWARDS = 10025;
/** Mines lie on five sites. */
const SITES: Readonly<Record<number, { x: number; y: number }>> = {
  1: { x: 13, y: 31 }, 2: { x: 420, y: 32 }, 3: { x: 208, y: 225 }, 4: { x: 13, y: 408 }, 5: { x: 420, y: 408 },
};
/** The large one in the middle lies behind what the others tell. */
const DRAWN = [3, 1, 2, 4, 5];
/** Areas in a group. */
const GROUP_SIZE = 5;
const GROUP_LABEL = { width: 122, height: 44, size: 20, stroke: 1, textAlign: 'center', verticalAlign: 'middle', textColor: 0xfffdfb } as const;
/** From so many mines of one legion on, an area yields more. */
const FIRST_BONUS = 3;
const SKINS = ['skins.MineWarViewSkin', 'skins.MineWarItemSkin', 'skins.MineWarBtnItemSkin', 'skins.AwardPowerRankSkin'] as const;

export interface MineWarView extends Skins.MineWarViewSkin {}

/** One area of a mine war: its five mines in their valley, and the way to the others. */
@UIDef(SKINS, Layer.UI_Popup_Top)
export class MineWarView extends PopupView {
  readonly war: MineWar = CROSS_SERVER;
  mineItemPos = SITES;
  readonly mineWarItemList = new Map<number, MineWarItem>();
  /** Whether the groups of areas show. */
  swithState = false;
  readonly pRank = Object.assign(new AwardPowerRank(), { skinName: 'skins.AwardPowerRankSkin', visible: false });
  #areas!: ListBind<MineWarBtnItem>;
  #wait: Wait | undefined;

  private get store() {
    return user[this.war.store];
  }

  private get rules() {
    return services[this.war.service];
  }

  protected override init(): void {
    super.init();
    const { rules, store } = this;
    const { title, hint, bonus } = this.war.texts;
    this.setTitle(i18n(title));
    this.setHelp(() => ({ desc: store.config.getInitValue('rule') }));
    this.lbTip.text = hint ? i18n(hint) : '';
    this.lbaddTip1.text = i18n(bonus);
    this.#areas = this.grpBtnlist.addComponent(ListBind).initialize(
      { render: MineWarBtnItem, renderSkin: 'skins.MineWarBtnItemSkin', layout: new HorizontalLayout({ gap: 6 }), arrowShow: false },
      ({ index }: AreaButton) => rules.openMineInfoReq(index),
    );
    this.btnTotal.addComponent(Click).trigger = () => this.#showGroups(!this.swithState);
    const buttons = [
      [this.grpMineView, () => this.#showGroups(false)],
      [this.btnLineUp, () => openView('HeroEmbattleView')],
      [this.btnAddMineNum, () => rules.onAddMineNum()],
      [this.btnAddFree, () => rules.onAddFree()],
      [this.grpAdd, () => openView(this.war.views.help)],
      [this.btnfree, () => openView(this.war.views.protect)],
      [this.btnPackge, () => rules.openPackge()],
      [this.btnRecord, () => rules.openMineRecordReq()],
      [this.btnMysite, () => rules.backMySiteReq()],
      [this.btnShop, () => route(SHOP.route, { sysId: SHOP.system, backFunc: () => openView(this.war.views.map) })],
    ] as const;
    for (const [button, tapped] of buttons) button.addComponent(Click).trigger = () => tapped();
    this.btnPackge.addComponent(Reddot).listener = () => store.package.length > 0 && !rules.isExist;
    this.btnShop.visible = this.btnShop.inLayout = platform.checkFuncON(FunctionID.MINEWAR_SHOP);
    this.pRank.init('tcgk_fonts_ckjlts_png', 0);
    this.grpPowerTip.addChild(this.pRank);
  }

  override open(): void {
    super.open();
    this.#showGroups(false);
    for (const site of DRAWN) this.mineWarItemList.set(site, this.grpMines.addChild(Object.assign(new MineWarItem(this.war), SITES[site])));
    for (let group = 0; group <= MineWarDefine.DIGGINGS; group++) this.grpMineLbs.addChild(this.#groupLabel(group * GROUP_SIZE + 1));
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    this.mineWarItemList.clear();
    this.grpMines.removeChildren();
    this.grpMineLbs.removeChildren();
  }

  /** Each second: the mines tell their times. */
  @observer protected updateView(): void {
    const { observer: _, mineArea, config } = this.store;
    if (mineArea === undefined) return;
    for (const row of config.getMineDataByindex(mineArea)) {
      const mine = this.mineWarItemList.get(row.site);
      if (mine) mine.data = row;
    }
  }

  /** A tap on a mine is meant for the area that comes, not for the last one. */
  @observer protected awaitArea(): void {
    const { next } = this.store;
    this.grpMines.touchChildren = !next;
    this.#wait?.end();
    this.#wait = next && new Wait(this.grpMines, true);
    this.#wait?.for(next!);
  }

  @observer protected updateOwn(): void {
    for (const button of [this.btnfree, this.btnMysite]) button.visible = button.inLayout = this.rules.isExist;
  }

  @observer protected updateAreas(): void {
    const { mineArea, mineAreaMap, config } = this.store;
    if (mineArea === undefined || !mineAreaMap) return;
    const [first, last] = rangeOf(config.getMineNameByindex(mineArea));
    this.#areas.setListData(Array.from({ length: last - first + 1 }, (_, i): AreaButton => {
      const index = first + i;
      return { index, lbdes: i18n(Text.area, index), isChooesed: index === mineArea, war: this.war };
    }));
  }

  @observer protected updateBtmView(): void {
    const lines = [[MineItem.token, this.cost1, this.lbCost1], [MineItem.sign, this.cost2, this.lbCost2]] as const;
    for (const [id, icon, label] of lines) {
      icon.source = ItemConfig.getData(id)?.icon ?? '';
      label.text = BigNumUtils.format(user.bag.getCount(id));
    }
  }

  @observer protected updateFree(): void {
    const left = this.rules.freeCount - this.store.freeMineNum;
    this.lbFree.textFlow = left > 0 ? tr1(Text.left, TextColor._WHITE, left) : [];
  }

  @observer protected updateStrengthen(): void {
    const { strengthenByid } = this.rules;
    const parts = this as unknown as Record<string, Label & Group>;
    for (const [step, { share }] of this.store.config.bonuses.entries()) {
      parts[`lbTip${step}`].text = i18n(Text.bonus) + i18n(Text.percent, Math.round(100 * share));
      UIUtils.setGrayFilter(parts[`grpTip${step}`], step > strengthenByid - FIRST_BONUS);
    }
  }

  @observer protected updatePowerRank(): void {
    const { line } = user.activity.models[REWARDS];
    this.pRank.visible = line !== undefined;
    if (line) this.pRank.updateData(i18n(Text.ranking), line.value, line.seconds);
  }

  /** The war ends while the player looks at it. */
  @observer protected leaveAtEnd(): void {
    if (this.store.state) return;
    App.TimerMgr.doFrame(1, 1, () => {
      ToastUtils.showTipsDownToUp(i18n(Text.over));
      for (const name of Object.values(this.war.views)) closeView(name);
    }, this);
  }

  #showGroups(isShown: boolean) {
    this.swithState = this.grpMineView.visible = isShown;
  }

  #groupLabel(area: number): Label {
    const label = Object.assign(new Label(i18n(Text.group, this.store.config.getMineNameByindex(area))), GROUP_LABEL, { touchEnabled: true });
    label.addComponent(Click).trigger = () => {
      this.#showGroups(false);
      return this.rules.openMineInfoReq(area);
    };
    return label;
  }
}

/** The same on the player's own server. */
@UIDef(SKINS, Layer.UI_Popup_Top)
export class LocalMineWarView extends MineWarView {
  override readonly war = OWN_SERVER;

  protected override init(): void {
    super.init();
    // the same valley in the evening, so that nobody takes one war for the other
    Object.assign(this.rectDusk, { visible: true, top: -App.StageUtils.above });
  }
}
