import { i18n } from '../../core/i18n.ts';
import { route } from '../../core/route.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { PirateTreasureViewModel } from './PirateTreasureViewModel.ts';

const Text = { title: 8251, words: 8252, go: 8253 } as const;
/** The beach itself: the event begins with what is for sale. */
const TREASURE = 6102;

export interface PirateTreasurePrePopView extends Skins.PirateTreasurePrePopSkin {}

/** Announces the treasure hunt. */
@UIDef('skins.PirateTreasurePrePopSkin', 'UI_Popup_Top')
export class PirateTreasurePrePopView extends PopupView {
  readonly #model = PirateTreasureViewModel.getInst();

  override holds() {
    return 'moment' as const;
  }

  protected override init(): void {
    super.init();
    this.grpPicture.mask = this.rectMask;
    this.labTip2.text = i18n(Text.title);
    this.labTip1.text = i18n(Text.words);
    this.btnGo.showLabel(i18n(Text.go));
    this.btnGo.onclick = () => {
      route(TREASURE);
      this.closeWidget();
    };
    this.grpCheck.addComponent(Click).trigger = () => this.#model.reTick();
  }

  @observer protected updateView(): void {
    const { init, st, et, rd } = this.#model.record ?? {};
    this.labName.text = init?.mn ?? '';
    this.labTime.text = `${DateUtils.getFormatBySecond11(st ?? 0)} - ${DateUtils.getFormatBySecond11(et ?? 0)}`;
    this.imgDg.visible = Boolean(rd);
  }
}
