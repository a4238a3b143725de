import { i18n, tr2 } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { BackConfig } from './BackConfig.ts';
import { BackViewModel } from './BackViewModel.ts';

const Text = { timeLeft: 89, active: 140, stay: 3610, go: 3611, choose: 3612 } as const;
const GREEN = '#53DC74';
const COLOUR = { time: 0xeace98, choose: 0xb2dbef };
const CLOCK = 1;
const DONE = 'com_btn_gray_png';

export interface BackView extends Skins.BackViewSkin {}

/** Two ways back: stay, or begin anew on the newest server. */
@UIDef('skins.BackViewSkin')
export class BackView extends Fragment {
  readonly #model = BackViewModel.getInst();

  override onCreateView(): void {
    super.onCreateView();
    this.oldAwards.showAwards(BackConfig.stayGift);
    this.newAwards.showAwards(BackConfig.newSerGift);
    this.oldBtn.onclick = () => this.#model.openOldAct();
    this.newBtn.showLabel(i18n(Text.go), false);
    this.newBtn.onclick = () => this.#model.goToNewServer();
  }

  @observer protected updateTime(): void {
    const { ecd = 0 } = user.back;
    this.tipsTxt1.textColor = ecd > 0 ? COLOUR.time : COLOUR.choose;
    this.tipsTxt1.textFlow = tr2(ecd > 0 ? i18n(Text.timeLeft, GREEN, DateUtils.formatByType(ecd, CLOCK)) : i18n(Text.choose));
  }

  @observer protected updateView(): void {
    const { isActiveOldAct } = this.#model;
    this.oldBtn.showLabel(i18n(isActiveOldAct ? Text.active : Text.stay), !isActiveOldAct);
    if (isActiveOldAct) this.oldBtn.bgStr = DONE;
  }
}
