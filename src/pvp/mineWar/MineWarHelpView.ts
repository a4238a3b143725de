import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import type { Label } from '../../engine/text/Label.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { CROSS_SERVER, type MineWar, OWN_SERVER } from './wars.ts';

const Text = { step: 7901, bonus: 685, now: 686 } as const;
const SKIN = 'skins.MineWarHelpViewSkin';
/** Steps that the skin has room for. */
const STEPS = 4;

export interface MineWarHelpView extends Skins.MineWarHelpViewSkin {}

/** How much more mines yield that lie beside others of the same legion. */
@UIDef(SKIN, Layer.UI_Popup_Top)
export class MineWarHelpView extends PopupView {
  readonly war: MineWar = CROSS_SERVER;

  protected override init(): void {
    super.init();
    this.lbTip4.text = i18n(Text.now);
  }

  override open(): void {
    super.open();
    const parts = this as unknown as Record<string, Label>;
    const { bonuses } = user[this.war.store].config;
    for (let step = 0; step < STEPS; step++) {
      const [condition, percent] = [parts[`lbTip${step}`], parts[`lbPercent${step}`]];
      const { sites = 0, share = 0 } = bonuses[step] ?? {};
      condition.visible = percent.visible = sites > 0;
      condition.textFlow = tr1(Text.step, step + 1, sites);
      percent.text = i18n(Text.bonus, Math.round(100 * share));
    }
    const { utils, strengthenByid } = services[this.war.service];
    this.lbPercent4.text = i18n(Text.bonus, utils.getPercent(strengthenByid));
  }
}

/** The same on the player's own server. */
@UIDef(SKIN, Layer.UI_Popup_Top)
export class LocalMineWarHelpView extends MineWarHelpView {
  override readonly war = OWN_SERVER;
}
