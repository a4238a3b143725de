import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { Component } from '../../engine/components/Component.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';

const Text = { send: 1002, prompt: 1013, empty: 1839 } as const;
const KINDS = ['sz_fonts_ggqz_png', 'sz_fonts_yhsq_png', 'sz_fonts_zzfd_png'];

export interface SettingContactView extends Skins.SettingContactViewSkin {}

/** The player tells what is wrong, or what they would like. */
@UIDef(['skins.SettingContactViewSkin', 'skins.FeedbackCheckBoxSkin'], 'UI_Popup_Top')
export class SettingContactView extends PopupView {
  #kinds: FeedbackCheckBoxItem[] = [];

  protected override init(): void {
    super.init();
    this.input.prompt = i18n(Text.prompt);
    this.btnSend.label = i18n(Text.send);
    this.btnSend.addComponent(Click).trigger = async () => {
      if (!this.input.text.trim()) {
        ToastUtils.show(Text.empty);
        return;
      }
      await user.userSetting.reqFeedbackProblem(services.setting.fkCheckIndex, this.input.text);
      this.input.text = '';
    };
    this.#kinds = KINDS.map((label, index) => this.grpKinds.addChild(new FeedbackCheckBoxItem(index + 1, label)));
  }

  @observer protected updateKind(): void {
    for (const box of this.#kinds) box.setCheckSelectVisible(box.kind === services.setting.fkCheckIndex);
  }
}

interface FeedbackCheckBoxItem extends Skins.FeedbackCheckBoxSkin {}

/** One kind of feedback, to be ticked. */
class FeedbackCheckBoxItem extends Component {
  constructor(readonly kind: number, label: string) {
    super();
    this.skinName = 'skins.FeedbackCheckBoxSkin';
    this.imgLabel.source = label;
    this.addComponent(Click).trigger = () => void (services.setting.fkCheckIndex = kind);
  }

  setCheckSelectVisible(isSelected: boolean): void {
    this.imgSelect.visible = isSelected;
  }
}
