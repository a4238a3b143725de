import { EventMgr } from '../../boot/EventMgr.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';

const Text = { about: 2348, talk: 2349, cancel: 3, confirm: 1 } as const;

export interface FollowTipsView extends Skins.FollowTipsViewSkin {}

/** How to follow the account: in a talk with the host's customer service. */
@UIDef('skins.FollowTipsViewSkin', 'UI_Popup_Top')
export class FollowTipsView extends PopupView {
  protected override init(): void {
    super.init();
    this.labAbout.text = i18n(Text.about, i18n(Text.confirm));
    this.btnOk.label = i18n(Text.talk);
    this.btnCancel.label = i18n(Text.cancel);
    this.closesBy(this.btnCancel);
    this.btnOk.addComponent(Click).trigger = () => {
      EventMgr.inst.event(MainEvent.CONVERSATION);
      this.closeWidget();
    };
  }
}
