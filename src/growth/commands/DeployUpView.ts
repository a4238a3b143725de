import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { observer } from '../../engine/state.ts';
import { takeTurns } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { showCost } from '../../ui/items/showCost.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { showAttributes } from './attributeLines.ts';
import { DeployConfig } from './DeployConfig.ts';
import { type DeployGrowth, DeployGrowthView } from './DeployGrowthView.ts';

const Text = { level: 1662, one: 1665, ten: 1666, hundred: 1667, lacks: 741, top: 1939 } as const;
const ITEM_DETAIL = 20000;

export interface DeployUpView extends Skins.DeployUpViewSkin {}

/** Raises the level of a command, by one, ten or a hundred. */
@UIDef('skins.DeployUpViewSkin', 'UI_Popup_Top')
export class DeployUpView extends DeployGrowthView {
  leftEnough = false;
  rightEnough = false;

  protected override init(): void {
    super.init();
    this.leftBtn.label = i18n(Text.one);
    this.btn.label = i18n(Text.ten);
    this.rightBtn.label = i18n(Text.hundred);
    this.btn.onclick = () => (this.enough ? this.#raise(10) : this.tellShort(Text.lacks));
    this.leftBtn.onclick = () => this.#raiseOrTell(this.leftEnough, 1);
    this.leftBtn.taps = 'step';
    this.rightBtn.onclick = () => this.#raiseOrTell(this.rightEnough, 100);
    takeTurns(this.btn, this.leftBtn, this.rightBtn);
    for (const button of [this.btn, this.leftBtn, this.rightBtn]) button.addComponent(Reddot);
  }

  override open(growth?: DeployGrowth): void {
    super.open(growth);
    this.curImg.source = 'zhbs_fonts_dqdj_png';
    this.nextImg.source = 'zhbs_fonts_xydj_png';
  }

  @observer protected updateView(): void {
    const { command } = this;
    if (!command) return;
    const { row, uid, lv, star } = command;
    const isTop = lv >= DeployConfig.upgrade_max;
    this.thing.show(row.icon);
    this.maxGrp.visible = isTop;
    this.curStarTxt.text = i18n(Text.level, lv);
    this.nextStarTxt.text = isTop ? 'MAX' : i18n(Text.level, lv + 1);
    for (const part of [this.btn, this.leftBtn, this.rightBtn, this.costGrp, this.leftCostGrp, this.rightCostGrp]) part.visible = !isTop;
    showAttributes(this.linesNow(this), { tid: row.id, lv, star }, uid);
    if (isTop) {
      this.showTop(this.linesNext(this), 0, Text.top);
      return;
    }
    showAttributes(this.linesNext(this), { tid: row.id, lv: lv + 1, star }, uid);
    this.#showPrices(lv, row.quality);
  }

  #showPrices(level: number, quality: number) {
    const { k } = keyValues.toPair(DeployConfig.getDeployLevelVo(level + 1)!.upgradeitem);
    const costOf = (levels: number) => ({ k, v: this.model.getLevelCost(level, quality, levels) });
    this.price(k, costOf(10).v);
    showCost(this.cost, costOf(10));
    this.leftEnough = showCost(this.leftCost, costOf(1));
    this.rightEnough = showCost(this.rightCost, costOf(100));
    const dots = [[this.btn, this.enough], [this.leftBtn, this.leftEnough], [this.rightBtn, this.rightEnough]] as const;
    for (const [button, isRed] of dots) {
      button.isOff = !isRed;
      button.getComponent(Reddot)!.listener = () => isRed;
    }
  }

  #raise(levels: number) {
    const { command } = this;
    return command && this.model.commandLvUp(command.uid, levels);
  }

  #raiseOrTell(isEnough: boolean, levels: number) {
    if (isEnough) return this.#raise(levels);
    ToastUtils.show(Text.lacks);
    return route(ITEM_DETAIL, { data: ItemConfig.getData(this.costId), isShowBuy: true });
  }
}
