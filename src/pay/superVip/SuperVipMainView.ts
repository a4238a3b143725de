import { EventMgr } from '../../boot/EventMgr.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { HubView } from '../hub/HubView.ts';
import { SUPER_VIP } from './SuperVipManager.ts';
import { SuperVipViewModel } from './SuperVipViewModel.ts';

/** The window of the personal service. */
@UIDef('skins.ActivitiesViewSkin', Layer.UI_Main_Top)
export class SuperVipMainView extends HubView {
  protected override get hub() {
    return SuperVipViewModel.getInst();
  }

  /** The host around the game wants to know. */
  @observer protected tellHost(): void {
    if (this.hub.section === SUPER_VIP) EventMgr.inst.event(MainEvent.OQE_SVIP);
  }
}
