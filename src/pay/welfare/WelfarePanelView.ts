import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { HubView } from '../hub/HubView.ts';
import { WelfareViewModel } from './WelfareViewModel.ts';

/** The welfare hub: what each day brings. */
@UIDef('skins.ActivitiesViewSkin', Layer.UI_Main_Top)
export class WelfarePanelView extends HubView {
  protected override get hub() {
    return WelfareViewModel.getInst();
  }
}
