import { i18n, tr1 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../heroes/LivingFigure.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { clock } from '../clock.ts';
import { FortConfig } from '../FortConfig.ts';

const Text = { power: 674, hasCome: 2370 } as const;

export interface FortFightBossTipsPopView extends Skins.FortFightBossTipsPopSkin {}

/** Tells that a boss has come into the player's fort. */
@UIDef('skins.FortFightBossTipsPopSkin', Layer.UI_Popup_Top)
export class FortFightBossTipsPopView extends PopupView {
  protected override init(): void {
    super.init();
    this.btnGoto.onclick = () => {
      this.closeWidget();
      void openView('FortFightBossView', { isMe: true });
    };
  }

  override open(): void {
    super.open();
    this.labName.text = this.#row?.bossname ?? '';
    this.grpAnim.show(this.#row?.bossskin);
  }

  /** His line-up may arrive after the view. */
  @observer protected updatePower(): void {
    const { bossData } = user.fort;
    this.labPower.text = bossData ? `${i18n(Text.power)} ${BigNumUtils.format(bossData.s)}` : '';
  }

  @observer protected updateTimeTips(): void {
    const { bid, bcd = 0, ath = 0 } = user.fort.ff?.fb ?? {};
    if (!bid || bcd <= 0 || ath >= 1) return this.closeWidget();
    this.labTips.textFlow = tr1(Text.hasCome, this.#row?.bossname ?? '', clock(bcd));
    return undefined;
  }

  get #row() {
    return FortConfig.getKillBossData(user.fort.ff?.fb?.bid ?? 0);
  }
}
