import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { showAwardRow } from '../../ui/popups/awardRow.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { FortConfig } from '../FortConfig.ts';
import { showAmount } from '../showAmount.ts';

const Text = { score: 2393, merit: 2400 } as const;
/** What fights in the fort are paid with. */
const MERIT = 8;
const LINE = { size: 22, colour: 0xfff3d6 };

export interface FortFightSweepWinView extends Skins.FortFightSweepWinSkin {}

/** What an enemy has brought who needed no fight any more. */
@UIDef('skins.FortFightSweepWinSkin', Layer.UI_Popup_Top)
export class FortFightSweepWinView extends PopupView {
  override holds() {
    return 'moment' as const;
  }

  protected override init(): void {
    super.init();
    this.closesBy(this.btnBack);
  }

  override open({ ob = [], tid }: { ob?: readonly AwardEntry[]; tid?: number }): void {
    super.open();
    const quality = tid === undefined ? undefined : FortConfig.getEnemyData(tid)?.quality;
    const score = quality === undefined ? undefined : FortConfig.getEnemyConfData(quality)?.killintegral;
    this.labScore.visible = this.labScore.inLayout = score !== undefined;
    this.labScore.text = i18n(Text.score, score);
    const merit = ob.find(({ k }) => Number(k) === MERIT);
    this.itemIntegral.visible = this.itemIntegral.inLayout = merit !== undefined;
    if (merit) showAmount(this.itemIntegral, { ...LINE, caption: Text.merit, item: MERIT, amount: BigNumUtils.format(merit.v) });
    showAwardRow(this.grpAwards, ob.filter((award) => award !== merit), { isBottom: true, gap: 16 });
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    this.grpAwards.clear();
    services.fort.isShowFindEnemyFoeTips();
  }
}
