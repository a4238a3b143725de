import { UIDef } from '../../../../framework/views/UIDef.ts';
import { ItemUtils } from '../../../../ui/items/ItemUtils.ts';
import { Layer } from '../../../../ui/views/Layer.ts';
import { BattleViewModel } from '../../results/BattleViewModel.ts';
import { ReportViewModel } from '../../results/ReportViewModel.ts';
import type { WarReportData } from './WarReportData.ts';
import { WarReportPopup } from './WarReportPopup.ts';

export interface CommonWarReportLoseView extends Skins.CommonWarReportLoseSkin {}

/** A battle is lost: where the player can grow stronger. */
@UIDef('skins.CommonWarReportLoseSkin', Layer.UI_Popup_Top)
export class CommonWarReportLoseView extends WarReportPopup {
  protected override init() {
    this.initPopup(this.btnBack, this.btnStatistics);
  }

  override open(data: WarReportData) {
    super.open(data);
    this.openPopup(data, this.btnBack, this.labTip1);
    this.grpLink.removeChildren();
    ReportViewModel.getInst().addFailItem(this.grpLink, undefined, undefined, data.backCallBack);
    BattleViewModel.getInstance().doLossEff(this.grpContainer, this.imgTitle);
  }

  /** Some defeats bring a little, too: told where the player comes back to, since a change of scene clears all lines. */
  override closeWidget() {
    const ob = this.data?.ob;
    super.closeWidget();
    ItemUtils.showItems(ob);
  }
}
