import { i18n } from '../../core/i18n.ts';
import { observer } from '../../engine/state.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { showCost } from '../../ui/items/showCost.ts';
import { showAttributes } from './attributeLines.ts';
import { DeployGrowthView } from './DeployGrowthView.ts';

const Text = { title: 202, level: 1662, lacks: 1661, top: 1458 } as const;
/** The line that says that there is no next star. */
const TOP_LINE = 2;

export interface DeployStarView extends Skins.DeployStarViewSkin {}

/** Raises the stars of a command, and with them its talent. */
@UIDef('skins.DeployStarViewSkin', 'UI_Popup_Top')
export class DeployStarView extends DeployGrowthView {
  protected override init(): void {
    super.init();
    this.btn.label = i18n(Text.title);
    this.curImg.source = 'jb_fonts_dqxj_png';
    this.nextImg.source = 'jb_fonts_xyxj_png';
    this.btn.addComponent(Reddot).listener = () => this.growth && this.model.canStarByPos(this.growth.hid, this.growth.pos);
    this.btn.onclick = () =>
      (this.enough ? this.command && this.model.commandStarUp(this.command.uid) : this.tellShort(Text.lacks));
  }

  @observer protected updateView(): void {
    const { command } = this;
    if (!command) return;
    const { row, uid, lv, star } = command;
    const isTop = star >= row.starmax;
    this.thing.show(row.icon);
    this.maxGrp.visible = isTop;
    this.btn.visible = this.costGrp.visible = !isTop;
    this.curStarTxt.text = i18n(Text.level, star);
    this.nextStarTxt.text = isTop ? 'MAX' : i18n(Text.level, star + 1);
    showAttributes(this.linesNow(this), { tid: row.id, lv, star }, uid);
    this.curAttrTxt5.text = this.model.getCurSkillDesc(row.id, star);
    this.nextAttrTxt5.text = isTop ? '' : this.model.getCurSkillDesc(row.id, star + 1);
    if (isTop) {
      this.showTop(this.linesNext(this), TOP_LINE, Text.top);
      return;
    }
    showAttributes(this.linesNext(this), { tid: row.id, lv, star: star + 1 }, uid);
    this.price(row.patchid, Number(row.promote.split(',')[star]));
    this.btn.isOff = !ItemUtils.isInReach(this.costId, this.totalCount);
    showCost(this.cost, { k: this.costId, v: this.totalCount });
  }
}
