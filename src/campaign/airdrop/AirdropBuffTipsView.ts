import { AirdropConfig } from '../../battle/simulation/airdrops/AirdropConfig.ts';
import { htmlParser, i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';

const Text = { title: 2260, time: 2261 } as const;

export interface AirdropBuffTipsView extends Skins.AirdropBuffTipsSkin {}

/** Names the buff that an airdrop has brought. */
@UIDef('skins.AirdropBuffTipsSkin', 'UI_Popup_Top')
export class AirdropBuffTipsView extends PopupView {
  protected override init(): void {
    super.init();
    this.labTitle.text = i18n(Text.title);
    this.closesAnywhere();
  }

  override open({ bid, bcd = 0 }: { bid: number; bcd?: number }): void {
    super.open();
    this.imgIcon.source = AirdropConfig.getBuffIcon(bid);
    this.labName.textFlow = htmlParser(AirdropConfig.getBuffDesc(bid) ?? '');
    this.labDesc.textFlow = htmlParser(AirdropConfig.getBuffScript(bid) ?? '');
    this.labTime.visible = bcd > 0;
    this.labTime.text = i18n(Text.time, bcd);
  }
}
