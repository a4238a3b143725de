import { observable } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import type { Label } from '../../engine/text/Label.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { type CommandRow, DeployConfig } from './DeployConfig.ts';
import { DeployViewModel } from './DeployViewModel.ts';

const BOXES = 1650;

/** The slot whose command grows. */
export interface DeployGrowth {
  type: number;
  uid: number;
  baseId: number;
  hid: number;
  pos: number;
}

interface Lines {
  curAttrTxt1: Label;
  curAttrTxt2: Label;
  curAttrTxt3: Label;
  curAttrTxt4: Label;
  nextAttrTxt1: Label;
  nextAttrTxt2: Label;
  nextAttrTxt3: Label;
  nextAttrTxt4: Label;
}

/** A pop-up in which the command of a slot grows: what it gives now, what it would give, and the price. */
export abstract class DeployGrowthView extends PopupView {
  @observable accessor growth: DeployGrowth | undefined;
  /** What the main button costs. */
  costId = 0;
  totalCount = 0;
  protected readonly model = DeployViewModel.getInst();

  override open(growth?: DeployGrowth): void {
    super.open();
    this.growth = growth;
  }

  /** The command as it is now. */
  protected get command(): { uid: number; row: CommandRow; lv: number; star: number } | undefined {
    const { hid, pos } = this.growth ?? {};
    const worn = hid && pos ? this.model.getCurHeroDataVo(hid, pos) : undefined;
    const row = worn && DeployConfig.getDeployBaseVo(worn.data.tid);
    return row && { uid: worn.uid, row, lv: worn.data.lv ?? 0, star: worn.data.star ?? 0 };
  }

  protected linesNow({ curAttrTxt1, curAttrTxt2, curAttrTxt3, curAttrTxt4 }: Lines): Label[] {
    return [curAttrTxt1, curAttrTxt2, curAttrTxt3, curAttrTxt4];
  }

  protected linesNext({ nextAttrTxt1, nextAttrTxt2, nextAttrTxt3, nextAttrTxt4 }: Lines): Label[] {
    return [nextAttrTxt1, nextAttrTxt2, nextAttrTxt3, nextAttrTxt4];
  }

  /** At the top one line says so. */
  protected showTop(lines: readonly Label[], place: number, text: number): void {
    lines.forEach((label, index) => {
      label.text = index === place ? i18n(text) : '';
    });
  }

  protected price(item: number, count: number): void {
    this.costId = item;
    this.totalCount = count;
  }

  /** Whether the bag holds it now: goods may have come since the price was drawn. */
  get enough(): boolean {
    return ItemUtils.isEnough(this.costId, this.totalCount);
  }

  get needCount(): number {
    return Math.max(this.totalCount - Number(user.bag.getCount(this.costId)), 1);
  }

  /** Leads to a box with what is missing, or to where it comes from. */
  protected tellShort(text: number): void {
    ItemUtils.useItemBox(this.costId, this.totalCount, this.needCount, true, { titleStr: i18n(BOXES) });
    ToastUtils.show(text);
  }
}
