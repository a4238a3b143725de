/*
 * Asks a yes-or-no question above a line of gains and reports the answer through the two callbacks
 * in `Question`. `open` keeps the question and `close` drops it, so the callbacks can be reached
 * only in between.
 */
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { takeTurns } from '../../framework/behaviors/Click.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';

interface Question {
  content: string;
  showList: readonly KeyValue[];
  okCallBack: () => unknown;
  cancelCallBack: () => unknown;
}

const Text = { cancel: 3, confirm: 4, gain: 1091 } as const;
const AND = '、';

export interface WorkTipsView extends Skins.WorkTipsViewSkin {}

/** Says what melting everything will bring, and asks. */
@UIDef('skins.WorkTipsViewSkin', 'UI_Popup_Top')
export class WorkTipsView extends PopupView {
  #question: Question | undefined;

  protected override init(): void {
    super.init();
    this.noBtn.label = i18n(Text.cancel);
    this.yesBtn.label = i18n(Text.confirm);
    this.closesBy(this.noBtn);
    this.yesBtn.onclick = () => this.#agree();
    takeTurns(this.yesBtn, this.noBtn);
  }

  override open(question: Question): void {
    super.open();
    this.#question = question;
    this.tipLb.text = question.content;
    question.showList.forEach(({ k, v }, place) => {
      const line = this.costGrp.addChild(new CostLabItemRenderer());
      // The first gain follows the introducing text, later ones the separator.
      line.setDes(place ? AND : i18n(Text.gain));
      line.icon = ItemConfig.getData(k)?.icon ?? '';
      line.setContent(BigNumUtils.format(v));
    });
  }

  override close(): void {
    // `open` only adds lines, so those of the last question have to go here.
    this.costGrp.removeChildren();
    this.#question = undefined;
    super.close();
  }

  /** Any way out but the button is a no. */
  override closeWidget(): void {
    this.#question?.cancelCallBack();
    super.closeWidget();
  }

  #agree() {
    // Taken out first, because `close` clears `#question`. Closing goes through `ViewMgr` and not
    // `closeWidget`, which would call `cancelCallBack` although the player agreed.
    const { okCallBack } = this.#question!;
    App.ViewMgr.closeView(this);
    return okCallBack();
  }
}
