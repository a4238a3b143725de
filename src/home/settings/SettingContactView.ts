import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PanelBehavior } from '../../ui/popups/PanelBehavior.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';

const Text = { title: 1035, send: 1002, prompt: 1013 } as const;
const CHOSEN = { yes: 'com_btn_yellow_png', no: 'com_btn_gray_png' };

export interface SettingContactView extends Skins.SettingContactViewSkin {}

/** The player tells what is wrong, or what he would like. */
@UIDef('skins.SettingContactViewSkin', 'UI_Popup_Top')
export class SettingContactView extends PopupView {
  protected override init(): void {
    super.init();
    this.addComponent(PanelBehavior).init(i18n(Text.title));
    this.input.prompt = i18n(Text.prompt);
    this.btnSend.label = i18n(Text.send);
    this.btnSend.addComponent(Click).trigger = async () => {
      await user.userSetting.reqFeedbackProblem(services.setting.fkCheckIndex, this.input.text);
      this.input.text = '';
    };
    this.#kinds.forEach((button, index) => {
      button.addComponent(Click).trigger = () => void (services.setting.fkCheckIndex = index + 1);
    });
  }

  @observer protected updateKind(): void {
    this.#kinds.forEach((button, index) => {
      button.bgStr = index + 1 === services.setting.fkCheckIndex ? CHOSEN.yes : CHOSEN.no;
    });
  }

  get #kinds() {
    return [this.btnKind1, this.btnKind2, this.btnKind3];
  }
}
