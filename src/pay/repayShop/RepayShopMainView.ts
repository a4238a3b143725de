import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { HubView } from '../hub/HubView.ts';
import { RepayShopViewModel } from './RepayShopViewModel.ts';

/** The shops that give something back for what was paid, a tab each. */
@UIDef('skins.ActivitiesViewSkin', Layer.UI_Main_Top)
export class RepayShopMainView extends HubView {
  protected override get hub() {
    return RepayShopViewModel.getInst();
  }

  /** A shop closes or opens while the player looks on. */
  @observer protected followShops(): void {
    const ids = this.hub.entries().map(({ openId }) => openId);
    const shown = this.openWelafares.map(({ openId }) => openId);
    if (!shown.length || String(ids) === String(shown)) return;
    if (!this.updateActivities(this.hub.section)) this.closeWidget();
  }
}
