import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { keyValues, type KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { type Amount, BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { QualityColor } from '../../core/values/QualityColor.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { openView } from '../../core/views.ts';
import { Decimal } from '../../engine/resources/codecs.ts';
import { observer } from '../../engine/state.ts';
import { FortUtils } from '../../fort/FortUtils.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { showIconRow } from '../../ui/popups/awardRow.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import type { LineUpInfo } from '../LineUpInfo.ts';
import type { MineWarMineRecord } from './MineWarRecords.ts';
import { isMate, isOwn, isProtected, isRobbable } from './MineWarUtils.ts';
import type { MineLook } from './MineWarViewModel.ts';
import { CROSS_SERVER, MineItem, type MineWar, OWN_SERVER } from './wars.ts';

const Text = {
  holder: 673, power: 674, state: 675, reward: 676, output: 677, none: 26, isMate: 7902, addTime: 679, finish: 642,
  working: 1947, time: 17, isFree: 681, free: 174, challenge: 1681, occupy: 682, left: 3339, anHour: 678,
  isProtected: 655, cost: 744,
} as const;
const CLOCK = 1;
const HOUR = 3600;
const GAP = 6;
/** Kinds of things that a mine yields. */
const OUTPUTS = 2;
const BUTTONS = ['btnShare', 'btnFinish', 'btnChange', 'btnAddTime'] as const;
const SKIN = 'skins.MineWarOccupyViewSkin';
const clock = (seconds: number) => DateUtils.formatByType(seconds * 1000, CLOCK);

export interface MineWarOccupyView extends Skins.MineWarOccupyViewSkin {}

/** A mine, who holds it with which heroes, and what the player can do about it. */
@UIDef(SKIN, Layer.UI_Popup_Top)
export class MineWarOccupyView extends PopupView {
  readonly war: MineWar = CROSS_SERVER;
  protected look: MineLook | undefined;
  /** A free occupation waits. */
  #isRed = false;

  protected get rules() {
    return services[this.war.service];
  }

  protected override init(): void {
    super.init();
    this.grpScene.mask = this.rectScene;
    const captions = [
      [this.lbOccupantDes, Text.holder], [this.lbPowerDes, Text.power], [this.lbStateDes, Text.state], [this.lbTip4, Text.reward],
      [this.lbTip2, Text.output], [this.lbTip, Text.none], [this.lbtip5, Text.isMate],
    ] as const;
    for (const [label, text] of captions) label.text = i18n(text);
    this.btnAddTime.label = i18n(Text.addTime);
    this.btnFinish.label = i18n(Text.finish);
    this.btnChange.addComponent(Reddot).listener = () => this.#isRed;
    const buttons = [
      [this.btnAdd, () => this.rules.onAddMineNum()], [this.btnChange, () => this.#occupy()], [this.btnAddTime, () => this.openAddTime()],
      [this.btnFinish, () => this.rules.finishMineReq()], [this.btnShare, () => this.share()],
    ] as const;
    for (const [button, tapped] of buttons) button.addComponent(Click).trigger = tapped;
  }

  override open(look: MineLook): void {
    super.open(look);
    this.look = look;
    this.updateView();
    this.updateHeroLineup(look.arrData);
  }

  override close(): void {
    super.close();
    this.look = undefined;
  }

  override destroy(): void {
    this.rowHeros.clear();
    super.destroy();
  }

  /** Each second, and after each change. */
  @observer protected updateView(): void {
    const { observer: _, freeMineNum } = user[this.war.store];
    if (!this.look) return;
    const { rules } = this;
    const mine = rules.getMineVoById(this.look.id);
    const left = rules.freeCount - freeMineNum;
    this.grpHeros.visible = mine !== undefined;
    this.grpSafe.visible = mine !== undefined && mine.pcd > 0;
    if (mine) this.lbSafe.text = i18n(Text.isProtected) + clock(mine.pcd);
    this.lbTip.visible = this.imgTipBg.visible = !mine;
    this.costChange.visible = true;
    if (mine) this.#showHolder(mine, left);
    else this.#showFree(left);
    this.lbCount.textFlow = left > 0 ? tr1(Text.left, TextColor._WHITE, left) : [];
    this.btnChange.getComponent(Reddot)!.redUpdate();
    this.#showKind();
    this.#showCosts();
  }

  #showHolder(mine: MineWarMineRecord, left: number) {
    const state = this.rules.utils.getMineWarState(this.look!.id);
    const isHis = isOwn(state);
    this.lbOccupant.text = this.nameOf(mine);
    this.lbPower.text = BigNumUtils.format(mine.s);
    Object.assign(this.lbState, { text: i18n(Text.working) + (isHis ? i18n(Text.time, clock(mine.ucd)) : ''), textColor: QualityColor.GREEN });
    this.grpAddMining.visible = !isHis;
    this.lbLeftCd.visible = !isHis && left <= 0;
    this.lbLeftCd.text = clock(mine.ucd);
    this.costChange.visible = !isHis && left <= 0;
    this.#showButtons({ btnFinish: isHis, btnAddTime: isHis, btnChange: !isHis, btnShare: !isHis && (this.sharesMates() || !isMate(state)) });
    this.btnChange.label = i18n(left > 0 ? Text.free : Text.challenge);
    const canFight = isRobbable(state) || isProtected(state);
    UIUtils.setBtnTouchEnable(this.btnChange, canFight);
    this.lbtip5.visible = !isHis && !canFight;
    this.#isRed = canFight && left > 0 && !this.rules.isExist;
  }

  #showFree(left: number) {
    this.lbOccupant.text = i18n(Text.none);
    this.lbPower.text = '0';
    Object.assign(this.lbState, { text: i18n(Text.isFree), textColor: TextColor.GRAY });
    this.#showButtons({ btnChange: true });
    this.grpAddMining.visible = true;
    this.lbtip5.visible = this.lbLeftCd.visible = false;
    UIUtils.setBtnTouchEnable(this.btnChange, true);
    this.btnChange.label = i18n(left > 0 ? Text.free : Text.occupy);
    this.costChange.visible = left <= 0 || this.tellsCostAlways();
    this.#isRed = left > 0 && !this.rules.isExist;
  }

  /** Those that are named; the others leave them their room. */
  #showButtons(shown: Partial<Record<(typeof BUTTONS)[number], boolean>>) {
    for (const name of BUTTONS) Object.assign(this[name], { visible: shown[name] === true, inLayout: shown[name] === true });
  }

  /** What it yields an hour, and what a victory brings. */
  #showKind() {
    const { config } = user[this.war.store];
    const kind = config.getCityByid(config.getMinewarById(this.look!.id)?.mineid ?? 0);
    this.imgMine.source = kind?.mode ?? '';
    this.#showLine(this.cost2, kind && keyValues.toPair(kind.win));
    const output = kind ? keyValues.toPairList(this.rules.utils.getMineReward(kind.id, user.levels.chapter.id)) : [];
    const parts = this as unknown as Record<string, CostLabItemRenderer>;
    for (let i = 0; i < OUTPUTS; i++) {
      const item = output[i];
      this.#showLine(parts[`cost${i}`], item && { k: item.k, v: new Decimal(item.v).times(HOUR).toFixed(0) });
      Object.assign(parts[`lbtip${i}`], { visible: item !== undefined, text: i18n(Text.anHour) });
    }
  }

  #showLine(line: CostLabItemRenderer, award: { k: number; v: Amount } | undefined) {
    line.visible = award !== undefined;
    if (!award) return;
    line.icon = ItemConfig.getData(award.k)?.icon ?? '';
    line.setContent(BigNumUtils.format(award.v), 22, TextColor.GRAY);
  }

  #showCosts() {
    const cost = keyValues.toPair(user[this.war.store].config.getInitValue('costNum'));
    const icon = ItemConfig.getData(cost.k)?.icon ?? '';
    this.costChange.icon = this.cost5.icon = icon;
    this.costChange.setDes(i18n(Text.cost), 20, TextColor.GRAY);
    this.costChange.setContent(String(cost.v), 18, this.colourOf(cost));
    this.lbcost5.text = BigNumUtils.format(user.bag.getCount(MineItem.token));
  }

  updateHeroLineup(body: LineUpInfo | undefined): void {
    this.rowHeros.clear();
    if (body) showIconRow(this.rowHeros, FortUtils.getBattleArrayData(body), { isBottom: true, gap: GAP });
  }

  // what the war on the player's own server does otherwise

  protected nameOf = ({ sn, n }: MineWarMineRecord): string => (n && sn ? `${sn}.${n}` : n);

  #occupy() {
    const { id } = this.look!;
    return this.rules.occupyMineReq(id, user[this.war.store].config.getMinewarById(id)!.minearea);
  }

  protected openAddTime = (): unknown => openView(this.war.views.addTime, this.look);
  protected share = (): unknown => this.rules.mineWarShareReq(this.look!.id);
  protected sharesMates = (): boolean => false;
  /** Also while an occupation is free. */
  protected tellsCostAlways = (): boolean => false;
  protected colourOf = ({ k }: KeyValue): number => (Number(user.bag.getCount(k)) > 0 ? TextColor.WHITE : TextColor.RED);
}

/** The same on the player's own server, where everybody knows everybody. */
@UIDef(SKIN, Layer.UI_Popup_Top)
export class LocalMineWarOccupyView extends MineWarOccupyView {
  override readonly war = OWN_SERVER;
  protected override nameOf = ({ n }: MineWarMineRecord): string => n;

  protected override openAddTime = (): unknown => {
    const { id, mineId } = this.look!;
    return openView(this.war.views.addTime, { id, mineId });
  };
  protected override share = (): unknown => this.rules.mineWarShareReq(this.rules.getMineVoById(this.look!.id)!.aid);
  protected override sharesMates = (): boolean => true;
  protected override tellsCostAlways = (): boolean => true;
  protected override colourOf = (): number => TextColor.WHITE;
}
